namespace Varno.Content.Bosses;

/// <summary>A small weight that flies to a place, hovers, thinks again, and comes after somebody. Most think twice.</summary>
public sealed class PellBullet : BasicBullet
{
    private const float Endless = 1e9f, LeastWay = 0.05f, Aims = 0.5f;
    private const int DefaultTrackTimes = 2;

    private Vector3? _goal;
    private float _left, _until, _thinks = 1.5f;

    /// <summary>How often it still thinks again.</summary>
    public int Thinks { private get; set; }

    public void SetNextTrackTime(float time) => _thinks = time;

    protected override void OnStart()
    {
        (Thinks, _until, _left) = (DefaultTrackTimes, 0, GetBulletData.f_DISTANCE);
        // Its thoughts end it, not its row.
        FreeDISTANCE = Endless;
        base.OnStart();
    }

    /// <summary>Straight to a place.</summary>
    public void FlyTo(Vector3 place)
    {
        Vector3 way = (place - Transform.Position) with { Z = 0 };
        (_goal, _left, _until) = (null, way.Length(), 0);
        if (_left > LeastWay) Turn(way / _left);
    }

    protected override void Move()
    {
        if (_until > 0)
        {
            // It has made up its mind a moment before it goes, so whoever walks on gets away.
            if (Age >= _until - Aims) _goal ??= StageUpdate.GetNearestPlayerByVintPos(new VInt3(Transform.Position), 0)?.AimPosition;
            if (Age < _until || _goal is not { } goal) return;
            Forget();
            Thinks--;
            SoundsAnew();
            FlyTo(goal);
            return;
        }
        Vector3 before = Transform.Position;
        base.Move();
        _left -= Vector3.Distance(before, Transform.Position);
        if (_left > 0) return;
        if (Thinks == 0) FreeDISTANCE = LeastWay;
        else _until = Age + _thinks;
    }
}
