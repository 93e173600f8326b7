using System.Text;

namespace Varno.AssetBuilder;

/// <summary>Packs the bundles and makes the lists by which the client finds them. The local server hands the folder "content" out as it is.</summary>
internal sealed class ContentServerStep : IAssetStep
{
    private const string Folder = "content/AssetBundlesEncrypt/Android/";

    public int Order => 90;

    public void Run(Build build)
    {
        build.AddFile(Build.BuiltIn + ".bundle", Pack(build.Bundles.GetValueOrDefault(Build.BuiltIn) ?? []));
        var list = new List<AssetbundleId>();
        var packed = build.Bundles.Where(b => b.Key != Build.BuiltIn).AsParallel().AsOrdered().Select(b => (b.Key, Bytes: Pack(b.Value)));
        foreach ((string name, byte[] bytes) in packed)
        {
            var id = new AssetbundleId(name, MD5Crypto.Encode(Convert.ToBase64String(bytes)), Crc32.Compute(bytes), bytes.Length);
            AssetBundleStream.ReadBytes(AssetBundleStream.GenerateBytes(id.crc), bytes);
            build.AddFile(Folder + Uri.EscapeDataString(name), bytes);
            list.Add(id);
        }
        uint version = Crc32.Compute(Encoding.UTF8.GetBytes(string.Concat(list.Select(b => b.hash))));
        build.AddFile(Folder + "abconfig", Secret(new AssetbundleConfig(version, list)));
        string manifest = string.Concat(build.Needs.Select(n => $"{n.Key} {string.Join(' ', n.Value)}\n"));
        build.AddFile(Folder + "Android", BundleFile.Write([new("assetbundlemanifest", "text", "AssetBundleManifest", Encoding.UTF8.GetBytes(manifest))]));
        build.AddFile("content/Localization/localizationfileinfo", Secret(build.Localized));
    }

    /// <summary>Packing takes longest, and most bundles stay as they were.</summary>
    private static byte[] Pack(List<AssetSource> assets)
    {
        var parts = assets.Select(a => (Name: $"{a.Name} {a.Kind} {a.File}", a.Bytes)).OrderBy(a => a.Name, StringComparer.Ordinal);
        return BuildCache.Get(BuildCache.Key(BundleFile.Format, parts), () => BundleFile.Write(assets));
    }

    internal static byte[] Secret(object list) => Encoding.UTF8.GetBytes(AesCrypto.Encode(JsonHelper.Serialize(list)));
}
