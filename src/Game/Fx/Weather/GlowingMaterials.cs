namespace Varno.Game;

/// <summary>Lets shared materials glow in time, and gives them their own light back in the end.</summary>
public abstract class GlowingMaterials : Component
{
    private (Material Material, Color Own)[] originalColor = [];

    protected abstract IEnumerable<Material> Materials { get; }

    protected override void OnStarted() => originalColor = [.. Materials.Select(m => (m, m.GetColor(VarnoMaterialProperty.i_EmissionColor)))];

    protected override void OnDisabled()
    {
        foreach ((Material m, Color own) in originalColor) m.Set(VarnoMaterialProperty.i_EmissionColor, own);
    }

    protected static void Glow(Material? material, Color color, float strength)
    {
        float light = Gamma(strength);
        material?.Set(VarnoMaterialProperty.i_EmissionColor, color * new Color(light, light, light, light));
    }

    /// <summary>Up from 0 to a value and back, as long each way as the value says.</summary>
    protected static float PingPong(float length)
    {
        if (length <= 0) return 0;
        float t = (float)(GameTime.Now % (2 * length));
        return length - MathF.Abs(t - length);
    }

    /// <summary>From an amount of light to how bright it looks.</summary>
    private static float Gamma(float light) => light <= 0 ? 0 : light <= 0.0031308f ? light * 12.92f : 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f;
}

/// <summary>Any number of background materials, each with its own colour and pace.</summary>
public sealed class MapBackgroundEnv : GlowingMaterials
{
    [TemplateField] public List<Material> AnimMatList = [];
    [TemplateField] public List<float> AnimEmission = [], AnimSpeed = [];
    [TemplateField] public List<Color> AnimColor = [];
    [TemplateField] public float MinEmission = -0.5f;

    protected override IEnumerable<Material> Materials => AnimMatList;

    protected override void OnFrame()
    {
        for (int i = 0; i < AnimMatList.Count; i++) Glow(AnimMatList[i], AnimColor[i], PingPong(AnimSpeed[i]) * AnimEmission[i] + MinEmission);
    }
}

/// <summary>A thing of the stage that pulses, with two red parts that pulse twice as fast.</summary>
public sealed class MapObject : GlowingMaterials
{
    private static readonly Color Red = new(1, 0, 0);

    [TemplateField] public Material? Main, Main1, Main2;
    [TemplateField] public float MinEmission = -0.5f, MaxEmission = 2;
    [TemplateField] public Color EmissionColor = new(1, 0.16f, 0);

    protected override IEnumerable<Material> Materials => new[] { Main, Main1, Main2 }.OfType<Material>();

    protected override void OnFrame()
    {
        Glow(Main, EmissionColor, MinEmission + PingPong(1) * (MaxEmission - MinEmission));
        float fast = MinEmission + 2 * PingPong(0.5f) * 4;
        Glow(Main1, Red, fast);
        Glow(Main2, Red, fast);
    }
}
