/*
 * Carries the life of an ordinary stage: start, continue, end, sweep and limit reset. A battle is
 * opened with StageStartReq and reported with StageEndReq, while StageSweepReq names just a stage
 * and a count and gets a similar reply without battle details. The replies bring the changed
 * records, so the client can update what it holds.
 */
namespace Varno.Shared;

public class StageStartReq : VarnoGameRequest<StageStartRes>
{
    public int StageID;
    public string RoomID = "";
    /// <summary>
    /// Starts at 1, so a caller that doesn't set it sends 1 and not 0.
    /// </summary>
    public sbyte EPRatio = 1;
    public uint StageCRC;
    public string StageKey = "";
}

public class StageStartRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
    /// <summary>
    /// The request has a field of the same name and type; both start empty, so an empty text means
    /// that no key was set.
    /// </summary>
    public string StageKey = "";
}

public class StageEndReq : VarnoGameRequest<StageEndRes>
{
    public int StageID;
    public sbyte Star;
    public sbyte Result;
    public int Score;
    /// <summary>
    /// Bare numbers, since StageID above holds for them all; the reply's list of the same name has
    /// NetStageSecretInfo objects, which pair each number with its stage.
    /// </summary>
    public List<sbyte> StageSecretList = [];
    public int Power;
    public int Duration;
    public short KillCount;
    public List<NetTowerBossInfo> TowerBossInfoList = [];
    public short ResolutionW;
    public short ResolutionH;
    public short Magazine;
    public sbyte PVPMatchType;
}

public class StageEndRes : VarnoGameResponse
{
    public NetStageInfo? StageInfo;
    public List<NetWeaponInfo> WeaponInfoList = [];
    public List<NetItemInfo> ItemList = [];
    public NetPlayerInfo? PlayerInfo;
    public NetRewardsEntity? RewardEntities;
    public int DisplayExp;
    public int DisplayMoney;
    public int DisplayProf;
    public List<NetStageSecretInfo> StageSecretList = [];
    public List<NetCharacterInfo> CharacterInfoList = [];
    public List<NetTowerBossInfo> TowerBossInfoList = [];
    /// <summary>
    /// Null until set, so check it before reading event progress.
    /// </summary>
    public NetBREventInfo? BREventInfo;
}

public class StageSweepReq : VarnoGameRequest<StageSweepRes>
{
    public int StageID;
    public int SweepCount;
}

/// <summary>
/// Has the fields of StageEndRes except DisplayProf, StageSecretList and BREventInfo, so code
/// shared by both replies can't count on those three.
/// </summary>
public class StageSweepRes : VarnoGameResponse
{
    public NetStageInfo? StageInfo;
    public List<NetWeaponInfo> WeaponInfoList = [];
    public List<NetItemInfo> ItemList = [];
    public NetPlayerInfo? PlayerInfo;
    public NetRewardsEntity? RewardEntities;
    public int DisplayExp;
    public int DisplayMoney;
    public List<NetCharacterInfo> CharacterInfoList = [];
    public List<NetTowerBossInfo> TowerBossInfoList = [];
}

public class ContinueStageReq : VarnoGameRequest<ContinueStageRes>
{
    public int StageID;
}

public class ContinueStageRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}

public class StageLimitResetReq : VarnoGameRequest<StageLimitResetRes>
{
    public int StageID;
}

public class StageLimitResetRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetStageInfo? StageInfo;
}
