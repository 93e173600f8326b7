using static Varno.Game.Controls.ButtonId;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

public class MovementTests : HeroFixture
{
    private static float HighestOf(Hero hero, int ticks)
    {
        float highest = 0;
        for (int i = 0; i < ticks; i++)
        {
            Ticks();
            highest = Math.Max(highest, hero.Controller.LogicPosition.y * 0.001f);
        }
        return highest;
    }

    [Theory]
    [InlineData(1 / 60f)]
    [InlineData(1 / 144f)]
    public void A_press_counts_on_the_next_tick_and_a_run_is_drawn_evenly(float frame)
    {
        Hero hero = Arrive();
        hero.Down.Add(RIGHT);
        Ticks();
        Assert.True(hero.Controller.LogicPosition.x > 0);
        Ticks(20);
        float before = hero.Transform.Position.X;
        for (int i = 0; i < 40; i++)
        {
            Frames(1, frame);
            float step = hero.Transform.Position.X - before;
            Assert.Equal(Motion.WalkSpeed * 0.001f * frame, step, 0.002f);
            before = hero.Transform.Position.X;
        }
        hero.Down.Clear();
        Ticks();
        int stopped = hero.Controller.LogicPosition.x;
        Ticks(3);
        Assert.Equal((stopped, MainStatus.IDLE), (hero.Controller.LogicPosition.x, hero.CurMainStatus));
    }

    [Fact]
    public void His_shadow_lies_along_the_ground_and_is_the_smaller_the_higher_he_is()
    {
        Hero hero = Arrive();
        Figure figure = hero.ModelTransform!.SceneObject.Get<Figure>()!;
        figure.SceneObject.Add<GroundShadow>();
        Frames();
        float width = figure.ShadowWidth;
        Hold(hero, 3, JUMP);
        Ticks(3);
        Assert.True(hero.Transform.Position.Y > 1);
        Assert.Equal(0, figure.ShadowPlace!.Value.Y, 2);
        Assert.True(width > 0.5f);
        Assert.InRange(figure.ShadowWidth, 0.1f, width - 0.1f);

        Block(20, 0, 6, 6).Transform.LocalEuler = new(0, 0, 45);
        hero.Controller.SetLogicPosition(new(new Vector3(18, 3.5f, 0)));
        Ticks(20);
        Assert.Equal((1, width), (figure.ShadowRise, figure.ShadowWidth), (a, b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.2f);
    }

    [Fact]
    public void A_steady_frame_needs_no_memory()
    {
        Hero hero = Arrive();
        (hero.Hooks.PlayCharaSeCB, hero.Hooks.PlayVoiceCB) = (static _ => { }, static _ => { });
        foreach (ButtonId key in new[] { START, RIGHT, DOWN, LEFT })
        {
            hero.Down.Add(key);
            Ticks(30);
            long before = GC.GetAllocatedBytesForCurrentThread();
            Frames(60);
            Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
            hero.Down.Clear();
            Ticks(10);
        }
    }

    [Theory]
    [InlineData(7, true, false, 3.5f)]                                   // twice
    [InlineData(3, true, false, 2.04f)]                                  // can't
    [InlineData(7, true, true, 2.04f)]                                   // the dash has used the chance up
    [InlineData(7, false, false, 2.04f)]
    public void Jumps_reach_their_height(int ability, bool again, bool dashes, float height)
    {
        Data.CHARACTER_TABLE_DICT[1].n_ABILITY = ability;
        Hero hero = Arrive();
        if (dashes) hero.Down.Add(DASH);
        Hold(hero, 1, JUMP);
        float highest = HighestOf(hero, 7);
        if (again) Hold(hero, 1, JUMP);
        highest = Math.Max(highest, HighestOf(hero, 20));
        Assert.InRange(highest, height - 0.1f, height + 0.6f);
        Assert.Equal(again && !dashes && ability == 7, hero.Heard.Contains("JUMPHIGH"));
    }

    [Fact]
    public void A_classic_jump_ends_with_its_key()
    {
        Hero hero = Arrive();
        hero.PlayerSetting.JumpClassic = 1;
        Hold(hero, 3, JUMP);
        Assert.InRange(HighestOf(hero, 15), 0.8f, 1.6f);
    }

    [Fact]
    public void Running_jumps_and_edges_keep_their_way()
    {
        Block(2, 3, 4, 6);                                               // its top is at 6, its edge at 4
        Hero hero = Arrive(1, 6);
        hero.Down.Add(RIGHT);
        int before = hero.Controller.LogicPosition.x;
        for (int i = 0; i < 6; i++) Ticks();
        for (int i = 0; i < 30 && !(hero.CurMainStatus == MainStatus.IDLE); i++)
        {
            if (i == 2) hero.Down.Add(JUMP);
            before = hero.Controller.LogicPosition.x;
            Ticks();
            Assert.Equal(214, hero.Controller.LogicPosition.x - before);
        }
        Assert.True(hero.Controller.LogicPosition.x > 4400);
    }

    [Fact]
    public void Dashes_end_by_time_by_turning_and_at_walls()
    {
        Block(12, 1, 1, 4);
        Hero hero = Arrive();
        Hold(hero, 20, DASH);
        Assert.InRange(hero.Controller.LogicPosition.x, 4400, 4900);
        Assert.Equal(["DASH", "DASHEND"], hero.Heard);
        Ticks();
        Hold(hero, 3, DASH);
        Assert.True(hero.Dashing);
        hero.Down.Add(DASH);
        Hold(hero, 1, LEFT);
        Assert.Equal((MainStatus.WALK, CharacterDirection.LEFT, false), (hero.CurMainStatus, hero.direction, hero.Dashing));
        hero.Down.Clear();
        Hold(hero, 60, RIGHT);
        Assert.Equal(MainStatus.IDLE, hero.CurMainStatus);
        hero.Heard.Clear();
        Hold(hero, 2, RIGHT, DASH);
        Assert.Empty(hero.Heard);

        // In the air he flies straight, once.
        Hold(hero, 1, LEFT);
        Hold(hero, 4, JUMP);
        hero.Down.Add(DASH);
        Ticks(2);
        int height = hero.Controller.LogicPosition.y;
        Ticks(3);
        Assert.Equal((height, MainStatus.AIRDASH, 0), (hero.Controller.LogicPosition.y, hero.CurMainStatus, hero.Dash.Chance));
    }

    [Fact]
    public void Whoever_is_stopped_just_above_the_ground_can_dash_again()
    {
        Hero hero = Arrive();
        Hold(hero, 4, JUMP);
        Hold(hero, 2, DASH);
        Until(() => hero.CurMainStatus == MainStatus.FALL);
        hero.Controller.SetLogicPosition(0, 250);
        hero.Velocity = VInt3.zero;
        Ticks();
        hero.StopPlayer();
        Ticks(10);
        Hold(hero, 2, DASH);
        Assert.Equal(MainStatus.DASH, hero.CurMainStatus);
    }

    [Fact]
    public void Walls_are_held_and_kicked()
    {
        Block(3, 5, 1, 12);
        Hero hero = Arrive(2);
        hero.Down.UnionWith([RIGHT, JUMP]);
        Until(() => hero.CurMainStatus == MainStatus.WALLGRAB);
        for (int i = 0; i < 6; i++)
        {
            Ticks();
            Assert.InRange(hero.Velocity.y, Motion.MaxWallSlideGravity, -1);
        }
        hero.Down.Remove(JUMP);
        Ticks();
        hero.Down.Add(JUMP);
        Ticks(2);
        Assert.True(hero.Velocity.x < 0 && hero.Velocity.y > 0, hero.Velocity.ToString());
        Assert.Contains("KABEKERI", hero.Heard);

        // He comes back to it, and letting go pushes him off.
        Until(() => hero.CurMainStatus == MainStatus.WALLGRAB);
        Ticks(2);
        hero.Down.Clear();
        Ticks(2);
        Assert.Equal((MainStatus.JUMP, CharacterDirection.LEFT), (hero.CurMainStatus, hero.direction));
        Assert.True(hero.Velocity.x < 0);
    }

    [Theory]
    [InlineData(false, RIGHT)]
    [InlineData(true, LEFT)]
    public void Whoever_lets_go_of_a_wall_is_pushed_off_it_also_under_a_spell_that_swaps_his_ways(bool swapped, ButtonId toward)
    {
        Block(3, 5, 1, 12);
        Hero hero = Arrive(2);
        hero.ReverseRightAndLeft = swapped;
        hero.Down.UnionWith([toward, JUMP]);
        Until(() => hero.CurMainStatus == MainStatus.WALLGRAB);
        hero.Down.Clear();
        Ticks();
        Assert.Equal((MainStatus.JUMP, CharacterDirection.LEFT), (hero.CurMainStatus, hero.direction));
        Assert.True(hero.Velocity.x < 0);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_wall_that_forbids_it_is_not_kicked_and_none_while_all_are_locked(bool allLocked)
    {
        Block(3, 5, 1, 12);
        if (allLocked) WallJumpLock.Instance.Begin(10_000);
        else Block(3, 5, 1, 12, "NoWallKick");
        Hero hero = Arrive(2);
        hero.Down.UnionWith([RIGHT, JUMP]);
        Until(() => hero.CurMainStatus == MainStatus.WALLGRAB);
        hero.Down.Remove(JUMP);
        Ticks();
        hero.Down.Add(JUMP);
        Ticks(2);
        Assert.DoesNotContain("KABEKERI", hero.Heard);
    }

    [Fact]
    public void Ledges_let_him_down_and_up()
    {
        Block(0, 1.4f, 6, 0.4f, "SemiBlock");
        Hero hero = Arrive(0, 1.6f);
        Assert.Equal(1600, hero.Controller.LogicPosition.y, 20f);
        hero.Down.Add(DOWN);
        Ticks(5);
        Hold(hero, 1, JUMP);
        hero.Down.Clear();
        Until(() => hero.Motion.Stands && hero.Controller.LogicPosition.y < 100);
        Ticks(6);
        Hold(hero, 1, JUMP);
        Ticks(20);
        Assert.Equal(1600, hero.Controller.LogicPosition.y, 20f);
    }

    /// <summary>By his own ticks, which other players' games go through as well.</summary>
    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void Two_quick_taps_let_him_down(int apart, bool isQuick)
    {
        Block(0, 1.4f, 6, 0.4f, "SemiBlock");
        Hero hero = Arrive(0, 1.6f);
        hero.PlayerSetting = new() { DoubleTapThrough = 1 };
        Hold(hero, 1, DOWN);
        Ticks(apart - 1);
        Hold(hero, 1, DOWN);
        Ticks(10);
        Assert.Equal(isQuick, hero.Controller.LogicPosition.y < 1000);
    }

    [Fact]
    public void A_low_ceiling_stops_jumps_and_lets_him_crouch_below()
    {
        Block(4, 1.9f, 4, 2);                                            // its lower edge is at .9
        Hero hero = Arrive(1);
        Hold(hero, 16, DASH);
        Ticks(10);
        Assert.InRange(hero.Controller.LogicPosition.x, 2500, 6200);
        Assert.Equal(0, hero.Controller.LogicPosition.y);
        Hold(hero, 3, JUMP);
        Assert.Equal((0, 0.7f), (hero.Controller.LogicPosition.y, hero.Controller.Collider2D.Size.Y));
        Hold(hero, 20, RIGHT);
        Assert.Equal(1.4f, hero.Controller.Collider2D.Size.Y);
    }

    /// <summary>In his last step before the jump he comes below it, or doesn't yet.</summary>
    [Fact]
    public void Whoever_jumps_as_he_dashes_below_a_low_ceiling_stays_on_the_ground()
    {
        Block(4, 1.9f, 4, 2);
        Hero hero = Arrive();
        for (int from = -1000; from < -600; from += 50)
        {
            hero.Controller.SetLogicPosition(from, 0);
            Ticks(2);
            hero.Down.UnionWith([RIGHT, DASH]);
            Until(() => hero.Transform.Position.X > 1.4f, within: 1);
            hero.Down.Add(JUMP);
            Ticks(3);
            Assert.InRange(hero.Controller.LogicPosition.y, 0, 2000);
            hero.Down.Clear();
            Ticks(20);
        }
    }

    [Fact]
    public void Hovering_keeps_its_height_and_its_time()
    {
        Data.CHARACTER_TABLE_DICT[1].n_ABILITY = 9;
        Hero hero = Arrive();
        Hold(hero, 3, JUMP);
        Ticks();
        hero.Down.Add(JUMP);
        Ticks(10);
        int height = hero.Controller.LogicPosition.y;
        Assert.True(hero.Hover.IsHovering);
        hero.Down.Add(UP);
        Ticks(20);
        Assert.InRange(hero.Controller.LogicPosition.y, height + 1800, height + 2400);
        hero.Down.Remove(UP);
        Ticks(60);
        Assert.False(hero.Hover.IsHovering);
        Assert.Equal(0, hero.Controller.LogicPosition.y);
    }

    [Fact]
    public void Whoever_kicks_off_a_wall_out_of_a_hover_comes_down_again()
    {
        Data.CHARACTER_TABLE_DICT[1].n_ABILITY = 9;
        Block(3, 5, 1, 12);
        Hero hero = Arrive(2);
        Hold(hero, 12, RIGHT);
        Hold(hero, 3, JUMP);
        Ticks();
        // A tap that had to wait: the key is up already.
        hero.Jump.PlayerPressJump();
        Assert.True(hero.Hover.IsHovering);
        Ticks();
        hero.Down.Add(JUMP);
        Ticks(2);
        Assert.Equal(MainStatus.WALLKICK, hero.CurMainStatus);
        hero.Down.Clear();
        Ticks(60);
        Assert.Equal(0, hero.Controller.LogicPosition.y);
    }

    [Fact]
    public void Whoever_falls_while_he_hovers_comes_back_to_the_ground()
    {
        Data.CHARACTER_TABLE_DICT[1].n_ABILITY = 9;
        StageUpdate.gbRegisterPvpPlayer = true;
        Hero hero = Arrive();
        hero.sNetSerialID = "me";
        Hold(hero, 3, JUMP);
        Ticks();
        hero.Down.Add(JUMP);
        Until(() => hero.Hover.IsHovering);
        hero.PlayerDead(false);
        hero.Down.Clear();
        Ticks(60);
        hero.ContinueCall("me", true, 5, 0);
        Until(() => !hero.IsDead() && !hero.LockInput);
        Ticks(10);
        Assert.Equal((0, false), (hero.Controller.LogicPosition.y, hero.Hover.IsHovering));
    }

    [Fact]
    public void Ice_lets_him_slide_on()
    {
        StageSceneObjParam ice = Block(20, -0.9f, 40, 2).Add<StageSceneObjParam>();
        (ice.IsIceBlock, ice.fIceSliderParam) = (true, 0.9f);
        Hero hero = Arrive(5, 0.1f);
        Hold(hero, 15, RIGHT);
        Ticks();
        int let = hero.Controller.LogicPosition.x;
        Ticks(60);
        int slid = hero.Controller.LogicPosition.x - let;
        Assert.InRange(slid, 1000, 2500);
        Ticks(20);
        Assert.Equal(slid, hero.Controller.LogicPosition.x - let, 5f);
    }

    [Fact]
    public void Pushes_last_one_tick_and_wind_as_long_as_it_blows()
    {
        Hero hero = Arrive();
        hero.AddForce(new(1000, 0, 0));
        Ticks(3);
        Assert.Equal(49, hero.Controller.LogicPosition.x);
        VarnoBattleUtility.GlobalVelocityExtra = new(-1000, 0, 0);
        Ticks(2);
        Assert.Equal(49 - 98, hero.Controller.LogicPosition.x);
        hero.GravityFactorOf(0);
        Ticks(2);
        Assert.Equal(0, hero.Velocity.y);
    }
}

file static class Shortcuts
{
    public static void GravityFactorOf(this VarnoCharacter hero, int factor) => hero.Motion.GravityMultiplier = factor;
}
