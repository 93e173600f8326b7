/*
 * Plays short stage scripts and hand-built events in a flat street and checks their order, their
 * timing and what they hold back meanwhile. A script starts when Put brings the hero to its mark,
 * and its progress is read from Calls, where the numbers of called events gather in order. Other
 * tests skip the script and build a single MapObjEvent through Thing, which runs at once or waits
 * for a touch. Tables, layouts and listeners that an event uses have to be ready before it starts.
 * Until waits for a condition with a time limit, while Frames passes a fixed stretch whose length
 * is part of the test.
 */
using static Varno.Game.Controls.ButtonId;

namespace Varno.Battle.Tests;

/// <summary>How a stage's events follow each other: scripts, routes, groups, and what they hold meanwhile.</summary>
public class StageEventTests : BattleFixture
{
    /// <summary>
    /// A stands in column 10 and P in column 16, so their middles are at x 10.5 and 16.5, and the
    /// ground ends at y 2. A test gives these marks words, or replaces those it has no use for.
    /// </summary>
    private const string Street = """
        ................................
        ................................
        ................................
        ................................
        ................................
        ................................
        ..@.......A.....P.............E.
        ################################
        ################################
        """;

    /// <summary>
    /// The number under which a mark is called: 'A' gives 100 + 65 - 48 = 117 and 'P' gives 132.
    /// </summary>
    private static int Id(char letter) => 100 + letter - '0';

    [Fact]
    public void Whoever_is_dazed_as_the_stage_is_won_stands_still_as_well()
    {
        Hero hero = Play(Street.Replace('A', '.').Replace('P', '.'), "E end");
        const int daze = 60;
        Data.CONDITION_TABLE_DICT[daze] = new() { n_ID = daze, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.DEBUFF_STOP_ACT, n_MAX_STACK = 1, n_DURATION = 1 };
        hero.selfBuffManager.AddBuff(daze, 0, 0, 0);
        // The stun shows only after a tick, so the daze has to be working before the stage is won.
        Ticks();
        Assert.True(hero.IsStun);
        // Nobody needs to hear of it.
        StageHelper.Instance.nLastStageID = 0;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
        Ticks();
        float from = hero.Transform.Position.X;
        hero.Down.Add(RIGHT);
        Ticks(15);
        // He is no longer stunned, so it is the input lock that keeps him in place while RIGHT is
        // held for 15 ticks.
        Assert.Equal((false, true, from), (hero.IsStun, hero.EventLockInput, hero.Transform.Position.X));
    }

    [Fact]
    public void A_skipped_wait_is_over_even_when_the_next_step_takes_its_time()
    {
        // The jump passes over the long wait and the call of A and goes on with the walk to P.
        Hero hero = Play(Street, """
            A script
              CTRL_GOTO_STEP nParam1=3
              wait 9
              call A
              walk P
              wait .2
              call P
            P event CALL_EVENT_ID bUB2D=false
            E end
            """);
        Put(hero, 10.5f, 2);
        // Four is less than the skipped nine, so a wait that still counted would fail here.
        Until(() => hero.Transform.Position.X > 16.4f, within: 4);
        // The walk must end before the script goes on. A call of P now would mean that it had run
        // ahead, and a call of A that the jump had missed its step.
        Assert.Empty(Calls);
        Until(() => Calls.Count > 0, within: 0.5f);
        Assert.Equal([Id('P')], Calls);
    }

    /// <summary>Whoever does something else is waited for no longer than half a minute.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_script_shows_the_player_something_and_waits_until_he_does_it_himself(bool does)
    {
        Hero hero = Play(Street, """
            A script
              hold
              press RIGHT .3
              wait .5
              press JUMP
              wait .1
              call A
              wait 1
              free
              CTRL_WAIT_PLAYERACT nParam1=6 nParam2=-1
              call P
            P event CALL_EVENT_ID bUB2D=false
            E end
            """);
        Put(hero, 10.5f, 2);
        Until(() => Calls.Contains(Id('A')), within: 1);
        // The pressed keys act like the player's own: RIGHT has carried him past 11, and JUMP is
        // still at work when A is called, .1 later.
        Assert.True(hero.Transform.Position.X > 11 && hero.CurMainStatus == HeroStatus.MainStatus.JUMP);
        // Two seconds, of which the script's own wait takes one. The wait for the player has then
        // lasted about one second and must still hold P back.
        Frames(120);
        Assert.DoesNotContain(Id('P'), Calls);
        if (does) hero.Down.Add(JUMP);
        else Frames(28 * 60);
        Until(() => Calls.Contains(Id('P')), within: does ? 0.5f : 2);
    }

    /// <summary>
    /// The first visit runs "first" and "both", which calls A twice; a later one runs "later" and
    /// "both", which calls P and then A.
    /// </summary>
    [Theory, InlineData(true, "AA"), InlineData(false, "PA")]
    public void A_script_has_parts_for_whoever_comes_for_the_first_time_and_for_all_others(bool isFirst, string calls)
    {
        const int here = 1;
        Hero hero = Play(Street, """
            A script
              first
              wait .3
              call A
              later
              call P
              both
              wait .1
              call A
            P event CALL_EVENT_ID bUB2D=false
            E end
            """);
        (Data.STAGE_TABLE_DICT[here], StageHelper.Instance.nLastStageID) = (new() { n_ID = here, n_DIFFICULTY = 1 }, here);
        // An entry for the stage, even an empty one, is enough to make this a later visit.
        if (!isFirst) Net.dicStage[here] = new();
        Put(hero, 10.5f, 2);
        Until(() => Calls.Count == 2, within: 1);
        Assert.Equal(calls.Select(Id), Calls);
    }

    /// <summary>
    /// The second number of the timer is what the clock shows at first, and it counts upwards from
    /// there.
    /// </summary>
    [Theory]
    [InlineData(0, "0:00", "0:01")]
    [InlineData(1, "0:01", "0:02")]
    public void A_script_tells_the_player_his_keys_his_way_and_his_time(int sinceStart, string first, string next)
    {
        Hero hero = Play(Street, $"""
            A script
              CTRL_START_TIMER nParam1=90 nParam2={sinceStart}
              CTRL_SHOW_ALWAYSHINTMESSAGE sMsg=HINT nParam1=3
              CTRL_SHOW_RANGEBAR nParam1=10 nParam2=20
              CTRL_SHOW_CTRLHINT
              call P
            P event CALL_EVENT_ID bUB2D=false
            E end
            """);
        VarnoTextDataManager.Reader = new();
        // The 3 given with the message fills the {0}, so the player reads "3 left".
        VarnoTextDataManager.Instance.LOCALIZATION_TABLE_DICT["HINT"] = new() { w_KEY = "HINT", w_ENG = "{0} left" };
        LocalizationManager.Instance.LoadVarnoTextTable();
        foreach (string name in new[] { "UI_BattleInfo", "UI_CtrlHint", "CtrlHintRow" }) Layouts.Add(name + ".layout", File.ReadAllText(Path.Combine(Assets, $"ui/battle/{name}.layout")));
        // The script writes into this copy, so it has to exist before the hero steps on A.
        Transform hud = Layouts.Find("UI_BattleInfo")!.Copy(UIManager.Instance.UI_Parent).Transform;
        Put(hero, 10.5f, 2);
        Until(() => Scenes.FindFirst<CtrlHintUI>() is { IsLock: false }, within: 2);
        Assert.Equal((first, "3 left"), (Read("time"), Read("lasting")));
        // The step that shows the keys holds the script until the hint is closed, so P hasn't been
        // called yet.
        Assert.Empty(Calls);
        // Nobody fights while the player reads.
        int tick = GameLogicUpdateManager.GameFrame;
        Frames(30);
        // Frames go on while the hint is open, but the fight's own count stands still.
        Assert.Equal(tick, GameLogicUpdateManager.GameFrame);
        Scenes.FindFirst<CtrlHintUI>()!.OnClickCloseBtn();
        Until(() => Calls.Count > 0, within: 1);
        Put(hero, 15, 2);
        // The bar runs from 10 to 20, and at 15 the hero has half of it behind him: (15 - 10) /
        // (20 - 10) = 0.5.
        Assert.Equal(0.5f, hud.FindDeep("acrossBar")!.SceneObject.Get<Image>()!.FillAmount, 2);
        Until(() => Read("time") == next, within: 2);

        string Read(string part) => hud.FindDeep(part)!.SceneObject.Get<Text>()!.Value;
    }

    /// <summary>Kinds for which stage texts have no word of their own.</summary>
    [Fact]
    public void An_event_changes_keys_picture_and_clock()
    {
        Hero hero = Play(Street.Replace("P..", "P.Q", StringComparison.Ordinal), """
            A script
              CTRL_SWITCH_STAGETIME nParam1=0
              call P
              call Q
            P event SWITCH_CTRLBTN nType=5 bUB2D=false
            Q event CAMERA_FOV fDelayTime=20 bUB2D=false
            E end
            """);
        StageUpdate stage = StageResManager.GetStageUpdate()!;
        Camera eye = VarnoSceneManager.Instance.MainCamera!;
        (int keys, float seen) = (stage.nBtnStatus, eye.FieldOfView);
        // The hero stays at A, away from P and Q, so these two work because they are called and
        // not because he touches them.
        Put(hero, 10.5f, 2);
        Until(() => !stage.gbAddStageUseTime && stage.nBtnStatus != keys, within: 1);
        Until(() => eye.FieldOfView < seen - 5, within: 2);
    }

    [Fact]
    public void The_camera_looks_at_a_place_and_comes_back_without_a_jump()
    {
        Hero hero = Play(Street, """
            A script
              camera P 1
              call A
              wait .2
              camera
              call P
            P event CALL_EVENT_ID bUB2D=false
            E end
            """);
        Transform eye = VarnoSceneManager.Instance.MainCamera!.Transform;
        Put(hero, 10.5f, 2);
        hero.Down.Add(RIGHT);
        Until(() => Calls.Contains(Id('A')), within: 2);
        // RIGHT is held all the while, yet he is still at 10.5: he can't walk off while the camera
        // is away at P.
        Assert.Equal((16.5f, 10.5f), (eye.Position.X, MathF.Round(hero.Transform.Position.X, 2)));
        float last = eye.Position.X, fastest = 0;
        // The condition is also the probe: each time it is asked, it keeps the largest step the
        // camera has made since the last time.
        Until(() =>
        {
            (fastest, last) = (MathF.Max(fastest, MathF.Abs(eye.Position.X - last)), eye.Position.X);
            return Calls.Contains(Id('P'));
        }, within: 2);
        Frames(30);
        // The lower bound shows that the camera did travel, and the upper one that it did so
        // gradually. A jump back over most of the six units would lie far above 0.3.
        Assert.InRange(fastest, 0.05f, 0.3f);
        // The key is still down, so he walks again by himself once the script lets go.
        Assert.True(hero.Transform.Position.X > 11);
    }

    [Fact]
    public void An_effect_goes_along_with_somebody_until_the_script_ends_it()
    {
        // The script first gives the hero the number 4, by which both effect steps then find him.
        // The 1 at the end of the second one stops the effect instead of starting it.
        Hero hero = Play(Street, """
            A script
              CTRL_SET_MAINPLAYER_SCEID nParam1=4
              effect FX_TELEPORT_IN2 4
              wait .3
              effect FX_TELEPORT_IN2 4 1
            P event CALL_EVENT_ID bUB2D=false
            E end
            """);
        Put(hero, 10.5f, 2);
        Until(Plays, within: 0.2f);
        Until(() => !Plays(), within: 0.4f);

        // The effect is looked for below the hero's own object, for that is what makes it go along
        // with him.
        bool Plays() => hero.SceneObject.GetAllBelow<FxBase>().Any(fx => fx.SceneObject.Name.Contains("FX_TELEPORT_IN2"));
    }

    [Fact]
    public void While_a_script_holds_the_foes_nobody_gets_hurt_and_whoever_comes_stands_still()
    {
        Hero hero = Play(Street.Replace("P", "F"), """
            A script
              CTRL_LOCK_ALLENEMY
              wait 2
              CTRL_UNLOCK_ALLENEMY
            F fight
              wave dummy F
            E end
            """);
        Put(hero, 10.5f, 2);
        Assert.False(StageHelper.Instance.bEnemyActive);
        // The fight begins while the lock is on, so its foe appears in a stage that is already
        // held and must take that over.
        Put(hero, 16.5f, 2);
        Until(() => Foes.Any(), within: 1);
        Assert.False(Foes.Single().Activate);
        // The script waits 2 before it unlocks, and the foe that came in the meantime has to wake
        // with the others.
        Until(() => StageHelper.Instance.bEnemyActive, within: 3);
        Assert.True(Foes.Single().Activate);
    }

    [Fact]
    public void Whoever_burns_or_has_a_gift_reads_on_without_losing_anything()
    {
        const int fire = 61, gift = 62;
        Hero hero = Play(Street, """
            A script
              CTRL_LOCK_INPUT
              wait 3
              CTRL_UNLOCK_INPUT
            P event CALL_EVENT_ID bUB2D=false
            E end
            """);
        Data.CONDITION_TABLE_DICT[fire] = new() { n_ID = fire, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.DEBUFF_PERIOD_DMG, f_EFFECT_X = 30, f_EFFECT_Z = 0.5f, n_MAX_STACK = 1, n_DURATION = 2 };
        Data.CONDITION_TABLE_DICT[gift] = new() { n_ID = gift, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.DEBUFF_BLACK, n_MAX_STACK = 1, n_DURATION = 2 };
        Put(hero, 10.5f, 2);
        Assert.True(hero.bLockInputCtrl);
        hero.selfBuffManager.AddBuff(fire, 10, 0, 0);
        hero.selfBuffManager.AddBuff(gift, 0, 0, 0);
        // These 150 frames are 2.5 seconds, longer than either condition lasts but shorter than
        // the lock of 3. Both must still be there with his health untouched, so their time stands
        // still as well.
        Frames(150);
        Assert.Equal((1000, 2), (hero.Hp, hero.selfBuffManager.listBuffs.Count));
        // About half a second of the lock is left, and then the full 2 of each condition, which
        // fits into 3.
        Until(() => hero.selfBuffManager.listBuffs.Count == 0, within: 3);
        // The fire was put off and not taken away: it hurts him once he can act again.
        Assert.True(hero.Hp < 1000);
    }

    [Fact]
    public void A_teleport_puts_the_hero_where_the_script_wants_him_and_lets_him_look_there()
    {
        Hero hero = Play(Street, "A script\n  CTRL_PLAYER_TELEPORT nParam1=24 nParam2=2 sMsg=1/0\n  call P\nP event CALL_EVENT_ID bUB2D=false\nE end");
        Put(hero, 10.5f, 2);
        // P is called by the step after the teleport, so his place is read once that step is over.
        Until(() => Calls.Contains(Id('P')), within: 2);
        Assert.Equal(24, hero.Transform.Position.X, 2);
    }

    [Fact]
    public void A_door_is_gone_at_both_ends_once_somebody_has_come_through()
    {
        Hero hero = Play(Street, "A door P\nE end");
        Assert.Equal([1, 1], Left());
        Put(hero, 10.5f, 2.5f);
        // He was set down at A and presses nothing, so it is the door that brings him past 16.
        Until(() => hero.Transform.Position.X > 16, within: 2);
        Until(() => Left() is [0, 0], within: 2);

        float[] Left() => [.. Scenes.FindAll<MapObjEvent>().Where(e => e.Data.mapEvent == (int)MapEventEnum.SWITCH_MEMOBJ).Select(door =>
        {
            var tint = new PropertyBlock();
            door.SceneObject.GetBelow<TileRenderer>()!.GetProperties(tint);
            // A picture whose colour was never set has no such entry and counts as fully seen.
            return tint.Has(Shaders.Id("_Color")) ? tint.GetColor(Shaders.Id("_Color")).A : 1;
        })];
    }

    [Fact]
    public void A_route_runs_there_and_back_once_and_its_riders_never_drift()
    {
        Hero hero = Play(Street.Replace("A", ".").Replace("P", "."), "E end");
        SceneObject deck = Block(12, 2.5f, 3, 1);
        // Speeds that are no whole thousandths a step.
        MapObjEvent route = Thing(new() { mapEvent = (int)MapEventEnum.MOVETO, MoveToPos = new(4, 1, 0), fMoveTime = 1.7f, nType = 7, bRunAtInit = true, bUB2D = false },
            new() { listMutliMove = [new() { tMovePos = new(18, 3, 0), fMoveTime = 1.1f }] }, 12, 2.5f, deck);
        Put(hero, 12.5f, 3);
        float far = 0;
        // 480 frames are 8 seconds, so the route has time to start again after its 5.6 if it
        // wrongly repeated itself.
        for (int i = 0; i < 480; i++)
        {
            Frames();
            far = MathF.Max(far, route.Transform.Position.X);
            // While moving, the rider may lag a little behind his place on the deck; the check
            // after the loop allows no lasting shift.
            Assert.Equal(deck.Transform.Position.X + 0.5f, hero.Transform.Position.X, 0.15f);
        }
        // Compared exactly, since rounding that added up over the steps would show here.
        Assert.Equal(new Vector3(12, 2.5f, 0), route.Transform.Position);
        Assert.Equal((18, 12.5f), (far, MathF.Round(hero.Transform.Position.X, 2)));
    }

    [Fact]
    public void A_route_without_an_end_rests_at_the_same_points_on_its_way_back()
    {
        Play(Street.Replace("A", ".").Replace("P", "."), "E end");
        // The points are 12, then 12 + 2 = 14, then 16. Moves and rests take half a second each,
        // so five rests and the four moves between them need 4.5 of the 5 seconds.
        MapObjEvent route = Thing(new() { mapEvent = (int)MapEventEnum.MOVETO, MoveToPos = new(2, 0, 0), fMoveTime = 0.5f, fDelayTime = 0.5f, nType = 7, bLoop = true, bRunAtInit = true, bUB2D = false },
            new() { listMutliMove = [new() { tMovePos = new(16, 3, 0), fMoveTime = 0.5f, fDT = 0.5f }] }, 12, 3, Block(12, 2.5f, 1, 1));
        List<float> rests = [];
        int still = 0;
        float before = 12;
        for (int i = 0; i < 300; i++)
        {
            Frames();
            still = route.Transform.Position.X == before ? still + 1 : 0;
            before = route.Transform.Position.X;
            // Asking for exactly 20 enters a rest once, however long it lasts. A rest of half a
            // second has 30 frames, and a moving route sets the count back to zero.
            if (still == 20) rests.Add(before);
        }
        Assert.Equal([12, 14, 16, 14, 12], rests.Take(5));
    }

    [Fact]
    public void A_goal_may_be_heard()
    {
        Hero hero = Play(Street.Replace("A", ".").Replace("P", "."), "E end music BattleSE drum");
        List<string> heard = [];
        // The listener has to be there before the goal is reached, as the music is announced just
        // then.
        GenericEventManager.Instance.AttachEvent<int, string, string>(EventManager.ID.STAGE_PLAYBGM, (_, sheet, cue) => heard.Add($"{sheet} {cue}"));
        // The goal is set off directly, which spares the hero the walk to column 30.
        Fight.Now.Events.OfType<MapObjEvent>().Single(e => e.Data.mapEvent == (int)MapEventEnum.STAGEEND).OnEvent(hero.Transform);
        Assert.Equal(["BattleSE drum"], heard);
    }

    [Fact]
    public void Floors_of_an_event_fall_one_after_the_other_the_lowest_first()
    {
        Play(Street.Replace("A", ".").Replace("P", "."), "E end");
        // The heights are out of order on purpose: falling in the order of the list would give 0,
        // 1, 2 instead of 1, 2, 0. The floors are three apart, so none lands on another.
        SceneObject[] floors = [.. new[] { 7f, 5f, 6f }.Select((y, i) =>
        {
            SceneObject piece = Block(10 + 3 * i, y, 1, 1);
            piece.Add<Controller2D>().collisionMask = Layers.Mask("Block");
            piece.Add<FallingFloor>();
            return piece;
        })];
        Thing(new() { mapEvent = (int)MapEventEnum.START_FALL, fDelayTime = 0.2f, fMoveTime = 0.3f, bRunAtInit = true, bUB2D = false }, new(), 0, 0, floors);
        List<int> order = [];
        for (int i = 0; i < 120; i++)
        {
            Frames();
            for (int k = 0; k < 3; k++)
                if (floors[k].Transform.Position.Y < new[] { 7f, 5f, 6f }[k] - 0.1f && !order.Contains(k)) order.Add(k);
        }
        Assert.Equal([1, 2, 0], order);
    }

    [Fact]
    public void Where_there_is_no_way_back_the_picture_pushes_him_on_and_never_into_the_ground()
    {
        Hero hero = Play("""
            ................................
            ................................
            ................................
            ................................
            ................................
            ...............##...............
            ..@............##.............E.
            ################################
            ################################
            """, "E end", room: "street onward");
        LockRangeObj keeper = hero.SceneObject.Get<LockRangeObj>()!;
        Put(hero, 14, 2);
        // The left edge moves to 15.2, past the hero at 14 and into the rock between 15 and 17.
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = 15.2f, fMaxX = 40, fMinY = 0, fMaxY = 9 });
        hero.Down.Add(LEFT);
        Frames(30);
        // He holds LEFT against the edge and still ends on the rock, whose top is at y 4, rather
        // than inside it or behind the edge.
        Assert.InRange(hero.Transform.Position.X, keeper.vLockLR.X, 17);
        Assert.Equal(4, hero.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void A_counter_calls_at_its_marks()
    {
        Play(Street.Replace("A", ".").Replace("P", "."), "E end");
        // Each entry pairs a mark with the number to call. The count starts at 0 without calling
        // 900, and 901 and 902 follow after one and two seconds.
        Thing(new() { mapEvent = (int)MapEventEnum.COUNTUP_EVENT, bRunAtInit = true, bUB2D = false },
            new() { listMutliAni = [new() { nIntParam1 = 0, nIntParam2 = 900 }, new() { nIntParam1 = 1, nIntParam2 = 901 }, new() { nIntParam1 = 2, nIntParam2 = 902 }] }, 10, 3);
        Frames(30);
        Assert.Empty(Calls);
        Frames(60);
        Assert.Equal([901], Calls);
        Frames(60);
        Assert.Equal([901, 902], Calls);
    }

    [Fact]
    public void An_item_lies_there_again_after_a_while()
    {
        Hero hero = Play(Street.Replace("A", ".").Replace("P", "."), "E end");
        // The skill that the item brings is in listMutliMove, and the number it calls is in
        // listMutliAni, written as text in aniName.
        Thing(new() { mapEvent = (int)MapEventEnum.STAGE_ITEM, fMoveTime = 1 }, new() { listMutliMove = [new() { fMoveTime = 1, nIntParam1 = Gift }], listMutliAni = [new() { aniName = "905" }] }, 10, 2.5f);
        Frames(5);
        for (int taken = 1; taken < 3; taken++)
        {
            Put(hero, 10, 2);
            Assert.Equal(taken, Struck.Count);
            Put(hero, 4, 2);
            // He waits away from the spot for 70 frames, a little more than the second after which
            // the item is back.
            Frames(70);
        }
        Assert.Equal([905, 905], Calls);
    }

    [Fact]
    public void An_item_mends_whoever_flies_a_deck_and_not_the_deck()
    {
        Hero hero = Play(Street.Replace("A", ".").Replace("P", "."), "E end");
        List<Transform?> taken = [];
        GenericEventManager.Instance.AttachEvent<EventManager.StageSkillAtkTargetParam>(EventManager.ID.STAGE_SKILL_ATK_TARGET, hit => taken.Add(hit.tTrans));
        NoActArmorControl deck = RideTests.Put<NoActArmorControl>("ride_tray_ferry", 4, hero.Transform.Position.X, 2.1f);
        Until(() => deck.MasterPilot == hero, within: 3);
        // With 100 until the next item, a second one can't blur who took the first.
        Thing(new() { mapEvent = (int)MapEventEnum.STAGE_ITEM, fMoveTime = 100 }, new() { listMutliMove = [new() { fMoveTime = 1, nIntParam1 = Gift }] }, hero.Transform.Position.X, 2.5f);
        Until(() => taken.Count > 0, within: 1);
        // The hit must name the pilot's transform, although the deck he flies is at the same
        // place.
        Assert.Equal([hero.Transform], taken);
    }

    [Fact]
    public void Whoever_leads_after_the_host_brings_no_item_twice()
    {
        Hero hero = Play(Street.Replace("A", ".").Replace("P", "."), "E end");
        StageUpdate.bIsHost = false;
        MapObjEvent spot = Thing(new() { mapEvent = (int)MapEventEnum.STAGE_ITEM, fMoveTime = 100 }, new() { listMutliMove = [new() { fMoveTime = 1, nIntParam1 = Gift }] }, 10, 2.5f);
        Frames(5);
        // As a guest he gets the item through this message. Once he is host, the spot has to
        // notice that it already holds one.
        spot.OnSyncStageObj("", 1, "0,0");
        StageUpdate.bIsHost = true;
        Frames(5);
        Assert.Equal(1, spot.Transform.ChildCount);
        foreach (float x in new[] { 10, 4, 10 })
        {
            Put(hero, x, 2);
            Frames(30);
        }
        // He comes by twice but is struck once, and the spot stays empty because the next item is
        // 100 away.
        Assert.Equal((1, 0), (Struck.Count, spot.Transform.ChildCount));
    }
}
