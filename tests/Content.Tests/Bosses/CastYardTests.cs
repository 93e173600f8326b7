using Varno.Content.Bosses;

namespace Varno.Content.Tests;

public class CastOfMadraTests() : BossFixture<BS115_Controller>("enemy_bs115", 1)
{
    [Theory]
    [InlineData(BS115_Controller.MainStatus.Skill0, 6)]
    [InlineData(BS115_Controller.MainStatus.Skill2, 10)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS115_Controller.MainStatus move, float away)
    {
        Fights(BS115_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}

public class CastOfKaolinTests() : BossFixture<BS100_Controller>("enemy_bs100", 1)
{
    [Theory]
    [InlineData(BS100_Controller.MainStatus.Skill0, 6)]
    [InlineData(BS100_Controller.MainStatus.Skill1, 6)]
    [InlineData(BS100_Controller.MainStatus.Skill2, 6)]
    [InlineData(BS100_Controller.MainStatus.Skill3, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(BS100_Controller.MainStatus move, float away)
    {
        Fights(BS100_Controller.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}
