using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

/// <summary>Heroes whom one meets before they are mended.</summary>
public class UnmendedTests : WardenFixture
{
    [Theory]
    [InlineData(7901, (int)UnmendedKarbo.MainStatus.Skill1, 6)]
    [InlineData(7901, (int)UnmendedKarbo.MainStatus.Skill2, 5)]
    [InlineData(7901, (int)UnmendedKarbo.MainStatus.Skill3, 6)]
    [InlineData(7901, (int)UnmendedKarbo.MainStatus.Skill4, 6)]
    [InlineData(7911, (int)UnmendedGambo.MainStatus.Skill2, 6)]
    [InlineData(7911, (int)UnmendedGambo.MainStatus.Skill4, 8)]
    [InlineData(7911, (int)UnmendedGambo.MainStatus.Skill6, 8)]
    [InlineData(7921, (int)UnmendedLakka.MainStatus.Skill0, 8)]
    [InlineData(7921, (int)UnmendedLakka.MainStatus.Skill1, 6)]
    [InlineData(7921, (int)UnmendedLakka.MainStatus.Skill3, 3)]
    [InlineData(7931, (int)KarboLastCandle.MainStatus.BlastLine, 6)]
    [InlineData(7931, (int)KarboLastCandle.MainStatus.Ambush, 6)]
    [InlineData(7931, (int)KarboLastCandle.MainStatus.WildFlight, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away) => StandsOpen(HitsAfterFairWarning(id, move, away));
}

public class GamboTests() : BossFixture<UnmendedGambo>("enemy_unmended_gambo", 1, typeof(LocateBullet))
{
    [Fact]
    public void His_undercoat_paints_three_times_and_leaves()
    {
        Fights(UnmendedGambo.MainStatus.Idle);
        Data.MOB_TABLE_DICT[100] = new() { n_ID = 100, n_GROUP = 100, n_TYPE = 3, n_HP = 10, n_SKILL_1 = 40101, n_SKILL_2 = 40102, n_SKILL_3 = 40103, n_SKILL_4 = 40104, n_SKILL_7 = 40107, n_SKILL_8 = 40108, s_MODEL = "enemy_gambo_undercoat" };
        PoolManager.Instance.CreatePoolBaseLocal(Templates.Find("enemy_gambo_undercoat")!.Copy().Get<EnemyControllerBase>()!, "enemy_gambo_undercoat", 1);
        Boss.Go(UnmendedGambo.MainStatus.Skill3);
        Until(() => Coat is { InGame: true }, 5);
        GamboUndercoat coat = Coat!;
        Assert.Equal(coat.Hp, coat.Hurt(new() { dmg = 1000 }));
        Until(() => coat.HasHidden, 40);
        Until(() => !coat.InGame, 20);
    }

    private static GamboUndercoat? Coat => Scenes.FindAll<GamboUndercoat>().FirstOrDefault(static c => c.InGame);
}
