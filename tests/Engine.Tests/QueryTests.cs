namespace Varno.Engine.Tests;

public class QueryTests
{
    private const int Any = -1;

    public QueryTests() => Statics.Reset();

    private static BoxCollider2D Box(float x, float y, float width, float height, string layer = "Block", float degrees = 0)
    {
        var o = new SceneObject("box") { Layer = Layers.Number(layer) };
        o.Transform.Position = new(x, y, 0);
        o.Transform.Euler = new(0, 0, degrees);
        var box = o.Add<BoxCollider2D>();
        box.Size = new(width, height);
        return box;
    }

    [Theory]
    // origin, direction, length -> found, distance, normal
    [InlineData(-3, 0, 1, 0, 10, true, 2, -1, 0)]       // from outside
    [InlineData(0, 0, 1, 0, 10, true, 0, -1, 0)]        // from inside: at once, against the ray
    [InlineData(-1, 0, 1, 0, 10, true, 0, -1, 0)]       // exactly on the edge
    [InlineData(0, 3, 0, -1, 2, true, 2, 0, 1)]         // ends exactly on the edge
    [InlineData(0, 3, 0, -1, 1.999f, false, 0, 0, 0)]   // ends just before
    [InlineData(-3, 1.001f, 1, 0, 10, false, 0, 0, 0)]  // no margin around shapes
    [InlineData(0.5f, 0.5f, 0, 0, 0, true, 0, 0, 0)]    // length 0: a test of one point
    [InlineData(-3, 0, 1, 0, 3.4028235e38f, true, 2, -1, 0)]
    [InlineData(-3, 0, 1, 0, float.PositiveInfinity, true, 2, -1, 0)]
    public void A_ray_meets_a_box(float x, float y, float dx, float dy, float length, bool found, float distance, float nx, float ny)
    {
        Box(0, 0, 2, 2);
        Hit2D hit = Physics2D.Ray(new(x, y), new(dx, dy), length, Any);
        Assert.Equal(found, hit.Found);
        Assert.Equal(distance, hit.Distance, 4);
        Assert.Equal(new Vector2(nx, ny), hit.Normal);
        if (found) Assert.Equal(new Vector2(x + dx * distance, y + dy * distance), hit.Point);
    }

    [Fact]
    public void Hits_come_nearest_first_and_the_nearest_stay_when_the_buffer_is_small()
    {
        for (int i = 9; i >= 0; i--) Box(i * 13, 0, 1, 1);
        var hits = new Hit2D[4];
        Assert.Equal(4, Physics2D.RayAll(new(-2, 0), Vector2.UnitX, 100, Any, hits));
        Assert.Equal([1.5f, 14.5f, 27.5f, 40.5f], hits.Select(h => h.Distance));
    }

    [Fact]
    public void Every_change_counts_for_the_next_query()
    {
        BoxCollider2D box = Box(0, 0, 1, 1);
        SceneObject o = box.SceneObject;
        bool Seen() => Physics2D.Ray(new(5, -9), Vector2.UnitY, 20, Layers.Mask("Block")).Found;
        Assert.False(Seen());
        o.Transform.Position = new(5, 0, 0);
        Assert.True(Seen());
        box.ComponentEnabled = false;
        Assert.False(Seen());
        box.ComponentEnabled = true;
        o.IsOn = false;
        Assert.False(Seen());
        o.IsOn = true;
        o.Layer = 0;
        Assert.False(Seen());
        o.Layer = Layers.Number("Block");
        box.Offset = new(2, 0);
        Assert.False(Seen());
        box.Size = new(4, 1);
        Assert.True(Seen());
        var parent = new SceneObject("parent");
        o.Transform.SetParent(parent.Transform);
        parent.Transform.Position = new(100, 0, 0);
        Assert.False(Seen());
        parent.Transform.Position = new(0, 1, 0);
        Assert.True(Seen());
        EngineObject.Remove(o);
        Assert.False(Seen());
    }

    [Fact]
    public void Triggers_are_found_and_the_casters_own_tree_can_be_skipped()
    {
        BoxCollider2D own = Box(0, 0, 2, 2), other = Box(4, 0, 1, 1);
        other.IsTrigger = true;
        var caster = new SceneObject("caster");
        own.Transform.SetParent(caster.Transform);
        Assert.Same(own, Physics2D.Ray(default, Vector2.UnitX, 10, Any).Collider);
        Assert.Same(other, Physics2D.Ray(default, Vector2.UnitX, 10, Any, caster.Transform).Collider);
    }

    [Fact]
    public void A_box_that_rests_on_a_floor_gets_the_floors_normal()
    {
        Box(0, -1, 20, 2);
        Box(3, 5, 1, 10);
        var hits = new Hit2D[8];
        foreach (float sink in new[] { 0f, 0.001f })
        {
            Assert.Equal(1, Physics2D.BoxCast(new(0, 0.5f - sink), Vector2.One, 0, -Vector2.UnitY, 1, Any, hits));
            Assert.Equal((0f, Vector2.UnitY), (hits[0].Distance, hits[0].Normal));
            int count = Physics2D.BoxCast(new(0, 0.5f - sink), Vector2.One, 0, Vector2.UnitX, 5, Any, hits);
            Assert.Equal(2, count);
            Assert.Equal((0f, Vector2.UnitY), (hits[0].Distance, hits[0].Normal));
            Assert.Equal((2f, -Vector2.UnitX), (hits[1].Distance, hits[1].Normal));
            Assert.Equal(2.5f, hits[1].Point.X, 4);
        }
    }

    [Fact]
    public void Scale_mirroring_and_turns_apply()
    {
        BoxCollider2D box = Box(0, 0, 2, 1, degrees: 90);
        box.Offset = new(1, 0);
        box.Transform.LocalScale = new(-2, 1, 1);
        Assert.Equal(new Vector3(0, -2, 0), Round(box.Bounds.Center));
        Assert.Equal(new Vector3(1, 4, 0), Round(box.Bounds.Size));

        var turned = new SceneObject("facing left");
        turned.Transform.Euler = new(0, 180, 0);
        var capsule = turned.Add<CapsuleCollider2D>();
        (capsule.Offset, capsule.Size) = (new(3, 0), new(1, 4));
        Assert.Equal(new Vector3(-3, 0, 0), Round(capsule.Bounds.Center));
        Assert.Equal(new Vector3(1, 4, 0), Round(capsule.Bounds.Size));

        static Vector3 Round(Vector3 v) => new(MathF.Round(v.X, 4), MathF.Round(v.Y, 4), MathF.Round(v.Z, 4));
    }

    [Fact]
    public void Overlaps_give_the_oldest_and_round_shapes_have_round_corners()
    {
        BoxCollider2D first = Box(0, 0, 1, 1), second = Box(0.2f, 0, 1, 1);
        Box(0.4f, 0, 1, 1);
        var found = new Collider2D[2];
        Assert.Equal(2, Physics2D.OverlapBox(default, Vector2.One, 45, Any, found));
        Assert.Equal([first, second], found);
        Assert.Equal(0, Physics2D.OverlapCircle(new(-1.2f, -1.2f), 0.98f, Any, found));
        Assert.Equal(1, Physics2D.OverlapCircle(new(-1.2f, -1.2f), 0.995f, Any, found));
    }

    /// <summary>The same shapes and rays, worked out the slow way.</summary>
    [Fact]
    public void Rays_agree_with_many_small_steps()
    {
        LooseRandom.Seed(5);
        for (int i = 0; i < 60; i++)
        {
            var o = new SceneObject("shape");
            o.Transform.Position = new(LooseRandom.Range(-20f, 20f), LooseRandom.Range(-20f, 20f), 0);
            o.Transform.Euler = new(0, 0, LooseRandom.Range(0f, 360f));
            if (i % 3 == 0) o.Add<BoxCollider2D>().Size = new(LooseRandom.Range(0.5f, 9f), LooseRandom.Range(0.5f, 3f));
            else if (i % 3 == 1) o.Add<CircleCollider2D>().Radius = LooseRandom.Range(0.3f, 2f);
            else o.Add<CapsuleCollider2D>().Size = new(LooseRandom.Range(0.5f, 4f), LooseRandom.Range(0.5f, 4f));
        }
        var found = new Collider2D[1];
        for (int i = 0; i < 60; i++)
        {
            Vector2 from = new(LooseRandom.Range(-25f, 25f), LooseRandom.Range(-25f, 25f));
            (float sin, float cos) = SteadyMath.SinCos(LooseRandom.Range(0f, 6.28f));
            Hit2D hit = Physics2D.Ray(from, new(cos, sin), 30, Any);
            float walked = 0;
            while (walked < 30 && Physics2D.OverlapCircle(from + new Vector2(cos, sin) * walked, 0, Any, found) == 0) walked += 0.01f;
            Assert.InRange(hit.Found ? hit.Distance : 30, walked - 0.25f, walked + 0.011f);
        }
    }

    [Fact]
    public void Steady_trigonometry_is_as_good_as_the_systems()
    {
        for (float a = -20; a < 20; a += 0.013f)
        {
            (float sin, float cos) = SteadyMath.SinCos(a);
            Assert.Equal(Math.Sin(a), sin, 1e-6);
            Assert.Equal(Math.Cos(a), cos, 1e-6);
            Assert.Equal(Math.Atan2(sin, cos), SteadyMath.Atan2(sin, cos), 1e-6);
            Assert.Equal(Math.Acos(cos), SteadyMath.Acos(cos), 1e-3);
        }
        Assert.Equal((1f, 0f), (SteadyMath.SinCos(MathF.PI / 2).Sin, MathF.Round(SteadyMath.SinCos(MathF.PI / 2).Cos, 6)));
    }
}
