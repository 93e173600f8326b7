using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Carter with tongs: he walks up to somebody, strikes several times without a pause, and then needs one.</summary>
public class Tongsman : Carter
{
    /// <summary>The first of the phases in which he swings, and of those in which he stands open.</summary>
    private const int Swings = 10, Ends = 20, Blows = 5;
    /// <summary>Ticks.</summary>
    private const int Stuck = 3;
    private const float Height = 1.5f, Timing = 0.46f, Warning = 0.4f;

    /// <summary>What is seen of each blow.</summary>
    private static readonly string[] Lights = ["fxuse_tongs_000", "fxuse_tongs_001", "fxuse_tongs_002", "fxuse_tongs_003", "fxuse_tongs_004"];

    [Part("Blade")] private readonly CollideBullet _tongs = null!;

    private int _swing;

    /// <summary>His last blow stops for a moment in whoever it hits.</summary>
    [Tick] private int _stuck;

    protected override WeaponType Holds => WeaponType.Melee;
    protected override float Nearer => 1.5f;

    /// <summary>Whoever has just come has had half of his rest.</summary>
    protected override void OnSpawned()
    {
        base.OnSpawned();
        EnemyWeapons[Hand].LastUseTimer.TimerStart();
        EnemyWeapons[Hand].LastUseTimer.SetTime(EnemyWeapons[Hand].BulletData!.n_RELOAD / 2);
        _stuck = 0;
    }

    protected override void Attacks()
    {
        _tongs.HitCallback = _ => { if (CheckActStatus((int)Idle, Swings + Blows - 1)) _stuck = GameLogicUpdateManager.GameFrame + Stuck; };
        for (int i = 0; i < Blows; i++)
        {
            string light = Lights[i];
            On(Idle, Swings + i, $"melee_stand_atk{i + 1}_start").With(_tongs).Enter(StopX).Enter(_tongs.BackToPool).Each(Hold).At(Timing, () => Strike(light)).Then(Next);
            On(Idle, Ends + i, $"melee_stand_atk{i + 1}_end").Then(() => { EnemyWeapons[Hand].LastUseTimer.TimerStart(); Rest(); });
        }
        // He lifts them first.
        On(Idle, Aims, "stand_loop").Enter(() => PlaySE("EnemySE", "carter_tongs")).For(Warning).Then(Idle, Swings);
    }

    /// <summary>Before a wall he waits for whoever is behind it.</summary>
    protected override void Attack()
    {
        if (!IsReady(Hand) || MathF.Abs(Target!.Transform.Position.Y - NowPos.Y) >= Height || DistanceX(Target) > Near && !LedgeAhead(WalkSpeed)) return;
        _swing = 0;
        Go(Idle, Aims);
    }

    protected override void Reload() => Go(Idle);

    private void Hold()
    {
        if (GameLogicUpdateManager.GameFrame < _stuck) Animator!.Speed = 0;
    }

    private void Strike(string light)
    {
        Arm(_tongs, Hand);
        FxManager.Instance.Play(light, NowPos, Side > 0 ? HeroLooks.NormalQuaternion : HeroLooks.ReversedQuaternion);
    }

    private void Next()
    {
        int most = Math.Min(Blows, EnemyWeapons[Hand].BulletData!.n_MAGAZINE);
        if (++_swing < most) Go(Idle, Swings + _swing);
        else Go(Idle, Ends + most - 1);
    }
}
