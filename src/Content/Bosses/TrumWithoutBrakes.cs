using Varno.Content.Mobs;
using static Varno.Content.Bosses.Trum.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Trum without brakes: runs from wall to wall, turns to whoever is behind her, and every 20 seconds empties the whole pot at a wall.</summary>
public sealed class TrumWithoutBrakes : Trum
{
    private const int Pot = 3, Shots = 10;
    private const float StopsAhead = 6, Every = 20, Rest = 0.5f;

    private readonly VarnoTimer _since = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private MainStatus _then;

    private bool IsFull => _since.GetMillisecond() > Every * 1000;

    protected override void StartFight()
    {
        base.StartFight();
        _since.TimerStart();
    }

    protected override void Statuses()
    {
        base.Statuses();
        Omits(RunBack);
        On(Run, "run_loop").Enter(() => Advance(2 * RunSpeed)).Each(Drive).Until(static () => false);
        On(Skill3, "run_end").Enter(StopX).Then(() => { UpdateDirection(-Side); Go(_then); });
        Dies(Dead).At(0.59f, () => Sound("trum_rest")).At(0.9f, Stay);
        Move(Skill2, "skill_03", warns: () => { Sound("trum_full"); VarnoBattleUtility.CallSummonEnemyEvent(Transform, Summons); }).Times(Shots, 1, () => Pour(Pot), 0.5f).Until(() => Played > Shots).Then(3);
        On(Skill2, 3, "idle_loop").Enter(() => { _since.TimerStart(); SendOwlsHome(); }).For(Rest).Then(Idle);
    }

    /// <summary>One of her forms doesn't burst: she has run far enough, and stays where she is.</summary>
    private void Stay()
    {
        if (AiState == AI_STATE.mob_003) LieDown();
        else Explode();
    }

    protected override Enum NextMove() => Run;

    private void Drive()
    {
        if (IsFull)
        {
            if (AtWall) Turn(Skill2);
            return;
        }
        ThrowCup();
        if (!WallWithin(StopsAhead, Side)) return;
        if (NearestOfAll is { } hero && (hero.Transform.Position.X - NowPos.X) * Side < 0) Turn(Skill0);
        else Go(Skill0);
    }

    /// <summary>Hook owls come to pull people out of the tea. When it has run off, they may go.</summary>
    private static void SendOwlsHome()
    {
        foreach (var entry in Fight.Now.Foes.ToArray())
            if (entry.mEnemy is HookOwl { InGame: true } owl) owl.SetCD();
    }

    private void Turn(MainStatus then)
    {
        _then = then;
        Go(Skill3);
    }
}
