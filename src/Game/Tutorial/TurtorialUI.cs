namespace Varno.Game.Tutorial;

/// <summary>Shows the player around.</summary>
public static class TurtorialUI
{
    /// <summary>The lessons whose gifts were asked for.</summary>
    public static readonly List<int> requiredTutorialItemID = [];

    static TurtorialUI() => Statics.OnReset(requiredTutorialItemID.Clear);

    public static bool IsTutorialing() => Later.Call<bool>();
    /// <summary>Whether the end of a stage begins a lesson; answers when it is over.</summary>
    public static void CheckTurtorialStageEnd(int stage, Callback done)
    {
        Later.Call();
        done();
    }

    /// <summary>The screen that a trigger waits for: after "!" it is the part behind the "/".</summary>
    public static string GetTriggerName(string trigger) => !trigger.StartsWith('!') ? trigger : trigger[1..].Split('/') is [_, string screen, ..] ? screen : "null";

    /// <summary>Readies the tutorial once, then goes on.</summary>
    public static void LoadTurtorialUIByAB(Callback? callback)
    {
        Later.Call();
        callback.CheckTargetToInvoke();
    }

    public static void CheckTurtorialTriggerName(string name, Callback? callback = null) => Later.Call();
    /// <summary>Ends the lesson that is running.</summary>
    public static void ClearTutorialFlag() => Later.Call();
    /// <summary>The same for the screen that comes to light when the top one has closed.</summary>
    public static void CheckTurtorialLastUI(Callback? callback, bool hadBackground) => Later.Call();
    /// <summary>Ends the lesson at once, wherever it is.</summary>
    public static void ForceCloseTutorial() => Later.Call();

    /// <summary>Lets a lesson find an element by its path, until that is gone.</summary>
    public static void RegisterLockUIName(string path, TutorialLockUIHelper element) => Later.Call();
    public static void UnregisterLockUIName(string path) => Later.Call();
}
