using Varno.Content.Bosses;
using static Varno.Content.Bosses.Rask;

namespace Varno.Content.Tests;

public class RaskTests() : BossFixture<Rask>("enemy_rask", 2)
{
    [Theory]
    [InlineData(MainStatus.Run, 9)]                                       // she stops short and grabs
    [InlineData(MainStatus.Punch, 2)]
    [InlineData(MainStatus.Shoot, 5)]
    [InlineData(MainStatus.Jump, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(MainStatus move, float away)
    {
        Fights(MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }

    [Fact]
    public void She_stops_before_whom_she_has_rushed_at()
    {
        Fights(MainStatus.Idle);
        Begins(MainStatus.Run, 9);
        Until(() => Boss.Is(MainStatus.Punch));
        Until(() => Boss.Is(MainStatus.Idle));
        Assert.InRange(Away, 0.5f, 4);
    }
}
