using System.Runtime.CompilerServices;

namespace Varno.Game;

/// <summary>The one rule by which decimal values become whole thousandths, so that all peers agree.</summary>
internal static class Thousandths
{
    /// <summary>A multiplication in single precision, then to the nearest whole number; exact halves go to the even one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static int Of(float value) => Round(value * 1000f);

    /// <summary>Values past the range of 32 bits stay at its end.</summary>
    public static int Round(float product)
    {
        double rounded = Math.Round((double)product, MidpointRounding.ToEven);
        return rounded >= int.MaxValue ? int.MaxValue : rounded <= int.MinValue ? int.MinValue : (int)rounded;
    }

    /// <summary>A multiplication, not a division: the two differ in the last bit.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static float ToFloat(int thousandths) => thousandths * 0.001f;
}
