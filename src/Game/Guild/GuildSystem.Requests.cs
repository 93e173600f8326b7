using System.Runtime.CompilerServices;

namespace Varno.Game.Guild;

/// <summary>What players ask the game server about guilds, and what an answer changes.</summary>
public sealed partial class GuildSystem
{
    private const float LoadingFade = GuildUIHelper.LOADING_FADE_TIME;
    /// <summary>What stands on the guild's square.</summary>
    private static readonly string[] Scenery = ["texture/2d/ui/guildworks"];

    // Each tells how the server has answered; the screens decide what that means to them.
    public readonly News<Action<Code>> OnCreateGuildEvent = new(), OnJoinGuildEvent = new(), OnCancelJoinGuildEvent = new(), OnLeaveGuildEvent = new(), OnRemoveGuildEvent = new();
    public readonly News<Action<Code>> OnGetMemberInfoListEvent = new(), OnGetApplyGuildListEvent = new(), OnGetInviteGuildListEvent = new(), OnAgreeGuildInviteEvent = new(), OnRefuseGuildInviteEvent = new(), OnSearchGuildEvent = new();
    public readonly News<Action<Code>> OnInvitePlayerEvent = new(), OnCancelInvitePlayerEvent = new(), OnGetInvitePlayerListEvent = new(), OnGetApplyPlayerListEvent = new(), OnAgreePlayerApplyEvent = new(), OnRefusePlayerApplyEvent = new();
    public readonly News<Action<Code>> OnChangeMemberPrivilegeEvent = new();
    /// <summary>Who has been sent away, or should have been.</summary>
    public readonly News<Action<Code, string>> OnKickMemberEvent = new();
    // With the changed guild; without one when the server refused.
    public readonly News<Action<Code, NetGuildInfo?>> OnEditBadgeEvent = new(), OnChangeGuildNameEvent = new(), OnChangeGuildPowerDemandEvent = new(), OnChangeGuildApplyTypeEvent = new();
    public readonly News<Action<Code, NetGuildInfo?>> OnChangeGuildHeaderPowerEvent = new(), OnChangeGuildAnnouncementEvent = new(), OnChangeGuildIntroductionEvent = new(), OnDonateEvent = new(), OnZuquakDonateEvent = new();
    public readonly News<Action<Code, List<NetGuildLog>?>> OnGetGuildLogEvent = new();
    /// <summary>The rank and the amount at which the donation box stood, what was drawn from it, and who gave most.</summary>
    public readonly News<Action<Code, int, int, List<NetZuquakBoxGachaRecord>?, string>> OnGetZuquakBoxGachaRecordEvent = new();
    public readonly News<Action<Code, List<NetRewardInfo>?>> OnGetZuquakRewardEvent = new();
    /// <summary>The player goes over to the house of a guild that has said yes.</summary>
    public readonly News<Action> OnConfirmChangeSceneEvent = new();

    /// <summary>Sends a request. Every code but the expected one is explained to the player before <paramref name="otherwise"/> hears of it.</summary>
    internal static void Ask<T>(VarnoGameRequest<T> request, Code expected, Action<T> done, Action<Code>? otherwise = null, Action? failed = null,
        [CallerMemberName] string operation = "") where T : VarnoGameResponse
    {
        bool isAnswered = false;
        Net.Send(request, Hear, Hear, _ => { if (!isAnswered) failed?.Invoke(); });

        void Hear(T answer)
        {
            isAnswered = true;
            var code = (Code)answer.Code;
            if (code == expected)
            {
                done(answer);
                return;
            }
            HandleErrorCode(operation, code);
            otherwise?.Invoke(code);
            failed?.Invoke();
        }
    }

    /// <summary>Changes something about the guild itself.</summary>
    private void Change<T>(VarnoGameRequest<T> request, Code expected, Func<T, NetGuildInfo> guild, Action<Code, NetGuildInfo?> tell, Action? announce = null,
        [CallerMemberName] string operation = "") where T : VarnoGameResponse => Ask(request, expected, answer =>
    {
        GuildInfoCache = guild(answer);
        announce?.Invoke();
        tell(expected, GuildInfoCache);
    }, code => tell(code, null), operation: operation);

    /// <summary>Asks whether the player is in a guild, and whether one would like that.</summary>
    public void ReqCheckGuildState(Action? answered = null, Action? failed = null)
    {
        StateAsked = WallClock.UnixSeconds;
        ListenToServer();
        Ask(new GuildCheckGuildStateReq(), Code.GUILD_CHECK_GUILD_STATE_SUCCESS, answer =>
        {
            bool isSame = HasGuild && answer.GuildId == GuildId, isLost = HasGuild && !isSame;
            if (isLost) ClearCacheData();
            EnterGuild(answer.GuildId);
            // What burnt yesterday has burnt down, and somebody has lit new fires.
            if (isSame) PowerTowerSystem.Instance.ReqGetPowerPillarInfo();
            (HasInviteGuild, HasZuquakReward) = (answer.HasInviteGuild > 0, answer.HasZuquakReward > 0);
            SendSocketSetGuildIdReq(GuildId, false);
            Hint();
            // The player has been sent away, or the guild has ended, while nobody was there to hear of it.
            if (isLost)
            {
                KeepGuild(GuildId);
                Notice("GUILD_LOST", () => OnSocketMemberKickedEvent.Tell?.Invoke(Self, true));
            }
            answered?.Invoke();
        }, failed: failed);
    }

    /// <summary>Asks for the guild's data, and goes to the guild's house with it if wanted.</summary>
    public void ReqGetGuildInfo(bool enterScene, Action? answered = null, Action? failed = null) => Ask(new GuildGetGuildInfoReq(), Code.GUILD_GET_INFO_SUCCESS, answer =>
    {
        TakeOver(answer.GuildInfo, answer.MemberInfo);
        (InvitePlayerListCache, ApplyPlayerListCache) = (answer.InviteInfoList, answer.ApplyInfoList);
        Hint();
        SendSocketSetGuildIdReq(GuildId, false);
        // Whoever was taken in while he was away begins with what he finds.
        if (GuildRankRead < 1) ReqSetGuildRankRead();
        answered?.Invoke();
        if (enterScene && HasGuild) OpenGuildLobbyScene(null);
    }, failed: failed);

    public void ReqGetMemberInfoList(Action? failed = null) => Ask(new GuildGetGuildMemberListReq(), Code.GUILD_GET_GUILD_MEMBER_LIST_SUCCESS, answer =>
    {
        MemberInfoListCache = answer.MemberInfo;
        MeetMembers(() => OnGetMemberInfoListEvent.Tell?.Invoke(Code.GUILD_GET_GUILD_MEMBER_LIST_SUCCESS));
    }, code => OnGetMemberInfoListEvent.Tell?.Invoke(code), failed);

    /// <summary>Fetches what the members show of themselves. The list's order depends on it.</summary>
    public void MeetMembers(Action met) => RefreshBusyStatusAndSearchHUD([.. _members.Select(m => m.MemberId)], () =>
    {
        MemberInfoListCache = _members;
        met();
    });

    // Founding, joining, leaving.

    /// <param name="color">The badge's hue, from 0 to 1.</param>
    public void ReqCreateGuild(string name, string introduction, string announcement, int badge, float color, int applyType, int powerDemand) => Ask(new GuildCreateGuildReq
    {
        GuildName = name, Introduction = introduction, Board = announcement, Badge = badge, BadgeColor = Degrees(color), ApplyType = applyType, PowerDemand = powerDemand,
    }, Code.GUILD_CREATE_SUCCESS, answer =>
    {
        TakeOver(answer.GuildInfo, answer.MemberInfo);
        SendSocketSetGuildIdReq(GuildId, true);
        PublishGuild();
        TellOfSelf();
        OnCreateGuildEvent.Tell?.Invoke(Code.GUILD_CREATE_SUCCESS);
    }, code => OnCreateGuildEvent.Tell?.Invoke(code));

    /// <summary>Joins a guild that takes everybody, or applies to one that wants to be asked.</summary>
    public void ReqJoinGuild(int guildId, int power, string message)
    {
        var request = new GuildJoinGuildReq { GuildID = guildId, TotalPower = power, ApplyMessage = message };
        Net.Send(request, Hear, Hear);

        void Hear(GuildJoinGuildRes answer)
        {
            var code = (Code)answer.Code;
            switch (code)
            {
                case Code.GUILD_JOIN_APPLY_SUCCESS:
                    ApplyGuildListCache = answer.ApplyGuildInfoList;
                    break;
                case Code.GUILD_JOIN_FREE_ADD_SUCCESS:
                    TakeOver(answer.GuildInfo, answer.MemberInfo);
                    SendSocketSetGuildIdReq(GuildId, true);
                    TellOfSelf();
                    break;
                default:
                    HandleErrorCode(nameof(ReqJoinGuild), code);
                    break;
            }
            OnJoinGuildEvent.Tell?.Invoke(code);
        }
    }

    /// <summary>Whoever hears of the guild finds its members.</summary>
    private void TakeOver(NetGuildInfo? guild, List<NetMemberInfo> members) => (MemberInfoListCache, GuildInfoCache) = (members, guild);

    public void ReqCancelJoinGuild(int guildId) => Ask(new GuildCancelJoinGuildReq { GuildID = guildId }, Code.GUILD_REFUSE_JOIN_APPLY_SUCCESS, answer =>
    {
        ApplyGuildListCache = answer.ApplyGuildInfoList;
        OnCancelJoinGuildEvent.Tell?.Invoke(Code.GUILD_REFUSE_JOIN_APPLY_SUCCESS);
    }, code => OnCancelJoinGuildEvent.Tell?.Invoke(code));

    public void ReqLeaveGuild()
    {
        Net.Send(new GuildLeaveGuildReq(), Hear, Hear);

        void Hear(GuildLeaveGuildRes answer)
        {
            var code = (Code)answer.Code;
            if (code is Code.GUILD_LEAVE_SUCCESS or Code.GUILD_LEAVE_NO_MEMBER_REMOVE_SUCCESS or Code.GUILD_LEAVE_CHANGE_LEADER_SUCCESS)
            {
                TellOfMember(Self, GUILD_ID_UNDEFINED, GUILD_PRIVILEGE_UNDEFINED);
                SendSocketSetGuildPlayerIdReq(GuildId, Self, false);
                if (code == Code.GUILD_LEAVE_CHANGE_LEADER_SUCCESS) TellOfNewLeader(answer.NewLeaderID);
                Leave();
            }
            else HandleErrorCode(nameof(ReqLeaveGuild), code);
            OnLeaveGuildEvent.Tell?.Invoke(code);
        }
    }

    private void TellOfNewLeader(string id)
    {
        if (id.Length == 0)
        {
            Log.Error("New LeaderID is null!!!!");
            return;
        }
        TellOfMember(id, GuildId, (int)GuildPrivilege.GuildLeader);
        SendSocketMemberPrivilegeChangedEvent((id, (int)GuildPrivilege.GuildLeader));
    }

    public void ReqRemoveGuild() => Ask(new GuildRemoveGuildReq(), Code.GUILD_REMOVE_SUCCESS, answer =>
    {
        SendSocketGuildEvent(new GuildEventGuildRemoved());
        foreach (string id in answer.PlayerIDList) TellOfMember(id, GUILD_ID_UNDEFINED, GUILD_PRIVILEGE_UNDEFINED);
        foreach (string id in answer.PlayerIDList) SendSocketSetGuildPlayerIdReq(GuildId, id, false);
        Leave();
        OnRemoveGuildEvent.Tell?.Invoke(Code.GUILD_REMOVE_SUCCESS);
    }, code => OnRemoveGuildEvent.Tell?.Invoke(code));

    private void Leave(bool isPushed = false)
    {
        ClearCacheData();
        KeepGuild(GUILD_ID_UNDEFINED);
        Hint(isPushed);
        SendSocketSetGuildIdReq(GUILD_ID_UNDEFINED, true);
    }

    // Guilds that the player has applied to, that have invited the player, or that a search has found.

    public void ReqGetApplyGuildList() => Ask(new GuildGetApplyGuildListReq(), Code.GUILD_GET_JOIN_APPLY_LIST_BY_PLAYER_SUCCESS, answer =>
    {
        ApplyGuildListCache = answer.ApplyGuildInfoList;
        MeetLeaders(answer.ApplyGuildInfoList, () => OnGetApplyGuildListEvent.Tell?.Invoke(Code.GUILD_GET_JOIN_APPLY_LIST_BY_PLAYER_SUCCESS));
    });

    public void ReqGetInviteGuildList() => Ask(new GuildGetInviteGuildListReq(), Code.GUILD_GET_INVITE_LIST_BY_PLAYER_SUCCESS, answer =>
    {
        InvitationsChanged(answer.InviteGuildInfoList, () => OnGetInviteGuildListEvent.Tell?.Invoke(Code.GUILD_GET_INVITE_LIST_BY_PLAYER_SUCCESS));
    });

    private void InvitationsChanged(List<NetGuildJoinMessageInfo> guilds, Action met)
    {
        InviteGuildListCache = guilds;
        Hint();
        MeetLeaders(guilds, met);
    }

    private void MeetLeaders(List<NetGuildJoinMessageInfo> guilds, Action met) => RefreshBusyStatusAndSearchHUD([.. guilds.Select(g => g.GuildInfo.LeaderPlayerID)], met);

    public void ReqAgreeGuildInvite(int guildId)
    {
        Net.Send(new GuildAgreeGuildInviteReq { GuildID = guildId }, Hear, Hear);

        void Hear(GuildAgreeGuildInviteRes answer)
        {
            var code = (Code)answer.Code;
            switch (code)
            {
                // The guild has thought better of it.
                case Code.GUILD_INVITE_NOT_FOUND_DATA:
                    InvitationsChanged(answer.InviteGuildInfoList, () => OnAgreeGuildInviteEvent.Tell?.Invoke(code));
                    return;
                case Code.GUILD_AGREE_INVITE_SUCCESS:
                    TakeOver(answer.GuildInfo, answer.MemberInfo);
                    (ApplyPlayerListCache, InvitePlayerListCache) = (answer.ApplyInfoList, answer.InviteInfoList);
                    Hint();
                    SendSocketSetGuildIdReq(GuildId, true);
                    TellOfSelf();
                    break;
                default:
                    HandleErrorCode(nameof(ReqAgreeGuildInvite), code);
                    break;
            }
            OnAgreeGuildInviteEvent.Tell?.Invoke(code);
        }
    }

    public void ReqRefuseGuildInvite(int guildId)
    {
        Net.Send(new GuildRefuseGuildInviteReq { GuildID = guildId }, Hear, Hear);

        void Hear(GuildRefuseGuildInviteRes answer)
        {
            var code = (Code)answer.Code;
            if (code is Code.GUILD_INVITE_NOT_FOUND_DATA or Code.GUILD_REFUSE_INVITE_SUCCESS)
            {
                InvitationsChanged(answer.InviteGuildInfoList, () => OnRefuseGuildInviteEvent.Tell?.Invoke(code));
                return;
            }
            HandleErrorCode(nameof(ReqRefuseGuildInvite), code);
            OnRefuseGuildInviteEvent.Tell?.Invoke(code);
        }
    }

    /// <summary>Fetches the next page of a search, from <paramref name="offset"/> on.</summary>
    public void ReqSearchGuild(string text, int offset, int power) =>
        Ask(new GuildSearchGuildReq { SearchName = text, Offset = offset, TotalPower = power }, Code.GUILD_SEARCH_SUCCESS, answer =>
    {
        SearchGuildListCount = answer.TotalCount;
        SearchGuildListCache.AddRange(answer.GuildInfoList);
        RefreshBusyStatusAndSearchHUD([.. answer.GuildInfoList.Select(g => g.LeaderPlayerID)], () => OnSearchGuildEvent.Tell?.Invoke(Code.GUILD_SEARCH_SUCCESS));
    });

    // Players who have applied, and those whom the guild has invited.

    public void ReqGetApplyPlayerList() => Ask(new GuildGetApplyPlayerListReq(), Code.GUILD_GET_JOIN_APPLY_LIST_SUCCESS, answer =>
    {
        ApplyPlayerListCache = answer.ApplyInfoList;
        Hint();
        Meet(answer.ApplyInfoList, () => OnGetApplyPlayerListEvent.Tell?.Invoke(Code.GUILD_GET_JOIN_APPLY_LIST_SUCCESS));
    }, code => OnGetApplyPlayerListEvent.Tell?.Invoke(code));

    public void ReqGetInvitePlayerList() => Ask(new GuildGetInvitePlayerListReq(), Code.GUILD_GET_INVITE_LIST_SUCCESS, answer =>
    {
        InvitePlayerListCache = answer.InviteInfoList;
        Meet(answer.InviteInfoList, () => OnGetInvitePlayerListEvent.Tell?.Invoke(Code.GUILD_GET_INVITE_LIST_SUCCESS));
    }, code => OnGetInvitePlayerListEvent.Tell?.Invoke(code));

    private void Meet(List<NetPlayerJoinMessageInfo> players, Action met) => RefreshBusyStatusAndSearchHUD([.. players.Select(p => p.PlayerID)], met);

    /// <summary>Takes in everybody who has applied.</summary>
    public void ReqAgreePlayerApply() => ForAllApplicants(ReqAgreePlayerApply);
    public void ReqAgreePlayerApply(string playerId) => ReqAgreePlayerApply([playerId]);

    public void ReqAgreePlayerApply(List<string> playerIds) => Ask(new GuildAgreePlayerJoinReq { PlayerIDList = playerIds }, Code.GUILD_AGREE_JOIN_APPLY_SUCCESS, answer =>
    {
        (MemberInfoListCache, ApplyPlayerListCache) = (answer.MemberInfo, answer.ApplyInfoList);
        Hint();
        foreach (NetMemberInfo member in _members.Where(m => answer.PlayerIDList.Contains(m.MemberId))) TellOfMember(member.MemberId, GuildId, member.Privilege);
        foreach (string id in answer.PlayerIDList) SendSocketSetGuildPlayerIdReq(GuildId, id, true);
        foreach (string id in answer.PlayerIDList) SendSocketGuildEvent(new GuildEventMemberJoined { GuildId = GuildId }, id);
        MeetMembers(() => OnAgreePlayerApplyEvent.Tell?.Invoke(Code.GUILD_AGREE_JOIN_APPLY_SUCCESS));
    }, code => OnAgreePlayerApplyEvent.Tell?.Invoke(code));

    /// <summary>Sends everybody away who has applied.</summary>
    public void ReqRefusePlayerApply() => ForAllApplicants(ReqRefusePlayerApply);
    public void ReqRefusePlayerApply(string playerId) => ReqRefusePlayerApply([playerId]);

    public void ReqRefusePlayerApply(List<string> playerIds) => Ask(new GuildRefusePlayerJoinReq { PlayerIDList = playerIds }, Code.GUILD_REFUSE_JOIN_APPLY_SUCCESS, answer =>
    {
        ApplyPlayerListCache = answer.ApplyInfoList;
        Hint();
        OnRefusePlayerApplyEvent.Tell?.Invoke(Code.GUILD_REFUSE_JOIN_APPLY_SUCCESS);
    }, code => OnRefusePlayerApplyEvent.Tell?.Invoke(code));

    private void ForAllApplicants(Action<List<string>> answer)
    {
        if (HasApplyPlayer) answer([.. ApplyPlayerListCache.Select(a => a.PlayerID)]);
    }

    public void ReqInvitePlayer(string playerId, string message) =>
        Ask(new GuildInvitePlayerReq { PlayerID = playerId, InviteMessage = message }, Code.GUILD_INVITE_SUCCESS, answer =>
    {
        InvitePlayerListCache = answer.InviteInfoList;
        OnInvitePlayerEvent.Tell?.Invoke(Code.GUILD_INVITE_SUCCESS);
    }, code => OnInvitePlayerEvent.Tell?.Invoke(code));

    /// <summary>Takes all invitations back.</summary>
    public void ReqCancelInvitePlayer() => ReqCancelInvitePlayer([.. InvitePlayerListCache.Select(p => p.PlayerID)]);
    public void ReqCancelInvitePlayer(string playerId) => ReqCancelInvitePlayer([playerId]);

    public void ReqCancelInvitePlayer(List<string> playerIds) => Ask(new GuildCancelInvitePlayerReq { PlayerIDList = playerIds }, Code.GUILD_REFUSE_INVITE_SUCCESS, answer =>
    {
        InvitePlayerListCache = answer.InviteInfoList;
        OnCancelInvitePlayerEvent.Tell?.Invoke(Code.GUILD_REFUSE_INVITE_SUCCESS);
    }, code => OnCancelInvitePlayerEvent.Tell?.Invoke(code));

    // The members' posts.

    public void ReqChangeMemberPrivilege(string playerId, int privilege)
    {
        Net.Send(new GuildChangePrivilegeReq { PlayerID = playerId, Privilege = privilege }, Hear, Hear);

        void Hear(GuildChangePrivilegeRes answer)
        {
            var code = (Code)answer.Code;
            switch (code)
            {
                case Code.GUILD_CHANGE_PRIVILEGE_SUCCESS:
                    ReplaceMemberInfo(answer.ChangedMemberInfo);
                    GuildInfoCache = answer.GuildInfo;
                    foreach (NetMemberInfo member in answer.ChangedMemberInfo) TellOfMember(member.MemberId, GuildId, member.Privilege);
                    SendSocketMemberPrivilegeChangedEvent([.. answer.ChangedMemberInfo.Select(m => (m.MemberId, m.Privilege))]);
                    break;
                // The screens have their own words for these.
                case Code.GUILD_CHANGE_PRIVILEGE_FAIL or Code.GUILD_PRIVILEGE_TYPE_FAIL: break;
                default:
                    HandleErrorCode(nameof(ReqChangeMemberPrivilege), code);
                    return;
            }
            OnChangeMemberPrivilegeEvent.Tell?.Invoke(code);
        }
    }

    public void ReqKickMember(string playerId) => Ask(new GuildKickMemberReq { PlayerID = playerId }, Code.GUILD_KICK_MEMBER_SUCCESS, answer =>
    {
        MemberInfoListCache = answer.MemberInfo;
        TellOfMember(answer.PlayerID, GUILD_ID_UNDEFINED, GUILD_PRIVILEGE_UNDEFINED);
        SendSocketSetGuildPlayerIdReq(GuildId, answer.PlayerID, false);
        OnKickMemberEvent.Tell?.Invoke(Code.GUILD_KICK_MEMBER_SUCCESS, answer.PlayerID);
        SendSocketGuildEvent(new GuildEventMemberKicked { MemberId = answer.PlayerID });
    }, code => OnKickMemberEvent.Tell?.Invoke(code, playerId));

    /// <summary>Has the server look whether the leader has been away for too long.</summary>
    public void ReqCheckReplaceLeader()
    {
        // Whatever else the answer is, nobody needs to hear of it.
        Net.Send(new GuildCheckReplaceLeaderReq(), answer =>
        {
            if (answer.Code != (int)Code.GUILD_CHECK_REPLACE_LEADER_SUCCESS || answer is { OldLeaderID: "" } or { NewLeaderID: "" } || answer.OldLeaderID == answer.NewLeaderID) return;
            TellOfMember(answer.OldLeaderID, GuildId, (int)GuildPrivilege.GuildMember);
            TellOfMember(answer.NewLeaderID, GuildId, (int)GuildPrivilege.GuildLeader);
            SendSocketMemberPrivilegeChangedEvent((answer.OldLeaderID, (int)GuildPrivilege.GuildMember), (answer.NewLeaderID, (int)GuildPrivilege.GuildLeader));
            // News don't go back to whoever sends them.
            TakeNewPosts(answer.NewLeaderID == Self);
        }, refused: _ => { });
    }

    // What the guild says of itself, and how it rises.

    /// <param name="color">The badge's hue, from 0 to 1.</param>
    public void ReqEditBadge(int badge, float color) => Change(new GuildEditBadgeReq { Badge = badge, BadgeColor = Degrees(color) }, Code.GUILD_EDIT_BADGE_SUCCESS,
        answer => answer.GuildInfo, (code, guild) => OnEditBadgeEvent.Tell?.Invoke(code, guild), Announce);

    private static int Degrees(float hue) => (int)MathF.Round(hue * 360);

    public void ReqChangeGuildName(string name) => Change(new GuildChangeNameReq { GuildName = name }, Code.GUILD_CHANGE_NAME_SUCCESS,
        answer => answer.GuildInfo, (code, guild) => OnChangeGuildNameEvent.Tell?.Invoke(code, guild), Announce);

    public void ReqRankupGuild() => Change(new GuildRankUpReq(), Code.GUILD_RANK_UP_SUCCESS, answer => answer.GuildInfo, (_, _) => { }, Announce);

    private void Announce()
    {
        PublishGuild();
        TellOfFunds();
    }

    /// <summary>Whoever stands in the guild's square sees what it has now.</summary>
    internal void TellOfFunds()
    {
        if (GuildInfoCache is not { } g) return;
        SendSocketGuildEvent(new GuildEventGuildRankup { GuildRank = g.Rank, Score = g.Score, Money = g.Money, ZuquakMoney = g.ZuquakMoney });
        // A neighbour who leads may have lit a fire with it.
        PowerTowerSystem.Instance.ReqGetPowerPillarInfo();
    }

    public void ReqChangeGuildPowerDemand(int power) => Change(new GuildChangePowerDemandReq { PowerDemand = power }, Code.GUILD_CHANGE_POWER_DEMAND_SUCCESS,
        answer => answer.GuildInfo, (code, guild) => OnChangeGuildPowerDemandEvent.Tell?.Invoke(code, guild));

    public void ReqChangeGuildApplyType(int type) => Change(new GuildChangeApplyTypeReq { ApplyType = type }, Code.GUILD_CHANGE_APPLY_TYPE_SUCCESS,
        answer => answer.GuildInfo, (code, guild) => OnChangeGuildApplyTypeEvent.Tell?.Invoke(code, guild));

    public void ReqChangeGuildHeaderPower(int power) => Change(new GuildChangeHeaderPowerReq { HeaderPower = power }, Code.GUILD_CHANGE_HEADER_POWER_SUCCESS,
        answer => answer.GuildInfo, (code, guild) => OnChangeGuildHeaderPowerEvent.Tell?.Invoke(code, guild),
        () => SendSocketGuildEvent(new GuildEventHeaderPowerChanged { NewHeaderPower = GuildInfoCache?.HeaderPower ?? 0 }));

    public void ReqChangeGuildAnnouncement(string text) => Change(new GuildChangeBoardReq { Board = text }, Code.GUILD_CHANGE_BOARD_SUCCESS,
        answer => answer.GuildInfo, (code, guild) => OnChangeGuildAnnouncementEvent.Tell?.Invoke(code, guild), Announce);

    public void ReqChangeGuildIntroduction(string text) => Change(new GuildChangeIntroductionReq { Introduction = text }, Code.GUILD_CHANGE_INTRODUCTION_SUCCESS,
        answer => answer.GuildInfo, (code, guild) => OnChangeGuildIntroductionEvent.Tell?.Invoke(code, guild));

    public void ReqGetGuildLog() => Ask(new GuildGetLogReq(), Code.GUILD_GET_LOG_SUCCESS, answer =>
    {
        LogListCache = [.. answer.GuildLog.OrderByDescending(line => line.LogTime).ThenByDescending(line => line.LogType)];
        SearchHUD([.. LogListCache.Select(line => line.PlayerID).Distinct()], () => OnGetGuildLogEvent.Tell?.Invoke(Code.GUILD_GET_LOG_SUCCESS, answer.GuildLog));
    }, code => OnGetGuildLogEvent.Tell?.Invoke(code, null));

    // Gifts to the guild, and the donation box.

    public void ReqDonate(int amount) => Change(new GuildDonateReq { MoneyCount = amount }, Code.GUILD_DONATE_SUCCESS,
        answer => answer.GuildInfo, (code, guild) => OnDonateEvent.Tell?.Invoke(code, guild), TellOfFunds);

    public void ReqZuquakDonate(int amount) => Change(new GuildZuquakDonateReq { MoneyCount = amount }, Code.GUILD_ZUQUAK_DONATE_SUCCESS,
        answer => answer.GuildInfo, (code, guild) => OnZuquakDonateEvent.Tell?.Invoke(code, guild), TellOfFunds);

    public void ReqGetZuquakBoxGachaRecord() => Ask(new GuildRetrieveZuquakBoxGachaRecordReq(), Code.GUILD_GET_ZUQUAK_BOX_GACHA_RECORD_SUCCESS,
        answer => SearchHUD(answer.MVPPlayerID.Length > 0 ? [answer.MVPPlayerID] : [], () => OnGetZuquakBoxGachaRecordEvent.Tell?.Invoke(
            Code.GUILD_GET_ZUQUAK_BOX_GACHA_RECORD_SUCCESS, answer.GuildRankRecord, answer.ZuquakMoneyRecord, answer.ZuquakBoxGachaRecordList, answer.MVPPlayerID)),
        code => OnGetZuquakBoxGachaRecordEvent.Tell?.Invoke(code, 0, 0, null, ""));

    public void ReqReceiveZuquakReward() => Ask(new GuildReceiveZuquakRewardReq(), Code.GUILD_RECEIVE_ZUQUAK_REWARD_SUCCESS, answer =>
    {
        HasZuquakReward = false;
        Hint();
        OnGetZuquakRewardEvent.Tell?.Invoke(Code.GUILD_RECEIVE_ZUQUAK_REWARD_SUCCESS, answer.RewardEntities?.RewardList);
    }, code => OnGetZuquakRewardEvent.Tell?.Invoke(code, null));

    // Which rise of the guild the player has seen.

    public void ReqGetGuildRankRead() => Net.Send(new GuildGetReadGuildRankReq(), answer => GuildRankRead = answer.ReadGuildRank, refused: _ => { });

    public void ReqSetGuildRankRead()
    {
        if (GuildInfoCache is { Rank: var rank } && GuildRankRead < rank)
            Net.Send(new GuildSetReadGuildRankReq { ReadGuildRank = rank }, answer => GuildRankRead = answer.ReadGuildRank, refused: _ => { });
    }

    /// <summary>Says why the server refused something. What screens explain themselves, or what shows in the next list, needs no words.</summary>
    public static void HandleErrorCode(string operation, Code code)
    {
        string? key = code switch
        {
            Code.GUILD_ALREADY_ONE => "GUILD_SETUP_WARN3",
            Code.GUILD_NAME_HAS_BEEN_USED => "GUILD_NAME_REPEAT",
            Code.GUILD_NOT_FOUND_DATA => "GUILD_HALL_WARN3",
            Code.GUILD_NOT_ENOUGHT_POWER => "GUILD_POWER_LACK",
            Code.GUILD_MEMBER_NOT_HIRING => "GUILD_TAKES_NOBODY",
            Code.GUILD_INVITE_MAX => "GUILD_INVITEMAX",
            Code.GUILD_CHECK_HEADER_POWER_FAIL => "GUILD_PERMISSION_REVOKED",
            Code.GUILD_INVITED_FAIL => "GUILD_HALL_INVITEING",
            Code.GUILD_DATA_LOCKED => "SYSTEM_BUSY",
            Code.GUILD_LEVEL_UP_MATERIAL_ERROR => "GUILD_MONEY_LACK",
            Code.GUILD_NOT_ENOUGHT_MATERIAL => "GUILD_MONEY_LACK",
            Code.GUILD_PILLAR_OPEN_ORE_LEVEL_ERROR or Code.GUILD_ORE_LEVEL_UP_ORE_LEVEL_ERROR => "GUILD_ORE_LISTRENEW",
            // Somebody else has built at the same moment.
            Code.GUILD_GET_POWER_TOWER_TABLE_ERROR => "GUILD_POWERTOWER_FULLLEVEL",
            Code.GUILD_PILLAR_USED_ERROR => "GUILD_POWERPILLAR_TURNON",
            Code.GUILD_ORE_OPENING_ERROR => "GUILD_ORE_TURNON",
            Code.GUILD_PILLAR_NOT_USED_ERROR or Code.GUILD_ORE_NOT_OPENING_ERROR => "GUILD_POWERPILLAR_TURNOFF",
            Code.WANTED_CHARACTER_USED_FAIL => "GUILD_WANTED_WARN_6",
            Code.WANTED_HELP_CHARACTER_USED_FAIL => "GUILD_WANTED_WARN_7",
            Code.WANTED_START_HELP_COUNT_NOT_ENOUGH_FAIL => "GUILD_WANTED_WARN_4",
            >= Code.WANTED_GO_CONDITION_1_FAIL and <= Code.WANTED_GO_CONDITION_4_FAIL => "GUILD_WANTED_INCOMPATIBLE",
            Code.GUILD_KICK_PRIVILEGE_FAIL or Code.GUILD_NOT_LEADER => "GUILD_PERMISSION_REVOKED",
            Code.GUILD_APPLIED_FAIL => "GUILD_SCAN_CHECK",
            Code.WANTED_RECEIVED_FAIL or Code.WANTED_STARTED_FAIL or Code.WANTED_FINISH_TIME_ERROR or Code.WANTED_NOT_STARTED_YET_FAIL or Code.WANTED_HELP_CHARACTER_STAR_COUNT_FAIL => "GUILD_WANTED_RENEW",
            Code.WANTED_START_STAR_NOT_ENOUGH_FAIL => "GUILD_WANTED_INCOMPATIBLE",
            Code.GUILD_HALLINVITE_MAX_ERROR => "GUILD_HALL_INVITEOVER",
            Code.GUILD_CRUSADE_RUNNING_FAIL => operation switch { nameof(ReqKickMember) => "GUILD_WARN_OUSTER", nameof(ReqRemoveGuild) => "GUILD_WARN_DISBAND", _ => "GUILD_WARN_LEAVE" },
            _ => null,
        };
        if (key is not null)
        {
            CommonUIHelper.ShowCommonTipUI(key);
            return;
        }
        if (code is Code.GUILD_MEMBER_MAX or Code.GUILD_MEMBER_NOT_FOUND_DATA or Code.GUILD_APPLY_NOT_FOUND_DATA or Code.GUILD_LEAVE_COOLING_FAIL) return;
        Log.Error($"[{operation}] Unhandled Error Code : {code}");
        if (code is >= Code.GUILD_INFO_MEMBER_INFO_FAIL and <= Code.GUILD_NAME_FORBIDDEN or >= Code.GUILD_PLAYER_INFO_NOT_FOUND and <= Code.GUILD_KICK_PRIVILEGE_FAIL or
            >= Code.GUILD_INPUT_TEXT_OVER_MAX and <= Code.GUILD_INPUT_HEADER_POWER_ERROR or >= Code.GUILD_GET_GUILD_MAIN_ERROR and <= Code.GUILD_ORE_LEVEL_UP_ERROR or
            >= Code.GUILD_PILLAR_USED_ERROR and <= Code.GUILD_PRIVILEGE_TYPE_FAIL)
            CommonUIHelper.ShowCommonTipUI($"ERROR : {(int)code}", false);
    }

    /// <summary>Lays the guild's house over the home screen.</summary>
    public void OpenGuildLobbyScene(Callback? callback) => GuildUIHelper.OpenLoadingUI(() =>
    {
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_CANVAS, false);
        VarnoSceneManager.Instance.AdditiveScene(VarnoSceneManager.SCENE_NAME_GUILD_MAIN, () => GuildUIHelper.CloseLoadingUI(callback, LoadingFade), Scenery);
    }, LoadingFade);

    /// <summary>Goes to the guild's house and straight on into one of its rooms. Lessons about the square wait until the player comes out.</summary>
    public void GoInto(Action<GuildMainSceneController> enter) => GuildUIHelper.LockState(() => OpenGuildLobbyScene(() =>
    {
        if (MainSceneController is { } square) enter(square);
        else GuildUIHelper.UnlockState();
    }));

    /// <param name="left">Runs in the dark, as soon as the house is gone.</param>
    public void CloseGuildLobbyScene(Callback? callback, Callback? left = null) => GuildUIHelper.OpenLoadingUI(() =>
    {
        GameServerService service = GameServerService.Instance;
        // A new day's presents would open with the home scene, and close again with all other pages.
        bool isNewDay = left is not null && service.DayChange;
        service.DayChange &= !isNewDay;
        VarnoSceneManager.Instance.UnloadScene(VarnoSceneManager.SCENE_NAME_GUILD_MAIN, () =>
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_CANVAS, true);
            service.DayChange |= isNewDay;
            left.CheckTargetToInvoke();
            GuildUIHelper.CloseLoadingUI(callback, LoadingFade);
        });
    }, LoadingFade);

    /// <summary>Tells the player that a guild has said yes, and goes to its house.</summary>
    public void ConfirmChangeScene() => UI.Open(CommonUI.Urgent, box => box.SetupConfirmByKey("COMMON_TIP", "GUILD_JOINED", "COMMON_OK", () =>
    {
        ReqGetGuildInfo(false, () =>
        {
            // Whatever was open on the way to a guild is done with. A new day begins with its presents, and the house is a press away.
            if (HasGuild && GameServerService.Instance.DayChange) UIManager.Instance.BackToHometop(true, true);
            else if (HasGuild) GuildUIHelper.OpenLoadingUI(() => UIManager.Instance.BackToHometop(true, true, () => OpenGuildLobbyScene(null)), LoadingFade);
        });
        OnConfirmChangeSceneEvent.Tell?.Invoke();
    }));
}
