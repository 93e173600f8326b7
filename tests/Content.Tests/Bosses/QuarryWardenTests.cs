using Varno.Content.Bosses;

namespace Varno.Content.Tests;

/// <summary>Wardens of areas 4 to 6.</summary>
public class QuarryWardenTests : WardenFixture
{
    [Theory]
    [InlineData(4901, (int)Dorn.MainStatus.Run, 7)]
    [InlineData(4901, (int)Dorn.MainStatus.Ring, 9)]
    [InlineData(4911, (int)Kruk.MainStatus.Skill_01, 6)]
    [InlineData(4911, (int)Kruk.MainStatus.Skill_02, 6)]
    [InlineData(4911, (int)Kruk.MainStatus.Skill_04, 8)]
    [InlineData(4911, (int)Kruk.MainStatus.Skill_05, 6)]
    [InlineData(4921, (int)Snarp.MainStatus.Skill0, 6)]
    [InlineData(4921, (int)Snarp.MainStatus.Skill1, 7)]
    [InlineData(5901, (int)Ysa.MainStatus.Jump, 7)]
    [InlineData(5901, (int)Ysa.MainStatus.Shoot, 6)]
    [InlineData(5901, (int)Ysa.MainStatus.Slide, 7)]
    [InlineData(5931, (int)Frim.MainStatus.Skill0, 6)]
    [InlineData(5931, (int)Frim.MainStatus.Skill2, 7)]
    [InlineData(5941, (int)Hupp.MainStatus.Skill_Jump, 7)]
    [InlineData(5941, (int)Hupp.MainStatus.Skill_Shoot, 7)]
    [InlineData(6901, (int)Hask.MainStatus.Spray, 4)]
    [InlineData(6901, (int)Hask.MainStatus.Shots, 6)]
    [InlineData(6901, (int)Hask.MainStatus.Columns, 8)]
    [InlineData(6941, (int)Lumm.MainStatus.Skill3, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away) => StandsOpen(HitsAfterFairWarning(id, move, away));

    /// <summary>He leaps higher than other rooms are.</summary>
    [Fact]
    public void Dorn_comes_down_on_whoever_stands_there_after_a_fair_warning() => StandsOpen(HitsAfterFairWarning(4901, (int)Dorn.MainStatus.Leap, 8, hasRoof: false));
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
