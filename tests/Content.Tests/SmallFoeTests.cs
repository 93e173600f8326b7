using Varno.Battle;
using Varno.Content.Mobs;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>What single small foes are for, and whom their tricks reach.</summary>
public class SmallFoeTests : DuelFixture
{
    private const int Walk = 2 * Second;

    private EnemyControllerBase Meet(int id, float away = 5)
    {
        Begin();
        return Meet(Foe(id), new(1, Away: away));
    }

    /// <summary>Two seconds there, two seconds back.</summary>
    private void Pace()
    {
        Prey.Down.Clear();
        Prey.Down.Add(GameLogicUpdateManager.GameFrame / Walk % 2 == 1 ? ButtonId.LEFT : ButtonId.RIGHT);
    }

    [Fact]
    public void Shots_go_by_whom_nobody_can_hurt()
    {
        const int TimerToad = 6511, MirrorPage = 6711, HookOwl = 5561, IcicleSleeper = 5501, ShutterPorter = 4321;
        foreach (int id in (ReadOnlySpan<int>)[TimerToad, MirrorPage, HookOwl, IcicleSleeper, ShutterPorter])
        {
            EnemyControllerBase foe = Meet(id);
            Ticks(10);
            Assert.False(foe.AllowAutoAim || foe.Controller.Collider2D.ComponentEnabled, foe.GetSOBName());
        }
    }

    [Fact]
    public void Nobody_turns_his_back_on_whom_he_looks_at()
    {
        Begin();
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false))
        {
            EnemyControllerBase foe = Meet(row, new(1));
            foreach (int side in (ReadOnlySpan<int>)[1, -1])
            {
                foe.SetPositionAndRotation(new(5, 0.5f, 0), side < 0);
                if (foe.ModelTransform is { } model && Vector3.Transform(Vector3.UnitZ, model.Rotation).X * side < 0) faults.Add($"{row.n_ID} {row.s_NAME} to side {side}");
            }
            foe.BackToPool();
        }
        Faults.None(faults);
    }

    [Fact]
    public void Whoever_appears_where_somebody_stands_can_be_seen_before_it_hurts()
    {
        Begin();
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false).Where(row => row.s_BORNFX != "null"))
            foreach (float away in (ReadOnlySpan<float>)[0, 1.5f, 3.2f])
                if (Hits(Watch(Meet(row.n_ID, away), new(1), Second / 2)) > 0) faults.Add($"{row.n_ID} {row.s_NAME}, {away} away");
        Faults.None(faults);
    }

    [Theory]
    [InlineData(3341, 5, true, "Thimble Fly")]
    [InlineData(6571, 7, false, "Mole Brother")]
    public void Who_waits_or_walks_is_hit(int id, float away, bool walks, string name) =>
        Assert.True(Hits(Watch(Meet(id, away), new(1), 40 * Second, walks ? Pace : null)) > 0, $"{name} hit nobody");

    [Fact]
    public void What_is_thrown_comes_down_on_somebody_below_a_low_ceiling()
    {
        const int SpoonThrower = 1101;
        EnemyControllerBase thrower = Meet(SpoonThrower, 6);
        Block(3, 3.2f, 6, 0.5f);
        Assert.True(Hits(Watch(thrower, new(1), 10 * Second)) > 0);
    }

    /// <summary>Its mouth is before the street, and whoever stands close to it is far behind that.</summary>
    [Fact]
    public void No_shot_flies_out_of_the_street()
    {
        const int hookGecko = 4561;
        Meet(hookGecko, 0.8f);
        Until(static () => Scenes.FindAll<BasicBullet>().Any(static shot => !shot.bIsEnd), within: 3);
        Assert.Equal(0, Scenes.FindAll<BasicBullet>().First(static shot => !shot.bIsEnd).Direction.Z);
    }

    [Fact]
    public void An_icicle_breaks_on_whoever_touches_it_up_there()
    {
        const int IcicleSleeper = 5501;
        EnemyControllerBase icicle = Meet(IcicleSleeper, away: 0);
        Ticks(Second);
        Assert.False(icicle.InGame);
    }

    [Fact]
    public void Nobody_comes_back_from_a_pit_onto_a_mat_that_is_about_to_ring()
    {
        const int TimerToad = 6511;
        EnemyControllerBase mat = Meet(TimerToad, away: 0);
        mat.SetPositionAndRotation(Prey.Transform.Position, true);
        Ticks(Second);
        Assert.True(mat.InGame);
        Prey.DeadAreaLockInput = true;
        Ticks(Second);
        Assert.False(mat.InGame);
    }

    [Fact]
    public void A_hopper_rests_only_when_it_has_just_come()
    {
        const int JarHopper = 1031, Leaps = (int)Mobs.JarHopper.MainStatus.JumpStart;
        List<Moment> fight = Watch(Meet(JarHopper, 4), new(1), 20 * Second);
        Assert.InRange(fight.Where((now, tick) => tick > 0 && now.Status == Leaps && fight[tick - 1].Status != Leaps).Count(), 8, 20);
    }

    [Fact]
    public void Only_an_empty_kettle_has_to_fill_up_after_a_stun()
    {
        const int kettleBat = 1051;
        EnemyControllerBase bat = Meet(kettleBat);
        Assert.Equal([true, false], [FliesAfterStun(KettleBat.EmState.RUN_NET), FliesAfterStun(KettleBat.EmState.IDLE_NULL)]);

        bool FliesAfterStun(KettleBat.EmState status)
        {
            Until(() => bat.CheckActStatus((int)status, 0), within: 10);
            bat.SetStun(true, true);
            Ticks(10);
            bat.SetStun(false, true);
            Ticks(10);
            return !bat.CheckActStatus((int)KettleBat.EmState.IDLE_NULL, 0);
        }
    }

    [Fact]
    public void A_knife_dashes_out_of_the_corners_of_its_room_and_stays_there()
    {
        const int FishKnife = 6751;
        List<Moment> fight = Watch(Meet(FishKnife, 9), new(1), 90 * Second, Pace);
        Assert.Equal(90 * Second, fight.Count);
        Assert.All(fight, now => Assert.InRange(now.X, -18_000, 18_000));
        Assert.Contains(fight, now => Math.Abs(now.X) > 15_500);
    }

    [Fact]
    public void A_lid_keeps_off_only_what_comes_from_ahead()
    {
        const int ButterdishBeetle = 2261;
        EnemyControllerBase beetle = Meet(ButterdishBeetle);
        Ticks(5);
        Assert.Equal([0, 1, 1], [Lost(1), Lost(-1), Lost(0)]);

        int Lost(float x)
        {
            int before = beetle.Hp;
            return before - beetle.Hurt(new() { dmg = 1, S_Direction = new(x, 0, 0) });
        }
    }

    [Fact]
    public void Stones_of_a_shell_that_nobody_needs_any_more_fall_down()
    {
        const int SugarToad = 3311, Stones = 4;
        EnemyControllerBase toad = Meet(SugarToad);
        BasicBullet[] stones = [];
        Until(() =>
        {
            toad.Hurt(new() { dmg = toad.MaxHp / 100 });
            stones = [.. Scenes.FindAll<BasicBullet>().Where(shot => !shot.bIsEnd && shot.refPBMShooter == toad.selfBuffManager)];
            return stones.Length == Stones;
        }, within: 20);
        toad.Kill();
        Assert.All(stones, stone => Assert.Equal(-Vector3.UnitY, stone.Direction));
    }

    [Fact]
    public void A_toad_hangs_where_it_has_lost_its_shell()
    {
        const int SugarToad = 3311;
        EnemyControllerBase toad = Meet(SugarToad);
        toad.SetPositionAndRotation(new(5, 4, 0), true);
        toad.Hurt(new() { dmg = toad.MaxHp });
        Assert.All(Watch(toad, new(1), 2 * Second).Skip(5), now => Assert.Equal((4000, (int)Mobs.SugarToad.MainStatus.Recover), (now.Y, now.Status)));
    }

    /// <summary>Every player tells the others of his hits. Neither late nor made up news move a foe, or mend it.</summary>
    [Theory]
    [InlineData(-1_000_000_000, false)]
    [InlineData(0, false)]
    [InlineData(1_000_000_000, true)]
    public void A_told_hit_breaks_a_shell_and_does_nothing_else(int damage, bool breaks)
    {
        const int sugarToad = 3311;
        EnemyControllerBase toad = Meet(sugarToad);
        VInt3 place = toad.Controller.LogicPosition;
        toad.UpdateStatus((int)SugarToad.MainStatus.Crack, JsonHelper.Serialize(new StageNetSyncObj.NetSyncData { nParam0 = damage, SelfPosX = 900_000, SelfPosY = 900_000 }), null);
        Assert.Equal(place, toad.Controller.LogicPosition);
        int health = toad.Hp, hits = breaks ? 1 : toad.MaxHp;
        for (int i = 0; i < 2; i++)
        {
            toad.Hurt(new() { dmg = hits });
            Frames(5);
        }
        Assert.InRange(toad.Hp, 0, health - 1);
    }

    [Fact]
    public void A_gecko_that_finds_nothing_to_hold_falls()
    {
        const int PuttyGecko = 4571;
        EnemyControllerBase gecko = Meet(PuttyGecko);
        gecko.SetPositionAndRotation(new(5, 6, 0), true);
        Until(() => gecko.Transform.Position.Y < 0.2f, within: 4);
        Assert.True(Hits(Watch(gecko, new(1), 20 * Second)) > 0, "it only lies there");
    }

    [Fact]
    public void A_gecko_turns_back_above_a_ledge_on_its_wall()
    {
        const int SoapGecko = 2591;
        EnemyControllerBase gecko = Meet(SoapGecko);
        Block(13, 3, 3, 0.5f, "SemiBlock");
        gecko.SetPositionAndRotation(new(13.5f, 5, 0), true);
        Assert.Contains(Watch(gecko, new(1), 20 * Second).Skip(10 * Second), now => now.Y > 8000);
    }

    [Fact]
    public void Whoever_flies_after_a_hero_finds_him_below_a_ledge()
    {
        const int LampMoth = 1011, SpongeSquid = 2521, ThimbleFly = 3341, PipBee = 3521;
        foreach (int id in (ReadOnlySpan<int>)[LampMoth, SpongeSquid, ThimbleFly, PipBee])
        {
            EnemyControllerBase foe = Meet(id, away: 1);
            Block(0, 2.6f, 8, 0.4f, "SemiBlock");
            foe.SetPositionAndRotation(new(1, 5, 0), true);
            Assert.True(Hits(Watch(foe, new(1), 20 * Second)) > 0, $"{foe.GetSOBName()} stays up there");
        }
    }

    [Fact]
    public void Whoever_flies_after_a_hero_finds_him_behind_a_block()
    {
        const int LampMoth = 1011, SpongeSquid = 2521, BasketStork = 2571, ThimbleFly = 3341;
        foreach (int id in (ReadOnlySpan<int>)[LampMoth, SpongeSquid, BasketStork, ThimbleFly])
        {
            EnemyControllerBase foe = Meet(id);
            Block(2.5f, 1, 1, 2);
            Assert.True(Hits(Watch(foe, new(1), 20 * Second)) > 0, $"{foe.GetSOBName()} stays behind it");
        }
    }

    [Fact]
    public void Whoever_hops_comes_past_a_low_ledge()
    {
        const int HoopHopper = 2251, ButtonRunner = 5541;
        foreach (int id in (ReadOnlySpan<int>)[HoopHopper, ButtonRunner])
        {
            EnemyControllerBase foe = Meet(id);
            Block(2.5f, 1.5f, 2, 1, "SemiBlock");
            Assert.True(Hits(Watch(foe, new(1), 20 * Second)) > 0, $"{foe.GetSOBName()} stays behind it");
        }
    }

    /// <summary>As sluices do: no way leads over it.</summary>
    [Fact]
    public void Whoever_flies_after_a_hero_finds_him_behind_what_hangs_between_them()
    {
        const int LampMoth = 1011, SpongeSquid = 2521, ThimbleFly = 3341;
        foreach (int id in (ReadOnlySpan<int>)[LampMoth, SpongeSquid, ThimbleFly])
        {
            EnemyControllerBase foe = Meet(id);
            Block(2.5f, 53, 1, 100);
            foe.SetPositionAndRotation(new(5, 5, 0), true);
            Assert.True(Hits(Watch(foe, new(1), 20 * Second)) > 0, $"{foe.GetSOBName()} stays behind it");
        }
    }

    [Fact]
    public void A_wick_goes_off_on_whom_it_falls()
    {
        const int FuseAnt = 4935;
        var ant = (BobbinAnt)Meet(FuseAnt, away: 0);
        ant.SetPositionAndRotation(new(0, 5, 0), true);
        ant.SetParameter(-1, -1, VInt3.zero);
        List<Moment> fall = Watch(ant, new(1), Second);
        Assert.True(fall.Find(now => now.Hits > 0) is { Y: > 0 }, "it falls through him");
    }

    /// <summary>A fight has a wall at either edge of its picture, and a ceiling for whoever flies.</summary>
    [Fact]
    public void Nobody_clings_to_the_edges_of_a_fight_or_hangs_below_its_ceiling()
    {
        const int BobbinAnt = 4933, SconceToad = 6311, ForkDessert = 6741;
        foreach (int id in (ReadOnlySpan<int>)[BobbinAnt, SconceToad])
        {
            EnemyControllerBase foe = Meet(id);
            foreach (int side in (int[])[-1, 1]) Block(side * 6.5f, 5, 1, 12, "BlockEnemy");
            if (id == SconceToad) foe.SetPositionAndRotation(new(5.5f, 3, 0), true);
            Assert.All(Watch(foe, new(1), 6 * Second).Skip(Second), now => Assert.True(now.Y < 1000, $"{foe.GetSOBName()} is {now.Y} high"));
        }
        EnemyControllerBase fork = Meet(ForkDessert, 1);
        fork.SetPositionAndRotation(new(1, 6, 0), true);
        fork.Motion.Sky = (0, 4);
        List<Moment> fight = Watch(fork, new(1), 30 * Second);
        Assert.True(Hits(fight) > 3, $"it struck {Hits(fight)} times");
    }

    [Fact]
    public void Whoever_is_fixed_somewhere_stays_there()
    {
        const int ShutterPorter = 4321, FeastMoth = 1511, FuseEel = 4581, TapClerk = 2211, JamHive = 3511, SconceToad = 6311, KeyholeSpy = 6501, OldKettleBat = 6611;
        foreach (int id in (ReadOnlySpan<int>)[ShutterPorter, FeastMoth, FuseEel, TapClerk, JamHive, SconceToad, KeyholeSpy, OldKettleBat])
        {
            EnemyControllerBase foe = Meet(id);
            Ticks(2);
            VInt3 before = foe.Controller.LogicPosition;
            foe.HitBack(3, Vector3.UnitX);
            VarnoBattleUtility.GlobalVelocityExtra = new(2000, 0, 0);
            Ticks(20);
            Assert.True(before.x == foe.Controller.LogicPosition.x, foe.GetSOBName());
        }
    }

    [Fact]
    public void A_yo_yo_is_seen_where_it_hits()
    {
        const int YoYoClown = 6321;
        EnemyControllerBase clown = Meet(YoYoClown, 9);
        (Transform disc, Transform blow) = (clown.Transform.FindDeep("Upper")!, clown.Transform.FindDeep("UpperBullet")!);
        List<float> heights = [];
        for (int i = 0; i < 300; i++)
        {
            Frames(1);
            heights.Add(disc.Position.Y - clown.Transform.Position.Y);
            Assert.InRange(disc.Position.Y - blow.Position.Y, -0.4f, 0.4f);
        }
        Assert.True(heights.Max() > heights.Min() + 2, "it hangs there");
    }

    /// <summary>Nothing that flies hangs in the air like a picture on a wall.</summary>
    [Fact]
    public void Wasps_and_gulls_sway_where_they_hang_and_on_their_rounds()
    {
        const int PepperWasp = 3561, SpyglassGull = 2221;
        Assert.InRange(Sways(PepperWasp, []), 150, 600);
        Assert.InRange(Sways(SpyglassGull, [new(14, 3, 0), new(20, 3, 0)]), 300, 1600);
        Assert.InRange(Sways(PepperWasp, [new(15, 3, 0)]), 150, 600);
        Assert.InRange(Sways(SpyglassGull, [new(15, 3, 0)]), 300, 1600);

        int Sways(int id, Vector3[] round)
        {
            EnemyControllerBase foe = Meet(id, 14);
            foe.SetPositionAndRotation(new(14, 3, 0), true);
            if (round.Length > 0) foe.SetPatrolPath(true, 0, round);
            Ticks(10 * Second);
            List<int> heights = [];
            for (int i = 0; i < 5 * Second; i++)
            {
                Ticks(1);
                heights.Add(foe.Controller.LogicPosition.y);
            }
            return heights.Max() - heights.Min();
        }
    }

    [Theory]
    [InlineData("NoDrop", true)]
    [InlineData("", false)]
    public void Only_a_waiter_who_has_been_told_to_stays_on_his_wall(string order, bool stays)
    {
        const int TrayWaiter = 5511, Ordered = 9999;
        EnemyControllerBase waiter = Meet(TrayWaiter, 9);
        Block(9, 1, 5, 2);
        waiter.SetPositionAndRotation(new(9, 2, 0), true);
        waiter.UpdateStatus(Ordered, order, null);
        List<Moment> way = Watch(waiter, new(1), 20 * Second);
        Assert.Equal(stays, way.TrueForAll(static now => now.X is > 6000 and < 12000));
        Assert.Equal(stays ? 2 : 0, waiter.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void Whoever_clings_stays_on_the_surface_that_its_stage_names()
    {
        const int HookGecko = 4561, SconceToad = 6311;
        foreach (int id in (ReadOnlySpan<int>)[HookGecko, SconceToad])
        {
            EnemyControllerBase foe = Meet(id, 9);
            Block(9, 4, 4, 1);
            foe.TakeSurface(StickWall.OnCeiling, float.PositiveInfinity);
            Ticks(10);
            Assert.True(foe.Controller.LogicPosition.y > 1500, $"{foe.GetSOBName()} is {foe.Controller.LogicPosition.y} high");
        }
    }

    [Fact]
    public void Nothing_comes_through_a_shut_door_but_over_it_however_few_pictures_there_are()
    {
        const int BreadbinGuard = 6341;
        EnemyControllerBase guard = Meet(BreadbinGuard);
        Ticks(5);
        int health = guard.Hp;
        for (int i = 0; i < 20; i++)
        {
            Shoot(i, new(2 - i * 0.07f, 0.6f, 0), Vector3.UnitX);
            Assert.True(guard.Hp == health, $"shot {i}: {health - guard.Hp} of its health is gone");
        }
        for (int i = 0; i < 8; i++, health = guard.Hp)
        {
            Shoot(i, new(3.1f - i * 0.07f, 3.2f + i * 0.07f, 0), Vector3.Normalize(new(1, -1, 0)));
            Assert.True(guard.Hp < health, $"shot {i} from above meets the door");
        }

        void Shoot(int i, Vector3 from, Vector3 way)
        {
            SKILL_TABLE row = new() { n_ID = 1, s_MODEL = guard.EnemyWeapons[1].BulletData!.s_MODEL, n_EFFECT = 1, f_EFFECT_X = 100, n_SPEED = 14 + i % 8, f_DISTANCE = 8, s_FIELD = "null", s_USE_FX = "null", s_HIT_FX = "null", s_VANISH_FX = "null" };
            BulletBase shot = BulletBase.Take(row)!;
            shot.UpdateBulletData(row);
            shot.Active(from, way, Layers.Mask("Enemy"));
            Frames(12, 1 / 30f);
            Assert.True(shot.bIsEnd, $"shot {i} goes on");
        }
    }

    [Fact]
    public void The_crust_that_a_guard_has_thrown_goes_with_it()
    {
        const int BreadbinGuard = 6341;
        EnemyControllerBase guard = Meet(BreadbinGuard, 9);
        BasicBullet? crust = null;
        Until(() => (crust = Scenes.FindAll<BasicBullet>().FirstOrDefault(static shot => !shot.bIsEnd)) is not null, within: 8);
        guard.Kill();
        Assert.True(crust!.bIsEnd, "it flies on");
    }

    [Fact]
    public void A_gull_turns_round_before_it_lowers_its_nose_at_whoever_is_behind_it()
    {
        const int Gull = 2221;
        EnemyControllerBase gull = Meet(Gull, 4);
        gull.SetPositionAndRotation(new(4, 3, 0), false);
        List<CharacterDirection> sides = [];
        List<Moment> fight = Watch(gull, new(1), 8 * Second, over: () =>
        {
            sides.Add(gull.direction);
            return false;
        });
        int begins = fight.FindIndex(static now => now.Status == (int)SpyglassGull.MainStatus.Skill_0), turned = sides.IndexOf(CharacterDirection.LEFT);
        Assert.InRange(turned - begins, 14, 20);
        Assert.True(Hits(fight) > 0, "it hits nobody");
    }

    [Theory]
    [InlineData(-3, true)]
    [InlineData(3, false)]
    public void A_bull_runs_faster_only_for_whoever_is_before_it(float away, bool gains)
    {
        const int Bull = 4331;
        EnemyControllerBase bull = Meet(Bull, 12);
        Watch(bull, new(1), 10 * Second, over: () => bull.CheckActStatus((int)CiderBull.MainStatus.Ski, 0));
        Prey.Controller.SetLogicPosition(bull.Controller.LogicPosition + new VInt3(new Vector3(away, 0, 0)));
        Ticks(2);
        int speed = bull.Motion.Velocity.x;
        Ticks(2);
        Assert.Equal(gains, bull.Motion.Velocity.x < speed);
        // Fast enough for a wall even so: a slower one would stand there for good.
        Assert.True(speed < -6000);
    }

    [Fact]
    public void A_spy_sees_nobody_behind_it()
    {
        const int KeyholeSpy = 6501;
        EnemyControllerBase spy = Meet(KeyholeSpy);
        spy.SetPositionAndRotation(new(5, 0.5f, 0), false);
        Assert.Equal(0, Hits(Watch(spy, new(1), 20 * Second)));
    }

    /// <summary>Most stages have no Warden who would bring the line.</summary>
    [Fact]
    public void A_spy_shows_where_it_will_look()
    {
        const int KeyholeSpy = 6501;
        Meet(KeyholeSpy);
        Until(static () => Scenes.FindAll<psSwingTarget>().Any(static line => !line.IsEnd), within: 10);
    }

    [Fact]
    public void A_gun_that_is_left_alone_is_full_again()
    {
        const int Gunner = 7001;
        EnemyControllerBase carter = Meet(Gunner);
        WeaponStruct gun = carter.EnemyWeapons[0];
        Until(() => gun.MagazineRemain < gun.BulletData!.n_MAGAZINE, within: 5);
        Prey.AllowAutoAim = false;
        Ticks(4 * Second);
        Assert.Equal(gun.BulletData!.n_MAGAZINE, gun.MagazineRemain);
    }

    [Fact]
    public void Nobody_kneels_for_a_mill_that_has_run_hot()
    {
        const int MillCarter = 7191;
        EnemyControllerBase carter = Meet(MillCarter);
        int rests = 0;
        bool wasHot = false;
        List<Moment> fight = Watch(carter, new(1), 20 * Second, () => (rests, wasHot) = (carter.EnemyWeapons[0].ForceLock && !wasHot ? rests + 1 : rests, carter.EnemyWeapons[0].ForceLock));
        Assert.DoesNotContain(fight, static now => now.Status == (int)Carter.MainStatus.Crouch);
        Assert.InRange(rests, 3, 5);
        Assert.True(Hits(fight) > 5);
    }

    /// <summary>Who looks ahead first, and only then behind it, has no eyes in its back for whoever comes nearer there.</summary>
    [Theory]
    [InlineData(1091, 4, 1.5f, "Brick Mole")]
    [InlineData(1101, 6, 2.5f, "Spoon Thrower")]
    public void Between_two_heroes_it_means_whom_it_has_before_it(int id, float away, float nearer, string name)
    {
        Begin();
        Hero behind = Arrive(away + nearer);
        Fight.Now.Players.Add(behind);
        behind.AllowAutoAim = true;
        EnemyControllerBase foe = Meet(Foe(id), new(1, Away: away));
        Until(static () => Scenes.FindAll<BasicBullet>().Any(static shot => !shot.bIsEnd), within: 10);
        Assert.True(foe.direction == CharacterDirection.LEFT, $"{name} has turned round");
    }

    /// <summary>Ticks from one shot to the next, at somebody who stands there.</summary>
    [Theory]
    [InlineData(1061, 0, 52, "Pipe Snake")]
    [InlineData(3531, 1, 38, "Vase Cobra")]
    [InlineData(3541, 1, 51, "Ladle Swallow")]
    [InlineData(5301, 1, 86, "Sugarloaf Dancer")]
    [InlineData(6331, 2, 105, "Samovar Sergeant")]
    public void Each_has_a_pace_of_its_own(int id, int slot, int pace, string name)
    {
        EnemyControllerBase foe = Meet(id);
        UpdateTimer sinceShot = foe.EnemyWeapons[slot].LastUseTimer;
        List<int> shots = [];
        long before = long.MaxValue;
        Watch(foe, new(1), 20 * Second, () =>
        {
            if (sinceShot.IsStarted() && sinceShot.GetMillisecond() < before) shots.Add(GameLogicUpdateManager.GameFrame);
            before = sinceShot.IsStarted() ? sinceShot.GetMillisecond() : long.MaxValue;
        });
        Assert.True(shots.Count > 3, $"{name} shot {shots.Count} times");
        Assert.All(shots.Zip(shots.Skip(1), static (one, next) => next - one), ticks => Assert.InRange(ticks, pace - 2, pace + 2));
    }

    [Fact]
    public void A_squid_follows_whom_it_has_seen_farther_than_it_sees()
    {
        const int SpongeSquid = 2521;
        EnemyControllerBase squid = Meet(SpongeSquid);
        Until(() => ((PhasedEnemy)squid).Is(Mobs.SpongeSquid.MainStatus.Move), within: 2);
        Prey.Controller.SetLogicPosition(new(new Vector3(-8, 0, 0)));
        Until(() => Prey.IsStun, within: 8);
    }

    [Fact]
    public void A_boat_shoots_before_it_is_there_also_when_it_has_just_turned_round()
    {
        const int SauceboatDriver = 2301;
        EnemyControllerBase boat = Meet(SauceboatDriver, 9);
        UpdateTimer sinceShot = boat.EnemyWeapons[0].LastUseTimer;
        List<float> away = [];
        long before = long.MaxValue;
        Watch(boat, new(1), 20 * Second, () =>
        {
            if (sinceShot.IsStarted() && sinceShot.GetMillisecond() < before) away.Add(MathF.Abs(boat.Transform.Position.X - Prey.Transform.Position.X));
            before = sinceShot.IsStarted() ? sinceShot.GetMillisecond() : long.MaxValue;
        });
        Assert.True(away.Count > 4, $"it shot {away.Count} times");
        Assert.All(away, way => Assert.InRange(way, 2, 4));
    }

    [Fact]
    public void A_boat_that_loses_its_driver_half_round_comes_round_first()
    {
        const int SauceboatDriver = 2301, Driver = 1;
        EnemyControllerBase boat = Meet(SauceboatDriver, 9);
        Block(-14, 2, 2, 4);
        boat.SetPositionAndRotation(new(-6, 0, 0), true);
        Watch(boat, new(1), 20 * Second, () =>
        {
            if (boat.CheckActStatus((int)Mobs.SauceboatDriver.MainStatus.Drift, 0)) boat.Hurt(new() { dmg = boat.MaxHp / 2, nSubPartID = Driver });
        });
        Assert.True(boat.Transform.Position.X > 0, $"it is at {boat.Transform.Position.X}");
    }

    [Fact]
    public void A_beetle_stops_to_turn_at_both_ends_of_its_round()
    {
        const int TiedBeetle = 2551;
        EnemyControllerBase beetle = Meet(TiedBeetle, 8);
        beetle.SetPatrolPath(true, 0, [new(5, 2, 0), new(10, 2, 0)]);
        List<Moment> round = Watch(beetle, new(1), 12 * Second);
        int[] still = [.. Enumerable.Range(1, round.Count - 1).Where(i => round[i].X == round[i - 1].X)];
        Assert.InRange(still.Length, 3 * 15, 5 * 19);
    }

    [Fact]
    public void A_loud_note_flies_at_whoever_is_above()
    {
        const int BandCarter = 7081;
        EnemyControllerBase carter = Meet(BandCarter);
        Block(0, 1.5f, 2, 3);
        Prey.Controller.SetLogicPosition(new(new Vector3(0, 3, 0)));
        Ticks(5);
        ((PhasedEnemy)carter).Go(Carter.MainStatus.SpecialMotion);
        BasicBullet? note = null;
        Until(() => (note = Array.Find(Scenes.FindAll<BasicBullet>(), shot => !shot.bIsEnd)) is not null, within: 3);
        Assert.True(note!.Direction is { X: < -0.5f, Y: > 0.2f } && note.Transform.Position.X < carter.Transform.Position.X, $"it flies {note.Direction} from {note.Transform.Position}");
    }

    /// <summary>Goes up between ticks, as lifts do.</summary>
    private sealed class Rising : Component
    {
        private const float Step = 0.016f;
        private Riders _riders = null!;

        protected override void OnStarted() => _riders = new(SceneObject);

        protected override void OnFrame()
        {
            for (int i = 0; i < 2; i++)
            {
                Transform.Position += new Vector3(0, Step, 0);
                _riders.Carry(new(0, Step, 0), null);
            }
        }
    }

    [Fact]
    public void Whoever_decides_something_on_a_lift_is_still_on_it()
    {
        const int WheelGunner = 1021;
        EnemyControllerBase gunner = Meet(WheelGunner);
        SceneObject lift = Block(5, -0.25f, 6, 0.5f, "SemiBlock");
        lift.Add<Rising>();
        Frames(120, 1 / 30f);
        StandsOnIt();

        // What a host tells is from a moment ago, when his lift was lower.
        VInt3 own = gunner.Controller.LogicPosition;
        var said = new StageNetSyncObj.NetSyncData { SelfPosX = own.x, SelfPosY = own.y - 150, TargetPosX = own.x - 1000, TargetPosY = own.y, nSide = -1 };
        gunner.bWaitNetStatus = false;
        gunner.UpdateStatus(0, JsonHelper.Serialize(said), null);
        Frames(6, 1 / 30f);
        StandsOnIt();

        void StandsOnIt() => Assert.InRange(gunner.Controller.LogicPosition.vec3.Y - lift.Transform.Position.Y, 0.2f, 0.3f);
    }

    [Fact]
    public void A_carter_off_duty_stands_where_he_wanted_to_go()
    {
        const int IdleCarter = 7101;
        EnemyControllerBase carter = Meet(IdleCarter);
        Until(() => MathF.Abs(carter.Transform.Position.X) < 0.3f, within: 6);
        Ticks(10);
        List<Moment> stands = Watch(carter, new(1), 3 * Second);
        Assert.Single(stands.Select(now => now.X).Distinct());
    }

    /// <summary>He steps out of his light, fades in, and only then looks for somebody.</summary>
    [Fact]
    public void Whoever_comes_by_a_door_is_seen_whole_before_he_does_anything()
    {
        const int LampCarter = 7041, LateSamovar = 6551, BlotFly = 6701, DoorstopDog = 4591;
        foreach (int id in (ReadOnlySpan<int>)[LampCarter, LateSamovar, BlotFly, DoorstopDog])
        {
            EnemyControllerBase foe = Meet(id, 3);
            if (id == LampCarter) Until(() => foe.ModelTransform!.SceneObject.IsOn);
            Assert.False(id == LampCarter && foe.AllowAutoAim, "he can be hit before he is there");
            CharacterMaterial look = foe.SceneObject.GetBelow<CharacterMaterial>(includeOff: true)!;
            Until(() => Prey.Hp < Prey.MaxHp || Scenes.FindAll<BasicBullet>().Any(static shot => !shot.bIsEnd), within: 12);
            Assert.True(look.GetDissolveValue() < 0.01f, $"{foe.GetSOBName()} begins while {look.GetDissolveValue():P0} of it is missing");
        }
    }

    [Fact]
    public void A_knife_flies_where_it_pointed_when_it_was_hit()
    {
        const int FishKnife = 6751;
        var knife = (PhasedEnemy)Meet(FishKnife, 6);
        knife.SetPositionAndRotation(new(6, 4, 0), true);
        knife.Go(Mobs.FishKnife.MainStatus.Skill2);
        Transform blade = knife.ModelTransform!.FindDeep("Bip")!;
        Until(() => knife.Animator!.Current().NormalizedTime > 0.6f, within: 3);
        Vector3 pointed = Vector3.Transform(Vector3.UnitZ, blade.Rotation);
        knife.Hurt(new() { dmg = 1 });
        Until(() => knife.Is(Mobs.FishKnife.MainStatus.Skill3) && knife.Motion.Velocity != VInt3.zero, within: 3);
        foreach (Vector3 way in (ReadOnlySpan<Vector3>)[knife.Motion.Velocity.vec3, Vector3.Transform(Vector3.UnitZ, blade.Rotation)])
            Assert.True(Vector3.Dot(Vector3.Normalize(way with { Z = 0 }), Vector3.Normalize(pointed with { Z = 0 })) > 0.9f, $"it pointed {pointed}, and goes {way}");
    }

    [Fact]
    public void A_whale_on_a_ceiling_stays_there_and_spouts_down()
    {
        const int TeapotWhale = 2201;
        Begin();
        EnemyControllerBase whale = Meet(Foe(TeapotWhale), new(1, Away: 0));
        Block(0, 6, 5, 1);
        whale.BackToPool();
        Ticks(20);
        whale.UpdateEnemyID(TeapotWhale);
        whale.SetPositionAndRotation(new(0, 2, 0), true);
        whale.TakeSurface(StickWall.OnCeiling, 20);
        whale.SetActive(true);
        Assert.True(Hits(Watch(whale, new(1), 10 * Second)) > 0, "it hits nobody below it");
        Assert.InRange(whale.Controller.Collider2D.Bounds.Max.Y, 5.4f, 5.51f);
    }

    /// <summary>Whoever comes back has a new copy of it, which still stands on the floor. And once it has gone, the next one of its kind is told anew what its stage wants.</summary>
    [Fact]
    public void A_gecko_hangs_where_it_has_gone_meanwhile_and_forgets_it_with_its_life()
    {
        const int HookGecko = 4561;
        Begin();
        EnemyControllerBase gecko = Meet(Foe(HookGecko), new(1, Away: 6));
        Block(6, 6, 5, 1);
        gecko.TakeSurface(StickWall.OnCeiling, 20);
        gecko.SetFloatParameter(0);
        Assert.True(HangsDown());
        var state = new StateText();
        gecko.Pass(state);
        Vector3 place = gecko.Transform.Position;
        gecko.BackToPool();
        Ticks(20);
        gecko.UpdateEnemyID(HookGecko);
        gecko.SetPositionAndRotation(new(6, 0.5f, 0), true);
        gecko.SetActive(true);
        Ticks(2);
        Assert.False(HangsDown());
        gecko.Pass(new StateText(state.ToString()));
        Assert.Equal((true, place.Y), (HangsDown(), gecko.Controller.LogicPosition.vec3.Y));

        bool HangsDown() => Vector3.Transform(Vector3.UnitY, gecko.ModelTransform!.Rotation).Y < -0.9f;
    }

    /// <summary>What hangs over a hero's fireplace is also what a Carter holds, and every kind of it hits somebody.</summary>
    [Fact]
    public void A_carter_shoots_with_what_his_row_has_put_into_his_hands()
    {
        const int Carter = 7001;
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false).Where(row => row.s_MODEL == Foe(Carter).s_MODEL && row.s_AI == Foe(Carter).s_AI))
        {
            Begin();
            EnemyControllerBase carter = Meet(row, new(1, Away: 4));
            string[] held = [.. carter.SceneObject.GetAllBelow<Figure>().Select(static figure => figure.SceneObject.Name)];
            int most = 0;
            List<Moment> fight = Watch(carter, new(1), 15 * Second, over: () => { most = Math.Max(most, Scenes.FindAll<BasicBullet>().Count(static shot => !shot.bIsEnd)); return false; });
            if (Hits(fight) == 0) faults.Add($"{row.s_NAME} hits nobody with {string.Join(", ", held)}");
            if (held.Length != (row.n_AVATAR == 0 ? 1 : row.s_NAME == "Spice Carter" ? 3 : 2)) faults.Add($"{row.s_NAME} holds {string.Join(", ", held)}");
        }
        Faults.None(faults);
    }

    [Theory]
    [InlineData(1011, "Lamp Moth")]
    [InlineData(1021, "Wheel Gunner")]
    [InlineData(1041, "Lid Crab")]
    [InlineData(1071, "Tile Turtle")]
    [InlineData(1101, "Spoon Thrower")]
    [InlineData(2221, "Spyglass Gull")]
    [InlineData(3311, "Sugar Toad")]
    [InlineData(3511, "Jam Hive")]
    [InlineData(3551, "Button Limpet")]
    [InlineData(5311, "Mitten Boxer")]
    [InlineData(6701, "Blot Fly")]
    [InlineData(7001, "Carter")]
    public void Whoever_has_come_to_a_fight_gets_at_a_hero_at_its_other_end(int id, string name)
    {
        foreach (StageUpdate.EnemyCtrlID.Marks marks in new[] { StageUpdate.EnemyCtrlID.Marks.ShowHint, StageUpdate.EnemyCtrlID.Marks.None })
        {
            EnemyControllerBase foe = Meet(id, 13);
            Fight.Now.Foes.RemoveAll(entry => entry.mEnemy == foe);
            Fight.Now.Foes.Add(new() { mEnemy = foe, nEnemyBitParam = (int)marks });
            List<Moment> fight = Watch(foe, new(1), 12 * Second, over: () => Prey.Hp < Prey.MaxHp);
            Assert.True(Hits(fight) > 0 == (marks == StageUpdate.EnemyCtrlID.Marks.ShowHint), $"{name} has hit him {Hits(fight)} times");
        }
    }

    /// <summary>They stay where they are, and what they spray and spout flies only a few steps.</summary>
    [Theory]
    [InlineData(2271, "Vinegar Skunk")]
    [InlineData(2201, "Teapot Whale")]
    public void Who_reaches_nobody_at_the_other_end_of_a_fight_waits_for_him(int id, string name)
    {
        EnemyControllerBase foe = Meet(id, 13);
        Fight.Now.Foes.RemoveAll(entry => entry.mEnemy == foe);
        Fight.Now.Foes.Add(new() { mEnemy = foe, nEnemyBitParam = (int)StageUpdate.EnemyCtrlID.Marks.ShowHint });
        Assert.False(Shoots(), $"{name} shoots at nobody");
        foe.SetPositionAndRotation(new(Prey.Transform.Position.X + 3, 0, 0), true);
        Assert.True(Shoots(), $"{name} never shoots");

        bool Shoots()
        {
            bool shot = false;
            Watch(foe, new(1), 6 * Second, over: () => shot |= Scenes.FindAll<BasicBullet>().Any(static one => !one.bIsEnd));
            return shot;
        }
    }

    /// <summary>Half a second straight on, half a second to think, and then at whoever is there.</summary>
    [Fact]
    public void A_rocket_aims_late_and_only_once()
    {
        const int HardSamovar = 6332, Rockets = 2;
        EnemyControllerBase samovar = Meet(HardSamovar, 8);
        Vector3 from = new(6, 5, 0);
        SKILL_TABLE row = samovar.EnemyWeapons[Rockets].BulletData!;
        BulletBase rocket = BulletBase.Take(row)!;
        rocket.UpdateBulletData(row);
        rocket.Active(from, -Vector3.UnitX, Layers.Mask("Player"));
        List<Vector3> way = [];
        for (int i = 0; i < 75; i++)
        {
            Frames();
            way.Add(rocket.Transform.Position);
        }
        Assert.Equal(from.Y, way[24].Y, 2);
        Assert.True(Vector3.Distance(way[35], way[55]) < 0.01f, "it flies on while it turns");
        Assert.True(Vector3.Dot(rocket.Direction, Vector3.Normalize(Prey.AimPosition - way[55])) > 0.99f, $"it flies {rocket.Direction}");
    }

    [Fact]
    public void A_starter_is_served_every_three_seconds()
    {
        const int pepperStarter = 6721, shakes = (int)PepperStarter.MainStatus.Skill0;
        List<Moment> fight = Watch(Meet(pepperStarter), new(1), 20 * Second);
        int[] shots = [.. Enumerable.Range(1, fight.Count - 1).Where(tick => fight[tick].Status == shakes && fight[tick - 1].Status != shakes)];
        Assert.All(shots.Zip(shots.Skip(1)), two => Assert.InRange(two.Second - two.First, 3 * Second - 1, 3 * Second + 3));
    }

    [Fact]
    public void Nothing_holds_or_slows_a_louse_on_the_march()
    {
        const int marchingLouse = 4511;
        EnemyControllerBase louse = Meet(marchingLouse, 12);
        Watch(louse, new(1), 20 * Second, over: () => louse.CheckActStatus((int)YarnLouse.MainStatus.Walk, 0));
        louse.SetStun(true, true);
        louse.SetNoMove(true, true);
        int before = louse.Controller.LogicPosition.x;
        Ticks(Second);
        Assert.InRange(Math.Abs(louse.Controller.LogicPosition.x - before), 1300, 1600);
    }

    /// <summary>Its door would stay shut.</summary>
    [Fact]
    public void Nothing_that_a_hero_does_breaks_a_Fuse_Eel()
    {
        const int fuseEel = 4581, burning = 3;
        EnemyControllerBase eel = Meet(fuseEel);
        RefPassiveskill.TriggerSkill(new() { n_EFFECT = (int)SkillEffect.DMG_BYMAXHP, f_EFFECT_X = 100 }, 1, 0, Prey.selfBuffManager, eel.selfBuffManager, 100);
        Assert.Equal(1, eel.Hp);
        eel.selfBuffManager.AddBuff(burning, 100, 0, 0, Prey.sNetSerialID);
        Ticks(4 * Second);
        Assert.Equal(1, eel.Hp);
    }

    /// <summary>He has an appointment.</summary>
    [Fact]
    public void Nothing_holds_or_slows_a_crab_on_its_way_to_its_spot()
    {
        const int punctualCrab = 1541;
        EnemyControllerBase crab = Meet(punctualCrab, 12);
        Watch(crab, new(1), 20 * Second, over: () => crab.CheckActStatus((int)LidCrab.MainStatus.Walk, 0));
        crab.SetStun(true, true);
        VarnoBattleUtility.GlobalVelocityExtra = new(2000, 0, 0);
        int before = crab.Controller.LogicPosition.x;
        Ticks(Second);
        Assert.InRange(Math.Abs(crab.Controller.LogicPosition.x - before), 2700, 3100);
    }

    [Fact]
    public void A_wasp_seasons_its_stops_there_and_back_and_never_turns_on_its_way_up()
    {
        const int travellingWasp = 3501, shakes = (int)PepperWasp.MainStatus.Shake;
        EnemyControllerBase wasp = Meet(travellingWasp, 4);
        float[] stops = [2, 4, 6];
        wasp.SetPatrolPath(false, 0, [.. stops.Select(static y => new Vector3(6, y, 0))]);
        wasp.SetPositionAndRotation(new(6, 2, 0), true);
        List<float> shots = [];
        List<CharacterDirection> sides = [];
        int last = -1;
        Watch(wasp, new(1), 30 * Second, over: () =>
        {
            // A shot pushes it a little to the side.
            if (Moves.Now(wasp) == shakes && last != shakes)
            {
                shots.Add(wasp.Controller.LogicPosition.vec3.Y);
                wasp.Controller.SetLogicPosition(wasp.Controller.LogicPosition - new VInt3(-20, 0, 0));
            }
            last = Moves.Now(wasp);
            sides.Add(wasp.direction);
            return shots.Count == 6;
        });
        Assert.Equal([2, 4, 6, 4, 2, 4], shots.Select(static y => MathF.Round(y)));
        Assert.DoesNotContain(CharacterDirection.RIGHT, sides);
    }

    /// <summary>Whoever came first has it for himself, but not after he has gone on.</summary>
    [Fact]
    public void An_owl_helps_the_next_one_when_the_first_has_gone()
    {
        const int hookOwl = 5561;
        EnemyControllerBase owl = Meet(hookOwl, 1);
        owl.SetPositionAndRotation(new(1, 3, 0), true);
        Until(() => !Prey.Hooks.IsStandJumpCB());
        Hero next = Arrive(2);
        Fight.Now.Players.Add(next);
        Ticks(10);
        Assert.True(next.Hooks.IsStandJumpCB(), "it has two heroes");
        Prey.Controller.SetLogicPosition(new(new Vector3(-13, 0, 0)));
        Until(() => !next.Hooks.IsStandJumpCB() && Prey.Hooks.IsStandJumpCB(), within: 2);
    }

    /// <summary>Whoever jumps against a wall holds on to it before he comes down.</summary>
    [Fact]
    public void An_owl_gets_whoever_clings_to_its_wall_on_top_of_it()
    {
        const int hookOwl = 5561;
        const float top = 4, edge = 1;
        EnemyControllerBase owl = Meet(hookOwl, 1);
        Block(edge + 2, top / 2, 4, top);
        owl.SetPositionAndRotation(new(edge - 0.4f, top - 0.5f, 0), true);
        Prey.Down.Add(ButtonId.RIGHT);
        Prey.Down.Add(ButtonId.JUMP);
        Until(() => (Prey.CurMainStatus, Prey.CurSubStatus) == (MainStatus.WALLGRAB, SubStatus.WALLGRAB_END));
        Prey.Down.Clear();
        Prey.PlayerPressJumpCB();
        Until(() => Prey.IsInGround() && Prey.Transform.Position.X > edge && Prey.Transform.Position.Y > top - 0.1f);
    }

    [Theory]
    [InlineData(6301, true)]
    [InlineData(6302, false)]
    public void A_hard_coal_doesn_t_burn(int rabbit, bool burns)
    {
        const int Burning = 3;
        EnemyControllerBase foe = Meet(rabbit, 9);
        foe.selfBuffManager.AddBuff(Burning, 0, 0, 0);
        Assert.Equal(burns, foe.selfBuffManager.listBuffs.Exists(static buff => buff.nBuffID == Burning));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hen_comes_down_beside_whoever_is_below_her_also_when_he_rides(bool rides)
    {
        const int whiskHen = 3301, bolla = 1;
        EnemyControllerBase hen = Meet(whiskHen, 3);
        if (rides)
        {
            Data.VEHICLE_TABLE_DICT[bolla] = new() { n_ID = bolla, n_HP = 150, n_SPEED = 100, n_SKILL_1 = Foe(whiskHen).n_SKILL_1 };
            RideArmorController ride = Templates.Find("ride_bolla")!.Copy().Get<RideArmorController>()!;
            (ride.SceneObject.IsOn, ride.Transform.Position) = (true, new(2.5f, 0, 0));
            ride.Init(bolla, "ride", back: false);
            Prey.Down.Add(ButtonId.RIGHT);
            Until(() => Prey.UsingVehicle, within: 2);
            Prey.Down.Clear();
            Ticks(30);
        }
        hen.SetPositionAndRotation(Prey.Legs.LogicPosition.vec3 + new Vector3(0.2f, 4, 0), true);
        hen.Kill();
        Until(() => hen.Transform.FindDeep("Wreck")!.SceneObject.IsOn, within: 5);
        Ticks(2);
        Assert.False(StageResManager.CheckBoundsIntersectNoZEffect(Prey.Legs.GetNewNowBounds(), hen.Controller.GetNewNowBounds()), $"he is at {Prey.Legs.LogicPosition}, she at {hen.Controller.LogicPosition}");
        Assert.True(hen.Controller.LogicPosition.vec3.Y < 0.1f, $"she lies {hen.Controller.LogicPosition}");
    }
}
