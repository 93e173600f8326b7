using static Varno.Content.Mobs.JarHopper.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Runs at a hero, leaps when he is near, and bites when he is right there.</summary>
public class JarHopper : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Run = 2, JumpStart, JumpLoop, Land, Slash }

    private const int RunSpeed = 10000, JumpSpeed = 10000, Slowing = 12;
    private const float BiteX = 1.7f, LeapX = 3, Height = 2, Earshot = 12, Step = 1.2f;
    private const string Call = "em010_call";

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Bite")] private readonly CollideBullet _mouth = null!;

    private bool _isSilent;
    [Tick] private int _wakes, _landed;
    private int _speed;

    public JarHopper() => AimPoint = new(0, 0.5f, 0);

    private static int Frame => GameLogicUpdateManager.GameFrame;

    protected override void OnSpawned()
    {
        (_isSilent, _wakes) = (false, Frame + (int)(EnemyData!.n_AI_TIMER / GameLogicUpdateManager.m_fFrameLenMS));
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(() => { StopX(); _mouth.BackToPool(); Arm(_body, 0); }).Each(Hunt);
        On(Run, "run_loop").Enter(() => Advance(RunSpeed)).Each(Chase);
        On(JumpStart, "jump_start").Sounds("hopper_leap").Enter(() => { Advance(RunSpeed); Arm(_body, 1); }).Each(() => FallsIn()).At(0.43f, Leap).Then(JumpLoop);
        On(JumpLoop, "jump_loop").Until(() => Motion.Velocity.y <= 0 && Controller.BelowInBypassRange.Found).Then(Land);
        On(Land, "landing").Enter(() => (_landed, _speed) = (Frame, Motion.Velocity.x)).Each(SlowDown).Until(() => Played > 1 && Motion.Velocity.x == 0).Then(Idle);
        On(Slash, "skill_02").Sounds("hopper_bite").Enter(StopX).At(0.28f, Bite).Then(Idle);
    }

    /// <summary>It is heard before it is seen, once.</summary>
    private void CallOut()
    {
        if (_isSilent) return;
        bool seen = VarnoBattleUtility.IsInsideScreen(NowPos);
        if (!seen && (StageUpdate.GetMainPlayerTrans() is not { } hero || Vector3.Distance(hero.Position, NowPos) >= Earshot)) return;
        _isSilent = true;
        if (!seen) PlaySE("EnemySE", Call, ForceTrigger: true);
    }

    private bool IsNear(float x)
    {
        Vector3 way = Vector3.Abs(Target!.Transform.Position - NowPos);
        return way.X < x && way.Y < Height;
    }

    private void Hunt()
    {
        CallOut();
        if (Frame < _wakes || !Seek()) return;
        UpdateDirection();
        if (Grounded && IsNear(BiteX)) Decide(Slash);
        else if (IsNear(LeapX) || GetsNearer(Target!, RunSpeed)) Decide(Run);
        else if (Grounded && IsAtStep) Decide(JumpStart);
    }

    /// <summary>What stops it is so low that it gets over it.</summary>
    private bool IsAtStep => Motion.MeetsWall(Side * RunSpeed) && !Physics2D.Ray(new(NowPos.X, NowPos.Y + Step), new(Side, 0), LeapX / 2, Controller.collisionMask).Found;

    /// <summary>Whoever has got behind it makes it brake, unless he is near enough to leap at.</summary>
    private void Chase()
    {
        CallOut();
        if (FallsIn()) return;
        if (!Seek()) Decide(Land);
        else if (IsNear(LeapX)) StopFor(JumpStart);
        else if (AtWall || Motion.Velocity.x == 0 || (Target!.Transform.Position.X - NowPos.X) * Side < 0) Decide(Land);
    }

    /// <summary>Whoever doesn't avoid holes goes down where the street ends: it is so fast that it would be over a narrow one before it fell.</summary>
    private bool FallsIn()
    {
        if (Motion.AvoidsPits || Grounded) return false;
        if (Motion.IsOverPit) StopX();
        return Motion.Velocity.x == 0;
    }

    private void Leap()
    {
        if (!FallsIn()) Motion.Velocity.y = JumpSpeed;
    }

    /// <summary>It may hear of its next attack before its last one is over.</summary>
    protected override void Begin(int status)
    {
        if (status is (int)Run or (int)Slash && !Is(Idle)) Go(Idle);
        base.Begin(status);
    }

    private void SlowDown() => Motion.Velocity.x = Math.Max(0, Slowing - (Frame - _landed)) * _speed / Slowing;

    private void Bite()
    {
        _mouth.Transform.LocalPosition = Ahead * MathF.Abs(_mouth.Transform.LocalPosition.X);
        Arm(_mouth, 1);
    }
}
