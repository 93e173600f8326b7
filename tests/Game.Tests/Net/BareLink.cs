using System.Net.Sockets;

namespace Varno.Game.Tests;

/// <summary>Another player's line to a socket server, in the bare protocol: the game itself has only one.</summary>
internal abstract class BareLink : IDisposable
{
    private readonly TcpClient _client = new() { NoDelay = true, ReceiveTimeout = 60_000 };
    private readonly NetworkStream _stream;

    protected BareLink(int port, string host = "127.0.0.1")
    {
        _client.Connect(host, port);
        _stream = _client.GetStream();
    }

    /// <summary>Sends messages, and returns what the server has to say.</summary>
    protected List<RecvProtocol> Exchange(SendProtocol[] messages)
    {
        _stream.Write(SocketFrame.Wrap(Seal(SocketPacket.WriteUp(messages))));
        var edge = new byte[SocketFrame.Edge];
        _stream.ReadExactly(edge);
        var body = new byte[SocketFrame.ReadLength(edge)];
        _stream.ReadExactly(body);
        _stream.ReadExactly(edge);
        var heard = new List<RecvProtocol>();
        SocketPacket.ReadDown(Open(body), heard, (_, _) => { });
        return heard;
    }

    protected virtual byte[] Seal(byte[] packet) => SocketFrame.Encrypt(packet, CodecSettings.EncryptKey, CodecSettings.Iv);
    protected virtual byte[] Open(byte[] body) => SocketFrame.Decrypt(body, CodecSettings.EncryptKey, CodecSettings.Iv);

    public void Dispose() => _client.Dispose();
}
