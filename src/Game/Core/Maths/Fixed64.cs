using System.Globalization;

namespace Varno.Game;

/// <summary>A number with 12 bits after the point.</summary>
public readonly struct Fixed64 : IEquatable<Fixed64>
{
    public const int FRACTIONAL_PLACES = 12;
    public const long ONE = 1L << FRACTIONAL_PLACES;

    private Fixed64(long raw) => RawValue = raw;

    public long RawValue { get; }

    public static Fixed64 FromRaw(long raw) => new(raw);

    public static bool operator >(Fixed64 a, Fixed64 b) => a.RawValue > b.RawValue;
    public static bool operator <(Fixed64 a, Fixed64 b) => a.RawValue < b.RawValue;
    public static explicit operator float(Fixed64 v) => v.RawValue * 0.000244140625f;

    public bool Equals(Fixed64 other) => RawValue == other.RawValue;
    public override bool Equals(object? obj) => obj is Fixed64 v && Equals(v);
    public override int GetHashCode() => RawValue.GetHashCode();
    public override string ToString() => ((decimal)RawValue / ONE).ToString("G29", CultureInfo.CurrentCulture);
}
