using static Varno.Game.Controls.ButtonId;

namespace Varno.Battle.Tests;

/// <summary>Foes in waves: who counts, who comes again, and when nobody comes any more.</summary>
public class StageWaveTests : BattleFixture
{
    private const string Street = """
        ................................
        ................................
        ................................
        ................................
        ................................
        ................................
        ..@...........................E.
        ################################
        ################################
        """;
    private const int Id = 300, Stop = 2, Summons = 21, OutOfSight = 60;

    private static void Summon(int id = Id, int how = 0) =>
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id, nStageEvent = (StageLib.STAGE_EVENT)how });

    /// <summary>Five places lie 2 apart, from column 6 on, and one far outside. A foe is its class, its second and its place.</summary>
    private static EnemyEventPoint Waves(GroupSpawnSL data, params (int Counts, (int Class, float Time, int Place)[] Foes)[] waves)
    {
        (data.nSetID, data.bUseBoxCollider2D, data.bUnLockRange, data.nEndEventID, data.nEndParam1) = (Id, false, false, 26, 900);
        data.SpawnPoints = [.. Enumerable.Range(0, 5).Select(i => new Vector3(6 + 2 * i, 2, 0)), new(OutOfSight, 2, 0)];
        foreach ((int counts, var foes) in waves)
            data.SpawnGroups.Add(new() { nDeadID = counts, mEnemySpawnDatas = [.. foes.Select(f => new EnemySpawnData { nID = 1011, nDeadID = f.Class, fTime = f.Time, nPosID = f.Place })] });
        return Add<EnemyEventPoint>("stage_fight", StageText.Save(data), 10, 3);
    }

    private static EnemyControllerBase At(float x) => Foes.Single(f => MathF.Abs(f.Transform.Position.X - x) < 0.5f);
    private static float[] Places => [.. Foes.Where(f => f.Hp > 0).Select(f => MathF.Round(f.Transform.Position.X)).Order()];

    [Fact]
    public void Only_foes_of_the_class_that_counts_hold_up_the_next_wave()
    {
        Play(Street, "E end");
        Waves(new(), (1, [(0, 0, 0), (1, 0, 1), (1, 0, 2)]), (-1, [(0, 0, 3)]));
        Summon();
        Frames(5);
        At(8).Kill();
        Frames(10);
        Assert.Equal([6, 10], Places);
        At(10).Kill();
        Frames(10);
        Assert.Equal([6, 12], Places);
        Calls.Clear();
        BeatAll();
        Frames(10);
        Assert.Equal([900], Calls);
    }

    [Fact]
    public void Who_has_beaten_the_last_one_is_safe_from_those_who_are_left()
    {
        Play(Street, "E end");
        EnemyEventPoint fight = Waves(new(), (1, [(0, 0, 0), (1, 0, 1), (1, 0, 2)]));
        fight.Data.nEndEventID = 17;
        Summon();
        Frames(5);
        At(8).Kill();
        Frames(5);
        Assert.False(VarnoBattleUtility.GlobalInvincible);
        At(10).Kill();
        Assert.True(VarnoBattleUtility.GlobalInvincible);
        Frames(5);
        At(6).Kill();                                                     // a won stage clears its field
        Assert.Empty(Places);
    }

    [Fact]
    public void Who_has_beaten_the_last_one_hears_a_script_out_before_the_stage_ends()
    {
        Hero hero = Play(Street.Replace("@...", "@..P"), "P script\n  wait 1\n  hold\n  free\nE end");
        Waves(new(), (-1, [(0, 0, 4)])).Data.nEndEventID = 17;
        Summon();
        Frames(5);
        Put(hero, 5.5f, 2);
        Until(() => Stage.nRunStageCtrlCount > 0, within: 1);
        BeatAll();
        Frames(20);
        Assert.False(Stage.IsEnd);
        Until(() => Stage.IsEnd, within: 4);
    }

    [Theory]
    [InlineData("################################", 2)]
    [InlineData("###########..#####..############", 1.2f)]                 // on a short pier
    [InlineData("##########1111111111############", 1.2f)]                 // on a lift, which takes both along
    public void Nobody_comes_out_of_a_hero(string floor, float apart)
    {
        Hero hero = Play(Street.Replace("@.............", "@..........F.R").Replace("################################", floor), "F fight\n  wave dummy F\n  wave dummy R\nE end" + (floor.Contains('1') ? "\n1 lift up 1 in 9 rest 9" : ""));
        Put(hero, 13.5f, 2);
        Until(() => Foes.Any(), within: 1);
        Put(hero, 15.5f, 2);
        BeatAll();
        Until(() => Foes.Any(foe => foe.Hp > 0), within: 5);
        Assert.True(hero.Transform.Position.X - Foes.Single(foe => foe.Hp > 0).Transform.Position.X > apart);
    }

    /// <summary>He may be thin, and at the very edge of the picture, up to which no hero gets.</summary>
    [Theory]
    [InlineData(LEFT)]
    [InlineData(RIGHT)]
    public void Whatever_a_foe_leaves_in_a_fight_can_be_taken_there(ButtonId side)
    {
        Hero hero = Play(Street.Replace("@.............", "@..........F.R"), "F fight\n  wave dummy R drops gift\n  wave dummy R\nE end");
        Data.SKILL_TABLE_DICT[Gift].n_SPEED = 0;
        Put(hero, 13.5f, 2);
        Until(() => Foes.Any(), within: 1);
        Vector2 picture = hero.SceneObject.Get<LockRangeObj>()!.vLockLR;
        Foes.Single().Controller.SetLogicPosition(new(new Vector3(side == LEFT ? picture.X + 0.35f : picture.Y - 0.35f, 2, 0)));
        Frames(3);
        BeatAll();
        hero.Down.Add(side);
        Until(() => Struck.Contains(Gift), within: 3);
    }

    [Fact]
    public void A_fight_that_is_won_may_shake_the_picture()
    {
        List<float> shakes = [];
        GenericEventManager.Instance.AttachEvent<float>(EventManager.ID.CAMERA_SHAKE, shakes.Add);
        Hero hero = Play(Street.Replace("@.....", "@....F"), "F fight\n  wave dummy F\n  shakes 2\nE end");
        Put(hero, 7.5f, 2);
        Until(() => Foes.Any(), within: 1);
        BeatAll();
        // Whoever falls shakes it a little, too.
        Until(() => shakes.Contains(2), within: 3);
    }

    [Fact]
    public void Called_again_a_wave_fills_its_free_places_and_a_finished_fight_begins_anew()
    {
        Play(Street, "E end");
        Waves(new() { bCanCallReRun = true }, (-1, [(0, 0, 0), (0, 0.2f, 1)]));
        Summon();
        Frames(20);
        At(6).Kill();
        Frames(10);
        Summon();
        Frames(30);
        Assert.Equal([6, 8], Places);
        At(8).Kill();
        Frames(10);
        Assert.DoesNotContain(900, Calls);
        BeatAll();
        Frames(10);
        Assert.Contains(900, Calls);
        Summon();
        Frames(20);
        Assert.Equal([6, 8], Places);
    }

    [Fact]
    public void A_hit_that_comes_too_late_for_a_foe_isn_t_for_the_next_one()
    {
        Play(Street, "E end");
        Waves(new(), (-1, [(0, 0, 0)]));
        Summon();
        Frames(5);
        EnemyControllerBase foe = At(6);
        foe.listDmgStack.Add(new() { nDmg = 400, nHP = foe.MaxHp, nEndHP = 0 });
        foe.Kill();
        Assert.Empty(foe.listDmgStack);
    }

    [Fact]
    public void The_last_number_stands_where_the_foe_fell()
    {
        Play(Street, "E end");
        Waves(new(), (1, [(0, 0, 0)]));
        Summon();
        Frames(5);
        EnemyControllerBase foe = At(6);
        Vector2 shown = foe.GetDamageTextPos();
        Assert.Equal(foe.Controller.Collider2D.Bounds.Max.Y, shown.Y, 0.01f);
        foe.Kill();
        Frames(60);
        Assert.False(foe.SceneObject.IsOn);
        Assert.Equal(shown, foe.GetDamageTextPos());
    }

    /// <summary>With one foot beside it he would be in it as soon as he looked for his floor.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(6.2f)]
    [InlineData(7)]
    public void Whoever_comes_where_something_solid_passes_stands_on_it_with_both_feet(float passes)
    {
        Play(Street, "E end");
        var drawer = new SceneObject("drawer") { Layer = Layers.Number("Block") };
        drawer.Add<BoxCollider2D>().Size = new(2.2f, 1.8f);
        drawer.Add<SolidPart>();
        drawer.Transform.Position = new(passes, 2.9f, 0);
        Waves(new(), (1, [(0, 0, 0)]));
        Summon();
        Until(() => Foes.Any());
        Bounds foe = Foes.Single().Controller.Collider2D.Bounds;
        Assert.Equal(3.8f, foe.Min.Y, 0.1f);
        Assert.InRange(foe.Min.X, passes - 1.11f, passes + 1.11f - foe.Size.X);
    }

    [Fact]
    public void A_foe_sees_who_is_there_as_soon_as_it_comes()
    {
        Hero hero = Play(Street, "E end");
        hero.AllowAutoAim = true;
        StageResManager.LoadEnemy(1011);
        Frames(30);
        EnemyControllerBase foe = StageUpdate.StageSpawnEnemy(1011, "new")!;
        foe.Eyes!.UpdateAimRange(8, 8);
        foe.SetPositionAndRotation(hero.Transform.Position + new Vector3(5, 0, 0), true);
        foe.SetActive(true);
        Assert.Same(hero, foe.Eyes.GetClosestPlayer());
        foe.BackToPool();
        Frames(5);
        foe.SetPositionAndRotation(hero.Transform.Position + new Vector3(20, 0, 0), true);
        foe.SetActive(true);
        Assert.Null(foe.Eyes.GetClosestPlayer());
        Frames(5);
        Assert.Null(foe.Eyes.GetClosestPlayer());
    }

    [Fact]
    public void A_rooted_foe_stays_where_it_is_until_it_is_free()
    {
        Play(Street, "E end");
        Waves(new(), (-1, [(0, 0, 0)]));
        Summon();
        Frames(30);
        EnemyControllerBase foe = At(6);
        Assert.Equal((true, false), (Walks(rooted: false), Walks(rooted: true)));
        Assert.True(Walks(rooted: false));

        bool Walks(bool rooted)
        {
            foe.SetNoMove(rooted, true);
            float from = foe.Transform.Position.X;
            for (int i = 0; i < 20; i++, Frames()) foe.Motion.Velocity.x = 3000;
            return foe.Transform.Position.X > from + 0.2f;
        }
    }

    [Fact]
    public void Whoever_summoned_them_can_stop_them_until_somebody_summons_them_again()
    {
        Play(Street, "E end");
        Waves(new(), (-1, [(0, 0, 0), (0, 1, 1)]));
        Summon(how: Summons);
        Frames(20);
        Summon(0, Stop);
        Frames(80);
        Assert.Equal([6], Places);
        BeatAll();
        Frames(30);
        Assert.DoesNotContain(900, Calls);
        Summon(how: Summons);
        Frames(80);
        Assert.Equal([8], Places);
    }

    [Fact]
    public void Whoever_stays_out_of_sight_is_gone_after_a_while_and_after_twice_as_long_when_nobody_has_seen_him()
    {
        Play(Street, "E end");
        Waves(new() { bDead = true, fDTime = 1 }, (-1, [(0, 0, 0), (0, 0, 5)]));
        Summon();
        Frames(5);
        At(6).Controller.SetLogicPosition(new(new Vector3(50, 2, 0)));
        Frames(50);
        Assert.Equal([50, OutOfSight], Places);
        Frames(30);
        Assert.Equal([OutOfSight], Places);
        Frames(50);
        Assert.Empty(Places);
    }
}
