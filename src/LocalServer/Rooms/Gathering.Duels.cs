namespace Varno.LocalServer.Rooms;

/// <summary>Rooms for friends who fight each other. They find each other by name, by a code, or again after a fight.</summary>
internal sealed partial class Gathering
{
    private const short Duel = 2;

    /// <summary>With whom a player has fought last.</summary>
    private readonly Dictionary<string, string> _opponents = [];

    private void Create(MatchLink link, RQCreatePVPPrepareRoom r)
    {
        var room = new PrepareRoom(BattleRooms.NewId(true), isPvp: true)
        {
            Type = r.Pvptype, Stage = r.Stageid, Capacity = Seats(r.Stageid), Name = Short(r.Roomname), IsPublic = r.Ispublic, IsContinued = r.Iscontinue,
        };
        (Code result, string setting) = Open(link, room, r.Sealedbattlesetting);
        link.Tell(FlatBufferCMHelper.CreateRSCreatePVPPrepareRoom((int)result, link.Host, Port, room.Id, setting, room.Code));
    }

    /// <summary>Where two fight, both meet in the room. Where teams do, it gathers one of them.</summary>
    private short Seats(int stage) => tables.Of<STAGE_TABLE>().TryGetValue(stage, out STAGE_TABLE? row) && StageEntry.TeamSize(row) is > 1 and var size ? (short)size : Duel;

    /// <summary>Lists what is open to all, or only where one of certain players is.</summary>
    private void ListDuels(MatchLink link, int type, int stage, HashSet<string>? with, Func<short, string[], string[], short[], short[], string[], int[], SendProtocol> answer)
    {
        PrepareRoom[] rooms = [.. OpenRooms(link, true).Where(room => room.Type == type && room.Stage == stage && (with is null || room.Members.Exists(m => with.Contains(m.Player))))];
        link.Tell(answer((short)rooms.Length, [.. rooms.Select(r => r.Id)], [.. rooms.Select(r => r.Name)], [.. rooms.Select(r => r.Capacity)], [.. rooms.Select(r => (short)r.Members.Count)],
            [.. rooms.Select(_ => link.Host)], [.. rooms.Select(_ => Port)]));
    }

    private void FindByCode(MatchLink link, RQPVPInviteCodeMatch r)
    {
        PrepareRoom? room = _rooms.Values.FirstOrDefault(room => room.IsPvp && room.Type == r.Pvptype && room.Stage == r.Stageid && room.Code == r.Invitecode);
        // Only the owner can have told him the new code.
        room?.Unwelcome.Remove(link.Player);
        link.Tell(FlatBufferCMHelper.CreateRSPVPInviteCodeMatch((int)(room is null ? Code.MATCH_APPLY_REDIS_CACHE_FAIL : Code.MATCH_APPLY_SUCCESS), room?.Id ?? ""));
    }

    /// <summary>Its code only members hear: whoever was sent away still knows the id.</summary>
    private void Describe(MatchLink link, string id)
    {
        link.Tell(_rooms.GetValueOrDefault(id) is { } room
            ? FlatBufferCMHelper.CreateRSPVPPrepareRoomInfo((int)Code.MATCH_APPLY_SUCCESS, id, room.Type, room.Stage, room.Capacity, link.Host, Port, room.Find(link) is null ? "" : room.Code)
            : FlatBufferCMHelper.CreateRSPVPPrepareRoomInfo((int)Code.MATCH_APPLY_REDIS_CACHE_FAIL, id, 0, 0, 0, link.Host, Port, ""));
    }

    private void Remember(PrepareRoom room)
    {
        if (room.Members is [var one, var other]) (_opponents[one.Player], _opponents[other.Player]) = (other.Player, one.Player);
    }

    /// <summary>Finds the room in which a player waits for his last opponent, and for nobody else.</summary>
    private void FindContinued(MatchLink link, string owner)
    {
        PrepareRoom? room = _opponents.GetValueOrDefault(owner) == link.Player ? _rooms.Values.FirstOrDefault(room => room.IsContinued && room.Members[0].Player == owner) : null;
        link.Tell(FlatBufferCMHelper.CreateRSPVPContinueRoomFind((int)(room is null ? Code.MATCH_CONTINUE_ROOM_FOUND_FAIL : Code.MATCH_CONTINUE_ROOM_FOUND_SUCCESS), room?.Id ?? ""));
    }
}
