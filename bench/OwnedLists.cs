using Varno.Game.Weapons;

namespace Varno.Bench;

/// <summary>Sorts and filters 2,000 owned weapons and as many chips, beside a bare sort of as many numbers.</summary>
internal sealed class OwnedLists : Benchmark
{
    private const int Count = 2000;

    public override void Run()
    {
        VarnoDataManager.Reader = new();
        VarnoDataManager data = Data;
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
        Compare("2,000 weapons and 2,000 chips sorted", () =>
        {
            lists.SortWeaponList();
            lists.SortChipList();
        }, () =>
        {
            for (int list = 0; list < 2; list++)
            {
                for (int i = 0; i < Count; i++) numbers[i] = (Mixed(i), i);
                Array.Sort(numbers);
            }
        }, 5, 50);
    }

    private static int Mixed(int i) => i * 7919 % Count;
}
