using SkiaSharp;

namespace Varno.Engine;

/// <summary>One texture for all icons, theme parts and texts in the size that the screen needs, so that a whole screen takes few draw calls.</summary>
internal static class UiAtlas
{
    private const int Gap = 1;

    private static bool IsLarge => UiSpace.PixelsPerPoint > 1.2f;
    /// <summary>Width and height of a page. On a large screen everything is painted larger, and would fill small ones again and again.</summary>
    private static int Size => IsLarge ? 4096 : 2048;
    private static int MostPages => IsLarge ? 4 : 6;

    /// <summary>The widest and highest picture that has room, in pixels.</summary>
    public static int Largest => Size - 2 * Gap;

    private sealed class Page
    {
        public required Texture Texture;
        public int X, Y, RowHeight;
    }

    /// <summary>A picture's place: the texture, the place in it from 0 to 1, and its size in pixels.</summary>
    public readonly record struct Spot(Texture Texture, Rect Uv, int Width, int Height);

    // Their keys stay as they are: boxed ones would cost something whenever a shape is built.
    private static readonly Dictionary<(TextLayout.Key Text, float PixelsPerPoint, float Top), Spot> Texts = [];
    private static readonly Dictionary<(string Sprite, float Scale), Spot> Sprites = [];
    private static readonly List<Page> Pages = [];

    /// <summary>Sprites as they were painted for other games in the same window. Tours play many there, one after the other, and painting the same pictures for each took a fifth of their time.</summary>
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<(SKPicture Sprite, float Scale), SKBitmap> Painted = [];

    static UiAtlas() => Statics.OnReset(() =>
    {
        // The next game in the same window paints over them.
        if (GameWindow.IsOpen) Clear();
        else Free();
    });

    /// <summary>Changes when everything was thrown out and must be drawn again.</summary>
    public static int Generation { get; private set; } = 1;

    /// <summary>Leaves the pages empty: new ones would cost far more than painting over these.</summary>
    private static void Clear()
    {
        Texts.Clear();
        Sprites.Clear();
        foreach (Page p in Pages) (p.X, p.Y, p.RowHeight) = (0, 0, 0);
        Generation++;
    }

    /// <summary>Gives the pages back, as the window does when it closes.</summary>
    public static void Free()
    {
        Clear();
        foreach (Page p in Pages) Textures.Free(p.Texture);
        Pages.Clear();
    }

    /// <summary>The same text is painted anew, with other characters.</summary>
    public static void ForgetTexts() => Texts.Clear();

    public static bool TryFind(in (TextLayout.Key, float, float) text, out Spot spot) => Texts.TryGetValue(text, out spot);
    public static bool TryFind((string, float) sprite, out Spot spot) => Sprites.TryGetValue(sprite, out spot);

    public static Spot Add(in (TextLayout.Key, float, float) text, int width, int height, Action<SKCanvas> paint)
    {
        using SKBitmap? painted = Paint(width, height, paint);
        return Texts[text] = Place(width, height, painted);
    }

    /// <summary>A sprite in a size that isn't there yet.</summary>
    public static Spot Add(Sprite sprite, SKPicture drawing, float scale)
    {
        (int width, int height) = ((int)MathF.Ceiling(sprite.Size.X * scale), (int)MathF.Ceiling(sprite.Size.Y * scale));
        if (!Painted.TryGetValue((drawing, scale), out SKBitmap? painted))
            painted = Paint(width, height, canvas =>
            {
                canvas.Scale(scale);
                canvas.DrawPicture(drawing);
            });
        Spot spot = Sprites[(sprite.Name, scale)] = Place(width, height, painted);
        if (GameWindow.IsPlayed) painted?.Dispose();
        else if (painted is not null) Painted[(drawing, scale)] = painted;
        return spot;
    }

    /// <summary>With an empty edge. Null without a window.</summary>
    private static SKBitmap? Paint(int width, int height, Action<SKCanvas> paint)
    {
        if (!GameWindow.IsOpen) return null;
        var bitmap = new SKBitmap(new SKImageInfo(Fit(width) + 2 * Gap, Fit(height) + 2 * Gap, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(Gap, Gap);
        paint(canvas);
        return bitmap;
    }

    private static int Fit(int side) => Math.Clamp(side, 1, Largest);

    /// <summary>Brings a picture to a free place.</summary>
    private static Spot Place(int width, int height, SKBitmap? painted)
    {
        (width, height) = (Fit(width), Fit(height));
        Page page = Room(width, height);
        (int x, int y) = (page.X + Gap, page.Y + Gap);
        if (painted is not null) Textures.Update(page.Texture, x - Gap, y - Gap, painted.Width, painted.Height, painted.GetPixelSpan());
        page.X += width + 2 * Gap;
        page.RowHeight = Math.Max(page.RowHeight, height + 2 * Gap);
        return new(page.Texture, new(x / (float)Size, y / (float)Size, width / (float)Size, height / (float)Size), width, height);
    }

    private static Page Room(int width, int height)
    {
        if (Pages.Count > 0 && Pages[0].Texture.Width != Size)
        {
            Quads.Flush();
            Free();
        }
        foreach (Page p in Pages)
        {
            if (p.X + width + 2 * Gap > Size && p.Y + p.RowHeight + height + 2 * Gap <= Size) (p.X, p.Y, p.RowHeight) = (0, p.Y + p.RowHeight, 0);
            if (p.X + width + 2 * Gap <= Size && p.Y + height + 2 * Gap <= Size) return p;
        }
        if (Pages.Count == MostPages)
        {
            Quads.Flush();
            Clear();
            return Pages[0];
        }
        Pages.Add(new() { Texture = Textures.FromPixels("ui", Size, Size, default) });
        return Pages[^1];
    }
}
