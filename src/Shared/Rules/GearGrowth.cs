namespace Varno.Shared;

/// <summary>How far gear can be hammered and for how much, and what is left of it when it is taken apart.</summary>
public static class GearGrowth
{
    /// <summary>How far a part of the body can be hammered above the level of the piece that it wears.</summary>
    public const int Headroom = 10;

    /// <summary>The price of some levels; null where the table ends before.</summary>
    public static (int Coppers, int Rivets)? Price(Dictionary<int, EXP_TABLE> levels, int from, int to)
    {
        (int coppers, int rivets) = (0, 0);
        for (int level = from; level < to; level++)
        {
            if (!levels.TryGetValue(level, out EXP_TABLE? step)) return null;
            (coppers, rivets) = (coppers + step.n_EQUIPUP_MONEY, rivets + step.n_EQUIPUP_MATERIAL);
        }
        return (coppers, rivets);
    }

    /// <summary>What taking pieces apart gives back, by item; good ones give more sheets.</summary>
    public static Dictionary<int, int> TakeApart(IEnumerable<(NetEquipmentInfo Piece, EQUIP_TABLE Row)> pieces, Func<string, int> constant)
    {
        Dictionary<int, int> back = [];
        foreach ((NetEquipmentInfo piece, EQUIP_TABLE row) in pieces)
        {
            int percent = GearGrades.Of(piece, row)[3] switch { 2 => constant("EQUIP_DESTROY_BONUS_2"), 3 => constant("EQUIP_DESTROY_BONUS_3"), _ => 0 };
            Add(constant("ITEMID_MONEY"), row.n_DESTROY_MONEY);
            if (row.n_UNLOCK_ID != 0) Add(row.n_UNLOCK_ID, row.n_DESTROY_MATERIAL + (int)MathF.Ceiling(percent / 100f * row.n_DESTROY_MATERIAL));
        }
        return back;

        void Add(int item, int amount) => back[item] = back.GetValueOrDefault(item) + amount;
    }
}
