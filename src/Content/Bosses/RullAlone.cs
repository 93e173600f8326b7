using static Varno.Content.Bosses.RullAlone.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A pastry wheel who rolls from wall to wall, jumps when somebody hits him, and every few seconds goes twice round the room: floor, wall, ceiling, wall.</summary>
public class RullAlone : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Run, Jump, Climbing, Die }

    private const int Round = 4;
    private const float Winds = 1, LineTime = 0.7f, Highest = 2.8f, Tall = 2.9f, Near = 0.1f, Low = 0.6f, DegreesAUnit = 60, Crash = 1;
    private const float LampFrom = 6, LampSpeed = 12, LightTime = 0.5f;
    private static readonly Vector3 LampAt = new(0.4f, 4, 0.6f);
    /// <summary>Thousandths a second.</summary>
    private const int RunSpeed = 12_000, ClimbSpeed = 25_000, JumpSpeed = 15_000;
    /// <summary>Seconds that he rolls on the floor before he climbs, and milliseconds that he waits before it.</summary>
    private const int RollTime = 5, WindsUp = 2000;

    [Part("Wheel")] private readonly Transform _wheel = null!;

    private int _leg;
    [Tick] private int _climbsAt;
    private float _turned;

    protected override int Pause => WindsUp;
    /// <summary>Whether he has rolled, or climbed, for long enough when his own time is over.</summary>
    protected virtual bool MayStop => true;
    /// <summary>He goes round the room at least so many times.</summary>
    protected virtual int Rounds => 2;
    protected virtual MainStatus AfterRolling => Climbing;
    protected virtual MainStatus AfterClimbing => Run;

    protected override void Statuses()
    {
        Enters(Debut);
        if (Transform.FindDeep("Lamp")?.SceneObject.Get<SentPart>() is { } lamp) Arrives(lamp);
        CallsCompany(15);
        Rests(Idle);
        On(Run, "run_loop").Enter(Aim).For(LineTime).Then(1);
        On(Run, 1, "run_loop").Hums("rull_roll_lp").Each(Roll).Until(() => Grounded && MayStop && GameLogicUpdateManager.GameFrame > _climbsAt).Then(() => Go(AfterRolling));
        On(Jump, "run_loop").Hums("rull_roll_lp").Enter(() => { Motion.Velocity.y = JumpSpeed; Sound("rull_jump"); }).Each(Roll).Until(() => Grounded && Seconds > Low).Then(Run, 1);

        On(Climbing, "run_loop").Enter(Wind).For(Winds).Then(1);
        On(Climbing, 1, "run_loop").Hums("rull_roll_lp").Enter(TakeLeg).Until(IsAtCorner).Then(() => { Shake(Crash); Go(Climbing, ++_leg >= Rounds * Round && _leg % Round == 0 && MayStop ? 2 : 1); });
        On(Climbing, 2, "run_loop").Hums("rull_roll_lp").Enter(() => Motion.IgnoreGravity = false).Each(Slow).For(Winds).Then(() => { RollOn(); Go(AfterClimbing, AfterClimbing == Run ? 1 : 0); });
        Dies(Die).Enter(() => Motion.IgnoreGravity = false).At(0.4f, Explode);
    }

    /// <summary>A lamp is let down, and in its light he is already rolling.</summary>
    private void Arrives(SentPart lamp)
    {
        ParticleSystem light = lamp.SceneObject.GetBelow<ParticleSystem>()!;
        EntersBy(Debut).For(0).Then(1);
        LampComes(Debut, 1, lamp, LampAt, LampFrom, LampSpeed).Enter(() => IsSeenHere = false).Then(4);
        On(Debut, 4, "run_loop").With(light).Enter(() => { IsSeenHere = true; Look?.Appear(null, LightTime); Sound("rull_wind"); }).For(LightTime).Then(2);
        On(Debut, 3, "debut").Enter(() => lamp.Return(LampSpeed)).Then(StartFight);
    }

    /// <summary>Where he goes along the ceiling: as high as one sees all of him.</summary>
    private float Top => Room.Min.Y + Math.Min(Highest, Arena.Sight - Tall);

    /// <summary>There is nothing to choose for a wheel.</summary>
    protected override Enum NextMove() => Run;

    protected override void Begin(int status)
    {
        if (status == (int)Run)
        {
            RollOn();
            UpdateDirection();
        }
        base.Begin(status);
    }

    private void RollOn() => _climbsAt = GameLogicUpdateManager.GameFrame + RollTime * GameLogicUpdateManager.TicksASecond;

    /// <summary>He turns on the spot before he sets off.</summary>
    private void Aim()
    {
        Motion.IgnoreGravity = false;
        StopX();
        Sound("rull_wind");
        Vector3 hub = NowPos with { Y = NowPos.Y + Low };
        Warn(hub, hub with { X = Side > 0 ? Room.Max.X : Room.Min.X }, LineTime);
    }

    /// <summary>Off every wall.</summary>
    private void Roll() => Bounce(RunSpeed);

    private void Bounce(int speed)
    {
        if (AtWall)
        {
            UpdateDirection(-Side);
            Sound("rull_bump");
        }
        Advance(speed);
    }

    private void Slow() => Bounce((int)float.Lerp(ClimbSpeed, RunSpeed, Math.Clamp(Seconds / Winds, 0, 1)));

    /// <summary>He turns on the spot. Lines show the way that he will take.</summary>
    private void Wind()
    {
        (_leg, Motion.IgnoreGravity) = (0, false);
        Stop();
        UpdateDirection();
        Sound("rull_wind");
        float top = Top, low = Room.Min.Y + Low;
        Vector3 ahead = new(Side > 0 ? Room.Max.X : Room.Min.X, low, 0), behind = new(Side > 0 ? Room.Min.X : Room.Max.X, low, 0);
        Warn(NowPos with { Y = low }, ahead, Winds);
        Warn(ahead, ahead with { Y = top }, Winds);
        Warn(behind with { Y = top }, behind, Winds);
    }

    /// <summary>Even legs lead along the floor and the ceiling, odd ones up and down.</summary>
    private void TakeLeg()
    {
        Motion.IgnoreGravity = true;
        if (_leg > 0 && _leg % 2 == 0) UpdateDirection(-Side);
        Motion.Velocity = (_leg % 4) switch { 1 => new(0, ClimbsUp(), 0), 3 => new(0, -ClimbSpeed, 0), _ => new(Side * ClimbSpeed, 0, 0) };
        Sound("rull_climb");
    }

    /// <summary>So fast that a tick ends at the top.</summary>
    private int ClimbsUp()
    {
        float way = (Top - NowPos.Y) * 1000 * GameLogicUpdateManager.TicksASecond;
        return (int)(way / MathF.Ceiling(way / ClimbSpeed));
    }

    private bool IsAtCorner() => (_leg % 4) switch
    {
        1 => Controller.Collisions.above || NowPos.Y > Top - Near,
        3 => Grounded,
        _ => AtWall,
    };

    /// <summary>Whoever hits him while he rolls makes him jump.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        int before = Hp + hit.Told, left = base.Hurt(hit);
        if (left > 0 && left < before && Is(Run) && Grounded && Motion.Velocity.x != 0) Decide(Jump);
        return left;
    }

    /// <summary>He turns as far as he rolls. On the spot he gets up to the speed that he will need.</summary>
    private float Turning =>
        Is(Idle) ? RunSpeed * MathF.Min(1, Seconds * 1000 / WindsUp)
        : Motion.Velocity.x != 0 || Is(Jump) || Is(Climbing) && _leg > 0 ? MathF.Max(Math.Abs(Motion.Velocity.x), Math.Abs(Motion.Velocity.y))
        : Is(Run) ? RunSpeed
        : Is(Climbing) ? float.Lerp(RunSpeed, ClimbSpeed, MathF.Min(1, Seconds / Winds))
        : 0;

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        _turned = (_turned + Turning / 1000 * DegreesAUnit * GameTime.Delta) % 360;
        _wheel.LocalEuler = new(_turned, 0, 0);
    }
}
