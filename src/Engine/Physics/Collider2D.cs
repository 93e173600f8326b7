using System.Numerics;

namespace Varno.Engine;

/// <summary>A shape that queries and contacts find. It stands where its transform stands, seen from the front; every change counts for the next query.</summary>
public abstract class Collider2D : Component
{
    private Convex _shape;
    private Body2D? _body;
    private bool _stale = true, _listed;

    internal bool IsInGrid;
    internal int PlayIndex = -1, Stamp;
    /// <summary>The layers of which somebody wants to hear when they touch it; as of the last contact pass.</summary>
    internal int Wants;
    internal ColliderGrid.CellRange Cells;

    /// <summary>From the object's place to the middle of the shape.</summary>
    [TemplateField] public Vector2 Offset { get; set { field = value; MarkStale(); } }

    /// <summary>Reports contacts with solids and triggers alike, and stops nobody.</summary>
    [TemplateField] public bool IsTrigger { get; set; }

    /// <summary>The box around it in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            Refresh();
            float z = Transform.Position.Z;
            return Bounds.Between(new(_shape.Min, z), new(_shape.Max, z));
        }
    }

    /// <summary>The nearest body on its object or above it.</summary>
    public Body2D? Body
    {
        get
        {
            Refresh();
            return _body;
        }
    }

    internal ref readonly Convex Shape => ref _shape;
    internal int LayerBit;
    internal bool IsParked { get; private set; }
    internal bool TakesPart => !IsRemoved && !IsParked && (_body is null || _body.Simulated);

    /// <summary>The shape from its middle and from where its own axes point in the world.</summary>
    private protected abstract Convex Build(Vector2 centre, Vector2 axisX, Vector2 axisY);

    private protected void MarkStale()
    {
        if (_stale) return;
        _stale = true;
        if (_listed) Physics2D.Moved(this);
    }

    /// <summary>Takes over the present place; the grid follows.</summary>
    internal void Refresh()
    {
        if (!_stale) return;
        _stale = false;
        _ = Transform.World;                                              // from here on the transform tells of its next move
        (Vector2 centre, Vector2 x, Vector2 y) = SteadyPlace();
        _shape = Build(centre, x, y);
        IsParked = MathF.Abs(centre.X) >= Scenes.Parked;
        _body = SceneObject.GetAbove<Body2D>(includeOff: true);
        if (IsInGrid) Physics2D.Grid.Move(this);
    }

    internal void BodyChanged() => MarkStale();

    protected internal override void OnLayerChanged()
    {
        int layerBit = 1 << SceneObject.Layer;
        if (IsInGrid) Physics2D.Grid.Move(this, layerBit);
        else LayerBit = layerBit;
    }

    protected override void OnCreated() => Transform.Moved += MarkStale;

    protected override void OnEnabled()
    {
        OnLayerChanged();
        _stale = true;
        Refresh();
        Physics2D.Grid.Add(this);
        _listed = true;
    }

    protected override void OnDisabled()
    {
        _listed = false;
        Physics2D.Grid.Remove(this);
    }

    protected override void OnRemoved() => Transform.Moved -= MarkStale;

    /// <summary>Centre and axes in the world, worked out one object after another in plain arithmetic: peers must find the same walls.</summary>
    private (Vector2 Centre, Vector2 X, Vector2 Y) SteadyPlace()
    {
        Vector3 centre = new(Offset, 0), x = Vector3.UnitX, y = Vector3.UnitY;
        for (Transform? t = Transform; t is not null; t = t.Parent)
        {
            Vector3 scale = t.LocalScale;
            Quaternion q = t.LocalRotation;
            centre = Rotate(centre * scale, q) + t.LocalPosition;
            x = Rotate(x * scale, q);
            y = Rotate(y * scale, q);
        }
        return (new(centre.X, centre.Y), new(x.X, x.Y), new(y.X, y.Y));

        static Vector3 Rotate(Vector3 v, Quaternion q)
        {
            if (q.X == 0 && q.Y == 0 && q.Z == 0) return v;
            float tx = 2 * (q.Y * v.Z - q.Z * v.Y), ty = 2 * (q.Z * v.X - q.X * v.Z), tz = 2 * (q.X * v.Y - q.Y * v.X);
            return new(v.X + q.W * tx + (q.Y * tz - q.Z * ty), v.Y + q.W * ty + (q.Z * tx - q.X * tz), v.Z + q.W * tz + (q.X * ty - q.Y * tx));
        }
    }
}

/// <summary>A box.</summary>
public sealed class BoxCollider2D : Collider2D
{
    /// <summary>Width and height.</summary>
    [TemplateField] public Vector2 Size { get; set { field = value; MarkStale(); } } = Vector2.One;

    private protected override Convex Build(Vector2 centre, Vector2 axisX, Vector2 axisY) => Convex.Box(centre, axisX * (Size.X / 2), axisY * (Size.Y / 2));
}

/// <summary>A circle; under an uneven scale it takes the larger one.</summary>
public sealed class CircleCollider2D : Collider2D
{
    /// <summary>Half the width.</summary>
    [TemplateField] public float Radius { get; set { field = value; MarkStale(); } } = 0.5f;

    private protected override Convex Build(Vector2 centre, Vector2 axisX, Vector2 axisY) =>
        Convex.Circle(centre, Radius * MathF.Max(MathF.Sqrt(Convex.Dot(axisX, axisX)), MathF.Sqrt(Convex.Dot(axisY, axisY))));
}

/// <summary>A box with two round ends.</summary>
public sealed class CapsuleCollider2D : Collider2D
{
    /// <summary>Width and height, ends included.</summary>
    [TemplateField] public Vector2 Size { get; set { field = value; MarkStale(); } } = new(1, 2);
    /// <summary>Which way it is long.</summary>
    [TemplateField] public bool Vertical { get; set { field = value; MarkStale(); } } = true;

    private protected override Convex Build(Vector2 centre, Vector2 axisX, Vector2 axisY)
    {
        (Vector2 along, Vector2 across) = Vertical ? (axisY * Size.Y, axisX * Size.X) : (axisX * Size.X, axisY * Size.Y);
        float length = MathF.Sqrt(Convex.Dot(along, along)), radius = MathF.Sqrt(Convex.Dot(across, across)) / 2;
        return Convex.Capsule(centre, length <= radius * 2 ? Vector2.Zero : along * ((length / 2 - radius) / length), radius);
    }
}
