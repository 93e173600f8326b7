using Varno.Game.Heroes;

namespace Varno.Screens.Items;

/// <summary>Tells about an item, a piece of gear, a hero, a weapon, a chip or a card, and leads to what can be done with it.</summary>
public sealed class ItemInfoUI : ItemInfoBase, IItemInfoScreen
{
    /// <summary>The window's height when there is nothing to press.</summary>
    private const float Short = 400;

    [Bound] private Text textTitle = null!;
    [Bound] private SceneObject btnUse = null!, btnSell = null!, btnHow2Get = null!;
    [Bound] private RectTransform window = null!;

    private int requestCount;

    /// <summary>How many the player still lacks of what he is after.</summary>
    private int Missing => requestCount == 0 ? 0 : new WantedItem(item!.n_ID, requestCount).Missing;

    public bool CanShowHow2Get { get; set; } = true;

    protected override void OnEnabled() => this.Hear(EventManager.ID.UPDATE_PLAYER_BOX, ShowHeld);

    private void ShowHeld()
    {
        if (item is not null && netItem is not null) itemIcon.SetAmount(Player.GetItemValue(item.n_ID));
    }

    public override void Setup(ITEM_TABLE item, NetItemInfo? netItem, int requestCount)
    {
        base.Setup(item, netItem, requestCount);
        this.requestCount = requestCount;
        ShowWays("ITEM_INFO");
        ShowMissing();
    }

    /// <summary>Whoever pressed a button and sees an item instead reads first that he has too few.</summary>
    private void ShowMissing()
    {
        if (Missing > 0) textTitle.Value = Texts.GetStr("ITEM_MISSING", Missing.Grouped());
    }

    public void Setup(EQUIP_TABLE gear)
    {
        Describe(VarnoTextDataManager.Instance.EQUIPTEXT_TABLE_DICT, gear.w_NAME, "");
        textItemTip.Value = Texts.GetStr("EQUIP_COMMON_TIP");
        (string bundle, string asset, int rare) = ("", "", 0);
        VarnoGameManager.GetRewardSpritePath(new NetRewardInfo { RewardType = (sbyte)RewardType.Equipment, RewardID = gear.n_ID, Amount = 1 }, ref bundle, ref asset, ref rare);
        itemIcon.Clear();
        itemIcon.Setup(0, bundle, asset);
        itemIcon.SetRare(rare);
        ShowWays("GET_GUIDE_6");
    }

    public void Setup(CHARACTER_TABLE character)
    {
        Describe(VarnoTextDataManager.Instance.CHARATEXT_TABLE_DICT, character.w_NAME, character.w_TIP);
        ShowUnlockItem(character.n_UNLOCK_ID);
        ShowWays("CHARACTER_INFO");
    }

    public void Setup(WEAPON_TABLE weapon)
    {
        Describe(VarnoTextDataManager.Instance.WEAPONTEXT_TABLE_DICT, weapon.w_NAME, weapon.w_TIP);
        ShowUnlockItem(weapon.n_UNLOCK_ID);
        ShowWays("WEAPON_INFO");
    }

    /// <summary>A chip is what its skill does.</summary>
    public void Setup(DISC_TABLE chip)
    {
        Describe(VarnoTextDataManager.Instance.DISCTEXT_TABLE_DICT, chip.w_NAME, "");
        if (Data.SKILL_TABLE_DICT.TryGetValue(chip.n_SKILL_0, out SKILL_TABLE? skill)) textItemTip.Value = SkillTexts.Tip(skill, 1);
        ShowUnlockItem(chip.n_UNLOCK_ID);
        ShowWays("WEAPON_CHIP");
    }

    public void Setup(CARD_TABLE card, ITEM_TABLE item)
    {
        this.item = item;
        Describe(item);
        itemIcon.ShowCard(card);
        ShowWays("CHARA_CARD_INFO");
    }

    /// <summary>Heroes, weapons and chips are found where their parts are.</summary>
    private void ShowUnlockItem(int id)
    {
        itemIcon.Clear();
        if (!Tables.GetItem(id, out item)) return;
        ShowIcon(item);
    }

    private void ShowWays(string title)
    {
        textTitle.Value = Texts.GetStr(title);
        btnUse.IsOn = item?.n_TYPE == (int)ItemType.GiftPack && netItem is { Stack: > 0 };
        btnSell.IsOn = CanSell;
        btnHow2Get.IsOn = CanShowHow2Get && item is not null;
        if (!btnUse.IsOn && !btnSell.IsOn && !btnHow2Get.IsOn) window.SizeDelta = window.SizeDelta with { Y = Short };
    }

    public void OnClickSold() => HandOver(ItemSellUI.Id);
    public void OnClickUse() => HandOver(ItemUseUI.Id);
    /// <summary>Once the player has found what he needed, this window goes, too.</summary>
    public void OnClickHow2Get() => UI.Open(ItemScreens.Sources, sources => sources.Setup(item!, requestCount), closed: () =>
    {
        if (!Exists(this)) return;
        ShowMissing();
        if (requestCount == 0 || Missing > 0) return;
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
    });

    /// <summary>The next window takes this one's place, and is heard instead.</summary>
    private void HandOver<T>(ScreenId<T> next) where T : ItemInfoBase => UI.Open(next, window =>
    {
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
        window.Setup(item!, netItem, 0);
    });
}
