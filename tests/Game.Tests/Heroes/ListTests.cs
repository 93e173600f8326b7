/*
 * Checks which weapons, chips and heroes the lists show and in what order. A test fills the
 * tables, gives the player some pieces and some shards, sets filter, key and direction, sorts, and
 * compares the ids. Weapon and chip lists come in two parts, written as one string with a bar
 * between; heroes come in a single list. Pins, ids that must stand first, are put in a list before
 * sorting.
 */
using Varno.Game.Heroes;
using Varno.Game.Weapons;

namespace Varno.Game.Tests;

public class ListTests : Workshop
{
    /// <summary>
    /// Fetched at each use, so that after a reset of the singletons the tests reach the current
    /// helper and not an old one.
    /// </summary>
    private static EquipHelper Equip => EquipHelper.Instance;
    private static CharacterHelper Heroes => CharacterHelper.Instance;

    private static string Order(IEnumerable<int> has, IEnumerable<int> collected) => $"{string.Join(' ', has)} | {string.Join(' ', collected)}";

    // Owned 10, 20 and 30; shards for 40 (enough), 50 (some) and 60 (none); 70 is of another kind and 80 doesn't exist yet.
    [Theory]
    [InlineData(4, 1, true, "40 30 10 20 | 50 60")]
    [InlineData(4, 1, false, "20 10 30 | 40 60 50")]
    [InlineData(2, 1, true, "40 30 10 20 | 50")]
    [InlineData(1, 1, true, "30 10 20 | ")]
    [InlineData(1, 2, true, "20 10 30 | ")]
    [InlineData(1, 4 + 16, true, "10 20 30 | ")]
    [InlineData(1, 8, true, "30 10 20 | ")]
    [InlineData(1, 16, false, "30 10 20 | ")]
    public void Weapons_are_filtered_and_sorted(int show, int key, bool descend, string expected)
    {
        foreach ((int id, int rarity) in new[] { (20, 4), (10, 4), (30, 5), (40, 1), (50, 2), (60, 2) }) Weapon(id, rarity, unlockItem: id);
        Weapon(70, type: 2);
        Weapon(80).n_ENABLE_FLAG = 0;
        Hold((40, 10), (50, 1));
        // Each owned weapon gets traits of its own: experience for 10, stars and the favourite
        // mark for 20, and 2 + 1 expert levels for 30, so a key has something to tell them apart.
        OwnWeapon(10, exp: 500).netInfo!.Favorite = 0;
        OwnWeapon(20, star: 3).netInfo!.Favorite = 1;
        OwnWeapon(30).netExpertInfos = [new() { ExpertLevel = 2 }, new() { ExpertLevel = 1 }];
        (Equip.nWeaponSortType, Equip.nWeaponGetKey, Equip.nWeaponSortKey, Equip.WeaponSortDescend) = (1, show, key, descend);
        Equip.SortWeaponList();
        // In the first case rarity 5 puts 30 before 10 and 20, which have 4. Weapon 40 leads in
        // spite of its rarity of 1 because it can be unlocked, and it keeps that place when the
        // direction turns.
        Assert.Equal(expected, Order(Equip.GetUnlockedWeaponList(), Equip.GetFragmentWeaponList()));
    }

    [Fact]
    public void A_display_shows_both_parts_and_pins_go_first()
    {
        foreach (int id in new[] { 10, 20, 30, 40, 50 }) Weapon(id, unlockItem: id);
        Hold((40, 10), (50, 1));
        foreach (int id in new[] { 10, 20, 30 }) OwnWeapon(id);
        (Player.MainWeaponID, Player.SubWeaponID) = (30, 20);
        Equip.listWeaponCompelled.AddRange([50, 10]);
        Equip.SortWeaponList();
        // Pins keep the order they were added in, and 50 even leaves the second part for it. Then
        // come 40, which can be unlocked, and the main and the second weapon.
        Assert.Equal("50 10 40 30 20 | ", Order(Equip.GetUnlockedWeaponList(), Equip.GetFragmentWeaponList()));
        Assert.Empty(Equip.listWeaponCompelled);

        Equip.WeaponSortDescend = false;
        Equip.SortWeaponListForGoCheck();
        // Only owned weapons are listed, with the two in use first even in ascending order, while
        // the stored filter reads 4.
        Assert.Equal(("30 20 10 | ", 4), (Order(Equip.GetUnlockedWeaponList(), Equip.GetFragmentWeaponList()), Equip.nWeaponGetKey));
    }

    [Fact]
    public void Chips_are_sorted_by_how_far_they_are_analysed()
    {
        foreach (int id in new[] { 1, 2, 3, 4 }) Chip(id, unlockItem: id);
        OwnChip(1, analyse: 1);
        OwnChip(2, analyse: 3);
        OwnChip(3, analyse: 1);
        Equip.nChipSortKey = 8;
        Equip.SortChipList();
        // Chip 2 is analysed furthest; 1 and 3 are equal and follow by id.
        Assert.Equal("2 1 3 | 4", Order(Equip.GetUnlockedChipList(), Equip.GetFragmentChipList()));
    }

    // Owned 1 to 3 of rarity 3, 5 and 3; shards for 4 (enough), 5 (some) and 6 (none); 7 doesn't exist yet.
    [Theory]
    [InlineData(0, 2, true, "4 2 1 3 5 6")]
    [InlineData(0, 2, false, "4 6 5 3 1 2")]
    [InlineData(0, 1, true, "4 2 1 3 5")]
    [InlineData(0, 0, true, "2 1 3")]
    [InlineData(1, 0, true, "3 1 2")]
    [InlineData(2, 0, false, "3 2 1")]
    [InlineData(3, 2, false, "4 3 2 1 6 5")]
    public void Heroes_are_sorted(int type, int status, bool descend, string expected)
    {
        for (int id = 1; id <= 7; id++) Hero(id, id == 2 ? 5 : 3, unlockItem: 100 + id);
        Data.CHARACTER_TABLE_DICT[7].n_ENABLE_FLAG = 0;
        // Hero 7 has plenty of shards, so only its switched-off row can keep it out.
        Hold((104, 10), (105, 1), (107, 99));
        OwnHero(1, favorite: 1);
        OwnHero(2);
        OwnHero(3, star: 2);
        List<CharacterInfo> sorted = Heroes.SortCharacterList((CharacterHelper.SortType)type, (CharacterHelper.SortStatus)status, descend, true);
        // Status 0 shows owned heroes, 1 adds those with shards, and 2 adds the rest. Hero 4 can
        // be unlocked and leads in both directions.
        Assert.Equal(expected, string.Join(' ', sorted.Select(c => c.netInfo!.CharacterID)));
        // A sort for the Mosaic is not remembered.
        Assert.Equal(type > 2 ? (0, 2, true) : (type, status, descend),
            (Heroes.GetCharacterUISortType(), Heroes.GetCharacterUISortStatus(), Heroes.GetCharacterUISortDescend()));

        EquipHelper.Instance.listCharacterCompelled.AddRange([3, 77, 1]);
        // No hero has the id 77, so that pin is passed over; the other two lead in their own
        // order.
        Assert.Equal([3, 1, 2], Heroes.SortCharacterListNoFragmentNoSave().Select(c => c.netInfo!.CharacterID));
        Net.dicCharacter.Clear();
        // The list comes from the last sort and isn't rebuilt, so it still has three heroes.
        Assert.Equal(3, Heroes.GetSortedCharacterList().Count);
    }

    [Fact]
    public void The_next_player_sees_no_heroes_of_the_last()
    {
        Hero(1);
        Hero(2);
        OwnHero(1);
        Heroes.SortCharacterList();
        EquipHelper.Instance.listCharacterCompelled.Add(2);
        SingletonManager.Reset();
        // A surviving pin would put 2 first, and a surviving hero 1 would differ in state from 2.
        Assert.Equal([(1, 2), (2, 2)], Heroes.GetSortedCharacterList().Select(c => (c.netInfo!.CharacterID, (int)c.netInfo.State)));
    }
}
