namespace Varno.Content.Mobs;

/// <summary>A thing that somebody lets go: it falls faster and faster.</summary>
public class DropBullet : BasicBullet
{
    private Vector3 _way;

    /// <summary>What it takes along from whoever has let it go; it has just been fired.</summary>
    public void Throw(Vector3 velocity) => _way = velocity;

    protected override void OnStart()
    {
        _way = default;
        base.OnStart();
    }

    /// <summary>Half of what makes it faster counts before a step, half after it.</summary>
    protected override void Move()
    {
        float faster = VarnoBattleUtility.FP_Gravity.i / 1000f * GameTime.Delta / 2;
        _way.Y += faster;
        Speed = _way.Length();
        Turn(_way / Speed);
        base.Move();
        _way.Y += faster;
    }
}
