using Varno.Game.Weapons;

namespace Varno.Game.Tests;

/// <summary>Gear and the Weapon Rack, between client and server: everything has its price, and nothing is lost that is in use.</summary>
public sealed class GearTests : ServedGame
{
    private const int Coppers = 1, Rivets = 210001, Pegs = 210004, Clay = 200003, TinSheets = 440001, TinHelmet = 14, TinBoots = 13, FirstSpark = 1, RainBarrel = 5;

    private static int Held(int item) => PlayerHelper.Instance.GetItemValue(item);
    private static int Hammered(EquipPartType part) => Net.dicEquipEnhance[part].netPlayerEquipInfo!.EnhanceLv;

    private void Begin(int level)
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP - Me.Exp);
        Assert.Equal(level, PlayerHelper.Instance.GetLV());
    }

    private static NetEquipmentInfo Make(int kind) => Ask(new ComposeEquipmentReq { EquipItemID = kind }).EquipmentInfo!;

    [Fact]
    public void Gear_is_made_hammered_and_taken_apart_for_what_the_screens_say()
    {
        Begin(7);
        AssertRefused(new ComposeEquipmentReq { EquipItemID = TinHelmet });
        Give(RewardType.Item, TinSheets, 30);
        NetEquipmentInfo worn = Make(TinHelmet), spare = Make(TinHelmet), boots = Make(TinBoots);
        Assert.Equal(0, Held(TinSheets));

        Ask(new EquipEquipmentReq { EquipmentID = spare.EquipmentID });
        Ask(new EquipEquipmentReq { EquipmentID = worn.EquipmentID });
        Assert.Equal(worn.EquipmentID, Assert.Single(EquipHelper.Instance.GetDicEquipmentIsEquip()).Value.EquipmentID);

        (int coppers, int rivets) = GearGrowth.Price(Data.EXP_TABLE_DICT, 0, 3)!.Value;
        Give(RewardType.Item, Coppers, coppers);
        Give(RewardType.Item, Rivets, rivets - 1);
        AssertRefused(new PowerUpEquipmentReq { EquipmentID = worn.EquipmentID, EnhanceLv = 3 });
        Give(RewardType.Item, Rivets, 1);
        int before = Held(Coppers);
        Ask(new PowerUpEquipmentReq { EquipmentID = worn.EquipmentID, EnhanceLv = 3 });
        Assert.Equal((3, before - coppers, 0), (Hammered(EquipPartType.Head), Held(Coppers), Held(Rivets)));

        // One worn piece among them keeps all of them whole.
        AssertRefused(new DecomposeEquipmentReq { EquipmentIDList = [boots.EquipmentID, worn.EquipmentID] });
        AssertRefused(new DecomposeEquipmentReq { EquipmentIDList = [boots.EquipmentID, boots.EquipmentID] });
        Dictionary<int, int> back = GearGrowth.TakeApart([(boots, Data.EQUIP_TABLE_DICT[TinBoots]), (spare, Data.EQUIP_TABLE_DICT[TinHelmet])], VarnoConst.Of);
        before = Held(Coppers);
        Ask(new DecomposeEquipmentReq { EquipmentIDList = [boots.EquipmentID, spare.EquipmentID] });
        Assert.Equal((before + back[Coppers], back[TinSheets]), (Held(Coppers), Held(TinSheets)));
        Assert.Equal(worn.EquipmentID, Assert.Single(Net.dicEquip.Values).netEquipmentInfo!.EquipmentID);
    }

    [Fact]
    public void A_full_box_takes_no_more_gear_and_costs_nothing()
    {
        Begin(7);
        Give(RewardType.Item, TinSheets, 10 * VarnoConst.EQUIP_MAX_SLOT + 10);
        for (int i = 1; i < VarnoConst.EQUIP_MAX_SLOT; i++) Make(TinHelmet);
        NetEquipmentInfo last = Make(TinHelmet);
        AssertRefused(new ComposeEquipmentReq { EquipItemID = TinHelmet });
        Assert.Equal(10, Held(TinSheets));

        // What is worn isn't in the box.
        Ask(new EquipEquipmentReq { EquipmentID = last.EquipmentID });
        Make(TinHelmet);
    }

    [Fact]
    public void The_guide_asks_at_no_level_for_better_gear_than_can_be_made()
    {
        Start();
        foreach (BPGUIDE_TABLE wanted in Data.BPGUIDE_TABLE_DICT.Values)
        {
            EQUIP_TABLE[] pieces = [.. Data.EQUIP_TABLE_DICT.Values.Where(row => row.n_UNLOCK_ID != 0 && row.n_LV <= wanted.n_ID).GroupBy(row => row.n_PARTS).Select(part => part.MaxBy(Average)!)];
            Assert.InRange(wanted.n_EQUIP_MAIN, 0, pieces.Sum(Average));
            Assert.InRange(wanted.n_EQUIP_POWERUP, 0, pieces.Select(row => Data.EXP_TABLE_DICT[Math.Min(wanted.n_ID, row.n_LV + GearGrowth.Headroom)]).Sum(level => ItemStats.Power(level.n_EQUIPUP_HP, 0, level.n_EQUIPUP_DEF)));
        }

        static int Average(EQUIP_TABLE row) => ItemStats.Power((row.n_HP_MIN + row.n_HP_MAX) / 2, 0, (row.n_DEF_MIN + row.n_DEF_MAX) / 2);
    }

    [Fact]
    public void A_resting_weapon_is_in_one_place_and_in_nobodys_hand()
    {
        Begin(20);
        Give(RewardType.Weapon, RainBarrel);
        Give(RewardType.Item, Coppers, 20000);
        Give(RewardType.Item, Clay, 100);
        BACKUP_TABLE first = Tables.GetBackupTable(1, 0)!, second = Tables.GetBackupTable(2, 0)!;
        AssertRefused(new UpgradeBenchSlotReq { BenchID = first.n_ID });
        Give(RewardType.Item, Pegs, 100);
        AssertRefused(new UpgradeBenchSlotReq { BenchID = Tables.GetBackupTable(3, 0)!.n_ID });
        AssertRefused(new SetBenchWeaponReq { BenchSlot = 1, WeaponID = RainBarrel });
        Ask(new UpgradeBenchSlotReq { BenchID = first.n_ID });
        AssertRefused(new UpgradeBenchSlotReq { BenchID = first.n_ID });
        Ask(new UpgradeBenchSlotReq { BenchID = second.n_ID });
        Assert.Equal(90, Held(Pegs));

        AssertRefused(new SetBenchWeaponReq { BenchSlot = 1, WeaponID = FirstSpark });
        Ask(new SetBenchWeaponReq { BenchSlot = 1, WeaponID = RainBarrel });
        Assert.True(PlayerHelper.Instance.GetBackupWeaponSlotPower(1) > 0);
        AssertRefused(new WeaponWieldReq { WeaponID = RainBarrel, WieldPart = 2 });
        Ask(new SetBenchWeaponReq { BenchSlot = 2, WeaponID = RainBarrel });
        Assert.Equal((2, 0), (EquipHelper.Instance.GetWeaponBenchSlot(RainBarrel), PlayerHelper.Instance.GetBackupWeaponSlotPower(1)));

        // Whoever comes back finds the rack as it was.
        Net.dicBenchWeaponInfo.Clear();
        Ask(new LoginRetrieveCollector2Req());
        Assert.Equal(2, EquipHelper.Instance.GetWeaponBenchSlot(RainBarrel));
        Ask(new SetBenchWeaponReq { BenchSlot = 2 });
        Ask(new WeaponWieldReq { WeaponID = RainBarrel, WieldPart = 2 });
        Assert.Equal(RainBarrel, Me.SubWeaponID);
    }
}
