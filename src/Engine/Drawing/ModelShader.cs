using System.Numerics;

namespace Varno.Engine;

/// <summary>
/// The shader of all models: plain, or dressed with what battle does to them (hurt, dissolving, glowing, see-through).
/// Without a graphics card every line costs time for each pixel, even one behind an "if" that is never true, so plain models leave all the rest out.
/// </summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class ModelShader
{
    private const string Vertex = """
        #version 330
        in vec4 vertexPosition;
        in vec3 vertexNormal;
        in vec4 vertexColor;
        uniform vec4 toWorld[4];
        out vec3 normal;
        out vec3 place;
        flat out vec4 color;
        void main()
        {
            gl_Position = vertexPosition;
            normal = vertexNormal;
            color = vertexColor;
            place = vec3(dot(toWorld[0], vertexPosition), dot(toWorld[1], vertexPosition), dot(toWorld[2], vertexPosition));
        }
        """;

    private const string Lighting = """
        #version 330
        in vec3 normal;
        in vec3 place;
        flat in vec4 color;                // alpha 1 takes no shading
        uniform vec3 light;                // toward the key light
        uniform vec3 back;                 // colour of the light from behind
        uniform vec4 aside;                // the way to the viewer, across and up: from the first pixel, and its change with each
        uniform float ahead;               // and along
        uniform float solid;               // how much hides what lies behind it, of all that doesn't glow
        out vec4 result;
        float toward(vec3 n) { return dot(n, vec3(aside.xy + aside.zw * gl_FragCoord.xy, ahead)); }
        vec3 lit(vec3 base, vec3 n, float facing)
        {
            float d = dot(n, light);
            float bright = clamp((d - 0.10) * 14.0, 0.0, 1.0);                         // one hard step, a pixel or two soft
            float high = clamp((d - 0.80) * 14.0, 0.0, 1.0);
            vec3 c = mix(base * vec3(0.50, 0.44, 0.68), base, bright) + high * 0.10;   // shadows turn violet, never grey
            float away = clamp(min((0.42 - facing) * 7.0, facing * 18.0), 0.0, 1.0);   // not on the thin sides of plates: they would sparkle
            c += back * (1.0 - c) * (away * clamp(n.x * 2.0 + n.y + 0.1, 0.0, 1.0));     // less on bright colours, which would turn into others
            return mix(c, base, color.a);
        }
        float cover() { return mix(solid, 1.0, color.a); }

        """;

    private const string Plain = """
        void main()
        {
            vec3 n = normalize(normal);
            result = vec4(lit(color.rgb, n, toward(n)), cover());
        }
        """;

    /// <summary>Plain outlines need nothing but their colour.</summary>
    private const string Ink = """
        #version 330
        flat in vec4 color;
        uniform float solid;
        out vec4 result;
        void main() { result = vec4(color.rgb, solid); }
        """;

    private const string Dressed = """
        uniform vec4 tint;
        uniform vec4 rim;                  // a coloured edge: hurt, invincible
        uniform vec2 rimRange;
        uniform vec4 dissolve;             // how much is gone, foot, height, edge brightness
        uniform vec3 dissolveEdge;
        uniform vec4 emission;
        uniform vec4 veil;                 // light laid over the whole, strongest at the edges
        uniform float presence;            // below 1 for see-through models
        uniform float worn;                // 0 for outlines: ink stays ink
        uniform float glass, bend, shine;  // shows what stands behind it, moved by so many pixels, and light at its edges
        uniform sampler2D behind;
        uniform vec2 pixel;
        #noise
        void main()
        {
            vec3 edge = vec3(0.0);
            if (dissolve.x > 0.0)
            {
                float left = clamp((place.y - dissolve.y) / dissolve.z, 0.0, 1.0) * 0.55 + noise(place.xy * 9.0) * 0.45 - dissolve.x * 1.06 + 0.03;
                if (left < 0.0) discard;
                edge = dissolveEdge * clamp(1.0 - left * 14.0, 0.0, 1.0);
            }
            vec3 n = normalize(normal);
            float facing = toward(n), side = 1.0 - max(facing, 0.0);
            vec3 c = lit(color.rgb * tint.rgb, n, facing);
            c = mix(c, rim.rgb, rim.a * worn * smoothstep(rimRange.x, rimRange.y, side));
            if (glass > 0.0) c = texture(behind, (gl_FragCoord.xy + n.xy * bend * 2.0) * pixel).rgb + veil.rgb * shine * (0.2 + 3.0 * side * side);
            else c += veil.rgb * veil.a * (0.18 + 0.9 * side * side);
            result = vec4(c + emission.rgb * emission.a + edge, cover()) * presence;
        }
        """;

    private static readonly Vector3 KeyLight = Vector3.Normalize(new(-0.12f, 0.72f, -0.68f)), BackLight = new(0.30f, 0.42f, 0.44f);
    private static GpuProgram? _plain, _dressed, _ink;
    private static float _solid = 1;

    /// <summary>Takes it up for the outlines of plain models.</summary>
    public static void UseInk()
    {
        WarmUp();
        _ink!.Use();
        _ink.Set("solid", _solid);
    }

    /// <summary>Compiles all forms, so that the first blow of a battle doesn't wait for one.</summary>
    public static void WarmUp()
    {
        _plain ??= new(Vertex, Lighting + Plain);
        _dressed ??= new(Vertex, Lighting + Dressed);
        _ink ??= new(Vertex, Ink);
    }

    /// <summary>Takes the shader up for the models of one camera.</summary>
    public static GpuProgram Use(Camera camera, in Matrix4x4 toClip, bool dressed)
    {
        WarmUp();
        GpuProgram program = dressed ? _dressed! : _plain!;
        program.Use();
        program.Set("solid", _solid = Bloom.SolidFor(camera));
        program.Set("light", KeyLight);
        program.Set("back", BackLight);
        Vector3 toViewer = -camera.Transform.Forward;
        Vector2 half = camera.Orthographic ? default : camera.HalfView(1) * new Vector2(camera.Transform.Right.X, camera.Transform.Up.Y);
        program.Set("aside", new Vector4(toViewer.X + half.X, toViewer.Y + half.Y, -2 * half.X / Targets.Width, -2 * half.Y / Targets.Height));
        program.Set("ahead", toViewer.Z);
        if (dressed && Matrix4x4.Invert(toClip, out Matrix4x4 toWorld)) program.SetColumns("toWorld", toWorld);
        return program;
    }
}
