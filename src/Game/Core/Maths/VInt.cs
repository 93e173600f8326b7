namespace Varno.Game;

/// <summary>A value in thousandths.</summary>
public readonly struct VInt(int i) : IEquatable<VInt>
{
    public readonly int i = i;

    public VInt(float f) : this(Thousandths.Of(f)) { }

    public static implicit operator VInt(int i) => new(i);

    /// <summary>In millionths: whoever multiplies divides by 1000.</summary>
    public static int operator *(VInt a, VInt b) => unchecked(a.i * b.i);
    public static bool operator ==(VInt a, VInt b) => a.i == b.i;
    public static bool operator !=(VInt a, VInt b) => a.i != b.i;

    public bool Equals(VInt other) => i == other.i;
    public override bool Equals(object? obj) => obj is VInt v && v.i == i;
    public override int GetHashCode() => i;
    public override string ToString() => i.ToString();
}
