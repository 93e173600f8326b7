using SkiaSharp;

namespace Varno.AssetBuilder;

/// <summary>Paints all pictures whose names have a part in common onto one sheet, for whoever draws them.</summary>
internal static class ContactSheet
{
    private const int Cell = 144, Columns = 10, Label = 22, Border = 8;

    public static int Run(string assets, string file, string part)
    {
        var build = new Build(assets, typeof(TextAssetStep), typeof(PictureFamilyStep));
        build.Run(useCache: false);
        build.Faults.ForEach(Console.Error.WriteLine);
        foreach (AssetSource a in build.Bundles.GetValueOrDefault(Build.BuiltIn) ?? []) if (a.Kind == "theme") AssetKinds.Find(a.Kind)!.Arrive!(a);
        AssetSource[] shown = [.. build.Bundles.Values.SelectMany(b => b).Where(a => a.Kind == "picture" && a.Name.Contains(part, StringComparison.OrdinalIgnoreCase)).DistinctBy(a => a.File)];
        if (shown.Length == 0) return 1;
        using var bitmap = new SKBitmap(Columns * Cell, (shown.Length + Columns - 1) / Columns * (Cell + Label));
        using var canvas = new SKCanvas(bitmap);
        using var font = new SKFont(SKTypeface.Default, 13);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.Clear(new(0x54, 0x51, 0x9B));
        for (int i = 0; i < shown.Length; i++)
        {
            AssetKinds.Find("picture")!.Arrive!(shown[i]);
            (int x, int y) = (i % Columns * Cell, i / Columns * (Cell + Label));
            canvas.DrawText(shown[i].Name[Math.Max(0, shown[i].Name.Length - 20)..], x + Border, y + Cell + Label - Border, SKTextAlign.Left, font, ink);
            if (AssetKinds.Find("picture")!.Load(shown[i]) is not Sprite { Vector: { } vector } sprite) continue;
            canvas.Save();
            canvas.Translate(x + Border, y + Border);
            canvas.Scale((Cell - 2 * Border) / Math.Max(sprite.Size.X, sprite.Size.Y));
            canvas.DrawPicture(vector);
            canvas.Restore();
        }
        File.WriteAllBytes(file, bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray());
        return build.Faults.Count == 0 ? 0 : 1;
    }
}
