namespace Varno.Game;

/// <summary>The icon for anything that a player owns or wins. One operation shows the thing, a second one adds its marks; each sets all marks that concern it, so an icon can be used again.</summary>
public sealed partial class CommonIconBase : IconBase
{
    public enum WeaponEquipType { UnEquip = 0, Main = 1, Sub = 2 }

    private static readonly string[] strRarity = ["Dummy", "D", "C", "B", "A", "S", "SS"];
    private static readonly string[] RarityWords = [.. strRarity.Select(rarity => "UI_Common_word_" + rarity)];
    /// <summary>The pictures' names, put together once: lists ask for them with every row that comes into sight.</summary>
    private static readonly Dictionary<(int Rarity, bool IsSmall, bool IsShiny), (string Frame, string Ground)> Dresses = [];

    static CommonIconBase() => Statics.OnReset(() =>
    {
        ChipBadges.Clear();
        Counts.Clear();
        Dresses.Clear();
    });

    /// <summary>The colour of what there is too little of.</summary>
    public static readonly Color Short = new(0.99f, 0.24f, 0.23f);

    /// <summary>The small icon has neither name nor rarity word.</summary>
    [TemplateField] public bool SmallVer = true;

    [Bound] private Image imgRareBg = null!, imgRareFrame = null!, imgPlaying = null!, imgTest = null!, imgFragmentPiece = null!, imgPlus = null!, imgCardType = null!;
    [Bound] private Image imgMainWeapon = null!, imgSubWeapon = null!, imgBackWeapon = null!;
    [Bound] private Image[] imgStar = [];
    [Bound] private RectTransform imgStarRoot = null!, tipUsed = null!;
    [Bound] private SceneObject GroupAmount = null!;
    [Bound] private Text textAmount = null!, textPlaying = null!;
    [Bound(Optional = true)] private Text? textName, textLevel, textWeaponLvl, textUnlockCount;
    [Bound(Optional = true)] private Image? imgRare, imgRareFrameShiny, imgWeaponLvl, imgChip, imgRedDot, imgFavorite;
    [Bound(Optional = true)] private RectTransform? starBgGroup, starBgLVGroup, tipUnlockable, barUnlock, imgBarUnlock, TipFavorite;
    [Bound(Optional = true)] private SceneObject? BonusGroup, FatiguedImageRoot;
    [Bound(Optional = true)] private BonusInfoTag? BonusTag;
    [Bound(Optional = true)] private Image[] FatiguedImages = [];

    /// <summary>The chip whose badge is on its way.</summary>
    private int chipWanted;
    private Routine? redDotCheck;

    private static AssetBundleScriptableObject Paths => AssetBundleScriptableObject.Instance;

    private protected override Text? Amount => SmallVer ? textAmount : null;

    public override void Setup(int p_idx, string p_bundleName, string p_assetName, CallbackIdx? clickCB = null, bool whiteColor = true)
    {
        Begin();
        base.Setup(p_idx, p_bundleName, p_assetName, clickCB, whiteColor);
    }

    public override void Clear()
    {
        Begin();
        base.Clear();
        imgRareBg.Color = imgRareFrame.Color = clear;
    }

    /// <summary>A new thing: what only the last one had goes.</summary>
    private void Begin()
    {
        StopRoutine(redDotCheck);
        foreach (EngineObject? mark in (ReadOnlySpan<EngineObject?>)[GroupAmount, imgRedDot, imgFavorite, TipFavorite, tipUsed, tipUnlockable, barUnlock, imgFragmentPiece, imgCardType, imgChip, imgTest])
            mark.Show(false);
        ShowFrame(shiny: false);
        if (BonusGroup is { IsOn: true }) SetBonusInfoEnabled(false);
    }

    /// <summary>Frame and ground of a rarity. Heroes with a long recipe have a frame of their own.</summary>
    private void Dress(int rarity, bool lit, bool small, bool shiny = false)
    {
        if (!Dresses.TryGetValue((rarity, small, shiny), out (string Frame, string Ground) names))
        {
            string code = (shiny ? "UP_" : "") + strRarity[rarity];
            Dresses[(rarity, small, shiny)] = names = ($"UI_iconsource_frame_{code}{(small ? "" : "_L")}", $"UI_iconsource_BG_{code}{(small ? "_small" : "")}");
        }
        SetRareInfo(shiny ? imgRareFrameShiny : imgRareFrame, names.Frame);
        SetRareInfo(imgRareBg, names.Ground, lit);
    }

    /// <summary>The same with what the large icon adds: the rarity as a word, and the name.</summary>
    private void Dress(int rarity, bool lit, Dictionary<string, LOCALIZATION_TABLE> texts, string nameKey, bool shiny = false)
    {
        Dress(rarity, lit, SmallVer, shiny);
        if (SmallVer) return;
        ShowRarityWord(rarity);
        if (textName is not null) textName.Value = VarnoGameUtility.GetL10nValue(texts, nameKey);
    }

    private void ShowRarityWord(int rarity) => imgRare.LoadCommon(RarityWords[rarity], white);

    private void ShowFrame(bool shiny)
    {
        imgRareFrame.Show(!shiny);
        imgRareFrameShiny.Show(shiny);
    }

    private void HideWeaponBadges() => ShowWeaponBadges(false, false, false);

    private void ShowWeaponBadges(bool main, bool sub, bool bench)
    {
        imgMainWeapon.Show(main);
        imgSubWeapon.Show(sub);
        imgBackWeapon.Show(bench);
    }
}
