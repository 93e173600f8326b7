namespace Varno.Game;

/// <summary>The values that models are drawn with, by number, and their usual looks.</summary>
public sealed class VarnoMaterialProperty : SceneSingleton<VarnoMaterialProperty>
{
    public const string s_Color = "_Color", s_MainTex = "_MainTex", s_RampThreshold = "_RampThreshold",
        s_RampSmooth = "_RampSmooth", s_Mask2 = "_Mask2", s_Intensity = "_Intensity", s_SpecColor = "_SpecColor",
        s_Smoothness = "_Smoothness", s_SpecSmooth = "_SpecSmooth", s_GradientMax = "_GradientMax", s_SpecColorTex = "_SpecColorTex",
        s_RimColor = "_RimColor", s_RimMin = "_RimMin", s_RimMax = "_RimMax", s_OutlineColor = "_OutlineColor", s_Outline = "_Outline",
        s_DissolveValue = "_DissolveValue", s_DissolveEdge = "_DissolveEdge", s_DissolveModelHeight = "_DissolveModelHeight", s_TintColor = "_TintColor";

    public static readonly int i_Color = Shaders.Id(s_Color),
        i_MainTex = Shaders.Id(s_MainTex), i_RampThreshold = Shaders.Id(s_RampThreshold), i_RampSmooth = Shaders.Id(s_RampSmooth),
        i_Mask2 = Shaders.Id(s_Mask2), i_Intensity = Shaders.Id(s_Intensity), i_EmissionColor = Shaders.Id("_EmissionColor"),
        i_SpecColor = Shaders.Id(s_SpecColor), i_Smoothness = Shaders.Id(s_Smoothness), i_SpecSmooth = Shaders.Id(s_SpecSmooth),
        i_GradientMax = Shaders.Id(s_GradientMax), i_SpecColorTex = Shaders.Id(s_SpecColorTex), i_RimColor = Shaders.Id(s_RimColor),
        i_RimMin = Shaders.Id(s_RimMin), i_RimMax = Shaders.Id(s_RimMax), i_OutlineColor = Shaders.Id(s_OutlineColor),
        i_Outline = Shaders.Id(s_Outline), i_DissolveValue = Shaders.Id(s_DissolveValue), i_DissolveEdge = Shaders.Id(s_DissolveEdge),
        i_DissolveModelHeight = Shaders.Id(s_DissolveModelHeight), i_TintColor = Shaders.Id(s_TintColor);

    /// <summary>How far a model is gone: from all there to all gone.</summary>
    public const float DissolveEnd = 0, DissolveStart = 1;
    /// <summary>Where the edge of light begins in a flash, and how far it reaches.</summary>
    public const float HurtRimStart = 0, HurtRimEnd = 0.5f, HurtRimMax = 0.5f;

    [TemplateField] public Color IColor = new(0.55f, 0.55f, 0.55f);
    [TemplateField] public float Battle_Outline = 0.8f;
    /// <summary>The plain look; models take 0.6 for "as it is", so that they can be lighted as well as darkened.</summary>
    [TemplateField] public Color UI_RenderColor = new(0.6f, 0.6f, 0.6f);
    [TemplateField] public float UI_RampThreshold, UI_Smoothness = 0.271f, UI_SpecSmooth = 0.701f, UI_GradientMax = 1, UI_RimMin = 0.99f, UI_RimMax = 1, UI_Outline = 0.25f;
    [TemplateField] public Color UI_RimColor = Color.Black, UI_SpecColor = Color.Black;
}
