namespace Varno.LocalServer.Guilds;

/// <summary>Founds guilds and looks after them. Every right is judged here, by the guild's own record of its members.</summary>
internal sealed class GuildRules : AnswerRules
{
    private const int PageLength = 20, LongestName = 18, LongestText = 200, MostLines = 3, HourLength = 3600, Day = 24 * HourLength, LeaderAway = 7 * Day;

    // Who asks, and what they may do.

    public static Guild Mine(Call call) => call.Guilds.Of(call.Player.Id) ?? throw new GuildRefusal(Code.GUILD_NOT_FOUND_DATA);

    private static Guild Led(Call call)
    {
        Guild guild = Mine(call);
        return guild.Leader.MemberId == call.Player.Id ? guild : throw new GuildRefusal(Code.GUILD_NOT_LEADER);
    }

    /// <summary>The player's guild, if its leader lets the player do this there.</summary>
    public static Guild With(GuildHeaderPower power, Call call)
    {
        Guild guild = Mine(call);
        var post = (GuildPrivilege)guild.Find(call.Player.Id)!.Privilege;
        bool may = post == GuildPrivilege.GuildLeader || post < GuildPrivilege.GuildMember && ((GuildHeaderPower)guild.Info.HeaderPower).HasFlag(power);
        return may ? guild : throw new GuildRefusal(Code.GUILD_CHECK_HEADER_POWER_FAIL);
    }

    private static void CheckRoom(Call call, Guild guild, int newcomers = 1)
    {
        if (guild.Members.Count + newcomers > Limit(call, guild)) throw new GuildRefusal(Code.GUILD_MEMBER_MAX);
    }

    private static int Limit(Call call, Guild guild) => call.Tables.Of<GUILD_MAIN>().GetValueOrDefault(guild.Info.Rank)?.n_GUILD_NUMBER ?? 0;

    /// <summary>Whoever has left a guild waits before the next one.</summary>
    private static void CheckWait(Call call, PlayerState player)
    {
        if (call.Now < player.LeftGuild + call.Tables["GUILD_INVITE_TIME"] * HourLength) throw new GuildRefusal(Code.GUILD_LEAVE_COOLING_FAIL);
    }

    /// <summary>Another player's state; none for a neighbour.</summary>
    private static PlayerState? Other(Call call, string id) => call.Store.Find(id);

    private static void CheckFree(Call call, string player)
    {
        if (call.Guilds.Of(player) is not null) throw new GuildRefusal(Code.GUILD_ALREADY_ONE);
    }

    // What players see.

    /// <summary>What anybody may see of a guild, in the player's language if its founders are neighbours.</summary>
    public static NetGuildInfo Show(Guild guild, Call call)
    {
        NetGuildInfo i = guild.Info;
        return new()
        {
            GuildID = i.GuildID, GuildName = Read(call, i.GuildName), Introduction = Read(call, i.Introduction), Board = Read(call, i.Board), LeaderPlayerID = guild.Leader.MemberId,
            Badge = i.Badge, BadgeColor = i.BadgeColor, ApplyType = i.ApplyType, PowerDemand = i.PowerDemand, Rank = i.Rank, Score = i.Score, Money = i.Money,
            HeaderPower = i.HeaderPower, PowerTower = i.PowerTower, MemberCount = guild.Members.Count, ZuquakMoney = i.ZuquakMoney,
        };
    }

    /// <summary>The members, with what each has done in this week's siege.</summary>
    private static List<NetMemberInfo> Members(Guild guild, Call call)
    {
        Dictionary<string, long> scores = Siege.Now(call)?.ScoresOf(guild) ?? [];
        return [.. guild.Members.Select(m => new NetMemberInfo { MemberId = m.MemberId, Privilege = m.Privilege, ZuquakMoney = m.ZuquakMoney, Score = scores.GetValueOrDefault(m.MemberId) })];
    }

    private static string Read(Call call, string text) => call.Community.Translate(call.Player.Id, text);

    private static List<NetPlayerJoinMessageInfo> Show(List<GuildLetter> letters, Call call) =>
        [.. letters.Select(letter => new NetPlayerJoinMessageInfo { PlayerID = letter.Player, Message = Read(call, letter.Message) })];

    /// <summary>The guilds that have something from the player, or for the player.</summary>
    private static List<NetGuildJoinMessageInfo> Letters(Call call, Func<Guild, List<GuildLetter>> of) =>
    [
        .. from guild in call.Guilds.All
           let letter = of(guild).Find(l => l.Player == call.Player.Id)
           where letter is not null
           select new NetGuildJoinMessageInfo { GuildInfo = Show(guild, call), Message = Read(call, letter.Message) },
    ];

    private static List<NetGuildJoinMessageInfo> Applied(Call call) => Letters(call, g => g.Applications);
    private static List<NetGuildJoinMessageInfo> Invited(Call call) => Letters(call, g => g.Invitations);

    public GuildCheckGuildStateRes Answer(GuildCheckGuildStateReq _, Call call)
    {
        Guild? guild = call.Guilds.Of(call.Player.Id);
        WorksBox.SendLeftBehind(call);
        if (guild is null && call.Player.Info is not null && call.Level >= call.Tables["OPENRANK_GUILD"]) Welcome(call);
        return new() { Code = (int)Code.GUILD_CHECK_GUILD_STATE_SUCCESS, GuildId = guild?.Id ?? 0, HasInviteGuild = (sbyte)(guild is null && Invited(call).Count > 0 ? 1 : 0),
            HasZuquakReward = (sbyte)(WorksBox.HasPrize(guild, call.Player.Id) ? 1 : 0) };
    }

    /// <summary>The guild that takes everybody writes to whoever is new in town, once.</summary>
    private static void Welcome(Call call)
    {
        Guild? open = call.Guilds.All.Find(g => g.Info.GuildName.StartsWith(GuildLife.TextPrefix, StringComparison.Ordinal) && g.Info.ApplyType == (int)GuildApplyType.Free);
        if (open is null || !open.Met.Add(call.Player.Id)) return;
        open.Invitations.Add(new() { Player = call.Player.Id, Message = GuildLife.TextPrefix + "INVITES", Time = (int)call.Now });
    }

    public GuildGetGuildInfoRes Answer(GuildGetGuildInfoReq _, Call call)
    {
        if (call.Guilds.Of(call.Player.Id) is not { } guild) return new() { Code = (int)Code.GUILD_GET_INFO_SUCCESS };
        return new()
        {
            Code = (int)Code.GUILD_GET_INFO_SUCCESS, GuildInfo = Show(guild, call), MemberInfo = Members(guild, call), InviteInfoList = Show(guild.Invitations, call),
            ApplyInfoList = Show(guild.Applications, call),
        };
    }

    public GuildGetGuildMemberListRes Answer(GuildGetGuildMemberListReq _, Call call) => new() { Code = (int)Code.GUILD_GET_GUILD_MEMBER_LIST_SUCCESS, MemberInfo = Members(Mine(call), call) };

    /// <summary>Those that the player is strong enough for come first.</summary>
    public GuildSearchGuildRes Answer(GuildSearchGuildReq r, Call call)
    {
        (string wanted, int power) = (r.SearchName.Trim(), new Strength(call).Power);
        NetGuildInfo[] found = [.. call.Guilds.All.Select(g => Show(g, call)).Where(g => g.GuildName.Contains(wanted, StringComparison.CurrentCultureIgnoreCase))
            .OrderBy(g => g.PowerDemand > power).ThenBy(g => g.ApplyType).ThenByDescending(g => g.Score)];
        return new() { Code = (int)Code.GUILD_SEARCH_SUCCESS, GuildInfoList = [.. found.Skip(Math.Max(0, r.Offset)).Take(PageLength)], TotalCount = found.Length };
    }

    // Founding, joining, leaving.

    /// <summary>While its siege is on, a guild stays as it is: nobody leaves, and nobody is sent away.</summary>
    private static void CheckPeace(Call call)
    {
        if (!IsAtPeace(call)) throw new GuildRefusal(Code.GUILD_CRUSADE_RUNNING_FAIL);
    }

    public static bool IsAtPeace(Call call) => EventSpan.Now(EventType.EVENT_CRUSADE, call)?.IsOn(call.Now) != true;

    public GuildCreateGuildRes Answer(GuildCreateGuildReq r, Call call)
    {
        if (call.Level < call.Tables["GUILD_FOUND_LEVEL"]) throw new GuildRefusal(Code.GUILD_NOT_ENOUGHT_POWER);
        CheckFree(call, call.Player.Id);
        CheckWait(call, call.Player);
        var info = new NetGuildInfo
        {
            GuildName = Name(call, r.GuildName, null), Introduction = Text(r.Introduction), Board = Text(r.Board), Badge = Badge(r.Badge), BadgeColor = Hue(r.BadgeColor),
            ApplyType = Door(r.ApplyType), PowerDemand = Demand(call, r.PowerDemand), Rank = 1, PowerTower = 1,
        };
        List<NetItemInfo> paid = call.PayCrystals(call.Tables["GUILD_FOUND_GEM"], Code.GUILD_ITEM_NOT_ENOUGHT_JEWEL);
        Guild guild = call.Guilds.Found(info, call.Player.Id);
        Joined(call, guild);
        return new() { Code = (int)Code.GUILD_CREATE_SUCCESS, GuildInfo = Show(guild, call), MemberInfo = Members(guild, call), ItemList = paid };
    }

    /// <summary>A member has no other letters under way.</summary>
    private static void Joined(Call call, Guild guild)
    {
        call.Player.GuildRankRead = guild.Info.Rank;
        call.Guilds.All.ForEach(g => g.Forget(call.Player.Id));
    }

    public GuildJoinGuildRes Answer(GuildJoinGuildReq r, Call call)
    {
        Guild guild = call.Guilds.Find(r.GuildID) ?? throw new GuildRefusal(Code.GUILD_NOT_FOUND_DATA);
        if (call.Level < call.Tables["OPENRANK_GUILD"] || new Strength(call).Power < guild.Info.PowerDemand) throw new GuildRefusal(Code.GUILD_NOT_ENOUGHT_POWER);
        if (guild.Info.ApplyType == (int)GuildApplyType.NotHiring) throw new GuildRefusal(Code.GUILD_MEMBER_NOT_HIRING);
        CheckFree(call, call.Player.Id);
        CheckWait(call, call.Player);
        CheckRoom(call, guild);
        if (guild.Info.ApplyType == (int)GuildApplyType.Free)
        {
            guild.Take(call.Player.Id, (int)call.Now);
            Joined(call, guild);
            return new() { Code = (int)Code.GUILD_JOIN_FREE_ADD_SUCCESS, GuildInfo = Show(guild, call), MemberInfo = Members(guild, call) };
        }
        if (Applied(call).Count >= call.Tables["GUILD_APPLY_MAX"]) throw new GuildRefusal(Code.GUILD_APPLIED_FAIL);
        guild.Applications.RemoveAll(a => a.Player == call.Player.Id);
        guild.Applications.Add(new() { Player = call.Player.Id, Message = Text(r.ApplyMessage), Time = (int)call.Now });
        return new() { Code = (int)Code.GUILD_JOIN_APPLY_SUCCESS, ApplyGuildInfoList = Applied(call) };
    }

    public GuildCancelJoinGuildRes Answer(GuildCancelJoinGuildReq r, Call call)
    {
        call.Guilds.Find(r.GuildID)?.Applications.RemoveAll(a => a.Player == call.Player.Id);
        return new() { Code = (int)Code.GUILD_REFUSE_JOIN_APPLY_SUCCESS, ApplyGuildInfoList = Applied(call) };
    }

    public GuildGetApplyGuildListRes Answer(GuildGetApplyGuildListReq _, Call call) =>
        new() { Code = (int)Code.GUILD_GET_JOIN_APPLY_LIST_BY_PLAYER_SUCCESS, ApplyGuildInfoList = Applied(call) };

    public GuildGetInviteGuildListRes Answer(GuildGetInviteGuildListReq _, Call call) =>
        new() { Code = (int)Code.GUILD_GET_INVITE_LIST_BY_PLAYER_SUCCESS, InviteGuildInfoList = Invited(call) };

    public GuildAgreeGuildInviteRes Answer(GuildAgreeGuildInviteReq r, Call call)
    {
        if (call.Guilds.Find(r.GuildID) is not { } guild || !guild.Invitations.Exists(i => i.Player == call.Player.Id))
            return new() { Code = (int)Code.GUILD_INVITE_NOT_FOUND_DATA, InviteGuildInfoList = Invited(call) };
        CheckFree(call, call.Player.Id);
        CheckWait(call, call.Player);
        CheckRoom(call, guild);
        guild.Take(call.Player.Id, (int)call.Now);
        Joined(call, guild);
        return new()
        {
            Code = (int)Code.GUILD_AGREE_INVITE_SUCCESS, GuildInfo = Show(guild, call), MemberInfo = Members(guild, call),
            InviteInfoList = Show(guild.Invitations, call), ApplyInfoList = Show(guild.Applications, call),
        };
    }

    public GuildRefuseGuildInviteRes Answer(GuildRefuseGuildInviteReq r, Call call)
    {
        bool was = call.Guilds.Find(r.GuildID)?.Invitations.RemoveAll(i => i.Player == call.Player.Id) > 0;
        return new() { Code = (int)(was ? Code.GUILD_REFUSE_INVITE_SUCCESS : Code.GUILD_INVITE_NOT_FOUND_DATA), InviteGuildInfoList = Invited(call) };
    }

    /// <summary>A leader who goes leaves the guild to whoever has the next post. Without anybody else there it ends.</summary>
    public GuildLeaveGuildRes Answer(GuildLeaveGuildReq _, Call call)
    {
        Guild guild = Mine(call);
        CheckPeace(call);
        string? heir = Leave(call.Guilds, guild, call.Player.Id);
        call.Player.LeftGuild = call.Now;
        return new() { Code = (int)(heir is null ? Code.GUILD_LEAVE_SUCCESS : heir.Length == 0 ? Code.GUILD_LEAVE_NO_MEMBER_REMOVE_SUCCESS : Code.GUILD_LEAVE_CHANGE_LEADER_SUCCESS), NewLeaderID = heir ?? "" };
    }

    /// <returns>Who leads the guild from now on; empty if nobody is left, null if nothing changes.</returns>
    public static string? Leave(GuildBook guilds, Guild guild, string player)
    {
        if (guild.Members.Count == 1)
        {
            guilds.End(guild);
            return "";
        }
        bool led = guild.Leader.MemberId == player;
        guild.Part(player, guilds.Now, GuildLogType.GuildLogLeave);
        return led ? Crown(guild, guild.Members.MinBy(m => m.Privilege)!, guilds.Now) : null;
    }

    private static string Crown(Guild guild, NetMemberInfo heir, int time)
    {
        guild.Appoint(heir, GuildPrivilege.GuildLeader);
        guild.Note(GuildLogType.GuildLogChangeLeader, heir.MemberId, time);
        return heir.MemberId;
    }

    public GuildRemoveGuildRes Answer(GuildRemoveGuildReq _, Call call)
    {
        Guild guild = Led(call);
        CheckPeace(call);
        call.Guilds.End(guild);
        call.Player.LeftGuild = call.Now;
        return new() { Code = (int)Code.GUILD_REMOVE_SUCCESS, PlayerIDList = [.. guild.Members.Select(m => m.MemberId)] };
    }

    // Players who would like to join, and players whom the guild would like.

    public GuildGetApplyPlayerListRes Answer(GuildGetApplyPlayerListReq _, Call call) =>
        new() { Code = (int)Code.GUILD_GET_JOIN_APPLY_LIST_SUCCESS, ApplyInfoList = Show(With(GuildHeaderPower.Apply, call).Applications, call) };

    public GuildAgreePlayerJoinRes Answer(GuildAgreePlayerJoinReq r, Call call)
    {
        Guild guild = With(GuildHeaderPower.Apply, call);
        string[] players = [.. r.PlayerIDList.Distinct()];
        if (players.Length == 0 || !Array.TrueForAll(players, id => guild.Applications.Exists(a => a.Player == id))) throw new GuildRefusal(Code.GUILD_APPLY_NOT_FOUND_DATA);
        CheckRoom(call, guild, players.Length);
        foreach (string id in players)
        {
            CheckFree(call, id);
            if (Other(call, id) is { } player) CheckWait(call, player);
        }
        foreach (string id in players)
        {
            guild.Take(id, (int)call.Now);
            call.Guilds.All.ForEach(g => g.Forget(id));
        }
        return new() { Code = (int)Code.GUILD_AGREE_JOIN_APPLY_SUCCESS, MemberInfo = Members(guild, call), ApplyInfoList = Show(guild.Applications, call), PlayerIDList = [.. players] };
    }

    public GuildRefusePlayerJoinRes Answer(GuildRefusePlayerJoinReq r, Call call)
    {
        Guild guild = With(GuildHeaderPower.Apply, call);
        if (guild.Applications.RemoveAll(a => r.PlayerIDList.Contains(a.Player)) == 0) throw new GuildRefusal(Code.GUILD_APPLY_NOT_FOUND_DATA);
        return new() { Code = (int)Code.GUILD_REFUSE_JOIN_APPLY_SUCCESS, ApplyInfoList = Show(guild.Applications, call), PlayerIDList = r.PlayerIDList };
    }

    public GuildGetInvitePlayerListRes Answer(GuildGetInvitePlayerListReq _, Call call) =>
        new() { Code = (int)Code.GUILD_GET_INVITE_LIST_SUCCESS, InviteInfoList = Show(With(GuildHeaderPower.Invite, call).Invitations, call) };

    public GuildInvitePlayerRes Answer(GuildInvitePlayerReq r, Call call)
    {
        Guild guild = With(GuildHeaderPower.Invite, call);
        if (!call.Community.Knows(r.PlayerID)) throw new GuildRefusal(Code.GUILD_PLAYER_INFO_NOT_FOUND);
        if (guild.Invitations.Exists(i => i.Player == r.PlayerID)) throw new GuildRefusal(Code.GUILD_INVITED_FAIL);
        if (guild.Invitations.Count >= call.Tables["GUILD_HALLINVITE_MAX"]) throw new GuildRefusal(Code.GUILD_HALLINVITE_MAX_ERROR);
        if (call.Guilds.All.Sum(g => g.Invitations.Count(i => i.Player == r.PlayerID)) >= call.Tables["GUILD_INVITE_MAX"]) throw new GuildRefusal(Code.GUILD_INVITE_MAX);
        CheckFree(call, r.PlayerID);
        CheckRoom(call, guild);
        if (Other(call, r.PlayerID) is { } player) CheckWait(call, player);
        guild.Invitations.Add(new() { Player = r.PlayerID, Message = Text(r.InviteMessage), Time = (int)call.Now });
        return new() { Code = (int)Code.GUILD_INVITE_SUCCESS, InviteInfoList = Show(guild.Invitations, call) };
    }

    public GuildCancelInvitePlayerRes Answer(GuildCancelInvitePlayerReq r, Call call)
    {
        Guild guild = With(GuildHeaderPower.Invite, call);
        guild.Invitations.RemoveAll(i => r.PlayerIDList.Contains(i.Player));
        return new() { Code = (int)Code.GUILD_REFUSE_INVITE_SUCCESS, InviteInfoList = Show(guild.Invitations, call) };
    }

    // The members' posts.

    /// <summary>A post goes only to whoever stands below the player, and only the leader gives away the leader's.</summary>
    public GuildChangePrivilegeRes Answer(GuildChangePrivilegeReq r, Call call)
    {
        Guild guild = Mine(call);
        NetMemberInfo self = guild.Find(call.Player.Id)!, member = guild.Find(r.PlayerID) ?? throw new GuildRefusal(Code.GUILD_CHANGE_PRIVILEGE_FAIL);
        var post = (GuildPrivilege)r.Privilege;
        GuildPrivilege posts = (GuildPrivilege)(call.Tables.Of<GUILD_MAIN>().GetValueOrDefault(guild.Info.Rank)?.n_GUILD_CLASS ?? 0) | GuildPrivilege.GuildMember | GuildPrivilege.GuildLeader;
        if (!Enum.IsDefined(post) || post == GuildPrivilege.None || !posts.HasFlag(post)) throw new GuildRefusal(Code.GUILD_PRIVILEGE_TYPE_FAIL);
        bool isHandover = post == GuildPrivilege.GuildLeader && self.Privilege == r.Privilege;
        if (member.Privilege <= self.Privilege || r.Privilege <= self.Privilege && !isHandover) throw new GuildRefusal(Code.GUILD_CHANGE_PRIVILEGE_FAIL);
        List<NetMemberInfo> changed = guild.Appoint(member, post);
        if (isHandover) guild.Note(GuildLogType.GuildLogChangeLeader, member.MemberId, (int)call.Now);
        return new() { Code = (int)Code.GUILD_CHANGE_PRIVILEGE_SUCCESS, GuildInfo = Show(guild, call), ChangedMemberInfo = changed };
    }

    public GuildKickMemberRes Answer(GuildKickMemberReq r, Call call)
    {
        Guild guild = With(GuildHeaderPower.KickMember, call);
        CheckPeace(call);
        if (r.PlayerID == call.Player.Id) throw new GuildRefusal(Code.GUILD_KICK_SELF_FAIL);
        NetMemberInfo member = guild.Find(r.PlayerID) ?? throw new GuildRefusal(Code.GUILD_MEMBER_NOT_FOUND_DATA);
        if (member.Privilege <= guild.Find(call.Player.Id)!.Privilege) throw new GuildRefusal(Code.GUILD_KICK_PRIVILEGE_FAIL);
        guild.Part(r.PlayerID, (int)call.Now, GuildLogType.GuildLogKickout);
        // A neighbour doesn't knock by himself after that.
        guild.Met.Add(r.PlayerID);
        return new() { Code = (int)Code.GUILD_KICK_MEMBER_SUCCESS, PlayerID = r.PlayerID, MemberInfo = Members(guild, call) };
    }

    /// <summary>
    /// A leader whom nobody has seen for a week makes room for whoever has the next post, or has been there longest. He is missed for a day first: it may be this player's clock that is ahead.
    /// Nobody leads whom he hasn't known.
    /// </summary>
    public GuildCheckReplaceLeaderRes Answer(GuildCheckReplaceLeaderReq _, Call call)
    {
        Guild guild = Mine(call);
        string old = guild.Leader.MemberId;
        long seen = old == call.Player.Id ? call.Now : Other(call, old)?.LastCall ?? call.Now;
        bool isAway = seen < call.Now - LeaderAway;
        if (!isAway || guild.Misses > call.Now || guild.Misses < seen) guild.Misses = isAway ? (int)call.Now : 0;
        NetMemberInfo? heir = !isAway || call.Now < guild.Misses + Day ? null : guild.Members.Where(m => m.MemberId != old && guild.Joined(m.MemberId) <= seen)
            .OrderBy(m => m.Privilege).ThenBy(m => Other(call, m.MemberId) is null).ThenBy(m => guild.Joined(m.MemberId)).FirstOrDefault();
        return new() { Code = (int)Code.GUILD_CHECK_REPLACE_LEADER_SUCCESS, OldLeaderID = old, NewLeaderID = heir is null ? old : Crown(guild, heir, (int)call.Now) };
    }

    // What a guild says of itself.

    public GuildEditBadgeRes Answer(GuildEditBadgeReq r, Call call)
    {
        Guild guild = Led(call);
        List<NetItemInfo> paid = call.PayCrystals(call.Tables["GUILD_CHANGE_BADGE"], Code.GUILD_ITEM_NOT_ENOUGHT_JEWEL);
        (guild.Info.Badge, guild.Info.BadgeColor) = (Badge(r.Badge), Hue(r.BadgeColor));
        return new() { Code = (int)Code.GUILD_EDIT_BADGE_SUCCESS, GuildInfo = Show(guild, call), ItemList = paid };
    }

    public GuildChangeNameRes Answer(GuildChangeNameReq r, Call call)
    {
        Guild guild = Led(call);
        string name = Name(call, r.GuildName, guild);
        List<NetItemInfo> paid = call.PayCrystals(call.Tables["GUILD_CHANGE_NAME"], Code.GUILD_ITEM_NOT_ENOUGHT_JEWEL);
        guild.Info.GuildName = name;
        return new() { Code = (int)Code.GUILD_CHANGE_NAME_SUCCESS, GuildInfo = Show(guild, call), ItemList = paid };
    }

    public GuildChangePowerDemandRes Answer(GuildChangePowerDemandReq r, Call call) =>
        new() { GuildInfo = Change(call, g => g.PowerDemand = Demand(call, r.PowerDemand)), Code = (int)Code.GUILD_CHANGE_POWER_DEMAND_SUCCESS };

    public GuildChangeApplyTypeRes Answer(GuildChangeApplyTypeReq r, Call call) =>
        new() { GuildInfo = Change(call, g => g.ApplyType = Door(r.ApplyType)), Code = (int)Code.GUILD_CHANGE_APPLY_TYPE_SUCCESS };

    public GuildChangeBoardRes Answer(GuildChangeBoardReq r, Call call) => new() { GuildInfo = Change(call, g => g.Board = Text(r.Board)), Code = (int)Code.GUILD_CHANGE_BOARD_SUCCESS };

    public GuildChangeIntroductionRes Answer(GuildChangeIntroductionReq r, Call call) =>
        new() { GuildInfo = Change(call, g => g.Introduction = Text(r.Introduction)), Code = (int)Code.GUILD_CHANGE_INTRODUCTION_SUCCESS };

    public GuildChangeHeaderPowerRes Answer(GuildChangeHeaderPowerReq r, Call call)
    {
        const int All = 2 * (int)GuildHeaderPower.KickMember - 1;
        if ((r.HeaderPower & ~All) != 0) throw new GuildRefusal(Code.GUILD_INPUT_HEADER_POWER_ERROR);
        return new() { GuildInfo = Change(call, g => g.HeaderPower = r.HeaderPower), Code = (int)Code.GUILD_CHANGE_HEADER_POWER_SUCCESS };
    }

    private static NetGuildInfo Change(Call call, Action<NetGuildInfo> change)
    {
        Guild guild = Led(call);
        change(guild.Info);
        return Show(guild, call);
    }

    // Money, score and rank.

    public GuildGetLogRes Answer(GuildGetLogReq _, Call call) => new() { Code = (int)Code.GUILD_GET_LOG_SUCCESS, GuildLog = Mine(call).Log };

    /// <summary>For the guild's funds alone, as much as they still hold.</summary>
    public GuildDonateRes Answer(GuildDonateReq r, Call call)
    {
        Guild guild = Mine(call);
        NetItemInfo left = Donate(guild, Math.Min(r.MoneyCount, call.Tables["GUILD_MONEY_MAX"] - guild.Info.Money), call);
        return new() { Code = (int)Code.GUILD_DONATE_SUCCESS, GuildInfo = Show(guild, call), ItemList = [left] };
    }

    /// <summary>The box is filled by all; what goes in serves the guild as well.</summary>
    public GuildZuquakDonateRes Answer(GuildZuquakDonateReq r, Call call)
    {
        if (r.MoneyCount > call.Tables["GUILD_BOX_ZUQUAKDONATEMAX"]) throw new GuildRefusal(Code.GUILD_ITEM_NOT_ENOUGHT_MONEY);
        Guild guild = Mine(call);
        NetItemInfo left = Donate(guild, r.MoneyCount, call);
        guild.Info.ZuquakMoney += r.MoneyCount;
        guild.Find(call.Player.Id)!.ZuquakMoney += r.MoneyCount;
        return new() { Code = (int)Code.GUILD_ZUQUAK_DONATE_SUCCESS, GuildInfo = Show(guild, call), ItemList = [left] };
    }

    /// <summary>A member's coppers go to the guild, which remembers it.</summary>
    private static NetItemInfo Donate(Guild guild, int coppers, Call call)
    {
        if (coppers <= 0) throw new GuildRefusal(Code.GUILD_ITEM_NOT_ENOUGHT_MONEY);
        NetItemInfo left = call.Pay(call.Tables["ITEMID_MONEY"], coppers, Code.GUILD_ITEM_NOT_ENOUGHT_MONEY);
        int score = coppers / GuildLife.CoppersAPoint;
        guild.Earn(coppers, score, call.Tables);
        guild.Note(GuildLogType.GuildLogMoney, call.Player.Id, (int)call.Now, coppers, score);
        call.Guilds.Spend(guild);
        return left;
    }

    /// <summary>The last rank asks for nothing, because none follows.</summary>
    public GuildRankUpRes Answer(GuildRankUpReq _, Call call)
    {
        Guild guild = Led(call);
        if (Rise(guild, call.Tables) is { } why) throw new GuildRefusal(why);
        return new() { Code = (int)Code.GUILD_RANK_UP_SUCCESS, GuildInfo = Show(guild, call) };
    }

    /// <returns>Why it can't; null when it has risen.</returns>
    public static Code? Rise(Guild guild, ServerTables tables)
    {
        Dictionary<int, GUILD_MAIN> ranks = tables.Of<GUILD_MAIN>();
        if (!ranks.ContainsKey(guild.Info.Rank + 1) || !ranks.TryGetValue(guild.Info.Rank, out GUILD_MAIN? rank)) return Code.GUILD_GET_GUILD_MAIN_ERROR;
        if (guild.Info.Score < rank.n_GUILD_INTEGRAL || guild.Info.Money < rank.n_GUILD_MONEY) return Code.GUILD_LEVEL_UP_MATERIAL_ERROR;
        guild.Earn(-rank.n_GUILD_MONEY, -rank.n_GUILD_INTEGRAL, tables);
        guild.Info.Rank++;
        return null;
    }

    /// <summary>What was seen in a greater guild doesn't count in the next one.</summary>
    public GuildGetReadGuildRankRes Answer(GuildGetReadGuildRankReq _, Call call) => new()
    {
        Code = (int)Code.GUILD_GET_READ_GUILD_RANK_SUCCESS, ReadGuildRank = call.Player.GuildRankRead = Math.Min(call.Player.GuildRankRead, call.Guilds.Of(call.Player.Id)?.Info.Rank ?? 0),
    };

    public GuildSetReadGuildRankRes Answer(GuildSetReadGuildRankReq r, Call call)
    {
        call.Player.GuildRankRead = Math.Clamp(r.ReadGuildRank, 0, Mine(call).Info.Rank);
        return new() { Code = (int)Code.GUILD_SET_READ_GUILD_RANK_SUCCESS, ReadGuildRank = call.Player.GuildRankRead };
    }

    // What players write and choose.

    private static string Name(Call call, string wanted, Guild? own)
    {
        string name = AccountRules.Plain(wanted, LongestName);
        if (name.Length == 0) throw new GuildRefusal(Code.GUILD_NAME_FORBIDDEN);
        if (call.Guilds.All.Exists(g => g != own && string.Equals(Read(call, g.Info.GuildName), name, StringComparison.OrdinalIgnoreCase))) throw new GuildRefusal(Code.GUILD_NAME_HAS_BEEN_USED);
        return name;
    }

    private static string Text(string wanted) => wanted.Length <= LongestText ? AccountRules.Plain(wanted, LongestText, MostLines) : throw new GuildRefusal(Code.GUILD_INPUT_TEXT_OVER_MAX);
    private static int Badge(int wanted) => Math.Clamp(wanted, 0, byte.MaxValue);
    private static int Hue(int wanted) => Math.Clamp(wanted, 0, 360);
    private static int Door(int wanted) => Enum.IsDefined((GuildApplyType)wanted) ? wanted : throw new GuildRefusal(Code.GUILD_INPUT_APPLY_TYPE_ERROR);

    private static int Demand(Call call, int wanted) =>
        wanted >= 0 && wanted <= call.Tables["GUILD_POWER_MAX"] ? wanted : throw new GuildRefusal(Code.GUILD_INPUT_POWER_DEMAND_ERROR);
}
