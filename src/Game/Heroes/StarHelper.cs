namespace Varno.Game.Heroes;

/// <summary>Tells what a shard belongs to and how many shards the next stars take.</summary>
public sealed class StarHelper : ManagedSingleton<StarHelper>
{
    /// <summary>What a shard unlocks.</summary>
    public struct UnlockData
    {
        public StarTableType StarType;
        public int Id;
    }

    public enum CostSearchType { NextLevel = 0, MaxLevel = 1 }

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>Whether a shard or part belongs to a hero or weapon that the player has.</summary>
    public bool IsForOwn(ITEM_TABLE item) => GetUnlockDataByItem(item, out UnlockData belongs)
        && (belongs.StarType == StarTableType.Weapon ? Net.dicWeapon.ContainsKey(belongs.Id) : Net.dicCharacter.ContainsKey(belongs.Id));

    /// <summary>False for anything that is no shard, and for shards of gear.</summary>
    public bool GetUnlockDataByItem(ITEM_TABLE itemTable, out UnlockData unlockData)
    {
        unlockData = default;
        if (itemTable.n_TYPE != (int)ItemType.Shard) return false;
        int shard = itemTable.n_ID;
        (StarTableType type, int? id) = (ShardType)itemTable.n_TYPE_X switch
        {
            ShardType.Character => (StarTableType.Character, Data.CHARACTER_TABLE_DICT.Values.FirstOrDefault(r => r.n_UNLOCK_ID == shard)?.n_ID),
            ShardType.Weapon => (StarTableType.Weapon, Data.WEAPON_TABLE_DICT.Values.FirstOrDefault(r => r.n_UNLOCK_ID == shard)?.n_ID),
            ShardType.FS => (StarTableType.FinalStrike, Data.FS_TABLE_DICT.Values.FirstOrDefault(r => r.n_UNLOCK_ID == shard)?.n_ID),
            ShardType.Chip => (StarTableType.BossWafer, Data.DISC_TABLE_DICT.Values.FirstOrDefault(r => r.n_UNLOCK_ID == shard)?.n_ID),
            _ => (default, null),
        };
        if (id is null) return false;
        unlockData = new() { StarType = type, Id = id.Value };
        return true;
    }

    /// <summary>The shards for the next star, or for all that remain; false when there is nothing to pay.</summary>
    public bool GetUpgradeCostMaterialAmount(int id, StarTableType starType, CostSearchType costSearchType, out int cost)
    {
        cost = 0;
        int? owned = starType switch
        {
            StarTableType.Character => Net.dicCharacter.GetValueOrDefault(id)?.netInfo?.Star,
            StarTableType.Weapon => Net.dicWeapon.GetValueOrDefault(id)?.netInfo?.Star,
            StarTableType.FinalStrike => Net.dicFinalStrike.GetValueOrDefault(id)?.netFinalStrikeInfo?.Star,
            StarTableType.BossWafer => Net.dicChip.GetValueOrDefault(id)?.netChipInfo?.Star,
            _ => null,
        };
        if (owned is not { } star || star == -1) return false;
        for (int price = GetCostByStarTable(starType, id, star); price != 0; price = GetCostByStarTable(starType, id, ++star))
        {
            cost += price;
            if (costSearchType == CostSearchType.NextLevel) break;
        }
        return cost != 0;
    }

    public int GetCostByStarTable(StarTableType chkStarType, int chkId, int chkStar) =>
        Tables.GetStarTable(chkStarType, chkId, chkStar) is { } star
            ? Data.MATERIAL_TABLE_DICT.GetValueOrDefault(star.n_MATERIAL)?.n_MATERIAL_MOUNT1 ?? 0 : 0;
}
