using Google.FlatBuffers;

namespace Varno.LocalServer.Rooms;

/// <summary>By which rules players gather before a battle. This part opens and closes their rooms; others let players in and begin the battle.</summary>
/// <param name="battles">Opens a room as soon as those who have gathered are ready.</param>
/// <param name="seals">Tells what players bring.</param>
/// <param name="isLoggedIn">Whether the game server gave this player (first) this service token (second).</param>
/// <param name="enter">Asks the game server to let a player (first) into a stage (second); the third is false if it's only a question.</param>
internal sealed partial class Gathering(BattleRooms battles, Seals seals, ServerTables tables, Func<string, string, bool> isLoggedIn, Func<string, int, bool, Task<Code>> enter)
{
    private const int MostMembers = 4, LongestName = 64;

    private readonly Dictionary<string, PrepareRoom> _rooms = [];

    public BattleRooms Battles => battles;
    /// <summary>Who is in by which link.</summary>
    public Dictionary<string, MatchLink> Players { get; } = [];

    /// <summary>Where clients reach both servers, on the host by which they are here.</summary>
    public int Port { get; set; }
    public int BattlePort { get; set; }

    public bool IsLoggedIn(string player, string token) => isLoggedIn(player, token);

    /// <summary>Against each other every second one is in the other team.</summary>
    private static sbyte Team(bool isPvp, int place) => (sbyte)(isPvp ? place % 2 : 0);

    public void Answer(MatchLink link, IFlatbufferObject request)
    {
        switch (request)
        {
            case RQCreatePVEPrepareRoom r: Create(link, r); break;
            case RQPVEPrepareRoomList r: ListRooms(link, [r.Stageid]); break;
            case RQPVEPrepareRoomListV2 r: ListRooms(link, [.. Enumerable.Range(0, r.StageidLength).Select(r.Stageid)]); break;
            case RQJoinPrepareRoom r: Join(link, r); break;
            case RQLeavePrepareRoom:
                Leave(link);
                link.Tell(FlatBufferCMHelper.CreateRSLeavePrepareRoom());
                break;
            case RQKickRoomMember r: SendAway(link, r.Playerid); break;
            case RQChangeRoomSetting r: Change(link, r); break;
            case RQChangePrepareSetting r: Change(link, r.Sealedbattlesetting); break;
            case RQSetPreparedOrNot r: SetReady(link, r.Prepared); break;
            case RQPVEPrepareRoomStart: Start(link, FlatBufferCMHelper.CreateRSPVEPrepareRoomStart); break;
            case RQCreatePVPPrepareRoom r: Create(link, r); break;
            case RQPVPPrepareRoomList r: ListDuels(link, r.Pvptype, r.Stageid, null, FlatBufferCMHelper.CreateRSPVPPrepareRoomList); break;
            case RQPVPPrepareTargetRoomList r:
                ListDuels(link, r.Pvptype, r.Stageid, [.. Enumerable.Range(0, r.TargetidLength).Select(r.Targetid)], FlatBufferCMHelper.CreateRSPVPPrepareTargetRoomList);
                break;
            case RQPVPInviteCodeMatch r: FindByCode(link, r); break;
            case RQPVPPrepareRoomInfo r: Describe(link, r.RoomID ?? ""); break;
            case RQPVPContinueRoomFind r: FindContinued(link, r.Playerid ?? ""); break;
            case RQPVPFriendRoomStart: Start(link, FlatBufferCMHelper.CreateRSPVPFriendRoomStart); break;
            default: AnswerMatch(link, request); break;
        }
    }

    /// <summary>What concerns players who are looked for each other.</summary>
    partial void AnswerMatch(MatchLink link, IFlatbufferObject request);
    partial void LeaveMatch(MatchLink link);

    /// <summary>The client has left, hung up, or speaks for somebody else now.</summary>
    public void Leave(MatchLink link)
    {
        LeaveMatch(link);
        LeaveFriends(link);
        LeaveRoom(link);
    }

    private void LeaveRoom(MatchLink link)
    {
        if (RoomOf(link) is { } room) Remove(room, room.Find(link)!);
    }

    private PrepareRoom? RoomOf(MatchLink link) => _rooms.Values.FirstOrDefault(room => room.Find(link) is not null);

    /// <summary>The next one owns the room if the owner goes. Nobody keeps an empty room.</summary>
    private void Remove(PrepareRoom room, Member gone)
    {
        bool wasOwner = room.Members[0] == gone;
        room.Members.Remove(gone);
        room.TellAll(FlatBufferCMHelper.CreateNTLeavePrepareRoom(gone.Player));
        if (room.Members is not [var next, ..]) _rooms.Remove(room.Id);
        else if (wasOwner)
        {
            room.TellAll(FlatBufferCMHelper.CreateNTPrepareRoomOwnerChange(next.Player));
            next.Link.Tell(FlatBufferCMHelper.CreateNTRoomOwner());
        }
    }
}
