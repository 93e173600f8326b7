using System.Numerics;

namespace Varno.Engine;

/// <summary>A rectangle by its lower left corner and size, y up.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    /// <summary>Right edge.</summary>
    public float Right => X + Width;
    /// <summary>Upper edge.</summary>
    public float Top => Y + Height;
    /// <summary>Width and height.</summary>
    public Vector2 Size => new(Width, Height);
    /// <summary>The middle.</summary>
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    /// <summary>Lower left corner.</summary>
    public Vector2 Min => new(X, Y);
    /// <summary>Upper right corner.</summary>
    public Vector2 Max => new(Right, Top);

    /// <summary>Whether the point lies inside; the upper and right edges don't count.</summary>
    public bool Contains(Vector2 p) => p.X >= X && p.Y >= Y && p.X < Right && p.Y < Top;

    /// <summary>What two rectangles have in common; of size 0 when that is nothing.</summary>
    public Rect Cut(Rect o)
    {
        float x = Math.Max(X, o.X), y = Math.Max(Y, o.Y);
        return new(x, y, Math.Max(0, Math.Min(Right, o.Right) - x), Math.Max(0, Math.Min(Top, o.Top) - y));
    }

    /// <summary>Whether they have anything in common; edges alone don't count.</summary>
    public bool Meets(Rect o) => Cut(o) is { Width: > 0, Height: > 0 };

    /// <summary>Between two corners.</summary>
    public static Rect Between(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
}

/// <summary>A box along the axes of the world.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Size)
{
    /// <summary>Half the size.</summary>
    public Vector3 Extents => Size / 2;
    /// <summary>The corner with the smallest coordinates.</summary>
    public Vector3 Min => Center - Size / 2;
    /// <summary>The corner with the largest.</summary>
    public Vector3 Max => Center + Size / 2;

    /// <summary>Between two corners.</summary>
    public static Bounds Between(Vector3 min, Vector3 max) => new((min + max) / 2, max - min);
    /// <summary>The smallest box around both.</summary>
    public Bounds Join(Bounds o) => Between(Vector3.Min(Min, o.Min), Vector3.Max(Max, o.Max));
}

/// <summary>Space inside four edges.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    /// <summary>The same on all sides.</summary>
    public static Insets All(float value) => new(value, value, value, value);
}

/// <summary>A colour that changes from 0 to 1.</summary>
public sealed class Gradient(params (float At, Color Color)[] keys)
{
    /// <summary>The keys, in order.</summary>
    public IReadOnlyList<(float At, Color Color)> Keys { get; } = keys;

    /// <summary>The colour at a place from 0 to 1.</summary>
    public Color At(float t)
    {
        if (Keys.Count == 0) return Color.White;
        for (int i = 1; i < Keys.Count; i++)
        {
            (float from, Color a) = Keys[i - 1];
            (float to, Color b) = Keys[i];
            if (t < to) return t <= from || to <= from ? a : Color.Lerp(a, b, (t - from) / (to - from));
        }
        return Keys[^1].Color;
    }
}
