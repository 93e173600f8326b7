using Varno.Game.Heroes;
using Varno.Game.Weapons;

namespace Varno.Game.Tests;

public class UpgradeTests : Workshop
{
    private static EquipHelper Equip => EquipHelper.Instance;
    private static CharacterHelper Heroes => CharacterHelper.Instance;
    private static StarHelper Shards => StarHelper.Instance;

    private sealed class Screen : Component;

    [Fact]
    public void Weapons_and_chips_go_up_when_everything_is_held()
    {
        Weapon(20);
        Chip(5).n_ANALYSE_1 = 1;
        NetWeaponInfo weapon = OwnWeapon(20).netInfo!;
        NetChipInfo chip = OwnChip(5).netChipInfo!;
        Stars(StarTableType.Weapon, 20, (0, 9, 10), (5, 9, 0));
        Stars(StarTableType.BossWafer, 5, (0, 8, 10));
        Hold((9, 9), (8, 9));
        Assert.False(Equip.IsAnyWeaponWorthALook() || Equip.IsAnyChipCanUp());
        Hold((9, 10));
        Assert.True(Equip.IsCanWeaponUpgradeStart(weapon) && Equip.IsAnyWeaponWorthALook());
        Assert.True(Equip.IsCanChipAnalyse(chip) && !Equip.IsCanChipUpgradeStart(chip));
        (weapon.Star, chip.Analyse) = (5, 5);
        Assert.False(Equip.IsAnyWeaponWorthALook() || Equip.IsAnyChipCanUp());
        Assert.False(Equip.IsCanWeaponUpgradeStart(new() { WeaponID = 21 }));

        // Polish is worth a mark for what the player carries.
        Data.ITEM_TABLE_DICT[7] = new() { n_ID = 7, n_TYPE = 2, n_TYPE_X = 1, f_VALUE_X = 50 };
        Hold((7, 2));
        Assert.Equal((true, false), (Equip.CanPolish(20), Equip.IsAnyWeaponWorthALook()));
        Player.SubWeaponID = 20;
        Assert.True(Equip.IsAnyWeaponWorthALook());
        Hold((7, 1));
        Assert.False(Equip.IsAnyWeaponWorthALook());
    }

    [Fact]
    public void A_shard_tells_what_it_is_for_and_how_many_are_needed()
    {
        Weapon(20, unlockItem: 300);
        Assert.True(Shards.GetUnlockDataByItem(new() { n_ID = 300, n_TYPE = 4, n_TYPE_X = 2 }, out StarHelper.UnlockData data));
        Assert.Equal((StarTableType.Weapon, 20), (data.StarType, data.Id));
        foreach ((int type, int kind) in new[] { (3, 2), (4, 1), (4, 3) })
            Assert.False(Shards.GetUnlockDataByItem(new() { n_ID = 300, n_TYPE = type, n_TYPE_X = kind }, out _));

        OwnWeapon(20, star: 2);
        Stars(StarTableType.Weapon, 20, (2, 300, 10), (3, 300, 20), (4, 300, 40), (5, 0, 0));
        Assert.Equal((true, 10), (Shards.GetUpgradeCostMaterialAmount(20, StarTableType.Weapon, StarHelper.CostSearchType.NextLevel, out int next), next));
        Assert.Equal((true, 70), (Shards.GetUpgradeCostMaterialAmount(20, StarTableType.Weapon, StarHelper.CostSearchType.MaxLevel, out int all), all));
        Net.dicWeapon[20].netInfo!.Star = 5;
        Assert.Equal((false, 0), (Shards.GetUpgradeCostMaterialAmount(20, StarTableType.Weapon, StarHelper.CostSearchType.MaxLevel, out all), all));
        Assert.False(Shards.GetUpgradeCostMaterialAmount(21, StarTableType.Weapon, StarHelper.CostSearchType.NextLevel, out _));
    }

    [Fact]
    public void A_hero_is_marked_for_each_thing_that_can_be_had()
    {
        CHARACTER_TABLE row = Hero(1);
        CharacterInfo hero = OwnHero(1, star: 1);
        Assert.Equal(CharacterHelper.UpgradesFlag.NONE, Heroes.UpdateCharacterUpgradesFlag(1) | Heroes.UpdateCharacterUpgradesFlag(2));
        Stars(StarTableType.Character, 1, (1, 9, 10), (2, 9, 1));
        Data.SKIN_TABLE_DICT[50] = new() { n_ID = 50, n_MAINID = 1, n_UNLOCK_ID = 2, n_UNLOCK_COUNT = 5 };
        (row.n_PASSIVE_UNLOCK6, row.n_PASSIVE_MATERIAL6) = (1, 1);
        Data.DNA_TABLE_DICT[60] = new() { n_CHARACTER = 1, n_SLOT = 1, n_STAR = 1, n_COST_ID = 2 };
        Assert.Equal(CharacterHelper.UpgradesFlag.NONE, Heroes.UpdateCharacterUpgradesFlag(1));

        // Ten of the item pay for star and skill, one for the recipe's line; paid crystals buy the skin.
        Hold((9, 10), (3, 5));
        Assert.Equal((CharacterHelper.UpgradesFlag)(2 + 4 + 8 + 16), Heroes.UpdateCharacterUpgradesFlag(1));
        // Skills, stars and recipes wait for the player's level.
        (VarnoConst.OPENRANK_SKILL_LVUP, VarnoConst.OPENRANK_STARUP, VarnoConst.DNA_LV_LIMIT) = (7, 7, 7);
        Assert.Equal(CharacterHelper.UpgradesFlag.SKIN, Heroes.UpdateCharacterUpgradesFlag(1));
        // A look that the player has seen needs no mark, however long he keeps his crystals.
        Save.LooksSeen = [50];
        Assert.Equal(CharacterHelper.UpgradesFlag.NONE, Heroes.UpdateCharacterUpgradesFlag(1));
        Save.LooksSeen = [];
        (VarnoConst.OPENRANK_SKILL_LVUP, VarnoConst.OPENRANK_STARUP, VarnoConst.DNA_LV_LIMIT) = (6, 6, 6);
        hero.netSkinList.Add(50);
        hero.netSkillDic[CharacterSkillSlot.PassiveSkill6] = new();
        hero.netDNAInfoDic[1] = new();
        Assert.Equal(CharacterHelper.UpgradesFlag.STAR, Heroes.UpdateCharacterUpgradesFlag(1));
    }

    [Fact]
    public void Marks_are_made_one_hero_a_frame_and_survive_a_closed_screen()
    {
        for (int id = 1; id <= 3; id++)
        {
            Hero(id);
            OwnHero(id);
        }
        Stars(StarTableType.Character, 2, (0, 9, 1));
        Hold((9, 1));
        var calls = new List<string>();
        Screen closed = new SceneObject("closed").Add<Screen>(), open = new SceneObject("open").Add<Screen>();
        closed.StartRoutine(Heroes.CheckCharacterUpgrades(() => calls.Add("any")));
        open.StartRoutine(Heroes.CheckCharacterUpgrades(() => calls.Add("second")));
        Assert.True(Heroes.IsUpgradeChecking() && !Heroes.IsUpgradeAvailable());
        EngineHost.RunFrame(0.02f);
        Assert.False(Heroes.IsCharacterUpgradeAvailable(2));                 // asked again, it begins anew
        EngineHost.RunFrame(0.02f);
        Assert.True(Heroes.IsUpgradeChecking() && Heroes.IsCharacterUpgradeAvailable(2));
        EngineObject.Remove(closed.SceneObject);
        EngineHost.RunFrame(0.02f);
        Assert.False(Heroes.IsUpgradeChecking());

        open.StartRoutine(Heroes.CheckCharacterUpgradesCBByID(3, () => calls.Add("3")));
        Assert.True(Heroes.IsCharacterUpgradeAvailable(2));                  // until it is his turn again
        for (int i = 0; i < 4; i++) EngineHost.RunFrame(0.02f);
        Assert.Equal(["any", "3"], calls);
        Assert.False(Heroes.IsUpgradeChecking());
    }

    [Fact]
    public void Gear_is_listed_and_fills_its_box()
    {
        VarnoConst.EQUIP_MAX_SLOT = 4;
        Data.EQUIP_TABLE_DICT[3] = new() { n_PARTS = 4, n_DEF_MAX = 10, n_HP_MAX = 10, n_LUK_MAX = 10 };
        foreach ((int id, int item, int worn) in new[] { (1, 7, 0), (2, 3, 0), (3, 7, 0), (4, 3, 1) })
            Net.dicEquip[id] = new()
            {
                netEquipmentInfo = new() { EquipmentID = id, EquipItemID = item, Equip = (sbyte)worn, DefParam = 9, HpParam = 5, LukParam = 1 },
            };
        Assert.Equal([2, 1, 3], Equip.GetListNetEquipmentExceptEquipped().Select(piece => piece.EquipmentID));
        Assert.Equal(4, Equip.GetDicEquipmentIsEquip()[EquipPartType.Head].EquipmentID);
        Assert.Equal([3, 1, 0, 1], Equip.GetEquipRank(Net.dicEquip[4].netEquipmentInfo!));
        Assert.Equal([0, 0, 0, 0], Equip.GetEquipRank(Net.dicEquip[1].netEquipmentInfo!));
        Assert.False(Equip.ShowEquipmentLimitReachedDialog());
        Net.dicEquip[4].netEquipmentInfo!.Equip = 0;
        Assert.True(Equip.IsEquipmentLimitReached());
    }

    [Fact]
    public void A_card_is_carried_by_the_first_hero_that_has_it()
    {
        foreach (int hero in new[] { 2, 1 })
        {
            OwnHero(hero);
            Net.dicCharacterCardSlotInfo[hero] = new() { [1] = new() { CardSeqID = 400 }, [2] = new(), [3] = new() { CardSeqID = 400 + hero } };
        }
        Equip.ResetCardEquipCharInfo();
        Assert.Equal([2, 1, 2, 0, 0], new[] { 400, 401, 402, 403, 0 }.Select(Equip.GetCardEquipCharacterID));
    }
}
