namespace Varno.Game.Rooms;

/// <summary>Somebody in a room, with everything they bring into the fight.</summary>
public sealed class Raw_MemberInfo(string Playerid, string NickName, sbyte Team, NetSealBattleSettingInfo? netSealBattleSettingInfo)
{
    public string PlayerId = Playerid;
    /// <summary>As everybody here reads it.</summary>
    public string Nickname = Player.NameOf(NickName);
    public sbyte Team = Team;
    public NetSealBattleSettingInfo? netSealBattleSettingInfo = netSealBattleSettingInfo;
    public bool bInGame = true;
    /// <summary>Away for a moment: the battle goes on without counting this player.</summary>
    public bool bInPause;
    /// <summary>Has gone home, and won't come back.</summary>
    public bool bGaveUp;
    /// <summary>Was there until the battle was over, and has only read the result sooner.</summary>
    public bool bSawEnd;
    /// <summary>The hero stands ready.</summary>
    public bool bLoadEnd;
    /// <summary>What he has done in the battle: damage, and players and foes beaten.</summary>
    public int nALLDMG, nKillNum, nKillEnemyNum;
    /// <summary>What the hero had left when this was told last, in percent.</summary>
    public int nHealth;
    /// <summary>Which of his heroes fights now, counted from 0.</summary>
    public int nNowCharacterID;
    /// <summary>Seconds since he was last heard.</summary>
    public float fLastCheckConnectTime;
    /// <summary>Ready for the battle to begin.</summary>
    public bool bPrepared;

    /// <summary>What each of them has done of all the damage, in percent that add up.</summary>
    public static int[] Shares(IReadOnlyList<Raw_MemberInfo> members)
    {
        long all = members.Sum(m => (long)m.nALLDMG);
        if (all == 0) return new int[members.Count];
        int[] shares = [.. members.Select(m => (int)(100L * m.nALLDMG / all))];
        int left = 100 - shares.Sum();
        // What whole numbers leave over goes to those from whom they took most.
        foreach (int i in Enumerable.Range(0, shares.Length).OrderByDescending(i => 100L * members[i].nALLDMG % all).ThenBy(i => members[i].PlayerId, StringComparer.Ordinal).Take(left)) shares[i]++;
        return shares;
    }
}
