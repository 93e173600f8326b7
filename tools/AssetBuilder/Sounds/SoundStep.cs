using Varno.Battle;

namespace Varno.AssetBuilder;

/// <summary>Makes the cue sheets that the client downloads, their list, the settings of the mix, and the music that plays before any download.</summary>
internal sealed class SoundStep : IAssetStep
{
    internal const string Folder = "content/Sondri/Android/Assets/StreamingAssets/";
    /// <summary>What is heard before any download.</summary>
    private static readonly string[] Early = ["bgm_title_moonrise", "sys_splash01"];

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
            foreach (Cue early in cues.Where(c => Early.Contains(c.Data.Name))) build.AddFile($"streaming/hca/{early.Data.Name}.hca", sheet);
        }
        build.AddFile(Folder + "audiofileinfo", ContentServerStep.Secret(list));
        build.AddFile(Folder + "VARNO_SOUND.acf", "volume 0.8\n"u8.ToArray());
        CheckNames(build, sounds.Cues);
    }

    /// <summary>A cue that a row or a class names and no sheet has would stay silent.</summary>
    private static void CheckNames(Build build, IReadOnlyDictionary<string, List<Cue>> sheets)
    {
        foreach ((string table, TableRows rows) in build.Tables)
            foreach ((int id, string column, string value) in rows.Cells)
                if (column.EndsWith("_SE", StringComparison.Ordinal) && value.Split(',') is [var sheet, var cue] && sheets.GetValueOrDefault(sheet)?.Exists(c => c.Data.Name == cue) != true)
                    build.Fault($"{table} {id} {column}: there is no sound {value}");

        foreach (TextLine line in build.Of("clip").SelectMany(s => TextLine.Of(s.Path, s.Text)))
            if (line[0] == "event" && line[2] == "PlaySE" && !(line[3].Split(',') is [var sheet, var cue] && sheets.GetValueOrDefault(sheet)?.Exists(c => c.Data.Name == cue) == true))
                build.Fault(line.Fault($"there is no sound {line[3]}").Message);

        HashSet<string> cues = [.. sheets.Values.SelectMany(s => s).Select(c => c.Data.Name)];
        foreach (string program in CodeShape.Programs)
            foreach (string cue in CodeShape.Given(Program(program), nameof(Phase.Sounds)))
                if (!cues.Contains(cue)) build.Fault($"Varno.{program}: there is no sound {cue}");

        foreach (TextLine line in build.Of("relay").SelectMany(s => TextLine.Of(s.Path, s.Text)))
            if (line[0] is "voice" or "skill" or "body" or "teleport" && !cues.Contains(line[1])) build.Fault(line.Fault($"there is no sound {line[1]}").Message);

        // Elsewhere in code a cue is told by its first word. Words with which motions begin, too, tell nothing.
        HashSet<string> firsts = [.. cues.Select(First)];
        firsts.ExceptWith(build.Of("clip").SelectMany(s => TextLine.Of(s.Path, s.Text)).Where(line => line[0] is "clip" or "attack").Select(line => First(line[1] + "_")));
        firsts.Remove("");
        foreach (string program in CodeShape.Programs)
            foreach (string text in CodeShape.Literals(Program(program)))
                if (firsts.Contains(First(text)) && text.All(c => char.IsAsciiLetterLower(c) || char.IsAsciiDigit(c) || c == '_')
                    // Some are put together from a beginning and a number.
                    && !cues.Any(cue => cue.StartsWith(text, StringComparison.Ordinal)))
                    build.Fault($"Varno.{program}: there is no sound {text}");

        static string Program(string name) => Path.Combine(AppContext.BaseDirectory, $"Varno.{name}.dll");
        static string First(string name) => name[..Math.Max(0, name.IndexOf('_'))];
    }
}
