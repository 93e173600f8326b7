using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Wardens against heroes who can fall, as strong as players are when they first meet them, with the weapon that they began with.</summary>
[Trait("takes", "long")]
public sealed class MortalFightTests : ServedGame
{
    private const int Osk = 161, HardOsk = 162, Rask = 241, Ula = 261, Kluk = 341, Bram = 361, Nirl = 431, Dorn = 461, Hupp = 531, Ysa = 561, Pell = 631, Hask = 661, StandsStill = 0, Longest = 90, LongestWay = 400;

    [Theory]
    [InlineData(Osk, 8, 45)]
    [InlineData(Osk, 8, StandsStill)]
    [InlineData(HardOsk, 15, 45)]
    [InlineData(HardOsk, 15, StandsStill)]
    [InlineData(Rask, 13, 25)]
    [InlineData(Rask, 13, StandsStill)]
    [InlineData(Ula, 16, 40)]
    [InlineData(Ula, 16, StandsStill)]
    [InlineData(Kluk, 20, 25)]
    [InlineData(Kluk, 20, StandsStill)]
    [InlineData(Bram, 22, 30)]
    [InlineData(Bram, 22, StandsStill)]
    [InlineData(Nirl, 25, 25)]
    [InlineData(Nirl, 25, StandsStill)]
    [InlineData(Dorn, 28, 30)]
    [InlineData(Dorn, 28, StandsStill)]
    [InlineData(Hupp, 31, 25)]
    [InlineData(Hupp, 31, StandsStill)]
    [InlineData(Ysa, 34, 30)]
    [InlineData(Ysa, 34, StandsStill)]
    [InlineData(Pell, 37, 25)]
    [InlineData(Pell, 37, StandsStill)]
    [InlineData(Hask, 40, 30)]
    [InlineData(Hask, 40, StandsStill)]
    public void A_Warden_falls_to_whoever_fights_and_beats_whoever_stands(int stage, int level, int shortest)
    {
        bool fights = shortest != StandsStill;
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);
        StageUpdate.Seed = 1;
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[stage], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        var guide = new Tourist(Assets);
        EnemyControllerBase? warden = null;
        Until(() => guide.Go(float.MaxValue) || (warden = Fight.Now.Foes.Find(e => e.mEnemy is { IsBoss: true })?.mEnemy) is { AllowAutoAim: true }, LongestWay);
        foreach (string key in new[] { "Right", "Left", "Down", "A", "S" }) Keyboard.Feed(key, false);
        hero.Hp = hero.MaxHp;
        double begins = GameTime.Now;
        var tourist = new Tourist(Assets) { IsMortal = true };
        while (hero.Hp > 0 && warden!.Hp > 0 && GameTime.Now - begins < Longest)
        {
            if (fights) tourist.Go(float.MaxValue);
            Frames();
        }
        double time = GameTime.Now - begins;
        Assert.True(fights ? hero.Hp > 0 && time > shortest && time < Longest : hero.Hp <= 0, $"after {time:0} s the hero has {hero.Hp} of {hero.MaxHp}, the Warden {warden!.Hp} of {warden.MaxHp}");
    }

    private static string Assets => Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";
}
