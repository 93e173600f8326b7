using System.Globalization;

namespace Varno.AssetBuilder;

/// <summary>What stage files call by name, as it stands in the tables and texts.</summary>
internal sealed class StageNames(Build build)
{
    private readonly StageFoes _foes = new(build.Tables.GetValueOrDefault(nameof(MOB_TABLE)), build.Of("template"));
    private readonly Dictionary<string, int> _items = Named(build.Tables.GetValueOrDefault(nameof(SKILL_TABLE)), nameof(SKILL_TABLE.s_NAME));
    private readonly Dictionary<string, int> _rides = Named(build.Tables.GetValueOrDefault(nameof(VEHICLE_TABLE)), nameof(VEHICLE_TABLE.s_NAME));
    private readonly Dictionary<string, int> _dialogs = Named(build.Tables.GetValueOrDefault(nameof(SCENARIO_TABLE)), nameof(SCENARIO_TABLE.n_GROUP));

    private readonly ILookup<string, int> _difficulties = Difficulties(build.Tables.GetValueOrDefault(nameof(STAGE_TABLE)));
    private readonly HashSet<string> _introducing = Introducing(build.Tables.GetValueOrDefault(nameof(STAGE_TABLE)));

    public StageFoe Foe(StageLine line, int word, StagePlan plan)
    {
        StageFoe foe = _foes.Find(line[word], plan.Area) ?? throw line.Fault(word, $"area {plan.Area} has no foe {line[word]}");
        foreach (int difficulty in _difficulties[plan.FullName])
            if (!foe.Difficulties.Contains(difficulty)) throw line.Fault(word, $"{line[word]} has no row for difficulty {difficulty}, in which {plan.FullName} is played");
        return foe;
    }

    /// <summary>The skill of an item that lies in stages.</summary>
    public int Item(StageLine line, int word) => _items.TryGetValue(line[word], out int skill) ? skill : throw line.Fault(word, $"there is no item {line[word]}");

    /// <summary>"small_repair or wet_cloth": one of them.</summary>
    public int[] Items(StageLine line, int word)
    {
        var all = new List<int> { Item(line, word) };
        while (line[word + 1] == "or") all.Add(Item(line, word += 2));
        return [.. all];
    }

    /// <summary>What heavy things do to whoever is in their way.</summary>
    public int Crushing(StageLine line) => _items.TryGetValue("crushed", out int skill) ? skill : throw line.Fault(0, "there is no skill called crushed");

    public int Ride(StageLine line, int word) => _rides.TryGetValue(line[word], out int ride) ? ride : throw line.Fault(word, $"there is no ride {line[word]}");

    /// <summary>A talk is called by its first line.</summary>
    public int Dialog(StageLine line, int word) => _dialogs.TryGetValue(line[word], out int first) ? first : throw line.Fault(word, $"there is no dialog {line[word]}");

    /// <summary>The first step of a lesson at which Tiri points.</summary>
    public int Steps(StageLine line, int word) =>
        line.Get(word) is var first && build.Tables.GetValueOrDefault(nameof(TUTORIAL_TABLE))?.Has((int)first) == true ? (int)first : throw line.Fault(word, $"there is no lesson {line[word]}");

    /// <summary>The layout that shows the key of an action.</summary>
    public string Lesson(StageLine line, int word) => "Lesson" + line[word] is var name && build.Of("layout").Any(l => l.Name == name) ? name : throw line.Fault(word, $"there is no lesson {line[word]}");

    public string Text(StageLine line, int word) => build.Texts.ContainsKey(line[word]) ? line[word] : throw line.Fault(word, $"there is no text {line[word]}");

    /// <summary>Whether the stage's row names a boss who is introduced.</summary>
    public bool Introduces(string stage) => _introducing.Contains(stage);

    /// <summary>Floors of the Hot Stairs name the rows of their bosses, whom everybody knows by then.</summary>
    public static HashSet<int> Floors(TableRows? rows) => [.. rows?.Cells.Where(c => c.Column == nameof(STAGE_TABLE.n_TYPE) && c.Value == $"{(int)StageType.Tower}").Select(c => c.Id) ?? []];

    /// <summary>The difficulties in which each stage is played.</summary>
    private static ILookup<string, int> Difficulties(TableRows? rows)
    {
        Dictionary<int, int> difficulties = rows?.Cells.Where(c => c.Column == nameof(STAGE_TABLE.n_DIFFICULTY)).ToDictionary(c => c.Id, c => int.Parse(c.Value, CultureInfo.InvariantCulture)) ?? [];
        return (rows?.Cells.Where(c => c.Column == nameof(STAGE_TABLE.s_STAGE)) ?? []).ToLookup(c => c.Value, c => difficulties.GetValueOrDefault(c.Id, 1), StringComparer.Ordinal);
    }

    private static HashSet<string> Introducing(TableRows? rows)
    {
        HashSet<int> named = [.. rows?.Cells.Where(c => c.Column == nameof(STAGE_TABLE.w_BOSS_INTRO) && !TableTexts.IsNone(c.Value)).Select(c => c.Id) ?? []];
        named.ExceptWith(Floors(rows));
        return [.. rows?.Cells.Where(c => c.Column == nameof(STAGE_TABLE.s_STAGE) && named.Contains(c.Id)).Select(c => c.Value) ?? []];
    }

    private static Dictionary<string, int> Named(TableRows? rows, string column) =>
        rows?.Cells.Where(c => c.Column == column).GroupBy(c => c.Value).ToDictionary(g => g.Key, g => g.Min(c => c.Id), StringComparer.Ordinal) ?? [];
}
