using System.Globalization;

namespace Varno.Game;

/// <summary>What the plain icons of heroes, weapons and cards have in common: rarity by its number, a name, and stars.</summary>
public abstract class PlainIconBase : IconBase
{
    /// <summary>The small icon has neither name nor rarity as a word.</summary>
    [TemplateField] public bool SmallVer = true;
    [Bound] protected Image imgRareBg = null!, imgRareFrame = null!;
    [Bound] protected Image[] imgStar = [];
    [Bound(Optional = true)] protected VarnoRareText? textRare;
    [Bound(Optional = true)] protected Text? textName;

    /// <summary>The sprites of a rarity.</summary>
    protected void ShowRarity(int rarity)
    {
        string name = $"rare_{rarity.ToString(CultureInfo.InvariantCulture)}_";
        SetRareInfo(imgRareBg, name + (SmallVer ? "bg_small" : "bg"));
        if (SmallVer) SetRareInfo(imgRareFrame, name + "frame_small");
        else textRare?.UpdateaRare((VarnoRareText.Rare)rarity);
    }

    protected void ShowName(string name)
    {
        if (!SmallVer && textName is not null) textName.Value = name;
    }

    public void SetStar(int p_star)
    {
        for (int i = 0; i < imgStar.Length; i++) imgStar[i].Color = i < p_star ? white : clear;
    }
}

/// <summary>A card with its colour, and a lock when it is protected.</summary>
public sealed class CardIconBase : PlainIconBase
{
    private const string Pictures = "ui_iconsource_card_";
    private static readonly string[] RareStr = ["E", "D", "C", "B", "A", "S", "SS"];

    [Bound] private Image imgType = null!, imgLockg = null!;

    public NetCardInfo? m_NetCardInfo { get; private set; }

    public void SetCardInfo(NetCardInfo card)
    {
        m_NetCardInfo = card;
        CARD_TABLE row = Data.CARD_TABLE_DICT[card.CardID];
        if (SmallVer)
        {
            SetCardRareInfo(imgRareFrame, "frame_" + RareStr[row.n_RARITY]);
            SetCardRareInfo(imgRareBg, "bg_" + RareStr[row.n_RARITY]);
            SetCardRareInfo(imgType, "ball_l_" + GetColorTypeString(row.n_TYPE));
            imgLockg.Show(card.Protected == 1);
        }
        else
        {
            ShowRarity(row.n_RARITY);
            ShowName(VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.CARDTEXT_TABLE_DICT, row.w_NAME));
        }
        SetStar(card.Star);
    }

    public void SetCardRareInfo(Image? image, string assetName, bool whiteColor = true) => SetRareInfo(image, Pictures + assetName, whiteColor);

    public static string GetColorTypeString(int colorType) => (CardColorType)colorType switch
    {
        CardColorType.Yellow => "yellow",
        CardColorType.Blue => "blue",
        CardColorType.Green => "green",
        CardColorType.Gray => "gray",
        _ => "red",
    };
}
