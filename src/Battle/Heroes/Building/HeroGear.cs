using Varno.Game.Guild;
using Rule = Varno.Game.Stages.StageHelper.STAGE_RULE_STATUS;

namespace Varno.Battle;

/// <summary>Fills a new hero's slots, and works out what he is worth.</summary>
public static class HeroGear
{
    /// <summary>The slots that a value counts for, as bits.</summary>
    public const int Skill1 = 1, Skill2 = 2, MainWeapon = 4, SubWeapon = 8, Strike1 = 16, Strike2 = 32;
    private const int HealthPassives = 1;

    private static StageHelper Stage => StageHelper.Instance;

    public static void FillSlots(VarnoCharacter hero)
    {
        PlayerBuilder.PlayerBuildParam from = hero.SetPBP;
        CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[from.CharacterID];
        hero.PlayerFSkills = [new(), new()];
        hero.PlayerSkills = [new(), new()];
        hero.PlayerWeapons = [new(), new()];
        for (int i = 0; i < 2; i++)
        {
            if (Stage.StageRuleFS(i) && PlayerBuilder.StrikeRow(from.FSkillList[i]) is { } strike)
            {
                NetFinalStrikeInfo own = from.FSkillList[i]!.netFinalStrikeInfo!;
                WeaponStruct slot = hero.PlayerFSkills[i];
                (slot.BulletData, slot.SkillLV, slot.MagazineRemainMax, slot.Icon) = (strike, own.Level, 1, SkillIcon(strike));
                hero.Slots.PlayerFSkillsID[i] = own.FinalStrikeID;
            }
            WeaponStruct skill = hero.PlayerSkills[i];
            SKILL_TABLE? first = Data.SKILL_TABLE_DICT.GetValueOrDefault(i == 0 ? row.n_SKILL1 : row.n_SKILL2);
            (skill.SkillLV, skill.EnhanceEXIndex, skill.Icon) = (Stage.StatusCorrection(from.SkillLv[i], Rule.SKILL_LV), from.EnhanceEXIndex[i], SkillIcon(first));
            if (first?.n_USE_DEFAULT_WEAPON is 0 or 1) skill.WeaponData = Data.WEAPON_TABLE_DICT.GetValueOrDefault(first.n_USE_DEFAULT_WEAPON == 0 ? row.n_INIT_WEAPON1 : row.n_INIT_WEAPON2);
            if (!Data.WEAPON_TABLE_DICT.TryGetValue(from.WeaponList[i], out WEAPON_TABLE? weapon)) continue;
            hero.PlayerWeapons[i].WeaponData = weapon;
            hero.PlayerWeapons[i].Icon = AssetsBundleManager.Instance.GetAssetSync<Sprite>(AssetBundleScriptableObject.Instance.m_iconWeapon, weapon.s_ICON);
        }
    }

    private static Sprite? SkillIcon(SKILL_TABLE? row) =>
        row is null ? null : AssetsBundleManager.Instance.GetAssetSync<Sprite>(AssetBundleScriptableObject.Instance.GetIconSkill(row.s_ICON), row.s_ICON);

    /// <summary>What a collection adds where everybody fights one great foe, in hundredths of a percent.</summary>
    private static int Bonus() => (StageType)(Stage.LastStage?.n_TYPE ?? 0) switch
    {
        StageType.RaidBoss => PlayerHelper.Instance.GetRaidBossBonus(),
        StageType.Crusade => CrusadeSystem.GetCrusadeBonus(),
        _ => 0,
    };

    /// <summary>Attack counts all that he has; his health too, and what his passives add to it.</summary>
    public static void FillValues(VarnoCharacter hero, bool isOwn)
    {
        PlayerBuilder.PlayerBuildParam from = hero.SetPBP;
        StatusHelper own = StatusHelper.Instance;
        WeaponStatus main = from.mainWStatus ??= own.GetWeaponStatus(from.WeaponList[0]), sub = from.subWStatus ??= own.GetWeaponStatus(from.WeaponList[1]), chips = from.chipStatus ??= own.GetAllChipStatus();
        PlayerStatus player = from.tPlayerStatus ??= own.GetPlayerStatusWithEquip();

        int attack = Stage.StatusCorrection(main.nATK + sub.nATK + chips.nATK + player.nATK, Rule.ATK);
        if (isOwn) attack = (int)((1 + Bonus() * 0.0001f) * attack);
        if (isOwn) attack = VarnoBattleServerManager.Instance.PowerCorrection(attack);
        // Skills are as good as the main weapon.
        ReadOnlySpan<(WeaponStruct Slot, WeaponStatus From, int Bit)> slots =
        [
            (hero.PlayerWeapons[0], main, MainWeapon), (hero.PlayerWeapons[1], sub, SubWeapon), (hero.PlayerSkills[0], main, Skill1), (hero.PlayerSkills[1], main, Skill2),
            (hero.PlayerFSkills[0], main, Strike1), (hero.PlayerFSkills[1], main, Strike2),
        ];
        foreach ((WeaponStruct slot, WeaponStatus values, int bit) in slots)
        {
            WeaponStatus status = slot.weaponStatus = new();
            status.CopyWeaponStatus(values, bit, bit is MainWeapon or SubWeapon ? slot.WeaponData?.n_TYPE ?? 0 : 0);
            (status.nATK, status.nHP) = (attack, main.nHP + sub.nHP);
            status.nHIT = Stage.StatusCorrection(status.nHIT, Rule.HIT);
            status.nReduceZorPercent = Stage.StatusCorrection(status.nReduceZorPercent, Rule.CRIDMG_RESIST);
            status.nReduceBlockPercent = Stage.StatusCorrection(status.nReduceBlockPercent, Rule.PARRY_RESIST);
        }

        int health = Stage.StatusCorrection(main.nHP + sub.nHP + player.nHP + chips.nHP, Rule.HP);
        if (isOwn) health = VarnoBattleServerManager.Instance.PowerCorrection(health);
        RefPassiveskill passives = hero.tRefPassiveskill!;
        health = passives.GetAddStatus(HealthPassives, MainWeapon | SubWeapon) + (int)MathF.Floor(passives.GetRatioStatus(HealthPassives, MainWeapon | SubWeapon) * health);
        if (StageRun.Current.IsPvp) health = (int)((long)health * (VarnoConst.PVP_HP_MODIFY + 100) / 100);
        hero.BeginLife(health);
    }
}
