using static Varno.Battle.WallSide;

namespace Varno.Battle;

/// <summary>Where the surface lies on which a foe is.</summary>
public enum WallSide { Up = 1, Down, Left, Right, None }

/// <summary>Most stand on floors. Some cling to whatever is near, and a stage may put anybody on a ceiling or a wall, where he stays: he only sees the world turned round.</summary>
public abstract partial class EnemyControllerBase
{
    /// <summary>So near is what it stands on.</summary>
    private protected const float Toe = 0.3f;
    private static readonly (WallSide Side, StickWall Bit, Vector2 Way)[] Surfaces =
        [(Up, StickWall.OnCeiling, Vector2.UnitY), (Down, StickWall.OnFloor, -Vector2.UnitY), (Left, StickWall.OnLeftWall, -Vector2.UnitX), (Right, StickWall.OnRightWall, Vector2.UnitX)];
    internal const StickWall AnySurface = StickWall.OnFloor | StickWall.OnCeiling | StickWall.OnLeftWall | StickWall.OnRightWall;

    /// <summary>Where its template has put its model.</summary>
    private protected Vector3 ModelPlace { get; private set; }

    protected WallSide Surface { get; private protected set; } = Down;
    private protected Vector2 Footward => Surface switch { Up => Vector2.UnitY, Left => -Vector2.UnitX, Right => Vector2.UnitX, _ => -Vector2.UnitY };
    /// <summary>Away from its surface.</summary>
    protected Vector3 Headward => new(-Footward, 0);

    /// <summary>Nobody sees the edges of a fight: they stop it, and give no hold.</summary>
    private protected static LayerMask Holds { get; } = Layers.Mask("Block");

    /// <summary>Takes the nearest of these surfaces, or of all, with its feet there. Far from them it stays where it is, and knows a floor below it.</summary>
    public void TakeSurface(StickWall which, float reach)
    {
        if ((which & AnySurface) == 0) which = AnySurface;
        TakeHold(Down);
        Vector3 place = Controller.LogicPosition.vec3;
        Vector2 from = new(place.X, place.Y + Toe / 2), at = new(place.X, place.Y);
        BoxCollider2D box = Controller.Collider2D;
        (float nearest, WallSide found) = (reach, Down);
        foreach ((WallSide side, StickWall bit, Vector2 way) in Surfaces)
        {
            int solid = side == Down ? Controller.collisionMask | Controller.collisionMaskThrough : Holds;
            if (!which.HasFlag(bit) || Physics2D.Ray(from, way, reach, solid, Transform) is not { Found: true } hit || hit.Distance >= nearest) continue;
            (nearest, found) = (hit.Distance, side);
            // Its box touches the surface, wherever its feet were.
            Vector2 middle = from + way * hit.Distance - way * box.Size / 2;
            at = (way.X == 0 ? new Vector2(from.X, middle.Y) : new(middle.X, from.Y + box.Size.Y / 2)) - box.Offset;
        }
        TakeHold(found);
        SetPositionAndRotation(new(at, 0), direction == CharacterDirection.LEFT);
    }

    /// <summary>From now on it stands there. What is on a floor falls with it.</summary>
    protected void TakeHold(WallSide surface)
    {
        Motion.IgnoreGravity = surface != Down;
        if (surface == Surface) return;
        if (surface == Down && ModelTransform is { } model) model.LocalPosition = ModelPlace with { Z = model.LocalPosition.Z };
        Surface = surface;
        Face((int)direction);
    }

    /// <summary>Its feet are on its ceiling or wall.</summary>
    private void Hang(Transform model)
    {
        BoxCollider2D box = Controller.Collider2D;
        model.LocalPosition = new(box.Offset + Footward * box.Size / 2, 0);
        float roll = Surface switch { Up => MathF.PI, Left => -MathF.PI / 2, Right => MathF.PI / 2, _ => 0 };
        // Head down, ahead is the other way.
        if (Surface is Up or Left) model.LocalEuler = -model.LocalEuler;
        model.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, roll) * model.LocalRotation;
    }
}
