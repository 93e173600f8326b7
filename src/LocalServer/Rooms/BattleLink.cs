using System.Net.Sockets;
using Google.FlatBuffers;

namespace Varno.LocalServer.Rooms;

/// <summary>A client of the battle server. Speed counts there: its packets are packed, not enciphered, and come every few milliseconds, so that news need no push.</summary>
internal sealed class BattleLink(TcpClient client, Func<string, string, bool> isLoggedIn, BattleRooms rooms) : SocketLink(client, rooms)
{
    private BattleRoom? _room;

    /// <summary>Empty before the login.</summary>
    public string Player { get; private set; } = "";
    public long LastHeard { get; private set; } = rooms.Now;

    protected override byte[] Seal(byte[] packet) => LZ4Helper.EncodeWithHeader(packet);
    protected override byte[] Open(byte[] body) => LZ4Helper.DecodeWithHeader(body, LongestPacket);

    protected override void Answer(byte type, byte[] data)
    {
        IFlatbufferObject? request = FlatBufferCBDeserializer.DeserializeRequest((CB)type, data);
        if (request is RQBattleLogin login) Tell(FlatBufferCBHelper.CreateRSBattleLogin((int)LogIn(login)));
        // Nobody is served before the login.
        else if (Player != "") Answer(request);
    }

    private void Answer(IFlatbufferObject? request)
    {
        switch (request)
        {
            case RQHeartBeat: Tell(FlatBufferCBHelper.CreateRSHeartBeat()); break;
            case RQCreateJoinPVELockedRoom r: Enter(r.RoomID, false, r.Stageid, FlatBufferCBHelper.CreateRSCreateJoinPVELockedRoom); break;
            case RQCreateJoinPVPLockedRoom r: Enter(r.RoomID, true, null, FlatBufferCBHelper.CreateRSCreateJoinPVPLockedRoom); break;
            case RQLockStepMoveForward r: _room?.Pace(Player, isAwaited: !r.OncePause); break;
            case RQLeaveBattleRoom:
                _room?.Pace(Player, isAwaited: false);
                LeaveRoom();
                Tell(FlatBufferCBHelper.CreateRSLeaveBattleRoom());
                break;
            case RQBroadcastToRoom { Action: { } text }: _room?.Carry(Player, text); break;
            case RQBroadcastBinaryToRoom r: _room?.Carry(Player, r.GetByteActionArray() ?? [], toAll: false); break;
            case RQBroadcastToRoomIncludeSelf r: _room?.Carry(Player, r.GetByteActionArray() ?? [], toAll: true); break;
        }
    }

    private void Enter(string? id, bool isPvp, int? stage, Func<int, SendProtocol> answer)
    {
        LeaveRoom();
        BattleRoom? room = rooms.Find(id);
        Code result = room?.Enter(this, isPvp, stage) ?? Code.BATTLE_LOCKEDROOM_ALREADY_REMOVED;
        Tell(answer((int)result));
        if (result != Code.BATTLE_LOCKEDROOM_SUCCESS) return;
        _room = room;
        room!.Entered(Player);
    }

    protected override void Answered()
    {
        LastHeard = rooms.Now;
        rooms.Look();
    }

    private Code LogIn(RQBattleLogin login)
    {
        string id = login.Playerid ?? "";
        if (id == "" || !isLoggedIn(id, login.Token ?? "")) return Code.BATTLE_LOGIN_INVALID_TOKEN;
        Left();
        // A player is in one place: the newest link speaks for it.
        if (rooms.Players.TryGetValue(id, out BattleLink? old)) old.Left();
        rooms.Players[Player = id] = this;
        return Code.BATTLE_LOGIN_SUCCESS;
    }

    private void LeaveRoom()
    {
        _room?.Leave(Player);
        _room = null;
    }

    protected override string? Speaker => Player;

    protected override void Left()
    {
        LeaveRoom();
        if (Player != "") rooms.Players.Remove(Player);
        Player = "";
    }
}
