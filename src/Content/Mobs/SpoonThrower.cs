using static Varno.Content.Mobs.SpoonThrower.EmState;

namespace Varno.Content.Mobs;

/// <summary>Never walks: splashes whoever is close, and throws at whoever is farther away, through the whole picture when nobody else is left of a fight.</summary>
public class SpoonThrower : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum EmState { BORN = 1, IDLE, HURT, TRY_SKL_001, SKL_001, TRY_SKL_002, SKL_002 }

    private const float Close = 2.3f, Far = 8, Across = 16, SightAngle = 70;
    private const int SplashTime = 250;

    [Part("ShootPoint")] private readonly Transform _spoon = null!;
    [Part("Splash")] private readonly CollideBullet _soup = null!;

    public SpoonThrower() => AimPoint = new(0, 0.9f, 0);

    protected override bool Snipes => true;

    protected override void OnSpawned() => Go(BORN);

    protected override void Statuses()
    {
        On(BORN, "idle_loop").Enter(StopX).Until(() => Grounded).Then(IDLE);
        On(IDLE, "idle_loop").Each(Choose);
        On(TRY_SKL_001, "skill_02_start").Sounds("spoon_stir").Ticks(11).Then(SKL_001);
        On(SKL_001, "skill_02_end").Enter(Splash).Ticks(44).Then(IDLE);
        On(TRY_SKL_002, "skill_01_start").Ticks(6).Then(SKL_002);
        On(SKL_002, "thrown").Enter(() => (Fire(1, _spoon, Ahead) as CrossBullet)?.Lob(TargetPos.vec3, atMost: CrossBullet.Longest)).Ticks(25).Then(IDLE);
        On(HURT, "hurt_loop");
        Stunned(HURT, IDLE);
    }

    protected override void Begin(int status)
    {
        UpdateDirection(TargetSide);
        base.Begin(status);
    }

    private void Choose()
    {
        if (!CheckHost()) return;
        if (IsReady(0) && Notices(Close, SightAngle)) Decide(TRY_SKL_001);
        else if (IsReady(1) && Notices(ShootsFar ? Across : Far, SightAngle)) Decide(TRY_SKL_002);
    }

    private void Splash()
    {
        EnemyWeapons[0].LastUseTimer.TimerStart();
        _soup.Transform.LocalPosition = Ahead;
        Arm(_soup, 0);
        _soup.SetDuration(SplashTime);
        PlaySE("EnemySE", "em008_soup");
        FxManager.Instance.Play("fxuse_soup_000", _soup.Transform.Position, Quaternion.Identity);
    }
}
