using static Varno.Content.Bosses.Harl.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Harl as a guest: he has smelled the laid table, walks up to it and fights nobody who isn't in his way. On the way he can be hurt.</summary>
public sealed class HarlAtTheFeast : Harl
{
    private const int Walk = 1500;
    private const float There = 0.2f;

    private float Way => FreeAutoAimSystem.GetClosestEventSpot(Transform)?.Position.X - NowPos.X ?? Side;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        AllowAutoAim = true;
        StartFight();
    }

    protected override void Statuses()
    {
        base.Statuses();
        Omits(ShootClaw, PullClaw, Jump, PushAttack);
        On(Idle, "run_loop").Each(() => { UpdateDirection(MathF.Sign(Way)); Advance(Walk); }).Until(() => MathF.Abs(Way) < There).Then(1);
        On(Idle, 1, "idle_loop").Enter(StopX).Until(() => MathF.Abs(Way) > 2 * There).Then(Idle);
    }
}
