namespace Varno.Content.Bosses;

/// <summary>As tall as a hero, and sways on its way: over it or under it, but not through it.</summary>
public sealed class TheFirstCastElectricCharge : BasicBullet
{
    private const float Sways = 1.2f, Quickly = 7;

    private float _since, _aside;

    protected override void OnCreated()
    {
        base.OnCreated();
        (DefaultRadiusX, DefaultRadiusY) = (0.4f, 1.2f);
    }

    protected override void OnStart()
    {
        (_since, _aside) = (0, 0);
        base.OnStart();
    }

    protected override void Move()
    {
        float before = _aside;
        _since += GameTime.Delta;
        _aside = Sways * (1 - SteadyMath.SinCos(_since * Quickly).Cos);
        Transform.Position += new Vector3(0, _aside - before, 0);
        base.Move();
    }
}
