namespace Varno.Content.Mobs;

/// <summary>A thing that somebody lets go: it falls faster and faster.</summary>
public class DropBullet : BasicBullet
{
    private const float Gravity = 20, Most = 14;

    private Vector3 _way;

    /// <summary>What it takes along from whoever has let it go; it has just been fired.</summary>
    public void Throw(Vector3 velocity) => _way = velocity;

    protected override void OnStart()
    {
        _way = default;
        base.OnStart();
    }

    protected override void Move()
    {
        _way.Y = MathF.Max(_way.Y - Gravity * GameTime.Delta, -Most);
        Speed = _way.Length();
        Turn(_way / Speed);
        base.Move();
    }
}
