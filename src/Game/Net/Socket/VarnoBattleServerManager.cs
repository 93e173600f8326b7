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

    /// <summary>The three heroes of a season match, and the weapons that they share; 0 for their own.</summary>
    public List<int> SeasonCharaterList { get; } = [];
    public int nMainWeaponID { get; set; }
    public int nSubWeaponID { get; set; }
    /// <summary>The stage belongs to the Hot Stairs.</summary>
    public bool bTowerBase { get; set; }
    /// <summary>What the challenges open with: Rematch, the Hot Stairs or the Candle Run.</summary>
    public int CurrentChallengeTab { get; set; }

    public void BattleServerLogout() => Later.Call();

    /// <summary>Takes the player back into a battle that they lost the connection to; without one it calls back.</summary>
    public void CheckReturnLastNetGame(Callback? callback)
    {
        Later.Call();
        callback.CheckTargetToInvoke();
    }

    /// <summary>Whether the player holds more cards than there is room for; tells it.</summary>
    public bool CheckCardCountMax() => Later.Call<bool>();
    public void OnInitSeasonCharaterMaxHPList() => Later.Call();
}
