namespace Varno.Content.Mobs;

/// <summary>A thing that is thrown in a high arc to a place, and flies on when nothing is there.</summary>
public class CrossBullet : BasicBullet
{
    /// <summary>Units a second along the ground's line, and what pulls it down.</summary>
    private const float DropSpeed = 6.5f, Gravity = -30, Shortest = 0.2f;

    private Vector3 _way;

    public override bool CanBeStruck => true;

    /// <summary>Chooses the arc; it has just been fired. A short way may take longer than it must: then it leads higher up.</summary>
    public void Lob(Vector3 goal, float seconds = Shortest)
    {
        Vector3 way = (goal - Transform.Position) with { Z = 0 };
        float time = MathF.Max(way.Length() / DropSpeed, seconds);
        _way = way / time - new Vector3(0, Gravity * time / 2, 0);
    }

    protected override void Move()
    {
        Speed = _way.Length();
        if (Speed > 0) Turn(_way / Speed);
        base.Move();
        _way.Y += Gravity * GameTime.Delta;
    }
}
