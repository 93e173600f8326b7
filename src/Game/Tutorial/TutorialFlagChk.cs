namespace Varno.Game.Tutorial;

/// <summary>Tells the server which lessons the player's progress makes needless.</summary>
public static class TutorialFlagChk
{
    /// <summary>Calls back once none is owed any more.</summary>
    public static void SetTutorialAllFlag(Callback? callback)
    {
        Later.Call();
        callback.CheckTargetToInvoke();
    }
}
