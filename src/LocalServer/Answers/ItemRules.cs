namespace Varno.LocalServer;

/// <summary>Selling things, and opening parcels.</summary>
internal sealed class ItemRules : AnswerRules
{
    public ItemSellRes Answer(ItemSellReq r, Call call)
    {
        ITEM_TABLE item = call.Tables.Of<ITEM_TABLE>().GetValueOrDefault(r.ItemID) ?? throw new Refusal(Code.ITEM_SELL_DATA_ERROR);
        if (item.n_SELL_ID == -1 || r.Amount < 1) throw new Refusal(Code.ITEM_SELL_INVALID);
        var answer = new ItemSellRes { Code = (int)Code.ITEM_SELL_SUCCESS, ItemList = [call.Pay(r.ItemID, r.Amount, Code.ITEM_SELL_NOT_ENOUGH_STACK)], RewardEntities = new() };
        call.Give(answer.RewardEntities, RewardType.Item, item.n_SELL_ID, (int)Math.Min((long)r.Amount * item.n_SELL_COUNT, int.MaxValue));
        return answer;
    }

    /// <summary>The parcel itself knows what is in it, whatever the request says.</summary>
    public ItemUseRes Answer(ItemUseReq r, Call call)
    {
        ITEM_TABLE item = call.Tables.Of<ITEM_TABLE>().GetValueOrDefault(r.ItemID) ?? throw new Refusal(Code.ITEM_USE_DATA_ERROR);
        if (item.n_TYPE != (int)ItemType.GiftPack) throw new Refusal(Code.ITEM_USE_INVALID_TYPE);
        if (r.Amount < 1 || r.Amount > call.Tables["ITEM_USE_LIMIT"]) throw new Refusal(Code.ITEM_USE_DATA_ERROR);
        var answer = new ItemUseRes { Code = (int)Code.ITEM_USE_SUCCESS, ItemList = [call.Pay(r.ItemID, r.Amount, Code.ITEM_USE_NOT_ENOUGH_STACK)], PlayerInfo = call.Info };
        var given = new NetRewardsEntity();
        call.OpenParcels(given, item, r.Amount);
        // Many parcels hold the same: the player sees each thing once.
        given.RewardList = [.. given.RewardList.GroupBy(g => (g.RewardType, g.RewardID)).Select(g => new NetRewardInfo { RewardType = g.Key.RewardType, RewardID = g.Key.RewardID, Amount = g.Sum(x => x.Amount) })];
        answer.RewardEntities = given;
        return answer;
    }
}
