using Varno.Game.Weapons;

namespace Varno.Screens.Cards;

/// <summary>All cards of the player, and the ways to what can be done with them.</summary>
public sealed class CardMainUI : CollectionUI
{
    [Bound] private SceneObject OnLockImg = null!;

    private List<NetCardInfo> _cards = [];

    protected override (int Shown, int Owned) Counts => (_cards.Count, Net.dicCard.Count);
    protected override string CountText => $"{Net.dicCard.Count}/{CardAlbum.Limit}";
    protected override bool Descend { get => CardOrder.Album.Descend; set => CardOrder.Album.Descend = value; }
    protected override string OrderName => CardOrder.Album.Name;

    protected override void OnRemoved() => VarnoPlayerLocalData.Instance.Save();

    protected override void Sort()
    {
        EquipHelper.Instance.ResetCardEquipCharInfo();
        _cards = CardOrder.Album.Sort(CardOrder.Own);
    }

    protected override void Show(CommonIconBase icon, int index)
    {
        CardIcons.Show(icon, _cards[index], Choose);
        icon.SceneObject.GetAbove<CollectionCell>()?.SceneObject.GetBelow<CardMarks>()?.Show(_cards[index]);
    }

    public override void OnClickSortBtn() => CardOrder.Album.Ask(RefreshMenu);

    /// <summary>A click pins, locks or opens; only one of the two marks is at hand at a time.</summary>
    private void Choose(int number)
    {
        NetCardInfo card = Net.dicCard[number].netCardInfo!;
        if (IsPinning) Pin(true, done => Net.Send(new FavoriteCardReq { CardSeqID = number, SetStatus = (sbyte)(1 - card.Favorite) }, _ => Marked(done)));
        else if (OnLockImg.IsOn) Pin(true, done => Net.Send(new ProtectedCardReq { CardSeqID = number, SetStatus = (sbyte)(1 - card.Protected) }, _ => Marked(done)));
        else UI.Open(CardInfoUI.Id, page => page.Setup(number), closed: Renew);
    }

    private void Marked(Callback done)
    {
        if (!Exists(this)) return;
        // The answer brought a new record of the card; the rest stays where it is.
        for (int i = 0; i < _cards.Count; i++) _cards[i] = Net.dicCard.GetValueOrDefault(_cards[i].CardSeqID)?.netCardInfo ?? _cards[i];
        done();
    }

    protected override void SwitchPinning()
    {
        OnLockImg.IsOn = false;
        base.SwitchPinning();
    }

    public void OnSetLock()
    {
        bool on = !OnLockImg.IsOn;
        if (IsPinning) base.SwitchPinning();
        PlayUISE(on ? SystemSE.SELECT : SystemSE.BACK);
        OnLockImg.IsOn = on;
    }

    public void OnClickSellBtn() => UI.Open(CardSellUI.Id, closed: RefreshMenu);
    public void OnCardReset() => UI.Open(CardResetUI.Id, closed: RefreshMenu);
    public void OnCardDeploy() => UI.Open(CardDeployMain.Id, closed: RefreshMenu);
    public void OnClickBuyCardStorageSlot() => UI.Open(CardStorageBuyUI.Id, closed: RefreshMenu);
}
