using System.Numerics;

namespace Varno.Engine;

/// <summary>A picture on the graphics card, or only its size where there is no window.</summary>
public class Texture
{
    /// <summary>The name it was loaded by.</summary>
    public string Name { get; internal set; } = "";
    /// <summary>In pixels.</summary>
    public int Width { get; internal set; }
    /// <summary>In pixels.</summary>
    public int Height { get; internal set; }

    /// <summary>The graphics card's number; 0 without a window.</summary>
    internal uint Id;
    /// <summary>Rows run from the bottom up, as in everything that cameras have drawn.</summary>
    internal bool IsFlipped;
}

/// <summary>A part of a texture, with the borders that stay as they are when it is stretched.</summary>
public sealed class Sprite
{
    /// <summary>The name it was loaded by.</summary>
    public string Name { get; init; } = "";
    /// <summary>Where it is.</summary>
    public Texture? Texture { get; init; }
    /// <summary>Its place in the texture, from 0 to 1, y down.</summary>
    public Rect Uv { get; init; } = new(0, 0, 1, 1);
    /// <summary>Its size in units of the canvas, or in pixels for the world.</summary>
    public Vector2 Size { get; init; }
    /// <summary>Left, top, right and bottom parts that don't stretch, in the same measure.</summary>
    public Insets Border { get; init; }
    /// <summary>Pixels for each unit of the world.</summary>
    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>Drawn anew for every size, so that it is sharp on all screens.</summary>
    internal SkiaSharp.SKPicture? Vector { get; init; }
    /// <summary>A leaning part grows as a whole with its height.</summary>
    internal bool ScalesWithHeight { get; init; }
}

/// <summary>How finely a texture tells colours apart.</summary>
public enum ColorDepth
{
    /// <summary>256 steps from black to white.</summary>
    Bytes,
    /// <summary>Light can also be brighter than white.</summary>
    HalfFloat,
    /// <summary>Only how red it is, in 256 steps.</summary>
    Red,
}

/// <summary>A texture that cameras draw into.</summary>
public sealed class RenderTexture : Texture, IDisposable
{
    internal uint Frame, Depth;

    /// <summary>Makes one, empty, with alpha.</summary>
    public RenderTexture(int width, int height, bool depth = true, ColorDepth colors = ColorDepth.Bytes)
    {
        (Width, Height, IsFlipped) = (Math.Max(1, width), Math.Max(1, height), true);
        if (GameWindow.IsOpen) Gpu.MakeTarget(this, depth, colors);
    }

    /// <summary>Saves what was drawn into it last as a PNG.</summary>
    public void Save(string path)
    {
        if (Id != 0) Gpu.SavePicture(this, path);
    }

    /// <summary>Frees the graphics memory.</summary>
    public void Dispose()
    {
        if (Frame != 0) Gpu.FreeTarget(this);
        Frame = Depth = Id = 0;
    }
}
