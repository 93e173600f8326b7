using System.Numerics;

namespace Varno.Engine;

/// <summary>The nodes that all copies of one model have in common, and how they stand while nothing moves.</summary>
internal sealed class FigureShape(string[] names, Vector3[] places, Quaternion[] turns, Vector3[] scales)
{
    public string[] Names { get; } = names;
    public Vector3[] Places { get; } = places;
    public Quaternion[] Turns { get; } = turns;
    public Vector3[] Scales { get; } = scales;
    /// <summary>The model and those it descends from, whose motions fit it too; the last one is its family.</summary>
    public string[] Kin = [""];
    /// <summary>The points that it stands on, each with its node.</summary>
    public (int Node, Vector3 Point)[] Soles = [];
    /// <summary>What it looks like; null for objects that only move.</summary>
    public Rig? Rig;
}

/// <summary>The colours of a model as a picture, so that code that changes pictures can change them.</summary>
internal sealed class ColorSheet(Vector4[] colors) : Texture
{
    public Vector4[] Colors { get; } = colors;
}

/// <summary>Models stand in rows, and are drawn row by row.</summary>
public enum FigureRow { Front, Second, Middle, Back }

/// <summary>A model that can be posed: its nodes by number.</summary>
public sealed class Figure : Component
{
    [TemplateField] internal FigureShape Shape = null!;
    [TemplateField] internal Transform[] Nodes = [];
    /// <summary>The last clip has moved, turned or mirrored the whole body.</summary>
    [TemplateField] internal bool IsMoved;
    /// <summary>How finely it was drawn last.</summary>
    internal int Detail;
    /// <summary>Own colours in place of the rig's, for skins and recoloured models.</summary>
    [TemplateField] internal Vector4[]? Colors;

    /// <summary>Other looks of the model, for the "_MainTex" of its parts.</summary>
    [TemplateField] public Texture[] Looks { get; internal set; } = [];

    /// <summary>The ground hides whatever of it is lower.</summary>
    public bool IsBehindGround { get; set; }
    /// <summary>However deep it is, it hides nothing in the rows before its own.</summary>
    public FigureRow Row { get; set; }

    internal static readonly LiveList<Figure, SystemSlot<Figure>> All = new();

    private static readonly int MainTex = Shaders.Id("_MainTex");

    static Figure() => Statics.OnReset(() => { All.Clear(); HaveShadows = true; });

    /// <summary>Whether any has a shadow: players may do without.</summary>
    public static bool HaveShadows { get; set; } = true;
    /// <summary>The width of the soft shadow under it; 0 for none.</summary>
    [TemplateField] public float ShadowWidth { get; set; }
    /// <summary>The middle of that shadow on the ground; null when it lies where the figure stands.</summary>
    public Vector2? ShadowPlace { get; set; }
    /// <summary>How far the ground rises there with each unit to the right.</summary>
    public float ShadowRise { get; set; }

    /// <summary>The renderer of each node, where it has one.</summary>
    public SkinnedRenderer?[] Parts
    {
        get
        {
            if (field is not null) return field;
            field = new SkinnedRenderer?[Nodes.Length];
            for (int i = 0; i < Nodes.Length; i++) field[i] = Nodes[i].SceneObject.Get<SkinnedRenderer>();
            return field;
        }
    }

    /// <summary>The colours that a part shows.</summary>
    internal Vector4[] ColorsOf(Renderer? part) => (part?.Block.GetTexture(MainTex) as ColorSheet)?.Colors ?? Colors ?? Shape.Rig!.Colors;

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);

    /// <summary>The rig that it is a variant of, which tells how it is built; its own name when there is none.</summary>
    public string Body => Shape.Kin[Math.Min(1, Shape.Kin.Length - 1)];

    /// <summary>The figure of an object. Whatever hangs below it becomes its nodes when it was never a model.</summary>
    internal static Figure Of(SceneObject o)
    {
        if (o.GetBelow<Figure>(includeOff: true) is { } known) return known;
        var nodes = new List<Transform>();
        Collect(o.Transform, nodes);
        var figure = o.Add<Figure>();
        figure.Nodes = [.. nodes];
        figure.Shape = new([.. nodes.Select(n => n.SceneObject.Name)], [.. nodes.Select(n => n.LocalPosition)], [.. nodes.Select(n => n.LocalRotation)], [.. nodes.Select(n => n.LocalScale)]) { Kin = [o.Name] };
        return figure;

        static void Collect(Transform t, List<Transform> into)
        {
            into.Add(t);
            for (int i = 0; i < t.ChildCount; i++) Collect(t.Child(i), into);
        }
    }
}
