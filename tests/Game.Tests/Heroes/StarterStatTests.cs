using Varno.Game.Heroes;

namespace Varno.Game.Tests;

/// <summary>Worked out by hand from the game's own tables; whoever changes their balance changes these numbers too.</summary>
public class StarterStatTests : StarterContent
{
    private const int FirstSpark = 1, ArcLens = 2;

    private static StatusHelper Stats => StatusHelper.Instance;

    [Fact]
    public void A_player_of_level_10_with_an_arc_lens()
    {
        Net.playerInfo.netPlayerInfo = new() { Exp = 3200, MainWeaponID = ArcLens };
        Net.dicWeapon[ArcLens] = new()
        {
            netInfo = new() { WeaponID = ArcLens, Exp = 4000, Star = 3 },
            netExpertInfos = [new() { WeaponID = ArcLens, ExpertType = (byte)WeaponExpertType.Attack, ExpertLevel = 2 }],
        };

        // 1.3 * 950 * 1.1 = 1358.5 and 1.3 * 190 * 1.1 = 271.7; the expert gives 8 attack and 40 power.
        WeaponStatus weapon = Stats.GetWeaponStatus(ArcLens);
        Assert.Equal((1358, 271 + 8, 145, 68), (weapon.nHP, weapon.nATK, weapon.nZOR, weapon.nHIT));
        Assert.Equal(1358 + 5 * 271 + 40, weapon.nBattlePower);

        PlayerStatus player = Stats.GetPlayerFinalStatus();
        Assert.Equal((10, 1900 + 1358, 190 + 279, 38, 18), (player.nLV, player.nHP, player.nATK, player.nDEF, player.nDOD));
        Assert.Equal(3258 + 5 * 469 + 10 * 38, PlayerHelper.Instance.GetBattlePower());
    }

    // Peers compare these numbers, so the rounding counts. 1.3 * 190 is 247, but in single precision falls short of it;
    // 1.3 * 600 * 1.1 is 858, and falls short of it when the factors are multiplied in another order.
    [Theory]
    [InlineData(FirstSpark, 4000, 1235, 246)]
    [InlineData(ArcLens, 300, 858, 171)]
    public void A_weapon_with_three_stars_to_the_last_bit(int id, int exp, int hp, int atk)
    {
        WeaponStatus weapon = Stats.GetWeaponStatusX(new() { netInfo = new() { WeaponID = id, Exp = exp, Star = 3 } }, NetplayerExp: 3200);
        Assert.Equal((hp, atk, hp + 5 * atk), (weapon.nHP, weapon.nATK, weapon.nBattlePower));
    }

    [Fact]
    public void Gear_and_the_shelf()
    {
        // Ten levels bring 2 defence, and as HP the rest of 40 battle power each.
        WeaponStatus gear = Stats.GetEquipStatusX(
            new() { netEquipmentInfo = new() { EquipmentID = 1, HpParam = 130, DefParam = 7, LukParam = 3 } }, new() { netPlayerEquipInfo = new() { EnhanceLv = 10 } });
        Assert.Equal((130 + 380, 7 + 2, 3, 510 + 90), (gear.nHP, gear.nDEF, gear.nLuck, gear.nBattlePower));

        // Galleries of level 5, 5 and 11 are 4, 4 and 10 steps up.
        PlayerStatus shelf = Stats.GetIllustrationStatus(5, 5, 11);
        Assert.Equal((18 * 20, 18 * 2, 2 + 2 + 5), (shelf.nHP, shelf.nATK, shelf.nDEF));
    }
}
