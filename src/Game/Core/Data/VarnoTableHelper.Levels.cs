namespace Varno.Game;

/// <summary>Levels: which row of the level table an amount of experience reaches.</summary>
public sealed partial class VarnoTableHelper
{
    private readonly RowIndex<(int, int, int), STAR_TABLE> _stars = new(r => (r.n_TYPE, r.n_MAINID, r.n_STAR));
    private readonly RowIndex<(int, int), UPGRADE_TABLE> _upgrades = new(r => (r.n_GROUP, r.n_LV));
    private readonly RowIndex<(int, int), FS_TABLE> _finalStrikes = new(r => (r.n_FS_ID, r.n_LV));
    private readonly RowIndex<(int, int), BACKUP_TABLE> _benchSlots = new(r => (r.n_SLOT, r.n_SLOT_LV));

    /// <summary>The player's level.</summary>
    public EXP_TABLE GetExpTable(int exp) => Levels.OfPlayer(Data.EXP_TABLE_DICT, exp) ?? new();

    /// <summary>Lowers an item's level to what the owner's experience allows.</summary>
    public EXP_TABLE ReduceLVByCheckPlayerExp(int playerExp, EXP_TABLE level) => Levels.Allowed(Data.EXP_TABLE_DICT, playerExp, level);

    public int GetStaminaLimit(int level) => Data.EXP_TABLE_DICT.GetValueOrDefault(level)?.n_STAMINA ?? 0;
    public int GetExpMaxLevel() => Data.EXP_TABLE_DICT.Keys.LastOrDefault();

    public int GetWeaponRank(int exp) => Levels.WeaponRank(Data.EXP_TABLE_DICT, exp);
    public int GetChipRank(int exp) => Levels.ChipRank(Data.EXP_TABLE_DICT, exp);

    /// <summary>A card never passes its player.</summary>
    public int GetCardRank(int exp) => Math.Min(Levels.CardRank(Data.EXP_TABLE_DICT, exp), Player.GetLV());

    public EXP_TABLE GetWeaponExpTable(int exp) => LevelRow(GetWeaponRank(exp));
    public EXP_TABLE GetChipExpTable(int exp) => LevelRow(GetChipRank(exp));
    public EXP_TABLE GetCardExpTable(int exp) => LevelRow(GetCardRank(exp));
    /// <summary>The same for the card of a player with so much experience.</summary>
    public EXP_TABLE GetCardExpTable(int exp, int ownerExp) => LevelRow(Math.Min(Levels.CardRank(Data.EXP_TABLE_DICT, exp), GetExpTable(ownerExp).n_ID));

    // Experience beyond the table leaves the item at the last level.
    private static EXP_TABLE LevelRow(int rank) => Data.EXP_TABLE_DICT.GetValueOrDefault(rank) ?? Data.EXP_TABLE_DICT.Values.LastOrDefault() ?? new();

    /// <summary>What a thing has at a star, and what the next star costs.</summary>
    public STAR_TABLE? GetStarTable(StarTableType type, int mainID, int star) => _stars.First(Data.STAR_TABLE_DICT, ((int)type, mainID, star));

    /// <summary>An expert level of the weapons of a group.</summary>
    public UPGRADE_TABLE? GetUpgradeTable(int group, int level) => _upgrades.First(Data.UPGRADE_TABLE_DICT, (group, level));

    public FS_TABLE? GetFinalStrikeTable(int finalStrikeID, int level) => _finalStrikes.First(Data.FS_TABLE_DICT, (finalStrikeID, level));
    public BACKUP_TABLE? GetBackupTable(int slot, int level) => _benchSlots.First(Data.BACKUP_TABLE_DICT, (slot, level));
}
