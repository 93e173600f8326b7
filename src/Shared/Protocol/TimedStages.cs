namespace Varno.Shared;

/// <summary>Asks: retrieve tastage info.</summary>
public class RetrieveTAStageInfoReq : VarnoGameRequest<RetrieveTAStageInfoRes>;

/// <summary>Answers: retrieve tastage info.</summary>
public class RetrieveTAStageInfoRes : VarnoGameResponse
{
    public int StageID;
    public List<NetTAStageInfo> GroupRecordList = [];
}

/// <summary>Asks: retrieve total war info.</summary>
public class RetrieveTotalWarInfoReq : VarnoGameRequest<RetrieveTotalWarInfoRes>;

/// <summary>Answers: retrieve total war info.</summary>
public class RetrieveTotalWarInfoRes : VarnoGameResponse
{
    public int EventID;
    public int StartTime;
    public int EndTime;
    public int TotalScore;
    public List<string> UsedCharacterIDList = [];
    public List<string> UsedWeaponIDList = [];
    public NetTWBattleRecord? TmpRecord;
    public List<NetTWStageRecord> BattleRecordList = [];
}

/// <summary>Asks: total war record replace.</summary>
public class TotalWarRecordReplaceReq : VarnoGameRequest<TotalWarRecordReplaceRes>
{
    public sbyte Replaced;
}

/// <summary>Answers: total war record replace.</summary>
public class TotalWarRecordReplaceRes : VarnoGameResponse
{
    public List<NetTWStageScore> StageScoreList = [];
    public List<string> UsedCharacterIDList = [];
    public List<string> UsedWeaponIDList = [];
}
