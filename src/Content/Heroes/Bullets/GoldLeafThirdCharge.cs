namespace Varno.Content.Heroes;

/// <summary>The shot after that: it sets off slowly, and is as fast as the others where its way ends.</summary>
public sealed class GoldLeafThirdCharge : BasicBullet
{
    private const float Starts = 10, Faster = 24;

    protected override void Move()
    {
        Speed = Math.Min(GetBulletData.n_SPEED, Starts + Faster * Age);
        base.Move();
    }
}
