using System.Numerics;
using System.Runtime.InteropServices;

namespace Varno.Engine;

/// <summary>A corner of a flat shape: place, place in the texture, and a premultiplied colour (alpha 0 adds light).</summary>
[StructLayout(LayoutKind.Sequential)]
public struct QuadVertex(Vector3 position, Vector2 uv, uint rgba)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;
    public uint Rgba = rgba;

    /// <summary>Premultiplies a colour; <paramref name="light"/> from 0 (covers) to 1 (adds).</summary>
    public static uint Pack(Color c, float light = 0)
    {
        float a = Math.Clamp(c.A, 0, 1);
        return B(c.R * a) | B(c.G * a) << 8 | B(c.B * a) << 16 | B(a * (1 - light)) << 24;
        static uint B(float v) => (uint)(Math.Clamp(v, 0, 1) * 255 + 0.5f);
    }
}

/// <summary>Draws flat shapes of the UI and of effects, four corners each, joined into as few draw calls as the order allows. Without a window it does nothing.</summary>
internal static class Quads
{
    /// <summary>Everything until <see cref="End"/> goes through this matrix.</summary>
    public static void Begin(in Matrix4x4 toClip) { }

    /// <summary>Draws quads; <paramref name="clip"/> is in pixels of the target, y up. A material brings its own shader.</summary>
    public static void Draw(Texture? texture, ReadOnlySpan<QuadVertex> corners, Rect? clip = null, Material? material = null) { }

    public static void End() { }
}

/// <summary>Makes and changes textures; without a window they only have a size.</summary>
public static class Textures
{
    /// <summary>From premultiplied RGBA, rows from the top.</summary>
    public static Texture FromPixels(string name, int width, int height, ReadOnlySpan<byte> rgba, bool smooth = true) => new();
    /// <summary>From a PNG, JPEG or SVG file.</summary>
    public static Texture? FromFile(string name, ReadOnlySpan<byte> file, float scale = 1) => null;
    /// <summary>Replaces a part of it.</summary>
    public static void Update(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> rgba) { }
    public static void Free(Texture texture) { }
}
