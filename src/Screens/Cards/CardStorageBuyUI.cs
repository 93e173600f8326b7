using Varno.Game.Weapons;

namespace Varno.Screens.Cards;

/// <summary>Sells more pages of the album for crystals.</summary>
public sealed class CardStorageBuyUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_CardStorageBuy");

    [Bound] private CommonIconBase itemIcon = null!;
    [Bound] private AmountChooser amount = null!;
    [Bound] private Text textRoom = null!;
    [Bound] private PriceTag cost = null!;
    [Bound] private Button btnBuy = null!;

    public override void Setup()
    {
        itemIcon.SetItemWithAmount(VarnoConst.ITEMID_CARD_SLOT, VarnoConst.CARD_EXPANSION);
        amount.Setup(0, (VarnoConst.CARD_MAX_SLOT - CardAlbum.Limit) / Math.Max(1, VarnoConst.CARD_EXPANSION), 0, Show);
    }

    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned() => Show(amount.Amount);

    private void Show(int steps)
    {
        textRoom.Value = Texts.GetStr("CARD_ROOM", CardAlbum.Limit, CardAlbum.Limit + steps * VarnoConst.CARD_EXPANSION);
        btnBuy.Interactable = cost.Show(VarnoConst.ITEMID_FREE_JEWEL, steps * VarnoConst.CARD_EXPANSION_COST) && steps > 0;
    }

    public void OnClickBuy()
    {
        if (!IsLock) Net.Send(new ExpandCardStorageReq { Amount = (sbyte)Math.Min(amount.Amount, sbyte.MaxValue) }, _ =>
        {
            if (!Exists(this)) return;
            CloseSE = SystemSE.STORE;
            OnClickCloseBtn();
        });
    }
}

/// <summary>There are more cards than room: leads to the album, or to more pages.</summary>
public sealed class CardMsgUI : VarnoUIBase
{
    [Bound] private SceneObject moreBtn = null!;

    public override void Setup()
    {
        OpenSE = SystemSE.ERROR;
        moreBtn.IsOn = CardAlbum.MayGrow;
    }

    public void OnClickYes1() => Leave(() => UI.Open(WeaponScreens.Cards));
    public void OnClickYes2() => Leave(() => UI.Open(CardStorageBuyUI.Id));

    private void Leave(Action go)
    {
        if (IsLock) return;
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
        go();
    }
}
