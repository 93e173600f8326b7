using static Varno.Content.Bosses.Rond.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Rond at his second table: while he serves, the next guests are on their way. Which ones depends on the course and on the side.</summary>
public sealed class RondSecondTable : Rond
{
    private const int Delay = 3 * 20;

    /// <summary>Guests on their way, by the number that calls them.</summary>
    private readonly record struct Guests([field: Tick] int ComeAt, int Call);

    private readonly Queue<Guests> _invited = new();

    /// <summary>Without the dome he falls asleep over his table between the courses, and nobody is on the way.</summary>
    protected override bool HoldsDome => AiState < AI_STATE.mob_003;

    protected override MainStatus InBetween() => HoldsDome ? base.InBetween() : NextAction;

    protected override void Statuses()
    {
        base.Statuses();
        // He serves nothing before half of his health is gone, so nothing else wakes him.
        if (!HoldsDome) On(NextAction, "dozes_loop").Hums("mott_breath_lp").Enter(StopX).Until(() => IsCross && Seconds * 1000 > EnemyData!.n_AI_TIMER).Then(Idle);
    }

    protected override void OnSpawned()
    {
        _invited.Clear();
        base.OnSpawned();
    }

    protected override void Invite(MainStatus move)
    {
        if (move == Skill_03 || !HoldsDome) return;
        int guests = move switch { Skill_01 => Side > 0 ? 996 : 998, Skill_04 => Side > 0 ? 995 : 997, _ => 999 };
        _invited.Enqueue(new(GameLogicUpdateManager.GameFrame + Delay, guests));
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        while (Hp > 0 && _invited.TryPeek(out var next) && next.ComeAt < GameLogicUpdateManager.GameFrame) VarnoBattleUtility.CallSummonEnemyEvent(Transform, _invited.Dequeue().Call);
    }
}
