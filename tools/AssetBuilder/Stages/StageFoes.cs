using System.Globalization;

namespace Varno.AssetBuilder;

/// <summary>A foe that stage files can name.</summary>
/// <param name="Group">What calls it in the mob table.</param>
/// <param name="Flies">It needs no floor.</param>
/// <param name="StaysUp">It doesn't walk over edges.</param>
/// <param name="Difficulties">Those it has rows for; in all others it never comes.</param>
internal sealed record StageFoe(int Group, bool Flies, bool StaysUp, HashSet<int> Difficulties);

/// <summary>Finds foes by the names that stage files use: jar_hopper is the area's first Jar Hopper, 1012 a group of its own.</summary>
internal sealed class StageFoes
{
    private static readonly string[] Flying = ["enemy_bat", "enemy_em015", "enemy_em037", "enemy_em040", "enemy_em044", "enemy_em062", "enemy_em017",
        "enemy_beehelicopter", "enemy_em038", "enemy_em039", "enemy_em064", "enemy_em066",
        "enemy_vampirebat", "enemy_event_em009", "enemy_em153", "enemy_em185", "enemy_em074", "enemy_em074b", "enemy_em116", "enemy_em189", "enemy_em111", "enemy_em133",
        "enemy_em079", "enemy_em087", "enemy_em096", "enemy_em132", "enemy_em140", "enemy_em166", "enemy_em183", "enemy_em073", "enemy_em098", "enemy_em158", "enemy_em163",
        "enemy_em160", "enemy_em162", "enemy_em206", "enemy_em082", "enemy_em117", "enemy_em164", "enemy_em165", "enemy_em194"];
    private static readonly string[] Careful = ["enemy_em027", "enemy_em061", "enemy_em041", "enemy_em053",
        "enemy_em106", "enemy_em170", "enemy_em067", "enemy_em184", "enemy_em115", "enemy_em186", "enemy_em089", "enemy_em070", "enemy_em102", "enemy_em180",
        "enemy_em092", "enemy_em099", "enemy_em190", "enemy_em191",
        "enemy_em082", "enemy_em117", "enemy_em164", "enemy_em165", "enemy_em194"];

    private readonly Dictionary<string, (int Group, string Model)> _byName = new(StringComparer.Ordinal);
    private readonly Dictionary<int, string> _models = [];
    private readonly Dictionary<int, HashSet<int>> _difficulties = [];

    public StageFoes(TableRows? mobs)
    {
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

    private StageFoe Make(int group, string model) => new(group, Flying.Contains(model), Careful.Contains(model), _difficulties[group]);

    private static string Key(int area, string name) => $"{area} {name}";
}
