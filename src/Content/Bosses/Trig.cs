using static Varno.Content.Bosses.Trig.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Always late: runs past whoever is in his way and brakes, hops after him, throws four tools up that come down around him, or one straight at him.</summary>
public class Trig : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Run, DashJump, VerticalBullet, HorizontalBullet, SuperJump, Debut, Dead }

    protected const int Touch = 0, Rush = 1;
    private const int Hop = 2, Aimed = 3, Tool = 4;
    private const int RunSpeed = 11_500, Columns = 4, TicksUp = 20;
    private const float Above = 10, LineTime = 1.5f;
    private static readonly VInt3 HopSpeed = new(9000, 11_500, 0), HighJump = new(4000, 17_500, 0), LowJump = new(0, 10_000, 0);
    private static readonly Vector3 Shelf = new(0, 3.4f, 0);

    private int _untilRain;

    public Trig() => BodySlot = Touch;

    /// <summary>So far apart his tools come down: two before his target, one on it, one behind it.</summary>
    protected virtual float Apart => 3.25f;

    protected override bool HasCompany => AiState == AI_STATE.mob_003;
    /// <summary>Beside another Warden he thinks first.</summary>
    protected override int Pause => AiState == AI_STATE.mob_002 ? 1000 : 0;
    private bool IsAhead => !AtWall && (TargetPos.x - Controller.LogicPosition.x) * Side > 0;

    protected override void OnSpawned()
    {
        _untilRain = 0;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        CallsCompany(20);
        Rests(Idle).Enter(() => Body(Touch));
        Reaches([Run, DashJump], up: OnLedge);
        Move(Run, "run").Trails("iron").Enter(() => { Body(Rush); Advance(RunSpeed); Sound("trig_run"); }).Until(() => !IsAhead);
        Move(DashJump, "jump");
        Hops(1, "hop_left_loop", then: 3);
        Hops(3, "hop_right_loop", then: 1);
        Brakes(Run);
        Brakes(DashJump);
        Hangs(VerticalBullet, "skill_02", () => Leap(HighJump), falls: fall => fall.Enter(() => Advance(HighJump.x))).At(0.52f, ThrowUp);
        Hangs(HorizontalBullet, "skill_01", () => Leap(LowJump)).At(0.62f, ThrowAt);
        Dies(Dead).Enter(StayThere).At(0.21f, Explode);
    }

    /// <summary>On one leg, then on the other, until he is past his target.</summary>
    private void Hops(int phase, string clip, int then) => On(DashJump, phase, clip).Trails("iron").Enter(() => { Body(Hop); Leap(HopSpeed); }).Until(() => Grounded).Then(() =>
    {
        if (!IsAhead) Effect("fxuse_trig_hop", NowPos);
        Go(DashJump, IsAhead ? then : 2);
    });

    /// <summary>He slides as far as his feet carry him.</summary>
    private void Brakes(MainStatus status) => On(status, 2, "run_end").Enter(() => Sound("trig_brake")).Each(() => Motion.Velocity.x = (int)(MathF.Max(0, 1 - Played) * Side * RunSpeed)).Then(Idle);

    protected override Enum NextMove() => AnyFrom(Run, SuperJump);

    private void Leap(VInt3 speed)
    {
        Motion.Velocity = speed with { x = Side * speed.x };
        Effect("fxuse_trig_hop", NowPos);
        Sound("osk_leap");
    }

    /// <summary>What goes up comes down a second later.</summary>
    private void ThrowUp()
    {
        Fire(Tool, NowPos + Shelf, Vector3.UnitY);
        Effect("fxuse_trig_lid", NowPos + Shelf);
        Sound("trig_throw");
        _untilRain = TicksUp;
    }

    private void ThrowAt()
    {
        Fire(Aimed, NowPos + Shelf, TargetPos.vec3 + Vector3.UnitY - NowPos - Shelf);
        Sound("trig_throw");
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!Activate || Hp < 1 || _untilRain == 0 || --_untilRain > 0) return;
        Vector3 first = TargetPos.vec3 + new Vector3(-2 * Apart, Above, 0);
        for (int i = 0; i < Columns; i++) Drop(Tool, first with { X = first.X + i * Apart }, LineTime);
        Sound("trig_rain");
    }
}
