namespace Varno.Shared;

/// <summary>
/// How strong an item is at its level and star. All in single precision and in this order: peers compare the results.
/// </summary>
public static class ItemStats
{
    /// <summary>The top star of heroes, weapons and chips.</summary>
    public const int TopStar = 5;

    /// <summary>Battle power: the weighted sum by which players are ranked.</summary>
    public static int Power(int hp, int atk, int def) => hp * VarnoConst.BP_HP + atk * VarnoConst.BP_ATK + def * VarnoConst.BP_DEF;

    /// <summary>A part of a value, in percent, rounded down.</summary>
    public static int Share(int value, int percent) => (int)MathF.Floor(value * 0.01f * percent);

    /// <summary>How much of an analysed chip counts while it sits in no weapon, in percent. The step after the last counts like the last.</summary>
    public static int AnalyseRate(int analyse) => analyse switch
    {
        <= 0 => 0,
        1 => VarnoConst.DISC_ANALYSE_1,
        2 => VarnoConst.DISC_ANALYSE_2,
        3 => VarnoConst.DISC_ANALYSE_3,
        4 => VarnoConst.DISC_ANALYSE_4,
        _ => VarnoConst.DISC_ANALYSE_5,
    };

    /// <summary>A weapon without its expert levels.</summary>
    public static WeaponStatus Weapon(WEAPON_TABLE weapon, EXP_TABLE level, STAR_TABLE? star)
    {
        int hp = Grown(star?.f_HP, level.n_WEAPON_HP, weapon.f_PARAM);
        int atk = Grown(star?.f_ATK, level.n_WEAPON_ATK, weapon.f_PARAM);
        return new()
        {
            nHP = hp, nATK = atk, nZOR = level.n_WEAPON_ZOR, nHIT = level.n_WEAPON_HIT, nWeaponType = weapon.n_TYPE, nBattlePower = Power(hp, atk, 0),
        };
    }

    /// <summary>Adds an expert level of a weapon. Every kind of expert brings power by its HP.</summary>
    public static void AddExpert(WeaponStatus status, WeaponExpertType type, UPGRADE_TABLE row)
    {
        switch (type)
        {
            case WeaponExpertType.Attack: status.nATK += row.n_ATK; break;
            case WeaponExpertType.HealthPoint: status.nHP += row.n_HP; break;
            case WeaponExpertType.Critical: status.nZOR += row.n_ZOR; break;
            case WeaponExpertType.Hitrate: status.nHIT += row.n_HIT; break;
            case WeaponExpertType.Luck: status.nLuck += row.n_LUK; break;
            default: return;
        }
        status.nBattlePower += row.n_HP;
    }

    /// <summary>A chip of which the given part counts, in percent; null for a chip in a weapon, which counts whole.</summary>
    public static WeaponStatus Chip(DISC_TABLE chip, EXP_TABLE level, STAR_TABLE? star, int? percent)
    {
        int hp = Grown(star?.f_HP, level.n_DISC_HP, chip.f_PARAM);
        int atk = Grown(star?.f_ATK, level.n_DISC_ATK, chip.f_PARAM);
        int def = Grown(star?.f_DEF, level.n_DISC_DEF, chip.f_PARAM);
        if (percent is { } part) (hp, atk, def) = (Share(hp, part), Share(atk, part), Share(def, part));
        return new() { nHP = hp, nATK = atk, nDEF = def, nBattlePower = Power(hp, atk, def) };
    }

    /// <summary>A piece of gear with what its body part was enhanced by.</summary>
    public static WeaponStatus Equipment(NetEquipmentInfo piece, EXP_TABLE? enhancement)
    {
        int hp = piece.HpParam + (enhancement?.n_EQUIPUP_HP ?? 0);
        int def = piece.DefParam + (enhancement?.n_EQUIPUP_DEF ?? 0);
        return new() { nHP = hp, nDEF = def, nLuck = piece.LukParam, nBattlePower = Power(hp, 0, def) };
    }

    /// <summary>A final strike. It brings no battle power of its own.</summary>
    public static WeaponStatus FinalStrike(FS_TABLE level, STAR_TABLE star) => new()
    {
        nHP = Grown(star.f_HP, level.n_HP),
        nATK = Grown(star.f_ATK, level.n_ATK),
        nDEF = Grown(star.f_DEF, level.n_DEF),
    };

    /// <summary>A card carried by a hero.</summary>
    public static WeaponStatus Card(CARD_TABLE card, EXP_TABLE level, int star)
    {
        float grown = card.f_RANKUP * star + 1;
        return new()
        {
            nHP = (int)MathF.Floor(card.f_PARAM_HP * level.n_CARD_HP * grown),
            nATK = (int)MathF.Floor(card.f_PARAM_ATK * level.n_CARD_ATK * grown),
            nDEF = (int)MathF.Floor(card.f_PARAM_DEF * level.n_CARD_DEF * grown),
        };
    }

    private static int Grown(float? star, int level, float item = 1) => (int)MathF.Floor((1 + (star ?? 0)) * level * item);
}
