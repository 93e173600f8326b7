using static Varno.Content.Bosses.SaltGuest.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A guest of salt: stands where he was put, until the wind blows him against a wall or his hostess slides by.</summary>
public class SaltGuest : PhasedEnemy
{
    public enum MainStatus { Idle }

    private const int Touch = 0;
    private const float Near = 1.8f;

    [Part("CollideBullet")] private readonly CollideBullet _salt = null!;

    public Ysa? Host { get; set; }

    public SaltGuest() => AimPoint = new(0, 0.6f, 0);

    protected override void OnSpawned()
    {
        Host = null;
        Go(Idle);
    }

    protected override void Statuses() => On(Idle).Strikes(Touch, _salt).Each(Stand).Until(static () => false);

    /// <summary>Only crumbs are left of him, however he went.</summary>
    protected override void Explosion()
    {
        base.Explosion();
        FxManager.Instance.Play("fxhit_salt_000", AimPosition, Quaternion.Identity);
    }

    private void Stand()
    {
        int push = Motion.Velocity.x + VarnoBattleUtility.GlobalVelocityExtra.x;
        bool breaks = push > 0 && Controller.Collisions.right || push < 0 && Controller.Collisions.left;
        if (breaks || Host is { InGame: true } host && host.IsSliding() && MathF.Abs(host.Transform.Position.X - NowPos.X) < Near) Kill();
    }
}
