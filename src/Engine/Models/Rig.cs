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
    public List<(string Name, Vector3 At)> Effects = [];
    public List<RigPicture> Pictures = [];
    /// <summary>Points that touch the ground when the model stands.</summary>
    public List<Vector3> Soles = [];
    /// <summary>How it swings behind its parent, if it does.</summary>
    public RigSwing? Swing;

    public RigNode Copy() => new(Name)
    {
        Parent = Parent, At = At, Turn = Turn, IsOff = IsOff,
        Solids = [.. Solids], Glows = [.. Glows], Effects = [.. Effects], Pictures = [.. Pictures], Soles = [.. Soles], Swing = Swing,
    };
}

/// <summary>A soft light around a glowing part.</summary>
internal readonly record struct RigGlow(Vector3 At, float Size, int Color);

/// <summary>A loose part: its end, how strongly it returns and how soon it rests.</summary>
internal sealed record RigSwing(Vector3 Tip, float Stiffness, float Damping);

/// <summary>A flat picture on a node; a node with several shows one of them.</summary>
internal readonly record struct RigPicture(string Name, Vector2 Size, Vector2 At);

/// <summary>A model as text tells it: named nodes with solids on them, and up to twelve colours.</summary>
internal sealed class Rig(string name)
{
    public const int MostColors = 12;
    public const int MostNodes = 64;

    public string Name { get; } = name;
    /// <summary>It and the rigs it descends from; a clip made for one of them fits it.</summary>
    public string[] Kin = [name];
    public List<RigNode> Nodes = [];
    /// <summary>Colour and glow; a glowing colour takes no shading.</summary>
    public Vector4[] Colors = new Vector4[MostColors];
    /// <summary>Other looks that the game can switch to: the colours that differ.</summary>
    public List<(int Color, Vector4 Value)[]> Looks = [];
    /// <summary>How many pixels its outline has at a height of 720; bosses and portraits have thicker ones.</summary>
    public float Outline = 2.1f;
    /// <summary>It has named soles itself, which replace those of its base.</summary>
    public bool HasOwnSoles;
    /// <summary>The controller that its animator gets.</summary>
    public string Controller = "";
    /// <summary>The class of its root, for models that bring one.</summary>
    public Dictionary<string, string> Notes = [];

    public Rig CopyAs(string name) => new(name)
    {
        Kin = [name, .. Kin], Nodes = Nodes.ConvertAll(n => n.Copy()), Colors = [.. Colors], Looks = [.. Looks], Outline = Outline, Controller = Controller, Notes = new(Notes),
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

    // Pixels for each unit of the world: far away, in battle, close, on a page, and as large as the screen.
    private static readonly float[] Details = [50, 90, 160, 360, 900];
    private readonly ModelMesh?[] _meshes = new ModelMesh?[Details.Length];
    private Bounds?[]? _bounds;

    /// <summary>The triangles for a picture of that size.</summary>
    public ModelMesh Mesh(float pixelsPerUnit)
    {
        int level = 0;
        return Mesh(pixelsPerUnit, ref level);
    }

    /// <summary>The same for a model that has been drawn at this level before: it keeps it until its size has clearly changed, or it would turn round and angular by turns.</summary>
    public ModelMesh Mesh(float pixelsPerUnit, ref int level)
    {
        const float Enough = 1.25f, Clearly = 0.8f;
        while (level > 0 && pixelsPerUnit < Details[level - 1] * Enough * Clearly) level--;
        while (level + 1 < Details.Length && pixelsPerUnit > Details[level] * Enough) level++;
        return _meshes[level] ??= Make(level);
    }

    /// <summary>A node with very many solids gets coarser ones: each must go to the graphics card in one go.</summary>
    private ModelMesh Make(int level)
    {
        var mesh = new ModelMesh(this, Details[level]);
        return level == 0 || Array.TrueForAll(mesh.Nodes, static n => n.Corners.Length <= ModelCorners.MostOfNode) ? mesh : _meshes[level - 1] ??= Make(level - 1);
    }

    /// <summary>The box around a node's solids, in the node's space.</summary>
    public Bounds NodeBounds(int node)
    {
        _bounds ??= new Bounds?[Nodes.Count];
        if (_bounds[node] is { } known) return known;
        Bounds? all = null;
        foreach (Solid s in Nodes[node].Solids)
        {
            Bounds b = MeshRenderer.Around(new(default, s.Half * 2 * MathF.Max(1, s.Taper)), s.Place);
            all = all is { } a ? a.Join(b) : b;
        }
        return (_bounds[node] = all ?? default).Value;
    }

    /// <summary>How far the model reaches from its own place while it stands.</summary>
    public float Reach
    {
        get
        {
            if (field > 0) return field;
            float reach = 0.5f;
            for (int i = 0; i < Nodes.Count; i++)
            {
                Bounds b = MeshRenderer.Around(NodeBounds(i), Rest(i));
                reach = MathF.Max(reach, b.Center.Length() + b.Size.Length() / 2);
            }
            return field = reach * 1.2f;
        }
    }
}
