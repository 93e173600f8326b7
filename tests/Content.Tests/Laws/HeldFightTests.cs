using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>A talk holds everybody in the middle of a fight, which goes on as if it had never been.</summary>
public class HeldFightTests : DuelFixture
{
    private const int Begins = 5 * Second, Lasts = 3 * Second, Whole = 12 * Second;
    private static readonly Place Here = new(1, Away: 4);

    [Fact]
    public void A_talk_changes_nothing_in_what_follows_and_nobody_trembles_meanwhile()
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false))
        {
            List<Moment> quiet = Fight(row, false, out _), held = Fight(row, true, out string? trembles);
            if (trembles is not null) faults.Add($"{row.n_ID} {row.s_NAME} {trembles}");
            if (Difference(quiet, held) is { } fault) faults.Add($"{row.n_ID} {row.s_NAME} {fault} after a talk");
        }
        Faults.None(faults);
    }

    private List<Moment> Fight(MOB_TABLE row, bool talks, out string? trembles)
    {
        trembles = null;
        Begin();
        EnemyControllerBase foe = Meet(row, Here);
        int begins = GameLogicUpdateManager.GameFrame + Begins;
        // Whoever has just been hit is safe for a moment, whatever is held.
        List<Moment> fight = Watch(foe, Here, Whole, over: () => GameLogicUpdateManager.GameFrame > begins && !Prey.Wounds.IsSafe);
        if (talks && foe.InGame)
        {
            Order(STAGE_CTRL_EVENT.CTRL_LOCK_ALLENEMY);
            Ticks(2);
            Vector3 stood = foe.Transform.Position;
            for (int end = GameLogicUpdateManager.GameFrame + Lasts; GameLogicUpdateManager.GameFrame < end; Frames())
                if (foe.Transform.Position != stood) trembles = $"is drawn at {foe.Transform.Position} and at {stood}";
            Order(STAGE_CTRL_EVENT.CTRL_UNLOCK_ALLENEMY);
        }
        int hits = Hits(fight);
        fight.AddRange(Watch(foe, Here, Whole - fight.Count).Select(now => now with { Hits = now.Hits + hits }));
        return fight;
    }

    private static void Order(STAGE_CTRL_EVENT order)
    {
        StageHelper.Instance.bEnemyActive = order == STAGE_CTRL_EVENT.CTRL_UNLOCK_ALLENEMY;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_OBJ_CTRL, (SceneObject?)null, new StageCtrlInsTruction { tStageCtrl = (int)order });
    }
}
