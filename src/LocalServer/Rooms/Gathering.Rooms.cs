namespace Varno.LocalServer.Rooms;

/// <summary>Lets players into rooms, and carries what changes there.</summary>
internal sealed partial class Gathering
{
    private static string Short(string? text) => AccountRules.Plain(text ?? "", LongestName);

    private void Create(MatchLink link, RQCreatePVEPrepareRoom r)
    {
        var room = new PrepareRoom(BattleRooms.NewId(false), isPvp: false)
        {
            Stage = r.Stageid, Capacity = Math.Clamp(r.Capacity, (short)1, (short)MostMembers), Name = Short(r.Roomname), Condition = Short(r.Condition), IsPublic = r.Ispublic,
        };
        (Code result, string setting) = Open(link, room, r.Sealedbattlesetting);
        link.Tell(FlatBufferCMHelper.CreateRSCreatePVEPrepareRoom((int)result, link.Host, Port, room.Id, setting));
    }

    /// <summary>Opens a room for its first member, and tells with what that one comes.</summary>
    private (Code, string Setting) Open(MatchLink link, PrepareRoom room, string? sealedSetting)
    {
        Leave(link);
        if (!Fits(room, room.Stage)) return (Code.MATCH_CREATEROOM_FAIL, "");
        if (seals.Open(link.Player, sealedSetting) is not { } setting) return (Code.MATCH_CREATEROOM_UNSEAL_BATTLESETTING_FAIL, "");
        _rooms[room.Id] = room;
        room.Members.Add(new(link) { Setting = setting });
        return (Code.MATCH_CREATEROOM_SUCCESS, setting);
    }

    private bool Fits(PrepareRoom room, int id) =>
        tables.Of<STAGE_TABLE>().TryGetValue(id, out STAGE_TABLE? stage) && (StageType)stage.n_TYPE is StageType.Season or StageType.PVP == room.IsPvp;

    private IEnumerable<PrepareRoom> OpenRooms(MatchLink link, bool isPvp) =>
        _rooms.Values.Where(room => room.IsPvp == isPvp && room is { IsPublic: true, IsFull: false, IsStarting: false } && !room.Unwelcome.Contains(link.Player));

    /// <summary>Whoever looks through several stages reads behind a room's condition which one it is for.</summary>
    private void ListRooms(MatchLink link, HashSet<int> stages)
    {
        PrepareRoom[] rooms = [.. OpenRooms(link, false).Where(room => stages.Contains(room.Stage))];
        link.Tell(FlatBufferCMHelper.CreateRSPVEPrepareRoomList((short)rooms.Length, [.. rooms.Select(r => r.Id)], [.. rooms.Select(r => r.Name)], [.. rooms.Select(r => r.Members[0].Name)],
            [.. rooms.Select(r => $"{r.Condition.Split(',')[0]},{r.Stage}")], [.. rooms.Select(r => r.Capacity)], [.. rooms.Select(r => (short)r.Members.Count)], [.. rooms.Select(_ => link.Host)], [.. rooms.Select(_ => Port)]));
    }

    private void Join(MatchLink link, RQJoinPrepareRoom r)
    {
        PrepareRoom? room = _rooms.GetValueOrDefault(r.RoomID ?? "");
        // Who is in already has one place, however often he asks.
        if (room?.Find(link) is not null)
        {
            link.Tell(FlatBufferCMHelper.CreateRSJoinPrepareRoom((int)Code.MATCH_JOINROOM_SUCCESS, room.IsChallenge));
            return;
        }
        if (room is { IsStarting: false }) Leave(link);
        string? setting = seals.Open(link.Player, r.Sealedbattlesetting);
        Code result = room is null || room.IsFull || room.IsStarting || room.Unwelcome.Contains(link.Player) ? Code.MATCH_JOINROOM_FULL : setting is null ? Code.MATCH_JOINROOM_UNSEAL_BATTLESETTING_FAIL : Code.MATCH_JOINROOM_SUCCESS;
        link.Tell(FlatBufferCMHelper.CreateRSJoinPrepareRoom((int)result, room?.IsChallenge ?? false));
        if (result != Code.MATCH_JOINROOM_SUCCESS) return;
        room!.Members.Add(new(link) { Setting = setting! });
        room.TellAll(FlatBufferCMHelper.CreateNTJoinPrepareRoom([.. room.Members.Select(m => m.Player)], [.. room.Members.Select(m => m.Name)], [.. room.Members.Select(m => m.Setting)]));
    }

    /// <summary>The owner sends somebody away, but nobody once the battle is being opened.</summary>
    private void SendAway(MatchLink link, string? player)
    {
        link.Tell(FlatBufferCMHelper.CreateRSKickRoomMember());
        if (RoomOf(link) is not { IsStarting: false } room || !room.IsOwner(link) || room.Members.Find(m => m.Player == player && m.Link != link) is not { } gone) return;
        gone.Link.Tell(FlatBufferCMHelper.CreateNTLeavePrepareRoom(gone.Player));
        Remove(room, gone);
        room.Unwelcome.Add(gone.Player);
        room.ChangeCode();
    }

    /// <summary>Whoever is asked by the owner may come, also if he was sent away before.</summary>
    public void Invite(string owner, string id, string player)
    {
        lock (battles)
            if (_rooms.GetValueOrDefault(id) is { } room && room.Members[0].Player == owner) room.Unwelcome.Remove(player);
    }

    private void Change(MatchLink link, RQChangeRoomSetting r)
    {
        link.Tell(FlatBufferCMHelper.CreateRSChangeRoomSetting());
        if (RoomOf(link) is not { IsStarting: false } room || !room.IsOwner(link) || !Fits(room, r.Stageid)) return;
        // Only stages with a second set of rules can be made harder.
        bool isChallenge = r.Ischallenge && tables.Of<STAGE_TABLE>()[r.Stageid].n_SECRET != 0;
        // Nobody has agreed to another stage yet, or to harder rules.
        if (room.Stage != r.Stageid || isChallenge && !room.IsChallenge)
            foreach (Member member in room.Members.Skip(1))
            {
                member.IsReady = false;
                room.TellAll(FlatBufferCMHelper.CreateNTSetPreparedOrNot(member.Player, false));
            }
        room.Stage = r.Stageid;
        // Whoever has taken a room over doesn't know its name, or for whom it was opened.
        if (!string.IsNullOrEmpty(r.Roomname)) (room.IsPublic, room.Condition, room.Name) = (r.Ispublic, Short(r.Condition), Short(r.Roomname));
        room.IsChallenge = isChallenge;
        room.TellAll(FlatBufferCMHelper.CreateNTChangeRoomSetting(room.IsChallenge));
    }

    /// <summary>Somebody comes with another hero or other weapons.</summary>
    private void Change(MatchLink link, string? sealedSetting)
    {
        if (RoomOf(link) is not { } room) return;
        string? setting = seals.Open(link.Player, sealedSetting);
        link.Tell(FlatBufferCMHelper.CreateRSChangePrepareSetting((int)(setting is null ? Code.MATCH_CHANGESETTING_UNSEAL_BATTLESETTING_FAIL : Code.MATCH_CHANGESETTING_SUCCESS)));
        if (setting is null || room.Find(link) is not { } member) return;
        member.Setting = setting;
        room.TellAll(FlatBufferCMHelper.CreateNTChangePrepareSetting(member.Player, setting));
    }

    private void SetReady(MatchLink link, bool isReady)
    {
        link.Tell(FlatBufferCMHelper.CreateRSSetPreparedOrNot((int)Code.MATCH_SETREADY_SUCCESS));
        if (RoomOf(link) is not { IsStarting: false } room) return;
        room.Find(link)!.IsReady = isReady;
        room.TellAll(FlatBufferCMHelper.CreateNTSetPreparedOrNot(link.Player, isReady));
    }
}
