using Varno.Screens.Shop;

namespace Varno.Screens.Cards;

/// <summary>The player's decks, each with its name and cards. Locked ones can be bought.</summary>
public sealed class CardDeployMenu : Component
{
    private static readonly ScreenId<ChargeStaminaUI> Purchase = new("UI_ChargeStamina");

    [Bound] private LoopScroll list = null!;
    [Bound] private CardDeployCell cell = null!;

    private Action<int> _choose = null!;
    private int _chosen;
    private bool _isChanged;

    /// <summary>How many decks the player has.</summary>
    public static int Open => Math.Min(VarnoConst.CARD_DEPLOY_OPEN + Player.GetCardDeployExpansion(), VarnoConst.CARD_DEPLOY_MAX);

    /// <param name="choose">Hears the deck's number, from 1. Locked ones it isn't told of.</param>
    public void Fill(int count, Action<int> choose)
    {
        _choose = choose;
        list.Fill(cell.SceneObject, count);
    }

    /// <summary>Marks the deck that is on show, and whether its changes aren't kept yet.</summary>
    public void Mark(int chosen, bool isChanged)
    {
        (_chosen, _isChanged) = (chosen, isChanged);
        list.Refresh();
    }

    /// <summary>Brings a deck into sight, and gives its button.</summary>
    internal Button? Bring(int deck) => list.Bring(deck - 1)?.SceneObject.GetBelow<Button>();

    public static string Name(int deck) => Net.dicCardDeployNameInfo.GetValueOrDefault(deck) is { Length: > 0 } name ? name : Texts.GetStr("CARD_DEPLOY_UNNAMED", deck);

    internal void Show(CardDeployCell place, int deck) => place.Show(deck, deck > Open, deck == _chosen, deck == _chosen && _isChanged);

    internal void Click(int deck)
    {
        if (deck <= Open) _choose(deck);
        else UI.Open(Purchase, window => window.CustomSetup(ChargeType.CardDeploySlot, VarnoConst.CARD_DEPLOY_COST, 1, VarnoConst.ITEMID_FREE_JEWEL, VarnoConst.CARD_DEPLOY_ITEM,
            Texts.GetStr("CARD_DEPLOY_BUY"), Texts.GetStr("CARD_DEPLOY_WARN1"), Texts.GetStr("CHARGE_ITEM_DESC", Tables.GetItemName(VarnoConst.ITEMID_FREE_JEWEL), Player.GetTotalJewel().Grouped()), list.Refresh));
    }
}

/// <summary>A deck in the list.</summary>
public sealed class CardDeployCell : ScrollIndexCallback
{
    [Bound] private Text BtnText = null!, textNumber = null!;
    [Bound] private SceneObject ImgLock = null!, ImgRed = null!, chosen = null!;
    [Bound] private CommonIconBase[] icons = [];

    private int _deck;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<CardDeployMenu>()?.Show(this, idx + 1);

    internal void Show(int deck, bool isLocked, bool isChosen, bool isChanged)
    {
        _deck = deck;
        textNumber.Value = deck.Grouped();
        BtnText.Value = isLocked ? Texts.GetStr("CARD_DEPLOY_CLOSE") : CardDeployMenu.Name(deck);
        (ImgLock.IsOn, chosen.IsOn, ImgRed.IsOn) = (isLocked, isChosen, isChanged);
        CardGroup group = CardGroup.OfDeck(deck);
        for (int i = 0; i < icons.Length; i++)
        {
            icons[i].SceneObject.IsOn = group[i] is not null;
            if (group[i] is { } card) CardIcons.Show(icons[i], card);
        }
    }

    public void OnClick() => SceneObject.GetAbove<CardDeployMenu>()?.Click(_deck);
}
