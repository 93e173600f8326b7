namespace Varno.Battle;

/// <summary>Ends of a range that go along with something; with none named the one behind it does. An end that pushes carries the other one along when it comes too near, and else stops there.</summary>
[Flags]
internal enum RangeEnds { None = 0, Push = 1, Left = 2, Right = 4, Top = 8, Bottom = 16 }

/// <summary>How they go, for the camera as for whoever must stay in its picture.</summary>
internal static class RangeShift
{
    /// <param name="least">What stays between the two.</param>
    public static void Across(ref float left, ref float right, float way, float least, RangeEnds ends) => Move(ref left, ref right, way, least, ends, RangeEnds.Left, RangeEnds.Right);

    /// <inheritdoc cref="Across"/>
    public static void Upright(ref float bottom, ref float top, float way, float least, RangeEnds ends) => Move(ref bottom, ref top, way, least, ends, RangeEnds.Bottom, RangeEnds.Top);

    private static void Move(ref float min, ref float max, float way, float least, RangeEnds ends, RangeEnds low, RangeEnds high)
    {
        if (way == 0) return;
        bool isNone = (ends & ~RangeEnds.Push) == 0, isForth = way > 0;
        if ((ends & low) != 0 || isNone && isForth) min += way;
        if ((ends & high) != 0 || isNone && !isForth) max += way;
        if (max - min > least) return;
        if ((ends & RangeEnds.Push) != 0 == isForth) max = min + least;
        else min = max - least;
    }
}
