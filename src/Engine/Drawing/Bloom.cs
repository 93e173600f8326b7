using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>Lets the bright parts of its camera's picture glow.</summary>
public sealed class Bloom : Component
{
    /// <summary>How many pixels of the picture one of the glow is wide. Fewer would leave gaps between what <see cref="Spread"/> reads, and a weave around each thin light.</summary>
    private const int Shrink = 8;
    /// <summary>Nothing on the screen is brighter than 1, so a threshold meant for brighter light begins here.</summary>
    private const float Brightest = 0.9f;
    /// <summary>How solid a model's other colours are where only those glow that shine by themselves. Nobody sees through so little.</summary>
    private const float Unlit = 0.98f;

    private const string Bright = """
        #version 330
        uniform sampler2D picture;
        uniform vec2 pixel, from;          // of the picture; how many of its pixels are one here
        uniform float threshold, knee, colour, unlit;
        out vec4 result;
        vec3 light(vec2 part)
        {
            vec4 c = texture(picture, (gl_FragCoord.xy + part) * from * pixel);
            float most = max(c.r, max(c.g, c.b)), least = min(c.r, min(c.g, c.b));
            return c.rgb * smoothstep(threshold - knee, threshold + knee + 0.01, most) * smoothstep(colour - 0.1, colour + 0.1, most - least + 0.1)
                * clamp((c.a - unlit) / (1.001 - unlit), 0.0, 1.0);
        }
        void main() { result = vec4((light(vec2(-0.25)) + light(vec2(0.25)) + light(vec2(-0.25, 0.25)) + light(vec2(0.25, -0.25))) * 0.25, 1.0); }
        """;

    private const string Spread = """
        #version 330
        uniform sampler2D picture;
        uniform vec2 pixel, way;
        uniform vec4 tint;
        out vec4 result;
        void main()
        {
            vec2 at = gl_FragCoord.xy * pixel, step = way * pixel;
            vec3 c = texture(picture, at).rgb * 0.24;
            c += (texture(picture, at + step).rgb + texture(picture, at - step).rgb) * 0.20;
            c += (texture(picture, at + step * 2.2).rgb + texture(picture, at - step * 2.2).rgb) * 0.12;
            c += (texture(picture, at + step * 3.6).rgb + texture(picture, at - step * 3.6).rgb) * 0.06;
            result = vec4(c * tint.rgb, 0.0);
        }
        """;

    [OutlivesReset("what the window and its drawing hold")]
    private static readonly ScreenPass Brighter = new(Bright), Softer = new(Spread);
    private RenderTexture? _a, _b;

    /// <summary>How bright a part must be.</summary>
    [TemplateField] public float Threshold { get; set; } = 0.9f;
    /// <summary>How softly the threshold sets in.</summary>
    [TemplateField] public float Knee { get; set; } = 0.5f;
    /// <summary>How far its colour must be from grey: lights glow, and white porcelain doesn't. With 0 all that is bright does.</summary>
    [TemplateField] public float Colour { get; set; }
    /// <summary>Only what shines by itself glows: the colours of models that end with "!". Skin and porcelain may be as bright as they like.</summary>
    [TemplateField] public bool OnlyLights { get; set; }
    /// <summary>How strong the glow is.</summary>
    [TemplateField] public float Intensity { get; set; } = 0.8f;
    /// <summary>How far it reaches.</summary>
    [TemplateField] public float Radius { get; set; } = 4;
    /// <summary>Its colour.</summary>
    [TemplateField] public Color Tint { get; set; } = Color.White;

    /// <summary>How solid models are drawn for a camera where they don't shine; by that their lights are found again.</summary>
    internal static float SolidFor(Camera camera) => camera.SceneObject.Get<Bloom>() is { IsWorking: true, OnlyLights: true } ? Unlit : 1;

    /// <summary>Adds the glow to what its camera has just drawn into a target.</summary>
    internal void Draw(RenderTexture? target)
    {
        if (Intensity <= 0 || ScreenCopy.Take() is not { } seen) return;
        (int width, int height) = (Math.Max(1, Targets.Width / Shrink), Math.Max(1, Targets.Height / Shrink));
        if (_a is null || _a.Width != width || _a.Height != height)
        {
            Free();
            (_a, _b) = (new(width, height, depth: false), new(width, height, depth: false));
        }
        Rlgl.DisableColorBlend();
        Targets.Use(_a);
        GpuProgram bright = Brighter.Begin(seen);
        bright.Set("from", new Vector2((float)seen.Width / width, (float)seen.Height / height));
        bright.Set("threshold", MathF.Min(Threshold, Brightest));
        bright.Set("knee", Knee * Brightest);
        bright.Set("colour", Colour);
        bright.Set("unlit", OnlyLights ? Unlit : 0);
        ScreenPass.Run();

        float reach = Radius / 6;
        Blur(_a, _b, new(reach, 0), Vector4.One);
        Blur(_b!, _a, new(0, reach), (Vector4)Tint * Intensity);
        Targets.Use(target);
        Screen.Lay(_a);
    }

    private static void Blur(RenderTexture from, RenderTexture? to, Vector2 way, Vector4 tint)
    {
        Targets.Use(to);
        GpuProgram spread = Softer.Begin(from);
        spread.Set("way", way);
        spread.Set("tint", tint);
        ScreenPass.Run();
        ScreenPass.End();
    }

    private void Free()
    {
        _a?.Dispose();
        _b?.Dispose();
        (_a, _b) = (null, null);
    }

    protected override void OnDisabled() => Free();
}
