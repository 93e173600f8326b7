using Varno.Game.Events;
using Varno.Screens.Rewards;

namespace Varno.Screens.Recruiting;

/// <summary>Everything that may come out of a kiln, the rarest first, with the chances by which the server draws.</summary>
public sealed class ChanceList : Component
{
    /// <summary>Where the list begins, without and with the sums above it.</summary>
    private const float Top = 68, BelowSums = 112;
    /// <summary>Where nothing else can come out, the sum tells nothing.</summary>
    private const double Certain = 0.9999;

    [Bound] private LoopScroll list = null!;
    [Bound] private ChanceCell cell = null!;
    [Bound] private SceneObject title = null!;
    [Bound] private Text textSums = null!;
    /// <summary>The last of several openings may have a kiln of its own.</summary>
    [Bound] private Toggle[] pools = [];

    private int[] _groups = [];
    private PrizePool? _pool;
    private GACHA_TABLE[] _shown = [];

    protected override void OnCreated()
    {
        for (int i = 0; i < pools.Length; i++)
        {
            int place = i;
            pools[i].Changed.Add(on => { if (on) Turn(place); });
        }
    }

    public void Show(int[] groups)
    {
        if (_groups.SequenceEqual(groups)) return;
        _groups = groups;
        title.IsOn = groups.Length < 2;
        foreach (Toggle pool in pools) pool.SceneObject.IsOn = !title.IsOn;
        if (pools[0].IsOn) Turn(0);
        else pools[0].IsOn = true;
    }

    private void Turn(int place)
    {
        if (place >= _groups.Length) return;
        _pool = new(ExtendDataHelper.Instance.GACHA_TABLE_DICT.Values, _groups[place]);
        _shown = [.. _pool.Prizes.OrderByDescending(p => p.n_PICKUP).ThenByDescending(p => p.n_REWARD_TYPE is (int)RewardType.Character).ThenByDescending(p => p.n_REWARD_TYPE is (int)RewardType.Weapon)
            .ThenByDescending(p => p.Reward().Rarity()).ThenBy(p => p.n_ID)];
        ShowSums();
        list.Fill(cell.SceneObject, _shown.Length);
    }

    /// <summary>How likely any hero and any weapon is: one alone among a hundred tells little.</summary>
    private void ShowSums()
    {
        string[] sums = [.. new[] { (Kind: RewardType.Character, Name: "GET_GUIDE_3"), (Kind: RewardType.Weapon, Name: "GET_GUIDE_4") }
            .Select(all => (all.Name, Chance: _shown.Where(p => p.n_REWARD_TYPE == (int)all.Kind).Sum(_pool!.Chance))).Where(all => all.Chance is > 0 and < Certain)
            .Select(all => $"{Texts.GetStr(all.Name)} {Percent(all.Chance)}")];
        textSums.Value = string.Join("  ·  ", sums);
        RectTransform place = list.SceneObject.Rect!;
        place.OffsetMax = place.OffsetMax with { Y = sums.Length > 0 ? -BelowSums : -Top };
    }

    internal static string Percent(double chance) => Texts.GetStr("PERCENT", (chance * 100).ToString("0.0#", System.Globalization.CultureInfo.CurrentCulture));

    internal (GACHA_TABLE Prize, double Chance) At(int index) => (_shown[index], _pool!.Chance(_shown[index]));
}

public sealed class ChanceCell : ScrollIndexCallback
{
    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private Text textName = null!, textChance = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<ChanceList>()?.At(idx) is not { } shown) return;
        NetRewardInfo reward = shown.Prize.Reward();
        icon.ShowReward(reward);
        icon.ClearAmount();
        (int least, int most) = (shown.Prize.n_AMOUNT_MIN, shown.Prize.n_AMOUNT_MAX);
        textName.Value = reward.Name() + (most <= 1 ? "" : least == most ? $" ×{most.Grouped()}" : $" ×{least}–{most}");
        textChance.Value = ChanceList.Percent(shown.Chance);
    }
}
