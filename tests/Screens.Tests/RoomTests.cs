using System.Net;
using System.Net.Sockets;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Heroes;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Game.Weapons;
using Varno.Screens.Heroes;
using Varno.Screens.Friends;
using Varno.Screens.Rooms;
using Varno.Screens.Stages;

namespace Varno.Screens.Tests;

/// <summary>The pages of rooms, with a friend who has no game of his own.</summary>
[Trait("takes", "15 s")]
public sealed class RoomTests : ScreenFixture
{
    private const int Shared = 50011, Harder = 50012, Courtyard = 900011;

    private static VarnoMatchManager Match => VarnoMatchManager.Instance;
    private static VarnoBattleServerManager Battle => VarnoBattleServerManager.Instance;
    private static int Practice => Data.EXP_TABLE_DICT[Math.Max(Data.STAGE_TABLE_DICT[Harder].n_RANK, Data.STAGE_TABLE_DICT[Courtyard].n_RANK)].n_TOTAL_RANKEXP;

    /// <param name="guild">The guild that he joins.</param>
    private RoomMate Friend(int guild = 0, string login = "friend")
    {
        BareClient client = BareClient.LogIn(login).GetAwaiter().GetResult();
        client.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = "Nori" }).GetAwaiter().GetResult();
        Servers.LeadTo(client.Token, Shared);
        Servers.Give(client.Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        var line = new NetSealBattleSettingInfo { CharacterList = [new() { CharacterID = Me.StandbyChara }], MainWeaponInfo = new() { WeaponID = Me.MainWeaponID } };
        string setting = client.Ask<SealBattleSettingRes>(2, new SealBattleSettingReq { BattleSetting = line }).GetAwaiter().GetResult().Answer!.SealedBattleSetting;
        if (guild > 0) client.Ask<GuildJoinGuildRes>(3, new GuildJoinGuildReq { GuildID = guild }).GetAwaiter().GetResult();
        return new(client.PlayerId, client.Token, "Nori", setting, ServerConfig.Instance.ServerSetting!.Match.Port);
    }

    /// <summary>The player may enter a shared stage, and opens a room for it.</summary>
    private CoopRoomMainUI OpenRoom(int id = Shared)
    {
        LearnTheWay(id);
        Match.UseListedServer();
        STAGE_TABLE stage = Data.STAGE_TABLE_DICT[id];
        Match.MatchServerLogin(() => Match.CreateCoopRoom(stage, true, "1,", "Come in", 2, answer => Match.OnCreateRoomMainUI(answer, stage, null)), autoSealBattleSetting: true);
        return Shown<CoopRoomMainUI>(RoomScreens.CoopRoom.Layout);
    }

    private void LearnTheWay(int stage = Shared)
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        foreach (NetStageInfo cleared in Servers.LeadTo(GameServerService.Instance.ServiceToken, stage)) Net.dicStage.Value(cleared.StageID).netStageInfo = cleared;
    }

    [Fact]
    public void Whoever_leaves_after_the_start_is_not_led_into_the_battle()
    {
        CoopRoomMainUI room = OpenRoom();
        using RoomMate friend = Friend();
        friend.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room.RoomId, friend.Setting));
        friend.Say(FlatBufferCMHelper.CreateRQSetPreparedOrNot(true));
        Until(() => Match.ListMemberInfo is [_, { bPrepared: true }]);
        room.OnClickBtnStart();
        // The friend is late.
        Until(() => Battle.IsMultiply);
        room.OnClickCloseBtn();
        Gone(room);
        Frames(40 * 60);
        Assert.Equal((VarnoSceneManager.SCENE_NAME_HOMETOP, false), (VarnoSceneManager.Instance.NowScene, Battle.IsMultiply));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("Escape")]
    [InlineData("JoystickButton1")]
    public void Whoever_goes_back_twice_from_the_chat_stays_in_his_room(string? key)
    {
        CoopRoomMainUI room = OpenRoom();
        Frames(60);
        room.OnClickChat();
        VarnoUIBase chat = Shown<VarnoUIBase>(FriendScreens.Chat.Layout);
        Frames(60);
        RectTransform arrow = Part<Button>(chat, "BackBtn").SceneObject.Rect!;
        Vector2 at = UiSpace.ToScreen(arrow.ToWorld(new(arrow.Rect.Center, 0)));
        for (int frame = 0; frame < 90; frame++)
        {
            bool isDown = frame is < 3 or >= 20 and < 23;
            if (key is null) Pointers.Feed(0, at, isDown);
            else Keyboard.Feed(key, isDown);
            Frames();
        }
        Assert.Same(room, UIManager.Instance.LastUI);
    }

    [Fact]
    public void Whoever_brings_his_hero_with_Enter_and_goes_back_once_more_stays_in_his_room()
    {
        CoopRoomMainUI room = OpenRoom();
        Frames(60);
        room.GoToGoCheck();
        Shown<VarnoUIBase>(StageScreens.GoCheck.Layout);
        Frames(60);
        for (int frame = 0; frame < 60; frame++)
        {
            Keyboard.Feed("Enter", frame < 3);
            Keyboard.Feed("Escape", frame is >= 24 and < 27);
            Frames();
        }
        Assert.Same(room, UIManager.Instance.LastUI);
    }

    [Fact]
    public void Whoever_chooses_a_hero_for_a_challenge_hears_its_rule_and_the_hero()
    {
        CoopRoomMainUI room = OpenRoom(Harder);
        room.OnChallengeChange(true);
        string voice = AudioLib.GetVoice(Data.CHARACTER_TABLE_DICT[Me.StandbyChara]);
        Assert.False(AudioManager.Instance.IsAtomSourceExist(voice));
        room.GoToGoCheck();
        CommonUI tip = Shown<CommonUI>("UI_CommonMsg");
        Assert.Contains(tip.SceneObject.GetAllBelow<Text>(), text => text.Value == Texts.GetStr("COOP_CHALLENGE_RULE"));
        Until(() => AudioManager.Instance.IsAtomSourceExist(voice));
    }

    /// <summary>The friend comes twice with the same hero. While somebody is asked along the room hums, until he can be asked again.</summary>
    [Fact]
    public void Who_comes_into_a_room_and_who_is_asked_along_is_heard()
    {
        CoopRoomMainUI room = OpenRoom();
        using RoomMate friend = Friend();
        string voice = AudioLib.GetVoice(Data.CHARACTER_TABLE_DICT[Me.StandbyChara]);
        List<string> heard = [];
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        for (int times = 1; times <= 2; times++)
        {
            friend.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room.RoomId, friend.Setting));
            Until(() => Match.ListMemberInfo.Count == 2);
            Until(() => Sounds.FindSheet(voice)?.TryGetCue(2, out CueData hello) == true && heard.Count(cue => cue == hello.Name) == times);
            friend.Ask<RSLeavePrepareRoom>(FlatBufferCMHelper.CreateRQLeavePrepareRoom());
            Until(() => Match.ListMemberInfo.Count == 1);
        }
        VarnoCommunityManager.Instance.dicFriend["rolf"] = new() { FriendPlayerID = "rolf", Busy = (int)UserStatus.Online };
        room.OnTab(1);
        Frames(30);
        Click(room.SceneObject.GetAllBelow<Button>().First(button => button.SceneObject.Name == "InviteBtn"));
        Until(() => heard.Contains("sys_access01_lp"));
        Assert.DoesNotContain("sys_access01_stop", heard);
        WallClock.Set(WallClock.UtcNow.AddSeconds(10));
        Until(() => heard.Contains("sys_access01_stop"));
    }

    /// <summary>His next stroke would ask somebody else, or set out without them.</summary>
    [Fact]
    public void Whoever_asks_a_friend_along_by_key_stays_beside_his_name()
    {
        CoopRoomMainUI room = OpenRoom();
        foreach (string id in (ReadOnlySpan<string>)["rolf", "umi"]) VarnoCommunityManager.Instance.dicFriend[id] = new() { FriendPlayerID = id, Busy = (int)UserStatus.Online };
        room.OnTab(1);
        Frames(60);
        foreach (string key in (ReadOnlySpan<string>)["Up", "Up", "Enter", "Enter"])
        {
            Keyboard.Feed(key, true);
            Frames(2);
            Keyboard.Feed(key, false);
            Frames(60);
        }
        Assert.Single(VarnoCommunityManager.Instance.InvitedUntil);
    }

    [Fact]
    public void Whoever_takes_over_a_room_makes_no_stage_harder_that_he_has_not_cleared()
    {
        LearnTheWay(Harder);
        Match.UseListedServer();
        using RoomMate friend = Friend();
        string id = friend.Ask<RSCreatePVEPrepareRoom>(FlatBufferCMHelper.CreateRQCreatePVEPrepareRoom((short)StageType.TeamUp, Harder, "Nori", true, "1,", "Come in", 2, friend.Setting)).Roomid;
        friend.Say(FlatBufferCMHelper.CreateRQChangeRoomSetting((short)StageType.TeamUp, Harder, true, "1,", "Come in", true));
        RoomDoor.Instance.Enter(id, null);
        CoopRoomMainUI room = Shown<CoopRoomMainUI>(RoomScreens.CoopRoom.Layout);
        Toggle harder = Part<Toggle>(room, "challenge");
        Assert.True(harder.IsWorking && harder.IsOn);
        friend.Ask<RSLeavePrepareRoom>(FlatBufferCMHelper.CreateRQLeavePrepareRoom());
        Until(() => room.IsRoomMaster && !Battle.bCurrentCoopChallengeMode);
        Assert.False(harder.IsWorking);
        Until(() => !friend.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(id, friend.Setting)).Ischallenge);
    }

    [Fact]
    public void Whoever_has_made_a_stage_harder_finds_it_so_in_his_next_room()
    {
        Net.dicStage.Value(Harder).netStageInfo = new() { StageID = Harder };
        CoopRoomMainUI room = OpenRoom(Harder);
        Assert.False(Part<Toggle>(room, "challenge").IsOn);
        room.OnChallengeChange(true);
        room.OnClickCloseBtn();
        Gone(room);
        room = OpenRoom(Harder);
        Assert.True(Part<Toggle>(room, "challenge").IsOn);
        using RoomMate friend = Friend();
        Assert.True(friend.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room.RoomId, friend.Setting)).Ischallenge);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_too_many_cards_goes_neither_to_an_opponent_nor_back_to_his_room(bool isInRoom)
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        for (int i = 0; i <= CardAlbum.Limit; i++) Net.dicCard[-i - 1] = new() { netCardInfo = new() };
        bool hasChosen = false;
        GoCheckUI check = Open<GoCheckUI>(StageScreens.GoCheck.Layout, ui =>
        {
            ui.Setup(Data.STAGE_TABLE_DICT[Courtyard], StageMode.Normal);
            ui.LetChoose(() => hasChosen = true, isInRoom);
        });
        Assert.Equal(!isInRoom, Part<Button>(check, "btnHometop").Interactable);
        check.OnGoBattle();
        Shown<VarnoUIBase>("UI_CardMsg");
        Assert.False(hasChosen);
    }

    /// <summary>After a shared stage he stands before them again, without a way that would have told him.</summary>
    [Fact]
    public void Whoever_has_too_many_cards_hears_of_it_before_a_shared_stage()
    {
        LearnTheWay();
        for (int i = 0; i <= CardAlbum.Limit; i++) Net.dicCard[-i - 1] = new() { netCardInfo = new() };
        Open<CoopStageSelectUI>(RoomScreens.Coop.Layout, stages => stages.Setup()).OnClickCreateSingleRoom();
        Shown<VarnoUIBase>("UI_CardMsg");
    }

    /// <summary>Whoever opened the room sends his guest away, and is sent away from his guest's room. The old code leads nowhere any more.</summary>
    [Fact]
    public void An_owner_can_send_somebody_away()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        Match.UseListedServer();
        using RoomMate friend = Friend();
        UI.Open(FriendPVPCreateRoom.Id, dialog =>
        {
            dialog.Setup(Data.STAGE_TABLE_DICT[Courtyard]);
            dialog.OnClickBtnCreateRoom();
        });
        FriendPVPRoomMain room = Shown<FriendPVPRoomMain>(RoomScreens.FriendRoom.Layout);
        string code = room.InviteCode, id = room.RoomId;
        Assert.Equal(id, Find());
        Join();
        Until(() => SendsAway().Length == 1);
        Frames(60);
        Click(SendsAway()[0]);
        Until(() => Match.ListMemberInfo.Count == 1 && room.InviteCode != code);
        Assert.Equal(friend.Id, friend.Next<NTLeavePrepareRoom>().Playerid);
        Assert.Equal("", Find());
        // He knows which room it is, but only its owner can tell him the new code.
        Assert.Equal("", friend.Ask<RSPVPPrepareRoomInfo>(FlatBufferCMHelper.CreateRQPVPPrepareRoomInfo(id)).Invitecode);
        Assert.Equal((int)Code.MATCH_JOINROOM_FULL, Join());
        code = room.InviteCode;
        Assert.Equal(id, Find());
        Assert.Equal((int)Code.MATCH_JOINROOM_SUCCESS, Join());
        room.OnClickCloseBtn();
        Gone(room);

        RoomDoor.Instance.Enter(friend.Ask<RSCreatePVPPrepareRoom>(FlatBufferCMHelper.CreateRQCreatePVPPrepareRoom(0, (int)PVPMatchType.FriendOneVSOne, Courtyard, friend.Setting, false, "", false)).Roomid, null);
        room = Shown<FriendPVPRoomMain>(RoomScreens.FriendRoom.Layout);
        Until(() => Match.ListMemberInfo.Count == 2);
        Assert.Empty(SendsAway());
        room.OnClickChat();
        ChannelUI talk = Shown<ChannelUI>(FriendScreens.Chat.Layout);
        friend.Say(FlatBufferCMHelper.CreateRQKickRoomMember(GameServerService.Instance.PlayerIdentify));
        Gone(room);
        Gone(talk);
        Assert.NotNull(UI.Find(CommonUI.Id));

        // One on each place that has it.
        static Button[] SendsAway() => [.. Scenes.FindAll<Button>().Where(button => button.SceneObject.Name == "SendAwayBtn" && button.IsWorking)];

        int Join() => friend.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(id, friend.Setting)).Result;
        string Find() => friend.Ask<RSPVPInviteCodeMatch>(FlatBufferCMHelper.CreateRQPVPInviteCodeMatch(0, (int)PVPMatchType.FriendOneVSOne, Courtyard, code)).Roomid;
    }

    [Fact]
    public void A_code_that_was_copied_does_not_sound_like_a_refusal()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        UI.Open(FriendPVPCreateRoom.Id, dialog =>
        {
            dialog.Setup(Data.STAGE_TABLE_DICT[Courtyard]);
            dialog.OnClickBtnCreateRoom();
        });
        FriendPVPRoomMain room = Shown<FriendPVPRoomMain>(RoomScreens.FriendRoom.Layout);
        List<string> heard = [];
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        room.OnClickCopyRoomID();
        Until(() => heard.Contains("sys_ok17"));
        Frames(60);
        Assert.DoesNotContain("sys_error", heard);
    }

    /// <summary>A room for the yard of teams gathers one of them, and then both look for the other one.</summary>
    [Fact]
    public void A_team_gathers_and_looks_for_another_one()
    {
        const int Party = 900041;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Data.STAGE_TABLE_DICT[Party].n_RANK].n_TOTAL_RANKEXP);
        Match.UseListedServer();
        using RoomMate friend = Friend();
        Servers.Give(friend.Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Data.STAGE_TABLE_DICT[Party].n_RANK].n_TOTAL_RANKEXP);
        UI.Open(FriendPVPCreateRoom.Id, dialog =>
        {
            dialog.Setup(Data.STAGE_TABLE_DICT[Party]);
            dialog.OnClickBtnCreateRoom();
        });
        FriendPVPRoomMain room = Shown<FriendPVPRoomMain>(RoomScreens.FriendRoom.Layout);
        friend.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room.RoomId, friend.Setting));
        friend.Say(FlatBufferCMHelper.CreateRQSetPreparedOrNot(true));
        Until(() => Match.ListMemberInfo is [_, { bPrepared: true }] && Scenes.FindAll<RoomMember>().Count(place => place.IsWorking) == 3);
        room.OnClickBtnStart();
        Until(() => UI.Find(RoomScreens.Match) is VarnoUIBase { IsLock: false });
        Assert.Equal((Party, PVPMatchType.ThreeVSThree, false), (Match.StageID, Match.PvpMatchType, UI.IsOpen(RoomScreens.FriendRoom)));
        friend.Next<NTPVPPrepareRoomStartMatching>();
    }

    /// <summary>The third one takes the second one's place.</summary>
    [Fact]
    public void Whoever_strikes_once_more_after_sending_somebody_away_keeps_the_others()
    {
        const int Party = 900041;
        int practice = Data.EXP_TABLE_DICT[Data.STAGE_TABLE_DICT[Party].n_RANK].n_TOTAL_RANKEXP;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, practice);
        Match.UseListedServer();
        using RoomMate second = Friend(), third = Friend(login: "third");
        UI.Open(FriendPVPCreateRoom.Id, dialog =>
        {
            dialog.Setup(Data.STAGE_TABLE_DICT[Party]);
            dialog.OnClickBtnCreateRoom();
        });
        FriendPVPRoomMain room = Shown<FriendPVPRoomMain>(RoomScreens.FriendRoom.Layout);
        foreach (RoomMate friend in new[] { second, third })
        {
            Servers.Give(friend.Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, practice);
            friend.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room.RoomId, friend.Setting));
        }
        Until(() => Match.ListMemberInfo.Count == 3);
        Frames(60);
        room.LedTo = room.SceneObject.GetAllBelow<Button>().First(button => button.SceneObject.Name == "SendAwayBtn" && button.IsWorking);
        foreach (string key in new[] { "Down", "Enter", "Enter" })
        {
            Keyboard.Feed(key, true);
            Frames(2);
            Keyboard.Feed(key, false);
            Frames(60);
        }
        Assert.Equal([GameServerService.Instance.PlayerIdentify, third.Id], Match.ListMemberInfo.Select(member => member.PlayerId));
    }

    /// <summary>The player has just logged in, and hasn't been in the guild's house.</summary>
    [Fact]
    public void Rooms_of_the_guild_are_found_from_anywhere()
    {
        GuildSystem guild = GuildSystem.Instance;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        guild.ReqCreateGuild("Loose Bricks", "", "", 2, 0, 0, 0);
        Until(() => guild.HasGuild);
        using RoomMate friend = Friend(guild.GuildId);
        friend.Ask<RSCreatePVPPrepareRoom>(FlatBufferCMHelper.CreateRQCreatePVPPrepareRoom(0, (int)PVPMatchType.FriendOneVSOne, Courtyard, friend.Setting, true, "Come in", false));
        guild.ClearCacheData();
        guild.ReqCheckGuildState();
        Until(() => guild.HasGuild);
        GoCheckUI check = Open<GoCheckUI>(StageScreens.GoCheck.Layout, ui => ui.Setup(Data.STAGE_TABLE_DICT[Courtyard], StageMode.Normal));
        FriendPVPSelectRoom page = Open<FriendPVPSelectRoom>(FriendPVPSelectRoom.Id.Layout, rooms => rooms.Setup(Data.STAGE_TABLE_DICT[Courtyard]));
        Until(() => page.SceneObject.GetAllBelow<FriendPVPRoomUnit>().Any());
        page.OnFilter(1);
        Until(() => !page.SceneObject.GetAllBelow<FriendPVPRoomUnit>().Any());
        page.OnFilter(2);
        Until(() => page.SceneObject.GetAllBelow<FriendPVPRoomUnit>().Any());

        // Whoever leaves the room again looks for another one.
        page.SceneObject.GetAllBelow<FriendPVPRoomUnit>().First().OnClickBtnJoinRoomBtn();
        FriendPVPRoomMain room = Shown<FriendPVPRoomMain>(RoomScreens.FriendRoom.Layout);
        Until(() => Match.ListMemberInfo.Count == 2);
        Gone(check);
        friend.Ask<RSLeavePrepareRoom>(FlatBufferCMHelper.CreateRQLeavePrepareRoom());
        room.OnClickCloseBtn();
        Gone(room);
        Assert.Same(page, UIManager.Instance.LastUI);
        Until(() => !page.SceneObject.GetAllBelow<FriendPVPRoomUnit>().Any());
    }

    /// <summary>Where he gets ready he has looked where crystals come from, and then, on another page, where his hero's shards do. Nothing that belongs to the room waits behind that one.</summary>
    [Fact]
    public void Whoever_goes_on_from_a_room_to_another_feature_finds_it_whole_or_not_at_all()
    {
        CoopRoomMainUI room = OpenRoom();
        room.GoToGoCheck();
        GoCheckUI check = Shown<GoCheckUI>(StageScreens.GoCheck.Layout);
        UIManager.Instance.UILinkPrepare(null);
        Assert.Equal((true, true), (EngineObject.Exists(room), EngineObject.Exists(check)));
        CharacterInfoUI hero = Open<CharacterInfoUI>("UI_CharacterInfo_Main", ui => ui.Setup(Me.StandbyChara, HeroPage.Cards));
        UIManager.Instance.UILinkPrepare(null);
        Assert.Equal((false, false, true), (EngineObject.Exists(room), EngineObject.Exists(check), EngineObject.Exists(hero)));
    }

    [Fact]
    public void The_way_home_leads_out_of_a_room_without_a_word()
    {
        CoopRoomMainUI room = OpenRoom();
        UIManager.Instance.GoHome();
        Gone(room);
        Frames(30);
        Assert.Null(UI.Find(CommonUI.Id));
    }

    /// <summary>An invitation stands there until it hears of that, and in the guild's house nothing else closes it.</summary>
    [Fact]
    public void Whoever_cannot_reach_a_room_and_gives_up_is_turned_away()
    {
        Match.UseListedServer();
        ServerConfig.Instance.ServerSetting!.Match.Port = 1;
        bool isRefused = false;
        RoomDoor.Instance.Enter("PVE[none]", () => isRefused = true);
        CommonUI question = Shown<CommonUI>(CommonUI.Id.Layout);
        Assert.False(isRefused);
        question.OnClickNo();
        Until(() => isRefused);
    }

    /// <summary>The list of servers has room for half of all ports.</summary>
    private static TcpListener Open()
    {
        for (short port = 21000; ; port++)
            try
            {
                var door = new TcpListener(IPAddress.Loopback, port);
                door.Start();
                return door;
            }
            catch (SocketException) { }
    }

    /// <summary>He has looked for a rival, and gone on to something else since.</summary>
    [Fact]
    public void Whoever_needs_no_line_to_a_room_any_more_does_not_hear_when_it_breaks()
    {
        using TcpListener door = Open();
        ServerConfig.Instance.ServerSetting!.Match.Port = (short)((IPEndPoint)door.LocalEndpoint).Port;
        Break();
        Frames(120);
        Assert.Null(UI.Find(CommonUI.Id));
        UI.Open(RoomScreens.Sparring, yards => yards.Setup());
        Shown<VarnoUIBase>(RoomScreens.Sparring.Layout);
        Break();
        Shown<CommonUI>(CommonUI.Id.Layout);

        void Break()
        {
            // Frames wait for the answer that is due, so the line breaks on a thread of its own.
            Task broken = Task.Run(() => door.AcceptTcpClient().Dispose());
            Match.UseListedServer();
            Match.MatchServerLogin(null);
            Until(() => broken.IsCompleted && Match.Disconnect);
        }
    }

    /// <summary>The line to the match server breaks by itself, once after each word on the way.</summary>
    [Fact]
    public void Whoever_loses_the_line_on_the_way_to_a_room_is_turned_away()
    {
        // Frames fly by here, and a busy machine takes its time for each word. One that nobody answers is given up after half a minute by the clock.
        const float Patient = 900;
        const int Hasty = 3600;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        using RoomMate friend = Friend();
        string room = friend.Ask<RSCreatePVPPrepareRoom>(FlatBufferCMHelper.CreateRQCreatePVPPrepareRoom(0, (int)PVPMatchType.FriendOneVSOne, Courtyard, friend.Setting, false, "Here", false)).Roomid;
        int server = ServerConfig.Instance.ServerSetting!.Match.Port, turns = 0;
        bool isIn = false;
        for (; !isIn; turns++)
        {
            using TcpListener door = Open();
            _ = Carry(door, server, turns);
            ServerConfig.Instance.ServerSetting!.Match.Port = (short)((IPEndPoint)door.LocalEndpoint).Port;
            bool isTold = false;
            int frames = 0;
            RoomDoor.Instance.Enter(room, () => isTold = true);
            Until(() =>
            {
                if (++frames > Hasty) Thread.Sleep(1);
                // The room's page may have been on its way.
                isTold |= UI.IsOpen(RoomScreens.FriendRoom);
                isIn = UI.Find(RoomScreens.FriendRoom) is VarnoUIBase { IsLock: false } && Match.ListMemberInfo.Count == 2;
                if (!isIn) UI.Find(CommonUI.Id)?.OnClickYes();
                return isIn || isTold && Match.Disconnect && !UI.IsOpen(CommonUI.Id) && !UI.IsOpen(RoomScreens.FriendRoom);
            }, Patient);
            // The last word may have been the one that let him in.
            if (isIn) Frames(120);
            isIn &= !Match.Disconnect;
        }
        Assert.InRange(turns, 3, 100);
        // What the earlier ways have asked for is forgotten.
        Assert.Single(Scenes.FindAll<FriendPVPRoomMain>());
        Assert.Null(UI.Find(CommonUI.Id));

        async Task Carry(TcpListener door, int server, int turns)
        {
            using TcpClient client = await door.AcceptTcpClientAsync(), to = new();
            await to.ConnectAsync(IPAddress.Loopback, server);
            var said = new byte[1 << 16];
            for (; turns > 0 || isIn; turns--)
            {
                await to.GetStream().WriteAsync(said.AsMemory(0, await client.GetStream().ReadAsync(said)));
                await client.GetStream().WriteAsync(said.AsMemory(0, await to.GetStream().ReadAsync(said)));
            }
        }
    }

    /// <summary>Both have just fought each other, and each is led back into a room of theirs: once the friend opens it, once the player.</summary>
    [Fact]
    public void Two_friends_meet_again_after_their_duel()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        Match.UseListedServer();
        using RoomMate friend = Friend();
        RoomDoor.Instance.Enter(Open(isContinued: false), null);
        FriendPVPRoomMain room = Shown<FriendPVPRoomMain>(RoomScreens.FriendRoom.Layout);
        room.OnClickBtnPrepare();
        Until(() => friend.Ask<RSPVPFriendRoomStart>(FlatBufferCMHelper.CreateRQPVPFriendRoomStart(0, (int)PVPMatchType.FriendOneVSOne, Courtyard)).Result == (int)Code.MATCH_STARTBATTLE_SUCCESS);
        Until(() => Battle.IsMultiply);
        room.OnClickCloseBtn();
        Gone(room);

        // He sees that he waits, and looks no longer when he has gone elsewhere.
        ComeHome(StageHelper.STAGE_END_GO.FRIENDPVPJOINPRIVATEROOM);
        Until(() => UI.IsOpen(RoomScreens.Sparring) && UIManager.Instance is { IsLoading: false, LastUI: CommonUI { IsLock: false } });
        UIManager.Instance.GoHome();
        Match.UseListedServer();
        Match.MatchServerLogin(null);
        Until(() => !Match.Disconnect);
        Open(isContinued: true);
        Frames(10 * 60);
        Assert.False(UI.IsOpen(RoomScreens.FriendRoom));
        ComeHome(StageHelper.STAGE_END_GO.FRIENDPVPJOINPRIVATEROOM);
        room = Shown<FriendPVPRoomMain>(RoomScreens.FriendRoom.Layout);
        Until(() => Match.ListMemberInfo.Count == 2);
        room.OnClickCloseBtn();
        Gone(room);

        // The friend is there before the page stands: the time to begin runs all the same.
        friend.Ask<RSLeavePrepareRoom>(FlatBufferCMHelper.CreateRQLeavePrepareRoom());
        string me = Save.Setting.FriendPVPHostID = GameServerService.Instance.PlayerIdentify;
        ComeHome(StageHelper.STAGE_END_GO.FRIENDPVPCREATEPRIVATEROOM);
        RSPVPContinueRoomFind found = default;
        Until(() => (found = friend.Ask<RSPVPContinueRoomFind>(FlatBufferCMHelper.CreateRQPVPContinueRoomFind(me))).Result == (int)Code.MATCH_CONTINUE_ROOM_FOUND_SUCCESS);
        friend.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(found.Roomid, friend.Setting));
        room = Shown<FriendPVPRoomMain>(RoomScreens.FriendRoom.Layout);
        Frames((VarnoConst.PVP_FRIEND_READYTIME + 5) * 60);
        Gone(room);

        // Neither waits any longer once the other has gone elsewhere from the result.
        friend.Ask<RSLeavePrepareRoom>(FlatBufferCMHelper.CreateRQLeavePrepareRoom());
        using var chat = new Neighbour(friend.Id, friend.Token, ServerConfig.Instance.ServerSetting!.Community.Port);
        foreach (bool isHost in new[] { true, false })
        {
            Save.Setting.FriendPVPHostID = isHost ? me : friend.Id;
            chat.Say(FlatBufferCCHelper.CreateRQSetBusyStatus((int)UserStatus.Preparing));
            ComeHome(isHost ? StageHelper.STAGE_END_GO.FRIENDPVPCREATEPRIVATEROOM : StageHelper.STAGE_END_GO.FRIENDPVPJOINPRIVATEROOM);
            Until(() => Says("PVP_FRIEND_PLAYERBACK"));
            Frames(8 * 60);
            Assert.True(Says("PVP_FRIEND_PLAYERBACK"));
            // A line that is lost for a moment leaves nobody alone.
            chat.Say(FlatBufferCCHelper.CreateRQSetBusyStatus((int)UserStatus.Online));
            Frames(2 * 60);
            chat.Say(FlatBufferCCHelper.CreateRQSetBusyStatus((int)UserStatus.Preparing));
            Frames(4 * 60);
            Assert.True(Says("PVP_FRIEND_PLAYERBACK"));
            chat.Say(FlatBufferCCHelper.CreateRQSetBusyStatus((int)UserStatus.Online));
            Frames(6 * 60);
            Assert.True(Says("PVP_FRIEND_ROOMCLOSED"));
            Assert.False(UI.IsOpen(RoomScreens.FriendRoom));
        }

        static bool Says(string key) => UIManager.Instance.LastUI is CommonUI { IsLock: false } box && box.SceneObject.GetAllBelow<Text>().Any(text => text.Value == Texts.GetStr(key));

        string Open(bool isContinued) =>
            friend.Ask<RSCreatePVPPrepareRoom>(FlatBufferCMHelper.CreateRQCreatePVPPrepareRoom(0, (int)PVPMatchType.FriendOneVSOne, Courtyard, friend.Setting, false, "Again", isContinued)).Roomid;

        static void ComeHome(StageHelper.STAGE_END_GO target)
        {
            UIManager.Instance.CloseAllUI();
            StageHelper.Instance.nStageEndGoUI = target;
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.SCENE_INIT);
        }
    }

    /// <summary>Between the list and the new room home can be seen for a moment, and again below the word that the room has closed.</summary>
    [Fact]
    public void A_new_day_waits_for_whoever_opens_a_room()
    {
        UIManager.Instance.CloseAllUI();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.SCENE_INIT);
        Shown<VarnoUIBase>("UI_Hometop");
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        FriendPVPSelectRoom list = Open<FriendPVPSelectRoom>(FriendPVPSelectRoom.Id.Layout, rooms => rooms.Setup(Data.STAGE_TABLE_DICT[Courtyard]));
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Until(() => GameServerService.Instance.DayChange);
        list.OnClickBtnCreateRoom();
        Shown<FriendPVPCreateRoom>(FriendPVPCreateRoom.Id.Layout).OnClickBtnCreateRoom();
        FriendPVPRoomMain room = Shown<FriendPVPRoomMain>(RoomScreens.FriendRoom.Layout);
        Frames(60);
        Assert.Same(room, UIManager.Instance.LastUI);
        Frames(VarnoConst.PVP_FRIEND_READYTIME * 60);
        Gone(room);
        Frames(60);
        Assert.IsType<CommonUI>(UIManager.Instance.LastUI);
    }

    [Fact]
    public void An_invitation_leads_into_the_room_on_a_new_day_too()
    {
        LearnTheWay();
        using RoomMate friend = Friend();
        string room = friend.Ask<RSCreatePVEPrepareRoom>(FlatBufferCMHelper.CreateRQCreatePVEPrepareRoom(5, Shared, "", true, "1,", "", 2, friend.Setting)).Roomid;
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Ask(new RetrieveNewMailCountReq());
        Until(() => GameServerService.Instance.DayChange);
        // Of each who asks only the newest invitation waits.
        FriendHelper friends = FriendHelper.Instance;
        friends.DoBattleInviteEvent(new() { Inviter = "stranger", RoomId = "first", StageId = Shared }, false);
        BattleInviteUI question = Shown<BattleInviteUI>(RoomScreens.Invitation.Layout);
        Assert.Equal(SystemSE.WINDOW_OPEN3, AudioManager.Instance.LastSystemSE.Cue);
        for (int i = 0; i < 50; i++) friends.DoBattleInviteEvent(new() { Inviter = "other", RoomId = $"{i}", StageId = Shared }, false);
        friends.DoBattleInviteEvent(new() { Inviter = "friend", RoomId = room, StageId = Shared }, false);
        for (int i = 0; i < 2; i++) question.OnClickCancelBtn();
        question.OnClickGoCoop();
        Assert.Equal(room, Shown<CoopRoomMainUI>(RoomScreens.CoopRoom.Layout).RoomId);
        Assert.True(GameServerService.Instance.DayChange);
    }

    [Fact]
    public void An_invitation_below_a_question_waits_for_its_answer()
    {
        bool isAnswered = false;
        UI.Open(CommonUI.Urgent, box => box.SetupConfirmByKey("COMMON_TIP", "PVP_FRIEND_READYOVER", "COMMON_OK", () => isAnswered = true));
        Shown<CommonUI>(CommonUI.Urgent.Layout);
        FriendHelper.Instance.DoBattleInviteEvent(new() { Inviter = "friend", InviterName = "Friend", RoomId = "gone", StageId = Shared }, false);
        Shown<BattleInviteUI>(RoomScreens.Invitation.Layout);
        Frames(90);
        Keyboard.Feed("Enter", true);
        Frames(2);
        Keyboard.Feed("Enter", false);
        Frames(30);
        Assert.True(isAnswered);
        Assert.True(UI.IsOpen(RoomScreens.Invitation));
    }

    /// <summary>He says yes after a rest, or with the second of two calm strokes.</summary>
    [Theory]
    [InlineData("L I D Enter", 32, 60)]
    [InlineData("JoystickButton0", 48, 0)]
    public void Whoever_writes_on_below_an_invitation_doesnt_accept_it_by_that(string keys, int apart, int rest)
    {
        FriendHelper.Instance.DoBattleInviteEvent(new() { Inviter = "friend", InviterName = "Friend", RoomId = "gone", StageId = Shared }, false);
        BattleInviteUI question = Shown<BattleInviteUI>(RoomScreens.Invitation.Layout);
        Frames(apart);
        string[] struck = keys.Split(' ');
        foreach (string key in struck) Strike(key);
        Assert.Same(question, UIManager.Instance.LastUI);
        Frames(rest);
        Strike(struck[^1]);
        // There is no such room.
        Shown<CommonUI>("UI_CommonMsg");

        void Strike(string key)
        {
            Keyboard.Feed(key, true);
            Frames(2);
            Keyboard.Feed(key, false);
            Frames(apart - 2);
        }
    }

    /// <summary>Two who had each opened a room waited for each other.</summary>
    [Fact]
    public void Whoever_asks_somebody_who_is_busy_hears_of_it()
    {
        OpenRoom();
        using RoomMate friend = Friend();
        using var chat = new Neighbour(friend.Id, friend.Token, ServerConfig.Instance.ServerSetting!.Community.Port);
        chat.Say(FlatBufferCCHelper.CreateRQBattleInvite(GameServerService.Instance.PlayerIdentify, """{"RoomId":"5"}""", (int)BattleInviteMessageType.BattleInvite));
        List<NTCommunityMessage> heard = [];
        Until(() =>
        {
            heard.AddRange(chat.Say().OfType<NTCommunityMessage>());
            return heard.Count > 0;
        });
        Assert.Equal(((int)BattleInviteMessageType.InviteDisagree, Net.playerInfo.netPlayerInfo!.Nickname), (heard[0].SendValue, heard[0].SendString));
        Assert.False(UI.IsOpen(RoomScreens.Invitation));
    }

    [Fact]
    public void Whoever_looks_for_a_friend_stays_there_when_others_come_and_go()
    {
        for (int i = 0; i < 40; i++) VarnoCommunityManager.Instance.dicFriend[$"friend {i}"] = new() { FriendPlayerID = $"friend {i}", Busy = 2 };
        CoopRoomMainUI room = OpenRoom();
        room.OnTab(1);
        LoopScroll friends = Part<LoopScroll>(room, "friendList");
        Frames(2);
        friends.Normalized = Vector2.One;
        int first = friends.ItemStart;
        Assert.True(first > 10);
        SignalDispatcher.Instance.Dispatch(CC.NTCommunityBroadcastMessage, FlatBufferCCDeserializer.Deserialize(CC.NTCommunityBroadcastMessage,
            FlatBufferCCHelper.CreateNTCommunityBroadcastMessage("friend 1", (int)CommunityMessageType.Friend, (int)FriendMessageType.FriendLogin).Data!));
        Frames(180);
        Assert.Equal(first, friends.ItemStart);
    }
}
