namespace Varno.Engine;

/// <summary>What a kind of asset becomes, and how.</summary>
public sealed record AssetKind(string Name, Type Gives, Func<AssetSource, object?> Load, Action<AssetSource>? Arrive = null);

/// <summary>All kinds of assets that bundles may hold. A kind is named like the ending of its source files.</summary>
public static class AssetKinds
{
    [OutlivesReset("kinds are registered once")]
    private static readonly Dictionary<string, AssetKind> Known = new(StringComparer.Ordinal);

    static AssetKinds()
    {
        Register("rig", a => ModelLibrary.Build(a.Name), a => ModelLibrary.ReadRigs(a.File, a.Text));
        Register("clip", a => a, a => ClipLibrary.Read(a.File, a.Text));
        Register("controller", a => ModelLibrary.Controller(Path.GetFileNameWithoutExtension(a.File)), a => ModelLibrary.ReadControllers(a.File, a.Text));
        Register("effect", a => a, a => EffectLibrary.Read(a.File, a.Text));
        Register("layout", a => Layouts.Find(Path.GetFileNameWithoutExtension(a.File)), a => Layouts.Add(a.File, a.Text));
        Register("template", a => Templates.Find(Path.GetFileNameWithoutExtension(a.File)), a => Templates.Add(a.File, a.Text));
        Register("scene", a => a, a => Templates.AddScene(a.File, a.Text));
        Register("picture", a => Theme.Picture(PictureName(a)), a => Theme.AddPicture(PictureName(a), a.Bytes));
        Register("theme", a => a, a => Theme.Read(a.File, a.Text));
        Register("text", a => new TextAsset(a.Name, a.Bytes));
    }

    /// <summary>Registers a kind: what it gives when it is asked for, and what happens once its bundle is there.</summary>
    public static void Register<T>(string kind, Func<AssetSource, T?> load, Action<AssetSource>? arrive = null) where T : class =>
        Known[kind] = new(kind, typeof(T), load, arrive);

    /// <summary>The kind of that name, or null.</summary>
    public static AssetKind? Find(string name) => Known.GetValueOrDefault(name);

    /// <summary>Pictures go by their path below the folder of pictures, or by their plain name in the theme.</summary>
    private static string PictureName(AssetSource a) => Path.ChangeExtension(a.File, null).Replace('\\', '/');
}

/// <summary>A file that the game reads itself: stage data, settings, dialogs.</summary>
public sealed class TextAsset(string name, ReadOnlyMemory<byte> bytes)
{
    /// <summary>Its lower-case name.</summary>
    public string Name { get; } = name;
    /// <summary>Its bytes.</summary>
    public ReadOnlyMemory<byte> Bytes { get; } = bytes;
    /// <summary>Its bytes as text.</summary>
    public string Text => System.Text.Encoding.UTF8.GetString(Bytes.Span);
}
