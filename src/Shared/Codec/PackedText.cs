using System.Text;

namespace Varno.Shared;

/// <summary>Texts in which players tell others what they have. They come from other people's machines: whatever can't be read counts as nothing.</summary>
public static class PackedText
{
    private const int Longest = 1 << 20;

    public static string Read(string? packed)
    {
        try { return string.IsNullOrEmpty(packed) ? "" : Encoding.UTF8.GetString(LZ4Helper.DecodeWithHeader(Convert.FromBase64String(packed), Longest)); }
        catch (Exception e) when (e is FormatException or InvalidDataException) { return ""; }
    }

    /// <summary>The records of a packed list, by their ids.</summary>
    public static Dictionary<string, T?> Read<T>(string? packed) where T : class => JsonHelper.TryDeserialize(Read(packed), out Dictionary<string, T?>? all) ? all : [];
}
