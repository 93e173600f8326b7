using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>What sets single Wardens apart happens, and happens to the right people.</summary>
public class WardenTrickTests : WardenFixture
{
    private const int NewThread = 4961, Stripes = 8761, LastCandle = 7931, RoadWorks = 1922, MottOffDuty = 1923, Lakka = 7921, Dorn = 4901, Snarp = 4921, Pluv = 2951, Bram = 3901, Ula = 2911, LampOil = 2915, Vesk = 8821, Klapp = 8741, Ysa = 5901, Huff = 8601, PlainTapp = 8701, OnDuty = 1924, Rost = 1931, Sisk = 2961, Aljo = 3921, Hupp = 5941, Lumm = 6941, Galena = 7981, Halm = 8641, Kaolin = 7951, Celadon = 7971, Rutil = 8001, Sepion = 8021, Chamot = 8041, FourTapps = 8771, Rolv = 9381, Rond = 9301, MovedHouse = 6961, Burr = 1932, Temper = 1301, Crust = 1304, Nimb = 8631, NimbOnTheStairs = 98631, Spirits = 1302, Calm = 1305, FastTrum = 1953, Madra = 7941, TiredKarbo = 97901, TiredLupp = 98831, PellsPan = 6933, ColumnCushion = 8753, RainCushion = 8755;
    private const int AllMoves = 336;

    [Fact]
    public void Nothing_on_his_road_stops_Mott_on_duty()
    {
        Block(-1, 0.5f, 1, 1);
        PhasedEnemy mott = Comes(OnDuty);
        Until(() => mott.Transform.Position.X < -6, 12);
        Assert.InRange(mott.Transform.Position.Y, -0.1f, 0.1f);
    }

    [Fact]
    public void Mott_comes_down_his_street_unhurt_before_he_fights()
    {
        Block(6, 2.5f, 9, 1);
        PhasedEnemy mott = Comes(RoadWorks);
        Assert.InRange(mott.Transform.Position.Y, 2.9f, 3.1f);
        int health = mott.Hurt(new() { dmg = 100 });
        Assert.Equal((mott.MaxHp, false), (health, mott.AllowAutoAim));
        Until(() => mott.AllowAutoAim, 20);
        Assert.InRange(mott.Controller.LogicPosition.y, -100, 100);
        Assert.Equal(mott.MaxHp - 100, mott.Hurt(new() { dmg = 100 }));
    }

    [Fact]
    public void Whoever_Hupp_comes_down_on_feels_the_blow_and_not_only_the_touch()
    {
        PhasedEnemy hupp = Begins(Hupp, (int)Bosses.Hupp.MainStatus.Skill_Jump, 5);
        int blow = Loses();
        StandsOpen(hupp);
        Frames(60);
        Stand(hupp.Transform.Position.X);
        int touch = Loses();
        Assert.True(2 * blow > 3 * touch && touch > 0, $"{blow} by the blow, {touch} by the touch");

        int Loses()
        {
            int whole = _hero.Hp;
            Hurts(8);
            return whole - _hero.Hp;
        }
    }

    /// <summary>No hand does it: a part of somebody's attack would be nothing.</summary>
    [Theory]
    [InlineData(PellsPan)]
    [InlineData(ColumnCushion)]
    [InlineData(RainCushion)]
    public void Whoever_is_pressed_against_something_feels_it(int id)
    {
        StageSyncManager.Instance.InitStageEvents();
        int press = Comes(id).SceneObject.GetAllBelow<SolidPart>(includeOff: true).Select(static part => part.Crush).OfType<int>().First(), health = _hero.Hp;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_SKILL_ATK_TARGET, new EventManager.StageSkillAtkTargetParam { tTrans = _hero.Transform, nSkillID = press, bAtkNoCast = true });
        Assert.InRange(health - _hero.Hp, health / 100, health / 10);
    }

    [Fact]
    public void Rolv_rolls_over_whoever_he_has_caught_and_lets_go()
    {
        Begins(Rolv, (int)Bosses.Rolv.MainStatus.Skill6, 7);
        Until(() => _hero.IsStun, 6);
        int rolls = 0;
        while (_hero.IsStun && Hurts(1)) rolls++;
        Assert.InRange(rolls, 2, 6);
        Until(() => !_hero.IsStun, 2);
    }

    [Fact]
    public void Rolv_shows_all_that_he_can()
    {
        Block(0, 1.75f, 6, 0.5f, "SemiBlock");
        PhasedEnemy rolv = Comes(Rolv);
        HashSet<Rolv.MainStatus> seen = [];
        for (int second = 0; second < AllMoves; second++)
        {
            // Now on the floor, now on a ledge, now and then far away, and sometimes close to him all the time.
            if (second / 7 % 4 == 3) Stand(rolv.Transform.Position.X > 0 ? rolv.Transform.Position.X - 3 : rolv.Transform.Position.X + 3);
            else if (second % 7 == 0) Stand(second % 3 == 0 ? -11 : 0, second % 2 == 0 ? 2 : 0);
            if (second == AllMoves / 2) rolv.Hurt(new() { dmg = rolv.MaxHp, owner = "" });
            for (int i = 0; i < 60; i++)
            {
                Frames();
                seen.UnionWith(Enum.GetValues<Rolv.MainStatus>().Where(rolv.Is));
            }
        }
        Assert.Empty(Enum.GetValues<Rolv.MainStatus>().Except(seen).Except([Bosses.Rolv.MainStatus.Die, Bosses.Rolv.MainStatus.Debut]));
    }

    /// <summary>Both end their moves with something else: one runs off, the other sits down. That one also takes a breath now and then, never two.</summary>
    [Theory]
    [InlineData(Lakka)]
    [InlineData(MottOffDuty)]
    public void Nobody_decides_on_the_same_move_three_times_in_a_row(int id)
    {
        PhasedEnemy boss = Comes(id);
        boss.Hp = boss.MaxHp;
        List<int> decided = [0, 0];
        for (int tick = 0, before = 0; tick < 120 * 60; tick++)
        {
            Frames();
            int now = Moves.Now(boss);
            if (before == 0 && now != 0)
            {
                Assert.False(now == decided[^1] && (now == decided[^2] || id == MottOffDuty && now == (int)Mott.MainStatus.Fall), $"{string.Join(' ', decided)} {now}");
                decided.Add(now);
            }
            before = now;
        }
        Assert.True(decided.Count > 12);
    }

    [Fact]
    public void Sisks_lid_comes_home_whatever_it_has_decided()
    {
        PhasedEnemy sisk = Begins(Sisk, (int)Bosses.Sisk.MainStatus.Skill3, 8);
        Until(() => Lid is not null && sisk.Is(Bosses.Sisk.MainStatus.Idle), 10);
        Begins(sisk, (int)Bosses.Sisk.MainStatus.Skill4);
        Begins(Lid!, (int)ManholeLid.MainStatus.Skill1);
        Until(() => Lid is null, 5);
    }

    /// <summary>As a friend's copy of him is, after a stutter there.</summary>
    [Fact]
    public void No_ring_hangs_on_when_Rond_is_taken_out_of_his_move()
    {
        PhasedEnemy rond = Begins(Rond, (int)Bosses.Rond.MainStatus.Skill_03, 6);
        Until(() => Scenes.FindAll<RondRing>().Any(static ring => !ring.bIsEnd), 2);
        Begins(rond, (int)Bosses.Rond.MainStatus.Skill_02);
        Until(() => Scenes.FindAll<RondRing>().All(static ring => ring.bIsEnd), 12);
    }

    private static ManholeLid? Lid => Scenes.FindAll<ManholeLid>().FirstOrDefault(static lid => lid.InGame);

    [Fact]
    public void Vitts_hot_cup_stands_there_until_a_door_shuts_and_is_home_before_it_opens()
    {
        PhasedEnemy vitt = Comes(MovedHouse);
        VittHotCup? hot = Scenes.FindAll<VittHotCup>().FirstOrDefault(static cup => cup.InGame);
        Assert.True(hot?.Rests);
        Until(() => !hot!.Rests, 90);
        Until(() => vitt.Is(VittMovedHouse.MainStatus.Skill3), 90);
        Assert.True(hot!.Rests);
    }

    /// <summary>A cup may have gone home for one friend and not for the other.</summary>
    [Fact]
    public void What_Vitts_cups_suffer_costs_him_only_what_the_host_has_seen()
    {
        PhasedEnemy vitt = Comes(MovedHouse);
        VittCup? cup = null;
        Until(() => (cup = Scenes.FindAll<VittCup>().FirstOrDefault(static one => one.InGame)) is not null, 90);
        StageRun.Current.IsCoop = true;
        foreach (bool leads in (bool[])[false, true])
        {
            StageUpdate.bIsHost = leads;
            int before = vitt.Hp;
            cup!.Hurt(new() { dmg = 10 });
            Assert.Equal(leads ? 10 : 0, before - vitt.Hp);
        }
    }

    [Fact]
    public void Vitts_hot_cup_burns_whoever_stays_now_and_then()
    {
        Comes(MovedHouse);
        StageUpdate.bIsHost = false;
        Scenes.FindAll<VittHotCup>().First(static cup => cup.InGame).GoAttack();
        double begins = GameTime.Now;
        int burns = 0;
        while (GameTime.Now - begins < 15)
            if (Hurts(1)) burns++;
        Assert.InRange(burns, 3, 6);
    }

    [Fact]
    public void Celadons_rock_comes_before_the_touch_of_whoever_dropped_it()
    {
        PhasedEnemy cast = Begins(Celadon, (int)CastOfCeladon.MainStatus.Skill4, 5);
        BasicBullet? rock = null;
        Until(() => { Stand(cast.Transform.Position.X); return (rock = Scenes.FindAll<BasicBullet>().FirstOrDefault(static shot => !shot.bIsEnd && shot.GetBulletData!.s_MODEL == "p_cast_rock")) is not null; }, 15);
        Assert.True(Hurts(3));
        Frames(2);
        Assert.True(rock!.bIsEnd);
    }

    [Fact]
    public void A_burr_that_nobody_threw_falls_and_breaks()
    {
        Comes(Rost);
        for (int life = 0; life < 2; life++)
        {
            var burr = PoolManager.Instance.GetPoolObj<PhasedEnemy>(Ready(Burr).s_MODEL)!;
            burr.UpdateEnemyID(Burr);
            burr.SetPositionAndRotation(new(9, 5, 0), true);
            burr.SetActive(true);
            Until(() => !burr.InGame, 5);
        }
    }

    /// <summary>His room has a ceiling at which he hangs half of the time.</summary>
    [Fact]
    public void Celadons_copy_takes_somebody_up_and_leaves_him_there()
    {
        Begins(Celadon, (int)CastOfCeladon.MainStatus.Skill5, 3);
        Until(() => _hero.IsStun, 6);
        Until(() => _hero.Transform.Position.Y > 3, 2);
        Until(() => !_hero.IsStun, 2);
        Assert.True(_hero.Transform.Position.Y > 3, "he is let go too early");
    }

    /// <summary>Karbo also where he stops instead of falling: nobody stands in the air.</summary>
    [Theory]
    [InlineData(7901, (int)UnmendedKarbo.MainStatus.Skill2, true)]
    [InlineData(97901, (int)UnmendedKarbo.MainStatus.Skill2, true)]
    [InlineData(Galena, (int)CastOfGalena.MainStatus.Skill2, false)]
    [InlineData(2931, (int)Harl.MainStatus.Jump, false)]
    [InlineData(8621, (int)Vant.MainStatus.Skill_LockShot, false)]
    [InlineData(8751, (int)Stipp.MainStatus.Body_Shoot, false)]
    [InlineData(9353, (int)Sorr.MainStatus.Jump, true)]
    public void Who_is_beaten_in_the_air_comes_down_or_stays_there(int id, int move, bool falls)
    {
        PhasedEnemy boss = Begins(id, move, 5);
        Until(() => boss.Transform.Position.Y > 2, 10);
        boss.Hurt(new() { dmg = boss.MaxHp, owner = "" });
        Frames(60);
        Assert.Equal(falls, boss.Transform.Position.Y < 0.1f);
    }

    [Fact]
    public void Aljo_hugs_from_the_ceiling_too()
    {
        PhasedEnemy aljo = Comes(Aljo);
        Until(() =>
        {
            if (aljo.Is(Bosses.Aljo.MainStatus.Idle) && aljo.Transform.Position.Y < 3) Begins(aljo, (int)Bosses.Aljo.MainStatus.Skill3);
            return aljo.Is(Bosses.Aljo.MainStatus.Idle) && aljo.Transform.Position.Y > 3;
        }, 60);
        Stand(aljo.Transform.Position.X + (aljo.Transform.Position.X > 0 ? -4 : 4));
        Begins(aljo, (int)Bosses.Aljo.MainStatus.Skill0);
        Until(() => _hero.IsStun, 8);
        Assert.InRange(_hero.Transform.Position.Y, 1, 12);
    }

    [Fact]
    public void Whom_Aljo_has_hugged_he_leaves_alone_for_a_move()
    {
        PhasedEnemy aljo = Comes(Aljo);
        for (int hugs = 0; hugs < 24; hugs++)
        {
            Until(() =>
            {
                if (aljo.Is(Bosses.Aljo.MainStatus.Idle)) Stand(aljo.Transform.Position.X > 0 ? aljo.Transform.Position.X - 2 : aljo.Transform.Position.X + 2);
                aljo.Hp = aljo.MaxHp;
                return aljo.Is(Bosses.Aljo.MainStatus.Skill0) && _hero.IsStun;
            }, 120);
            Until(() => aljo.Is(Bosses.Aljo.MainStatus.Idle), 10);
            Until(() => !aljo.Is(Bosses.Aljo.MainStatus.Idle), 10);
            Assert.False(aljo.Is(Bosses.Aljo.MainStatus.Skill0));
        }
    }

    [Theory]
    [InlineData(Halm, 13.5f, 0)]
    [InlineData(Halm, -13.5f, 0)]
    [InlineData(Halm, -8, 3)]
    [InlineData(Halm, 8, 3)]
    [InlineData(Halm, -8, 2, -2.7f)]
    [InlineData(Halm, 8, 2, 2.7f)]
    [InlineData(Lumm, -8, 3)]
    public void No_place_is_safe(int id, float x, float ledge, float off = 0)
    {
        if (ledge > 0) Block(x, ledge - 0.25f, 6, 0.5f, "SemiBlock");
        Comes(id);
        Stand(x + off, ledge);
        Assert.True(Hurts(60));
    }

    /// <summary>Lumm's rays fly over whoever stands at the wall; what Galena's copy lets run along the floor goes to both.</summary>
    [Theory]
    [InlineData(Lumm, Bosses.Lumm.MainStatus.Skill0, -12, -12)]
    [InlineData(Lumm, Bosses.Lumm.MainStatus.Skill0, 12, 12)]
    [InlineData(Galena, CastOfGalena.MainStatus.Skill2, -12, 12)]
    [InlineData(Galena, CastOfGalena.MainStatus.Skill2, 12, -12)]
    public void What_runs_to_a_wall_climbs_it(int id, Enum move, float hero, float wall)
    {
        PhasedEnemy boss = Comes(id);
        Stand(hero);
        boss.Controller.SetLogicPosition(new(new Vector3(hero / 2, 0, 0)));
        Begins(boss, Convert.ToInt32(move, null));
        Until(() => Scenes.FindAll<BasicBullet>().Any(ray => ray is { bIsEnd: false, Direction.Y: > 0.99f } && ray.Transform.Position.X / wall > 1), 8);
    }

    [Fact]
    public void Kaolins_copy_blows_people_off_their_ledges()
    {
        Block(-4, 2.75f, 6, 0.5f, "SemiBlock");
        PhasedEnemy kaolin = Comes(Kaolin);
        Stand(-4, 3);
        Frames(10);
        Begins(kaolin, (int)CastOfKaolin.MainStatus.Skill1);
        Assert.True(Hurts(6));
    }

    [Fact]
    public void The_ground_bursts_under_the_knife_of_Sepions_copy()
    {
        PhasedEnemy sepion = Begins(Sepion, (int)CastOfSepion.MainStatus.Skill1, 4);
        int health = _hero.Hp;
        Until(() => sepion.Is(CastOfSepion.MainStatus.Idle), 10);
        Assert.True(health - _hero.Hp >= sepion.EnemyData!.n_ATK * 8 / 10, $"it took {health - _hero.Hp}");
    }

    [Fact]
    public void Chamots_copy_throws_people_against_the_wall()
    {
        Begins(Chamot, (int)CastOfChamot.MainStatus.Skill5, 1.5f);
        Until(() => _hero.IsStun, 4);
        Until(() => !_hero.IsStun, 6);
        Assert.InRange(MathF.Abs(_hero.Transform.Position.X), 12.5f, 15);
        Assert.True(Hurts(0.5f), "he felt no wall");
    }

    [Fact]
    public void What_Rutils_copy_gains_by_its_temper_lasts()
    {
        Learn(Temper);
        Learn(Crust);
        PhasedEnemy rutil = Begins(Rutil, (int)CastOfRutil.MainStatus.Skill7, 9);
        Until(() => rutil.Is(CastOfRutil.MainStatus.Idle), 10);
        Frames(60 * 60);
        Assert.True(rutil.selfBuffManager.CheckHasEffectByCONDITIONID(Temper) && rutil.selfBuffManager.CheckHasEffectByCONDITIONID(Crust));
    }

    [Theory, InlineData(Nimb, true), InlineData(NimbOnTheStairs, false)]
    public void Only_the_strongest_Nimb_also_shrugs_off_blows(int id, bool isSure)
    {
        Learn(Spirits);
        Learn(Calm);
        PhasedEnemy nimb = Comes(id);
        Until(() => nimb.selfBuffManager.CheckHasEffectByCONDITIONID(Spirits), 5);
        Assert.Equal(isSure, nimb.selfBuffManager.CheckHasEffectByCONDITIONID(Calm));
    }

    [Fact]
    public void Nobody_aims_at_copies_of_Tapp()
    {
        Comes(FourTapps);
        Until(() => Copies.Any(), 90);
        Assert.All(Copies, static copy => Assert.False(copy.AllowAutoAim));
    }

    /// <summary>What leads to a move doesn't count.</summary>
    [Theory]
    [InlineData(PlainTapp, (int)Tapp.MainStatus.WallTongue, 2, (int)Tapp.MainStatus.WallIdle)]
    [InlineData(Klapp, (int)Bosses.Klapp.MainStatus.Skill4, 1, (int)Bosses.Klapp.MainStatus.Skill6)]
    public void Whoever_stays_near_and_hits_hard_sees_other_moves_in_between(int id, int move, int most, int leads)
    {
        PhasedEnemy boss = Comes(id);
        int last = 0, row = 0, times = 0, blow = boss.MaxHp / (40 * 60);
        Until(() =>
        {
            (_hero.Hp, int now) = (_hero.MaxHp, Moves.Now(boss));
            if (!_hero.IsStun) Stand(Math.Clamp(boss.Transform.Position.X - 2, -13, 13));
            if (boss.Hp > 2 * blow) boss.Hurt(new() { dmg = blow });
            if (now != last && now != 0 && now != leads)
            {
                row = now == move ? row + 1 : 0;
                if (now == move) times++;
                Assert.InRange(row, 0, most);
            }
            last = now;
            return times > most + 1;
        }, 120);
    }

    /// <summary>Whoever of two falls takes only what is his.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Each_wind_ends_with_whoever_has_raised_it(bool bothBlow)
    {
        PhasedEnemy ysa = Comes(Ysa);
        // Nobody decides what they do but the test.
        StageUpdate.bIsHost = false;
        PhasedEnemy huff = Joins(Huff, "second");
        Fight.Now.Foes.AddRange([new() { mEnemy = ysa }, new() { mEnemy = huff }]);
        Begins(huff, (int)Bosses.Huff.MainStatus.SkillWind);
        Until(static () => Wind != 0, 5);
        int one = Wind;
        if (bothBlow)
        {
            Begins(ysa, (int)Bosses.Ysa.MainStatus.Blizzard);
            Until(() => Wind != one, 5);
        }
        ysa.Kill();
        Frames(30);
        Assert.Equal(one, Wind);
        ysa.BackToPool();
        Assert.True(AudioManager.Instance.IsBossAppear);
        huff.Kill();
        Frames(30);
        Assert.Equal(0, Wind);
    }

    /// <summary>Walls that can't be kicked, wind, and lines that announce something.</summary>
    [Theory]
    [InlineData(Ysa, (int)Bosses.Ysa.MainStatus.Blizzard)]
    [InlineData(Snarp, (int)Bosses.Snarp.MainStatus.Skill0)]
    [InlineData(Dorn, (int)Bosses.Dorn.MainStatus.Run)]
    [InlineData(Rost, (int)Bosses.Rost.MainStatus.DashAttack)]
    [InlineData(Pluv, (int)Bosses.Pluv.MainStatus.Skill2)]
    [InlineData(Chamot, (int)CastOfChamot.MainStatus.Skill0)]
    [InlineData(Dorn, (int)Bosses.Dorn.MainStatus.Leap, true)]
    public void What_holds_people_back_ends_with_him(int id, int move, bool warns = false)
    {
        PhasedEnemy boss = Comes(id);
        Begins(boss, move);
        Until(() => { Stand(-13, 8); return warns ? Lines > 0 : WallJumpLock.IsOn; }, 15);
        boss.Kill();
        Assert.Equal((false, 0, 0), (WallJumpLock.IsOn, Wind, Lines));
    }

    /// <summary>Her hand is beyond him, and above his head.</summary>
    [Fact]
    public void What_Ula_throws_also_meets_whoever_stands_in_her()
    {
        CollideBullet body = Begins(Ula, (int)Bosses.Ula.MainStatus.Skill1, 0.6f).Transform.FindDeep("CollideBullet")!.SceneObject.Get<CollideBullet>()!;
        Assert.True(Hurts(4, body.BackToPool));
    }

    [Fact]
    public void Vesk_takes_hold_of_whoever_stands_beside_him()
    {
        PhasedEnemy vesk = Comes(Vesk);
        Hero friend = Friend();
        Begins(vesk, (int)Bosses.Vesk.MainStatus.Skill2);
        Until(() => vesk.CheckActStatus((int)Bosses.Vesk.MainStatus.Skill2, 1), 4);
        friend.Controller.SetLogicPosition(_hero.Controller.LogicPosition);
        Stand(12);
        Until(() => friend.IsStun, 4);
    }

    /// <summary>Near a wall she turns round with him, away from whoever she has meant.</summary>
    [Fact]
    public void Ula_sets_fire_to_whom_she_holds()
    {
        PhasedEnemy ula = Comes(LampOil);
        ula.Controller.SetLogicPosition(new(new Vector3(-11, 0, 0)));
        Hero friend = Friend();
        friend.Controller.SetLogicPosition(new(new Vector3(-12.8f, 0, 0)));
        Stand(-14);
        Begins(ula, (int)Bosses.Ula.MainStatus.Skill4);
        Until(() => friend.IsStun, 4);
        int health = friend.Hp;
        Until(() => friend.Hp < health || !friend.IsStun, 4);
        Assert.True(friend.Hp < health);
    }

    [Fact]
    public void Whoever_leans_on_Brams_vines_feels_them()
    {
        PhasedEnemy bram = Comes(Bram);
        StageUpdate.bIsHost = false;
        Stand(bram.Transform.Position.X - 1.6f);
        Assert.True(Hurts(1));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(5)]
    [InlineData(12)]
    public void Each_of_Brams_seeds_meets_whoever_stands_still(float away)
    {
        LetShotsTurn();
        Begins(Bram, (int)Bosses.Bram.MainStatus.Seeds, away);
        StageUpdate.bIsHost = false;
        int seeds = 0;
        while (Hurts(4)) seeds++;
        Assert.Equal(4, seeds);
    }

    [Fact]
    public void Pluv_takes_everybody_along_when_he_throws_somebody()
    {
        PhasedEnemy pluv = Begins(Pluv, (int)Bosses.Pluv.MainStatus.Skill2, 6);
        Hero friend = Arrive(10);
        Fight.Now.Players.Add(friend);
        Until(() => pluv.CheckActStatus((int)Bosses.Pluv.MainStatus.Skill2, 4), 6);
        Until(() => friend.Transform.Position.X < 8, 1);
    }

    [Fact]
    public void While_Rolv_grabs_nothing_hurts_him_and_then_he_can_be_hurt_again()
    {
        PhasedEnemy rolv = Begins(Rolv, (int)Bosses.Rolv.MainStatus.Skill6, 7);
        Until(() => _hero.IsStun, 6);
        Assert.True(rolv.IsInvincible);
        StandsOpen(rolv);
        Assert.False(rolv.IsInvincible);
    }

    /// <summary>In the air, on a wall, and on a flight that leads below the floor.</summary>
    [Theory]
    [InlineData(Rolv, (int)Bosses.Rolv.MainStatus.Skill9, 1.5f, true)]
    [InlineData(Stripes, (int)Bosses.Tapp.MainStatus.JumpToWall, 2, true)]
    [InlineData(LastCandle, (int)KarboLastCandle.MainStatus.WildFlight, -2, false)]
    public void Wherever_he_is_beaten_he_ends_on_the_floor(int id, int move, float height, bool isAbove)
    {
        PhasedEnemy boss = Begins(id, move, 5);
        Until(() => isAbove ? boss.Transform.Position.Y > height : boss.Transform.Position.Y < height, 15);
        boss.Kill();
        Until(() => boss.Controller.LogicPosition.y is > -100 and < 100, 3);
        Assert.True(boss.InGame);
        Until(() => boss.DeadPlayCompleted, 12);
    }

    /// <summary>Halm's beak doesn't close with his eyes.</summary>
    [Theory]
    [InlineData(FastTrum)]
    [InlineData(Madra)]
    [InlineData(Kaolin)]
    [InlineData(Halm, "Eyes")]
    [InlineData(Klapp)]
    [InlineData(TiredKarbo)]
    [InlineData(TiredLupp)]
    public void Whoever_stays_when_beaten_shuts_the_eyes(int id, string eyes = "Face")
    {
        PhasedEnemy boss = Comes(id);
        boss.Kill();
        Until(() => Fight.Now.Fallen.Contains(boss), 12);
        Until(() => boss.Transform.FindDeep(eyes)!.LocalScale.Y < 0.2f, 1);
    }

    [Fact]
    public void Nirls_web_goes_with_her()
    {
        PhasedEnemy nirl = Begins(NewThread, (int)Bosses.Nirl.MainStatus.Moving, 2);
        Until(() => Threads > 5, 5);
        nirl.Kill();
        Assert.Equal(0, Threads);
    }

    private static int Threads => Scenes.FindAll<CloseFxByEvent>().Count(static one => !one.IsEnd);

    private static int Lines => Scenes.FindAll<psSwingTarget>().Count(static line => !line.IsEnd);

    private static int Wind => VarnoBattleUtility.GlobalVelocityExtra.x;

    private static IEnumerable<TappFourRolls> Copies => Scenes.FindAll<TappFourRolls>().Where(static one => one is { InGame: true, IsBoss: false });
}
