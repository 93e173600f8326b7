using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

/// <summary>Wardens of the Good Service.</summary>
public class ServiceWardenTests : WardenFixture
{
    [Theory]
    [InlineData(9301, (int)Rond.MainStatus.Skill_01, 7)]
    [InlineData(9301, (int)Rond.MainStatus.Skill_02, 7)]
    [InlineData(9321, (int)SnidInTheLight.MainStatus.Skill2, 2)]
    [InlineData(9321, (int)SnidInTheLight.MainStatus.Skill2, 6)]
    [InlineData(9321, (int)SnidInTheLight.MainStatus.Skill4, 6)]
    [InlineData(9351, (int)Sorr.MainStatus.Skill0, 7)]
    [InlineData(9351, (int)Sorr.MainStatus.Skill1, 7)]
    [InlineData(9351, (int)Sorr.MainStatus.Skill2, 6)]
    [InlineData(9351, (int)Sorr.MainStatus.Skill3, 3)]
    [InlineData(9351, (int)Sorr.MainStatus.Skill4, 7)]
    [InlineData(9361, (int)Dubb.MainStatus.Skill2, 5)]
    [InlineData(9361, (int)Dubb.MainStatus.Skill3, 5)]
    [InlineData(9361, (int)Dubb.MainStatus.Skill4, 5)]
    [InlineData(9371, (int)Orsa.MainStatus.Skill1, 2)]
    [InlineData(9371, (int)Orsa.MainStatus.Skill2, 6)]
    [InlineData(9371, (int)Orsa.MainStatus.Skill3, 6)]
    [InlineData(9381, (int)Rolv.MainStatus.Skill0, 7)]
    [InlineData(9381, (int)Rolv.MainStatus.Skill2, 2.4f)]
    [InlineData(9381, (int)Rolv.MainStatus.Skill5, 7)]
    [InlineData(9381, (int)Rolv.MainStatus.Skill6, 7)]
    [InlineData(9411, (int)Tobb.MainStatus.Skill1, 7)]
    [InlineData(9411, (int)Tobb.MainStatus.Skill4, 5)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away) => StandsOpen(HitsAfterFairWarning(id, move, away));
}

public class RullTests() : BossFixture<RullAlone>("enemy_rull_alone", 1)
{
    [Fact]
    public void He_goes_twice_round_the_room_and_rolls_on()
    {
        Fights(RullAlone.MainStatus.Idle);
        Boss.Go(RullAlone.MainStatus.Climbing);
        float top = 0;
        Until(() => (top = MathF.Max(top, Boss.Transform.Position.Y)) > 2 && Boss.Is(RullAlone.MainStatus.Run) && Boss.Controller.Collisions.below, 20);
        Assert.InRange(top, 2.5f, 4.5f);                                     // no higher than the picture
        float from = Boss.Transform.Position.X;
        Until(() => MathF.Abs(Boss.Transform.Position.X - from) > 2, 0.5f);
    }
}

/// <summary>Forms that are met on the Hot Stairs.</summary>
public class ServiceFormTests : WardenFixture
{
    private const int WithDome = 9302, SecondTable = 99311, Rain = 109351;

    [Fact]
    public void Rond_charges_behind_his_dome() => HitsAfterFairWarning(WithDome, (int)Rond.MainStatus.Skill_04, 7);

    [Fact]
    public void Rond_lifts_his_dome_to_serve()
    {
        PhasedEnemy rond = Comes(WithDome);
        foreach (bool lifts in (bool[])[false, true])
        {
            Begins(rond, (int)Rond.MainStatus.Skill_02);
            Until(() => rond.CheckActStatus((int)Rond.MainStatus.Skill_02, lifts ? 1 : 0));
            Frames(3);
            int health = rond.Hp;
            Shoot(1);
            Assert.Equal(lifts, rond.Hp < health);
        }
    }

    /// <summary>Along the floor, from where the hero stands.</summary>
    private void Shoot(int times)
    {
        if (!PoolManager.Instance.IsPreload("shot")) PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("shot") { Layer = Layers.Number("Bullet"), IsOn = false }.Add<BasicBullet>(), "shot", 4);
        var row = new SKILL_TABLE { n_ID = 1, s_MODEL = "shot", n_EFFECT = 1, f_EFFECT_X = 100, n_SPEED = 40, f_DISTANCE = 8, s_FIELD = "null", s_USE_FX = "null", s_HIT_FX = "null", s_VANISH_FX = "null" };
        for (int i = 0; i < times; i++)
        {
            BulletBase shot = BulletBase.Take(row)!;
            shot.UpdateBulletData(row, "me");
            (shot.refPBMShooter, shot.nAtk) = (_hero.selfBuffManager, 100);
            shot.Active(new Vector3(0, 1, 0), Vector3.UnitX, Layers.Mask("Enemy"));
            Frames(4);
        }
    }

    [Fact]
    public void Many_shots_at_a_dome_say_once_that_they_do_nothing_and_where_they_end()
    {
        PhasedEnemy rond = Comes(WithDome);
        rond.Controller.SetLogicPosition(new(new Vector3(3, 0, 0)));
        var said = new List<(Vector2 At, int Value)>();
        GenericEventManager.Instance.AttachEvent<Vector2, int, int, VisualDamage.DamageType>(EventManager.ID.SHOW_DAMAGE, (at, value, _, _) => said.Add((at, value)));
        Shoot(10);
        (Vector2 at, int value) = Assert.Single(said);
        Assert.Equal(0, value);
        Assert.InRange(at.X, 0.5f, 2);
        Assert.Equal(rond.MaxHp, rond.Hp);
    }

    [Fact]
    public void Whoever_comes_back_finds_Ronds_dome_where_he_has_it()
    {
        PhasedEnemy rond = Comes(WithDome);
        Begins(rond, (int)Rond.MainStatus.ShieldOff);
        var told = new StateText();
        rond.Pass(told);
        PhasedEnemy copy = Joins(WithDome, "copy");
        Assert.NotEmpty(copy.GuardTransform!);
        copy.Pass(new(told.ToString()));
        Assert.Empty(copy.GuardTransform!);
    }

    [Fact]
    public void Rond_sleeps_at_his_second_table_until_he_is_half_beaten()
    {
        PhasedEnemy rond = Comes(SecondTable);
        Assert.False(Hurts(15));
        rond.Hp = rond.MaxHp / 2 - 1;
        Assert.True(Hurts(30));
    }

    [Fact]
    public void Sorrs_rain_comes_every_half_minute_whatever_the_lesson()
    {
        PhasedEnemy sorr = Comes(Rain);
        for (int i = 0; i < 2; i++)
        {
            Until(() => sorr.Is(Sorr.MainStatus.Skill5), 45);
            Until(() => !sorr.Is(Sorr.MainStatus.Skill5), 15);
        }
    }
}

public class DubbTests() : BossFixture<Dubb>("enemy_dubb", 8)
{
    [Fact]
    public void He_drops_out_of_his_mist_to_the_wall_where_nobody_stands()
    {
        Fights(Bosses.Dubb.MainStatus.Idle);
        Begins(Bosses.Dubb.MainStatus.Skill1, 5);
        float before = Away, leaps = 0;
        Until(() =>
        {
            leaps = MathF.Max(leaps, MathF.Abs(Away - before));
            before = Away;
            return Boss.Is(Bosses.Dubb.MainStatus.Idle);
        }, 10);
        Assert.InRange(leaps, 0.1f, 1);
        Assert.InRange(Away, 15, 20);
    }
}

public class SecondDubbTests : WardenFixture
{
    private const int Dubb = 9361, Moves = 5;

    [Fact]
    public void He_and_his_second_begin_everything_together_from_both_sides()
    {
        PhasedEnemy dubb = Comes(Dubb);
        int begun = 0;
        for (bool rests = true; begun < Moves; rests = dubb.Is(Bosses.Dubb.MainStatus.Idle))
        {
            Frames(1);
            DubbSecond? second = Scenes.FindAll<DubbSecond>().FirstOrDefault(static one => one.InGame);
            foreach (var move in (Bosses.Dubb.MainStatus[])[Bosses.Dubb.MainStatus.Skill2, Bosses.Dubb.MainStatus.Skill3, Bosses.Dubb.MainStatus.Skill4])
            {
                if (!rests || !dubb.Is(move)) continue;
                Assert.True(second?.Is(move), $"{move} without his second");
                Assert.True(MathF.Abs(second!.Transform.Position.X - dubb.Transform.Position.X) > 20, $"{move} from one side");
                begun++;
            }
        }
    }
}

public class RolvTests() : BossFixture<Rolv>("enemy_rolv", 7)
{
    [Theory]
    [InlineData(55, 50)]
    [InlineData(70, 40)]
    [InlineData(100, 20)]
    public void However_strong_a_blow_is_he_still_does_what_he_has_saved(int blow, int left)
    {
        Fights(Rolv.MainStatus.Idle);
        Boss.Hurt(new() { dmg = Boss.MaxHp * blow / 100 });
        Assert.Equal(Boss.MaxHp * left / 100, Boss.Hp);
        Until(() => Boss.Is(Rolv.MainStatus.Skill7), 2);
    }
}
