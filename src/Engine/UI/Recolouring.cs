using System.Numerics;

namespace Varno.Engine;

/// <summary>Gives built shapes other colours at each corner, without touching the shapes themselves.</summary>
internal static class Recolouring
{
    private static readonly QuadBuffer One = new(), Other = new();

    /// <summary>From one colour at its top to another at its foot.</summary>
    public static QuadBuffer Gradient(QuadBuffer shape, Color top, Color foot)
    {
        (Vector2 min, Vector2 max) = Extent(shape);
        QuadBuffer result = Begin(shape);
        for (int i = 0; i < shape.Count; i += 4)
        {
            Follow(result, shape, i);
            result.Corners4(Dyed(i), Dyed(i + 1), Dyed(i + 2), Dyed(i + 3));
        }
        return result;

        QuadVertex Dyed(int i)
        {
            QuadVertex v = shape.Corners[i];
            float t = (v.Position.Y - min.Y) / Math.Max(0.001f, max.Y - min.Y);
            return new(v.Position, v.Uv, Multiply(v.Rgba, Color.Lerp(foot, top, t)));
        }
    }

    /// <summary>Only the light of a leaning band that has gone a part of the way across: in upright strips, each corner as bright as it is near.</summary>
    public static QuadBuffer Band(QuadBuffer shape, float part)
    {
        const int Count = 16;
        const float Brightness = 0.5f, Width = 0.2f;
        float place = part * (1 + 2 * Width) - Width;
        (Vector2 min, Vector2 max) = Extent(shape);
        QuadBuffer result = Begin(shape);
        for (int i = 0; i < shape.Count; i += 4)
        {
            Follow(result, shape, i);
            for (int s = 0; s < Count; s++)
            {
                float from = (float)s / Count, to = (s + 1f) / Count;
                result.Corners4(At(i, i + 1, from), At(i, i + 1, to), At(i + 3, i + 2, to), At(i + 3, i + 2, from));
            }
        }
        return result;

        QuadVertex At(int left, int right, float t)
        {
            QuadVertex a = shape.Corners[left], b = shape.Corners[right];
            Vector3 at = Vector3.Lerp(a.Position, b.Position, t);
            float x = (at.X - min.X - (at.Y - min.Y) * Theme.Lean) / Math.Max(0.001f, max.X - min.X), away = (place - x) / Width;
            return new(at, Vector2.Lerp(a.Uv, b.Uv, t), QuadVertex.Pack(Color.White.Fade(Brightness * MathF.Max(0, 1 - MathF.Abs(away))), 1));
        }
    }

    private static QuadBuffer Begin(QuadBuffer shape)
    {
        QuadBuffer result = ReferenceEquals(shape, One) ? Other : One;
        result.Clear();
        return result;
    }

    /// <summary>Takes over the texture of a corner.</summary>
    private static void Follow(QuadBuffer result, QuadBuffer shape, int corner)
    {
        foreach (QuadBuffer.Run run in shape.Runs)
            if (corner >= run.Start && corner < run.End) result.Texture = run.Texture;
    }

    private static (Vector2 Min, Vector2 Max) Extent(QuadBuffer shape)
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        for (int i = 0; i < shape.Count; i++)
        {
            Vector2 p = new(shape.Corners[i].Position.X, shape.Corners[i].Position.Y);
            (min, max) = (Vector2.Min(min, p), Vector2.Max(max, p));
        }
        return (min, max);
    }

    /// <summary>Colours of corners are premultiplied.</summary>
    private static uint Multiply(uint rgba, Color by)
    {
        return B(rgba, by.R * by.A) | B(rgba >> 8, by.G * by.A) << 8 | B(rgba >> 16, by.B * by.A) << 16 | B(rgba >> 24, by.A) << 24;
        static uint B(uint channel, float by) => (uint)((channel & 255) * Math.Clamp(by, 0, 1) + 0.5f);
    }
}
