namespace Varno.Battle;

/// <summary>Passive skills that act when a shot of their owner hits or ends, or when a line ties him to a target.</summary>
internal sealed class PassivesOnHit(RefPassiveskill passives, PassiveFiring firing)
{
    private readonly WeaponStatus _weapon = new();

    public void Hit(in HitInQuestion hit, int damage, int attack, Action<SKILL_TABLE>? shoot)
    {
        (SKILL_TABLE skill, int slots, _, PerBuffManager? shooter, PerBuffManager? target, _) = hit;
        List<PassiveskillStatus> all = passives.listHitPassiveskill;
        for (int i = 0, end = all.Count; i < Math.Min(end, all.Count); i++)
        {
            PassiveskillStatus status = all[i];
            SKILL_TABLE row = status.tSKILL_TABLE;
            if (!Waits(status, hit) || !PassiveFiring.HasWork(row, shooter, target) || !firing.IsReady(status, slots, slots, skill.n_ID) || !PassiveFiring.Rolls(status)) continue;
            bool canShoot = row.n_TYPE != 0 && !row.s_MODEL.IsNullString() && shoot is not null;
            if (target is null && !canShoot) continue;
            status.UpdateUseTime(firing.Now);
            if (target is not null) PassiveFiring.AddBuff(row, target, shooter, IsShield(row.n_CONDITION_ID) ? attack : damage, 0, skill.n_ID);
            if (canShoot) shoot!(row);
            else if (row.n_TYPE == 0) PassiveEffects.Do(status, slots, shooter, target, status.Effect == SkillEffect.NORMAL_HEAL ? attack : damage);
        }
    }

    /// <summary>The strength of a shield follows from the attack, not from the hit.</summary>
    private static bool IsShield(int buff) => PerBuffManager.RowOf(buff)?.n_EFFECT == (int)PerBuffManager.BUFF_TYPE.BUFF_ENERGY_SHIELD;

    private static bool Waits(PassiveskillStatus status, in HitInQuestion hit)
    {
        (SKILL_TABLE skill, int slots, _, PerBuffManager? shooter, PerBuffManager? target, bool byPet) = hit;
        SKILL_TABLE row = status.tSKILL_TABLE;
        (int x, int y, int z) = (row.n_TRIGGER_X, row.n_TRIGGER_Y, row.n_TRIGGER_Z);
        switch (status.Trigger)
        {
            case Trigger.BULLET_END: return false;
            case Trigger.EQUIP_BUFFCHECK_BUFF: return target?.CheckHasEffect(x) == true;
            case Trigger.SKILL_KILL_RIGHT_NOW: return target?.SOB is { Hp: < 1 };
            case Trigger.USE_SKILL_AND_HIT_SP_STATUS: return skill.n_ID == x && Carries(target, y, z);
            case Trigger.HIT_EX2_RIGHT_NOW: return row.n_ID != skill.n_ID && IsFor(x, slots) && (y == 0 || y == skill.n_ID) && (z == 0 || z != skill.n_ID);
            case Trigger.HIT_EX3_RIGHT_NOW: return IsFor(x, slots) && (y == 0 || y == skill.n_ID) && (z == 0 || IsKind(target?.SOB, z));
            case Trigger.HIT_EX4_RIGHT_NOW: return !byPet && IsFor(x, slots) && IsAway(shooter, target, y, z);
            case Trigger.HIT_HAVE_BUFF_TARGET:
                if (shooter?.SOB is not { } from || target?.SOB is not { } to || !target.CheckHasEffect(x) || y != 0 && y != skill.n_ID) return false;
                return z switch { 1 => from.sNetSerialID != to.sNetSerialID, 2 => from.sNetSerialID == to.sNetSerialID, _ => true };
            default: return true;
        }
    }

    internal static bool IsFor(int wanted, int slots) => wanted == 0 || (wanted & slots) != 0;

    /// <summary>A buff of that kind, and one of that id unless it is 0.</summary>
    internal static bool Carries(PerBuffManager? buffs, int effect, int id) =>
        buffs is not null && buffs.CheckHasEffect(effect) && (id == 0 || buffs.CheckHasEffectByCONDITIONID(id, 0));

    /// <summary>So far from each other, the farther end not included.</summary>
    internal static bool IsAway(PerBuffManager? shooter, PerBuffManager? target, int from, int to)
    {
        if (shooter?.SOB is not { } a || target?.SOB is not { } b) return false;
        Vector3 way = b.Transform.Position - a.Transform.Position;
        float distance = new Vector2(way.X, way.Y).Length();
        return distance >= from && distance < to;
    }

    /// <summary>0 is anybody, 1 a boss, 2 another player's hero.</summary>
    internal static bool IsKind(StageObjBase? fighter, int kind) => fighter is not null && kind switch
    {
        0 => true,
        1 => fighter is EnemyControllerBase { EnemyData: { } row } && VarnoTableHelper.Instance.IsBossSP(row),
        2 => fighter is VarnoCharacter && VarnoBattleServerManager.Instance.IsPvp,
        _ => false,
    };

    public void BulletEnds(BulletBase bullet, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        int gauge = owner.nMeasureNow;
        List<PassiveskillStatus> all = passives.listHitPassiveskill;
        for (int i = 0; i < all.Count; i++)
        {
            PassiveskillStatus status = all[i];
            if (status.Trigger != Trigger.BULLET_END || !firing.IsReady(status, bullet.nWeaponCheck, bullet.nWeaponCheck, bullet.GetBulletData.n_ID)) continue;
            if (!PassiveFiring.CanPay(status, owner, gauge) || !PassiveFiring.Rolls(status)) continue;
            (_weapon.nHP, _weapon.nATK, _weapon.nZOR, _weapon.nHIT) = (bullet.nHp, bullet.nAtk, bullet.nZor, bullet.nHit);
            (_weapon.nZorDmgPercent, _weapon.nReduceBlockPercent) = (bullet.nZorDmgPercent, bullet.nReduceBlockPercent);
            (_weapon.nWeaponCheck, _weapon.nWeaponType) = (bullet.nWeaponCheck, bullet.nWeaponType);
            PassiveFiring.Pay(status, owner);
            firing.Fire(status, _weapon, owner, shoot);
        }
    }

    /// <summary>Tells whether one that answers has acted.</summary>
    public bool Tie(float length, int slots, PerBuffManager? shooter, PerBuffManager? target, Action<SKILL_TABLE>? shoot)
    {
        if (shooter?.SOB is not VarnoCharacter { Hp: > 0 } hero || !hero.CheckIsLocalPlayer() || length < 0) return false;
        bool answered = false;
        int gauge = shooter.nMeasureNow;
        List<PassiveskillStatus> all = passives.listEquipPassiveskill;
        for (int i = 0; i < all.Count; i++)
        {
            PassiveskillStatus status = all[i];
            SKILL_TABLE row = status.tSKILL_TABLE;
            if (status.Trigger != Trigger.TRIGGER_LINE_SKILL || length < row.n_TRIGGER_Y || length >= row.n_TRIGGER_Z) continue;
            if (!firing.IsReady(status, slots, slots) || !PassiveFiring.Rolls(status) || !PassiveFiring.CanPay(status, shooter, gauge)) continue;
            PassiveFiring.Pay(status, shooter);
            WeaponStatus weapon = HeroSlots.StatusOf(hero);
            if (row.n_TARGET == 1) Strike(status, slots, shooter, target, weapon.nATK, shoot);
            else firing.Fire(status, weapon, shooter, shoot);
            answered |= row.n_TRIGGER_X == 1;
        }
        return answered;
    }

    private void Strike(PassiveskillStatus status, int slots, PerBuffManager shooter, PerBuffManager? target, int attack, Action<SKILL_TABLE>? shoot)
    {
        SKILL_TABLE row = status.tSKILL_TABLE;
        status.UpdateUseTime(firing.Now);
        bool yields = target?.CheckHasEffect(PerBuffManager.BUFF_TYPE.BUFF_UNBREAK_X) != true;
        if (yields) PassiveFiring.AddBuff(row, target, shooter, attack, 0, row.n_ID);
        if (row.n_TYPE != 0)
        {
            if (!row.s_MODEL.IsNullString()) shoot?.Invoke(row);
        }
        else if (yields && target?.CheckHasEffect(PerBuffManager.BUFF_TYPE.BUFF_UNBREAK) != true)
            RefPassiveskill.TriggerSkill(row, status.nSkillLevel, slots, shooter, target, attack);
    }
}
