namespace Varno.Battle;

/// <summary>Creeps along walls, floors and ceilings, round every corner, always equally near. Without a surface in reach it flies straight on.</summary>
public class CrawlingBullet : BasicBullet
{
    private const float Gap = 0.25f, Reach = 100, Loose = 0.6f;

    /// <summary>The surface lies to its left, or to its right.</summary>
    private int _side;

    private static Vector3 Left(Vector3 way) => new(-way.Y, way.X, 0);

    protected override void OnStart()
    {
        base.OnStart();
        Hit2D left = Look(Left(Direction), Reach), right = Look(-Left(Direction), Reach);
        _side = !left.Found && !right.Found ? 0 : !right.Found || left.Found && left.Distance < right.Distance ? 1 : -1;
        if (_side != 0) Attach(_side > 0 ? left : right);
        Turn(Direction);
    }

    /// <summary>Its feet are on the surface.</summary>
    protected override bool IsMirrored => _side == 0 ? base.IsMirrored : _side > 0;

    private Hit2D Look(Vector3 way, float length)
    {
        Vector3 at = Transform.Position;
        return Physics2D.Ray(new(at.X, at.Y), new(way.X, way.Y), length, 1 << VarnoLayerManager.Instance.BlockLayer);
    }

    private void Attach(in Hit2D surface) => Transform.Position = new Vector3(surface.Point + surface.Normal * Gap, 0);

    protected override void Move()
    {
        if (_side == 0)
        {
            base.Move();
            return;
        }
        if (Look(Direction, Speed * GameTime.Delta + Gap) is { Found: true } wall)
        {
            Attach(wall);
            Turn(-_side * Left(Direction));
        }
        base.Move();
        if (Look(_side * Left(Direction), Gap + Loose) is { Found: true } surface) Attach(surface);
        else
        {
            // The edge: on round it.
            Vector3 ahead = Direction;
            Turn(_side * Left(ahead));
            Transform.Position += Direction * (2 * Gap);
            if (Look(-ahead, Reach) is { Found: true, Distance: < 3 * Loose } next) Attach(next);
            else _side = 0;
        }
    }

    protected override void Follow() { }

    /// <summary>What it creeps on doesn't end it.</summary>
    public override void Hit(Collider2D col)
    {
        if (_side == 0 || !IsWall(col)) base.Hit(col);
    }
}
