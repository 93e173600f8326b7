using static Varno.Content.Mobs.BrickMole.EmState;

namespace Varno.Content.Mobs;

/// <summary>Comes out, shoots once, and ducks, where only half of each hit reaches it. One kind walks about, the other waits under cover.</summary>
public class BrickMole : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum EmState { INIT, IDLE, HIDE_START, HIDE_LOOP, HIDE_END, HURT_LOOP, RUN_LOOP, TRY_SKL001, SKL_001 }

    protected const int WalkSpeed = 600, Covered = 50;
    private const int CoverTime = 1500;
    private const float SightDistance = 5, SightAngle = 90;

    [Part("ShootPoint")] private readonly Transform _muzzle = null!;

    public BrickMole() => AimPoint = new(0, 0.5f, 0);

    protected bool Waits => AiState == AI_STATE.mob_002;

    protected override void OnSpawned() => Go(IDLE);

    protected override void Statuses()
    {
        On(IDLE, "idle_loop").Enter(() => { StopX(); Cover(0); }).Until(() => true).Then(() => Go(Waits ? HIDE_START : RUN_LOOP));
        On(RUN_LOOP, "run_loop").Each(Walk);
        On(TRY_SKL001, "skill_01_start").Sounds("mole_up").Enter(() => { StopX(); Cover(0); }).Ticks(8).Then(SKL_001);
        On(SKL_001, "skill_01_end").Enter(Shoot).Ticks(17).Then(HIDE_START);
        On(HIDE_START, "skill_04_start").Ticks(7).Then(HIDE_LOOP);
        On(HIDE_LOOP, "skill_04_loop").Each(() => { Cover(Covered); if (Waits) LookOut(HIDE_END); }).Until(() => !Waits && AiTimer.GetMillisecond() > CoverTime).Then(HIDE_END);
        On(HIDE_END, "skill_04_end").Enter(() => Cover(0)).Ticks(8).Then(() => Go(Waits ? TRY_SKL001 : IDLE));
        On(HURT_LOOP, "hurt_loop").Enter(StopX);
        Stunned(HURT_LOOP, IDLE);
    }

    /// <summary>Those who wait under cover shoot as soon as they are out of it.</summary>
    protected void LeapsOut() => On(HIDE_LOOP, "skill_04_loop").Each(() => { Cover(Covered); LookOut(TRY_SKL001); });

    /// <summary>In every tick: whatever else works on it makes the sum anew.</summary>
    protected void Cover(int percent) => selfBuffManager.sBuffStatus.fReduceDmgPercent = percent;

    /// <summary>The host alone sees whom it attacks: between two heroes each player's copy would turn to another one, and walk away from the others.</summary>
    private void LookOut(EmState attack)
    {
        if (CheckHost() && IsReady(0) && Notices(SightDistance, SightAngle)) StopFor(attack);
    }

    protected virtual void Walk()
    {
        LookOut(TRY_SKL001);
        if (bWaitNetStatus) return;
        Advance(WalkSpeed);
        if (!AtWall && !LedgeAhead()) return;
        UpdateDirection(-Side);
        Advance(WalkSpeed);
    }

    protected virtual void Shoot() => FireAhead(0, _muzzle.Position);
}
