namespace Varno.Content.Bosses;

/// <summary>A glove or another part of a boss that flies on its own: where he sends it, and home again. Nothing hurts it, and it goes with him.</summary>
public abstract class SentFoe : PhasedEnemy
{
    private const int Touch = 0, Patience = 3000;
    private const float There = 1.2f, Beyond = 3;
    /// <summary>Thousandths of a unit a second.</summary>
    protected const int MoveSpeed = 11_000;
    private const int BackSpeed = 12_000;

    [Part("CollideBullet")] private readonly CollideBullet _box = null!;

    private EnemyControllerBase? _owner;

    /// <summary>Whose hand it was, and to whom it returns.</summary>
    public void Belongs(EnemyControllerBase owner) => _owner = owner;

    protected override bool IsThrown => true;

    protected override void OnSpawned()
    {
        (AllowAutoAim, bDeadShock, Motion.IgnoreGravity) = (false, false, true);
        Arm(_box, Touch);
    }

    /// <summary>Whatever flies through the floor comes home.</summary>
    public override bool IsImmunityDeadArea() => true;

    protected CollideBullet Box => _box;

    /// <summary>It shows where it will go: a little farther than its target, or to the ground.</summary>
    protected Vector3 AimAt(Vector3 goal, float seconds)
    {
        Stop();
        Vector3 way = (goal - NowPos) with { Z = 0 };
        UpdateDirection(way.X < 0 ? -1 : 1);
        if (way.LengthSquared() > 0) way += Vector3.Normalize(way) * Beyond;
        if (Physics2D.Ray(new(NowPos.X, NowPos.Y), new(way.X, way.Y), way.Length(), Layers.Mask("Block")) is { Found: true } ground) way = new Vector3(ground.Point, 0) - NowPos with { Z = 0 };
        Warn(NowPos, NowPos + way, seconds);
        return NowPos + way;
    }

    protected bool Touches => Controller.Collisions is var wall && (wall.below || wall.above || wall.left || wall.right);

    /// <summary>One tick of its way home. True when it is there, or has looked for it long enough.</summary>
    protected bool ComesHome()
    {
        Vector3 way = _owner is null ? default : (_owner.Controller.LogicPosition.vec3 + _owner.AimPoint - NowPos) with { Z = 0 };
        if (way.Length() < There || AiTimer.GetMillisecond() > Patience) return true;
        Motion.Velocity = new VInt3(Vector3.Normalize(way) * (BackSpeed * 0.001f));
        return false;
    }

    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);
}
