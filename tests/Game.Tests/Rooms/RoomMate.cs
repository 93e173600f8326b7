using Google.FlatBuffers;

namespace Varno.Game.Tests;

/// <summary>A player at the match server, with what he brings into battles.</summary>
internal sealed class RoomMate : Mate
{
    public RoomMate(string id, string token, string name, string setting, int port, string host = "127.0.0.1") : base(id, port, host)
    {
        (Token, Setting) = (token, setting);
        Say(FlatBufferCMHelper.CreateRQMatchLogin(SocketCommon.ProtocolVersion, token, id, name, "EU"));
        var answer = Next<RSMatchLogin>();
        Assert.Equal(((int)Code.MATCH_LOGIN_SUCCESS, host), (answer.Result, answer.Ip));
    }

    public string Token { get; }
    /// <summary>Under the game server's seal.</summary>
    public string Setting { get; }

    protected override IFlatbufferObject? Read(RecvProtocol message) => FlatBufferCMDeserializer.Deserialize((CM)(byte)message.Type, message.Data!);

    /// <summary>Goes into the battle for which the room has gathered.</summary>
    public BattleMate Fight(int port, string room, int stage, bool isDuel = false) => new(Id, Token, port, room, stage, isDuel);
}
