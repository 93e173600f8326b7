using Varno.Content.Bosses;
using static Varno.Content.Bosses.Dorn;

namespace Varno.Content.Tests;

public class DornTests() : BossFixture<Dorn>("enemy_dorn", 3)
{
    [Theory]
    [InlineData(MainStatus.Leap, 8)]
    [InlineData(MainStatus.Run, 7)]
    [InlineData(MainStatus.Ring, 9)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(MainStatus move, float away)
    {
        Fights(MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}
