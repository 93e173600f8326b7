using Varno.Game.Guild;

namespace Varno.Game.Tests;

/// <summary>A guild between the game, which leads it, and another player, who speaks to the same server.</summary>
public sealed class GuildTests : ServedGame
{
    private static GuildSystem Guild => GuildSystem.Instance;
    private int _number;

    /// <summary>Waits until the guild's model has told what came of something.</summary>
    private static Code Told(Action<Action<Code>> listen, Action ask)
    {
        Code? heard = null;
        listen(code => heard = code);
        ask();
        Until(() => heard is not null, 60);
        return heard!.Value;
    }

    private void Grow(string token, int level) =>
        Servers.Give(token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);

    private void FoundGuild(GuildApplyType door)
    {
        Start();
        Login();
        Grow(GameServerService.Instance.ServiceToken, VarnoConst.GUILD_FOUND_LEVEL);
        Assert.Equal(Code.GUILD_CREATE_SUCCESS, Told(h => Guild.OnCreateGuildEvent.Add(h), () => Guild.ReqCreateGuild("Round Table", "", "", 2, 0.5f, (int)door, 0)));
    }

    private async Task<BareClient> Visitor(string account)
    {
        BareClient visitor = await BareClient.LogIn(account);
        await visitor.Ask<CreatePlayerRes>(_number++, new CreatePlayerReq { Nickname = account });
        Grow(visitor.Token, VarnoConst.OPENRANK_GUILD);
        return visitor;
    }

    private async Task<Code> Try<T>(BareClient who, VarnoGameRequest<T> request) where T : VarnoGameResponse => (Code)(await who.Ask<T>(_number++, request)).Answer!.Code;

    /// <summary>No guild loses its leader, and none loses anybody while its siege is on.</summary>
    [Fact]
    public async Task Whoever_deletes_the_account_leaves_the_guild_in_order()
    {
        WallClock.Set(new(2026, 12, 25, 12, 0, 0));
        FoundGuild(GuildApplyType.Free);
        using BareClient visitor = await Visitor("visitor");
        Assert.Equal(Code.GUILD_JOIN_FREE_ADD_SUCCESS, await Try(visitor, new GuildJoinGuildReq { GuildID = Guild.GuildId }));
        Assert.Equal(Code.LOGIN_DELETE_ACCOUNT_NOT_IOS, await Try(visitor, new DeleteAccountReq()));
        Assert.Equal(Code.LOGIN_DELETE_ACCOUNT_GUILD_LEADER, (Code)Ask<DeleteAccountRes>(told => Net.Send(new DeleteAccountReq(), refused: told)).Code);
        WallClock.Set(new(2026, 12, 29, 12, 0, 0));
        Assert.Equal(Code.LOGIN_DELETE_ACCOUNT_SUCCESS, await Try(visitor, new DeleteAccountReq()));
        Assert.DoesNotContain(Ask(new GuildGetGuildMemberListReq()).MemberInfo, member => member.MemberId == visitor.PlayerId);
    }

    [Fact]
    public void What_is_written_for_members_keeps_its_lines()
    {
        FoundGuild(GuildApplyType.Free);
        Assert.Equal("Siege at 8\nBring\nglaze and btea", Ask(new GuildChangeBoardReq { Board = " Siege at 8\r\nBring\nglaze\nand <b>tea\n" }).GuildInfo!.Board);
    }

    [Fact]
    public async Task The_server_judges_every_right()
    {
        FoundGuild(GuildApplyType.Apply);
        Assert.Equal((true, "Round Table", 180, 1), (Guild.HasGuild, Guild.GuildInfoCache!.GuildName, Guild.GuildInfoCache.BadgeColor, Guild.GuildSetting!.GuildRank));
        Guild.CheckGuildPrivilege(out bool leads, out bool isOfficer, out _);
        Assert.Equal((true, true), (leads, isOfficer));

        using BareClient visitor = await Visitor("visitor");
        string id = visitor.PlayerId;
        Assert.Equal(Code.GUILD_NOT_FOUND_DATA, await Try(visitor, new GuildGetLogReq()));
        Assert.Equal(Code.GUILD_JOIN_APPLY_SUCCESS, await Try(visitor, new GuildJoinGuildReq { GuildID = Guild.GuildId, ApplyMessage = "<b>May I?</b>" }));
        Assert.Equal(Code.GUILD_GET_JOIN_APPLY_LIST_SUCCESS, Told(h => Guild.OnGetApplyPlayerListEvent.Add(h), Guild.ReqGetApplyPlayerList));
        Assert.Equal((id, "bMay I?/b"), (Guild.ApplyPlayerListCache[0].PlayerID, Guild.ApplyPlayerListCache[0].Message));
        Assert.Equal(Code.GUILD_AGREE_JOIN_APPLY_SUCCESS, Told(h => Guild.OnAgreePlayerApplyEvent.Add(h), Guild.ReqAgreePlayerApply));
        Assert.Equal((2, false), (Guild.MemberInfoListCache.Count, Guild.HasApplyPlayer));

        // A plain member may look and give, and nothing else.
        string leader = GameServerService.Instance.PlayerIdentify;
        (VarnoGameRequest Request, Code Refusal)[] forbidden =
        [
            (new GuildChangeNameReq { GuildName = "Mine" }, Code.GUILD_NOT_LEADER), (new GuildRemoveGuildReq(), Code.GUILD_NOT_LEADER), (new GuildRankUpReq(), Code.GUILD_NOT_LEADER),
            (new GuildChangeHeaderPowerReq { HeaderPower = 63 }, Code.GUILD_NOT_LEADER), (new GuildInvitePlayerReq { PlayerID = "1" }, Code.GUILD_CHECK_HEADER_POWER_FAIL),
            (new GuildGetApplyPlayerListReq(), Code.GUILD_CHECK_HEADER_POWER_FAIL), (new GuildKickMemberReq { PlayerID = leader }, Code.GUILD_CHECK_HEADER_POWER_FAIL),
            (new GuildChangePrivilegeReq { PlayerID = id, Privilege = 1 }, Code.GUILD_CHANGE_PRIVILEGE_FAIL), (new GuildZuquakDonateReq { MoneyCount = -5 }, Code.GUILD_ITEM_NOT_ENOUGHT_MONEY),
        ];
        foreach ((VarnoGameRequest request, Code refusal) in forbidden) Assert.Equal((request.GetType(), refusal), (request.GetType(), await Ask(request)));

        // An officer may do what the leader grants, but only to those below.
        Assert.Equal(Code.GUILD_CHANGE_PRIVILEGE_SUCCESS, Told(h => Guild.OnChangeMemberPrivilegeEvent.Add(h), () => Guild.ReqChangeMemberPrivilege(id, (int)GuildPrivilege.GuildDeputy)));
        Assert.Equal(Code.GUILD_CHECK_HEADER_POWER_FAIL, await Try(visitor, new GuildKickMemberReq { PlayerID = leader }));
        Told(h => Guild.OnChangeGuildHeaderPowerEvent.Add((code, _) => h(code)), () => Guild.ReqChangeGuildHeaderPower((int)GuildHeaderPower.KickMember));
        Assert.Equal(Code.GUILD_KICK_PRIVILEGE_FAIL, await Try(visitor, new GuildKickMemberReq { PlayerID = leader }));

        // The leader's place goes to the next post, and whoever left waits before the next guild.
        int guild = Guild.GuildId;
        Assert.Equal(Code.GUILD_LEAVE_CHANGE_LEADER_SUCCESS, Told(h => Guild.OnLeaveGuildEvent.Add(h), Guild.ReqLeaveGuild));
        Assert.Equal((false, 0, null), (Guild.HasGuild, Guild.MemberInfoListCache.Count, Guild.GuildInfoCache));
        Assert.Equal(Code.GUILD_CHANGE_APPLY_TYPE_SUCCESS, await Try(visitor, new GuildChangeApplyTypeReq { ApplyType = (int)GuildApplyType.Free }));
        Assert.Equal(Code.GUILD_LEAVE_COOLING_FAIL, Told(h => Guild.OnJoinGuildEvent.Add(h), () => Guild.ReqJoinGuild(guild, 0, "")));
        WallClock.Set(WallClock.UtcNow.AddHours(VarnoConst.GUILD_INVITE_TIME));
        Assert.Equal(Code.GUILD_JOIN_FREE_ADD_SUCCESS, Told(h => Guild.OnJoinGuildEvent.Add(h), () => Guild.ReqJoinGuild(guild, 0, "")));
        Assert.Equal((guild, (int)GuildPrivilege.GuildMember), (Guild.GuildId, Guild.SelfMemberInfo!.Privilege));

        async Task<Code> Ask(VarnoGameRequest request) => (Code)(await visitor.Ask<AnyAnswer>(_number++, request)).Answer!.Code;
    }

    [Fact]
    public async Task News_are_handed_on_only_if_they_are_true()
    {
        FoundGuild(GuildApplyType.Free);
        int guild = Guild.GuildId, port = ServerConfig.Instance.ServerSetting!.Community.Port;
        string leader = GameServerService.Instance.PlayerIdentify;
        using BareClient visitor = await Visitor("visitor");
        Assert.Equal(Code.GUILD_JOIN_FREE_ADD_SUCCESS, await Try(visitor, new GuildJoinGuildReq { GuildID = guild }));

        using Neighbour first = new(leader, GameServerService.Instance.ServiceToken, port), second = new(visitor.PlayerId, visitor.Token, port);
        Assert.Equal((int)Code.COMMUNITY_SET_GUILD_ID_FAIL, second.Hear<RSSetGuildId>(FlatBufferCCHelper.CreateRQSetGuildId(guild + 1)).Result);
        Assert.Equal((int)Code.COMMUNITY_SET_GUILD_ID_SUCCESS, Enter(first));
        // Whoever has come in a moment ago may have a post before he has said that he is here.
        first.Say(Tell(new GuildEventMemberPrivilegeChanged { ChangedPrivilegeInfos = [new() { MemberId = visitor.PlayerId, NewPrivilege = (int)GuildPrivilege.GuildMember }] }));
        Assert.Contains(second.Say(), m => m is NTGuildEvent);
        Assert.Equal((int)Code.COMMUNITY_SET_GUILD_ID_SUCCESS, Enter(second));
        Assert.Equal(2, first.Hear<RSGetGuildPlayerIdList>(FlatBufferCCHelper.CreateRQGetGuildPlayerIdList(guild)).PlayerIDListLength);

        // What is said in a guild stays there.
        using BareClient stranger = await Visitor("stranger");
        using Neighbour outside = new(stranger.PlayerId, stranger.Token, port);
        outside.Say(Chat("Let me in"));
        second.Say(Chat("Hello"));
        Assert.Equal("Hello", JsonHelper.Deserialize<MessageStruct>(Assert.Single(first.Say().OfType<NTChatMessage>()).Message)!.RichText);
        Assert.DoesNotContain(outside.Say(), m => m is NTChatMessage);

        GuildEventDataBase[] lies =
        [
            new GuildEventGuildRemoved(), new GuildEventMemberKicked { MemberId = leader }, new GuildEventGuildRankup { GuildRank = 7 }, new GuildEventHeaderPowerChanged { NewHeaderPower = 63 },
            new GuildEventMemberPrivilegeChanged { ChangedPrivilegeInfos = [new() { MemberId = leader, NewPrivilege = 1024 }] },
            new GuildEventPowerPillarChanged { PillarInfoDataList = [new() { PillarID = 1, OreID = 23, ExpireTime = WallClock.UtcNow.AddDays(1) }] }, new GuildEventPowerTowerRankup { PowerTowerRank = 5 },
            new GuildEventOreChanged { ChangedOreInfoList = [new() { OreGroup = 1, OreLevel = 9 }] }, new GuildEventDataBase { OpCode = (SocketGuildEventType)99 },
        ];
        foreach (GuildEventDataBase lie in lies) second.Say(Tell(lie));
        Assert.DoesNotContain(first.Say(), m => m is NTGuildEvent);

        // Of what the guild has, others hear what is true, whatever a member says.
        second.Say(Tell(new GuildEventPowerTowerRankup { PowerTowerRank = 1, Money = 999, Score = 999, PillarInfoDataList = [new() { PillarID = 1, OreID = 23 }] }));
        var told = JsonHelper.Deserialize<GuildEventPowerTowerRankup>(Assert.Single(first.Say().OfType<NTGuildEvent>()).EventJSON)!;
        Assert.Equal((1, 0, 0, 0), (told.PowerTowerRank, told.Money, told.Score, Assert.Single(told.PillarInfoDataList).OreID));

        Told(h => Guild.OnKickMemberEvent.Add((code, _) => h(code)), () => Guild.ReqKickMember(visitor.PlayerId));
        first.Say(Tell(new GuildEventMemberKicked { MemberId = visitor.PlayerId }));
        Assert.Contains(second.Say(), m => m is NTGuildEvent);

        Assert.Equal(Code.GUILD_REMOVE_SUCCESS, Told(h => Guild.OnRemoveGuildEvent.Add(h), Guild.ReqRemoveGuild));
        Assert.Equal((false, null), (Guild.HasGuild, Guild.GuildInfoCache));
        Assert.Equal(Code.GUILD_NOT_FOUND_DATA, await Try(visitor, new GuildJoinGuildReq { GuildID = guild }));

        int Enter(Neighbour member) => member.Hear<RSSetGuildId>(FlatBufferCCHelper.CreateRQSetGuildId(guild)).Result;
        static SendProtocol Chat(string text) => FlatBufferCCHelper.CreateRQChatSendMessage((int)ChatChannel.GuildChannel, 1, "", JsonHelper.Serialize(new MessageStruct { RichText = text }), "");
        static SendProtocol Tell(GuildEventDataBase news) => FlatBufferCCHelper.CreateRQGuildEvent("", JsonHelper.Serialize(news));
    }

    [Fact]
    public async Task A_member_finds_out_what_nobody_could_tell_him()
    {
        Start();
        Login();
        Grow(GameServerService.Instance.ServiceToken, VarnoConst.OPENRANK_GUILD);
        using BareClient leader = await Visitor("leader");
        Grow(leader.Token, VarnoConst.GUILD_FOUND_LEVEL);
        Assert.Equal(Code.GUILD_CREATE_SUCCESS, await Try(leader, new GuildCreateGuildReq { GuildName = "Loose Bricks" }));
        Guild.ReqSearchGuild("Loose Bricks", 0, 0);
        Until(() => Guild.SearchGuildListCache.Count > 0);
        Join();

        // While the line to the community server is down, the player is sent away.
        List<string> heard = [];
        Guild.OnSocketMemberKickedEvent.Add((id, isSelf) => heard.Add($"{id} {isSelf}"));
        PowerTowerSystem.Instance.PowerPillarInfoDataListCache.Add(new(new PowerPillarState { PillarID = 1, OreID = 23, ExpireTime = WallClock.UtcNow.AddDays(1) }));
        Assert.Equal(Code.GUILD_KICK_MEMBER_SUCCESS, await Try(leader, new GuildKickMemberReq { PlayerID = GameServerService.Instance.PlayerIdentify }));
        Assert.True(Ask<bool>(done => Guild.ReqCheckGuildState(() => done(true))));
        Assert.Equal((false, $"{Save.CurrentPlayerID} True"), (Guild.HasGuild, Assert.Single(heard)));
        Assert.Empty(PowerTowerSystem.Instance.PowerPillarInfoDataListCache);

        // A leader who stays away makes room for whoever he has known, but not by a clock that is ahead for an evening.
        Join();
        DateTime right = WallClock.UtcNow.AddSeconds(1);
        WallClock.Set(right);
        await Try(leader, new GuildGetLogReq());
        using BareClient stranger = await Visitor("stranger");
        foreach ((int day, bool leads) in new[] { (30, false), (0, false), (8, false), (9, true) })
        {
            WallClock.Set(right.AddDays(day).AddMinutes(1));
            if (day == 8) Assert.Equal(Code.GUILD_JOIN_FREE_ADD_SUCCESS, await Try(stranger, new GuildJoinGuildReq { GuildID = Guild.GuildId }));
            await Try(stranger, new GuildCheckReplaceLeaderReq());
            Assert.Equal(leads ? GameServerService.Instance.PlayerIdentify : leader.PlayerId, Ask(new GuildCheckReplaceLeaderReq()).NewLeaderID);
        }

        static void Join() => Assert.Equal(Code.GUILD_JOIN_FREE_ADD_SUCCESS, Told(h => Guild.OnJoinGuildEvent.Add(h), () => Guild.ReqJoinGuild(Guild.SearchGuildListCache[0].GuildID, 0, "")));
    }

    [Fact]
    public async Task Members_hear_of_whoever_comes_and_goes()
    {
        FoundGuild(GuildApplyType.Free);
        List<int> shown = [];
        Guild.OnSocketMemberPrivilegeChangedEvent.Add(_ => shown.Add(Guild.MemberInfoListCache.Count));
        Guild.OnSocketMemberKickedEvent.Add((_, _) => shown.Add(Guild.MemberInfoListCache.Count));
        Frames(120);
        using BareClient visitor = await Visitor("visitor");
        Assert.Equal(Code.GUILD_JOIN_FREE_ADD_SUCCESS, await Try(visitor, new GuildJoinGuildReq { GuildID = Guild.GuildId }));
        Until(() => shown is [2], 10);
        Assert.Equal(Code.GUILD_LEAVE_SUCCESS, await Try(visitor, new GuildLeaveGuildReq()));
        Until(() => shown is [2, 1], 10);
    }

    [Fact]
    public async Task Whoever_has_asked_several_guilds_hears_of_one_and_no_longer_waits_for_the_others()
    {
        const int SlowKettle = 2;
        FoundGuild(GuildApplyType.Apply);
        using BareClient first = await Visitor("first"), second = await Visitor("second");
        using Neighbour line = new(first.PlayerId, first.Token, ServerConfig.Instance.ServerSetting!.Community.Port);
        foreach (BareClient visitor in new[] { first, second })
            foreach (int guild in new[] { SlowKettle, Guild.GuildId }) Assert.Equal(Code.GUILD_JOIN_APPLY_SUCCESS, await Try(visitor, new GuildJoinGuildReq { GuildID = guild }));
        Hear();
        Later(minutes: 0);
        Told(h => Guild.OnAgreePlayerApplyEvent.Add(h), () => Guild.ReqAgreePlayerApply(first.PlayerId));
        Assert.Single([.. Hear(), .. Hear()], news => news is NTGuildEvent { EventJSON: var json } && JsonHelper.Deserialize<GuildEventDataBase>(json)!.OpCode == SocketGuildEventType.MemberJoined);

        // The neighbours' guild is written down with its new member, and this one isn't.
        Later(minutes: 1);
        Assert.Equal(Code.GUILD_DONATE_SUCCESS, await Try(second, new GuildDonateReq { MoneyCount = 1000 }));
        Later(minutes: 0);
        Assert.DoesNotContain(Guild.ApplyPlayerListCache, letter => letter.PlayerID == second.PlayerId);

        List<object> Hear()
        {
            WallClock.Set(WallClock.UtcNow.AddSeconds(2));
            return [.. line.Say()];
        }
    }

    [Fact]
    public void Every_guild_rises_anew_for_whoever_comes_from_a_greater_one()
    {
        const int SlowKettle = 2;
        FoundGuild(GuildApplyType.NotHiring);
        Servers.Enrich(GameServerService.Instance.ServiceToken, 10_000_000, 100_000);
        for (int rank = 1; rank < 3; rank++) Told(h => Guild.OnGuildRisenEvent.Add(() => h(Code.GUILD_RANK_UP_SUCCESS)), Guild.ReqRankupGuild);
        Guild.ReqSetGuildRankRead();
        Until(() => Guild.GuildRankRead == 3);
        Told(h => Guild.OnLeaveGuildEvent.Add(h), Guild.ReqLeaveGuild);
        Later(minutes: 60 * VarnoConst.GUILD_INVITE_TIME);
        Assert.Equal(Code.GUILD_JOIN_APPLY_SUCCESS, Told(h => Guild.OnJoinGuildEvent.Add(h), () => Guild.ReqJoinGuild(SlowKettle, 0, "")));
        Later(minutes: 1);
        Until(() => Guild.GuildRankRead == Guild.GuildInfoCache!.Rank);
        Assert.Equal((SlowKettle, 2), (Guild.GuildId, Guild.GuildRankRead));
    }

    [Fact]
    public void Neighbours_answer_letters_and_come_to_new_guilds()
    {
        const string Friend = "900016";
        FoundGuild(GuildApplyType.Apply);
        Assert.Equal(Code.GUILD_INVITE_SUCCESS, Told(h => Guild.OnInvitePlayerEvent.Add(h), () => Guild.ReqInvitePlayer(Friend, "Tea?")));
        Later(minutes: 2);
        Assert.Equal((2, 0), (Guild.MemberInfoListCache.Count, Guild.InvitePlayerListCache.Count));
        string applicant = Assert.Single(Guild.ApplyPlayerListCache).PlayerID;
        Told(h => Guild.OnRefusePlayerApplyEvent.Add(h), () => Guild.ReqRefusePlayerApply(applicant));

        // What they bring comes out the same whenever somebody looks.
        Later(minutes: 7 * 24 * 60);
        int money = Guild.GuildInfoCache!.Money;
        Assert.True(money > 0);
        Assert.DoesNotContain(Guild.ApplyPlayerListCache, a => a.PlayerID == applicant);
        Later(minutes: 0);
        Assert.Equal(money, Guild.GuildInfoCache.Money);

        // A neighbour leads what a player has left, and answers who applies.
        int guild = Guild.GuildId;
        Assert.Equal(Code.GUILD_LEAVE_CHANGE_LEADER_SUCCESS, Told(h => Guild.OnLeaveGuildEvent.Add(h), Guild.ReqLeaveGuild));
        Later(minutes: 60 * VarnoConst.GUILD_INVITE_TIME);
        Assert.Equal(Code.GUILD_JOIN_APPLY_SUCCESS, Told(h => Guild.OnJoinGuildEvent.Add(h), () => Guild.ReqJoinGuild(guild, 0, "Me again")));
        Assert.False(Guild.HasGuild);
        Later(minutes: 1);
        Assert.Equal((guild, Friend), (Guild.GuildId, Guild.GuildInfoCache!.LeaderPlayerID));
    }

    [Fact]
    public void A_neighbour_who_was_sent_away_stays_away()
    {
        const string Friend = "900016";
        FoundGuild(GuildApplyType.Free);
        Told(h => Guild.OnInvitePlayerEvent.Add(h), () => Guild.ReqInvitePlayer(Friend, "Tea?"));
        Later(minutes: 1);
        Assert.Equal(Code.GUILD_KICK_MEMBER_SUCCESS, Told(h => Guild.OnKickMemberEvent.Add((code, _) => h(code)), () => Guild.ReqKickMember(Friend)));
        Later(minutes: 7 * 24 * 60);
        Assert.True(Guild.MemberInfoListCache.Count > 1);
        Assert.DoesNotContain(Guild.MemberInfoListCache, member => member.MemberId == Friend);
    }

    [Fact]
    public async Task One_neighbour_welcomes_whoever_joins_however_often_he_says_where_he_is()
    {
        const int Open = 1;
        Start();
        Login();
        using BareClient visitor = await Visitor("visitor");
        Assert.Equal(Code.GUILD_JOIN_FREE_ADD_SUCCESS, await Try(visitor, new GuildJoinGuildReq { GuildID = Open }));
        using Neighbour member = new(visitor.PlayerId, visitor.Token, ServerConfig.Instance.ServerSetting!.Community.Port);
        for (int i = 0; i < 2; i++) member.Hear<RSSetGuildId>(FlatBufferCCHelper.CreateRQSetGuildId(Open));
        WallClock.Set(WallClock.UtcNow.AddSeconds(10));
        List<NTChatMessage> heard = [];
        Until(() =>
        {
            heard.AddRange(member.Say().OfType<NTChatMessage>().Where(line => line.Channel == (int)ChatChannel.GuildChannel));
            return heard.Count > 0;
        }, 60);
        heard.AddRange(member.Say().OfType<NTChatMessage>().Where(line => line.Channel == (int)ChatChannel.GuildChannel));
        Assert.Single(heard);
    }

    private static void Later(int minutes)
    {
        WallClock.Set(WallClock.UtcNow.AddMinutes(minutes));
        bool answered = false;
        Guild.ReqGetGuildInfo(false, () => answered = true);
        Until(() => answered, 60);
    }

    private sealed class AnyAnswer : VarnoGameResponse;
}
