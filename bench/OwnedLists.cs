namespace Varno.Bench;

/// <summary>Sorts and filters 2,000 owned weapons and as many chips, beside a bare sort of as many numbers. Aim: under 5 ms.</summary>
internal static class OwnedLists
{
    private const int Count = 2000, Rounds = 50;

    public static void Run()
    {
        Statics.Reset();
        VarnoDataManager.Reader = new();
        VarnoDataManager data = VarnoDataManager.Instance;
        PlayerNetManager net = PlayerNetManager.Instance;
        for (int id = 1; id <= Count; id++)
        {
            data.WEAPON_TABLE_DICT[id] = new() { n_ID = id, n_TYPE = 1, n_ENABLE_FLAG = 1 };
            data.DISC_TABLE_DICT[id] = new() { n_ID = id, n_WEAPON_TYPE = 1, n_ENABLE_FLAG = 1 };
            net.dicWeapon[id] = new() { netInfo = new() { WeaponID = id, Exp = Mixed(id) } };
            net.dicChip[id] = new() { netChipInfo = new() { ChipID = id, Exp = Mixed(id) } };
        }
        EquipHelper lists = EquipHelper.Instance;
        lists.nWeaponSortKey = lists.nChipSortKey = (int)EquipHelper.WEAPON_SORT_KEY.WEAPON_SORT_LV;

        var numbers = new (int, int)[Count];
        double sorted = Best(() =>
        {
            lists.SortWeaponList();
            lists.SortChipList();
        });
        double floor = 2 * Best(() =>
        {
            for (int i = 0; i < Count; i++) numbers[i] = (Mixed(i), i);
            Array.Sort(numbers);
        });
        Console.WriteLine($"2,000 weapons and 2,000 chips sorted: {sorted:0.00} ms; a bare sort: {floor:0.00} ms");
    }

    private static int Mixed(int i) => i * 7919 % Count;

    private static double Best(Action work)
    {
        double best = double.MaxValue;
        for (int i = 0; i < Rounds; i++)
        {
            double start = WallClock.Milliseconds;
            work();
            best = Math.Min(best, WallClock.Milliseconds - start);
        }
        return best;
    }
}
