namespace Varno.Game.Tests;

public class StarterStatTests
{
    // Worked out by hand from the game's own tables; whoever changes their balance changes these numbers too.
    [Fact]
    public void A_player_of_level_10_with_an_arc_lens()
    {
        string? assets = Environment.GetEnvironmentVariable("VARNO_ASSETS");
        Assert.SkipWhen(assets is null, "./test builds the assets and names their folder");
        Statics.Reset();
        var reader = new TemDataReader();
        reader.ReadStream(File.ReadAllBytes(Path.Combine(assets!, "content", "Designs", "VarnoData.bin")));
        VarnoDataManager.Reader = VarnoConst.Reader = reader;
        VarnoConst.ConstInit();

        PlayerNetManager net = PlayerNetManager.Instance;
        net.playerInfo.netPlayerInfo = new() { Exp = 3200, MainWeaponID = 2 };
        net.dicWeapon[2] = new()
        {
            netInfo = new() { WeaponID = 2, Exp = 4000, Star = 3 },
            netExpertInfos = [new() { WeaponID = 2, ExpertType = (byte)WeaponExpertType.Attack, ExpertLevel = 2 }],
        };

        // 1.3 * 950 * 1.1 = 1358.5 and 1.3 * 190 * 1.1 = 271.7; the expert gives 8 attack and 40 power.
        WeaponStatus weapon = StatusHelper.Instance.GetWeaponStatus(2);
        Assert.Equal((1358, 271 + 8, 145, 68), (weapon.nHP, weapon.nATK, weapon.nZOR, weapon.nHIT));
        Assert.Equal(1358 + 5 * 271 + 40, weapon.nBattlePower);

        PlayerStatus player = StatusHelper.Instance.GetPlayerFinalStatus();
        Assert.Equal((10, 1900 + 1358, 190 + 279, 38, 18), (player.nLV, player.nHP, player.nATK, player.nDEF, player.nDOD));
        Assert.Equal(3258 + 5 * 469 + 10 * 38, PlayerHelper.Instance.GetBattlePower());
    }
}
