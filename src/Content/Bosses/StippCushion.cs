using static Varno.Content.Bosses.StippCushion.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>One of Stipp's pin cushions. It goes to and fro on its rail, carries whoever sits on it, and pushes whoever is in its way; between it and a wall that hurts. At its sides it has pins; if it goes only one way, then ahead.</summary>
public abstract class StippCushion : PhasedEnemy
{
    public enum MainStatus { Idle, Move, MoveBack, Skill }

    private const int Pins = 0, Soft = 14;
    protected const int Shot = 1;

    [Part("CollideBullet")] private readonly CollideBullet _left = null!;
    [Part("RightPins")] private readonly CollideBullet _right = null!;
    [Part("BlockCollider")] private readonly SolidPart _seat = null!;
    [Part("Front")] private readonly Transform _front = null!;
    [Part("Back")] private readonly Transform _back = null!;

    private Vector3 _from, _to;
    private int _speed;
    private bool _returns = true;

    /// <summary>This time it does what it can besides.</summary>
    internal bool Works { get; set; }
    [Tick] private int _sharpAt;

    protected override void OnSpawned()
    {
        (AllowAutoAim, bDeadShock, Motion.IgnoreGravity) = (false, false, true);
        _sharpAt = GameLogicUpdateManager.GameFrame + Soft;
        _seat.Crush = EnemyWeapons[^1].BulletData!.n_ID;
        _seat.SceneObject.IsOn = false;
        Go(Idle);
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!InGame || GameLogicUpdateManager.GameFrame != _sharpAt) return;
        _seat.SceneObject.IsOn = true;
        if (HasPins(-1)) Arm(_left, Pins);
        if (HasPins(1)) Arm(_right, Pins);
    }

    private bool HasPins(int side) => _returns || (_to.X - _from.X) * side > 0;

    /// <summary>Only pins that hurt are there.</summary>
    protected override void Face(int side)
    {
        base.Face(side);
        (_front.SceneObject.IsOn, _back.SceneObject.IsOn) = (HasPins(side), HasPins(-side));
    }

    /// <summary>Its rail, its pace in thousandths of a unit a second, and whether it goes to and fro.</summary>
    public void StartMove(Vector3 from, Vector3 to, int speed, bool returns)
    {
        (_from, _to, _speed, _returns) = (from, to, speed, returns);
        Face(Side);
        Go(Move);
    }

    protected override void Statuses()
    {
        On(Idle).Enter(Stop);
        On(Move).Enter(() => MoveTo(_to, _speed)).Until(Arrived).Then(() => Go(_returns ? MoveBack : Idle));
        On(MoveBack).Enter(() => MoveTo(_from, _speed)).Until(Arrived).Then(Move);
        Acts();
    }

    /// <summary>What it can besides: its skill, which leads back to its rail.</summary>
    protected abstract void Acts();
}
