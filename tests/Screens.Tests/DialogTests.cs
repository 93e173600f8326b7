/*
 * Opens single dialogs and checks what they show, what they report through callbacks or events,
 * and how many frames they take to come and go. A typical test opens a dialog whose callback
 * writes to a list or counter, presses its handlers or sets its toggles, waits with Gone until it
 * has left, and then compares what was written. The waits matter because a page needs several
 * frames to close.
 */
using Varno.Game.Events;
using Varno.Game.Heroes;
using Varno.Game.Stages;
using Varno.Screens.Settings;
using SortStatus = Varno.Game.Heroes.CharacterHelper.SortStatus;
using SortType = Varno.Game.Heroes.CharacterHelper.SortType;

namespace Varno.Screens.Tests;

public class DialogTests : ScreenFixture
{
    [Fact]
    public void Crystals_are_spent_only_by_those_who_have_them()
    {
        var said = new List<string>();
        CommonConsumeMsgUI Ask(int own, int cost) => Open<CommonConsumeMsgUI>("UI_CommonConsumeMsg", ui => ui.Setup("", "", "", "", own, cost, () => said.Add("yes"), () => said.Add("no")));

        CommonConsumeMsgUI exact = Ask(1500, 1500);
        Assert.Equal(("1,500", "0"), (Part<Text>(exact, "_textAmountBefore").Value, Part<Text>(exact, "_textAmountAfter").Value));
        exact.OnClickConfirmBtn();
        // A second press before a frame has passed must not add another "yes".
        exact.OnClickConfirmBtn();
        Gone(exact);
        Assert.Equal(["yes"], said);

        CommonConsumeMsgUI tooFew = Ask(1000, 1500);
        Assert.Equal("-500", Part<Text>(tooFew, "_textAmountAfter").Value);
        Assert.NotEqual(Part<Text>(tooFew, "_textAmountBefore").Color, Part<Text>(tooFew, "_textAmountAfter").Color);
        // Owning 1000 against a cost of 1500 leaves -500, so confirming answers "no" and leads to
        // the sources of the item.
        tooFew.OnClickConfirmBtn();
        VarnoUIBase sources = Shown<VarnoUIBase>("UI_ItemHowToGet");
        Gone(tooFew);
        Assert.Equal(["yes", "no"], said);
        sources.OnClickCloseBtn();
        Gone(sources);
    }

    [Fact]
    public void Two_questions_at_once_are_both_asked()
    {
        var said = new List<string>();
        // Both boxes are opened without a frame in between. The later one lies on top, so it is
        // answered first and the list ends as second, first.
        foreach (string question in (string[])["first", "second"]) UI.Open(CommonUI.Urgent, box => box.SetupConfirmByKey("COMMON_TIP", "REBOOT_MSG", "COMMON_OK", () => said.Add(question)));
        for (int i = 0; i < 2; i++)
        {
            CommonUI open = null!;
            // Waits for a box that is unlocked; the assignment inside the condition keeps the very
            // box that passed. It can't be null there, so that half of the condition serves to
            // assign.
            Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false } top && (open = top) is not null);
            open.OnClickYes();
            Gone(open);
        }
        Assert.Equal(["second", "first"], said);
    }

    [Fact]
    public void A_page_slides_in_with_its_bar_and_leaves_sooner()
    {
        var id = new ScreenId<VarnoUIBase>("UI_WEAPONMAIN");
        VarnoUIBase? page = null;
        UI.Open(id, opened => page = opened);
        Until(() => page is not null);
        // Place and alpha are read before another frame passes, while the page is still locked and
        // on its way in.
        RectTransform place = page!.SceneObject.Rect!;
        (float from, float seen, int coming, int going) = (place.AnchoredPosition.X, page.Group.Alpha, 0, 0);
        Assert.NotNull(page.SceneObject.GetBelow<Topbar>());
        for (; page.IsLock; coming++) Frames();
        Assert.InRange(place.AnchoredPosition.X - from, 24, 32);
        Assert.InRange(seen, 0, 0.3f);
        page.OnClickCloseBtn();
        for (; EngineObject.Exists(page); going++) Frames();
        // Frames are counted by the lock on the way in and by the object's existence on the way
        // out. The two ranges share just the value 11.
        Assert.InRange(coming, 11, 14);
        Assert.InRange(going, 8, 11);
    }

    [Fact]
    public void The_order_of_heroes_is_told_as_the_player_chose_it()
    {
        var told = new List<(SortType, SortStatus)>();
        CommonCharacterSortFilterUI Choose(Action<CommonCharacterSortFilterUI> setup) => Open<CommonCharacterSortFilterUI>("UI_CommonCharacterSortFilter", ui =>
        {
            setup(ui);
            // Attached after Setup has run, so nothing that Setup itself switches can end up in
            // the list.
            ui.OnConfirmEvent += (type, status) => told.Add((type, status));
        });

        CommonCharacterSortFilterUI untouched = Choose(ui => ui.Setup(SortType.RARITY, SortStatus.ALL));
        untouched.OnClickConfirmButton();
        Gone(untouched);

        CommonCharacterSortFilterUI changed = Choose(ui => ui.Setup(SortType.STAR, SortStatus.OBTAINED));
        Assert.True(Part<Toggle>(changed, "_toggleSortType", (int)SortType.STAR).IsOn);
        Part<Toggle>(changed, "_toggleSortType", (int)SortType.TOTAL).IsOn = true;
        Part<Toggle>(changed, "_toggleSortStatus", (int)SortStatus.FRAGMENT).IsOn = true;
        changed.OnClickConfirmButton();
        Gone(changed);

        // Closing without confirming tells nothing, hence two entries for three windows. A choice
        // that was confirmed unchanged does count as one.
        CommonCharacterSortFilterUI left = Choose(ui => ui.Setup(SortType.STAR, SortStatus.ALL));
        left.OnClickCloseBtn();
        Gone(left);
        Assert.Equal([(SortType.RARITY, SortStatus.ALL), (SortType.TOTAL, SortStatus.FRAGMENT)], told);
    }

    [Fact]
    public void Effort_goes_as_far_as_the_energy()
    {
        // Half of the energy, rounded down, lets the effort go to two: with 101 owned the cost is
        // 50, the dialog starts with 51 left, and the most leaves 1. A third step would need 150.
        int owned = PlayerHelper.Instance.GetEventStamina(), cost = owned / 2;
        int closed = 0;
        EPRatioDialog dialog = Open<EPRatioDialog>("EPRatioDialog", ui => ui.Setup(new() { n_AP = cost }, () => closed++));
        Button go = Part<Button>(dialog, "m_confirmBtn");
        Assert.Equal($"{owned - cost}", Part<Text>(dialog, "m_itemValueAfter").Value);
        AmountChooser ratio = dialog.SceneObject.GetBelow<AmountChooser>()!;
        (bool, bool) Steps() => (Part<Button>(dialog, "btnLess").Interactable, Part<Button>(dialog, "btnMore").Interactable);
        Assert.Equal((false, true), Steps());
        ratio.OnMost();
        Assert.Equal((true, false), Steps());
        Assert.Equal($"{owned - 2 * cost}", Part<Text>(dialog, "m_itemValueAfter").Value);
        ratio.OnLeast();
        Assert.Equal($"{owned - cost}", Part<Text>(dialog, "m_itemValueAfter").Value);
        Assert.True(go.Interactable);
        dialog.OnClickCloseBtn();
        Gone(dialog);
        Assert.Equal(1, closed);
    }

    [Fact]
    public void The_top_bar_knows_its_screen()
    {
        var heard = new List<EventManager.ID>();
        foreach (EventManager.ID id in new[] { EventManager.ID.SD_HOME_BGM, EventManager.ID.BACK_TO_HOMETOP })
            GenericEventManager.Instance.AttachEvent(id, () => heard.Add(id));

        SettingUI page = Open<SettingUI>("UI_Setting", ui => ui.Setup());
        Topbar bar = page.SceneObject.GetBelow<Topbar>()!;
        Assert.Equal("Settings", Part<Text>(page, "textTitle").Value);
        bar.OnClickBack();
        Gone(page);
        Assert.Empty(heard);

        // Setup is left out and the two properties are set directly. A name that has no text of
        // its own is shown as it stands.
        page = Open<SettingUI>("UI_Setting", ui => (ui.UIName, ui.EnableBackToHometop) = ("No key", false));
        Assert.Equal("No key", Part<Text>(page, "textTitle").Value);
        Assert.False(Part<Button>(page, "btnHometop").Interactable);
        page.SceneObject.GetBelow<Topbar>()!.OnClickBackToHometop();
        Gone(page);
        Assert.Equal([EventManager.ID.BACK_TO_HOMETOP, EventManager.ID.SD_HOME_BGM], heard);
    }

    [Fact]
    public void The_download_bar_fills_up_before_it_goes()
    {
        void Tell(bool on) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_DOWNLOAD_BAR, on);
        bool IsShown() => Scenes.FindFirst<LoadBar>() is not null;
        Until(() => !IsShown());
        Tell(false);
        Frames();
        Assert.False(IsShown());
        // Ten frames between the two reports are too few for the bar and thirteen are enough, so
        // its delay lies in between.
        Load(10);
        Assert.False(IsShown());                        // it would only flash
        Tell(false);
        Load(13);
        Assert.True(IsShown());
        Tell(false);
        Frames(3);
        // Three frames after the end the bar still exists. This report must not keep it: six
        // frames later it is gone, and it takes a new load to bring one back.
        Tell(true);                                     // comes too late for this one
        Assert.True(IsShown());
        Frames(6);
        Assert.False(IsShown());
        Load(13);
        Assert.True(IsShown());

        void Load(int frames)
        {
            Tell(true);
            Frames(frames);
            Tell(true);
        }
    }

    /// <summary>Whoever closes the window against the Walking Hill loses the try and what he has done there.</summary>
    [Theory]
    [InlineData(StageType.Scenario, false, false, "BATTLE_LEAVE_MSG")]
    [InlineData(StageType.RaidBoss, false, false, "BATTLE_LEAVE_TRY")]
    [InlineData(StageType.RaidBoss, false, true, "BATTLE_LEAVE_SHARE")]
    [InlineData(StageType.PVP, true, false, "BATTLE_LEAVE_DUEL")]
    public void Whoever_wants_to_leave_a_stage_hears_what_that_costs(StageType kind, bool isDuel, bool counts, string said)
    {
        // The kind of stage comes from the last stage's row, the duel from StageRun, and sharing
        // from the last argument of the question: the two RaidBoss cases differ in that argument
        // alone and get different texts.
        StageHelper.Instance.nLastStageID = Data.STAGE_TABLE_DICT.Values.First(stage => stage.n_TYPE == (int)kind).n_ID;
        StageRun.Current.IsPvp = isDuel;
        VarnoGameManager.Instance.AskToLeaveStage(() => { }, null, counts);
        Assert.Equal(Texts.GetStr(said), Part<Text>(Shown<CommonUI>(CommonUI.Urgent.Layout), "textDesc").Value);
    }
}
