namespace Varno.Game.Heroes;

/// <summary>Tells what a shard belongs to and how many shards the next stars take.</summary>
public sealed class StarHelper : ManagedSingleton<StarHelper>
{
    /// <summary>What a shard unlocks.</summary>
    public struct UnlockData
    {
        public StarTableType StarType;
        public int Id;
        /// <summary>How many it takes to have it at all.</summary>
        public int Count;
    }

    public enum CostSearchType { NextLevel = 0, MaxLevel = 1 }

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>Whether a shard or part belongs to something that the player has.</summary>
    public bool IsForOwn(ITEM_TABLE item) => GetUnlockDataByItem(item, out UnlockData belongs) && StarOf(belongs.Id, belongs.StarType) is not null;

    /// <summary>False for anything that is no shard, and for shards of gear.</summary>
    public bool GetUnlockDataByItem(ITEM_TABLE itemTable, out UnlockData unlockData)
    {
        unlockData = default;
        if (itemTable.n_TYPE != (int)ItemType.Shard) return false;
        int shard = itemTable.n_ID;
        UnlockData? found = (ShardType)itemTable.n_TYPE_X switch
        {
            ShardType.Character => Data.CHARACTER_TABLE_DICT.Values.FirstOrDefault(r => r.n_UNLOCK_ID == shard) is { } hero ? Of(StarTableType.Character, hero.n_ID, hero.n_UNLOCK_COUNT) : null,
            ShardType.Weapon => Data.WEAPON_TABLE_DICT.Values.FirstOrDefault(r => r.n_UNLOCK_ID == shard) is { } weapon ? Of(StarTableType.Weapon, weapon.n_ID, weapon.n_UNLOCK_COUNT) : null,
            ShardType.FS => Data.FS_TABLE_DICT.Values.FirstOrDefault(r => r.n_UNLOCK_ID == shard) is { } strike ? Of(StarTableType.FinalStrike, strike.n_FS_ID, strike.n_UNLOCK_COUNT) : null,
            ShardType.Chip => Data.DISC_TABLE_DICT.Values.FirstOrDefault(r => r.n_UNLOCK_ID == shard) is { } chip ? Of(StarTableType.BossWafer, chip.n_ID, chip.n_UNLOCK_COUNT) : null,
            _ => null,
        };
        unlockData = found ?? default;
        return found is not null;

        static UnlockData Of(StarTableType type, int id, int count) => new() { StarType = type, Id = id, Count = count };
    }

    /// <summary>The shards for the next star, or for all that remain; false when there is nothing to pay.</summary>
    public bool GetUpgradeCostMaterialAmount(int id, StarTableType starType, CostSearchType costSearchType, out int cost)
    {
        cost = 0;
        if (StarOf(id, starType) is not { } star || star == -1) return false;
        for (int price = GetCostByStarTable(starType, id, star); price != 0; price = GetCostByStarTable(starType, id, ++star))
        {
            cost += price;
            if (costSearchType == CostSearchType.NextLevel) break;
        }
        return cost != 0;
    }

    /// <summary>The star of what the player has; null for what he lacks.</summary>
    private static int? StarOf(int id, StarTableType type) => type switch
    {
        StarTableType.Character => Net.dicCharacter.GetValueOrDefault(id)?.netInfo?.Star,
        StarTableType.Weapon => Net.dicWeapon.GetValueOrDefault(id)?.netInfo?.Star,
        StarTableType.FinalStrike => Net.dicFinalStrike.GetValueOrDefault(id)?.netFinalStrikeInfo?.Star,
        StarTableType.BossWafer => Net.dicChip.GetValueOrDefault(id)?.netChipInfo?.Star,
        _ => null,
    };

    public int GetCostByStarTable(StarTableType chkStarType, int chkId, int chkStar) =>
        Tables.GetStarTable(chkStarType, chkId, chkStar) is { } star
            ? Data.MATERIAL_TABLE_DICT.GetValueOrDefault(star.n_MATERIAL)?.n_MATERIAL_MOUNT1 ?? 0 : 0;
}
