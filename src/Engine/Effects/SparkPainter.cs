using System.Numerics;

namespace Varno.Engine;

/// <summary>How each part of an effect looks: every one is a few shapes of the atlas, so that all effects need one draw call.</summary>
internal readonly ref struct SparkPainter(Camera camera, FlatSpace space)
{
    private const int ZapSteps = 12;
    /// <summary>Width of the largest light, as a part of the picture's height: a quarter of the screen at most.</summary>
    private const float Largest = 0.55f;

    private readonly Vector3 _eye = camera.Transform.Position;

    public void Draw(EffectPart part, in Particle p, Vector3 at, bool world, Palette colors)
    {
        float life = float.IsPositiveInfinity(p.Life) ? 0 : p.Age / p.Life, size = p.Size * part.Size.Growth(life) * space.Scale;
        Palette c = p.Color == Color.White ? colors : new(colors.Hot * p.Color, colors.Main * p.Color, colors.Cool * p.Color);
        switch (part.Kind)
        {
            case PartKind.Flash: Flash(at, size, life, p.Rotation + p.Chance * 40, c); break;
            case PartKind.Glow: Glow(part, p, at, size, life, c); break;
            case PartKind.Ring: Ring(part, p, at, life, c); break;
            case PartKind.Beam: Beam(part, p, at, life, c); break;
            case PartKind.Zap: Zap(part, p, at, life, c); break;
            case PartKind.Shot: Shot(at, size, Angle(p.Rotation), 1 - life * life, c); break;
            case PartKind.Orb: Orb(at, size, 1 - life * life, c); break;
            default: Fly(part, p, at, size, life, world, c); break;
        }
    }

    /// <summary>A disc and two stars.</summary>
    private void Flash(Vector3 at, float size, float life, float turn, Palette c)
    {
        float left = 1 - life;
        Shape(Spark.Disc, at, Fit(at, size * 2.4f), 1, 0, c.Main, 0.55f * left, 0);
        Shape(Spark.Star, at, Fit(at, size * 1.7f * (0.5f + 0.5f * left)), 0.68f, turn, c.Main, 1, 0.5f);
        Shape(Spark.Star, at, Fit(at, size * (0.4f + 0.6f * left)), 0.75f, turn + 22, c.Hot, 1, 0.4f);
    }

    private void Glow(EffectPart part, in Particle p, Vector3 at, float size, float life, Palette c)
    {
        float breath = float.IsPositiveInfinity(p.Life) ? 0.9f + 0.1f * MathF.Sin(p.Age * 9) : 1;
        Shape(part.Mix ? Spark.Smoke : Spark.Disc, at, Fit(at, size * breath), 1, p.Rotation, c.Main, 0.4f * Fade(life), part.Mix ? 1 : 0);
    }

    /// <summary>Our shot: a streak with a white heart.</summary>
    private void Shot(Vector3 at, float size, float angle, float strength, Palette c)
    {
        Shape(Spark.Disc, at, size * 1.7f, 0.8f, 0, c.Main, 0.4f * strength, 0);
        Shape(Spark.Streak, at, size * 1.7f, 0.65f, angle, c.Main, strength, 0.6f);
        Shape(Spark.Streak, at, size * 1.2f, 0.42f, angle, c.Hot, strength, 0.5f);
    }

    /// <summary>Their shot: a hot ball in a dark ring.</summary>
    private void Orb(Vector3 at, float size, float strength, Palette c)
    {
        Shape(Spark.Disc, at, size * 2.2f, 1, 0, c.Main, 0.75f * strength, 0);
        Shape(Spark.Orb, at, size * 1.3f, 1, 0, Ink, strength, 1);
        Shape(Spark.Orb, at, size, 1, 0, c.Main, strength, 1);
        Shape(Spark.Orb, at + new Vector3(-0.08f, 0.08f, 0) * size, size * 0.55f, 1, 0, c.Hot, strength, 1);
    }

    private static readonly Color Ink = new(0.165f, 0.06f, 0.18f);

    private void Ring(EffectPart part, in Particle p, Vector3 at, float life, Palette c)
    {
        // Rings shoot out and slow down.
        float radius = p.Size * part.Size.Growth(1 - (1 - life) * (1 - life)) * space.Scale, width = part.Width.At(p.Chance, life) * space.Scale, strength = Fade(life);
        if (part.Arc >= 360)
        {
            Arc(at, radius, part.Flat, 0, MathF.Tau, width * 2.4f, false, c.Main, 0.45f * strength, 0);
            Arc(at, radius, part.Flat, 0, MathF.Tau, width, false, c.Hot, strength, 0.6f);
            return;
        }
        // The cut of a blade: it opens toward its end, and its tail follows. One that stays is open.
        if (float.IsPositiveInfinity(p.Life)) life = 0.375f;
        float middle = Angle(p.Rotation) * (MathF.PI / 180), half = part.Arc * (MathF.PI / 360) * space.Side;
        float head = middle + half * (2 * Math.Min(1, life * 3 + 0.5f) - 1), tail = middle + half * (2 * Math.Clamp(life * 1.6f - 0.6f, 0, 0.9f) - 1);
        Arc(at, radius, part.Flat, tail, head, width * 2.6f, true, c.Main, 0.5f * strength, 0);
        Arc(at, radius, part.Flat, tail, head, width * 1.5f, true, c.Main, strength, 0.7f);
        Arc(at, radius, part.Flat, tail, head, width * 0.7f, true, c.Hot, strength, 0.6f);
    }

    /// <summary>A band along a circle, whole or in part; as a blade it is pointed and widest at two thirds of its way.</summary>
    private void Arc(Vector3 at, float radius, float flat, float from, float to, float width, bool blade, Color color, float strength, float cover)
    {
        (Texture atlas, Rect uv) = Sparks.Picture(Spark.Band);
        // As many steps as the eye needs to see a curve.
        float pixels = radius / camera.HalfView(Vector3.Dot(at - _eye, camera.Transform.Forward)).Y * (Targets.Height / 2f);
        int steps = Math.Clamp((int)(MathF.Sqrt(pixels) * (blade ? 12 : 4) * MathF.Abs(to - from) / MathF.Tau), 8, 64);
        uint rgba = QuadVertex.Pack(color.Fade(color.A * strength), 1 - cover);
        Span<QuadVertex> quad = stackalloc QuadVertex[4];
        for (int i = 0; i <= steps; i++)
        {
            float t = i / (float)steps, a = float.Lerp(from, to, t), half = width / 2 * (blade ? MathF.Sin(MathF.PI * MathF.Pow(t, 1.7f)) : 1);
            Vector3 way = new(MathF.Cos(a), MathF.Sin(a) * flat, 0);
            // A ring that is still small is a disc.
            QuadVertex inner = new(at + way * Math.Max(0, radius - half), new(uv.X, uv.Y), rgba);
            QuadVertex outer = new(at + way * (radius + half), new(uv.X, uv.Top), rgba);
            if (i > 0)
            {
                (quad[2], quad[3]) = (outer, inner);
                Quads.Draw(atlas, quad);
            }
            (quad[0], quad[1]) = (inner, outer);
        }
    }

    private void Beam(EffectPart part, in Particle p, Vector3 at, float life, Palette c)
    {
        float width = part.Width.At(p.Chance, life) * p.Size * space.Scale, strength = Fade(life);
        if (float.IsPositiveInfinity(p.Life)) width *= 0.92f + 0.08f * MathF.Sin(p.Age * 40);
        Vector3 end = at + Way(p.Rotation) * (part.Length.At(p.Chance, life) * space.Scale);
        Rod(at, end, width * 2.6f, c.Main, 0.5f * strength, 0);
        Rod(at, end, width * 1.3f, c.Main, strength, 0.6f);
        Rod(at, end, width * 0.6f, c.Hot, strength, 0.6f);
        Shape(Spark.Disc, at, width * 2.4f, 1, 0, c.Hot, 0.8f * strength, 0.2f);
        Shape(Spark.Disc, end, width * 2f, 1, 0, c.Hot, 0.6f * strength, 0.2f);
    }

    /// <summary>A band with soft ends.</summary>
    private void Rod(Vector3 from, Vector3 to, float width, Color color, float strength, float cover)
    {
        Vector3 tip = Vector3.Normalize(to - from) * (width * 0.7f);
        Band([from - tip, from], width, width, color.Fade(0), color, strength, cover);
        Band([from, to], width, width, color, color, strength, cover);
        Band([to, to + tip], width, width, color, color.Fade(0), strength, cover);
    }

    private void Zap(EffectPart part, in Particle p, Vector3 at, float life, Palette c)
    {
        float length = part.Length.At(p.Chance, life) * space.Scale, width = part.Width.At(p.Chance, life) * space.Scale;
        Vector3 way = Way(p.Rotation), side = new(-way.Y, way.X, 0);
        Span<Vector3> points = stackalloc Vector3[ZapSteps + 1];
        // A new path 24 times a second.
        uint chance = (uint)(p.Chance * 1e6f) + (uint)(p.Age * 24) * 7919;
        for (int i = 0; i <= ZapSteps; i++)
        {
            chance = chance * 1664525 + 1013904223;
            float off = i == 0 || i == ZapSteps ? 0 : ((chance >> 8) / 16777216f - 0.5f) * length * 0.16f;
            points[i] = at + way * (length * i / ZapSteps) + side * off;
        }
        float strength = Fade(life);
        // Its wide beginning is soft as well.
        Band([points[0] + Vector3.Normalize(points[0] - points[1]) * width * 1.7f, points[0]], width * 3.4f, width * 3.4f, c.Main.Fade(0), c.Main, 0.7f * strength, 0);
        Band(points, width * 3.4f, width * 1.2f, c.Main, c.Main.Fade(0), 0.7f * strength, 0);
        Band(points, width * 1.2f, width * 0.4f, c.Hot, c.Hot.Fade(0.4f), strength, 0.6f);
    }

    private void Fly(EffectPart part, in Particle p, Vector3 at, float size, float life, bool world, Palette c)
    {
        if (part.Shape == Spark.Streak)
        {
            Vector2 v = world ? new(p.Velocity.X, p.Velocity.Y) : space.Direction(new(p.Velocity.X, p.Velocity.Y));
            float angle = v.LengthSquared() > 1e-6f ? MathF.Atan2(v.Y, v.X) * (180 / MathF.PI) : Angle(p.Rotation);
            // Every second one is pale, so that they stand out on any ground.
            Shape(Spark.Streak, at, size * 1.4f, 2 * part.Width.Min, angle, p.Chance < 0.5f ? c.Hot : c.At(life), Fade(life), part.Mix ? 1 : 0.7f * (1 - life));
            return;
        }
        // Solid things that shrink stay solid to the end.
        float strength = part.Mix && part.Size.End < part.Size.Min ? 1 : Fade(life);
        bool soft = part.Shape is Spark.Disc or Spark.Smoke;
        Color solid = p.Chance < 0.5f ? c.Main : Color.Lerp(c.Main, c.Hot, 0.35f);
        if (part.Mix) Shape(part.Shape, at, size, 1, p.Rotation, solid, soft ? 0.85f * strength : strength, 1);
        else Shape(part.Shape, at, size, 1, p.Rotation, c.At(life), strength, soft ? 0 : 0.75f);
    }

    /// <summary>Full strength for most of a life, then out.</summary>
    private static float Fade(float life) => Math.Min(1, (1 - life) * 2.5f);

    /// <summary>The angle on the screen of a direction that the text gives, in degrees.</summary>
    private float Angle(float direction)
    {
        Vector3 way = Way(direction);
        return MathF.Atan2(way.Y, way.X) * (180 / MathF.PI);
    }

    private Vector3 Way(float direction)
    {
        float a = direction * (MathF.PI / 180);
        return new(space.Direction(new(MathF.Cos(a), MathF.Sin(a))), 0);
    }

    /// <summary>No single light of the world fills the screen, however near it is. A page may be lit as a whole.</summary>
    private float Fit(Vector3 at, float size) => camera.Orthographic ? size : Math.Min(size, camera.HalfView(Vector3.Dot(at - _eye, camera.Transform.Forward)).Y * 2 * Largest);

    private void Band(ReadOnlySpan<Vector3> points, float startWidth, float endWidth, Color start, Color end, float strength, float cover) =>
        Ribbon.Draw(points, startWidth, endWidth, start.Fade(start.A * strength), end.Fade(end.A * strength), _eye, 1 - cover);

    private static void Shape(Spark kind, Vector3 at, float width, float flatness, float angle, Color color, float strength, float cover)
    {
        (Texture atlas, Rect uv) = Sparks.Picture(kind);
        float a = angle * (MathF.PI / 180);
        Vector3 x = new(MathF.Cos(a), MathF.Sin(a), 0), y = new(-x.Y, x.X, 0);
        Sparks.Draw(atlas, uv, at, x * (width / 2), y * (width / 2 * flatness), QuadVertex.Pack(color.Fade(color.A * strength), 1 - cover));
    }
}
