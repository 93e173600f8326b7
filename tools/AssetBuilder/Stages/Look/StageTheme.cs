using System.Globalization;
using System.Text;

namespace Varno.AssetBuilder;

/// <summary>A row of drawings that repeats: which, and how many units lie between two.</summary>
internal sealed record StageRow(string[] Drawings, float Least, float Most);

/// <summary>A drawing of a theme, in pixels.</summary>
internal sealed record StageDrawing(int Width, int Height, string Svg);

/// <summary>How an area looks: one colour, that of its cap stones, a few small drawings, and where they stand.</summary>
internal sealed class StageTheme
{
    public const string Common = "common";

    public Dictionary<string, StageDrawing> Drawings { get; } = new(StringComparer.Ordinal);
    /// <summary>The skylines by their names, and what stands on floors.</summary>
    public Dictionary<string, StageRow> Rows { get; } = new(StringComparer.Ordinal);
    public string Tint { get; private set; } = "#38699A";
    /// <summary>What one walks on.</summary>
    public string Stone { get; private set; } = "#BC9AA5";
    /// <summary>How large the moon is, and where it stands.</summary>
    public (float Size, float X, float Y) Moon { get; private set; } = (1, 3.6f, 6.9f);

    public StageTheme(Source source, StageTheme? common = null)
    {
        if (common is not null)
            foreach ((string name, StageDrawing drawing) in common.Drawings) Drawings[name] = drawing;
        string[] lines = source.Text.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string raw = lines[i].TrimEnd();
            if (raw.Length == 0 || raw.StartsWith("# ", StringComparison.Ordinal)) continue;
            var line = new StageLine(source.Path, i + 1, raw);
            if (line[0] == "tint") Tint = line[1];
            else if (line[0] == "stone") Stone = line[1];
            else if (line[0] == "moon") Moon = (line.Get(1), line.Get(2), line.Get(3));
            else if (line[0] == "draw")
            {
                var svg = new StringBuilder();
                while (i + 1 < lines.Length && lines[i + 1].StartsWith(' ')) svg.Append(lines[++i].Trim());
                Drawings[line[1]] = new((int)line.Get(2), (int)line.Get(3), svg.ToString());
            }
            else if (line[0] is "far" or "middle" or "near" or "floor")
            {
                int every = Array.IndexOf(line.Words, "every");
                if (every < 2 || line[every + 1].Split('-') is not [var from, var to]) throw line.Fault(0, "a row says which drawings stand in it, and how far apart: far kiln every 3-6");
                Rows[line[0]] = new(line.Words[1..every], float.Parse(from, CultureInfo.InvariantCulture), float.Parse(to, CultureInfo.InvariantCulture));
            }
            else throw line.Fault(0, $"\"{line[0]}\" is no line of a theme");
        }
        foreach ((string row, StageRow all) in Rows)
            foreach (string name in all.Drawings)
                if (!Drawings.ContainsKey(name)) throw new StageFault(source.Path, 1, 1, $"{row} names {name}, which nobody has drawn");
    }
}
