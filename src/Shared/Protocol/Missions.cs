namespace Varno.Shared;

public class RetrieveCompletedMissionReq : VarnoGameRequest;

public class RetrieveCompletedMissionRes : VarnoGameResponse
{
    public List<NetMissionInfo> CompletedMissionList = [];
}

public class ReceiveMissionRewardReq : VarnoGameRequest
{
    public List<int> MissionIDList = [];
}

public class ReceiveMissionRewardRes : VarnoGameResponse
{
    public List<NetMissionInfo> CompletedMissionList = [];
    public NetRewardsEntity? RewardEntities;
    public NetPlayerInfo? PlayerInfo;
}
