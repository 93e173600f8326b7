using System.IO.Hashing;

namespace Varno.Engine;

/// <summary>Models, motions and effects that come with the program. They are read when somebody first asks for any, so that the game's start needn't wait for them.</summary>
internal static class LateAssets
{
    [OutlivesReset("assets are the same for every game")]
    private static List<AssetSource> _waiting = [];
    /// <summary>The check sum of all that have come.</summary>
    [OutlivesReset("assets are the same for every game")]
    private static uint _sum;

    public static bool Takes(AssetSource source) => source.Kind is "rig" or "clip" or "controller" or "effect";

    /// <summary>The next game of this process finds them read.</summary>
    public static void Add(List<AssetSource> all)
    {
        var sum = new Crc32();
        foreach (AssetSource source in all) sum.Append(source.Bytes.Span);
        if (sum.GetCurrentHashAsUInt32() == _sum) return;
        _sum = sum.GetCurrentHashAsUInt32();
        _waiting.AddRange(all);
    }

    /// <summary>Called by whoever looks for such an asset, or adds one that may stand on them.</summary>
    public static void Read()
    {
        if (_waiting.Count == 0) return;
        (List<AssetSource> all, _waiting) = (_waiting, []);
        foreach (AssetSource source in all) Take(source);
    }

    /// <summary>Reads one of them, so that less is left when they are asked for. False when none waits.</summary>
    public static bool ReadOne()
    {
        if (_waiting.Count == 0) return false;
        (List<AssetSource> all, _waiting) = (_waiting, []);
        Take(all[0]);
        all.RemoveAt(0);
        _waiting = all;
        return true;
    }

    private static void Take(AssetSource source) => AssetKinds.Find(source.Kind)!.Arrive!(source);
}
