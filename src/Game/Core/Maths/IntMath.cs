namespace Varno.Game;

/// <summary>Whole-number helpers of the battle's logic.</summary>
public static class IntMath
{
    /// <summary>The sign of 0 is -1: fall speeds rely on it.</summary>
    public static int Sign(int i) => i >= 1 ? 1 : -1;

    public static int Abs(int i) => unchecked(i < 0 ? -i : i);
    public static int Min(int a, int b) => a > b ? b : a;
    public static int Max(int a, int b) => a > b ? a : b;

    /// <summary>The whole part of the root; 0 for nothing and less.</summary>
    public static int Sqrt(long a)
    {
        if (a <= 0) return 0;
        // Every processor rounds this root alike, but past 2^52 it can be one too high.
        long root = (long)Math.Sqrt(a);
        return unchecked((int)(root * root > a ? root - 1 : root));
    }
}
