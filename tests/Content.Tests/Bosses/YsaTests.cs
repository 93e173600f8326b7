using Varno.Battle;
using Varno.Content.Bosses;
using static Varno.Content.Bosses.Ysa;

namespace Varno.Content.Tests;

public class YsaTests() : BossFixture<Ysa>("enemy_ysa", 1)
{
    [Fact]
    public void Guests_of_salt_stand_until_the_wind_blows_them_against_a_wall()
    {
        Data.MOB_TABLE_DICT[100] = new() { n_ID = 100, n_GROUP = 100, n_HP = 10, s_MODEL = "enemy_salt_guest", n_SKILL_1 = 40101 };
        PoolManager.Instance.CreatePoolBaseLocal(Templates.Find("enemy_salt_guest")!.Copy().Get<EnemyControllerBase>()!, "enemy_salt_guest", 6);
        Data.SKILL_TABLE_DICT[40105].n_FIRE_SPEED = 500;
        Fights(MainStatus.Idle);
        Boss.Go(MainStatus.Guests);
        Until(() => Standing() >= 3);
        Until(() => Boss.Is(MainStatus.Idle));
        Boss.Go(MainStatus.Blizzard);
        Until(() => VarnoBattleUtility.GlobalVelocityExtra.x != 0);
        Until(() => VarnoBattleUtility.GlobalVelocityExtra.x == 0, 5);
        Assert.Equal(0, Standing());

        static int Standing() => Scenes.FindAll<SaltGuest>().Count(guest => guest.InGame);
    }
}
