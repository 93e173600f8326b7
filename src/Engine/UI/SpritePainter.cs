using System.Numerics;
using SkiaSharp;

namespace Varno.Engine;

/// <summary>Finds a sprite's picture in the size that the screen needs.</summary>
internal static class SpritePainter
{
    /// <summary>On very large screens a background is painted no larger, in pixels, and enlarged: a few would fill the atlas.</summary>
    private const int Longest = 2046;

    private static readonly Dictionary<Sprite, SKBitmap> HitMaps = [];

    static SpritePainter() => Statics.OnReset(HitMaps.Clear);

    /// <summary>The texture, the place in it, and how much larger than the sprite's own measure it is drawn.</summary>
    /// <param name="detail">How much larger it is seen than its rectangle says, because something above it is enlarged.</param>
    public static (Texture? Texture, Rect Uv, float Stretch) Find(Sprite sprite, Vector2 size, bool sliced, float detail = 1)
    {
        if (sprite.Vector is not { } vector) return (sprite.Texture, sprite.Uv, 1);
        // A part that leans scales with its height; others keep their measure when they are sliced.
        float stretch = sliced ? sprite.ScalesWithHeight ? size.Y / sprite.Size.Y : 1 : Math.Max(size.X / sprite.Size.X, size.Y / sprite.Size.Y);
        // Painted in whole pixels, as it is drawn when it rests.
        float longest = MathF.Max(sprite.Size.X, sprite.Size.Y), measured = sliced ? sprite.Size.Y : longest;
        float scale = sliced && !sprite.ScalesWithHeight ? UiSpace.PixelsPerPoint * detail : MathF.Max(1, MathF.Round(measured * stretch * UiSpace.PixelsPerPoint * detail)) / measured;
        scale = MathF.Min(scale, Longest / longest);
        if (!UiAtlas.TryFind((sprite.Name, scale), out UiAtlas.Spot spot)) spot = UiAtlas.Add(sprite, vector, scale);
        // The picture ends where the sprite ends, not at the last whole pixel.
        Rect uv = spot.Uv with { Width = spot.Uv.Width * Math.Min(1, sprite.Size.X * scale / spot.Width), Height = spot.Uv.Height * Math.Min(1, sprite.Size.Y * scale / spot.Height) };
        return (spot.Texture, uv, stretch);
    }

    /// <summary>How solid a sprite is at a point of its rectangle.</summary>
    public static float Alpha(Sprite sprite, Vector2 local, Rect rect)
    {
        if (sprite.Vector is not { } vector || rect.Width <= 0 || rect.Height <= 0) return 1;
        const int Grid = 64;
        if (!HitMaps.TryGetValue(sprite, out SKBitmap? map))
        {
            HitMaps[sprite] = map = new SKBitmap(Grid, Grid, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(map);
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(Grid / sprite.Size.X, Grid / sprite.Size.Y);
            canvas.DrawPicture(vector);
        }
        int x = Math.Clamp((int)((local.X - rect.X) / rect.Width * Grid), 0, Grid - 1), y = Math.Clamp((int)((rect.Top - local.Y) / rect.Height * Grid), 0, Grid - 1);
        return map.GetPixel(x, y).Alpha / 255f;
    }
}
