using Varno.Battle;
using Varno.Content.Bosses;
using static Varno.Content.Bosses.Osk;

namespace Varno.Content.Tests;

public class OskTests() : BossFixture<Osk>("enemy_osk", 3)
{
    private const int Stun = 60;

    [Fact]
    public void He_lands_before_he_is_introduced_and_can_be_hurt_only_when_he_fights()
    {
        bool isSeen = false;
        Boss.BossIntro(() => isSeen = true);
        Boss.enemylock();                                                 // a stage that holds its foes lets him land all the same
        Assert.True(Boss.Controller.LogicPosition.y > 7000);
        Until(() => isSeen, 3);
        Assert.InRange(Boss.Controller.LogicPosition.y, -50, 50);
        Frames(200);
        Assert.Equal((10000, true), (Boss.Hurt(new() { dmg = 10 }), Boss.Is(MainStatus.Debut)));
        Fights(MainStatus.Idle);
        Assert.Equal(9990, Boss.Hurt(new() { dmg = 10 }));
    }

    [Fact]
    public void No_stun_holds_him()
    {
        Fights(MainStatus.Idle);
        Data.CONDITION_TABLE_DICT[Stun] = new() { n_ID = Stun, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.DEBUFF_STOP_ACT, n_DURATION = 60 };
        Boss.Go(MainStatus.Run);
        Boss.selfBuffManager.AddBuff(Stun, 0, 0, 0);
        Assert.True(Boss.IsStun);
        Until(() => Boss.Is(MainStatus.Idle), 8);
    }

    [Fact]
    public void Coals_fall_from_wall_to_wall_when_he_lands()
    {
        Fights(MainStatus.Idle);
        Boss.Go(MainStatus.Jump, 1);
        Until(() => Boss.Controller.LogicPosition.y > 1000);
        Until(() => Coals().Count > 0);
        Assert.InRange(Coals().Count, 5, 10);
        Assert.True(Coals().Max() - Coals().Min() > 20);
        Until(() => Coals().Count == 0, 3);

        static List<float> Coals() => [.. Scenes.FindAll<BasicBullet>().Where(b => !b.bIsEnd).Select(b => b.Transform.Position.X)];
    }

    [Fact]
    public void He_falls_once_and_the_stage_waits_until_he_is_gone()
    {
        Fights(MainStatus.Idle);
        Boss.Kill();
        Boss.Kill();                                                      // a won stage clears its field
        Assert.Equal((true, false, true), (Boss.InGame, Boss.DeadPlayCompleted, Boss.Is(MainStatus.Dead)));
        Boss.UpdateStatus((int)MainStatus.Run, "", null);                 // a decision that comes too late
        Assert.True(Boss.Is(MainStatus.Dead));
        Until(() => Boss.DeadPlayCompleted, 10);
        Assert.False(Boss.InGame);
    }
}
