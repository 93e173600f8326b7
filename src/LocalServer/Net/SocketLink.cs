using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace Varno.LocalServer;

/// <summary>One connected client: reads its frames, has them answered, and keeps what is to be told to it until its next frame.</summary>
/// <param name="gate">Whoever holds it has the server's rules for itself.</param>
internal abstract class SocketLink(TcpClient client, object gate) : IDisposable
{
    // Room for a body is made as its bytes arrive: a length alone costs nothing.
    private const int FirstRoom = 1 << 16;
    /// <summary>What a game has to say at a time is far less. While one client is answered, all others wait.</summary>
    protected const int LongestPacket = 1 << 20;
    private const int MostMessages = 1000;
    /// <summary>Bytes that wait for a client, or are its answers. The longest list that a game asks for is far shorter.</summary>
    public const int MostNews = 8 << 20;

    /// <summary>What a message takes beside its bytes.</summary>
    private const int Wrapping = 64;

    /// <summary>Seconds after which another machine is asked whether it is still there, and between the few further times.</summary>
    private const int LongestSilence = 20, Patience = 5;

    private readonly List<SendProtocol> _news = [];
    private long _newsLength;
    private bool _isFull;

    /// <summary>By which address the client has found this server: it finds the others there, too.</summary>
    public string Host { get; private set; } = "";

    /// <summary>Sends a message along with the next answer. Whoever has too much to hear doesn't listen, or asks for more than a game would, and is given up.</summary>
    public void Tell(SendProtocol message)
    {
        if (_isFull) return;
        _news.Add(message);
        _newsLength += Wrapping + (message.Data?.Length ?? 0);
        if (_newsLength <= MostNews) return;
        _isFull = true;
        _news.Clear();
        client.Dispose();
    }

    /// <summary>What hostile or broken clients cause: it ends their link and nothing else.</summary>
    public static bool IsOutsideFault(Exception e) =>
        e is IOException or SocketException or ObjectDisposedException or InvalidDataException or CryptographicException;

    /// <summary>The server has ended: nobody is answered any more.</summary>
    protected virtual bool IsClosed => false;

    protected abstract void Answer(byte type, byte[] data);
    /// <summary>All messages of a frame have been answered.</summary>
    protected virtual void Answered() { }
    /// <summary>Who has logged in by this link; nobody before.</summary>
    protected abstract string? Speaker { get; }
    /// <summary>The client has hung up.</summary>
    protected abstract void Left();

    protected virtual byte[] Seal(byte[] packet) => SocketFrame.Encrypt(packet, CodecSettings.EncryptKey, CodecSettings.Iv);
    protected virtual byte[] Open(byte[] body) => SocketFrame.Decrypt(body, CodecSettings.EncryptKey, CodecSettings.Iv, LongestPacket);

    /// <param name="visitors">Who comes from other machines.</param>
    public async Task Run(Visitors visitors)
    {
        client.NoDelay = true;
        IPAddress own = ((IPEndPoint)client.Client.LocalEndPoint!).Address;
        Host = $"{own}";
        // Whoever sleeps or has lost his network says nothing more, and his line would stay for ever.
        if (!IPAddress.IsLoopback(own))
        {
            client.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
            client.Client.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, LongestSilence);
            client.Client.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, Patience);
        }
        IPAddress? from = (client.Client.RemoteEndPoint as IPEndPoint)?.Address;
        NetworkStream stream = client.GetStream();
        try
        {
            while (await ReadPacket(stream) is { } packet)
            {
                byte[]? answer = null;
                await visitors.AnswerFrame(from, () => answer = Answer(packet));
                if (answer is null) return;
                await stream.WriteAsync(answer);
            }
        }
        finally
        {
            lock (gate) Left();
        }
    }

    /// <summary>The frame that answers a packet; null once the server has ended.</summary>
    private byte[]? Answer(byte[] packet)
    {
        List<SendProtocol> requests = SocketPacket.ReadUp(packet);
        if (requests.Count > MostMessages) throw new InvalidDataException($"{requests.Count} messages at a time");
        byte[] answer;
        lock (gate)
        {
            if (IsClosed) return null;
            foreach (SendProtocol request in requests)
            {
                Answer((byte)request.Type, request.Data ?? []);
                if (_isFull) throw new InvalidDataException("too much is to be told");
            }
            Answered();
            answer = SocketPacket.WriteDown(_news);
            _news.Clear();
            _newsLength = 0;
        }
        return SocketFrame.Wrap(Seal(answer));
    }

    /// <summary>The next packet; null when the client has hung up.</summary>
    private async Task<byte[]?> ReadPacket(NetworkStream stream)
    {
        var edge = new byte[SocketFrame.Edge];
        if (await stream.ReadAtLeastAsync(edge, edge.Length, throwOnEndOfStream: false) < edge.Length) return null;
        int length = SocketFrame.ReadLength(edge);
        // What doesn't shrink grows a little when it is packed.
        if (length > 2 * LongestPacket) throw new InvalidDataException($"a frame of {length} bytes");
        byte[] body = await ReadBody(stream, length);
        await stream.ReadExactlyAsync(edge);
        if (!SocketFrame.IsWhole(body, edge)) throw new InvalidDataException("a frame was damaged on its way");
        return Open(body);
    }

    private static async Task<byte[]> ReadBody(NetworkStream stream, int length)
    {
        var body = new byte[Math.Min(length, FirstRoom)];
        for (int got = 0; got < length; got = body.Length)
        {
            if (got == body.Length) Array.Resize(ref body, (int)Math.Min(length, 2L * got));
            await stream.ReadExactlyAsync(body.AsMemory(got));
        }
        return body;
    }

    /// <summary>Hangs up if it is this player's. Nothing that he has sent before counts any more.</summary>
    public void HangUp(string player)
    {
        lock (gate)
        {
            if (Speaker != player) return;
            Left();
        }
        Dispose();
    }

    public void Dispose() => client.Dispose();
}
