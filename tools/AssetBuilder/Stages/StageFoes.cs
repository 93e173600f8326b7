using System.Globalization;
using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>A foe that stage files can name.</summary>
/// <param name="Group">What calls it in the mob table.</param>
/// <param name="Flies">It needs no floor: its template stands on one that says so.</param>
/// <param name="StaysUp">It doesn't walk over edges.</param>
/// <param name="Difficulties">Those it has rows for; in all others it never comes.</param>
internal sealed record StageFoe(int Group, bool Flies, bool StaysUp, HashSet<int> Difficulties)
{
    /// <summary>What a stage always says of it.</summary>
    public StickWall Habits => StaysUp ? StickWall.StaysUp : StickWall.None;
}

/// <summary>Finds foes by the names that stage files use: jar_hopper is the area's first Jar Hopper, 1012 a group of its own.</summary>
internal sealed partial class StageFoes
{
    private const int DeepestTemplate = 8;

    /// <summary>The template that each stands on.</summary>
    private readonly Dictionary<string, string> _bases = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, (int Group, string Model)> _byName = new(StringComparer.Ordinal);
    private readonly Dictionary<int, string> _models = [];
    private readonly Dictionary<int, HashSet<int>> _difficulties = [];

    public StageFoes(TableRows? mobs, IEnumerable<Source> templates)
    {
        foreach (Source s in templates)
            if (Base().Match(s.Text) is { Success: true } use) _bases[s.Name] = use.Groups[1].Value;
        if (mobs is null) return;
        foreach (var row in mobs.Cells.GroupBy(c => c.Id))
        {
            string Cell(string column) => row.FirstOrDefault(c => c.Column == column).Value ?? "";
            int group = int.TryParse(Cell(nameof(MOB_TABLE.n_GROUP)), CultureInfo.InvariantCulture, out int g) ? g : row.Key;
            _models.TryAdd(group, Cell(nameof(MOB_TABLE.s_MODEL)));
            _difficulties.TryAdd(group, []);
            _difficulties[group].Add(int.TryParse(Cell(nameof(MOB_TABLE.n_DIFFICULTY)), CultureInfo.InvariantCulture, out int difficulty) ? difficulty : 1);
            _byName.TryAdd(Key(group / 1000, Cell(nameof(MOB_TABLE.s_NAME)).Replace(' ', '_').ToLowerInvariant()), (group, Cell(nameof(MOB_TABLE.s_MODEL))));
        }
    }

    public StageFoe? Find(string name, int area)
    {
        if (int.TryParse(name, out int group)) return _models.TryGetValue(group, out string? model) ? Make(group, model) : null;
        return _byName.TryGetValue(Key(area, name), out var named) ? Make(named.Group, named.Model) : null;
    }

    private StageFoe Make(int group, string model) => new(group, StandsOn(model, "airborne") || StandsOn(model, "clinger"), StandsOn(model, "careful"), _difficulties[group]);

    private bool StandsOn(string template, string wanted)
    {
        for (int depth = 0; depth < DeepestTemplate && _bases.TryGetValue(template, out string? next); depth++)
            if ((template = next) == wanted) return true;
        return false;
    }

    [GeneratedRegex("""<template\b[^>]*\buse="([^"]+)""")]
    private static partial Regex Base();

    private static string Key(int area, string name) => $"{area} {name}";
}
