using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>Smooths the steps along the edges of models, at a fraction of what multisampling costs without a graphics card: only where models are, and once for all of them.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static unsafe class SmoothEdges
{
    private const string Vertex = """
        #version 330
        void main() { gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 0.0, 1.0); }
        """;

    private const string Fragment = """
        #version 330
        uniform sampler2D picture;
        uniform vec2 pixel;
        uniform vec4 weights;              // how much each channel counts as light
        out vec4 result;
        float light(vec4 c) { return dot(c, weights); }
        void main()
        {
            vec2 place = gl_FragCoord.xy * pixel, side = pixel / 2.0;
            vec4 ca = texture(picture, place + vec2(-side.x, side.y)), cb = texture(picture, place + side);
            vec4 cc = texture(picture, place - side), cd = texture(picture, place + vec2(side.x, -side.y));
            float a = light(ca), b = light(cb), c = light(cc), d = light(cd), m = light(texelFetch(picture, ivec2(gl_FragCoord.xy), 0));
            float least = min(m, min(min(a, b), min(c, d))), most = max(m, max(max(a, b), max(c, d)));
            if (most - least < max(0.06, most * 0.125)) discard;
            vec2 along = vec2(c + d - a - b, a + c - b - d);
            if (abs(along.x) + abs(along.y) < 0.5 * (most - least))
            {
                result = 0.25 * (ca + cb + cc + cd);                      // a lone pixel, or a line no wider than one
                return;
            }
            // Along the edge, the farther the flatter it lies.
            along = clamp(along / (min(abs(along.x), abs(along.y)) + max((a + b + c + d) / 32.0, 0.008)), -8.0, 8.0) * pixel;
            vec4 near = 0.5 * (texture(picture, place - along / 6.0) + texture(picture, place + along / 6.0));
            vec4 wide = 0.5 * near + 0.25 * (texture(picture, place - along / 2.0) + texture(picture, place + along / 2.0));
            float found = light(wide);
            result = found < least || found > most ? near : wide;
        }
        """;

    private static readonly List<Rect> Boxes = [];
    private static GpuProgram? _program;
    private static RenderTexture? _copy;
    private static uint _array;

    public static void Begin() => Boxes.Clear();

    /// <summary>Adds a part of the picture, in pixels.</summary>
    public static void Add(Vector2 min, Vector2 max)
    {
        min = Vector2.Max(default, new(MathF.Floor(min.X), MathF.Floor(min.Y)));
        max = Vector2.Min(new(Targets.Width, Targets.Height), new(MathF.Ceiling(max.X), MathF.Ceiling(max.Y)));
        if (max.X > min.X && max.Y > min.Y) Boxes.Add(new(min.X, min.Y, max.X - min.X, max.Y - min.Y));
    }

    /// <summary>Smooths the parts that were added since <see cref="Begin"/>.</summary>
    public static void End()
    {
        if (Boxes.Count == 0 || !Gpu.CanCopy) return;
        float area = 0;
        Vector2 min = new(float.MaxValue), max = default;
        foreach (Rect b in Boxes)
        {
            area += b.Width * b.Height;
            (min, max) = (Vector2.Min(min, new(b.X, b.Y)), Vector2.Max(max, new(b.Right, b.Top)));
        }
        // In a crowd the boxes lie over each other.
        if (area > (max.X - min.X) * (max.Y - min.Y))
        {
            Boxes.Clear();
            Boxes.Add(new(min.X, min.Y, max.X - min.X, max.Y - min.Y));
        }
        Copy(min, max);

        if (_program is null) (_program, _array) = (new(Vertex, Fragment), Rlgl.LoadVertexArray());
        _program.Use();
        _program.Set("picture", 0);
        _program.Set("pixel", new Vector2(1f / Targets.Width, 1f / Targets.Height));
        // Where nothing is drawn yet, as in a portrait, the outline shows only in how much it covers.
        _program.Set("weights", new Vector4(0.30f, 0.59f, 0.11f, Targets.IsSeeThrough ? 0.5f : 0));
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(_copy!.Id);
        Rlgl.EnableVertexArray(_array);
        Rlgl.EnableScissorTest();
        foreach (Rect b in Boxes)
        {
            Rlgl.Scissor((int)b.X, (int)b.Y, (int)b.Width, (int)b.Height);
            Rlgl.DrawVertexArray(0, 3);
        }
        Rlgl.DisableScissorTest();
        Rlgl.DisableVertexArray();
        Rlgl.EnableColorBlend();
        Rlgl.DisableShader();
    }

    private static void Copy(Vector2 min, Vector2 max)
    {
        if (_copy is null || _copy.Width != Targets.Width || _copy.Height != Targets.Height)
        {
            _copy?.Dispose();
            _copy = new(Targets.Width, Targets.Height, depth: false);
            Rlgl.EnableFramebuffer(Targets.Frame);
        }
        // A few pixels more on each side, for the neighbours.
        (int x, int y) = (Math.Max(0, (int)min.X - 4), Math.Max(0, (int)min.Y - 4));
        Gpu.CopyScreen(_copy.Id, x, y, Math.Min(Targets.Width, (int)max.X + 4) - x, Math.Min(Targets.Height, (int)max.Y + 4) - y);
    }
}
