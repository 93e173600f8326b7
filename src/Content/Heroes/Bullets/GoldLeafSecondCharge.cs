namespace Varno.Content.Heroes;

/// <summary>The fully charged shot. If a leaf of its hero is still on its way, roughly where he aims, it flies there.</summary>
public sealed class GoldLeafSecondCharge : BasicBullet
{
    private const int UsedUp = 1;
    /// <summary>The cosine of how far aside the leaf may be.</summary>
    private const float Roughly = 0.8f;

    protected override void OnStart()
    {
        if (Fight.Now.Bullets.Find(IsAhead) is { } leaf) Turn(WayTo(leaf));
        base.OnStart();
    }

    private Vector3 WayTo(BulletBase leaf) => Vector3.Normalize((leaf.Transform.Position - Transform.Position) with { Z = 0 });

    private bool IsAhead(BulletBase other) => other is GoldLeafFirstCharge { bIsEnd: false } && other.refPBMShooter?.SOB is { } hero && hero == refPBMShooter?.SOB
        && Vector3.Dot(WayTo(other), Direction) > Roughly;

    public override bool KeepsLink => true;

    /// <summary>Of the cross: it pushes if a full charge has learnt to.</summary>
    internal BulletBase? Middle => Load(Linked);

    /// <summary>For all players it has become part of a cross.</summary>
    internal void UseUp() => SendBulletFlagMsg(UsedUp);

    public override void FixedUpdateFunc()
    {
        if (GetBulletFlagByPerGameSaveData(UsedUp)) BackToPool();
        else base.FixedUpdateFunc();
    }
}
