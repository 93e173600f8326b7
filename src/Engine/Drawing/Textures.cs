using SkiaSharp;
using Svg.Skia;

namespace Varno.Engine;

/// <summary>Makes and changes textures. Without a window they only have a size.</summary>
public static class Textures
{
    /// <summary>From premultiplied RGBA, rows from the top.</summary>
    public static Texture FromPixels(string name, int width, int height, ReadOnlySpan<byte> rgba)
    {
        var texture = new Texture { Name = name, Width = width, Height = height };
        if (GameWindow.IsOpen) texture.Id = Gpu.LoadTexture(width, height, rgba);
        return texture;
    }

    /// <summary>From a PNG, JPEG or SVG file; null when it is damaged.</summary>
    public static Texture? FromFile(string name, ReadOnlySpan<byte> file)
    {
        using SKBitmap? bitmap = Decode(file);
        if (bitmap is null)
        {
            Log.Error($"the picture \"{name}\" can't be read");
            return null;
        }
        return FromPixels(name, bitmap.Width, bitmap.Height, bitmap.GetPixelSpan());
    }

    /// <summary>Paints one with the given operations.</summary>
    internal static Texture Paint(string name, int width, int height, Action<SKCanvas> paint)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            if (GameWindow.IsOpen) paint(canvas);
        }
        return FromPixels(name, width, height, bitmap.GetPixelSpan());
    }

    /// <summary>Replaces a part of it.</summary>
    public static void Update(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        if (texture.Id != 0) Gpu.UpdateTexture(texture.Id, x, y, width, height, rgba);
    }

    /// <summary>Frees the graphics memory.</summary>
    public static void Free(Texture texture)
    {
        if (texture.Id != 0) Gpu.FreeTexture(texture.Id);
        texture.Id = 0;
    }

    internal static SKBitmap? Decode(ReadOnlySpan<byte> file)
    {
        try
        {
            if (!IsSvg(file))
            {
                using SKData data = SKData.CreateCopy(file);
                using SKCodec? codec = SKCodec.Create(data);
                return codec is null ? null : SKBitmap.Decode(codec, new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
            }
            using var svg = new SKSvg();
            if (svg.FromSvg(System.Text.Encoding.UTF8.GetString(file)) is not { } picture) return null;
            SKRect box = picture.CullRect;
            var bitmap = new SKBitmap(new SKImageInfo(Math.Max(1, (int)MathF.Ceiling(box.Width)), Math.Max(1, (int)MathF.Ceiling(box.Height)), SKColorType.Rgba8888, SKAlphaType.Premul));
            using var canvas = new SKCanvas(bitmap);
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(-box.Left, -box.Top);
            canvas.DrawPicture(picture);
            return bitmap;
        }
        catch (Exception e) when (e is System.Xml.XmlException or ArgumentException or FormatException or InvalidOperationException or NullReferenceException)
        {
            return null;
        }
    }

    private static bool IsSvg(ReadOnlySpan<byte> file) => file.Length > 4 && (file[0] == '<' || file[0] == 0xEF && file[3] == '<');
}
