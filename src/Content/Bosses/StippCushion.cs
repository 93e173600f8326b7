using static Varno.Content.Bosses.StippCushion.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>One of Stipp's pin cushions. It goes to and fro on its rail and carries whoever sits on it. At its sides it has pins.</summary>
public abstract class StippCushion : PhasedEnemy
{
    public enum MainStatus { Idle, Move, MoveBack, Skill }

    private const int Pins = 0, Soft = 14;
    protected const int Shot = 1;

    [Part("CollideBullet")] private readonly CollideBullet _left = null!;
    [Part("RightPins")] private readonly CollideBullet _right = null!;

    private Vector3 _from, _to;
    private int _speed;
    [Tick] private int _sharpAt;

    protected override void OnSpawned()
    {
        (AllowAutoAim, bDeadShock, Motion.IgnoreGravity) = (false, false, true);
        _sharpAt = GameLogicUpdateManager.GameFrame + Soft;
        Go(Idle);
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!InGame || GameLogicUpdateManager.GameFrame != _sharpAt) return;
        Arm(_left, Pins);
        Arm(_right, Pins);
    }

    /// <summary>Its rail, and its pace in thousandths of a unit a second.</summary>
    public void StartMove(Vector3 from, Vector3 to, int speed)
    {
        (_from, _to, _speed) = (from, to, speed);
        Go(Move);
    }

    protected override void Statuses()
    {
        On(Idle).Enter(Stop);
        On(Move).Enter(() => MoveTo(_to, _speed)).Until(Arrived).Then(MoveBack);
        On(MoveBack).Enter(() => MoveTo(_from, _speed)).Until(Arrived).Then(Move);
        Acts();
    }

    /// <summary>What it can besides: its skill, which leads back to its rail.</summary>
    protected abstract void Acts();
}
