namespace Varno.Screens.Rewards;

/// <summary>Shows a reward of any kind in an item's icon, which tells more when it is clicked.</summary>
internal static class RewardIcon
{
    /// <summary>Tells the reward's rarity.</summary>
    public static int ShowReward(this ItemIconWithAmount icon, NetRewardInfo reward, Action? clicked = null)
    {
        (string bundle, string asset, int rare) = ("", "", 0);
        VarnoGameManager.GetRewardSpritePath(reward, ref bundle, ref asset, ref rare);
        icon.Clear();
        clicked ??= () => RewardDetails.Show(reward);
        icon.Setup(0, bundle, asset, RewardDetails.Exist ? _ => clicked() : null);
        icon.SetRare(rare);
        icon.SetAmount(reward.Amount);
        if (CardOf(reward) is { } card) icon.SetCardType(card);
        return rare;
    }

    private static CARD_TABLE? CardOf(NetRewardInfo reward)
    {
        int id = (RewardType)reward.RewardType switch
        {
            RewardType.Card => reward.RewardID,
            RewardType.Item when VarnoTableHelper.Instance.GetItem(reward.RewardID, out ITEM_TABLE? item) && VarnoTableHelper.Instance.IsCard(item) => (int)item.f_VALUE_Y,
            _ => 0,
        };
        return VarnoDataManager.Instance.CARD_TABLE_DICT.GetValueOrDefault(id);
    }
}
