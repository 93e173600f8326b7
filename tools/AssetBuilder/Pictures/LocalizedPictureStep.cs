using SkiaSharp;

namespace Varno.AssetBuilder;

/// <summary>Paints the pictures below pictures/localized once for each language; {KEY} in them is a text.</summary>
internal sealed partial class LocalizedPictureStep : IAssetStep
{
    private const string Home = "pictures/localized/";

    /// <summary>The languages of text files, and the folders that the client asks for.</summary>
    private static readonly (string Texts, string Folder)[] Languages =
    [
        ("en", "EN"), ("ja", "JP"), ("zh-Hant", "CHT"), ("zh-Hans", "CHS"), ("ko", "KOR"), ("th", "TH"), ("fr", "FR"), ("de", "DE"), ("ru", "RU"), ("es", "SPA"), ("pt", "POR"),
    ];

    public int Order => 55;                              // when the theme has its colours

    public void Run(Build build)
    {
        Source[] pictures = [.. build.Of("svg").Where(s => s.Path.StartsWith(Home, StringComparison.Ordinal))];
        if (pictures.Length == 0) return;
        foreach ((string language, string folder) in Languages)
        {
            Dictionary<string, string> texts = Texts(build, language);
            foreach (Source s in pictures)
            {
                string svg = Gap().Replace(s.Text, m =>
                {
                    if (!texts.TryGetValue(m.Groups[1].Value, out string? text)) build.Fault($"{s.Path}: there is no text {m.Groups[1].Value} in {language}");
                    return System.Security.SecurityElement.Escape(text ?? "");
                });
                byte[] png = BuildCache.Get(BuildCache.Key("localized " + BuildCache.Drawing, [(language, System.Text.Encoding.UTF8.GetBytes(svg))]), () => Paint(svg));
                if (png.Length == 0) build.Fault($"{s.Path}: the picture is damaged");
                string name = $"Localization/{folder}/{s.Path[Home.Length..^4]}";
                build.AddFile($"content/{name}.png", png);
                build.Localized.Add(new(name, $"{Crc32.Compute(png)}", png.Length));
            }
        }
    }

    private static byte[] Paint(string svg)
    {
        const string Name = "localized";
        Theme.AddPicture(Name, svg);
        if (Theme.Picture(Name) is not { Vector: { } vector } picture) return [];
        using var bitmap = new SKBitmap((int)picture.Size.X, (int)picture.Size.Y);
        using (var canvas = new SKCanvas(bitmap)) canvas.DrawPicture(vector);
        return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    private static Dictionary<string, string> Texts(Build build, string language)
    {
        var texts = new Dictionary<string, string>();
        foreach (Source s in build.Of("text"))
            if (s.Name == language)
                foreach (string line in s.Text.Split('\n'))
                    if (line.Split('=', 2) is [var key, var text]) texts[key.Trim()] = text.Trim();
        return texts;
    }

    [System.Text.RegularExpressions.GeneratedRegex(@"\{([A-Z][A-Z0-9_]+)\}")]
    private static partial System.Text.RegularExpressions.Regex Gap();
}
