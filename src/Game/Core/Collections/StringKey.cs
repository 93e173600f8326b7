namespace Varno.Game;

/// <summary>A text that is looked up often: its hash is counted once, when the key is made.</summary>
public readonly struct StringKey(string value) : IEquatable<StringKey>
{
    public readonly string Value = value;
    public readonly int HashCode = StringHashCode.Calculate(value);

    public static implicit operator StringKey(string value) => new(value);
    public static bool operator ==(StringKey a, StringKey b) => a.Value == b.Value;
    public static bool operator !=(StringKey a, StringKey b) => a.Value != b.Value;

    public bool Equals(StringKey other) => Value == other.Value;
    public override bool Equals(object? obj) => obj is StringKey other && Value == other.Value;
    public override int GetHashCode() => HashCode;
    public override string ToString() => Value;
}
