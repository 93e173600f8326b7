using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Skills reach whoever their texts mean: behind, above, farther on, and in each sort that the player can choose.</summary>
[Trait("takes", "30 s")]
public sealed class SkillReachTests : PracticeFixture
{
    private const int Many = 99;

    /// <summary>Somebody who stands so far ahead and so high, and how often he must be hit.</summary>
    private readonly record struct Foe(float X, float Y, int Least, int Most = Many);
    /// <summary>A skill by the order of the keys, its sort, and how its key is used.</summary>
    private readonly record struct Use(string Hero, int Slot, int Sort, int Holds, params int[] Presses);

    private static (Use, Foe[]) Row(string hero, int slot, Foe[] foes, int sort = 0, int holds = 3, int[]? presses = null) => (new(hero, slot, sort, holds, presses ?? [0]), foes);

    private static readonly (Use Use, Foe[] Foes)[] Rows =
    [
        // Behind, and above.
        Row("Velura", 0, [new(-3, 0, 1)]),
        Row("Vermil", 0, [new(-1, 0, 1)]),
        Row("Carmin", 1, [new(-3, 0, 1)]),
        Row("Bisca", 1, [new(-2, 0, 1)]),
        Row("Dolia", 1, [new(-4, 0, 1)]),
        Row("VermilSweep", 1, [new(-1, 2, 1)]),
        Row("Pastella", 1, [new(-3, 0, 1, 1)]),
        Row("Pastella", 1, [new(3, 3, 1, 1)]),
        // Bats that go up come down on whoever stands right there.
        Row("KarboLamp", 0, [new(1, 0, 3, 3)]),
        // A star that falls on the street falls through whoever flies above it.
        Row("CobaltSnow", 1, [new(3, 3, 1)]),
        // A little too far away: he flies toward them, not past below.
        Row("Umber", 0, [new(7.5f, 3, 1, 1)]),
        Row("Tepido", 1, [new(3, 2.5f, 2, 2)]),
        .. from away in (float[])[2.5f, 3.5f, 5, 7] select Row("Trass", 1, [new(away, 0, 2, 2)]),
        Row("Trass", 1, [new(5, 3.5f, 2, 2)]),
        Row("Trass", 1, [new(1, 2, 2, 2)]),
        Row("Trass", 1, [new(-4, 0, 2, 2)]),
        // Whoever stands where a rush ends gets all that follows, too.
        Row("SinopaSweet", 1, [new(9.2f, 0, 4, 4)]),
        Row("SinopaOverfired", 1, [new(10.5f, 0, 2, 2)]),
        Row("Karbo", 1, [new(-4, 0, 5, 5)]),
        Row("Karbo", 1, [new(2, 3, 5, 5)]),
        Row("Fusta", 1, [new(3, 2, 1)]),
        Row("LongBlade", 1, [new(4, 2, 2, 2)], presses: [0, 12]),
        // Everybody in the way, once.
        Row("Brula", 1, [new(2.5f, 0, 1, 1), new(3.2f, 0, 1, 1), new(6, 0, 0, 0)]),
        Row("Ferra", 0, [new(2.5f, 0, 1, 1), new(6, 0, 1, 1)]),
        Row("Ferra", 0, [new(7.5f, 0, 2, 2)], presses: [0, 40]),
        // What lasts.
        Row("Kelpa", 1, [new(1.6f, 0, 8)], holds: 16),
        Row("VermilOverfired", 1, [new(1.6f, 0, 3)]),
        Row("VermilOverfired", 0, [new(6, 0, 1)]),
        Row("Lustra", 1, [new(1, 2.5f, 1)]),
        Row("Garanza", 1, [new(0.6f, 0, 1)]),
        // What the player can choose.
        Row("Sapona", 0, [new(2, 0, 4)], sort: 1),
        Row("Sapona", 0, [new(9, 0, 4)], sort: 1),
        Row("LongReach", 0, [new(3, 0, 2, 3)], sort: 1),
        Row("LongReach", 0, [new(5, 0, 1, 1), new(6.2f, 0, 1, 1)], sort: 2),
        Row("LongReach", 0, [new(2, 0, 1, 1), new(5, 0, 1, 1)], sort: 3),
        Row("Gambo", 1, [new(4, 0, 4)], sort: 2),
        Row("Gambo", 1, [new(2, 0, 1, 1)], sort: 3),
        Row("Galena", 0, [new(2, 0, 3)], sort: 1),
        Row("Galena", 1, [new(3, 3, 2, 2)], sort: 1),
        Row("NewHouse", 0, [new(5, 0, 1)], sort: 1),
        // A full charge that catches up with a half one: the middle of the cross, and its arms.
        Row("GoldLeaf", 0, [new(8, 0, 4)], presses: [0, 15, 24, 60]),
        // The second helping is wider, and whoever got some gets more after a pause.
        Row("SiennaHarbour", 1, [new(4, 1.5f, 2, 2)], presses: [0, 20]),
        // A quick second press.
        .. from hero in (string[])["Galena", "NewHouse", "Ivora", "Gambo", "LateRound"] select Row(hero, 0, [new(5, 0, 1, 1)], presses: [0, 6]),
        Row("Muffel", 1, [new(8, 0, 1)], presses: [0, 30]),
    ];

    [Fact]
    public void Skills_reach_whoever_they_mean()
    {
        Begin();
        List<string> faults = [];
        foreach (var rows in Rows.GroupBy(row => row.Use.Hero))
        {
            Practise(rows.Key);
            foreach ((Use use, Foe[] foes) in rows)
            {
                Pupil.PlayerSkills[use.Slot].EnhanceEXIndex = use.Sort;
                Pupil.Control!.SlotsReady();
                int[] hits = Try(use.Slot, [.. foes.Select(foe => new Vector2(foe.X, foe.Y))], holds: use.Holds, presses: use.Presses).Hits;
                for (int i = 0; i < foes.Length; i++)
                    if (hits[i] < foes[i].Least || hits[i] > foes[i].Most) faults.Add($"{use}: {hits[i]} hits at {foes[i].X}, {foes[i].Y}");
            }
            GoHome();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData("Krakel", 5, false)]
    [InlineData("Krakel", 5, true)]
    [InlineData("Brula", 1, false)]
    [InlineData("Krakel", 0, true, 2)]
    public void Whoever_rushes_off_a_ledge_meets_whom_he_points_at_below_it_unless_the_picture_ends_there(string name, int hits, bool byHand, float lowest = 0)
    {
        Begin();
        Practise(name);
        Block(0, 2.8f, 12, 0.4f).Layer = Layers.Number("SemiBlock");
        LockRangeEvent room = new SceneObject("room").Add<LockRangeEvent>();
        Fight.Now.Events.Add(room);
        room.LoadByString(StageText.Save(new LockRangeSL { fMin = -25, fMax = 25, fBtn = Floor + lowest, fTop = Floor + 20, bUseBoxCollider2D = true, B2DY = Floor + 5, B2DW = 50, B2DH = 10 }));
        Assert.Equal(hits, Try(1, [new(3, 0)], from: new(0, 3), meanwhile: _ =>
        {
            if (byHand) (Pupil.UseAutoAim, Pupil.ShootDirection) = (false, Vector3.Normalize(new(3, -2.8f, 0)));
        }, presses: 6).All);
    }

    [Theory]
    [InlineData("Brula", 1)]
    [InlineData("TinnaLamp", 0)]
    public void Whoever_fells_somebody_with_his_rush_runs_no_farther(string name, int slot)
    {
        Begin();
        Practise(name);
        (Bags[0].IsFrail, Bags[0].IsSoft, Bags[0].Hp) = (true, true, 1);
        Assert.InRange(Try(slot, [new(3, 0)]).Way[^1].X, 2, 4);
    }

    [Theory]
    [InlineData("Brula", 1)]
    [InlineData("TinnaLamp", 0)]
    public void Whoever_rushes_at_somebody_before_a_pit_stays_on_this_side_of_it(string name, int slot)
    {
        const int High = 10;
        Begin();
        Practise(name);
        SceneObject street = Block(0, High - 1, 20, 2);
        for (float away = 2; away < 6.6f; away += 0.5f)
        {
            street.Transform.Position = new(away + 0.5f - 10, Floor + High - 1, 0);
            Assert.Equal(High, Try(slot, [new(away, High)], from: new(0, High), presses: 10).Way[^1].Y);
        }
    }

    [Theory]
    [InlineData("Krakel", 1, 5)]
    [InlineData("Karbo", 0, 1)]
    [InlineData("Brula", 1, 1)]
    [InlineData("Sprigo", 1, 1)]
    [InlineData("Krakel", 1, 5, 7)]
    [InlineData("Brula", 1, 1, 7)]
    public void Nobody_rushes_into_a_pit_after_whoever_flies_below_his_ledge_or_stands_on_another(string name, int slot, int hits, int other = 0)
    {
        Begin();
        Practise(name);
        Block(0, 9.8f, 6, 0.4f).Layer = Layers.Number("SemiBlock");
        if (other > 0) Block(0, other - 0.2f, 6, 0.4f).Layer = Layers.Number("SemiBlock");
        Outcome rush = Try(slot, [new(1, other > 0 ? other : 8)], from: new(0, 10), presses: 6);
        Assert.Equal((other > 0 ? other : 10, hits), (rush.Way[^1].Y, rush.All));
    }

    [Theory]
    [InlineData("Sprigo", 1)]
    [InlineData("Umber", 0)]
    public void Whoever_comes_down_to_somebody_on_a_rising_lift_rides_on_with_him(string name, int slot)
    {
        const int High = 2;
        Begin();
        Practise(name);
        SceneObject lift = Block(0, High - 0.2f, 12, 0.4f);
        lift.Layer = Layers.Number("SemiBlock");
        var (riders, rise) = (new Riders(lift), new Vector3(0, 0.06f, 0));
        Outcome leap = Try(slot, [new(2, High - 0.5f)], from: new(0, High + 3), meanwhile: _ =>
        {
            lift.Transform.Position += rise;
            Bags[0].Transform.Position += rise;
            riders.Carry(rise, null);
        }, presses: 1);
        Assert.True(leap is { All: > 0, Way: [.., { Y: > High }] });
    }

    [Theory]
    [InlineData("Sleepwalk", -2, 1)]
    [InlineData("LongReach", -3, 3)]
    public void Whoever_waits_answers_to_the_side_from_which_the_blow_came(string name, float foe, int hits)
    {
        Begin();
        Practise(name);
        // Somebody else stands ahead.
        Assert.Equal(hits, Try(1, [new(foe, 0), new(2, 0)], meanwhile: tick =>
        {
            if (tick == 8) Pupil.Control!.GuardCalculate(new() { S_Direction = new(-MathF.Sign(foe), 0, 0) });
        }, presses: [0, 12]).Hits[0]);
    }

    [Theory]
    [InlineData("CobaltSweet", 8)]
    [InlineData("SinopaSweet", 8)]
    [InlineData("Muffel", 8)]
    [InlineData("Pastella", 6)]
    [InlineData("Sumak", 8)]
    public void Skills_that_look_for_somebody_need_neither_a_long_weapon_nor_help(string name, float away)
    {
        Begin();
        Practise(name);
        Pupil.Aim.UpdateAimRangeByWeapon(new() { BulletData = new() { f_DISTANCE = 4.5f } });
        foreach (bool isHelped in (bool[])[true, false])
        {
            Pupil.PlayerAutoAimSystem!.SetEnable(isHelped);
            Assert.InRange(Try(0, [new(away, 0)]).All, 1, Many);
            // Where a skill is only aimed, help tells whether it goes up there.
            if (isHelped) Assert.InRange(Try(0, [new(away - 2, 3)]).All, 1, Many);
        }
    }

    /// <summary>His weapon reaches farther than the skill, and he aims at somebody out there.</summary>
    [Theory]
    [InlineData("Muffel", 0)]
    [InlineData("HouseCall", 1)]
    [InlineData("CobaltSnow", 1)]
    public void A_skill_that_looks_for_somebody_finds_whoever_is_in_its_reach(string name, int slot)
    {
        const int Walks = 9;
        Begin();
        Practise(name);
        Pupil.Aim.UpdateAimRangeByWeapon(new() { BulletData = new() { f_DISTANCE = 14 } });
        // Near the end of a room one sees farther to the other side.
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = -5, fMaxX = 25, fMinY = Floor - 4, fMaxY = Floor + 20, nNoBack = 0, fSpeed = 10_000, bSetFocus = true });
        int[] hits = Try(slot, [new(-4.5f, 0), new(9.7f, 0)], meanwhile: tick =>
        {
            if (tick == 0) Pupil.PlayerAutoAimSystem!.SetTarget(Bags[1], true);
            // It goes along with him.
            if (tick == Walks) Bags[0].Transform.Position += new Vector3(2.5f, 0, 0);
        }).Hits;
        Assert.True(hits[0] > 0 && hits[1] == 0, string.Join(", ", hits));
    }

    [Fact]
    public void A_dash_after_a_shot_goes_ahead_and_not_back_to_somebody_met_long_ago()
    {
        const int AfterShot = 412, Later = 130;
        Begin();
        Practise("Calco");
        Outcome use = Try(1, [new(2, 0)], presses: [0, Later], meanwhile: tick =>
        {
            if (tick != Later - 5) return;
            Bags[0].Transform.Position += new Vector3(-30, 0, 0);
            Pupil.selfBuffManager.AddBuff(AfterShot, 0, 0, 0);
        });
        Assert.Equal(1, use.Hits[0]);
        Assert.True(use.Way[^1].X > use.Way[Later].X);
    }

    /// <summary>By the time of the cut he would have walked through him.</summary>
    [Theory]
    [InlineData(4, 0)]
    [InlineData(1.5f, 0)]
    [InlineData(-4, 0)]
    [InlineData(4, 3)]
    [InlineData(7.5f, 0)]
    public void Skoria_cuts_whoever_comes_toward_him(float x, float y)
    {
        const float Walks = 0.2f;
        Begin();
        Practise("Skoria");
        Assert.Equal([1], Try(0, [new(x, y)], meanwhile: _ => Bags[0].Transform.Position -= new Vector3(MathF.Sign(x) * Walks, 0, 0)).Hits);
    }

    [Theory]
    [InlineData("Murexa", 0)]
    [InlineData("SmaltKite", 1)]
    public void Whoever_marks_somebody_lands_on_that_one(string name, int slot)
    {
        const int Marked = 20;
        Begin();
        Practise(name);
        Outcome use = Try(slot, [new(7, 0)], presses: [0, Marked + 5], meanwhile: tick =>
        {
            if (tick == Marked) Sandbag.Hang(new(-2, Floor + 1, 0));
        });
        Assert.Equal([2], use.Hits);
        Outcome late = Try(slot, [new(7, 0)], presses: [0, Marked + 5], meanwhile: tick =>
        {
            foreach (Sandbag bag in Scenes.FindAll<Sandbag>()) bag.Hp = tick < Marked ? bag.MaxHp : 0;
        });
        Assert.InRange(late.Way.Max(at => MathF.Abs(at.X)), 0, 1);        // he is gone
        late = Try(slot, [new(7, 0)], presses: [0, Marked + 5], meanwhile: tick =>
        {
            foreach (Sandbag bag in Scenes.FindAll<Sandbag>()) (bag.Hp, bag.sNetSerialID) = (bag.MaxHp, tick < Marked ? "sandbag" : "somebody else");
        });
        Assert.InRange(late.Way.Max(at => MathF.Abs(at.X)), 0, 1);        // and has come back as somebody else
        Try(slot, [new(7, 0)], presses: [0, Marked + 5], meanwhile: tick =>
        {
            Bags[0].Hp = tick < Marked ? Bags[0].MaxHp : 0;
            if (tick == Marked) (Bags[0].Transform.Position, Bags[1].Hp, Bags[1].Transform.Position) = (new(Aside, Floor, 0), Bags[1].MaxHp, new(-1.8f, Floor + 1, 0));
        });
        Assert.InRange(Bags[1].Lost.Count, 1, Many);                      // then it is for whoever stands behind her
    }

    /// <summary>Some have to mark him first, which takes so many ticks.</summary>
    [Theory]
    [InlineData("Murexa", 0, 20)]
    [InlineData("SmaltKite", 1, 20)]
    [InlineData("Umber", 0)]
    [InlineData("Skoria", 0)]
    public void Whoever_is_with_somebody_at_once_goes_over_the_block_between_them(string name, int slot, int marks = 0)
    {
        Begin();
        Practise(name);
        Outcome use = Try(slot, [new(6, 0)], presses: marks > 0 ? [0, marks + 5] : [0], meanwhile: tick =>
        {
            if (tick == marks) Block(3.5f * (int)Pupil.direction, 1, 1, 2);
        });
        Assert.Equal([marks > 0 ? 2 : 1], use.Hits);
        Assert.InRange(use.Way[^1].Y, -0.1f, 0.1f);
    }

    [Theory]
    [InlineData("Brula", 0)]
    [InlineData("BigBroom", 0)]
    [InlineData("Orpim", 1)]
    [InlineData("SpareSpout", 1)]
    public void A_beam_out_of_a_crouch_meets_everybody_on_the_street(string name, int slot)
    {
        const int Crouches = 10, Rises = 100;
        Begin();
        Practise(name);
        int[] hits = Try(slot, [new(1.6f, 0), new(3.4f, 0), new(5.2f, 0)], meanwhile: tick =>
        {
            if (tick is 0 or Rises) Keyboard.Feed("Down", tick == 0);
        }, presses: Crouches).Hits;
        Assert.All(hits, static hit => Assert.NotEqual(0, hit));
    }

    [Theory]
    [InlineData("Orpim", 1)]
    [InlineData("Tepido", 1)]
    public void Out_of_a_crouch_he_meets_whoever_is_small_as_often_as_standing(string name, int slot)
    {
        const int Crouches = 10, Rises = 100;
        const float Size = 1;
        Begin();
        Practise(name);
        Bags[0].SceneObject.Get<BoxCollider2D>()!.Size = new(1, Size);
        Vector2[] small = [new(7, Size / 2 - 1)];
        int stands = Try(slot, small, presses: Crouches).All, crouches = Try(slot, small, meanwhile: tick =>
        {
            if (tick is 0 or Rises) Keyboard.Feed("Down", tick == 0);
        }, presses: Crouches).All;
        Assert.NotEqual(0, stands);
        Assert.Equal(stands, crouches);
    }

    [Fact]
    public void Whoever_is_thrown_back_by_his_shot_does_not_turn_round_meanwhile()
    {
        const int Thrown = 6;
        Begin();
        Practise("VermilSweep");
        List<CharacterDirection> faced = [];
        Try(0, [new(2, 0), new(-4, 0)], meanwhile: _ =>
        {
            if (Bags[0].Lost.Count == 0) return;
            (Bags[0].Hp, Bags[0].AllowAutoAim) = (0, false);
            faced.Add(Pupil.direction);
        });
        Assert.All(faced.Take(Thrown), static side => Assert.Equal(CharacterDirection.RIGHT, side));
        Assert.True(faced.Count >= Thrown);
    }

    [Theory]
    [InlineData("Ivora", 1)]
    [InlineData("Realgar", 0)]
    public void What_marches_along_the_street_goes_up_its_steps(string name, int slot)
    {
        Begin();
        Practise(name);
        Block(6, 0.5f, 7, 1);
        Block(7, 1.5f, 5, 1);
        Assert.NotEqual(0, Try(slot, [new(6, 2)]).All);
    }

    [Theory]
    [InlineData("Muffel", 1)]
    [InlineData("Damar", 0)]
    public void A_level_second_step_turns_to_whom_the_first_has_met_and_not_to_somebody_upstairs(string name, int slot)
    {
        Begin();
        Practise(name);
        Assert.Equal([2, 0], Try(slot, [new(3, 0), new(12, 3.2f)], presses: [0, 30]).Hits);
    }

    [Fact]
    public void What_he_holds_blinks_with_him()
    {
        Begin();
        Practise("Vermil");
        CharacterMaterial gun = Pupil.Slots.Weapon.WeaponMesh[0]!;
        float rim = gun.GetPropertyFloat(VarnoMaterialProperty.i_RimMax);
        Pupil.Hurt(new() { dmg = 1 });
        Assert.NotEqual(rim, gun.GetPropertyFloat(VarnoMaterialProperty.i_RimMax));
        Ticks(Settles);
        Pupil.Meshes.DisableCurrentWeapon();
        Ticks(Settles);
        Assert.Equal(1, gun.GetDissolveValue());
    }

    [Theory]
    [InlineData("BoraxHarbour")]
    [InlineData("Orpim")]
    public void What_rises_finds_room_below_a_ceiling(string name)
    {
        Begin();
        Practise(name);
        Block(0, 3, 20, 2);
        Assert.InRange(Try(0, [new(3, 0)]).All, 3, Many);
    }

    [Theory]
    [InlineData("Krakel", 1, 5)]
    [InlineData("Karbo", 0, 1)]
    [InlineData("Sapona", 0, 1)]
    public void Skills_reach_whoever_stands_up_on_a_wall(string name, int slot, int hits)
    {
        Begin();
        Practise(name);
        Block(6.5f, 1.5f, 10, 3);
        Assert.Equal(hits, Try(slot, [new(3, 3)]).All);
    }

    [Theory]
    [InlineData("Upstairs", 1)]
    [InlineData("Glauco", 0)]
    [InlineData("Butira", 1)]
    [InlineData("Muffel", 0)]
    public void No_skill_goes_up_to_whom_a_ceiling_hides(string name, int slot)
    {
        Begin();
        Practise(name);
        Block(0, 4, 20, 1);
        float steepest = 0;
        Try(slot, [new(1, 5)], meanwhile: _ =>
        {
            if (Pupil.CurrentActiveSkill == slot) steepest = Math.Max(steepest, Pupil.ShootDirection.Y);
        });
        Assert.Equal(0, steepest, 0.01f);
    }

    [Theory]
    [InlineData("Trass", 1)]
    [InlineData("SinopaSweet", 1)]
    [InlineData("SinopaOverfired", 1)]
    [InlineData("Butira", 1)]
    public void Whoever_has_rushed_through_the_air_in_vain_flies_on_a_little(string name, int slot)
    {
        const int Jumps = 8;
        Begin();
        Practise(name);
        Vector2[] way = Try(slot, [], meanwhile: tick =>
        {
            if (tick is 0 or Jumps) Keyboard.Feed("S", tick == 0);
        }, presses: Jumps).Way;
        float reach = Pupil.PlayerSkills[slot].BulletData!.f_DISTANCE;
        Assert.InRange(way[^1].X, reach + 0.4f, reach + 5);
    }

    [Theory]
    [InlineData("Butira", 1)]
    [InlineData("Levada", 1)]
    [InlineData("SinopaSweet", 1)]
    [InlineData("SinopaOverfired", 1)]
    [InlineData("Tepido", 0)]
    public void Whoever_has_rushed_into_somebody_doesnt_turn_his_back_on_him(string name, int slot)
    {
        Begin();
        Practise(name);
        foreach (float high in (float[])[0, 3])
            for (float away = 3; away < 5; away += 0.4f) Assert.InRange(Try(slot, [new(away, high)]).Way[^1].X, 0, away);
    }

    [Theory]
    [InlineData("SiennaHarbour", 0, -1)]
    [InlineData("EggHunt", 0, -1)]
    [InlineData("OwnStove", 1, 0)]                                        // into his stove first
    [InlineData("Saggar", 1, 1)]                                          // behind his lid
    public void Whoever_runs_away_surfs_and_rams_on_that_way(string name, int slot, int before)
    {
        const int Presses = 24, Tap = 3;
        Begin();
        Practise(name);
        Vector2[] way = Try(slot, [new(-3, 0)], meanwhile: tick =>
        {
            if (before >= 0 && tick is 0 or Tap) Push(before, tick == 0);
        }, presses: Presses).Way;
        Assert.InRange(way[^1].X, 4, 12);
    }

    [Theory]
    [InlineData("Madra", 0)]
    [InlineData("Madra", 1)]
    [InlineData("Sunday", 1)]
    [InlineData("PumikaHarbour", 0)]
    [InlineData("Tuffo", 0)]
    [InlineData("WholeWall", 0)]
    [InlineData("Massik", 1)]
    [InlineData("Basalt", 1)]
    [InlineData("Realgar", 0)]
    [InlineData("Ivora", 1)]
    public void Whoever_backs_off_strikes_whom_he_shoots_at(string name, int slot)
    {
        const int Presses = 6;
        Begin();
        Practise(name);
        Try(slot, [new(2, 0)], meanwhile: tick =>
        {
            if (tick is 0 or 2 * Presses) BackOff(tick == 0);
        }, presses: Presses);
        Assert.Contains(Bags[0].Hits, static hit => hit.BySkill);
    }

    /// <summary>The shot begins in his hand, not behind his back.</summary>
    [Theory]
    [InlineData("Realgar", 1)]
    [InlineData("Kurkum", 0)]
    public void Whoever_has_somebody_leap_over_him_turns_before_he_shoots(string name, int slot)
    {
        const int Leaps = 4;
        float? from = null;
        Begin();
        Practise(name);
        Try(slot, [new(4, 0)], meanwhile: tick =>
        {
            if (tick == Leaps) Bags[0].Transform.Position *= new Vector3(-1, 1, 1);
            if (Fight.Now.Bullets is [var shot, ..]) from ??= shot.Transform.Position.X;
        });
        Assert.True(from < 0, $"from {from}");
    }

    /// <summary>From a louse to a Warden, with their sides equally far away.</summary>
    [Fact]
    public void Whoever_stands_right_before_a_hero_is_hit_however_small_or_large()
    {
        const float Near = 0.6f;
        Vector2 louse = new(0.9f, 0.8f), usual = new(1, 2), warden = new(5, 6);
        Begin();
        List<string> faults = [];
        foreach (int id in HeroIds())
        {
            Practise(id);
            foreach ((int sort, int slot) in EachSort(Pupil))
                foreach (Vector2 size in (Vector2[])[louse, warden])
                    // Some hit nobody: they help, or wait for a blow.
                    if (!Hits(slot, size) && Hits(slot, usual)) faults.Add($"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {slot}, sort {sort}, {size}");
            GoHome();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        bool Hits(int slot, Vector2 size)
        {
            Bags[0].SceneObject.Get<BoxCollider2D>()!.Size = size;
            return Try(slot, [new(Near + size.X / 2, size.Y / 2 - 1)]).All > 0;
        }
    }

    [Theory]
    [InlineData(1, 4)]
    [InlineData(5, 6)]
    public void Karbo_stops_before_somebody_large_and_strikes_him(float width, float height)
    {
        Begin();
        Practise("Karbo");
        Bags[0].SceneObject.Get<BoxCollider2D>()!.Size = new(width, height);
        for (float away = 1; away < 6; away++) Assert.Equal((away, 1), (away, Try(0, [new(width / 2 + away, height / 2 - 1)]).All));
    }

    [Theory]
    [InlineData("Butira", 1)]
    [InlineData("Tepido", 0)]
    [InlineData("Karbo", 0)]
    [InlineData("Krakel", 1, -1)]
    [InlineData("SinopaSweet", 1, 1)]
    [InlineData("Brula", 1, -3)]
    [InlineData("TinnaLamp", 0, -3)]
    public void Whoever_has_rushed_over_a_pit_to_somebody_at_its_edge_stands_there(string name, int slot, int higher = 0)
    {
        const int High = 4, Presses = 10;
        Begin();
        Practise(name);
        Block(0, High + higher - 0.5f, 3, 1);
        SceneObject edge = Block(9.5f, High - 0.25f, 10, 0.5f);
        foreach (bool falls in (bool[])[false, true])
        {
            // Then it is a ledge, and the first hit fells that one.
            if (falls) (edge.Layer, Bags[0].IsFrail) = (Layers.Number("SemiBlock"), true);
            for (float away = 4.8f; away < 5.7f; away += 0.2f)
            {
                Bags[0].SceneObject.Get<BoxCollider2D>()!.ComponentEnabled = Bags[0].Activate = true;
                Assert.InRange(Try(slot, [new(away, High)], from: new(0, High + higher), presses: Presses).Way[^1].Y, High - 0.01f, High + 0.01f);
            }
        }
    }

    /// <summary>Somebody appears right above him on his way, or falls there.</summary>
    [Theory]
    [InlineData("Brula", 1, false)]
    [InlineData("Brula", 1, true)]
    [InlineData("TinnaLamp", 0, false)]
    [InlineData("TinnaLamp", 0, true)]
    public void A_rush_doesnt_end_above_a_pit(string name, int slot, bool falls)
    {
        const int High = 12, Presses = 6;
        Begin();
        Practise(name);
        Block(0, High - 0.5f, 3, 1);
        Block(10.9f, High - 0.5f, 10, 1);
        if (falls) (Bags[0].IsFrail, Bags[0].IsSoft, Bags[0].Hp) = (true, true, 1);
        Assert.Equal(High, Try(slot, [new(falls ? 3 : 6, High)], from: new(0, High), meanwhile: _ =>
        {
            if (!falls && Pupil.Controller.LogicPosition.vec3.X is > 1 and < 4) Bags[0].Transform.Position = Pupil.AimPosition + Vector3.UnitY;
        }, presses: Presses).Way[^1].Y, 0.01f);
    }

    [Theory]
    [InlineData("Butira", 1)]
    [InlineData("Tepido", 0)]
    public void Whoever_has_rushed_from_a_wall_into_somebody_doesnt_step_back_into_it(string name, int slot)
    {
        Begin();
        Practise(name);
        for (float away = 0.2f; away < 1.2f; away += 0.4f)
            Assert.All(Try(slot, [new(away, 0)], hasWall: true).Way, at => Assert.True(at is { X: > -0.1f, Y: < 0.1f }, $"he is in the wall at {at}"));
    }

    [Theory]
    [InlineData("Butira", 1)]
    [InlineData("Tepido", 0)]
    public void Whoever_has_rushed_into_somebody_below_a_ceiling_stays_below_it(string name, int slot)
    {
        Begin();
        Practise(name);
        Block(0, 2.5f, 20, 1);
        for (float away = 0.2f; away < 5; away += 0.2f)
            Assert.All(Try(slot, [new(away, 0)]).Way, at => Assert.True(at.Y < 0.1f, $"he is on the ceiling at {at}, from {away}"));
    }

    [Theory]
    [InlineData("Butira", 1)]
    [InlineData("Tepido", 0)]
    public void Whoever_has_rushed_down_a_slope_into_somebody_steps_back_up_on_it(string name, int slot)
    {
        const float High = 5, Rows = 2;
        Begin();
        Practise(name);
        Block(-5, High - 1, 10, 2);
        Block((High - Rows / MathF.Sqrt(2)) / 2, (High - Rows / MathF.Sqrt(2)) / 2, High * MathF.Sqrt(2), Rows).Transform.LocalEuler = new(0, 0, -45);
        for (float away = 1.3f; away < 4; away += 0.5f)
            Assert.All(Try(slot, [new(away, High - away)], from: new(-0.7f, High), presses: 10).Way.Skip(1), at => Assert.True(at.Y > High - Math.Max(0, at.X) - 0.1f, $"he stands in the ground at {at}"));
    }

    [Theory]
    [InlineData("Carmin", 4.2f)]
    [InlineData("ZafferThunder", 5.2f)]
    public void What_is_called_up_ahead_goes_up_a_hill(string name, float away)
    {
        const float Rows = 2, Foot = 1, Long = 8;
        Begin();
        Practise(name);
        float middle = Long / 2, below = Rows / 2 / MathF.Sqrt(2);
        Block(Foot + middle + below, middle - below, Long * MathF.Sqrt(2), Rows).Transform.LocalEuler = new(0, 0, 45);
        Assert.NotEqual(0, Try(1, [new(away, away - Foot)]).All);
    }

    [Fact]
    public void What_is_put_far_ahead_stays_before_a_wall_with_nobody_there()
    {
        const float Inside = 3;
        Begin();
        Practise("HouseCall");
        Block(Inside + 4, 2, 8, 6);
        float farthest = 0;
        Try(1, [], meanwhile: _ => farthest = Scenes.FindAll<LockingBullet>().Where(clock => !clock.bIsEnd).Select(clock => clock.Transform.Position.X).Append(farthest).Max());
        Assert.InRange(farthest, 1, Inside);
    }

    [Theory]
    [InlineData("Brula")]
    [InlineData("SinopaSweet")]
    public void Whoever_has_rushed_down_to_the_street_doesnt_slide_on_there(string name)
    {
        const int High = 7, Presses = 6;
        Begin();
        Practise(name);
        Vector2[] way = Try(1, [new(4, 0)], from: new(0, High), presses: Presses).Way;
        int lands = Array.FindIndex(way, at => at.Y < 0.01f);
        Assert.InRange(way[^1].X - way[lands].X, 0, 0.5f);
    }

    [Fact]
    public void A_bolt_that_was_drawn_for_long_finds_whoever_has_moved_meanwhile()
    {
        const int FullDraw = 3, Moves = 10;
        Begin();
        Practise("LongReach");
        Choose(Pupil, FullDraw);
        Assert.Equal(1, Try(0, [new(3, 0)], meanwhile: tick =>
        {
            if (tick == Moves) Bags[0].Transform.Position = new(-3, Floor + 1, 0);
        }).All);
    }

    [Fact]
    public void An_alarm_clock_rings_only_when_it_has_hit_somebody()
    {
        const int Ring = 20612;
        Begin();
        Practise("HouseCall");
        Assert.Equal((true, false), (Rings(new Vector2(4, 0)), Rings()));

        bool Rings(params Vector2[] foes)
        {
            bool rings = false;
            Try(1, foes, meanwhile: _ => rings |= Fight.Now.Bullets.Exists(shot => shot.GetBulletData.n_ID == Ring));
            return rings;
        }
    }

    [Fact]
    public void A_shot_on_the_way_doesnt_end_a_dash()
    {
        Begin();
        Practise("VermilSweep");
        Assert.Equal(Dash(false), Dash(true), 0.3f);

        float Dash(bool shoots)
        {
            string[] keys = ["D", "Right"];
            Stand();
            Sandbag.Hang(new(-3, Floor + 1, 0));
            Ticks(10);
            foreach (string key in keys) Keyboard.Feed(key, true);
            Ticks(3);
            if (shoots) Keyboard.Feed(Keys[0], true);
            Ticks(3);
            Keyboard.Feed(Keys[0], false);
            Ticks(4);
            Assert.Equal(shoots, Pupil.PlayerSkills[0].MagazineRemain < 1);
            float way = Pupil.Transform.Position.X;
            foreach (string key in keys) Keyboard.Feed(key, false);
            Ticks(60);
            return way;
        }
    }

    [Theory]
    [InlineData("Argil")]
    [InlineData("VermilSweep")]
    public void Shots_out_of_a_dash_fly_straight_ahead(string name)
    {
        Begin();
        Practise(name);
        Pupil.PlayerSetting.AutoCharge = 0;
        Vector2[] above = [new(8, 4)];
        Assert.InRange(Try(0, above).All, 1, Many);
        Assert.Equal(0, Try(0, above, meanwhile: tick =>
        {
            foreach (string key in (string[])["Right", "D"]) Keyboard.Feed(key, tick < 10);
        }, presses: 4).All);
    }

    [Fact]
    public void Stopp_does_once_whatever_his_master_does_with_a_gun_or_a_blade_unless_they_run()
    {
        const int Bark = 23017, Times = 4;
        Begin();
        Practise("RutilStopp");
        List<int> barks = [];
        foreach (WeaponStruct weapon in Pupil.PlayerWeapons)
        {
            barks.Add(Barks());
            Keyboard.Feed("Right", true);
            Ticks(10);
            barks.Add(Barks());
            Keyboard.Feed("Right", false);
            Stand();
            Keyboard.Feed("R", true);
            Ticks(2);
            Keyboard.Feed("R", false);
            Ticks(60);
        }
        Assert.Equal([Times, 0, Times, 0], barks);

        int Barks()
        {
            (int count, HashSet<BulletBase> flying) = (0, []);
            for (int i = 0; i < Times * 2; i++)
            {
                Keyboard.Feed("A", i % 2 == 0);
                for (int tick = 0; tick < 10; tick++)
                {
                    Ticks(1);
                    HashSet<BulletBase> now = [.. Fight.Now.Bullets.Where(shot => shot.GetBulletData.n_ID == Bark)];
                    count += now.Count(shot => !flying.Contains(shot));
                    flying = now;
                }
            }
            return count;
        }
    }

    private void Practise(string name) => Practise(Data.CHARACTER_TABLE_DICT.Values.First(row => row.s_NAME == name).n_ID);
}
