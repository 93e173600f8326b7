namespace Varno.Battle;

/// <summary>One of many that come one after the other, each from a place of its own. Every player's game puts them in the same places.</summary>
public abstract class SeriesBullet : BasicBullet
{
    private Vector3 _aim;

    /// <summary>So many come together, and then after so many seconds the next ones.</summary>
    protected virtual int AtOnce => 1;
    protected virtual float Gap => 0.1f;

    /// <summary>Other players tell any number, also below 0.</summary>
    private int Chance => nRecordID & short.MaxValue;

    /// <summary>Where one begins and where it flies. The first has number 0.</summary>
    /// <param name="origin">Where the shot was fired, and along which way.</param>
    /// <param name="chance">The same for all of a series, and for all players; 0 or more.</param>
    protected abstract (Vector3 From, Vector3 Way) PlaceOf(int number, Vector3 origin, Vector3 aim, int chance);

    protected override void OnStart()
    {
        if (!isSubBullet)
        {
            _aim = Direction;
            (Vector3 from, Vector3 way) = InRoom(PlaceOf(0, MasterPosition, _aim, Chance), MasterPosition);
            Transform.Position = from;
            Turn(way);
        }
        base.OnStart();
    }

    protected override void Spread()
    {
        // It may have ended before the last ones come.
        (Vector3 origin, Vector3 aim, int chance) = (MasterPosition, _aim, Chance);
        Volley.Series(this, AtOnce, Gap, number => InRoom(PlaceOf(number, origin, aim, chance), origin));
    }

    /// <summary>What falls begins below the ceiling, and what rises above the floor, unless no wall stops it.</summary>
    private (Vector3 From, Vector3 Way) InRoom((Vector3 From, Vector3 Way) place, Vector3 origin)
    {
        float up = place.From.Y - origin.Y;
        if (up == 0 || Has(BulletFlag.ThroughWall)) return place;
        int side = Math.Sign(up);
        Hit2D end = Physics2D.Ray(new(place.From.X, origin.Y), side * Vector2.UnitY, Math.Abs(up) + DefaultRadiusY, BlockMask);
        return end.Found ? (place.From with { Y = origin.Y + side * MathF.Max(0, end.Distance - DefaultRadiusY - 0.1f) }, place.Way) : place;
    }
}
