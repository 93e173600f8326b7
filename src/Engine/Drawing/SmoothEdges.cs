using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>Smooths the steps along the edges of models, only where models are: without a graphics card, multisampling costs far more.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class SmoothEdges
{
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
    private static readonly ScreenPass Pass = new(Fragment);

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
        if (Boxes.Count == 0) return;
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
        // A few pixels more on each side, for the neighbours.
        if (ScreenCopy.Take(min - new Vector2(4), max + new Vector2(4)) is not { } copy) return;

        // Where nothing is drawn yet, as in a portrait, the outline shows only in how much it covers.
        Pass.Begin(copy).Set("weights", new Vector4(0.30f, 0.59f, 0.11f, Targets.IsSeeThrough ? 0.5f : 0));
        Rlgl.DisableColorBlend();
        Rlgl.EnableScissorTest();
        foreach (Rect b in Boxes)
        {
            Rlgl.Scissor((int)b.X, (int)b.Y, (int)b.Width, (int)b.Height);
            ScreenPass.Run();
        }
        Rlgl.DisableScissorTest();
        Rlgl.EnableColorBlend();
        ScreenPass.End();
    }
}
