/*
 * Turns the tables held by a TemDataReader into one dictionary per table, keyed by the integer
 * column n_ID, so that game code can look rows up as typed objects. Reader has to be set, and has
 * to hold its tables, before Initialize runs; Initialize then asks it for one table after another
 * and replaces the maps. The flag _initialized makes that happen once, and Reset clears only the
 * flag, so fresh data need Reset and then Initialize. Reader is static, while the maps and the
 * flag belong to the instance.
 */
namespace Varno.Game;

/// <summary>The data tables as typed records by id.</summary>
public sealed class VarnoDataManager : ManagedSingleton<VarnoDataManager>
{
    /// <summary>
    /// True only after a run of Initialize has got through all tables. Reset sets it back without
    /// emptying anything, so false can mean never built, due for rebuilding, or stopped halfway by
    /// an exception.
    /// </summary>
    private bool _initialized;

    /// <summary>
    /// An explicit static constructor runs before the first instance is made or Reader is first
    /// touched, so the hook is registered before a reader can be set. The hook clears Reader alone:
    /// the maps and _initialized keep their state, and an Initialize that still has to build throws
    /// until a reader is set again.
    /// </summary>
    static VarnoDataManager() => Statics.OnReset(() => Reader = null);

    /// <summary>Where the tables come from.</summary>
    public static TemDataReader? Reader { get; set; }

    /// <summary>
    /// Every map starts empty and not null, so a lookup before Initialize finds no row: TryGetValue
    /// gives false, and the indexer throws KeyNotFoundException. Initialize puts another dictionary
    /// into the property instead of refilling this one, so code that keeps a reference to a map
    /// across a rebuild goes on reading the old rows. Read the property afresh instead.
    /// </summary>
    public Dictionary<int, CHARACTER_TABLE> CHARACTER_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, WEAPON_TABLE> WEAPON_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, SKIN_TABLE> SKIN_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, CARD_TABLE> CARD_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, SKILL_TABLE> SKILL_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, CONDITION_TABLE> CONDITION_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, TRACKING_TABLE> TRACKING_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, RANDOMSKILL_TABLE> RANDOMSKILL_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, DNA_TABLE> DNA_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, EXP_TABLE> EXP_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, STAR_TABLE> STAR_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, UPGRADE_TABLE> UPGRADE_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, ITEM_TABLE> ITEM_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, HOWTOGET_TABLE> HOWTOGET_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, MATERIAL_TABLE> MATERIAL_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, RESEARCH_TABLE> RESEARCH_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, EQUIP_TABLE> EQUIP_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, SUIT_TABLE> SUIT_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, PET_TABLE> PET_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, DISC_TABLE> DISC_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, FS_TABLE> FS_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, STAGE_TABLE> STAGE_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, MOB_TABLE> MOB_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, STAGE_RULE_TABLE> STAGE_RULE_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, VEHICLE_TABLE> VEHICLE_TABLE_DICT { get; private set; } = [];
    /// <summary>
    /// Ids are unique only within a map. Id 1 here and id 1 in GACHALIST_TABLE_DICT are separate
    /// entries of different record types, so an id must travel together with the knowledge of its
    /// table.
    /// </summary>
    public Dictionary<int, GACHA_TABLE> GACHA_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, BACKUP_TABLE> BACKUP_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, GALLERY_TABLE> GALLERY_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, GACHALIST_TABLE> GACHALIST_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, SHOP_TABLE> SHOP_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, SERVICE_TABLE> SERVICE_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, GUIDE_TABLE> GUIDE_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, BPGUIDE_TABLE> BPGUIDE_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, HUNTERRANK_TABLE> HUNTERRANK_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, BANNER_TABLE> BANNER_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, EVENT_TABLE> EVENT_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, BOXGACHA_TABLE> BOXGACHA_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, BOXGACHACONTENT_TABLE> BOXGACHACONTENT_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, LABOEVENT_TABLE> LABOEVENT_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, MISSION_TABLE> MISSION_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, PVP_REWARD_TABLE> PVP_REWARD_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, SCENARIO_TABLE> SCENARIO_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, TUTORIAL_TABLE> TUTORIAL_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, BUYSTEP_TABLE> BUYSTEP_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, CUSTOMIZE_TABLE> CUSTOMIZE_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, EMOTICONS_GROUP_TABLE> EMOTICONS_GROUP_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, EMOTICONS_TABLE> EMOTICONS_TABLE_DICT { get; private set; } = [];
    /// <summary>
    /// The one map whose record type and table name lack the ending _TABLE; the property still
    /// follows the pattern of record name plus _DICT.
    /// </summary>
    public Dictionary<int, GUILD_MAIN> GUILD_MAIN_DICT { get; private set; } = [];
    public Dictionary<int, POWER_TABLE> POWER_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, ORE_TABLE> ORE_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, WANTED_TABLE> WANTED_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, WANTED_SUCCESS_TABLE> WANTED_SUCCESS_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, RECORD_TABLE> RECORD_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, RECORDGRID_TABLE> RECORDGRID_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, RANDOMLATTICE_TABLE> RANDOMLATTICE_TABLE_DICT { get; private set; } = [];
    public Dictionary<int, AREA_TABLE> AREA_TABLE_DICT { get; private set; } = [];
    /// <summary>
    /// A new table needs a property here and a matching line in Initialize. With the property alone
    /// the code compiles, but the map stays empty for good and lookups in it find nothing.
    /// </summary>
    public Dictionary<int, ABMANAGER_TABLE> ABMANAGER_TABLE_DICT { get; private set; } = [];

    /// <summary>Builds all maps; a second call without <see cref="Reset"/> changes nothing.</summary>
    public override void Initialize()
    {
        // After a complete run the maps stay as they are, even if Reader has been replaced or has
        // taken in more rows since, because the reader isn't asked again. Rows that are loaded
        // later, such as those of VarnoDataReader.LoadOperationData, therefore call for Reset
        // before the next Initialize.
        if (_initialized) return;
        // A missing reader stops the run before any map is touched, so whatever was there before
        // remains. The local variable also makes all tables of one run come from the same reader,
        // even if the static property changes meanwhile.
        TemDataReader reader = Reader ?? throw new InvalidOperationException("the tables have no reader");
        // The pattern of all the lines below: the first text names the column that gives the key,
        // the second the table in the reader, and the type arguments give the key and record
        // types. Here the rows of CHARACTER_TABLE become CHARACTER_TABLE objects, and the row
        // whose n_ID is 5 is found under key 5. The 57 assignments stand in the order of the 57
        // properties, which makes a missing one easy to spot.
        CHARACTER_TABLE_DICT = reader.DeserializeTableToClass<int, CHARACTER_TABLE>("n_ID", "CHARACTER_TABLE");
        WEAPON_TABLE_DICT = reader.DeserializeTableToClass<int, WEAPON_TABLE>("n_ID", "WEAPON_TABLE");
        SKIN_TABLE_DICT = reader.DeserializeTableToClass<int, SKIN_TABLE>("n_ID", "SKIN_TABLE");
        CARD_TABLE_DICT = reader.DeserializeTableToClass<int, CARD_TABLE>("n_ID", "CARD_TABLE");
        SKILL_TABLE_DICT = reader.DeserializeTableToClass<int, SKILL_TABLE>("n_ID", "SKILL_TABLE");
        CONDITION_TABLE_DICT = reader.DeserializeTableToClass<int, CONDITION_TABLE>("n_ID", "CONDITION_TABLE");
        TRACKING_TABLE_DICT = reader.DeserializeTableToClass<int, TRACKING_TABLE>("n_ID", "TRACKING_TABLE");
        RANDOMSKILL_TABLE_DICT = reader.DeserializeTableToClass<int, RANDOMSKILL_TABLE>("n_ID", "RANDOMSKILL_TABLE");
        DNA_TABLE_DICT = reader.DeserializeTableToClass<int, DNA_TABLE>("n_ID", "DNA_TABLE");
        EXP_TABLE_DICT = reader.DeserializeTableToClass<int, EXP_TABLE>("n_ID", "EXP_TABLE");
        STAR_TABLE_DICT = reader.DeserializeTableToClass<int, STAR_TABLE>("n_ID", "STAR_TABLE");
        UPGRADE_TABLE_DICT = reader.DeserializeTableToClass<int, UPGRADE_TABLE>("n_ID", "UPGRADE_TABLE");
        ITEM_TABLE_DICT = reader.DeserializeTableToClass<int, ITEM_TABLE>("n_ID", "ITEM_TABLE");
        HOWTOGET_TABLE_DICT = reader.DeserializeTableToClass<int, HOWTOGET_TABLE>("n_ID", "HOWTOGET_TABLE");
        MATERIAL_TABLE_DICT = reader.DeserializeTableToClass<int, MATERIAL_TABLE>("n_ID", "MATERIAL_TABLE");
        RESEARCH_TABLE_DICT = reader.DeserializeTableToClass<int, RESEARCH_TABLE>("n_ID", "RESEARCH_TABLE");
        EQUIP_TABLE_DICT = reader.DeserializeTableToClass<int, EQUIP_TABLE>("n_ID", "EQUIP_TABLE");
        SUIT_TABLE_DICT = reader.DeserializeTableToClass<int, SUIT_TABLE>("n_ID", "SUIT_TABLE");
        PET_TABLE_DICT = reader.DeserializeTableToClass<int, PET_TABLE>("n_ID", "PET_TABLE");
        DISC_TABLE_DICT = reader.DeserializeTableToClass<int, DISC_TABLE>("n_ID", "DISC_TABLE");
        FS_TABLE_DICT = reader.DeserializeTableToClass<int, FS_TABLE>("n_ID", "FS_TABLE");
        STAGE_TABLE_DICT = reader.DeserializeTableToClass<int, STAGE_TABLE>("n_ID", "STAGE_TABLE");
        MOB_TABLE_DICT = reader.DeserializeTableToClass<int, MOB_TABLE>("n_ID", "MOB_TABLE");
        STAGE_RULE_TABLE_DICT = reader.DeserializeTableToClass<int, STAGE_RULE_TABLE>("n_ID", "STAGE_RULE_TABLE");
        VEHICLE_TABLE_DICT = reader.DeserializeTableToClass<int, VEHICLE_TABLE>("n_ID", "VEHICLE_TABLE");
        // The compiler checks the record type against the property, but not the table's name,
        // which is mere text. Writing "GACHALIST_TABLE" here would still compile and ask the
        // reader for the wrong table, so take care when copying a line between tables with similar
        // names.
        GACHA_TABLE_DICT = reader.DeserializeTableToClass<int, GACHA_TABLE>("n_ID", "GACHA_TABLE");
        BACKUP_TABLE_DICT = reader.DeserializeTableToClass<int, BACKUP_TABLE>("n_ID", "BACKUP_TABLE");
        GALLERY_TABLE_DICT = reader.DeserializeTableToClass<int, GALLERY_TABLE>("n_ID", "GALLERY_TABLE");
        GACHALIST_TABLE_DICT = reader.DeserializeTableToClass<int, GACHALIST_TABLE>("n_ID", "GACHALIST_TABLE");
        SHOP_TABLE_DICT = reader.DeserializeTableToClass<int, SHOP_TABLE>("n_ID", "SHOP_TABLE");
        SERVICE_TABLE_DICT = reader.DeserializeTableToClass<int, SERVICE_TABLE>("n_ID", "SERVICE_TABLE");
        GUIDE_TABLE_DICT = reader.DeserializeTableToClass<int, GUIDE_TABLE>("n_ID", "GUIDE_TABLE");
        BPGUIDE_TABLE_DICT = reader.DeserializeTableToClass<int, BPGUIDE_TABLE>("n_ID", "BPGUIDE_TABLE");
        HUNTERRANK_TABLE_DICT = reader.DeserializeTableToClass<int, HUNTERRANK_TABLE>("n_ID", "HUNTERRANK_TABLE");
        BANNER_TABLE_DICT = reader.DeserializeTableToClass<int, BANNER_TABLE>("n_ID", "BANNER_TABLE");
        EVENT_TABLE_DICT = reader.DeserializeTableToClass<int, EVENT_TABLE>("n_ID", "EVENT_TABLE");
        // No line reads a map that another line has built, so rows aren't linked here: this table
        // and BOXGACHACONTENT_TABLE are loaded independently, and their order could be swapped
        // without changing the result of a complete run.
        BOXGACHA_TABLE_DICT = reader.DeserializeTableToClass<int, BOXGACHA_TABLE>("n_ID", "BOXGACHA_TABLE");
        BOXGACHACONTENT_TABLE_DICT = reader.DeserializeTableToClass<int, BOXGACHACONTENT_TABLE>("n_ID", "BOXGACHACONTENT_TABLE");
        LABOEVENT_TABLE_DICT = reader.DeserializeTableToClass<int, LABOEVENT_TABLE>("n_ID", "LABOEVENT_TABLE");
        MISSION_TABLE_DICT = reader.DeserializeTableToClass<int, MISSION_TABLE>("n_ID", "MISSION_TABLE");
        PVP_REWARD_TABLE_DICT = reader.DeserializeTableToClass<int, PVP_REWARD_TABLE>("n_ID", "PVP_REWARD_TABLE");
        SCENARIO_TABLE_DICT = reader.DeserializeTableToClass<int, SCENARIO_TABLE>("n_ID", "SCENARIO_TABLE");
        TUTORIAL_TABLE_DICT = reader.DeserializeTableToClass<int, TUTORIAL_TABLE>("n_ID", "TUTORIAL_TABLE");
        BUYSTEP_TABLE_DICT = reader.DeserializeTableToClass<int, BUYSTEP_TABLE>("n_ID", "BUYSTEP_TABLE");
        CUSTOMIZE_TABLE_DICT = reader.DeserializeTableToClass<int, CUSTOMIZE_TABLE>("n_ID", "CUSTOMIZE_TABLE");
        EMOTICONS_GROUP_TABLE_DICT = reader.DeserializeTableToClass<int, EMOTICONS_GROUP_TABLE>("n_ID", "EMOTICONS_GROUP_TABLE");
        EMOTICONS_TABLE_DICT = reader.DeserializeTableToClass<int, EMOTICONS_TABLE>("n_ID", "EMOTICONS_TABLE");
        // The table's name has to be the one the reader knows, here without _TABLE; adding the
        // ending for the sake of uniformity would ask for another table.
        GUILD_MAIN_DICT = reader.DeserializeTableToClass<int, GUILD_MAIN>("n_ID", "GUILD_MAIN");
        POWER_TABLE_DICT = reader.DeserializeTableToClass<int, POWER_TABLE>("n_ID", "POWER_TABLE");
        ORE_TABLE_DICT = reader.DeserializeTableToClass<int, ORE_TABLE>("n_ID", "ORE_TABLE");
        WANTED_TABLE_DICT = reader.DeserializeTableToClass<int, WANTED_TABLE>("n_ID", "WANTED_TABLE");
        WANTED_SUCCESS_TABLE_DICT = reader.DeserializeTableToClass<int, WANTED_SUCCESS_TABLE>("n_ID", "WANTED_SUCCESS_TABLE");
        RECORD_TABLE_DICT = reader.DeserializeTableToClass<int, RECORD_TABLE>("n_ID", "RECORD_TABLE");
        RECORDGRID_TABLE_DICT = reader.DeserializeTableToClass<int, RECORDGRID_TABLE>("n_ID", "RECORDGRID_TABLE");
        RANDOMLATTICE_TABLE_DICT = reader.DeserializeTableToClass<int, RANDOMLATTICE_TABLE>("n_ID", "RANDOMLATTICE_TABLE");
        AREA_TABLE_DICT = reader.DeserializeTableToClass<int, AREA_TABLE>("n_ID", "AREA_TABLE");
        ABMANAGER_TABLE_DICT = reader.DeserializeTableToClass<int, ABMANAGER_TABLE>("n_ID", "ABMANAGER_TABLE");
        // Set last on purpose of the order: if a table throws, the flag stays false and the next
        // call starts again from the first table. Until then the state is mixed. If SKIN_TABLE,
        // the third, fails, the first two maps are new and the other 55 are still the earlier
        // ones, or empty on a first run.
        _initialized = true;
    }

    /// <summary>Lets the next <see cref="Initialize"/> build anew; until then the old maps serve.</summary>
    public override void Reset() => _initialized = false;

    /// <summary>
    /// Releases nothing: the maps, the flag and Reader outlive the call. On the same instance a
    /// later Initialize still returns at once if the maps were built, so Dispose doesn't take the
    /// place of Reset.
    /// </summary>
    public override void Dispose() { }
}
