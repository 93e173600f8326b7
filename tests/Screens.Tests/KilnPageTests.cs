using Varno.Game.Events;
using Varno.Screens.Recruiting;

namespace Varno.Screens.Tests;

/// <summary>Which kilns the player can turn to, and which buttons stand there.</summary>
public class KilnPageTests : ScreenFixture
{
    private const int First = 1, FreeToday = 201, Wheel = 501, WheelCoin = 10, Key = 300003, StepOne = 301, Steps = 3, Everyday = 70002;

    private static string[] Buttons(GachaUI kiln) =>
        [.. kiln.SceneObject.GetAllBelow<GachaBtnUnit>().Select(b => b.SceneObject.GetAllBelow<Text>().Single(t => t.SceneObject.Name == "textBtn").Key)];

    private static void Open(int row)
    {
        Ask(new GachaReq { GachaEventID = row });
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SHOP);
        Frames(2);
    }

    [Fact]
    public void Buttons_come_and_go_with_what_is_used_up_and_pages_with_their_last_button()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 5000);
        GachaUI kiln = Open<GachaUI>("UI_Gacha", page => page.Setup(null));
        Until(() => Buttons(kiln).Length > 0);
        Assert.Equal(["KILN_FREE"], Buttons(kiln));                        // the first one alone
        Open(First);
        Assert.Equal(["KILN_FREE", "KILN_OPEN_10"], Buttons(kiln));
        Open(FreeToday);
        Assert.Equal(["KILN_OPEN_1", "KILN_OPEN_10"], Buttons(kiln));

        // Pulled to the left, the picture brings the next page.
        RectTransform banner = Part<RectTransform>(kiln, "Banner");
        Frames(30);                                                        // until the last answer no longer covers the screen
        for (int way = 0; way <= 300; way += 30) Touch(way, true);
        Touch(300, false);
        for (int step = 0; step < Steps; step++)
        {
            Assert.Equal([$"KILN_OPEN_{3 + 2 * step}"], Buttons(kiln));
            Assert.Equal(step == Steps - 1, Part<Toggle>(kiln, "pools", 1).SceneObject.IsOn);     // only the last step has a pool of its own
            if (step < Steps - 1) Open(StepOne + step);
        }
        // After the last step nothing is left here: the page goes, and its dot with it.
        int pages = Dots().Count;
        Open(StepOne + Steps - 1);
        Assert.Equal(pages - 1, Dots().Count);
        Assert.Equal(["KILN_OPEN_1", "KILN_OPEN_10"], Buttons(kiln));
        int shown = Shown();
        kiln.OnClickArrowBtn(-1);
        Assert.NotEqual(shown, Shown());
        kiln.OnClickArrowBtn(1);
        Assert.Equal(shown, Shown());
        // With the new week it is there again, and the player stays before the kiln that he looks at.
        for (int step = 0; step < Steps; step++) Net.dicGacha.Remove(StepOne + step);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CHANGE_DAY);
        Frames(2);
        Assert.Equal((pages, shown + 1), (Dots().Count, Shown()));

        void Touch(int way, bool isDown)
        {
            Pointers.Feed(0, UiSpace.ToScreen(banner.Position) + new Vector2(600 - way, -200) * UiSpace.PixelsPerPoint, isDown);
            Frames();
        }

        List<Image> Dots() => [.. Part<RectTransform>(kiln, "uiPageDotParent").SceneObject.GetAllBelow<Image>()];
        int Shown() => Dots().FindIndex(dot => dot.Color == Theme.Color("gold"));
    }

    [Fact]
    public void Whoever_says_yes_to_a_step_of_last_week_hears_that_it_is_over()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 1000);
        Ask(new GachaReq { GachaEventID = StepOne });
        GachaConfirmUI question = Open<GachaConfirmUI>("UI_GachaConfirm", window => window.Setup(ExtendDataHelper.Instance.GACHALIST_TABLE_DICT[StepOne + 1]));
        WallClock.Set(WallClock.UtcNow.AddDays(7));
        Until(() => GameServerService.Instance.DayChange, 60);
        int crystals = PlayerHelper.Instance.GetTotalJewel();
        question.OnClickGacha();
        Gone(question);
        Frames(60);
        Assert.Equal((crystals, false), (PlayerHelper.Instance.GetTotalJewel(), UI.IsOpen(CommonUI.Urgent)));
    }

    /// <summary>The buttons for keys go with the last one. Whoever has opened once doesn't find himself on ten openings for crystals.</summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 1)]
    public void Arrows_stay_on_what_opens_as_often_once_the_keys_are_spent(int before, int after)
    {
        Ask(new GachaReq { GachaEventID = First });
        Give(RewardType.Item, Key, 1);
        GachaUI kiln = Open<GachaUI>("UI_Gacha", page => page.Setup(null));
        Until(() => Buttons(kiln).Length == 4);
        kiln.LedTo = Ways()[before];
        Net.dicItem[Key].netItemInfo!.Stack = 0;
        kiln.RefreshGacha();
        Frames(2);
        Assert.Same(Ways()[after], kiln.LedTo);

        Button[] Ways() => [.. kiln.SceneObject.GetAllBelow<GachaBtnUnit>().Select(unit => unit.SceneObject.GetBelow<Button>()!)];
    }

    /// <summary>It may bring a key, which has buttons of its own later.</summary>
    [Fact]
    public void A_turn_of_the_wheel_opens_no_kiln()
    {
        Give(RewardType.Item, WheelCoin, 1);
        Ask(new GachaReq { GachaEventID = Wheel });
        GachaUI kiln = Open<GachaUI>("UI_Gacha", page => page.Setup(null));
        Until(() => Buttons(kiln).Length > 0);
        Assert.Equal(["KILN_FREE"], Buttons(kiln));
    }

    [Fact]
    public void The_server_can_close_the_choice_and_the_list_of_a_kiln()
    {
        GachaUI kiln = Open<GachaUI>("UI_Gacha", page => page.Setup(null));
        Open(First);
        Net.dicGachaSwitchInfo.Value(Everyday).netFunctionSwitch = new() { switchID = Everyday, switchType = [1, 2] };
        kiln.RefreshGacha();
        Assert.Equal((null, true), (kiln.SceneObject.GetBelow<ChanceList>(), Part<Transform>(kiln, "closedList").SceneObject.IsOn));
        kiln.OnClickOpenGachaCeilingUI();
        Until(() => UI.IsOpen(CommonUI.Urgent));
        Assert.False(UI.IsOpen(GachaCeilingUI.Id));
    }

    [Fact]
    public void Nobody_leaves_the_page_behind_a_kiln_that_opens()
    {
        GachaUI kiln = Open<GachaUI>("UI_Gacha", page => page.Setup(null));
        RectTransform button = Part<RectTransform>(kiln, "BackBtn");
        Vector2 back = UiSpace.ToScreen(button.ToWorld(new(button.Rect.Center, 0)));
        Frames(30);                                                        // until nothing covers the screen any more
        Assert.True(UiInput.HitTest(back)!.Transform.IsBelow(kiln.Transform));
        GachaSceneController scene = Open<GachaSceneController>(GachaSceneController.Id.Layout, opened => opened.Init(new() { RewardList = [new() { RewardType = (sbyte)RewardType.Item, RewardID = 100001, Amount = 1 }] }, false));
        Frames(30);
        Assert.True(UiInput.HitTest(back)!.Transform.IsBelow(scene.Transform));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_comes_out_alone_is_shown_again_only_as_what_came_instead(bool isNew)
    {
        GachaSceneController scene = Open<GachaSceneController>(GachaSceneController.Id.Layout, opened => opened.Init(new()
        {
            RewardList = [new() { RewardType = (sbyte)RewardType.Weapon, RewardID = 3, Amount = 1 }],
            WeaponList = isNew ? [new() { WeaponID = 3 }] : [],
        }, false));
        Until(() => { scene.SkipGacha(1); return UI.Find(GachaResultUI.Id) is not null; });
        Until(() => { UI.Find(GachaResultUI.Id)?.OnClickCloseBtn(); return !EngineObject.Exists(scene); });
        Frames(60);
        Assert.Equal(!isNew, UI.IsOpen(new ScreenId("UI_RewardPopup")));
    }

    [Fact]
    public void Who_has_been_looked_at_stops_talking()
    {
        CHARACTER_TABLE basalt = Tables.GetCharacterTable(3)!;
        GachaResultUI result = Open<GachaResultUI>(GachaResultUI.Id.Layout, opened => opened.Setup(new() { RewardType = (sbyte)RewardType.Character, RewardID = basalt.n_ID, Amount = 1 }, true, false));
        string voice = AudioLib.GetVoice(basalt);
        Until(() => AudioManager.Instance.IsAtomSourceExist(voice));       // he speaks when he has stood up
        Playback line = AudioManager.Instance.Play(voice, 2);
        Frames(2);
        Assert.Equal(PlaybackStatus.Playing, line.Status);
        result.OnClickCloseBtn();
        Frames(2);
        Assert.Equal(PlaybackStatus.Removed, line.Status);
    }

    [Fact]
    public void Who_strikes_on_and_on_still_sees_who_came_out()
    {
        GachaResultUI result = Open<GachaResultUI>(GachaResultUI.Id.Layout, opened => opened.Setup(new() { RewardType = (sbyte)RewardType.Character, RewardID = 3, Amount = 1 }, true, true));
        Frames(75);         // his shadow has only just gone
        result.OnClickCloseBtn();
        Frames(60);
        Assert.True(EngineObject.Exists(result));
        result.OnClickCloseBtn();
        Until(() => !EngineObject.Exists(result));
    }

    [Fact]
    public void Who_skips_all_is_offered_no_further_skipping_with_the_last_new_one()
    {
        NetRewardInfo mushroom = new() { RewardType = (sbyte)RewardType.Item, RewardID = 100001, Amount = 1 };
        GachaSceneController scene = Open<GachaSceneController>(GachaSceneController.Id.Layout, opened => opened.Init(new()
        {
            RewardList = [mushroom, new() { RewardType = (sbyte)RewardType.Weapon, RewardID = 3, Amount = 1 }, mushroom],
            WeaponList = [new() { WeaponID = 3 }],
        }, false));
        scene.SkipGacha(-1);
        Until(() => UI.Find(GachaResultUI.Id) is not null);
        Assert.False(UI.Find(GachaResultUI.Id)!.Transform.FindDeep("SkipAllBtn")!.SceneObject.IsOn);
    }
}
