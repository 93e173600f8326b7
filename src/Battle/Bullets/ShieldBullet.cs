namespace Varno.Battle;

/// <summary>An area that goes as soon as its shooter no longer bears the condition of its row.</summary>
public class ShieldBullet : CollideBullet
{
    private bool _borne;

    protected override void Act()
    {
        bool bears = refPBMShooter?.CheckHasEffectByCONDITIONID(GetBulletData.n_CONDITION_ID, 0) == true;
        // With another player's shield it may come a moment later.
        if (_borne && !bears) Reset_Duration_Time();
        _borne = bears;
    }

    public override void BackToPool()
    {
        _borne = false;
        base.BackToPool();
    }
}
