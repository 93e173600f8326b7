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
        (Source Picture, string Language, string Folder, string Svg)[] written =
        [
            .. from language in Languages
               let texts = Texts(build, language.Texts)
               from picture in pictures
               select (picture, language.Texts, language.Folder, Write(build, picture, language.Texts, texts)),
        ];
        var painted = new byte[written.Length][];
        Parallel.For(0, written.Length, i => painted[i] = BuildCache.Get(BuildCache.Key("localized " + BuildCache.Drawing, [(written[i].Language, System.Text.Encoding.UTF8.GetBytes(written[i].Svg))]), () => Paint(written[i].Svg)));
        foreach (((Source picture, _, string folder, _), byte[] png) in written.Zip(painted))
        {
            if (png.Length == 0) build.Fault($"{picture.Path}: the picture is damaged");
            string name = $"Localization/{folder}/{picture.Path[Home.Length..^4]}";
            build.AddFile($"content/{name}.png", png);
            build.Localized.Add(new(name, $"{Crc32.Compute(png)}", png.Length));
        }
    }

    private static string Write(Build build, Source picture, string language, Dictionary<string, string> texts) => Gap().Replace(picture.Text, m =>
    {
        if (!texts.TryGetValue(m.Groups[1].Value, out string? text)) build.Fault($"{picture.Path}: there is no text {m.Groups[1].Value} in {language}");
        return System.Security.SecurityElement.Escape(text ?? "");
    });

    private static byte[] Paint(string svg)
    {
        using SKPicture? picture = Theme.Read(svg);
        if (picture is null) return [];
        using var bitmap = new SKBitmap((int)picture.CullRect.Width, (int)picture.CullRect.Height);
        using (var canvas = new SKCanvas(bitmap)) canvas.DrawPicture(picture);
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
