using Varno.Game.Gallery;
using Varno.Screens.Gallery;
using Varno.Screens.Heroes;
using Varno.Screens.Rewards;

namespace Varno.Screens.Cards;

/// <summary>A card, and the pages that tell about and improve it. One that the player hasn't got is shown by its row, without the ways to improve it.</summary>
public sealed class CardInfoUI : ShowcaseUI
{
    public static readonly ScreenId<CardInfoUI> Id = new("UI_CardInfo");

    [Bound] private Image picture = null!, frame = null!, sign = null!;
    [Bound] private SceneObject tabLine = null!;

    private int _row;

    public bool IsOwned => Net.dicCard.ContainsKey(Shown);
    public NetCardInfo Record => Net.dicCard.GetValueOrDefault(Shown)?.netCardInfo ?? new() { CardID = _row };
    public CARD_TABLE Row => Data.CARD_TABLE_DICT[Record.CardID];

    public void Setup(int number) => Begin(number);

    public void SetupRow(int cardId)
    {
        const int Nobodys = -1;
        (_row, tabLine.IsOn) = (cardId, false);
        Begin(Nobodys);
    }

    protected override int[] Sort() => [.. CardOrder.Album.Sort(CardOrder.Own).Select(card => card.CardSeqID)];

    protected override void Present(ShowcaseStand stand)
    {
        stand.Show(CardIcons.Name(Row), Row.n_RARITY, Record.Star);
        AssetBundleScriptableObject paths = AssetBundleScriptableObject.Instance;
        picture.Load(paths.GetIconCard(paths.m_icon_card_l_format, Row.n_PATCH), Row.s_CARDIMG, Color.White);
        (string bundle, string name) = paths.GetCardFrame(Row.n_RARITY);
        frame.Load(bundle, name, Color.White);
        sign.LoadCommon(Tables.GetCardTypeAssetName(Row.n_TYPE), Color.White);
    }

    protected internal override void ShowNeighbour(CommonIconBase icon, int id)
    {
        if (Net.dicCard.GetValueOrDefault(id)?.netCardInfo is { } card) CardIcons.Show(icon, card, Choose);
    }

    /// <summary>The card got better, and others may have gone into it.</summary>
    protected internal override void Improved(Improvement kind = Improvement.Model, Component? part = null)
    {
        if (!Exists(this)) return;
        FillStrip();
        base.Improved(kind, part);
    }
}

/// <summary>What a card tells and brings.</summary>
public sealed class CardAboutPage : ShowcasePage<CardInfoUI>
{
    [Bound] private StatusRows values = null!;
    [Bound] private CardSkillRow[] skills = [];
    [Bound] private Text textLevel = null!, textNumber = null!, textTip = null!, textLock = null!, textBook = null!;
    [Bound] private SceneObject SetLockBtn = null!, BookBtn = null!, m_bookFrame = null!, waysBtn = null!;

    public override void Refresh()
    {
        NetCardInfo card = Screen.Record;
        (textLevel.Value, textNumber.Value) = (Texts.GetStr("HOME_LEVEL", Tables.GetCardRank(card.Exp)), Texts.GetStr("CARD_NUMBER", card.CardID));
        textTip.Value = VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.CARDTEXT_TABLE_DICT, Screen.Row.w_TIP);
        values.Show(CardGroup.WorthOf(card));
        for (int i = 0; i < skills.Length; i++) skills[i].Show(card, i);
        SetLockBtn.IsOn = Screen.IsOwned;
        textLock.Key = card.Protected != 0 ? "CARD_UNLOCK" : "CARD_LOCK";
        GalleryCalcResult entered = GalleryHelper.Instance.GalleryCalculationProgress(card.CardID, GalleryType.Card);
        textBook.Value = $"{Texts.GetStr("HOME_SHELF")} {(entered.m_a * 100 / Math.Max(1, entered.m_b)).Percent()}";
        m_bookFrame.IsOn = Screen.IsOwned && Entries.Ready(GalleryType.Card, card.CardID).Count > 0;
        // Who has come here from what the Shelf still waits for would only go round in a circle.
        BookBtn.IsOn = m_bookFrame.IsOn || Screen.IsOwned && !UI.IsBelow(Screen, IllustrationTargetUI.Id);
        // And who has come from the ways to it knows them.
        waysBtn.IsOn = !UI.IsBelow(Screen, ItemScreens.Sources);
    }

    public void OnClickWays() => CardIcons.ShowWays(Screen.Row.n_ID);

    public void OnProtectBtn() => Net.Send(new ProtectedCardReq { CardSeqID = Screen.Shown, SetStatus = (sbyte)(1 - Screen.Record.Protected) }, _ => Screen.Refresh());

    /// <summary>Enters what is ready; otherwise tells what the Shelf still waits for.</summary>
    public void OnClickBookBtn()
    {
        if (!m_bookFrame.IsOn) UI.Open(IllustrationTargetUI.Id, window => window.Setup(GalleryType.Card, Screen.Record.CardID), closed: Screen.Refresh);
        else Entries.Enter(GalleryType.Card, Screen.Record.CardID, () =>
        {
            if (!Exists(this)) return;
            Screen.Celebrate(BookBtn.Transform.Position);
            Screen.Refresh();
        });
    }
}
