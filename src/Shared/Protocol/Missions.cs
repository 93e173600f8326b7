/*
 * Claims several missions at once; the answer brings their records, the rewards and the player.
 */
namespace Varno.Shared;

public class ReceiveMissionRewardReq : VarnoGameRequest<ReceiveMissionRewardRes>
{
    public List<int> MissionIDList = [];
}

public class ReceiveMissionRewardRes : VarnoGameResponse
{
    public List<NetMissionInfo> CompletedMissionList = [];
    public NetRewardsEntity? RewardEntities;
    public NetPlayerInfo? PlayerInfo;
}
