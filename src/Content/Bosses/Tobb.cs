using static Varno.Content.Bosses.Tobb.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A letter box who reads the mail: hops and spits three letters down, sends express post by hand, lets an angry parcel out, and drops on whoever looks down on him.</summary>
public sealed class Tobb : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die }

    private const int Touch = 0, Letter = 1, Express = 2, Parcel = 3, Drops = 4, Posts = 3;
    private const float HopsAhead = 2, ShootAngle = 32, LineTime = 0.6f, TooHigh = 2.5f, Aside = 4;
    /// <summary>Thousandths a second.</summary>
    private const int HopSpeed = 16_000, LeapSpeed = 22_000;
    private static readonly Vector3 Door = new(0.7f, 1.6f, 0), Hand = new(1.9f, 0.8f, 0);

    [Part("L Arm")] private readonly Transform _left = null!;
    [Part("R Arm")] private readonly Transform _right = null!;

    private readonly Deck<MainStatus> _moves = new(Skill0, Skill1, Skill2, Skill3, Skill4);
    private int _posts;
    private float _spot;

    public Tobb() => BodySlot = Touch;

    protected override int Pause => _posts > 0 ? 0 : EnemyData!.n_AI_TIMER;

    protected override void OnSpawned()
    {
        _moves.Shuffle();
        _posts = 0;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("tobb_ready");
        Rests(Idle);
        Reaches([Skill1, Skill2], far: EnemyWeapons[Express].BulletData!.f_DISTANCE, up: OnLedge);
        Hangs(Skill0, "skill_03_loop", () => { Lifts(); LeapOver(NowPos.X + Side * HopsAhead, HopSpeed); }).Enter(Rattle).At(0.4f, Spread);
        // One hand and the other.
        Move(Skill1, "jab").At(0.35f, Post);
        Move(Skill2, "left_jab").At(0.35f, Post);
        Move(Skill3, "skill_03", warns: Rattle).At(0.4f, Deliver);
        Hangs(Skill4, "jump_loop", Leap, falls: fall => fall.Enter(() => { Body(Drops); FallTo(_spot); })).Enter(() => Warn(NowPos, new(_spot, Room.Min.Y, 0), LineTime)).For(LineTime);
        On(Skill4, 2, "landing").Enter(() => { StopX(); Body(Touch); }).Then(Idle);
        Dies(Die).Enter(StayThere).At(0.4f, Explode);
    }

    /// <summary>Express post comes in threes.</summary>
    protected override Enum NextMove()
    {
        if (_posts > 0)
        {
            _posts--;
            return AnyFrom(Skill1, Skill3);
        }
        // Whoever only jumps must jump high.
        if (Target!.Transform.Position.Y > NowPos.Y + (Target.Motion.Stands ? OnLedge : TooHigh) && !IsStale(Skill4)) return Skill4;
        MainStatus next = Vary(_moves.Draw);
        if (next is Skill1 or Skill2) _posts = Posts - 1;
        return next;
    }

    /// <summary>To where somebody stood when he left the ground.</summary>
    private void Leap()
    {
        _spot = Inside(Target is { } prey && Exists(prey) ? prey.Transform.Position.X : TargetPos.vec3.X);
        LeapOver(_spot - Math.Clamp((_spot - NowPos.X) / 2, -Aside, Aside), LeapSpeed);
        Lifts();
    }

    /// <summary>Air mail: a blast out of his foot takes him up.</summary>
    private void Lifts()
    {
        Effect("fxuse_tobb_jet", NowPos);
        Sound("tobb_hop");
    }

    /// <summary>Something in him wants out.</summary>
    private void Rattle() => Effect("fxuse_tobb_rattle", At(Door));

    private void Spread()
    {
        Sound("tobb_spit");
        for (int i = -1; i <= 1; i++)
        {
            float angle = i * ShootAngle * MathF.PI / 180;
            Fire(Letter, At(Door), new(SteadyMath.Sin(angle), -SteadyMath.Cos(angle), 0));
        }
    }

    /// <summary>The hand is where he lets go of the letter.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame) Points(CheckActStatus((int)Skill1, 1) || CheckActStatus((int)Skill2, 1), At(Hand), Is(Skill1) ? _right : _left);
    }

    private void Post()
    {
        Sound("tobb_post");
        Fire(Express, At(Hand), Ahead);
    }

    private void Deliver()
    {
        Sound("tobb_parcel");
        Summon(Parcel, At(Door with { Y = 0.3f }));
    }
}
