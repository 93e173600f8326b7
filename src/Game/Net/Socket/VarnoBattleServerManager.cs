namespace Varno.Game;

/// <summary>The session with the battle server.</summary>
public sealed class VarnoBattleServerManager : Singleton<VarnoBattleServerManager>
{
    /// <summary>The room that the player is in.</summary>
    public string strRoomID { get; set; } = "";

    /// <summary>What the stages show beside the battle; loaded with the first one.</summary>
    public StageUiDataScriptObj? tStageUiDataScriptObj { get; set; }

    /// <summary>The player's score of the season.</summary>
    public int CurrentScore { get; set; }
    /// <summary>The rank that the score stands for; none until it is known.</summary>
    public HUNTERRANK_TABLE? MatchHunterRankTable { get; set; }

    public void BattleServerLogout() => Later.Call();
}
