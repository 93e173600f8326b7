namespace Varno.LocalServer;

/// <summary>The shop sells for what the game gives. Rows without a coin belong to stores that take money; they are not for sale here.</summary>
internal sealed class ShopRules : AnswerRules
{
    private const int Item = 1, Service = 6, Day = 86400;

    public RetrieveShopRecordRes Answer(RetrieveShopRecordReq _, Call call) => new() { ShopRecordList = [.. call.Player.Bought.Values] };

    public PurchaseItemRes Answer(PurchaseItemReq r, Call call)
    {
        SHOP_TABLE row = call.Tables.Of<SHOP_TABLE>().GetValueOrDefault(r.ShopItemID) ?? throw new Refusal(Code.SHOP_PURCHASE_NO_SUCH_ITEM);
        if (row.n_COIN_ID == 0 || row.n_AD_OPEN != 0 || !IsOnSale(row, call)) throw new Refusal(Code.SHOP_PURCHASE_NO_SUCH_ITEM);
        if (r.Count < 1 || r.Count > call.Tables["SHOP_MAX_BUY"]) throw new Refusal(Code.SHOP_PURCHASE_INVALID_COUNT);
        if (row.n_PRE != 0 && !(call.Tables.Of<SHOP_TABLE>().TryGetValue(row.n_PRE, out SHOP_TABLE? before) && call.Player.Bought.ContainsKey(row.n_PRE) && Count(before, call) >= before.n_LIMIT))
            throw new Refusal(Code.SHOP_PURCHASE_PRE_NOT_FINISH);
        int bought = Count(row, call);
        if (row.n_LIMIT > 0 && bought + r.Count > row.n_LIMIT) throw new Refusal(Code.SHOP_PURCHASE_REACH_LIMIT);
        long price = (long)row.n_COIN_MOUNT * r.Count;
        if (price > int.MaxValue) throw new Refusal(Code.SHOP_PURCHASE_NOT_ENOUGH_COIN);
        var answer = new PurchaseItemRes { Code = (int)Code.SHOP_PURCHASE_SUCCESS, Count = r.Count, RewardEntities = new() };
        answer.ItemList = row.n_COIN_ID == call.Tables["ITEMID_FREE_JEWEL"] ? call.PayCrystals((int)price, Code.SHOP_PURCHASE_NOT_ENOUGH_COIN)
            : [call.Pay(row.n_COIN_ID, (int)price, Code.SHOP_PURCHASE_NOT_ENOUGH_COIN)];
        Give(row, r.Count, answer, call);
        answer.ShopRecord = call.Player.Bought[row.n_ID] = new() { ShopID = row.n_ID, Count = bought + r.Count, LastShopTime = (int)call.Now };
        return answer;
    }

    /// <summary>What a service brings every day comes by mail. One letter holds it for all days since the player's last call.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        if (period != ResetRule.DailyReset) return;
        long seen = call.Period(period, call.Player.LastCall).PreResetTime, today = call.Period(period).PreResetTime;
        foreach (NetPlayerServiceInfo running in call.Player.Services.Values)
        {
            if (call.Tables.Of<SERVICE_TABLE>().GetValueOrDefault(running.ServiceID) is not { } service || !Brings(service, ServiceType.DailyReward)) continue;
            // No day is paid twice, however often the clock comes by.
            long from = Math.Max(seen, call.Player.Served.GetValueOrDefault(running.ServiceID)), to = Math.Min(today, running.ExpireTime);
            if ((to - from) / Day is not (> 0 and var days)) continue;
            call.Player.Served[running.ServiceID] = to;
            MailRules.Send(call, service.n_MAILID, (RewardType.Item, service.n_TYPE_2, service.n_TYPE_3 * (int)days));
        }
    }

    private static bool Brings(SERVICE_TABLE service, ServiceType when) => service.n_TYPE == (int)when && service.n_TYPE_1 == (int)RewardType.Item;

    private static bool IsOnSale(SHOP_TABLE row, Call call) =>
        row.n_SUB_TIME == 1 ? call.IsOpen(row.s_BEGIN_TIME_SUB, row.s_END_TIME_SUB) : call.IsOpen(row.s_BEGIN_TIME, row.s_END_TIME);

    /// <summary>What has been bought since the row's limit last began anew.</summary>
    private static int Count(SHOP_TABLE row, Call call)
    {
        if (!call.Player.Bought.TryGetValue(row.n_ID, out NetShopRecord? record)) return 0;
        return (ResetRule)row.n_RESET_RULE is ResetRule.NoReset || record.LastShopTime >= call.Period((ResetRule)row.n_RESET_RULE).PreResetTime ? record.Count : 0;
    }

    private static void Give(SHOP_TABLE row, int count, PurchaseItemRes answer, Call call)
    {
        int amount = Math.Max(1, row.n_PRODUCT_MOUNT) * count;
        if (row.n_PRODUCT_TYPE == Service)
        {
            SERVICE_TABLE bought = call.Tables.Of<SERVICE_TABLE>().GetValueOrDefault(row.n_PRODUCT_ID) ?? throw new Refusal(Code.SHOP_PURCHASE_NO_SUCH_ITEM);
            // Those of a group are sold together.
            foreach (SERVICE_TABLE service in call.Tables.Of<SERVICE_TABLE>().Values.Where(s => s.n_GROUP == bought.n_GROUP))
            {
                if (Brings(service, ServiceType.InstantReward)) call.Give(answer.RewardEntities!, RewardType.Item, service.n_TYPE_2, service.n_TYPE_3 * amount);
                if (!call.Player.Services.TryGetValue(service.n_ID, out NetPlayerServiceInfo? running)) call.Player.Services[service.n_ID] = running = new() { ServiceID = service.n_ID };
                // What still runs is added to. Without days it ends when the shop sells it anew.
                running.ExpireTime = service.n_DURATION == 0 ? call.Period((ResetRule)row.n_RESET_RULE).CurrentResetTime - 1 : (int)Math.Max(running.ExpireTime, call.Now) + service.n_DURATION * Day * amount;
                answer.PlayerServiceInfoList.Add(running);
            }
            return;
        }
        if (row.n_PRODUCT_TYPE != Item || call.Tables.Of<ITEM_TABLE>().GetValueOrDefault(row.n_PRODUCT_ID) is not { } item) throw new Refusal(Code.SHOP_PURCHASE_NO_SUCH_ITEM);
        if (row.n_AUTO_OPEN == 0) call.Give(answer.RewardEntities!, RewardType.Item, item.n_ID, amount);
        else call.OpenParcels(answer.RewardEntities!, item, amount);
    }
}
