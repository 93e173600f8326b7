using Varno.LocalServer.Guilds;

namespace Varno.LocalServer.Friends;

/// <summary>What the neighbours do: they come and go, say a friendly line, become friends, and bring energy once a day.</summary>
internal sealed partial class Community
{
    // Seconds, but for the numbers of friends and of lines.
    private const int Visit = 20 * 60, Fight = 180, Round = 20, Reply = 4, FirstQuestion = 20, SecondQuestion = 300, BetweenLines = 400, BetweenAnswers = 120, EnoughFriends = 5, Lines = 8;

    private List<PlayerRecord> _neighbours = [];
    /// <summary>A text in the language of a player.</summary>
    private Func<string, string, string> _text = (_, _) => "";
    /// <summary>A text in all languages, of which each game shows its own: two players hear the same line, and one may change his language.</summary>
    private Func<string, string> _inAll = _ => "";
    /// <summary>What will be done soon, if the player whom it concerns is still there.</summary>
    private readonly List<(int At, PlayerRecord Player, Action Deed)> _plans = [];
    private readonly Dictionary<PlayerRecord, int> _wrote = [];
    /// <summary>The day on which a player was last thanked for energy.</summary>
    private readonly Dictionary<PlayerRecord, int> _thanked = [];
    private int _now, _nextRound, _nextLine;

    /// <summary>Lets the neighbours move in. <paramref name="text"/> finds the text of a key (second) in the language of a player (first), <paramref name="inAll"/> in all of them.</summary>
    public void Settle(Neighbours people, Func<string, string, string> text, Func<string, string> inAll)
    {
        (_neighbours, _text, _inAll) = (people.MoveIn(_players), text, inAll);
        ComeAndGo();
        _changed.UnionWith(_neighbours);
        Keep();
    }

    /// <summary>Lets the neighbours do what is due. Games send a frame at least every few seconds, and this comes with each.</summary>
    public void Live()
    {
        if (_neighbours.Count == 0 || Now == _now) return;
        _now = Now;
        foreach (var plan in _plans.FindAll(p => p.At <= _now))
        {
            _plans.Remove(plan);
            if (plan.Player.Link is not null) plan.Deed();
        }
        // Whoever stands in no guild's record has nothing to hear of any, and to read them all takes longer than all else here.
        if (_applicants.Count > 0 || _players.Values.Any(player => player.Link is not null && _guilds?.Names(player.Id) == true))
        {
            List<Guild> all = Guilds();
            TellOfAnswers(all);
            TellOfMembers(all);
        }
        if (_now < _nextRound) return;
        _nextRound = _now + Round;
        ComeAndGo();
        foreach (PlayerRecord player in _players.Values)
            if (player.Link is not null) BringEnergy(player);
        if (_now >= _nextLine && _players.Values.FirstOrDefault(p => p.Link is not null) is { } listener) Chat(listener);
    }

    /// <summary>A player has come: old questions are answered, and two neighbours may ask one of their own.</summary>
    private void Greet(PlayerRecord player)
    {
        if (_neighbours.Count == 0) return;
        foreach (PlayerRecord asked in _neighbours.Where(n => n.Requests.ContainsKey(player.Id))) Plan(player, Reply, () => Agree(asked, player));
        Plan(player, FirstQuestion, () => AskToBeFriends(player));
        Plan(player, SecondQuestion, () => AskToBeFriends(player));
        BringEnergy(player);
        // Who comes into an empty street finds what was said before.
        if (_store.Newest((int)ChatChannel.ZoneChannel, player.Zone, "", 1) is [])
            for (int i = 3; i > 0; i--)
                _store.Add(new((int)ChatChannel.ZoneChannel, player.Zone, _neighbours[2 * i].Id, "", Now - i * BetweenLines, Line(_neighbours[2 * i], $"NEIGHBOUR_SAYS_{i}")));
        _nextLine = Now + BetweenLines / 4;
    }

    /// <summary>Somebody did something that concerns a neighbour, who answers after a moment.</summary>
    private void Answer(PlayerRecord neighbour, PlayerRecord player, FriendMessageType what)
    {
        if (!_neighbours.Contains(neighbour)) return;
        if (what == FriendMessageType.FriendInvite) Plan(player, Reply, () => Agree(neighbour, player));
        if (what != FriendMessageType.FriendGiveReward || _thanked.GetValueOrDefault(player) == Today) return;
        _thanked[player] = Today;
        Plan(player, Reply, () => Thank(player));
    }

    /// <summary>One of those who got energy today thanks for all: from each of them it would be the same line, and a mark to press away.</summary>
    private void Thank(PlayerRecord player)
    {
        PlayerRecord[] glad = [.. _neighbours.Where(n => HasGift(n, player))];
        if (glad.Length > 0) Write(glad[Random.Shared.Next(glad.Length)], player, $"NEIGHBOUR_THANKS_{Random.Shared.Next(1, 3)}");
    }

    /// <summary>A player has written to somebody. One answer does for a few lines.</summary>
    private void AnswerLine(PlayerRecord neighbour, PlayerRecord player)
    {
        if (!_neighbours.Contains(neighbour) || Now < _wrote.GetValueOrDefault(neighbour) + BetweenAnswers) return;
        _wrote[neighbour] = Now;
        Plan(player, Reply, () => Write(neighbour, player, $"NEIGHBOUR_ANSWERS_{Random.Shared.Next(1, 4)}"));
    }

    private void Plan(PlayerRecord player, int seconds, Action deed) => _plans.Add((Now + seconds, player, deed));

    /// <summary>Nobody asks twice, and nobody asks a player who has friends enough.</summary>
    private void AskToBeFriends(PlayerRecord player)
    {
        if (player.Friends.Count + player.Requests.Count >= EnoughFriends) return;
        PlayerRecord? asking = _neighbours.Find(n => !n.Contacts.Contains(player.Id) && !n.Requests.ContainsKey(player.Id) && !player.Friends.Contains(n.Id) && !player.Blocked.Contains(n.Id));
        if (asking is null) return;
        asking.Contacts.Add(player.Id);
        Invite(asking, player, _inAll($"NEIGHBOUR_ASKS_{Random.Shared.Next(1, 3)}"));
    }

    private void BringEnergy(PlayerRecord player)
    {
        List<PlayerRecord> givers = _neighbours.FindAll(n => player.Friends.Contains(n.Id) && !HasGift(player, n));
        foreach (PlayerRecord giver in givers) player.Gifts[giver.Id] = Today;
        // One notice is enough: the game fetches the whole list.
        if (givers is [var first, ..]) Changed(first, player, FriendMessageType.FriendGiveReward);
    }

    private void Chat(PlayerRecord listener)
    {
        _nextLine = Now + Random.Shared.Next(BetweenLines, 2 * BetweenLines);
        PlayerRecord[] there = [.. _neighbours.Where(n => n.Online == (int)UserStatus.Online)];
        if (there.Length == 0) return;
        PlayerRecord speaker = there[Random.Shared.Next(there.Length)];
        // They are at home in all towns.
        speaker.Zone = listener.Zone;
        Say(speaker, ChatChannel.ZoneChannel, "", Line(speaker, Fresh(listener.Zone)), "");
    }

    /// <summary>Something that nobody has said lately: the street says all it knows before anything comes again, also from one evening to the next.</summary>
    private string Fresh(int zone)
    {
        string[] lately = [.. _store.Newest((int)ChatChannel.ZoneChannel, zone, "", Lines - 1).Select(said => JsonHelper.TryDeserialize(said.Text, out MessageStruct? words) ? words.RichText : "")];
        string[] fresh = [.. Enumerable.Range(1, Lines).Select(i => $"NEIGHBOUR_SAYS_{i}").Where(key => !lately.Contains(_inAll(key)))];
        return fresh[Random.Shared.Next(fresh.Length)];
    }

    /// <summary>What the town itself has to say, the newest first.</summary>
    private List<ChatLine> TownNews(PlayerRecord player) => _neighbours.Count == 0 ? [] :
    [
        .. Enumerable.Range(1, 3).Select(i => new ChatLine((int)ChatChannel.SystemChannel, player.Zone, "", "", Now / 3600 * 3600 - i * 600,
            JsonHelper.Serialize(new MessageStruct { RichText = _inAll($"TOWN_NEWS_{i}") }))),
    ];

    private void Write(PlayerRecord neighbour, PlayerRecord player, string key) => Say(neighbour, ChatChannel.FriendChannel, player.Id, Line(neighbour, key), "");

    private string Line(PlayerRecord neighbour, string key) => JsonHelper.Serialize(new MessageStruct { NickName = neighbour.Name, RichText = _inAll(key) });

    private void ComeAndGo()
    {
        for (int i = 0; i < _neighbours.Count; i++)
        {
            int visit = Now / Visit, last = visit;
            while (!IsThere(i, last)) last--;
            PlayerRecord neighbour = _neighbours[i];
            int status = last < visit ? (last + 1) * Visit : (int)((Now / Fight + i) % 3 == 0 ? UserStatus.Fighting : UserStatus.Online);
            if (neighbour.Online == status) continue;
            FriendMessageType news = last < visit ? FriendMessageType.FriendLogout : status == (int)UserStatus.Fighting ? FriendMessageType.FriendInQuest :
                neighbour.Online == (int)UserStatus.Fighting ? FriendMessageType.FriendOutQuest : FriendMessageType.FriendLogin;
            neighbour.Online = status;
            Announce(neighbour, news);
        }
    }

    /// <summary>Whether somebody spends these twenty minutes in the game. The same at every start; high levels are busy people.</summary>
    private static bool IsThere(int who, int visit) => ((uint)(visit * 31 + who) * 2654435761u >> 16) % (2 + who / 3) == 0;
}
