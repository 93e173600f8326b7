namespace Varno.Battle;

/// <summary>
/// Works out what a shot does to whatever it has met. Each hit is worked out by one player alone: the shooter's for heroes,
/// the victim's for what foes do to heroes, the host's for the rest; the others hear the result.
/// </summary>
internal sealed class HitResolver(BulletBase bullet)
{
    private readonly HitFormula _formula = new(bullet);

    /// <summary>What the victim is told; used again for each hit.</summary>
    public HurtPassParam Record { get; } = new();
    /// <summary>The last hit has bounced off, and that has been shown.</summary>
    public bool HasGlanced { get; set; }

    private static string Me => GameServerService.Instance.PlayerIdentify;

    /// <summary>True when it fell.</summary>
    public bool Hit(SKILL_TABLE row, Transform met, Vector2 offset)
    {
        HasGlanced = false;
        StageObjParam? link = met.SceneObject.Get<StageObjParam>();
        VarnoCharacter? hero = bullet.Shooter;
        StageObjBase? target = link?.tLinkSOB is { } linked && EngineObject.Exists(linked) && (1 << link.SceneObject.Layer & bullet.BlockMask) == 0 ? linked : null;
        if (hero is not null && hero.sNetSerialID != Me && !(StageUpdate.bIsHost && hero.IsLeftAlone)) return Follow(row, target, met);
        if (StageUpdate.bWaitReconnect) return false;
        if (target is null)
        {
            MeetThing(row, met, hero);
            return false;
        }
        return target.Hp >= 1 && IsMine(target, hero) && !Ignores(target, row) && Strike(row, link!, target, hero, met, offset);
    }

    /// <summary>Somebody else's shot: what its player has said about the hit counts.</summary>
    private bool Follow(SKILL_TABLE row, StageObjBase? target, Transform met)
    {
        if (target is null)
        {
            if (met.SceneObject.Get<StageHurtObj>()?.IsCanAtk(bullet.refPBMShooter?.SOB, row) == true) bullet.Sounds.Hit(null);
            return false;
        }
        List<BulletBase.DmgStack> waiting = target.listDmgStack;
        int at = waiting.FindIndex(hit => hit.nRecordID == bullet.nRecordID && hit.nNetID == bullet.nNetID);
        bool isFriendly = HitFormula.IsFriendly(row);
        if (at < 0)
        {
            Pull(row, target);
            if (!isFriendly) bullet.Sounds.Hit(target);
            return false;
        }
        BulletBase.DmgStack known = waiting[at];
        waiting.RemoveAt(at);
        // Whoever is healed isn't hurt.
        if (isFriendly) return target.RunDmgStack(known);
        if (known.Lost > 0) bullet.Sounds.Hit(target);
        else bullet.Sounds.Guarded(target);
        return target.RunDmgStack(known);
    }

    /// <summary>A foe's hit on a hero is for that hero's player to work out, everything else for the host.</summary>
    private bool IsMine(StageObjBase target, VarnoCharacter? shooter)
    {
        if (shooter is not null || !StageUpdate.gbIsNetGame) return true;
        if (target is not VarnoCharacter hero) return StageUpdate.bIsHost;
        if (StageUpdate.AnswersFor(hero)) return true;
        bullet.Sounds.Hit(hero);
        return false;
    }

    private static bool Ignores(StageObjBase target, SKILL_TABLE row) =>
        target.selfBuffManager.CheckIgnoreSkill(row) || target.tRefPassiveskill?.CheckIgnoreSkill(row, target.GetCurrentWeaponCheck()) == true;

    /// <summary>Scenery that breaks, or a wall.</summary>
    private void MeetThing(SKILL_TABLE row, Transform met, VarnoCharacter? hero)
    {
        if (hero is null && !StageUpdate.bIsHost) return;
        if (met.SceneObject.Get<StageHurtObj>() is { } thing)
        {
            if (!thing.IsCanAtk(bullet.refPBMShooter?.SOB, row) || hero is not null && !IsSeen(thing)) return;
            if (thing.Hurt(_formula.OnThing(row, thing.nMaxHP), bullet.Direction, row.n_ID, bullet.refPBMShooter?.SOB) > 0) bullet.Sounds.Hit(null);
        }
        Trigger(row, null, 0);
    }

    /// <summary>Shots fly farther than the picture reaches: without this a hero would break walls before he comes to see them.</summary>
    private static bool IsSeen(StageHurtObj thing) => thing.SceneObject.Get<Collider2D>() is not { } box || LockRangeObj.IsSeen(box.Bounds);

    private bool Strike(SKILL_TABLE row, StageObjParam link, StageObjBase target, VarnoCharacter? hero, Transform met, Vector2 offset)
    {
        Vector2 number = new Vector2(met.Position.X, met.Position.Y) + offset + (target is VarnoCharacter ? new(0, 1.5f) : default);
        Record.LVMax = row.n_LVMAX;
        string shooter = hero?.sNetSerialID ?? "";
        HitFormula.Result result = _formula.Work(row, target, Record.LVMax);
        switch (result)
        {
            case HitFormula.Result.Safe or HitFormula.Result.Untouchable:
                if (result == HitFormula.Result.Safe) Trigger(row, target.selfBuffManager, bullet.nAtk);
                Tell(target, link, shooter, 0, DamageType.Reduce).Send();
                BounceOff(target, met, number);
                return false;
            case HitFormula.Result.Missed:
                Tell(target, link, shooter, 0, DamageType.Miss).Send();
                Show(number, 0, target, DamageType.Miss);
                return false;
            case HitFormula.Result.Heals:
                BulletBase.DmgStack healing = Tell(target, link, shooter, -_formula.Damage, DamageType.Recover);
                target.Heal(_formula.Damage);
                healing.End(target);
                healing.Send();
                Show(number, _formula.Damage, target, DamageType.Recover);
                Trigger(row, target.selfBuffManager, _formula.BaseAttack);
                return false;
            case HitFormula.Result.OnlyTriggers:
                Pull(row, target);
                Trigger(row, target.selfBuffManager, bullet.nAtk);
                RefPassiveskill.TriggerSkill(row, 1, 0, bullet.refPBMShooter, target.selfBuffManager, bullet.nAtk);
                return false;
            default: return Damage(row, link, target, hero, met, number, shooter);
        }
    }

    private BulletBase.DmgStack Tell(StageObjBase target, StageObjParam link, string shooter, int damage, DamageType kind)
    {
        BulletBase.DmgStack told = Fight.Now.Hit;
        told.Begin(target, shooter, damage);
        (told.sOwner, told.nSubPartID, told.nDamageType, told.nWeaponType, told.nWeaponCheck) = (bullet.Owner, link.nSubPartID, (int)kind, bullet.nWeaponType, bullet.nWeaponCheck);
        if (bullet.nNetID != 0) told.nRecordID = bullet.nRecordID;
        told.nNetID = bullet.nNetID;
        (told.nEndHP, told.nDmgHP, told.nHealHP) = (target.Hp, target.DmgHp, target.HealHp);
        return told;
    }

    /// <summary>Over the part of him that was hit, and over his head.</summary>
    private static void Show(Vector2 at, int value, StageObjBase target, DamageType kind)
    {
        at.Y = Math.Max(at.Y, target.GetDamageTextPos().Y);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.SHOW_DAMAGE, at, value, target.GetSOBLayerMask(), kind);
    }

    /// <summary>It did nothing. On a foe that is seen and heard where a hero's shot has ended.</summary>
    private void BounceOff(StageObjBase target, Transform met, Vector2 number)
    {
        if (target is EnemyControllerBase foe && bullet.Shooter is not null && met.SceneObject.Get<Collider2D>() is { } part)
        {
            HasGlanced = true;
            bullet.Sounds.Bounced();
            foe.Glance.Show(bullet.MeetsAt(part), bullet.PushOn(target), met);
            return;
        }
        Show(number, 0, target, DamageType.Reduce);
        bullet.Sounds.Guarded(target);
    }

    private bool Damage(SKILL_TABLE row, StageObjParam link, StageObjBase target, VarnoCharacter? hero, Transform met, Vector2 number, string shooter)
    {
        int damage = Math.Max(1, _formula.Damage);
        BulletBase.DmgStack told = Tell(target, link, shooter, damage, _formula.Kind);
        Vector3 way = bullet.PushOn(target);
        (told.nSkillID, told.fWay, told.vHitBack) = (row.n_ID, way.X, row.n_HITBACK != 0 ? target.HitBack(row.n_HITBACK, way) : default);
        _formula.Note(told);
        if (told.nEnergyShield > 0 && damage >= told.nEnergyShield) told.nBreakEnergyShieldBuffID = target.selfBuffManager.GetEnergyShieldBuffId();
        if (_formula.Kind == DamageType.Zor) GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, damage / (float)Math.Max(1, _formula.BaseDamage));

        (Record.dmg, Record.nSubPartID, Record.owner, Record.wpnType) = (damage, link.nSubPartID, bullet.Owner, (WeaponType)bullet.nWeaponType);
        (Record.vBulletDis, Record.S_Direction) = (number - new Vector2(bullet.Transform.Position.X, bullet.Transform.Position.Y), way);
        Record.BulletFlg = (BulletBase.BulletFlag)row.n_FLAG;
        Record.SetIsPlayer(hero is not null);
        (Record.IsBurst, Record.IsBorne) = (bullet.IsBursting, false);

        bool fell = target.Hurt(Record) < 1;
        told.End(target);
        if (fell) told.nEndHP = 0;
        told.Send();
        Merits.Damage(target, told);
        if (told.Lost == 0 && !Record.IsBorne) BounceOff(target, met, number);
        else if (told.Lost == 0)
        {
            Show(number, damage, target, DamageType.Reduce);
            bullet.Sounds.Guarded(target);
        }
        else
        {
            Show(number, fell ? damage - told.nEnergyShield : told.Lost, target, _formula.Kind);
            if (!fell) bullet.Sounds.Hit(target);
        }
        if (fell) bullet.Sounds.EndIsHeard = false;
        Trigger(row, target.selfBuffManager, _formula.BaseAttack);
        if (fell) Reward(row, target, hero, shooter);
        return fell;
    }

    private void Reward(SKILL_TABLE row, StageObjBase target, VarnoCharacter? hero, string shooter)
    {
        if (target is EnemyControllerBase { EnemyData: { n_GET_CONDITION: not -1 and not 0 } mob }) bullet.refPBMShooter?.AddBuff(mob.n_GET_CONDITION, _formula.BaseAttack, mob.n_HP, row.n_ID);
        if (target.bIsNpcCpy || hero is null) return;
        Merits.Kill(target, shooter);
        StageUpdate.Running?.TriggerStageQuest(bullet.refPBMShooter, target.selfBuffManager, 0);
    }

    /// <summary>Drags a hero to the shooter, if the row does that and asks for no buff that he lacks. Where he is his own player's game says.</summary>
    private void Pull(SKILL_TABLE row, StageObjBase target)
    {
        if ((SkillEffect)row.n_EFFECT != SkillEffect.CATCH_PLAYER || target is not VarnoCharacter victim || !StageUpdate.AnswersFor(victim) || victim.IsDead() || victim.IsInvincible || victim.IsUnBreakX()) return;
        if (row.f_EFFECT_X != 0 && !victim.selfBuffManager.CheckHasEffectByCONDITIONID((int)row.f_EFFECT_X, 0)) return;
        if (bullet.refPBMShooter?.SOB?.SceneObject.Get<Controller2D>() is not { } shooter) return;
        victim.Controller.SetLogicPosition(shooter.LogicPosition);
        FxManager.Instance.Play(row.s_HIT_FX, shooter.LogicPosition.vec3 + Vector3.UnitY, Quaternion.Identity);
    }

    /// <summary>The row's buff, by chance, and what the shooter's passives make of a hit.</summary>
    private void Trigger(SKILL_TABLE row, PerBuffManager? target, int attack)
    {
        if (target is not null)
        {
            if (row.n_CONDITION_ID != 0 && VarnoBattleUtility.Roll(row.n_CONDITION_RATE))
                (row.n_CONDITION_TARGET == 1 ? bullet.refPBMShooter : target)?.AddBuff(row.n_CONDITION_ID, attack, 0, row.n_ID, bullet.refPBMShooter?.SOB?.sNetSerialID ?? "", PerBuffManager.ADD_BUFF_BIT_PARAM.playSE);
            bullet.LastTarget = target.SOB?.AimPosition;
        }
        if (bullet.nWeaponCheck != 0) bullet.refPSShooter?.HitSkillTrigger(row, bullet.nWeaponCheck, bullet.refPBMShooter, target, attack, bullet.nAtk, bullet.isPetBullet, bullet.CreateBulletDetail);
    }
}
