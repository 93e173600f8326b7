using System.Text;

namespace Varno.AssetBuilder;

/// <summary>The game's sounds and tunes, and from them the file of each cue sheet.</summary>
internal sealed class SoundSources
{
    private sealed class Lines
    {
        public readonly List<string> Own = [];
        public string Base = "";
        public bool Music;
    }

    private readonly Dictionary<string, Lines> _sheets = [];
    private readonly List<string> _instruments = [];

    /// <summary>Reads all sounds and tunes of a build and tells their faults.</summary>
    public SoundSources(Build build)
    {
        var check = new SheetText(build.Fault);
        foreach (Source source in build.Of("sound", "tune"))
        {
            check.Read(source.Path, source.Text);
            Sort(TextLine.Of(source.Path, source.Text));
        }
        Cues = check.Sheets;
    }

    /// <summary>Every sheet with its cues.</summary>
    public IReadOnlyDictionary<string, List<Cue>> Cues { get; }

    /// <summary>A sheet's file as the game reads it: with the instruments and the sheet that it stands on.</summary>
    public byte[] Pack(string sheet)
    {
        var text = new StringBuilder();
        for (string name = sheet; name.Length > 0; name = _sheets[name].Base)
        {
            text.Insert(0, string.Concat(_sheets[name].Own));
            if (_sheets[name].Music) text.Insert(0, string.Concat(_instruments));
        }
        return Encoding.UTF8.GetBytes(text.ToString());
    }

    private void Sort(IEnumerable<TextLine> lines)
    {
        Lines? sheet = null;
        foreach (TextLine line in lines)
        {
            string text = string.Join(' ', line.Words.Select(w => w.Contains(' ') ? $"\"{w}\"" : w)) + "\n";
            if (line[0] == "instrument")
            {
                _instruments.Add(text);
                continue;
            }
            if (line[0] == "sheet" && !_sheets.TryGetValue(line[1], out sheet)) _sheets[line[1]] = sheet = new() { Base = line[2] == "like" ? line[3] : "" };
            if (sheet is null) continue;
            sheet.Own.Add(text);
            sheet.Music |= line[0] == "tune";
        }
    }
}
