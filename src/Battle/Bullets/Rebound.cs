namespace Varno.Battle;

/// <summary>Lets a shot bounce off walls. It looks for the next wall ahead, so that no step is too long for it.</summary>
internal class Rebound
{
    private static readonly Hit2D[] Ahead = Physics2D.Room<Hit2D>(8);

    private int _left;
    private bool _isDue;
    private Vector2 _point, _from;
    private Vector3 _direction;

    /// <summary>The wall that it came from last, or will meet next.</summary>
    public Transform? Wall { get; private set; }

    public virtual void Begin(Vector3 from, int times) => (_left, _isDue, _from, Wall) = (times, false, new(from.X, from.Y), null);

    /// <summary>Whether it reaches the wall in this step, and how it goes on then.</summary>
    public bool Turns(BulletBase shot, float step, float length, out Vector3 point, out Vector3 direction)
    {
        if (!_isDue) Look(shot, length);
        (point, direction) = (new(_point, 0), _direction);
        Vector3 at = shot.Transform.Position;
        if (!_isDue || Vector2.Distance(new(at.X, at.Y), _point) > Math.Max(0.5f, Math.Max(length, step))) return false;
        (_isDue, _from) = (false, _point);
        return true;
    }

    private void Look(BulletBase shot, float length)
    {
        if (_left <= 0) return;
        var way = new Vector2(shot.Direction.X, shot.Direction.Y);
        Hit2D hit = NextWall(_from, way);
        if (!hit.Found)
        {
            _left = 0;
            return;
        }
        _left--;
        _isDue = true;
        (_point, Wall) = (hit.Point + hit.Normal * length / 2, hit.Collider!.Transform);
        _direction = new(Leave(way, hit.Normal), 0);
    }

    /// <summary>What stops it that way. It goes through whatever breaks.</summary>
    internal static Hit2D NextWall(Vector2 from, Vector2 way)
    {
        int found = Physics2D.RayAll(from + way * 0.05f, way, float.PositiveInfinity, 1 << VarnoLayerManager.Instance.BlockLayer, Ahead), at = 0;
        while (at < found && Ahead[at].Collider!.SceneObject.Get<StageHurtObj>() is not null) at++;
        return at < found ? Ahead[at] : default;
    }

    /// <summary>How it comes off a wall.</summary>
    protected virtual Vector2 Leave(Vector2 way, Vector2 normal) => Vector2.Reflect(way, normal);

    /// <summary>It has touched a wall before it came to the point: it turns there.</summary>
    public bool Bounces(BulletBase shot, out Vector3 direction)
    {
        direction = _direction;
        if (!_isDue) return false;
        _isDue = false;
        _from = new(shot.Transform.Position.X, shot.Transform.Position.Y);
        return true;
    }
}
