using static Varno.Content.Mobs.EM027_Controller.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Walks behind a lid that nothing comes through, and lifts it to shoot.</summary>
public class EM027_Controller : PhasedEnemy
{
    public enum MainStatus { Idle, Walk, Shoot }

    private const int WalkSpeed = 3000, Body = 0;
    private const float ShootRange = 5;

    [Part("ShootPoint")] private readonly Transform _muzzle = null!;

    public EM027_Controller() => (AimPoint, FallDownSE) = (new(0, 0.8f, 0), ["EnemySE", "em007_vorthel02"]);

    protected override void OnSpawned() => Go(Idle);

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(() => { StopX(); Cover(true); }).Each(LookAround);
        On(Walk, "run_loop").Enter(() => { Advance(WalkSpeed); Cover(true); }).Each(Approach);
        On(Shoot, "skill_01").Enter(() => { StopX(); Cover(false); }).At(0.46f, () => Fire(0, _muzzle, Ahead)).Then(Idle);
    }

    private void Cover(bool on)
    {
        GuardTransform!.Clear();
        if (on) GuardTransform.Add(Body);
    }

    private void LookAround()
    {
        if (!Seek()) return;
        UpdateDirection();
        if (DistanceX(Target!) >= ShootRange)
        {
            if (!LedgeAhead(WalkSpeed)) Go(Walk);
        }
        else if (IsReady(0)) Go(Shoot);
    }

    private void Approach()
    {
        if (!Seek())
        {
            Go(Idle);
            return;
        }
        UpdateDirection();
        Advance(WalkSpeed);
        if (DistanceX(Target!) < ShootRange) Go(IsReady(0) ? Shoot : Idle);
        else if (LedgeAhead()) Go(Idle);
    }
}
