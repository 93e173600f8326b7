namespace Varno.Game;

/// <summary>One player of a room, with the battle setting that the game server has sealed.</summary>
public sealed class Raw_MemberInfo(string playerId, string nickname, sbyte team, NetSealBattleSettingInfo? setting)
{
    public string PlayerId = playerId, Nickname = nickname;
    public sbyte Team = team;
    public NetSealBattleSettingInfo? netSealBattleSettingInfo = setting;
    public bool bPrepared, bInGame, bInPause, bLoadEnd;
    public int nScore, nALLDMG, nLifePercent, nKillNum, nKillEnemyNum;
    /// <summary>Which hero of the setting's list is playing.</summary>
    public int nNowCharacterID;
    public float fLastCheckConnectTime;
}
