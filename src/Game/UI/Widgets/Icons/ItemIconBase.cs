using System.Globalization;

namespace Varno.Game;

/// <summary>A small icon with its rarity.</summary>
public class ItemIconBase : IconBase
{
    /// <summary>The ground of an empty place.</summary>
    [TemplateField] public Sprite? clearBg;
    [Bound] protected Image rareBg = null!, rareFrame = null!;

    public void SetRare(int p_rare)
    {
        SetRareInfo(rareBg, AssetBundleScriptableObject.Instance.GetIconRareBgSmall(p_rare));
        SetRareInfo(rareFrame, AssetBundleScriptableObject.Instance.GetIconRareFrameSmall(p_rare));
    }

    public override void Clear()
    {
        base.Clear();
        rareFrame.Color = clear;
        (rareBg.Sprite, rareBg.Color) = (clearBg, clearBg is null ? clear : white);
    }
}

/// <summary>An item and how many there are.</summary>
public class ItemIconWithAmount : ItemIconBase
{
    private static readonly Color alphaWhite = Color.White.Fade(0.75f);

    [Bound] private Image imgTextBg = null!, imgCardType = null!, imgPiece = null!;
    [Bound] private Text textAmount = null!;
    [Bound(Optional = true)] private SceneObject? rareItemEffect;

    private protected override Text Amount => textAmount;

    public void SetAmount(int amount) => SetAmount(amount, amount);

    /// <summary>For what is drawn: there may be as many as that.</summary>
    public void SetAmount(int least, int most)
    {
        imgTextBg.Color = alphaWhite;
        textAmount.Value = least >= most ? "×" + least.Grouped() : $"×{least.Grouped()}–{most.Grouped()}";
    }

    public void ClearAmount()
    {
        imgTextBg.Color = clear;
        textAmount.Value = "";
    }

    public void SetRareItemEffect(bool enable) => rareItemEffect.Show(enable);

    public void SetCardType(CARD_TABLE card)
    {
        string asset = Tables.GetCardTypeAssetName(card.n_TYPE);
        imgCardType.Sprite = AssetsBundleManager.Instance.GetAssetSync<Sprite>(AssetBundleScriptableObject.Instance.m_texture_ui_common, asset);
        imgCardType.Color = imgCardType.Sprite is null ? clear : white;
    }

    /// <summary>Marks a shard: it takes several of them.</summary>
    public void SetPiece(bool isPiece) => imgPiece.Show(isPiece);

    public override void Clear()
    {
        base.Clear();
        ClearAmount();
        SetRareItemEffect(false);
        SetPiece(false);
        imgCardType.Color = clear;
    }
}

/// <summary>A piece of gear: stars, level and how far it is enhanced.</summary>
public sealed class EquipIcon : ItemIconBase
{
    [Bound] private StarClearComponent EquipStar = null!;
    [Bound] private Text Level = null!;
    [Bound(Optional = true)] private Text? enhanceLevel;
    [Bound(Optional = true)] private SceneObject? rareEquipEffect;

    public void SetStarAndLv(int star, int lv, int enhanceLv = 0)
    {
        EquipStar.Show(true);
        EquipStar.SetActiveStar(star);
        Level.Value = lv.ToString(CultureInfo.InvariantCulture);
        if (enhanceLevel is not null) enhanceLevel.Value = enhanceLv == 0 ? "" : "+" + enhanceLv.ToString(CultureInfo.InvariantCulture);
    }

    public void SetRareEquipEffect(bool enable) => rareEquipEffect.Show(enable);

    public override void Clear()
    {
        base.Clear();
        EquipStar.Show(false);
        Level.Value = "";
        if (enhanceLevel is not null) enhanceLevel.Value = "";
        SetRareEquipEffect(false);
    }
}
