using Varno.Screens.Cards;

namespace Varno.Screens.Rewards;

/// <summary>Shows a reward of any kind in an item's icon, which tells more when it is clicked.</summary>
internal static class RewardIcon
{
    private static AssetBundleScriptableObject Paths => AssetBundleScriptableObject.Instance;

    /// <summary>Shows what a group of prizes holds, in as many icons as there are.</summary>
    public static void ShowPrizes(this ItemIconWithAmount[] icons, List<GACHA_TABLE> prizes)
    {
        for (int i = 0; i < icons.Length; i++)
        {
            icons[i].Show(i < prizes.Count);
            if (i < prizes.Count) icons[i].ShowPrize(prizes[i]);
        }
    }

    /// <summary>Shows a prize that is drawn, with the least and the most there can be.</summary>
    public static void ShowPrize(this ItemIconWithAmount icon, GACHA_TABLE prize)
    {
        icon.ShowReward(new() { RewardType = (sbyte)prize.n_REWARD_TYPE, RewardID = prize.n_REWARD_ID, Amount = prize.n_AMOUNT_MAX });
        icon.SetAmount(prize.n_AMOUNT_MIN, prize.n_AMOUNT_MAX);
    }

    /// <summary>Tells the reward's rarity.</summary>
    public static int ShowReward(this ItemIconWithAmount icon, NetRewardInfo reward, Action? clicked = null)
    {
        (string bundle, string asset, int rare) = ("", "", 0);
        VarnoGameManager.GetRewardSpritePath(reward, ref bundle, ref asset, ref rare);
        CARD_TABLE? card = CardOf(reward);
        // What stands for a card looks like the card.
        if (card is not null) (bundle, asset) = (Paths.GetIconCard(Paths.m_icon_card_s_format, card.n_PATCH), card.s_ICON);
        icon.Clear();
        clicked ??= (RewardType)reward.RewardType == RewardType.Card && card is not null ? () => ShowNewCard(card.n_ID) : () => ItemDetails.Show(reward);
        icon.Setup(0, bundle, asset, ItemDetails.Exist ? _ => clicked() : null);
        icon.SetRare(rare);
        icon.SetAmount(reward.Amount);
        if (card is not null) icon.SetCardType(card);
        icon.SetPiece((RewardType)reward.RewardType == RewardType.Item && Tables.GetItem(reward.RewardID, out ITEM_TABLE? item) && item.n_TYPE == (int)ItemType.Shard);
        return rare;
    }

    /// <summary>The one that has just come, if it is still as it came. After a battle, where no page has its place, what there is to know about it.</summary>
    private static void ShowNewCard(int id)
    {
        if (!VarnoSceneManager.Instance.IsBattleScene) UI.Open(CardInfoUI.Id, page => Show(page, id));
        else if (Tables.GetCardItem(id) is { } item) ItemDetails.Show(item.n_ID);
    }

    private static void Show(CardInfoUI page, int id)
    {
        if (Net.dicCard.Values.Select(card => card.netCardInfo).OfType<NetCardInfo>().Where(card => card.Exp == 0 && card.CardID == id).MaxBy(card => card.CardSeqID) is { } fresh) page.Setup(fresh.CardSeqID);
        else page.SetupRow(id);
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
