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
    /// <summary>The hero stands ready.</summary>
    public bool bLoadEnd;
    /// <summary>What he has done in the battle: damage, and players and foes beaten.</summary>
    public int nALLDMG, nKillNum, nKillEnemyNum;
    /// <summary>Which of his heroes fights now, counted from 0.</summary>
    public int nNowCharacterID;
    /// <summary>Seconds since he was last heard.</summary>
    public float fLastCheckConnectTime;
    /// <summary>Ready for the battle to begin.</summary>
    public bool bPrepared;
}
