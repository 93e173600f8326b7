namespace Varno.Shared;

/// <summary>Asks: retrieve completed mission.</summary>
public class RetrieveCompletedMissionReq : VarnoGameRequest<RetrieveCompletedMissionRes>;

/// <summary>Answers: retrieve completed mission.</summary>
public class RetrieveCompletedMissionRes : VarnoGameResponse
{
    public List<NetMissionInfo> CompletedMissionList = [];
}

/// <summary>Asks: receive mission reward.</summary>
public class ReceiveMissionRewardReq : VarnoGameRequest<ReceiveMissionRewardRes>
{
    public List<int> MissionIDList = [];
}

/// <summary>Answers: receive mission reward.</summary>
public class ReceiveMissionRewardRes : VarnoGameResponse
{
    public List<NetMissionInfo> CompletedMissionList = [];
    public NetRewardsEntity? RewardEntities;
    public NetPlayerInfo? PlayerInfo;
}
