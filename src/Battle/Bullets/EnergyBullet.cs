namespace Varno.Battle;

/// <summary>Waits where it was made until it is let go, or its time has come. Whoever runs into it is hit all the same.</summary>
public class EnergyBullet : BasicBullet
{
    private bool _goes;
    private double _began;

    /// <summary>It lets itself go after so many seconds.</summary>
    [TemplateField] public bool AutoCharge;
    [TemplateField] public float AutoChargeTime = 1;

    public void StartShoot(bool canShot)
    {
        if (!bIsEnd) _goes = canShot;
    }

    protected override void OnStart()
    {
        (_goes, _began) = (false, GameTime.Now);
        base.OnStart();
    }

    protected override void Move()
    {
        if (_goes || AutoCharge && GameTime.Now - _began > AutoChargeTime) base.Move();
    }
}
