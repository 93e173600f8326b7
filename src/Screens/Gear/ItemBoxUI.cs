using Varno.Game.Home;
using Varno.Game.Weapons;
using Varno.Screens.Items;

namespace Varno.Screens.Gear;

/// <summary>All that the player has: gear on the first page, then the other things by their use. From here gear is made, hammered and taken apart.</summary>
public sealed class ItemBoxUI : GearPageUI, IItemBoxScreen
{
    /// <summary>Nobody keeps currencies in a box: their page holds the gear.</summary>
    private const ItemType Gear = ItemType.Currency;

    [Bound] private Toggle[] itemBoxTab = [];
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private ItemBoxUIUnit itemBoxUiUnit = null!;
    [Bound] private ItemBoxUIUnitEquip itemBoxUiUnitEquip = null!;
    [Bound] private SceneObject emptyNote = null!, suitEffectBtn = null!;
    [Bound] private Text equipmentCountText = null!;
    [Bound] private Button composeBtn = null!, upgradeBtn = null!;

    private ItemType itemType = Gear;
    /// <summary>The page that the list shows.</summary>
    private ItemType? _listed;

    internal List<NetItemInfo> Items { get; private set; } = [];
    internal List<NetEquipmentInfo> Pieces { get; private set; } = [];

    public void Setup(ItemType first)
    {
        itemType = first;
        for (int i = 0; i < itemBoxTab.Length; i++) itemBoxTab[i].SetQuietly(i == (int)first - 1);
        Begin();
    }

    public void OnTab(int tab)
    {
        itemType = (ItemType)(tab + 1);
        Show();
    }

    protected override void Show()
    {
        bool isGear = itemType == Gear;
        Pieces = EquipHelper.Instance.GetListNetEquipmentExceptEquipped();
        Items = isGear ? [] : Player.GetListNetItemByType(itemType);
        int total = isGear ? Pieces.Count : Items.Count;
        SceneObject cell = isGear ? itemBoxUiUnitEquip.SceneObject : itemBoxUiUnit.SceneObject;
        if (itemType == _listed) scrollRect.Renew(cell, total);
        else scrollRect.Fill(cell, total);
        _listed = itemType;
        emptyNote.IsOn = total == 0;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.PARCEL);

        equipmentCountText.SceneObject.IsOn = isGear;
        equipmentCountText.Value = $"{Pieces.Count}/{VarnoConst.EQUIP_MAX_SLOT}";
        equipmentCountText.Color = Pieces.Count < VarnoConst.EQUIP_MAX_SLOT ? Theme.Color("porcelain") : CommonIconBase.Short;

        equipRoot.ShowWorn(part => OpenPiece(EquipHelper.Instance.GetDicEquipmentIsEquip()[part]));
        suitEffectBtn.IsOn = Suits.Active().Length > 0;
        composeBtn.Interactable = Player.GetLV() >= VarnoConst.OPENRANK_EQUIP;
        upgradeBtn.Interactable = Player.GetLV() >= VarnoConst.OPENRANK_EQUIP_LVUP && ItemBoxEquip.First() is not null;
    }

    internal void OpenPiece(NetEquipmentInfo piece) => UI.Open(ItemBoxEquipInfo.Id, window => window.Setup(piece), closed: ShowAgain);

    public void OnClickSuitEffectBtn() => UI.Open(SuitEffectUI.Id);

    public void OnClickBtnSynthesis()
    {
        if (!EquipHelper.Instance.ShowEquipmentLimitReachedDialog()) UI.Open(ItemBoxEquipCompose.Id);
    }

    public void OnClickBtnStrengthen()
    {
        if (ItemBoxEquip.First() is { } part) UI.Open(ItemBoxEquipUpgrade2.Id, page => page.Setup(part));
    }

    public void OnClickBtnDismantle() => UI.Open(EquipmentDismantleUI.Id);
}

/// <summary>An item in the box.</summary>
public sealed class ItemBoxUIUnit : ScrollIndexCallback
{
    [Bound] private ItemIconWithAmount ItemIcon = null!;

    public override void ScrollCellIndex(int idx)
    {
        ItemIcon.Clear();
        if (SceneObject.GetAbove<ItemBoxUI>() is not { } box || box.Items.ElementAtOrDefault(idx) is not { } own || !Tables.GetItem(own.ItemID, out ITEM_TABLE? item)) return;
        ItemIcon.ShowItem(item, _ => UI.Open(ItemScreens.Info, info => info.Setup(item, own, 0)));
        ItemIcon.SetAmount(own.Stack);
        ItemIcon.SetRareItemEffect(item.n_RARE == GearIcons.Rare);
    }
}

/// <summary>A piece of gear that nobody wears.</summary>
public sealed class ItemBoxUIUnitEquip : ScrollIndexCallback
{
    [Bound] private EquipIcon EquipIcon = null!;

    public override void ScrollCellIndex(int idx)
    {
        ItemBoxUI? box = SceneObject.GetAbove<ItemBoxUI>();
        NetEquipmentInfo? piece = box?.Pieces.ElementAtOrDefault(idx);
        GearIcons.Show(EquipIcon, piece, idx, _ => box!.OpenPiece(piece!));
    }
}
