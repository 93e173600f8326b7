/*
 * Checks places, angles and scales in trees of transforms, and the search for objects and
 * components. Expected values are worked out by hand for small trees, and Near compares them with
 * a tolerance because they are rounded. The mirrored and moved trees are read again after each
 * change, so a value that wasn't renewed would be noticed.
 */
namespace Varno.Engine.Tests;

public class TransformTests : EngineFixture
{
    private static void Near(Vector3 wanted, Vector3 found) => Assert.True((wanted - found).Length() < 1e-3f, $"{found} instead of {wanted}");

    private static Transform New(string name, Transform? below = null)
    {
        Transform t = new SceneObject(name).Transform;
        // Keeps the local values as they are, so the new object sits exactly at its parent's
        // place.
        t.SetParent(below, keepWorld: false);
        return t;
    }

    /// <summary>Where the object's own right and forward point for the angles that models, cameras and weapons are set to.</summary>
    [Theory]
    [InlineData(0, 90, 0, 0, 0, -1, 1, 0, 0)]
    [InlineData(0, 180, 0, -1, 0, 0, 0, 0, -1)]
    [InlineData(0, 0, 90, 0, 1, 0, 0, 0, 1)]
    [InlineData(-90, 0, 0, 1, 0, 0, 0, 1, 0)]
    [InlineData(0, -90, 90, 0, 1, 0, -1, 0, 0)]
    [InlineData(30, 90, 0, 0, 0, -1, 0.866f, -0.5f, 0)]
    [InlineData(5, 180, 0, -1, 0, 0, 0, -0.0872f, -0.9962f)]
    public void Angles_turn_about_z_then_x_then_y(float x, float y, float z, float rightX, float rightY, float rightZ, float forwardX, float forwardY, float forwardZ)
    {
        Transform t = New("t");
        // For (30, 90, 0) the turn about x tips forward to (0, -0.5, 0.866), then the turn about y
        // swings it to (0.866, -0.5, 0). In (0, -90, 90) the order shows: z first takes right to
        // (0, 1, 0), where y leaves it.
        t.Euler = new(x, y, z);
        Near(new(rightX, rightY, rightZ), t.Right);
        Near(new(forwardX, forwardY, forwardZ), t.Forward);
        // Angles are read back between 0 and 360, so -90 comes back as 270.
        Near(new((x + 360) % 360, (y + 360) % 360, (z + 360) % 360), t.LocalEuler);
        Near(t.Forward, Vector3.Transform(Vector3.UnitZ, Rotations.Look(t.Forward, t.Up)));
        Near(t.Right, Vector3.Transform(Vector3.UnitX, Rotations.Look(t.Forward, t.Up)));
    }

    [Fact]
    public void Below_a_mirrored_parent_places_and_turns_are_as_they_are_seen()
    {
        Transform hero = New("hero"), arm = New("arm", hero), hand = New("hand", arm);
        hero.Position = new(10, 0, 0);
        arm.LocalEuler = new(0, 0, 30);
        arm.LocalPosition = new(1, 1, 0);
        hand.LocalPosition = new(2, 0, 0);
        // 10 + 1 + 2 * cos 30° = 12.732 across and 1 + 2 * sin 30° = 2 up.
        Near(new(12.732f, 2, 0), hand.Position);
        hero.LocalScale = new(-1, 1, 1);
        // The mirror turns the 2.732 to the other side: 10 - 2.732 = 7.268. The arm's 30 degrees
        // are then seen as -30, which reads as 330.
        Near(new(7.268f, 2, 0), hand.Position);
        Near(new(0, 0, 330), arm.Euler);

        // What is seen stays when the arm comes off, goes back, and is turned to an angle of the world.
        Vector3 tip = arm.ToWorld(new(2, 0.5f, 0));
        arm.SetParent(null);
        Near(tip, arm.ToWorld(new(2, 0.5f, 0)));
        // Off its parent the arm has to carry the mirroring in its own scale, or the tip would
        // jump.
        Near(new(-1, 1, 1), arm.LocalScale);
        arm.SetParent(hero);
        Near(tip, arm.ToWorld(new(2, 0.5f, 0)));
        Near(new(0, 0, 30), arm.LocalEuler);
        // Sets the angle as seen in the world; below the mirror the local angle has to differ for
        // it to read back as 45.
        arm.Euler = new(0, 0, 45);
        Near(new(0, 0, 45), arm.Euler);
        Near(new(1, 2, 0), arm.ToLocal(arm.ToWorld(new(1, 2, 0))));

        // Place and turn are meant in the world, even though the new parent is mirrored and
        // turned.
        SceneObject spark = new SceneObject("spark").Copy(hand.Position, Rotations.Euler(0, 0, 20), hand);
        Near(hand.Position, spark.Transform.Position);
        Near(new(0, 0, 20), spark.Transform.Euler);
    }

    [Fact]
    public void Moving_parents_take_their_children_along_however_often_they_were_read()
    {
        Transform top = New("top"), child = New("child", top);
        for (int i = 1; i < 4; i++)
        {
            top.Position = new(i, 0, 0);
            // Reading in each round matters: a place remembered from the round before would be one
            // short.
            Near(new(i, 0, 0), child.Position);
        }
        // top is at (3, 0, 0), 2 below the point; a quarter turn brings it 2 to the right, to (5,
        // 2, 0).
        top.TurnAbout(new(3, 2, 0), Vector3.UnitZ, 90);
        Near(new(5, 2, 0), child.Position);
        top.LookAt(top.Position + Vector3.UnitX, Vector3.UnitY);
        Near(Vector3.UnitX, child.Forward);
        top.LocalScale = Vector3.Zero;
        // With a scale of zero no local place leads to this point, so the result need just be
        // finite.
        child.Position = new(1, 1, 1);
        Assert.True(float.IsFinite(child.LocalPosition.Length()));
    }

    [Fact]
    public void Objects_are_found_by_name_by_path_and_by_what_they_carry()
    {
        Transform top = New("top"), a = New("a", top), b = New("b", top), deep = New("Gun_R", a), other = New("Gun_R", b);
        a.SceneObject.IsOn = false;
        Probe hidden = deep.SceneObject.Add<Probe>(), shown = other.SceneObject.Add<Probe>();
        shown.ComponentEnabled = false;

        // Goes down through the whole tree, hidden objects included, and meets a's branch first.
        // Find, by contrast, follows a path from the direct children.
        Assert.Same(deep, top.FindDeep("Gun_R"));
        Assert.Same(deep, top.FindDeep("Gun", contains: true));
        Assert.Null(top.FindDeep("gun_r"));
        Assert.Same(other, top.Find("b/Gun_R"));
        Assert.Null(top.Find("Gun_R"));
        // The search through the scenes passes over deep, whose parent is off.
        Assert.Same(other.SceneObject, Scenes.FindObject("Gun_R"));

        // What is off is the object; a component that is switched off is found.
        Assert.Same(shown, top.SceneObject.GetBelow<Probe>());
        Assert.Same(hidden, top.SceneObject.GetBelow<Probe>(includeOff: true));
        Assert.Equal([hidden, shown], top.SceneObject.GetAllBelow<Probe>(includeOff: true));
        Assert.Null(deep.SceneObject.GetAbove<Probe>());
        // The search upwards begins at the object itself.
        Assert.Same(hidden, deep.SceneObject.GetAbove<Probe>(includeOff: true));
        Assert.Same(shown, Scenes.FindFirst<Probe>());

        // The search goes by sibling order, so with b in front its probe is found first.
        b.SiblingIndex = 0;
        Assert.Same(shown, top.SceneObject.GetBelow<Probe>(includeOff: true));
        // Too high an index is cut to the last place, 1 of two children.
        b.SiblingIndex = 99;
        Assert.Equal(1, b.SiblingIndex);
        // deep hangs below top, so this would close a ring; it is refused with a message and top
        // stays a root.
        top.SetParent(deep);
        Assert.Null(top.Parent);
        Assert.Contains("can't hang below", Assert.Single(Said));
    }
}
