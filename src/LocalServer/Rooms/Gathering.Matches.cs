using Google.FlatBuffers;

namespace Varno.LocalServer.Rooms;

/// <summary>Finds opponents for players who don't care whom they meet: the first two who want the same go into battle.</summary>
internal sealed partial class Gathering
{
    private sealed record Seeker(MatchLink Link, string Setting, int Stage, int Type)
    {
        /// <summary>The game server will let him in.</summary>
        public bool IsWelcome { get; set; }
        /// <summary>Any rank will do: whoever comes is matched at once, so never more than one waits, and there may be nobody else.</summary>
        public bool Fits(Seeker other) => IsWelcome && other.IsWelcome && Link != other.Link && (Stage, Type) == (other.Stage, other.Type);
    }

    /// <summary>Who has waited longest comes first.</summary>
    private readonly List<Seeker> _seekers = [];
    /// <summary>Those for whom the game server is asked just now.</summary>
    private readonly HashSet<MatchLink> _asking = [];

    partial void AnswerMatch(MatchLink link, IFlatbufferObject request)
    {
        if (request is RQPVPPersonnelStartMatching wish) Seek(link, wish);
        if (request is not RQStopPVPMatching) return;
        LeaveMatch(link);
        link.Tell(FlatBufferCMHelper.CreateRSStopPVPMatching());
    }

    partial void LeaveMatch(MatchLink link) => _seekers.RemoveAll(s => s.Link == link);

    private void Seek(MatchLink link, RQPVPPersonnelStartMatching wish)
    {
        Leave(link);
        bool isDuel = tables.Of<STAGE_TABLE>().TryGetValue(wish.Stageid, out STAGE_TABLE? stage) && StageEntry.IsDuel(stage);
        string? setting = seals.Open(link.Player, wish.Unsealedbattlesetting);
        // So far all matches are for two.
        if (!isDuel || wish.Pvptype != (int)PVPMatchType.OneVSOne) Refuse(Code.MATCH_APPLY_REDIS_ADD_FAIL);
        else if (setting is null) Refuse(Code.MATCH_JOINROOM_UNSEAL_BATTLESETTING_FAIL);
        else
        {
            var seeker = new Seeker(link, setting, wish.Stageid, wish.Pvptype);
            _seekers.Add(seeker);
            string player = link.Player;
            if (_asking.Add(link)) _ = Task.Run(() => Welcome(link, player));
        }

        void Refuse(Code why) => link.Tell(FlatBufferCMHelper.CreateRSPVPPersonnelStartMatching((int)why));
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
        else if (_seekers.Find(seeker.Fits) is { } rival) Match(rival, seeker);
    }

    private void Match(params Seeker[] both)
    {
        string room = battles.Open(true, both[0].Stage, [.. both.Select((s, i) => new Seat(s.Link.Player, Seals.NameIn(s.Setting), Team(true, i), s.Setting))]);
        foreach (Seeker seeker in both)
        {
            _seekers.Remove(seeker);
            seeker.Link.Tell(FlatBufferCMHelper.CreateNTPVPPersonnelMatched(Host, BattlePort, room));
        }
    }
}
