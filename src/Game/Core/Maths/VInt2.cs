namespace Varno.Game;

/// <summary>Two components in thousandths.</summary>
public struct VInt2(int x, int y) : IEquatable<VInt2>
{
    public int x = x, y = y;

    public VInt2(Vector2 v) : this(Thousandths.Of(v.X), Thousandths.Of(v.Y)) { }

    public readonly Vector2 vec2 => new(Thousandths.ToFloat(x), Thousandths.ToFloat(y));
    public readonly int sqrMagnitude => unchecked(x * x + y * y);

    public static bool operator ==(VInt2 a, VInt2 b) => a.x == b.x && a.y == b.y;
    public static bool operator !=(VInt2 a, VInt2 b) => !(a == b);

    public readonly bool Equals(VInt2 other) => this == other;
    public override readonly bool Equals(object? obj) => obj is VInt2 v && this == v;
    public override readonly int GetHashCode() => HashCode.Combine(x, y);
}
