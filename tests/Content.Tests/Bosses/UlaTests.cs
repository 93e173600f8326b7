using Varno.Battle;
using Varno.Content.Bosses;
using static Varno.Content.Bosses.Ula;

namespace Varno.Content.Tests;

public class UlaTests() : BossFixture<Ula>("enemy_ula", 1, typeof(UlaWaterBullet))
{
    [Fact]
    public void What_she_spits_leaves_puddles_that_shoot_up_when_she_lands()
    {
        Data.MOB_TABLE_DICT[100] = new() { n_ID = 100, n_GROUP = 100, n_TYPE = 3, n_HP = 10, s_MODEL = "enemy_puddle", n_SKILL_1 = 40101, n_SKILL_2 = 40101 };
        PoolManager.Instance.CreatePoolBaseLocal(Templates.Find("enemy_puddle")!.Copy().Get<EnemyControllerBase>()!, "enemy_puddle", 6);
        Fights(MainStatus.Idle);
        Boss.Go(MainStatus.Skill1);
        Until(() => Puddles(Puddle.MainStatus.Idle) > 2);
        Boss.Go(MainStatus.Skill2, 1);
        Until(() => Puddles(Puddle.MainStatus.Spout) > 1);
        Until(() => Puddles(Puddle.MainStatus.Spout) == 0, 2);
        Boss.Kill();
        Until(() => Scenes.FindAll<Puddle>().All(p => !p.InGame), 10);

        static int Puddles(Puddle.MainStatus status) => Scenes.FindAll<Puddle>().Count(p => p.InGame && p.Is(status));
    }
}
