using System.Buffers.Binary;
using System.IO.Compression;
using System.IO.Hashing;
using System.Text;

namespace Varno.Engine;

/// <summary>One asset as it stands in its bundle: its lower-case name, the kind that says how it is read, and its bytes.</summary>
public sealed record AssetSource(string Name, string Kind, string File, ReadOnlyMemory<byte> Bytes)
{
    /// <summary>The bytes as text.</summary>
    public string Text => Encoding.UTF8.GetString(Bytes.Span);
}

/// <summary>The file form of a bundle: a mark, the check sum of all that follows, then the packed list of assets.</summary>
public static class BundleFile
{
    private const int LargestUnpacked = 256 << 20;
    /// <summary>Changes with the form of the file.</summary>
    public const string Format = "VARNOAB1";
    private static readonly byte[] Mark = Encoding.ASCII.GetBytes(Format);

    /// <summary>Packs assets into one file; the same assets always give the same bytes.</summary>
    public static byte[] Write(IEnumerable<AssetSource> assets)
    {
        using var packed = new MemoryStream();
        packed.Write(Mark);
        packed.Write(new byte[4]);
        using (var writer = new BinaryWriter(new BrotliStream(packed, CompressionLevel.Optimal, leaveOpen: true)))
            foreach (AssetSource a in assets.OrderBy(a => a.Name, StringComparer.Ordinal).ThenBy(a => a.Kind, StringComparer.Ordinal))
            {
                writer.Write(true);
                writer.Write(a.Name);
                writer.Write(a.Kind);
                writer.Write(a.File);
                writer.Write(a.Bytes.Length);
                writer.Write(a.Bytes.Span);
            }
        byte[] file = packed.ToArray();
        int start = Mark.Length + 4;
        BinaryPrimitives.WriteUInt32LittleEndian(file.AsSpan(Mark.Length), Crc32.HashToUInt32(file.AsSpan(start)));
        return file;
    }

    /// <summary>The assets of a file; throws <see cref="InvalidDataException"/> when it is no whole bundle.</summary>
    public static List<AssetSource> Read(byte[] file)
    {
        int start = Mark.Length + 4;
        if (file.Length < start || !file.AsSpan().StartsWith(Mark)) throw new InvalidDataException("this is no bundle");
        if (BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(Mark.Length)) != Crc32.HashToUInt32(file.AsSpan(start)))
            throw new InvalidDataException("the bundle is damaged");
        var assets = new List<AssetSource>();
        try
        {
            using var reader = new BinaryReader(new BrotliStream(new MemoryStream(file, start, file.Length - start), CompressionMode.Decompress));
            for (long total = 0; ReadMore(reader);)
            {
                string name = reader.ReadString(), kind = reader.ReadString(), source = reader.ReadString();
                int length = reader.ReadInt32();
                total += length;
                if (length < 0 || total > LargestUnpacked) throw new InvalidDataException("the bundle is too large");
                byte[] bytes = reader.ReadBytes(length);
                if (bytes.Length < length) throw new InvalidDataException("the bundle is cut off");
                assets.Add(new(name, kind, source, bytes));
            }
        }
        catch (Exception e) when (e is IOException or FormatException or InvalidOperationException or ArgumentException)
        {
            // The check sum was right, so this was packed by something else.
            throw new InvalidDataException("the bundle is cut off or no bundle inside");
        }
        return assets;
    }

    private static bool ReadMore(BinaryReader reader)
    {
        try { return reader.ReadBoolean(); }
        catch (EndOfStreamException) { return false; }
    }
}
