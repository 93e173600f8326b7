using static Varno.Content.Bosses.Tapp.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Tapp in stripes. When half of him is gone he breathes out old paste, which holds the rest together; but not on a wall, when all of him is gone.</summary>
public sealed class TappStripes : Tapp
{
    private const int Paste = 4;
    private const float High = 0.1f;

    private bool _isPasted;

    protected override void OnSpawned()
    {
        _isPasted = false;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        Dies(Dead, "fall_loop").Enter(() => Motion.IgnoreGravity = false).Until(() => Grounded).Then(() =>
        {
            if (Seconds > High) Land();
            Go(Dead, 1);
        });
        On(Dead, 1, "dead").At(0.4f, Explode);
    }

    public override int Hurt(HurtPassParam hit)
    {
        int left = base.Hurt(hit);
        if (_isPasted || left < 1 || !IsCross) return left;
        _isPasted = true;
        Effect("fxduring_tapp_paste", new Vector3(Room.Center.X, Room.Min.Y + 1, 0));
        Sound("tapp_paste");
        return Heal(EnemyData!.n_ATK * (int)EnemyWeapons[Paste].BulletData!.f_EFFECT_X / 100);
    }
}
