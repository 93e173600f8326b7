namespace Varno.Content.Tests;

/// <summary>Wardens against heroes who can fall, as strong as players are when they first meet them, with the weapon that they began with.</summary>
[Trait("takes", "long")]
public sealed class MortalFightTests : WardenStageFixture
{
    private const int Osk = 161, HardOsk = 162, Rask = 241, Ula = 261, Kluk = 341, Bram = 361, Nirl = 431, Dorn = 461, Hupp = 531, Ysa = 561, Pell = 631, Hask = 661, StandsStill = 0, Longest = 90;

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
        Begin(level);
        Meet(Data.STAGE_TABLE_DICT[stage]);
        double time = Battle(fights, Longest);
        Assert.True(fights ? Hero.Hp > 0 && time > shortest && time < Longest : Hero.Hp <= 0, $"after {time:0} s the hero has {Hero.Hp} of {Hero.MaxHp}, the Warden {Warden.Hp} of {Warden.MaxHp}");
    }
}
