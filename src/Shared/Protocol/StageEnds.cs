namespace Varno.Shared;

/// <summary>Asks: total war end.</summary>
public class TotalWarEndReq : VarnoGameRequest<TotalWarEndRes>
{
    public int StageID;
    public sbyte Result;
    public int Score;
    public int Power;
    public int Duration;
    public short KillCount;
    public short ResolutionW;
    public short ResolutionH;
}

/// <summary>Answers: total war end.</summary>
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
    public int FinalScore;
    public sbyte RecordFlag;
}

/// <summary>Asks: raid boss end.</summary>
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

/// <summary>Answers: raid boss end.</summary>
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
    public List<NetRBBattleRecord> RBBattleRecordList = [];
    public List<NetRBOnTimeRecord> RBOnTimeRecordList = [];
    public NetStageInfo? StageInfo;
}

/// <summary>Asks: crusade end.</summary>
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

/// <summary>Answers: crusade end.</summary>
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
    public NetCrusadePlayerInfo? CrusadePlayerInfo;
    public NetCrusadeBossInfo? CrusadeBossInfo;
    public List<NetCrusadeBattleRecord> CrusadeBattleRecordList = [];
    public List<NetCrusadeOnTimeRecord> CrusadeOnTimeRecordList = [];
    public NetStageInfo? StageInfo;
    public List<NetCrusadeGuardInfo> CrusadeGuardInfoList = [];
}
