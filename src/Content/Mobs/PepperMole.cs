using static Varno.Content.Mobs.BrickMole.EmState;

namespace Varno.Content.Mobs;

/// <summary>A mole in a pepper mill: every few steps he ducks and spins, and whoever is close gets some.</summary>
public class PepperMole : BrickMole
{
    private const int Pace = WalkSpeed * 3 / 2, Mill = 1, Stands = 1;
    private const float SensorDistance = 5, SensorAngle = 90, AttackRange = 1;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Skill1Bullet")] private readonly CollideBullet _pepper = null!;
    [Part("Grind")] private readonly ParticleSystem _grind = null!;

    protected override void OnSpawned()
    {
        Arm(_body, 0);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(RUN_LOOP, Stands, "idle_loop").Enter(StopX).Each(Walk);
        On(HIDE_START, "skill_04_start").Enter(StopX).Ticks(7).Then(HIDE_LOOP);
        On(HIDE_LOOP, "spin").With(_grind).Strikes(Mill, _pepper).Enter(() => PlaySE("EnemySE", "em005_zauzae00_lp")).Each(() => Cover(Covered)).Ticks(31).Then(HIDE_END);
        On(HIDE_END, "skill_04_end").Enter(Rest).Ticks(8).Then(() => { EnemyWeapons[Mill].LastUseTimer.TimerStart(); Go(IDLE); });
        On(HURT_LOOP, "hurt_loop").Enter(StopX).Enter(Hush);
    }

    private void Rest()
    {
        Cover(0);
        Hush();
    }

    /// <summary>It grinds no more.</summary>
    private void Hush() => PlaySE("EnemySE", "em005_zauzae00_stop");

    /// <summary>Walks after whoever it sees, and waits before him until it can spin again.</summary>
    protected override void Walk()
    {
        if (IsReady(Mill) && CheckHost()) StopFor(HIDE_START);
        if (bWaitNetStatus) return;
        if (Notices(AttackRange, SensorAngle))
        {
            if (!CheckActStatus((int)RUN_LOOP, Stands)) Go(RUN_LOOP, Stands);
        }
        else if (CheckActStatus((int)RUN_LOOP, Stands)) Go(RUN_LOOP);
        else
        {
            if (!Notices(SensorDistance, SensorAngle) && (AtWall || LedgeAhead(Pace))) UpdateDirection(-Side);
            Advance(GetsOn(Pace) ? Pace : 0);
        }
    }
}
