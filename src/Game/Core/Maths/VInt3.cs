namespace Varno.Game;

/// <summary>A place, way or speed of the battle's logic: three components in thousandths.</summary>
public struct VInt3(int x, int y, int z) : IEquatable<VInt3>
{
    public const float PrecisionFactor = 0.001f;

    public static readonly VInt3 zero = new(0, 0, 0);

    public int x = x, y = y, z = z;

    public VInt3(Vector3 v) : this(Thousandths.Of(v.X), Thousandths.Of(v.Y), Thousandths.Of(v.Z)) { }

    public readonly Vector3 vec3 => new(Thousandths.ToFloat(x), Thousandths.ToFloat(y), Thousandths.ToFloat(z));
    public readonly long sqrMagnitudeLong => (long)x * x + (long)y * y + (long)z * z;

    public static VInt3 operator +(VInt3 a, VInt3 b) => unchecked(new(a.x + b.x, a.y + b.y, a.z + b.z));
    public static VInt3 operator -(VInt3 a, VInt3 b) => unchecked(new(a.x - b.x, a.y - b.y, a.z - b.z));
    public static VInt3 operator *(VInt3 a, float f) => new(Thousandths.Round(a.x * f), Thousandths.Round(a.y * f), Thousandths.Round(a.z * f));
    public static bool operator ==(VInt3 a, VInt3 b) => a.x == b.x && a.y == b.y && a.z == b.z;
    public static bool operator !=(VInt3 a, VInt3 b) => !(a == b);

    public readonly bool Equals(VInt3 other) => this == other;
    public override readonly bool Equals(object? obj) => obj is VInt3 v && this == v;
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z);
    public override readonly string ToString() => $"({x}, {y}, {z})";
}
