using static Varno.Content.Mobs.LidCrab.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Walks behind a lid that nothing comes through, and lowers it to shoot. Whatever comes from above or behind gets past it.</summary>
public class LidCrab : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Walk, Shoot }

    protected const int WalkSpeed = 3000;
    /// <summary>Shoots past that part of its clip.</summary>
    protected const float ShootRange = 5, Shot = 0.46f;
    /// <summary>So much steeper than level, in units down for each ahead, a shot gets over the lid.</summary>
    private const float Steep = 0.5f;
    /// <summary>A belt may carry it so much farther away before it comes after him: at the edge of its range it would only flutter.</summary>
    private const float Slack = 1;

    [Part("ShootPoint")] private readonly Transform _muzzle = null!;

    private bool _isCovered;

    public LidCrab() => (AimPoint, FallDownSE) = (new(0, 0.8f, 0), ["EnemySE", "em007_vorthel02"]);

    protected override bool SeeksFarOff => true;

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Hide).Each(LookAround);
        On(Walk, "run_loop").Enter(() => { Advance(WalkSpeed); _isCovered = true; }).Each(Approach);
        On(Shoot, "skill_01").Sounds("crab_lid").Enter(Open).At(Shot, Spit).Then(Idle);
    }

    protected void Hide()
    {
        StopX();
        _isCovered = true;
    }

    protected void Open()
    {
        StopX();
        _isCovered = false;
    }

    /// <summary>The admiral also shoots up at whoever stands on a ledge.</summary>
    protected void Spit()
    {
        Vector3 muzzle = _muzzle.Position with { Z = 0 };
        if (IsBoss && Target is { } prey && Exists(prey) && Middle(prey) - muzzle is { Y: > 1 } way) Fire(0, muzzle, way);
        else FireAhead(0, _muzzle.Position);
    }

    public override bool IsGuarded(Vector3 way) => _isCovered && way.X * Side < 0 && way.Y > -Steep * MathF.Abs(way.X);

    protected virtual void LookAround()
    {
        if (!Seek()) return;
        UpdateDirection();
        if (DistanceX(Target!) >= ShootRange + (Motion.Carried == 0 ? 0 : Slack))
        {
            if (GetsNearer(Target!, WalkSpeed)) Decide(Walk);
        }
        else if (IsReady(0)) Decide(Shoot);
    }

    protected virtual void Approach()
    {
        if (!WalksUp(WalkSpeed)) StopFor(Idle);
        else if (DistanceX(Target!) < ShootRange) StopFor(IsReady(0) ? Shoot : Idle);
    }
}
