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
    private static readonly string[] Flying = ["enemy_lamp_moth", "enemy_kettle_bat", "enemy_tap_clerk", "enemy_colander_squid", "enemy_spyglass_gull", "enemy_butterdish_beetle", "enemy_pepper_wasp",
        "enemy_whisk_hen", "enemy_shutter_beetle", "enemy_thimble_fly", "enemy_shutter_porter", "enemy_sconce_toad",
        "enemy_thirsty_lamp_moth", "enemy_feast_lamp_moth", "enemy_lost_lamp_moth", "enemy_late_beetle", "enemy_touring_squid", "enemy_clinging_touring_squid", "enemy_sponge_squid", "enemy_soap_squid", "enemy_tied_butterdish_beetle", "enemy_basket_stork",
        "enemy_travelling_wasp", "enemy_jam_hive", "enemy_pip_bee", "enemy_ladle_swallow", "enemy_icicle_sleeper", "enemy_hook_owl", "enemy_keyhole_spy", "enemy_old_kettle_bat", "enemy_spark_kettle_bat", "enemy_blot_fly", "enemy_mirror_page",
        "enemy_pepper_starter", "enemy_fork_dessert", "enemy_fish_knife", "enemy_soot_snail", "enemy_soap_gecko", "enemy_putty_gecko", "enemy_button_limpet", "enemy_hook_gecko"];
    private static readonly string[] Careful = ["enemy_lid_crab", "enemy_tile_turtle", "enemy_mitten_boxer", "enemy_yo_yo_clown",
        "enemy_pan_lid_crab", "enemy_queueing_lid_crab", "enemy_flatiron_ram", "enemy_late_turtle", "enemy_wool_mitten_boxer", "enemy_late_boxer", "enemy_tray_waiter", "enemy_mole_brother", "enemy_armed_mole_brother", "enemy_pepper_mole",
        "enemy_bobbin_ant", "enemy_fuse_ant", "enemy_silk_ant", "enemy_spark_ant",
        "enemy_soot_snail", "enemy_soap_gecko", "enemy_putty_gecko", "enemy_button_limpet", "enemy_hook_gecko"];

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
