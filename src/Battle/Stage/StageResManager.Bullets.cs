namespace Varno.Battle;

/// <summary>Readies shots, and all that a skill fires, calls and shows.</summary>
public static partial class StageResManager
{
    private const int Copies = 5;

    public static void LoadBullet(int nID)
    {
        if (Data.SKILL_TABLE_DICT.TryGetValue(nID, out SKILL_TABLE? row)) LoadBulletBySkillTable(row);
    }

    /// <summary>A skill at each step of its charge, with the skills that follow from it. Tells whether anything was missing.</summary>
    public static bool LoadBulletBySkillTable(SKILL_TABLE row)
    {
        bool missed = false;
        for (int charge = 0; charge <= row.n_CHARGE_MAX_LEVEL; charge++)
        {
            if (!Data.SKILL_TABLE_DICT.TryGetValue(row.n_ID + charge, out SKILL_TABLE? step)) break;
            LoadBuff(step.n_CONDITION_ID);
            var seen = new HashSet<int>();
            for (SKILL_TABLE? combo = step; combo is not null && seen.Add(combo.n_ID); combo = Data.SKILL_TABLE_DICT.GetValueOrDefault(combo.n_COMBO_SKILL))
                missed |= LoadBulletModel(combo) | CheckLinkSkill(combo);
        }
        return missed;
    }

    private static bool CheckLinkSkill(SKILL_TABLE row)
    {
        bool missed = false;
        var seen = new HashSet<int> { row.n_ID };
        while (Data.SKILL_TABLE_DICT.TryGetValue(row.n_LINK_SKILL, out SKILL_TABLE? next) && seen.Add(next.n_ID)) missed |= LoadBulletModel(row = next);
        return missed;
    }

    private static bool LoadBulletModel(SKILL_TABLE row)
    {
        PoolManager pools = PoolManager.Instance;
        bool missed = false;
        if ((SkillEffect)row.n_EFFECT == SkillEffect.CALL_PET) LoadPet((int)row.f_EFFECT_X);
        if (Names(row.s_MODEL) && row.s_MODEL != "DUMMY" && !pools.IsPreload(row.s_MODEL))
        {
            missed = true;
            Pool(row, "prefab/bullet/" + row.s_MODEL, Checked(row.s_MODEL));
        }
        if ((SkillEffect)row.n_EFFECT == SkillEffect.CALL_MOB && Data.MOB_TABLE_DICT.TryGetValue((int)row.f_EFFECT_X, out MOB_TABLE? mob) && !pools.IsPreload(mob.s_MODEL))
        {
            missed = true;
            pools.CreatePoolBase<EnemyControllerBase>(Paths.m_prefabEnemy + mob.s_MODEL, mob.s_MODEL, Math.Max(1, (int)row.f_EFFECT_Y), Checked(mob.s_MODEL));
        }
        LoadFx(row.s_USE_FX, Copies);
        LoadFx(row.s_HIT_FX, Copies);
        LoadFx(row.s_VANISH_FX, Copies);
        // Some sound like somebody else.
        LoadSE(VarnoTableHelper.Instance.ParseSE(row.s_USE_SE)[0]);
        return missed;
    }

    /// <summary>A shot's model may name a class of its own; else the kind of its row tells how it hits.</summary>
    private static void Pool(SKILL_TABLE row, string bundle, Callback done)
    {
        PoolManager pools = PoolManager.Instance;
        switch ((BulletType)row.n_TYPE)
        {
            case BulletType.Continuous: pools.CreatePoolBase<ContinuousBullet>(bundle, row.s_MODEL, Copies, done); break;
            case BulletType.Spray: pools.CreatePoolBase<SprayBullet>(bundle, row.s_MODEL, Copies, done); break;
            case BulletType.Collide: pools.CreatePoolBase<CollideBullet>(bundle, row.s_MODEL, Copies, done); break;
            case BulletType.LrColliderBullet: pools.CreatePoolBase<BeamBullet>(bundle, row.s_MODEL, Copies, done); break;
            default: pools.CreatePoolBase<BasicBullet>(bundle, row.s_MODEL, Copies, done); break;
        }
    }

    /// <summary>Ends a wait either way; what never came is said.</summary>
    private static Callback Checked(string model)
    {
        Callback done = StageLoads.Await();
        return () =>
        {
            if (!PoolManager.Instance.IsPreload(model)) Log.Error($"there is no template \"{model}\"");
            done();
        };
    }

    /// <summary>A companion, and all that it fires.</summary>
    private static void LoadPet(int id)
    {
        if (!Data.PET_TABLE_DICT.TryGetValue(id, out PET_TABLE? pet)) return;
        if (!PoolManager.Instance.IsPreload(pet.s_MODEL)) PoolManager.Instance.CreatePoolBase<PetControllerBase>("prefab/pet/" + pet.s_MODEL, pet.s_MODEL, Copies, Checked(pet.s_MODEL));
        foreach (SKILL_TABLE skill in VarnoTableHelper.Instance.GetPetAllSkillData(pet)) LoadBulletBySkillTable(skill);
        LoadFx("fxuse_subchr_000", 2);
    }
}
