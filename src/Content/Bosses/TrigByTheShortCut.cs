namespace Varno.Content.Bosses;

/// <summary>Trig knows a quicker way: over floor, walls and ceiling, and each time straight at whoever is in it.</summary>
public sealed class TrigByTheShortCut : Trig
{
    private const MainStatus ShortCut = MainStatus.SuperJump;
    private const int Rounds = 3, Rushes = 4, Speed = 12;
    private const float LineTime = 0.4f, Breath = 0.6f, Highest = 8, OnFloor = 0.1f;
    private static readonly Vector3 Waist = new(0, 1.7f, 0);

    private int _rushes;

    protected override float Apart => 4;

    protected override void Statuses()
    {
        base.Statuses();
        Omits(MainStatus.Run, MainStatus.DashJump);
        On(ShortCut, "run_start").Enter(() => { UpdateDirection(); _rushes = 0; Stop(); Motion.IgnoreGravity = true; Body(Rush); Sound("trig_fold"); }).Then(5);
        On(ShortCut, 1, "run_loop").Trails("iron").LeansAlong().Enter(Aim).Each(Rebound).Until(static () => false);
        AimsAnew(ShortCut, 5, 1, "run_loop").Enter(Stop);
        On(ShortCut, 3, "idle_loop").Enter(Stop).For(Breath).Then(() => Go(ShortCut, _rushes < Rounds * Rushes ? 5 : 4));
        Lands(ShortCut, On(ShortCut, 4, "fall_loop").Enter(() => { Stop(); Motion.IgnoreGravity = false; }));
        On(ShortCut, 2, "landing").Enter(StopX).Then(MainStatus.Idle);
    }

    protected override Enum NextMove() => AnyFrom(MainStatus.VerticalBullet, ShortCut + 1);

    private void Aim()
    {
        _rushes++;
        UpdateDirection();
        Vector3 from = NowPos + Waist, way = (Quarry + Vector3.UnitY - from) with { Z = 0 };
        // Along the floor he runs; only from above he meets it. Without weight he doesn't feel it.
        if (NowPos.Y - GroundBelow(from, ledges: true).Y < OnFloor) way.Y = MathF.Max(0, way.Y);
        // Whoever stands inside him shows him no way.
        way = way.Length() > 0.1f ? Vector3.Normalize(way) : Ahead;
        Motion.Velocity = new VInt3(way * Speed);
        Hit2D wall = Physics2D.Ray(new(from.X, from.Y), new(way.X, way.Y), Room.Width, Controller.collisionMask);
        Warn(from, from + way * (wall.Found ? wall.Distance : Room.Width), LineTime);
        Sound("trig_run");
    }

    /// <summary>From the ceiling he bounces, and from the sky where there is none; wherever else he arrives, he looks for the next way.</summary>
    private void Rebound()
    {
        VInt3 speed = Motion.Velocity;
        if (speed.y > 0 && (Controller.Collisions.above || NowPos.Y > Room.Min.Y + Highest))
        {
            Motion.Velocity = speed with { y = -speed.y };
            Sound("trig_run");
            Shake(0.5f);
        }
        else if (AtWall || speed.y < 0 && Grounded)
        {
            Shake(0.5f);
            Go(ShortCut, _rushes % Rushes > 0 ? 5 : 3);
        }
    }
}
