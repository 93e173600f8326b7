/*
 * Plays boss fights in a simulated stage and checks whom the bosses aim at, hit, summon or spare,
 * and how often. A test usually brings a boss in with Comes, forces a move with Begins, places the
 * hero with Stand, and lets Frames or Until advance the fight. Many conditions given to Until are
 * part of the scenario: on each evaluation they move characters, collect samples or assert that
 * the move is still running. The tests lean on shared state, namely the hero, the scene searched
 * through Out and the static host flag, so the order in which they place, force and measure
 * matters.
 */
using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

/// <summary>Wardens do things as often as they should, call whom they should, and spare whom they should.</summary>
public class WardenOrderTests : WardenFixture
{
    /// <summary>
    /// Charge is a key of the skill table; the other numbers are ids given to Comes, Begins or
    /// Joins. In expressions these constants hide the boss classes of the same name, which is why
    /// the tests write Bosses.Poss.MainStatus, while a class without a constant, such as
    /// CastOfChamot, needs no prefix.
    /// </summary>
    private const int Huff = 8601, Pluv = 2951, Ula = 2915, Tobb = 9411, Orsa = 9371, Rolv = 9381, Gambo = 7911, Karbo = 7901, FirstCast = 7961, Charge = 47080, Rutil = 8001, RutilDog = 8011, Chamot = 8041, Poss = 8731, Klapp = 8741, FourTapps = 8771, Lupp = 8831, Ysa = 5901, SeaSalt = 5961, Laag = 1961, Vant = 8621, Snid = 9321, Rask = 2901, Rost = 1931, Sisk = 2961, PanFrog = 1111, Kruk = 4911, Pell = 6931, Vitt = 6922, Rond = 9302, Rull = 9332, Snarp = 4922, Dorn = 4901, StairDorn = 94901, Vesk = 8821, Stipp = 8751, Sepion = 8021, Vermil = 7991, Nimb = 8631, Coarse = 5951, Aljo = 3921, Sorr = 9351;

    /// <summary>
    /// Takes a fresh snapshot at each call, so callers may kill or pool what they got while looping
    /// over it. Objects that are out of the game, or have no health left, are skipped. Asked for
    /// EnemyControllerBase it also returns the boss itself, so such callers filter the boss out.
    /// </summary>
    private static T[] Out<T>() where T : EnemyControllerBase => [.. Scenes.FindAll<T>().Where(static one => one is { InGame: true, Hp: > 0 })];

    [Fact]
    public void Chamots_copy_fetches_somebody_far_away_once_for_three_shots()
    {
        PhasedEnemy chamot = Comes(Chamot);
        Stand(-13);
        // Hero and boss stand 26 units apart, at -13 and 13, so that somebody is far enough away
        // to be fetched.
        chamot.Controller.SetLogicPosition(new(new Vector3(13, 0, 0)));
        int times = 0;
        // Counts beginnings of Chase, not frames of it: was holds the answer of the previous step,
        // so a chase lasting 50 steps adds one. Counting ends when Skill0 starts.
        for (bool was = false; !chamot.Is(CastOfChamot.MainStatus.Skill0); was = chamot.Is(CastOfChamot.MainStatus.Chase))
        {
            Frames();
            if (!was && chamot.Is(CastOfChamot.MainStatus.Chase)) times++;
        }
        Assert.Equal(1, times);
    }

    [Fact]
    public void Chamots_copy_strikes_whom_it_holds_twice()
    {
        Begins(Chamot, (int)CastOfChamot.MainStatus.Skill5, 1.5f);
        Until(() => _hero.IsStun, 4);
        int hits = 0, health = _hero.Hp;
        // A hit is a step in which health falls. Health is sampled again after each step, so a
        // rise is not counted and merely becomes the new baseline. Because the check follows
        // Frames inside the loop, a hit that lands in the very step that ends the stun still
        // counts.
        while (_hero.IsStun)
        {
            Frames();
            if (_hero.Hp < health) hits++;
            health = _hero.Hp;
        }
        Assert.Equal(2, hits);
    }

    [Fact]
    public void No_swaying_shot_of_Karbo_ends_before_his_feet()
    {
        PhasedEnemy karbo = Begins(Karbo, (int)UnmendedKarbo.MainStatus.Skill4, 15);
        Stand(-13, 8);
        Dictionary<SiskBullet, float> flown = [];
        // Each evaluation puts the hero back at height 8 and overwrites the distance of each shot
        // still flying, so once a shot ends the dictionary keeps the distance at which it was last
        // seen. A shot last seen at X 3 with Karbo at 12 leaves 9, which passes the limit of 8.
        // More than one shot is required, so a volley that never came cannot pass.
        Until(() =>
        {
            Stand(-13, 8);
            foreach (SiskBullet shot in Scenes.FindAll<SiskBullet>().Where(static shot => !shot.bIsEnd)) flown[shot] = MathF.Abs(shot.Transform.Position.X - karbo.Transform.Position.X);
            return karbo.Is(UnmendedKarbo.MainStatus.Idle);
        }, 10);
        Assert.True(flown.Count > 1 && flown.Values.Min() > 8, string.Join(' ', flown.Values));
    }

    [Fact]
    public void What_Rutils_copy_hangs_up_can_be_seen()
    {
        PhasedEnemy rutil = Comes(RutilDog);
        (int hung, float top) = (0, 0);
        // Six rounds with the hero at X 0 to 5, since the place of the shots may depend on his.
        // The same boss is used again, and hung and top run on through the rounds.
        for (int i = 0; i < 6; i++)
        {
            Stand(i);
            Begins(rutil, (int)CastOfRutilDog.MainStatus.Skill3);
            Until(() =>
            {
                // Adds one for each arrived shot at each evaluation, so hung counts sightings and
                // not shots; only its being above zero means anything. The maximum height over the
                // rounds is what the assertion bounds.
                foreach (LocateBullet shot in Scenes.FindAll<LocateBullet>().Where(static shot => shot is { bIsEnd: false, isHasArrived: true })) (hung, top) = (hung + 1, MathF.Max(top, shot.Transform.Position.Y));
                return rutil.Is(CastOfRutilDog.MainStatus.Idle);
            }, 20);
        }
        Assert.True(hung > 0 && top is > 4 and < 5.5f, $"the highest one hung at {top:0.0}");
    }

    [Fact]
    public void Charged_sparks_of_the_first_cast_sway_along_the_whole_floor()
    {
        // The spark is launched by hand, without any move of the boss, who only lends his buff
        // status and data for the attack values. Table data and attack values are set before
        // Active sends it off.
        PhasedEnemy cast = Comes(FirstCast);
        BulletBase spark = BulletBase.Take(Data.SKILL_TABLE_DICT[Charge])!;
        spark.UpdateBulletData(Data.SKILL_TABLE_DICT[Charge]);
        spark.SetBulletAtk(null, cast.selfBuffManager.sBuffStatus, cast.EnemyData);
        // In this test Begins is the starting height and hides the inherited method of that name.
        // The spark flies from X -13 to beyond 10 and may sink by less than 0.1, so its lowest
        // point has to stay above 0.7.
        const float Begins = 0.8f;
        spark.Active(new Vector3(-13, Begins, 0), Vector3.UnitX, 0);
        float lowest = Begins;
        Until(() =>
        {
            lowest = MathF.Min(lowest, spark.Transform.Position.Y);
            return spark.Transform.Position.X > 10;
        }, 5);
        Assert.True(lowest > Begins - 0.1f, $"one came down to {lowest:0.0}, where the floor ends it");
    }

    [Fact]
    public void Gambos_undercoat_comes_into_the_room_and_its_flies_stay_with_him()
    {
        PhasedEnemy gambo = Comes(Gambo);
        // The hero stands at -13.8 and Gambo at -13.2, so the throw is aimed outwards at the very
        // edge. The coat is measured as soon as it is found and has to be within 13 units of the
        // middle; after that it must also leave the game by itself.
        Stand(-13.8f);
        gambo.Controller.SetLogicPosition(new(new Vector3(-13.2f, 1, 0)));
        Begins(gambo, (int)UnmendedGambo.MainStatus.Skill3);
        Until(() => Out<GamboUndercoat>().Length > 0, 10);
        GamboUndercoat coat = Out<GamboUndercoat>()[0];
        Assert.InRange(coat.Transform.Position.X, -13, 13);
        Until(() => !coat.InGame, 90);
    }

    /// <summary>He rushes backwards. A friend's copy may look elsewhere until it hears of that.</summary>
    [Fact]
    public void All_copies_of_Poss_rush_to_the_same_wall()
    {
        PhasedEnemy poss = Comes(Poss);
        foreach (CharacterDirection side in (CharacterDirection[])[CharacterDirection.LEFT, CharacterDirection.RIGHT])
        {
            // The side travels as serialized sync data, as it would between players. Direction is
            // read without a frame in between, so the status change itself has to apply it. Trying
            // left and then right on one boss forces at least one real turn.
            poss.UpdateStatus((int)Bosses.Poss.MainStatus.Skill2, JsonHelper.Serialize(new StageNetSyncObj.NetSyncData { nSide = (int)side }), null);
            Assert.Equal(side, poss.direction);
        }
    }

    [Fact]
    public void Nothing_but_the_punch_hurts_whom_Klapp_thanks()
    {
        PhasedEnemy klapp = Comes(Klapp);
        // Three separate holds are checked. The inner loop ends only when the stun is over, so the
        // next Until has to wait for a new hold, and health is read afresh at the start of each.
        for (int guests = 0; guests < 3; guests++)
        {
            Until(() => klapp.Is(Bosses.Klapp.MainStatus.Skill3) && _hero.IsStun, 120);
            int hits = 0, health = _hero.Hp;
            while (_hero.IsStun)
            {
                Frames();
                if (_hero.Hp < health) hits++;
                health = _hero.Hp;
            }
            Assert.Equal(1, hits);
        }
    }

    [Fact]
    public void Nothing_hurts_Rutils_copy_while_it_knocks_above()
    {
        PhasedEnemy rutil = Comes(Rutil);
        Begins(rutil, (int)CastOfRutil.MainStatus.Skill3);
        Until(() => rutil.IsInvincible, 5);
        // Height is read when invincibility is first seen and compared when it has gone. The last
        // argument is a tolerance of one unit, so he may bob a little but must not have come down
        // while nothing could hurt him.
        float height = rutil.Controller.LogicPosition.vec3.Y;
        Assert.True(height > 1);
        Until(() => !rutil.IsInvincible, 5);
        Assert.Equal(height, rutil.Controller.LogicPosition.vec3.Y, 1f);
    }

    [Fact]
    public void Klapps_gloves_come_down_before_him_and_are_on_after_his_light()
    {
        PhasedEnemy klapp = Comes(Klapp);
        Begins(klapp, (int)Bosses.Klapp.MainStatus.Skill4);
        // Waits for the moment when both gloves are out and free; only then is his height read,
        // and 8 to 12 means that he himself is still far above. Once he idles, no glove may be
        // left in the game as an object of its own.
        Until(() => Out<KlappGlove>() is { Length: 2 } gloves && gloves.All(static glove => glove.IsFree), 10);
        Assert.InRange(klapp.Controller.LogicPosition.vec3.Y, 8, 12);
        Until(() => klapp.Is(Bosses.Klapp.MainStatus.Idle), 20);
        Assert.Empty(Out<KlappGlove>());
    }

    /// <summary>There no wall is nearer, and the hero is to the left.</summary>
    [Theory]
    [InlineData(Sisk, (int)Bosses.Sisk.MainStatus.Skill1)]
    [InlineData(Chamot, (int)CastOfChamot.MainStatus.Skill3)]
    [InlineData(Lupp, (int)Bosses.Lupp.MainStatus.Skill0)]
    public void From_the_very_middle_of_the_room_they_turn_to_the_right(int id, int move)
    {
        PhasedEnemy warden = Comes(id);
        warden.Controller.SetLogicPosition(warden.Controller.LogicPosition with { x = 0 });
        warden.UpdateStatus(move, "", null);
        // Ends at the first sign of a decision, either a step away from 0 or a look to the right.
        // A step to the left leaves x below 0 and fails; turning right on the spot leaves it at 0
        // and passes.
        Until(() => warden.Controller.LogicPosition.x != 0 || warden.direction > 0, 2);
        Assert.True(warden.Controller.LogicPosition.x >= 0);
    }

    [Fact]
    public void Lupp_calls_another_group_each_time()
    {
        PhasedEnemy lupp = Comes(Lupp);
        List<string> groups = [];
        for (int i = 0; i < 5; i++)
        {
            Begins(lupp, (int)Bosses.Lupp.MainStatus.Skill1);
            Frames(180);
            // The names are sorted within a group, so the order in which its members appear does
            // not matter, while the order of the five groups does. Whoever was called goes back to
            // the pool before the next round; otherwise he would be counted in the next group too.
            EnemyControllerBase[] called = [.. Out<EnemyControllerBase>().Where(one => one != lupp)];
            Assert.All(called, static one => Assert.InRange(one.Transform.Position.X, -14, 14));
            groups.Add(string.Join(", ", called.Select(static one => one.EnemyData!.s_NAME).Order()));
            foreach (EnemyControllerBase one in called) one.BackToPool();
        }
        Assert.Equal(["Lamp Moth, Lamp Moth", "Lamp Moth, Thimble Fly", "Blot Fly, Thimble Fly", "Blot Fly, Kettle Bat, Lamp Moth", "Kettle Bat, Kettle Bat, Thimble Fly"], groups);
    }

    /// <summary>
    /// The rows use enums of different types, so the parameter is a plain Enum and has to be
    /// converted to a number before Begins can take it.
    /// </summary>
    [Theory]
    [InlineData(Vitt, Bosses.Vitt.MainStatus.BlueEye, 999)]
    [InlineData(Vitt, Bosses.Vitt.MainStatus.Wall, 998)]
    [InlineData(Rond, Bosses.Rond.MainStatus.Skill_03, 999)]
    [InlineData(Rond, Bosses.Rond.MainStatus.Skill_01, 998)]
    public void With_each_move_others_come(int id, Enum move, int called)
    {
        PhasedEnemy boss = Comes(id);
        // Listening starts after the boss has come in, so that a call made during the arrival
        // would not be counted. The list must then hold exactly one call with the expected id.
        List<int> calls = Calls();
        Begins(boss, Convert.ToInt32(move, null));
        StandsOpen(boss);
        Assert.Equal([called], calls);
    }

    [Theory]
    [InlineData(Rull, 15)]
    [InlineData(Snarp, 20)]
    [InlineData(Dorn, 25)]
    [InlineData(StairDorn, 15)]
    public void Whoever_calls_in_time_does_so_whatever_he_is_doing(int id, int every)
    {
        Comes(id);
        List<int> calls = Calls();
        // Sixty frames make a second, so this is 61 seconds; the extra one leaves room for a call
        // due at 60. Integer division gives the expected number: every 15 seconds makes 4, every
        // 20 makes 3, and every 25 makes 2, as the third would come at 75.
        Frames(60 * 61);
        Assert.Equal(60 / every, calls.Count);
    }

    /// <summary>
    /// Returns a live list that goes on filling while frames run, so it has to be fetched before
    /// the frames that matter. Stage events of other kinds are ignored.
    /// </summary>
    private static List<int> Calls()
    {
        List<int> calls = [];
        GenericEventManager.Instance.AttachEvent<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => { if (call.nStageEvent == StageLib.STAGE_EVENT.STAGE_START_SUMMON_ENEMY) calls.Add(call.nID); });
        return calls;
    }

    [Fact]
    public void Kruk_throws_after_he_has_come_out_and_nothing_hurts_him_while_steel_flies()
    {
        PhasedEnemy kruk = Comes(Kruk);
        // The leading 0 gives moves[^1] something to read before the first move. Zeros are not
        // added later, and a move that goes on over many steps is added once.
        List<int> moves = [0];
        for (int frame = 0; frame < 90 * 60; frame++)
        {
            Frames();
            if (Moves.Now(kruk) is not 0 and var now && now != moves[^1]) moves.Add(now);
            if (kruk.CheckActStatus((int)Bosses.Kruk.MainStatus.Skill_05, 1)) Assert.True(kruk.IsInvincible);
            if (kruk.Is(Bosses.Kruk.MainStatus.Idle)) Assert.True(kruk is { IsInvincible: false, AllowAutoAim: true });
        }
        // Pairs each move with its successor: 0, Skill_04, Skill_01 gives (0, Skill_04) and
        // (Skill_04, Skill_01), and only the second pair is checked. A Skill_04 at the very end
        // has no successor and is left out.
        Assert.All(moves.Zip(moves.Skip(1)).Where(static pair => pair.First == (int)Bosses.Kruk.MainStatus.Skill_04), static pair => Assert.InRange(pair.Second, (int)Bosses.Kruk.MainStatus.Skill_01, (int)Bosses.Kruk.MainStatus.Skill_02));
    }

    [Fact]
    public void Each_of_Pells_weights_is_for_whoever_is_nearest_then()
    {
        PhasedEnemy pell = Comes(Pell);
        pell.Controller.SetLogicPosition(default);
        Hero friend = Friend();
        Begins(pell, (int)Bosses.Pell.MainStatus.Skill3);
        // The list pattern asks for exactly one weight switched on, so the two are told apart by
        // time and place. Pell stands at 0 and the first weight must be around -4. The friend then
        // moves to 2, which is nearer, so the next must be between 1 and 3.
        Until(() => Weights() is [{ Place.X: < -3 and > -5 }], 12);
        friend.Controller.SetLogicPosition(new(new Vector3(2, 0, 0)));
        Until(() => Weights() is [{ Place.X: > 1 and < 3 }], 4);

        static SentPart[] Weights() => [.. Scenes.FindAll<SentPart>().Where(static one => one.SceneObject.IsOn)];
    }

    [Fact]
    public void Each_of_Huffs_flights_is_for_whoever_is_nearest_then()
    {
        PhasedEnemy huff = Comes(Huff);
        Hero friend = Friend();
        Begins(huff, (int)Bosses.Huff.MainStatus.SkillDash);
        // The friend is kept on the floor at Huff's own X, so nobody can be nearer sideways. The
        // check after the wait makes sure that the target changed during the dash and not in some
        // later move.
        Until(() =>
        {
            friend.Controller.SetLogicPosition(huff.Controller.LogicPosition with { y = 0 });
            return huff.Target == friend;
        }, 12);
        Assert.True(huff.Is(Bosses.Huff.MainStatus.SkillDash));
    }

    [Theory]
    [InlineData(3901, (int)Bram.MainStatus.Thorns)]
    [InlineData(3931, (int)Kluk.MainStatus.Missile)]
    [InlineData(Vesk, (int)Bosses.Vesk.MainStatus.Skill0)]
    public void Each_shot_is_for_whoever_is_nearest_then(int id, int move)
    {
        PhasedEnemy boss = Comes(id);
        Hero friend = Friend();
        Begins(boss, move);
        // The nearest one stands 2 units to the left of the boss and the other 9, first the friend
        // and then the hero, so the target has to change hands within one move. The assertion
        // inside the condition fails as soon as the boss leaves that move.
        foreach (VarnoCharacter nearest in (VarnoCharacter[])[friend, _hero])
            Until(() =>
            {
                Assert.True(boss.CheckActStatus(move, -1));
                foreach (VarnoCharacter one in (VarnoCharacter[])[friend, _hero]) one.Controller.SetLogicPosition(new(new Vector3(boss.Transform.Position.X - (one == nearest ? 2 : 9), 0, 0)));
                return boss.Target == nearest;
            }, 8);
    }

    /// <summary>He needs a while until he aims: by then somebody else may stand below him.</summary>
    [Theory]
    [InlineData(Vitt, (int)Bosses.Vitt.MainStatus.Wall, 2)]
    [InlineData(Huff, (int)Bosses.Huff.MainStatus.SkillDash, 2)]
    [InlineData(Sorr, (int)Bosses.Sorr.MainStatus.Skill2, 5)]
    [InlineData(Ula, (int)Bosses.Ula.MainStatus.Skill1, 2)]
    public void What_begins_slowly_is_for_whoever_is_nearest_then(int id, int move, int phase)
    {
        PhasedEnemy boss = Comes(id);
        Hero friend = Friend();
        Begins(boss, move);
        // The friend follows below the boss through the slow beginning, while the hero stays where
        // he was when the move began. A boss that kept its first choice would still have the hero
        // as target.
        Until(() =>
        {
            friend.Controller.SetLogicPosition(boss.Controller.LogicPosition with { y = 0 });
            return boss.CheckActStatus(move, phase);
        }, 12);
        // Lets the phase that was just reached run for a step before the target is read.
        Frames();
        Assert.Equal(friend, boss.Target);
    }

    [Fact]
    public void Snid_cuts_whoever_stands_where_it_arrives()
    {
        PhasedEnemy snid = Comes(Snid);
        Hero friend = Friend();
        Begins(snid, (int)SnidInTheLight.MainStatus.Skill0);
        // The friend has to take the hero's place before the hero leaves for 12. Snid's approach
        // then ends beside somebody other than the one it set out for, and the next move must
        // still be the cut, Skill1.
        friend.Controller.SetLogicPosition(_hero.Controller.LogicPosition);
        Stand(12);
        Until(() => !snid.Is(SnidInTheLight.MainStatus.Skill0) && !snid.Is(SnidInTheLight.MainStatus.Idle), 6);
        Assert.True(snid.Is(SnidInTheLight.MainStatus.Skill1));
    }

    [Fact]
    public void Snid_goes_on_with_whoever_is_nearest_at_each_corner()
    {
        PhasedEnemy snid = Comes(Snid);
        Hero friend = Friend();
        Begins(snid, (int)SnidInTheLight.MainStatus.Skill5);
        // The places follow Snid as it moves, 2 units to its right for the nearest and 9 for the
        // other. Both changes of target have to happen within the one Skill5.
        foreach (VarnoCharacter nearest in (VarnoCharacter[])[friend, _hero])
            Until(() =>
            {
                Assert.True(snid.Is(SnidInTheLight.MainStatus.Skill5));
                foreach (VarnoCharacter one in (VarnoCharacter[])[friend, _hero]) one.Controller.SetLogicPosition(new(new Vector3(snid.Transform.Position.X + (one == nearest ? 2 : 9), 0, 0)));
                return snid.Target == nearest;
            }, 4);
    }

    /// <summary>Fallen ones come again as others.</summary>
    [Fact]
    public void Orsa_throws_nothing_among_one_or_two_guests()
    {
        PhasedEnemy orsa = Comes(Orsa);
        Stand(8);                                                             // elsewhere she clears her table, and forgets everybody
        for (int second = 0; second < 90; second++)
        {
            Frames(60);
            Assert.False(orsa.Is(Bosses.Orsa.MainStatus.Skill3));
            EnemyControllerBase[] guests = [.. Out<EnemyControllerBase>().Where(one => one != orsa)];
            // Leaves one guest alive each second, a different one in turn: with 3 guests in second
            // 4, 4 % 3 = 1 spares index 1. With no guests the loop does not run, so the remainder
            // is never taken by zero.
            for (int i = 0; i < guests.Length; i++)
                if (i != second % guests.Length) guests[i].Kill();
        }
    }

    [Theory]
    [InlineData(Tobb, (int)Bosses.Tobb.MainStatus.Skill3)]
    [InlineData(Pluv, (int)Bosses.Pluv.MainStatus.Skill0)]
    [InlineData(Poss, (int)Bosses.Poss.MainStatus.Skill3)]
    public void What_a_Warden_throws_is_seen_as_soon_as_it_can_hurt(int warden, int move)
    {
        PhasedEnemy boss = Comes(warden);
        Begins(boss, move);
        EnemyControllerBase? thrown = null;
        // Keeps the thrown one in the same expression that waits for it, so it is examined as soon
        // as Out lists it, in the game and with health. Its dissolve value must be near 0 by then,
        // with 0.1 to spare.
        Until(() => (thrown = Array.Find(Out<EnemyControllerBase>(), one => one != boss)) is not null, 5);
        Assert.Equal(0, thrown!.SceneObject.GetBelow<CharacterMaterial>()!.GetDissolveValue(), 0.1f);
    }

    [Fact]
    public void A_cup_of_Pluvs_is_gone_while_its_blast_hurts()
    {
        PhasedEnemy pluv = Comes(Pluv);
        Begins(pluv, (int)Bosses.Pluv.MainStatus.Skill0);
        Until(() => Out<PlungerCup>().Length > 0, 5);
        PlungerCup cup = Out<PlungerCup>()[0];
        // Kill does not take the cup away at once: one step later it is still in the game and
        // bursting, but its model is switched off. The cup is kept in a variable so that it can be
        // followed until it leaves.
        cup.Kill();
        Frames();
        Assert.True(cup.InGame && cup.Is(PlungerCup.MainStatus.Bursts));
        Assert.False(cup.Transform.FindDeep("model")!.SceneObject.IsOn);
        Until(() => !cup.InGame, 1);
    }

    [Fact]
    public void Pluvs_cups_burst_when_his_drain_opens()
    {
        PhasedEnemy pluv = Comes(Pluv);
        Begins(pluv, (int)Bosses.Pluv.MainStatus.Skill0);
        Until(() => Out<PlungerCup>().Length > 0, 5);
        // The cups of the first move have to be out before the drain opens, or the empty room
        // awaited at the end would prove nothing.
        StandsOpen(pluv);
        Begins(pluv, (int)Bosses.Pluv.MainStatus.Skill3);
        StageUpdate.bIsHost = false;
        Until(() => Out<PlungerCup>().Length == 0, 8);
    }

    [Fact]
    public void Poss_stops_pointing_and_rushes_back_at_whoever_has_got_behind_him()
    {
        PhasedEnemy poss = Begins(Poss, (int)Bosses.Poss.MainStatus.Skill5, 6);
        Frames(20);
        // Poss must start his rush from where he was pointing. His place is noted before the hero
        // goes behind him, and at the start of Skill2 he may be at most one unit away from it.
        float from = poss.Transform.Position.X;
        Stand(13);
        Until(() => poss.Is(Bosses.Poss.MainStatus.Skill2), 4);
        Assert.InRange(poss.Transform.Position.X, from - 1, from + 1);
    }

    [Fact]
    public void Nobody_pays_for_leaning_on_Rask()
    {
        PhasedEnemy rask = Comes(Rask);
        StageUpdate.bIsHost = false;
        StandsOpen(rask);
        Stand(rask.Transform.Position.X);
        Assert.False(Hurts(2));
    }

    /// <summary>Only what she comes down on feels her leap.</summary>
    [Fact]
    public void Nobody_pays_for_touching_Rask_where_she_has_landed()
    {
        PhasedEnemy rask = Begins(Rask, (int)Bosses.Rask.MainStatus.Jump, 8);
        // The hero stays until she is above 2 and is then taken to -13, so that her landing misses
        // him. He is put on her exact place only ten frames into phase 2, when just touching her
        // is left to hurt him.
        Until(() => rask.Transform.Position.Y > 2, 5);
        Stand(-13);
        Until(() => rask.CheckActStatus((int)Bosses.Rask.MainStatus.Jump, 2), 5);
        Frames(10);
        Stand(rask.Transform.Position.X);
        Assert.False(Hurts(0.5f));
    }

    [Fact]
    public void Rosts_fist_spares_no_guest()
    {
        PhasedEnemy rost = Comes(Rost), guest = Joins(PanFrog, "guest");
        Stand(-12);
        Begins(rost, (int)Bosses.Rost.MainStatus.Punch);
        Until(() =>
        {
            // The victim here is another enemy. It is put back 1.5 units to the left of Rost at
            // each evaluation, so that neither its own steps nor his can take it out of reach; any
            // loss of health ends the wait.
            guest.Controller.SetLogicPosition(new(rost.Transform.Position - 1.5f * Vector3.UnitX));
            return guest.Hp < guest.MaxHp;
        }, 5);
    }

    [Fact]
    public void Sisk_runs_on_to_the_wall_when_he_has_lifted_somebody()
    {
        PhasedEnemy sisk = Begins(Sisk, (int)Bosses.Sisk.MainStatus.Skill5, 4);
        Until(() => _hero.IsStun, 5);
        Until(() => !_hero.IsStun, 5);
        // The assertion comes before the position is tested, so leaving Skill5 short of -12.5
        // fails at once instead of waiting for the time to run out.
        Until(() => { Assert.True(sisk.Is(Bosses.Sisk.MainStatus.Skill5)); return sisk.Transform.Position.X < -12.5f; }, 5);
    }

    [Fact]
    public void The_blade_covers_the_side_to_which_it_cuts()
    {
        PhasedEnemy snid = Comes(Snid);
        foreach (int side in new[] { -1, 1 })
        {
            Stand(snid.Transform.Position.X + side * 2);
            Begins(snid, (int)SnidInTheLight.MainStatus.Skill1);
            // Multiplying by side lets one comparison serve both directions: on the left the
            // collider must lie below -1, on the right above 1.
            Until(() => snid.Transform.FindDeep("ShieldCollider")!.LocalPosition.X * side > 1, 3);
        }
    }

    /// <summary>Whoever stays near him lets him run up three times.</summary>
    [Fact]
    public void Rolv_does_three_things_before_each_rush()
    {
        PhasedEnemy rolv = Comes(Rolv);
        List<Rolv.MainStatus> moves = [];
        for (int tick = 0, last = 0; tick < 60 * 60; tick++)
        {
            // Whenever he idles the hero is put 2.5 units from him on the side towards the middle,
            // so he is near and never squeezed against a wall.
            if (rolv.Is(Bosses.Rolv.MainStatus.Idle)) Stand(rolv.Transform.Position.X > 0 ? rolv.Transform.Position.X - 2.5f : rolv.Transform.Position.X + 2.5f);
            Frames();
            int now = Moves.Now(rolv);
            // A move is noted when the status changes to something other than 0. Since last also
            // takes the zeros, the same move done again after a pause is noted again.
            if (now != last && now != 0) moves.Add((Rolv.MainStatus)now);
            last = now;
        }
        // Each part is what came before one rush. The part after the last rush is unfinished and
        // is dropped, so two parts mean two rushes. Only the end of a part is compared, which
        // leaves him free to do other things before his three run-ups.
        string[] rounds = string.Join(' ', moves).Split(" Skill5")[..^1];
        Assert.True(rounds.Length > 1, "he never rushed");
        Assert.All(rounds, static round => Assert.EndsWith("Skill8 Skill9 Skill8 Skill9 Skill8 Skill9", round));
    }

    [Fact]
    public void Four_Tapps_shoot_from_both_corners_and_leap()
    {
        PhasedEnemy tapp = Comes(FourTapps);
        (bool left, bool right, bool leaps) = (false, false, false);
        Until(() =>
        {
            // Outside the beam both marks are kept only if both are set: left alone is wiped, left
            // and right together stay. So both corners have to be seen within one beam, and only
            // while he can be aimed at. The leap has to come from a copy and may happen at any
            // time.
            if (!tapp.Is(Bosses.Tapp.MainStatus.WallTailBeam)) left = right = left && right;
            else if (tapp.AllowAutoAim) _ = tapp.Transform.Position.X < 0 ? left = true : right = true;
            leaps |= Out<TappFourRolls>().Any(copy => copy != tapp && copy.Is(Bosses.Tapp.MainStatus.Jump));
            return left && right && leaps;
        }, 400);
    }

    [Fact]
    public void Tobb_drops_on_whoever_stands_on_a_ledge()
    {
        // The ledge is centred at 1.75 and 0.5 thick, so its top is at 1.75 + 0.25 = 2, just where
        // the hero is put.
        Block(-4, 1.75f, 5, 0.5f, "SemiBlock");
        PhasedEnemy tobb = Comes(Tobb);
        Stand(-4, 2);
        StandsOpen(tobb);
        Until(() => !tobb.Is(Bosses.Tobb.MainStatus.Idle), 5);
        Assert.True(tobb.Is(Bosses.Tobb.MainStatus.Skill4));
    }

    [Fact]
    public void The_first_of_four_Tapps_begins_alone()
    {
        PhasedEnemy tapp = Comes(FourTapps);
        Until(() => !tapp.Is(Bosses.Tapp.MainStatus.Idle), 5);
        // Waits another second after his first move has begun, since copies might join late. The
        // single one allowed is the boss himself.
        Frames(60);
        Assert.Single(Out<TappFourRolls>());
    }

    [Fact]
    public void Stipp_throws_bobbins_and_thimbles()
    {
        PhasedEnemy stipp = Comes(Stipp);
        HashSet<string> thrown = [];
        for (int i = 0; i < 3; i++)
        {
            Begins(stipp, (int)Bosses.Stipp.MainStatus.Head_Throw);
            // Waits until the throw has really begun; otherwise the Idle asked for below could be
            // the one from before it.
            Until(() => stipp.Is(Bosses.Stipp.MainStatus.Head_Throw), 2);
            Until(() =>
            {
                foreach (BasicBullet shot in Scenes.FindAll<BasicBullet>().Where(static shot => !shot.bIsEnd)) thrown.Add(shot.GetBulletData!.s_MODEL);
                return stipp.Is(Bosses.Stipp.MainStatus.Idle);
            }, 15);
        }
        // The first set is the one that must be contained in the second, so other models may be
        // thrown as well. The models of three throws are gathered together, and no single throw
        // needs to show both.
        Assert.Superset(new HashSet<string> { "p_bobbin_000", "p_thimble_000" }, thrown);
    }

    [Fact]
    public void Stipp_sends_his_cushions_first()
    {
        PhasedEnemy stipp = Comes(Stipp);
        Until(() => !stipp.Is(Bosses.Stipp.MainStatus.Idle), 5);
        Assert.True(stipp.Is(Bosses.Stipp.MainStatus.Body_CallMob));
    }

    /// <summary>He rings for whom he has held, and leaves his pendulum for later.</summary>
    [Fact]
    public void Vesks_evening_begins_anew_with_whom_he_holds()
    {
        PhasedEnemy vesk = Comes(Vesk);
        Stand(0);
        Until(() => vesk.Is(Bosses.Vesk.MainStatus.Skill0), 60);
        StandsOpen(vesk);
        Stand(0);
        Until(() => !vesk.Is(Bosses.Vesk.MainStatus.Idle), 5);
        Assert.True(vesk.Is(Bosses.Vesk.MainStatus.Skill1));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Ula_holds_people_at_arms_length(float away)
    {
        PhasedEnemy ula = Begins(Ula, (int)Bosses.Ula.MainStatus.Skill4, away);
        Until(() => _hero.IsStun, 5);
        Frames(10);
        // Multiplying by the direction makes the distance positive only in front of her. With Ula
        // at 4 facing left (-1) and the hero at 2.2, -1.8 * -1 = 1.8 passes; the same distance
        // behind her would give -1.8 and fail.
        Assert.InRange((_hero.Transform.Position.X - ula.Transform.Position.X) * (int)ula.direction, 1.5f, 2);
    }

    [Fact]
    public void Ysa_turns_round_before_she_invites_guests_into_a_wall()
    {
        PhasedEnemy ysa = Comes(Ysa);
        Stand(-14);
        ysa.Controller.SetLogicPosition(new(new Vector3(-13.2f, 0, 0)));
        Begins(ysa, (int)Bosses.Ysa.MainStatus.Guests);
        Until(() => Out<SaltGuest>().Length > 3, 8);
        // Hero and wall are to her left, so guests sent that way could not get past her place at
        // -13.2. One beyond -9 must have been sent the other way.
        Assert.True(Out<SaltGuest>().Max(static guest => guest.Transform.Position.X) > -9);
    }

    [Theory]
    [InlineData(Ysa, true)]
    [InlineData(Coarse, false)]
    public void Only_plain_Ysa_turns_to_whoever_gets_behind_her_while_she_spits(int id, bool turns)
    {
        PhasedEnemy ysa = Begins(id, (int)Bosses.Ysa.MainStatus.Shoot, 6);
        HashSet<int> ways = [];
        Until(() =>
        {
            foreach (BasicBullet salt in Scenes.FindAll<BasicBullet>().Where(static one => !one.bIsEnd))
            {
                // Notes on which side of her the salt flies, -1 for left and 1 for right. With the
                // first shot in the air the hero goes behind her, so a 1 can appear only if she
                // turns. The set is sorted before it is compared, as the order of its items is not
                // fixed.
                ways.Add(MathF.Sign(salt.Transform.Position.X - ysa.Transform.Position.X));
                Stand(ysa.Transform.Position.X + 4, 3);
            }
            return ysa.Is(Bosses.Ysa.MainStatus.Idle);
        }, 15);
        Assert.Equal(turns ? [-1, 1] : [-1], ways.Order());
    }

    [Theory]
    [InlineData(Aljo, (int)Bosses.Aljo.MainStatus.Skill0)]
    [InlineData(Stipp, (int)Bosses.Stipp.MainStatus.Head_Throw)]
    public void Who_holds_somebody_draws_nobody_else(int id, int move)
    {
        PhasedEnemy boss = Comes(id);
        StageUpdate.bIsHost = false;
        Hero friend = Friend();
        Stand(boss.Transform.Position.X - 2);
        Begins(boss, move);
        Until(() => _hero.IsStun, 8);
        friend.Controller.SetLogicPosition(new VInt3(new Vector3(boss.Transform.Position.X - 5, 0, 0)));
        // Ten frames let the friend settle before his place is noted; in the second after that he
        // may drift by 0.1 at most. The hero must still be held at the end, or the friend's rest
        // would say nothing about a boss with full hands.
        Frames(10);
        float x = friend.Transform.Position.X;
        Frames(60);
        Assert.True(_hero.IsStun);
        Assert.Equal(x, friend.Transform.Position.X, 0.1f);
    }

    [Fact]
    public void Lupp_points_at_whom_she_will_ram()
    {
        PhasedEnemy lupp = Comes(Lupp);
        Stand(lupp.Transform.Position.X - 3);
        Quaternion rests = lupp.ModelTransform!.LocalRotation;
        Begins(lupp, (int)Bosses.Lupp.MainStatus.Skill2);
        Until(() => lupp.CheckActStatus((int)Bosses.Lupp.MainStatus.Skill2, 0), 2);
        Frames(10);
        Assert.True(lupp.CheckActStatus((int)Bosses.Lupp.MainStatus.Skill2, 0));
        // For unit quaternions the absolute dot product is the cosine of half the angle between
        // them, and the sign is dropped because q and -q are the same rotation. Below 0.999 means
        // that the model has turned by more than about 5 degrees.
        Assert.True(MathF.Abs(Quaternion.Dot(rests, lupp.ModelTransform.LocalRotation)) < 0.999f);
    }

    [Fact]
    public void Thorns_of_sea_salt_divide_the_ceiling_evenly_from_wherever_she_aims()
    {
        PhasedEnemy ysa = Comes(SeaSalt);
        ysa.Controller.SetLogicPosition(new(new Vector3(-12, 0, 0)));
        Begins(ysa, (int)YsaSeaSalt.Ceiling);
        Until(static () => Out<SaltThorn>().Length == 5, 10);
        int part = -2;
        // A ceiling 29 wide is cut into six parts by five thorns. With part running from -2 to 2
        // they belong at about -9.7, -4.8, 0, 4.8 and 9.7, each give or take 1. The positions must
        // be sorted, because part++ moves on with each one checked.
        Assert.All(Out<SaltThorn>().Select(static thorn => thorn.Transform.Position.X).Order(), x => Assert.InRange(x - part++ * 29 / 6f, -1, 1));
    }

    [Fact]
    public void Flies_of_Chamots_copy_wind_their_way_inside_the_room()
    {
        PhasedEnemy chamot = Comes(Chamot);
        foreach (int side in new[] { -1, 1 })
        {
            chamot.Controller.SetLogicPosition(new(new Vector3(12 * side, 0, 0)));
            Stand(13.8f * side);
            Begins(chamot, (int)CastOfChamot.MainStatus.Skill3);
            Until(() =>
            {
                Assert.All(Out<ThistleFly>(), static fly => Assert.InRange(fly.Transform.Position.X, -14.5f, 14.5f));
                return chamot.Is(CastOfChamot.MainStatus.Idle);
            }, 12);
            // Checking every fly of an empty list passes, so this makes sure that there were flies
            // to check.
            Assert.NotEmpty(Out<ThistleFly>());
        }
    }

    [Fact]
    public void Orsas_first_guest_comes_where_his_drop_meets_somebody()
    {
        PhasedEnemy orsa = Comes(Orsa);
        Begins(orsa, (int)Bosses.Orsa.MainStatus.Skill0);
        EnemyControllerBase? guest = null;
        Until(() =>
        {
            // He is lifted back to height 3 at each evaluation, or he would fall out of the way of
            // the drop. The guest has to appear within 2 units of his X.
            Stand(-3, 3);                                                      // halfway to his place
            return (guest = Array.Find(Out<EnemyControllerBase>(), one => one != orsa)) is not null;
        }, 5);
        Assert.InRange(guest!.Transform.Position.X, -5, -1);
    }

    [Fact]
    public void Orsa_serves_each_of_her_menus_before_one_comes_again_and_rests_awake()
    {
        PhasedEnemy orsa = Comes(Orsa);
        Stand(-13);
        HashSet<string> menus = [];
        for (int i = 0; i < 4; i++)
        {
            Until(() => orsa.Is(Bosses.Orsa.MainStatus.Skill0), 90);
            // Starts with the serial ids of all who are already there, Orsa included. Add answers
            // true only for a new id, so each guest is noted once, at the place where he is first
            // seen. Rounded and sorted places make two servings of the same menu give the same
            // text.
            HashSet<string> known = [.. Out<EnemyControllerBase>().Select(static one => one.sNetSerialID)];
            SortedSet<string> places = [];
            Until(() =>
            {
                foreach (EnemyControllerBase guest in Out<EnemyControllerBase>())
                    if (known.Add(guest.sNetSerialID)) places.Add($"{guest.Transform.Position.X:0} {guest.Transform.Position.Y:0}");
                return orsa.CheckActStatus((int)Bosses.Orsa.MainStatus.Skill0, 3);
            }, 20);
            menus.Add(string.Join(", ", places));
            Assert.True(orsa.Animator!.Current().Loops);
            foreach (EnemyControllerBase guest in Out<EnemyControllerBase>())
                if (guest != orsa) guest.Kill();
            // Waits for the serving to end, or the next round would find the same Skill0 still
            // running and count it twice. Four different texts from four rounds mean that no menu
            // was repeated.
            Until(() => orsa.Is(Bosses.Orsa.MainStatus.Idle), 10);
        }
        Assert.Equal(4, menus.Count);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(5, false)]
    public void Sepions_copy_stays_beside_whom_it_has_found_on_the_floor(float height, bool stays)
    {
        PhasedEnemy sepion = Begins(Sepion, (int)CastOfSepion.MainStatus.Skill2, 8);
        Until(() => { Stand(-4, height); return sepion.Is(CastOfSepion.MainStatus.Idle); }, 15);
        // The hero stands at -4, so adding 4 gives the distance from him. Within 4 units counts as
        // staying, which is expected when he is on the floor and not when he is kept at height 5.
        Assert.Equal(stays, MathF.Abs(sepion.Transform.Position.X + 4) < 4);
    }

    /// <summary>Only bricks that fly do so.</summary>
    [Fact]
    public void Where_half_of_Laag_has_left_nobody_is_hurt()
    {
        PhasedEnemy laag = Begins(Laag, (int)Bosses.Laag.MainStatus.Skill0, 4);
        float place = laag.Transform.Position.X;
        Stand(-13);
        Until(() => laag.Transform.FindDeep("HouseCollide")!.SceneObject.Get<CollideBullet>()!.IsActivate, 15);
        Stand(place);
        // His old place was noted before the move carried him off, and the hero enters it only
        // once the house's collider is active. The callback clears flying bricks away, so that
        // only something left standing there could hurt.
        Assert.False(Hurts(3, static () => { foreach (BasicBullet brick in Scenes.FindAll<BasicBullet>().Where(static brick => !brick.bIsEnd)) brick.BackToPool(); }));
    }

    /// <summary>Whoever stands on a ledge sees it coming there.</summary>
    [Fact]
    public void Vants_rib_comes_along_its_line()
    {
        Block(-8, 2.75f, 5, 0.5f, "SemiBlock");
        PhasedEnemy vant = Comes(Vant);
        Stand(-8, 3);
        Frames(10);
        Begins(vant, (int)Bosses.Vant.MainStatus.Skill_LineShot);
        psSwingTarget? line = null;
        Until(() => (line = Scenes.FindAll<psSwingTarget>().FirstOrDefault(static one => !one.IsEnd)) is not null, 5);
        // The line's own X axis in world space, taken while the hero is still on the ledge. He
        // leaves for -13 before the rib is there, so a rib aimed anew would miss this direction by
        // more than the 0.1 allowed.
        Vector3 way = line!.Transform.ToWorld(Vector3.UnitX) - line.Transform.Position;
        Stand(-13);
        BasicBullet? rib = null;
        Until(() => (rib = Scenes.FindAll<BasicBullet>().FirstOrDefault(static shot => !shot.bIsEnd)) is not null, 5);
        Assert.InRange(Vector3.Distance(way, rib!.Direction), 0, 0.1f);
    }

    [Fact]
    public void Snids_last_thrust_goes_through_whoever_stands_in_the_middle()
    {
        PhasedEnemy snid = Comes(Snid);
        Stand(0);
        Begins(snid, (int)SnidInTheLight.MainStatus.Skill5);
        (float from, float last, bool passes) = (0, snid.Transform.Position.X, false);
        Until(() =>
        {
            Stand(0);
            float x = snid.Transform.Position.X;
            // A change of more than 3 between two samples is taken as a jump to a new starting
            // place. A thrust passes once it is more than 1 unit beyond the middle on the other
            // side: from -10, X 2 gives 2 * -1 = -2, which is below -1. Before the first jump from
            // is 0, so nothing can pass, and a jump across the middle does not count by itself.
            if (MathF.Abs(x - last) > 3) from = x;
            last = x;
            passes |= x * MathF.Sign(from) < -1;
            return snid.Is(SnidInTheLight.MainStatus.Idle);
        }, 20);
        Assert.True(passes);
    }

    [Fact]
    public void Nimb_turns_to_whoever_walks_past_him_in_his_shower()
    {
        PhasedEnemy nimb = Comes(Nimb);
        Stand(nimb.Transform.Position.X + 4);
        Begins(nimb, (int)Bosses.Nimb.MainStatus.Skill2);
        Until(() => nimb.CheckActStatus((int)Bosses.Nimb.MainStatus.Skill2, 1), 5);
        Assert.Equal(CharacterDirection.RIGHT, nimb.direction);
        Stand(nimb.Transform.Position.X - 4);
        Frames(10);
        Assert.Equal(CharacterDirection.LEFT, nimb.direction);
        // The turn has to happen within the shower; a new move begun towards the hero would also
        // make him face left.
        Assert.True(nimb.Is(Bosses.Nimb.MainStatus.Skill2));
    }

    /// <summary>Also when he stands behind them.</summary>
    [Theory]
    [InlineData(Rutil)]
    [InlineData(RutilDog)]
    [InlineData(Sepion)]
    [InlineData(Vermil)]
    public void Copies_that_leave_look_at_whoever_has_beaten_them(int copy)
    {
        PhasedEnemy cast = Comes(copy);
        Stand(cast.Transform.Position.X - 3);
        // He is put where he already is, so only his facing can change before the kill. The hero
        // is 3 units to the left, and the copy must look that way within six frames of being
        // beaten.
        cast.SetPositionAndRotation(cast.Transform.Position, false);
        cast.Kill();
        Frames(6);
        Assert.Equal(CharacterDirection.LEFT, cast.direction);
    }
}
