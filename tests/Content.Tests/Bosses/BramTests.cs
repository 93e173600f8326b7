using Varno.Content.Bosses;
using static Varno.Content.Bosses.Bram;

namespace Varno.Content.Tests;

public class BramTests() : BossFixture<Bram>("enemy_bram", 1)
{
    [Theory]
    [InlineData(MainStatus.Thorns, 6)]
    [InlineData(MainStatus.Seeds, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(MainStatus move, float away)
    {
        Fights(MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }

    [Fact]
    public void His_lid_opens_and_shuts_with_the_blows_of_his_vines()
    {
        Fights(MainStatus.Idle);
        foreach (bool opens in (bool[])[false, true, false])
        {
            int health = Boss.Hp;
            Boss.Hurt(new() { dmg = 10 });
            Assert.Equal(opens, Boss.Hp < health);
            Boss.Go(MainStatus.Beams);
            Until(() => Boss.Is(MainStatus.Idle), 8);
        }
    }
}
