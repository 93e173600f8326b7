using System.Numerics;
using SkiaSharp;

namespace Varno.Engine;

/// <summary>How an image fills its rectangle.</summary>
public enum ImageKind
{
    /// <summary>Stretched.</summary>
    Plain,
    /// <summary>Its borders keep their size.</summary>
    Sliced,
    /// <summary>Only a part shows, as a gauge.</summary>
    Filled,
}

/// <summary>Which way a filled image grows.</summary>
public enum FillKind
{
    /// <summary>Sideways.</summary>
    Horizontal,
    /// <summary>Up or down.</summary>
    Vertical,
    /// <summary>Around its middle, clockwise from the top.</summary>
    Radial,
}

/// <summary>The side that a filled image grows from.</summary>
public enum FillFrom
{
    /// <summary>The left or lower side.</summary>
    Left,
    /// <summary>The right side.</summary>
    Right,
    /// <summary>The lower side.</summary>
    Bottom,
    /// <summary>The upper side.</summary>
    Top,
}

/// <summary>Shows a sprite.</summary>
public sealed class Image : Graphic
{
    /// <summary>What it shows; none means plain colour.</summary>
    [TemplateField] public Sprite? Sprite { get; set { if (ReferenceEquals(field, value)) return; field = value; MarkDirty(); } }
    /// <summary>How it fills its rectangle.</summary>
    [TemplateField] public ImageKind Kind { get; set { field = value; MarkDirty(); } }
    /// <summary>Which way a filled image grows.</summary>
    [TemplateField] public FillKind Fill { get; set { field = value; MarkDirty(); } }
    /// <summary>The side that it grows from.</summary>
    [TemplateField] public FillFrom From { get; set { field = value; MarkDirty(); } }
    /// <summary>How much of a filled image shows, from 0 to 1.</summary>
    [TemplateField] public float FillAmount { get; set { if (field == value) return; field = value; MarkDirty(); } } = 1;
    /// <summary>Keeps the picture's shape.</summary>
    [TemplateField] public bool KeepShape { get; set { field = value; MarkDirty(); } }

    /// <summary>Takes over the sprite's size.</summary>
    public void SetNativeSize()
    {
        if (Sprite is { } s) RectTransform.SetSize(s.Size);
    }

    protected override void Build(QuadBuffer quads)
    {
        Rect at = RectTransform.Rect;
        if (at.Width <= 0 || at.Height <= 0) return;
        if (Sprite is not { } sprite)
        {
            Cut(quads, at, new(0, 0, 1, 1));
            return;
        }
        if (KeepShape && sprite.Size is { X: > 0, Y: > 0 } s)
        {
            float scale = Math.Min(at.Width / s.X, at.Height / s.Y);
            at = new(at.Center.X - s.X * scale / 2, at.Center.Y - s.Y * scale / 2, s.X * scale, s.Y * scale);
        }
        (Texture? texture, Rect uv, float stretch) = SpritePainter.Find(sprite, at.Size, Kind != ImageKind.Plain);
        quads.Texture = texture;
        if (Kind == ImageKind.Plain || sprite.Border == default) Cut(quads, at, uv);
        else NinePatch.Slice(quads, at, uv, sprite, stretch, Color, Kind == ImageKind.Filled ? FillAmount : 1, From == FillFrom.Right);
    }

    private void Cut(QuadBuffer quads, Rect at, Rect uv)
    {
        if (Kind != ImageKind.Filled || FillAmount >= 1)
        {
            quads.Quad(at, uv, Color);
            return;
        }
        float a = Math.Clamp(FillAmount, 0, 1);
        if (a <= 0) return;
        if (Fill == FillKind.Radial) Fan(quads, at, uv, a);
        else if (Fill == FillKind.Horizontal)
        {
            float from = From == FillFrom.Right ? 1 - a : 0;
            quads.Quad(new(at.X + at.Width * from, at.Y, at.Width * a, at.Height), new(uv.X + uv.Width * from, uv.Y, uv.Width * a, uv.Height), Color);
        }
        else
        {
            bool down = From == FillFrom.Top;
            quads.Quad(new(at.X, down ? at.Top - at.Height * a : at.Y, at.Width, at.Height * a), new(uv.X, down ? uv.Y : uv.Y + uv.Height * (1 - a), uv.Width, uv.Height * a), Color);
        }
    }

    private void Fan(QuadBuffer quads, Rect at, Rect uv, float amount)
    {
        const int Steps = 32;
        uint rgba = QuadVertex.Pack(Color);
        QuadVertex Corner(float turn)
        {
            (float sin, float cos) = SteadyMath.SinCos(turn * MathF.Tau);
            float reach = 0.5f / Math.Max(MathF.Abs(sin), MathF.Abs(cos));
            float x = 0.5f + sin * reach, y = 0.5f + cos * reach;
            return new(new(at.X + at.Width * x, at.Y + at.Height * y, 0), new(uv.X + uv.Width * x, uv.Y + uv.Height * (1 - y)), rgba);
        }
        var middle = new QuadVertex(new(at.Center, 0), uv.Center, rgba);
        int count = Math.Max(1, (int)MathF.Ceiling(amount * Steps));
        for (int i = 0; i < count; i++)
        {
            QuadVertex a = Corner(amount * i / count), b = Corner(amount * (i + 1) / count);
            quads.Corners4(middle, a, b, b);
        }
    }

    internal override bool IsHit(Vector2 local) => HitAlpha <= 0 || Sprite is null || SpritePainter.Alpha(Sprite, local, RectTransform.Rect) >= HitAlpha;
}

/// <summary>Stretches a sprite over a rectangle in nine pieces: its borders keep their size.</summary>
internal static class NinePatch
{
    public static void Draw(QuadBuffer quads, Sprite sprite, Rect at, Color color)
    {
        (Texture? texture, Rect uv, float stretch) = SpritePainter.Find(sprite, at.Size, sliced: true);
        quads.Texture = texture;
        Slice(quads, at, uv, sprite, stretch, color, 1, false);
    }

    /// <summary>A gauge shows the pieces up to its amount.</summary>
    public static void Slice(QuadBuffer quads, Rect at, Rect uv, Sprite sprite, float stretch, Color color, float amount, bool fromRight)
    {
        if (amount <= 0) return;
        Insets b = sprite.Border;
        System.Numerics.Vector2 size = sprite.Size;
        float left = b.Left * stretch, right = b.Right * stretch, top = b.Top * stretch, bottom = b.Bottom * stretch;
        float narrow = Math.Min(1, at.Width / Math.Max(1, left + right)), low = Math.Min(1, at.Height / Math.Max(1, top + bottom));
        Span<float> x = [at.X, at.X + left * narrow, at.Right - right * narrow, at.Right], y = [at.Top, at.Top - top * low, at.Y + bottom * low, at.Y];
        Span<float> u = [uv.X, uv.X + uv.Width * b.Left / size.X, uv.Right - uv.Width * b.Right / size.X, uv.Right];
        Span<float> v = [uv.Y, uv.Y + uv.Height * b.Top / size.Y, uv.Top - uv.Height * b.Bottom / size.Y, uv.Top];
        float end = fromRight ? at.Right - at.Width * amount : at.X + at.Width * amount;
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                float x0 = x[column], x1 = x[column + 1], u0 = u[column], u1 = u[column + 1];
                if (amount < 1 && !Shorten(ref x0, ref x1, ref u0, ref u1, end, fromRight)) continue;
                if (x1 - x0 <= 0.001f || y[row] - y[row + 1] <= 0.001f) continue;
                quads.Quad(new(x0, y[row + 1], x1 - x0, y[row] - y[row + 1]), new(u0, v[row], u1 - u0, v[row + 1] - v[row]), color);
            }
    }

    private static bool Shorten(ref float x0, ref float x1, ref float u0, ref float u1, float end, bool fromRight)
    {
        float t = Math.Clamp((end - x0) / Math.Max(0.0001f, x1 - x0), 0, 1), x = x0 + (x1 - x0) * t, u = u0 + (u1 - u0) * t;
        if (fromRight ? t >= 1 : t <= 0) return false;
        if (fromRight) (x0, u0) = (x, u);
        else (x1, u1) = (x, u);
        return true;
    }
}

/// <summary>Shows a texture as it is: downloaded pictures and previews.</summary>
public sealed class RawImage : Graphic
{
    private static readonly int MainTex = Shaders.Id("_MainTex");

    /// <summary>What it shows.</summary>
    [TemplateField] public Texture? Texture { get; set { if (ReferenceEquals(field, value)) return; field = value; MarkDirty(); } }
    /// <summary>Which part of it, from 0 to 1, y up; past the edge it begins again.</summary>
    [TemplateField] public Rect Uv { get; set { field = value; MarkDirty(); } } = new(0, 0, 1, 1);

    protected override void Build(QuadBuffer quads)
    {
        quads.Texture = Material?.GetTexture(MainTex) ?? Texture;
        if (quads.Texture is not { } texture) return;
        Rect at = RectTransform.Rect, uv = new(Uv.X, 1 - Uv.Top, Uv.Width, Uv.Height);
        if (texture.IsFlipped) uv = new(Uv.X, Uv.Top, Uv.Width, -Uv.Height);
        // Textures don't repeat by themselves: a moved picture is put together from its pieces.
        float x = Uv.X - MathF.Floor(Uv.X);
        if (x == 0 || Uv.Width != 1)
        {
            quads.Quad(at, uv, Color);
            return;
        }
        quads.Quad(at with { Width = at.Width * (1 - x) }, uv with { X = x, Width = 1 - x }, Color);
        quads.Quad(new(at.X + at.Width * (1 - x), at.Y, at.Width * x, at.Height), uv with { X = 0, Width = x }, Color);
    }
}

/// <summary>Finds a sprite's picture in the size that the screen needs.</summary>
internal static class SpritePainter
{
    private static readonly Dictionary<Sprite, SKBitmap> HitMaps = [];

    static SpritePainter() => Statics.OnReset(HitMaps.Clear);

    /// <summary>The texture, the place in it, and how much larger than the sprite's own measure it is drawn.</summary>
    public static (Texture? Texture, Rect Uv, float Stretch) Find(Sprite sprite, Vector2 size, bool sliced)
    {
        if (sprite.Vector is not { } vector) return (sprite.Texture, sprite.Uv, 1);
        // A part that leans scales with its height; others keep their measure when they are sliced.
        float stretch = sliced ? sprite.ScalesWithHeight ? size.Y / sprite.Size.Y : 1 : Math.Max(size.X / sprite.Size.X, size.Y / sprite.Size.Y);
        float scale = MathF.Max(0.05f, MathF.Round(stretch * UiSpace.PixelsPerPoint * 16) / 16);
        var key = (sprite.Name, scale);
        if (!UiAtlas.TryFind(key, out UiAtlas.Spot spot))
            spot = UiAtlas.Add(key, (int)MathF.Ceiling(sprite.Size.X * scale), (int)MathF.Ceiling(sprite.Size.Y * scale), c =>
            {
                c.Scale(scale);
                c.DrawPicture(vector);
            });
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
