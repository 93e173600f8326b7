namespace Varno.Game.Heroes;

/// <summary>Turns what a player owns into the numbers of a fight: here item by item, in the other part the player as a whole.</summary>
public sealed partial class StatusHelper : ManagedSingleton<StatusHelper>
{
    /// <summary>All final strikes grow by the stars of this one.</summary>
    private const int SharedStarsID = 1;

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>
    /// A weapon's stats, as they are or as an upgrade would make them: with more experience, one more star, or expert levels added for each type.
    /// The owner's experience limits its level; below 0 the local player is the owner.
    /// </summary>
    public WeaponStatus GetWeaponStatusX(WeaponInfo? tWeaponInfo, int bAddLVExp = 0, bool bAddStar = false, int[]? AddProfs = null, int NetplayerExp = -1)
    {
        if (tWeaponInfo?.netInfo is not { } weapon || Tables.GetWeaponTable(weapon.WeaponID) is not { } row) return new();
        if (Levels.OfWeapon(Data.EXP_TABLE_DICT, weapon.Exp + bAddLVExp) is not { } level) return new() { nWeaponType = row.n_TYPE };

        STAR_TABLE? star = Tables.GetStarTable(StarTableType.Weapon, weapon.WeaponID, StarOf(weapon.Star, bAddStar));
        WeaponStatus status = ItemStats.Weapon(row, Allowed(level, NetplayerExp), star);
        IEnumerable<NetWeaponExpertInfo> experts = tWeaponInfo.netExpertInfos ?? [];
        // What was never practised has no record yet.
        if (AddProfs is not null) experts = experts.UnionBy(AddProfs.Select((_, i) => new NetWeaponExpertInfo { ExpertType = (byte)(i + 1) }), e => e.ExpertType);
        foreach (NetWeaponExpertInfo expert in experts)
            if (Tables.GetUpgradeTable(row.n_UPGRADE, ExpertLevel(expert, row.n_UPGRADE, AddProfs)) is { } upgrade)
                ItemStats.AddExpert(status, (WeaponExpertType)expert.ExpertType, upgrade);
        return status;
    }

    /// <summary>With levels to add, the highest one that the weapon's group has.</summary>
    private static int ExpertLevel(NetWeaponExpertInfo expert, int group, int[]? added)
    {
        int level = expert.ExpertLevel;
        if (added is null || expert.ExpertType < 1 || expert.ExpertType > added.Length) return level;
        level += added[expert.ExpertType - 1];
        while (level > 0 && Tables.GetUpgradeTable(group, level) is null) level--;
        return level;
    }

    /// <summary>
    /// A chip's stats, like those of a weapon. In a weapon it counts whole, elsewhere by how far it is analysed;
    /// without an answer to that the local player's two weapons are asked.
    /// </summary>
    public WeaponStatus GetChipStatusX(ChipInfo? tChipInfo, int bAddLVExp = 0, bool bAddStar = false, bool bAddAnalyse = false,
        bool? refbIsMainSubChip = null, int NetplayerExp = -1)
    {
        if (tChipInfo?.netChipInfo is not { } chip || !Data.DISC_TABLE_DICT.TryGetValue(chip.ChipID, out DISC_TABLE? row) ||
            Levels.OfChip(Data.EXP_TABLE_DICT, chip.Exp + bAddLVExp) is not { } level) return new();

        STAR_TABLE? star = Tables.GetStarTable(StarTableType.BossWafer, chip.ChipID, StarOf(chip.Star, bAddStar));
        bool mounted = refbIsMainSubChip ?? IsMounted(chip.ChipID);
        return ItemStats.Chip(row, Allowed(level, NetplayerExp), star, mounted ? null : ItemStats.AnalyseRate(chip.Analyse + (bAddAnalyse ? 1 : 0)));
    }

    /// <summary>Whether one of the player's two weapons carries the chip.</summary>
    internal static bool IsMounted(int chipID)
    {
        if (Net.playerInfo.netPlayerInfo is not { } player) return false;
        return Carries(player.MainWeaponID) || Carries(player.SubWeaponID);
        bool Carries(int weaponID) => Net.dicWeapon.GetValueOrDefault(weaponID)?.netInfo?.Chip == chipID;
    }

    /// <summary>A piece of gear, with what its body part was enhanced by.</summary>
    public WeaponStatus GetEquipStatusX(EquipInfo? tEquipInfo, EquipEnhanceInfo? tEquipEnhanceInfo)
    {
        if (tEquipInfo?.netEquipmentInfo is not { EquipmentID: not 0 } piece) return new();
        EXP_TABLE? enhancement = tEquipEnhanceInfo?.netPlayerEquipInfo is { } part
            ? Data.EXP_TABLE_DICT.GetValueOrDefault(Math.Max(0, (int)part.EnhanceLv)) : null;
        return ItemStats.Equipment(piece, enhancement);
    }

    public WeaponStatus GetFinalStrikeStatusX(FinalStrikeInfo? tFinalStrikeInfo) =>
        tFinalStrikeInfo?.netFinalStrikeInfo is { } strike && Tables.GetFinalStrikeTable(strike.FinalStrikeID, strike.Level) is { } level &&
        Tables.GetStarTable(StarTableType.FinalStrike, SharedStarsID, strike.Star) is { } star ? ItemStats.FinalStrike(level, star) : new();

    /// <summary>One of the player's weapons; zeros for one that is not owned. So do the next three.</summary>
    public WeaponStatus GetWeaponStatus(int nTargetWeaponID, int bAddLVExp = 0, bool bAddStar = false, int[]? AddProfs = null) =>
        GetWeaponStatusX(Net.dicWeapon.GetValueOrDefault(nTargetWeaponID), bAddLVExp, bAddStar, AddProfs);

    public WeaponStatus GetChipStatus(int nTargetChipID, int bAddLVExp = 0, bool bAddStar = false, bool bAddAnalyse = false) =>
        GetChipStatusX(Net.dicChip.GetValueOrDefault(nTargetChipID), bAddLVExp, bAddStar, bAddAnalyse);

    private static EquipEnhanceInfo? EnhancementOf(EQUIP_TABLE row) => Net.dicEquipEnhance.GetValueOrDefault((EquipPartType)row.n_PARTS);
    private static int StarOf(int star, bool next) => next && star < ItemStats.TopStar ? star + 1 : star;
    private static EXP_TABLE Allowed(EXP_TABLE level, int ownerExp) =>
        Tables.ReduceLVByCheckPlayerExp(ownerExp >= 0 ? ownerExp : Player.GetExp(), level);
}
