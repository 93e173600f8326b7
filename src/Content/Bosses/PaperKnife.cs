using static Varno.Content.Bosses.PaperKnife.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A paper knife that stands where it was thrown. Nobody can pull it out; it bursts when its owner shuts the book.</summary>
public sealed class PaperKnife : PhasedEnemy
{
    public enum MainStatus { Idle, Die }

    private const int Touch = 0, Blast = 1;
    private const float Settles = 1, TimeToDead = 1, BlastTime = 0.3f;

    [Part("CollideBullet")] private readonly CollideBullet _edge = null!;
    [Part("Blast")] private readonly CollideBullet _blast = null!;

    protected override void OnSpawned()
    {
        (AllowAutoAim, bDeadShock, Motion.IgnoreGravity) = (false, false, true);
        Go(Idle);
    }

    /// <summary>A ring shows how far the blast will reach.</summary>
    public void SetDead()
    {
        if (Is(Idle)) Go(Die);
    }

    /// <summary>Its edge waits until whoever stood where it came down has felt that, or is gone.</summary>
    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).For(Settles).Then(1);
        On(Idle, 1, "idle_loop").Strikes(Touch, _edge);
        On(Die, "stuck_loop").Enter(() => FxManager.Instance.Play("fxuse_cast_ring", NowPos, Quaternion.Identity)).For(TimeToDead).Then(1);
        On(Die, 1, "stuck_loop").Strikes(Blast, _blast).Enter(() =>
        {
            FxManager.Instance.Play("fxuse_cast_burst", AimPosition, Quaternion.Identity);
            PlaySE("BossSE", "cast_burst");
        }).For(BlastTime).Then(BackToPool);
    }

    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);
}
