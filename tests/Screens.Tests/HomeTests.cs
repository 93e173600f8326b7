using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Heroes;
using Varno.Game.Home;
using Varno.Game.Missions;
using Varno.Game.Research;
using Varno.Game.Shop;
using Varno.Game.Stages;
using Varno.Game.Weapons;
using Varno.Screens.Home;
using Varno.Screens.LoginBonus;
using STAGE_END_GO = Varno.Game.Stages.StageHelper.STAGE_END_GO;

namespace Varno.Screens.Tests;

public class HomeTests : ScreenFixture
{
    /// <summary>Comes home again, for whatever the player left it.</summary>
    private static HometopUI Arrive(STAGE_END_GO target)
    {
        StageHelper.Instance.nStageEndGoUI = target;
        UIManager.Instance.CloseAllUI();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.SCENE_INIT);
        return Shown<HometopUI>("UI_Hometop");
    }

    private static CharacterAnimatorStandBy Hero() => Scenes.FindFirst<CharacterAnimatorStandBy>()!;

    [Fact]
    public void The_hero_who_leads_stands_at_home_with_the_chosen_weapon()
    {
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        Until(() => Hero() is not null);
        Until(() => Hero().SceneObject.Name.StartsWith(VarnoTableHelper.Instance.GetCharacterTable(Net.playerInfo.netPlayerInfo!.StandbyChara)!.s_MODEL, StringComparison.OrdinalIgnoreCase));
        Until(() => Hero().Transform.FindDeep("L BusterPoint")!.ChildCount == 1 && Hero().Transform.LocalPosition == Vector3.Zero);

        // A blade goes into the other hand, and the old weapon away.
        int blade = Data.WEAPON_TABLE_DICT.Values.First(w => w.n_TYPE == (int)WeaponType.Melee).n_ID;
        Hero().UpdateWeapon(blade, true, null);
        Hero().UpdateWeapon(blade, true, null);             // asked twice, it still comes back into the picture
        Until(() => Hero().Transform.FindDeep("R WeaponPoint")!.ChildCount == 1 && Hero().Transform.FindDeep("L BusterPoint")!.ChildCount == 0);
        Assert.Equal(Vector3.Zero, Hero().Transform.LocalPosition);

        // Under another full screen nothing of the scene is drawn.
        home.SetCanvas(false);
        Assert.Null(Scenes.FindFirst<Camera>());
        home.OnUpdateBattlePower(0);
        home.SetCanvas(true);
        Assert.NotNull(Scenes.FindFirst<Camera>());

        // Whoever comes back from any page finds his own weapon in that hand again, and his power as it is now.
        Until(() => Hero().Transform.FindDeep("L BusterPoint")!.ChildCount == 1 && Hero().Transform.FindDeep("R WeaponPoint")!.ChildCount == 0);
        Assert.NotEqual("0", Part<Text>(home, "powerText").Value);
    }

    [Fact]
    public void A_level_that_nobody_has_shown_yet_is_shown_at_home()
    {
        VarnoGameManager.Instance.IsLvUp = true;
        Arrive(STAGE_END_GO.HOMETOP);
        Until(() => UI.IsOpen(RewardScreens.LevelUp));
    }

    [Fact]
    public void Banners_that_are_built_anew_before_the_first_ones_have_come_are_there_once()
    {
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        AssetsBundleManager.Instance.UnloadAllBundleCache(null, true);
        for (int i = 0; i < 2; i++) GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_BANNER);
        Until(() => home.SceneObject.GetBelow<VarnoBannerComponent>() is not null);
        Frames(10);
        Assert.Single(home.SceneObject.GetAllBelow<VarnoBannerComponent>());
    }

    [Fact]
    public void A_banner_goes_along_with_the_hand_and_turns_once_when_that_goes_far()
    {
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        Until(() => home.SceneObject.GetBelow<VarnoBannerComponent>() is not null);
        VarnoBannerComponent banners = home.SceneObject.GetBelow<VarnoBannerComponent>()!;
        RectTransform[] pages = [.. ExtendDataHelper.Instance.GetBannerListByOpening().Select(row => (RectTransform)banners.Transform.FindDeep(row.s_IMG)!)];
        banners.OnBeginDrag(Pulled(0));
        banners.OnDrag(Pulled(-50));
        Assert.Equal((0, -50), (banners.NowBannerIdx, (int)MathF.Round(pages[0].AnchoredPosition.X)));
        banners.OnEndDrag(Pulled(-50));
        Until(() => pages[0].AnchoredPosition.X == 0);                // too little

        banners.OnBeginDrag(Pulled(0));
        for (int way = -50; way >= -400; way -= 50)
        {
            banners.OnDrag(Pulled(way));
            Frames(5);
        }
        banners.OnEndDrag(Pulled(-400));
        Until(() => !pages[0].SceneObject.IsOn);
        Assert.Equal((1, 0f), (banners.NowBannerIdx, pages[1].AnchoredPosition.X));

        static PointerEvent Pulled(int way) => new(0, new(way * UiSpace.PixelsPerPoint, 0), default, default, null);
    }

    [Fact]
    public void The_present_of_a_day_comes_once_and_before_all_else()
    {
        LoginBonusLoopUI? Present() => UI.Find(LoginBonusLoopUI.Id);
        Shown<LoginBonusLoopUI>("UI_LoginBonusLoop");
        Take();
        Arrive(STAGE_END_GO.LOGIN_BONUS);
        Frames(120);
        Assert.Null(Present());

        // A new day on the way home from somewhere else.
        VarnoPlayerLocalData.Instance.SaveData.DicLoginBonusCounter.Clear();
        GameServerService.Instance.DayChange = true;
        Arrive(STAGE_END_GO.ACTIVITYEVENT);
        Until(() => Present() is not null);
        Assert.Equal((STAGE_END_GO.HOMETOP, false), (StageHelper.Instance.nStageEndGoUI, GameServerService.Instance.DayChange));

        // And whoever does nothing at home while one begins.
        Take();
        Arrive(STAGE_END_GO.HOMETOP);
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Until(() => Present() is not null, 60);

        void Take() => Until(() =>
        {
            Present()?.OnClickCloseBtn();
            return Present() is null;
        });
    }

    [Fact]
    public void Whoever_has_lost_his_guild_meanwhile_hears_of_it_at_home()
    {
        GuildSystem.KeepGuild(1);
        Arrive(STAGE_END_GO.HOMETOP);
        Until(() => UI.Find(TipUI.Id) is not null);
        Assert.Equal(0, Save.GuildID);
    }

    [Fact]
    public void An_event_that_nobody_can_show_leaves_the_others_their_buttons()
    {
        Dictionary<int, EVENT_TABLE> events = ExtendDataHelper.Instance.EVENT_TABLE_DICT;
        events.Clear();
        foreach (int kind in new[] { 16, (int)EventType.EVENT_LABO })
            events[kind] = new() { n_ID = kind, n_TYPE = kind, n_HOMETOP = 1, s_BEGIN_TIME = "null", s_END_TIME = "null", s_REMAIN_TIME = "null" };
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        Assert.Single(home.SceneObject.GetAllBelow<EventCell>());
        Assert.Contains(Said, line => line.Contains("event 16", StringComparison.Ordinal));
    }

    [Fact]
    public void The_back_key_leads_out_step_by_step()
    {
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        home.UpdateBoard(HometopUI.Board.EQUIP);
        Assert.Equal(HometopUI.Board.EQUIP, home.nowBoard);
        home.DoCustomEscapeEvent();
        Assert.Equal(HometopUI.Board.MAIN, home.nowBoard);
        home.DoCustomEscapeEvent();                         // the side window
        Frames(30);
        Assert.False(UI.IsOpen(CommonUI.Id));
        home.DoCustomEscapeEvent();
        Shown<CommonUI>("UI_CommonMsg");
    }

    [Fact]
    public void For_a_new_player_home_grows_with_his_level()
    {
        Net.TutorialList = [];
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        bool IsThere(string way) => Part<Transform>(home, way).LocalScale.X > 0;
        // Whoever has come with a friend finds the way to him at once.
        Assert.Equal((true, false, true), (IsThere("MailBtn"), IsThere("TaskBtn"), IsThere("leftWindowBg")));

        Net.playerInfo.netPlayerInfo!.Exp = Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_STAGE_CORP - 1].n_TOTAL_RANKEXP;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYER_LEVEL_UP);
        Assert.True(IsThere("TaskBtn"));
    }

    [Fact]
    public void The_notices_are_heard_when_a_click_opens_them()
    {
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        Frames(30);
        int before = GameTime.Frame;
        Click(Part<Button>(home, "NoticeBtn"));
        Shown<VarnoUIBase>("UI_WebView_Notice");
        (SystemSE cue, int frame) = AudioManager.Instance.LastSystemSE;
        Assert.Equal((SystemSE.WINDOW_OPEN, true), (cue, frame >= before));
    }

    [Fact]
    public void A_feature_opens_with_its_level()
    {
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        // What opens later is called by its name all the same: that stands before the lock.
        Transform way = Part<Transform>(home, "GuildBtn"), closed = way.SceneObject.GetBelow<HometopLockerChk>()!.Transform.Parent!;
        Assert.True(way.FindDeep("Label")!.SiblingIndex > closed.SiblingIndex);
        HometopLockerChk guild = Layouts.Create<HometopLockerChk>("HometopLock", home.Transform)!;
        guild.chk = UIOpenChk.ChkUIEnum.OPENRANK_GUILD;
        NetPlayerInfo player = Net.playerInfo.netPlayerInfo!;
        player.Exp = Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_GUILD - 1].n_TOTAL_RANKEXP - 1;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYER_LEVEL_UP);
        Assert.True(guild.SceneObject.IsOn);
        player.Exp++;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYER_LEVEL_UP);
        Assert.False(guild.SceneObject.IsOn);
    }

    /// <summary>Letters that wait already say nothing of it.</summary>
    [Fact]
    public void Home_hears_of_a_guild_that_invites_the_player_also_while_mail_waits()
    {
        const int Later = 6;
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_GUILD - 1].n_TOTAL_RANKEXP);
        Net.Send(new RetrievePlayerInfoReq());
        Until(() => PlayerHelper.Instance.GetLV() >= VarnoConst.OPENRANK_GUILD);
        Assert.False(GuildSystem.Instance.HasInviteGuild);
        Net.dicMail[0] = new();
        WallClock.Set(WallClock.UtcNow.AddMinutes(Later));
        home.OnUpdateHometopData();
        Until(() => GuildSystem.Instance.HasInviteGuild);
    }

    [Fact]
    public void The_last_level_is_full_however_much_experience_still_comes()
    {
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        Net.playerInfo.netPlayerInfo!.Exp = Data.EXP_TABLE_DICT[Data.EXP_TABLE_DICT.Keys.Max() - 1].n_TOTAL_RANKEXP + 1000;
        home.OnUpdateHometopData();
        Assert.Equal(1, Part<Gauge>(home, "imgExp").Amount);
    }

    /// <summary>With a limit of 60 and 5 minutes for each point.</summary>
    [Theory]
    [InlineData(0, 120, "0/60", "04:58:00")]
    [InlineData(0, 720, "2/60", "04:48:00")]
    [InlineData(59, 299, "59/60", "00:00:01")]
    [InlineData(60, 0, "60/60", "")]
    [InlineData(75, 9999, "75</color>/60", "")]
    public void Energy_counts_down_until_it_is_full(int stored, int secondsAgo, string energy, string time)
    {
        NetPlayerInfo player = Net.playerInfo.netPlayerInfo!;
        (player.Exp, player.ActionPoint, player.ActionPointTimer) = (0, stored, (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC - secondsAgo);
        var stage = new SceneObject("stage", new RectTransform());
        stage.Add<Canvas>();
        ResidentBar bar = Layouts.Create<ResidentBar>("ResidentBar", stage.Transform)!;
        Assert.EndsWith(energy, bar.Transform.FindDeep("textEnergy")!.SceneObject.Get<Text>()!.Value);
        Assert.Equal(time, bar.Transform.FindDeep("textEnergyTime")!.SceneObject.Get<Text>()!.Value);
    }

    [Fact]
    public void Home_keeps_all_ways_free_on_its_busiest_day()
    {
        HometopUI home = Arrive(STAGE_END_GO.HOMETOP);
        HometopChatUI chat = home.SceneObject.GetBelow<HometopChatUI>()!;
        RectTransform ways = Part<Transform>(home, "leftWindowBg").SceneObject.Rect!, bar = chat.Transform.Parent!.SceneObject.Rect!;
        foreach (string line in (string[])["one", "two", "three"])
            chat.OnReceiveNewMessage("2", ChatChannel.ZoneChannel, JsonHelper.Serialize(new MessageStruct { NickName = "Osk", RichText = line + new string('m', 90) }));
        chat.RefreshMessage();
        Assert.True(bar.Rect.Height > 90, "there is room for two lines on a usual day");
        Transform festivals = Part<Transform>(home, "eventRoot");
        SceneObject cell = Part<EventCell>(home, "eventCell").SceneObject;
        festivals.SceneObject.IsOn = true;
        while (festivals.SceneObject.GetAllBelow<EventCell>().Length < 6) cell.Copy(festivals).IsOn = true;
        home.OnUpdateHometopData();
        Assert.True(bar.ToWorld(new(0, bar.Rect.Top, 0)).Y < ways.ToWorld(new(0, ways.Rect.Y, 0)).Y);
    }

    [Fact]
    public void The_chat_shows_the_last_three_lines_as_plain_text()
    {
        var o = new SceneObject("bar", new RectTransform());
        var line = new SceneObject("line", new RectTransform());
        line.Transform.SetParent(o.Transform, false);
        Text text = line.Add<Text>();
        (text.RectTransform.SizeDelta, text.Style) = (new(600, 30), Theme.Text("note"));
        HometopChatUI chat = line.Add<HometopChatUI>();
        chat.channelFilter = [ChatChannel.ZoneChannel, ChatChannel.FriendChannel];
        void Say(string words, ChatChannel channel = ChatChannel.ZoneChannel, int sticker = 0) =>
            chat.OnReceiveNewMessage("2", channel, JsonHelper.Serialize(new MessageStruct { NickName = "Osk", RichText = words, EmotionIconID = sticker }));

        Say("one");
        Say("<size=300>two</size>\n<lang 4>ours</lang><lang 3>theirs</lang>");
        Say("sticker", sticker: 5);
        Say("friend", ChatChannel.FriendChannel);
        Say("guild", ChatChannel.GuildChannel);
        chat.OnReceiveNewMessage("2", ChatChannel.ZoneChannel, "no JSON");
        Say("I <3 tea >:)");
        Say("<si<b>ze=300>four");
        chat.RefreshMessage();
        string[] lines = text.Value.Split('\n');
        Assert.Equal(["two ours", "I ‹3 tea >:)", "‹size=300>four"], lines.Select(l => l[(l.LastIndexOf(": ", StringComparison.Ordinal) + 2)..]));
        Say(string.Concat(Enumerable.Repeat("m. ", 200)));
        chat.RefreshMessage();
        Assert.EndsWith("m…", text.Value, StringComparison.Ordinal);

        VarnoCommunityManager.Instance.dicBlack["2"] = new();
        chat.RefreshMessage();
        Assert.DoesNotContain("Osk", text.Value, StringComparison.Ordinal);
        VarnoCommunityManager.Instance.dicBlack.Clear();

        // The neighbours speak all languages, and whoever chooses another one reads on in that.
        Frames(2);
        Say("<lang 4>ours</lang><lang 5>theirs</lang>");
        LocalizationScriptableObject.Instance.m_Language = Language.Thai;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_TOPBAR_DATA);
        Assert.EndsWith(": theirs", text.Value, StringComparison.Ordinal);

        // Somebody speaks just as the player leaves home.
        EngineObject.Remove(o);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.SOCKET_NOTIFY_NEW_CHATMESSAGE, new SocketChatLogInfo { Channel = (int)ChatChannel.ZoneChannel, MessageInfo = "{}" });
        Assert.DoesNotContain(Said, line => line.StartsWith("error", StringComparison.Ordinal));
    }

    [Fact]
    public void A_second_login_elsewhere_ends_the_first_and_both_find_the_same_things()
    {
        Net.Send(new ChargeEnergyReq { ChargeType = (sbyte)ChargeType.ActionPoint });
        string first = GameServerService.Instance.ServiceToken;
        Login();
        (int energy, int crystals) = (PlayerHelper.Instance.GetStamina(), PlayerHelper.Instance.GetTotalJewel());
        Assert.True(energy > PlayerHelper.Instance.GetStaminaLimit());

        GameServerService.Instance.ServiceToken = first;             // the other device goes on
        Net.Send(new RetrieveMailListReq());
        CommonUI told = Shown<CommonUI>("UI_CommonMsg");
        told.OnClickYes();
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_TITLE, IsLoading: false }, 60);
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false }, 60);
        Assert.Equal((energy, crystals), (PlayerHelper.Instance.GetStamina(), PlayerHelper.Instance.GetTotalJewel()));
    }

    /// <summary>Whoever plays at midnight is logged in again without a word.</summary>
    [Fact]
    public void A_new_day_disturbs_no_open_screen()
    {
        NetPlayerInfo me = Me;
        foreach (Action open in new Action[]
        {
            () => UI.Open(WeaponScreens.Weapon, page => page.Setup(me.MainWeaponID, WeaponPage.About)), () => UI.Open(HeroScreens.Hero, page => page.Setup(me.StandbyChara, HeroPage.Skills)),
            () => UI.Open(ShopScreens.Shop, shop => shop.Setup(ShopTab.Goods, 1)), () => UI.Open(ShopScreens.Refill, refill => refill.Setup(ChargeType.ActionPoint, 0)), () => UI.Open(HeroScreens.Moonstrikes),
            // Where a task leads, and a test of the lab: the page below would be another one now, and goes when he is back.
            () => LeadOn(() => UI.Open(MissionScreens.Tasks, tasks => tasks.Setup(MissionType.Daily, MissionHelper.MissionStatus.RUNNING, MissionSubType.None))),
            () => LeadOn(() => UI.Open(ResearchScreens.Lab, lab => lab.Setup(LabPage.Free, -1))),
        })
        {
            Arrive(STAGE_END_GO.HOMETOP);
            open();
            Until(() => UIManager.Instance.LastUI is { IsLock: false } and not HometopUI);
            Frames(30);
            Until(() => UIManager.Instance.LastUI is not EmptyBlockUI);
            VarnoUIBase page = UIManager.Instance.LastUI!;
            GameServerService.Instance.DayChange = false;
            WallClock.Set(WallClock.UtcNow.AddDays(1));
            Net.Send(new RetrieveShopRecordReq());
            Until(() =>
            {
                // The coppers in the top bars: nobody is poor for a moment.
                Assert.All(UIManager.Instance.SceneObject.GetAllBelow<Text>().Where(text => text.SceneObject.Name == "textMoney"), text => Assert.NotEqual("0", text.Value));
                return GameServerService.Instance.DayChange;
            }, 60);
            Frames(60);
            Assert.DoesNotContain(Said, line => line.StartsWith("error", StringComparison.Ordinal));
            Assert.False(UI.IsOpen(CommonUI.Id));
            Assert.Same(page, UIManager.Instance.LastUI);
        }

        void LeadOn(Action open)
        {
            open();
            Until(() => UIManager.Instance.LastUI is { IsLock: false } and not HometopUI);
            UI.Open(WeaponScreens.Weapon, page => page.Setup(me.MainWeaponID, WeaponPage.About));
            Until(() => UI.IsOpen(WeaponScreens.Weapon));
        }
    }

    [Fact]
    public void A_fight_may_end_after_midnight()
    {
        const int Stage = 121;
        Ask<string>(done => Net.StageStartReq(Stage, "", 0, done));
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = Stage, Result = (sbyte)StageResult.Win }, done));
        Arrive(STAGE_END_GO.HOMETOP);                       // while the new day's login still runs
        Until(() => Hero() is not null);
        Until(() => GameServerService.Instance.DayChange || UI.Find(LoginBonusLoopUI.Id) is not null, 60);
        Assert.DoesNotContain(Said, line => line.StartsWith("error", StringComparison.Ordinal));
        Assert.Equal(1, Net.dicStage[Stage].netStageInfo!.ClearCount);
    }

    [Fact]
    public void A_clock_set_back_by_a_day_takes_and_gives_nothing()
    {
        int Presents() => MissionHelper.Instance.GetMissionCounter(9001);
        (int energy, int crystals, int presents) = (PlayerHelper.Instance.GetStamina(), PlayerHelper.Instance.GetTotalJewel(), Presents());
        WallClock.Set(WallClock.UtcNow.AddDays(-1));
        Login();
        Assert.Equal((energy, crystals, presents), (PlayerHelper.Instance.GetStamina(), PlayerHelper.Instance.GetTotalJewel(), Presents()));
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Login();
        Assert.Equal((energy, crystals, presents), (PlayerHelper.Instance.GetStamina(), PlayerHelper.Instance.GetTotalJewel(), Presents()));
    }
}
