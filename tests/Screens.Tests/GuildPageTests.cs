using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Stages;
using Varno.Game.Weapons;
using Varno.Screens.Friends;
using Varno.Screens.Guild;
using Varno.Screens.GuildSiege;
using Varno.Screens.GuildWorks;
using Varno.Screens.Heroes;
using Varno.Screens.Home;
using Varno.Screens.LoginBonus;
using Varno.Screens.Profile;
using Varno.Screens.Weapons;

namespace Varno.Screens.Tests;

/// <summary>The guild's square and the pages behind its doors, on a Sunday, when the siege is still on.</summary>
public sealed class GuildPageTests : ScreenFixture
{
    public GuildPageTests() : base(day: 5)
    {
        Net.TutorialList = [.. Data.TUTORIAL_TABLE_DICT.Keys];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.GUILD_FOUND_LEVEL - 1].n_TOTAL_RANKEXP);
        Guild.ReqCreateGuild("Loose Bricks", "", "", 2, 0, 0, 0);
        Until(() => Guild.HasGuild);
    }

    private static GuildSystem Guild => GuildSystem.Instance;

    private static GuildMainUI Enter()
    {
        Guild.ReqGetGuildInfo(true);
        GuildMainUI page = Shown<GuildMainUI>(GuildScreens.Square.Layout);
        Until(() => !UIManager.Instance.IsLoading);
        return page;
    }

    private static void Hear(GuildEventDataBase news) =>
        SignalDispatcher.Instance.Dispatch(CC.NTGuildEvent, FlatBufferCCDeserializer.Deserialize(CC.NTGuildEvent, FlatBufferCCHelper.CreateNTGuildEvent(JsonHelper.Serialize(news)).Data!));

    /// <summary>The player is sent away, and stands at home with nothing of the guild around him.</summary>
    private static void SendAway()
    {
        Hear(new GuildEventMemberKicked { MemberId = Save.CurrentPlayerID });
        Until(() => UI.Find(TipUI.Id) is { IsLock: false } && Guild.MainSceneController is null && !UIManager.Instance.IsLoading);
        Assert.Equal(["UI_Hometop", "UI_Tip"], UIManager.Instance.SceneObject.GetAllBelow<VarnoUIBase>().Select(page => page.SceneObject.Name).Order());
        Assert.False(GuildUIHelper.IsStateLocked);
        Until(() => UI.Find(TipUI.Id) is null);
    }

    [Fact]
    public void Nothing_of_a_lost_guild_stays_open()
    {
        (string Page, Action<GuildMainUI> Open)[] ways =
        [
            (GuildScreens.Hall.Layout, square => square.OnClickGuildLobbyBtn()), (GuildScreens.Chimney.Layout, square => square.OnClickPowerTowerBtn()),
            (GuildScreens.Errands.Layout, square => square.OnClickWantedBtn()), (GuildScreens.Siege.Layout, square => square.OnClickGuildBossBtn()),
            ("UI_GuildZuquakDonate", square => square.OnClickZuquakDonateBtn()),
        ];
        foreach ((string page, Action<GuildMainUI> open) in ways)
        {
            open(Enter());
            Shown<VarnoUIBase>(page);
            Until(() => !GuildUIHelper.IsStateLocked);
            SendAway();
        }

        // The siege can be looked at from home as well.
        Guild.ReqCheckGuildState();
        Until(() => Guild.HasGuild);
        CrusadeSystem.Instance.Open();
        Shown<VarnoUIBase>(GuildScreens.Siege.Layout);
        SendAway();
    }

    /// <summary>They may have risen, or taken another hero, since this game last heard of them.</summary>
    [Fact]
    public void Lists_show_players_as_they_are_now()
    {
        const string Neighbour = "900016";
        Dictionary<string, SocketPlayerHUD> known = VarnoCommunityManager.Instance.dicHUD;
        known[Neighbour] = new() { m_PlayerId = Neighbour, m_Level = 0 };
        bool isMet = false;
        Guild.RefreshBusyStatusAndSearchHUD([Neighbour], () => isMet = true);
        Until(() => isMet);
        Assert.InRange(known[Neighbour].m_Level, 1, int.MaxValue);
    }

    /// <summary>He looks at somebody whom he has met in the chat.</summary>
    [Theory]
    [InlineData("UI_PlayerInfoMain")]
    [InlineData("UI_FriendInvite")]
    public void Whoever_loses_a_guild_in_its_chat_still_has_the_chat(string page)
    {
        const string Neighbour = "900016";
        VarnoUIBase chat = Open<ChannelUI>("UI_Channel", ui => ui.Setup(ChatChannel.GuildChannel));
        VarnoUIBase about = page == "UI_FriendInvite" ? Open<FriendInviteUI>(page, ui => ui.Setup(Neighbour)) : Open<PlayerInfoMainUI>(page, ui => ui.Setup(Neighbour));
        Hear(new GuildEventMemberKicked { MemberId = Save.CurrentPlayerID });
        Gone(about);
        Assert.True(EngineObject.Exists(chat));
    }

    /// <summary>The siege is over, so that somebody may go. Until the others hear of it the name stands in an open hall.</summary>
    [Fact]
    public void A_member_who_has_left_meanwhile_is_told_of_on_every_page()
    {
        const string Gone = "somebody";
        WallClock.Set(WallClock.UtcNow.AddHours(9));
        Enter().OnClickGuildLobbyBtn();
        GuildLobbyUI hall = Shown<GuildLobbyUI>(GuildScreens.Hall.Layout);
        AssertTold("has left the guild.", () => Guild.ReqKickMember(Gone));
        hall.SceneObject.GetAllBelow<StorageCompUnit>().Single(tab => tab.StorageInfo!.L10nKey == "GUILD_HALL_SETUP").OnClick();
        AssertTold("Posts in the guild have changed.", () => Guild.ReqChangeMemberPrivilege(Gone, (int)GuildPrivilege.GuildLeader));

        static void AssertTold(string words, Action ask)
        {
            Guild.MemberInfoListCache.Add(new() { MemberId = Gone, Privilege = (int)GuildPrivilege.GuildMember });
            ask();
            CommonUI box = Shown<CommonUI>(CommonUI.Id.Layout);
            Assert.Contains(box.SceneObject.GetAllBelow<Text>(), text => text.Value.EndsWith(words, StringComparison.Ordinal));
            box.OnClickYes();
            Until(() => !Guild.TryGetMemberInfo(Gone, out _));
        }
    }

    /// <summary>The others hear it of somebody who is no member any more.</summary>
    [Fact]
    public void A_leader_who_leaves_and_members_who_are_sent_away_go_from_an_open_hall()
    {
        const string Leader = "900016", Kicked = "900017";
        Enter().OnClickGuildLobbyBtn();
        GuildLobbyUI hall = Shown<GuildLobbyUI>(GuildScreens.Hall.Layout);
        Until(() => People() == 1);
        foreach (string id in new[] { Leader, Kicked }) Guild.MemberInfoListCache.Add(new() { MemberId = id, Privilege = (int)GuildPrivilege.GuildMember });
        Hear(new GuildEventMemberKicked { MemberId = Kicked });
        Until(() => People() == 2);
        Hear(new GuildEventMemberPrivilegeChanged { ChangedPrivilegeInfos = [new() { MemberId = "900018", NewPrivilege = (int)GuildPrivilege.GuildLeader }] });
        Until(() => People() == 1);
        // Whom the guild had invited has come.
        Guild.InvitePlayerListCache.Add(new() { PlayerID = Kicked });
        Hear(new GuildEventMemberPrivilegeChanged { ChangedPrivilegeInfos = [new() { MemberId = Kicked, NewPrivilege = (int)GuildPrivilege.GuildMember }] });
        Until(() => People() == 2);
        Assert.Empty(Guild.InvitePlayerListCache);

        int People() => hall.SceneObject.GetAllBelow<GuildPerson>().Count();
    }

    private void Found(int number)
    {
        using BareClient founder = BareClient.LogIn($"founder{number}").GetAwaiter().GetResult();
        founder.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = $"Founder{number}" }).GetAwaiter().GetResult();
        Servers.Give(founder.Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.GUILD_FOUND_LEVEL - 1].n_TOTAL_RANKEXP);
        Servers.Give(founder.Token, RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, VarnoConst.GUILD_FOUND_GEM);
        founder.Ask<GuildCreateGuildRes>(2, new GuildCreateGuildReq { GuildName = $"Guild {number:00}" }).GetAwaiter().GetResult();
    }

    /// <summary>They come in portions of a page, and a page that has come isn't asked for again.</summary>
    [Fact]
    public void More_guilds_than_fit_on_a_page_have_another_one()
    {
        const int Founders = 20, PageLength = 20;
        for (int i = 0; i < Founders; i++) Found(i);
        GuildSearchUI page = Open<GuildSearchUI>(GuildSearchUI.Id.Layout, ui => ui.Setup());
        GuildFinder finder = page.SceneObject.GetBelow<GuildFinder>()!;
        Until(() => Pages() == "1/2");
        Assert.Equal(PageLength, Guild.SearchGuildListCache.Count);
        int rest = Guild.SearchGuildListCount - PageLength;
        Frames(30);
        finder.OnClickNextPageBtn();
        Until(() => Rows() == rest && Guild.SearchGuildListCache.Count == Guild.SearchGuildListCount);
        int asked = GameServerService.Instance.SeqID;
        Frames(30);
        finder.OnClickPrevPageBtn();
        finder.OnClickNextPageBtn();
        Frames(10);
        Assert.Equal(("2/2", rest, asked), (Pages(), Rows(), GameServerService.Instance.SeqID));

        string Pages() => Part<Text>(page, "_textPage").Value;
        int Rows() => page.SceneObject.GetAllBelow<GuildCell>().Count(cell => cell.IsWorking);
    }

    [Fact]
    public void The_square_shows_what_the_fires_leave_of_the_funds_whoever_lights_them()
    {
        GuildMainUI square = Enter();
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 50_000);
        Guild.ReqDonate(50_000);
        Until(() => Funds() == "50,000");
        PowerTowerSystem chimney = PowerTowerSystem.Instance;
        chimney.ReqGetOreInfo(() => chimney.ReqOpenPowerPillar(chimney.PowerPillarInfoDataListCache[0].PillarID, chimney.OreInfoDataListCache[0]));
        Until(() => Funds() == "48,000");
        Hear(new GuildEventPowerPillarChanged { Money = 46_000, PillarInfoDataList = [.. chimney.PowerPillarInfoDataListCache] });
        Assert.Equal("46,000", Funds());

        string Funds() => Part<Text>(square, "_guildMoney").Value;
    }

    /// <summary>He stands before the chimney while the leader thinks it over.</summary>
    [Fact]
    public void An_officer_builds_as_soon_as_the_leader_lets_him()
    {
        Enter().OnClickPowerTowerBtn();
        PowerTowerUI chimney = Shown<PowerTowerUI>(GuildScreens.Chimney.Layout);
        Button build = Part<Button>(chimney, "btnRankup");
        int refused = 0;
        Guild.SelfMemberInfo!.Privilege = (int)GuildPrivilege.GuildDeputy;
        foreach (GuildHeaderPower granted in new[] { GuildHeaderPower.Apply, GuildHeaderPower.TowerLevelup })
        {
            Hear(new GuildEventHeaderPowerChanged { NewHeaderPower = (int)granted });
            Assert.Equal(granted == GuildHeaderPower.TowerLevelup, build.Interactable);
            // Whoever may not hears why, and so does whoever only watches the fires.
            foreach (Button refusal in chimney.SceneObject.GetAllBelow<Button>().Where(b => b.SceneObject.Name is "BuildRefusal" or "LightRefusal").DistinctBy(b => b.SceneObject.Name))
            {
                Frames(60);                                     // until nothing covers the page any more
                Assert.True(UiInput.Click(refusal));
                CommonUI why = Shown<CommonUI>(CommonUI.Id.Layout);
                why.OnClickYes();
                Gone(why);
                refused++;
            }
        }
        Assert.Equal(3, refused);
    }

    /// <summary>A young guild has only a leader, a deputy and members.</summary>
    [Fact]
    public void Posts_are_offered_only_where_there_is_another_one_to_give()
    {
        const string Member = "900016";
        Guild.MemberInfoListCache.Add(new() { MemberId = Member, Privilege = (int)GuildPrivilege.GuildMember });
        Assert.True(IsOffered());
        Guild.SelfMemberInfo!.Privilege = (int)GuildPrivilege.GuildDeputy;
        Assert.False(IsOffered());

        static bool IsOffered()
        {
            GuildSubMenuUI menu = Open<GuildSubMenuUI>(GuildSubMenuUI.Id.Layout, ui => ui.Setup(Member, default, isInHall: true));
            bool isOn = Part<Transform>(menu, "_buttonChangeGuildPrivilege").SceneObject.IsOn;
            menu.OnClickCloseBtn();
            Gone(menu);
            return isOn;
        }
    }

    [Fact]
    public void Whoever_stands_before_the_chimney_sees_the_guild_rise()
    {
        GuildMainUI square = Enter();
        Guild.GuildInfoCache!.PowerTower = Guild.GuildSetting!.MaxPowerTowerLevel;
        square.OnClickPowerTowerBtn();
        PowerTowerUI chimney = Shown<PowerTowerUI>(GuildScreens.Chimney.Layout);
        SceneObject closed = Part<Transform>(chimney, "rankupLock").SceneObject;
        Assert.True(closed.IsOn);
        Hear(new GuildEventGuildRankup { GuildRank = 2, Money = 40 });
        Assert.Equal((false, "40"), (closed.IsOn, Part<Text>(chimney, "textMoney").Value));
    }

    /// <summary>The page stands open over midnight.</summary>
    [Fact]
    public void Nobody_is_chosen_for_the_errand_that_follows_a_finished_one()
    {
        for (int hero = 2; hero <= 5; hero++) Give(RewardType.Character, hero);
        Enter().OnClickWantedBtn();
        WantedMainUI page = Shown<WantedMainUI>(GuildScreens.Errands.Layout);
        WantedSystem errands = WantedSystem.Instance;
        errands.ReqWantedStart(1, [1, 2, 3, 4], null, () => { });
        Becomes(WantedTargetState.Started);
        WallClock.Set(WallClock.UtcNow.AddSeconds(errands.WantedTargetInfoCacheList[0].WantedAttrData.n_WANTEDTIME + 1));
        errands.ReqReceiveWanted(1, false, (_, _) => { });
        Becomes(WantedTargetState.Received);
        Assert.False(Part<Transform>(page, "odds").SceneObject.IsOn);
        // The page asks for the next day's by itself.
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Becomes(WantedTargetState.Normal);
        Assert.Equal((false, true, "???"), (Part<Transform>(page, "crewPlaces").SceneObject.IsOn, Part<Transform>(page, "odds").SceneObject.IsOn, Part<Text>(page, "rates").Value));
        // It may be the same one again.
        Assert.True(IsAnybodyShown(1, [1]));
        Assert.False(IsAnybodyShown(0, []));

        bool IsAnybodyShown(int since, List<int> crew)
        {
            NetWantedInfo errand = errands.WantedTargetInfoCacheList[0].WantedInfo;
            (errand.StartTime, errand.CharacterIDs) = (since, crew);
            errands.OnChangedEvent.Tell!();
            return Part<Transform>(page, "crewPlaces").SceneObject.IsOn;
        }

        void Becomes(WantedTargetState state) => Until(() => errands.WantedTargetInfoCacheList[0].State == state);
    }

    /// <summary>A guard who rests when the siege ends doesn't get up any more, however long his page is open.</summary>
    [Fact]
    public void After_the_siege_its_page_asks_no_more()
    {
        const int Guard = 157021;
        Ask(new RetrieveCrusadeInfoReq());
        Ask<bool>(done => CrusadeSystem.Instance.RetrieveCrusadeInfo(() => done(true)));
        DateTime end = DateTimeOffset.FromUnixTimeSeconds(CrusadeSystem.Instance.EventEndTime).UtcDateTime;
        WallClock.Set(end.AddMinutes(-30));
        for (int i = 0; i < VarnoConst.GUILD_CRUSADE_KILLNUM; i++) Clear(Guard);
        WallClock.Set(end.AddMinutes(100));
        GuildMainUI square = Enter();
        square.OnClickGuildBossBtn();
        Shown<VarnoUIBase>(GuildScreens.Siege.Layout);
        Assert.True(CrusadeSystem.IsBeaten(CrusadeSystem.Instance.GuardInfoCacheList[0]));
        Frames(120);
        int asked = GameServerService.Instance.SeqID;
        Frames(600);
        Assert.Equal(asked, GameServerService.Instance.SeqID);
    }

    [Fact]
    public void Nobody_can_go_into_a_siege_that_ends_before_his_eyes()
    {
        Ask<bool>(done => CrusadeSystem.Instance.RetrieveCrusadeInfo(() => done(true)));
        WallClock.Set(DateTimeOffset.FromUnixTimeSeconds(CrusadeSystem.Instance.EventEndTime).UtcDateTime.AddSeconds(-30));
        Enter().OnClickGuildBossBtn();
        Button fight = Part<Button>(Shown<GuildBossMainUI>(GuildScreens.Siege.Layout), "FightBtn");
        Assert.True(fight.Interactable);
        Until(() => !fight.Interactable, 60);
    }

    [Fact]
    public void A_new_week_ends_the_siege_and_names_the_next_one()
    {
        Until(() => UI.Find(HometopUI.Id)!.SceneObject.GetAllBelow<EventCell>().Count(cell => cell.SceneObject.GetBelow<Text>()!.Value == "Guild Siege") == 1);
        GuildMainUI square = Enter();
        square.OnClickGuildBossBtn();
        GuildBossMainUI siege = Shown<GuildBossMainUI>(GuildScreens.Siege.Layout);
        // What waits there comes by mail now.
        siege.OnClickReward();
        VarnoUIBase prizes = Shown<VarnoUIBase>("UI_EventReward");
        WallClock.Set(WallClock.UtcNow.AddDays(2));
        Ask(new RetrieveNewMailCountReq());
        Gone(siege);
        Gone(prizes);
        Until(() => Part<Text>(square, "siegeTime").Value.StartsWith("Begins", StringComparison.Ordinal));
    }

    [Fact]
    public void A_siege_that_begins_while_the_player_is_at_home_has_its_button_there()
    {
        EVENT_TABLE siege = ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.Single(e => e.n_TYPE == (int)EventType.EVENT_CRUSADE);
        siege.s_BEGIN_TIME = WallClock.UtcNow.AddHours(Tables.ServerTimeZone).AddMinutes(5).ToString("yyyy-MM-dd HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_BANNER);
        Until(() => Buttons() == 0);
        WallClock.Set(WallClock.UtcNow.AddMinutes(6));
        Until(() => Buttons() == 1);

        static int Buttons() => UI.Find(HometopUI.Id)!.SceneObject.GetAllBelow<EventCell>().Count(cell => cell.SceneObject.GetBelow<Text>()!.Value == "Guild Siege");
    }

    /// <summary>He stands in the hall when the night is over, and goes home by himself, or is told to.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_new_day_begins_at_home(bool isTold)
    {
        Enter().OnClickGuildLobbyBtn();
        VarnoUIBase hall = Shown<VarnoUIBase>(GuildScreens.Hall.Layout);
        Until(() => !GuildUIHelper.IsStateLocked);
        if (isTold)
        {
            AppEvents.Pause(true);
            Frames();
        }
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        if (isTold)
        {
            AppEvents.Pause(false);
            Shown<CommonUI>(CommonUI.Id.Layout).OnClickYes();
        }
        else
        {
            Ask(new RetrieveNewMailCountReq());
            Until(() => GameServerService.Instance.DayChange);
            hall.SceneObject.GetBelow<Topbar>()!.OnClickBackToHometop();
        }
        Until(() => Guild.MainSceneController is null && UI.Find(LoginBonusLoopUI.Id) is { IsLock: false } && !UIManager.Instance.IsLoading, 30);
        Assert.Equal(["UI_Hometop", LoginBonusLoopUI.Id.Layout], UIManager.Instance.SceneObject.GetAllBelow<VarnoUIBase>().Select(page => page.SceneObject.Name).Order());
    }

    /// <summary>Most of what can be touched here is a picture, which has no sound from its looks.</summary>
    [Fact]
    public void Whatever_the_player_chooses_at_the_guild_is_heard()
    {
        GuildMainUI square = Enter();
        AssertHeard(SystemSE.CURSOR, Part<Button>(square, "ErrandsHouse"));
        WantedMainUI errands = Shown<WantedMainUI>(GuildScreens.Errands.Layout);
        // Their pictures are fetched when somebody first looks at them.
        foreach (WantedTargetUnit errand in errands.SceneObject.GetAllBelow<WantedTargetUnit>()) AssertHeard(SystemSE.SELECT, errand.SceneObject.GetBelow<Button>()!);
        errands.OnClickCloseBtn();
        Gone(errands);
        square.OnClickGuildBossBtn();
        VarnoUIBase siege = Shown<VarnoUIBase>(GuildScreens.Siege.Layout);
        AssertHeard(SystemSE.SELECT, Part<Transform>(siege, "Guard2").SceneObject.GetBelow<Button>()!);
        AssertHeard(SystemSE.SELECT, Part<Button>(siege, "GiantBtn"));
        GuildBadgeEditorUI flags = Open<GuildBadgeEditorUI>(GuildBadgeEditorUI.Id.Layout, ui => ui.Setup(0, 0, isCreate: false));
        AssertHeard(SystemSE.PICK, flags.SceneObject.GetAllBelow<GuildBadgeButton>().ElementAt(2).SceneObject.GetBelow<Button>()!);
        flags.OnClickConfirmBtn();
        CommonConsumeMsgUI price = Shown<CommonConsumeMsgUI>(CommonConsumeMsgUI.Id.Layout);
        AssertHeard(SystemSE.STORE, Part<Button>(price, "YesBtn"));

        static void AssertHeard(SystemSE sound, Button button)
        {
            Until(() => !GuildUIHelper.IsStateLocked && !UIManager.Instance.bLockTutorial && !AssetsBundleManager.Instance.IsDownloading());
            int before = GameTime.Frame;
            button.OnPointerClick(new(0, default, default, default, null));
            Frames(2);
            Assert.Equal((true, sound), (AudioManager.Instance.LastSystemSE.Frame >= before, AudioManager.Instance.LastSystemSE.Cue));
        }
    }

    /// <summary>Two go for the same guard, and the other one is quicker.</summary>
    [Fact]
    public void Nobody_meets_the_giant_in_place_of_a_guard_who_was_beaten_meanwhile()
    {
        const int Guard = 157021;
        Enter().OnClickGuildBossBtn();
        GuildBossMainUI siege = Shown<GuildBossMainUI>(GuildScreens.Siege.Layout);
        siege.SceneObject.GetAllBelow<CrusadeGuardianUnit>().First().OnClickIconButton();
        Assert.Equal(0, CrusadeSystem.Instance.LastTargetGuardianIndex);
        for (int i = 0; i < VarnoConst.GUILD_CRUSADE_KILLNUM; i++) Clear(Guard);
        siege.OnClickBattleDeployBtn();
        Until(() => CrusadeSystem.Instance.LastTargetGuardianIndex == CrusadeSystem.None);
        Frames(60);
        Assert.False(UI.IsOpen(StageScreens.GoCheck));
        siege.OnClickBattleDeployBtn();
        Until(() => UI.IsOpen(StageScreens.GoCheck));
    }

    /// <summary>The mark on the way to the guild tells of what waits for the player there.</summary>
    [Fact]
    public void A_new_member_is_no_news_for_the_others_at_home()
    {
        GuildRedDotHelper mark = Part<Transform>(UI.Find(HometopUI.Id)!, "GuildBtn").SceneObject.GetBelow<GuildRedDotHelper>(includeOff: true)!;
        Do(done => Guild.ReqGetGuildInfo(false, done));
        Assert.False(mark.SceneObject.IsOn);
        Hear(new GuildEventMemberPrivilegeChanged { ChangedPrivilegeInfos = [new() { MemberId = "900016", NewPrivilege = (int)GuildPrivilege.GuildMember }] });
        Until(() => Guild.MemberInfoListCache.Count == 2);
        Assert.False(mark.SceneObject.IsOn);
        Hear(new GuildEventMemberJoined { GuildId = Guild.GuildId });
        Assert.True(mark.SceneObject.IsOn);
    }

    /// <summary>What the client reports right after it, as on the way into the guild, doesn't take its place.</summary>
    [Fact]
    public void The_chat_hears_of_a_new_guild_however_soon_the_player_goes_there()
    {
        Frames(120);                                            // until the news of the guild's beginning is through
        int heard = 0;
        void Count(bool _) => heard++;
        GenericEventManager.Instance.AttachEvent<bool>(EventManager.ID.GUILD_ID_CHANGED, Count);
        Hear(new GuildEventMemberJoined { GuildId = Guild.GuildId });
        Do(done => Guild.ReqGetGuildInfo(false, done));
        Until(() => heard == 1);
        GenericEventManager.Instance.DetachEvent<bool>(EventManager.ID.GUILD_ID_CHANGED, Count);
    }

    private static void Do(Action<Action> ask) => Ask<bool>(done => ask(() => done(true)));

    [Fact]
    public void Whoever_is_sent_away_on_the_way_in_is_home_again()
    {
        Enter().OnClickGuildBossBtn();
        Assert.True(GuildUIHelper.IsStateLocked);
        SendAway();

        Guild.ReqGetGuildInfo(true);
        Until(() => UI.Find(GuildScreens.Square) is VarnoUIBase { IsLock: true });
        SendAway();
    }

    /// <summary>The square closes as he goes on to another feature, but not the page from which he goes.</summary>
    [Fact]
    public void Whoever_goes_on_from_the_square_finds_the_figure_of_his_page_again()
    {
        Enter();
        RenderTextureObj[] before = Scenes.FindAll<RenderTextureObj>();
        WeaponInfoUI page = Open<WeaponInfoUI>("UI_WEAPONINFO", ui => ui.Setup(1, WeaponPage.About));
        RenderTextureObj? figure = null;
        Until(() => (figure = Scenes.FindAll<RenderTextureObj>().Except(before).SingleOrDefault()) is not null);
        UIManager.Instance.UILinkPrepare(null);
        Until(() => Guild.MainSceneController is null && !UIManager.Instance.IsLoading);
        Assert.True(EngineObject.Exists(figure));
        page.OnClickCloseBtn();
        Until(() => !EngineObject.Exists(figure));
    }

    [Fact]
    public void The_chimney_and_the_siege_tell_what_others_have_done_meanwhile()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 5000);
        GuildMainUI square = Enter();
        square.OnClickPowerTowerBtn();
        PowerTowerUI chimney = Shown<PowerTowerUI>(GuildScreens.Chimney.Layout);
        string money = Part<Text>(chimney, "textMoney").Value;
        Guild.ReqDonate(3000);
        Until(() => Part<Text>(chimney, "textMoney").Value != money);
        Until(() => !GuildUIHelper.IsStateLocked);
        chimney.OnClickCloseBtn();
        Gone(chimney);

        square.OnClickGuildBossBtn();
        GuildBossMainUI siege = Shown<GuildBossMainUI>(GuildScreens.Siege.Layout);
        Text health = Part<Text>(siege, "textHpBar");
        string told = health.Value;
        health.Value = "";
        siege.OnClickBattleDeployBtn();
        Until(() => health.Value == told);
    }
}
