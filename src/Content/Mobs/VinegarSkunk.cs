using static Varno.Content.Mobs.VinegarSkunk.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Stands there and sprays straight ahead until it is empty. Then it has to fill up again.</summary>
public class VinegarSkunk : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Empty_Idle, Skill_0 }

    private const int Tank = 1;
    /// <summary>Its vinegar flies over nobody's head, and onto no ledge.</summary>
    private const float Level = 1.5f;

    [Part("ShootPoint")] private readonly Transform _nozzle = null!;

    public VinegarSkunk() => AimPoint = new(0.2f, 0.5f, 0);

    protected override bool Snipes => true;
    /// <summary>It keeps its vinegar for whoever comes near.</summary>
    protected override bool ShootsFar => false;

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Each(() => { if (Seek() && !IsBehind(Target!) && MathF.Abs(HeightOf(Target!)) < Level && AiTimer.GetMillisecond() > EnemyData!.n_AI_TIMER) Decide(Skill_0); });
        On(Skill_0, "skill_01_start").Sounds("skunk_shake").Then(1);
        On(Skill_0, 1, "skill_01_loop").Empties(Tank, () => Fire(Tank, _nozzle, Ahead)).Then(Empty_Idle);
        On(Empty_Idle, "empty").Sounds("skunk_empty").Until(() => AiTimer.GetMillisecond() >= EnemyWeapons[Tank].BulletData!.n_RELOAD).Then(Idle);
    }
}
