namespace Varno.Shared;

/// <summary>One message of a socket server: its type and its table as bytes.</summary>
public abstract class IProtocol
{
    private protected short type;
    private protected byte[]? payload;

    /// <summary>A value of the server's own enumeration: CB, CC or CM.</summary>
    public short Type => type;
    /// <summary>The table, to be read by the server's decoder; null when the message has none.</summary>
    public byte[]? Data => payload;

    /// <summary>Takes the message out of a packet.</summary>
    public abstract void Read(BinaryReader br);
    /// <summary>Puts the message into a packet.</summary>
    public abstract void Write(BinaryWriter bw);

    // A length never makes more room than there are bytes: what is cut off gives a shorter table.
    private protected static byte[] ReadPayload(BinaryReader br)
    {
        int length = br.ReadInt32();
        if (length < 0) throw new InvalidDataException($"a message of {length} bytes");
        return br.ReadBytes((int)Math.Min(length, br.BaseStream.Length - br.BaseStream.Position));
    }
}

/// <summary>A message on its way to a server. It must not change once it is queued: the network thread writes it later.</summary>
public sealed class SendProtocol : IProtocol
{
    /// <summary>A message of this type with this table.</summary>
    public SendProtocol(short t, byte[]? p)
    {
        type = t;
        payload = p;
    }

    /// <summary>Does nothing: it is only ever sent.</summary>
    public override void Read(BinaryReader br) { }

    /// <inheritdoc/>
    public override void Write(BinaryWriter bw)
    {
        bw.Write(type);
        WritePayload(bw);
    }

    /// <summary>The same message as a server sends it: its type takes four bytes.</summary>
    internal void WriteDown(BinaryWriter bw)
    {
        bw.Write((int)type);
        WritePayload(bw);
    }

    /// <summary>What a server reads of an incoming packet.</summary>
    internal static SendProtocol ReadUp(BinaryReader br) => new(br.ReadInt16(), ReadPayload(br));

    private void WritePayload(BinaryWriter bw)
    {
        bw.Write(payload?.Length ?? 0);
        if (payload is not null) bw.Write(payload);
    }
}

/// <summary>A message that came from a server.</summary>
public sealed class RecvProtocol : IProtocol
{
    /// <inheritdoc/>
    public override void Read(BinaryReader br)
    {
        type = unchecked((short)br.ReadInt32());
        payload = ReadPayload(br);
    }

    /// <summary>Does nothing: it is only ever received.</summary>
    public override void Write(BinaryWriter bw) { }
}
