using System.Text.Json.Serialization;

namespace Varno.Shared;

/// <summary>The list of all bundles that a content server has.</summary>
public sealed class AssetbundleConfig(long date, List<AssetbundleId> listAssetbundleId)
{
    /// <summary>When the list was made.</summary>
    public long date = date;
    /// <summary>One entry a bundle.</summary>
    public List<AssetbundleId> ListAssetbundleId = listAssetbundleId;
}

/// <summary>One bundle of the list.</summary>
public sealed class AssetbundleId(string name, string hash, uint crc, long size)
{
    /// <summary>The name that the game asks for.</summary>
    public string name = name;
    /// <summary>The hash of its content, and the file name of a kept copy.</summary>
    public string hash = hash;
    /// <summary>Decides whether a kept copy is current, and gives the key.</summary>
    public uint crc = crc;
    /// <summary>Bytes.</summary>
    public long size = size;
    /// <summary>The key that undoes the scrambling.</summary>
    [JsonIgnore]
    public byte[] Keys { get; set; } = [];

    /// <summary>Makes the key from the check sum.</summary>
    public void SetKeys() => Keys = AssetBundleStream.GenerateBytes(crc);
}

/// <summary>A file that a client may keep, with what tells whether its copy is current.</summary>
public sealed class VarnoCrcInfo(string name, string crc, long size)
{
    /// <summary>The file's name in its list.</summary>
    public string Name = name;
    /// <summary>As <see cref="CrcOf"/> makes it.</summary>
    public string Crc = crc;
    /// <summary>Bytes.</summary>
    public long Size = size;

    /// <summary>The check sum of a file, as lists write it.</summary>
    public static string CrcOf(ReadOnlySpan<byte> file) => Crc32.Compute(file).ToString(System.Globalization.CultureInfo.InvariantCulture);
}
