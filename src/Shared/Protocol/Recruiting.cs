/*
 * Carries the calls for three kinds of draw: event gacha, multiplay gacha and box gacha. Each kind
 * has a Retrieve request for its records and a request that draws and returns changed records with
 * the rewards. Event gacha also has a setup call, and box gacha a reset.
 */
namespace Varno.Shared;

public class RetrieveGachaRecordReq : VarnoGameRequest<RetrieveGachaRecordRes>;

public class RetrieveGachaRecordRes : VarnoGameResponse
{
    public List<NetGachaEventRecord> GachaEventRecordList = [];
    public List<NetGachaGuaranteeRecord> GachaGuaranteeRecordList = [];
    public List<NetFunctionSwitch> FunctionSwitch = [];
}

public class GachaReq : VarnoGameRequest<GachaRes>
{
    public int GachaEventID;
}

public class GachaRes : VarnoGameResponse
{
    /// <summary>
    /// The same types as the entries of RetrieveGachaRecordRes, but one of each: a holder of those
    /// lists can find the entries to replace by GachaEventID and GroupID.
    /// </summary>
    public NetGachaEventRecord? GachaEventRecord;
    public NetGachaGuaranteeRecord? GachaGuaranteeRecord;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

public class SetupGachaReq : VarnoGameRequest<SetupGachaRes>
{
    public int GachaEventID;
    public int GachaID;
}

public class SetupGachaRes : VarnoGameResponse
{
    public NetGachaEventRecord? GachaEventRecord;
    public NetRewardsEntity? RewardEntities;
}

public class RetrieveMultiPlayGachaRecordReq : VarnoGameRequest<RetrieveMultiPlayGachaRecordRes>
{
    public sbyte MultiPlayGachaType;
}

public class RetrieveMultiPlayGachaRecordRes : VarnoGameResponse
{
    public List<NetMultiPlayerGachaInfo> MultiPlayGachaRecordList = [];
}

public class MultiPlayGachaReq : VarnoGameRequest<MultiPlayGachaRes>
{
    public sbyte MultiPlayGachaType;
    /// <summary>
    /// An sbyte, so one request can ask for at most 127, while BoxGachaReq.Count is an int.
    /// </summary>
    public sbyte GachaCount;
}

public class MultiPlayGachaRes : VarnoGameResponse
{
    public List<NetMultiPlayerGachaInfo> MultiPlayGachaRecord = [];
    public NetRewardsEntity? RewardEntities;
}

public class RetrieveBoxGachaRecordReq : VarnoGameRequest<RetrieveBoxGachaRecordRes>
{
    public int EventID;
    /// <summary>
    /// The box is named along with the event, as in BoxGachaReq; NetBoxGachaStatus is where the
    /// current one is told.
    /// </summary>
    public int CurrentBoxGachaID;
}

public class RetrieveBoxGachaRecordRes : VarnoGameResponse
{
    public List<NetBoxGachaRecord> BoxGachaRecordList = [];
}

public class BoxGachaReq : VarnoGameRequest<BoxGachaRes>
{
    public int EventID;
    public int CurrentBoxGachaID;
    public int Count;
}

public class BoxGachaRes : VarnoGameResponse
{
    public List<NetBoxGachaRecord> BoxGachaRecordList = [];
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

public class ResetBoxGachaStatusReq : VarnoGameRequest<ResetBoxGachaStatusRes>
{
    public int EventID;
}

public class ResetBoxGachaStatusRes : VarnoGameResponse
{
    /// <summary>
    /// The request names just the event, so the box that later requests must name is read from
    /// CurrentBoxGachaID in here. Null until set.
    /// </summary>
    public NetBoxGachaStatus? BoxGachaStatus;
}
