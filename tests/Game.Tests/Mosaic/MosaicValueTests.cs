using Varno.Game.Heroes;
using Varno.Game.Mosaic;

namespace Varno.Game.Tests;

public sealed class MosaicValueTests : Workshop
{
    private static DeepRecordHelper Mosaic => DeepRecordHelper.Instance;

    [Fact]
    public void Stars_weigh_and_each_value_is_rounded_by_itself()
    {
        (VarnoConst.CHARACTER_RECORD_BATTLE_2, VarnoConst.CHARACTER_RECORD_EXPLORE_2, VarnoConst.CHARACTER_RECORD_ACTION_2) = (150, 150, 50);
        VarnoConst.WEAPON_RECORD_BATTLE_2 = 200;
        CHARACTER_TABLE row = Hero(1);
        (row.n_RECORD_BATTLE, row.n_RECORD_EXPLORE, row.n_RECORD_ACTION) = (7, 7, 7);
        CharacterInfo hero = OwnHero(1, star: 2), plain = OwnHero(1, star: 6);
        Assert.Equal([0, 10, 10, 3, 23], Worth(hero));
        Assert.Equal([0, 7, 7, 7, 21], Worth(plain));
        Assert.Equal([0, 0, 0, 0, 0], Worth(OwnHero(99)));
        Weapon(1).n_RECORD_BATTLE = 7;
        Assert.Equal(14, DeepRecordHelper.GetWeaponRecordVal(CharacterHelper.SortType.BATTLE, OwnWeapon(1, star: 2)));

        static int[] Worth(CharacterInfo info) =>
            [.. new[] { 0, 3, 4, 5, 6 }.Select(type => DeepRecordHelper.GetCharacterRecordVal((CharacterHelper.SortType)type, info))];
    }

    [Theory]
    [InlineData(50, 80, 0, 80)]
    [InlineData(50, 80, 30, 100)]
    [InlineData(500, 1, 0, 0)]
    public void The_chance_stays_between_never_and_always(int suggested, int own, int extra, int chance)
    {
        (VarnoConst.RECORD_DATUM_VALUE, VarnoConst.RECORD_PROPORTION_VALUE, VarnoConst.RECORD_CORRECTION_VALUE) = (100, 100, 100);
        Assert.Equal(chance, Mosaics.Chance(suggested, own, extra, VarnoConst.Of));
    }

    [Theory]
    [InlineData(1, 0, 3)]
    [InlineData(2, 0, 4)]
    [InlineData(5, 1, 4)]
    [InlineData(5, 2, 3)]
    [InlineData(5, 3, 3)]
    [InlineData(5, 4, 0)]
    [InlineData(3, 1, 0)]
    public void Each_tile_tests_its_value(int type, int compared, int value)
    {
        Mosaic.PlayerInfo = new() { BattlePoint = 3, ExplorePoint = 4 };
        Assert.Equal(value, DeepRecordHelper.GetTeamVal(new() { n_TYPE = type, n_VALUE_X = compared }));
    }

    [Fact]
    public void Surprises_tell_their_numbers()
    {
        VarnoTextDataManager.Instance.RECORDTIP_TABLE_DICT["TIP"] = new() { w_KEY = "TIP", w_ENG = "{0} and {1}" };
        VarnoTextDataManager.Instance.RECORDTIP_TABLE_DICT["ONE"] = new() { w_KEY = "ONE", w_ENG = "just {0}" };
        foreach ((int type, string tip) in new[] { (1, "ONE"), (3, "ONE"), (4, "TIP"), (5, "TIP"), (10, "TIP"), (11, "TIP") })
            Data.RANDOMLATTICE_TABLE_DICT[type] = new() { n_ID = type, n_TYPE = type, n_VALUE_X = 3, n_VALUE_Y = -2, s_RANDOM_TIP = tip };
        LocalizationScriptableObject.Instance.m_Language = Language.English;
        string[] told = ["just 3", "just {0}", "+3 and -2", "3 and -2", "+3 and -2", "", ""];
        Assert.Equal(told, new[] { 1, 3, 4, 5, 10, 11, 12 }.Select(DeepRecordHelper.GetRandomLatticeMsg));
    }

    [Fact]
    public void Whoever_comes_back_has_not_gone_the_loop()
    {
        foreach ((int x, int y) in new[] { (0, 0), (1, 0), (2, 0), (1, 0) }) Mosaic.AddMovementInfo(x, y);
        Assert.Equal([(0, 0), (1, 0)], Mosaic.ListMovePoint.Select(p => (p.X, p.Y)));
    }
}
