using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Old Bolla on the roofs where she waits, for one player and for two.</summary>
public sealed class RideStageTests : SharedGame
{
    private const int Roofs = 151;
    /// <summary>Where she waits, and the pits between the moving chimneys.</summary>
    private const float Berth = 106.5f, Above = 8, Edge = 120;

    private static RideArmorController Bolla => Scenes.FindFirst<RideArmorController>()!;
    private static VarnoCharacter Own => StageUpdate.GetMainPlayerVC()!;

    private static void Put(float x)
    {
        Own.vLastMovePt = new(x, Above, 0);
        Own.Controller.SetLogicPosition(new(Own.vLastMovePt));
    }

    [Fact]
    public void Whoever_drives_into_a_pit_is_back_on_its_edge_and_drives_on()
    {
        Start();
        Login();
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[Roofs], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        Put(Berth);
        Until(() => Bolla?.MasterPilot == Own, 5);
        Keyboard.Feed("Right", true);
        Until(() => Bolla.Hp < Bolla.MaxHp && Bolla.Controller.Collisions.below, 20);
        Keyboard.Feed("Right", false);
        Frames(60);
        float x = Bolla.Transform.Position.X;
        Assert.Equal((Own, true), (Bolla.MasterPilot, Bolla.Controller.Collisions.below));
        Assert.InRange(x, Edge - 6, Edge);
        Keyboard.Feed("Left", true);
        Frames(40);
        Keyboard.Feed("Left", false);
        Assert.InRange(x - Bolla.Transform.Position.X, 1, 5);

        // She falls apart above it: he is back on the edge, on foot.
        Keyboard.Feed("Right", true);
        Until(() => Bolla.Transform.Position.X > Edge && !Bolla.Controller.Collisions.below, 20);
        Bolla.PlayerDead();
        Keyboard.Feed("Right", false);
        Until(() => Own is { UsingVehicle: false, DeadAreaLockInput: false, CurMainStatus: HeroStatus.MainStatus.IDLE }, 10);
        Assert.InRange(Own.Transform.Position.X, Edge - 6, Edge + 1);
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
        // She is taken: whoever else touches her stays on his feet.
        Put(x);
        PlayOn(1);
        Assert.Equal((pilot, false), (Bolla.MasterPilot, Own.UsingVehicle));
        Do("hold R", "wait .1", "release R");
        Put(Bolla.Transform.Position.X);
        Both(() => Bolla.MasterPilot == Own, 10);
        PlayOn(1);
        Bolla.Hurt(new() { dmg = Bolla.MaxHp / 2 });
        // Whoever comes back sees him in her.
        Other!.Dispose();
        Frames(60);
        Return();
        Press("Left");
        AssertSameFight();
        Press("R");
        Both(() => Bolla.MasterPilot is null, 2);
        AssertSameFight();
    }
}
