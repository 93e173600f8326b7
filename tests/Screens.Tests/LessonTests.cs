using Varno.Game.Controls;
using Varno.Game.Guild;
using Varno.Game.Stages;
using Varno.Game.Tutorial;
using Varno.Screens.Home;
using Varno.Screens.LoginBonus;
using Varno.Screens.Rewards;
using Varno.Screens.Stages;

namespace Varno.Screens.Tests;

[Trait("takes", "20 s")]
public class LessonTests : ScreenFixture
{
    private const string Home = "UI_Hometop";

    public LessonTests()
    {
        // Nobody is taught while there are presents to open, and most things only after a first stage.
        Until(() => UI.Find(LoginBonusLoopUI.Id) is { IsLock: false });
        Until(() => { UI.Find(LoginBonusLoopUI.Id)?.OnClickCloseBtn(); return !UI.IsOpen(LoginBonusLoopUI.Id); });
        Frames(60);
        Win();
    }

    private static void Win() => Ask<bool>(done => TutorialUI.CheckTutorialStageEnd(0, () => done(true)));

    private static RectTransform Light => UIManager.Instance.SceneObject.GetAllBelow<TutorialUI>().Single().SceneObject.GetAllBelow<RectTransform>(includeOff: true).Single(t => t.SceneObject.Name == "LockInput");

    /// <summary>Waits until a lesson points at something of that name, and presses it.</summary>
    private static void Press(VarnoUIBase screen, string name)
    {
        RectTransform? wanted = null;
        Until(() => Light.SceneObject.IsOnInHierarchy && (wanted = screen.SceneObject.GetAllBelow<RectTransform>()
            .FirstOrDefault(t => t.SceneObject.Name == name && Vector3.Distance(Light.Position, t.ToWorld(new(t.Rect.Center, 0))) < 1)) is not null);
        foreach (IPointerClick control in wanted!.SceneObject.GetBelow<Selectable>()!.SceneObject.GetAll<Component>().OfType<IPointerClick>()) control.OnPointerClick(new(0, default, default, default, null));
        Frames(10);
    }

    /// <summary>Waits until a lesson points at something, and strikes a key.</summary>
    private static void Strike(string key)
    {
        Until(() => Light.SceneObject.IsOnInHierarchy);
        Frames(10);
        Push(key);
    }

    private static void Push(string key)
    {
        Keyboard.Feed(key, true);
        Frames(2);
        Keyboard.Feed(key, false);
    }

    [Fact]
    public void A_lesson_leads_from_screen_to_screen_and_back_from_a_wrong_one()
    {
        Net.TutorialList = [10001, 10701];
        VarnoUIBase mail = Open<VarnoUIBase>("UI_MailSelect", ui => ui.Setup());
        TutorialUI.CheckTutorialTriggerName(Home);
        Press(mail, "BackBtn");
        VarnoUIBase home = Shown<VarnoUIBase>(Home);
        Press(home, "MissionBtn");
        Press(Shown<VarnoUIBase>(StageScreens.Stage.Layout), "GoBtn");
        Until(() => !TutorialUI.IsTutorialing());
    }

    /// <summary>Home opens below the map, to which a lost stage leads back.</summary>
    [Fact]
    public void Nobody_is_called_home_from_the_map_to_be_shown_the_way_to_it()
    {
        Net.TutorialList = [10001, 10701];
        Open<VarnoUIBase>("UI_StoryStageSelect", map => ((IStoryScreen)map).Setup(true));
        TutorialUI.CheckTutorialTriggerName(Home);
        Frames(60);
        Assert.False(TutorialUI.IsTutorialing());
    }

    /// <summary>A lesson waits until a note at home has gone, but nobody has to wait with it.</summary>
    [Fact]
    public void Whoever_has_set_out_under_a_note_is_not_called_home()
    {
        Net.TutorialList = [10001, 10701];
        VarnoGameManager.ShowTipDialogByKey("BATTLE_CUT_SHORT", 2);
        Frames(10);
        TutorialUI.CheckTutorialTriggerName(Home);
        Frames(10);
        GoCheckUI check = Open<GoCheckUI>(StageScreens.GoCheck.Layout, ui => ui.Setup(Data.STAGE_TABLE_DICT[121], StageMode.Normal));
        Frames(240);
        Assert.Same(check, UIManager.Instance.LastUI);
        Assert.False(TutorialUI.IsTutorialing());
    }

    [Fact]
    public void Whoever_is_called_home_may_go_back_with_the_key_for_it()
    {
        const int Guild = 15871;
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([Guild])];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_GUILD - 1].n_TOTAL_RANKEXP);
        Open<VarnoUIBase>("UI_MailSelect", ui => ui.Setup());
        TutorialUI.CheckTutorialTriggerName(Home);
        Strike("Escape");
        Press(Shown<VarnoUIBase>(Home), "GuildBtn");
    }

    [Fact]
    public void A_lesson_goes_on_when_what_it_brought_has_been_seen()
    {
        Net.TutorialList = [10001, 10701];
        VarnoUIBase mail = Open<VarnoUIBase>("UI_MailSelect", ui => ui.Setup());
        RewardPopupUI present = Open<RewardPopupUI>("UI_RewardPopup", ui => ui.Setup([new() { RewardType = (sbyte)RewardType.Item, RewardID = 100001, Amount = 1 }], 0));
        TutorialUI.CheckTutorialTriggerName(Home);
        Until(() => !TutorialUI.IsTutorialing());
        Until(() => { present.OnClickCloseBtn(); return !UI.IsOpen(RewardScreens.Rewards); });
        Press(mail, "BackBtn");
        Press(Shown<VarnoUIBase>(Home), "MissionBtn");
    }

    [Theory]
    [InlineData("Enter")]
    [InlineData("Space")]
    [InlineData("Space", "Space")]          // he jumps with it
    public void A_key_does_what_a_lesson_asks_for(string key, string jumps = "S")
    {
        KeyInput.Bind(nameof(ButtonId.JUMP), false, jumps);
        Net.TutorialList = [10001, 10701];
        TutorialUI.CheckTutorialTriggerName(Home);
        Strike(key);
        KeyInput.Bind(nameof(ButtonId.JUMP), false, "S");
        Shown<VarnoUIBase>(StageScreens.Stage.Layout);
    }

    [Theory]
    [InlineData(1, 10701)]
    [InlineData(13, 15871)]
    public void A_new_days_presents_come_before_the_lesson_that_waits_at_home(int level, int lesson)
    {
        VarnoPlayerLocalData.Instance.SaveData.DicLoginBonusCounter.Clear();
        Net.TutorialList = lesson < 15000 ? [10001] : [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([lesson])];
        if (level > 1) Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);
        GameServerService.Instance.DayChange = true;
        UIManager.Instance.BackToHometop(true, true);
        Until(() => UI.Find(LoginBonusLoopUI.Id) is { IsLock: false });
        Frames(60);
        Assert.Equal((false, false), (GameServerService.Instance.DayChange, UIManager.Instance.IsLoading));
        Until(() => { UI.Find(LoginBonusLoopUI.Id)?.OnClickCloseBtn(); return !UI.IsOpen(LoginBonusLoopUI.Id); });
        Until(() => Light.SceneObject.IsOnInHierarchy);
    }

    /// <summary>What opens with a level lies among tiles that say when they open.</summary>
    [Theory]
    [InlineData(1, 10001)]
    [InlineData(1, 10701)]
    [InlineData(2, 12001)]
    [InlineData(4, 15801)]
    [InlineData(7, 15845)]
    [InlineData(13, 15871)]
    [InlineData(14, 15875)]
    public void A_lesson_at_home_covers_no_text(int level, int lesson)
    {
        Net.TutorialList = lesson < 15000 ? [lesson] : [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([lesson])];
        if (level > 1) Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);
        Give(RewardType.Item, 100001, 20);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYER_LEVEL_UP);
        TutorialUI.CheckTutorialTriggerName(Home);
        Until(() => Light.SceneObject.IsOnInHierarchy);
        Frames(30);
        RectTransform[] shown = [.. Light.Parent!.SceneObject.GetAllBelow<RectTransform>().Where(t => t.SceneObject.Name is "LockImg" or "hint")];
        Assert.Contains(shown, t => t.SceneObject.Name == "LockImg");
        Rect[] lines = Lines(Shown<VarnoUIBase>(Home));
        Assert.All(shown, part => Assert.DoesNotContain(lines, line => Around(part, part.Rect).Meets(line)));
    }

    private static Rect[] Lines(VarnoUIBase screen) => [.. screen.SceneObject.GetAllBelow<Text>().SelectMany(text => text.RangeBoxes(0, text.Plain.Length).Select(line => Around(text.RectTransform, line)))];

    private static Rect Around(RectTransform of, Rect box)
    {
        Vector3 a = of.ToWorld(new(box.Min, 0)), b = of.ToWorld(new(box.Max, 0));
        return Rect.Between(Vector2.Min(new(a.X, a.Y), new(b.X, b.Y)), Vector2.Max(new(a.X, a.Y), new(b.X, b.Y)));
    }

    [Fact]
    public void A_new_player_polishes_both_weapons_in_one_visit()
    {
        Net.TutorialList = [12001];
        // It is the one in hand, wherever the player has it in his list.
        Give(RewardType.Item, 100001, 20);
        Give(RewardType.Weapon, 5);
        Save.LastWeaponSortDescend = false;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, 500);
        TutorialUI.CheckTutorialTriggerName(Home);
        VarnoUIBase home = Shown<VarnoUIBase>(Home);
        Press(home, "EquipBtn");
        VarnoUIBase list = Shown<VarnoUIBase>("UI_WEAPONMAIN");
        Press(list, "CommonIconBaseBig");
        VarnoUIBase weapon = Shown<VarnoUIBase>("UI_WEAPONINFO");
        Press(weapon, "LevelTab");
        Press(weapon, "MostBtn");
        Press(weapon, "upgradeBtn");
        Press(weapon, "CommonIconBaseSmall");
        Press(weapon, "MostBtn");
        Press(weapon, "upgradeBtn");
        // And on to the next stage.
        Press(weapon, "BackBtn");
        // Between the title and the number of his weapons there is hardly room for the arrow.
        Until(() => !UI.IsOpen(new ScreenId("UI_WEAPONINFO")) && Light.SceneObject.IsOnInHierarchy);
        RectTransform arrow = Light.Parent!.SceneObject.GetAllBelow<RectTransform>().Single(t => t.SceneObject.Name == "arrow");
        Vector3 middle = arrow.ToWorld(new(arrow.Rect.Center, 0));
        Assert.DoesNotContain(Lines(list), line => line.Contains(new(middle.X, middle.Y)));
        Press(list, "BackBtn");
        Press(home, "MissionBtn");
        Until(() => !TutorialUI.IsTutorialing());
        Assert.Equal([12001, 12901, 14901], Net.TutorialList);
        Assert.Equal([Me.MainWeaponID, Me.SubWeaponID], Net.dicWeapon.Values.Where(w => w.netInfo!.Exp > 0).Select(w => w.netInfo!.WeaponID));
    }

    [Fact]
    public void Polish_that_waits_before_a_stage_may_wait_on()
    {
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, 14911, .. Beside];
        Give(RewardType.Item, 100001, 20);
        Give(RewardType.Weapon, 5);                                        // there is something to choose, too
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, 500);
        GoCheckUI check = Open<GoCheckUI>(StageScreens.GoCheck.Layout, ui => ui.Setup(Data.STAGE_TABLE_DICT[151], StageMode.Normal));
        Press(check, "mainIcon");
        Press(Shown<VarnoUIBase>("UI_WEAPONINFO"), "MostBtn");
        Strike("Escape");
        Until(() => !TutorialUI.IsTutorialing());
        Assert.Contains(14921, Net.TutorialList);
        Assert.True(UI.IsOpen(new ScreenId("UI_WEAPONINFO")));
    }

    [Fact]
    public void Whoever_has_polished_his_first_weapon_is_led_to_the_second()
    {
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, 14911, .. Beside];
        Give(RewardType.Item, 100001, 1);
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, 500);
        Net.dicWeapon[Me.MainWeaponID].netInfo!.Exp = Data.EXP_TABLE_DICT[PlayerHelper.Instance.GetLV()].n_TOTAL_WEAPONEXP - 1;
        GoCheckUI check = Open<GoCheckUI>(StageScreens.GoCheck.Layout, ui => ui.Setup(Data.STAGE_TABLE_DICT[151], StageMode.Normal));
        Press(check, "subIcon");
        VarnoUIBase weapon = Shown<VarnoUIBase>("UI_WEAPONINFO");
        Press(weapon, "MostBtn");
        Press(weapon, "upgradeBtn");
        Press(weapon, "BackBtn");
        Until(() => !TutorialUI.IsTutorialing());
        Assert.True(Net.dicWeapon[Me.SubWeaponID].netInfo!.Exp > 0);
        Assert.Contains(14921, Net.TutorialList);
    }

    /// <summary>Lessons grow: a number that once ended one may stand for a step in the middle of another by now.</summary>
    [Fact]
    public void What_players_knew_before_lessons_grew_leads_nowhere()
    {
        Net.TutorialList = [14901, .. Data.TUTORIAL_TABLE_DICT.Values.Where(row => row is { n_ID: > 15000, n_PRE: 0 }).Select(row => row.n_ID)];
        Assert.Equal(14901, PlayerHelper.Instance.GetCurrentTutorialID());
    }

    private static IEnumerable<int> Beside => Data.TUTORIAL_TABLE_DICT.Values.Where(row => row.n_PRE is > 0 and < 999).Select(row => row.n_ID);

    [Theory]
    [InlineData(1)]
    [InlineData(1, 13)]
    public void A_lesson_about_gear_ends_with_the_last_piece(params int[] pieces)
    {
        const int Gear = 15711;
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([Gear])];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[5].n_TOTAL_RANKEXP);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYER_LEVEL_UP);
        foreach (int piece in pieces) Give(RewardType.Equipment, piece);
        TutorialUI.CheckTutorialTriggerName(Home);
        Until(TutorialUI.IsTutorialing);
        int keys = 0;
        while (TutorialUI.IsTutorialing())
        {
            Keyboard.Feed("Enter", true);
            Frames(2);
            Keyboard.Feed("Enter", false);
            Frames(28);
            Assert.True(++keys < 60, $"it waits at {UIManager.Instance.LastUI?.SceneObject.Name}");
        }
        Assert.Equal((pieces.Length, true), (Net.dicEquip.Values.Count(e => e.netEquipmentInfo!.Equip == 1), Net.TutorialList.Contains(Gear)));
        Shown<VarnoUIBase>(StageScreens.Stage.Layout);
    }

    /// <summary>A skill, a star, a chip, a Moonstrike, a place on the rack, a weapon and gear: with its gift a lesson ends in something that the player has, and then there is nothing left to teach.</summary>
    [Theory]
    [InlineData(15701)]
    [InlineData(15811)]
    [InlineData(15861)]
    [InlineData(15881)]
    [InlineData(15885)]
    [InlineData(15901)]
    [InlineData(15911, 1, 13, 14)]
    [InlineData(15921, 1)]
    public void A_lesson_about_what_can_be_improved_improves_it(int lesson, params int[] pieces)
    {
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([lesson])];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Data.TUTORIAL_TABLE_DICT[lesson].n_PRE - 1].n_TOTAL_RANKEXP);
        foreach (int piece in pieces) Give(RewardType.Equipment, piece);
        foreach (int worn in Net.dicEquip.Keys) Ask<EquipEquipmentRes>(done => Net.Send(new EquipEquipmentReq { EquipmentID = worn }, done));
        Shown<HometopUI>(Home).OnUpdateHometopData();
        Assert.False(TutorialFlagChk.IsIdle(lesson));
        TutorialUI.CheckTutorialTriggerName(Home);
        Until(TutorialUI.IsTutorialing);
        for (int keys = 0; !Net.TutorialList.Contains(lesson) || !TutorialFlagChk.IsIdle(lesson); keys++)
        {
            Keyboard.Feed("Enter", true);
            Frames(2);
            Keyboard.Feed("Enter", false);
            Frames(28);
            Assert.True(keys < 60, $"it waits at {UIManager.Instance.LastUI?.SceneObject.Name}");
        }
        // The first Moonstrike goes along at once.
        Assert.Equal(Net.dicFinalStrike.Keys.SingleOrDefault(), Me.MainWeaponFSID);
    }

    /// <summary>The lesson about a star brings shards once, and whoever left it in the middle may have spent them.</summary>
    [Fact]
    public void Nobody_is_shown_what_a_star_opens_who_cannot_light_it()
    {
        const int Star = 15811;
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([Star])];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Data.TUTORIAL_TABLE_DICT[Star].n_PRE - 1].n_TOTAL_RANKEXP);
        Shown<HometopUI>(Home).OnUpdateHometopData();
        TutorialUI.requiredTutorialItemID.Add(Star);
        NetItemInfo coppers = Net.dicItem[VarnoConst.ITEMID_MONEY].netItemInfo!;
        int enough = coppers.Stack;
        coppers.Stack = 100;
        TutorialUI.CheckTutorialTriggerName(Home);
        Frames(60);
        Assert.False(TutorialUI.IsTutorialing() || Net.TutorialList.Contains(Star));

        coppers.Stack = enough;
        TutorialUI.CheckTutorialTriggerName(Home);
        VarnoUIBase home = Shown<VarnoUIBase>(Home);
        Press(home, "CrewBtn");
        Press(Shown<VarnoUIBase>("UI_CharacterInfo_Select"), "CommonIconBaseBig");
        VarnoUIBase hero = Shown<VarnoUIBase>("UI_CharacterInfo_Main");
        Press(hero, "StarTab");
        Press(hero, "BackBtn");
        Press(Shown<VarnoUIBase>("UI_CharacterInfo_Select"), "BackBtn");
        Press(home, "MissionBtn");
    }

    /// <summary>The guide is a page of its own, that of the events would set out, the guild's ways stand at home, and practice lies two pages deep.</summary>
    [Theory]
    [InlineData(15841)]
    [InlineData(15845)]
    [InlineData(15871)]
    [InlineData(15851)]
    public void The_key_that_leads_through_a_lesson_leads_on_to_the_next_stage(int lesson)
    {
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([lesson])];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Data.TUTORIAL_TABLE_DICT[lesson].n_PRE - 1].n_TOTAL_RANKEXP);
        (Net.dicWeapon[Me.MainWeaponID].netInfo!.Exp, Net.dicWeapon[Me.MainWeaponID].netInfo!.Prof) = (Data.EXP_TABLE_DICT[7].n_TOTAL_WEAPONEXP, 1000);
        Shown<HometopUI>(Home).OnUpdateHometopData();                      // with the level, ways have opened
        TutorialUI.CheckTutorialTriggerName(Home);
        Until(TutorialUI.IsTutorialing);
        for (int keys = 0; !UI.IsOpen(StageScreens.Stage); keys++)
        {
            Assert.False(UI.IsOpen(StageScreens.GoCheck), "nobody has asked to set out");
            Keyboard.Feed("Enter", true);
            Frames(2);
            Keyboard.Feed("Enter", false);
            Frames(58);
            Assert.True(keys < 30, $"it waits at {UIManager.Instance.LastUI?.SceneObject.Name}");
        }
        Assert.Contains(lesson, Net.TutorialList);
    }

    [Fact]
    public void What_has_opened_is_shown_until_the_player_goes_back()
    {
        const int Guild = 15871;
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([Guild])];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_GUILD - 1].n_TOTAL_RANKEXP);
        TutorialUI.CheckTutorialTriggerName(Home);
        Strike("Escape");
        Until(() => !TutorialUI.IsTutorialing());
        Until(() => Net.TutorialList.Contains(Guild));
        TutorialUI.CheckTutorialTriggerName(Home);
        Frames(60);
        Assert.False(TutorialUI.IsTutorialing());
    }

    [Fact]
    public void Between_two_lessons_players_play_and_only_what_can_be_used_is_taught()
    {
        const int Events = 15845, Practice = 15851, Coop = 15856;
        string map = StageScreens.Story.Layout;
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([Events, Practice, Coop])];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_STAGE_CORP - 1].n_TOTAL_RANKEXP);
        (NetWeaponInfo weapon, int polish) = (Net.dicWeapon[Me.MainWeaponID].netInfo!, Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_WEAPON_UPGRADE - 1].n_TOTAL_WEAPONEXP);
        weapon.Prof = 1000;
        Assert.True(IsTaught(map));
        Leave();
        Assert.False(IsTaught(Home));

        // Whoever comes home after the next stage is left alone.
        Win();
        Assert.False(IsTaught(Home));

        // Nobody is called home again so soon; whoever goes there hears the news.
        Win();
        Assert.False(IsTaught(map));
        VarnoUIBase mail = Open<VarnoUIBase>("UI_MailSelect", ui => ui.Setup());
        Assert.False(IsTaught(Home));
        mail.OnClickCloseBtn();
        Until(() => Light.SceneObject.IsOnInHierarchy);
        Leave();
        Assert.False(IsTaught(Home));

        Win();
        weapon.Exp = polish;
        Assert.False(IsTaught(map));
        weapon.Exp = 0;
        Win();
        Assert.False(IsTaught(map));
        weapon.Exp = polish;
        Assert.True(IsTaught(map));

        static void Leave()
        {
            Until(() => UiInput.Click(Light.Parent!.SceneObject.GetAllBelow<Button>().Single(button => button.SceneObject.Name == "LeaveBtn")));
            Until(() => !TutorialUI.IsTutorialing());
        }

        static bool IsTaught(string screen)
        {
            TutorialUI.CheckTutorialTriggerName(screen);
            Frames(60);
            return Light.SceneObject.IsOnInHierarchy;
        }
    }

    [Fact]
    public void A_lesson_never_holds_anybody_up()
    {
        Net.TutorialList = [10001];
        TutorialUI.CheckTutorialTriggerName(Home);
        VarnoUIBase home = Shown<VarnoUIBase>(Home);
        Until(() => Light.SceneObject.IsOnInHierarchy);
        // Everything else can't be touched meanwhile.
        bool IsFree(string name) => Part<RectTransform>(home, name) is var button && UiInput.HitTest(UiSpace.ToScreen(button.ToWorld(new(button.Rect.Center, 0))))?.Transform.IsBelow(home.Transform) == true;
        Assert.Equal((true, false), (IsFree("RecruitBtn"), IsFree("ShopBtn")));
        // What it points at can no longer be pressed.
        Part<Transform>(home, "RecruitBtn").SceneObject.IsOn = false;
        Until(() => !TutorialUI.IsTutorialing());
        Assert.False(Light.SceneObject.IsOnInHierarchy);

        Part<Transform>(home, "RecruitBtn").SceneObject.IsOn = true;
        TutorialUI.CheckTutorialTriggerName(Home);
        Until(() => Light.SceneObject.IsOnInHierarchy);
        TutorialUI.ForceCloseTutorial();
        Assert.False(TutorialUI.IsTutorialing());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_skips_a_talk_or_goes_home_in_the_middle_of_it_is_shown_what_it_was_about(bool skips)
    {
        const int Skill = 15701;
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([Skill])];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Data.TUTORIAL_TABLE_DICT[Skill].n_PRE - 1].n_TOTAL_RANKEXP);
        TutorialUI.CheckTutorialTriggerName(Home);
        Until(() => UI.IsOpen(StoryScreens.Talk));
        Frames(30);
        if (skips) Push("Escape");
        else UIManager.Instance.GoHome();
        Press(Shown<VarnoUIBase>(Home), "CrewBtn");
    }

    [Theory]
    [InlineData(905, true, false)]
    [InlineData(905, false, true)]
    [InlineData(-1, true, true)]            // nobody waits for words that there are not
    public void Beside_a_picture_of_a_stage_Tiri_waits_only_for_a_tap_that_was_asked_for(int words, bool locks, bool goesOn)
    {
        var picture = new SceneObject("picture", new RectTransform());
        picture.Transform.SetParent(UIManager.Instance.UI_Parent, false);
        bool isOver = false;
        TutorialUI.CheckStageTutorialID(words, picture.Rect!, locks, () => isOver = true);
        Frames(10);
        Assert.Equal((goesOn, !goesOn), (isOver, TutorialUI.IsTutorialing()));
        if (goesOn) return;
        Light.SceneObject.GetBelow<Button>()!.Clicked.Invoke();
        Frames(60);
        Assert.Equal((true, false), (isOver, TutorialUI.IsTutorialing()));
    }

    [Fact]
    public void Lessons_follow_progress_and_their_gift_comes_once()
    {
        // Whoever has a stage and nothing else is owed only its lesson.
        Net.TutorialList = [];
        Net.dicGacha.Clear();
        bool told = false;
        TutorialFlagChk.SetTutorialAllFlag(() => told = true);
        Until(() => told);
        Assert.Equal([10001], Net.TutorialList);

        // Whoever had won the last stage before there was a word about it hears that one, too.
        Net.dicStage[661] = new();
        told = false;
        TutorialFlagChk.SetTutorialAllFlag(() => told = true);
        Until(() => told);
        Assert.Equal(14971, Player.GetCurrentTutorialID());
        Net.dicStage.Remove(661);
        Net.TutorialList = [10001];

        const int First = 15701;
        int gift = Data.TUTORIAL_TABLE_DICT[First].n_ITEMID, before = Player.GetItemValue(gift);
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Data.TUTORIAL_TABLE_DICT[First].n_PRE - 1].n_TOTAL_RANKEXP);
        for (int i = 0; i < 2; i++)
        {
            TutorialUI.requiredTutorialItemID.Clear();
            TutorialUI.CheckTutorialTriggerName(Home);
            Until(TutorialUI.IsTutorialing);
            TutorialUI.ForceCloseTutorial();
        }
        Assert.Equal(before + Data.TUTORIAL_TABLE_DICT[First].n_ITEMCOUNT, Player.GetItemValue(gift));
    }

    [Fact]
    public void Nobody_hears_that_there_are_guilds_who_is_in_one()
    {
        const int Guild = 15871;
        Net.TutorialList = [10001, 10701, 12001, 12901, 14001, 14901, .. Beside.Except([Guild])];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.GUILD_FOUND_LEVEL - 1].n_TOTAL_RANKEXP);
        GuildSystem.Instance.ReqCreateGuild("Loose Bricks", "", "", 2, 0, 0, 0);
        Until(() => GuildSystem.Instance.HasGuild);
        TutorialUI.CheckTutorialTriggerName(Home);
        Until(() => Net.TutorialList.Contains(Guild));
        Assert.False(TutorialUI.IsTutorialing());
    }

    /// <summary>Also for whoever goes there as soon as he has heard at home that there are guilds.</summary>
    [Fact]
    public void The_guilds_square_opens_one_house_after_the_other()
    {
        const int Guild = 15871;
        int[] before = [.. Data.TUTORIAL_TABLE_DICT.Values.Where(row => row.n_PRE is > 0 and < 999).Select(row => row.n_ID), 16000];
        Net.TutorialList = [.. before.Except([Guild])];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_GUILD - 1].n_TOTAL_RANKEXP);
        TutorialUI.CheckTutorialTriggerName(Home);
        Strike("Escape");
        Until(() => !TutorialUI.IsTutorialing() && Net.TutorialList.Contains(Guild));
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.GUILD_FOUND_LEVEL - 1].n_TOTAL_RANKEXP);
        GuildSystem.Instance.ReqCreateGuild("Loose Bricks", "", "", 2, 0, 0, 0);
        Until(() => GuildSystem.Instance.HasGuild);
        // Whoever goes straight on into a house isn't taught about the square meanwhile.
        Ask<bool>(done => GuildSystem.Instance.ReqGetGuildInfo(false, () => done(true)));
        GuildSystem.Instance.GoInto(there => there.TriggerWantedBtnAction(true));
        VarnoUIBase first = Shown<VarnoUIBase>(GuildScreens.Errands.Layout);
        Frames(60);
        Assert.False(TutorialUI.IsTutorialing() || GuildUIHelper.IsStateLocked);
        first.OnClickCloseBtn();
        VarnoUIBase square = Shown<VarnoUIBase>(GuildScreens.Square.Layout);
        bool IsThere(string door) => Part<Transform>(square, door).SceneObject.IsOnInHierarchy;
        for (int i = 0; i < 2; i++)
        {
            Until(() => Light.SceneObject.IsOnInHierarchy);
            Assert.Equal((true, false, false), (IsThere("LobbyBtn"), IsThere("ErrandsBtn"), IsThere("ChimneyBtn")));
            UIManager.Instance.SceneObject.GetAllBelow<TutorialUI>().Single().Tap();
            Until(() => !Light.SceneObject.IsOnInHierarchy);
        }
        Press(square, "ErrandsBtn");
        VarnoUIBase errands = Shown<VarnoUIBase>(GuildScreens.Errands.Layout);
        Frames(60);
        Assert.False(TutorialUI.IsTutorialing() || IsThere("ChimneyBtn"));
        errands.OnClickCloseBtn();
        Press(square, "ChimneyBtn");
        Shown<VarnoUIBase>(GuildScreens.Chimney.Layout).OnClickCloseBtn();
        Until(() => Net.TutorialList.Contains(16021));
        Assert.Equal([.. before, 16001, 16011, 16021], Net.TutorialList);
    }
}
