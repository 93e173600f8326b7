namespace Varno.Battle;

/// <summary>Skills that the stage itself uses: on whoever takes an item, is crushed or stands under a hammer.</summary>
internal static class StageSkills
{
    private const int EverySlot = 0xFFF;

    private static Dictionary<(int Skill, Transform Target), double> Rests => Fight.Now.Rests;

    /// <summary>Still waits since the last time.</summary>
    public static bool IsResting(int skill, Transform? target)
    {
        if (target is null || !Rests.TryGetValue((skill, target), out double free)) return false;
        if (VarnoTimerManager.Now < free) return true;
        Rests.Remove((skill, target));
        return false;
    }

    public static void Hit(EventManager.StageSkillAtkTargetParam p)
    {
        if (!Data.SKILL_TABLE_DICT.TryGetValue(p.nSkillID, out SKILL_TABLE? row) || IsResting(row.n_ID, p.tTrans)) return;
        // His body still lies in the way of carts and presses.
        if (p.bAtkNoCast && p.tTrans?.SceneObject.Get<StageObjBase>() is VarnoCharacter { Hp: < 1 }) return;
        if (p.tTrans is { } target) Rests[(row.n_ID, target)] = VarnoTimerManager.Now + row.n_RELOAD / 1000.0;
        if (!p.bAtkNoCast) Shoot(row, p);
        else if (p.tTrans?.SceneObject.Get<StageObjBase>() is { } who && IsMine(who, row)) Apply(row, who);
    }

    /// <summary>A hero's player decides for him, the host for all others.</summary>
    private static bool IsMine(StageObjBase who, SKILL_TABLE row)
    {
        if (!StageUpdate.gbIsNetGame) return true;
        VarnoCharacter? hero = who as VarnoCharacter ?? (who as RideBaseObj)?.MasterPilot;
        if (hero is null) return StageUpdate.bIsHost || (SkillEffect)row.n_EFFECT is SkillEffect.DMG_BYMAXHP or SkillEffect.DMG_BYMAXHPX && row.f_EFFECT_X >= 100;
        return VarnoBattleServerManager.Instance.HasPlayer(hero.sPlayerID) ? hero.sPlayerID == GameServerService.Instance.PlayerIdentify : StageUpdate.bIsHost;
    }

    private static void Apply(SKILL_TABLE row, StageObjBase who)
    {
        RefPassiveskill.TriggerSkill(row, 1, EverySlot, null, who.selfBuffManager, 0);
        FxManager.Instance.Play(row.s_HIT_FX, who.AimPosition, Quaternion.Identity);
        if (row.n_CONDITION_ID != 0 && row.n_CONDITION_RATE >= VarnoBattleUtility.Random(0, 10000)) who.selfBuffManager.AddBuff(row.n_CONDITION_ID, 0, 0, row.n_ID, who is VarnoCharacter ? who.sNetSerialID : "", PerBuffManager.ADD_BUFF_BIT_PARAM.playSE);
    }

    private static void Shoot(SKILL_TABLE row, EventManager.StageSkillAtkTargetParam p)
    {
        if (BulletBase.Take(row) is not { } bullet) return;
        bullet.UpdateBulletData(row);
        bullet.SetBulletAtk(new WeaponStatus(), null);
        bullet.isForceSE = true;
        if (p.tTrans is { } target) bullet.Active(target, p.tDir, p.tLM);
        else bullet.Active(p.tPos, p.tDir, p.tLM);
    }
}
