namespace Varno.LocalServer.Rooms;

/// <summary>Leads those who have gathered into their battle.</summary>
internal sealed partial class Gathering
{
    /// <summary>Only the owner begins, and only when all others are ready.</summary>
    private void Start(MatchLink link, Func<int, SendProtocol> answer)
    {
        if (RoomOf(link) is not { } room || !room.IsOwner(link)) link.Tell(answer((int)Code.MATCH_STARTBATTLE_NOT_ROOM_LEADER));
        else if (room.IsStarting) return;
        else if (room.Members.Exists(m => m.Link != link && !m.IsReady)) link.Tell(answer((int)Code.MATCH_STARTBATTLE_ROOM_NOT_READY));
        else if (room.Members.Count < 2 && (room.IsPvp || tables.Of<STAGE_TABLE>()[room.Stage].n_SINGLEPLAY != 1)) link.Tell(answer((int)Code.MATCH_STARTBATTLE_REDIS_FAIL));
        else
        {
            room.IsStarting = true;
            string[] players = [.. room.Members.Select(m => m.Player)];
            _ = Task.Run(() => Begin(room, players, answer));
        }
    }

    /// <summary>Nobody is led into a battle whom the game server would turn away there: the others would wait. It is asked while the rooms are free, since it looks into them itself.</summary>
    private async Task Begin(PrepareRoom room, string[] players, Func<int, SendProtocol> answer)
    {
        // A room for one needs no battle server: its player goes straight into the stage.
        bool isAlone = room.Capacity == 1;
        Code[] entries;
        try { entries = await Task.WhenAll(players.Select(player => enter(player, room.Stage, isAlone))); }
        catch
        {
            lock (battles) room.IsStarting = false;
            throw;
        }
        lock (battles)
        {
            room.IsStarting = false;
            if (room.Members is not [var owner, ..]) return;
            Member[] refused = [.. room.Members.Where(m => entries[Array.IndexOf(players, m.Player)] != Code.STAGE_START_SUCCESS)];
            if (refused.Length > 0 || room.Members.Count < players.Length)
            {
                foreach (Member member in refused)
                {
                    member.IsReady = false;
                    room.TellAll(FlatBufferCMHelper.CreateNTSetPreparedOrNot(member.Player, false));
                }
                owner.Link.Tell(answer((int)Code.MATCH_STARTBATTLE_ROOM_NOT_READY));
                return;
            }
            if (room.IsPvp && StageEntry.TeamSize(tables.Of<STAGE_TABLE>()[room.Stage]) > 1)
            {
                owner.Link.Tell(answer((int)Code.MATCH_STARTBATTLE_SUCCESS));
                _rooms.Remove(room.Id);
                SeekTogether(room);
                return;
            }
            if (!isAlone) battles.Open(room.IsPvp, room.Stage, [.. room.Members.Select((m, i) => new Seat(m.Player, m.Name, Team(room.IsPvp, i), m.Setting))], room.Id, room.IsChallenge);
            owner.Link.Tell(answer((int)Code.MATCH_STARTBATTLE_SUCCESS));
            foreach (MatchLink member in room.Members.Select(m => m.Link))
                member.Tell(room.IsPvp
                    ? FlatBufferCMHelper.CreateNTPVPFriendRoomStart(member.Host, BattlePort)
                    : FlatBufferCMHelper.CreateNTPVEPrepareRoomStart(member.Host, BattlePort, room.Id, (short)tables.Of<STAGE_TABLE>()[room.Stage].n_TYPE, room.Stage, room.IsChallenge));
            _rooms.Remove(room.Id);
            if (room.IsPvp) Remember(room);
        }
    }
}
