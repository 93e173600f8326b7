using static Varno.Battle.WallSide;

namespace Varno.Battle;

/// <summary>Where the surface lies that a foe clings to.</summary>
public enum WallSide { Up = 1, Down, Left, Right, None }

/// <summary>
/// A foe that clings to floor, ceiling or wall, whichever is nearest when it comes, and moves along it.
/// On walls it looks up (1) or down (-1), everywhere else to the right or to the left.
/// </summary>
public abstract class ClingingEnemy : PhasedEnemy
{
    /// <summary>Nobody sees the edges of a fight: they stop it, and give no hold.</summary>
    private static readonly LayerMask Holds = Layers.Mask("Block");

    private const float Reach = 3, Toe = 0.3f, Core = 0.8f, Skin = 0.03f;
    /// <summary>Thousandths a second that press it to walls and ceilings.</summary>
    private const int Grip = 1500;

    private static readonly Collider2D[] Touched = new Collider2D[1];

    private bool _isNew;

    protected WallSide Surface { get; private set; } = Down;
    protected internal override bool ClingsOn => true;
    private bool IsOnWall => Surface is Left or Right;
    private Vector2 Toward => Surface switch { Up => Vector2.UnitY, Left => -Vector2.UnitX, Right => Vector2.UnitX, _ => -Vector2.UnitY };
    private Vector2 Forward => IsOnWall ? new(0, Side) : new(Side, 0);

    protected override void OnSpawned()
    {
        Surface = Down;
        _isNew = Motion.IgnoreGravity = true;
    }

    /// <summary>Its first tick is for taking hold: the stage may still have shifted it after it came, and it hasn't looked around yet.</summary>
    public override void LogicUpdate()
    {
        if (_isNew && Activate) Cling();
        else base.LogicUpdate();
    }

    /// <summary>Takes hold of the nearest surface, the one above it first. Far from all it falls.</summary>
    private void Cling()
    {
        (_isNew, Surface) = (false, Down);
        Vector2 from = new(NowPos.X, NowPos.Y + Toe / 2), at = new(NowPos.X, NowPos.Y);
        BoxCollider2D box = Controller.Collider2D;
        float nearest = float.MaxValue;
        Look(Up, Vector2.UnitY, Holds);
        Look(Down, -Vector2.UnitY, Controller.collisionMask | Controller.collisionMaskThrough);
        Look(Left, -Vector2.UnitX, Holds);
        Look(Right, Vector2.UnitX, Holds);
        Motion.IgnoreGravity = Surface != Down;
        Controller.SetLogicPosition(new(new Vector3(at, 0)));
        Face(Side);

        void Look(WallSide side, Vector2 way, int solid)
        {
            if (Physics2D.Ray(from, way, Reach, solid, Transform) is not { Found: true } hit || hit.Distance >= nearest) return;
            (nearest, Surface) = (hit.Distance, side);
            // Its box touches the surface, wherever its feet were.
            Vector2 middle = from + way * hit.Distance - way * box.Size / 2;
            at = (way.X == 0 ? new Vector2(from.X, middle.Y) : new(middle.X, from.Y + box.Size.Y / 2)) - box.Offset;
        }
    }

    /// <summary>Falls down; from then on it is a foe of the floor.</summary>
    protected void LetGo() => TakeHold(Down);

    protected void TakeHold(WallSide surface)
    {
        (Surface, Motion.IgnoreGravity) = (surface, surface != Down);
        Face(Side);
    }

    /// <summary>Its feet are on the surface, whichever way that is.</summary>
    protected override void Face(int side)
    {
        base.Face(side);
        if (ModelTransform is not { } model) return;
        BoxCollider2D box = Controller.Collider2D;
        model.LocalPosition = new(box.Offset + Toward * box.Size / 2, 0);
        float roll = Surface switch { Up => MathF.PI, Left => -MathF.PI / 2, Right => MathF.PI / 2, _ => 0 };
        // Head down, ahead is the other way.
        if (Surface is Up or Left) model.LocalEuler = -model.LocalEuler;
        model.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, roll) * model.LocalRotation;
    }

    protected override void UpdateDirection(int force = 0)
    {
        if (force == 0 && IsOnWall && Target is { } prey && Exists(prey)) force = prey.Transform.Position.Y > NowPos.Y ? 1 : -1;
        base.UpdateDirection(force);
    }

    /// <summary>The wall before it can be climbed.</summary>
    protected bool HasHold => Physics2D.Ray(new(AimPosition.X, AimPosition.Y), new(Side, 0), Reach, Holds, Transform) is { Found: true } wall && wall.Distance < Controller.Collider2D.Size.X;

    /// <summary>Ahead along its surface, at so many thousandths a second.</summary>
    protected void Creep(int speed)
    {
        int way = Side * speed;
        Motion.Velocity = Surface switch
        {
            Up => new(way, Grip, 0),
            Left => new(-Grip, way, 0),
            Right => new(Grip, way, 0),
            _ => Motion.Velocity with { x = way },
        };
    }

    /// <summary>Whether its surface goes on at that speed, and nothing stands on it.</summary>
    protected bool GoesOn(int speed)
    {
        if (Surface == Down) return GetsOn(speed);
        Bounds box = Controller.GetNewNowBounds();
        float reach = Vector2.Dot(new(box.Size.X, box.Size.Y), Vector2.Abs(Forward)) / 2 + speed * 0.001f * GameLogicUpdateManager.m_fFrameLen + Skin;
        return !EndsAhead(speed) && !Physics2D.Ray(new(box.Center.X, box.Center.Y), Forward, reach, Controller.collisionMask, Transform).Found;
    }

    protected override bool IsAt(VarnoCharacter who, int speed) =>
        IsOnWall ? MathF.Abs(who.Transform.Position.Y - NowPos.Y) * 1000 <= speed * GameLogicUpdateManager.m_fFrameLen : base.IsAt(who, speed);

    /// <summary>Something stands in its way.</summary>
    protected bool IsBlocked => !IsOnWall ? AtWall : Side > 0 ? Controller.Collisions.above : Controller.Collisions.below;

    /// <summary>Whether the next step would lead over the end of its surface. Only on floors may it go on; anywhere else it would fall upward or sideways.</summary>
    protected bool EndsAhead(int speed)
    {
        if (Surface == Down && !DisableMoveFall) return false;
        Bounds box = Controller.GetNewNowBounds();
        Vector2 half = new(box.Size.X / 2, box.Size.Y / 2), middle = new(box.Center.X, box.Center.Y);
        Vector2 corner = middle + (Forward + Toward) * half + Forward * (speed * 0.001f * GameLogicUpdateManager.m_fFrameLen);
        return !Physics2D.Ray(corner, Toward, Toe, Controller.collisionMask | (Surface == Down ? Controller.collisionMaskThrough : 0), Transform).Found;
    }

    protected bool TouchesHero()
    {
        Bounds box = Controller.GetNewNowBounds();
        return Physics2D.OverlapBox(new(box.Center.X, box.Center.Y), new Vector2(box.Size.X, box.Size.Y) * Core, 0, Layers.Mask("Player"), Touched) > 0;
    }
}
