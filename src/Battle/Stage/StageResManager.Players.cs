namespace Varno.Battle;

/// <summary>Readies heroes, their weapons and what both can do.</summary>
public static partial class StageResManager
{
    private static readonly (string Effect, int Count)[] HeroEffects =
    [
        ("OBJ_WALLKICK_SPARK", 5), ("OBJ_LAND", 5), ("OBJ_JUMP_UP", 5), ("OBJ_JUMP_LEFT", 5), ("OBJ_JUMP_RIGHT", 5), ("OBJ_DASH_SMOKE", 5), ("obj_player_die", 5),
        ("DistortionFx", 3), ("FX_TELEPORT_IN", 2), ("FX_TELEPORT_IN2", 2), ("FX_TELEPORT_OUT", 2),
        ("fxduring_chargeshot_000_start", 1), ("fxduring_chargeshot_001_start", 1), ("fx_dash_speedline", 1), ("DravikDust", 1), ("OBJ_DASH_SPARK", 1),
    ];

    /// <summary>A weapon with its shots or slashes.</summary>
    public static void LoadWeaponAB(int nWeaponID)
    {
        if (!Data.WEAPON_TABLE_DICT.TryGetValue(nWeaponID, out WEAPON_TABLE? weapon)) return;
        LoadBullet(weapon.n_SKILL);
        if (Names(weapon.s_ICON)) LoadObject(Paths.m_iconWeapon, weapon.s_ICON);
        LoadModels(weapon);
    }

    /// <summary>All its parts, as they are in somebody's hands.</summary>
    private static void LoadModels(WEAPON_TABLE weapon)
    {
        var seen = new HashSet<int>();
        for (WEAPON_TABLE? part = weapon; part is not null && seen.Add(part.n_ID); part = Data.WEAPON_TABLE_DICT.GetValueOrDefault(part.n_SUB_LINK))
            LoadObject(Paths.m_newmodel_weapon + part.s_MODEL, part.s_MODEL + "_G.prefab");
    }

    /// <summary>A hero as he will look, with both skills.</summary>
    public static void LoadPlayerAB(int nCharacterID, int nSkin)
    {
        if (!Data.CHARACTER_TABLE_DICT.TryGetValue(nCharacterID, out CHARACTER_TABLE? hero)) return;
        LoadWeaponAB(hero.n_INIT_WEAPON1);
        LoadWeaponAB(hero.n_INIT_WEAPON2);
        foreach (int skill in (ReadOnlySpan<int>)[hero.n_SKILL1, hero.n_SKILL2])
        {
            LoadBullet(skill);
            LoadIcon(Data.SKILL_TABLE_DICT.GetValueOrDefault(skill)?.s_ICON);
        }
        LoadObject("prefab/player", "player");
        string model = nSkin > 0 && Data.SKIN_TABLE_DICT.TryGetValue(nSkin, out SKIN_TABLE? skin) ? skin.s_MODEL : hero.s_MODEL;
        LoadObject(Paths.m_modelCharacter + model, model + "_G.prefab");
        foreach ((string effect, int count) in HeroEffects) LoadFx(effect, count);
        foreach (string? sheet in (string?[])[AudioLib.GetVoice(hero), AudioLib.GetCharaSE(hero), AudioLib.GetSkillSE(hero)]) LoadSE(sheet);
        LoadObject("prefab/aimicon2", "aimicon2");
        LoadObject("prefab/virtualpadsystem1", "VirtualPadSystem1");
    }
}
