namespace Varno.Battle;

/// <summary>Where the middle of the camera may be.</summary>
public struct LockRange(float minX, float maxX, float minY, float maxY)
{
    public static readonly LockRange Everywhere = new(-9999, 9999, -9999, 9999);

    public float MinX = minX, MaxX = maxX, MinY = minY, MaxY = maxY;

    /// <summary>Takes so much off every side.</summary>
    internal void Narrow(float x, float y) => (MinX, MaxX, MinY, MaxY) = (MinX + x, MaxX - x, MinY + y, MaxY - y);

    /// <summary>What fits between two edges with half a view on either side; the middle when nothing fits.</summary>
    internal static (float Min, float Max) Inside(float min, float max, float half) => max - min > 2 * half ? (min + half, max - half) : ((min + max) / 2, (min + max) / 2);
}
