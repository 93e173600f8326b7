namespace Varno.Battle;

/// <summary>Readies foes, and brings them into the stage.</summary>
public static partial class StageResManager
{
    private const int Few = 3;

    /// <summary>A group's foe in the difficulty that is played.</summary>
    public static MOB_TABLE? GetEnemy(int nGroupID) => Array.Find(Tables.GetMobArrayFromGroup(nGroupID), mob => mob.n_DIFFICULTY == StageUpdate.gDifficulty);

    /// <summary>Whom a foe calls by that number: its group's foe, or the row itself where the group has none for this difficulty.</summary>
    internal static MOB_TABLE? GetCalled(int number) => GetEnemy(number) ?? Data.MOB_TABLE_DICT.GetValueOrDefault(number);

    public static void LoadEnemy(int nGroupID)
    {
        if (GetCalled(nGroupID) is { } mob) LoadEnemy(mob);
    }

    /// <summary>A foe with all that it fires and calls. True when nothing was missing.</summary>
    public static bool LoadEnemy(MOB_TABLE tMob)
    {
        PoolManager pools = PoolManager.Instance;
        bool ready = pools.IsPreload(tMob.s_MODEL);
        if (!ready && Tables.IsBoss(tMob) && Names(tMob.s_ICON)) LoadObject(Paths.m_iconBossHead, tMob.s_ICON);
        if (!ready) pools.CreatePoolBase<EnemyControllerBase>(Paths.m_prefabEnemy + tMob.s_MODEL, tMob.s_MODEL, Tables.IsBoss(tMob) ? 1 : Few, Checked(tMob.s_MODEL));
        // Some hold what a hero holds.
        if (Data.CHARACTER_TABLE_DICT.TryGetValue(tMob.n_AVATAR, out CHARACTER_TABLE? armed) && Data.WEAPON_TABLE_DICT.TryGetValue(armed.n_INIT_WEAPON1, out WEAPON_TABLE? weapon)) LoadModels(weapon);
        foreach (SKILL_TABLE skill in SkillsOf(tMob))
        {
            ready &= !LoadBulletBySkillTable(skill);
            // A foe that calls its own kind would be readied for ever.
            if ((SkillEffect)skill.n_EFFECT is SkillEffect.CALL_MOB or SkillEffect.CALL_MOB_GROUP && (int)skill.f_EFFECT_X is var group && group != tMob.n_GROUP) LoadEnemy(group);
        }
        return ready;
    }

    private static IEnumerable<SKILL_TABLE> SkillsOf(MOB_TABLE mob)
    {
        foreach (SKILL_TABLE skill in Tables.GetEnemyAllSkillData(mob)) yield return skill;
        foreach (int id in (int[])[mob.n_INITIAL_SKILL1, mob.n_INITIAL_SKILL2, mob.n_INITIAL_SKILL3])
            if (Data.SKILL_TABLE_DICT.TryGetValue(id, out SKILL_TABLE? passive)) yield return passive;
    }

    public static EnemyControllerBase? CreateEnemy(int nMobGroupID) => CreateEnemyByMob(GetEnemy(nMobGroupID));

    /// <summary>A foe out of its pool, with its bar. None while anything of it is still on its way.</summary>
    public static EnemyControllerBase? CreateEnemyByMob(MOB_TABLE? mob)
    {
        if (mob is null || !LoadEnemy(mob)) return null;
        int? left = VarnoBattleServerManager.Instance.FindTowerBossHP(mob.n_ID);
        // Whoever was beaten in an earlier try stays away.
        if (left < 1) return null;
        if (PoolManager.Instance.GetPoolObj<EnemyControllerBase>(mob.s_MODEL) is not { } foe) return null;
        foe.UpdateEnemyID(mob.n_ID);
        if (left is { } health)
        {
            foe.Hp = health;
            foe.HurtActions += static boss => VarnoBattleServerManager.Instance.UpdateTowerBossInfo(((EnemyControllerBase)boss).EnemyID, boss.Hp);
        }
        ShowHealth(foe, mob);
        foe.selfBuffManager.ClearBuff();
        return foe;
    }

    private static void ShowHealth(EnemyControllerBase foe, MOB_TABLE mob)
    {
        switch (mob.n_TYPE)
        {
            case 2 or 4 or 5:
                BattleInfoUI.Instance?.InitBar(foe, mob.n_HP_STEP, mob.n_HP, mob.n_HP, mob.s_ICON, mob.n_TYPE != 4);
                if (mob.n_TYPE == 5) BattleInfoUI.Instance?.SetHiddenBossBar(true);
                break;
            case 3: break;
            default:
                ObjInfoBar? bar = CreateInfoBar(foe.Transform, foe.SceneObject.Get<BoxCollider2D>(), true);
                if (bar is null) break;
                bar.SetEnemyBar(mob.n_HP, mob.n_HP);
                foe.HurtActions += bar.HurtCB;
                foe.selfBuffManager.UpdateBuffBar += bar.UpdateBuffCB;
                break;
        }
    }
}
