namespace Varno.Shared;

/// <summary>Asks: retrieve stage clear list.</summary>
public class RetrieveStageClearListReq : VarnoGameRequest<RetrieveStageClearListRes>
{
    public sbyte StageType;
}

/// <summary>Answers: retrieve stage clear list.</summary>
public class RetrieveStageClearListRes : VarnoGameResponse
{
    public List<NetStageInfo> StageClearList = [];
    public List<NetStageSecretInfo> StageSecretList = [];
}

/// <summary>Asks: stage start.</summary>
public class StageStartReq : VarnoGameRequest<StageStartRes>
{
    public int StageID;
    public string RoomID = "";
    public sbyte EPRatio = 1;
    public uint StageCRC;
    public string StageKey = "";
}

/// <summary>Answers: stage start.</summary>
public class StageStartRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
    public string StageKey = "";
}

/// <summary>Asks: stage end.</summary>
public class StageEndReq : VarnoGameRequest<StageEndRes>
{
    public int StageID;
    public sbyte Star;
    public sbyte Result;
    public List<int> AchievedMissionID = [];
    public int Score;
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

/// <summary>Answers: stage end.</summary>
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
    public NetBREventInfo? BREventInfo;
}

/// <summary>Asks: stage sweep.</summary>
public class StageSweepReq : VarnoGameRequest<StageSweepRes>
{
    public int StageID;
    public int SweepCount;
}

/// <summary>Answers: stage sweep.</summary>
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

/// <summary>Asks: continue stage.</summary>
public class ContinueStageReq : VarnoGameRequest<ContinueStageRes>
{
    public int StageID;
}

/// <summary>Answers: continue stage.</summary>
public class ContinueStageRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: battle prepare.</summary>
public class BattlePrepareReq : VarnoGameRequest<BattlePrepareRes>
{
    public int CharacterId;
    public int MainWeaponID;
    public int SubWeaponID;
}

/// <summary>Answers: battle prepare.</summary>
public class BattlePrepareRes : VarnoGameResponse
{
    public NetPlayerInfo? PlayerInfo;
}

/// <summary>Asks: stage limit reset.</summary>
public class StageLimitResetReq : VarnoGameRequest<StageLimitResetRes>
{
    public int StageID;
}

/// <summary>Answers: stage limit reset.</summary>
public class StageLimitResetRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetStageInfo? StageInfo;
}
