using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>What is drawn to at this moment, as a picture that a shader may read while it draws there.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class ScreenCopy
{
    /// <summary>One for each size that is drawn to, the last used first: a page with portraits draws to several in each frame.</summary>
    private static readonly List<RenderTexture> Copies = [];
    private const int MostCopies = 4;

    /// <summary>Copies a part, in pixels; null where the graphics card can't.</summary>
    public static RenderTexture? Take(Vector2 min, Vector2 max)
    {
        if (!Gpu.CanCopy) return null;
        RenderTexture copy = Find();
        (int x, int y) = (Math.Max(0, (int)min.X), Math.Max(0, (int)min.Y));
        Gpu.CopyScreen(copy.Id, x, y, Math.Min(Targets.Width, (int)max.X) - x, Math.Min(Targets.Height, (int)max.Y) - y);
        return copy;
    }

    private static RenderTexture Find()
    {
        for (int i = 0; i < Copies.Count; i++)
        {
            RenderTexture known = Copies[i];
            if (known.Width != Targets.Width || known.Height != Targets.Height) continue;
            if (i == 0) return known;
            Copies.RemoveAt(i);
            Copies.Insert(0, known);
            return known;
        }
        if (Copies.Count == MostCopies)
        {
            Copies[^1].Dispose();
            Copies.RemoveAt(MostCopies - 1);
        }
        Copies.Insert(0, new(Targets.Width, Targets.Height, depth: false));
        Rlgl.EnableFramebuffer(Targets.Frame);      // making one has let go of it
        return Copies[0];
    }

    private static (int Frame, RenderTexture? Copy) _last;

    /// <summary>How it looked when somebody first asked in this frame.</summary>
    public static RenderTexture? OfFrame()
    {
        if (_last.Frame == GameTime.Frame && _last.Copy is { } known && known.Width == Targets.Width && known.Height == Targets.Height) return known;
        Quads.Flush();
        _last = (GameTime.Frame, Take());
        return _last.Copy;
    }

    /// <summary>Copies all of it.</summary>
    public static RenderTexture? Take() => Take(default, new(Targets.Width, Targets.Height));
}

/// <summary>A shader that goes over every pixel of what is drawn to.</summary>
internal sealed class ScreenPass(string fragment)
{
    private const string Vertex = """
        #version 330
        void main() { gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 0.0, 1.0); }
        """;

    private GpuProgram? _program;
    private uint _array;

    /// <summary>Takes it up with the picture that it reads; a pixel of that is as large as its value "pixel".</summary>
    public GpuProgram Begin(Texture from)
    {
        if (_program is null) (_program, _array) = (new(Vertex, fragment), Rlgl.LoadVertexArray());
        _program.Use();
        _program.Set("picture", 0);
        _program.Set("pixel", new Vector2(1f / from.Width, 1f / from.Height));
        Rlgl.DisableDepthTest();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(from.Id);
        Rlgl.EnableVertexArray(_array);
        return _program;
    }

    public static void Run()
    {
        if (!GameWindow.IsUnseen) Rlgl.DrawVertexArray(0, 3);
    }

    public static void End()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }
}
