using Varno.Screens.Rewards;

namespace Varno.Screens.Stages;

/// <summary>One thing that a stage has brought. What is rare has a golden ground; what only a festival gives has a mark.</summary>
public sealed class StageRewardItem : Component
{
    private const int TopRarity = 5;

    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private SceneObject rare = null!, festival = null!;

    public void Setup(NetRewardInfo reward, bool isFestive)
    {
        rare.IsOn = icon.ShowReward(reward) >= TopRarity;
        festival.IsOn = isFestive && !rare.IsOn;
    }
}
