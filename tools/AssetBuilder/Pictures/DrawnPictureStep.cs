using SkiaSharp;

namespace Varno.AssetBuilder;

/// <summary>Turns vector pictures into the drawing library's own form, which the game reads without a parser.</summary>
internal sealed class DrawnPictureStep : IAssetStep
{
    public int Order => 88;

    public void Run(Build build) => Parallel.ForEach(build.Bundles.Values, bundle =>
    {
        for (int i = 0; i < bundle.Count; i++)
            if (bundle[i].Kind == "picture" && Theme.Read(bundle[i].Text) is { } picture)
            {
                using SKData data = picture.Serialize();
                bundle[i] = bundle[i] with { Bytes = data.ToArray() };
            }
    });
}
