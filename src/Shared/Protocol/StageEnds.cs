/*
 * Reports the end of a total war, raid boss or crusade battle and brings back what it changed. The
 * requests tell the stage, result, score, power, duration and screen resolution. The replies share
 * weapons, characters, items, player, rewards, display amounts and stage, and then add what
 * belongs to their mode. These shared fields are repeated in each class, not inherited, so a
 * change to them has to be made three times.
 */
namespace Varno.Shared;

public class TotalWarEndReq : VarnoGameRequest<TotalWarEndRes>
{
    public int StageID;
    public sbyte Result;
    public int Score;
    public int Power;
    public int Duration;
    /// <summary>
    /// Sent just in this request; the raid boss and crusade requests have Star instead.
    /// </summary>
    public short KillCount;
    public short ResolutionW;
    public short ResolutionH;
}

public class TotalWarEndRes : VarnoGameResponse
{
    public List<NetWeaponInfo> WeaponInfoList = [];
    public List<NetCharacterInfo> CharacterInfoList = [];
    public List<NetItemInfo> ItemList = [];
    public NetPlayerInfo? PlayerInfo;
    public NetRewardsEntity? RewardEntities;
    public int DisplayExp;
    public int DisplayMoney;
    public int DisplayProf;
    public NetStageInfo? StageInfo;
    /// <summary>
    /// Separate from the Score that the request sent, so the client should show this one as the
    /// result.
    /// </summary>
    public int FinalScore;
    public sbyte RecordFlag;
}

public class RaidBossEndReq : VarnoGameRequest<RaidBossEndRes>
{
    public int StageID;
    public sbyte Result;
    public sbyte Star;
    public int Score;
    public int Power;
    public int Duration;
    public short ResolutionW;
    public short ResolutionH;
}

public class RaidBossEndRes : VarnoGameResponse
{
    public List<NetWeaponInfo> WeaponInfoList = [];
    public List<NetCharacterInfo> CharacterInfoList = [];
    public List<NetItemInfo> ItemList = [];
    public NetPlayerInfo? PlayerInfo;
    public NetRewardsEntity? RewardEntities;
    public int DisplayExp;
    public int DisplayMoney;
    public int DisplayProf;
    /// <summary>
    /// The same list types as in RetrieveRaidBossInfoRes, so the view filled from that reply can be
    /// filled from this one without another call.
    /// </summary>
    public List<NetRBBattleRecord> RBBattleRecordList = [];
    public List<NetRBOnTimeRecord> RBOnTimeRecordList = [];
    public NetStageInfo? StageInfo;
}

/// <summary>
/// Has the same fields as RaidBossEndReq but is a type of its own, because the type argument ties a
/// request to one reply.
/// </summary>
public class CrusadeEndReq : VarnoGameRequest<CrusadeEndRes>
{
    public int StageID;
    public sbyte Result;
    public sbyte Star;
    public int Score;
    public int Power;
    public int Duration;
    public short ResolutionW;
    public short ResolutionH;
}

public class CrusadeEndRes : VarnoGameResponse
{
    public List<NetWeaponInfo> WeaponInfoList = [];
    public List<NetCharacterInfo> CharacterInfoList = [];
    public List<NetItemInfo> ItemList = [];
    public NetPlayerInfo? PlayerInfo;
    public NetRewardsEntity? RewardEntities;
    public int DisplayExp;
    public int DisplayMoney;
    public int DisplayProf;
    /// <summary>
    /// Player and boss are single and null until set; the record and guard lists start empty, so
    /// they can be looped over without a null check.
    /// </summary>
    public NetCrusadePlayerInfo? CrusadePlayerInfo;
    public NetCrusadeBossInfo? CrusadeBossInfo;
    public List<NetCrusadeBattleRecord> CrusadeBattleRecordList = [];
    public List<NetCrusadeOnTimeRecord> CrusadeOnTimeRecordList = [];
    public NetStageInfo? StageInfo;
    public List<NetCrusadeGuardInfo> CrusadeGuardInfoList = [];
}
