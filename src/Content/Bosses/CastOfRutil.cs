using static Varno.Content.Bosses.CastOfRutil.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A clay copy of Rutil. It knocks, comes in and throws the guests out: up to the ceiling. With each of them it grows stronger, and once it is half beaten it needs no more
/// guests for that.
/// </summary>
public sealed class CastOfRutil : ClayCast
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Skill6, Skill7, Skill8, Die }

    private const int Shot = 1, Last = 2, Throw = 3, Ram = 4, Ring = 5, Right = 6, Left = 7, Great = 8, Strike = 9, Warm = 10, Hard = 11;
    private const int Sinks = 3600, Shots = 9, ThrowSpeed = 15_000, DashSpeed = HeroMovement.DashSpeed * 7 / 5, StrikeSpeed = 12_000, Leaps = 12_000, Flight = 18_000, HighFlight = 24_000;
    private const int MaxBuffState = 3, MaxFarTimes = 4, MaxMisses = 2;
    private const float Aloft = 1.2f, FarDistance = 6, MidDistance = 3, TooHigh = 4, Past = 0.5f, Reach = 2.2f, ThrowTime = 1, ChargeTime = 1, StrikeTime = 0.8f, AimTime = 0.6f, Low = 0.8f, Knocks = 2.4f;

    [Part("Around")] private readonly CollideBullet _around = null!;
    [Part("Impact")] private readonly CollideBullet _impact = null!;
    [Part("Warmth")] private readonly CollideBulletHitSelf _warmth = null!;
    [Part("Crust")] private readonly CollideBulletHitSelf _crust = null!;
    [Part("L Fist")] private readonly CatchPlayerTool _hand = null!;

    private int _guests, _misses, _far;
    private bool _isUltimate, _wantsUltimate, _wasNear, _wasMid, _usesBoth;

    protected override void OnSpawned()
    {
        (_guests, _misses, _far, _isUltimate, _wantsUltimate, _wasNear, _wasMid, _usesBoth) = (0, 0, 0, false, false, false, false, false);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        // He hangs in the air until everybody knows who he is, and sinks.
        EntersBy(Debut, above: Aloft).Enter(() => { Effect("fxuse_cast_burst", AimPosition); Sound("cast_knock"); }).For(Low).Then(2);
        On(Debut, 3, "fall_loop").Enter(() => Motion.Velocity = new(0, -Sinks, 0)).Until(() => Grounded).Then(4);
        On(Debut, 4, "landing").Enter(() => { Stop(); Effect("fxuse_cast_ring", NowPos); Sound("cast_knock"); }).Then(StartFight);
        Rests(Idle);

        Move(Skill0, "skill_01", warns: Aim).Repeats(Shots, 0.2f, _ => ShootAt(Shot)).Then(3);
        On(Skill0, 3, "skill_01_start").Enter(() => { UpdateDirection(); Aim(); }).For(Breath).Then(4);
        On(Skill0, 4, "skill_01_loop").At(0, () => ShootAt(Last)).Then(2);
        Move(Skill5, "skill_01", warns: Aim).Enter(() => Load(Muzzle)).For(ChargeTime).Then(3);
        On(Skill5, 3, "skill_01_loop").At(0, () => ShootAt(Great, "cast_great_shot")).Then(2);

        Runs(Skill1).Each(() => Catches(_hand, Reach)).Until(() => _hand.IsCatching || HasRushed).Then(() =>
        {
            _misses = (_hand.IsCatching ? 0 : _misses) + 1;
            Go(Skill1, _hand.IsCatching ? 3 : 2);
        });
        On(Skill1, 3, "skill_02_start").Enter(() => { StopX(); Sound("cast_knock"); }).Then(4);
        On(Skill1, 4, "skill_02_loop").Enter(() => { if (!_isUltimate) _guests = Math.Min(_guests + 1, MaxBuffState); Sound("cast_cut"); })
            .Until(() => Hurls(_hand, new(0, ThrowSpeed, 0)) || Seconds > ThrowTime).Then(() => { LetsFly(_hand, _impact, Throw); Go(Skill1, 5); });
        On(Skill1, 5, "run_loop").Trails("clay").Enter(() => { UpdateDirection(NowPos.X > Room.Center.X ? 1 : -1); Advance(DashSpeed); Sound("cast_slide"); }).Until(() => AtWall || Seconds > ThrowTime * 2).Then(2);
        On(Skill1, 2, "run_end").Enter(Recover).Then(() => { UpdateDirection(-Side); Go(Idle); });
        Runs(Skill8).Then(2);

        On(Skill2, "jump_start").Enter(() => { UpdateDirection(); Load(NowPos + Heart); }).Then(1);
        On(Skill2, 1, "jump_loop").Trails("clay").Enter(() => { Body(Ram); Leap(5000, Quarry.Y - NowPos.Y < TooHigh ? Flight : HighFlight); }).Until(() => Motion.Velocity.y <= 0).Then(3);
        On(Skill2, 3, "fall_loop").Until(() => Grounded).Then(() => { Go(Skill2, 2); Land(); });
        On(Skill2, 2, "landing").Enter(Recover).Then(Idle);

        // Up there nothing hurts it.
        Hangs(Skill3, "skill_04_start", () => { LeapOver(Quarry.X, Flight); Sound("cast_hop"); }, Knocks, fall => fall.Enter(() => IsInvincible = false)).Enter(() => { IsInvincible = true; Effect("fxuse_cast_ring", NowPos); Load(NowPos + Heart); }).For(ChargeTime).Then(5);
        On(Skill3, 5, "skill_04_loop").Strikes(Ring, _around).Enter(() => { Effect("fxuse_cast_burst", NowPos + Heart); Sound("cast_knock"); }).For(ChargeTime).Then(4);

        Hangs(Skill4, "skill_01_loop", () => Leap(0, Leaps)).Repeats(2, StrikeTime, Strikes);

        Hangs(Skill6, "skill_02_start", () => Leap(0, Leaps), Low, fall => fall.Enter(Recover)).Enter(() => ShowRush(StrikeSpeed * StrikeTime / 1000 - ToQuarry, AimTime)).For(AimTime).Then(5);
        Rushes(Skill6, 5, Strike, StrikeSpeed).Trails("clay").Enter(() => Sound("cast_slide")).Until(() => AtWall || Seconds > StrikeTime).Then(4);

        Move(Skill7, "skill_04", warns: () => { Effect("fxuse_cast_ring", NowPos); Load(NowPos + Heart); }).Strikes(Throw, _around).Enter(() =>
        {
            _isUltimate = true;
            Help(_warmth, Warm);
            Help(_crust, Hard);
            Effect("fxuse_cast_burst", NowPos + Heart);
            Sound("cast_knock");
        }).Then(() => { _warmth.BackToPool(); _crust.BackToPool(); Go(Skill1, 5); });

        GoesQuietly(Die);
    }

    protected override bool IsAiming => Is(Skill0) || Is(Skill5) || CheckActStatus((int)Skill4, 3);

    /// <summary>Straight ahead, and then at somebody.</summary>
    private void Strikes(int number)
    {
        if (number == 0) ShotWay = Ahead;
        else TakeAim();
        Shoot(number == 0 ? Right : Left, Muzzle, number == 0 ? Ahead : Toward(Muzzle), "cast_great_shot");
    }

    private Phase Runs(MainStatus status)
    {
        On(status, "run_start").Enter(() => ShowRush(Past)).Then(1);
        On(status, 2, "run_end").Enter(Recover).Then(Idle);
        return Rushes(status, 1, Touch, DashSpeed).Trails("clay").Enter(() => Sound("cast_slide"));
    }

    public override int Hurt(HurtPassParam hit)
    {
        int left = base.Hurt(hit);
        if (left <= MaxHp / 2 && _guests < MaxBuffState) _wantsUltimate = true;
        return left;
    }

    // What it does follows from how near somebody is, and never twice in a row from the same reason.

    protected override Enum NextMove() => Vary(Choose);

    private MainStatus Choose()
    {
        if (_wantsUltimate && !_isUltimate && _guests < MaxBuffState) return Skill7;
        float away = ToQuarry;
        return away > FarDistance ? FromFar() : away > MidDistance ? FromMiddle() : FromNear();
    }

    private MainStatus FromFar()
    {
        (_wasNear, _wasMid) = (false, false);
        // Whoever keeps away all the same isn't run after without end.
        if (_far >= MaxFarTimes && !IsStale(Skill8)) return Skill8;
        _far++;
        if (_guests < MaxBuffState) return _isUltimate ? Skill5 : VarnoBattleUtility.Random(0, 100) >= 80 ? Skill1 : Skill0;
        _usesBoth = !_usesBoth;
        return _usesBoth ? Skill0 : Skill4;
    }

    private MainStatus FromMiddle()
    {
        (_far, _wasNear, _wasMid) = (0, false, !_wasMid);
        if (!_wasMid) return FromFar();
        if (_guests < 2) return _isUltimate ? Skill6 : _misses < MaxMisses ? Skill1 : FromFar();
        int chance = VarnoBattleUtility.Random(0, 100);
        if (_isUltimate) return chance >= 50 ? Skill6 : Skill3;
        return chance < 60 || _guests == MaxBuffState ? Skill3 : Skill1;
    }

    private MainStatus FromNear()
    {
        (_far, _wasMid, _wasNear) = (0, false, !_wasNear);
        return _wasNear && _guests > 0 ? Skill2 : FromMiddle();
    }
}
