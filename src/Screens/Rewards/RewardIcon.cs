namespace Varno.Screens.Rewards;

/// <summary>Shows a reward of any kind in an item's icon, which tells more when it is clicked.</summary>
internal static class RewardIcon
{
    private static AssetBundleScriptableObject Paths => AssetBundleScriptableObject.Instance;

    /// <summary>Tells the reward's rarity.</summary>
    public static int ShowReward(this ItemIconWithAmount icon, NetRewardInfo reward, Action? clicked = null)
    {
        (string bundle, string asset, int rare) = ("", "", 0);
        VarnoGameManager.GetRewardSpritePath(reward, ref bundle, ref asset, ref rare);
        CARD_TABLE? card = CardOf(reward);
        // What stands for a card looks like the card.
        if (card is not null) (bundle, asset) = (Paths.GetIconCard(Paths.m_icon_card_s_format, card.n_PATCH), card.s_ICON);
        icon.Clear();
        clicked ??= () => ItemDetails.Show(reward);
        icon.Setup(0, bundle, asset, ItemDetails.Exist ? _ => clicked() : null);
        icon.SetRare(rare);
        icon.SetAmount(reward.Amount);
        if (card is not null) icon.SetCardType(card);
        icon.SetPiece((RewardType)reward.RewardType == RewardType.Item && Tables.GetItem(reward.RewardID, out ITEM_TABLE? item) && item.n_TYPE == (int)ItemType.Shard);
        return rare;
    }

    private static CARD_TABLE? CardOf(NetRewardInfo reward)
    {
        int id = (RewardType)reward.RewardType switch
        {
            RewardType.Card => reward.RewardID,
            RewardType.Item when Tables.GetItem(reward.RewardID, out ITEM_TABLE? item) && Tables.IsCard(item) => (int)item.f_VALUE_Y,
            _ => 0,
        };
        return Data.CARD_TABLE_DICT.GetValueOrDefault(id);
    }
}
