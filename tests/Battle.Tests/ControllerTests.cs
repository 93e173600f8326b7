namespace Varno.Battle.Tests;

public class ControllerTests : EngineFixture
{
    private static readonly int Down = -100;

    private static BoxCollider2D Block(string layer, float x, float y, float width, float height, float turn = 0)
    {
        var block = new SceneObject("block") { Layer = Layers.Number(layer) };
        (block.Transform.Position, block.Transform.Euler) = (new(x, y, 0), new(0, 0, turn));
        BoxCollider2D box = block.Add<BoxCollider2D>();
        box.Size = new(width, height);
        return box;
    }

    /// <summary>A hero's box whose soles stand at a height.</summary>
    private Controller2D Body(float x, float y)
    {
        var body = new SceneObject("body") { Layer = Layers.Number("Player") };
        body.Transform.Position = new(x, y, 0);
        BoxCollider2D box = body.Add<BoxCollider2D>();
        (box.Size, box.Offset) = (new(0.8f, 1.4f), new(0, 0.7f));
        Controller2D c = body.Add<Controller2D>();
        (c.collisionMask, c.collisionMaskThrough) = (Layers.Mask("Block", "BlockPlayer"), Layers.Mask("SemiBlock"));
        Frames();
        return c;
    }

    private static void Go(Controller2D c, int x, int y, int times = 1)
    {
        for (int i = 0; i < times; i++) c.Move(new VInt3(x, y, 0));
    }

    [Fact]
    public void Walls_stop_it_at_a_skins_width_and_call_back_once_on_the_next_move()
    {
        Block("Block", 0, -0.5f, 40, 1);
        Block("Block", 2.5f, 2, 1, 4);
        Controller2D c = Body(1.5f, 0);
        int calls = 0;
        VInt3 asked = default;
        c.HitWallCallbackRight = () => calls++;
        c.MoveEndCall += (_, way) => asked = way;
        Go(c, 300, Down);
        Assert.Equal((1600, 0, true, true, 0), (c.LogicPosition.x, c.LogicPosition.y, c.Collisions.right, c.Collisions.below, calls));
        Assert.Equal(new VInt3(300, Down, 0), asked);
        Go(c, 300, Down, 2);
        Assert.Equal((1600, 1), (c.LogicPosition.x, calls));
        Go(c, 0, 0);
        Assert.False(c.Collisions.below);                                // who doesn't press down doesn't stand
    }

    [Theory]
    [InlineData(45, true)]
    [InlineData(61, false)]
    public void Slopes_are_climbed_up_to_their_limit_and_walked_down_again(float turn, bool climbs)
    {
        Block("Block", 0, -0.5f, 60, 1);
        Block("Block", 6, 0, 8, 2, turn);
        Controller2D c = Body(0, 0);
        Go(c, 200, Down, 40);
        Assert.Equal(climbs, c.LogicPosition.y > 1000);
        if (!climbs) return;
        int top = c.LogicPosition.y;
        for (int i = 0; i < 10; i++)
        {
            Go(c, -200, Down);
            Assert.True(c.Collisions.below, "it hops down instead of walking");
        }
        Assert.True(c.LogicPosition.y < top - 1000);
    }

    [Fact]
    public void No_slope_holds_whoever_leaps_onto_it_however_fast()
    {
        Block("Block", 0, -0.5f, 60, 1);
        Block("Block", 10, 0, 30, 2, 45);
        Controller2D c = Body(7, 0);
        Go(c, 200, Down, 20);
        VInt3 foot = c.LogicPosition;
        Go(c, 3000, 600);
        Assert.True(c.LogicPosition.x > foot.x + 1000 && c.LogicPosition.y > foot.y + 1000);
    }

    [Theory]
    [InlineData("Block", 0.3f, 300)]
    [InlineData("Block", 0.4f, 0)]
    [InlineData("SemiBlock", 0.3f, 300)]                                  // a lift that has just set out
    [InlineData("SemiBlock", 0.4f, 0)]
    public void Low_steps_cost_no_speed(string layer, float height, int rises)
    {
        Block("Block", 0, -0.5f, 40, 1);
        Block(layer, 3, height - 0.2f, 4, 0.4f);
        Controller2D c = Body(0.5f, 0);
        Go(c, 0, Down);
        Go(c, 200, Down, 2);
        Assert.Equal(rises, c.LogicPosition.y);
        Assert.Equal(rises > 0 ? 900 : 600, c.LogicPosition.x);
    }

    [Fact]
    public void A_ledge_carries_from_above_lets_up_from_below_and_down_on_request()
    {
        Block("SemiBlock", 0, 2, 6, 0.35f);
        Controller2D c = Body(0, 0);
        Go(c, 0, 500, 5);
        Assert.Equal(2500, c.LogicPosition.y);
        Go(c, 0, -200, 4);
        Assert.Equal((2175, true), (c.LogicPosition.y, c.Collisions.JSB_below));
        c.JumpThrough = true;
        Go(c, 0, -200);
        Assert.True(c.LogicPosition.y < 2000);
        Go(c, 0, -200, 12);
        Assert.False(c.JumpThrough);
    }

    [Fact]
    public void Whoever_falls_with_a_ledge_around_his_feet_lands_on_the_floor_below_it()
    {
        Block("Block", 0, -0.5f, 40, 1);
        Block("SemiBlock", 0, 0.15f, 4, 0.3f);
        Controller2D c = Body(0, 0.2f);
        Go(c, 0, -700);
        Assert.Equal((0, true), (c.LogicPosition.y, c.Collisions.below));
    }

    [Theory]
    [InlineData(-1, true)]
    [InlineData(1, false)]
    [InlineData(0, false)]
    public void A_wall_may_be_open_to_one_side(int mode, bool passesToTheLeft)
    {
        Block("BlockPlayer", 0, 2, 1, 6).SceneObject.Add<StageBlockWall>().SemiBlockMode = mode;
        Controller2D c = Body(2, 0);
        Go(c, -200, 0, 20);
        Assert.Equal(passesToTheLeft, c.LogicPosition.x < -1500);
        Assert.Equal(!passesToTheLeft, c.ObjectMeeting(-0.5f, 0, c.collisionMask).Found && mode != 0 || c.Collisions.left);
    }

    [Fact]
    public void Who_stands_up_below_a_ceiling_stays_below_it_and_who_is_caught_in_a_box_gets_out()
    {
        Block("Block", 0, 1.7f, 10, 1);                                   // its underside lies at 1.2
        Controller2D c = Body(0, 0);
        c.SceneObject.Add<Hero>();
        c.SetColliderBox(new(0, 0.4f), new(0.8f, 0.8f));
        c.SetColliderBox(new(0, 0.7f), new(0.8f, 1.4f));
        Assert.InRange(c.LogicPosition.y, -250, -150);

        Controller2D caught = Body(20, 0);
        BoxCollider2D crate = Block("Default", 20.9f, 0.5f, 1.2f, 1);
        Assert.True(caught.CheckCanMovePositionX(crate));
        Assert.Equal(19900, caught.LogicPosition.x);
        Block("Block", 19.2f, 0.5f, 1, 1);
        Block("Block", 22, 0.5f, 1, 1);
        caught.SetLogicPosition(20000, 0);
        Assert.False(caught.CheckCanMovePositionX(crate));
        Assert.Equal(20000, caught.LogicPosition.x);
    }

    private sealed class Hero : VarnoCharacter;
}
