using static Varno.Game.Stages.StageHelper;

namespace Varno.Battle;

/// <summary>What a hero's gear and passive skills hold against a hit. A stage's rule can replace the gear's part.</summary>
internal readonly struct Defence(VarnoCharacter hero)
{
    /// <summary>The kinds of stat that passive skills name by number.</summary>
    private enum Stat { Defence = 3, CritResistance = 5, CritDamageResistance = 7, Dodge = 9 }

    private PlayerBuilder.PlayerBuildParam Gear => hero.SetPBP;

    private static int Ruled(int sum, STAGE_RULE_STATUS status) => StageHelper.Instance.StatusCorrection(sum, status);
    private int Bits(int weapon) => weapon < hero.PlayerWeapons.Length ? hero.PlayerWeapons[weapon].weaponStatus?.nWeaponCheck ?? 0 : 0;
    private int Added(Stat stat, int weapon) => hero.tRefPassiveskill?.GetAddStatus((int)stat, Bits(weapon)) ?? 0;

    /// <summary>The sum of a stat over player, weapons and chips.</summary>
    private int Sum(Func<PlayerStatus, int> ofPlayer, Func<WeaponStatus, int> ofWeapon) =>
        (Gear.tPlayerStatus is { } p ? ofPlayer(p) : 0) + Of(Gear.mainWStatus, ofWeapon) + Of(Gear.subWStatus, ofWeapon) + Of(Gear.chipStatus, ofWeapon);
    private static int Of(WeaponStatus? source, Func<WeaponStatus, int> stat) => source is null ? 0 : stat(source);

    public int Dodge(int weapon) => Ruled(Gear.tPlayerStatus?.nDOD ?? 0, STAGE_RULE_STATUS.DODGE) + Added(Stat.Dodge, weapon);

    public int Armour(int weapon)
    {
        int own = Ruled((Gear.tPlayerStatus?.nDEF ?? 0) + (Gear.chipStatus?.nDEF ?? 0), STAGE_RULE_STATUS.DEF);
        if (hero.IsLocalPlayer) own = VarnoBattleServerManager.Instance.PowerCorrection(own);
        return (int)MathF.Floor((hero.tRefPassiveskill?.GetRatioStatus((int)Stat.Defence, Bits(weapon)) ?? 1) * own) + Added(Stat.Defence, weapon);
    }

    public int CritResistance(int weapon) =>
        Ruled(Sum(static p => p.nReduceZorPercent, static w => w.nReduceZorPercent), STAGE_RULE_STATUS.ZOR_RESIST) + Added(Stat.CritResistance, weapon);

    public int CritDamageResistance(int weapon) => Ruled(0, STAGE_RULE_STATUS.CRIDMG_RESIST) + Added(Stat.CritDamageResistance, weapon);

    public int Block() => Ruled(Sum(static p => p.nBlockPercent, static w => w.nBlockPercent), STAGE_RULE_STATUS.PARRY);

    public int BlockDamage() =>
        Ruled(Sum(static p => p.nBlockDmgPercent, static w => w.nBlockDmgPercent) + VarnoConst.PLAYER_PARRYDEF_BASE, STAGE_RULE_STATUS.PARRY_DEF);
}
