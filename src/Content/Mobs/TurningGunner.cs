using static Varno.Content.Mobs.TurningGunner.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Never leaves its place. After a pause it turns slowly to whoever is behind it, or shoots at whoever is ahead.</summary>
public abstract class TurningGunner : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { IDLE, HURT, TURN, SHOOT }

    protected const int Gun = 1;
    private const float TurnTime = 1;

    /// <summary>What is heard while it turns.</summary>
    protected abstract string Creak { get; }

    protected override int? SeesBy => Gun;

    protected override void Statuses()
    {
        On(IDLE, "idle_loop").Until(() => AiTimer.GetMillisecond() >= EnemyData!.n_AI_TIMER).Then(1);
        On(IDLE, 1).Each(Choose);
        On(TURN, "idle_loop").Enter(() => PlaySE("EnemySE", Creak)).TurnsRound(TurnTime).Then(IDLE, 1);
    }

    private void Choose()
    {
        if (!Seek()) return;
        if (IsBehind(Target!)) Decide(TURN);
        else if (IsReady(Gun) && HeightOf(Target!) is > -1.5f and < 0.9f) Decide(SHOOT);
    }
}
