namespace Varno.Content.Mobs;

/// <summary>A thing that is thrown in a high arc to a place, past ceilings and walls, and flies on when nothing is there.</summary>
public class CrossBullet : BasicBullet
{
    /// <summary>Units a second along the ground's line, and what pulls it down.</summary>
    private const float DropSpeed = 6.5f, Gravity = -30, Shortest = 0.2f;
    /// <summary>Seconds from one knock against walls to the next.</summary>
    private const float KnocksEvery = 0.5f;

    private Vector3 _way;
    private float _lands, _knocks;

    public override bool CanBeStruck => true;

    /// <summary>Chooses the arc; it has just been fired. A short way may take longer than it must: then it leads higher up.</summary>
    public void Lob(Vector3 goal, float seconds = Shortest)
    {
        Vector3 way = (goal - Transform.Position) with { Z = 0 };
        float time = MathF.Max(way.Length() / DropSpeed, seconds);
        _way = way / time - new Vector3(0, Gravity * time / 2, 0);
        (_lands, _knocks) = (time, 0);
    }

    /// <summary>A wall ends it only where it comes down.</summary>
    public override void Hit(Collider2D col)
    {
        if (Age >= _lands || !IsWall(col)) base.Hit(col);
        else if (Age >= _knocks)
        {
            _knocks = Age + KnocksEvery;
            Knock();
        }
    }

    protected override void Move()
    {
        Speed = _way.Length();
        if (Speed > 0) Turn(_way / Speed);
        base.Move();
        _way.Y += Gravity * GameTime.Delta;
    }
}
