namespace Varno.LocalServer;

/// <summary>Gear: made from sheets, worn, hammered and melted down again. What is hammered is the part of the body, whatever it wears.</summary>
internal sealed class GearRules : AnswerRules
{
    private const int HammeringLetter = 10;

    /// <summary>Hammering gear once brought more defence and less HP. Whoever had done so hears of the change, once.</summary>
    public static void TellOfHammering(Call call)
    {
        if (call.Player.KnowsHammering) return;
        call.Player.KnowsHammering = true;
        if (call.Player.GearParts.Values.Any(part => part.EnhanceLv > 0)) MailRules.Send(call, HammeringLetter);
    }

    /// <summary>Gives a new piece. Its values lie anywhere between the worst and the best that its kind can have.</summary>
    public static NetEquipmentInfo Add(Call call, int id)
    {
        EQUIP_TABLE row = call.Tables.Of<EQUIP_TABLE>().GetValueOrDefault(id) ?? throw new Refusal(Code.EQUIPMENT_ADD_DATA_NOT_FOUND);
        int number = ++call.Player.LastGear;
        return call.Player.Gear[number] = new()
        {
            EquipmentID = number, EquipItemID = id,
            DefParam = Roll(row.n_DEF_MIN, row.n_DEF_MAX), HpParam = Roll(row.n_HP_MIN, row.n_HP_MAX), LukParam = Roll(row.n_LUK_MIN, row.n_LUK_MAX),
        };

        static int Roll(int worst, int best) => Random.Shared.Next(worst, Math.Max(worst, best) + 1);
    }

    /// <summary>A full box takes nothing new; what is worn takes no room in it.</summary>
    public ComposeEquipmentRes Answer(ComposeEquipmentReq r, Call call)
    {
        if (call.Player.Gear.Values.Count(piece => piece.Equip == 0) >= call.Tables["EQUIP_MAX_SLOT"]) throw new Refusal(Code.EQUIPMENT_COMPOSE_DATA_ERROR);
        if (call.Tables.Of<EQUIP_TABLE>().GetValueOrDefault(r.EquipItemID) is not { n_UNLOCK_ID: not 0 } row || row.n_LV > call.Level) throw new Refusal(Code.EQUIPMENT_COMPOSE_DATA_ERROR);
        NetItemInfo sheets = call.Pay(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT, Code.EQUIPMENT_COMPOSE_NOT_ENOUGH_UNLOCK_ITEM);
        return new() { Code = (int)Code.EQUIPMENT_COMPOSE_SUCCESS, EquipmentInfo = Add(call, r.EquipItemID), ItemList = [sheets] };
    }

    public EquipEquipmentRes Answer(EquipEquipmentReq r, Call call)
    {
        (NetEquipmentInfo piece, EQUIP_TABLE row) = Find(call, r.EquipmentID, Code.EQUIPMENT_EQUIP_DATA_ERROR);
        if (piece.Equip != 0) throw new Refusal(Code.EQUIPMENT_EQUIP_ALREADY_EQUIP);
        List<NetEquipmentInfo> changed = [.. call.Player.Gear.Values.Where(p => p.Equip != 0 && call.Tables.Of<EQUIP_TABLE>().GetValueOrDefault(p.EquipItemID)?.n_PARTS == row.n_PARTS)];
        changed.ForEach(p => p.Equip = 0);
        piece.Equip = 1;
        return new() { Code = (int)Code.EQUIPMENT_EQUIP_SUCCESS, EquipmentList = [.. changed, piece] };
    }

    public PowerUpEquipmentRes Answer(PowerUpEquipmentReq r, Call call)
    {
        (NetEquipmentInfo piece, EQUIP_TABLE row) = Find(call, r.EquipmentID, Code.EQUIPMENT_POWERUP_DATA_ERROR);
        if (piece.Equip == 0 || r.EnhanceLv < 1 || !call.Player.GearParts.TryGetValue(row.n_PARTS, out NetPlayerEquipInfo? part)) throw new Refusal(Code.EQUIPMENT_POWERUP_DATA_ERROR);
        int wanted = part.EnhanceLv + r.EnhanceLv;
        if (wanted > row.n_LV + GearGrowth.Headroom) throw new Refusal(Code.EQUIPMENT_POWERUP_RESTRICT_EQUIP_LV);
        if (wanted > call.Level) throw new Refusal(Code.EQUIPMENT_POWERUP_RESTRICT_EQUIP_RANK);
        (int money, int material) = GearGrowth.Price(call.Tables.Of<EXP_TABLE>(), part.EnhanceLv, wanted) ?? throw new Refusal(Code.EQUIPMENT_POWERUP_EXP_TABLE_NOT_FOUND);
        List<NetItemInfo> items =
        [
            call.Pay(call.Tables["ITEMID_MONEY"], money, Code.EQUIPMENT_POWERUP_NOT_ENOUGH_MONEY),
            call.Pay(call.Tables["ITEMID_EQUIP_POWERUP"], material, Code.EQUIPMENT_POWERUP_NOT_ENOUGH_POWERUP_ITEM),
        ];
        part.EnhanceLv = (short)wanted;
        return new() { Code = (int)Code.EQUIPMENT_POWERUP_SUCCESS, PlayerEquipList = [part], ItemList = items };
    }

    /// <summary>Takes pieces apart; what is worn stays whole.</summary>
    public DecomposeEquipmentRes Answer(DecomposeEquipmentReq r, Call call)
    {
        List<(NetEquipmentInfo Piece, EQUIP_TABLE Row)> gone = [];
        foreach (int id in r.EquipmentIDList)
        {
            (NetEquipmentInfo piece, EQUIP_TABLE row) = Find(call, id, Code.EQUIPMENT_DECOMPOSE_DATA_ERROR);
            if (piece.Equip != 0) throw new Refusal(Code.EQUIPMENT_DECOMPOSE_ALREADY_EQUIP);
            call.Player.Gear.Remove(id);
            gone.Add((piece, row));
        }
        NetRewardsEntity rewards = new();
        foreach ((int item, int amount) in GearGrowth.TakeApart(gone, name => call.Tables[name])) call.Give(rewards, RewardType.Item, item, amount);
        return new() { Code = (int)Code.EQUIPMENT_DECOMPOSE_SUCCESS, RewardEntities = rewards, EquipmentList = [.. gone.Select(g => g.Piece)] };
    }

    private static (NetEquipmentInfo, EQUIP_TABLE) Find(Call call, int id, Code otherwise) =>
        call.Player.Gear.TryGetValue(id, out NetEquipmentInfo? piece) && call.Tables.Of<EQUIP_TABLE>().TryGetValue(piece.EquipItemID, out EQUIP_TABLE? row)
            ? (piece, row) : throw new Refusal(otherwise);
}
