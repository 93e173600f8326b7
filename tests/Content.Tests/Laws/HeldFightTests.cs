using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>A talk or a pause stops everybody in the middle of a fight, which goes on as if it had never been.</summary>
public class HeldFightTests : DuelFixture
{
    private const int Begins = 5 * Second, Whole = 12 * Second;
    /// <summary>Frames until everybody has come to the end of his tick, and how long it lasts then.</summary>
    private const int Settles = 6, Lasts = 150;
    /// <summary>It may end in the middle of a tick: so far runs whoever is fastest, and what hurts by touch does so a round later.</summary>
    private const int Late = 7, Step = 600;
    private static readonly Place Here = new(1, Away: 4);

    [Fact]
    public void Neither_a_talk_nor_a_pause_changes_what_follows_and_nobody_moves_meanwhile()
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false))
        {
            string? trembles = null;
            List<Moment> quiet = Fight(row, null), held = Fight(row, foe => trembles = Talk(foe)), paused = Fight(row, null, pauses: true);
            if (trembles is not null) faults.Add($"{row.n_ID} {row.s_NAME} {trembles}");
            if (Difference(quiet, held, late: Late, step: Step) is { } fault) faults.Add($"{row.n_ID} {row.s_NAME} {fault} after a talk");
            if (Difference(quiet, paused, late: 1, step: 10) is { } other) faults.Add($"{row.n_ID} {row.s_NAME} {other} after a pause");
        }
        Faults.None(faults);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_shot_whose_foe_is_gone_hurts_nobody_in_a_talk(bool talks)
    {
        const int WheelGunner = 1021, Fires = 45;
        Begin();
        EnemyControllerBase gunner = Meet(Foe(WheelGunner), Here);
        gunner.UpdateStatus((int)Mobs.WheelGunner.MainStatus.Shoot, "", null);
        Frames(Fires);
        gunner.Hp = 0;
        if (talks) Talk(true);
        int health = Prey.Hp;
        Frames(Lasts);
        Assert.Equal(talks, Prey.Hp == health);
        if (talks) Talk(false);
    }

    private List<Moment> Fight(MOB_TABLE row, Action<EnemyControllerBase>? stop, bool pauses = false)
    {
        Begin();
        EnemyControllerBase foe = Meet(row, Here);
        int begins = GameLogicUpdateManager.GameFrame + Begins;
        // Whoever has just been hit is safe for a moment, whatever is held.
        List<Moment> fight = Watch(foe, Here, Whole, over: () => GameLogicUpdateManager.GameFrame > begins && !Prey.Wounds.IsSafe);
        if (foe.InGame) stop?.Invoke(foe);
        int hits = Hits(fight);
        fight.AddRange(Watch(foe, Here, Whole - fight.Count, pauses ? Pause(0, Lasts) : null).Select(now => now with { Hits = now.Hits + hits }));
        return fight;
    }

    /// <summary>Tells if it moves meanwhile.</summary>
    private static string? Talk(EnemyControllerBase foe)
    {
        string? trembles = null;
        Talk(true);
        Frames(Settles);
        Vector3 stood = foe.Transform.Position;
        for (int i = 0; i < Lasts; i++)
        {
            Frames();
            if (foe.Transform.Position != stood) trembles = $"is drawn at {foe.Transform.Position} and at {stood}";
        }
        Talk(false);
        return trembles;
    }

    private static void Talk(bool on)
    {
        StageHelper.Instance.bEnemyActive = !on;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_OBJ_CTRL, (SceneObject?)null, new StageCtrlInsTruction { tStageCtrl = (int)(on ? STAGE_CTRL_EVENT.CTRL_LOCK_ALLENEMY : STAGE_CTRL_EVENT.CTRL_UNLOCK_ALLENEMY) });
    }
}
