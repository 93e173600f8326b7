using static Varno.Content.Mobs.CiderBull.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Scrapes the ground, runs faster and faster, and never turns. A wall at full speed is its end, and that of whoever stands there.</summary>
public class CiderBull : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, SK_1, Walk, Ski, Explosion = 5 }

    private const int Gain = 350, SlowGain = 175, Wild = 6000, Blast = 1;
    private const float Farthest = 20, Free = 5, Low = 0.3f;

    [Part("Blast")] private readonly CollideBullet _blast = null!;

    public CiderBull() => (AimPoint, FallDownSE) = (new(0, 0.5f, 0), ["EnemySE02", "em035_knot"]);

    protected override void OnSpawned()
    {
        bDeadShock = false;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(StopX).Each(() => { if (Seek() && DistanceX(Target!) < Farthest && HasWay()) Decide(SK_1); });
        On(SK_1, "skill_01").Enter(() => { StopX(); PlaySE("EnemySE", "em065_fizz"); }).Then(Walk);
        On(Walk, "run_loop").Each(Run).Then(Ski);
        On(Ski, "ski_loop").Sounds("bull_ski").Each(Glide);
        On(MainStatus.Explosion, "ski_loop").Until(() => AtWall).Then(1);
        On(MainStatus.Explosion, 1).Strikes(Blast, _blast).Enter(() => { StopX(); FxManager.Instance.Play("fxuse_cider_000", AimPosition, Quaternion.Identity); }).Ticks(3).Then(Kill);
    }

    /// <summary>Neither a wall nor an edge would end its run before it has begun.</summary>
    private bool HasWay() => !LedgeAhead(Wild) && !WallAhead(0, IsAhead(Target!) ? MathF.Max(Free, DistanceX(Target!)) : Free);

    private bool IsAhead(VarnoCharacter hero) => (hero.Transform.Position.X - NowPos.X) * Side > 0;

    private bool WallAhead(float lower, float far = Free) =>
        VarnoBattleUtility.RaycastIgnoreSelf(new(AimPosition.X, AimPosition.Y - lower), new(Side, 0), far, Controller.collisionMask, Transform).Found;

    private void Run()
    {
        Motion.Velocity.x += Side * Gain;
        if (LedgeAhead()) Go(Idle);
    }

    /// <summary>It runs faster for whoever is before it, or for nobody at all: once it has run past somebody, it keeps its pace. At a wall for which it is too slow it gives up.</summary>
    private void Glide()
    {
        if (Motion.AtPit) Go(Idle);
        else if (!WallAhead(Low) && !AtWall) Motion.Velocity.x += !Seek() || IsAhead(Target!) ? Side * SlowGain : 0;
        else if (Motion.Velocity.x * Side > Wild) Decide(MainStatus.Explosion);
        else if (AtWall) Go(Idle);
    }
}
