using System.Net.Sockets;
using System.Security.Cryptography;

namespace Varno.LocalServer;

/// <summary>One connected client: reads its frames, has them answered, and keeps what is to be told to it until its next frame.</summary>
internal sealed class CommunityLink(TcpClient client, Community community) : IDisposable
{
    // Room for a body is made as its bytes arrive: a length alone costs nothing.
    private const int FirstRoom = 1 << 16;

    private readonly List<SendProtocol> _news = [];

    /// <summary>Who this is, once the login has succeeded.</summary>
    public PlayerRecord? Player { get; set; }

    /// <summary>Sends a message along with the next answer.</summary>
    public void Tell(SendProtocol message) => _news.Add(message);

    /// <summary>What hostile or broken clients cause: it ends their link and nothing else.</summary>
    public static bool IsOutsideFault(Exception e) =>
        e is IOException or SocketException or ObjectDisposedException or InvalidDataException or CryptographicException;

    public async Task Run()
    {
        client.NoDelay = true;
        NetworkStream stream = client.GetStream();
        try
        {
            while (await ReadPacket(stream) is { } packet)
            {
                List<SendProtocol> requests = SocketPacket.ReadUp(packet);
                byte[] answer;
                lock (community)
                {
                    if (community.IsClosed) return;
                    foreach (SendProtocol request in requests) community.Answer(this, (CC)(byte)request.Type, request.Data ?? []);
                    community.Keep();
                    answer = SocketPacket.WriteDown(_news);
                    _news.Clear();
                }
                await stream.WriteAsync(SocketFrame.Wrap(SocketFrame.Encrypt(answer, CodecSettings.EncryptKey, CodecSettings.Iv)));
            }
        }
        finally
        {
            lock (community)
            {
                community.Leave(this);
                if (!community.IsClosed) community.Keep();
            }
        }
    }

    /// <summary>The next packet; null when the client has hung up.</summary>
    private static async Task<byte[]?> ReadPacket(NetworkStream stream)
    {
        var edge = new byte[SocketFrame.Edge];
        if (await stream.ReadAtLeastAsync(edge, edge.Length, throwOnEndOfStream: false) < edge.Length) return null;
        byte[] body = await ReadBody(stream, SocketFrame.ReadLength(edge));
        await stream.ReadExactlyAsync(edge);
        if (!SocketFrame.IsWhole(body, edge)) throw new InvalidDataException("a frame was damaged on its way");
        return SocketFrame.Decrypt(body, CodecSettings.EncryptKey, CodecSettings.Iv);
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

    public void Dispose() => client.Dispose();
}
