namespace Varno.Battle.Tests;

public class BoxCheckTests : EngineFixture
{
    private const int Mask = 1;

    private static BoxCollider2D Box(float x, float y, float width = 1, float height = 1, float turn = 0)
    {
        BoxCollider2D box = new SceneObject("box").Add<BoxCollider2D>();
        (box.Size, box.Transform.Position, box.Transform.LocalEuler) = (new(width, height), new(x, y, 0), new(0, 0, turn));
        return box;
    }

    [Fact]
    public void A_moving_box_meets_the_nearest_face_that_counts()
    {
        BoxCollider2D near = Box(3, 0), far = Box(5, 0);
        Hit2D Move(float length, List<Transform>? not = null, List<Transform>? only = null) =>
            StageResManager.ObjMoveCollisionWithBoxCheck(Vector2.Zero, Vector2.One, 0, Vector2.UnitX, length, Mask, not, only);

        Assert.Same(near, Move(10).Collider);
        Assert.Equal(2, Move(10).Distance, 3);
        Assert.Same(far, Move(10, not: [near.Transform]).Collider);
        Assert.Same(far, Move(10, only: [far.Transform]).Collider);
        Assert.False(Move(0).Found);
        Assert.Equal(2, StageResManager.ObjMoveCollisionNumWithBoxCheck(Vector2.Zero, Vector2.One, 0, Vector2.UnitX, 10, Mask));
        // The floor that it slides along isn't in its way.
        Box(0, -1, 20);
        Assert.Same(near, Move(10).Collider);
    }

    [Fact]
    public void A_turned_box_touches_what_its_corner_reaches()
    {
        BoxCollider2D blade = Box(0, 0, 4, 0.2f, turn: 45);
        Box(1.2f, 1.2f, 0.2f, 0.2f);
        List<Transform> self = [blade.Transform];
        Assert.NotNull(StageResManager.ObjOverlapWithBoxCheckX(blade, default, Mask, self));
        Assert.Null(StageResManager.ObjOverlapWithBoxCheckX(blade, new(-1, 0, 0), Mask, self));
    }
}
