using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Varno.Game.Tests;

/// <summary>A server that does what a test tells it: it answers each frame with the bytes that the test gives, and for null closes the link.</summary>
internal sealed class SocketPeer : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly List<TcpClient> _clients = [];
    private readonly Func<byte[], byte[]?> _answer;

    /// <summary>What links work with; a test may change it between frames.</summary>
    public (string Key, string Iv) Cipher = (CodecSettings.EncryptKey, CodecSettings.Iv);
    public bool IsCiphered = true;

    public SocketPeer(Func<byte[], byte[]?> answer)
    {
        _answer = answer;
        _listener.Start();
        new Thread(Accept) { IsBackground = true }.Start();
    }

    /// <summary>A room that keeps what a player tells the others, and says nothing.</summary>
    public static SocketPeer Room(ConcurrentQueue<string> told) => new(said =>
    {
        foreach (SendProtocol message in SocketPacket.ReadUp(said))
            if (FlatBufferCBDeserializer.DeserializeRequest((CB)(byte)message.Type, message.Data ?? []) is RQBroadcastToRoom news) told.Enqueue(news.Action);
        return [];
    }) { IsCiphered = false };

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    /// <summary>A good frame with these messages.</summary>
    public byte[] Frame(params SendProtocol[] messages) => Packet(SocketPacket.WriteDown(messages));

    /// <summary>A good frame around any packet.</summary>
    public byte[] Packet(byte[] packet) =>
        SocketFrame.Wrap(IsCiphered ? SocketFrame.Encrypt(packet, Cipher.Key, Cipher.Iv) : LZ4Helper.EncodeWithHeader(packet));

    private void Accept()
    {
        try
        {
            while (true)
            {
                TcpClient client = _listener.AcceptTcpClient();
                lock (_clients) _clients.Add(client);
                new Thread(() => Serve(client)) { IsBackground = true }.Start();
            }
        }
        catch (Exception e) when (e is SocketException or InvalidOperationException) { }
    }

    private void Serve(TcpClient client)
    {
        try
        {
            using NetworkStream stream = client.GetStream();
            var edge = new byte[4];
            while (true)
            {
                stream.ReadExactly(edge);
                var body = new byte[SocketFrame.ReadLength(edge)];
                stream.ReadExactly(body);
                stream.ReadExactly(edge);
                if (_answer(IsCiphered ? SocketFrame.Decrypt(body, Cipher.Key, Cipher.Iv) : LZ4Helper.DecodeWithHeader(body)) is not { } answer) return;
                stream.Write(answer);
            }
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException or InvalidOperationException) { }
    }

    /// <summary>Sends bytes to the newest client unasked.</summary>
    public void Push(byte[] bytes)
    {
        TcpClient client;
        lock (_clients) client = _clients[^1];
        try { client.GetStream().Write(bytes); }
        catch (Exception e) when (e is IOException or ObjectDisposedException or InvalidOperationException) { }
    }

    /// <summary>Says that nothing more comes for a client, counted from 0, but goes on listening. One whose link stands may not have been let in yet: he is waited for.</summary>
    public void FallSilent(int client)
    {
        SpinWait.SpinUntil(() => { lock (_clients) return _clients.Count > client; }, 60_000);
        lock (_clients) _clients[client].Client.Shutdown(SocketShutdown.Send);
    }

    /// <summary>Closes all links, in the middle of whatever they do.</summary>
    public void HangUp()
    {
        lock (_clients) _clients.ForEach(c => c.Dispose());
    }

    public void Dispose()
    {
        _listener.Dispose();
        HangUp();
    }
}
