namespace Varno.Battle;

/// <summary>Passive skills that act when their owner is hit, and those that let a hit pass through him.</summary>
internal sealed class PassivesOnHurt(RefPassiveskill passives, PassiveFiring firing)
{
    private const int AllSlots = 0xFFF;

    public void Hurt(int slots, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        var hero = owner.SOB as VarnoCharacter;
        if (hero is not null) hero.UseHitSE = true;
        List<PassiveskillStatus> all = passives.listHurtPassiveskill;
        for (int i = 0, end = all.Count; i < Math.Min(end, all.Count); i++)
        {
            PassiveskillStatus status = all[i];
            if (status.Trigger != Trigger.HURT_RIGHT_NOW || !firing.IsReady(status, slots, slots) || !PassiveFiring.Rolls(status)) continue;
            if (status.tSKILL_TABLE.n_TRIGGER_X == 1) Shoot(status, shoot);
            else if (status.tSKILL_TABLE.n_TRIGGER_X == 0) Answer(status, hero, slots, owner, shoot);
        }
    }

    private void Shoot(PassiveskillStatus status, Action<SKILL_TABLE>? shoot)
    {
        status.UpdateUseTime(firing.Now);
        shoot?.Invoke(status.tSKILL_TABLE);
    }

    private void Answer(PassiveskillStatus status, VarnoCharacter? hero, int slots, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        SKILL_TABLE row = status.tSKILL_TABLE;
        int attack = hero is null ? 0 : HeroSlots.StatusOf(hero).nATK;
        if (row.n_CONDITION_RATE > 0 && VarnoBattleUtility.Roll(row.n_CONDITION_RATE)) AddBuff(status, hero, owner, attack);
        bool local = hero?.CheckIsLocalPlayer() == true;
        switch (status.Effect)
        {
            case SkillEffect.none when local && (BulletType)row.n_TYPE == BulletType.Collide:
            case SkillEffect.NORMAL_DMG when local:
                Shoot(status, shoot);
                break;
            case SkillEffect.NORMAL_HEAL when local:
                status.UpdateUseTime(firing.Now);
                RefPassiveskill.TriggerSkill(row, status.nSkillLevel, AllSlots, owner, owner, attack);
                break;
            // These may answer every hit.
            case SkillEffect.CDSKILL or SkillEffect.CDSKILL_EX or SkillEffect.ADDMAGAZINE:
                RefPassiveskill.TriggerSkill(row, status.nSkillLevel, slots, owner, owner, attack);
                break;
            case SkillEffect.ADDMEASUREVALUE:
                status.UpdateUseTime(firing.Now);
                owner.AddMeasure((int)MathF.Round(row.f_EFFECT_X), bNeedSync: true);
                break;
            case SkillEffect.CALL_PET when hero is not null:
                status.UpdateUseTime(firing.Now);
                hero.SceneObject.Get<CharacterControlBase>()?.CallPet((int)row.f_EFFECT_X, true);
                break;
        }
    }

    private void AddBuff(PassiveskillStatus status, VarnoCharacter? hero, PerBuffManager owner, int attack)
    {
        SKILL_TABLE row = status.tSKILL_TABLE;
        status.UpdateUseTime(firing.Now);
        if (row.n_CONDITION_TARGET == 1)
            owner.AddBuff(row.n_CONDITION_ID, attack, hero?.MaxHp ?? 0, row.n_ID, owner.SOB?.sNetSerialID ?? "", PerBuffManager.ADD_BUFF_BIT_PARAM.playSE);
        if (hero is not null && PerBuffManager.RowOf(row.n_CONDITION_ID)?.n_IGNORE_HITSE == 1) hero.UseHitSE = false;
    }

    /// <summary>Foes throw the same thing by rows of their own: an ember is whatever looks like one.</summary>
    private static bool IsLike(int id, SKILL_TABLE skill) => id == skill.n_ID || !skill.s_MODEL.IsNullString() && RefPassiveskill.RowOf(id)?.s_MODEL == skill.s_MODEL;

    /// <summary>Whether a hit of that skill passes through him this time.</summary>
    public bool Ignores(SKILL_TABLE skill, int slots)
    {
        foreach (PassiveskillStatus status in passives.listHurtPassiveskill)
        {
            SKILL_TABLE row = status.tSKILL_TABLE;
            if (status.Effect != SkillEffect.DMG_DISREGARD_SKILL || row.n_TRIGGER_X != 0 || !IsLike((int)row.f_EFFECT_X, skill)) continue;
            if (!firing.IsReady(status, slots, slots) || !PassiveFiring.Rolls(status)) continue;
            status.UpdateUseTime(firing.Now);
            return true;
        }
        return false;
    }
}
