using Varno.Content.Bosses;
using static Varno.Content.Bosses.Rask;

namespace Varno.Content.Tests;

public class RaskTests() : BossFixture<Rask>("enemy_rask", 2)
{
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
