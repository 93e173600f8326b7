using Varno.LocalServer.Operators;

namespace Varno.LocalServer;

/// <summary>Opens the kiln and turns the potter's wheel. It draws, and keeps count for limits, for the free choice and for the wheel's certain prize.</summary>
internal sealed class KilnRules : AnswerRules
{
    /// <summary>The parts of a kiln's page that can be closed, as clients know them.</summary>
    private const int ListOfPrizes = 1, FreeChoice = 2;

    public RetrieveGachaRecordRes Answer(RetrieveGachaRecordReq _, Call call) =>
        new() { GachaEventRecordList = [.. call.Player.Openings.Values], GachaGuaranteeRecordList = [.. call.Player.WheelGauges.Values], FunctionSwitch = Closed(call) };

    /// <summary>The parts of kilns that the operators have closed. A kiln that is open again is told, too.</summary>
    private static List<NetFunctionSwitch> Closed(Call call) => [.. call.Tables.Of<GACHALIST_TABLE>().Values.Select(row => row.n_GROUP).Distinct().Select(kiln =>
    {
        OperatorWords.KilnNotice? notice = call.Tables.Operators.Kilns.Find(known => known.Kiln == kiln);
        var told = new NetFunctionSwitch { switchID = kiln };
        if (notice is { List: true }) told.switchType.Add(ListOfPrizes);
        if (notice is { Choice: true }) told.switchType.Add(FreeChoice);
        return told;
    })];

    /// <summary>What is paid for is given in the same answer, and kept with it: whatever happens to the client, nothing is lost.</summary>
    public GachaRes Answer(GachaReq r, Call call)
    {
        Dictionary<int, GACHALIST_TABLE> rows = call.Tables.Of<GACHALIST_TABLE>();
        // What a store sells has no price here.
        if (!rows.TryGetValue(r.GachaEventID, out GACHALIST_TABLE? row) || row.n_SHOPID != 0 || !call.IsOpen(row.s_BEGIN_TIME, row.s_END_TIME)) throw new Refusal(Code.GACHA_DRAW_NO_EVENT);
        if (IsUsedUp(row, call)) throw new Refusal(Code.GACHA_DRAW_REACH_LIMIT);
        if (row.n_PRE != 0 && !(rows.TryGetValue(row.n_PRE, out GACHALIST_TABLE? before) && IsUsedUp(before, call))) throw new Refusal(Code.GACHA_DRAW_PREDRAW_NOT_FINISH);
        List<NetItemInfo> paid = row.n_COIN_MOUNT <= 0 ? [] : row.n_COIN_ID == call.Tables["ITEMID_FREE_JEWEL"]
            ? call.PayCrystals(row.n_COIN_MOUNT, Code.GACHA_DRAW_NOT_ENOUGH_JEWEL) : [call.Pay(row.n_COIN_ID, row.n_COIN_MOUNT, Code.GACHA_DRAW_NOT_ENOUGH_JEWEL)];

        NetGachaGuaranteeRecord? gauge = row.n_LUCKY > 0 ? Gauge(row.n_GROUP, call) : null;
        var rewards = new NetRewardsEntity();
        Draw(row.n_GACHAID_1, row.n_GACHACOUNT_1);
        Draw(row.n_GACHAID_2, row.n_GACHACOUNT_2);
        if (row.n_BONUS != 0)
        {
            int noted = rewards.RewardList.Count;
            call.Give(rewards, RewardType.Item, row.n_BONUS, row.n_BONUS_COUNT);
            if (rewards.RewardList.Count > noted) rewards.RewardList[^1].IsGachaBonus = 1;
        }
        int drawn = row.n_GACHACOUNT_1 + row.n_GACHACOUNT_2;
        NetGachaEventRecord record = Record(row.n_ID, call);
        record.DrawCount = DrawnThisTime(row, call) + 1;
        record.TotalDrawCount += drawn;
        record.LastDrawTime = (int)call.Now;
        MissionRules.Count(call, MissionCondition.GachaAccumulated, drawn);
        // One opening at a time, or ten: a mission can name both.
        MissionRules.Count(call, MissionCondition.SpecificGachaId, drawn, m => m.n_CONDITION_X == row.n_ID || m.n_CONDITION_Z == row.n_ID);
        MissionRules.Count(call, MissionCondition.SpecificGachaGroup, drawn, m => m.n_CONDITION_X == row.n_GROUP);
        return new() { Code = (int)Code.GACHA_DRAW_SUCCESS, GachaEventRecord = record, GachaGuaranteeRecord = gauge, ItemList = paid, RewardEntities = rewards };

        void Draw(int group, int count)
        {
            if (count <= 0) return;
            Dictionary<int, GACHA_TABLE> prizes = call.Tables.Of<GACHA_TABLE>();
            var pool = new PrizePool(prizes.Values, group);
            for (int i = 0; i < count; i++)
            {
                bool certain = gauge?.Value >= row.n_LUCKY;
                if (gauge is not null) gauge.Value = certain ? 0 : gauge.Value + 1;
                Give(rewards, (certain ? prizes.GetValueOrDefault(row.n_LUCKY_GACHA) : pool.Draw(Random.Shared)) ?? throw new Refusal(Code.GACHA_DRAW_NO_EVENT), call);
            }
        }
    }

    /// <summary>A free choice, for many openings of the same page.</summary>
    public SetupGachaRes Answer(SetupGachaReq r, Call call)
    {
        Dictionary<int, GACHALIST_TABLE> rows = call.Tables.Of<GACHALIST_TABLE>();
        if (!rows.TryGetValue(r.GachaEventID, out GACHALIST_TABLE? row) || !call.IsOpen(row.s_BEGIN_TIME, row.s_END_TIME)) throw new Refusal(Code.GACHA_SELECTDRAW_NO_EVENT);
        if (call.Tables.Of<GACHA_TABLE>().GetValueOrDefault(r.GachaID) is not { n_TYPE: PrizePool.Exchange } prize || prize.n_GROUP != row.n_GACHAID_1 || row.n_GACHASELECT_NUM <= 0)
            throw new Refusal(Code.GACHA_SELECTDRAW_INVALID_DATA);
        if (call.Tables.Operators.Kilns.Exists(notice => notice.Kiln == row.n_GROUP && notice.Choice)) throw new Refusal(Code.SWITCH_FUNCTION_GACHA);
        NetGachaEventRecord[] page = [.. call.Player.Openings.Values.Where(o => rows.TryGetValue(o.GachaEventID, out GACHALIST_TABLE? one) && one.n_GROUP == row.n_GROUP)];
        if (page.Sum(o => o.TotalDrawCount - o.SetupDrawCount * row.n_GACHASELECT_NUM) < row.n_GACHASELECT_NUM) throw new Refusal(Code.GACHA_SELECTDRAW_INVALID_DRAW_COUNT);
        NetGachaEventRecord record = Record(row.n_ID, call);
        record.SetupDrawCount++;
        var rewards = new NetRewardsEntity();
        Give(rewards, prize, call);
        return new() { Code = (int)Code.GACHA_SELECTDRAW_SUCCESS, GachaEventRecord = record, RewardEntities = rewards };
    }

    private static NetGachaEventRecord Record(int id, Call call) =>
        call.Player.Openings.TryGetValue(id, out NetGachaEventRecord? known) ? known : call.Player.Openings[id] = new() { GachaEventID = id };

    private static NetGachaGuaranteeRecord Gauge(int group, Call call) =>
        call.Player.WheelGauges.TryGetValue(group, out NetGachaGuaranteeRecord? known) ? known : call.Player.WheelGauges[group] = new() { GroupID = group };

    private static int DrawnThisTime(GACHALIST_TABLE row, Call call)
    {
        if (!call.Player.Openings.TryGetValue(row.n_ID, out NetGachaEventRecord? record)) return 0;
        var rule = (ResetRule)row.n_RESET_RULE;
        return rule != ResetRule.NoReset && record.LastDrawTime < call.Period(rule).PreResetTime ? 0 : record.DrawCount;
    }

    private static bool IsUsedUp(GACHALIST_TABLE row, Call call) => row.n_LIMIT > 0 && DrawnThisTime(row, call) >= row.n_LIMIT;

    /// <summary>A hero or weapon that the player already has comes as something to trade.</summary>
    private static void Give(NetRewardsEntity into, GACHA_TABLE prize, Call call)
    {
        int id = prize.n_REWARD_ID, noted = into.RewardList.Count;
        (bool isKnown, string token, int rare) = (RewardType)prize.n_REWARD_TYPE switch
        {
            RewardType.Character => (call.Player.Heroes.ContainsKey(id), "GACHA_CHARA_CHANGE_ITEM", call.Tables.Of<CHARACTER_TABLE>()[id].n_RARITY),
            RewardType.Weapon => (call.Player.Weapons.ContainsKey(id), "GACHA_WEAPON_CHANGE_ITEM", call.Tables.Of<WEAPON_TABLE>()[id].n_RARITY),
            _ => (false, "", 0),
        };
        if (isKnown)
        {
            into.RewardList.Add(new() { RewardType = (sbyte)prize.n_REWARD_TYPE, RewardID = id, Amount = 1 });
            into.ItemList.Add(call.Change(call.Tables[token], call.Tables[token + (rare switch { >= 5 => "_S", 4 => "_A", _ => "_B" })]));
        }
        else call.Give(into, (RewardType)prize.n_REWARD_TYPE, id, Random.Shared.Next(prize.n_AMOUNT_MIN, Math.Max(prize.n_AMOUNT_MIN, prize.n_AMOUNT_MAX) + 1));
        for (int i = noted; i < into.RewardList.Count; i++) into.RewardList[i].GachaID = prize.n_ID;
    }
}
