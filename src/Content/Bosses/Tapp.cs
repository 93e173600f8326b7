using static Varno.Content.Bosses.Tapp.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Goes with the wall. On the ground he leaps, or hangs above everybody and lets pins fall. On the wall nobody sees him but for a petal,
/// until his tongue comes out, or his tail; nor does anybody when he has let go of it, until he has hung above everybody or licked or shot again.
/// </summary>
public class Tapp : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Dead, Jump = 4, JumpToWall, Spike = 7, WallIdle, WallTongue, WallMoveTop, WallTailBeam, WallToFall, MoveToPos }

    private const int Touch = 0, Tongue = 1, Beam = 2, Beams = 3, OnTheWay = 2, Rise = 17_000, Slowest = 1000;
    private const float Fade = 0.25f, Ceiling = 7, Corner = 2.6f, Edge = 1.5f, Before = 2.7f, Lick = 2.2f, LineTime = 0.8f, CurlTime = 0.52f, WayTime = 3;
    protected const int Pin = 3;
    protected const float InSight = 6;
    /// <summary>Thousandths of a unit a second.</summary>
    protected const int MoveSpeed = 8000;
    private const int JumpSpeed = 20_000;
    private static readonly Vector3 Tail = new(-1.5f, 2.3f, 0);
    private readonly Deck<MainStatus> _onGround = new(Jump, JumpToWall, JumpToWall, Spike), _onWall = new(WallTongue, WallMoveTop, WallToFall);

    [Part("TongueCollider")] private readonly CollideBullet _tongue = null!;
    [Part("Pattern")] private readonly FlowerCover _pattern = null!;

    private int _beams;
    private bool _hasLicked;
    private Vector3 _mark;

    public Tapp() => BodySlot = Touch;

    protected override int Pause => 700;
    /// <summary>Whoever is so near under his wall is licked first, twice at most.</summary>
    protected virtual float TongueReach => 5;
    /// <summary>Whether everybody whom he has called is done.</summary>
    protected virtual bool IsAlone => true;

    protected override void OnSpawned()
    {
        _onGround.Shuffle();
        _onWall.Shuffle();
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Rests(Idle);
        Lands(Jump, Move(Jump, "jump", "landing").Enter(() => { LeapTo(Quarry.X, Rise); PushOff(); }));
        Hangs(Spike, "skill_04_loop", Leap, Ceiling, fall => fall.Enter(() => Hides(false)), isSeen: false).Enter(() => { Sound("tapp_cling"); Hides(true); Called(Spike); }).Empties(Pin, LetPinFall).Until(PinsAreOver);

        Move(JumpToWall, "jump").Enter(() => { Leap(); Advance(MoveSpeed); }).Until(() => NowPos.Y > Room.Min.Y + Corner || Motion.Velocity.y <= 0).Then(() => { Sound("tapp_cling"); Go(WallIdle); });
        Rests(WallIdle, 0, "idle_loop").Enter(Cling);
        Licking();
        Tailing();
        On(WallToFall, "fall_loop").Enter(() => Motion.IgnoreGravity = false).Until(() => Grounded).Then(1);
        On(WallToFall, 1, "landing").Enter(() => { StopX(); Land(); }).Then(Idle);
        Dies(Dead).Enter(StayThere).At(0.4f, Explode);
    }

    /// <summary>However he falls, everybody sees it.</summary>
    public override void DeadBehavior(HurtPassParam hit)
    {
        Hides(false);
        base.DeadBehavior(hit);
    }

    /// <summary>Whoever comes back sees the petal, too.</summary>
    protected override void Recognise()
    {
        base.Recognise();
        _pattern.Stays(IsAway);
    }

    protected override Enum NextMove() =>
        !Is(WallIdle) ? _onGround.Draw() : ToQuarry < TongueReach && !IsStale(WallTongue) ? WallTongue : Vary(_onWall.Draw);

    /// <summary>A move begins in which others may join him.</summary>
    protected virtual void Called(MainStatus move) { }

    protected virtual void Hides(bool hides)
    {
        if (IsAway == hides) return;
        IsAway = hides;
        _pattern.ActiveEffect(Look, hides, Fade);
        Sound(hides ? "tapp_hide" : "tapp_show");
    }

    private void Leap()
    {
        Motion.Velocity = new(0, JumpSpeed, 0);
        PushOff();
    }

    private void PushOff()
    {
        Sound("osk_leap");
        if (!IsAway) Effect("fxuse_tapp_leap", NowPos);
    }

    private void Cling()
    {
        Motion.IgnoreGravity = true;
        Hides(true);
    }

    /// <summary>The first one where somebody stands, the others anywhere.</summary>
    protected void LetPinFall()
    {
        Sound("tapp_pin");
        WeaponStruct pins = EnemyWeapons[Pin];
        float x = pins.MagazineRemain >= pins.BulletData!.n_MAGAZINE ? Inside(Quarry.X) : Room.Min.X + 1 + (Room.Width - 2) * Dice.Range(0, 100) / 100f;
        Drop(Pin, new(x, Room.Min.Y + Ceiling + 1, 0), LineTime);
    }

    /// <summary>As long as others are busy he lets more fall.</summary>
    protected bool PinsAreOver()
    {
        if (!IsEmpty(Pin)) return false;
        bool isOver = IsAlone && !IsJoined();
        if (!isOver) FillMagazine(Pin);
        return isOver;
    }

    /// <summary>Somebody comes to go on with him.</summary>
    protected virtual bool IsJoined() => false;

    // On the wall.

    /// <summary>He comes near without being seen, and is seen before he licks.</summary>
    private void Licking()
    {
        On(WallTongue, "run_loop").Enter(() => { _hasLicked = false; Called(WallTongue); Go(WallTongue, 4); });
        On(WallTongue, 4, "run_loop").Enter(() => { Hides(true); ComeNear(); }).Until(Arrived).Then(1);
        On(WallTongue, 1, "tongue_start").Enter(() => { UpdateDirection(); Hides(false); }).Then(2);
        On(WallTongue, 2, "tongue_loop").Enter(() => { _tongue.Transform.LocalPosition = new(Side * Lick, 0, 0); Sound("tapp_tongue"); }).Strikes(Tongue, _tongue).Then(3);
        On(WallTongue, 3, "tongue_end").Then(() =>
        {
            // As long as others are busy he licks once more.
            if (IsAlone || _hasLicked) Go(WallIdle);
            else Go(WallTongue, 4);
            _hasLicked = true;
        });
    }

    /// <summary>To where his target was when he set out.</summary>
    private void ComeNear()
    {
        UpdateDirection();
        MoveTo(new(Inside(Quarry.X - Side * Before), MathF.Max(Room.Min.Y, Quarry.Y) + 0.4f, 0), MoveSpeed);
    }

    private void Tailing()
    {
        On(WallMoveTop, "run_loop").Enter(() =>
        {
            _beams = 0;
            Called(WallMoveTop);
            MoveTo(TailPlace, MoveSpeed);
        }).Until(Arrived).Then(() => Go(WallTailBeam, IsAlone ? 0 : 3));
        Shoots(0, Beams, 2);
        On(WallTailBeam, 2, "tail_end").Then(() => { if (IsAlone) Go(WallIdle); else Go(WallTailBeam, 3); });
        // As long as others are busy he goes from corner to corner, and shoots on his way.
        On(WallTailBeam, 3).Enter(() =>
        {
            _beams = 0;
            MoveTo(OtherCorner, Math.Max(Slowest, (int)(MathF.Abs(OtherCorner.X - NowPos.X) * 1000 / WayTime)));
        }).Then(4);
        Shoots(4, OnTheWay, 6);
        On(WallTailBeam, 6, "run_loop").Enter(() => Hides(true)).Until(Arrived).Then(2);
    }

    private void Shoots(int phase, int beams, int then)
    {
        On(WallTailBeam, phase, "tail_start").Enter(AimTail).Then(phase + 1);
        On(WallTailBeam, phase + 1, "tail_loop").At(0.3f, () => { Sound("tapp_tail"); Fire(Beam, TailTip, _mark - TailTip); }).Then(() => Go(WallTailBeam, ++_beams < beams ? phase : then));
    }

    /// <summary>The upper corner that is farther from his target.</summary>
    protected virtual Vector3 TailPlace => new(Inside(Quarry.X + (Quarry.X > Room.Center.X ? -InSight : InSight), Edge), Room.Min.Y + Corner, 0);
    protected Vector3 OtherCorner => NowPos with { X = Inside(2 * Quarry.X - NowPos.X, Edge) };
    private Vector3 TailTip => At(Tail);

    /// <summary>Where his target was when he set out for the corner.</summary>
    protected virtual Vector3 Mark => TargetPos.vec3 + Vector3.UnitY;

    /// <summary>He turns his back on people, since that is where his tail is. So he doesn't see them go, and shoots at the same place each time.</summary>
    private void AimTail()
    {
        if (_beams == 0) _mark = Mark;
        UpdateDirection(_mark.X > NowPos.X ? -1 : 1);
        Hides(false);
        // On his way he will be farther on by then.
        Vector3 from = TailTip + Motion.Velocity.vec3.X * CurlTime * Vector3.UnitX;
        Warn(from, from + (_mark - from) * 1.5f, LineTime);
        Sound("tapp_curl");
    }
}
