using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Wardens against heroes who can fall, and who use nothing but their keys to move and the one to shoot.</summary>
[Trait("takes", "70 s")]
public sealed class MortalFightTests : WardenStageFixture
{
    private const int Osk = 161, HardOsk = 162, Rask = 241, Ula = 261, Kluk = 341, Bram = 361, Nirl = 431, Dorn = 461, Hupp = 531, Ysa = 561, Pell = 631, Hask = 661;
    private const int Shortest = 35, Longest = 90, Tries = 3, Evening = 10;

    /// <summary>Both are as strong as the stage asks for.</summary>
    [Theory]
    [InlineData(Osk, 8)]
    [InlineData(HardOsk, 15)]
    [InlineData(Rask, 13)]
    [InlineData(Ula, 16)]
    [InlineData(Kluk, 20)]
    [InlineData(Bram, 22)]
    [InlineData(Nirl, 25)]
    [InlineData(Dorn, 28)]
    [InlineData(Hupp, 31)]
    [InlineData(Ysa, 34)]
    [InlineData(Pell, 37)]
    [InlineData(Hask, 40)]
    public void A_Warden_beats_whoever_stands_and_falls_to_whoever_gets_out_of_the_way(int stage, int level)
    {
        Begin(level);
        Raise(Data.STAGE_TABLE_DICT[stage].n_CP);
        Meet(Data.STAGE_TABLE_DICT[stage]);
        double time = Fights(Fighter.Way.Stands);
        Assert.True(Hero.Hp <= 0, $"stands: {How(time)}");
        int tries = 0;
        do
        {
            Again(stage);
            time = Fights(Fighter.Way.Learns);
        }
        while (++tries < Tries && Hero.Hp <= 0);
        Assert.True(Hero.Hp > 0 && time is > Shortest and < Longest, $"gets out of the way: {How(time)}");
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
        double time = Fights(Fighter.Way.Stands);
        Assert.True(Hero.Hp <= 0, $"stands: {How(time)}");
        int tries = 0;
        do
        {
            Give(RewardType.Item, VarnoConst.ITEMID_AP, Data.STAGE_TABLE_DICT[Osk].n_AP);
            Again(Osk);
            time = Fights(Fighter.Way.Runs, ++tries);
        }
        // He only runs, and doesn't learn: every second time is enough.
        while (tries < Evening && Hero.Hp <= 0);
        Assert.True(Hero.Hp > 0, $"keeps moving: {How(time)}");
    }

    /// <summary>Who gets up has all his health again: that alone wins no star. Where two secrets are asked for, no star is left for it.</summary>
    [Fact]
    public void Whoever_was_mended_on_the_way_to_a_Warden_lacks_a_star()
    {
        STAGE_TABLE[] stages = [.. All(everywhere: true).Select(static one => one.Item2).Where(static stage => (StageType)stage.n_TYPE is StageType.Scenario or StageType.BossChallenge or StageType.Event or StageType.TeamUp)];
        Assert.NotEmpty(stages);
        Assert.All(stages, static stage => Assert.True((StarGoal[])[(StarGoal)stage.n_CLEAR1, (StarGoal)stage.n_CLEAR2, (StarGoal)stage.n_CLEAR3] is var stars
            && (stars.Contains(StarGoal.SeldomMended) || stars is [StarGoal.GetsThere, StarGoal.FirstSecret, StarGoal.SecondSecret]), stage.s_STAGE));
    }

    private string How(double time) => $"after {time:0} s the hero has {Hero.Hp} of {Hero.MaxHp}, the Warden {Warden.Hp} of {Warden.MaxHp}";

    private void Again(int stage)
    {
        Until(() => Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP));
        Until(static () => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && !UIManager.Instance.IsLoading, 60);
        Meet(Data.STAGE_TABLE_DICT[stage]);
    }

    /// <summary>Until one of them has fallen.</summary>
    private double Fights(Fighter.Way way, int seed = 1)
    {
        (float left, float right) = Ends();
        var fighter = new Fighter(Hero, Warden, left, right, way, seed);
        double begins = GameTime.Now;
        while (Hero.Hp > 0 && Warden.Hp > 0 && GameTime.Now - begins < 2 * Longest)
        {
            fighter.Go();
            Frames(1, Tick);
        }
        LetGo();
        return GameTime.Now - begins;
    }
}
