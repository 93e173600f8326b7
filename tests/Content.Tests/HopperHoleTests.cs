using Varno.Battle;
using Varno.Content.Mobs;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Jar Hoppers never look down: a hole of two columns between them and a hero is enough.</summary>
public sealed class HopperHoleTests : ServedGame
{
    private const int SootCorner = 121;
    /// <summary>Where the hole in the middle of the first fight begins, and where a hero waits before it.</summary>
    private const float Hole = 51, Waits = 47.5f;

    private static VarnoCharacter Hero => StageUpdate.GetMainPlayerVC()!;

    private static void Put(float x, float y)
    {
        Hero.vLastMovePt = new(x, y, 0);
        Hero.Controller.SetLogicPosition(new(Hero.vLastMovePt));
        Frames(4);
    }

    [Fact]
    public void A_hopper_that_runs_at_a_hero_falls_into_the_hole_before_him()
    {
        Start();
        Login();
        StageUpdate.Seed = 1;
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[SootCorner], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        Hero.MaxHp = Hero.Hp = 1_000_000;
        float floor = Hero.Transform.Position.Y;
        Put(Hole + 1, floor + 1);
        Put(Waits, floor);
        JarHopper? runner = null;
        Until(() => (runner = Fight.Now.Foes.Select(entry => entry.mEnemy).OfType<JarHopper>().FirstOrDefault(foe => foe.InGame && foe.Transform.Position.X > Hole + 3)) is not null, 10);
        Until(() => runner!.Transform.Position.X < Hole || runner.Transform.Position.Y < floor - 2, 10);
        Assert.InRange(runner!.Transform.Position.X, Hole, Hole + 2);
    }
}
