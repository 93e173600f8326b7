using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Osk against heroes who can fall, as strong as players are when they first meet him.</summary>
public sealed class MortalFightTests : ServedGame
{
    private const int Gate = 161, HardGate = 162, Shortest = 45, Longest = 90;

    [Theory]
    [InlineData(Gate, 8, true)]
    [InlineData(Gate, 8, false)]
    [InlineData(HardGate, 15, true)]
    [InlineData(HardGate, 15, false)]
    public void Osk_falls_to_whoever_fights_and_beats_whoever_stands(int stage, int level, bool fights)
    {
        foreach (string content in new[] { "Varno.Content.Heroes", "Varno.Content.Bosses", "Varno.Content.Mobs" }) System.Reflection.Assembly.Load(content);
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);
        StageUpdate.Seed = 1;
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[stage], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        hero.vLastMovePt = new(84, -9.5f, 0);
        hero.Controller.SetLogicPosition(new(hero.vLastMovePt));
        var guide = new Tourist(Assets);
        EnemyControllerBase? osk = null;
        Until(() => guide.Go(float.MaxValue) || (osk = StageUpdate.runEnemys.Find(e => e.mEnemy is { IsBoss: true })?.mEnemy) is { AllowAutoAim: true }, 90);
        foreach (string key in new[] { "Right", "Left", "Down", "A", "S" }) Keyboard.Feed(key, false);
        hero.Hp = hero.MaxHp;
        double begins = GameTime.Now;
        var tourist = new Tourist(Assets) { IsMortal = true };
        while (hero.Hp > 0 && osk!.Hp > 0 && GameTime.Now - begins < Longest)
        {
            if (fights) tourist.Go(float.MaxValue);
            Frames();
        }
        double time = GameTime.Now - begins;
        Assert.True(fights ? hero.Hp > 0 && time is > Shortest and < Longest : hero.Hp <= 0, $"after {time:0} s the hero has {hero.Hp} of {hero.MaxHp}, Osk {osk!.Hp} of {osk.MaxHp}");
    }

    private static string Assets => Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";
}
