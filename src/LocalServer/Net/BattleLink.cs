using System.Net.Sockets;
using Google.FlatBuffers;

namespace Varno.LocalServer;

/// <summary>A client of the battle server. Speed counts there: its packets are packed, not enciphered.</summary>
/// <param name="players">Who is in by which link.</param>
internal sealed class BattleLink(TcpClient client, Func<string, string, bool> isLoggedIn, Dictionary<string, BattleLink> players) : SocketLink(client, players)
{
    private string _player = "";

    protected override byte[] Seal(byte[] packet) => LZ4Helper.EncodeWithHeader(packet);
    protected override byte[] Open(byte[] body) => LZ4Helper.DecodeWithHeader(body, LongestPacket);

    protected override void Answer(byte type, byte[] data)
    {
        IFlatbufferObject? request = FlatBufferCBDeserializer.DeserializeRequest((CB)type, data);
        if (request is RQBattleLogin login) Tell(FlatBufferCBHelper.CreateRSBattleLogin((int)LogIn(login)));
        // Nobody is served before the login.
        else if (_player != "" && FindAnswer(request) is { } answer) Tell(answer);
    }

    private static SendProtocol? FindAnswer(IFlatbufferObject? request) => request switch
    {
        RQHeartBeat => FlatBufferCBHelper.CreateRSHeartBeat(),
        RQCreateJoinPVPLockedRoom => FlatBufferCBHelper.CreateRSCreateJoinPVPLockedRoom((int)Code.BATTLE_LOCKEDROOM_CLOSING),
        RQCreateJoinPVELockedRoom => FlatBufferCBHelper.CreateRSCreateJoinPVELockedRoom((int)Code.BATTLE_LOCKEDROOM_CLOSING),
        _ => null,
    };

    private Code LogIn(RQBattleLogin login)
    {
        string id = login.Playerid ?? "";
        if (id == "" || !isLoggedIn(id, login.Token ?? "")) return Code.BATTLE_LOGIN_INVALID_TOKEN;
        Left();
        // A player is in one place: the newest link speaks for it.
        if (players.TryGetValue(id, out BattleLink? old)) old._player = "";
        players[_player = id] = this;
        return Code.BATTLE_LOGIN_SUCCESS;
    }

    protected override void Left()
    {
        if (_player != "") players.Remove(_player);
        _player = "";
    }
}
