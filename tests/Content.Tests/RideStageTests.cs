using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Old Bolla on the roofs where she waits, for one player and for two.</summary>
[Trait("takes", "15 s")]
public sealed class RideStageTests : SharedGame
{
    private const int Roofs = 151, Houses = 351;
    /// <summary>Where she waits, and the pits between the moving chimneys.</summary>
    private const float Ledge = 16.5f, Berth = 103.5f, Aside = 106.5f, Above = 8, Chimney = 109, Edge = 120;

    private static RideArmorController Bolla => Scenes.FindFirst<RideArmorController>()!;
    private static VarnoCharacter Own => StageUpdate.GetMainPlayerVC()!;

    private static void Put(float x, float y = Above)
    {
        Own.vLastMovePt = new(x, y, 0);
        Own.Controller.SetLogicPosition(new(Own.vLastMovePt));
    }

    private void Board(int stage = Roofs, float berth = Berth)
    {
        Start();
        Login();
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[stage], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        Put(berth);
        Until(() => Bolla?.MasterPilot == Own, 5);
    }

    [Fact]
    public void Whoever_is_marked_for_a_ride_is_also_reached_by_its_plain_shots()
    {
        Start();
        Login();
        float Reach(int skill) => Data.SKILL_TABLE_DICT.TryGetValue(skill, out SKILL_TABLE? row) ? row.f_DISTANCE : 0;
        VEHICLE_TABLE[] shooting = [.. Data.VEHICLE_TABLE_DICT.Values.Where(ride => Reach(ride.n_SKILL_1) > 0)];
        Assert.NotEmpty(shooting);
        Assert.All(shooting, ride => Assert.True(Math.Max(Reach(ride.n_SKILL_2), Reach(ride.n_SKILL_3)) <= Reach(ride.n_SKILL_1), ride.s_NAME));
    }

    [Fact]
    public void Whoever_drives_into_a_pit_is_back_on_its_edge_and_drives_on()
    {
        Board();
        Bolla.Controller.SetLogicPosition(new(new Vector3(Edge - 8, 3.1f, 0)));
        Keyboard.Feed("Right", true);
        Until(() => Bolla.Hp < Bolla.MaxHp && Bolla.Controller.Collisions.below, 20);
        Keyboard.Feed("Right", false);
        Frames(60);
        float x = Bolla.Transform.Position.X;
        Assert.Equal((Own, true), (Bolla.MasterPilot, Bolla.Controller.Collisions.below));
        Assert.InRange(x, Edge - 6, Edge);
        List<string> heard = [];
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        Bolla.SoundSource.MaxDistance = 99;                               // the picture is still on its way
        Keyboard.Feed("Left", true);
        Frames(40);
        Keyboard.Feed("Left", false);
        Assert.InRange(x - Bolla.Transform.Position.X, 1, 5);
        Assert.Contains("bt_ridestep", heard);

        // She falls apart in it, where no chimney goes by: he is back on the edge, on foot.
        Keyboard.Feed("Right", true);
        Until(() => Bolla.Transform.Position is { X: > Edge, Y: < 2.5f }, 20);
        Bolla.PlayerDead();
        Keyboard.Feed("Right", false);
        Until(() => Own is { UsingVehicle: false, DeadAreaLockInput: false, CurMainStatus: HeroStatus.MainStatus.IDLE }, 10);
        Assert.InRange(Own.Transform.Position.X, Edge - 6, Edge + 1);
    }

    [Fact]
    public void She_stands_on_a_rising_chimney_also_when_nobody_is_in_her()
    {
        Board();
        Bolla.Controller.SetLogicPosition(new(new Vector3(Chimney, 3.1f, 0)));
        Press("R");
        Until(() => Bolla.MasterPilot is null, 5);
        Put(Aside);
        Until(() => Bolla.Transform.Position.Y > 5.9f, 10);
    }

    [Fact]
    public void A_press_puts_her_aside_when_nobody_is_in_her_and_leaves_her_on_the_ground()
    {
        const int Hothouse = 341;
        const float Pressed = 93, Outside = 85;
        Board(Hothouse, Ledge);
        Bolla.Controller.SetLogicPosition(new(new Vector3(Pressed, 3.1f, 0)));
        Press("R");
        Until(() => Bolla.MasterPilot is null, 5);
        Put(Outside, 3.1f);
        Until(() => MathF.Abs(Bolla.Transform.Position.X - Pressed) > 1, 10);
        StaysOnTheGround(5);
    }

    [Fact]
    public void A_pane_doesnt_grow_around_her_when_nobody_is_in_her()
    {
        const int HardHothouse = 342;
        const float Before = 25.5f, Pane = 28, Behind = 34;
        Board(HardHothouse, Ledge);
        PlayOn(2);
        Bolla.Controller.SetLogicPosition(new(new Vector3(Before, 3.1f, 0)));
        Press("Q");
        PlayOn(1);
        Bolla.Controller.SetLogicPosition(new(new Vector3(Pane, 3.1f, 0)));
        Press("R");
        Until(() => Bolla.MasterPilot is null, 5);
        Put(Behind, 3.1f);
        StaysOnTheGround(12);
    }

    private void StaysOnTheGround(int seconds)
    {
        for (int i = 0; i < 60 * seconds; i++)
        {
            Frames(1);
            Assert.InRange(Bolla.Transform.Position.Y, 2.9f, 3.2f);
        }
    }

    private void Press(string key)
    {
        Keyboard.Feed(key, true);
        PlayOn(.5f);
        Keyboard.Feed(key, false);
    }

    [Fact]
    public void Two_players_share_her()
    {
        Begin(stages => stages[Shared].s_STAGE = stages[Roofs].s_STAGE);
        Gather();
        BeginTogether();
        Put(Berth - 4);
        Do($"put {Berth} {Above}");
        Both(() => Bolla?.MasterPilot?.sPlayerID == Guest, 10);
        Do("wait 1", "hold Right", "wait 1", "release Right");
        AssertSameFight();
        VarnoCharacter pilot = Bolla.MasterPilot!;
        float x = Bolla.Transform.Position.X;
        Assert.True(x > Berth + 2, $"she is still at {x}");
        Assert.InRange(pilot.Transform.Position.X, x - 0.5f, x + 0.5f);
        Assert.Equal(Bolla.Controller.LogicPosition, pilot.Controller.LogicPosition);
        // She is taken: whoever else touches her stays on his feet.
        Put(x);
        PlayOn(1);
        Assert.Equal((pilot, false), (Bolla.MasterPilot, Own.UsingVehicle));
        Do("hold R", "wait .1", "release R");
        Put(Bolla.Transform.Position.X);
        Both(() => Bolla.MasterPilot == Own, 10);
        PlayOn(1);
        // Whoever comes back is in her before he hears where both are.
        var battle = new BattleState(StageResManager.GetStageUpdate()!);
        string told = battle.Write(isOver: false);
        Bolla.Controller.SetLogicPosition(new(Bolla.Transform.Position - 3 * Vector3.UnitX));
        battle.Read(told, isOver: false);
        PlayOn(.1f);
        Assert.InRange(Own.Transform.Position.X - Bolla.Transform.Position.X, -.5f, .5f);
        Bolla.Hurt(new() { dmg = Bolla.MaxHp / 2 });
        // Whoever comes back sees him in her.
        Other!.Dispose();
        Frames(60);
        Return();
        Both(OneDrives, 2);
        Press("Left");
        AssertSameFight();
        Press("R");
        Both(() => Bolla.MasterPilot is null, 2);
        AssertSameFight();
    }

    /// <summary>News take so long that each is in her before he hears of the other. Whatever happens in that moment, one of them drives, and both see the same one.</summary>
    [Fact]
    public void Of_two_who_board_her_at_the_same_moment_one_drives()
    {
        Begin(stages => stages[Shared].s_STAGE = stages[Roofs].s_STAGE);
        Gather();
        BeginTogether();
        string guest = Guest;
        Action nothing = static () => { }, falls = static () => Own.Hurt(new() { dmg = Own.MaxHp * 100 });
        foreach ((Action happens, float within) in ((Action, float)[])[(nothing, 3), (falls, 3), (StageUpdate.ReqChangeHost, 3), (nothing, 3), (falls, 3), (() => Lines.Cut(guest), 20), (() => Lines.Cut(Host), 20), (() => Do("away"), 20), (ComesAnew, 20)])
        {
            Lines.Delay = .3;
            float at = Bolla.Transform.Position.X;
            Other!.Say(FormattableString.Invariant($"put {at} {Above}"));
            Put(at);
            Both(() => Drivers(FightState.Now()).Contains(Host) && Drivers(Other.Now.State).Contains(guest), 3);
            happens();
            Both(() => IsTogether() && OneDrives(), within);
            PlayOn(2);
            Assert.True(OneDrives(), $"here: {FightState.Now()}\nthere: {Other.Now.State}");
            Lines.Delay = 0;
            AssertSameFight();
            Both(() => Own is { Hp: > 0, LockInput: false }, 20);
            if (Own.UsingVehicle) Press("R");
            else Do("hold R", "wait .1", "release R");
            Both(() => Drivers(FightState.Now()).Length == 0 && Drivers(Other.Now.State).Length == 0, 2);
            Put(Aside);
            Do($"put {Aside} {Above}");
            PlayOn(2);
        }

        void ComesAnew()
        {
            Other!.Dispose();
            Frames(60);
            Return();
        }
    }

    private static string[] Drivers(string state) => [.. state.Split(' ').Where(word => word.EndsWith(",rides", StringComparison.Ordinal)).Select(word => word[..word.IndexOf(':')])];
    private bool OneDrives() => Drivers(FightState.Now()) is [var here] && Drivers(Other!.Now.State) is [var there] && here == there;

    /// <summary>Its deck holds his feet also where there is a street below.</summary>
    [Fact]
    public void Whoever_rushes_at_somebody_below_his_ferry_stays_on_it()
    {
        const int krakel = 87;
        const float street = 52, high = 8;
        Start();
        Login();
        Give(RewardType.Character, krakel);
        Ask(new CharacterStandbyReq { CharacterId = krakel });
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[Houses], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        NoActArmorControl ferry = Scenes.FindFirst<NoActArmorControl>()!;
        Put(ferry.Transform.Position.X, 4);
        Until(() => ferry.MasterPilot == Own, 5);
        Put(street, high);
        Sandbag.Hang(new(street + 2, 5, 0));
        Until(() => Own.IAimTargetLogicUpdate is not null, 5);
        Press("E");
        Until(() => Own.CurrentActiveSkill == 1, 1);
        float lowest = high;
        Until(() =>
        {
            lowest = MathF.Min(lowest, Own.Controller.LogicPosition.vec3.Y);
            return Own.CurrentActiveSkill < 0;
        }, 5);
        Assert.InRange(lowest, high - 0.1f, high);
    }

    [Fact]
    public void The_ferry_takes_one_of_two_and_leaves_him_for_both_where_its_flight_ends()
    {
        Begin(stages => stages[Shared].s_STAGE = stages[Houses].s_STAGE);
        Gather();
        BeginTogether();
        string guest = Guest;
        Lines.Delay = .3;
        float berth = Scenes.FindFirst<NoActArmorControl>()!.Transform.Position.X;
        Other!.Say(FormattableString.Invariant($"put {berth} 4"));
        Put(berth, 4);
        Both(() => Drivers(FightState.Now()).Contains(Host) && Drivers(Other.Now.State).Contains(guest), 3);
        Both(() => OneDrives() && Drivers(FightState.Now()).Contains(Host), 1);
        Lines.Delay = 0;
        PlayOn(1);
        Bounds end = Fight.Now.Events.OfType<StageCtrlEvent>().Where(script => script.Data.bUB2D).Select(script => script.SceneObject.Get<BoxCollider2D>()!.Bounds).MaxBy(box => box.Min.X);
        Put(end.Min.X - 2, end.Center.Y);
        Keyboard.Feed("Right", true);
        Both(() => Drivers(FightState.Now()).Length == 0, 5);
        Keyboard.Feed("Right", false);
        Both(() => Drivers(Other.Now.State).Length == 0, 2);
    }
}
