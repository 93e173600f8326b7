using static Varno.Game.VarnoMaterialProperty;

namespace Varno.Game;

/// <summary>Shows how a model fares: it appears and dissolves, flashes when hit, blinks while nothing can hurt it, changes its look.</summary>
[OnEveryModel]
public partial class CharacterMaterial : Component
{
    private const float LeastDissolveHeight = 2.5f;

    /// <summary>Half way to white: one still sees who was hit.</summary>
    [TemplateField] public Color HurtColor { get; set; } = Color.White.Fade(0.5f);
    [TemplateField] public Color RimColor { get; set; } = new(1, 1, 1, 0.15f);
    /// <summary>All parts of the model, unless a template names some.</summary>
    [TemplateField] protected List<Renderer> renderers = [];
    [TemplateField] protected Texture? MainTex, Mask2, SpecColorTex;
    [TemplateField] public float EmissionIntensity = 2;
    [TemplateField] public float RimMin = 0.3f, RimMax = 1;
    [TemplateField] public Color OutlineColor = new(0.142f, 0.168f, 0.227f);
    [TemplateField] public float Outline = 0.3f;
    [TemplateField] public Color DissolveEdge = Color.White;
    /// <summary>1 for models that begin unseen.</summary>
    [TemplateField] public int DefaultDissolveValue;
    [TemplateField] public float DissolveModelHeight = LeastDissolveHeight, DissolveTime = 0.8f;
    [TemplateField] public List<Texture> OtherTex = [], OtherMask = [];
    [TemplateField] public float HurtTime = 0.02f;
    /// <summary>What shines or smokes on the model, and is only there while the model is.</summary>
    [TemplateField] public Transform? EffectOBJ;
    [TemplateField] public float RampThreshold = 0.28f, RampSmooth = 0.001f;

    protected PropertyBlock? mpb;

    /// <summary>Draws itself in its own way: there is nothing here to change.</summary>
    protected bool isCustomRender => mpb is null;

    protected override void OnCreated()
    {
        if (renderers.Count == 0) CollectParts(Transform);
        if (renderers.Count == 0) return;
        if (OtherTex.Count == 0) OtherTex.AddRange(SceneObject.Get<Figure>()?.Looks ?? []);
        mpb = new();
        UpdateProperty(true);
        EffectOBJ ??= Transform.FindDeep("FX");
        bool battle = VarnoSceneManager.Instance.IsBattleScene;
        if (battle)
        {
            if (EffectOBJ is not null) EffectOBJ.SceneObject.IsOn = DefaultDissolveValue == 0;
            SetBaseRenderForBattle();
        }
    }

    protected override void OnRemoved()
    {
        ClearMaterialTween(false);
        renderers.Clear();
    }

    /// <summary>What hangs on the model and looks after itself, such as a weapon, is left out.</summary>
    private void CollectParts(Transform t)
    {
        if (t.SceneObject.Get<Renderer>() is { } r and (SkinnedRenderer or MeshRenderer)) renderers.Add(r);
        for (int i = 0; i < t.ChildCount; i++)
            if (t.Child(i).SceneObject.Get<CharacterMaterial>() is null) CollectParts(t.Child(i));
    }

    /// <summary>Sets everything as the model's own fields say; values that others gave it stay.</summary>
    public void UpdateProperty(bool immediately)
    {
        if (mpb is null) return;
        if (Exists(renderers.FirstOrDefault())) renderers[0].GetProperties(mpb);
        if (MainTex is not null) mpb.Set(i_MainTex, MainTex);
        if (SpecColorTex is not null) mpb.Set(i_SpecColorTex, SpecColorTex);
        WriteMask();
        WriteOwnLook();
        if (immediately) UpdatePropertyBlock();
    }

    private void WriteOwnLook()
    {
        if (MathF.Abs(DissolveModelHeight) < LeastDissolveHeight) DissolveModelHeight = LeastDissolveHeight;
        mpb!.Set(i_RampThreshold, RampThreshold);
        mpb.Set(i_RampSmooth, RampSmooth);
        WriteRim();
        mpb.Set(i_OutlineColor, OutlineColor);
        mpb.Set(i_Outline, Outline);
        mpb.Set(i_DissolveEdge, DissolveEdge);
        mpb.Set(i_DissolveModelHeight, DissolveModelHeight);
        mpb.Set(i_DissolveValue, DefaultDissolveValue);
    }

    private void WriteRim()
    {
        mpb!.Set(i_RimMin, RimMin);
        mpb.Set(i_RimMax, RimMax);
        mpb.Set(i_RimColor, RimColor);
    }

    /// <summary>Shows what the block says.</summary>
    public virtual void UpdatePropertyBlock()
    {
        foreach (Renderer r in renderers)
            if (Exists(r)) r.SetProperties(mpb);
    }

    public float GetPropertyFloat(int propertyId) => mpb?.GetFloat(propertyId) ?? 0;
    public void SetPropertyFloat(int propertyId, float value) => mpb?.Set(propertyId, value);

    public List<Renderer> GetRenderer() => renderers;
}
