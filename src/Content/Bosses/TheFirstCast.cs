using static Varno.Content.Bosses.TheFirstCast.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// The first cast that somebody took of Vermil. It slides, dashes through the air and shoots as he does, and with each fifth of its health that it loses it changes
/// its glaze: ice that splits, sparks that look for somebody, or fire. The first time after it is half beaten it mends itself instead, unless nobody has shown it how.
/// </summary>
public sealed class TheFirstCast : ClayCast
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut = 2, Approaching = 5, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Skill6, Skill7, Die }

    private enum ElementStatus { Normal, Ice, Electric, Fire }

    /// <summary>Each glaze has a slot of its own after the first of these two.</summary>
    private const int Kick = 1, Dash = 2, Shot = 3, Charge = 7;
    /// <summary>The look before the first firing.</summary>
    private const int PlainClay = 3;
    private const int IdleTime = 100, ChargeTime = 500, HpStep = 5, Sparks = 8, LeapSpeed = 15_000, Recoils = 4500;
    private const int WalkSpeed = HeroMovement.WalkSpeed * 6 / 5, DashSpeed = HeroMovement.DashSpeed * 6 / 5;
    private const float Fires = 0.2f, Near = 6, Far = 5, TooHigh = 3, HopTime = 0.2f, KickTime = 0.6f, AimTime = 0.6f, FirstSpark = 49, LastSpark = 131;
    private static readonly Vector3 Belly = new(0, 1, 0);

    /// <summary>How many shots each glaze gives, and how many seconds apart.</summary>
    private static readonly (int Shots, float Every)[] Plain = [(3, 0.15f), (2, 0.8f), (2, 1), (6, 0.1f)], Charged = [(1, 0.4f), (4, 0.3f), (3, 0.8f), (1, 0.4f)];

    /// <summary>In the order of the glazes.</summary>
    private static readonly Color[] Lights = [Color.Hex("#F6C34E66"), Color.Hex("#4CC8F066"), Color.Hex("#B07AFF66"), Color.Hex("#FF5A2466")];

    [Part("Light")] private readonly ChipSystem _light = null!;
    [Part("Comet")] private readonly Transform _comet = null!;
    [Part("Charge")] private readonly ParticleSystem _charge = null!;

    private readonly VarnoTimer _charging = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private readonly Deck<bool> _charges = new(true, false, false, false, false);
    private List<ElementStatus> _glazes = [];
    private ElementStatus _glaze;
    private Vector3 _way;
    private int _steps, _cures, _shots, _goal;
    private bool _isCharged, _isHigh, _wasLow, _wasHigh;
    /// <summary>When it decided on this move it had a charge, or was gathering one.</summary>
    private bool _holdsCharge;
    private bool _wasBeaten;

    protected override int Pause => IdleTime;
    private bool CanMend => AiState != AI_STATE.mob_004;
    private int Steps => Hp * HpStep / MaxHp;

    protected override void OnSpawned()
    {
        (_glazes, _glaze, _steps, _cures, _shots, _isCharged, _wasLow, _wasHigh) = ([.. Enum.GetValues<ElementStatus>()], ElementStatus.Normal, HpStep - 1, CanMend ? 1 : 0, 2, false, false, false);
        _charging.TimerStop();
        _charges.Shuffle();
        (Glows, _wasBeaten) = (false, WasBeaten);
        ShowGlaze();
        _light.Init();
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        // It lands as plain clay, and becomes Vermil in a flash of glaze.
        On(Debut, "fall_loop").Enter(() => { _comet.SceneObject.IsOn = false; Look?.UpdateTex(PlainClay); }).Until(() => Grounded).Then(1);
        On(Debut, 1, "landing").Enter(Land).Then(4);
        On(Debut, 4, "skill_03_start").Enter(() => Glow("cast_glaze")).For(Fires).Then(5);
        On(Debut, 5, "skill_03_end").Enter(BecomeVermil).For(Fires).Then(2);
        On(Debut, 3).Then(StartFight);
        Rests(Idle);
        Lands(Approaching, Move(Approaching, "jump", "landing").Enter(() => { LeapTo(Quarry.X - Side, LeapSpeed); Sound("cast_hop"); }));

        On(Skill0, "jump_start").Enter(() => { UpdateDirection(); Jump(0.6f, -WalkSpeed / 8); }).Until(() => Grounded && Seconds > HopTime).Then(1);
        On(Skill0, 1, "run_start").Enter(() => { StopX(); ShowRush(DashSpeed * KickTime / 1000 - ToQuarry, AimTime); }).For(AimTime).Then(3);
        Rushes(Skill0, 3, Kick, DashSpeed).Trails("clay").Enter(() => Sound("cast_slide")).Then(2);
        On(Skill0, 2, "run_end").Enter(Recover).Then(Idle);

        // From low it comes straight through the air; from high it follows somebody up, and shoots, unless it keeps a charge for later.
        Hangs(Skill1, "skill_02_start", () => { _isHigh = Dice.Range(0, 2) > 0; Jump(_isHigh ? 1.6f : 0.6f, WalkSpeed / 4); }, falls: fall => fall.Enter(Recover))
            .Enter(() => ShowRush(_isHigh ? 1 : float.MaxValue, AimTime)).For(AimTime).Then(5);
        Rushes(Skill1, 5, Dash, DashSpeed * 6 / 5).Trails("clay").Enter(() => Sound("cast_slide")).Each(Climb).Then(() =>
        {
            if (_isHigh && !_holdsCharge) Go(Skill4, 3);
            else Go(Skill1, 4);
        });

        Move(Skill2, "skill_01", warns: ShowAim).Repeats(() => Plain[(int)_glaze], ShootPlain);
        On(Skill2, 2, "skill_01_end").Then(GoOn);
        Move(Skill3, "skill_01", warns: LoadAimed).Repeats(() => Charged[(int)_glaze], ShootCharged);
        Hangs(Skill4, "skill_01_loop", LeapAiming, falls: fall => fall.Enter(Recoil)).Enter(() => { Body(Touch); ShowAim(); }).Repeats(() => Plain[(int)_glaze], ShootPlain);
        On(Skill4, 2, "landing").Enter(StopX).Then(GoOn);
        Hangs(Skill5, "skill_01_loop", LeapAiming, falls: fall => fall.Enter(Recoil)).Enter(ShowAim).Repeats(() => FliesStraight ? Charged[(int)_glaze] : default, ShootCharged);
        On(Skill5, "jump_start").Enter(() => { UpdateDirection(); LoadBarrel(); }).Then(1);

        On(Skill6, "skill_03_start").Enter(() => { IsInvincible = true; UpdateDirection(); Glow("cast_glaze"); }).Then(2);
        On(Skill6, 2, "skill_03_end").Enter(ChangeGlaze).Then(() => { IsInvincible = false; Go(Idle); });
        On(Skill7, "mend_start").Enter(() => { (_goal, _cures) = (Hp + MaxHp / 2, 0); UpdateDirection(); Glow("cast_mend"); }).Then(1);
        On(Skill7, 1, "mend_loop").Hums("cast_mend_lp").Each(Mend).Until(() => Hp >= _goal).Then(2);
        On(Skill7, 2, "mend_end").Enter(() => _steps = Steps).Then(Idle);

        if (!CanMend) Omits(Skill7);
        // Whoever beats it for the first time sees it fall to the ground before it bursts.
        Dies(Die).Enter(() =>
        {
            IsInvincible = Glows = false;
            if (Grounded || _wasBeaten) StayThere();
            else Go(Die, 3);
        }).At(0.4f, Explode);
        FallsBack(On(Die, 3, "hurt_loop").Enter(() => (Motion.Velocity.y, Motion.IgnoreGravity) = (Recoils, false))).Until(() => Grounded).Then(Die);
    }

    protected override Enum NextMove()
    {
        bool isLow = Hp < MaxHp / 2;
        if (Steps < _steps) return isLow && _cures > 0 ? Skill7 : Skill6;
        PrepareCharge();
        Vector3 way = Quarry - NowPos;
        MainStatus move = isLow && _cures == 0 ? Draw(2, 0, 2, 2) : Draw(_shots, 1, 2, 2);
        if (MathF.Abs(way.Y) > TooHigh && move is Approaching or Skill0) move = Draw(2, 0, 0, 2);
        if (move == Skill2 && _charging.IsStarted()) move = Draw(0, 1, 2, 2);
        else _shots = move == Skill2 ? Math.Max(0, _shots - 1) : 2;
        move = move switch
        {
            Approaching when MathF.Abs(way.X) < Near && !isLow => Skill0,
            Skill0 when MathF.Abs(way.X) > Far => Approaching,
            Skill2 => ChooseShot(),
            _ => move,
        };
        return !IsStale(move) ? move : move == Skill1 ? Approaching : Skill1;
    }

    /// <summary>The first one stands for all its shots.</summary>
    private static MainStatus Draw(int shots, int approach, int kick, int dash) =>
        new Weights<MainStatus>((Skill2, shots), (Approaching, approach), (Skill0, kick), (Skill1, dash)).Draw();

    /// <summary>Now and then it begins to charge, and shoots again when that is done.</summary>
    private void PrepareCharge()
    {
        if (_charging.IsStarted())
        {
            if (_charging.GetMillisecond() <= ChargeTime) return;
            _charging.TimerStop();
            _isCharged = true;
        }
        else if (!_isCharged && _charges.Draw())
            _charging.TimerStart();
    }

    /// <summary>In turn from the ground and from the air. Charged sparks and charged fire need the ground.</summary>
    private MainStatus ChooseShot()
    {
        if (!_isCharged) return (_wasLow = !_wasLow) ? Skill2 : Skill4;
        _isCharged = false;
        return _glaze < ElementStatus.Electric && (_wasHigh = !_wasHigh) ? Skill5 : Skill3;
    }

    protected override void PassStance(StateText state) => (_holdsCharge, _wasBeaten) = (state.Pass(_isCharged || _charging.IsStarted()), state.Pass(_wasBeaten));

    /// <summary>As long as it holds a charge, until that leaves its gun, everybody sees and hears it.</summary>
    private bool Glows
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            if (value) _charge.Play();
            else _charge.Stop();
            Sound(value ? "cast_charge_lp" : "cast_charge_stop");
        }
    }

    protected override void Begin(int status)
    {
        base.Begin(status);
        Glows = _holdsCharge || Is(Skill3) || Is(Skill5);
    }

    // Moving.

    private void Jump(float times, int ahead)
    {
        Motion.Velocity = new(Side * ahead, (int)(HeroMovement.JumpSpeed * times), 0);
        Sound("cast_hop");
    }

    private void LeapAiming()
    {
        TakeAim();
        Jump(1, WalkSpeed / 4);
    }

    /// <summary>In the air nothing holds it against its own shots.</summary>
    private void Recoil() => Motion.Velocity = new(-Side * WalkSpeed / 8, HeroMovement.JumpSpeed / 2, 0);

    private void Climb()
    {
        if (_isHigh && Quarry.Y > NowPos.Y) Motion.Velocity.y = (int)((Quarry.Y - NowPos.Y) * 1000);
    }

    // Shooting.

    /// <summary>After its plain fire comes the other one.</summary>
    private void GoOn()
    {
        bool burns = _glaze == ElementStatus.Fire;
        Glows |= burns;
        Go(burns ? Skill3 : Idle);
    }

    /// <summary>Sparks look for somebody by themselves, and fire is one breath: no line would tell the truth.</summary>
    private bool FliesStraight => _glaze < ElementStatus.Electric;

    private void ShowAim()
    {
        TakeAim();
        _way = Toward(Muzzle);
        if (FliesStraight) Warn(Muzzle, Muzzle + _way, AimTime);
    }

    protected override bool IsAiming => Is(Skill2) || Is(Skill3) || !Grounded && (Is(Skill4) || Is(Skill5));

    /// <summary>Its charged fire goes up, whoever is there.</summary>
    private void LoadAimed()
    {
        if (_glaze == ElementStatus.Fire)
        {
            LoadGun();
            return;
        }
        ShowAim();
        Load(Muzzle);
    }

    /// <summary>Ice and sparks are aimed anew each time; fire comes out in one breath, and slants down from above.</summary>
    private void ShootPlain(int shot)
    {
        int slot = Shot + (int)_glaze;
        if (_glaze == ElementStatus.Fire)
        {
            ShootAlong(slot, Grounded ? new(4 * Side, 0.5f, 0) : new(3 * Side, -1.6f, 0));
            return;
        }
        if (_glaze == ElementStatus.Electric)
        {
            ShowAim();
            Shoot(slot, Muzzle, _way);
            return;
        }
        Sound("cast_shot");
        FireAlong(slot, Muzzle, _way);
        if (_glaze == ElementStatus.Ice && shot + 1 < Plain[(int)_glaze].Shots) ShowAim();
    }

    private void ShootCharged(int shot)
    {
        int slot = Charge + (int)_glaze;
        Glows = false;
        Sound("cast_great_shot");
        switch (_glaze)
        {
            case ElementStatus.Electric:
                Fire(slot, NowPos + Belly, -Vector3.UnitX);
                Fire(slot, NowPos + Belly, Vector3.UnitX);
                break;
            case ElementStatus.Fire: FireFan(slot, Muzzle, Sparks, FirstSpark, LastSpark, FallDown); break;
            default: FireAlong(slot, Muzzle, _way); break;
        }
    }

    /// <summary>What goes up burning comes down burning.</summary>
    private void FallDown(object? ended)
    {
        if (InGame && Hp > 0 && ended is BulletBase spark) Fire(Shot + (int)ElementStatus.Fire, spark.Transform.Position with { Z = 0 }, -Vector3.UnitY);
    }

    // Its glaze.

    private void Glow(string what)
    {
        Effect("fxuse_" + what, NowPos);
        Sound(what);
    }

    /// <summary>Never the same again, and each of them before any comes back.</summary>
    private void ChangeGlaze()
    {
        if (_glazes.Count == 1) _glazes = [.. Enum.GetValues<ElementStatus>()];
        _glazes.Remove(_glaze);
        (_glaze, _steps) = (_glazes[Dice.Range(0, _glazes.Count)], Steps);
        ShowGlaze();
    }

    private void BecomeVermil()
    {
        _comet.SceneObject.IsOn = true;
        ShowGlaze();
    }

    protected override void StartFight()
    {
        BecomeVermil();
        base.StartFight();
    }

    private void ShowGlaze() => Look?.UpdateTex((int)_glaze - 1);

    /// <summary>It shines in the colour of what it shoots, but for the moment in which that changes.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        _light.MeshActiveColor = Lights[(int)_glaze];
        _light.ActiveChipSkill(Hp > 0 && !Is(Debut) && !CheckActStatus((int)Skill6, 0), ignoreChipActive: true);
    }

    private void Mend()
    {
        Hp = Math.Min(_goal, Hp + MaxHp / 100);
        UpdateHurtAction();
    }

    /// <summary>While it mends itself nothing hurts it.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 && hit.dmg > 0 && Is(Skill7) ? Hp : base.Hurt(hit);
}
