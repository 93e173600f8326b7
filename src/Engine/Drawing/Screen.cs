using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Varno.Engine;

/// <summary>The window's picture in pixels, y up. Worlds may be drawn at a part of its resolution to save power; pages, names and numbers never are.</summary>
public static class Screen
{
    private static readonly List<Action<SKBitmap>> Pictures = [];
    private static bool _isFull;

    static Screen() => Statics.OnReset(() =>
    {
        if (!GameWindow.IsOpen) (Width, Height) = (1920, 1080);
        (Rate, _isFull, Resized, IsPictured) = (1, false, null, true);
        Pictures.Clear();
    });

    public static int Width { get; private set; } = 1920;
    public static int Height { get; private set; } = 1080;
    /// <summary>The part of its width and height at which worlds are drawn, up to 1.</summary>
    public static float Rate { get; private set; } = 1;

    /// <summary>There is time for what goes over the whole picture, such as glowing lights: a graphics card draws, or nobody waits for the frames.</summary>
    public static bool HasTimeToShine => !GameWindow.IsPlayed || Gpu.IsCard;

    /// <summary>Raised when the size has changed.</summary>
    public static event Action? Resized;

    /// <summary>Draws worlds at a part of the window's resolution.</summary>
    public static void SetRate(float rate) => Rate = Math.Clamp(rate, 0.25f, 1);

    /// <summary>Changes the window; without one only the numbers change.</summary>
    public static void SetSize(int width, int height)
    {
        if (GameWindow.IsOpen) GameWindow.SetSize(width, height);
        else Resize(width, height);
    }

    /// <summary>Whether the game fills the whole screen. The window gets its own size back afterwards.</summary>
    public static bool IsFull
    {
        get => GameWindow.IsOpen ? GameWindow.IsFull : _isFull;
        set
        {
            _isFull = value;
            if (GameWindow.IsOpen && GameWindow.IsFull != value) GameWindow.Fill(value);
        }
    }

    /// <summary>The size that a player gave the window; null where nobody plays in one. A desktop that shows everything larger shows the window larger by as much.</summary>
    public static Vector2? FreeSize => GameWindow.IsPlayed ? GameWindow.FreeSize / GameWindow.Scale : null;

    /// <summary>Gives the window such a size back.</summary>
    public static void SetFreeSize(Vector2 size) => SetSize((int)MathF.Round(size.X * GameWindow.Scale), (int)MathF.Round(size.Y * GameWindow.Scale));

    internal static void Resize(int width, int height)
    {
        if (width < 1 || height < 1 || width == Width && height == Height) return;
        (Width, Height) = (width, height);
        foreach (Canvas canvas in Canvas.Roots) canvas.SceneObject.Rect!.MarkLayout();
        Resized?.Invoke();
    }

    /// <summary>Lays a picture over all that is drawn to.</summary>
    internal static void Lay(Texture from)
    {
        Rlgl.DisableDepthTest();
        Quads.Begin(Matrix4x4.Identity);
        (float top, float bottom) = from.IsFlipped ? (1f, 0f) : (0f, 1f);
        Quads.Draw(from, [new(new(-1, -1, 0), new(0, bottom), ~0u), new(new(1, -1, 0), new(1, bottom), ~0u), new(new(1, 1, 0), new(1, top), ~0u), new(new(-1, 1, 0), new(0, top), ~0u)]);
        Quads.End();
    }

    /// <summary>Saves what the window shows after the next frame as a PNG.</summary>
    public static void Save(string path) => Take(picture => Gpu.Save(picture, path));

    /// <summary>Hands over the same picture, to be used at once.</summary>
    internal static void Take(Action<SKBitmap> use)
    {
        if (IsPictured) Pictures.Add(use);
    }

    /// <summary>Pictures take a fifth of a tour's time: whoever won't look at them needn't have them painted.</summary>
    public static bool IsPictured { get; set; } = true;

    internal static bool WantsPictures => Pictures.Count > 0;

    internal static unsafe void SavePictures()
    {
        if (Pictures.Count == 0) return;
        byte* pixels = Rlgl.ReadScreenPixels(Width, Height);
        using var bitmap = new SKBitmap();
        bitmap.InstallPixels(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)pixels);
        foreach (Action<SKBitmap> use in Pictures) use(bitmap);
        Raylib.MemFree(pixels);
        Pictures.Clear();
    }
}
