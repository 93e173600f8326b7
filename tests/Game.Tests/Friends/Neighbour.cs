using System.Net.Sockets;
using Google.FlatBuffers;

namespace Varno.Game.Tests;

/// <summary>Another player at the community server, who speaks the bare protocol: the game itself has only one.</summary>
internal sealed class Neighbour : IDisposable
{
    private readonly TcpClient _client = new() { NoDelay = true, ReceiveTimeout = 10_000 };
    private readonly NetworkStream _stream;

    public Neighbour(string id, string token, int port, int zone = 1)
    {
        Id = id;
        _client.Connect("127.0.0.1", port);
        _stream = _client.GetStream();
        var answer = Hear<RSChatLogin>(FlatBufferCCHelper.CreateRQChatLogin(SocketCommon.ProtocolVersion, token, id, zone));
        Assert.Equal((int)Code.COMMUNITY_USER_LOGIN_SUCCESS, answer.Result);
    }

    public string Id { get; }

    /// <summary>Sends messages, and returns what the server has to say.</summary>
    public List<IFlatbufferObject> Say(params SendProtocol[] messages)
    {
        _stream.Write(SocketFrame.Wrap(SocketFrame.Encrypt(SocketPacket.WriteUp(messages), CodecSettings.EncryptKey, CodecSettings.Iv)));
        var edge = new byte[SocketFrame.Edge];
        _stream.ReadExactly(edge);
        var body = new byte[SocketFrame.ReadLength(edge)];
        _stream.ReadExactly(body);
        _stream.ReadExactly(edge);
        var heard = new List<RecvProtocol>();
        SocketPacket.ReadDown(SocketFrame.Decrypt(body, CodecSettings.EncryptKey, CodecSettings.Iv), heard, (_, _) => { });
        return [.. heard.Select(m => FlatBufferCCDeserializer.Deserialize((CC)(byte)m.Type, m.Data!)).OfType<IFlatbufferObject>()];
    }

    /// <summary>The one message of a kind that the server has to say.</summary>
    public T Hear<T>(params SendProtocol[] messages) => Assert.Single(Say(messages).OfType<T>());

    /// <summary>What came of something that was done to the friend lists.</summary>
    public Code Try(SendProtocol order) => (Code)Hear<RSFriendMessage>(order).Result;

    public void Dispose() => _client.Dispose();
}
