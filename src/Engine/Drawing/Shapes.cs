using System.Numerics;

namespace Varno.Engine;

/// <summary>Corners and triangles.</summary>
public sealed class Mesh
{
    private Bounds? _bounds;

    /// <summary>The name it was loaded by.</summary>
    public string Name { get; set; } = "";
    /// <summary>The corners.</summary>
    public Vector3[] Vertices { get; set { field = value; _bounds = null; } } = [];
    /// <summary>Their places in the picture, y up.</summary>
    public Vector2[] Uv { get; set; } = [];
    /// <summary>Their colours; none means white.</summary>
    public Color[] Colors { get; set; } = [];
    /// <summary>Three corners each.</summary>
    public int[] Triangles { get; set; } = [];

    /// <summary>The box around all corners.</summary>
    public Bounds Bounds
    {
        get
        {
            if (_bounds is { } known) return known;
            if (Vertices.Length == 0) return default;
            Vector3 min = Vertices[0], max = Vertices[0];
            foreach (Vector3 v in Vertices) (min, max) = (Vector3.Min(min, v), Vector3.Max(max, v));
            return (_bounds = Bounds.Between(min, max)).Value;
        }
    }
}

/// <summary>Draws a mesh that code has built.</summary>
public sealed class MeshRenderer : Renderer
{
    private static readonly int MainTex = Shaders.Id("_MainTex"), DiffuseTex = Shaders.Id("_DiffuseTex"),
        ScrollX = Shaders.Id("_ScrollX"), ScrollY = Shaders.Id("_ScrollY"), SpeedX = Shaders.Id("_SpeedX"), SpeedY = Shaders.Id("_SpeedY"), FlowX = Shaders.Id("_FlowX"),
        CutoffMin = Shaders.Id("_CutoffMin"), CutoffMax = Shaders.Id("_CutoffMax"), ScaleFactor = Shaders.Id("_ScaleFactor");

    /// <summary>What it draws.</summary>
    [TemplateField] public Mesh? Mesh { get; set; }

    /// <inheritdoc/>
    public override Bounds Bounds => Mesh is null ? base.Bounds : Around(Mesh.Bounds, Transform.World);

    internal static Bounds Around(Bounds b, in Matrix4x4 m)
    {
        Vector3 e = b.Extents, centre = Vector3.Transform(b.Center, m);
        var half = new Vector3(
            MathF.Abs(m.M11) * e.X + MathF.Abs(m.M21) * e.Y + MathF.Abs(m.M31) * e.Z,
            MathF.Abs(m.M12) * e.X + MathF.Abs(m.M22) * e.Y + MathF.Abs(m.M32) * e.Z,
            MathF.Abs(m.M13) * e.X + MathF.Abs(m.M23) * e.Y + MathF.Abs(m.M33) * e.Z);
        return new(centre, half * 2);
    }

    internal override void Draw(Camera camera)
    {
        if (Mesh is not { Triangles.Length: > 0 } mesh) return;
        Matrix4x4 m = Transform.World;
        Color tint = Tint;
        var speed = new Vector2(Value(ScrollX, default).X + Value(SpeedX, default).X + Value(FlowX, default).X, Value(ScrollY, default).X + Value(SpeedY, default).X);
        Vector2 scroll = speed * (float)(GameTime.Now % 1000);
        Texture? picture = Block.GetTexture(MainTex) ?? Worn.GetTexture(MainTex) ?? Block.GetTexture(DiffuseTex);
        float foot = Value(CutoffMin, default).X, top = foot + (Value(CutoffMax, default).X - foot) * Value(ScaleFactor, Vector4.One).X;
        bool burns = Block.Has(CutoffMax), upward = picture is { IsFlipped: true };       // what a camera has drawn
        Span<QuadVertex> quad = stackalloc QuadVertex[4];
        for (int i = 0; i + 2 < mesh.Triangles.Length; i += 3)
        {
            for (int k = 0; k < 3; k++)
            {
                int n = mesh.Triangles[i + k];
                Vector2 uv = (n < mesh.Uv.Length ? mesh.Uv[n] : default) + scroll;
                quad[k] = new(Vector3.Transform(mesh.Vertices[n], m), new(uv.X, upward ? uv.Y : 1 - uv.Y), QuadVertex.Pack(n < mesh.Colors.Length ? mesh.Colors[n] * tint : tint));
            }
            quad[3] = quad[2];
            if (!burns || CutAbove(quad, top)) Quads.Draw(picture, quad);
        }
    }

    /// <summary>Leaves what lies below a height of a triangle with its last corner doubled; false when that is nothing.</summary>
    private static bool CutAbove(Span<QuadVertex> corners, float top)
    {
        Span<QuadVertex> left = stackalloc QuadVertex[4];
        int count = 0;
        for (int i = 0; i < 3; i++)
        {
            QuadVertex a = corners[i], b = corners[(i + 1) % 3];
            if (a.Position.Y <= top) left[count++] = a;
            if (a.Position.Y <= top == b.Position.Y <= top) continue;
            float t = (top - a.Position.Y) / (b.Position.Y - a.Position.Y);
            left[count++] = new(Vector3.Lerp(a.Position, b.Position, t), Vector2.Lerp(a.Uv, b.Uv, t), a.Rgba);
        }
        if (count < 3) return false;
        if (count == 3) left[3] = left[2];
        left.CopyTo(corners);
        return true;
    }
}

/// <summary>Draws a flat picture, and once more as light where its material glows.</summary>
public sealed class SpriteRenderer : Renderer
{
    private static readonly int Emission = Shaders.Id("_EmissionColor");

    /// <summary>What it draws.</summary>
    [TemplateField] public Sprite? Sprite { get; set; }
    /// <summary>The picture's name, for those that are found when they are first seen.</summary>
    [TemplateField] public string SpriteName { get; set; } = "";
    /// <summary>In units; 0 takes the picture's own size.</summary>
    [TemplateField] public Vector2 Size { get; set; }
    /// <summary>Multiplies the picture's.</summary>
    [TemplateField] public Color Color { get; set; } = Color.White;
    /// <summary>From 0, which covers, to 1, which adds light.</summary>
    [TemplateField] public float Light { get; set; }
    /// <summary>On which side of masks it is seen.</summary>
    [TemplateField] public MaskSide Mask { get; set; }

    private Vector2 Extent => Size != Vector2.Zero ? Size : Sprite is { } s ? s.Size / s.PixelsPerUnit : Vector2.One;

    /// <inheritdoc/>
    public override Bounds Bounds => MeshRenderer.Around(new(default, new(Extent, 0)), Transform.World);

    private PaintedSprite _painted;

    internal override void Draw(Camera camera)
    {
        Sprite ??= SpriteName.Length > 0 ? Theme.Picture(SpriteName) ?? Pictures.Find(SpriteName) : null;
        if (Sprite is not { } sprite) return;
        Matrix4x4 m = Transform.World;
        Vector2 half = Extent / 2;
        float depth = Vector3.Dot(Transform.Position - camera.Transform.Position, camera.Transform.Forward);
        (Texture? texture, Rect uv) = _painted.Find(sprite, Extent.Y * MathF.Abs(Transform.WorldScale.Y) / (2 * camera.HalfView(depth).Y) * Screen.Height);
        Paint(QuadVertex.Pack(Color * Tint, Light));
        Color glow = Value(Emission, default);
        if (glow.R + glow.G + glow.B > 0) Paint(QuadVertex.Pack(glow with { A = 1 }, light: 1));

        void Paint(uint rgba) => Quads.Draw(texture,
        [
            new(Vector3.Transform(new Vector3(-half.X, -half.Y, 0), m), new(uv.X, uv.Top), rgba), new(Vector3.Transform(new Vector3(half.X, -half.Y, 0), m), new(uv.Right, uv.Top), rgba),
            new(Vector3.Transform(new Vector3(half, 0), m), new(uv.Right, uv.Y), rgba), new(Vector3.Transform(new Vector3(-half.X, half.Y, 0), m), new(uv.X, uv.Y), rgba),
        ]);
    }
}

/// <summary>Bands of light along points: beams, lightning, trails. They always face the camera.</summary>
internal static class Ribbon
{
    /// <summary>A picture is stretched along the whole band; without one the band is soft at its edges.</summary>
    public static void Draw(ReadOnlySpan<Vector3> points, float startWidth, float endWidth, Color startColor, Color endColor, Vector3 eye, float light,
        (Texture Texture, Rect Uv)? picture = null)
    {
        if (points.Length < 2) return;
        Span<QuadVertex> quad = stackalloc QuadVertex[4];
        (Texture texture, Rect uv) = picture ?? Sparks.Picture(Spark.Band);
        (Vector3 left, Vector3 right) = Edges(points, 0, startWidth, eye);
        uint color = QuadVertex.Pack(startColor, light);
        float from = uv.X;
        for (int i = 1; i < points.Length; i++)
        {
            float t = i / (float)(points.Length - 1), to = uv.X + uv.Width * t;
            (Vector3 nextLeft, Vector3 nextRight) = Edges(points, i, startWidth + (endWidth - startWidth) * t, eye);
            uint nextColor = QuadVertex.Pack(Color.Lerp(startColor, endColor, t), light);
            quad[0] = new(left, new(from, uv.Y), color);
            quad[1] = new(nextLeft, new(to, uv.Y), nextColor);
            quad[2] = new(nextRight, new(to, uv.Top), nextColor);
            quad[3] = new(right, new(from, uv.Top), color);
            Quads.Draw(texture, quad);
            (left, right, color, from) = (nextLeft, nextRight, nextColor, to);
        }
    }

    /// <summary>Half a disc before the first point, as soft as the band itself, so that lines which meet at an angle leave no gap.</summary>
    public static void Cap(ReadOnlySpan<Vector3> points, float width, Color color, Vector3 eye, float light)
    {
        const int Steps = 8;
        if (points.Length < 2 || points[0] == points[1]) return;
        (Texture texture, Rect uv) = Sparks.Picture(Spark.Band);
        (Vector3 left, Vector3 right) = Edges(points, 0, width, eye);
        Vector3 side = (right - left) / 2, ahead = Vector3.Normalize(points[0] - points[1]) * side.Length(), last = right;
        uint rgba = QuadVertex.Pack(color, light);
        Span<QuadVertex> quad = stackalloc QuadVertex[4];
        for (int i = 1; i <= Steps; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * i / Steps);
            Vector3 next = points[0] + side * cos + ahead * sin;
            quad[0] = new(points[0], new(uv.X, uv.Y + uv.Height / 2), rgba);
            quad[1] = new(last, new(uv.X, uv.Y), rgba);
            quad[2] = quad[3] = new(next, new(uv.X, uv.Y), rgba);
            Quads.Draw(texture, quad);
            last = next;
        }
    }

    private static (Vector3, Vector3) Edges(ReadOnlySpan<Vector3> points, int i, float width, Vector3 eye)
    {
        Vector3 along = points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)];
        Vector3 side = Vector3.Cross(along, eye - points[i]);
        float length = side.Length();
        side = length < 1e-6f ? Vector3.Zero : side / length * (width / 2);
        return (points[i] - side, points[i] + side);
    }
}

/// <summary>A line through points. The picture of its material, or the part of it that the material chooses, runs from end to end.</summary>
public sealed class LineRenderer : Renderer
{
    private static readonly int MainTex = Shaders.Id("_MainTex");

    private Vector3[] _points = [new(), new(0, 0, 1)];

    /// <summary>How many points it has.</summary>
    [TemplateField] public int Count { get => _points.Length; set { if (value != _points.Length) Array.Resize(ref _points, Math.Max(0, value)); } }
    /// <summary>One of them.</summary>
    public Vector3 this[int index] { get => _points[index]; set => _points[index] = value; }
    /// <summary>All of them, as a template sets them.</summary>
    [TemplateField] public Vector3[] Points { get => _points; set => _points = [.. value]; }
    /// <summary>Width at the first point.</summary>
    [TemplateField] public float StartWidth { get; set; } = 0.1f;
    /// <summary>Width at the last point.</summary>
    [TemplateField] public float EndWidth { get; set; } = 0.1f;
    /// <summary>Colour at the first point.</summary>
    [TemplateField] public Color StartColor { get; set; } = Color.White;
    /// <summary>Colour at the last point.</summary>
    [TemplateField] public Color EndColor { get; set; } = Color.White;
    /// <summary>The points are places of the world, not of the object.</summary>
    [TemplateField] public bool WorldSpace { get; set; } = true;
    /// <summary>From 0, which covers, to 1, which adds light.</summary>
    [TemplateField] public float Light { get; set; } = 1;
    /// <summary>Its ends are round.</summary>
    [TemplateField] public bool Round { get; set; }

    /// <inheritdoc/>
    public override Bounds Bounds
    {
        get
        {
            if (_points.Length == 0) return base.Bounds;
            Vector3 min = new(float.MaxValue), max = new(float.MinValue);
            foreach (Vector3 p in _points)
            {
                Vector3 w = WorldSpace ? p : Transform.ToWorld(p);
                (min, max) = (Vector3.Min(min, w), Vector3.Max(max, w));
            }
            return Bounds.Between(min, max);
        }
    }

    internal override void Draw(Camera camera)
    {
        Span<Vector3> points = _points.Length <= 64 ? stackalloc Vector3[_points.Length] : new Vector3[_points.Length];
        for (int i = 0; i < points.Length; i++) points[i] = WorldSpace ? _points[i] : Transform.ToWorld(_points[i]);
        Vector3 eye = camera.Transform.Position;
        Ribbon.Draw(points, StartWidth, EndWidth, StartColor, EndColor, eye, Light, Picture);
        if (!Round) return;
        Ribbon.Cap(points, StartWidth, StartColor, eye, Light);
        points.Reverse();
        Ribbon.Cap(points, EndWidth, EndColor, eye, Light);
    }

    private (Texture, Rect)? Picture
    {
        get
        {
            if ((Block.GetTexture(MainTex) ?? Worn.GetTexture(MainTex)) is not { } texture) return null;
            Vector2 at = Worn.GetOffset(MainTex), size = Worn.GetScale(MainTex);
            return (texture, new(at.X, 1 - at.Y, size.X, -size.Y));
        }
    }
}

/// <summary>A ribbon behind a moving object.</summary>
public sealed class TrailRenderer : Renderer
{
    private const int Most = 48;
    /// <summary>Nothing flies so far in one frame: it was put there.</summary>
    private const float Jump = 20;
    /// <summary>So many steps lead round a bend from one point to the next.</summary>
    private const int Between = 4;
    private readonly Vector3[] _points = new Vector3[Most];
    private readonly double[] _born = new double[Most];
    private int _count;
    private double _shown;
    private Vector3 _last;

    /// <summary>Seconds that the object has been shown, or has been where it was put, before it begins.</summary>
    [TemplateField] public float Delay { get; set; }
    /// <summary>How long a point stays, in seconds.</summary>
    [TemplateField] public float Time { get; set; } = 0.3f;
    /// <summary>At the object; it narrows to nothing.</summary>
    [TemplateField] public float Width { get; set; } = 0.2f;
    /// <summary>At the object.</summary>
    [TemplateField] public Color Color { get; set; } = Color.White;
    /// <summary>What is left of the colour at its end.</summary>
    [TemplateField] public Color EndFactor { get; set; } = Color.White.Fade(0);

    /// <inheritdoc/>
    public override Bounds Bounds => new(Transform.Position, new(6));

    /// <summary>The way it came, the oldest point first.</summary>
    internal ReadOnlySpan<Vector3> Way => _points.AsSpan(0, _count);

    /// <summary>Forgets the way it came.</summary>
    public void Clear() => _count = 0;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _shown = GameTime.Now;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    protected override void OnLateFrame()
    {
        while (_count > 0 && GameTime.Now - _born[0] > Time)
        {
            _count--;
            Array.Copy(_points, 1, _points, 0, _count);
            Array.Copy(_born, 1, _born, 0, _count);
        }
        if (Vector3.Distance(_last, Transform.Position) >= Jump) _shown = GameTime.Now;
        _last = Transform.Position;
        float step = _count > 0 ? Vector3.Distance(_points[_count - 1], Transform.Position) : Jump;
        if (step >= Jump) Clear();
        if (step < 0.02f || GameTime.Now - _shown < Delay) return;
        if (_count == Most)
        {
            _count--;
            Array.Copy(_points, 1, _points, 0, _count);
            Array.Copy(_born, 1, _born, 0, _count);
        }
        (_points[_count], _born[_count]) = (Transform.Position, GameTime.Now);
        _count++;
    }

    internal override void Draw(Camera camera)
    {
        Span<Vector3> round = stackalloc Vector3[Most * Between];
        Ribbon.Draw(round[..Round(round)], 0, Width, Color * EndFactor, Color, camera.Transform.Position, 0.7f);
    }

    /// <summary>A blade swings on between two frames: where the way turns, it is drawn as a curve through its points.</summary>
    private int Round(Span<Vector3> way)
    {
        int count = 0;
        for (int i = 0; i < _count; i++)
        {
            way[count++] = _points[i];
            if (i + 1 == _count || _count < 3) continue;
            Vector3 from = _points[i], to = _points[i + 1], before = _points[Math.Max(i - 1, 0)], after = _points[Math.Min(i + 2, _count - 1)];
            if (Bends(from - before, to - from) || Bends(to - from, after - to))
                for (int part = 1; part < Between; part++) way[count++] = Curve(before, from, to, after, part / (float)Between);
        }
        return count;
    }

    /// <summary>By more than eight degrees, but not back.</summary>
    private static bool Bends(Vector3 before, Vector3 next) => Vector3.Dot(before, next) / MathF.Sqrt(before.LengthSquared() * next.LengthSquared()) is > 0 and < 0.99f;

    private static Vector3 Curve(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float t) =>
        from + 0.5f * t * (to - before + t * (2 * before - 5 * from + 4 * to - after + t * (3 * (from - to) + after - before)));
}

/// <summary>A light of the scene. Models have one key light in the art direction; this only switches it for some layers.</summary>
public sealed class Light : Component
{
    /// <summary>The layers that it lights.</summary>
    [TemplateField] public LayerMask CullingMask { get; set; } = -1;
}
