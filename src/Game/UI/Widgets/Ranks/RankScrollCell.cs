namespace Varno.Game;

/// <summary>The heading of a tier of season rewards, in the tier's colour, above a grid for what it gives.</summary>
public sealed class RankScrollCell : Component
{
    /// <summary>Of the tiers, from clay to the moon.</summary>
    [TemplateField] public Color[] colors = [];
    [Bound] private Text RankText = null!;
    [Bound] private Image IconImg = null!;

    /// <summary>Where the tier's rewards belong.</summary>
    [Bound] public RectTransform GLG = null!;

    public void SetRankText(int rank, string text)
    {
        (RankText.Value, RankText.Color) = (text, colors[Tier(rank, colors.Length)]);
        IconImg.Color = RankText.Color;
    }

    internal static int Tier(int rank, int count) => Math.Clamp(rank - 1, 0, count - 1);
}

/// <summary>One reward of a tier.</summary>
public sealed class RankRewardScrollCell : Component
{
    [TemplateField] public Color[] colors = [];
    [Bound] private Text ItemNameText = null!, ItemCountText = null!;
    [Bound] private CommonIconBase icon = null!;

    public void SetupItem(int rank, int count, ITEM_TABLE item)
    {
        (ItemNameText.Value, ItemNameText.Color) = (Tables.GetItemName(item.n_ID), colors[RankScrollCell.Tier(rank, colors.Length)]);
        ItemCountText.Value = $"×{count.Grouped()}";
        icon.SetupItem(item.n_ID, item.n_ID, ItemDetails.Show);
    }
}
