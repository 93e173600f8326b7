using Varno.Game.Events;

namespace Varno.Game.Weapons;

/// <summary>What weapons and chips can be upgraded with what the player holds.</summary>
public sealed partial class EquipHelper
{
    private const int Food = 2, ForWeapons = 1;

    public bool IsCanWeaponUpgradeStart(NetWeaponInfo weapon) =>
        Net.dicWeapon.ContainsKey(weapon.WeaponID) && IsCanStarUp(StarTableType.Weapon, weapon.WeaponID, weapon.Star);

    public bool IsCanChipUpgradeStart(NetChipInfo chip) =>
        Net.dicChip.ContainsKey(chip.ChipID) && IsCanStarUp(StarTableType.BossWafer, chip.ChipID, chip.Star);

    public bool IsCanChipAnalyse(NetChipInfo chip) =>
        Net.dicChip.ContainsKey(chip.ChipID) && Data.DISC_TABLE_DICT.TryGetValue(chip.ChipID, out DISC_TABLE? row) && ChipGrowth.Analysis(row, chip.Analyse) is not 0 and int recipe && Holds(recipe);

    /// <summary>Whether the player carries a weapon.</summary>
    public static bool IsInHand(int id) => Net.playerInfo.netPlayerInfo is { } player && (id == player.MainWeaponID || id == player.SubWeaponID);

    /// <summary>Whether a weapon could be made better now. Of those that lie at home only a star is worth a mark: the rest would be for nothing.</summary>
    public bool IsWeaponWorthALook(NetWeaponInfo weapon) => IsCanWeaponUpgradeStart(weapon) || IsInHand(weapon.WeaponID) &&
        (CanPolish(weapon.WeaponID) || CanPractise(weapon.WeaponID) || CanImproveAnySkill(weapon.WeaponID));

    public bool IsAnyWeaponWorthALook() => Net.dicWeapon.Values.Any(w => w.netInfo is { } weapon && IsWeaponWorthALook(weapon));

    private static int LevelOf(WeaponInfo weapon) => WeaponGrowth.Level(Data.EXP_TABLE_DICT, weapon.netInfo!.Exp, Player.GetExp()).n_ID;

    /// <summary>Whether the polish at hand raises a weapon by a level.</summary>
    public bool CanPolish(int id)
    {
        if (Player.GetLV() < VarnoConst.OPENRANK_WEAPON_LVUP || Net.dicWeapon.GetValueOrDefault(id)?.netInfo is not { } weapon) return false;
        long polish = ExtendDataHelper.Instance.ITEM_TABLE_DICT.Values.Where(item => item is { n_TYPE: Food, n_TYPE_X: ForWeapons }).Sum(item => (long)item.f_VALUE_X * Player.GetItemValue(item.n_ID));
        EXP_TABLE level = WeaponGrowth.Level(Data.EXP_TABLE_DICT, weapon.Exp, Player.GetExp());
        return level.n_ID < Player.GetLV() && weapon.Exp + polish >= level.n_TOTAL_WEAPONEXP;
    }

    /// <summary>Whether points and coppers pay for another step of any practice.</summary>
    public bool CanPractise(int id) => Enumerable.Range(1, WeaponGrowth.Practices).Any(kind => CanPractise(id, kind));

    public bool CanPractise(int id, int kind)
    {
        if (Player.GetLV() < VarnoConst.OPENRANK_WEAPON_UPGRADE || Net.dicWeapon.GetValueOrDefault(id) is not { netInfo: { } record } weapon || !Data.WEAPON_TABLE_DICT.TryGetValue(id, out WEAPON_TABLE? row)) return false;
        // The last row of a group leads nowhere.
        return WeaponGrowth.Steps(Data.UPGRADE_TABLE_DICT.Values, row, weapon.netExpertInfos?.Find(e => e.ExpertType == kind)?.ExpertLevel ?? 0).Take(2).ToArray() is [var step, _] &&
            step.n_PROF <= (long)record.Prof + Player.GetProfPoint() && step.n_MONEY <= Player.GetCoppers() && step.n_WEAPON_LV <= LevelOf(weapon);
    }

    public bool CanImproveAnySkill(int id) => Player.GetLV() >= VarnoConst.OPENRANK_SKILL_LVUP && Enumerable.Range(0, WeaponGrowth.SkillSlots + 1).Any(place => CanImproveSkill(id, place));

    /// <summary>Whether a skill can be learned or raised. The last place holds one that is drawn: that is worth a look until there is one, later draws are a matter of taste.</summary>
    public bool CanImproveSkill(int id, int place)
    {
        if (Net.dicWeapon.GetValueOrDefault(id) is not { netInfo: { } record } weapon || !Data.WEAPON_TABLE_DICT.TryGetValue(id, out WEAPON_TABLE? row)) return false;
        if (place == WeaponGrowth.SkillSlots)
            return row.n_LIRK != 0 && weapon.netLirkSkillInfo is null && record.Star >= row.n_LIRK_UNLOCK && Player.CheckMaterialEnough(row.n_LIRK_MATERIAL, out _);
        (int skill, int star, int price) = WeaponGrowth.Passive(row, place + 1);
        if (skill == 0) return false;
        return weapon.netSkillInfos?.Find(s => s.Slot == place + 1) is { } known ? MostSkillLevels(skill, known.Level, LevelOf(weapon)) > 0 : record.Star >= star && Player.CheckMaterialEnough(price, out _);
    }

    /// <summary>The levels of a weapon's skill that the weapon allows and the player can pay.</summary>
    public static int MostSkillLevels(int skill, int now, int weaponLevel)
    {
        int most = 0, cap = Math.Min(Data.SKILL_TABLE_DICT.GetValueOrDefault(skill)?.n_LVMAX ?? 0, weaponLevel);
        while (now + most < cap && SkillLevels.Price(Data.EXP_TABLE_DICT, now, now + most + 1, out int points, out int coppers) && points <= Player.GetSkillPoint() && coppers <= Player.GetCoppers()) most++;
        return most;
    }

    public bool IsAnyChipCanUp() => Net.dicChip.Values.Any(c => c.netChipInfo is { } chip && (IsCanChipUpgradeStart(chip) || IsCanChipAnalyse(chip)));

    /// <summary>Whether there is something to wear where nothing is worn yet.</summary>
    public bool CanWearMore()
    {
        Dictionary<EquipPartType, NetEquipmentInfo> worn = GetDicEquipmentIsEquip();
        return GetListNetEquipmentExceptEquipped().Exists(piece => Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row) && !worn.ContainsKey((EquipPartType)row.n_PARTS));
    }

    /// <summary>Whether coppers and rivets pay for another level of anything that is worn.</summary>
    public bool CanHammer() => GetDicEquipmentIsEquip().Any(static worn =>
    {
        int level = Net.dicEquipEnhance.GetValueOrDefault(worn.Key)?.netPlayerEquipInfo?.EnhanceLv ?? 0;
        return Tables.GetEquip(worn.Value.EquipItemID, out EQUIP_TABLE? row) && level < Math.Min(Player.GetLV(), row.n_LV + GearGrowth.Headroom) &&
            GearGrowth.Price(Data.EXP_TABLE_DICT, level, level + 1) is var (coppers, rivets) && coppers <= Player.GetCoppers() && rivets <= Player.GetItemValue(VarnoConst.ITEMID_EQUIP_POWERUP);
    });

    private static bool IsCanStarUp(StarTableType type, int id, int star) =>
        Player.GetLV() >= VarnoConst.OPENRANK_STARUP && star < ItemStats.TopStar && Tables.GetStarTable(type, id, star) is { } row && Holds(row.n_MATERIAL);

    private static bool Holds(int recipeID) => Player.CheckMaterialEnough(recipeID, out _);
}
