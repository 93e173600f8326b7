using System.Numerics;

namespace Varno.Engine;

/// <summary>Finds a sprite's picture in the size that the screen needs.</summary>
internal static class SpritePainter
{
    /// <summary>On very large screens a background is painted no larger, in pixels, and enlarged: a few would fill the atlas.</summary>
    private const int Longest = 2046;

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
}
