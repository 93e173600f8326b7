using System.Numerics;

namespace Varno.Engine;

/// <summary>Whatever a camera can see.</summary>
public abstract class Renderer : Component
{
    internal static readonly LiveList<Renderer, SystemSlot<Renderer>> All = new();
    private static readonly Material Default = new() { Name = "Default" };
    private static readonly int TintColor = Shaders.Id("_Color"), Alpha = Shaders.Id("_AlphaValue"), VeilColor = Shaders.Id("_TintColor"), Dissolve = Shaders.Id("_DissolveValue"), Phase = Shaders.Id("_Phase"), Threshold = Shaders.Id("_Threshold"),
        Cutoff = Shaders.Id("_CutoffThreshold"), Dissolver = Shaders.Id("_Dissolver_amount");
    /// <summary>The "_Dissolver_amount" at which nothing is left.</summary>
    private const float Dissolved = 8;

    private readonly PropertyBlock _block = new();
    private Material _material = Default;
    private Material[] _over = [];
    private bool _ownMaterial;

    static Renderer() => Statics.OnReset(All.Clear);

    /// <summary>Higher ones stand before lower ones, whatever their distance; below 0 stands behind all models.</summary>
    [TemplateField] public int SortingOrder { get; set; }

    /// <summary>The box around it in the world.</summary>
    public virtual Bounds Bounds => new(Transform.Position, Vector3.Abs(Transform.WorldScale));

    /// <summary>Whether a camera that is on sees it at this moment.</summary>
    public bool IsVisible
    {
        get
        {
            if (!IsWorking) return false;
            Bounds b = Bounds;
            float radius = b.Size.Length() / 2;
            int layer = 1 << SceneObject.Layer;
            foreach (Camera c in Camera.Working)
                if ((c.CullingMask & layer) != 0 && c.Sees(b.Center, radius)) return true;
            return false;
        }
    }

    /// <summary>Its own material; the first reading makes a copy of the shared one.</summary>
    public Material Material
    {
        get
        {
            if (!_ownMaterial) (_material, _ownMaterial) = (_material.Copy(), true);
            return _material;
        }
        set => (_material, _ownMaterial) = (value, true);
    }

    /// <summary>The material as others use it too: a change changes everyone, which are at least all copies of the same template.</summary>
    [TemplateField]
    public Material SharedMaterial
    {
        get => ReferenceEquals(_material, Default) ? _material = new() { Name = Default.Name } : _material;
        set => (_material, _ownMaterial) = (value, false);
    }

    /// <summary>For reading only: of those that nobody has changed there is one for all.</summary>
    internal Material Worn => _material;

    /// <summary>The shared material, and what is laid over it: others only add the light of their "_TintColor".</summary>
    public Material[] SharedMaterials
    {
        get => [_material, .. _over];
        set
        {
            if (value.Length == 0) return;
            SharedMaterial = value[0];
            _over = value[1..];
        }
    }

    /// <summary>The light that lies over it: that of its last material, or else its own.</summary>
    internal Vector4 Veil => _over is [.., var last] ? last.TryGet(VeilColor, out Vector4 veil) ? veil : default : Value(VeilColor, default);

    /// <summary>Takes the values over as they are now; later changes of the block don't reach it.</summary>
    public void SetProperties(PropertyBlock? block)
    {
        if (block is null) _block.Clear();
        else _block.CopyFrom(block);
    }

    /// <summary>Copies the values out.</summary>
    public void GetProperties(PropertyBlock into) => into.CopyFrom(_block);

    /// <summary>Its values and those of its material.</summary>
    internal PropertyBlock Block => _block;

    /// <summary>A value of its own, or else of its material.</summary>
    internal Vector4 Value(int id, Vector4 otherwise) => _block.TryGet(id, out Vector4 own) || _material.TryGet(id, out own) ? own : otherwise;

    /// <summary>Renderers with the same one look alike; never below 0.</summary>
    internal long Look
    {
        get
        {
            long over = _over is [.., var last] ? last.Stamp + 1 : 0;
            return (_block.Stamp ^ _material.Stamp * 0x2545F4914F6CDD1D ^ over * 0x9E3779B97F4A7C1) & long.MaxValue;
        }
    }

    /// <summary>The colour that its shader multiplies a flat thing with; see-through walls fade by it.</summary>
    private protected Color Tint
    {
        get
        {
            if (_block.IsEmpty && _material.IsEmpty) return Color.White;
            Color tint = Value(TintColor, Vector4.One);
            return tint.Fade(tint.A * Value(Alpha, Vector4.One).X);
        }
    }

    /// <summary>How much of it has crumbled, from 0 to 1, by whichever of the names its shader has for that.</summary>
    internal float Gone
    {
        get
        {
            if (_block.IsEmpty && _material.IsEmpty) return 0;
            float gone = MathF.Max(Value(Dissolve, default).X, MathF.Max(Value(Threshold, default).X, Value(Dissolver, default).X / Dissolved));
            return Math.Clamp(MathF.Max(gone, 1 - MathF.Min(Value(Phase, Vector4.One).X, Value(Cutoff, Vector4.One).X)), 0, 1);
        }
    }

    /// <summary>Writes its corners in world coordinates; models are drawn by their figure.</summary>
    internal virtual void Draw(Camera camera) { }

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
}
