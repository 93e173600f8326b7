using static Varno.Content.Bosses.VittCup.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Spills in two directions, first up and down, then round and round.</summary>
public sealed class SpillingCup : VittCup
{
    private const int Straight = 51, Shots = 292, Step = 3;

    private int _count;

    protected override bool GoesOut => true;

    protected override void Statuses()
    {
        base.Statuses();
        On(Skill, "open_loop").Enter(() => { Stop(); _count = 0; }).Each(Spill).Until(() => _count == Shots).Then(GoHome);
    }

    private void Spill()
    {
        (float sin, float cos) = SteadyMath.SinCos(Math.Max(_count++ - Straight, 0) * Step * MathF.PI / 180);
        Fire(Attack, NowPos, new(-sin, cos, 0));
        Fire(Attack, NowPos, new(sin, -cos, 0));
    }
}

/// <summary>Aims, eleven times. What it spits splits in two along the wall that it meets.</summary>
public sealed class SplittingCup : VittCup
{
    private const int Shots = 11, Split = 2;
    private const float Every = 2, Near = 0.6f;

    private int _left;

    protected override bool GoesOut => true;

    protected override void Statuses()
    {
        base.Statuses();
        On(Skill, "open_loop").Enter(() => { Stop(); _left = Shots; }).For(Every).Then(1);
        On(Skill, 1, "open_loop").Enter(() => { Spit(); if (--_left == 0) GoHome(); }).For(Every).Then(1);
    }

    private void Spit()
    {
        PlaySE("BossSE", "vitt_spark");
        if (Fire(Attack, NowPos, Prey is { } hero ? Middle(hero) - NowPos : -Vector3.UnitY) is { } shot) shot.BackCallback = Part;
    }

    private void Part(object? ended)
    {
        if (ended is not BasicBullet { isHitBlock: true } shot || !InGame) return;
        PlaySE("BossSE", "vitt_split");
        Vector3 at = shot.Transform.Position with { Z = 0 };
        bool isWall = Physics2D.Ray(new(at.X - Near, at.Y), Vector2.UnitX, 2 * Near, Layers.Mask("Block")).Found && !Street.Below(at, 2 * Near, Near).Found;
        Vector3 way = isWall ? Vector3.UnitY : Vector3.UnitX;
        Fire(Split, at, way);
        Fire(Split, at, -way);
    }
}

/// <summary>Rushes from wall to wall, six times, always toward somebody.</summary>
public sealed class RushingCup : VittCup
{
    private const int Dashes = 6, Speed = 15_000;
    private const float Waits = 1, Longest = 3, Bump = 0.5f;

    private int _left;

    protected override void Statuses()
    {
        base.Statuses();
        On(Skill, "open_loop").Enter(() => { Sharpen(); Stop(); _left = Dashes; }).For(Waits).Then(1);
        On(Skill, 1, "open_loop").Enter(() => { PlaySE("BossSE", "vitt_dash"); Rush(Prey is { } hero ? Middle(hero) - NowPos : Ahead, Speed); })
            .Until(() => Controller.Collisions is { left: true } or { right: true } or { above: true } or { below: true } || AiTimer.GetMillisecond() > Longest * 1000).Then(() => { GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, Bump); Go(Skill, 2); });
        On(Skill, 2, "open_loop").Enter(Stop).For(Waits).Then(() => { if (--_left > 0) Go(Skill, 3); else GoHome(); });
        // From wall to wall small differences would grow: each dash begins at one place for everybody.
        On(Skill, 3, "open_loop").Each(() => Decide(Skill, 1)).For(Longest).Then(GoHome);
    }
}

/// <summary>Follows somebody until it is there, and boils over.</summary>
public sealed class FollowingCup : VittCup
{
    private const int Speed = 5000;
    private const float Patience = 20, Near = 0.6f, BoilTime = 5, Fair = 0.6f;

    [Part("Steam")] private readonly ParticleSystem _steam = null!;

    protected override void Statuses()
    {
        base.Statuses();
        On(Skill, "open_loop").Each(Follow).For(Patience).Then(GoHome);
        On(Skill, 1, "boil").With(_steam).Enter(() => { Stop(); PlaySE("BossSE", "vitt_pot"); }).For(Fair).Then(2);
        On(Skill, 2, "boil").With(_steam).Hums("vitt_boil_lp").Enter(Sharpen).For(BoilTime).Then(() => { FxManager.Instance.Play("fxuse_vitt_puff", NowPos, Quaternion.Identity); GoHome(); });
    }

    private void Follow()
    {
        if (Prey is not { } hero) Stop();
        else if (Middle(hero) - NowPos is var way && new Vector2(way.X, way.Y).Length() < Near) Go(Skill, 1);
        else Rush(way, Speed);
    }
}
