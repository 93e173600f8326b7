namespace Varno.Battle;

/// <summary>
/// A hero with a machine to climb into: his first skill calls it. While he sits in it both skills are its own, its gun shoots at whoever is near, or where he does,
/// little gets through to him, and it is too heavy for walls and rides. Its gun is the row that hangs on the first skill; gun and first skill fire at the pace of their rows.
/// </summary>
public abstract class MachineHero : HeroController
{
    private const int ComesThrough = 60, All = 100;

    [Part("Machine")] private readonly Transform _body = null!;
    [Part("L Machine foot")] private readonly Transform _left = null!;
    [Part("R Machine foot")] private readonly Transform _right = null!;
    private Transform _gun = null!;
    private bool _wasInside, _isFresh;
    private int _gunReady, _armReady;

    /// <summary>The conditions that open the machine's skills tell how long he stays.</summary>
    private bool IsInside => _refEntity.PlayerSkills[0].Reload_index > 0;

    /// <summary>The first skill. It rests from when he has climbed out again.</summary>
    protected void CallsMachine(float ahead, float height)
    {
        _gun = ShootPoint(2, ahead, height);
        Press(0, () =>
        {
            if (IsInside || _wasInside) return;
            _isFresh = true;
            Says(0);
            foreach (WeaponStruct slot in _refEntity.PlayerSkills) _refEntity.Passives.TriggerComboSkillBuff(slot.BulletData!.n_ID);
        });
    }

    /// <summary>Letting go of the key that called it isn't the machine's skill yet.</summary>
    protected override bool CheckCanTriggerSkill(int slot)
    {
        if (slot == 0 && _isFresh) return _isFresh = false;
        return !(slot == 0 && IsInside && NowFrame < _armReady) && base.CheckCanTriggerSkill(slot);
    }

    /// <summary>The machine's first skill, which is free.</summary>
    protected void FireArm(Transform arm)
    {
        Shoot(arm);
        _armReady = After(Row);
    }

    /// <summary>When a row may fire again.</summary>
    private static int After(SKILL_TABLE row) => NowFrame + (int)(row.n_FIRE_SPEED / GameLogicUpdateManager.m_fFrameLenMS);

    public override void OverrideDelegateEvent()
    {
        base.OverrideDelegateEvent();
        VarnoCharacter hero = _refEntity;
        hero.Hooks.PlayerHeldShootCB = () =>
        {
            if (IsInside) FireGun();
            else hero.Shots.PlayerHeldShoot();
        };
        hero.Hooks.PlWallJumpCheckEvt = () => !IsInside && hero.Jump.PlWallJumpCheck();
        hero.Hooks.PlWallStopCheckEvt = way => !IsInside && hero.Jump.PlWallStopCheck(way);
        hero.Hooks.EnterRideArmorEvt = ride => !IsInside && hero.EnterRideArmor(ride);
    }

    /// <param name="way">Else where he points.</param>
    private void FireGun(Vector3? way = null)
    {
        VarnoCharacter hero = _refEntity;
        WeaponStruct slot = hero.PlayerSkills[0];
        if (NowFrame < _gunReady || hero.CurrentActiveSkill != -1 || hero.CurMainStatus is MainStatus.HURT or MainStatus.SKILL || LinkOf(slot, slot.BulletData!) is not { } row) return;
        _gunReady = After(row);
        if (way is null && hero.UseAutoAim) TurnToAimTarget();
        hero.Shots.PushBulletDetail(row, slot.weaponStatus, _gun, slot.SkillLV, way);
    }

    protected override void OnLogicUpdate()
    {
        bool isInside = IsInside;
        foreach (Transform part in new[] { _body, _left, _right }) part.SceneObject.IsOn = isInside;
        if (isInside && _refEntity is { LockWeapon: false, LockInput: false, bLockInputCtrl: false, PlayerAutoAimSystem.AutoAimTarget: { } seen }) FireGun(Vector3.Normalize((seen.AimPosition - _gun.Position) with { Z = 0 }));
        if (_wasInside && !isInside) PayNow(0);
        _wasInside = isInside;
    }

    public override int ShieldDmgReduce(HurtPassParam hit) => IsInside ? ComesThrough : All;
}
