namespace Varno.Battle;

/// <summary>Keeps a hero within the range that the camera shows.</summary>
public partial class LockRangeObj : Component
{
    /// <summary>From left to right, and from bottom to top.</summary>
    public Vector2 vLockLR, vLockTB;
}
