namespace Varno.Battle;

/// <summary>Flies straight, and drifts aside at first: so a volley out of one muzzle becomes a row.</summary>
public class OffsetBullet : BasicBullet
{
    private Vector3 _drift;
    private float _left;

    /// <summary>Units a second, for so long. To be said right after the shot.</summary>
    public void SetOffset(Vector3 offsetDelta, float time) => (_drift, _left) = (offsetDelta, time);

    protected override void OnStart()
    {
        _left = 0;
        base.OnStart();
    }

    protected override void Move()
    {
        base.Move();
        if (_left <= 0) return;
        Transform.Position += _drift * Math.Min(_left, GameTime.Delta);
        _left -= GameTime.Delta;
    }
}
