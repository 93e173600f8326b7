using Varno.Game.Events;

namespace Varno.Game;

/// <summary>A player's portrait.</summary>
public sealed class PlayerIconBase : IconBase
{
    private const int FirstPortrait = 900000, DefaultPortrait = 900001;

    /// <summary>Ends the names of its pictures, where they have another form.</summary>
    [TemplateField] public string Form = "";
    [Bound] private Image IconImage = null!;
    [Bound(Optional = true)] private Image? RareImage;

    private int n_ID;
    private Callback? cb;

    public void Setup(int id, Callback? cb = null)
    {
        this.cb = cb;
        TakeClicks(cb is not null);
        SetupByUnlockID(id > FirstPortrait ? id : DefaultPortrait);
    }

    public void SetupByUnlockID(int id)
    {
        n_ID = id;
        SetIcon();
    }

    public void SetIcon()
    {
        Dictionary<int, ITEM_TABLE> items = ExtendDataHelper.Instance.ITEM_TABLE_DICT;
        if (!items.ContainsKey(n_ID)) n_ID = DefaultPortrait;
        if (!items.TryGetValue(n_ID, out ITEM_TABLE? item)) return;
        int wanted = n_ID;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(AssetBundleScriptableObject.Instance.GetIconCharacter(item.s_ICON), item.s_ICON + Form, sprite =>
        {
            if (sprite is not null && Exists(this) && n_ID == wanted) (IconImage.Sprite, IconImage.Color) = (sprite, white);
        });
        SetRareInfo(RareImage, AssetBundleScriptableObject.Instance.GetIconRareBgSmall(item.n_RARE));
    }

    public override void SetRareInfo(Image? image, string assetName, bool whiteColor = true)
    {
        base.SetRareInfo(image, assetName, whiteColor);
        image.Show(true);
    }

    public override void OnPointerClick(PointerEvent e) => UISounds.Use("", OnClickIcon);
    public void OnClickIcon() => cb.CheckTargetToInvoke();
}

/// <summary>The emblem of a sparring rank, with its stars.</summary>
public sealed class RankIconBase : Component
{
    [Bound] private Image[] RankIconImages = [], RankStarImages = [];

    public void Setup(int rank, int star)
    {
        for (int i = 0; i < RankIconImages.Length; i++) RankIconImages[i].Show(rank == i + 1);
        for (int i = 0; i < RankStarImages.Length; i++) RankStarImages[i].Show(i < star);
    }
}
