using System.Numerics;

namespace Varno.Engine;

/// <summary>Looks along its z axis at some layers of the world. Switched by <see cref="Component.ComponentEnabled"/>.</summary>
public sealed class Camera : Component
{
    private const float Near = 0.3f, Far = 1000;
    /// <summary><see cref="All"/>, for those who go through them in every frame: a list does so without taking memory.</summary>
    internal static readonly List<Camera> Working = [];

    static Camera() => Statics.OnReset(Working.Clear);

    /// <summary>All that are on, in the order they draw.</summary>
    public static IReadOnlyList<Camera> All => Working;

    /// <summary>Lower ones draw first.</summary>
    [TemplateField]
    public int Order
    {
        get;
        set
        {
            field = value;
            if (Working.Remove(this)) Insert();
        }
    }

    /// <summary>One bit for each layer that it sees.</summary>
    [TemplateField] public LayerMask CullingMask { get; set; } = -1;
    /// <summary>From top to bottom, in degrees.</summary>
    [TemplateField] public float FieldOfView { get; set; } = 31.5f;
    /// <summary>Shows things without perspective.</summary>
    [TemplateField] public bool Orthographic { get; set; }
    /// <summary>Half the height that it sees without perspective.</summary>
    [TemplateField] public float OrthographicSize { get; set; } = 5;
    /// <summary>What it paints first; a clear colour leaves what is there.</summary>
    [TemplateField] public Color Background { get; set; } = Color.Clear;
    /// <summary>Width over height; 0 follows the target.</summary>
    public float Aspect { get => field > 0 ? field : Target is { } t ? t.Width / (float)t.Height : Screen.Width / (float)Screen.Height; set; }
    /// <summary>Draws into a picture instead of the screen.</summary>
    public RenderTexture? Target { get; set; }

    private Vector2 Size => Target is { } t ? new(t.Width, t.Height) : new(Screen.Width, Screen.Height);

    /// <summary>From the world to clip space. Signs and health bars ask for it many times a frame, and it rarely changes between them.</summary>
    internal Matrix4x4 ToClip
    {
        get
        {
            var view = new View(Transform.Position, Transform.Forward, Transform.Up, Aspect, Orthographic, Orthographic ? OrthographicSize : FieldOfView);
            if (view != _view) (_view, _toClip) = (view, view.ToClip);
            return _toClip;
        }
    }

    private View _view;
    private Matrix4x4 _toClip;

    /// <summary>All that its matrix depends on.</summary>
    private readonly record struct View(Vector3 Eye, Vector3 Ahead, Vector3 Up, float Aspect, bool Orthographic, float Size)
    {
        public Matrix4x4 ToClip => Matrix4x4.CreateLookAtLeftHanded(Eye, Eye + Ahead, Up) * (Orthographic
            ? Matrix4x4.CreateOrthographicLeftHanded(Size * 2 * Aspect, Size * 2, Near, Far)
            : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(Math.Clamp(Size, 1, 170) * MathF.PI / 180, Aspect, Near, Far));
    }

    /// <summary>From 0 to 1 across the picture, y up; z is the distance in front of the camera.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        Vector4 c = Vector4.Transform(new Vector4(point, 1), ToClip);
        float depth = Vector3.Dot(point - Transform.Position, Transform.Forward), w = Orthographic ? 1 : MathF.Abs(c.W) < 1e-6f ? 1e-6f : c.W;
        return new((c.X / w + 1) / 2, (c.Y / w + 1) / 2, depth);
    }

    /// <summary>In pixels, y up; z is the distance in front of the camera.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        Vector3 v = WorldToViewport(point);
        return new(v.X * Size.X, v.Y * Size.Y, v.Z);
    }

    /// <summary>The point of the world behind a pixel, z units in front of the camera.</summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        float x = point.X / Size.X * 2 - 1, y = point.Y / Size.Y * 2 - 1;
        float half = Orthographic ? OrthographicSize : MathF.Tan(FieldOfView * MathF.PI / 360) * point.Z;
        return Transform.Position + Transform.Forward * point.Z + Transform.Right * (x * half * Aspect) + Transform.Up * (y * half);
    }

    /// <summary>Half of what it sees at a distance, in units.</summary>
    internal Vector2 HalfView(float depth)
    {
        float half = Orthographic ? OrthographicSize : MathF.Tan(FieldOfView * MathF.PI / 360) * Math.Max(depth, Near);
        return new(half * Aspect, half);
    }

    /// <summary>Whether a sphere is in its picture.</summary>
    internal bool Sees(Vector3 centre, float radius)
    {
        Vector3 to = centre - Transform.Position;
        float depth = Vector3.Dot(to, Transform.Forward);
        if (depth + radius < Near) return false;
        Vector2 half = HalfView(depth + radius);
        return MathF.Abs(Vector3.Dot(to, Transform.Right)) <= half.X + radius && MathF.Abs(Vector3.Dot(to, Transform.Up)) <= half.Y + radius;
    }

    protected override void OnEnabled() => Insert();
    protected override void OnDisabled() => Working.Remove(this);

    private void Insert()
    {
        int at = Working.FindIndex(c => c.Order > Order);
        Working.Insert(at < 0 ? Working.Count : at, this);
    }
}
