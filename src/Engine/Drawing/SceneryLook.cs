using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>A round place where pictures can end or begin, such as the light around a fighter in the dark.</summary>
public sealed class SpriteMask : Component
{
    /// <summary>As many of them count at once.</summary>
    internal const int Most = 16;
    internal static readonly List<SpriteMask> All = [];

    static SpriteMask() => Statics.OnReset(All.Clear);

    /// <summary>In units of the world.</summary>
    [TemplateField] public float Radius { get; set; } = 1;

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
}

/// <summary>Where a picture is seen.</summary>
public enum MaskSide
{
    /// <summary>Everywhere.</summary>
    Both,
    /// <summary>Within masks only.</summary>
    Inside,
    /// <summary>Where no mask is.</summary>
    Outside,
}

/// <summary>What a flat thing of the world can show besides its picture: it crumbles, ends at masks, or bends what is seen through it. Most show none of it.</summary>
/// <param name="Gone">How much of it has crumbled.</param>
/// <param name="Mask">Where it is seen.</param>
/// <param name="Camera">Who looks at it: masks are round on the screen, however far behind them it stands.</param>
/// <param name="Through">What is seen through it, such as hot air.</param>
internal readonly record struct SceneryLook(float Gone, MaskSide Mask, Camera Camera, Texture? Through)
{
    public const string Fragment = """
        #version 330
        in vec2 uv;
        in vec2 place;
        in vec4 color;
        uniform sampler2D picture;
        uniform sampler2D through;
        uniform vec2 pixel;
        uniform float bend, time;          // how many pixels hot air moves what lies behind it
        uniform float gone;
        uniform vec4 masks[16];            // place and radius in pixels, then how sharp the edge is; the first without a radius ends them
        uniform float side;                // 0 everywhere, 1 inside of masks, -1 outside
        out vec4 result;
        #noise
        void main()
        {
            vec4 c = texture(picture, uv) * color;
            if (bend > 0.0)
            {
                vec2 wave = vec2(sin(place.y * 9.0 + time * 7.0), cos(place.x * 7.0 + time * 5.0)) * bend * c.a;
                c = vec4(texture(through, (gl_FragCoord.xy + wave) * pixel).rgb, 1.0) * min(1.0, c.a * 3.0);
            }
            if (side != 0.0)
            {
                float inside = 0.0;
                for (int i = 0; i < 16 && masks[i].z > 0.0; i++) inside = max(inside, clamp((masks[i].z - distance(gl_FragCoord.xy, masks[i].xy)) * masks[i].w, 0.0, 1.0));
                c *= side > 0.0 ? inside : 1.0 - inside;
            }
            if (gone > 0.0)
            {
                float left = noise(place * 5.0) * 0.7 + noise(place * 17.0) * 0.3 - gone * 1.04 + 0.02;
                if (left < 0.0) discard;
                c.rgb += vec3(1.0, 0.7, 0.35) * clamp(1.0 - left * 16.0, 0.0, 1.0) * c.a;
            }
            result = c;
        }
        """;

    private const float Bend = 7;
    private static readonly int MainTex = Shaders.Id("_MainTex");

    /// <summary>What a renderer asks for.</summary>
    public static SceneryLook? Of(Renderer r, Camera camera)
    {
        MaskSide mask = r is SpriteRenderer s ? s.Mask : MaskSide.Both;
        Texture? through = r is ParticleRenderer ? r.Worn.GetTexture(MainTex) : null;
        float gone = r.Gone;
        return mask == MaskSide.Both && through is null && gone <= 0 ? null : new(gone, mask, camera, through);
    }

    /// <summary>Shows all that was drawn before it, trembling. Null where the graphics card can't.</summary>
    public static SceneryLook? HotAir(Camera camera) => ScreenCopy.OfFrame() is { } seen ? new(0, MaskSide.Both, camera, seen) : null;

    public void Fill(GpuProgram program)
    {
        program.Set("gone", Gone);
        program.Set("bend", Through is null ? 0 : Bend);
        program.Set("side", Mask switch { MaskSide.Inside => 1, MaskSide.Outside => -1, _ => 0f });
        if (Through is not null)
        {
            Bind(program, "through", 1, Through);
            program.Set("pixel", new Vector2(1f / Targets.Width, 1f / Targets.Height));
            program.Set("time", (float)(GameTime.Now % 1000));
        }
        if (Mask == MaskSide.Both) return;
        Span<Vector4> masks = stackalloc Vector4[SpriteMask.Most];
        int count = 0;
        foreach (SpriteMask mask in SpriteMask.All)
        {
            float radius = mask.Radius * MathF.Abs(mask.Transform.WorldScale.X);
            if (radius <= 0 || !Camera.Sees(mask.Transform.Position, radius)) continue;
            Vector3 at = Camera.WorldToViewport(mask.Transform.Position);
            float perUnit = Targets.Height / 2f / Camera.HalfView(at.Z).Y;
            masks[count++] = new(at.X * Targets.Width, at.Y * Targets.Height, radius * perUnit, 4 / perUnit);
            if (count == SpriteMask.Most) break;
        }
        program.Set("masks", masks);
    }

    private static void Bind(GpuProgram program, string name, int slot, Texture texture)
    {
        program.Set(name, slot);
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture.Id);
    }
}
