namespace Varno.Game;

/// <summary>Opens what there is to know about a thing.</summary>
public static class ItemDetails
{
    public static bool Exist => UI.Has(ItemScreens.Info);

    public static void Show(NetRewardInfo reward)
    {
        switch ((RewardType)reward.RewardType)
        {
            case RewardType.Item: Show(reward.RewardID); break;
            case RewardType.Weapon when Data.WEAPON_TABLE_DICT.TryGetValue(reward.RewardID, out WEAPON_TABLE? weapon): Open(false, ui => ui.Setup(weapon)); break;
            case RewardType.Character when Data.CHARACTER_TABLE_DICT.TryGetValue(reward.RewardID, out CHARACTER_TABLE? hero): Open(false, ui => ui.Setup(hero)); break;
            case RewardType.Chip when Data.DISC_TABLE_DICT.TryGetValue(reward.RewardID, out DISC_TABLE? chip): Open(false, ui => ui.Setup(chip)); break;
            case RewardType.Equipment when Data.EQUIP_TABLE_DICT.TryGetValue(reward.RewardID, out EQUIP_TABLE? gear): Open(false, ui => ui.Setup(gear)); break;
        }
    }

    public static void Show(int itemId) => Show(itemId, false, 0);

    /// <summary>For something that the player needs: tells where to get it, and doesn't offer to sell it.</summary>
    /// <param name="need">How many; 0 if any number is welcome.</param>
    public static void ShowNeeded(int itemId, int need) => Show(itemId, true, need);

    /// <summary>An item that stands for a card tells of the card.</summary>
    private static void Show(int itemId, bool withSources, int need)
    {
        if (!Tables.GetItem(itemId, out ITEM_TABLE? item)) Log.Error($"Invalid ItemId : {itemId}");
        else if (!Tables.IsCard(item)) Open(withSources, ui => ui.Setup(item, null, need));
        else if (Data.CARD_TABLE_DICT.TryGetValue((int)item.f_VALUE_Y, out CARD_TABLE? card)) Open(withSources, ui => ui.Setup(card, item));
    }

    private static void Open(bool withSources, Action<IItemInfoScreen> setup) => UI.Open(ItemScreens.Info, info =>
    {
        info.CanShowHow2Get = withSources;
        setup(info);
    });
}
