using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

public class LummTests() : BossFixture<Lumm>("enemy_lumm", 1, typeof(EnergyBullet))
{
    [Fact]
    public void He_comes_down_a_step_before_somebody_and_then_hops_over_him()
    {
        Fights(Lumm.MainStatus.Idle);
        Begins(Lumm.MainStatus.Skill3, 6);
        Until(() => Boss.CheckActStatus((int)Lumm.MainStatus.Skill3, 2));
        Assert.InRange(Away, 0.7f, 1.5f);
        Until(() => Boss.Is(Lumm.MainStatus.Idle));
        Assert.InRange(Away, -2, -1);
    }

    [Fact]
    public void He_rushes_over_whoever_stays_down_and_into_whoever_jumps()
    {
        Fights(Lumm.MainStatus.Idle);
        VarnoCharacter hero = StageUpdate.GetNearestPlayerByVintPos(Boss.Controller.LogicPosition, 0)!;
        int health = hero.Hp;
        Rush();
        Until(() => Boss.Is(Lumm.MainStatus.Idle), 10);
        Assert.Equal(health, hero.Hp);

        Rush();
        Until(() =>
        {
            hero.Controller.SetLogicPosition(new(hero.Transform.Position with { Y = 2 }));
            return hero.Hp < health;
        });

        void Rush()
        {
            Begins(Lumm.MainStatus.Skill4, 5);
            Boss.Go(Lumm.MainStatus.Skill4, 3);
        }
    }

    [Fact]
    public void A_glass_takes_five_hits_for_him()
    {
        Fights(Lumm.MainStatus.Idle);
        Boss.Go(Lumm.MainStatus.Skill4, 3);
        int health = Boss.Hp;
        Transform glass = Boss.Transform.FindDeep("GlassL")!;
        for (int hit = 0; hit < 5; hit++)
        {
            Assert.True(glass.SceneObject.IsOn);
            Boss.Hurt(new() { dmg = 900, nSubPartID = 1 });
        }
        Assert.False(glass.SceneObject.IsOn);
        Assert.Equal(health, Boss.Hp);
        Boss.Hurt(new() { dmg = 900 });
        Assert.Equal(health - 900, Boss.Hp);
    }
}

public class VittDoorTests : WardenFixture
{
    private const int Vitt = 6922, Guest = 1011;

    [Fact]
    public void His_doors_hurt_his_own_guests_and_nobody_else()
    {
        PhasedEnemy vitt = Comes(Vitt);
        vitt.Controller.SetLogicPosition(default);
        var guest = (EnemyControllerBase)Joins(Guest, "guest");
        Stand(-12);
        var beside = new VInt3(new Vector3(12, 1, 0));
        int health = guest.Hp;
        Begins(vitt, (int)Bosses.Vitt.MainStatus.Wall);
        Assert.False(Hurts(3, () => { if (guest.InGame) guest.Controller.SetLogicPosition(beside); }));
        Assert.True(guest.Hp < health || !guest.InGame);
    }
}

public class VittTests() : BossFixture<Vitt>("enemy_vitt", 1)
{
    private const int Parts = 4;

    [Fact]
    public void A_broken_part_takes_its_own_share_and_its_move_with_it()
    {
        Fights(Vitt.MainStatus.Idle);
        int all = Boss.MaxHp;
        Boss.Hurt(new() { dmg = 500 });
        Assert.Equal(all, Boss.Hp);                                          // the dresser itself
        Boss.Hurt(new() { dmg = all, nSubPartID = 1 });
        Assert.Equal(all - all / Parts, Boss.Hp);
        for (int part = 2; part <= Parts; part++)
        {
            Assert.True(Boss.InGame && Boss.Hp > 0);
            Boss.Hurt(new() { dmg = all, nSubPartID = part });
        }
        Assert.True(Boss.Hp < 1);
    }

    [Theory]
    [InlineData(Vitt.MainStatus.GreenEye)]
    [InlineData(Vitt.MainStatus.BlueEye)]
    [InlineData(Vitt.MainStatus.Wall)]
    public void Each_part_comes_out_hurts_and_goes_home(Vitt.MainStatus move)
    {
        Fights(Vitt.MainStatus.Idle);
        VarnoCharacter hero = StageUpdate.GetNearestPlayerByVintPos(Boss.Controller.LogicPosition, 0)!;
        int health = hero.Hp;
        Boss.Go(move);
        Until(() => hero.Hp < health, 20);
        Until(() => Boss.Is(Vitt.MainStatus.Idle), 40);
    }

    [Fact]
    public void The_last_blast_is_his_wherever_his_plate_has_gone()
    {
        Fights(Vitt.MainStatus.Idle);
        Boss.Go(Vitt.MainStatus.BlueEye);
        Until(() => MathF.Abs(Boss.AimPosition.X - Boss.Transform.Position.X) > 3, 10);
        Boss.Kill();
        Frames(20);
        Assert.Equal(Boss.Transform.Position.X, Boss.AimPosition.X, 0.1f);
    }

    [Fact]
    public void The_drawer_opens_before_it_bites()
    {
        Fights(Vitt.MainStatus.Idle);
        CollideBullet bite = Boss.Transform.FindDeep("Drawer")!.Find("Bite")!.SceneObject.Get<CollideBullet>()!;
        Transform teeth = Boss.Transform.FindDeep("Drawer")!.FindDeep("Life")!;
        Boss.Go(Vitt.MainStatus.Wall);
        float open = 0;
        Until(() =>
        {
            if (!bite.IsActivate) open = teeth.LocalScale.Y;
            return bite.IsActivate;
        }, 10);
        Assert.True(open > 0.8f, $"{open}");
        Until(() => Boss.Is(Vitt.MainStatus.Idle), 40);
        Until(() => teeth.LocalScale.Y < 0.2f, 2);
    }
}

public class PellTests : BossFixture<Pell>
{
    public PellTests() : base("enemy_pell", 0, typeof(PellBullet))
    {
        Data.MOB_TABLE_DICT[100] = new() { n_ID = 100, n_GROUP = 100, n_TYPE = 3, n_HP = 10, n_ATK = 100, s_MODEL = "enemy_pell_pan", n_SKILL_1 = 40102, n_SKILL_2 = 40102, n_SKILL_3 = 40102 };
        PoolManager.Instance.CreatePoolBaseLocal(Templates.Find("enemy_pell_pan")!.Copy().Get<EnemyControllerBase>()!, "enemy_pell_pan", 2);
    }

    [Theory]
    [InlineData(Pell.MainStatus.Skill0)]
    [InlineData(Pell.MainStatus.Skill1)]
    [InlineData(Pell.MainStatus.Skill2)]
    [InlineData(Pell.MainStatus.Skill3)]
    public void Weights_and_pans_hurt_whoever_stands_still_and_are_put_away(Pell.MainStatus move)
    {
        Fights(Pell.MainStatus.Idle);
        VarnoCharacter hero = StageUpdate.GetNearestPlayerByVintPos(Boss.Controller.LogicPosition, 0)!;
        int health = hero.Hp;
        Boss.Go(move);
        Until(() => hero.Hp < health, 15);
        Until(() => Boss.Is(Pell.MainStatus.Idle), 40);
        Assert.DoesNotContain(Scenes.FindAll<SentPart>(), static weight => weight.SceneObject.IsOn);
    }
}
