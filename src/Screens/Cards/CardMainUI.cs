using Varno.Game.Weapons;

namespace Varno.Screens.Cards;

/// <summary>All cards of the player, and the ways to what can be done with them.</summary>
public sealed class CardMainUI : CollectionUI
{
    [Bound] private SceneObject OnLockImg = null!, storageBtn = null!;

    protected override IListOrder Order => CardOrder.Album;
    protected override string NoneKey => CardAlbum.NoneKey;
    protected override string CountText => $"{Net.dicCard.Count}/{CardAlbum.Limit}";
    protected override bool IsTooMuch => Net.dicCard.Count > CardAlbum.Limit;

    public override void Setup()
    {
        base.Setup();
        storageBtn.IsOn = CardAlbum.MayGrow;
    }

    protected override IReadOnlyList<int> Sort()
    {
        EquipHelper.Instance.ResetCardEquipCharInfo();
        return [.. CardOrder.Album.Sort(CardOrder.Own).Select(card => card.CardSeqID)];
    }

    protected override bool IsOwned(int number) => Net.dicCard.ContainsKey(number);

    protected override void Show(CommonIconBase icon, int number, CallbackIdx choose)
    {
        if (Net.dicCard.GetValueOrDefault(number)?.netCardInfo is not { } card) return;
        CardIcons.Show(icon, card, choose);
        icon.SceneObject.GetAbove<CollectionCell>()?.SceneObject.GetBelow<CardMarks>()?.Show(card);
    }

    protected override void Pin(int number, Callback done) =>
        Net.Send(new FavoriteCardReq { CardSeqID = number, SetStatus = (sbyte)(1 - Net.dicCard[number].netCardInfo!.Favorite) }, _ => done());

    /// <summary>While the lock is at hand, a click locks instead. Only one of the two marks is at hand at a time.</summary>
    protected override void Open(int number)
    {
        if (!OnLockImg.IsOn)
        {
            UI.Open(CardInfoUI.Id, page => page.Setup(number));
            return;
        }
        PlayUISE(SystemSE.SELECT);
        Net.Send(new ProtectedCardReq { CardSeqID = number, SetStatus = (sbyte)(1 - Net.dicCard[number].netCardInfo!.Protected) }, _ => RefreshCells());
    }

    public override void SwitchPinning()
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

    /// <summary>They stand there in the same order, and may be put into another one.</summary>
    public void OnClickSellBtn() => UI.Open(CardSellUI.Id, closed: OnReturned);
    public void OnCardReset() => UI.Open(CardResetUI.Id);
    public void OnCardDeploy() => UI.Open(CardDeployMain.Id, editor => editor.Setup(1));
    public void OnClickBuyCardStorageSlot() => UI.Open(CardStorageBuyUI.Id, closed: () => storageBtn.Show(CardAlbum.MayGrow));
}
