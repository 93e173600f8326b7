namespace Varno.LocalServer;

/// <summary>Chips: made from parts, raised by solder and stars, analysed, and set into weapons.</summary>
internal sealed class ChipRules : AnswerRules
{
    private const int Solder = 2;

    /// <summary>Gives a chip of the first level. There is one of each, so a second one changes nothing.</summary>
    public static NetChipInfo Add(Call call, int id)
    {
        if (call.Player.Chips.TryGetValue(id, out NetChipInfo? known)) return known;
        return call.Player.Chips[id] = new() { ChipID = id };
    }

    public UnlockChipRes Answer(UnlockChipReq r, Call call)
    {
        if (call.Player.Chips.ContainsKey(r.ChipID)) throw new Refusal(Code.CHIP_UNLOCK_ALREADY_UNLOCKED);
        if (call.Tables.Of<DISC_TABLE>().GetValueOrDefault(r.ChipID) is not { n_UNLOCK_ID: not 0, n_ENABLE_FLAG: not 0 } chip) throw new Refusal(Code.CHIP_UNLOCK_DATA_ERROR);
        NetItemInfo parts = call.Pay(chip.n_UNLOCK_ID, chip.n_UNLOCK_COUNT, Code.CHIP_UNLOCK_NOT_ENOUGH_ITEM);
        return new() { Code = (int)Code.CHIP_UNLOCK_SUCCESS, ChipInfo = Add(call, r.ChipID), ItemList = [parts] };
    }

    public UpgradeLevelChipRes Answer(UpgradeLevelChipReq r, Call call)
    {
        NetChipInfo chip = call.Player.Chips.GetValueOrDefault(r.ChipID) ?? throw new Refusal(Code.CHIP_UPGRADE_LEVEL_CHIP_NOT_FOUND);
        if (r.ItemConsumptionList.Count == 0) throw new Refusal(Code.CHIP_UPGRADE_LEVEL_REQUEST_NO_ITEM);
        (List<NetItemInfo> items, long exp) = call.Feed(r.ItemConsumptionList, Solder, Code.CHIP_UPGRADE_LEVEL_ITEM_TYPE_NOT_MATCH, Code.CHIP_UPGRADE_LEVEL_NOT_ENOUGH_ITEM);
        // A chip stays below the end of its owner's level.
        if (chip.Exp + exp >= Levels.OfPlayer(call.Tables.Of<EXP_TABLE>(), call.Info.Exp)?.n_TOTAL_DISCEXP) throw new Refusal(Code.CHIP_UPGRADE_LEVEL_DATA_ERROR);
        chip.Exp += (int)exp;
        return new() { Code = (int)Code.CHIP_UPGRADE_LEVEL_SUCCESS, ChipInfo = chip, ItemList = items };
    }

    public UpgradeStarChipRes Answer(UpgradeStarChipReq r, Call call)
    {
        NetChipInfo chip = call.Player.Chips.GetValueOrDefault(r.ChipID) ?? throw new Refusal(Code.CHIP_UPGRADE_STAR_CHIP_NOT_FOUND);
        STAR_TABLE? star = call.Tables.Of<STAR_TABLE>().Values.FirstOrDefault(s => s.n_TYPE == (int)StarTableType.BossWafer && s.n_MAINID == r.ChipID && s.n_STAR == chip.Star);
        if (star is not { n_MATERIAL: not 0 } || chip.Star >= ItemStats.TopStar) throw new Refusal(Code.CHIP_UPGRADE_STAR_DATA_ERROR);
        List<NetItemInfo> items = call.PayRecipe(star.n_MATERIAL, Code.CHIP_UPGRADE_STAR_NOT_ENOUGH_ITEM);
        chip.Star++;
        return new() { Code = (int)Code.CHIP_UPGRADE_STAR_SUCCESS, ChipInfo = chip, ItemList = items };
    }

    public AnalyseChipRes Answer(AnalyseChipReq r, Call call)
    {
        NetChipInfo chip = call.Player.Chips.GetValueOrDefault(r.ChipID) ?? throw new Refusal(Code.CHIP_ANALYSE_CHIP_NOT_FOUND);
        DISC_TABLE row = call.Tables.Of<DISC_TABLE>().GetValueOrDefault(r.ChipID) ?? throw new Refusal(Code.CHIP_ANALYSE_DATA_ERROR);
        int recipe = ChipGrowth.Analysis(row, chip.Analyse);
        if (recipe == 0) throw new Refusal(Code.CHIP_ANALYSE_OVER_LEVEL);
        List<NetItemInfo> items = call.PayRecipe(recipe, Code.CHIP_ANALYSE_NOT_ENOUGH_ITEM);
        chip.Analyse++;
        return new() { Code = (int)Code.CHIP_ANALYSE_SUCCESS, ChipInfo = chip, ItemList = items };
    }

    /// <summary>Gives back what went into parts of a chip's growth, for one fee. The chip stays where it is set.</summary>
    public ChipResetRes Answer(ChipResetReq r, Call call)
    {
        (NetChipInfo chip, DISC_TABLE row) = call.Find<NetChipInfo, DISC_TABLE>(call.Player.Chips, r.ChipID, Code.CHIP_RESET_CHIP_NOT_FOUND);
        if (r.ResetType is <= 0 or > (sbyte)ChipGrowth.Part.All) throw new Refusal(Code.CHIP_RESET_DATA_ERROR);
        var parts = (ChipGrowth.Part)r.ResetType;
        ITEM_TABLE? solder = call.Tables.Of<ITEM_TABLE>().GetValueOrDefault(call.Tables["ITEMID_DISC_TAKEOUT"]);
        Dictionary<int, int> items = ChipGrowth.TakeOut(parts, row, chip, call.Tables.Of<STAR_TABLE>(), call.Tables.Of<MATERIAL_TABLE>(), solder);
        if (items.Count == 0) throw new Refusal(Code.CHIP_RESET_NO_ITEM_EXCHANGED);
        List<NetItemInfo> fee = call.PayCrystals(call.Tables["TAKEOUT_COST"], Code.CHIP_RESET_NOT_ENOUGH_JEWEL);
        var rewards = new NetRewardsEntity();
        foreach ((int item, int amount) in items) call.Give(rewards, RewardType.Item, item, amount);
        if (parts.HasFlag(ChipGrowth.Part.Experience)) chip.Exp = 0;
        if (parts.HasFlag(ChipGrowth.Part.Stars)) chip.Star = 0;
        if (parts.HasFlag(ChipGrowth.Part.Analysis)) chip.Analyse = 0;
        return new() { Code = (int)Code.CHIP_RESET_SUCCESS, ChipInfo = chip, ItemList = fee, RewardEntities = rewards };
    }

    /// <summary>A weapon carries one chip; a new one takes the place of the old.</summary>
    public EquipChipRes Answer(EquipChipReq r, Call call)
    {
        if (!call.Player.Chips.ContainsKey(r.ChipID)) throw new Refusal(Code.WEAPON_SETCHIP_NO_CHIP);
        int fits = call.Tables.Of<DISC_TABLE>().GetValueOrDefault(r.ChipID)?.n_WEAPON_TYPE ?? 0;
        List<NetWeaponInfo> changed = [];
        foreach (NetWeaponIDInfo off in r.RemoveWeaponIDList)
        {
            NetWeaponInfo weapon = Find(off);
            if (weapon.Chip == r.ChipID) weapon.Chip = 0;
            changed.Add(weapon);
        }
        foreach (NetWeaponIDInfo on in r.AddWeaponIDList)
        {
            NetWeaponInfo weapon = Find(on);
            if (((call.Tables.Of<WEAPON_TABLE>().GetValueOrDefault(on.WeaponID)?.n_TYPE ?? 0) & fits) == 0) throw new Refusal(Code.WEAPON_SETCHIP_CHIP_DATA_ERROR);
            weapon.Chip = (ushort)r.ChipID;
            changed.Add(weapon);
        }
        return new() { Code = (int)Code.CHIP_EQUIP_SUCCESS, WeaponList = changed };

        NetWeaponInfo Find(NetWeaponIDInfo id) => call.Player.Weapons.GetValueOrDefault(id.WeaponID) ?? throw new Refusal(Code.WEAPON_SETCHIP_NO_WEAPON);
    }
}
