using Varno.Screens.Recruiting;
using Varno.Screens.Rewards;

namespace Varno.Screens.Events;

/// <summary>The boxes of a festival, one after the other, and which one the player is at.</summary>
internal sealed class FestivalBoxes(EVENT_TABLE festival)
{
    public EVENT_TABLE Festival => festival;
    public List<BOXGACHA_TABLE> All { get; } = [.. Data.BOXGACHA_TABLE_DICT.Values.Where(box => box.n_GROUP == festival.n_BOXGACHA)];

    private NetBoxGachaStatus? Status => Net.dicBoxGachaStatus.GetValueOrDefault(festival.n_ID)?.netBoxGachaStatus;

    /// <summary>Its place among them, from 0. A box that is no longer there gives way to the first.</summary>
    public int Index => Math.Max(0, All.FindIndex(box => box.n_ID == Status?.CurrentBoxGachaID));
    public BOXGACHA_TABLE Current => All[Index];
    /// <summary>How many boxes it is by now, when the last one comes again and again.</summary>
    public int Phase => Index + 1 + (Status?.CycleCounts ?? 0);

    public static List<BOXGACHACONTENT_TABLE> Prizes(BOXGACHA_TABLE box) => [.. Data.BOXGACHACONTENT_TABLE_DICT.Values.Where(prize => prize.n_GROUP == box.n_GACHA)];
}

/// <summary>A prize of a box and how many are left of it; the best one has a gold rim.</summary>
public sealed class BoxPrizeRow : Component
{
    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private Text textName = null!, textLeft = null!;
    [Bound] private SceneObject checkMark = null!, best = null!;
    [Bound] private CanvasGroup body = null!;

    /// <param name="drawn">How many of it are gone.</param>
    public void Setup(BOXGACHACONTENT_TABLE prize, int drawn)
    {
        var reward = new NetRewardInfo { RewardType = (sbyte)prize.n_REWARD_TYPE, RewardID = prize.n_REWARD_ID, Amount = prize.n_AMOUNT_MAX };
        icon.ShowReward(reward);
        icon.SetAmount(prize.n_AMOUNT_MIN, prize.n_AMOUNT_MAX);
        textName.Value = reward.Name();
        int left = Math.Max(0, prize.n_TOTAL - drawn);
        textLeft.Value = $"{left}/{prize.n_TOTAL}";
        best.IsOn = prize.n_PICKUP == 1;
        checkMark.IsOn = left == 0;
        body.Alpha = left == 0 ? .5f : 1;
    }
}
