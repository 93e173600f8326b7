using Varno.Battle;
using Varno.Battle.Tests;
using Varno.Content.Mobs;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Every foe of the tables but the Wardens, as its row and its template make it, against a hero who stands on a floor.</summary>
public class MobTableTests : HeroFixture
{
    /// <summary>Seconds until a mob must have hurt whoever waits for it.</summary>
    private const float Patience = 12;
    private const int Stun = 60, Called = 3, Wakes = 5;
    private const string Falls = "enemy_icicle_sleeper";

    /// <summary>Those who are only in the way, or only there, have tests of their own; what is left of others stays in the stage.</summary>
    private static readonly string[] Others = ["Drawer Ox", "Shutter Porter", "Neighbour", "Idle Carter", "Mortar Mole", "Vitt's Hot Cup", "Cold Whale", "Cold Samovar"], Stays = ["Whisk Hen", "Kluk over the Hotbed"];

    private sealed class Guest : VarnoCharacter;

    private readonly Dictionary<int, MOB_TABLE> _mobs;
    private readonly Dictionary<int, SKILL_TABLE> _skills;

    public MobTableTests()
    {
        // Templates name classes that no code here does.
        System.Reflection.Assembly.Load("Varno.Content.Mobs");
        System.Reflection.Assembly.Load("Varno.Content.Bosses");
        TemDataReader tables = BuiltAssets.Tables();
        _mobs = tables.Rows<MOB_TABLE>();
        _skills = tables.Rows<SKILL_TABLE>();
    }

    /// <summary>Foes that roll away come back.</summary>
    protected override void MakeFloor()
    {
        base.MakeFloor();
        Block(-25, 10, 2, 22);
        Block(25, 10, 2, 22);
    }

    [Fact]
    public void Every_mob_comes_and_hurts_and_leaves_nothing_behind()
    {
        MOB_TABLE[] rows = [.. _mobs.Values.Where(m => m.n_SP_FLAG == 0 && !Others.Contains(m.s_NAME))];
        Assert.NotEmpty(rows);
        List<string> faults = [];
        foreach (MOB_TABLE row in rows)
        {
            Restart();
            Prepare();
            Said.Clear();
            if ((Fault(row) ?? Said.Find(static line => line.StartsWith("error", StringComparison.Ordinal))) is { } fault) faults.Add($"{row.n_ID} {row.s_NAME} {fault}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Nobody_is_aimed_at_by_his_feet()
    {
        const float Low = 0.15f;
        List<string> faults = [];
        foreach (MOB_TABLE row in _mobs.Values.DistinctBy(static row => row.s_MODEL).ToArray())
        {
            Restart();
            Prepare();
            EnemyControllerBase foe = Meet(row.n_ID, 4);
            Frames(120);
            // Shots that go there end at the floor before him.
            if (foe.AllowAutoAim && foe.AimPosition.Y - foe.Controller.Collider2D.Bounds.Min.Y is < Low and var height) faults.Add($"{row.n_ID} {row.s_NAME} {height:0.00}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void A_crowd_that_thinks_and_shoots_leaves_no_garbage()
    {
        const int Shot = 10009, Foes = 60, Shots = 300, Measured = 600;
        int[] kinds = [1011, 1021, 1031, 1041];
        Data.SKILL_TABLE_DICT[Shot] = new() { n_ID = Shot, s_MODEL = "thrown", n_EFFECT = 1, n_SPEED = 1, f_DISTANCE = 9999, s_FIELD = "null", s_USE_FX = "null", s_HIT_FX = "null", s_VANISH_FX = "null" };
        for (int i = 0; i < 4; i++)
        {
            Guest hero = Make<Guest>(i * 6 - 9);
            (hero.Hp, hero.MaxHp) = (100_000_000, 100_000_000);
            Fight.Now.Players.Add(hero);
        }
        foreach (int kind in kinds) Ready(_mobs[kind]);
        VarnoBattleUtility.GlobalInvincible = true;
        for (int i = 0; i < Foes; i++)
        {
            MOB_TABLE row = _mobs[kinds[i % kinds.Length]];
            EnemyControllerBase foe = Templates.Find(row.s_MODEL)!.Copy().Get<EnemyControllerBase>()!;
            foe.sNetSerialID = $"foe{i}";
            foe.UpdateEnemyID(row.n_ID);
            foe.SetPositionAndRotation(new(i * 0.7f - 21, 0, 0), i % 2 == 0);
            foe.SetActive(true);
        }
        var pattern = new SceneObject("thrown") { Layer = Layers.Number("Bullet"), IsOn = false };
        pattern.Add<BoxCollider2D>().Size = new(0.3f, 0.3f);
        PoolManager.Instance.CreatePoolBaseLocal(pattern.Add<BasicBullet>(), "thrown", Shots);
        BulletBase[] shots = [.. Enumerable.Range(0, Shots).Select(_ => BulletBase.Take(Data.SKILL_TABLE_DICT[Shot])!)];
        foreach (BulletBase shot in shots) shot.UpdateBulletData(Data.SKILL_TABLE_DICT[Shot], "me");
        for (int i = 0; i < Shots; i++) shots[i].Active(From(i), i % 2 == 0 ? Vector3.UnitX : -Vector3.UnitX, Layers.Mask("Enemy"));
        Frames(2 * Measured);
        // No further than they have been: new ground costs memory once.
        for (int i = 0; i < Shots; i++) shots[i].Transform.Position = From(i);
        Frames(10);

        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(Measured);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        static Vector3 From(int i) => new(i % 50 - 25, 4 + i / 50, 0);
    }

    [Fact]
    public void A_lid_stops_what_comes_from_ahead_but_has_a_top()
    {
        const int LidCrab = 1041;
        Arrive();
        EnemyControllerBase crab = Meet(LidCrab, 9);
        Frames(10);
        int Lost(float x, float y)
        {
            int before = crab.Hp;
            return before - crab.Hurt(new() { dmg = 1, S_Direction = Vector3.Normalize(new(x, y, 0)) });
        }
        Assert.Equal([0, 0, 1, 1], [Lost(1, 0), Lost(1, 0.5f), Lost(1, -1), Lost(-1, 0)]);
        Until(() => Lost(1, 0) > 0, 12);                                  // it lowers the lid to shoot
    }

    [Fact]
    public void A_drawer_pushes_carries_and_crushes_whoever_has_no_way_out()
    {
        const int DrawerOx = 4301;
        Block(-6, 2, 2, 4);
        Hero hero = Arrive();
        Fight.Now.Players.Add(hero);
        EnemyControllerBase ox = Meet(DrawerOx, 6);
        int comesBack = 0;
        GenericEventManager.Instance.AttachEvent<VarnoCharacter, Vector3>(EventManager.ID.STAGE_REBORNEVENT, (_, _) => comesBack++);
        Until(() => hero.Transform.Position.X < -3);
        Assert.Equal(0, comesBack);
        // There is room above it: he is hurt, and lands on top.
        int crushes = 0;
        GenericEventManager.Instance.AttachEvent<EventManager.StageSkillAtkTargetParam>(EventManager.ID.STAGE_SKILL_ATK_TARGET, hit => crushes += _skills[hit.nSkillID].f_EFFECT_X > 0 && hit.tTrans == hero.Transform ? 1 : 0);
        Until(() => hero.Transform.Position.Y > 1.5f);
        Assert.True(crushes > 0, "he isn't hurt");
        Assert.Equal(0, comesBack);
        // On the way back it takes him along.
        Until(() => ox.Transform.Position.X > 4);
        Assert.True(MathF.Abs(hero.Transform.Position.X - ox.Transform.Position.X) < 1.6f, $"{hero.Transform.Position} {ox.Transform.Position} {hero.CurMainStatus}");
        // Its stage's orders come first, and those that nobody can read are none.
        ox.UpdateStatus(0, "8,x", null);
        ox.UpdateStatus(0, "2,4000", null);
        Until(() => ox.Transform.Position.Y > 2);
    }

    [Fact]
    public void A_shutter_shuts_out_whoever_comes_until_it_is_broken()
    {
        const int ShutterPorter = 4321;
        Hero hero = Arrive();
        Fight.Now.Players.Add(hero);
        EnemyControllerBase porter = Meet(ShutterPorter, 8, 4);
        Assert.Equal(porter.Hp, porter.Hurt(new() { dmg = porter.MaxHp }));
        hero.Controller.SetLogicPosition(new(new Vector3(7.8f, 0, 0)));
        Until(() => porter.AllowAutoAim);
        Assert.True(hero.Transform.Position.X < 7.5f, "he stands in it");
        Hold(hero, 60, ButtonId.RIGHT);
        Assert.True(hero.Transform.Position.X < 7.5f, "he got through");
        porter.Hurt(new() { dmg = porter.MaxHp });
        Hold(hero, 60, ButtonId.RIGHT);
        Assert.True(hero.Transform.Position.X > 9, "what is broken is still in the way");
    }

    [Fact]
    public void A_boat_without_its_driver_carries_whoever_stands_on_it_to_the_next_wall()
    {
        const int SauceboatDriver = 2301, Driver = 1;
        Block(-20, 2, 2, 4);
        Hero hero = Arrive(0, 3);
        Fight.Now.Players.Add(hero);
        EnemyControllerBase boat = Meet(SauceboatDriver, 12);
        boat.Hurt(new() { dmg = boat.MaxHp / 2, nSubPartID = Driver });
        hero.Controller.SetLogicPosition(boat.Controller.LogicPosition + new VInt3(0, 1500, 0));
        Until(() => boat.Transform.Position.X < -10);
        Assert.True(boat.IsAlive());
        Assert.InRange(hero.Transform.Position.X - boat.Transform.Position.X, -1, 1);
        Until(() => !boat.IsAlive());
    }

    [Fact]
    public void A_toad_is_as_strong_as_its_shell()
    {
        const int SugarToad = 3311;
        Arrive();
        EnemyControllerBase toad = Meet(SugarToad, 5);
        int shell = _mobs[SugarToad].n_HP, body = toad.Hp;
        SceneObject[] pieces = [.. Enumerable.Range(0, 5).Select(i => toad.Transform.FindDeep($"Shell{i}")!.SceneObject)];
        int Pieces(int percent)
        {
            toad.Hurt(new() { dmg = shell * percent / 100 });
            Frames(5);
            return pieces.Count(p => p.IsOn);
        }
        Assert.Equal([4, 2, 1, 0], [Pieces(30), Pieces(30), Pieces(30), Pieces(20)]);
        Assert.Equal(body, toad.Hp);
        Until(() => { toad.Hurt(new() { dmg = 1 }); return toad.Hp < body; });
        Until(() => pieces.All(p => p.IsOn), 5);
    }

    [Fact]
    public void A_queue_harms_nobody_until_somebody_pushes_in()
    {
        const int SweetCarter = 7061, Other = 6;
        Hero hero = Arrive();
        EnemyControllerBase carter = Meet(SweetCarter, 4);
        CallStage(Other);
        int health = hero.Hp;
        Frames(600);
        Assert.Equal((health, 4, false), (hero.Hp, carter.Transform.Position.X, carter.AllowAutoAim));
        CallStage(Wakes);
        Frames(60);
        Assert.False(carter.AllowAutoAim, "he is angry first");
        Until(() => hero.Hp < health, 12);
        Assert.True(carter.AllowAutoAim);
    }

    [Fact]
    public void A_neighbour_shows_his_sign_three_times_and_goes_home_and_is_nobodys_target()
    {
        const int Neighbour = 7121, OwnParams = 3, Begins = 11, Happens = 12, Ends = 13, Signs = 3;
        EnemyControllerBase neighbour = Meet(Neighbour, 4);
        neighbour.SetStageCustomParams(OwnParams, [Begins, Happens, Ends]);
        int happened = 0;
        GenericEventManager.Instance.AttachEvent<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => happened += call.nID == Happens ? 1 : 0);
        CallStage(Begins);
        Assert.Equal(1, happened);
        Frames(60 * 45);
        Assert.Equal((Signs, false), (happened, neighbour.AllowAutoAim));
        // Foes can wear him out, but he stays.
        neighbour.Hurt(new() { dmg = neighbour.MaxHp });
        Frames(120);
        Assert.True(neighbour.SceneObject.IsOn && neighbour.InGame);
        EnemyControllerBase other = Meet(Neighbour, 4);
        other.SetStageCustomParams(OwnParams, [Begins, Happens, Ends]);
        CallStage(Ends);
        Assert.False(other.InGame);
    }

    [Fact]
    public void A_mortar_mole_mends_whoever_stands_beside_it_and_hurts_nobody()
    {
        const int MortarMole = 1311, SpoonThrower = 1101;
        Hero hero = Arrive(4);
        int health = hero.Hp;
        EnemyControllerBase wounded = Meet(SpoonThrower, 5), mole = Meet(MortarMole, 6);
        StageUpdate.bIsHost = false;                                      // the other one only stands there
        int half = wounded.MaxHp / 2;
        wounded.Hurt(new() { dmg = half });
        mole.Hurt(new() { dmg = 100 });
        (int other, int own) = (wounded.Hp, mole.Hp);
        Until(() => wounded.Hp > other, 6);
        Assert.Equal((health, own), (hero.Hp, mole.Hp));
    }

    [Fact]
    public void A_gecko_walks_on_the_ceiling_turns_at_its_end_and_drops_on_hats()
    {
        const int PuttyGecko = 4571;
        Block(8, 5, 6, 2);
        Hero hero = Arrive(-22);
        Fight.Now.Players.Add(hero);
        EnemyControllerBase gecko = Meet(PuttyGecko, 8, 3);
        gecko.Eyes!.UpdateAimRange(1, 1);
        (float from, float to) = (8, 8);
        for (int i = 0; i < 300; i++)
        {
            Frames();
            float x = gecko.Transform.Position.X;
            (from, to) = (MathF.Min(from, x), MathF.Max(to, x));
            Assert.InRange(gecko.Transform.Position.Y, 2.9f, 3.3f);
        }
        Assert.True(from is > 4.5f and < 6.5f && to is > 9.5f and < 11.5f, $"it walked from {from} to {to}");
        hero.Controller.SetLogicPosition(new(new Vector3(8, 0, 0)));
        Until(() => gecko.Transform.Position.Y < 0.1f, 6);
    }

    [Fact]
    public void Heroes_tire_an_eel_and_close_a_flower_but_break_neither()
    {
        const int FuseEel = 4581, VaseCobra = 3531, Door = 7;
        Fight.Now.Players.Add(Arrive());
        int calls = 0;
        GenericEventManager.Instance.AttachEvent<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => calls += call.nID == Door ? 1 : 0);
        EnemyControllerBase eel = Meet(FuseEel, 5);
        eel.SetEventCtrlID(Door);
        Assert.Equal(2, Hit(eel, eel.MaxHp - 2));
        Assert.True(eel.Transform.FindDeep("Bolt")!.LocalScale.Y > 0.5f, "one sees that it isn't out yet");
        Assert.Equal([1, 1], [Hit(eel, eel.MaxHp), Hit(eel, eel.MaxHp)]);
        Assert.Equal(1, calls);
        Assert.False(eel.Controller.Collider2D.ComponentEnabled, "shots end where it was");
        eel.Controller.AddLogicPosition(new(new Vector3(0.5f, 0, 0)));
        Until(() => !eel.InGame, 1);                                      // a stone has rolled over it

        EnemyControllerBase cobra = Meet(VaseCobra, -5);
        Assert.Equal(cobra.MaxHp, Hit(cobra, cobra.MaxHp));               // still a bud
        Until(() => Hit(cobra, 1) < cobra.MaxHp, 12);
        Assert.Equal([1, 1], [Hit(cobra, cobra.MaxHp), Hit(cobra, cobra.MaxHp)]);
        Assert.True(cobra is { InGame: true, AllowAutoAim: false } && !cobra.Controller.Collider2D.ComponentEnabled, "what is closed is in the way");

        static int Hit(EnemyControllerBase foe, int damage) => foe.Hurt(new() { dmg = damage, BulletFlg = BulletBase.BulletFlag.IsPlayer });
    }

    [Fact]
    public void A_swallow_comes_back_as_long_as_somebody_is_near()
    {
        const int LadleSwallow = 3541;
        Hero hero = Arrive();
        Fight.Now.Players.Add(hero);
        EnemyControllerBase swallow = Meet(LadleSwallow, 8, 3);
        Assert.InRange(Visits(), 3, 6);
        hero.Controller.SetLogicPosition(new(new Vector3(-23, 0, 0)));
        Visits();
        Assert.Equal(0, Visits());

        int Visits()
        {
            (int visits, bool isHere) = (0, false);
            for (int i = 0; i < 900; i++)
            {
                Frames();
                float way = Vector3.Distance(swallow.Transform.Position, hero.Transform.Position);
                if (way < 6 && !isHere) visits++;
                isHere = way < 6 || isHere && way < 15;
            }
            return visits;
        }
    }

    [Theory]
    [InlineData(2511, "The other Touring Squid")]
    [InlineData(2531, "Soap Squid")]
    [InlineData(6701, "Blot Fly")]
    public void Who_is_sent_somewhere_once_stays_there(int kind, string name)
    {
        Arrive(-20);
        EnemyControllerBase foe = Meet(kind, 0, 3);
        Vector3 end = new(4, 5, 0);
        foe.SetPatrolPath(false, 3000, [new(0, 3, 0), new(4, 3, 0), end]);
        Frames(600);
        for (int i = 0; i < 100; i++)
        {
            Assert.True(Vector3.Distance(foe.Transform.Position, end) < 0.3f, $"{name} is at {foe.Transform.Position}");
            Frames(3);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_owl_leaves_whoever_falls_to_the_pit(bool isHeld)
    {
        Hero hero = Arrive();
        Fight.Now.Players.Add(hero);
        EnemyControllerBase owl = Meet(HookOwl, 1, 3);
        Until(() => !hero.Hooks.IsStandJumpCB());
        if (isHeld)
        {
            hero.PlayerPressJumpCB();
            Until(() => hero.IgnoreGravity);
        }
        hero.DeadAreaLockInput = true;
        Until(() => hero is { IgnoreGravity: false } && hero.Hooks.IsStandJumpCB(), 1);
        Frames(60);
        Assert.True(hero is { IgnoreGravity: false } && hero.Hooks.IsStandJumpCB() && owl.Hp > 0);
    }

    private const int HookOwl = 5561;

    [Fact]
    public void An_owl_pulls_up_whoever_jumps_below_it_and_gives_him_back_his_keys()
    {
        Hero hero = Arrive();
        Fight.Now.Players.Add(hero);
        EnemyControllerBase owl = Meet(HookOwl, 1, 3);
        Until(() => !hero.Hooks.IsStandJumpCB());
        hero.PlayerPressJumpCB();
        float highest = 0;
        Until(() =>
        {
            highest = MathF.Max(highest, hero.Transform.Position.Y);
            return !owl.InGame;
        });
        Assert.True(highest > 2.5f, $"he got {highest} high");
        Assert.True(hero.Hooks.IsStandJumpCB());
        Assert.False(hero.IgnoreGravity);
    }

    [Fact]
    public void An_owl_gets_whoever_jumps_up_to_it_from_the_side_on_top_of_its_wall()
    {
        const float wall = 3, high = 6;
        Block(wall + 4, high / 2, 8, high);
        Hero hero = Arrive(wall - 3.4f);
        Fight.Now.Players.Add(hero);
        Meet(HookOwl, wall - 0.5f, high - 2);
        hero.Down.Add(ButtonId.RIGHT);
        Until(() =>
        {
            hero.Controller.SetLogicPosition(new(new Vector3(wall - 3.4f, high - 4, 0)));
            return !hero.Hooks.IsStandJumpCB();
        });
        hero.PlayerPressJumpCB();
        Until(() => hero.Transform.Position is { X: > wall, Y: >= high - 0.1f }, 3);
    }

    [Fact]
    public void An_owl_gets_whoever_presses_against_a_wall_on_top_of_it_and_leaves_him_there()
    {
        const float wall = 3, high = 4;
        Block(wall + 4, high / 2, 8, high);
        Hero hero = Arrive(wall - 1);
        Fight.Now.Players.Add(hero);
        // He stands a little nearer to the wall than it hangs.
        Meet(HookOwl, wall - 0.5f, high);
        hero.Down.Add(ButtonId.RIGHT);
        Until(() => hero.Transform.Position.X > wall - 0.45f && !hero.Hooks.IsStandJumpCB());
        hero.PlayerPressJumpCB();
        Until(() => hero.Transform.Position.X > wall + 0.5f);
        hero.Down.Clear();
        Meet(HookOwl, wall - 0.5f, high);
        Frames(120);
        Assert.Equal(high, hero.Transform.Position.Y, 0.1f);
        Assert.True(hero.Hooks.IsStandJumpCB());
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void A_hopper_gets_over_a_step_and_stands_still_at_a_wall(int high, bool getsOver)
    {
        const int jarHopper = 1031;
        const float wall = 5;
        Block(wall, high / 2f, 2, high);
        Hero hero = Arrive();
        Fight.Now.Players.Add(hero);
        EnemyControllerBase hopper = Meet(jarHopper, wall + 3);
        float nearest = float.MaxValue, highest = 0;
        for (int i = 0; i < 300; i++)
        {
            Frames(1);
            (nearest, highest) = (MathF.Min(nearest, hopper.Transform.Position.X), MathF.Max(highest, hopper.Transform.Position.Y));
        }
        Assert.Equal(getsOver, nearest < wall - 1);
        Assert.Equal(getsOver, highest > 0.5f);
    }

    [Fact]
    public void A_script_hears_when_a_foe_has_done_what_it_was_told()
    {
        const int WheelGunner = 1021;
        Fight.Now.Players.Add(Arrive());
        EnemyControllerBase gunner = Meet(WheelGunner, 4);
        gunner.UpdateStatus((int)Mobs.WheelGunner.MainStatus.Shoot, "", null);
        bool isOver = false;
        gunner.tAnimationCB = () => isOver = true;
        Frames(5);
        Assert.False(isOver);
        Until(() => isOver, 3);
    }

    [Fact]
    public void Who_comes_by_a_door_is_not_there_before()
    {
        const int LateTurtle = 6521;
        Fight.Now.Players.Add(Arrive());
        EnemyControllerBase turtle = Meet(LateTurtle, 5);
        Frames(30);
        Assert.False(turtle.AllowAutoAim || turtle.Controller.Collider2D.ComponentEnabled || turtle.ModelTransform!.SceneObject.IsOn);
        Frames(60);
        Assert.True(turtle.AllowAutoAim && turtle.Controller.Collider2D.ComponentEnabled && turtle.ModelTransform!.SceneObject.IsOn);
        Until(() => turtle.Transform.Position.X < 4.5f, 12);
    }

    /// <summary>A foe that looks to the left.</summary>
    private EnemyControllerBase Meet(int id, float x, float y = 0)
    {
        Assert.True(Ready(_mobs[id]));
        EnemyControllerBase foe = PoolManager.Instance.GetPoolObj<EnemyControllerBase>(_mobs[id].s_MODEL)!;
        foe.sNetSerialID = "foe";
        foe.UpdateEnemyID(id);
        foe.SetPositionAndRotation(new(x, y, 0), true);
        foe.SetEventCtrlID(Wakes);
        foe.SetActive(true);
        return foe;
    }

    private static void CallStage(int id) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id });

    private string? Fault(MOB_TABLE row)
    {
        if (!Ready(row)) return "has no template with a controller";
        Hero hero = Arrive();
        (hero.Hp, hero.MaxHp) = (1_000_000, 1_000_000);
        Fight.Now.Players.Add(hero);
        // Some come only for the marked spots of a feast.
        new SceneObject("EventSpot (3)").Add<EventSpotController>();
        Data.CONDITION_TABLE_DICT[Stun] = new() { n_ID = Stun, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.DEBUFF_STOP_ACT, n_MAX_STACK = 1, n_DURATION = 1 };
        // Twice: the second life must not remember the first one, and begins with a stun.
        for (int life = 1; life <= 2; life++)
        {
            // What falls comes down on him.
            EnemyControllerBase foe = row.s_MODEL == Falls ? Meet(row.n_ID, 0, 6) : Meet(row.n_ID, 4.5f, 0.5f);
            if (life == 2) foe.selfBuffManager.AddBuff(Stun, 0, 0, 0);
            int health = hero.Hp;
            CallStage(Wakes);                                             // for those who only wait in line
            if (foe is MirrorPage page)
            {
                Frames(120);
                page.SetAtkPos(hero.AimPosition);
            }
            // Whatever burns out on the ground comes down from above.
            if (Happens(() => !foe.InGame || hero.Hp < health, 5) && hero.Hp == health) foe = Meet(row.n_ID, 4.5f, 4.5f);
            // Some only hurt whoever jumps over them, or into them, and not all of these last long. Those without attacks hurt nobody.
            bool hurts = Happens(() => !foe.InGame || hero.Hp < health, Patience) && hero.Hp < health;
            if (!hurts && !foe.InGame) foe = Meet(row.n_ID, 4.5f, 0.5f);
            if (foe.EnemyWeapons.Length > 0 && !hurts && !Happens(() => Above(foe, hero).Hp < health, Patience)) return $"didn't hurt in life {life}; it is at {foe.Transform.Position}";
            // What a boss has called and nobody can hurt goes with him.
            if (row.n_TYPE == Called) foe.Kill();
            if (!Happens(() => Beaten(foe), Patience)) return $"can't be beaten in life {life}";
            if (foe is { Breaks: true, ModelTransform: not null } && !Scenes.FindAll<Piece3D>().Any(piece => !piece.Kinematic)) return "doesn't fall apart";
            Frames(240);
            if (foe.SceneObject.IsOn && !Stays.Contains(row.s_NAME) || Scenes.FindAll<Piece3D>().Length > 0) return "stays when it is beaten";
            if (Scenes.FindAll<CollideBullet>().Any(b => b.IsActivate)) return "leaves something that hurts";
            health = hero.Hp;
            Frames(120);
            if (hero.Hp < health) return "hurts when it is gone";
        }
        return null;
    }

    /// <summary>He comes down on it, once a second, wherever it rolls.</summary>
    private static Hero Above(EnemyControllerBase foe, Hero hero)
    {
        if (GameLogicUpdateManager.GameFrame % 20 == 0) hero.Controller.SetLogicPosition(foe.Controller.LogicPosition + new VInt3(foe.Motion.Velocity.x * 2 / 5, 2500, 0));
        return hero;
    }

    /// <summary>Hits it as blades do: not while it is safe, and not where it has a shell.</summary>
    private static bool Beaten(EnemyControllerBase foe)
    {
        if (!foe.IsInvincible) foe.Hurt(new() { dmg = foe.MaxHp, wpnType = WeaponType.Melee });
        return !foe.IsAlive();
    }

    private static bool Happens(Func<bool> what, float within)
    {
        for (float left = within; left > 0; left -= 1 / 60f)
        {
            if (what()) return true;
            Frames();
        }
        return false;
    }

    /// <summary>Makes pools of the foe and all that it throws.</summary>
    private bool Ready(MOB_TABLE row)
    {
        StageHelper.Instance.bEnemyActive = true;
        StageUpdate.bIsHost = true;
        Data.MOB_TABLE_DICT[row.n_ID] = row;
        foreach ((int id, SKILL_TABLE skill) in _skills) Data.SKILL_TABLE_DICT.TryAdd(id, skill);
        foreach (SKILL_TABLE skill in VarnoTableHelper.Instance.GetEnemyAllSkillData(row)) StageResManager.LoadBulletBySkillTable(skill);
        if (Templates.Find(row.s_MODEL)?.Copy().Get<EnemyControllerBase>() is not { } foe) return false;
        PoolManager.Instance.CreatePoolBaseLocal(foe, row.s_MODEL, 1);
        return true;
    }
}
