using Raylib_cs;

namespace Varno.Engine;

/// <summary>Shows what its camera sees in coarse squares.</summary>
public sealed class CoarsePicture : Component
{
    /// <summary>The width for which the size is meant: a battle shows as much from side to side in windows of any shape.</summary>
    private const float Usual = 1280;

    private const string Squares = """
        #version 330
        uniform sampler2D picture;
        uniform vec2 pixel;
        uniform float size;
        out vec4 result;
        void main() { result = vec4(texture(picture, (floor(gl_FragCoord.xy / size) + 0.5) * size * pixel).rgb, 1.0); }
        """;

    [OutlivesReset("what the window and its drawing hold")]
    private static readonly ScreenPass Pass = new(Squares);

    /// <summary>Width of a square, in pixels of a small window.</summary>
    [TemplateField] public float Size { get; set; } = 7;

    internal void Draw()
    {
        if (ScreenCopy.Take() is not { } seen) return;
        Rlgl.DisableColorBlend();
        Pass.Begin(seen).Set("size", Size * Targets.Width / Usual);
        ScreenPass.Run();
        ScreenPass.End();
        Rlgl.EnableColorBlend();
    }
}
