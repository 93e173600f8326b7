/*
 * Picks the table row behind a reward and hands it to the item info screen. Show sorts by reward
 * type, ShowItem also takes a bare item ID, and both end in Open, which sets the screen up the
 * same way for each kind.
 */
namespace Varno.Screens.Rewards;

/// <summary>Opens what there is to know about a reward.</summary>
internal static class RewardDetails
{
    public static bool Exist => UI.Has(ItemScreens.Info);

    public static void Show(NetRewardInfo reward)
    {
        VarnoDataManager tables = VarnoDataManager.Instance;
        // A type without a case, or an ID that its table lacks, opens nothing.
        switch ((RewardType)reward.RewardType)
        {
            case RewardType.Item: ShowItem(reward.RewardID); break;
            case RewardType.Weapon when tables.WEAPON_TABLE_DICT.TryGetValue(reward.RewardID, out WEAPON_TABLE? weapon): Open(ui => ui.Setup(weapon)); break;
            case RewardType.Character when tables.CHARACTER_TABLE_DICT.TryGetValue(reward.RewardID, out CHARACTER_TABLE? hero): Open(ui => ui.Setup(hero)); break;
        }
    }

    /// <summary>An item that stands for a card tells of the card.</summary>
    public static void ShowItem(int id)
    {
        if (!VarnoTableHelper.Instance.GetItem(id, out ITEM_TABLE? item)) return;
        // The card's ID stands in f_VALUE_Y as a number to be cast: 1203.0 finds card 1203.
        if (!VarnoTableHelper.Instance.IsCard(item)) Open(ui => ui.Setup(item, null, 0));
        else if (VarnoDataManager.Instance.CARD_TABLE_DICT.TryGetValue((int)item.f_VALUE_Y, out CARD_TABLE? card)) Open(ui => ui.Setup(card, item));
    }

    private static void Open(Action<IItemInfoScreen> setup) => UI.Open(ItemScreens.Info, info =>
    {
        info.CanShowHow2Get = false;
        setup(info);
    });
}
