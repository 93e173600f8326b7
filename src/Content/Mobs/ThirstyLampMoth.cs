namespace Varno.Content.Mobs;

/// <summary>A Lamp Moth that gets better with every sip of light.</summary>
public class ThirstyLampMoth : LampMoth
{
    private const int Sip = 10, Taste = 1;

    protected override void OnCreated()
    {
        base.OnCreated();
        Body.HitCallback = _ => Drink();
    }

    /// <summary>A tenth of its health, and never more than it had.</summary>
    private void Drink()
    {
        Hp = Math.Min(Hp + MaxHp / Sip, MaxHp);
        UpdateHurtAction();
        PlaySeldom("BattleSE", "bt_hp02");
        if (EnemyWeapons.Length > Taste) FxManager.Instance.Play(EnemyWeapons[Taste].BulletData!.s_HIT_FX, AimPosition, Quaternion.Identity);
    }
}
