using Varno.Battle;
using Varno.Battle.Tests;
using Varno.Content.Bosses;
using Varno.Content.Heroes;
using Varno.Content.Mobs;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>Shots that belong to one hero or Warden alone.</summary>
public class OwnShotTests : BulletFixture
{
    [Fact]
    public void A_full_charge_that_catches_a_half_one_makes_a_cross_of_both()
    {
        Wall(0, -1.62f, 60, 2);
        int arm = Known(92, Row<GoldLeafSideShot>(r => (r.n_SPEED, r.f_ANGLE, r.f_DISTANCE) = (20, 14, 9))), middle = Known(91, Row<GoldLeafSecondSideCharge>(r => (r.n_LINK_SKILL, r.f_DISTANCE) = (arm, 12)));
        BulletBase half = Shoot(Row<GoldLeafFirstCharge>(r => (r.n_LINK_SKILL, r.f_DISTANCE) = (middle, 16)), Right);
        Frames(50);
        Assert.InRange(half.Transform.Position.X, 1, 2);
        BulletBase full = Shoot(Row<GoldLeafSecondCharge>(r => (r.n_LINK_SKILL, r.n_SPEED, r.f_DISTANCE) = (middle, 20, 16)), Right);
        Fight.Now.Bullets.Add(full);                                      // as the stage does
        Until(() => half.bIsEnd, 1);
        Assert.Equal((true, 1, 4), (full.bIsEnd, Out<GoldLeafSecondSideCharge>().Count(), Out<GoldLeafSideShot>().Count()));
        Frames(30);
        Assert.Equal(2, Out<GoldLeafSideShot>().Count(one => one.Transform.Position.Y > 0));
        // The street leaves the lower ones less room, and no harm comes to them.
        Frames(40);
        Assert.Equal(4, Out<GoldLeafSideShot>().Count());
        Until(() => !Out<BasicBullet>().Any(), 4);
    }

    [Fact]
    public void A_full_charge_leaves_a_half_one_alone_that_is_behind_him()
    {
        Fight.Now.Bullets.Add(Shoot(Row<GoldLeafFirstCharge>(r => r.f_DISTANCE = 16), Right));
        Frames(50);
        Assert.Equal(-Right, Shoot(Row<GoldLeafSecondCharge>(r => (r.n_SPEED, r.f_DISTANCE) = (20, 16)), -Right).Direction);
    }

    [Fact]
    public void What_falls_from_above_begins_below_the_ceiling()
    {
        Wall(0, 5, 20, 1);
        Target below = Put(2);
        Shoot(Row<LandscapeRock>(r => (r.n_NUM_SHOOT, r.f_DISTANCE) = (3, 20)), Right);
        Until(() => below.Lost.Count > 0, 3);
    }

    [Fact]
    public void Blades_that_hang_forget_whoever_falls_meanwhile()
    {
        const int Seeks = 9;
        Data.TRACKING_TABLE_DICT[Seeks] = new() { n_ID = Seeks, f_RANGE = 12, n_POWER = 60, n_ENDTIME_1 = 9000 };
        Target first = Put(4), other = Put(7);
        (other.AimTransform, other.AutoAimType, other.AllowAutoAim) = (other.Transform, AimTargetType.Enemy, true);
        ShootAt(first, Row<OrpimBoomerangBullet>(r => (r.n_TRACKING, r.f_DISTANCE, r.n_SPEED) = (Seeks, 14, 16)));
        Frames(20);
        (first.Hp, first.Transform.Position) = (0, new(0, 1000, 0));
        Until(() => other.Lost.Count > 0, 3);
    }

    [Fact]
    public void A_look_along_the_street_is_followed_by_two_that_sweep()
    {
        Target ahead = Put(4), above = Put(4, 2.6f), below = Put(4, -2.6f);
        int thin = Known(93, Row<OrpimBeamBullet>(r => (r.n_TYPE, r.s_FIELD) = (5, "0,4,0,8,.4,600,900")));
        Shoot(Row<OrpimBeamBullet>(r => (r.n_TYPE, r.n_LINK_SKILL, r.s_FIELD) = (5, thin, "0,4,0,8,.4,300,900")), Right);
        Frames(15);
        Assert.Equal([1, 0, 0], Hits(ahead, above, below));
        Frames(60);
        Assert.Equal([1, 1], Hits(above, below));
        Assert.Empty(Out<OrpimBeamBullet>());
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    [InlineData(1, -1)]
    [InlineData(-1, -1)]
    public void A_flame_turns_up_on_the_side_where_it_burns(int side, int down)
    {
        Shooter.direction = (CharacterDirection)side;
        Target above = Put(side, 4.5f);
        int rest = Known(94, Row<BrulaBeamBullet>(r => (r.n_TYPE, r.s_FIELD) = (5, "0,3,0,6,.6,500,900")));
        Shoot(Row<BrulaBeamBullet>(r => (r.n_TYPE, r.n_LINK_SKILL, r.s_FIELD) = (5, rest, "0,3,0,6,.6,200,900")), down == 0 ? new(side, 0, 0) : new(0, down, 0));
        Frames(30);
        Assert.Empty(above.Lost);
        Frames(30);
        Assert.Single(above.Lost);
    }

    [Fact]
    public void A_flame_doesnt_turn_for_whoever_was_hit_out_of_her_pose_even_if_she_stands_again()
    {
        Target above = Put(1, 4.5f);
        int rest = Known(94, Row<BrulaBeamBullet>(r => (r.n_TYPE, r.s_FIELD) = (5, "0,3,0,6,.6,500,900")));
        Shoot(Row<BrulaBeamBullet>(r => (r.n_TYPE, r.n_LINK_SKILL, r.s_FIELD) = (5, rest, "0,3,0,6,.6,600,900")), Right);
        Frames(10);
        Shooter.SetStatus(MainStatus.HURT, SubStatus.HURT_BEGIN);
        Frames(10);
        Shooter.SetStatus(MainStatus.IDLE, SubStatus.IDLE);
        Frames(70);
        Assert.Empty(above.Lost);
    }

    [Fact]
    public void Letters_fall_in_the_same_places_in_everybodys_game()
    {
        SKILL_TABLE row = Row<AirMailGigaAttackBullet>(r => (r.n_NUM_SHOOT, r.f_DISTANCE) = (5, 40));
        float[] first = Rain(7), again = Rain(7), other = Rain(8);
        Assert.Equal(5, first.Length);
        Assert.Equal(first, again);
        Assert.NotEqual(first, other);

        float[] Rain(int record)
        {
            Shoot(row, Right, before: shot => shot.nRecordID = record);
            Frames(40);
            float[] places = [.. Out<AirMailGigaAttackBullet>().Select(letter => MathF.Round(letter.Transform.Position.X, 2)).Order()];
            foreach (AirMailGigaAttackBullet letter in Out<AirMailGigaAttackBullet>().ToArray()) letter.BackToPool();
            return places;
        }
    }

    [Theory]
    [InlineData(15)]
    [InlineData(144)]
    public void What_is_thrown_comes_down_where_it_should_however_few_pictures_come(int rate)
    {
        Vector3 goal = new(6.5f, 0, 0), before = default;
        var pan = (CrossBullet)Shoot(Row<CrossBullet>(r => r.f_DISTANCE = 40), Right);
        pan.Lob(goal);
        float off = float.MaxValue;
        for (int i = 0; i < 2 * rate; i++, before = pan.Transform.Position)
        {
            Frames(1, 1f / rate);
            // Between two steps it goes straight on.
            Vector3 way = pan.Transform.Position - before;
            float part = way == default ? 0 : Math.Clamp(Vector3.Dot(goal - before, way) / way.LengthSquared(), 0, 1);
            off = MathF.Min(off, Vector3.Distance(goal, before + part * way));
        }
        Assert.Equal(0, off, 0.05f);
    }

    [Fact]
    public void Ice_bursts_once_and_its_shards_fly_back()
    {
        Target met = Put(4), behind = Put(-3);
        Shoot(Row<TheFirstCastIceSplit>(r => r.f_DISTANCE = 12), Right);
        Until(() => met.Lost.Count > 0, 1);
        Assert.Equal(5, Out<TheFirstCastIceSplit>().Count());
        Until(() => behind.Lost.Count > 0, 2);
        Assert.InRange(Out<TheFirstCastIceSplit>().Count(), 0, 4);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Thunder_rises_where_its_master_has_told(int side)
    {
        Target above = Put(3 * side, 4), beyond = Put(6 * side);
        ((VeskThunderBullet)Shoot(Row<VeskThunderBullet>(r => r.f_DISTANCE = 12), new(side, 0, 0))).SetEndPos(3 * side);
        Frames(80);
        Assert.Equal([1, 0], Hits(above, beyond));
    }
}
