using System.Numerics;

namespace Varno.Engine;

/// <summary>Values for a shader by the number of their name. Names that no shader uses are kept and read back.</summary>
public class PropertyBlock
{
    private static long _lastStamp;
    private readonly Dictionary<int, Vector4> _values = [];
    private readonly Dictionary<int, object?> _objects = [];
    private Dictionary<int, Vector2>? _offsets, _scales;

    /// <summary>Equal stamps mean equal values: renderers that share them are drawn together.</summary>
    internal long Stamp { get; private set; }

    /// <summary>A number.</summary>
    public void Set(int id, float value) => Set(id, new Vector4(value, 0, 0, 0));
    /// <summary>A colour.</summary>
    public void Set(int id, Color value) => Set(id, (Vector4)value);
    /// <summary>A picture.</summary>
    public void Set(int id, Texture? value) => SetObject(id, value);

    /// <summary>Four numbers.</summary>
    public void Set(int id, Vector4 value)
    {
        if (_values.TryGetValue(id, out Vector4 old) && old == value) return;
        _values[id] = value;
        Stamp = ++_lastStamp;
    }

    private void SetObject(int id, object? value)
    {
        if (_objects.TryGetValue(id, out object? old) && ReferenceEquals(old, value)) return;
        _objects[id] = value;
        Stamp = ++_lastStamp;
    }

    internal bool IsEmpty => _values.Count == 0;

    /// <summary>Whether anybody has given it a value.</summary>
    public bool Has(int id) => _values.ContainsKey(id) || _objects.ContainsKey(id);
    /// <summary>0 when it was never set.</summary>
    public float GetFloat(int id) => _values.GetValueOrDefault(id).X;
    /// <summary>Clear black when it was never set.</summary>
    public Color GetColor(int id) => _values.GetValueOrDefault(id);
    /// <summary>Null when it was never set.</summary>
    public Texture? GetTexture(int id) => _objects.GetValueOrDefault(id) as Texture;

    /// <summary>How far a picture is moved, in parts of itself; it begins again past its edge.</summary>
    public Vector2 GetOffset(int id) => _offsets?.GetValueOrDefault(id) ?? default;

    /// <summary>How much of a picture shows from its offset on, in parts of itself.</summary>
    public Vector2 GetScale(int id) => _scales is { } scales && scales.TryGetValue(id, out Vector2 scale) ? scale : Vector2.One;

    internal bool TryGet(int id, out Vector4 value) => _values.TryGetValue(id, out value);

    /// <summary>Forgets all values.</summary>
    public void Clear()
    {
        _values.Clear();
        _objects.Clear();
        _offsets = _scales = null;
        Stamp = ++_lastStamp;
    }

    internal void CopyFrom(PropertyBlock other)
    {
        if (Stamp == other.Stamp) return;
        _values.Clear();
        _objects.Clear();
        foreach ((int id, Vector4 value) in other._values) _values[id] = value;
        foreach ((int id, object? value) in other._objects) _objects[id] = value;
        _offsets = other._offsets is { } offsets ? new(offsets) : null;
        _scales = other._scales is { } scales ? new(scales) : null;
        Stamp = other.Stamp;
    }
}

/// <summary>A shader with its values; shared until a renderer asks for its own.</summary>
public sealed class Material : PropertyBlock
{
    /// <summary>The name that code compares.</summary>
    public string Name { get; set; } = "";
    /// <summary>The shader's name, such as "UVScroll".</summary>
    public string ShaderName { get; init; } = "";

    /// <summary>One of its own with the same values.</summary>
    public Material Copy()
    {
        var copy = new Material { Name = Name, ShaderName = ShaderName };
        copy.CopyFrom(this);
        return copy;
    }
}

/// <summary>Numbers and global values of shaders.</summary>
public static class Shaders
{
    private static readonly PropertyBlock Global = new();
    private static readonly Dictionary<string, Material> Named = [];

    static Shaders() => Statics.OnReset(() => { Global.Clear(); Named.Clear(); });

    /// <summary>The number that a value's name stands for.</summary>
    public static int Id(string name) => NameHash.Of(name);
    /// <summary>A value for everything that is drawn.</summary>
    public static void SetGlobal(int id, float value) => Global.Set(id, value);
    /// <summary>Compiles what isn't compiled yet, before anybody waits for it.</summary>
    public static void WarmUp()
    {
        if (GameWindow.IsOpen) ModelShader.WarmUp();
    }
    /// <summary>The one material that all share who name it, such as a stage's lamps and what lets them glow.</summary>
    public static Material Shared(string name) => Named.TryGetValue(name, out Material? known) ? known : Named[name] = Create(name);
    /// <summary>A new material.</summary>
    public static Material Create(string shaderName) => new() { Name = shaderName, ShaderName = shaderName };
}
