using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>Lays a small picture over a larger one and keeps its edges sharp: it bends through the sixteen pixels around each place, but never goes beyond the nearest four, so that no outline gets a rim of light.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class Enlarged
{
    private const string Fragment = """
        #version 330
        uniform sampler2D picture;
        uniform vec2 pixel, part;          // how much of a pixel of the small one is one here
        out vec4 result;
        void main()
        {
            vec2 at = gl_FragCoord.xy * part, middle = floor(at - 0.5) + 0.5, f = at - middle;
            vec2 w0 = f * (-0.5 + f * (1.0 - 0.5 * f)), w1 = 1.0 + f * f * (-2.5 + 1.5 * f), w2 = f * (0.5 + f * (2.0 - 1.5 * f)), w3 = f * f * (-0.5 + 0.5 * f);
            // The two in the middle are read at once, between them.
            vec2 w12 = w1 + w2, p0 = (middle - 1.0) * pixel, p12 = (middle + w2 / w12) * pixel, p3 = (middle + 2.0) * pixel;
            vec3 c = texture(picture, p12).rgb * w12.x * w12.y
                + texture(picture, vec2(p12.x, p0.y)).rgb * w12.x * w0.y + texture(picture, vec2(p12.x, p3.y)).rgb * w12.x * w3.y
                + texture(picture, vec2(p0.x, p12.y)).rgb * w0.x * w12.y + texture(picture, vec2(p3.x, p12.y)).rgb * w3.x * w12.y;
            c /= w12.x * w12.y + w12.x * (w0.y + w3.y) + w12.y * (w0.x + w3.x);
            ivec2 n = ivec2(middle), most = textureSize(picture, 0) - 1;
            vec3 a = texelFetch(picture, clamp(n, ivec2(0), most), 0).rgb, b = texelFetch(picture, clamp(n + ivec2(1, 0), ivec2(0), most), 0).rgb;
            vec3 d = texelFetch(picture, clamp(n + ivec2(0, 1), ivec2(0), most), 0).rgb, e = texelFetch(picture, clamp(n + ivec2(1, 1), ivec2(0), most), 0).rgb;
            result = vec4(clamp(c, min(min(a, b), min(d, e)), max(max(a, b), max(d, e))), 1.0);
        }
        """;

    private static readonly ScreenPass Pass = new(Fragment);

    public static void Lay(RenderTexture small)
    {
        Rlgl.DisableColorBlend();
        Pass.Begin(small).Set("part", new Vector2((float)small.Width / Targets.Width, (float)small.Height / Targets.Height));
        ScreenPass.Run();
        Rlgl.EnableColorBlend();
        ScreenPass.End();
    }
}
