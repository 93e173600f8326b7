using System.Net.Sockets;

namespace Varno.Game;

/// <summary>A link that never waits: packets go and come as the socket takes and gives them. Its packets are packed, not enciphered.</summary>
public sealed class SocketConnectionAsync : SocketConnection
{
    private const int defaultRecvBufferSize = 4096;
    /// <summary>In microseconds.</summary>
    private const int LongestWait = 500_000;

    private byte[]? encryptedWriteData;
    private int totalSentSize;
    private byte[]? encryptedReadData;
    private int totalReceivedSize;
    // What came in behind the last frame belongs to the next.
    private byte[] remainUnpackedData = [];

    public override bool CanSayGoodbye => true;

    protected override void OnOpened(TcpClient client) => client.Client.Blocking = false;

    public override byte[] EncryptData(byte[] rawData) => LZ4Helper.EncodeWithHeader(rawData);
    public override byte[] DecryptData(byte[] encryptedData) => LZ4Helper.DecodeWithHeader(encryptedData);

    /// <summary>Takes a packet to be sent; false while another is on its way.</summary>
    public override bool BeginWritePackage(byte[] rawData)
    {
        if (encryptedWriteData is not null) return false;
        encryptedWriteData = EncryptDataWithHeaderTail(rawData);
        totalSentSize = 0;
        return true;
    }

    public override bool SendRest()
    {
        while (!AsyncPackageSending(out _))
            if (!Socket().Poll(LongestWait, SelectMode.SelectWrite)) return false;
        return true;
    }

    public override void HangUp()
    {
        const int MostToHear = 1000;
        Socket socket = Socket();
        socket.Shutdown(SocketShutdown.Send);
        byte[] unheard = new byte[defaultRecvBufferSize];
        for (int left = MostToHear; left > 0 && socket.Poll(LongestWait, SelectMode.SelectRead) && socket.Receive(unheard) > 0; left--) { }
    }

    /// <summary>Sends what the socket takes now. True when there is room for a new packet; then also gives the frame that has just gone out whole.</summary>
    public override bool AsyncPackageSending(out byte[]? sentData)
    {
        sentData = null;
        if (encryptedWriteData is not { } frame) return true;
        int count = Socket().Send(frame, totalSentSize, frame.Length - totalSentSize, SocketFlags.None, out SocketError error);
        Check(error);
        totalSentSize += Math.Max(count, 0);
        if (totalSentSize < frame.Length) return false;
        sentData = frame;
        encryptedWriteData = null;
        return true;
    }

    /// <summary>Makes room for the next frame, unless one is already awaited.</summary>
    public override void BeginReadPackage()
    {
        if (encryptedReadData is not null) return;
        encryptedReadData = new byte[Math.Max(defaultRecvBufferSize, remainUnpackedData.Length)];
        remainUnpackedData.CopyTo(encryptedReadData, 0);
        totalReceivedSize = remainUnpackedData.Length;
        remainUnpackedData = [];
    }

    /// <summary>Takes what has come in. True when a frame is complete, with its packet, or when none is awaited.</summary>
    public override bool AsyncPackageReading(out byte[]? rawData)
    {
        rawData = null;
        if (encryptedReadData is null) return true;
        int size;
        while ((size = FrameSize()) == 0 || totalReceivedSize < size)
        {
            int room = encryptedReadData.Length - totalReceivedSize;
            int count = Socket().Receive(encryptedReadData, totalReceivedSize, room, SocketFlags.None, out SocketError error);
            Check(error);
            if (count == 0 && error == SocketError.Success) throw new EndOfStreamException("the server has closed the link");
            if (count <= 0) return false;
            totalReceivedSize += count;
        }
        byte[] body = encryptedReadData[SocketFrame.Edge..(size - SocketFrame.Edge)];
        if (!SocketFrame.IsWhole(body, encryptedReadData.AsSpan(size - SocketFrame.Edge, SocketFrame.Edge))) throw new SocketException(-1);
        remainUnpackedData = encryptedReadData[size..totalReceivedSize];
        encryptedReadData = null;
        rawData = DecryptData(body);
        return true;
    }

    // 0 while the length itself is still coming. A long frame gets a buffer that fits it, so that nothing of the next is read with it.
    private int FrameSize()
    {
        if (totalReceivedSize < SocketFrame.Edge) return 0;
        int size = SocketFrame.ReadLength(encryptedReadData) + 2 * SocketFrame.Edge;
        if (encryptedReadData!.Length < size) Array.Resize(ref encryptedReadData, size);
        return size;
    }

    private Socket Socket() => tcpSocket?.Client ?? throw new IOException("the link isn't open");

    private static void Check(SocketError error)
    {
        if (error is not (SocketError.Success or SocketError.WouldBlock)) throw new SocketException((int)error);
    }
}
