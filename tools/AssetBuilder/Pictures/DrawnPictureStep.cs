using SkiaSharp;

namespace Varno.AssetBuilder;

/// <summary>Turns vector pictures into the drawing library's own form, which the game reads without a parser, and tells which are damaged.</summary>
internal sealed class DrawnPictureStep : IAssetStep
{
    public int Order => 88;

    public void Run(Build build)
    {
        (List<AssetSource> Bundle, int At)[] pictures = [.. from bundle in build.Bundles.Values from at in Enumerable.Range(0, bundle.Count) where bundle[at].Kind == "picture" select (bundle, at)];
        // The game knows pictures by this name alone: the one whose bundle comes later would stand in both places.
        foreach (var same in pictures.Select(p => p.Bundle[p.At]).GroupBy(a => a.File).Where(g => g.Any(a => !a.Bytes.Span.SequenceEqual(g.First().Bytes.Span))))
            build.Fault($"{same.Key}: there are two pictures of that name");
        var drawn = new byte[]?[pictures.Length];
        Parallel.For(0, pictures.Length, i => drawn[i] = Draw(pictures[i].Bundle[pictures[i].At].Text));
        foreach (((List<AssetSource> bundle, int at), byte[]? bytes) in pictures.Zip(drawn))
            if (bytes is null) build.Fault($"{bundle[at].File}: the picture is damaged");
            else bundle[at] = bundle[at] with { Bytes = bytes };
    }

    private static byte[]? Draw(string svg)
    {
        using SKData? data = Theme.Read(svg)?.Serialize();
        return data?.ToArray();
    }
}
