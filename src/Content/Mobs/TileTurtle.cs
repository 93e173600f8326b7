using static Varno.Content.Mobs.TileTurtle.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Walks up to a hero, curls up and rolls at him. Nothing hurts the ball, and it can't turn.</summary>
public class TileTurtle : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Walk, Roll, Land, Transform, TransformR }

    private const int WalkSpeed = 1750, RollSpeed = 3 * WalkSpeed;
    private const float RollDistance = 4, Rounds = 2.5f, Braking = 0.5f;

    public TileTurtle() => (AimPoint, FallDownSE) = (new(0, 0.5f, 0), ["EnemySE02", "em035_knot"]);

    /// <summary>How high one aims at it.</summary>
    [TemplateField] public float Waist { get => AimPoint.Y; set => AimPoint = new(0, value, 0); }

    protected override bool SeeksFarOff => true;

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(() => { StopX(); IsInvincible = false; }).Each(LookAround);
        On(Walk, "run_loop").Enter(() => IsInvincible = false).Each(Approach);
        On(TransformR, "curl").Enter(() => { StopX(); IsInvincible = false; }).Then(Start);
        On(Roll, "roll_loop").Each(RollOn);
        On(Roll, 1, "roll_loop").Each(() => Advance(RollSpeed)).Until(() => AtWall || LedgeAhead() || Played > Braking).Then(Land);
        On(Land, "landing").Enter(StopX).Ticks(1).Then(MainStatus.Transform);
        On(MainStatus.Transform, "uncurl").At(0.3f, () => IsInvincible = false).Then(Idle);
    }

    protected override void Begin(int status)
    {
        if (status != (int)Roll)
        {
            UpdateDirection(TargetSide);
            base.Begin(status);
        }
        else
        {
            // It may hear that it brakes before it has curled up.
            if (Is(TransformR)) Start();
            if (Is(Roll)) Go(Roll, 1);
        }
    }

    private void LookAround()
    {
        if (!Seek()) return;
        UpdateDirection();
        if (DistanceX(Target!) < RollDistance) Decide(TransformR);
        else if (GetsNearer(Target!, WalkSpeed)) Decide(Walk);
    }

    private void Approach()
    {
        bool hasWalked = Played > 1, getsOn = WalksUp(WalkSpeed);
        if (hasWalked && Target is not null) StopFor(TransformR);
        else if (!getsOn) StopFor(Idle);
    }

    private void Start()
    {
        PlaySE("EnemySE02", "em026_gondrevi");
        IsInvincible = true;
        Go(Roll);
    }

    /// <summary>Whoever gets behind it makes it brake, in the host's game for everybody: each sees the others a little late.</summary>
    private void RollOn()
    {
        Advance(RollSpeed);
        if (AtWall || LedgeAhead()) Go(Land);
        else if (Played >= Rounds) Go(Roll, 1);
        else if (Target is { } prey && Exists(prey) && (prey.Transform.Position.X - NowPos.X) * Side <= 0) Decide(Roll);
    }
}
