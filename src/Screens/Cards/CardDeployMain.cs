using Varno.Game.Weapons;
using Varno.Screens.Account;

namespace Varno.Screens.Cards;

/// <summary>Builds decks: three cards under a name, which any hero can be given at once. Nothing is kept before the player says so.</summary>
public sealed class CardDeployMain : VarnoUIBase
{
    public static readonly ScreenId<CardDeployMain> Id = new("UI_CardDeployMain");
    private const int LongestName = 6;

    [Bound] private CardDeployMenu menu = null!;
    [Bound] private CardGroupView view = null!;
    [Bound] private Text textName = null!;
    [Bound] private Button BtnDeploySave = null!, BtnCancel = null!, BtnClearSet = null!, BtnInfo = null!;

    private CardGroup _kept = new(0, new int[CardGroup.Size]), _group = new(0, new int[CardGroup.Size]);
    private int _deck;

    private bool IsChanged => !_group.Places.SequenceEqual(_kept.Places);

    /// <param name="first">The deck that is on show first, from 1.</param>
    public void Setup(int first)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        view.Listen(Show, OnOpenCardEquip);
        menu.Fill(VarnoConst.CARD_DEPLOY_MAX, deck =>
        {
            if (deck != _deck) Leave(() => Load(deck));
        });
        LedTo = menu.Bring(first);
        Load(first);
    }

    private void Load(int deck)
    {
        _deck = deck;
        _group = _kept = CardGroup.OfDeck(deck);
        Show();
    }

    private void Show()
    {
        textName.Value = CardDeployMenu.Name(_deck);
        view.Show(_group, ItemStats.TopStar);
        menu.Mark(_deck, IsChanged);
        BtnDeploySave.Interactable = BtnCancel.Interactable = IsChanged;
        BtnInfo.Interactable = _group[view.Chosen] is not null;
        BtnClearSet.Interactable = !_group.IsEmpty;
    }

    /// <summary>Asks before changes are lost.</summary>
    private void Leave(Action go)
    {
        if (IsChanged) CommonUIHelper.ConfirmForGood("CARD_DEPLOY_WARN2", () => go());
        else go();
    }

    public void OnOpenCardEquip() => UI.Open(CardEquipUI.Id, window => window.Setup(_group, view.Chosen, card => Change(_group.With(view.Chosen, card))));
    public void OnOpenCardInfoUI()
    {
        if (_group[view.Chosen] is { } card) UI.Open(CardInfoUI.Id, page => page.Setup(card.CardSeqID), closed: () =>
        {
            (_group, _kept) = (_group.Present(), _kept.Present());
            Show();
        });
    }

    public void OnClearCurrentAllSetCard() => Change(new(0, new int[CardGroup.Size]));
    public void OnDeployCancel() => Change(_kept);

    private void Change(CardGroup group)
    {
        _group = group;
        Show();
    }

    public void OnDeploySave() => Net.Send(new SetCardDeployReq { DeployId = _deck, CardSeqIDList = [.. _group.Places] }, _ =>
    {
        if (!Exists(this)) return;
        PlayUISE(SystemSE.AGREE);
        Load(_deck);
    });

    public void OnChangeDeployName() => UI.Open(InputTextUI.Id, window => window.Setup(name => Net.Send(new SetCardDeployNameReq { DeployId = _deck, SlotName = name }, _ =>
    {
        if (Exists(this)) Show();
    }), Texts.GetStr("CARD_DEPLOY_NAME"), Net.dicCardDeployNameInfo.GetValueOrDefault(_deck, ""), LongestName));

    public void OnClickRules() => UI.Open(CommonScrollMsgUI.Id, window => window.Setup(Texts.GetStr("COMMON_RULE"),
        Texts.GetStr("CARD_GROUP_RULE", VarnoConst.CARD_EQUIPSLOT2_RANK, VarnoConst.CARD_EQUIPSLOT3_RANK)));

    public override void OnClickCloseBtn() => Leave(base.OnClickCloseBtn);

    public override void LeaveForHome(Action go) => Leave(() =>
    {
        OnDeployCancel();
        go();
    });
}

/// <summary>Gives one of the decks to a hero.</summary>
public sealed class CardDeployChoiceUI : VarnoUIBase
{
    public static readonly ScreenId<CardDeployChoiceUI> Id = new("UI_CardDeployChoice");

    [Bound] private CardDeployMenu menu = null!;

    private int _hero;

    public void Setup(int hero)
    {
        _hero = hero;
        menu.Fill(CardDeployMenu.Open, Choose);
    }

    /// <summary>A deck with nothing for the places that the hero's star has opened would only take away what he carries, so it is filled first.</summary>
    private void Choose(int deck)
    {
        CardGroup group = CardGroup.OfDeck(deck);
        int star = Net.dicCharacter.GetValueOrDefault(_hero)?.netInfo?.Star ?? 0;
        int[] cards = [.. Enumerable.Range(0, CardGroup.Size).Where(place => CardGroupView.StarFor(place) <= star).Select(place => group[place]).OfType<NetCardInfo>().Select(card => card.CardSeqID)];
        if (cards.Length > 0) Ask(deck, cards);
        else Edit(deck);
    }

    /// <summary>A card is carried by one hero, so whoever has it now is named.</summary>
    private void Ask(int deck, int[] cards) => VarnoGameManager.Instance.ShowCommonMsg(Texts.GetStr("CARD_DEPLOY_SURE", CardDeployMenu.Name(deck)) + TakenFrom(cards), () =>
        Net.Send(new EquipCardDeployReq { CharacterID = _hero, CardSeqIDList = [.. CardGroup.OfDeck(deck).Places] }, _ =>
        {
            if (Exists(this)) OnClickCloseBtn();
        }), null);

    private string TakenFrom(int[] cards)
    {
        EquipHelper.Instance.ResetCardEquipCharInfo();
        int[] others = [.. cards.Select(EquipHelper.Instance.GetCardEquipCharacterID).Where(hero => hero != 0 && hero != _hero).Distinct()];
        return others.Length == 0 ? "" : "\n" + Texts.GetStr("CARD_DEPLOY_FROM", string.Join(" · ", others.Select(Tables.GetHeroName)));
    }

    public void OnCardDeploy() => Edit(1);

    private void Edit(int deck) => UI.Open(CardDeployMain.Id, editor => editor.Setup(deck), closed: () =>
    {
        if (Exists(this)) menu.Fill(CardDeployMenu.Open, Choose);
    });
}
