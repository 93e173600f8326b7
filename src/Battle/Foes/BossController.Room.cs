namespace Varno.Battle;

// What a boss knows of the room in which he fights, and of his own width.
public abstract partial class BossController
{
    private const float Deep = 200;

    /// <summary>From now on whoever runs into him feels the row of that slot.</summary>
    protected void Body(int slot) => Arm(_body, slot);

    /// <summary>The ground below a place, or the first ledge on the way there.</summary>
    protected Vector3 GroundBelow(Vector3 place, bool ledges = false)
    {
        Hit2D ground = Physics2D.Ray(new(place.X, place.Y), -Vector2.UnitY, Deep, ledges ? Layers.Mask("Block", "SemiBlock") : Layers.Mask("Block"));
        return place with { Y = ground.Found ? ground.Point.Y : Room.Min.Y };
    }

    /// <summary>A shot falls from there, along a line that shows where it ends.</summary>
    protected void Drop(int slot, Vector3 from, float seconds = 1)
    {
        Warn(from, GroundBelow(from), seconds);
        Fire(slot, from, -Vector3.UnitY);
    }

    /// <summary>Whether a wall is so near at that side.</summary>
    protected bool WallWithin(float distance, int side) =>
        VarnoBattleUtility.RaycastIgnoreSelf(new(NowPos.X, NowPos.Y + Chest), new(side, 0), distance, Controller.collisionMask, Transform).Found;

    /// <summary>So far from his walls that he has room to stand there.</summary>
    protected float Inside(float x, float girth = Girth) => Math.Clamp(x, Room.Min.X + girth, Room.Max.X - girth);
}
