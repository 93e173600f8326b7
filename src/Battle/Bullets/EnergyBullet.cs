namespace Varno.Battle;

/// <summary>Waits where it was made until it is let go. Whoever runs into it is hit all the same.</summary>
public class EnergyBullet : BasicBullet
{
    private bool _goes;

    public void StartShoot() => _goes = !bIsEnd;

    protected override void OnStart()
    {
        _goes = false;
        base.OnStart();
    }

    protected override void Move()
    {
        if (_goes) base.Move();
    }
}
