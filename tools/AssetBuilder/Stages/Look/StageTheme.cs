using System.Globalization;
using System.Text;

namespace Varno.AssetBuilder;

/// <summary>A row of drawings that repeats: which, how many units lie between two, and how many units a second it goes by itself, as water does.</summary>
internal sealed record StageRow(string[] Drawings, float Least, float Most, float Runs);

/// <summary>A drawing of a theme, in pixels.</summary>
internal sealed record StageDrawing(int Width, int Height, string Svg);

/// <summary>A drawing that moves on another one of the sky: where its middle is, in pixels from the upper left corner, and how it moves.</summary>
internal sealed record StageMotion(string On, string Drawing, float X, float Y, string How, float Time, int Count);

/// <summary>How a place looks: one colour, that of its cap stones, a few small drawings, and where they stand. It may begin as another one.</summary>
internal sealed class StageTheme
{
    public const string Common = "common";
    private static readonly string[] RowNames = ["far", "middle", "near", "front", .. GroundPainter.Rows];

    public Dictionary<string, StageDrawing> Drawings { get; } = new(StringComparer.Ordinal);
    /// <summary>The skylines by their names, what stands on floors, and what there is to see in walls.</summary>
    public Dictionary<string, StageRow> Rows { get; } = new(StringComparer.Ordinal);
    public string Tint { get; private set; } = "#38699A";
    /// <summary>What one walks on.</summary>
    public string Stone { get; private set; } = "#BC9AA5";
    /// <summary>What shines low in the sky, and what is dark high up: they make the hour.</summary>
    public (string Low, string High) Light { get; private set; } = ("#CFE6E0", "#141A45");
    /// <summary>How large the moon is, and where it stands.</summary>
    public (float Size, float X, float Y) Moon { get; private set; } = (1, 3.6f, 6.9f);
    /// <summary>A drawing that stands there only once, in place of the farthest skyline: on the way through the stage it crosses the picture.</summary>
    public string Landmark { get; private set; } = "";
    public List<StageMotion> Motions { get; } = [];
    /// <summary>How high water stands in pits.</summary>
    public float Pool { get; private set; }
    /// <summary>What is heard there from time to time, and how many seconds lie between two.</summary>
    public (string Cue, string Every) Heard { get; private set; } = ("", "");

    /// <summary>What flies when something breaks, how that sounds (cues of three sizes begin so), and what is heard when it comes back.</summary>
    public (string Effect, string Cue, string Returns) Breaks { get; private set; } = ("fxhit_em060_rockbroken_000", "ht_pot", "come_china");

    /// <summary>The theme that another one begins as.</summary>
    public static string LikeOf(Source source) => source.Name == Common ? "" : Array.Find(source.Text.Split('\n'), l => l.StartsWith("like ", StringComparison.Ordinal))?[5..].Trim() ?? Common;

    public StageTheme(Source source, StageTheme? like = null)
    {
        if (like is not null)
        {
            foreach ((string name, StageDrawing drawing) in like.Drawings) Drawings[name] = drawing;
            foreach ((string name, StageRow row) in like.Rows) Rows[name] = row;
            Motions.AddRange(like.Motions);
            (Tint, Stone, Light, Moon, Landmark, Pool, Heard, Breaks) = (like.Tint, like.Stone, like.Light, like.Moon, like.Landmark, like.Pool, like.Heard, like.Breaks);
        }
        string[] lines = source.Text.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string raw = lines[i].TrimEnd();
            if (raw.Length == 0 || raw.StartsWith("# ", StringComparison.Ordinal)) continue;
            var line = new StageLine(source.Path, i + 1, raw);
            if (line[0] is "like" or StageMaps.Word) continue;
            if (line[0] == "tint") Tint = line[1];
            else if (line[0] == "light") Light = (line[1], line.Count > 2 ? line[2] : Light.High);
            else if (line[0] == "landmark")
            {
                Landmark = line[1];
                Rows.Remove("far");
            }
            else if (line[0] == "pool") Pool = line.Get(1);
            else if (line[0] == "breaks") Breaks = (line[1], line[2], line.Count > 3 ? line[3] : Breaks.Returns);
            else if (line[0] == "heard") Heard = (line[1], line[Array.IndexOf(line.Words, "every") + 1]);
            else if (line[0] == "on") Motions.Add(Motion(line));
            else if (line[0] == "stone") Stone = line[1];
            else if (line[0] == "moon") Moon = (line.Get(1), line.Get(2), line.Get(3));
            else if (line[0] == "draw")
            {
                var svg = new StringBuilder();
                while (i + 1 < lines.Length && lines[i + 1].StartsWith(' ')) svg.Append(lines[++i].Trim());
                Drawings[line[1]] = new((int)line.Get(2), (int)line.Get(3), svg.ToString());
            }
            else if (RowNames.Contains(line[0]) && line.Count == 1) Rows.Remove(line[0]);
            else if (RowNames.Contains(line[0]))
            {
                int every = Array.IndexOf(line.Words, "every");
                if (every < 2 || line[every + 1].Split('-') is not [var from, var to]) throw line.Fault(0, "a row says which drawings stand in it, and how far apart: far kiln every 3-6");
                Rows[line[0]] = new(line.Words[1..every], float.Parse(from, CultureInfo.InvariantCulture), float.Parse(to, CultureInfo.InvariantCulture), line.After("runs", 0));
            }
            else throw line.Fault(0, $"\"{line[0]}\" is no line of a theme");
        }
        foreach (string name in Rows.Values.SelectMany(r => r.Drawings).Concat(Motions.Select(m => m.Drawing)).Append(Landmark))
            if (name.Length > 0 && !Drawings.ContainsKey(name)) throw new StageFault(source.Path, 1, 1, $"nobody has drawn {name}");
    }

    /// <summary>"on mill sails 75 60 turns 12": what moves, where on which drawing, and how.</summary>
    private static StageMotion Motion(StageLine line)
    {
        float much = line.Get(6);
        string up = TextLine.TryNumber(line[7], out float rise) ? Text(rise) : "0", way = $"goes=\"{Text(much)} {up}\"";
        (string how, int count) = line[5] switch
        {
            "turns" => ($"turns=\"0 0 {Text(-much)}\"", 1),
            "spins" => ($"turns=\"0 {Text(much)} 0\"", 1),
            "sways" => ($"sways=\"{Text(much)}\"", 1),
            "passes" => (way, 1),
            "goes" => ($"{way} back=\"true\"", 1),
            // Puff after puff, and the wind takes them along.
            "smokes" => ($"goes=\"{Text(much / 3)} {Text(much)}\" fades=\"true\"", 3),
            "drips" => ($"goes=\"0 {Text(-much)}\" fades=\"true\"", 2),
            "glows" => ($"glows=\"{Text(much)}\"", 1),
            "shines" => ($"shows=\"{Text(much)}\"", 1),
            _ => throw line.Fault(5, $"nothing {line[5]} there"),
        };
        return new(line[1], line[2], line.Get(3), line.Get(4), how, line.After("in", 6), count);

        static string Text(float number) => number.ToString(CultureInfo.InvariantCulture);
    }
}
