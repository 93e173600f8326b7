using Varno.Battle;
using Varno.Content.Bosses;
using static Varno.Content.Bosses.Bram;

namespace Varno.Content.Tests;

public class BramTests() : BossFixture<Bram>("enemy_bram", 1)
{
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

    /// <summary>Whoever comes back to a fight has a new copy of him, which hears of him first when he decides.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_comes_back_finds_him_as_the_others_see_him(bool isOpen)
    {
        var stance = new StateText();
        stance.Pass(isOpen);
        Boss.UpdateStatus((int)MainStatus.Seeds, JsonHelper.Serialize(new StageNetSyncObj.NetSyncData { nParam0 = 7, sParam0 = stance.ToString() }), null);
        Assert.True(Boss.AllowAutoAim);
        int health = Boss.Hp;
        Boss.Hurt(new() { dmg = 10 });
        Assert.Equal(isOpen, Boss.Hp < health);
    }
}
