namespace Varno.Screens;

/// <summary>Shows what the player has got.</summary>
public class RewardPopopUI : VarnoUIBase
{
    public void Setup(NetRewardsEntity rewards, bool isCeiling) => Later.Call();
    public void Setup(List<NetRewardInfo> rewards, float delay) => Later.Call();
}
