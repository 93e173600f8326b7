using Varno.Game.Heroes;
using Varno.Game.Weapons;

namespace Varno.Game;

/// <summary>Battle power: the one number for a player's strength, and where it comes from.</summary>
public sealed partial class PlayerHelper
{
    private static StatusHelper Stats => StatusHelper.Instance;

    public int GetBattlePower() => Power(Stats.GetPlayerFinalStatus());

    /// <summary>The power of stats that are given apart. Weapon screens count the weapons' own power, which includes their experts.</summary>
    public int GetBattlePower(WeaponStatus wmainstatus, WeaponStatus wsubstatus, PlayerStatus pallstatus, bool bWeaponUIModel = false) =>
        Power(pallstatus) + (bWeaponUIModel ? wmainstatus.nBattlePower + wsubstatus.nBattlePower : Power(wmainstatus) + Power(wsubstatus));

    private static int Power(PlayerStatus s) => ItemStats.Power(s.nHP, s.nATK, s.nDEF);
    private static int Power(WeaponStatus s) => ItemStats.Power(s.nHP, s.nATK, s.nDEF);

    // The parts below are rounded apart from the stats they explain, each value by itself.
    private static int Power(float param, float hp, int baseHp, float atk, int baseAtk, float def = 0, int baseDef = 0) =>
        ItemStats.Power((int)((1 + hp) * param * baseHp), (int)((1 + atk) * param * baseAtk), (int)((1 + def) * param * baseDef));

    /// <summary>What a weapon's level and stars are worth; the player's level sets no limit here.</summary>
    public int GetCurrentWeaponLvUpPower(NetWeaponInfo netWeaponInfo)
    {
        if (Tables.GetWeaponTable(netWeaponInfo.WeaponID) is not { } row) return 0;
        EXP_TABLE level = Tables.GetWeaponExpTable(netWeaponInfo.Exp);
        STAR_TABLE? star = Tables.GetStarTable(StarTableType.Weapon, netWeaponInfo.WeaponID, netWeaponInfo.Star);
        return Power(row.f_PARAM, star?.f_HP ?? 0, level.n_WEAPON_HP, star?.f_ATK ?? 0, level.n_WEAPON_ATK);
    }

    /// <summary>What a weapon's expert levels are worth.</summary>
    public int GetCurrentWeaponExpertPower(List<NetWeaponExpertInfo>? listWeaponExpertInfo) =>
        listWeaponExpertInfo?.Sum(expert => Data.UPGRADE_TABLE_DICT.Values.FirstOrDefault(row => row.n_LV == expert.ExpertLevel)?.n_HP ?? 0) ?? 0;

    public int GetChipPower()
    {
        float sum = 0;
        foreach (ChipInfo info in Net.dicChip.Values)
        {
            if (info.netChipInfo is not { } chip || !Data.DISC_TABLE_DICT.TryGetValue(chip.ChipID, out DISC_TABLE? row)) continue;
            EXP_TABLE level = Tables.GetChipExpTable(chip.Exp);
            STAR_TABLE? star = Tables.GetStarTable(StarTableType.BossWafer, chip.ChipID, chip.Star);
            float share = StatusHelper.IsMounted(chip.ChipID) ? 1 : GetChopAnalyseRate(chip.Analyse);
            sum += Power(share * row.f_PARAM, star?.f_HP ?? 0, level.n_DISC_HP, star?.f_ATK ?? 0, level.n_DISC_ATK, star?.f_DEF ?? 0, level.n_DISC_DEF);
        }
        return (int)MathF.Floor(sum);
    }

    /// <summary>How much of a chip counts outside of a weapon, as a fraction.</summary>
    public float GetChopAnalyseRate(int p_analyse) => ItemStats.AnalyseRate(p_analyse) * 0.01f;

    public int GetFsPower()
    {
        float sum = 0;
        foreach (FinalStrikeInfo info in Net.dicFinalStrike.Values)
            if (info.netFinalStrikeInfo is { Level: not 0 } strike && Tables.GetFinalStrikeTable(strike.FinalStrikeID, strike.Level) is { } level &&
                Tables.GetStarTable(StarTableType.FinalStrike, strike.FinalStrikeID, strike.Star) is { } star)
                sum += Power(1, star.f_HP, level.n_HP, star.f_ATK, level.n_ATK, star.f_DEF, level.n_DEF);
        return (int)MathF.Floor(sum);
    }

    /// <summary>What the worn gear brings by itself.</summary>
    public int GetEquipPower() => EquipHelper.Instance.GetDicEquipmentIsEquip().Values.Sum(piece => ItemStats.Power(piece.HpParam, 0, piece.DefParam));

    /// <summary>What the enhancement of body parts brings.</summary>
    public int GetEquipEnhancePower() => Net.dicEquipEnhance.Values.Sum(part =>
        part.netPlayerEquipInfo is { } info && Data.EXP_TABLE_DICT.TryGetValue(info.EnhanceLv, out EXP_TABLE? row)
            ? ItemStats.Power(row.n_EQUIPUP_HP, 0, row.n_EQUIPUP_DEF) : 0);

    /// <summary>What a slot of the weapon rack brings. Its share is rounded in whole numbers here.</summary>
    public int GetBackupWeaponSlotPower(int slot)
    {
        if (Net.dicBenchWeaponInfo.GetValueOrDefault(slot)?.netBenchInfo is not { WeaponID: > 0 } bench ||
            Tables.GetBackupTable(bench.BenchSlot, bench.Level) is not { n_STATUS_RATE: int rate }) return 0;
        WeaponStatus weapon = Stats.GetWeaponStatus(bench.WeaponID);
        return ItemStats.Power(rate * weapon.nHP / 100, rate * weapon.nATK / 100, rate * weapon.nDEF / 100);
    }

    public int GetBackupWeaponAllPower() => Net.dicBenchWeaponInfo.Values.Sum(bench => GetBackupWeaponSlotPower(bench.netBenchInfo?.BenchSlot ?? 0));

    /// <summary>What rare heroes and weapons add against raid bosses, in hundredths of a percent.</summary>
    public int GetRaidBossBonus()
    {
        int sum = 0;
        foreach (CharacterInfo hero in Net.dicCharacter.Values)
            sum += (hero.netInfo?.Star ?? 0) * Tables.GetCharacterTable(hero.netInfo?.CharacterID ?? 0)?.n_RARITY switch
            {
                3 => VarnoConst.RAID_BONUS_CHARA_B, 4 => VarnoConst.RAID_BONUS_CHARA_A, 5 => VarnoConst.RAID_BONUS_CHARA_S, _ => 0,
            };
        foreach (WeaponInfo weapon in Net.dicWeapon.Values)
            sum += (weapon.netInfo?.Star ?? 0) * Tables.GetWeaponTable(weapon.netInfo?.WeaponID ?? 0)?.n_RARITY switch
            {
                2 => VarnoConst.RAID_BONUS_WEAPON_C, 3 => VarnoConst.RAID_BONUS_WEAPON_B, 4 => VarnoConst.RAID_BONUS_WEAPON_A,
                5 => VarnoConst.RAID_BONUS_WEAPON_S, _ => 0,
            };
        return sum;
    }
}
