/*
 * Reads timed stage records and the total war event, and decides on a total war record.
 */
namespace Varno.Shared;

public class RetrieveTAStageInfoReq : VarnoGameRequest<RetrieveTAStageInfoRes>;

public class RetrieveTAStageInfoRes : VarnoGameResponse
{
    public int StageID;
    public List<NetTAStageInfo> GroupRecordList = [];
}

public class RetrieveTotalWarInfoReq : VarnoGameRequest<RetrieveTotalWarInfoRes>;

public class RetrieveTotalWarInfoRes : VarnoGameResponse
{
    public int EventID;
    public int StartTime;
    public int EndTime;
    public int TotalScore;
    public List<string> UsedCharacterIDList = [];
    public List<string> UsedWeaponIDList = [];
    /// <summary>
    /// A single NetTWBattleRecord, null until set, and of another type than the entries of
    /// BattleRecordList.
    /// </summary>
    public NetTWBattleRecord? TmpRecord;
    public List<NetTWStageRecord> BattleRecordList = [];
}

public class TotalWarRecordReplaceReq : VarnoGameRequest<TotalWarRecordReplaceRes>
{
    /// <summary>
    /// Carries the decision alone, without a stage or record ID, so the record in question must
    /// already be known to the server.
    /// </summary>
    public sbyte Replaced;
}

public class TotalWarRecordReplaceRes : VarnoGameResponse
{
    public List<NetTWStageScore> StageScoreList = [];
    /// <summary>
    /// Same form as in RetrieveTotalWarInfoRes, so these lists can take the place of the ones held
    /// from there.
    /// </summary>
    public List<string> UsedCharacterIDList = [];
    public List<string> UsedWeaponIDList = [];
}
