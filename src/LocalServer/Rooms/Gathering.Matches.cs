using Google.FlatBuffers;

namespace Varno.LocalServer.Rooms;

/// <summary>Finds opponents for players who don't care whom they meet: the first who want the same go into battle, as soon as both sides are full.</summary>
internal sealed partial class Gathering
{
    /// <summary>Friends who have gathered to fight on one side.</summary>
    /// <param name="Stage">Where they want to do so; elsewhere each is alone.</param>
    /// <param name="Missing">Those who don't look for a match yet: the others wait for them.</param>
    private sealed record Friends(int Stage, HashSet<MatchLink> Missing);

    private sealed record Seeker(MatchLink Link, string Setting, int Stage, Friends? Team)
    {
        /// <summary>The game server will let him in.</summary>
        public bool IsWelcome { get; set; }
    }

    /// <summary>Who has waited longest comes first.</summary>
    private readonly List<Seeker> _seekers = [];
    /// <summary>Those for whom the game server is asked just now.</summary>
    private readonly HashSet<MatchLink> _asking = [];
    private readonly Dictionary<MatchLink, Friends> _friends = [];
    /// <summary>With whom a player has fought on one side. Whoever of them looks for rivals at the same time again stays together, and nobody waits.</summary>
    private readonly Dictionary<string, Friends> _lastFriends = [];

    partial void AnswerMatch(MatchLink link, IFlatbufferObject request)
    {
        if (request is RQPVPPersonnelStartMatching wish) Seek(link, wish);
        if (request is not RQStopPVPMatching) return;
        LeaveMatch(link);
        Excuse(link);
        link.Tell(FlatBufferCMHelper.CreateRSStopPVPMatching());
    }

    partial void LeaveMatch(MatchLink link) => _seekers.RemoveAll(s => s.Link == link);

    /// <summary>A room full of friends becomes a side: each of their games looks for a match now.</summary>
    private void SeekTogether(PrepareRoom room)
    {
        var team = new Friends(room.Stage, [.. room.Members.Select(m => m.Link)]);
        foreach (Member member in room.Members) _friends[member.Link] = team;
        room.TellAll(FlatBufferCMHelper.CreateNTPVPPrepareRoomStartMatching());
    }

    /// <summary>His friends hear that they wait for him no longer. He still fights on their side if he comes in time.</summary>
    private void Excuse(MatchLink link)
    {
        if (!_friends.TryGetValue(link, out Friends? team)) return;
        TellFriends(link, team, false);
        if (team.Missing.Remove(link) && _seekers.Exists(s => s.Team == team)) FindMatch(team.Stage);
    }

    private void TellFriends(MatchLink link, Friends team, bool looks)
    {
        foreach ((MatchLink friend, Friends other) in _friends)
            if (other == team && friend != link) friend.Tell(FlatBufferCMHelper.CreateNTSetPreparedOrNot(link.Player, looks));
    }

    /// <summary>He goes his own way.</summary>
    private void LeaveFriends(MatchLink link)
    {
        Excuse(link);
        _friends.Remove(link);
    }

    private void Seek(MatchLink link, RQPVPPersonnelStartMatching wish)
    {
        LeaveMatch(link);
        LeaveRoom(link);
        if (_friends.GetValueOrDefault(link)?.Stage != wish.Stageid) LeaveFriends(link);
        if (_lastFriends.Remove(link.Player, out Friends? last) && last.Stage == wish.Stageid) _friends.TryAdd(link, last);
        Friends? team = _friends.GetValueOrDefault(link);
        team?.Missing.Remove(link);
        if (team is not null) TellFriends(link, team, true);
        string? setting = seals.Open(link.Player, wish.Unsealedbattlesetting);
        // How many meet there the stage says, not who asks.
        if (!tables.Of<STAGE_TABLE>().TryGetValue(wish.Stageid, out STAGE_TABLE? stage) || !StageEntry.IsDuel(stage)) Refuse(Code.MATCH_APPLY_REDIS_ADD_FAIL);
        else if (setting is null) Refuse(Code.MATCH_JOINROOM_UNSEAL_BATTLESETTING_FAIL);
        else Seek(new Seeker(link, setting, wish.Stageid, team));

        void Refuse(Code why) => link.Tell(FlatBufferCMHelper.CreateRSPVPPersonnelStartMatching((int)why));
    }

    private void Seek(Seeker seeker)
    {
        _seekers.Add(seeker);
        string player = seeker.Link.Player;
        if (_asking.Add(seeker.Link)) _ = Task.Run(() => Welcome(seeker.Link, player));
    }

    /// <summary>Nobody is matched whom the game server would turn away. It is asked while the rooms are free, and once at a time for each player, however often he begins anew.</summary>
    private async Task Welcome(MatchLink link, string player)
    {
        try
        {
            while (Next() is { } seeker)
            {
                Code entry = await enter(player, seeker.Stage, false);
                lock (battles) Admit(seeker, entry);
            }
        }
        catch
        {
            // He can ask again.
            lock (battles) _asking.Remove(link);
            throw;
        }

        Seeker? Next()
        {
            lock (battles)
            {
                Seeker? next = _seekers.Find(s => s.Link == link && !s.IsWelcome);
                if (next is null) _asking.Remove(link);
                return next;
            }
        }
    }

    private void Admit(Seeker seeker, Code entry)
    {
        // He may have changed his mind meanwhile.
        if (!_seekers.Contains(seeker)) return;
        seeker.IsWelcome = entry == Code.STAGE_START_SUCCESS;
        seeker.Link.Tell(FlatBufferCMHelper.CreateRSPVPPersonnelStartMatching((int)(seeker.IsWelcome ? Code.MATCH_APPLY_SUCCESS : entry)));
        if (!seeker.IsWelcome) _seekers.Remove(seeker);
        FindMatch(seeker.Stage);
    }

    /// <summary>Fills two sides, whoever has waited longest first, and begins when nobody is missing. Any rank will do: there may be nobody else.</summary>
    private void FindMatch(int stage)
    {
        int size = StageEntry.TeamSize(tables.Of<STAGE_TABLE>()[stage]);
        Seeker[][] ready = [.. _seekers.Where(s => s.Stage == stage).GroupBy(s => (object?)s.Team ?? s.Link).Select(group => group.ToArray())
            .Where(friends => Array.TrueForAll(friends, one => one is { IsWelcome: true, Team: null or { Missing.Count: 0 } }))];
        List<Seeker>[] sides = [[], []];
        if (!Fill(sides, size, ready)) return;
        Seeker[] all = [.. sides[0].Zip(sides[1]).SelectMany(pair => new[] { pair.First, pair.Second })];
        string room = battles.Open(true, stage, [.. all.Select((s, i) => new Seat(s.Link.Player, Seals.NameIn(s.Setting), Team(true, i), s.Setting))]);
        foreach (Seeker seeker in all)
        {
            _seekers.Remove(seeker);
            _friends.Remove(seeker.Link);
            if (seeker.Team is { } team) _lastFriends[seeker.Link.Player] = team;
            seeker.Link.Tell(FlatBufferCMHelper.CreateNTPVPPersonnelMatched(seeker.Link.Host, BattlePort, room));
        }
    }

    /// <summary>Friends stay on one side. Those for whom the others leave no place there give way, whoever came first.</summary>
    private static bool Fill(List<Seeker>[] sides, int size, ReadOnlySpan<Seeker[]> ready)
    {
        if (Array.TrueForAll(sides, side => side.Count == size)) return true;
        if (ready is not [var friends, .. var others]) return false;
        foreach (List<Seeker> side in sides.OrderBy(side => side.Count).Where(side => side.Count + friends.Length <= size))
        {
            side.AddRange(friends);
            if (Fill(sides, size, others)) return true;
            side.RemoveRange(side.Count - friends.Length, friends.Length);
        }
        return Fill(sides, size, others);
    }
}
