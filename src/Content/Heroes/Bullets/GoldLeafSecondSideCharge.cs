namespace Varno.Content.Heroes;

/// <summary>The middle of the cross: it flies straight on.</summary>
public sealed class GoldLeafSecondSideCharge : BasicBullet
{
    public override bool KeepsLink => true;

    /// <summary>One more, so many times as far aside as its row tells.</summary>
    internal void Leave(float times)
    {
        if (Load(Linked) is not GoldLeafSideShot next) return;
        next.isMuteSE = true;
        next.SetParam(times * next.GetBulletData.f_ANGLE);
        next.Active(Transform.Position, Direction, TargetMask);
    }
}
