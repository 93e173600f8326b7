using static Varno.Game.VarnoMaterialProperty;

namespace Varno.Game;

/// <summary>Other pictures, glow and tint.</summary>
public partial class CharacterMaterial
{
    private bool needRecoverMask;

    /// <summary>Shows one of the other pictures, or the model's own for any other number.</summary>
    public void UpdateTex(int idx) => UpdateTex(OneOf(OtherTex, idx) ?? MainTex);
    public void UpdateTex(Texture? texture) => Write(i_MainTex, texture);

    /// <summary>One of its other looks becomes its own.</summary>
    public void Wear(int idx) => UpdateTex(MainTex = OneOf([.. SceneObject.Get<Figure>()?.Looks ?? []], idx) ?? MainTex);

    private void Write(int id, Texture? texture)
    {
        if (mpb is null) return;
        mpb.Set(id, texture);
        UpdatePropertyBlock();
    }

    private static Texture? OneOf(List<Texture> all, int idx) => (uint)idx < (uint)all.Count ? all[idx] : null;

    /// <summary>Lets other parts of the model glow, or all of one that names none, until <see cref="RecoverOriginalMaskSetting"/>.</summary>
    public void UpdateMask(int idx, float emissionIntensity)
    {
        if (mpb is null) return;
        if ((OneOf(OtherMask, idx) ?? Mask2) is { } mask) mpb.Set(i_Mask2, mask);
        else mpb.Set(i_EmissionColor, Color.White);
        mpb.Set(i_Intensity, emissionIntensity);
        needRecoverMask = true;
        UpdatePropertyBlock();
    }

    public void RecoverOriginalMaskSetting()
    {
        if (!needRecoverMask) return;
        needRecoverMask = false;
        WriteMask();
        UpdatePropertyBlock();
    }

    private void WriteMask()
    {
        if (Mask2 is not null) mpb!.Set(i_Mask2, Mask2);
        mpb!.Set(i_Intensity, Mask2 is null ? 0 : EmissionIntensity);
    }

    /// <summary>Tints the model; 1, 1, 1 leaves them as they are.</summary>
    public void MultiColorColor(float r, float g, float b)
    {
        if (mpb is null) return;
        mpb.Set(i_Color, VarnoMaterialProperty.Instance.UI_RenderColor * new Color(r, g, b));
        UpdatePropertyBlock();
    }

    public void SetBaseRenderForUI()
    {
        if (mpb is null) return;
        VarnoMaterialProperty look = VarnoMaterialProperty.Instance;
        mpb.Set(i_Color, look.UI_RenderColor);
        mpb.Set(i_RampThreshold, look.UI_RampThreshold);
        mpb.Set(i_Smoothness, look.UI_Smoothness);
        mpb.Set(i_SpecSmooth, look.UI_SpecSmooth);
        mpb.Set(i_GradientMax, look.UI_GradientMax);
        mpb.Set(i_RimMin, look.UI_RimMin);
        mpb.Set(i_RimMax, look.UI_RimMax);
        mpb.Set(i_RimColor, look.UI_RimColor);
        mpb.Set(i_SpecColor, look.UI_SpecColor);
        mpb.Set(i_Outline, look.UI_Outline);
        UpdatePropertyBlock();
    }

    public void SetBaseRenderForBattle()
    {
        if (mpb is null) return;
        VarnoMaterialProperty look = VarnoMaterialProperty.Instance;
        if (mpb.GetColor(i_Color).A == 1) mpb.Set(i_Color, look.UI_RenderColor);
        mpb.Set(i_Outline, MathF.Max(look.Battle_Outline, Outline));
        UpdatePropertyBlock();
    }
}
