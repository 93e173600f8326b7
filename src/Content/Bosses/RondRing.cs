namespace Varno.Content.Bosses;

/// <summary>A napkin ring: waits above whoever threw it, then rolls ahead to the wall, down it, back along the floor, and once more from wall to wall. It ends with him.</summary>
public class RondRing : BasicBullet
{
    private enum SubStatus { Waits, Ahead, Down, Back }

    private const float Probe = 0.3f;
    private const int MostTurns = 2;

    private SubStatus _subStatus;
    private StageObjBase? _owner;
    private int _direction, _turnCount;

    public void SetOwner(StageObjBase owner) => _owner = owner;

    public void Shoot()
    {
        if (_subStatus == SubStatus.Waits) _subStatus = SubStatus.Ahead;
    }

    protected override void OnStart()
    {
        (_subStatus, _turnCount, _owner) = (SubStatus.Waits, 0, null);
        base.OnStart();
        _direction = Direction.X > 0 ? 1 : -1;
    }

    public override void FixedUpdateFunc()
    {
        if (_owner is { } owner && !(Exists(owner) && owner.Hp > 0)) BackToPool();
        else base.FixedUpdateFunc();
    }

    protected override void Move()
    {
        if (_subStatus == SubStatus.Waits) return;
        if (_subStatus == SubStatus.Down ? Meets(-Vector2.UnitY, DefaultRadiusY) : _turnCount <= MostTurns && Meets(new(_direction, 0), DefaultRadiusX)) TurnOff();
        base.Move();
    }

    private void TurnOff()
    {
        _turnCount++;
        if (_subStatus == SubStatus.Ahead)
        {
            _subStatus = SubStatus.Down;
            Turn(-Vector3.UnitY);
            return;
        }
        (_subStatus, _direction) = (SubStatus.Back, -_direction);
        Turn(new(_direction, 0, 0));
    }

    private bool Meets(Vector2 way, float radius) => Physics2D.Ray(new(Transform.Position.X, Transform.Position.Y), way, radius + Probe, Layers.Mask("Block"), Transform).Found;
}
