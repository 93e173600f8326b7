/*
 * Checks how table rows become item stats and how stats are combined. ItemStats multiplies or adds
 * the figures of a level row, a star row and the item itself, cuts the results to whole numbers
 * and, for some kinds of item, derives a battle power. The power uses weights held in the static
 * VarnoConst, which the constructor sets. The other tests cover expert upgrades and the rules for
 * adding and copying stats.
 */
namespace Varno.Shared.Tests;

public class ItemStatTests
{
    /// <summary>
    /// No two columns hold the same figure, so reading the wrong one changes the result.
    /// </summary>
    private static readonly EXP_TABLE Level = new()
    {
        n_WEAPON_HP = 111, n_WEAPON_ATK = 57, n_WEAPON_ZOR = 3, n_WEAPON_HIT = 4, n_DISC_HP = 90, n_DISC_ATK = 33, n_DISC_DEF = 21,
        n_CARD_HP = 70, n_CARD_ATK = 40, n_CARD_DEF = 10, n_EQUIPUP_HP = 12, n_EQUIPUP_DEF = 5,
    };
    /// <summary>
    /// These are added to 1: f_HP 0.5 makes a factor of 1.5.
    /// </summary>
    private static readonly STAR_TABLE Star = new() { f_HP = 0.5f, f_ATK = 0.25f, f_DEF = 0.1f };

    /// <summary>
    /// xUnit builds a new instance for each test, so the weights are set afresh each time. They are
    /// static, and a test running at the same time that changes them would disturb the sums here.
    /// </summary>
    public ItemStatTests()
    {
        VarnoConst.Clear();
        (VarnoConst.BP_HP, VarnoConst.BP_ATK, VarnoConst.BP_DEF) = (1, 10, 5);
    }

    private static (int, int, int, int) Of(WeaponStatus s) => (s.nHP, s.nATK, s.nDEF, s.nBattlePower);

    [Fact]
    public void Stars_and_the_items_own_factor_raise_the_level()
    {
        // HP 1.5 * 111 * 1.2 = 199.8, attack 1.25 * 57 * 1.2 = 85.5
        WeaponStatus weapon = ItemStats.Weapon(new() { f_PARAM = 1.2f, n_TYPE = 4 }, Level, Star);
        // The power comes from the cut values, 199 * 1 + 85 * 10 = 1049; the uncut ones would give
        // 1054.
        Assert.Equal((199, 85, 0, 199 + 850), Of(weapon));
        Assert.Equal((3, 4, 4), (weapon.nZOR, weapon.nHIT, weapon.nWeaponType));
        // No star row means a factor of 1: 111 * 1.2 = 133.2 and 57 * 1.2 = 68.4.
        Assert.Equal((133, 68, 0, 133 + 680), Of(ItemStats.Weapon(new() { f_PARAM = 1.2f }, Level, null)));

        // HP 135, attack 41.25, defence 23.1; then 30 percent of each
        Assert.Equal((135, 41, 23, 135 + 410 + 115), Of(ItemStats.Chip(new() { f_PARAM = 1 }, Level, Star, null)));
        // 30 percent gives 40.5, about 12.4 and 6.9, each cut down, and the power follows from the
        // cut shares.
        Assert.Equal((40, 12, 6, 40 + 120 + 30), Of(ItemStats.Chip(new() { f_PARAM = 1 }, Level, Star, 30)));

        // f = 0.1 * 2 + 1; HP 0.5 * 70 * 1.2 = 42, attack 0.3 * 40 * 1.2 = 14.4, defence 12
        Assert.Equal((42, 14, 12, 0), Of(ItemStats.Card(new() { f_PARAM_HP = 0.5f, f_PARAM_ATK = 0.3f, f_PARAM_DEF = 1, f_RANKUP = 0.1f }, Level, 2)));

        // Equipment adds where the others multiply: 100 + 12 and 20 + 5.
        Assert.Equal((112, 0, 25, 112 + 125), Of(ItemStats.Equipment(new() { HpParam = 100, DefParam = 20 }, Level)));
        // Star factors apply here too, 20 * 1.25 = 25 and 30 * 1.1 = 33, but no power is set.
        Assert.Equal((150, 25, 33, 0), Of(ItemStats.FinalStrike(new() { n_HP = 100, n_ATK = 20, n_DEF = 30 }, Star)));
    }

    [Fact]
    public void Experts_raise_their_own_value_and_the_power()
    {
        var row = new UPGRADE_TABLE { n_ATK = 1, n_HP = 2, n_ZOR = 3, n_HIT = 4, n_LUK = 5 };
        WeaponStatus status = new();
        // All seven types go into one status, yet each value must end at exactly its row's figure,
        // so none may be added twice.
        for (int type = 0; type <= 6; type++) ItemStats.AddExpert(status, (WeaponExpertType)type, row);
        Assert.Equal((1, 2, 3, 4, 5, 10), (status.nATK, status.nHP, status.nZOR, status.nHIT, status.nLuck, status.nBattlePower));
    }

    [Fact]
    public void Stats_add_up()
    {
        // The level is not summed: the left operand's 30 stays, while the other values add up.
        PlayerStatus player = new PlayerStatus { nLV = 30, nDOD = 5, nHP = 100, nLuck = 2 } + new PlayerStatus { nLV = 40, nDOD = 7, nHP = 1, nLuck = 3 };
        Assert.Equal((30, 12, 101, 5), (player.nLV, player.nDOD, player.nHP, player.nLuck));
        var chips = new WeaponStatus { nDEF = 50, nReduceBlockPercent = 9, nWeaponCheck = 1, nWeaponType = 2, nBattlePower = 3 };
        PlayerStatus armed = player + chips;
        Assert.Equal((30, 12, 50, 9), (armed.nLV, armed.nDOD, armed.nDEF, armed.nReduceBlockPercent));
        // Two equal weapon types stay 2 instead of becoming 4, while the power is summed.
        WeaponStatus both = chips + new WeaponStatus { nWeaponCheck = 2, nWeaponType = 2, nBattlePower = 4 };
        Assert.Equal((3, 2, 7), (both.nWeaponCheck, both.nWeaponType, both.nBattlePower));

        var slot = new WeaponStatus { nDEF = 1 };
        // The slot keeps its own defence of 1, takes percentage and power from the chips, and gets
        // check and type from the arguments, not from the chips' 1 and 2.
        slot.CopyWeaponStatus(chips, 8, 16);
        Assert.Equal((1, 9, 3, 8, 16), (slot.nDEF, slot.nReduceBlockPercent, slot.nBattlePower, slot.nWeaponCheck, slot.nWeaponType));
    }
}
