namespace Varno.Game;

/// <summary>Short names for what nearly every file speaks with. They are there without a using, and mean the same everywhere.</summary>
public static class ShortNames
{
    /// <summary>Requests to the game server, and what its answers tell about the player.</summary>
    public static PlayerNetManager Net => PlayerNetManager.Instance;
    /// <summary>The rows of all tables.</summary>
    public static VarnoDataManager Data => VarnoDataManager.Instance;
    /// <summary>Questions that tables answer.</summary>
    public static VarnoTableHelper Tables => VarnoTableHelper.Instance;
    /// <summary>The interface's texts in the player's language.</summary>
    public static LocalizationManager Texts => LocalizationManager.Instance;
    /// <summary>What the player has and may do.</summary>
    public static PlayerHelper Player => PlayerHelper.Instance;
    /// <summary>What this installation remembers.</summary>
    public static SaveData Save => VarnoPlayerLocalData.Instance.SaveData;
}
