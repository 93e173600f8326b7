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

    protected override void Move()
    {
        _way.Y += VarnoBattleUtility.FP_Gravity.i / 1000f * GameTime.Delta;
        Speed = _way.Length();
        Turn(_way / Speed);
        base.Move();
    }
}
