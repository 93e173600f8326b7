namespace Varno.Battle;

/// <summary>One of several that part at the muzzle and close in on their target. Without one they meet ahead, on the line along which their shooter aims.</summary>
public class ClosingBullet : BasicBullet
{
    /// <summary>It turns to where the line is so many units farther on.</summary>
    private const float Ahead = 2.5f;

    private Vector3 _line;

    protected override void OnStart()
    {
        if (!isSubBullet) _line = Direction;
        base.OnStart();
    }

    protected internal override BasicBullet? Another()
    {
        BasicBullet? twin = base.Another();
        if (twin is ClosingBullet closing) closing._line = _line;
        return twin;
    }

    protected override Vector3? TurnsTo() => base.TurnsTo() ?? MasterPosition + (Vector3.Dot(Transform.Position - MasterPosition, _line) + Ahead) * _line;
}
