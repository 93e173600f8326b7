namespace Varno.Engine;

/// <summary>A pack of assets, found by lower-case name and type.</summary>
public sealed class AssetBundle
{
    public string Name => "";
    public IReadOnlyList<string> AssetNames => [];
    /// <summary>The asset of that name and type, or null. It is read at its first use and kept.</summary>
    public T? Load<T>(string asset) where T : class => null;
    /// <summary>Gives the bundle up; its assets go on working unless <paramref name="withAssets"/>.</summary>
    public void Unload(bool withAssets) { }
}

/// <summary>Loads bundles and turns what is in them into assets.</summary>
public static class AssetBundles
{
    /// <summary>Reads a bundle on another thread; null in the callback when it is damaged.</summary>
    public static void LoadFromMemory(byte[] bytes, Action<AssetBundle?> done) { }
    public static AssetBundle? BuiltIn => null;
    public static void UnloadAll() { }
    internal static void Step() { }
}

/// <summary>One asset as it stands in its bundle.</summary>
public sealed record AssetSource(string Name, string Kind, ReadOnlyMemory<byte> Bytes, AssetBundle? Bundle);

/// <summary>How each kind of asset is read. Every engine area registers its own.</summary>
public static class AssetKinds
{
    /// <summary>Registers the reader of a kind ("texture", "template", "clip", ...) that yields a T.</summary>
    public static void Register<T>(string kind, Func<AssetSource, T> read) where T : class { }
}

/// <summary>Builds objects from the XML of templates and scenes.</summary>
public static class Templates
{
    /// <summary>Reads a template; what is wrong is logged with file and line, and the rest still works.</summary>
    public static SceneObject? Read(string name, string xml) => null;
}
