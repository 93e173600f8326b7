using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

public class KarboTests() : BossFixture<BS077_Controller>("enemy_bs077", 1, typeof(BS105Skill0Bullet))
{
    [Theory]
    [InlineData(BS077_Controller.MainStatus.Skill1, 6)]
    [InlineData(BS077_Controller.MainStatus.Skill2, 5)]
    [InlineData(BS077_Controller.MainStatus.Skill3, 6)]
    [InlineData(BS077_Controller.MainStatus.Skill4, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS077_Controller.MainStatus move, float away)
    {
        Fights(BS077_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class LastCandleTests() : BossFixture<BS120_Controller>("enemy_bs120", 1, typeof(LocateBullet))
{
    [Theory]
    [InlineData(BS120_Controller.MainStatus.Skill0, 6)]
    [InlineData(BS120_Controller.MainStatus.Skill2, 6)]
    [InlineData(BS120_Controller.MainStatus.Skill3, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS120_Controller.MainStatus move, float away)
    {
        Fights(BS120_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class LakkaTests() : BossFixture<BS080_Controller>("enemy_bs080", 2)
{
    [Theory]
    [InlineData(BS080_Controller.MainStatus.Skill0, 8)]
    [InlineData(BS080_Controller.MainStatus.Skill1, 6)]
    [InlineData(BS080_Controller.MainStatus.Skill3, 3)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS080_Controller.MainStatus move, float away)
    {
        Fights(BS080_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class GamboTests() : BossFixture<BS079_Controller>("enemy_bs079", 1, typeof(LocateBullet))
{
    [Theory]
    [InlineData(BS079_Controller.MainStatus.Skill2, 6)]
    [InlineData(BS079_Controller.MainStatus.Skill4, 8)]
    [InlineData(BS079_Controller.MainStatus.Skill6, 8)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS079_Controller.MainStatus move, float away)
    {
        Fights(BS079_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }

    [Fact]
    public void His_undercoat_paints_three_times_and_leaves()
    {
        Fights(BS079_Controller.MainStatus.Idle);
        Data.MOB_TABLE_DICT[100] = new() { n_ID = 100, n_GROUP = 100, n_TYPE = 3, n_HP = 10, n_SKILL_1 = 40101, n_SKILL_2 = 40102, n_SKILL_3 = 40103, n_SKILL_4 = 40104, n_SKILL_7 = 40107, n_SKILL_8 = 40108, s_MODEL = "enemy_em203" };
        PoolManager.Instance.CreatePoolBaseLocal(Templates.Find("enemy_em203")!.Copy().Get<EnemyControllerBase>()!, "enemy_em203", 1);
        Boss.Go(BS079_Controller.MainStatus.Skill3);
        Until(() => Coat is { InGame: true }, 5);
        EM203_Controller coat = Coat!;
        Assert.Equal(coat.Hp, coat.Hurt(new() { dmg = 1000 }));
        Until(() => coat.HasHidden, 40);
        Until(() => !coat.InGame, 20);
    }

    private static EM203_Controller? Coat => Scenes.FindAll<EM203_Controller>().FirstOrDefault(static c => c.InGame);
}
