using System.Diagnostics.CodeAnalysis;
using Google.FlatBuffers;
using Varno.LocalServer.Guilds;

namespace Varno.LocalServer.Friends;

/// <summary>
/// Who is in which guild, and what happens there. The game server's record of the guilds decides: what a client says of them is only taken for true if it is, and only then handed on.
/// </summary>
internal sealed partial class Community
{
    /// <summary>Seconds for which a member is new.</summary>
    private const int NewHere = 60;

    private GuildStore? _guilds;
    private ServerTables _tables = null!;
    /// <summary>Which neighbours' guilds each player waits for.</summary>
    private readonly Dictionary<string, int[]> _applicants = [];
    /// <summary>Who was in each guild a moment ago.</summary>
    private readonly Dictionary<int, string[]> _members = [];

    /// <summary>Looks up here who is in which guild, and lets the neighbours into the guilds.</summary>
    public void Follow(GuildStore guilds, ServerTables tables)
    {
        (_guilds, _tables) = (guilds, tables);
        guilds.Settle(new(tables, [.. _neighbours.Select(n => new GuildNeighbour(n.Id, n.Scores[(int)RankType.TopLevel], n.Scores[(int)RankType.TopPower]))]), Now);
    }

    /// <summary>What neighbours have written on flags and boards, in the language of whoever reads it.</summary>
    public string Translate(string player, string text) => IsKey(text) ? _text(player, text) : text;

    private static bool IsKey(string text) => text.StartsWith(GuildLife.TextPrefix, StringComparison.Ordinal);

    private SendProtocol? AnswerGuilds(PlayerRecord player, IFlatbufferObject request)
    {
        switch (request)
        {
            case RQSetGuildId { GuildID: var id }:
                Guild? own = GuildOf(player.Id);
                bool isTrue = (own?.Id ?? 0) == id;
                bool isNews = isTrue && player.Guild != id;
                if (isTrue) player.Guild = id;
                // Now his guild sees him.
                if (isNews && id > 0) Announce(player, player.Online == (int)UserStatus.Fighting ? FriendMessageType.FriendInQuest : FriendMessageType.FriendLogin);
                if (isNews && own?.Log.FindLast(l => l.PlayerID == player.Id) is { LogType: (sbyte)GuildLogType.GuildLogAdd } entry && Now < entry.LogTime + NewHere)
                    Speak(own, player, GuildLife.TextPrefix + "WELCOME");
                return FlatBufferCCHelper.CreateRSSetGuildId((int)(isTrue ? Code.COMMUNITY_SET_GUILD_ID_SUCCESS : Code.COMMUNITY_SET_GUILD_ID_FAIL));
            case RQSetGuildInfo { GuildInfoJSON: var json }:
                bool isMine = JsonHelper.TryDeserialize(json, out SocketGuildInfo? told) && GuildOf(player.Id)?.Id == told.GuildId;
                return FlatBufferCCHelper.CreateRSSetGuildInfo((int)(isMine ? Code.COMMUNITY_SET_GUILD_INFO_SUCCESS : Code.COMMUNITY_SET_GUILD_INFO_FAIL));
            case RQSetGuildMemberInfo { MemberInfoJSON: var json }:
                bool isKnown = JsonHelper.TryDeserialize(json, out SocketGuildMemberInfo? member) && (GuildOf(member.PlayerId)?.Id ?? 0) == member.GuildId;
                return FlatBufferCCHelper.CreateRSSetGuildMemberInfo((int)(isKnown ? Code.COMMUNITY_SET_GUILD_MEMBER_INFO_SUCCESS : Code.COMMUNITY_SET_GUILD_MEMBER_INFO_FAIL));
            case RQSetGuildPlayerId { GuildID: var id, PlayerID: var who, AddTag: var added }:
                bool agrees = (GuildOf(who ?? "")?.Id == id) == (added == 1);
                return FlatBufferCCHelper.CreateRSSetGuildPlayerId((int)(agrees ? Code.COMMUNITY_SET_GUILD_PLAYER_ID_SUCCESS : Code.COMMUNITY_SET_GUILD_PLAYER_ID_FAIL));
            case RQGetGuildInfo asked:
                if (asked.GuildIDLength > MostNamed) throw new InvalidDataException($"{asked.GuildIDLength} guilds in one message");
                List<Guild> all = Guilds();
                string[] infos = [.. Enumerable.Range(0, asked.GuildIDLength).Select(i => all.Find(g => g.Id == asked.GuildID(i))).OfType<Guild>().Select(g => JsonHelper.Serialize(Show(g)))];
                return FlatBufferCCHelper.CreateRSGetGuildInfo((int)(infos.Length > 0 ? Code.COMMUNITY_GET_GUILD_INFO_SUCCESS : Code.COMMUNITY_GET_GUILD_INFO_FAIL), infos);
            case RQGetGuildMemberInfo asked:
                return FlatBufferCCHelper.CreateRSGetGuildMemberInfo((int)Code.COMMUNITY_GET_GUILD_MEMBER_INFO_SUCCESS, Memberships([.. Named(asked.PlayerID, asked.PlayerIDLength)]));
            case RQGetGuildPlayerIdList { GuildID: var id }:
                string[] members = [.. Guilds().Find(g => g.Id == id)?.Members.Select(m => m.MemberId) ?? []];
                return FlatBufferCCHelper.CreateRSGetGuildPlayerIdList((int)(members.Length > 0 ? Code.COMMUNITY_GET_GUILD_PLAYER_ID_LIST_SUCCESS : Code.COMMUNITY_GET_GUILD_PLAYER_ID_LIST_FAIL), members);
            case RQGuildEvent { PlayerID: var target, EventJSON: { } news } when news.Length <= LongestProfile:
                if (Truth(player, target ?? "", news) is { } truth) TellGuild(player, target ?? "", truth);
                return null;
            default:
                return null;
        }
    }

    /// <summary>A neighbour in the guild says something to a player there. Nobody has to say everything.</summary>
    private void Speak(Guild guild, PlayerRecord player, string key)
    {
        if (_neighbours.Find(n => guild.Find(n.Id) is not null && Now >= _wrote.GetValueOrDefault(n) + BetweenAnswers) is not { } speaker || _neighbours.Contains(player)) return;
        _wrote[speaker] = Now;
        Plan(player, Reply, () => Say(speaker, ChatChannel.GuildChannel, "", Line(speaker, key), ""));
    }

    /// <summary>Tells players who have come into a neighbours' guild that it has said yes. Other leaders' games do so themselves.</summary>
    private void TellOfAnswers(List<Guild> all)
    {
        foreach (PlayerRecord player in _players.Values)
        {
            if (player.Link is not { } link) continue;
            int[] asked = [.. all.Where(g => g.Applications.Exists(a => a.Player == player.Id) && _neighbours.Exists(n => n.Id == g.Leader.MemberId)).Select(g => g.Id)];
            if (_applicants.Remove(player.Id, out int[]? before) && all.Find(g => g.Find(player.Id) is not null) is { } guild && before.Contains(guild.Id))
                link.Tell(FlatBufferCCHelper.CreateNTGuildEvent(JsonHelper.Serialize(new GuildEventMemberJoined { GuildId = guild.Id })));
            if (asked.Length > 0) _applicants[player.Id] = asked;
        }
    }

    /// <summary>Members hear of whoever has come or gone, however that happened.</summary>
    private void TellOfMembers(List<Guild> all)
    {
        foreach (Guild guild in all)
        {
            string[] now = [.. guild.Members.Select(m => m.MemberId)], before = _members.GetValueOrDefault(guild.Id, now);
            _members[guild.Id] = now;
            foreach (string gone in before.Except(now)) Tell(new GuildEventMemberKicked { MemberId = gone });
            foreach (string come in now.Except(before)) Tell(new GuildEventMemberPrivilegeChanged { ChangedPrivilegeInfos = [new() { MemberId = come, NewPrivilege = guild.Find(come)!.Privilege }] });

            void Tell(GuildEventDataBase news)
            {
                SendProtocol message = FlatBufferCCHelper.CreateNTGuildEvent(JsonHelper.Serialize(news));
                foreach (string member in before.Intersect(now)) Find(member)?.Link?.Tell(message);
            }
        }
    }

    private List<Guild> Guilds() => _guilds?.Read(Now).FindAll(guild => guild.Ended == 0) ?? [];
    private Guild? GuildOf(string player) => Guilds().Find(g => g.Find(player) is not null);

    private SocketGuildInfo Show(Guild guild) => new() { GuildId = guild.Id, GuildName = IsKey(guild.Info.GuildName) ? _inAll(guild.Info.GuildName) : guild.Info.GuildName, GuildRank = guild.Info.Rank, GuildBadge = guild.Info.Badge };

    private string[] Memberships(string[] players)
    {
        List<Guild> all = Guilds();
        return [.. players.Select(id =>
        {
            Guild? guild = all.Find(g => g.Find(id) is not null);
            return JsonHelper.Serialize(new SocketGuildMemberInfo { PlayerId = id, GuildId = guild?.Id ?? 0, GuildPrivilege = guild?.Find(id)!.Privilege ?? -1 });
        })];
    }

    /// <summary>
    /// What others hear when a client says that something has happened: nothing if it hasn't, and of what the guild has only what stands in its record.
    /// Whoever has just left a guild may still tell of it.
    /// </summary>
    private GuildEventDataBase? Truth(PlayerRecord player, string target, string news)
    {
        if (!JsonHelper.TryDeserialize(news, out GuildEventDataBase? what)) return null;
        if (Guilds().Find(g => g.Id == player.Guild) is not { } guild) return what.OpCode == SocketGuildEventType.GuildRemoved && player.Guild > 0 ? new GuildEventGuildRemoved() : null;
        NetGuildInfo now = guild.Info;
        bool isMember = guild.Find(player.Id) is not null;
        return what.OpCode switch
        {
            SocketGuildEventType.MemberJoined when isMember && guild.Find(target) is not null => new GuildEventMemberJoined { GuildId = guild.Id },
            SocketGuildEventType.MemberKicked when isMember && Is(out GuildEventMemberKicked? kicked) && guild.Find(kicked.MemberId) is null => kicked,
            SocketGuildEventType.MemberPrivilegeChanged when Is(out GuildEventMemberPrivilegeChanged? posts) &&
                Array.TrueForAll(posts.ChangedPrivilegeInfos, p => guild.Find(p.MemberId)?.Privilege == p.NewPrivilege) => posts,
            SocketGuildEventType.HeaderPowerChanged when isMember && Is(out GuildEventHeaderPowerChanged? power) && power.NewHeaderPower == now.HeaderPower => power,
            SocketGuildEventType.GuildRankup when isMember && Is(out GuildEventGuildRankup? risen) && risen.GuildRank == now.Rank =>
                new GuildEventGuildRankup { GuildRank = now.Rank, Score = now.Score, Money = now.Money, ZuquakMoney = now.ZuquakMoney },
            SocketGuildEventType.PowerTowerRankup when isMember && Is(out GuildEventPowerTowerRankup? higher) && higher.PowerTowerRank == now.PowerTower =>
                new GuildEventPowerTowerRankup { PowerTowerRank = now.PowerTower, Score = now.Score, Money = now.Money, PillarInfoDataList = Fires(guild) },
            SocketGuildEventType.PowerPillarChanged when isMember && Is(out GuildEventPowerPillarChanged? lit) &&
                Fires(guild) is var fires && fires.Select(Ore).SequenceEqual(lit.PillarInfoDataList.Select(Ore)) => new GuildEventPowerPillarChanged { Money = now.Money, PillarInfoDataList = fires },
            SocketGuildEventType.OreChanged when isMember && Is(out GuildEventOreChanged? better) &&
                better.ChangedOreInfoList.TrueForAll(told => guild.Ores.Exists(ore => (ore.OreGroup, ore.OreLevel) == (told.OreGroup, told.OreLevel))) => new GuildEventOreChanged { Money = now.Money, ChangedOreInfoList = better.ChangedOreInfoList },
            _ => null,
        };

        bool Is<T>([NotNullWhen(true)] out T? details) where T : GuildEventDataBase => JsonHelper.TryDeserialize(news, out details);
        static int Ore(PowerPillarState fire) => fire.OreID;
    }

    private List<PowerPillarState> Fires(Guild guild) => [.. WorksChimney.Fires(guild, _tables, Now).Select(fire => new PowerPillarState
    {
        PillarID = fire.PillarID, OreID = fire.OreID, ExpireTime = fire.OreID > 0 ? _terms.Clock.GetUtcNow().UtcDateTime.AddSeconds(fire.OpenTime) : DateTime.MaxValue,
    })];

    /// <summary>Tells one player, or all others who are members or still take themselves for some. Those who have been sent away are among them.</summary>
    private void TellGuild(PlayerRecord player, string target, GuildEventDataBase news)
    {
        SendProtocol message = FlatBufferCCHelper.CreateNTGuildEvent(JsonHelper.Serialize(news));
        if (target.Length > 0)
        {
            Find(target)?.Link?.Tell(message);
            return;
        }
        Guild? guild = Guilds().Find(g => g.Id == player.Guild);
        foreach (PlayerRecord other in _players.Values)
            if (other != player && (other.Guild == player.Guild || guild?.Find(other.Id) is not null)) other.Link?.Tell(message);
    }
}
