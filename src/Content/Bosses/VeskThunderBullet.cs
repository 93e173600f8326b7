namespace Varno.Content.Bosses;

/// <summary>Flies level as far as its boss has told, and then straight up.</summary>
public sealed class VeskThunderBullet : BasicBullet
{
    private float _xEnd;
    private int _direction;

    /// <summary>To be said right after the shot.</summary>
    public void SetEndPos(float endX) => (_xEnd, _direction) = (endX, endX < Transform.Position.X ? -1 : 1);

    protected override void OnStart()
    {
        _direction = 0;
        base.OnStart();
    }

    protected override void Move()
    {
        base.Move();
        if ((Transform.Position.X - _xEnd) * _direction > 0) Turn(Vector3.UnitY);
    }
}
