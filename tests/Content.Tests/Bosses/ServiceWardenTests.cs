using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

public class RondTests() : BossFixture<BS047_Controller>("enemy_bs047", 2)
{
    [Theory]
    [InlineData(BS047_Controller.MainStatus.Skill_01, 7)]
    [InlineData(BS047_Controller.MainStatus.Skill_02, 7)]
    [InlineData(BS047_Controller.MainStatus.Skill_04, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS047_Controller.MainStatus move, float away)
    {
        Fights(BS047_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class SnidTests() : BossFixture<BS073_Controller>("enemy_bs073", 1)
{
    [Theory]
    [InlineData(BS073_Controller.MainStatus.Skill2, 6)]
    [InlineData(BS073_Controller.MainStatus.Skill4, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS073_Controller.MainStatus move, float away)
    {
        Fights(BS073_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class RullTests() : BossFixture<BS056_Controller>("enemy_bs056", 1)
{
    [Fact]
    public void He_goes_twice_round_the_room_and_rolls_on()
    {
        Fights(BS056_Controller.MainStatus.Idle);
        Boss.Go(BS056_Controller.MainStatus.Climbing);
        float top = 0;
        Until(() => (top = MathF.Max(top, Boss.Transform.Position.Y)) > 6, 10);
        Until(() => Boss.Is(BS056_Controller.MainStatus.Run) && Boss.Controller.Collisions.below, 20);
    }
}

public class SorrTests() : BossFixture<BS039_Controller>("enemy_bs039", 1)
{
    [Theory]
    [InlineData(BS039_Controller.MainStatus.Skill0, 7)]
    [InlineData(BS039_Controller.MainStatus.Skill1, 7)]
    [InlineData(BS039_Controller.MainStatus.Skill2, 6)]
    [InlineData(BS039_Controller.MainStatus.Skill3, 3)]
    [InlineData(BS039_Controller.MainStatus.Skill4, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS039_Controller.MainStatus move, float away)
    {
        Fights(BS039_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class DubbTests() : BossFixture<BS061_Controller>("enemy_bs061", 8)
{
    [Theory]
    [InlineData(BS061_Controller.MainStatus.Skill2, 5)]
    [InlineData(BS061_Controller.MainStatus.Skill3, 5)]
    [InlineData(BS061_Controller.MainStatus.Skill4, 5)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_and_it_ends(BS061_Controller.MainStatus move, float away)
    {
        Fights(BS061_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away, 30);
    }
}

public class SecondDubbTests : WardenFixture
{
    private const int Dubb = 9361, Moves = 5;

    [Fact]
    public void He_and_his_second_begin_everything_together()
    {
        PhasedEnemy dubb = Comes(Dubb);
        int begun = 0;
        for (bool rests = true; begun < Moves; rests = dubb.Is(BS061_Controller.MainStatus.Idle))
        {
            Frames(1);
            EM176_Controller? second = Scenes.FindAll<EM176_Controller>().FirstOrDefault(static one => one.InGame);
            foreach (var move in (BS061_Controller.MainStatus[])[BS061_Controller.MainStatus.Skill2, BS061_Controller.MainStatus.Skill3, BS061_Controller.MainStatus.Skill4])
            {
                if (!rests || !dubb.Is(move)) continue;
                Assert.True(second?.Is(move), $"{move} without his second");
                begun++;
            }
        }
    }
}

public class OrsaTests() : BossFixture<BS081_Controller>("enemy_bs081", 6)
{
    [Theory]
    [InlineData(BS081_Controller.MainStatus.Skill1, 2)]
    [InlineData(BS081_Controller.MainStatus.Skill2, 6)]
    [InlineData(BS081_Controller.MainStatus.Skill3, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS081_Controller.MainStatus move, float away)
    {
        Fights(BS081_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away, 15);
    }
}

public class RolvTests() : BossFixture<BS103_Controller>("enemy_bs103", 7)
{
    [Theory]
    [InlineData(BS103_Controller.MainStatus.Skill0, 7)]
    [InlineData(BS103_Controller.MainStatus.Skill2, 2.4f)]
    [InlineData(BS103_Controller.MainStatus.Skill5, 7)]
    [InlineData(BS103_Controller.MainStatus.Skill6, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS103_Controller.MainStatus move, float away)
    {
        Fights(BS103_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away, 15);
    }

    [Fact]
    public void A_blow_that_would_beat_him_leaves_him_at_half()
    {
        Fights(BS103_Controller.MainStatus.Idle);
        Boss.Hurt(new() { dmg = Boss.MaxHp });
        Assert.Equal(Boss.MaxHp / 2, Boss.Hp);
    }
}

public class TobbTests() : BossFixture<BS048_Controller>("enemy_bs048", 1)
{
    [Theory]
    [InlineData(BS048_Controller.MainStatus.Skill1, 7)]
    [InlineData(BS048_Controller.MainStatus.Skill4, 5)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS048_Controller.MainStatus move, float away)
    {
        Fights(BS048_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}
