using System.Net.Sockets;

namespace Varno.Game;

/// <summary>A link that works in turns: one packet up, then one down.</summary>
public class SocketConnectionSync : SocketConnection
{
    private const int RetryLimit = 1000;

    private readonly ManualResetEventSlim _closed = new();
    private NetworkStream? netStream;

    /// <summary>The answer to the last packet hasn't come yet; until then no other may go up.</summary>
    public bool IsWaitingResponse { get; private set; }

    protected override void OnOpened(TcpClient client) => netStream = client.GetStream();

    public override void Disconnect()
    {
        _closed.Set();
        base.Disconnect();
    }

    public override void Send(byte[] rawData)
    {
        if (IsWaitingResponse) return;
        byte[] frame = EncryptDataWithHeaderTail(rawData);
        Stream().Write(frame);
        IsWaitingResponse = true;
    }

    /// <summary>Waits for the answer. Null when none is due, or when it was damaged on the way: then the next frame counts.</summary>
    public override byte[]? Recv()
    {
        if (!IsWaitingResponse) return null;
        byte[] body = RecvLimitedSize(SocketFrame.ReadLength(RecvLimitedSize(SocketFrame.Edge)));
        byte[] checksum = RecvLimitedSize(SocketFrame.Edge);
        if (!SocketFrame.IsWhole(body, checksum)) return null;
        byte[] packet = DecryptData(body);
        IsWaitingResponse = false;
        return packet;
    }

    private byte[] RecvLimitedSize(int size)
    {
        var bytes = new byte[size];
        for (int got = 0, retries = 0; got < size;)
        {
            int count = Stream().Read(bytes, got, size - got);
            if (count == 0) throw new EndOfStreamException("the server has closed the link");
            got += count;
            if (got == size) break;
            if (++retries == RetryLimit) throw new IOException("Reach retry limit");
            _closed.Wait(1);
        }
        return bytes;
    }

    private NetworkStream Stream() => netStream ?? throw new IOException("the link isn't open");
}
