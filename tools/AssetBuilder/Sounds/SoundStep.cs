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
        foreach (string program in (string[])["Game", "Battle", "Screens", "Content.Heroes", "Content.Bosses", "Content.Mobs"])
            CheckCode(build, program, [.. sounds.Cues.Values.SelectMany(cues => cues).Select(cue => cue.Data.Name)]);
    }

    /// <summary>A cue that a class names and no sheet has would stay silent. Cues begin with two or three letters that tell their sheet.</summary>
    private static void CheckCode(Build build, string program, HashSet<string> cues)
    {
        HashSet<string> leads = [.. cues.Select(Lead).Where(lead => lead.Length is 2 or 3)];
        foreach (string text in CodeShape.Literals(Path.Combine(AppContext.BaseDirectory, $"Varno.{program}.dll")))
            if (leads.Contains(Lead(text)) && text.All(c => char.IsAsciiLetterLower(c) || char.IsAsciiDigit(c) || c == '_')
                // Some are put together from a beginning and a number.
                && !cues.Any(cue => cue.StartsWith(text, StringComparison.Ordinal)))
                build.Fault($"Varno.{program}: no sheet has the sound {text}");

        static string Lead(string name) => name[..Math.Max(0, name.IndexOf('_'))];
    }
}
