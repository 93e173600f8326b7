/*
 * Checks the special kinds of shot, among them sprays, beams, lightning, chains, rings and things
 * that hop, roll or stick. Row makes a pool for the class under test and sets its fields on the
 * pattern, then Shoot or ShootAt fires it. Rows that shots call by number have to be entered
 * first: linked skills through Known, tracking rows in TRACKING_TABLE_DICT. Many tests move, fell
 * or free somebody halfway, to show at which moment a shot decides whom it hits. Hits gives totals
 * since the start of a test.
 */
namespace Varno.Battle.Tests;

/// <summary>Shots that do more than fly: each kind by what its targets feel.</summary>
public class ShotKindTests : BulletFixture
{
    [Fact]
    public void A_spray_hits_everybody_in_its_cone_once_and_also_who_comes_late()
    {
        // The cone opens 20 degrees to each side, about 1.1 at a distance of 3, so the target
        // whose lower edge is at 3 stays outside. The one at 7 is beyond its reach of 5. The one
        // just behind the muzzle is hit too.
        Target beforeMuzzle = Put(-0.5f), near = Put(1.5f), far = Put(4), aside = Put(3, 4), beyond = Put(7), late = Put(3, 9);
        BulletBase spray = Shoot(Row<SprayBullet>(r => (r.f_DISTANCE, r.f_ANGLE, r.n_FIRE_SPEED) = (5, 40, 400)), Right);
        Frames(6);
        Assert.Equal([1, 1, 1, 0, 0, 0], Hits(beforeMuzzle, near, far, aside, beyond, late));
        // Now he stands in the cone. He is hit once, and those who were hit before are not hit
        // again.
        late.Transform.Position = new(3, 0, 0);
        Until(() => spray.bIsEnd, 2);
        Assert.Equal([1, 1, 1, 0, 0, 1], Hits(beforeMuzzle, near, far, aside, beyond, late));
    }

    /// <summary>Also when its shooter stands so near that his muzzle is in it.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(0)]
    public void A_spray_ends_at_a_wall_and_runs_on_along_the_floor(float wall)
    {
        // The wall is 0.8 thick. At 2 it fills 1.6 to 2.4; at 0 it surrounds the muzzle, and
        // whoever stands before it must still be hit.
        Target before = Put(wall - 0.6f), behind = Put(wall + 2), low = Put(15, -0.5f);
        Wall(wall, 0, 0.8f, 4);
        Wall(14, -1.5f, 6, 1);
        SKILL_TABLE row = Row<SprayBullet>(r => (r.f_DISTANCE, r.f_ANGLE, r.n_FIRE_SPEED) = (5, 40, 200));
        Shoot(row, Right);
        // The middle of this one meets the floor, whose top is at -1, near x = 12.9. The target at
        // 15 is hit only if the spray goes on along the floor instead of ending there.
        Shoot(row, Vector3.Normalize(new(4, -1.4f, 0)), from: new(10, 0, 0));
        Frames(6);
        Assert.Equal([1, 0, 1], Hits(before, behind, low));
    }

    [Fact]
    public void A_spray_draws_near_who_is_far_but_nobody_into_its_shooter()
    {
        // A negative n_HITBACK draws. The far one feels all of the 4, while the one at 1 may be
        // drawn by a tenth at most, or he would end up in the shooter.
        Target far = Put(4), near = Put(1);
        foreach (Target target in (Target[])[far, near]) target.AimTransform = target.Transform;
        Shoot(Row<SprayBullet>(r => (r.f_DISTANCE, r.n_FIRE_SPEED, r.n_HITBACK) = (5, 200, -4)), Right);
        Frames(6);
        Assert.Equal([-4], far.Pushes);
        // Single also demands that he is pushed exactly once.
        Assert.InRange(near.Pushes.Single(), -0.1f, 0);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_spray_ends_when_its_weapon_is_put_away_or_a_talk_begins(bool isTalk)
    {
        Transform muzzle = new SceneObject("muzzle").Transform;
        // The second weapon has no muzzle; changing to it puts the first one away.
        Shooter.PlayerWeapons = [new() { ShootTransform = [muzzle] }, new()];
        BulletBase spray = Shoot(Row<SprayBullet>(r => (r.f_DISTANCE, r.n_FIRE_SPEED) = (5, 700)), Right);
        // Started again on the muzzle itself instead of at a point, which ties the spray to the
        // weapon that holds it.
        spray.Active(muzzle, Right, Layers.Mask("Enemy"));
        Frames(6);
        // He comes into its reach just as it has to end, so a spray that went on would hurt him.
        Target late = Put(3);
        if (isTalk) StageHelper.Instance.bEnemyActive = false;
        else Shooter.Slots.WeaponCurrent = 1;
        Until(() => spray.bIsEnd, 0.5f);
        Assert.Empty(late.Lost);
    }

    [Fact]
    public void An_area_pushes_everybody_away_from_its_shooter()
    {
        // Both get the same n_HITBACK of 3, but the direction goes from the shooter to each, so
        // the one behind notes -3.
        Target ahead = Put(1.5f), behind = Put(-1.5f);
        foreach (Target target in (Target[])[ahead, behind]) target.AimTransform = target.Transform;
        Shoot(Row<CollideBullet>(r => (r.n_TYPE, r.n_HITBACK, r.s_FIELD) = (5, 3, "0,0,0,6,2,200,300")), Right);
        Frames(6);
        Assert.Equal([3], ahead.Pushes);
        Assert.Equal([-3], behind.Pushes);
    }

    [Fact]
    public void Whoever_comes_again_in_the_frame_in_which_it_went_sees_who_is_near()
    {
        Target near = Put(3);
        (near.AimTransform, near.AllowAutoAim) = (near.Transform, true);
        var shot = new SceneObject("shot");
        VarnoBattleUtility.AddNeutralAutoAimSystem(shot.Transform, out NeutralAutoAimSystem eyes);
        Frames(2);
        Assert.Equal(near, eyes.GetClosestTarget(0, 0));
        // Off and on with no frame between, as when a pool hands out an object in the same frame
        // in which it came back. What it knew about its surroundings has to be found anew.
        shot.IsOn = false;
        shot.IsOn = true;
        eyes.UpdateAimRange(10);
        Frames(2);
        Assert.Equal(near, eyes.GetClosestTarget(0, 0));
    }

    [Fact]
    public void Lightning_jumps_to_as_many_as_its_row_allows()
    {
        Target first = Put(4);
        first.AimTransform = first.Transform;
        // All four are within 3 of the first target, the farthest at 2.6, but a force of 300 is
        // enough for three in all. So two of them are struck, no matter which. The one at 9 is too
        // far away.
        Target[] others = [Put(5, 2), Put(3, -2), Put(5.5f, -2), Put(4, 2.6f)];
        Target far = Put(9);
        BulletBase zap = Shoot(Row<ContinuousBullet>(r => (r.n_THROUGH, r.f_RANGE, r.n_FIRE_SPEED) = (300, 3, 200)), Right);
        // No frame has passed: it strikes at the moment it starts.
        Assert.Equal((1, 2, 0), (first.Lost.Count, others.Sum(target => target.Lost.Count), far.Lost.Count));
        // It is seen where they are, wherever they go meanwhile.
        first.Transform.Position += 2 * Right;
        Frames(6);
        LineRenderer seen = Scenes.FindAll<LineRenderer>().First(line => line.ComponentEnabled);
        // The line must pass through where he is now, 2 units on from where he was struck.
        Assert.Contains(Enumerable.Range(0, seen.Count), i => Vector3.Distance(seen[i], first.AimPosition) < 0.1f);
        Until(() => zap.bIsEnd, 1);
        // The lightning is still seen for a while, but strikes nobody again.
        Assert.Equal(2, others.Sum(target => target.Lost.Count));
    }

    [Fact]
    public void Lightning_and_beams_end_when_a_talk_begins()
    {
        BulletBase zap = Shoot(Row<ContinuousBullet>(r => (r.f_DISTANCE, r.n_FIRE_SPEED) = (5, 900)), Right);
        BulletBase beam = Shoot(Row<BeamBullet>(r => (r.n_TYPE, r.s_FIELD) = (5, "0,3,0,6,.5,900,200")), Right);
        Frames(6);
        // Both must still be there now, or their end would not show that the talk caused it.
        Assert.False(zap.bIsEnd || beam.bIsEnd);
        StageHelper.Instance.bEnemyActive = false;
        Until(() => zap.bIsEnd && beam.bIsEnd, 0.2f);
    }

    [Fact]
    public void Lightning_jumps_to_what_breaks_once_everybody_near_is_struck()
    {
        // A force of 300 again means three: this target, the one above him and then one of the two
        // crates. People come first, although both crates are within the range of 4.
        Put(4);
        Target other = Put(4, 2.6f);
        foreach (float y in (float[])[-2.5f, -3])
        {
            Wall(5, y, 0.5f, 0.2f);
            // Both walls have the same name, so the second round relies on Last finding the newer
            // one.
            Scenes.FindAll<BoxCollider2D>().Last(wall => wall.SceneObject.Name == "wall").SceneObject.Add<StageHurtObj>();
        }
        Shoot(Row<ContinuousBullet>(r => (r.n_THROUGH, r.f_RANGE, r.n_FIRE_SPEED) = (300, 4, 200)), Right);
        Frames(2);
        LineRenderer seen = Scenes.FindAll<LineRenderer>().First(line => line.ComponentEnabled);
        // A crate keeps no count, so it is the line through its middle that shows it was struck.
        int crates = new[] { -2.5f, -3 }.Count(y => Enumerable.Range(0, seen.Count).Any(i => Vector3.Distance(seen[i], new(5, y, 0)) < 0.01f));
        Assert.Equal((1, 1), (other.Lost.Count, crates));
    }

    [Fact]
    public void A_beam_lies_where_it_points_and_hits_again_with_each_round()
    {
        // The beam points up and to the left. One target is on it, one is beneath it, and one lies
        // on the same line but on the other side of the shooter.
        Target onIt = Put(-3, 3), below = Put(-3), behind = Put(3, -3);
        BulletBase beam = Shoot(Row<BeamBullet>(r => (r.n_TYPE, r.s_FIELD) = (5, "0,3,0,6,.5,500,200")), Vector3.Normalize(Vector3.UnitY - Right));
        Until(() => beam.bIsEnd, 2);
        Assert.Equal([3, 0, 0], Hits(onIt, below, behind));
    }

    /// <summary>Whoever steps aside while its light gathers gets away, and whoever comes while it fades, too.</summary>
    [Fact]
    public void A_beam_that_gathers_first_hurts_as_long_as_any_other()
    {
        Target stays = Put(3), leaves = Put(5), late = Put(4, 8);
        // The field is the same as in the test before, so the count of 3 shows that gathering
        // takes nothing from the time in which it hurts.
        BulletBase beam = Shoot(Row<BeamBullet>(r => (r.n_TYPE, r.s_FIELD, r.n_SHOTLINE) = (5, "0,3,0,6,.5,500,200", 1)), Right);
        Frames(9);
        Assert.Equal([0, 0, 0], Hits(stays, leaves, late));
        // He was in the beam while it gathered and leaves before it hurts.
        leaves.Transform.Position = new(5, 8, 0);
        Frames(36);
        // By now it has struck for the last time and is fading.
        late.Transform.Position = new(4, 0, 0);
        Until(() => beam.bIsEnd, 2);
        Assert.Equal([3, 0, 0], Hits(stays, leaves, late));
    }

    [Fact]
    public void What_sits_on_its_target_goes_along_and_bursts_when_it_has_let_go()
    {
        Data.TRACKING_TABLE_DICT[3] = new() { n_ID = 3, f_RANGE = 12, n_ENDTIME_1 = 400, n_ENDTIME_2 = 800 };
        Target bearer = Put(3), left = Put(6), right = Put(3, -4);
        SKILL_TABLE row = Row<LockingBullet>(r => (r.n_TRACKING, r.f_RANGE) = (3, 1.5f));
        BulletBase clock = ShootAt(bearer, row);
        // It has to follow him to 5.5.
        bearer.Transform.Position = new(5.5f, 0, 0);
        Frames(18);
        Assert.Equal(5.5f, clock.Transform.Position.X, 0.1f);
        Frames(12);
        // It has let go by now and stays at 5.5 when he goes back. The burst of 1.5 then reaches
        // the target at 6, but not him at 3.
        bearer.Transform.Position = new(3, 0, 0);
        Assert.Equal([0, 0, 0], Hits(bearer, left, right));
        Until(() => clock.bIsEnd, 2);
        Assert.Equal([0, 1, 0], Hits(bearer, left, right));                 // it burst where he had been
    }

    [Fact]
    public void What_moves_on_sits_on_the_next_one_when_its_target_has_fallen()
    {
        Data.TRACKING_TABLE_DICT[3] = new() { n_ID = 3, f_RANGE = 12, n_ENDTIME_1 = 800, n_ENDTIME_2 = 900 };
        Target first = Put(3), next = Put(6);
        (next.AimTransform, next.AutoAimType, next.AllowAutoAim) = (next.Transform, AimTargetType.Enemy, true);
        BulletBase clock = ShootAt(first, Row<LockingBullet>(r => (r.n_TRACKING, r.f_RANGE) = (3, 1.5f), shot => shot.MovesOn = true));
        Frames(10);
        (first.Hp, first.AllowAutoAim) = (0, false);
        Until(() => clock.bIsEnd, 2);
        Assert.Equal([0, 1], Hits(first, next));
    }

    [Theory]
    [InlineData(7, 9, 9)]                                                  // he runs out of reach: it stays on him
    [InlineData(10, 7, 0)]                                                 // he was too far away when it began
    public void Whom_a_shot_sits_on_is_decided_when_it_begins(float from, float to, float sits)
    {
        Data.TRACKING_TABLE_DICT[3] = new() { n_ID = 3, f_RANGE = 12, n_ENDTIME_1 = 800, n_ENDTIME_2 = 900 };
        Target bearer = Put(from);
        // The reach of 8 is compared with the distance at the start only. At 7 it takes hold and
        // goes along to 9; at 10 it stays at 0, even when he comes as near as 7.
        BulletBase clock = ShootAt(bearer, Row<LockingBullet>(r => (r.n_TRACKING, r.f_RANGE, r.f_DISTANCE) = (3, 1.5f, 8)));
        Frames(10);
        bearer.Transform.Position = new(to, 0, 0);
        Frames(10);
        Assert.Equal(sits, clock.Transform.Position.X, 0.1f);
    }

    [Fact]
    public void Shots_to_the_left_keep_their_upper_side_up_and_hops_cost_no_reach()
    {
        SKILL_TABLE row = Row<HoppingBullet>(r => (r.n_SPEED, r.f_DISTANCE) = (6, 6), shot => shot.SpringValue = 8);
        Wall(0, -1, 60, 1);
        BulletBase ball = Shoot(row, -Right);
        float farthest = 0;
        for (int i = 0; i < 120 && !ball.bIsEnd; i++)
        {
            // Read before the frame, so that the place of a shot that has gone home does not
            // count.
            farthest = MathF.Min(farthest, ball.Transform.Position.X);
            Frames();
            // A shot turned half round to fly left would be upside down, unless its height is
            // mirrored as well. Size and turn together must leave its upper side up.
            if (!ball.bIsEnd) Assert.True(Vector3.Transform(Vector3.UnitY * ball.Transform.LocalScale.Y, ball.Transform.Rotation).Y > 0);
        }
        // Only the way along x counts towards the 6; otherwise the hops would make it end sooner.
        Assert.Equal(-6, farthest, 0.3f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void What_rolls_goes_through_a_wall_that_breaks_and_not_over_it(float spring)
    {
        Wall(4, 1, 1.4f, 5);
        // Must come before the floor is made, as that is called "wall" too.
        Scenes.FindObject("wall")!.Add<StageHurtObj>();
        Wall(0, -2, 60, 2);
        // It may turn at walls here, yet has to go on through this one. The wall ends at 4.7 and
        // is 3.5 high, so passing 6 without rising above 0.5 means it went through.
        BulletBase shot = Shoot(Row<HoppingBullet>(r => (r.n_SPEED, r.f_DISTANCE, r.n_THROUGH) = (10, 16, 900), b => (b.SpringValue, b.AllowRollingBack) = (spring, true)), Right);
        float highest = 0;
        Until(() =>
        {
            highest = MathF.Max(highest, shot.Transform.Position.Y);
            return shot.Transform.Position.X > 6;
        }, 2);
        Assert.True(highest < 0.5f, $"it rises to {highest}");
    }

    [Theory]
    [InlineData(1.05f, 0.1)]
    [InlineData(3, 1.6)]
    public void What_turns_at_walls_ends_soon_where_there_is_no_room_to_turn(float wall, double seconds)
    {
        // The walls' inner faces are at 0.55 and 2.5 to each side. With room to turn it runs its
        // whole reach of 16 at a speed of 10, which takes 1.6 seconds; without room it gives up
        // after about 0.1.
        Wall(0, -2, 60, 2);
        Wall(-wall, 0, 1, 6);
        Wall(wall, 0, 1, 6);
        BulletBase shot = Shoot(Row<HoppingBullet>(r => (r.n_SPEED, r.f_DISTANCE) = (10, 16), b => (b.SpringValue, b.AllowRollingBack) = (0, true)), Right);
        double from = GameTime.Now;
        Until(() => shot.bIsEnd, 3);
        Assert.Equal(seconds, GameTime.Now - from, 0.15);
    }

    [Theory]
    [InlineData(3, 9, 3)]
    [InlineData(1, 2.4f, 2)]                                               // a wall is nearer than its end: it hangs there
    public void A_ring_may_hit_on_its_way_out_in_the_air_and_on_its_way_back(float x, float wall, int hits)
    {
        Wall(wall, 0, 0.5f, 4);
        Target target = Put(x);
        // A target where it hangs is hit going out, while it hangs and coming back. With the
        // wall's face at 2.15 it hangs short of its end, and the target at 1 is out of its reach
        // there, which leaves two. Its force of 900 is not what limits the hits.
        BulletBase ring = Shoot(Row<RimeifakBullet>(r => (r.n_THROUGH, r.f_DISTANCE) = (900, 3)), Right);
        Until(() => ring.bIsEnd, 5);
        Assert.Equal(hits, target.Lost.Count);
    }

    /// <summary>Pushed along its way, whoever it has reached would soon be out of it again.</summary>
    [Fact]
    public void What_draws_where_it_hangs_holds_people_in_its_middle_and_calls_others_there_once()
    {
        Shooter.IsLocalPlayer = true;
        // The linked area pulls by 2, the ring by 1, so the numbers tell which of them has pushed
        // somebody.
        int whirl = Known(77, Row(r => (r.s_MODEL, r.n_TYPE, r.n_HITBACK, r.s_FIELD) = ("area", 5, -2, "0,0,0,9,2,150,900")));
        Target before = Put(2.5f), beyond = Put(3.5f), far = Put(6);
        foreach (Target target in (Target[])[before, beyond, far]) target.AimTransform = target.Transform;
        // It hangs at 3, between the first two targets. The force of 3000 lets it strike them many
        // times.
        BulletBase bubble = Shoot(Row<RimeifakBullet>(r => (r.n_THROUGH, r.f_DISTANCE, r.n_HITBACK, r.n_LINK_SKILL) = (3000, 3, -1, whirl), ring => (ring.DefaultRadiusX, ring.HitsOn, ring.FliesOn) = (0.9f, true, false)), Right);
        Until(() => bubble.bIsEnd, 5);
        Assert.True(before.Pushes.Count > 3 && beyond.Pushes.Count > 3);
        // The first two pushes are left out. From then on the one at 2.5 is pushed right and the
        // one at 3.5 left, which is to the middle from both sides.
        Assert.All(before.Pushes.Skip(2), push => Assert.True(push > 0));
        Assert.All(beyond.Pushes.Skip(2), push => Assert.True(push < 0));
        // The far one is out of the ring's reach and feels the linked area a single time.
        Assert.Equal([-2], far.Pushes);
    }

    [Fact]
    public void A_chain_follows_its_head_and_closes_up_when_one_is_gone()
    {
        // The tail is entered first, because the body's row needs its id, as the head's row needs
        // the body's. One head, three bodies from n_MAGAZINE and one tail make five.
        int tail = Known(73, Row<OceanSpiritBullet>(r => r.f_DISTANCE = 40)), body = Known(72, Row<OceanSpiritBullet>(r => (r.n_MAGAZINE, r.n_LINK_SKILL, r.f_DISTANCE) = (3, tail, 40)));
        BulletBase head = Shoot(Row<OceanSpiritBullet>(r => (r.n_LINK_SKILL, r.f_DISTANCE) = (body, 40)), Right);
        Assert.Equal(5, Out<OceanSpiritBullet>().Count());
        Frames(70);
        float[] places = [.. Out<OceanSpiritBullet>().Select(one => head.Transform.Position.X - one.Transform.Position.X).Order()];
        // The head is 1 ahead of the first body, the bodies are 0.75 apart, and the tail is 0.85
        // behind the last one.
        Assert.Equal([0, 1, 1.75f, 2.5f, 3.35f], places, (a, b) => MathF.Abs(a - b) < 0.05f);
        Out<OceanSpiritBullet>().Single(one => MathF.Abs(head.Transform.Position.X - one.Transform.Position.X - 1.75f) < 0.1f).BackToPool();
        Frames(30);
        // With the middle body gone the last one moves up to 1.75, and the tail follows at 1.75 +
        // 0.85 = 2.6.
        Assert.Equal([0, 1, 1.75f, 2.6f], Out<OceanSpiritBullet>().Select(one => head.Transform.Position.X - one.Transform.Position.X).Order(), (a, b) => MathF.Abs(a - b) < 0.05f);
    }

    [Fact]
    public void What_stays_on_its_target_strikes_him_and_his_neighbours_again_and_again()
    {
        Data.TRACKING_TABLE_DICT[6] = new() { n_ID = 6, f_RANGE = 12, n_ENDTIME_1 = 100, n_ENDTIME_2 = 200, n_ENDTIME_3 = 700 };
        Target bearer = Put(3), beside = Put(4), gone = Put(9);
        BulletBase bell = ShootAt(bearer, Row<SlicingBullet>(r => (r.n_TRACKING, r.f_RANGE) = (6, 1.5f)));
        Until(() => bearer.Lost.Count == 2, 2);
        // He leaves after two strikes and feels none of the later ones, so the neighbours have to
        // be looked for again at each strike. The bearer gets all four.
        beside.Transform.Position = new(12, 0, 0);
        Until(() => bell.bIsEnd, 3);
        Assert.Equal([4, 2, 0], Hits(bearer, beside, gone));
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 0.5f)]
    public void A_line_ties_until_its_time_is_up_or_somebody_falls(bool falls, float lasts)
    {
        Data.TRACKING_TABLE_DICT[1] = new() { n_ID = 1, f_RANGE = 12 };
        Target target = Put(3);
        SKILL_TABLE row = Row<LineLinkBullet>(r => (r.n_TRACKING, r.f_EFFECT_Z) = (1, 2));
        BulletBase line = ShootAt(target, row);
        // It hurts once, when it takes hold; the check at the end shows that being tied costs
        // nothing more.
        Assert.Equal([100], target.Lost);
        // No life left counts as fallen, and the line then lets go after half a second instead of
        // the 2 from f_EFFECT_Z.
        if (falls) target.Hp = 0;
        double began = GameTime.Now;
        Until(() => line.bIsEnd, 4);
        Assert.Equal(lasts, (float)(GameTime.Now - began), 0.1f);
        Assert.Single(target.Lost);
    }

    [Fact]
    public void What_sticks_to_a_wall_bursts_there_later()
    {
        Wall(4, 0, 0.5f, 4);
        Target early = Put(3.2f, 2), late = Put(9);
        BulletBase honey = Shoot(Row<AdhesionBullet>(r => (r.f_RANGE, r.f_DISTANCE) = (2, 12), b => b.AdhesionWallTime = 1), Right);
        Frames(60);
        Assert.Equal((0, false), (early.Lost.Count, honey.bIsEnd));
        (early.Transform.Position, late.Transform.Position) = (new(9, 0, 0), new(3, 1, 0));
        Until(() => honey.bIsEnd, 2);
        Assert.Equal([0, 1], Hits(early, late));
    }

    [Fact]
    public void Where_it_meets_a_wall_it_becomes_two_that_run_along_it()
    {
        Wall(4, 0, 0.5f, 14);
        // They stand close to the wall, 4 above and 4 below where the shot meets it. The two new
        // shots go 6 far and so reach both.
        Target above = Put(3.2f, 4), below = Put(3.2f, -4);
        int along = Known(74, Row<BasicBullet>(r => (r.n_FLAG, r.f_DISTANCE) = (1, 6)));
        // Its reach is longer than the way to the wall, so it is the wall that makes it split.
        Shoot(Row<SplitBullet>(r => (r.n_LINK_SKILL, r.f_DISTANCE) = (along, 12)), Right);
        Frames(90);
        Assert.Equal([1, 1], Hits(above, below));
    }

    [Fact]
    public void A_creeping_shot_climbs_the_wall_and_goes_round_the_edge()
    {
        Wall(0, -1, 12, 1);                                                 // a floor at -0.5 from -6 to 6
        Wall(5, 1, 1, 3);                                                   // a wall on it, up to 2.5
        Target onTop = Put(5, 3.2f), behind = Put(8, 0);
        // About 4.5 along the floor and 3 up the wall leave 1.5 of its reach of 9 for the top.
        // That is enough for the one up there but not for the one behind.
        BulletBase wave = Shoot(Row<CrawlingBullet>(r => r.f_DISTANCE = 9), Right);
        Frames(2);
        // It started at 0 and has come down to a quarter above the floor.
        Assert.Equal(-0.25f, wave.Transform.Position.Y, 0.05f);
        Until(() => wave.bIsEnd, 3);
        Assert.Equal([1, 0], Hits(onTop, behind));
    }

    [Fact]
    public void One_becomes_several_that_fly_on_side_by_side()
    {
        Target[] row = [Put(6), Put(6, 2.4f), Put(6, -2.4f)];
        // The outer two fly 2.6 to each side, and the targets there reach from 1.4 to 3.4.
        Shoot(Row<DivisionBullet>(r => r.f_DISTANCE = 12, b => (b.DivisionSpace, b.DivideSpeed, b.Pause, b.DivisionTime) = (2.6f, 10, 0.1f, 0.4f)), Right);
        Frames(100);
        Assert.Equal([1, 1, 1], Hits(row));
    }

    [Fact]
    public void Whoever_is_close_gets_as_much_of_it()
    {
        // He is hit before the shot has parted and must lose as much as from all three.
        Target near = Put(0.7f);
        Shoot(Row<DivisionBullet>(r => r.f_DISTANCE = 12), Right);
        Frames(150);
        Assert.Equal(3, near.Lost.Count);
    }

    [Theory]
    [InlineData(8, 6, -1.5f, 8, 30, 0.8f)]
    [InlineData(14, 8, 2.4f, 12, 0, -1)]
    public void What_hops_gets_over_slopes_and_below_ceilings(float spring, float x, float y, float width, float turn, float height)
    {
        Wall(0, -2, 60, 2);
        // A turned block is a slope. The other is a ceiling with its lower side at 0.9, which a
        // spring of 14 would carry the shot into; there it just has to get past without ending.
        Wall(x, y, width, turn == 0 ? 3 : 2, turn);
        BulletBase shot = Shoot(Row<HoppingBullet>(r => (r.n_SPEED, r.f_DISTANCE) = (8, 40), b => b.SpringValue = spring), Right);
        Until(() => shot.bIsEnd || shot.Transform.Position.X > 8, 3);
        Assert.False(shot.bIsEnd);
        Assert.True(shot.Transform.Position.Y > height, $"it is at {shot.Transform.Position}");
    }

    /// <summary>The highest point of its hops lies in the ledge.</summary>
    [Fact]
    public void A_ledge_carries_nothing_that_hops_up_into_it()
    {
        Wall(20, 0.3f, 34, 0.8f);
        // Done before the floor is made, which has the same name. The ledge fills -0.1 to 0.7, so
        // a shot carried by it would be seen above 0.7.
        Scenes.FindObject("wall")!.Layer = Layers.Number("SemiBlock");
        Wall(0, -2, 60, 2);
        BulletBase shot = Shoot(Row<HoppingBullet>(r => (r.n_SPEED, r.f_DISTANCE) = (8, 40), b => b.SpringValue = 8), Right);
        float highest = 0;
        Until(() =>
        {
            highest = MathF.Max(highest, shot.Transform.Position.Y);
            return shot.Transform.Position.X > 12;
        }, 3);
        Assert.True(highest < 0.7f, $"it rises to {highest}");
    }

    [Theory]
    [InlineData(20)]
    [InlineData(30)]
    [InlineData(144)]
    public void What_rolls_climbs_slopes_however_few_pictures_come(int rate)
    {
        Wall(0, -2, 60, 2);
        Wall(6, -1, 8, 2, 45);
        BulletBase shot = Shoot(Row<HoppingBullet>(r => (r.n_SPEED, r.f_DISTANCE) = (8, 40), b => b.SpringValue = 0), Right);
        // Twice the rate is 2 seconds at any rate, more than enough at a speed of 8. Just the
        // length of a frame changes, and with it how far the shot moves into the slope at once.
        for (int i = 0; i < 2 * rate && !shot.bIsEnd && shot.Transform.Position.X < 7.5f; i++) Frames(1, 1f / rate);
        Assert.True(shot.Transform.Position.Y > 1, $"it ends at {shot.Transform.Position}");
    }

    [Theory]
    [InlineData(6, -1, 8, 45, 1)]
    [InlineData(9, -1, 6, 0, 1)]                                            // a step
    [InlineData(12, -1, 6, 180, 0)]                                         // it goes no farther than its row says
    public void What_walks_gets_up_on_slopes_and_steps(float x, float y, float width, float turn, float height)
    {
        Wall(0, -2, 60, 2);
        // The step's top is at 0, one above the floor, and begins at 6, before the end of its way.
        // In the last case it begins at 9, so the shot stops at 8 on the lower floor.
        Wall(x, y, width, 2, turn);
        BulletBase cup = Shoot(Row<TornadoBullet>(r => (r.n_SPEED, r.f_DISTANCE, r.s_FIELD) = (6, 8, "0,0,.2,1.8,1.8,3000,400"), b => b.MoveTrigger = 0), Right);
        Frames(120);
        // Climbing does not use up its reach: it is at x = 8 in all three cases.
        Assert.Equal(8, cup.Transform.Position.X, 0.2f);
        Assert.True(height > 0 ? cup.Transform.Position.Y > 0.9f : MathF.Abs(cup.Transform.Position.Y) < 0.1f, $"it is at {cup.Transform.Position}");
    }

    [Fact]
    public void What_walks_stops_at_a_wall()
    {
        Wall(0, -2, 60, 2);
        // The wall's face is at 4.5 and its top at 3, too high for a step, so it has to stop short
        // although its row would let it go to 8.
        Wall(5, 1, 1, 4);
        BulletBase cup = Shoot(Row<TornadoBullet>(r => (r.n_SPEED, r.f_DISTANCE, r.s_FIELD) = (6, 8, "0,0,.2,1.8,1.8,3000,400"), b => b.MoveTrigger = 0), Right);
        Frames(120);
        Assert.InRange(cup.Transform.Position.X, 3.5f, 4.5f);
    }

    [Fact]
    public void A_ring_gathers_harmless_and_then_widens_on_its_way()
    {
        Target near = Put(0.8f), above = Put(7, 2.6f);
        // The flakes could fly 99 far, so it is their middle, with its reach of 9, that has to end
        // them.
        int flake = Known(75, Row<IceRingBullet>(r => (r.n_THROUGH, r.f_DISTANCE) = (900, 99)));
        BulletBase middle = Shoot(Row<IceRingCenter>(r => (r.n_NUM_SHOOT, r.n_LINK_SKILL, r.f_DISTANCE) = (6, flake, 9)), Right);
        // All six are there but still gathering, and the near target is already among them unhurt.
        Frames(28);
        Assert.Equal((6, 0), (Out<IceRingBullet>().Count(), near.Lost.Count));
        Until(() => middle.bIsEnd, 3);
        // The upper target begins 1.6 above the way, so he is met only if the ring has widened.
        Assert.True(near.Lost.Count > 0 && above.Lost.Count > 0);
        Assert.Empty(Out<IceRingBullet>());
    }

    [Theory]
    [InlineData(12.25f)]
    [InlineData(13)]
    public void Whoever_a_ring_touches_in_its_last_moment_is_hurt_as_well(float x)
    {
        // The middle ends at 10, so he is touched by the outer edge of the ring alone, and only as
        // it ends.
        Target target = Put(x);
        int flake = Known(76, Row<IceRingBullet>(r => (r.f_RANGE, r.n_SPEED, r.f_DISTANCE) = (0.8f, 12, 99)));
        BulletBase middle = Shoot(Row<IceRingCenter>(r => (r.n_NUM_SHOOT, r.n_LINK_SKILL, r.n_SPEED, r.f_DISTANCE) = (6, flake, 12, 10)), Right);
        // Waits for the flakes as well as for their middle, as a hit may come with their end.
        Until(() => middle.bIsEnd && !Out<IceRingBullet>().Any(), 4);
        Assert.NotEmpty(target.Lost);
    }

    /// <summary>The numbers go round in 32 bits; every player's game must find the same ones.</summary>
    [Theory]
    [InlineData(1, 0, 141)]
    [InlineData(1, 141, 150)]
    [InlineData(100000, 179, 150)]
    public void Angles_follow_from_the_seed(int seed, int last, int next) => Assert.Equal(next, RandomReflectBullet.NextAngle(seed, last));

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 0)]
    [InlineData(3, -1)]
    public void A_zigzag_strays_as_far_to_each_side(float along, float off)
    {
        // One swing is 4 long and 1 high: it is up at 1, back on its way at 2 and down at 3.
        BulletBase spark = Shoot(Row<WaveBullet>(r => (r.n_SPEED, r.f_DISTANCE) = (6, 99), b => (b.Cycle, b.Amplitude, b.SpeedMulti) = (4, 1, 1)), Right);
        Until(() => spark.Transform.Position.X >= along - 0.01f, 2);
        Assert.Equal(off, spark.Transform.Position.Y, 0.12f);
    }

    [Fact]
    public void What_parts_closes_in_on_the_way_ahead_unless_it_has_a_target()
    {
        Data.TRACKING_TABLE_DICT[3] = new() { n_ID = 3, f_RANGE = 12, n_POWER = 80, n_BEGINTIME_1 = 70, n_ENDTIME_1 = 1500 };
        Target far = Put(10), aside = Put(4, 2.5f);
        // Two shots leave 40 degrees to each side of the way.
        SKILL_TABLE row = Row<ClosingBullet>(r => (r.n_SPEED, r.f_DISTANCE, r.n_TRACKING, r.n_NUM_SHOOT, r.n_SHOTLINE, r.f_ANGLE) = (16, 11, 3, 2, (int)ShotLine.HalfFan, 80));
        Shoot(row, Right);
        Until(() => !Out<ClosingBullet>().Any(), 2);
        // Without a target both come together again on the one straight ahead and leave alone the
        // one beside the way.
        Assert.Equal([2, 0], Hits(far, aside));
        ShootAt(aside, row);
        Until(() => !Out<ClosingBullet>().Any(), 2);
        // These are totals: the first pair has hit the far one twice, and now the second pair has
        // hit the one it was given.
        Assert.Equal([2, 2], Hits(far, aside));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)]
    public void What_looks_for_somebody_by_itself_leaves_alone_whom_the_floor_hides(bool divides, int hits)
    {
        Data.TRACKING_TABLE_DICT[3] = new() { n_ID = 3, f_RANGE = 12, n_POWER = 170, n_TARGET = 2, n_ENDTIME_1 = 2500 };
        // The one below is nearer, 5 units against 9, so it takes the floor between, from -2 to
        // -1.5, to make the shot choose the other.
        Target ahead = Put(9), below = Put(4, -3);
        foreach (Target one in new[] { ahead, below }) (one.AimTransform, one.AutoAimType, one.AllowAutoAim) = (one.Transform, AimTargetType.Enemy, true);
        Wall(0, -1.75f, 60, 0.5f);
        void Far(SKILL_TABLE row) => (row.n_TRACKING, row.f_DISTANCE) = (3, 14);
        // One that divides becomes three, and all of them must keep away from the hidden one,
        // hence 3 hits ahead.
        Shoot(divides ? Row<DivisionBullet>(Far) : Row(Far), Right);
        Frames(200);
        Assert.Equal([hits, 0], Hits(ahead, below));
    }

    /// <summary>A bell rings on whoever is near: it has no way to fly.</summary>
    [Fact]
    public void Nothing_hides_a_drawer_that_is_a_wall_itself_nor_anybody_from_a_bell()
    {
        Data.TRACKING_TABLE_DICT[3] = new() { n_ID = 3, f_RANGE = 12, n_POWER = 170, n_TARGET = 2, n_ENDTIME_1 = 800, n_ENDTIME_2 = 900 };
        Target drawer = Put(5, 3), below = Put(-3, -3);
        foreach (Target one in new[] { drawer, below }) (one.AimTransform, one.AutoAimType, one.AllowAutoAim) = (one.Transform, AimTargetType.Enemy, true);
        var side = new SceneObject("side") { Layer = Layers.Number("Block") };
        // Keeps its own place at zero, so the block lies right on the drawer. It would hide him if
        // his own parts counted as walls.
        side.Transform.SetParent(drawer.Transform, false);
        side.Add<BoxCollider2D>().Size = new(0.5f, 2);
        Wall(0, -1.5f, 60, 0.5f);
        Shoot(Row(r => (r.n_TRACKING, r.f_DISTANCE) = (3, 14)), Right);
        Frames(60);
        // Takes the drawer out of the choice, which leaves the one below the floor for the bell.
        // It gets no target from the test and has to find him itself, floor or not.
        drawer.AllowAutoAim = false;
        Shoot(Row<LockingBullet>(r => (r.n_TRACKING, r.f_RANGE) = (3, 1.5f)), Right);
        Frames(100);
        Assert.Equal([1, 1], Hits(drawer, below));
    }
}
