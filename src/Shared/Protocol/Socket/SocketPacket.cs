namespace Varno.Shared;

/// <summary>The plain content of a frame: all messages that go one way at a time. Up means to the server, down from it.</summary>
public static class SocketPacket
{
    /// <summary>What a client sends; a packet without messages is fine and asks the server for news.</summary>
    public static byte[] WriteUp(IReadOnlyCollection<SendProtocol> messages)
    {
        using BinaryWriter bw = Begin();
        bw.Write(messages.Count);
        foreach (SendProtocol message in messages) message.Write(bw);
        return End(bw);
    }

    /// <summary>The server's side of <see cref="WriteUp"/>; throws when the packet isn't whole.</summary>
    public static List<SendProtocol> ReadUp(byte[] packet)
    {
        using BinaryReader br = new(new MemoryStream(packet));
        List<SendProtocol> messages = [];
        for (int left = br.ReadInt32(); left > 0; left--) messages.Add(SendProtocol.ReadUp(br));
        return messages;
    }

    /// <summary>What a server answers, with the key and the start value that hold from the next frame on, if they change.</summary>
    public static byte[] WriteDown(IReadOnlyCollection<SendProtocol> messages, string? key = null, string? iv = null)
    {
        using BinaryWriter bw = Begin();
        bw.Write((short)(key is null ? 1 : 0));
        if (key is not null)
        {
            WriteAscii(bw, key);
            WriteAscii(bw, iv ?? "");
        }
        bw.Write(messages.Count);
        foreach (SendProtocol message in messages) message.WriteDown(bw);
        return End(bw);
    }

    /// <summary>The client's side of <see cref="WriteDown"/>. Throws when the packet isn't whole; messages before the damage have then been added.</summary>
    public static void ReadDown(byte[] packet, List<RecvProtocol> messages, Action<string, string> changeKey)
    {
        using BinaryReader br = new(new MemoryStream(packet));
        if (br.ReadInt16() == 0) changeKey(br.ReadASCIIString(), br.ReadASCIIString());
        for (int left = br.ReadInt32(); left > 0; left--)
        {
            RecvProtocol message = new();
            message.Read(br);
            messages.Add(message);
        }
    }

    private static BinaryWriter Begin() => new(new MemoryStream());

    private static byte[] End(BinaryWriter bw) => ((MemoryStream)bw.BaseStream).ToArray();

    private static void WriteAscii(BinaryWriter bw, string text)
    {
        bw.Write(text.Length);
        bw.Write(System.Text.Encoding.ASCII.GetBytes(text));
    }
}
