namespace Varno.LocalServer;

/// <summary>Refills for crystals. The tables say how often a day, and at which price.</summary>
internal sealed class RefillRules : AnswerRules
{
    /// <summary>How often the player has bought something today.</summary>
    public static NetChargeInfo Today(ChargeType type, Call call)
    {
        if (!call.Player.Charges.TryGetValue((int)type, out NetChargeInfo? record)) call.Player.Charges[(int)type] = record = new() { ChargeType = (sbyte)type };
        if (record.LastChargeTime < call.Period(ResetRule.DailyReset).PreResetTime) record.Count = 0;
        return record;
    }

    public ChargeEnergyRes Answer(ChargeEnergyReq r, Call call)
    {
        ServerTables tables = call.Tables;
        call.Rest();
        NetPlayerInfo player = call.Info;
        NetChargeInfo record = Today((ChargeType)r.ChargeType, call);
        (int cost, int amount) = Refills.Next(tables.Of<BUYSTEP_TABLE>().GetValueOrDefault(r.ChargeType), record.Count);
        int coppers = tables["ITEMID_MONEY"];
        (int held, int limit, Code full, Code poor, Code done) = (ChargeType)r.ChargeType switch
        {
            ChargeType.ActionPoint => (player.ActionPoint, tables["MAX_AP"], Code.PLAYER_CHARGE_AP_REACH_LIMIT, Code.PLAYER_CHARGE_AP_NOT_ENOUGH_JEWEL, Code.PLAYER_CHARGE_AP_SUCCESS),
            ChargeType.EventActionPoint => (player.EventActionPoint, tables["EP_MAX"], Code.PLAYER_CHARGE_AP_REACH_LIMIT, Code.PLAYER_CHARGE_EAP_NOT_ENOUGH_JEWEL, Code.PLAYER_CHARGE_EAP_SUCCESS),
            ChargeType.Gold => (call.Count(coppers), tables.Of<ITEM_TABLE>()[coppers].n_MAX, Code.PLAYER_CHARGE_GOLD_REACH_LIMIT, Code.PLAYER_CHARGE_GOLD_NOT_ENOUGH_JEWEL, Code.PLAYER_CHARGE_GOLD_SUCCESS),
            _ => throw new Refusal(Code.SYSTEM_DIRTY_BLOCKED),
        };
        if (amount == 0 || held + amount > limit) throw new Refusal(full);
        List<NetItemInfo> items = call.PayCrystals(cost, poor);
        switch ((ChargeType)r.ChargeType)
        {
            case ChargeType.ActionPoint: player.ActionPoint += amount; break;
            case ChargeType.EventActionPoint: player.EventActionPoint += amount; break;
            default: items.Add(call.Change(coppers, amount)); break;
        }
        (record.Count, record.LastChargeTime) = (record.Count + 1, (int)call.Now);
        return new() { Code = (int)done, PlayerInfo = player, ChargeInfo = record, ItemList = items };
    }
}
