using SkiaSharp;

namespace Varno.AssetBuilder;

/// <summary>Puts the shots of all tours into one picture, those in English first.</summary>
internal static class ShotSheet
{
    private const int Width = 256, Height = 144, Columns = 12, Label = 16, Gap = 4;

    public static int Run(string folder, string file)
    {
        // Not every tour takes pictures.
        if (!Directory.Exists(folder)) return 0;
        string[] shots = [.. Directory.GetFiles(folder, "*.png", SearchOption.AllDirectories).OrderBy(Language).ThenBy(s => s, StringComparer.Ordinal)];
        if (shots.Length == 0) return 0;
        using var bitmap = new SKBitmap(Columns * Width, (shots.Length + Columns - 1) / Columns * (Height + Label));
        using var canvas = new SKCanvas(bitmap);
        using var font = new SKFont(SKTypeface.Default, 12);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.Clear(new(0x2A, 0x24, 0x4A));
        foreach ((int i, SKImage? small) in shots.AsParallel().AsOrdered().Select(Shrink).AsEnumerable().Index())
        {
            (int x, int y) = (i % Columns * Width, i / Columns * (Height + Label));
            using SKImage? shot = small;
            if (shot is not null) canvas.DrawImage(shot, x, y, SKSamplingOptions.Default);
            canvas.DrawText($"{Path.GetFileName(Path.GetDirectoryName(shots[i]))} {Path.GetFileNameWithoutExtension(shots[i])}", x, y + Height + Label - Gap, SKTextAlign.Left, font, ink);
        }
        using SKPixmap pixels = bitmap.PeekPixels()!;
        using SKData png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))!;
        File.WriteAllBytes(file, png.ToArray());
        return 0;
    }

    private static SKImage? Shrink(string file)
    {
        using SKImage? shot = SKImage.FromEncodedData(file);
        if (shot is null) return null;
        using var small = SKSurface.Create(new SKImageInfo(Width - Gap, Height));
        small.Canvas.DrawImage(shot, SKRect.Create(Width - Gap, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return small.Snapshot();
    }

    /// <summary>What stands behind the dot of a tour's folder; English is the first.</summary>
    private static string Language(string shot) => Path.GetExtension(Path.GetDirectoryName(shot)!) is var language && language == ".en" ? "" : language;
}
