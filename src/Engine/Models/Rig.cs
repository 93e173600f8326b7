using System.Numerics;

namespace Varno.Engine;

/// <summary>A node of a rig with the solids that hang on it.</summary>
internal sealed class RigNode(string name)
{
    public string Name { get; } = name;
    public int Parent = -1;
    public Vector3 At, Turn;
    public bool IsOff;
    public List<Solid> Solids = [];
    public List<RigGlow> Glows = [];
    public List<string> Effects = [];
    public List<RigPicture> Pictures = [];

    public RigNode Copy() => new(Name)
    {
        Parent = Parent, At = At, Turn = Turn, IsOff = IsOff,
        Solids = [.. Solids], Glows = [.. Glows], Effects = [.. Effects], Pictures = [.. Pictures],
    };
}

/// <summary>A soft light around a glowing part.</summary>
internal readonly record struct RigGlow(Vector3 At, float Size, int Color);

/// <summary>A flat picture on a node; a node with several shows one of them.</summary>
internal readonly record struct RigPicture(string Name, Vector2 Size, Vector2 At);

/// <summary>A model as text tells it: named nodes with solids on them, and up to twelve colours.</summary>
internal sealed class Rig(string name)
{
    public const int MostColors = 12;
    public const int MostNodes = 64;

    public string Name { get; } = name;
    /// <summary>The first rig of its line: models of one family share their motions.</summary>
    public string Family = name;
    public List<RigNode> Nodes = [];
    /// <summary>Colour and glow; a glowing colour takes no shading.</summary>
    public Vector4[] Colors = new Vector4[MostColors];
    /// <summary>How many pixels its outline has at a height of 720; bosses and portraits have thicker ones.</summary>
    public float Outline = 2.1f;
    /// <summary>The controller that its animator gets.</summary>
    public string Controller = "";
    /// <summary>The class of its root, for models that bring one.</summary>
    public Dictionary<string, string> Notes = [];

    public Rig CopyAs(string name) => new(name)
    {
        Family = Family, Nodes = Nodes.ConvertAll(n => n.Copy()), Colors = [.. Colors], Outline = Outline, Controller = Controller, Notes = new(Notes),
    };

    public int Find(string node) => Nodes.FindIndex(n => n.Name == node);

    /// <summary>Where a node stands while nothing moves.</summary>
    public Matrix4x4 Rest(int node)
    {
        Matrix4x4 m = Matrix4x4.Identity;
        for (int i = node; i >= 0; i = Nodes[i].Parent)
            m *= Matrix4x4.CreateFromQuaternion(Rotations.Euler(Nodes[i].Turn)) * Matrix4x4.CreateTranslation(Nodes[i].At);
        return m;
    }
}
