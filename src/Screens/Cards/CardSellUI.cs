using Varno.Game.Weapons;

namespace Varno.Screens.Cards;

/// <summary>Sells cards for coppers. Cards that are pinned, locked or carried aren't offered.</summary>
public sealed class CardSellUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_CardSell");

    [Bound] private CardPicker picker = null!;
    [Bound] private Toggle[] ranks = [];
    [Bound] private CountingText textMoney = null!;
    [Bound] private SceneObject TextNotification = null!;
    [Bound] private Button confirmBtn = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (Toggle rank in ranks) rank.Changed.Add(_ => ChooseRanks());
        picker.Sorted += OfferRanks;
    }

    public override void Setup()
    {
        EquipHelper.Instance.ResetCardEquipCharInfo();
        picker.Fill(CardOrder.Own.Where(card => !CardIcons.IsKept(card)), CardOrder.Album, int.MaxValue, Show, areLost: true);
        Show();
    }

    /// <summary>The ranks among the cards in sight. One is on while all of its cards go: of a card that has just come into sight nobody has said so.</summary>
    private void OfferRanks()
    {
        HashSet<int> chosen = [.. picker.Chosen.Select(card => card.CardSeqID)];
        for (int i = 0; i < ranks.Length; i++)
        {
            NetCardInfo[] cards = [.. picker.Shown.Where(card => Rank(card) == i + 1)];
            ranks[i].Interactable = cards.Length > 0;
            ranks[i].SetQuietly(cards.Length > 0 && cards.All(card => chosen.Contains(card.CardSeqID)));
        }
    }

    private static int Rank(NetCardInfo card) => Data.CARD_TABLE_DICT[card.CardID].n_RARITY;

    /// <summary>All cards of the ranks that are on, and no others.</summary>
    private void ChooseRanks() => picker.Choose(picker.Shown.Where(card => ranks[Rank(card) - 1].IsOn).Select(card => card.CardSeqID));

    private void Show()
    {
        List<NetCardInfo> chosen = picker.Chosen;
        textMoney.Set((int)Math.Min(chosen.Sum(card => (long)Data.CARD_TABLE_DICT[card.CardID].n_MONEY * Tables.GetCardRank(card.Exp)), int.MaxValue));
        TextNotification.IsOn = chosen.Exists(CardIcons.IsRare);
        confirmBtn.Interactable = chosen.Count > 0;
    }

    public void OnClickDismantleBtn()
    {
        if (!IsLock) CardSellConfirmUI.AskIfDear(picker.Chosen, "CARD_SELL_CONFIRM", "CARD_SELL_RARITY_CONFIRM", OnExecuteCardSell);
    }

    private void OnExecuteCardSell()
    {
        int before = Player.GetCoppers();
        Net.Send(new CardSellReq { CardSeqIDList = [.. picker.Chosen.Select(card => card.CardSeqID)] }, _ =>
        {
            if (!Exists(this)) return;
            CloseSE = SystemSE.STORE;
            OnClickCloseBtn();
            RewardScreens.Show([new() { RewardType = (sbyte)RewardType.Item, RewardID = VarnoConst.ITEMID_MONEY, Amount = Player.GetCoppers() - before }]);
        });
    }
}

/// <summary>Shows cards that are about to change or go, and asks once more.</summary>
public sealed class CardSellConfirmUI : VarnoUIBase
{
    private static readonly ScreenId<CardSellConfirmUI> Id = new("UI_CardSellConfirm");

    [Bound] private CardPicker picker = null!;
    [Bound] private Text m_textTitle = null!, m_textDescription = null!;
    [Bound] private Button CancelBtn = null!;

    private Action? _confirmed;

    /// <summary>Nobody who strikes twice gives away what he is asked about.</summary>
    public override bool IsSerious => true;
    public override bool TakesEnter => false;

    /// <summary>Goes on at once when there is none.</summary>
    public static void Ask(List<NetCardInfo> cards, string title, string description, Action go, SystemSE sound = SystemSE.WINDOW_OPEN)
    {
        if (cards.Count == 0) go();
        else UI.Open(Id, window =>
        {
            window.OpenSE = sound;
            window.Setup(cards, title, description, go);
        });
    }

    /// <summary>For cards that are lost: shows all of them if one is rare, else those that the player has upgraded or that would be missing in a deck.</summary>
    public static void AskIfDear(List<NetCardInfo> cards, string title, string rarity, Action go)
    {
        bool isRare = cards.Exists(CardIcons.IsRare), isGrown = !isRare && cards.Exists(CardIcons.IsGrown);
        List<string> reasons = [];
        if (isRare) reasons.Add(Texts.GetStr(rarity));
        if (isGrown) reasons.Add(Texts.GetStr("CARD_GROWN_CONFIRM"));
        if (cards.Exists(CardIcons.IsInDeck)) reasons.Add(Texts.GetStr("CARD_IN_SET_CONFIRM"));
        Ask(isRare ? cards : cards.FindAll(card => CardIcons.IsGrown(card) || CardIcons.IsInDeck(card)), title, string.Join("\n", reasons), go);
    }

    private void Setup(List<NetCardInfo> cards, string title, string description, Action confirmed)
    {
        (m_textTitle.Key, m_textDescription.Value, _confirmed) = (title, description, confirmed);
        picker.Fill(cards, null, 0);
        LedTo = CancelBtn;
    }

    public void OnClickConfirmBtn()
    {
        if (IsLock) return;
        CloseSE = SystemSE.OK;
        OnClickCloseBtn();
        _confirmed?.Invoke();
    }
}
