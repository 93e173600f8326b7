using static Varno.Content.Bosses.Kruk.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A corkscrew who opens everything: shoots the spirals of both hands, digs himself in here and comes out under somebody there,
/// and sends steel up that comes back along seven marked lines.
/// </summary>
public class Kruk : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Run = 3, Jump, Skill_01, Skill_02, Skill_03, Skill_04, Skill_05, NextAction, Die }

    private const int Touch = 0, Right = 1, Left = 2, Steel = 5, Ups = 6;
    private const float Near = 4, Reach = 12, LineTime = 1, Dusts = 0.15f, LastLook = 0.5f, Edge = 1, Slides = 0.25f, Deep = 1;
    /// <summary>Thousandths a second.</summary>
    private const int RunSpeed = 4000, JumpSpeed = 18_000, BurstSpeed = 24_000;
    private static readonly Vector3 Hand = new(1.7f, 0.9f, 0);
    /// <summary>Where steel comes along, as seen from the floor below his target. There is room beside the middle one, for whoever stays on the floor.</summary>
    private static readonly (Vector3 From, Vector3 To)[] Lines =
    [
        (new(-Reach, 5, 0), new(Reach, 5, 0)), (new(Reach, 2.6f, 0), new(-Reach, 2.6f, 0)), (new(-3, Reach, 0), new(-3, 0, 0)), (new(3, Reach, 0), new(3, 0, 0)),
        (new(-Reach, 10.5f, 0), new(Reach, -4, 0)), (new(-Reach, -4, 0), new(Reach, 10.5f, 0)), (new(0, Reach, 0), new(0, 0, 0)),
    ];

    private static readonly Weights<MainStatus> High = new((Skill_03, 1), (Skill_04, 1), (Skill_05, 1));

    [Part("R Drill")] private readonly Transform _right = null!;
    [Part("L Drill")] private readonly Transform _left = null!;

    private MainStatus _last;
    private float _runTime, _dusted, _rightComes, _leftComes;

    public Kruk() => BodySlot = Touch;

    protected override int Pause => _last == Idle ? EnemyData!.n_AI_TIMER : 0;

    protected override void OnSpawned()
    {
        _last = Idle;
        Reload();
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("kruk_ready");
        Rests(Idle).Enter(Reload);
        On(Run, "run_loop").Enter(Walk).Until(() => AtWall || Seconds > _runTime).Then(Idle);
        Lands(Jump, Move(Jump, "jump", "landing").Enter(() => Rise(3000)));
        Move(Skill_01, "skill_01", warns: () => Effect("fxuse_kruk_turns", _right)).Enter(() => Throw(Right, _right, Ahead)).At(0.35f, Reload);
        Move(Skill_02, "skill_02").Enter(() => Throw(Left, _left, Ahead)).At(0.7f, Reload);
        Hangs(Skill_03, "skill_06", () => Rise(0), falls: fall => fall.Enter(Reload)).At(0.5f, () => Throw(Left, _left, Toward(_left.Position with { Z = 0 })));
        Move(Skill_05, "skill_05", warns: () => Covers(true)).Times(Ups, 1, SendUp).Until(() => Played > Ups).Then(3);
        On(Skill_05, 3, "skill_05_loop").Enter(Reload).Enter(ComeBack).For(LineTime).Then(() => { Covers(false); Go(Skill_05, 2); });

        On(Skill_04, "dig_start").Enter(() => { StopX(); Covers(true); Sound("kruk_drill"); }).Then(1);
        On(Skill_04, 1, "dig_loop").Enter(() => { IsAway = true; _runTime = Dice.Range(1500, 2500) / 1000f; _dusted = 0; }).Each(Dig).Until(() => Seconds > _runTime).Then(3);
        On(Skill_04, 3, "dig_end").Enter(ComeOut).Until(() => Motion.Velocity.y <= 0).Then(4);
        Lands(Skill_04, On(Skill_04, 4, "fall_loop"));
        On(Skill_04, 2, "landing").Enter(StopX).Then(Idle);
        Dies(Die).Enter(() => { StayThere(); IsInvincible = false; }).At(0.4f, Explode);
    }

    /// <summary>What he does depends on what he did, and nothing that goes over their heads is for those who stand near.</summary>
    protected override Enum NextMove()
    {
        if (Target!.Transform.Position.Y > NowPos.Y + OnLedge) return _last = Vary(High);
        bool isNear = DistanceX(Target!) < Near;
        MainStatus next = _last switch
        {
            Run => AnyFrom(Jump, NextAction),
            Jump or Skill_04 => AnyFrom(Skill_01, Skill_04),
            _ => AnyFrom(Run, NextAction),
        };
        if (next == Skill_03 && isNear) next = _last == Idle || IsStale(Skill_01) ? Run : Skill_01;
        else if (next == Jump && _last is not (Idle or Run)) next = Run;
        return _last = next;
    }

    private void Walk()
    {
        _runTime = Dice.Range(500, 2000) / 1000f;
        UpdateDirection();
        Advance(RunSpeed);
    }

    private void Rise(int ahead)
    {
        Motion.Velocity = new(Side * ahead, JumpSpeed, 0);
        Sound("osk_leap");
    }

    /// <summary>While he digs in, and as long as steel is in the air, everything slides off his spirals.</summary>
    private void Covers(bool on) => (IsInvincible, AllowAutoAim) = (on, !on);

    /// <summary>New spirals slide out of his hands where they are missing.</summary>
    private void Reload()
    {
        if (!_right.SceneObject.IsOn) _rightComes = Slides;
        if (!_left.SceneObject.IsOn) _leftComes = Slides;
        _right.SceneObject.IsOn = _left.SceneObject.IsOn = true;
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        Slide(_right, ref _rightComes);
        Slide(_left, ref _leftComes);
    }

    private static void Slide(Transform drill, ref float left)
    {
        if (left <= 0) return;
        drill.LocalPosition += left / Slides * Deep * Vector3.UnitY;
        left -= GameTime.Delta;
    }

    private void Throw(int slot, Transform drill, Vector3 way)
    {
        Sound("kruk_shot");
        // What he throws along the floor flies at the height of heroes.
        Fire(slot, Grounded ? NowPos + Hand with { X = Side * Hand.X } : drill.Position with { Z = 0 }, way);
        drill.SceneObject.IsOn = false;
    }

    private void SendUp()
    {
        Sound("kruk_up");
        Fire(Steel, _right.Position with { Z = 0 }, Vector3.UnitY);
        _right.SceneObject.IsOn = false;
    }

    private void ComeBack()
    {
        var below = new Vector3(TargetPos.vec3.X, Room.Min.Y, 0);
        Sound("kruk_rain");
        foreach ((Vector3 from, Vector3 to) in Lines)
        {
            Warn(below + from, below + to, LineTime);
            if (Fire(Steel, below + from, to - from) is BasicBullet steel) steel.FreeDISTANCE = Vector3.Distance(from, to);
        }
    }

    /// <summary>Dust tells where he is. For the last half second he stays there.</summary>
    private void Dig()
    {
        if (Seconds < _runTime - LastLook && Target is { } prey && Exists(prey) && prey.Controller.Collisions.below)
            Controller.SetLogicPosition(new VInt3(new Vector3(Math.Clamp(prey.Transform.Position.X, Room.Min.X + Edge, Room.Max.X - Edge), Room.Min.Y, 0)));
        if (Seconds < _dusted) return;
        _dusted += Dusts;
        Effect("fxuse_kruk_dust", NowPos);
    }

    private void ComeOut()
    {
        IsAway = false;
        Motion.Velocity = new(0, BurstSpeed, 0);
        Effect("fxuse_kruk_burst", NowPos);
        Sound("kruk_burst");
        Shake(1);
    }
}
