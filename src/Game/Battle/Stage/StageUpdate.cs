namespace Varno.Game;

/// <summary>Runs a stage.</summary>
public static class StageUpdate
{
    /// <summary>Chooses what the battle scene will play.</summary>
    public static void SetStageName(string stageKey, int difficulty, bool returnToBoot, bool registerPve, bool registerPvp) => Later.Call();

    /// <summary>Keeps a text for the result screen of this battle.</summary>
    public static void AddPerGameSavaData(string text) => Later.Call();
}
