using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>A hero before a Warden, in the stage where players meet him.</summary>
public abstract class WardenStageFixture : ServedGame
{
    private const int LongestWay = 400;

    protected static readonly string Assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";

    protected VarnoCharacter Hero { get; private set; } = null!;
    protected EnemyControllerBase Warden { get; private set; } = null!;

    /// <summary>A player of that level logs in.</summary>
    protected void Begin(int level)
    {
        Start();
        Login();
        if (level > 1) Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);
        StageUpdate.Seed = 1;
    }

    /// <summary>He goes all the way to the Warden and stands there unhurt, when the fight begins.</summary>
    protected void Meet(STAGE_TABLE stage)
    {
        Until(() => Travel.To(stage, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        Hero = StageUpdate.GetMainPlayerVC()!;
        var guide = new Tourist(Assets);
        double begins = GameTime.Now;
        EnemyControllerBase? warden;
        while ((warden = Fight.Now.Foes.Find(e => e.mEnemy is { IsBoss: true, AllowAutoAim: true, Activate: true })?.mEnemy) is null)
        {
            if (guide.Go(float.MaxValue) || GameTime.Now - begins > LongestWay) throw new TimeoutException($"he never meets the Warden: {guide.Whereabouts}");
            Frames();
        }
        Warden = warden;
        LetGo();
        Hero.Hp = Hero.MaxHp;
    }

    protected static void LetGo()
    {
        foreach (string key in new[] { "Right", "Left", "Up", "Down", "A", "S", "D" }) Keyboard.Feed(key, false);
    }

    /// <summary>They fight until one of them falls, or for so many seconds. Somebody who doesn't fight stands still.</summary>
    protected double Battle(bool fights, float longest)
    {
        double begins = GameTime.Now;
        var tourist = new Tourist(Assets) { IsMortal = true };
        while (Hero.Hp > 0 && Warden.Hp > 0 && GameTime.Now - begins < longest)
        {
            if (fights) tourist.Go(float.MaxValue);
            Frames();
        }
        return GameTime.Now - begins;
    }
}
