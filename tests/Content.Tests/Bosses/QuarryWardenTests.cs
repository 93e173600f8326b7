using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

public class KrukTests() : BossFixture<BS046_Controller>("enemy_bs046", 1)
{
    [Theory]
    [InlineData(BS046_Controller.MainStatus.Skill_01, 6)]
    [InlineData(BS046_Controller.MainStatus.Skill_02, 6)]
    [InlineData(BS046_Controller.MainStatus.Skill_04, 8)]
    [InlineData(BS046_Controller.MainStatus.Skill_05, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS046_Controller.MainStatus move, float away)
    {
        Fights(BS046_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class SnarpTests() : BossFixture<BS064_Controller>("enemy_bs064", 2)
{
    [Theory]
    [InlineData(BS064_Controller.MainStatus.Skill0, 6)]
    [InlineData(BS064_Controller.MainStatus.Skill1, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS064_Controller.MainStatus move, float away)
    {
        Fights(BS064_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class NirlTests() : BossFixture<BS013_Controller>("enemy_bs013", 5)
{
    [Fact]
    public void She_climbs_down_to_the_floor_and_can_only_be_hurt_there()
    {
        Fights(BS013_Controller.MainStatus.Idle);
        float top = Boss.Transform.Position.Y;
        for (int i = 0; i < 6; i++)
        {
            Boss.Go(BS013_Controller.MainStatus.Moving);
            Assert.True(Boss.IsInvincible);
            Until(() => !Boss.IsInvincible, 12);
            Assert.True(Boss.Transform.Position.Y < top - 3);
            Until(() => Boss.Is(BS013_Controller.MainStatus.Idle), 15);
            Assert.True(Boss.IsInvincible);
            Assert.InRange(Boss.Transform.Position.Y, top - 0.5f, top + 0.5f);
        }
    }
}

public class FrimTests() : BossFixture<BS065_Controller>("enemy_bs065", 2, typeof(EnergyBullet))
{
    [Theory]
    [InlineData(BS065_Controller.MainStatus.Skill0, 6)]
    [InlineData(BS065_Controller.MainStatus.Skill2, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS065_Controller.MainStatus move, float away)
    {
        Fights(BS065_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class HuppTests() : BossFixture<BS069_Controller>("enemy_bs069", 1)
{
    [Theory]
    [InlineData(BS069_Controller.MainStatus.Skill_Jump, 7)]
    [InlineData(BS069_Controller.MainStatus.Skill_Shoot, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS069_Controller.MainStatus move, float away)
    {
        Fights(BS069_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}
