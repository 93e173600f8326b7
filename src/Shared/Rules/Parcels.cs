namespace Varno.Shared;

/// <summary>What parcels hold: everything of their group.</summary>
public static class Parcels
{
    /// <summary>How much of an item so many parcels can bring.</summary>
    public static long Most(IEnumerable<GACHA_TABLE> prizes, ITEM_TABLE parcel, int item, int parcels) =>
        prizes.Where(p => p.n_GROUP == (int)parcel.f_VALUE_X && p.n_REWARD_TYPE == (int)RewardType.Item && p.n_REWARD_ID == item).Sum(p => (long)p.n_AMOUNT_MAX) * parcels;

    /// <summary>Whether so many parcels can bring more of an item than a player may hold. Who holds more already still opens those that have none of it.</summary>
    public static bool Overflow(IEnumerable<GACHA_TABLE> prizes, ITEM_TABLE parcel, int item, int parcels, int held, int limit) =>
        Most(prizes, parcel, item, parcels) is > 0 and var most && held + most > limit;
}
