namespace Varno.Content.Mobs;

/// <summary>A thing that is thrown in a high arc to a place, past ceilings and walls, and flies on when nothing is there.</summary>
public class CrossBullet : BasicBullet
{
    /// <summary>Seconds: whatever comes down later has been above the picture.</summary>
    internal const float Longest = 1.3f;

    /// <summary>Units a second along the ground's line, and what pulls it down.</summary>
    private const float DropSpeed = 6.5f, Gravity = -30, Shortest = 0.2f;
    /// <summary>Seconds from one knock against walls to the next.</summary>
    private const float KnocksEvery = 0.5f;

    /// <summary>Degrees a second by which it spins.</summary>
    private const float Spins = 600;
    private static readonly Quaternion Upright = Rotations.Euler(0, 90, 0);

    private Vector3 _way;
    private float _lands, _knocks;
    /// <summary>The thing itself: where it hits doesn't spin.</summary>
    private Transform? _thing;

    public override bool CanBeStruck => true;

    protected override void OnCreated()
    {
        _thing = Transform.ChildCount > 0 ? Transform.Child(0) : null;
        base.OnCreated();
    }

    /// <summary>Chooses the arc; it has just been fired. A short way may take longer than it must: then it leads higher up. A long one may have to go faster, and lower.</summary>
    public void Lob(Vector3 goal, float seconds = Shortest, float atMost = float.MaxValue)
    {
        Vector3 way = (goal - Transform.Position) with { Z = 0 };
        float time = Math.Clamp(way.Length() / DropSpeed, seconds, atMost);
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

    /// <summary>It comes down where its arc was reckoned to: half of what pulls at it counts before a step, half after it.</summary>
    protected override void Move()
    {
        _way.Y += Gravity * GameTime.Delta / 2;
        Speed = _way.Length();
        if (Speed > 0) Turn(_way / Speed);
        base.Move();
        _way.Y += Gravity * GameTime.Delta / 2;
        if (_thing is { } thing) thing.LocalRotation = Rotations.Euler(0, 0, -Spins * Age) * Upright;
    }
}
