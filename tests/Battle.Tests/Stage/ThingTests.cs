namespace Varno.Battle.Tests;

/// <summary>Things of a stage that break, fall and wait to be taken.</summary>
public class ThingTests : HeroFixture
{
    private readonly List<int> _calls = [];

    public ThingTests() => GenericEventManager.Instance.AttachEvent<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => _calls.Add(call.nID));

    private static StageHurtObj Crate(string settings)
    {
        MapCollisionEvent whole = new SceneObject("crate").Add<MapCollisionEvent>();
        SceneObject part = Block(20, 2, 1, 1);
        part.Transform.SetParent(whole.Transform);
        whole.LoadByString(StageText.SaveMarked(new MapCollisionSL { mapEvent = (int)MapCollisionEnum.COLLISION_DESTRUCTIBLE, bS = false, param_save = settings }));
        whole.OnEvent(null);
        return part.Get<StageHurtObj>()!;
    }

    [Theory]
    [InlineData("100,20,0", 50, 1, 60)]
    [InlineData("100,20,0,0,0,0,0,0,0,30", 50, 1, 70)]
    [InlineData("100,0,0,0,0,0,1,7", 5, 7, 0)]
    [InlineData("100,0,0,4,0,0,1,7", 5, 7, 1)]
    public void A_hit_takes_what_the_crate_does_not_ward_off(string settings, int damage, int skill, int left) =>
        Assert.Equal(left, Crate(settings).Hurt(damage, Vector3.UnitX, skill, null));

    [Fact]
    public void A_crate_calls_when_it_passes_a_mark_and_when_it_breaks()
    {
        StageHurtObj crate = Crate("100,0,700,2,0,0,0,2,0.5,701,0.25,702");
        Assert.True(crate.IsCanAtk(Come(), Row(5)));
        crate.Hurt(40, default, 1, null);
        Assert.Empty(_calls);
        crate.Hurt(40, default, 1, null);
        Assert.Equal([701, 702], _calls);
        crate.BrokenAll();
        Assert.Equal([701, 702, 700], _calls);
        Assert.False(crate.SceneObject.Get<BoxCollider2D>()!.ComponentEnabled);
        Assert.Equal(0, crate.Hurt(40, default, 1, null));
        Assert.Equal(3, _calls.Count);
    }

    [Fact]
    public void A_floor_falls_once_lands_and_stays()
    {
        int shakes = 0;
        GenericEventManager.Instance.AttachEvent<float>(EventManager.ID.CAMERA_SHAKE, _ => shakes++);
        SceneObject piece = Block(10, 6, 2, 1);
        piece.Add<Controller2D>().collisionMask = Layers.Mask("Block");
        FallingFloor floor = piece.Add<FallingFloor>();
        Ticks(5);
        Assert.Equal(6, piece.Transform.Position.Y, 3);
        floor.TriggerFall();
        Ticks(4);
        Assert.InRange(piece.Transform.Position.Y, 1, 5.9f);
        floor.TriggerFall();
        Ticks(30);
        Assert.Equal(0.5f, piece.Transform.Position.Y, 0.03f);
        Assert.Equal(1, shakes);
    }
}
