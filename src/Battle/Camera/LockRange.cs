namespace Varno.Battle;

/// <summary>Where the middle of the camera may be.</summary>
public struct LockRange(float minX, float maxX, float minY, float maxY)
{
    public static readonly LockRange Everywhere = new(-9999, 9999, -9999, 9999);

    public float MinX = minX, MaxX = maxX, MinY = minY, MaxY = maxY;

    /// <summary>How much higher the picture is than all that there is to see, as in upright windows.</summary>
    internal float Spare { get; private set; }

    /// <summary>Takes so much off every side.</summary>
    internal void Narrow(float x, float y)
    {
        (MinX, MaxX) = (MinX + x, MaxX - x);
        SetHeight(MinY, MaxY - Spare, y);
    }

    /// <summary>What fits between two edges with half a view on either side; the middle when nothing fits.</summary>
    internal static (float Min, float Max) Inside(float min, float max, float half) => max - min > 2 * half ? (min + half, max - half) : ((min + max) / 2, (min + max) / 2);

    /// <summary>The same upward. When nothing fits the picture stands on the lower edge: there is more sky above a street, and nothing below its ground.</summary>
    internal void SetHeight(float min, float max, float half)
    {
        float room = max - min - 2 * half;
        (MinY, MaxY, Spare) = (min + half, min + half + Math.Max(0, room), Math.Max(0, -room));
    }
}
