namespace Varno.Shared;

/// <summary>What parcels hold: everything of their group.</summary>
public static class Parcels
{
    /// <summary>The most of one item that so many parcels can bring.</summary>
    public static long Most(IEnumerable<GACHA_TABLE> prizes, ITEM_TABLE parcel, int item, int parcels) =>
        prizes.Where(p => p.n_GROUP == (int)parcel.f_VALUE_X && p.n_REWARD_TYPE == (int)RewardType.Item && p.n_REWARD_ID == item).Sum(p => (long)p.n_AMOUNT_MAX) * parcels;
}
