using static Varno.Content.Bosses.KarboLastCandle.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Karbo with one candle left. He does the same things in the same order: three sparks under the ceiling, two cuts from behind, and three flights through the room
/// that begin outside it. Who is cut gets a line of blasts instead of the flights.
/// </summary>
public class KarboLastCandle : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, BlastLine, SparkRain, Ambush, WildFlight, ToWall, Die = 8, ToMiddle, Away }

    private const int Touch = 0, Blast = 1, Spark = 2, Cut = 3, Flight = 4, Drip = 5, Strong = 6;
    private const int IdleWaitTime = 500, Sparks = 3, Cuts = 2, Flights = 3, Blasts = 10, Floats = 5000, Speed = 15_000;
    private const float Between = 4, High = 6, Hangs = 0.7f, GoneTime = 0.5f, Beside = 2.2f, InAir = 0.1f, Rises = 0.8f, Length = 20, Sight = 19, Outside = 4, Top = 8, Aside = 5, Home = 2.5f, LineTime = 0.9f, AimTime = 1, BlastTime = 0.1f, Beyond = 0.5f, GunReach = 3;
    private static readonly Vector3 Waist = new(0, 1, 0), Candle = new(0, 3.5f, 0);

    [Part("Cut")] private readonly CollideBullet _blade = null!;
    [Part("Warmth")] private readonly CollideBulletHitSelf _warmth = null!;
    [Part("Blade")] private readonly Transform _sword = null!;
    [Part("L Gun")] private readonly Transform _leftGun = null!;
    [Part("R Gun")] private readonly Transform _rightGun = null!;
    [Part("L Arm")] private readonly Transform _leftArm = null!;
    [Part("R Arm")] private readonly Transform _rightArm = null!;

    private MainStatus _last;
    private Vector3 _goal;
    private int _left;
    private bool _hasCut;

    public KarboLastCandle() => BodySlot = Touch;

    protected override int Pause => IdleWaitTime;

    protected override void OnSpawned()
    {
        (_last, _hasCut) = (Away, false);
        Return();
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Wields(_sword, Ambush);
        Wields(_leftGun, BlastLine);
        Wields(_rightGun, BlastLine);
        Enters(Debut);
        EntersWaiting(Debut, "waits_loop").Enter(() => { Effect("fxuse_candle_lit", NowPos); Sound("candle_spark"); });
        Readies("karbo_ready");
        Rests(Idle);

        Move(SparkRain, "skill_03").Enter(() => _left = Sparks).Times(Sparks, 1, Light).Until(() => Played > Sparks - 0.4f);

        On(Ambush, "skill_04_start").Enter(() => { (_left, _hasCut) = (Cuts, false); UpdateDirection(); Stop(); }).Then(1);
        On(Ambush, 1, "gone").Enter(() => { Puff(); IsAway = true; }).For(GoneTime).Then(2);
        On(Ambush, 2, "gone").Enter(BehindPrey).For(GoneTime).Then(3);
        On(Ambush, 3, "skill_02_loop").Strikes(Cut, _blade).Enter(Strike).Then(4);
        On(Ambush, 4, "fall_loop").Enter(() => Motion.IgnoreGravity = false).Until(() => Grounded).Then(5);
        On(Ambush, 5, "skill_02_end").Enter(StopX).Then(() => { if (--_left > 0 && !_hasCut) Go(Ambush, 1); else Go(Idle); });

        On(ToWall, "run_start").Enter(() => UpdateDirection()).Then(1);
        Runs(ToWall, () => Go(WildFlight));
        On(ToMiddle, "run_start").Enter(() => UpdateDirection(NowPos.X > Room.Center.X ? -1 : 1)).Then(1);
        Runs(ToMiddle, () => Go(BlastLine));
        On(Away, "run_start").Enter(() => UpdateDirection()).Then(1);
        Runs(Away, () => Go(Idle));

        On(WildFlight, "jump_loop").Enter(() => { Help(_warmth, Strong); Effect("fxuse_candle_lit", AimPosition); (_left, Motion.IgnoreGravity, Motion.Velocity) = (Flights, true, new(0, Floats, 0)); Sound("osk_leap"); }).For(Rises).Then(1);
        On(WildFlight, 1, "skill_02_start").Enter(Aim).For(LineTime).Then(2);
        On(WildFlight, 2, "fall_loop").Trails("smoke").LeansAlong().Enter(Fly).Until(Arrived).Then(() => Go(WildFlight, --_left > 0 ? 1 : 3));
        On(WildFlight, 3, "fall_loop").Enter(() => { _goal = new(Room.Center.X, Room.Min.Y + Home, 0); Fly(); }).Until(Arrived).Then(4);
        On(WildFlight, 4, "fall_loop").Enter(Return).Until(() => Grounded).Then(() => { Go(WildFlight, 5); Land(); });
        On(WildFlight, 5, "landing").Enter(StopX).Then(Idle);

        On(BlastLine, "skill_01_start").Enter(() => { UpdateDirection(); Stop(); }).Then(1);
        On(BlastLine, 1, "skill_01_loop").Enter(Point).For(AimTime).Then(2);
        On(BlastLine, 2, "skill_01_loop").Enter(BlowUp).For(BlastTime).Then(() => Go(BlastLine, --_left > 0 ? 2 : 3));
        On(BlastLine, 3, "skill_01_end").Then(Idle);

        Dies(Die).Enter(() => { Return(); StayThere(); }).At(0.4f, Explode);
    }

    protected override Enum NextMove() => _last = _last switch
    {
        Away => SparkRain,
        SparkRain => Ambush,
        Ambush => _hasCut ? ToMiddle : ToWall,
        _ => Away,
    };

    /// <summary>Walls hold him again, and so does the ground.</summary>
    private void Return()
    {
        IsFlying = Motion.IgnoreGravity = IsInvincible = false;
        _warmth.BackToPool();
        if (Hp > 0 && Activate) Body(Touch);
    }

    /// <summary>Three hang in a row under the ceiling before they fall.</summary>
    private void Light()
    {
        Sound(_left == Sparks ? "candle_first" : "candle_spark");
        Vector3 place = new(Room.Center.X + (_left-- - 2) * Between, Room.Min.Y + High, 0), from = NowPos + Candle;
        if (Fire(Spark, from, place - from) is not LocateBullet spark) return;
        spark.LifeTime = Hangs;
        spark.SetEndPos(place);
        Warn(place, GroundBelow(place), LineTime);
    }

    protected override void Follow(LocateBullet shot) => shot.BackCallback = FallDown;

    private void FallDown(object? ended)
    {
        if (InGame && Hp > 0 && ended is BulletBase { Transform.Position: var at }) Fire(Drip, at, -Vector3.UnitY);
    }

    private Vector3 Place => Prey?.Transform.Position ?? TargetPos.vec3;

    private void Puff()
    {
        Effect("fxuse_candle_out", NowPos);
        Sound("candle_out");
    }

    /// <summary>At his back, and where a wall is too near, before him. Smoke is there first.</summary>
    private void BehindPrey()
    {
        Vector3 place = Place;
        int side = (int)(Prey?.direction ?? CharacterDirection.RIGHT);
        if (Inside(place.X - side * Beside) != place.X - side * Beside) side = -side;
        Vector3 there = new(place.X - side * Beside, Math.Clamp(place.Y, Room.Min.Y, Room.Min.Y + High), 0);
        Motion.IgnoreGravity = there.Y > Room.Min.Y + InAir;
        Controller.SetLogicPosition(new VInt3(there));
        UpdateDirection(side);
        Effect("fxuse_candle_mark", there);
    }

    private void Strike()
    {
        IsAway = false;
        _blade.HitCallback = _ => _hasCut = true;
        Effect("fxuse_karbo_cut", NowPos + Waist);
        Sound("karbo_cut");
    }

    /// <summary>He runs to the wall that is farther from his target, or as near to it as one sees him, or to the middle, and turns round.</summary>
    private void Runs(MainStatus status, Action then)
    {
        On(status, 1, "run_loop").Trails("smoke").Enter(() =>
        {
            float x = status == ToMiddle ? Room.Center.X : Inside(Quarry.X + (Quarry.X > Room.Center.X ? -Sight : Sight));
            if (x != NowPos.X) UpdateDirection(x > NowPos.X ? 1 : -1);
            MoveTo(NowPos with { X = x }, Speed);
            Sound("karbo_dash");
        }).Until(Arrived).Then(2);
        On(status, 2, "run_end").Enter(() => { StopX(); UpdateDirection(Place.X > NowPos.X ? 1 : -1); }).Then(then);
    }

    /// <summary>From where he floats, then from above the room, then from below it. No wall stops him, and nobody else does.</summary>
    private void Aim()
    {
        Stop();
        IsInvincible = IsFlying = true;
        if (_left < Flights)
        {
            bool above = _left == Flights - 1;
            Puff();
            Controller.SetLogicPosition(new VInt3(new Vector3(Room.Center.X + (above ? Aside : -Aside) * Side, Room.Min.Y + (above ? Top : -Outside), 0)));
        }
        Vector3 way = (Place - NowPos) with { Z = 0 };
        if (way == Vector3.Zero) way = Ahead;
        _goal = NowPos + Length * Vector3.Normalize(way);
        UpdateDirection(way.X < 0 ? -1 : 1);
        Warn(NowPos + Waist, _goal + Waist, LineTime);
    }

    private void Fly()
    {
        Body(Flight);
        MoveTo(_goal, Speed);
        Sound("karbo_dash");
    }

    /// <summary>Both guns point along the line.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame) Points(CheckActStatus((int)BlastLine, 1) || CheckActStatus((int)BlastLine, 2), NowPos + Waist + GunReach * _goal, _leftArm, _rightArm);
    }

    private void Point()
    {
        _left = Blasts;
        Vector3 way = (Place - NowPos) with { Z = 0 };
        _goal = way == Vector3.Zero ? Ahead : Vector3.Normalize(way);
        Warn(NowPos + Waist, NowPos + Waist + Blasts * Step * _goal, AimTime);
        Sound("candle_aim");
    }

    private void BlowUp()
    {
        Sound("candle_blast");
        Fire(Blast, NowPos + Waist + (Blasts - _left + 1) * Step * _goal, Vector3.UnitY);
    }

    /// <summary>From one blast to the next. From the middle of the room they reach its end.</summary>
    private float Step => Room.Width / 2 / (Blasts + Beyond);
}
