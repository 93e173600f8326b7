/*
 * Turns requests about a player's weapons into changes of the player's state and an answer that
 * carries the changed objects. Most overloads of Answer fetch the weapon and its table row through
 * Own, throw a Refusal with a code of their own when a condition fails, take the payment through
 * Call, and only then change the weapon, skill or practice. Keep that order, so that a refused
 * payment leaves the growth as it was. Drawing a skill takes two requests: Pull may leave a drawn
 * skill pending in the player's DrawnSkills, and Confirm settles it. RandomSkills makes the
 * weighted choice.
 */
namespace Varno.LocalServer;

/// <summary>How weapons are won, fed, practised, given stars, skills and chips, and taken apart again.</summary>
internal sealed class WeaponRules : AnswerRules
{
    private const int ForWeapons = 1;

    public WeaponUnlockRes Answer(WeaponUnlockReq r, Call call)
    {
        WEAPON_TABLE row = call.Tables.Of<WEAPON_TABLE>().GetValueOrDefault(r.WeaponID) ?? throw new Refusal(Code.WEAPON_UNLOCKWEAPON_DATA_ERROR);
        // A row without an unlock item cannot be won this way, even when it is enabled.
        if (row.n_ENABLE_FLAG == 0 || row.n_UNLOCK_ID == 0) throw new Refusal(Code.WEAPON_UNLOCKWEAPON_DISABLE_DATA);
        // Checked before the payment, so nobody pays for a weapon already held.
        if (call.Player.Weapons.ContainsKey(row.n_ID)) throw new Refusal(Code.WEAPON_UNLOCKWEAPON_ALREAD_HAVE_WEAPON);
        NetItemInfo parts = call.Pay(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT, Code.WEAPON_UNLOCKWEAPON_NOT_ENOUGHT_ITEM);
        return new() { Code = (int)Code.WEAPON_UNLOCKWEAPON_SUCCESS, WeaponInfo = call.AddWeapon(row.n_ID), WeaponExpertList = [.. call.Practice(row.n_ID)], ItemList = [parts] };
    }

    /// <summary>A weapon that has reached its owner's level takes nothing more; the last bite may go beyond.</summary>
    public WeaponAddExpRes Answer(WeaponAddExpReq r, Call call)
    {
        (NetWeaponInfo weapon, _) = Own(r.WeaponID, call, Code.WEAPON_EXPUP_NO_WEAPON);
        // The cap is the experience at which the owner's level begins: the running total less the
        // level's own share. With a total of 1000 and a share of 200, a weapon at 800 is refused,
        // while one at 799 may still eat 500 and end at 1299. Without a row the comparison with
        // null is false, and no cap applies.
        EXP_TABLE? own = Levels.OfPlayer(call.Tables.Of<EXP_TABLE>(), call.Info.Exp);
        if (weapon.Exp >= own?.n_TOTAL_WEAPONEXP - own?.n_WEAPONEXP) throw new Refusal(Code.WEAPON_EXPUP_REACH_MAX_LEVEL);
        (List<NetItemInfo> items, long exp) = call.Feed(r.ItemConsumptionList, ForWeapons, Code.WEAPON_EXPUP_INVALID_ITEM, Code.WEAPON_EXPUP_NOT_ENOUGHT_ITEM);
        // The sum is made as a long, because exp is one, and is cut to int.MaxValue before the
        // cast, so it cannot wrap to a negative number.
        weapon.Exp = (int)Math.Min(int.MaxValue, weapon.Exp + exp);
        return new() { Code = (int)Code.WEAPON_EXPUP_SUCCESS, WeaponInfo = weapon, ItemList = items };
    }

    public WeaponUpgradeStarRes Answer(WeaponUpgradeStarReq r, Call call)
    {
        (NetWeaponInfo weapon, _) = Own(r.WeaponID, call, Code.WEAPON_UPGRADESTAR_NO_WEAPON);
        // PayStar is given the star the weapon has now, so the star may rise only after this call.
        List<NetItemInfo> paid = call.PayStar(r.UpgradeId, StarTableType.Weapon, weapon.WeaponID, weapon.Star,
            Code.WEAPON_UPGRADESTAR_DATA_ERROR, Code.WEAPON_UPGRADESTAR_DATA_NOT_MATCH, Code.WEAPON_UPGRADESTAR_MATERIAL_DATA_ERROR, Code.WEAPON_UPGRADESTAR_NOT_ENOUGHT_ITEM);
        weapon.Star++;
        return new() { Code = (int)Code.WEAPON_UPGRADESTAR_SUCCESS, WeaponInfo = weapon, ItemList = paid };
    }

    public WeaponUnlockSkillSlotRes Answer(WeaponUnlockSkillSlotReq r, Call call)
    {
        (NetWeaponInfo weapon, WEAPON_TABLE row) = Own(r.WeaponID, call, Code.WEAPON_UNLOCKSKILL_NO_WEAPON);
        // An existing entry for the slot is what marks it as unlocked; PaySlot gets that as a
        // flag, together with the star to compare and a code for each way to fail.
        List<NetItemInfo> paid = call.PaySlot(WeaponGrowth.Passive(row, r.SkillSlot), Skill(weapon, r.SkillSlot, call) is not null, weapon.Star,
            Code.WEAPON_UNLOCKSKILL_SLOT_ERROR, Code.WEAPON_UNLOCKSKILL_ALREADY_UNLOCKED, Code.WEAPON_UNLOCKSKILL_STAR_NOT_REACH, Code.WEAPON_UNLOCKSKILL_NOT_ENOUGHT_ITEM);
        // A fresh skill starts at level 1, the same level a reset brings it back to.
        var skill = new NetWeaponSkillInfo { WeaponID = weapon.WeaponID, Slot = r.SkillSlot, Level = 1 };
        call.Player.WeaponSkills.Add(skill);
        return new() { Code = (int)Code.WEAPON_UNLOCKSKILL_SUCCESS, WeaponSkillInfo = skill, ItemList = paid };
    }

    /// <summary>A skill grows up to the level of its weapon.</summary>
    public WeaponSkillUpRes Answer(WeaponSkillUpReq r, Call call)
    {
        (NetWeaponInfo weapon, WEAPON_TABLE row) = Own(r.WeaponID, call, Code.WEAPON_SKILLUPGRADE_NO_WEAPON);
        // A slot without an entry has not been unlocked, so there is nothing to raise.
        NetWeaponSkillInfo skill = Skill(weapon, r.SkillSlot, call) ?? throw new Refusal(Code.WEAPON_SKILLUPGRADE_SLOT_ERROR);
        // A skill missing from the table gets a top of 0, which refuses every target above 0.
        int top = call.Tables.Of<SKILL_TABLE>().GetValueOrDefault(WeaponGrowth.Passive(row, r.SkillSlot).Skill)?.n_LVMAX ?? 0;
        // The lower of two limits counts: with a skill maximum of 10 and a weapon at level 7, a
        // target of 8 is refused.
        if (r.TargetSkillLevel > Math.Min(top, WeaponGrowth.Level(call.Tables.Of<EXP_TABLE>(), weapon.Exp, call.Info.Exp).n_ID)) throw new Refusal(Code.WEAPON_SKILLUPGRADE_ALREADY_REACH_LIMIT);
        List<NetItemInfo> paid = call.PaySkill(skill.Level, r.TargetSkillLevel, Code.WEAPON_SKILLUPGRADE_DATA_ERROR, Code.WEAPON_SKILLUPGRADE_NOT_ENOUGHT_ITEM);
        skill.Level = (byte)r.TargetSkillLevel;
        return new() { Code = (int)Code.WEAPON_SKILLUPGRADE_SUCCESS, WeaponSkillInfo = skill, ItemList = paid };
    }

    /// <summary>Practice goes step by step; the weapon pays with points of its own.</summary>
    public WeaponExpertUpRes Answer(WeaponExpertUpReq r, Call call)
    {
        (NetWeaponInfo weapon, WEAPON_TABLE row) = Own(r.WeaponID, call, Code.WEAPON_EXPERTUP_DATA_ERROR);
        // ExpertType counts from 1 while the practice sequence counts from 0, hence the
        // subtraction below; outside this range ElementAt would fail.
        if (r.ExpertType is < 1 or > WeaponGrowth.Practices) throw new Refusal(Code.WEAPON_EXPERTUP_SLOT_ERROR);
        if (r.UpgradeIDList.Count == 0) throw new Refusal(Code.WEAPON_EXPERTUP_DATA_NOT_MATCH);
        NetWeaponExpertInfo practice = call.Practice(weapon.WeaponID).ElementAt(r.ExpertType - 1);
        Dictionary<int, UPGRADE_TABLE> rows = call.Tables.Of<UPGRADE_TABLE>();
        // The loop only adds up costs and moves reached; nothing is written to the player until
        // the whole list has passed.
        int level = WeaponGrowth.Level(call.Tables.Of<EXP_TABLE>(), weapon.Exp, call.Info.Exp).n_ID, coppers = 0, points = 0, reached = practice.ExpertLevel;
        // The ids must form an unbroken chain from the present level. At level 2, rows for levels
        // 2 and 3 lead to 4 and cost the sum of both; a list that starts with the row for 3 is
        // refused.
        foreach (int id in r.UpgradeIDList)
        {
            UPGRADE_TABLE step = rows.GetValueOrDefault(id) ?? throw new Refusal(Code.WEAPON_EXPERTUP_DATA_ERROR);
            if (step.n_GROUP != row.n_UPGRADE || step.n_LV != reached) throw new Refusal(Code.WEAPON_EXPERTUP_DATA_NOT_MATCH);
            if (level < step.n_WEAPON_LV) throw new Refusal(Code.WEAPON_EXPERTUP_WEAPON_LEVEL_NOT_REACH);
            // A step is paid from the row of the level it leaves, and the row above must exist. If
            // a group ends at level 5, its row for 4 can be used but its row for 5 cannot.
            if (!rows.Values.Any(next => next.n_GROUP == step.n_GROUP && next.n_LV == reached + 1)) throw new Refusal(Code.WEAPON_EXPERTUP_WEAPON_LEVEL_REACH_LIMIT);
            (coppers, points, reached) = (coppers + step.n_MONEY, points + step.n_PROF, reached + 1);
        }
        // The weapon's points are checked before the money is taken, so a lack of points costs
        // nothing.
        if (weapon.Prof < points) throw new Refusal(Code.WEAPON_EXPERTUP_NOT_ENOUGH_PROF);
        NetItemInfo money = call.Pay(call.Tables["ITEMID_MONEY"], coppers, Code.WEAPON_EXPERTUP_NOT_ENOUGH_MONEY);
        weapon.Prof -= points;
        practice.ExpertLevel = (byte)reached;
        return new() { Code = (int)Code.WEAPON_EXPERTUP_SUCCESS, WeaponInfo = weapon, WeaponExpertInfo = practice, ItemList = [money] };
    }

    public WeaponExpertTransferRes Answer(WeaponExpertTransferReq r, Call call)
    {
        (NetWeaponInfo weapon, _) = Own(r.WeaponID, call, Code.WEAPON_EXPERTTRANS_NO_WEAPON);
        // A negative amount would turn the transfer round and lower the weapon's points, so only
        // positive ones go on.
        if (r.TransferAmount <= 0) throw new Refusal(Code.WEAPON_EXPERTTRANS_PROF_NOT_ENOUGH);
        // The points come out of a shared item and are added to this one weapon, one for one.
        NetItemInfo pool = call.Pay(call.Tables["ITEMID_SHARE_PROF"], r.TransferAmount, Code.WEAPON_EXPERTTRANS_PROF_NOT_ENOUGH);
        weapon.Prof += r.TransferAmount;
        return new() { Code = (int)Code.WEAPON_EXPERTTRANS_SUCCESS, WeaponInfo = weapon, ItemList = [pool] };
    }

    public WeaponChipSetRes Answer(WeaponChipSetReq r, Call call)
    {
        const int Remove = 0;
        (NetWeaponInfo weapon, WEAPON_TABLE row) = Own(r.WeaponID, call, Code.WEAPON_SETCHIP_NO_WEAPON);
        // Removal ignores ChipID, and it succeeds even when no chip is set.
        if (r.SetState == Remove) weapon.Chip = 0;
        else
        {
            if (!call.Player.Chips.ContainsKey(r.ChipID)) throw new Refusal(Code.WEAPON_SETCHIP_NO_CHIP);
            // Both types are bit masks and must share a bit: a chip with 6 fits a weapon of type 4
            // (6 & 4 = 4) but not one of type 1 (6 & 1 = 0). A chip without a row counts as 0 and
            // fits nothing.
            if (((call.Tables.Of<DISC_TABLE>().GetValueOrDefault(r.ChipID)?.n_WEAPON_TYPE ?? 0) & row.n_TYPE) == 0) throw new Refusal(Code.WEAPON_SETCHIP_CHIP_DATA_ERROR);
            weapon.Chip = (ushort)r.ChipID;
        }
        return new() { Code = (int)Code.WEAPON_SETCHIP_SUCCESS, WeaponInfo = weapon };
    }

    /// <summary>Gives back what went into parts of a weapon's growth, for a fee for each part.</summary>
    public WeaponResetRes Answer(WeaponResetReq r, Call call)
    {
        (NetWeaponInfo weapon, WEAPON_TABLE row) = Own(r.WeaponID, call, Code.WEAPON_RESET_NO_WEAPON);
        // ResetType is a set of flags, so every value from 1 up to All is a valid combination of
        // parts.
        if (r.ResetType is <= 0 or > (sbyte)WeaponGrowth.Part.All) throw new Refusal(Code.WEAPON_RESET_DATA_ERROR);
        var parts = (WeaponGrowth.Part)r.ResetType;
        PlayerState player = call.Player;
        // Practice and skills are copied into arrays of the same objects: TakeOut reads them, the
        // resets below change them in place, and the answer shows them afterwards.
        NetWeaponExpertInfo[] practice = [.. call.Practice(weapon.WeaponID)];
        NetWeaponSkillInfo[] skills = [.. player.WeaponSkills.Where(s => s.WeaponID == weapon.WeaponID)];
        int worth = (int)(call.Tables.Of<ITEM_TABLE>().GetValueOrDefault(call.Tables["ITEMID_WEAPON_TAKEOUT"])?.f_VALUE_X ?? 0);
        (Dictionary<int, int> items, int paid) = WeaponGrowth.TakeOut(parts, row, weapon, practice, skills, call.Tables.Of<UPGRADE_TABLE>(), call.Tables.Of<EXP_TABLE>(), name => call.Tables[name], worth);
        // Refused before the fee is taken, so a weapon with nothing to give back costs no
        // crystals.
        if (items.Count == 0) throw new Refusal(Code.WEAPON_RESET_NO_ITEM_EXCHANGED);
        // The fee grows with the count TakeOut returns: 2 at a cost of 50 makes 100.
        List<NetItemInfo> fee = call.PayCrystals(paid * call.Tables["TAKEOUT_COST"], Code.WEAPON_RESET_NOT_ENOUGH_JEWEL);
        var rewards = new NetRewardsEntity();
        foreach ((int item, int amount) in items) call.Give(rewards, RewardType.Item, item, amount);
        // The growth is cleared only after TakeOut has worked out the returns from it. Skills fall
        // to level 1 and keep their entries, so their slots stay unlocked.
        if (parts.HasFlag(WeaponGrowth.Part.Experience)) weapon.Exp = 0;
        if (parts.HasFlag(WeaponGrowth.Part.Practice)) foreach (NetWeaponExpertInfo one in practice) one.ExpertLevel = 0;
        if (parts.HasFlag(WeaponGrowth.Part.Skills)) foreach (NetWeaponSkillInfo one in skills) one.Level = 1;
        return new()
        {
            Code = (int)Code.WEAPON_RESET_SUCCESS, WeaponInfo = weapon, WeaponExpertList = [.. practice], WeaponSkillList = [.. skills], ItemList = fee, RewardEntities = rewards,
        };
    }

    /// <summary>Draws the skill of the last slot. The first one is taken at once, any other waits for the player's word.</summary>
    public PullWeaponLiRKSkillRes Answer(PullWeaponLiRKSkillReq r, Call call)
    {
        (NetWeaponInfo weapon, WEAPON_TABLE row) = Own(r.WeaponID, call, Code.WEAPON_LIRKSKILL_NO_WEAPON);
        if (row.n_LIRK == 0) throw new Refusal(Code.WEAPON_LIRKSKILL_NO_LIRK_SKILL);
        // The special item replaces both the star requirement and the usual recipe.
        if (r.UseSpecialItem == 0 && weapon.Star < row.n_LIRK_UNLOCK) throw new Refusal(Code.WEAPON_LIRKSKILL_INVALID_STAR);
        List<NetItemInfo> paid = r.UseSpecialItem == 0 ? call.PayRecipe(row.n_LIRK_MATERIAL, Code.WEAPON_LIRKSKILL_NO_ITEM)
            : [call.Pay(call.Tables["ARMSSKILL_UNLOCK_ITEM"], call.Tables["ARMSSKILL_UNLOCK_ITEMNUMBER"], Code.WEAPON_LIRKSKILL_NO_SP_ITEM)];
        NetWeaponLiRKSkillInfo? held = call.Player.DrawnSkills.Find(s => s.WeaponID == weapon.WeaponID);
        // The held skill is left out of the draw, but a pending one is not, so it can come up
        // again.
        int drawn = RandomSkills.Draw(call, row.n_LIRK, held?.SkillID ?? 0) ?? throw new Refusal(Code.WEAPON_LIRKSKILL_ERROR_LIRKSKILL_TABLE);
        // With nothing held the draw becomes the skill itself. Otherwise it only waits in
        // PulledSkillID, replacing an earlier draw that was never confirmed.
        if (held is null) call.Player.DrawnSkills.Add(held = new() { WeaponID = weapon.WeaponID, SkillID = drawn });
        else held.PulledSkillID = drawn;
        return new() { Code = (int)Code.WEAPON_LIRKSKILL_SUCCESS, LiRKSkillInfo = held, ItemList = paid };
    }

    public ConfirmWeaponLiRKSkillRes Answer(ConfirmWeaponLiRKSkillReq r, Call call)
    {
        if (call.Player.DrawnSkills.Find(s => s.WeaponID == r.WeaponID) is not { } held) throw new Refusal(Code.WEAPON_LIRKSKILL_CONFIRM_NO_LIRK_SKILL);
        // Zero means that no draw is waiting.
        if (held.PulledSkillID == 0) throw new Refusal(Code.WEAPON_LIRKSKILL_CONFIRM_NO_PULLED_SKILL);
        if (r.ConfirmUseNewSkill != 0) held.SkillID = held.PulledSkillID;
        // Cleared whether the new skill was taken or declined, so a repeated confirmation is
        // refused.
        held.PulledSkillID = 0;
        return new() { Code = (int)Code.WEAPON_LIRKSKILL_CONFIRM_SUCCESS, LiRKSkillInfo = held };
    }

    /// <summary>Pins a weapon, or takes the pin away.</summary>
    public FavoriteWeaponRes Answer(FavoriteWeaponReq r, Call call)
    {
        (NetWeaponInfo weapon, _) = Own(r.WeaponID, call, Code.WEAPON_FAVORITE_NOT_EXIST);
        weapon.Favorite = (sbyte)(weapon.Favorite == 0 ? 1 : 0);
        return new() { Code = (int)Code.WEAPON_FAVORITE_SUCCESS, WeaponInfo = weapon };
    }

    private static (NetWeaponInfo Weapon, WEAPON_TABLE Row) Own(int id, Call call, Code otherwise) =>
        call.Find<NetWeaponInfo, WEAPON_TABLE>(call.Player.Weapons, id, otherwise);

    /// <summary>
    /// Null means that the slot has no skill yet; unlocking needs that, levelling refuses it.
    /// </summary>
    private static NetWeaponSkillInfo? Skill(NetWeaponInfo weapon, int slot, Call call) => call.Player.WeaponSkills.Find(s => s.WeaponID == weapon.WeaponID && s.Slot == slot);
}

/// <summary>Skills out of a pool, by their weight.</summary>
internal static class RandomSkills
{
    /// <summary>Any but the one that is held; null where the pool has no other.</summary>
    public static int? Draw(Call call, int group, int held)
    {
        // Rows without a positive weight are dropped, so the sum below is above zero whenever the
        // pool is not empty.
        RANDOMSKILL_TABLE[] pool = [.. call.Tables.Of<RANDOMSKILL_TABLE>().Values.Where(row => row.n_GROUP == group && row.n_SKILL != held && row.n_VALUE > 0)];
        if (pool.Length == 0) return null;
        // The number falls in the stretch of one row. With weights 5, 3 and 2, a 6 becomes 1 after
        // the first row and -2 after the second, so the second is drawn.
        int at = Random.Shared.Next(pool.Sum(row => row.n_VALUE));
        foreach (RANDOMSKILL_TABLE row in pool)
            if ((at -= row.n_VALUE) < 0) return row.n_SKILL;
        // Not reached in practice, since the number is smaller than the sum of the weights; the
        // compiler still needs a return.
        return null;
    }
}
