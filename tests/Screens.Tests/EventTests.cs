/*
 * Drives the festival, reward, mission and glaze screens through a running game and checks what
 * the player would read or could press. A test first brings the player into position with Grow,
 * Clear and Give, then opens a screen, calls the handlers its buttons would call and reads the
 * named parts back. Screens fill and close over several frames, so Until, Shown and Gone stand
 * between an action and the check that depends on it. Several tests lay one page over another or
 * change the level while a page is open, to see that the page catches up.
 */
using Varno.Game.Events;
using Varno.Game.Missions;
using Varno.Game.Stages;
using Varno.Screens.Events;
using Varno.Screens.Items;
using Varno.Screens.Missions;
using Varno.Screens.Rewards;
using Varno.Screens.Stages;

namespace Varno.Screens.Tests;

public class EventTests : ScreenFixture
{
    /// <summary>
    /// Concert, Garden and Coppers are handed to the event page and are the keys under which it
    /// saves the step reached; Booth is a key of the stage table and Token an item that is given to
    /// the player.
    /// </summary>
    private const int Concert = 15101, Garden = 15201, Coppers = 15011, Booth = 151011, Token = 310001;

    private static string Read(VarnoUIBase page, string name) => Part<Text>(page, name).Value;
    private static EventStageMain Open(int main) => Open<EventStageMain>("UI_EventStage", ui => ui.Setup(main));

    /// <summary>
    /// Gives just the experience that is missing. Row n of the table holds the total at which level
    /// n ends, so Grow(7) reads row 6 and lands exactly on the start of level 7. The amount is a
    /// difference from the present total, so a level below the current one would make it negative.
    /// </summary>
    private void Grow(int level) => Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP - Me.Exp);

    [Fact]
    public void The_page_climbs_the_steps_of_a_festival_and_remembers_where()
    {
        Grow(7);
        // Only the first step is cleared, which is why the sweep button is on there and off one
        // step further.
        Clear(Booth);
        EventStageMain page = Open(0);
        Until(() => Read(page, "m_stageTitle").Length > 0);
        Assert.Equal(("Evening Concert", "The Ticket Booth", "Step 1 of 8"), (Read(page, "textEvent"), Read(page, "m_stageTitle"), Read(page, "textStep")));
        Assert.True(Part<Button>(page, "SweepBtn").SceneObject.IsOn);
        // On step 1 there is nothing lower: minus has to leave the step at 1, so that the plus
        // after it ends on 2.
        page.OnClickDifficultyMinus();
        page.OnClickDifficultyPlus();
        Assert.Equal(("The Singing Stairs", 2), (Read(page, "m_stageTitle"), Save.DicEventStageDifficulties[Concert]));
        Assert.False(Part<Button>(page, "SweepBtn").SceneObject.IsOn);
        page.OnClickDifficultyPlus();                                   // that step is for level 8
        Shown<VarnoUIBase>("UI_Tip").OnClickCloseBtn();
        // The player is level 7, so the third step is refused with a tip and the saved step stays
        // at 2 rather than running ahead of the page.
        Assert.Equal(2, Save.DicEventStageDifficulties[Concert]);

        // The encore waits for somebody who has met Dorn.
        page.OnClickChallenge(true);
        // A closed stage still shows its title; the reason stands in textClosed, the go button is
        // dead and the energy cost is hidden until the page returns to the ordinary steps.
        Assert.Equal(("The Bandstand", "Opens at level 12", false), (Read(page, "m_stageTitle"), Read(page, "textClosed"), Part<Button>(page, "GoBtn").Interactable));
        Assert.False(Part<Transform>(page, "m_energyUseGroup").SceneObject.IsOn);
        page.OnClickChallenge(false);
        Assert.True(Part<Transform>(page, "m_energyUseGroup").SceneObject.IsOn);
        page.OnClickDeploy();
        EPRatioDialog effort = Shown<EPRatioDialog>("EPRatioDialog");
        effort.OnClickOkBtn();
        Shown<VarnoUIBase>("UI_GoCheck");
        // Checked after the effort dialog is confirmed: StageHelper must by then hold the
        // festival, although the page was opened with 0 and not with its id.
        Assert.Equal((StageHelper.STAGE_END_GO.ACTIVITYEVENT, Concert), (StageHelper.Instance.nStageEndGoUI, StageHelper.Instance.activityEventStageMainID));
    }

    [Theory]
    [InlineData(151019, true)]
    [InlineData(Booth, false)]
    [InlineData(130012, false)]                                         // the hill after its first step
    [InlineData(170021, false)]                                         // the second front
    public void Only_the_encore_of_a_festival_is_explained_as_one(int stage, bool isEncore)
    {
        // The dialog gets nothing but the stage row, so whether the challenge tab appears has to
        // follow from that row alone.
        RuleBonusDialog rules = Open<RuleBonusDialog>("UI_RuleBonus", ui => ui.Setup(Data.STAGE_TABLE_DICT[stage]));
        Assert.Equal(isEncore, Part<Toggle>(rules, "m_challengeTab").SceneObject.IsOn);
    }

    [Fact]
    public void The_last_sweep_celebrates_a_new_level_as_well()
    {
        Grow(7);
        Clear(Booth);
        Give(RewardType.Item, VarnoConst.ITEMID_SWEEP, 1);
        // Leaves the player one point short of the next level, so that the single sweep given
        // above is enough to cross it.
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Player.GetLV()].n_TOTAL_RANKEXP - 1 - Me.Exp);
        // Cleared after the set-up, which hands out experience itself; the level window further
        // down must come from the sweep.
        VarnoGameManager.Instance.IsLvUp = false;
        SweepDialog dialog = Open<SweepDialog>("SweepDialog", ui => ui.Setup(Data.STAGE_TABLE_DICT[Booth], null));
        dialog.OnClickOkBtn();
        RewardPopupUI rewards = Shown<RewardPopupUI>("UI_RewardPopup");
        // The click sits inside the condition, so it is repeated on each poll until the window is
        // gone; one click need not be enough to close it. The level window is looked for only
        // afterwards, which fixes the order of the two.
        Until(() => { rewards.OnClickScreen(); return !EngineObject.Exists(rewards); });
        VarnoUIBase level = Shown<VarnoUIBase>("UI_lvup");
        Until(() => { level.OnClickCloseBtn(); return !EngineObject.Exists(level); });
        Gone(dialog);
    }

    [Fact]
    public void Tabs_come_and_go_with_their_festivals()
    {
        // Three saved steps, of which only that of Coppers may survive: Garden is not running yet
        // at this time, and 4711 stands for no festival in this test. The saved 2 must also come
        // back as the step shown.
        Save.DicEventStageDifficulties = new() { [Garden] = 3, [Coppers] = 2, [4711] = 5 };
        EventStageMain page = Open(Coppers);
        Until(() => Read(page, "m_stageTitle").Length > 0);
        Assert.Equal(("Copper Rain", "Step 2 of 3", "3/3"), (Read(page, "m_stageTitle"), Read(page, "textStep"), Read(page, "m_challengeCount")));
        Assert.Equal([Coppers], Save.DicEventStageDifficulties.Keys);
        page.OnClickCloseBtn();
        Gone(page);
        // The clock moves only once the first page is gone, so the second page is built wholly
        // under the new time, when Garden is open.
        WallClock.Set(new(2026, 12, 26, 12, 0, 0));
        page = Open(Garden);
        Until(() => Read(page, "m_stageTitle").Length > 0);
        Assert.Equal(("Open Garden", "The Garden Gate"), (Read(page, "textEvent"), Read(page, "m_stageTitle")));
    }

    [Fact]
    public void Chores_have_their_tries_and_no_more()
    {
        const int FirstStep = 150111;
        Grow(7);
        // Three clears use up the three tries, hence 0/3 below.
        for (int i = 0; i < 3; i++) Clear(FirstStep);
        EventStageMain page = Open(Coppers);
        Until(() => Read(page, "m_challengeCount") == "0/3");
        page.OnClickDeploy();
        Assert.Equal("No tries left", Shown<VarnoUIBase>("UI_Tip").SceneObject.GetAllBelow<Text>().First().Value);
        // The limit holds for the request too, not just for the button: asking to have the tries
        // reset is turned down.
        AssertRefused(new StageLimitResetReq { StageID = FirstStep });
    }

    [Fact]
    public void A_task_knows_what_was_done_on_the_page_to_which_it_led()
    {
        MissionUI tasks = Open<MissionUI>("UI_Mission", ui => ui.Setup(MissionType.Achievement, MissionHelper.MissionStatus.RUNNING, MissionSubType.Leveling));
        Button all = Part<Button>(tasks, "btnRetrieveAll");
        // Nothing can be collected yet; without this check the last assertion could pass for a
        // button that was on from the start.
        Assert.False(all.Interactable);
        EventStageMain page = Open(0);
        Grow(20);
        // The new level already fulfils tasks, but the mission page lies beneath the event page
        // and does not refresh while covered. It catches up when the upper page closes, and the
        // last check does not wait any further.
        Assert.False(all.Interactable);
        page.OnClickCloseBtn();
        Gone(page);
        Assert.True(all.Interactable);
    }

    [Fact]
    public void What_a_button_says_can_be_read_while_it_is_off()
    {
        Grow(20);
        EventRewardDialog dialog = Open<EventRewardDialog>("UI_EventReward", ui => ui.Setup(Data.EVENT_TABLE_DICT[Concert], Data.STAGE_TABLE_DICT[Booth], null));
        Button one = Part<Button>(dialog, "DrawBtn");
        Text words = Part<Text>(dialog, "m_captionDrawX1");
        Until(() => words.Value.Length > 0);
        // No tokens were given, so the draw button is off and its caption takes the quiet colour
        // instead of vanishing. Switching the button on by hand must bring the bright colour,
        // which is waited for.
        Assert.Equal((false, Theme.Color("quiet-text")), (one.Interactable, words.Color));
        one.Interactable = true;
        Until(() => words.Color == Theme.Color("bright-text"));
    }

    [Fact]
    public void The_tab_that_is_open_stays_chosen_when_it_is_clicked_again()
    {
        AssertStays(Open<EventRewardDialog>("UI_EventReward", ui => ui.Setup(Data.EVENT_TABLE_DICT[Concert], Data.STAGE_TABLE_DICT[Booth], null)), "BoxTab");
        AssertStays(Open<RuleBonusDialog>("UI_RuleBonus", ui => ui.Setup(Data.STAGE_TABLE_DICT[151019])), "m_ruleTab");

        // Clicks a tab that is already on. An ordinary toggle would switch off, leaving the dialog
        // with no tab chosen.
        static void AssertStays(VarnoUIBase dialog, string name)
        {
            Toggle tab = Part<Toggle>(dialog, name);
            Assert.True(tab.IsOn);
            tab.OnPointerClick(new(0, default, default, default, null));
            Assert.True(tab.IsOn);
        }
    }

    [Fact]
    public void Presents_are_claimed_together_and_boxes_lead_to_the_next()
    {
        Grow(20);
        foreach (int _ in Enumerable.Range(0, 4)) Clear(Booth);
        // The test hands out no tokens after these, though it draws twice: 80 from the first box
        // and 90 from the second, 170 in all.
        Give(RewardType.Item, Token, 300);
        EventRewardDialog dialog = Open<EventRewardDialog>("UI_EventReward", ui => ui.Setup(Data.EVENT_TABLE_DICT[Concert], Data.STAGE_TABLE_DICT[Booth], null));
        Button all = Part<Button>(dialog, "DrawManyBtn");
        Until(() => all.Interactable);
        // The caption offers what the box still holds, 80, and not a number taken from the 300
        // tokens.
        Assert.Equal(("Box 1", "80/80", "Take out ×80"), (Read(dialog, "m_phaseNumber"), Read(dialog, "m_itemsLeft"), Read(dialog, "m_captionDrawX10")));
        BoxGachaTab box = dialog.SceneObject.GetBelow<BoxGachaTab>()!;
        box.OnClickGachaMultiDraw();
        RewardPopupUI won = Shown<RewardPopupUI>("UI_RewardPopup");
        // Read while the reward window is still open: the count behind it changes with the draw
        // and does not wait for the window to close.
        Assert.Equal("0/80", Read(dialog, "m_itemsLeft"));
        Until(() =>
        {
            won.OnClickCloseBtn();
            return !EngineObject.Exists(won);
        });
        Shown<CommonUI>("UI_CommonMsg").OnClickYes();                   // the box is empty
        Until(() => Read(dialog, "m_phaseNumber") == "Box 2");

        // The mark stands for presents that wait on the score tab. Claiming them turns the button
        // off at once, while the mark may follow a little later and is therefore polled.
        Assert.True(IsMarked());
        dialog.OnTab((int)EventRewardDialog.TabType.Score);
        Assert.True(Part<Button>(dialog, "AllBtn").Interactable);
        dialog.SceneObject.GetBelow<PrizePage>()!.OnGetAllReward();
        Shown<RewardPopupUI>("UI_RewardPopup");
        Assert.False(Part<Button>(dialog, "AllBtn").Interactable);
        Until(() => !IsMarked());

        // The best prize is told also to whoever has that chip and gets something else for it.
        Give(RewardType.Chip, 11, 1);
        dialog.OnTab((int)EventRewardDialog.TabType.Gacha);
        Until(() => all.Interactable);
        box.OnClickGachaMultiDraw();
        Until(() => Read(dialog, "m_itemsLeft") == "0/90");
        // Compares the key of the line and not its text, so the check does not hang on wording.
        Assert.Equal("DIALOG_BOX_TARGET", Part<Text>(dialog, "m_dialogText").Key);

        bool IsMarked() => Part<Image>(dialog, "foundHint").SceneObject.IsOn;
    }

    [Fact]
    public void Glazes_are_mixed_and_the_best_are_ticked()
    {
        foreach (int glaze in new[] { 600001, 600002 }) Give(RewardType.Item, glaze, 5);
        Minigame01UI game = Open<Minigame01UI>("UI_Minigame01", ui => ui.Setup());
        GlazeRow red = game.SceneObject.GetAllBelow<GlazeRow>()[0];
        Button mix = Part<Button>(game, "MixBtn");
        Assert.False(mix.Interactable);
        for (int i = 0; i < 7; i++) red.OnStep(1);
        // Seven steps with five in stock stop at 5.
        Assert.Equal(5, red.Count);                                     // there are no more
        Give(RewardType.Item, 600001, 5);                               // enough for the same again, which would give less
        game.OnImportOkClick();
        Shown<NewRewardPopupUI>("UI_NewRewardPopup");
        // The row goes back to 0 although more of the glaze is in stock, and with nothing chosen
        // the mix button is off as it was at the start.
        Assert.Equal((0, "Best mixtures: 1/5"), (red.Count, Read(game, "textFound")));
        Assert.False(mix.Interactable);
    }

    [Fact]
    public void Glazes_that_were_won_come_out_of_their_boxes_in_the_glaze_game()
    {
        const int GlazeBox = 500003;
        Give(RewardType.Item, GlazeBox, 2);
        Minigame01UI game = Open<Minigame01UI>("UI_Minigame01", ui => ui.Setup());
        // The window for using the boxes comes up on its own when the game opens; the test presses
        // nothing to call it.
        Shown<ItemUseUI>("UI_ItemUse").OnClickUse();
        GlazeRow red = game.SceneObject.GetAllBelow<GlazeRow>()[0];
        Until(() => red.More.Interactable);
        // Once the boxes are opened, the game must point at the plus button of a row that can now
        // be filled.
        Assert.Same(red.More, game.LedTo);
    }

    [Fact]
    public void The_tasks_stay_where_the_player_reads_and_gain_what_a_new_level_opens()
    {
        // One level below the opening of the monthly tasks, so the tab is missing at first and has
        // to appear on the open page when the level is reached.
        Grow(VarnoConst.OPENRANK_MONTHLY_ACTIVE - 1);
        MissionUI tasks = Open<MissionUI>("UI_Mission", ui => ui.Setup());
        Until(() => Tabs().Length > 0);
        Assert.DoesNotContain("MONTHLY_ACTIVE", Tabs());
        Reach(VarnoConst.OPENRANK_MONTHLY_ACTIVE);
        Until(() => Tabs().Contains("MONTHLY_ACTIVE"), 5);

        tasks.SceneObject.GetAllBelow<StorageCompUnit>(includeOff: true).Single(tab => tab.StorageInfo?.L10nKey == "MONTHLY_ACTIVE").OnClick();
        LoopScroll month = Part<LoopScroll>(tasks, "scrollRectActivity");
        // Gives the list some frames to lay itself out before it is scrolled to its end.
        Frames(5);
        month.Normalized = Vector2.One;
        int first = month.ItemStart;
        // Shows that the list really moved; otherwise the comparison after the event could be 0
        // with 0 and prove nothing.
        Assert.True(first > 0);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SHOP);
        Assert.Equal(first, month.ItemStart);

        // Tabs that are off are read too, and one without StorageInfo counts as an empty name.
        string[] Tabs() => [.. tasks.SceneObject.GetAllBelow<StorageCompUnit>(includeOff: true).Select(tab => tab.StorageInfo?.L10nKey ?? "")];
    }

    [Theory]
    [InlineData("EVENT_CONCERT", true)]
    [InlineData("EVENT_FIRST_STEPS", false)]
    public void Tasks_that_begin_anew_with_the_month_tell_how_long_they_last(string tab, bool tells)
    {
        Grow(20);
        MissionUI tasks = Open<MissionUI>("UI_Mission", ui => ui.Setup(MissionType.Activity, MissionHelper.MissionStatus.RUNNING, MissionSubType.None));
        StorageCompUnit[] Tabs() => tasks.SceneObject.GetAllBelow<StorageCompUnit>(includeOff: true);
        Until(() => Tabs().Any(t => t.StorageInfo?.L10nKey == tab));
        Tabs().Single(t => t.StorageInfo?.L10nKey == tab).OnClick();
        Assert.Equal(tells, Part<Countdown>(tasks, "timeLeft").SceneObject.IsOn);
    }

    [Fact]
    public void A_festivals_box_counts_what_was_found_on_a_page_above_it()
    {
        Grow(20);
        EventRewardDialog dialog = Open<EventRewardDialog>("UI_EventReward", ui => ui.Setup(Data.EVENT_TABLE_DICT[Concert], Data.STAGE_TABLE_DICT[Booth], null));
        // Waits for the 0 first, so the later 50 must come from a refresh and not from the first
        // filling.
        Until(() => Read(dialog, "m_coinOwned") == "0");
        EventStageMain page = Open(Concert);
        Give(RewardType.Item, Token, 50);
        page.OnClickCloseBtn();
        Gone(page);
        Until(() => Read(dialog, "m_coinOwned") == "50", 5);
        Assert.True(Part<Button>(dialog, "DrawBtn").Interactable);
    }

    [Fact]
    public void A_stage_that_waits_for_a_level_opens_with_it()
    {
        Grow(11);
        EventStageMain page = Open(Concert);
        Until(() => Read(page, "m_stageTitle").Length > 0);
        page.OnClickChallenge(true);
        Assert.Equal("Opens at level 12", Read(page, "textClosed"));
        // The level rises while the page is open on the closed stage; the page is not opened
        // again, so it must notice by itself.
        Reach(12);
        Until(() => Read(page, "textClosed") != "Opens at level 12", 5);
    }

    [Fact]
    public void Crystals_that_go_for_energy_count_at_once_on_the_page_of_tasks()
    {
        MISSION_TABLE task = Data.MISSION_TABLE_DICT.Values.First(m => m.n_CONDITION == (int)MissionCondition.ConsumeJewelAccumulated);
        // The subtype comes from the task row, so the page opens on the tab where that task is
        // listed.
        MissionUI tasks = Open<MissionUI>("UI_Mission", ui => ui.Setup(MissionType.Achievement, MissionHelper.MissionStatus.RUNNING, (MissionSubType)task.n_SUB_TYPE));
        Until(() => Read() is not null);
        string? before = Read();
        Ask(new ChargeEnergyReq { ChargeType = (sbyte)ChargeType.ActionPoint });
        Until(() => Read() != before, 5);

        // Joins the texts of all mission cells into one string, so any change in progress shows.
        // It gives null while there is no text yet, which the first wait relies on. Within this
        // test it hides the Read of the class.
        string? Read() => string.Join('|', tasks.SceneObject.GetAllBelow<MissionCell>().SelectMany(cell => cell.SceneObject.GetAllBelow<Text>()).Select(text => text.Value)) is { Length: > 0 } all ? all : null;
    }
}
