using static Varno.Content.Bosses.Rolv.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A rolling pin who can't leave a heap alone: runs up and beats, kicks and rises, rushes through, throws flour where somebody stands, and rolls over whoever he has got
/// hold of. At half of his health he gets serious, at two fifths and at one fifth he grabs; until he has done so, nothing hurts him further.
/// </summary>
public sealed class Rolv : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Skill6, Skill7, Skill8, Skill9, Skill10, Die }

    /// <summary>How far he has got with somebody.</summary>
    private enum Round { Begins, Presses, Throws, Chases, Finishes }

    private const string Glare = "fxcamera_grab";
    private const int Body1 = 0, Punch = 1, Kick = 2, Wheel = 3, Dragon = 4, Ground = 5, Grab = 6, Flour = 7, HotFlour = 8, Strong = 9, Rolls = 5, Turns = 3, RushChance = 31, MostSteps = 3;
    private const float Bows = 1.4f, Far = 5, Close = 2, Arrives = 1.5f, High = 1.5f, Serious = 0.5f, FirstGrab = 0.4f, SecondGrab = 0.2f, RunTime = 1, HopTime = 0.2f, RollTime = 2.5f, Crash = 1.5f, Arm1 = 1.6f, Reach = 1.4f, Past = 1.2f, Above = 0.35f;
    /// <summary>Thousandths a second.</summary>
    private const int RunSpeed = 6000, DashSpeed = 9000, TurnSpeed = 3000, GrabSpeed = 16_000, HopAhead = 4000, HopRise = 10_000, DragonAhead = 3000, DragonRise = 13_000, Plunge = 14_000, Staggers = 2500;
    private static readonly Vector3 Hand = new(1.9f, 0.95f, 0);

    [Part("Strike")] private readonly CollideBullet _strike = null!;
    [Part("Warmth")] private readonly CollideBulletHitSelf _warmth = null!;
    [Part("CatchPoint")] private readonly CatchPlayerTool _hold = null!;
    /// <summary>It burns at both sides of him once he is serious.</summary>
    [Part("Fury")] private readonly Transform _fury = null!;

    private Round _round;
    private int _steps, _grabs;
    private bool _isSerious, _leaps, _stares;

    /// <summary>His feet and fists go to both sides.</summary>
    public Rolv() => (BodySlot, IsMirrored) = (Body1, true);

    protected override int Pause => 200;
    private bool IsAbove => Quarry.Y - NowPos.Y > High;
    private MainStatus Throws => _isSerious ? Skill1 : Skill0;

    protected override void OnSpawned()
    {
        (_round, _steps, _grabs, _isSerious, _leaps) = (Round.Begins, 0, 0, false, true);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersWaiting(Debut, "waits_loop");
        Readies("rolv_gather");
        Rests(Idle);
        Move(Skill0, "skill_03", warns: Gather).At(0.4f, () => Throw(Flour));
        Ends(Skill0, "skill_03_end");
        Move(Skill1, "toss", warns: Gather).Times(2, 0.5f, () => Throw(HotFlour), 0.4f).Until(() => Played > 1.2f);
        Ends(Skill1, "toss_end");

        On(Skill8, "run_loop").Enter(() => { UpdateDirection(); Advance(RunSpeed); }).Until(() => Seconds > RunTime || AtWall || ToQuarry < Arrives).Then(Meet);

        // Punch, kick, a hop that turns, and up.
        On(Skill2, "skill_01_start").Enter(() => { StopX(); UpdateDirection(); }).Then(1);
        On(Skill2, 1, "skill_01_loop").Strikes(Punch, _strike).Enter(() => Sound("rolv_beat")).Then(3);
        On(Skill2, 3, "kick_loop").Strikes(Kick, _strike).Enter(Hop).Until(HasHopped).Then(4);
        On(Skill2, 4, "skill_04_loop").Strikes(Wheel, _strike).Enter(() => { StopX(); Whirl(); }).Then(5);
        Rises(Skill2, 5);
        On(Skill9, "skill_02_start").Enter(() => { StopX(); UpdateDirection(); }).Then(5);
        Rises(Skill9, 5);

        On(Skill3, "skill_02_start").Enter(() => UpdateDirection()).Then(1);
        On(Skill3, 1, "kick_loop").Strikes(Kick, _strike).Enter(Hop).Until(HasHopped).Then(3);
        On(Skill3, 3, "skill_04_loop").Strikes(Wheel, _strike).Enter(() => { StopX(); Whirl(); }).Then(2);
        Ends(Skill3, "skill_04_end");

        // Down on somebody with a foot, a punch, a kick, and up and down again with a turn.
        On(Skill4, "skill_02_start").Enter(() => { StopX(); UpdateDirection(); }).Then(1);
        On(Skill4, 1, "jump_loop").Enter(Hop).Until(() => Motion.Velocity.y <= 0).Then(3);
        On(Skill4, 3, "kick_loop").Strikes(Kick, _strike).Enter(() => Advance(HopAhead * 3 / 2)).Until(() => Grounded).Then(4);
        On(Skill4, 4, "skill_01_loop").Strikes(Punch, _strike).Enter(() => { StopX(); UpdateDirection(); Sound("rolv_beat"); }).Then(7);
        On(Skill4, 7, "kick_loop").Strikes(Kick, _strike).Enter(() => Sound("rolv_beat")).Then(5);
        On(Skill4, 5, "skill_04_loop").Strikes(Wheel, _strike).Enter(() => { Motion.Velocity = new(Side * DragonAhead, DragonRise, 0); Whirl(); }).Until(() => Motion.Velocity.y <= 0).Then(6);
        On(Skill4, 6, "kick_loop").Strikes(Kick, _strike).Enter(StopX).Until(() => Grounded).Then(() => { Land(); Go(Skill4, 2); });
        Ends(Skill4, "landing");

        // Through somebody, or away from him to the wall.
        On(Skill5, "run_start").Enter(() => { _steps = 0; if (_round == Round.Begins) ShowRush(Past); else UpdateDirection(Quarry.X > NowPos.X ? -1 : 1); }).Then(1);
        Dashes(Skill5).Until(() => _round == Round.Begins ? HasRushed : AtWall || Seconds > 2 * RunTime).Then(2);
        Ends(Skill5, "run_end");
        On(Skill10, "run_start").Enter(() => ShowRush(Past)).Then(1);
        Dashes(Skill10).Until(() => HasRushed || ToQuarry < Close).Then(3);
        On(Skill10, 3, "kick_loop").Strikes(Kick, _strike).Enter(() => { Advance(HopAhead); Sound("rolv_beat"); }).Then(4);
        On(Skill10, 4, "skill_04_loop").Strikes(Wheel, _strike).Enter(() => Advance(TurnSpeed)).Times(Turns, 1, Whirl).Until(() => Played > Turns).Then(2);
        Ends(Skill10, "skill_04_end");

        // From here on nothing hurts him until he has let go.
        On(Skill6, "run_start").Enter(() => { (_grabs, _steps, IsInvincible) = (_grabs + 1, 0, true); ShowRush(Past); Sound("rolv_grab"); Stares(true); }).Then(1);
        On(Skill6, 1, "run_loop").Trails("flour").Enter(() => { Stares(false); _hold.Transform.LocalPosition = _hold.Transform.LocalPosition with { X = Side * Arm1 }; Advance(GrabSpeed); Sound("rolv_rush"); })
            .Until(() => Catches(_hold, Reach) || HasRushed).Then(() => Go(Skill6, _hold.IsCatching ? 3 : 2));
        On(Skill6, 3, "rolls_loop").With(_strike).Enter(() => { StopX(); Sound("rolv_hold"); }).Times(Rolls, 1, RollOver, 0.5f).Until(() => Seconds > RollTime || !_hold.IsCatching).Then(() => { _hold.ReleaseTarget(); Go(Skill6, 2); });
        On(Skill6, 2, "run_end").Enter(StopX).Then(() => { IsInvincible = false; Rest(Skill6); });

        On(Skill7, "debut").Enter(() => { UpdateDirection(); _isSerious = IsInvincible = true; Help(_warmth, Strong); Sound("rolv_serious"); Effect("fxuse_rolv_serious", AimPosition); Shake(Crash); }).Then(() => { IsInvincible = false; _warmth.BackToPool(); Go(Idle); });
        // Whoever has beaten him sees him come down and bow.
        Dies(Die, "hurt_loop").Enter(() => { IsInvincible = Motion.IgnoreGravity = false; if (!Grounded) Advance(-Staggers); }).Until(() => Grounded).Then(1);
        On(Die, 1, "hurt_loop").Enter(() => { StopX(); UpdateDirection(); }).For(Bows).Then(() => { Effect("fxuse_rolv_gone", NowPos); Sound("rolv_flour"); Depart(); });
    }

    /// <summary>Up with a fist. Who is serious hangs there for a moment at the end of his chain, and comes down with both.</summary>
    private void Rises(MainStatus status, int phase)
    {
        On(status, phase, "upper_loop").Strikes(Dragon, _strike).Enter(() => { Motion.Velocity = new(Side * DragonAhead, DragonRise, 0); Sound("rolv_rise"); if (_isSerious) Effect("fxuse_rolv_rise", Transform); })
            .Until(() => Motion.Velocity.y <= 0).Then(() => Go(status, _isSerious && status == Skill2 ? phase + 2 : phase + 1));
        On(status, phase + 1, "fall_loop").Enter(StopX).Until(() => Grounded).Then(() => { Land(); Go(status, 2); });
        On(status, phase + 2, "skill_04_start").Enter(() => { (Motion.Velocity, Motion.IgnoreGravity) = (VInt3.zero, true); Sound("rolv_above"); }).For(Above).Then(phase + 3);
        On(status, phase + 3, "skill_02_loop").Strikes(Ground, _strike).Enter(() => (Motion.Velocity, Motion.IgnoreGravity) = (new(0, -Plunge, 0), false)).Until(() => Grounded)
            .Then(() => { Effect("fxuse_dubb_slam", NowPos); Sound("rolv_slam"); Shake(Crash); Go(status, 2); });
        Ends(status, "landing");
    }

    private Phase Dashes(MainStatus status) => On(status, 1, "run_loop").Strikes(Kick, _strike).Trails("flour").Enter(() => { Advance(DashSpeed); Sound("rolv_rush"); });

    private void Ends(MainStatus status, string clip) => On(status, 2, clip).Enter(StopX).Then(() => Rest(status));

    // What he does decides what comes next. So all copies know it, whoever leads.

    protected override Enum NextMove()
    {
        if (!_isSerious && Hp <= Share(Serious)) return Skill7;
        if (_grabs < 1 && Hp <= Share(FirstGrab) || _grabs < 2 && Hp <= Share(SecondGrab)) return Skill6;
        bool isFar = ToQuarry > Far;
        return _round switch
        {
            Round.Presses => IsAbove ? Skill9 : ToQuarry > Close ? Skill10 : Skill3,
            Round.Throws => Throws,
            Round.Chases => isFar ? Skill10 : Skill8,
            Round.Begins when _steps >= MostSteps => Skill5,
            _ => !isFar ? Skill8 : IsStale(Throws) || VarnoBattleUtility.Random(0, 100) < RushChance ? Skill5 : Throws,
        };
    }

    /// <summary>Whoever has got far away from him before the end begins a new round. Before he rushes he does three things, whatever follows from them.</summary>
    protected override void Begin(int status)
    {
        if (_round == Round.Finishes && status != (int)Skill8) _round = Round.Begins;
        if (_round == Round.Begins && (MainStatus)status is Skill0 or Skill1 or Skill8) _steps++;
        base.Begin(status);
    }

    /// <summary>He has run up to somebody, or has reached nobody.</summary>
    private void Meet()
    {
        StopX();
        if (ToQuarry >= Arrives) Go(_round == Round.Begins ? Throws : Skill5);
        else Go(_round == Round.Begins || IsAbove ? Skill9 : _round == Round.Chases || (_leaps = !_leaps) ? Skill4 : Skill2);
    }

    private void Rest(MainStatus done)
    {
        _round = (done, _round) switch
        {
            (Skill0 or Skill1, Round.Throws) => Round.Finishes,
            (Skill3, _) or (Skill10, Round.Presses) => Round.Throws,
            (Skill5, Round.Begins) => Round.Presses,
            (Skill9, Round.Presses) => Round.Chases,
            (Skill0 or Skill1, var same) => same,
            _ => Round.Begins,
        };
        Go(Idle);
    }

    private void Hop()
    {
        Motion.Velocity = new(Side * HopAhead, HopRise, 0);
        Sound("rolv_beat");
    }

    /// <summary>Flour in his hand, or what is hotter.</summary>
    private void Gather()
    {
        Sound(_isSerious ? "rolv_heat" : "rolv_gather");
        Effect(_isSerious ? "fxuse_rolv_heat" : "fxuse_rolv_gather", At(Hand));
    }

    private void Whirl()
    {
        Effect("fxuse_rolv_turn", Transform);
        Sound("rolv_turn");
    }

    private bool HasHopped() => Grounded && Seconds > HopTime;

    private void Throw(int slot)
    {
        Sound("rolv_flour");
        FireAt(slot, At(Hand));
    }

    private void RollOver()
    {
        if (_hold.TargetVC is not { } prey) return;
        Sound("rolv_roll");
        Effect("fxhit_slice_000", prey.AimPosition);
        Arm(_strike, Grab);
    }

    /// <summary>Whoever it is for sees nothing else for a moment.</summary>
    private void Stares(bool on)
    {
        on &= Target is VarnoCharacter { IsLocalPlayer: true };
        if (on == _stares || CameraControl.Main is not { } camera) return;
        _stares = on;
        camera.Glance(on ? Transform : null);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_EFFECT_CTRL, on, Glare);
    }

    protected override void OnGone()
    {
        Stares(false);
        base.OnGone();
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!Is(Skill6)) Stares(false);
        _fury.SceneObject.IsOn = InGame && _isSerious && Hp > 0 && !_hold.IsCatching;
    }

    private int Share(float share) => (int)(MaxHp * share);

    /// <summary>He stays at the lowest mark that a blow would take him past, until he has done what he has saved for it.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        int left = Hp - hit.dmg, stays = left;
        if (!_isSerious && left <= Share(Serious)) stays = Share(Serious);
        if (_grabs < 1 && left <= Share(FirstGrab)) stays = Share(FirstGrab);
        if (_grabs < 2 && left <= Share(SecondGrab)) stays = Share(SecondGrab);
        if (stays != left) hit.dmg = Math.Max(0, Hp - stays);
        return base.Hurt(hit);
    }
}
