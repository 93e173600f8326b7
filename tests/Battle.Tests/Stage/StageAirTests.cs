using static Varno.Game.Controls.ButtonId;

namespace Varno.Battle.Tests;

/// <summary>What letters of a stage do to whoever stands there.</summary>
public class StageAirTests : BattleFixture
{
    private const string Street = """
        ................................
        ................................
        ................................
        ................................
        ................................
        ................................
        ..@.......A.....P.............E.
        ################################
        ################################
        """;

    [Theory]
    [InlineData("right", 2)]
    [InlineData("left", -2)]
    public void Wind_takes_along_whoever_stands_in_it(string way, float speed)
    {
        Hero hero = Play(Street, $"A wind {way} 2 wide 8 high 4\nP event CALL_EVENT_ID bUB2D=false\nE end");
        Put(hero, 10.5f, 2);
        float from = hero.Transform.Position.X;
        Frames(60);
        Assert.Equal(speed, hero.Transform.Position.X - from, 0.3f);
    }

    [Fact]
    public void Wind_that_is_called_turns_round_after_a_lull()
    {
        Hero hero = Play(Street, "A wind right 2 wide 8 high 4 called\nP beats 60 calls A\nE end");
        Put(hero, 16.5f, 2);
        Frames(2);
        Put(hero, 10.5f, 2);
        float from = hero.Transform.Position.X;
        Frames(30);
        Assert.Equal(from, hero.Transform.Position.X, 0.1f);
        Frames(90);
        Assert.InRange(hero.Transform.Position.X, from - 3, from - 1.5f);
    }

    [Fact]
    public void Wind_from_below_lifts_only_who_jumps()
    {
        Hero hero = Play(Street, "A wind up 7 wide 8 high 7\nP event CALL_EVENT_ID bUB2D=false\nE end");
        Put(hero, 10.5f, 2);
        Frames(10);
        for (int i = 0; i < 30; i++)
        {
            Frames(1);
            Assert.Equal(2, hero.Transform.Position.Y, 0.05f);
        }
        hero.Down.Add(JUMP);
        Until(() => hero.Transform.Position.Y > 6.5f, within: 1);
    }

    [Fact]
    public void Where_it_is_dark_a_hero_has_a_light()
    {
        Hero hero = Play(Street, "A dark\nP event CALL_EVENT_ID bUB2D=false\nE end");
        Frames(2);
        Assert.NotNull(hero.Transform.Find(nameof(SpriteMask)));
    }

    [Fact]
    public void It_rains_from_one_place_to_another_also_for_whoever_goes_back()
    {
        var told = new List<(bool, int, bool)>();
        GenericEventManager.Instance.AttachEvent<bool, int, bool>(EventManager.ID.WEATHER_SYSTEM_CTRL, (begins, strength, fades) => told.Add((begins, strength, fades)));
        Hero hero = Play(Street, "A rain 3\nP rain 0\nE end");
        Put(hero, 10.5f, 2);
        Put(hero, 16.5f, 2);
        Put(hero, 10.5f, 2);
        Assert.Equal([(true, 3, true), (false, 0, true), (true, 3, true)], told);
    }

    [Fact]
    public void Whoever_takes_a_piece_of_the_moon_has_found_that_secret()
    {
        Hero hero = Play(Street.Replace("P", "Z"), "A secret 2\nZ secret 5\nE end", row => (row.n_CLEAR1, row.n_CLEAR2) = (6, 7));
        Put(hero, 10.5f, 2);
        Frames(20);
        StageUpdate stage = Scenes.FindAll<StageUpdate>().Single();
        Assert.Equal<sbyte>([2], stage.listStageSecret);
        Assert.Equal(0b110, new StageStars(stage).Now());
    }

    [Fact]
    public void Jugs_fly_off_when_somebody_runs_into_them()
    {
        Hero hero = Play(Street.Replace('A', 'j'), "j jugs\nP event CALL_EVENT_ID bUB2D=false\nE end");
        Transform[] jugs = [.. Scenes.FindAll<MapCollisionEvent>().Select(heap => heap.Transform.Child(0))];
        Put(hero, 9, 2);
        Frames(10);
        Assert.All(jugs, jug => Assert.InRange(jug.Position.X, 10, 11));
        hero.Down.Add(RIGHT);
        Until(() => jugs.All(jug => jug.Position.X > 12), within: 2);
        Assert.Equal(3, jugs.Length);
    }

    [Fact]
    public void Jugs_fly_off_when_a_shot_meets_them()
    {
        Hero hero = Play(Street.Replace('A', 'j'), "j jugs\nP shoots jet left every 1\nE end");
        Put(hero, 18.5f, 2);
        Transform[] jugs = [.. Scenes.FindAll<MapCollisionEvent>().Select(heap => heap.Transform.Child(0))];
        Until(() => jugs.Any(jug => jug.Position.X < 9), within: 5);
    }

    [Fact]
    public void A_pipe_leads_somewhere_else_and_back_only_for_those_who_left_it()
    {
        Hero hero = Play(Street, "A leads P\nP leads A\nE end");
        hero.Down.Add(RIGHT);
        Until(() => hero.Transform.Position.X > 13, within: 5);
        hero.Down.Clear();
        Put(hero, 10.5f, 2);
        Until(() => hero.Transform.Position.X == 16.5f, within: 1);
        Frames(90);
        Assert.Equal(16.5f, hero.Transform.Position.X);
        Put(hero, 18.5f, 2);
        Put(hero, 16.5f, 2);
        Until(() => hero.Transform.Position.X < 11, within: 1);
    }

    [Fact]
    public void A_nozzle_shoots_while_somebody_is_near_and_its_shots_hurt()
    {
        Hero hero = Play(Street, "P shoots jet left every 1\nA event CALL_EVENT_ID bUB2D=false\nE end");
        Frames(90);
        Assert.Empty(Struck);
        Put(hero, 13, 2);
        Until(() => hero.Hp < 1000, within: 3);
        Assert.Equal(900, hero.Hp);
    }

    [Fact]
    public void A_flag_belongs_to_whoever_stays_there_and_earns_points()
    {
        var points = new List<(int, int)>();
        GenericEventManager.Instance.AttachEvent<int, int>(EventManager.ID.STAGE_PLAYER_INFLAG_RANGE, (team, gained) => points.Add((team, gained)));
        Hero hero = Play(Street, "A flag 1 gain 50 every 1 points 10 of 300 wide 3\nP event CALL_EVENT_ID bUB2D=false\nE end");
        Put(hero, 10.5f, 2);
        Frames(30);
        Assert.DoesNotContain((1, 50), points);
        Put(hero, 4, 2);
        Frames(60);
        Put(hero, 10.5f, 2);
        Frames(70);
        Assert.Contains((1, 50), points);
        Put(hero, 4, 2);
        Frames(130);
        Assert.Equal(2, points.Count(p => p == (1, 10)));
    }

    /// <summary>Whoever leads says when a flag is won, and everybody sees whether that can be.</summary>
    [Fact]
    public void Nobody_wins_a_flag_by_his_word()
    {
        var points = new List<(int, int)>();
        GenericEventManager.Instance.AttachEvent<int, int>(EventManager.ID.STAGE_PLAYER_INFLAG_RANGE, (team, gained) => points.Add((team, gained)));
        Hero hero = Play(Street, "A flag 3 gain 50 every 1 points 10 of 300 wide 3\nP event CALL_EVENT_ID bUB2D=false\nE end");
        StageUpdate.bIsHost = false;
        var flag = (MapObjEvent)Fight.Now.Things.Values.Single(thing => thing is MapObjEvent { Data.mapEvent: (int)MapEventEnum.PLAY_FLAG_MODE });
        Put(hero, 10.5f, 2);
        for (int second = 0; second < 6; second++)
        {
            Frames(60);
            flag.OnSyncStageObj("", 1, "2");
        }
        Assert.Equal([(1, 50)], points.Where(p => p.Item2 == 50));
    }

    [Fact]
    public void Any_map_object_can_have_its_lists()
    {
        Hero hero = Play(Street, "A event RE_CALL_EVENT nType=900 fMoveTime=9\nP event COUNTUP_EVENT bRunAtInit=true bUB2D=false\n  name x 1 905\nE end");
        Until(() => Calls.Contains(905), within: 2);
        Put(hero, 10.5f, 2);
        Assert.Contains(900, Calls);
    }

    [Fact]
    public void A_script_knows_foes_by_numbers()
    {
        Hero hero = Play(Street.Replace("A", "F"), """
            F fight
              wave dummy F as 7
            P script
              act 7 SetFly
              turn 7 left
              CTRL_MOVE_OBJ_TO_OBJ fTime=1 sMsg=7/0/20/4/1/0
              CTRL_SET_DEAD_CALLEVENT nParam1=7 nParam2=901
              CTRL_SHOT_BULLET sMsg=7/0/0//803/1/0/0/1/0
              until F
              CTRL_OBJ_ADDBUFF sMsg=7/5/0
              CTRL_WAIT_OBJ_SPAWN nParam1=7
              call F
            E end
            """);
        Put(hero, 10.5f, 2);
        Until(() => Foes.Any(), within: 1);
        EnemyControllerBase foe = Foes.Single();
        Put(hero, 16.5f, 2);
        Until(() => Struck.Contains(Jet), within: 3);
        Assert.Equal((20, 4, CharacterDirection.LEFT), (MathF.Round(foe.Transform.Position.X, 2), MathF.Round(foe.Transform.Position.Y, 2), foe.direction));
        Frames(30);
        Assert.DoesNotContain(100 + 'F' - '0', Calls);
        Put(hero, 10.5f, 2);
        Until(() => Calls.Contains(100 + 'F' - '0'), within: 1);
        foe.Kill();
        Assert.Contains(901, Calls);
    }

    /// <summary>A controller of the stage's own has the acts; without them the script goes on.</summary>
    [Fact]
    public void A_hero_acts_as_a_script_tells_him_by_a_number()
    {
        ModelLibrary.ReadControllers("acts", "controller actors\nstate bow crouch_start when NowStatus=3 end set NowStatus=0", Assert.Fail);
        Hero hero = Play(Street, """
            A script
              CTRL_SET_MAINPLAYER_SCEID nParam1=9
              CTRL_SET_OBJ_ACT fTime=9 nParam1=3 nParam2=1
              CTRL_SET_OBJ_ANIMATOR nParam1=9 sMsg=actors
              CTRL_SET_OBJ_ACT fTime=9 nParam1=3 nParam2=1
              CTRL_SET_OBJ_ANIMATOR nParam1=9 sMsg=ReAnimator
              call P
            P event CALL_EVENT_ID bUB2D=false
            E end
            """);
        Put(hero, 10.5f, 2);
        Until(() => hero.Animator.animator.Current().IsNamed("bow"), within: 1);
        Ticks(2);
        Assert.True(hero.Animator.animator.Current().IsNamed("bow"));
        Until(() => Calls.Contains(100 + 'P' - '0'), within: 2);
        Ticks(2);
        Assert.True(hero.Animator.animator.Current().IsNamed("stand_loop"));
    }

    [Fact]
    public void What_was_tied_to_the_end_of_a_foe_who_never_fell_is_forgotten_with_him()
    {
        Hero hero = Play(Street.Replace("A", "F"), """
            F fight
              wave dummy F as 7
            P script
              CTRL_SET_DEAD_CALLEVENT nParam1=7 nParam2=901
              CTRL_CLEAR_MOB_NOEVENT
            E end
            """);
        Put(hero, 10.5f, 2);
        Until(() => Foes.Any(), within: 1);
        EnemyControllerBase foe = Foes.Single();
        Put(hero, 16.5f, 2);
        Until(() => !Foes.Any(), within: 1);
        Assert.Null(foe.SceneObject.Get<StageOutDead>());                   // nobody minds how long the next one stays out of sight
        // The pool has others, too.
        Assert.Contains(foe, Enumerable.Range(0, 20).Select(_ => StageUpdate.StageSpawnEnemy(foe.EnemyData!.n_GROUP, "next")));
        foe.SetActive(true);
        foe.Kill();
        Assert.DoesNotContain(901, Calls);
    }

    private sealed class Cart : RideBaseObj
    {
        public bool? Left;
        protected override bool Board(VarnoCharacter pilot) => false;
        public override void UnRide(bool bDisable) => Left = bDisable;
    }

    [Fact]
    public void A_script_puts_a_hero_off_his_ride()
    {
        Hero hero = Play(Street, "A script\n  CTRL_SET_MAINPLAYER_SCEID nParam1=9\n  act 9 UnRide/1\nP event CALL_EVENT_ID bUB2D=false\nE end");
        Cart cart = new SceneObject("cart").Add<Cart>();
        hero.refRideBaseObj = cart;
        Put(hero, 10.5f, 2);
        Until(() => cart.Left == true, within: 1);
    }
}
