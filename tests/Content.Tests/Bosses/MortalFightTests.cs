using Varno.Battle;
using Varno.Desktop;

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

    /// <summary>The first Warden of all: somebody who knows nothing yet, and has polished nothing.</summary>
    [Fact]
    public void Osk_teaches_everybody_to_move()
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.STAGE_TABLE_DICT.Values.Where(static stage => stage.n_ID < Osk && stage.n_DIFFICULTY == 1).Sum(static stage => stage.n_FIRST_EXP));
        StageUpdate.Seed = 1;
        Meet(Data.STAGE_TABLE_DICT[Osk]);
        Keyboard.Feed("A", true);
        Until(() => Hero.Hp <= 0 || Warden.Hp <= 0, Longest);
        LetGo();
        Assert.True(Hero.Hp <= 0, $"whoever stands still and shoots has won with {Hero.Hp} of {Hero.MaxHp}");
        int tries = 0;
        do
        {
            Until(static () => Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP));
            Until(static () => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && !UIManager.Instance.IsLoading, 60);
            Meet(Data.STAGE_TABLE_DICT[Osk]);
            KeepMoving(new(++tries));
        }
        while (tries < 3 && Hero.Hp <= 0);
        Assert.True(Hero.Hp > 0, "whoever keeps moving has lost three times");
    }

    /// <summary>From one end to the other and back, over whoever comes near, with hands that don't always do as they are told.</summary>
    private void KeepMoving(ClumsyHands hands)
    {
        const float end = 2, near = 4;
        const int press = 25, hold = 22;
        (float left, float right) = Ends();
        int side = 1, tick = 0;
        Until(() =>
        {
            if (tick == GameLogicUpdateManager.GameFrame) return Hero.Hp <= 0 || Warden.Hp <= 0;
            tick = GameLogicUpdateManager.GameFrame;
            float x = Hero.Transform.Position.X, away = (Warden.Transform.Position.X - x) * side;
            if (x < left + end || x > right - end) side = x < left + end ? 1 : -1;
            (int way, bool jumps) = hands.Press(tick, side, away is > 0 and < near);
            foreach ((string key, bool isDown) in new[] { ("Right", way > 0), ("Left", way < 0), ("S", jumps), ("A", tick % press < hold) }) Keyboard.Feed(key, isDown);
            return false;
        }, 2 * Longest);
        LetGo();
    }
}
