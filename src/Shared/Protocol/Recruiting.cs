namespace Varno.Shared;

/// <summary>Asks: retrieve gacha record.</summary>
public class RetrieveGachaRecordReq : VarnoGameRequest<RetrieveGachaRecordRes>;

/// <summary>Answers: retrieve gacha record.</summary>
public class RetrieveGachaRecordRes : VarnoGameResponse
{
    public List<NetGachaEventRecord> GachaEventRecordList = [];
    public List<NetGachaGuaranteeRecord> GachaGuaranteeRecordList = [];
    public List<NetFunctionSwitch> FunctionSwitch = [];
}

/// <summary>Asks: retrieve ex gacha setting.</summary>
public class RetrieveExGachaSettingReq : VarnoGameRequest<RetrieveExGachaSettingRes>;

/// <summary>Answers: retrieve ex gacha setting.</summary>
public class RetrieveExGachaSettingRes : VarnoGameResponse
{
    public List<NetGachaInfoEx> ExGachaInfoList = [];
    public List<NetGachaEventInfoEx> ExGachaEventInfoList = [];
}

/// <summary>Asks: gacha.</summary>
public class GachaReq : VarnoGameRequest<GachaRes>
{
    public int GachaEventID;
}

/// <summary>Answers: gacha.</summary>
public class GachaRes : VarnoGameResponse
{
    public NetGachaEventRecord? GachaEventRecord;
    public NetGachaGuaranteeRecord? GachaGuaranteeRecord;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: setup gacha.</summary>
public class SetupGachaReq : VarnoGameRequest<SetupGachaRes>
{
    public int GachaEventID;
    public int GachaID;
}

/// <summary>Answers: setup gacha.</summary>
public class SetupGachaRes : VarnoGameResponse
{
    public NetGachaEventRecord? GachaEventRecord;
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: retrieve multi play gacha record.</summary>
public class RetrieveMultiPlayGachaRecordReq : VarnoGameRequest<RetrieveMultiPlayGachaRecordRes>
{
    public sbyte MultiPlayGachaType;
}

/// <summary>Answers: retrieve multi play gacha record.</summary>
public class RetrieveMultiPlayGachaRecordRes : VarnoGameResponse
{
    public List<NetMultiPlayerGachaInfo> MultiPlayGachaRecordList = [];
}

/// <summary>Asks: multi play gacha.</summary>
public class MultiPlayGachaReq : VarnoGameRequest<MultiPlayGachaRes>
{
    public sbyte MultiPlayGachaType;
    public sbyte GachaCount;
}

/// <summary>Answers: multi play gacha.</summary>
public class MultiPlayGachaRes : VarnoGameResponse
{
    public List<NetMultiPlayerGachaInfo> MultiPlayGachaRecord = [];
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: retrieve box gacha record.</summary>
public class RetrieveBoxGachaRecordReq : VarnoGameRequest<RetrieveBoxGachaRecordRes>
{
    public int EventID;
    public int CurrentBoxGachaID;
}

/// <summary>Answers: retrieve box gacha record.</summary>
public class RetrieveBoxGachaRecordRes : VarnoGameResponse
{
    public List<NetBoxGachaRecord> BoxGachaRecordList = [];
}

/// <summary>Asks: box gacha.</summary>
public class BoxGachaReq : VarnoGameRequest<BoxGachaRes>
{
    public int EventID;
    public int CurrentBoxGachaID;
    public int Count;
}

/// <summary>Answers: box gacha.</summary>
public class BoxGachaRes : VarnoGameResponse
{
    public List<NetBoxGachaRecord> BoxGachaRecordList = [];
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: reset box gacha status.</summary>
public class ResetBoxGachaStatusReq : VarnoGameRequest<ResetBoxGachaStatusRes>
{
    public int EventID;
}

/// <summary>Answers: reset box gacha status.</summary>
public class ResetBoxGachaStatusRes : VarnoGameResponse
{
    public NetBoxGachaStatus? BoxGachaStatus;
}
