namespace Varno.Content.Bosses;

/// <summary>A bar of soap that hops along the floor and back from each wall, a dozen times.</summary>
public class GormSoapSlide : HoppingBullet
{
    private const int Hops = 12;

    private int _hops;

    public GormSoapSlide() => (HopSheet, HopCue) = ("BossSE", "gorm_turn");

    protected override float Spring => 9.6f;
    protected override bool TurnsAtWalls => true;

    protected override void OnStart()
    {
        _hops = 0;
        base.OnStart();
    }

    protected override bool HopsOn(Vector3 ground)
    {
        if (++_hops > Hops) return false;
        FxManager.Instance.Play("fxhit_soap_000", ground, Quaternion.Identity);
        return true;
    }
}
