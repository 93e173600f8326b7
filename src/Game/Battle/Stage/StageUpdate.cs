namespace Varno.Game;

/// <summary>Runs a stage.</summary>
public static class StageUpdate
{
    /// <summary>Keeps a text for the result screen of this battle.</summary>
    public static void AddPerGameSavaData(string text) => Later.Call();
}
