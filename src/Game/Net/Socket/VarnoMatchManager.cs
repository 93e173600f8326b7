namespace Varno.Game;

/// <summary>The session with the match server.</summary>
public sealed class VarnoMatchManager : Singleton<VarnoMatchManager>
{
    public string Host { get; set; } = "";
    public int Port { get; set; }
    public PVPGameType PvpGameType { get; set; }
    public PVPMatchType PvpMatchType { get; set; }
    /// <summary>What the player looked for last.</summary>
    public PVPMatchType LastRqPvpMatchType { get; set; }
    /// <summary>The player's heroes and weapons as the game server has sealed them.</summary>
    public string SelfSealedBattleSetting { get; set; } = "";

    /// <summary>Logs in, has the battle setting sealed if asked to, and calls back.</summary>
    public void MatchServerLogin(Callback? callback, bool autoSealBattleSetting) => Later.Call();
    public void MatchServerLogout() => Later.Call();
}
