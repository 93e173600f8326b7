namespace Varno.Battle;

/// <summary>Where a hero points: at the target that was found for him, along a stick, or ahead.</summary>
public sealed class Aiming(VarnoCharacter hero)
{
    /// <summary>Targets nearer to the muzzle are aimed at from the body.</summary>
    private const float NearTarget = 2.25f, InTarget = 0.6f;
    /// <summary>From his middle to that of whoever is as high as a level shot.</summary>
    private const float Low = -0.25f, Shoulder = 0.5f;
    /// <summary>A stick counts once it was held so long, in milliseconds, and for a while after it was let go.</summary>
    private const int HeldFor = 300, KeptFor = 499;
    /// <summary>In a dash he shoots ahead, give or take so many degrees.</summary>
    private const float DashAngle = 45;
    private const float LineLength = 10, LineWidth = 0.02f;
    /// <summary>Reach of blades without a skill that tells one.</summary>
    private const float BladeReach = 10;
    private const int ReachingSkill = 1;

    private readonly VarnoTimer _pressed = VarnoTimerManager.GetTimer(TimerMode.FRAME), _released = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private AnalogSticks _stick;
    private bool _byHand, _isFixed;
    private LineRenderer? _line;
    /// <summary>What he sprays, and a beam of his: his arm stays on its way until it ends.</summary>
    internal BulletBase? Jet;

    public Vector3 ShootDirection;
    /// <summary>This frame aims by itself.</summary>
    public bool UseAutoAim = true;

    /// <summary>Where he runs, presses against a wall or flies a deck, even while he still looks back at somebody who has gone.</summary>
    private Vector3 Ahead => new(hero.CurMainStatus is MainStatus.IDLE or MainStatus.WALK or MainStatus.JUMP or MainStatus.FALL && hero.Keys.Way is var way and not 0 ? way : (int)hero.direction, 0, 0);

    internal void FindLine()
    {
        _line = hero.SceneObject.Get<LineRenderer>();
        if (_line is null) return;
        (_line.Count, _line.StartWidth, _line.EndWidth, _line.ComponentEnabled) = (2, LineWidth, LineWidth, false);
    }

    private static (float Distance, Vector2 Way) Between(Transform from, Vector3 to)
    {
        Vector3 way = to - from.Position;
        var flat = new Vector2(way.X, way.Y);
        return (flat.Length(), flat);
    }

    /// <summary>Decides it once a frame.</summary>
    public void UpdateAimDirection()
    {
        AnalogSticks stick = FindStick();
        // A skill that he has aimed by hand goes there, however late it fires.
        UseAutoAim = UseAutoAim || hero.CurMainStatus != MainStatus.SKILL;
        AimByHand(stick);
        if (UseAutoAim && hero.CurrentActiveSkill <= 1) AimAtTarget();
        float aside = MathF.Abs(FloatMath.SignedAngle(new((int)hero.direction, 0), new(ShootDirection.X, ShootDirection.Y)));
        if (hero.Dash.IsDashing && aside > DashAngle) PointAhead();
        Show(stick);
    }

    /// <summary>The direction that another player's hero was told.</summary>
    public void UpdateAimDirection2(Vector3 direction)
    {
        ShootDirection = direction;
        Show(HeldStick());
    }

    private void Show(AnalogSticks stick)
    {
        UpdateAimRender(stick switch
        {
            _ when hero.UsingVehicle => stick == AnalogSticks.SUB0 ? (hero.refRideBaseObj as RideArmorController)?.AimedGun : null,
            AnalogSticks.SUB0 => hero.Slots.Weapon,
            AnalogSticks.SUB1 when hero.PlayerSkills.Length > 0 => hero.PlayerSkills[0],
            AnalogSticks.SUB2 when hero.PlayerSkills.Length > 1 => hero.PlayerSkills[1],
            _ => null,
        });
        hero.Animator.SetAttackLayerActive(Jet is { Flows: true } jet && jet.Shooter == hero ? jet.Direction : ShootDirection);
    }

    /// <summary>The first aiming stick that is pushed; the one that moves stands for none.</summary>
    private AnalogSticks HeldStick()
    {
        for (AnalogSticks id = AnalogSticks.SUB0; id < AnalogSticks.MAX_ANALOGSTICKS; id++)
            if (InputStorage.Instance.GetAnalogStatus(hero.UserID, id) != default) return id;
        return AnalogSticks.MAIN;
    }

    private AnalogSticks FindStick()
    {
        AnalogSticks stick = HeldStick();
        if (stick != _stick) (stick == AnalogSticks.MAIN ? _released : _pressed).TimerStart();
        return _stick = stick;
    }

    private void AimByHand(AnalogSticks stick)
    {
        InputStorage input = InputStorage.Instance;
        bool byHand = false;
        if (input.GetTouchChainLength(hero.UserID) == 0 || _byHand)
        {
            if (stick != AnalogSticks.MAIN)
            {
                if (hero.PlayerSetting.AimManual != 0 && _pressed.IsStarted() && _pressed.GetMillisecond() > HeldFor)
                {
                    ShootDirection = new(Vector2.Normalize(input.GetAnalogStatus(hero.UserID, stick)), 0);
                    (_byHand, UseAutoAim) = (true, false);
                }
            }
            else if (_released.IsStarted() && _released.GetMillisecond() <= KeptFor) UseAutoAim = false;
            byHand = _byHand &= input.IsAnyHeld(hero.UserID);
        }
        hero.UpdateManualShoot(byHand);
    }

    private void AimAtTarget()
    {
        _isFixed = false;
        if (hero.IAimTargetLogicUpdate is not { AimTransform: { } aimed } target || !EngineObject.Exists(aimed))
        {
            ShootDirection = Ahead;
            return;
        }
        WeaponStruct slot = hero.CurrentActiveSkill is 0 or 1 ? hero.Slots.GetCurrentSkillObj() : hero.Slots.Weapon;
        Transform? muzzle = slot.Muzzle, body = slot.ShootTransform2.Length > 0 ? slot.ShootTransform2[0] : null;
        bool blade = hero.Slots.Weapon.Type == WeaponType.Melee;
        if (blade && ReachOfSkills(out WeaponStruct? longest) > 0) muzzle = longest!.Muzzle;
        Vector3 at = target.AimPosition;
        Transform? from = muzzle is not null && hero.ShootLevel != 0 && Between(muzzle, at).Distance > NearTarget ? muzzle : body;
        if (from is not null && Between(from, at) is { Distance: > 0 } line) ShootDirection = new(line.Way / line.Distance, 0);
        // Whoever stands where he does is hit by a level shot to that side. A raised muzzle is above him. Skills leave him elsewhere.
        if (!blade && hero.CurrentActiveSkill == -1 && at - hero.AimPosition is { Y: > Low and < Shoulder } way && MathF.Abs(way.X) < InTarget)
        {
            (_isFixed, ShootDirection) = (true, new(MathF.CopySign(1, way.X), 0, 0));
            return;
        }
        float reach = hero.Control?.GetCurrentAimRange() is >= 0 and var own ? own : GetCurrentAimRange();
        // Whom he reaches once he has turned may be too far from the muzzle while he looks the other way; so may the middle of whoever is large.
        if (!blade && muzzle is not null && Between(muzzle, at).Distance > reach && hero.PlayerAutoAimSystem?.Reaches(target, reach) != true) PointAhead();
    }

    /// <summary>Shots of this frame fly ahead, whatever stands there.</summary>
    private void PointAhead() => (_isFixed, ShootDirection) = (true, Ahead);

    /// <summary>From the muzzle to the target, or to the one that was found last. Another player's hero aims only at whom that player's game has told: it sees another part of the stage.</summary>
    public Vector3? CalibrateAimDirection(Vector3 from, IAimTarget? target)
    {
        if (hero is not VarnoNetCharacter { IsLocalPlayer: false }) target ??= hero.PlayerAutoAimSystem?.AutoAimTarget;
        return target is null || target.AimPosition - from is var way && way == Vector3.Zero ? null : Vector3.Normalize(way);
    }

    /// <summary>Points exactly at a shot's target. A muzzle that is in it already, or beyond it, can't tell the way; the body can.</summary>
    internal void Correct(Vector3 from, IAimTarget? target)
    {
        target ??= hero.PlayerAutoAimSystem?.AutoAimTarget;
        if (target is not null)
        {
            Vector3 body = hero.AimPosition, way = (target.AimPosition - from) with { Z = 0 };
            if (way.Length() < InTarget || Vector3.Dot(way, target.AimPosition - body) < 0) from = body;
        }
        if (!_isFixed && CalibrateAimDirection(from, target) is { } exact) ShootDirection = exact;
    }

    private float ReachOfSkills(out WeaponStruct? longest)
    {
        longest = null;
        float reach = 0;
        foreach (WeaponStruct skill in hero.PlayerSkills)
            if (skill.BulletData is { n_TYPE: ReachingSkill } row && row.f_DISTANCE > reach) (reach, longest) = (row.f_DISTANCE, skill);
        return reach;
    }

    /// <summary>Looks for targets as far as a slot reaches.</summary>
    public void UpdateAimRangeByWeapon(WeaponStruct weapon)
    {
        float range = weapon.Type != WeaponType.Melee ? weapon.BulletData?.f_DISTANCE ?? 0 : ReachOfSkills(out _) is > 0 and var reach ? reach : BladeReach;
        hero.PlayerAutoAimSystem?.UpdateAimRange(range, Farthest(hero.PlayerSkills.SelectMany(skill => skill.FastBulletDatas)));
    }

    public float GetCurrentAimRange() => Math.Max(hero.Slots.Weapon.BulletData?.f_DISTANCE ?? 0, ReachOfSkill);

    /// <summary>How far the skill reaches that runs now.</summary>
    private float ReachOfSkill => ReachOf(hero.CurrentActiveSkill);
    private float ReachOf(int slot) => slot is 0 or 1 ? Farthest(hero.PlayerSkills[slot].FastBulletDatas) : 0;
    private static float Farthest(IEnumerable<SKILL_TABLE> rows) => rows.Select(row => row.f_DISTANCE).DefaultIfEmpty().Max();

    /// <summary>Whom he aims at; during a skill also somebody farther away than his weapon reaches.</summary>
    public IAimTarget? FindTarget(int? slot = null) => hero.PlayerAutoAimSystem is not { } eyes ? null : hero.Control?.Sought ?? eyes.AutoAimTarget ?? (eyes.IsEnabled && ReachOf(slot ?? hero.CurrentActiveSkill) is > 0 and var reach ? eyes.GetSkillTarget(reach) : null);

    /// <summary>Draws the line of a slot that is aimed by hand; none hides it.</summary>
    public void UpdateAimRender(WeaponStruct? slot)
    {
        if (_line is null) return;
        bool shown = slot is not null && hero.PlayerSetting is { AimLine: not 0, AimManual: not 0 };
        shown &= !hero.IsTeleporting && !hero.bLockInputCtrl && !hero.IsDead();
        if (_line.ComponentEnabled != shown) _line.ComponentEnabled = shown;
        if (!shown || (slot!.Muzzle ?? hero.AimTransform) is not { } muzzle) return;
        _line[0] = (hero.ShootLevel != 0 || hero.UsingVehicle ? muzzle : hero.AimTransform ?? muzzle).Position;
        _line[1] = muzzle.Position + LineLength * ShootDirection;
        _line.EndColor = new(0, 1, 0);
    }
}
