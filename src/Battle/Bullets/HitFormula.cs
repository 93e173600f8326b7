using static Varno.Battle.PassiveValues;
using static Varno.Shared.SkillEffect;
using Status = Varno.Battle.RefPassiveskill.SKILL_STATUS_ADD_TYPE;

namespace Varno.Battle;

/// <summary>How much a hit takes. All rolls come from the battle's own chance, in this order and only here.</summary>
internal sealed class HitFormula(BulletBase bullet)
{
    public enum Result { Untouchable, Safe, Missed, Heals, OnlyTriggers, Hurts }

    [Flags] private enum Marks { None = 0, Begun = 1, Critical = 2, Healed = 4, Blocked = 8, Missed = 16, Safe = 32, SecondWeapon = 64, Untouchable = 128 }

    private const int Always = 9999, Everybody = 10000, Million = 1_000_000, ExtraDamageOfSkill = 109;

    private Marks _marks;
    private float _factor, _block;
    private int _critical, _buffs;

    public int Damage { get; private set; }
    /// <summary>Before chance, blocks and buffs.</summary>
    public int BaseDamage { get; private set; }
    public int BaseAttack { get; private set; }
    public DamageType Kind { get; private set; }

    private static int Roll(int of) => VarnoBattleUtility.Random(0, of);

    /// <summary>It is meant for the shooter's own side.</summary>
    internal static bool IsFriendly(SKILL_TABLE row) => row.n_TARGET is 2 or 3;

    public Result Work(SKILL_TABLE row, StageObjBase target, int level)
    {
        int weapon = target.GetCurrentWeapon() == 1 ? 1 : 0;
        (Damage, BaseDamage, BaseAttack, Kind) = (0, 0, 0, DamageType.Normal);
        (_marks, _factor, _block, _critical, _buffs) = (Marks.Begun | (weapon == 1 ? Marks.SecondWeapon : 0), 0, 0, 0, 0);
        bool friendly = IsFriendly(row);
        switch ((SkillEffect)row.n_EFFECT)
        {
            case none or DEL_BUFF_OP or DEL_BUFF_N or DEL_DEBUFF: return target.IsUnBreakX() && !friendly ? End(Marks.Untouchable, Result.Untouchable) : Result.OnlyTriggers;
            case CDSKILL or ADDMAGAZINE or ADDMEASUREVALUE or ADDBATTLESCORE or ADD_STAGE_TIME: return Result.OnlyTriggers;
            case CATCH_PLAYER: return target.IsUnBreakX() ? Result.Untouchable : Result.OnlyTriggers;
            case ADDSTATUS or ADDITIONAL_DMG_BUFF or ADDITIONAL_REDMG_BUFF or DMG_DISREGARD_SKILL or CALL_PET: return End(Marks.Missed, Result.Missed);
            case NORMAL_HEAL:
                int healed = Nearest(((row.f_EFFECT_X + row.f_EFFECT_Y * bullet.BulletLevel) * bullet.nAtk + row.f_EFFECT_Z * target.MaxHp) * 0.01f);
                Damage = (int)(((bullet.refPBMShooter?.sBuffStatus.nHealEnhance ?? 0) + 100f) * healed / 100);
                return End(Marks.Healed, Result.Heals);
        }
        if ((SkillEffect)row.n_EFFECT is not (DMG_BYMAXHP or DMG_BYMAXHPX or DMG_BYMAXHP_HOLD_BACK)
            && (target.GetDOD(weapon) - bullet.nHit >= Roll(Everybody) || (Present(row)?.fMissPercent ?? bullet.fMissFactor) * 100 > Roll(Everybody))) return End(Marks.Missed, Result.Missed);
        if ((SkillEffect)row.n_EFFECT != DMG_BYMAXHPX)
        {
            if (target.IsUnBreakX()) return End(Marks.Untouchable, Result.Untouchable);
            if (target.IsUnBreak() || target.IsInvincible && level != Always) return End(Marks.Safe, Result.Safe);
        }
        Raw(row, target, weapon);
        if ((SkillEffect)row.n_EFFECT is DMG_BYMAXHP or DMG_BYMAXHPX) return Result.Hurts;
        Critical(target, weapon);
        if (target.GetBlock() - bullet.nReduceBlockPercent >= Roll(Everybody))
        {
            _block = target.GetBlockDmgPercent();
            (Kind, Damage) = (DamageType.Reduce, Nearest((10000 - _block) / 10000 * Damage));
            _marks |= Marks.Blocked;
        }
        int through = bullet.nThrough < row.n_THROUGH / 100 ? row.n_THROUGH_DAMAGE : 100;
        _buffs = Nearest((Bonus(row, target.selfBuffManager) + 100 - Resistance(row, target)) * through);
        (Damage, BaseAttack) = (Nearest(_buffs * 0.0001f * Damage), Nearest(_buffs * 0.0001f * BaseAttack));
        return Result.Hurts;
    }

    /// <summary>An area lasts: what its shooter bears at this moment counts, and not what he bore when it began.</summary>
    private PerBuffManager.BuffStatus? Present(SKILL_TABLE row) => row.s_FIELD != "null" ? bullet.refPBMShooter?.sBuffStatus : null;

    private Result End(Marks marks, Result result)
    {
        _marks |= marks;
        return result;
    }

    private void Raw(SKILL_TABLE row, StageObjBase target, int weapon)
    {
        PerBuffManager.BuffStatus shield = target.selfBuffManager.sBuffStatus;
        switch ((SkillEffect)row.n_EFFECT)
        {
            case DMG_BYMAXHP:
                Set(Nearest(row.f_EFFECT_X * target.MaxHp * 0.01f), target.MaxHp);
                break;
            case DMG_BYMAXHPX:
                Set(Nearest(row.f_EFFECT_X * (target.MaxHp + shield.nEnergyShield) * 0.01f), shield.nEnergyShield);
                break;
            case DMG_BYMAXHP_HOLD_BACK:
                int share = Nearest(row.f_EFFECT_X * target.MaxHp * 0.01f) + Nearest(row.f_EFFECT_Y * target.Hp * 0.01f);
                Set(Math.Min(share, Nearest(target.Hp - row.f_EFFECT_Z)), target.MaxHp);
                return;
            default:
                _factor = (Present(row)?.fAtkDmgPercent + 100 ?? bullet.fDmgFactor) - shield.fReduceDmgPercent;
                BaseAttack = Nearest(_factor * (bullet.nAtk - target.GetDEF(weapon)) * 0.01f);
                BaseDamage = Damage = Nearest((row.f_EFFECT_X + row.f_EFFECT_Y * bullet.BulletLevel) * BaseAttack * 0.01f);
                break;
        }
        if ((SkillEffect)row.n_EFFECT is NORMAL_DMG or DMG_BYMAXHP or DMG_BYMAXHPX && row.f_EFFECT_Z != 0 && bullet.bCanUseInEventBullet)
            Call((int)row.f_EFFECT_Z);

        void Set(int value, float factor) => (BaseAttack, BaseDamage, Damage, _factor) = (value, value, value, factor);
    }

    /// <summary>Something of the stage, or whoever waits in the room for its foes to call.</summary>
    private void Call(int id)
    {
        if (id == EnemyControllerBase.Summons && bullet.refPBMShooter?.SOB is EnemyControllerBase foe) VarnoBattleUtility.CallSummonEnemyEvent(foe.Transform, foe.SummonEventID);
        else GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id });
    }

    private void Critical(StageObjBase target, int weapon)
    {
        _critical = bullet.nZor;
        if (bullet.fZorFactor * (bullet.nZor - target.GetReduceZorPercent(weapon)) < Roll(Million)) return;
        int percent = bullet.nZorDmgPercent + (bullet.Shooter is null ? 0 : VarnoConst.PLAYER_CRIDMG_BASE);
        percent = StageHelper.Instance.StatusCorrection(percent, StageHelper.STAGE_RULE_STATUS.CRIDMG);
        _critical = Raise(bullet.refPSShooter, Status.CRIDMG, bullet.nWeaponCheck, percent) - target.GetReduceZorDmgPercent(weapon);
        Kind = DamageType.Zor;
        _marks |= Marks.Critical;
        Damage = Nearest(bullet.fZorDmgFactor * Nearest((_critical + 10000) / 10000f * Damage) * 0.01f);
    }

    private float Bonus(SKILL_TABLE row, PerBuffManager? target) =>
        (bullet.refPSShooter?.GetSkillDmgBuff(row, bullet.nWeaponCheck, bullet.nWeaponType, bullet.refPBMShooter, target, bullet.isPetBullet) ?? 0)
        + (target is not null && bullet.refPBMShooter is { } shooter ? target.GetEffectXByIDParam(ExtraDamageOfSkill, row.n_ID, shooter) : 0);

    private float Resistance(SKILL_TABLE row, StageObjBase target) =>
        target.tRefPassiveskill?.GetSkillResistanceSPBuff(row, bullet.nWeaponCheck, target.Hp, target.MaxHp, bullet.refPBMShooter, target.selfBuffManager, bullet.isPetBullet) ?? 0;

    /// <summary>What it takes from scenery of so many hit points.</summary>
    public int OnThing(SKILL_TABLE row, int most)
    {
        int damage;
        switch ((SkillEffect)row.n_EFFECT)
        {
            case none or CATCH_PLAYER: return 0;
            case DMG_BYMAXHP or DMG_BYMAXHPX: damage = Nearest(row.f_EFFECT_X * most * 0.01f); break;
            case DMG_BYMAXHP_HOLD_BACK: damage = Math.Min(Nearest(row.f_EFFECT_X * most * 0.01f) + Nearest(row.f_EFFECT_Y * most * 0.01f), Nearest(most - row.f_EFFECT_Z)); break;
            default: damage = Nearest((row.f_EFFECT_X + row.f_EFFECT_Y * bullet.BulletLevel) * Nearest(bullet.fDmgFactor * bullet.nAtk * 0.01f) * 0.01f); break;
        }
        if (bullet.fZorFactor * bullet.nZor >= Roll(Million))
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 1f);
            damage = Nearest(bullet.fZorDmgFactor * damage * 0.01f);
        }
        if (bullet.nThrough < row.n_THROUGH / 100) damage = Nearest(damage * row.n_THROUGH_DAMAGE * 0.01f);
        return Nearest((Bonus(row, null) + 100) * damage * 0.01f);
    }

    /// <summary>Writes down how the number came about.</summary>
    public void Note(BulletBase.DmgStack told) => (told.nLastHitStatus, told.fZorDmgFactor, told.fLastDmgFactor, told.nLastZorPercent, told.fLastBlockFactor, told.nLastBuffFactor) =
        ((int)_marks, bullet.fZorDmgFactor, _factor, _critical, _block, _buffs);
}
