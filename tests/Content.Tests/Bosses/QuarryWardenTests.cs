using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

public class KrukTests() : BossFixture<Kruk>("enemy_kruk", 1)
{
    [Theory]
    [InlineData(Kruk.MainStatus.Skill_01, 6)]
    [InlineData(Kruk.MainStatus.Skill_02, 6)]
    [InlineData(Kruk.MainStatus.Skill_04, 8)]
    [InlineData(Kruk.MainStatus.Skill_05, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(Kruk.MainStatus move, float away)
    {
        Fights(Kruk.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class SnarpTests() : BossFixture<Snarp>("enemy_snarp", 2)
{
    [Theory]
    [InlineData(Snarp.MainStatus.Skill0, 6)]
    [InlineData(Snarp.MainStatus.Skill1, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(Snarp.MainStatus move, float away)
    {
        Fights(Snarp.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class NirlTests() : BossFixture<Nirl>("enemy_nirl", 5)
{
    [Fact]
    public void She_climbs_down_to_the_floor_and_can_only_be_hurt_there()
    {
        Fights(Nirl.MainStatus.Idle);
        float top = Boss.Transform.Position.Y;
        for (int i = 0; i < 6; i++)
        {
            Boss.Go(Nirl.MainStatus.Moving);
            Assert.True(Boss.IsInvincible);
            Until(() => !Boss.IsInvincible, 12);
            Assert.True(Boss.Transform.Position.Y < top - 3);
            Until(() => Boss.Is(Nirl.MainStatus.Idle), 15);
            Assert.True(Boss.IsInvincible);
            Assert.InRange(Boss.Transform.Position.Y, top - 0.5f, top + 0.5f);
        }
    }
}

public class FrimTests() : BossFixture<Frim>("enemy_frim", 2, typeof(EnergyBullet))
{
    [Theory]
    [InlineData(Frim.MainStatus.Skill0, 6)]
    [InlineData(Frim.MainStatus.Skill2, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(Frim.MainStatus move, float away)
    {
        Fights(Frim.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class HuppTests() : BossFixture<Hupp>("enemy_hupp", 1)
{
    [Theory]
    [InlineData(Hupp.MainStatus.Skill_Jump, 7)]
    [InlineData(Hupp.MainStatus.Skill_Shoot, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(Hupp.MainStatus move, float away)
    {
        Fights(Hupp.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}
