namespace Varno.Game;

/// <summary>Runs a stage.</summary>
public sealed class StageUpdate : Component
{
    static StageUpdate() => Statics.OnReset(() => gbRegisterPvpPlayer = false);

    /// <summary>The start points tell where they are, for fighters who aren't built yet.</summary>
    public static bool gbRegisterPvpPlayer { get; set; }

    /// <summary>Chooses what the battle scene will play.</summary>
    public static void SetStageName(string stageKey, int difficulty, bool returnToBoot, bool registerPve, bool registerPvp) => Later.Call();

    /// <summary>Keeps a text for the result screen of this battle.</summary>
    public static void AddPerGameSavaData(string text) => Later.Call();

    /// <summary>The player's figure no longer follows the player's hands.</summary>
    public static void SetMainPlayerVCNotLocalPlayer() => Later.Call();

    /// <summary>Ends the battle as lost and says so, unless it has ended already.</summary>
    public void PauseCommonOut(bool bNoCheckEnd) => Later.Call();
}
