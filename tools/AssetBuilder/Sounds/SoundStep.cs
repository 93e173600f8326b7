namespace Varno.AssetBuilder;

/// <summary>Makes the cue sheets that the client downloads, their list, the settings of the mix, and the music that plays before any download.</summary>
internal sealed class SoundStep : IAssetStep
{
    internal const string Folder = "content/Sondri/Android/Assets/StreamingAssets/";
    private const string TitleMusic = "bgm_title_moonrise";

    public int Order => 80;

    public void Run(Build build)
    {
        var sounds = new SoundSources(build);
        var list = new List<VarnoCrcInfo>();
        foreach ((string name, List<Cue> cues) in sounds.Cues.OrderBy(s => s.Key, StringComparer.Ordinal))
        {
            byte[] sheet = sounds.Pack(name);
            build.AddFile($"{Folder}{name}.acb", sheet);
            list.Add(new(name, VarnoCrcInfo.CrcOf(sheet), sheet.Length));
            if (cues.Any(c => c.Data.Name == TitleMusic)) build.AddFile($"streaming/hca/{TitleMusic}.hca", sheet);
        }
        build.AddFile(Folder + "audiofileinfo", ContentServerStep.Secret(list));
        build.AddFile(Folder + "VARNO_SOUND.acf", "volume 0.8\n"u8.ToArray());
    }
}
