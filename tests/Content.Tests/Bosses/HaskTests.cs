using Varno.Battle;
using Varno.Content.Bosses;
using static Varno.Content.Bosses.Hask;

namespace Varno.Content.Tests;

public class HaskTests : BossFixture<Hask>
{
    public HaskTests() : base("enemy_hask", 0)
    {
        Data.MOB_TABLE_DICT[100] = new() { n_ID = 100, n_GROUP = 100, n_TYPE = 3, n_HP = 10, n_ATK = 100, s_MODEL = "enemy_oven_glove", n_SKILL_1 = 40101, n_SKILL_2 = 40101 };
        PoolManager.Instance.CreatePoolBaseLocal(Templates.Find("enemy_oven_glove")!.Copy().Get<EnemyControllerBase>()!, "enemy_oven_glove", 2);
    }

    [Fact]
    public void His_gloves_come_with_him_can_not_be_hurt_and_go_with_him()
    {
        Fights(MainStatus.Idle);
        OvenGlove[] gloves = [.. Scenes.FindAll<OvenGlove>().Where(g => g.InGame)];
        Assert.Equal(2, gloves.Length);
        gloves[0].Hurt(new() { dmg = 1000 });
        Assert.True(gloves[0].Hp > 0);
        gloves[0].Go(OvenGlove.MainStatus.Swing);
        float height = gloves[0].Transform.Position.Y;
        Until(() => gloves[0].Transform.Position.Y < height - 0.5f, 6);
        Until(() => gloves[0].Is(OvenGlove.MainStatus.Idle), 6);
        Boss.Kill();
        Until(() => gloves.All(g => !g.InGame), 10);
    }
}
