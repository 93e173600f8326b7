using System.Globalization;

namespace Varno.AssetBuilder;

/// <summary>A foe that stage files can name.</summary>
/// <param name="Group">What calls it in the mob table.</param>
/// <param name="Flies">It needs no floor.</param>
/// <param name="StaysUp">It doesn't walk over edges.</param>
internal sealed record StageFoe(int Group, bool Flies, bool StaysUp);

/// <summary>Finds foes by the names that stage files use: jar_hopper is the area's first Jar Hopper, 1012 a group of its own.</summary>
internal sealed class StageFoes
{
    private static readonly string[] Flying = ["enemy_bat", "enemy_em015", "enemy_em037", "enemy_em040", "enemy_em044", "enemy_em062", "enemy_em017",
        "enemy_beehelicopter", "enemy_em038", "enemy_em039", "enemy_em064", "enemy_em066"], Careful = ["enemy_em027", "enemy_em061", "enemy_em041", "enemy_em053"];

    private readonly Dictionary<string, (int Group, string Model)> _byName = new(StringComparer.Ordinal);
    private readonly Dictionary<int, string> _models = [];

    public StageFoes(TableRows? mobs)
    {
        if (mobs is null) return;
        foreach (var row in mobs.Cells.GroupBy(c => c.Id))
        {
            string Cell(string column) => row.FirstOrDefault(c => c.Column == column).Value ?? "";
            int group = int.TryParse(Cell(nameof(MOB_TABLE.n_GROUP)), CultureInfo.InvariantCulture, out int g) ? g : row.Key;
            _models.TryAdd(group, Cell(nameof(MOB_TABLE.s_MODEL)));
            _byName.TryAdd(Key(group / 1000, Cell(nameof(MOB_TABLE.s_NAME)).Replace(' ', '_').ToLowerInvariant()), (group, Cell(nameof(MOB_TABLE.s_MODEL))));
        }
    }

    public StageFoe? Find(string name, int area)
    {
        if (int.TryParse(name, out int group)) return _models.TryGetValue(group, out string? model) ? Make(group, model) : null;
        return _byName.TryGetValue(Key(area, name), out var named) ? Make(named.Group, named.Model) : null;
    }

    private static StageFoe Make(int group, string model) => new(group, Flying.Contains(model), Careful.Contains(model));

    private static string Key(int area, string name) => $"{area} {name}";
}
