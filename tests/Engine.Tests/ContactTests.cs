namespace Varno.Engine.Tests;

public class ContactTests
{
    public ContactTests() => Statics.Reset();

    private sealed class Ear : Component, IContactHandler2D
    {
        public readonly List<string> Heard = [];
        public Action<Contact2D>? Then;
        public int ContactMask { get; set; } = ~0;

        public void Begin(in Contact2D c) { Heard.Add("begin " + c.Other.SceneObject.Name); Then?.Invoke(c); }
        public void Stay(in Contact2D c) => Heard.Add("stay " + c.Other.SceneObject.Name);
        public void End(in Contact2D c) => Heard.Add("end " + c.Other.SceneObject.Name);

        public string[] Take()
        {
            string[] all = [.. Heard];
            Heard.Clear();
            return all;
        }
    }

    private static Ear Make(string name, float x, bool trigger, bool body, Transform? parent = null)
    {
        var o = new SceneObject(name);
        if (parent is not null) o.Transform.SetParent(parent);
        o.Transform.Position = new(x, 0, 0);
        if (body) o.Add<Body2D>();
        o.Add<BoxCollider2D>().IsTrigger = trigger;
        return o.Add<Ear>();
    }

    [Theory]
    // first: trigger, body; second: trigger, body -> told
    [InlineData(true, true, false, false, true)]
    [InlineData(true, false, false, true, true)]     // a solid body enters a trigger without a body
    [InlineData(true, true, true, true, true)]
    [InlineData(true, false, true, false, false)]    // nobody has a body
    [InlineData(false, true, false, true, false)]    // two solids
    public void Pairs_that_report(bool trigger, bool body, bool otherTrigger, bool otherBody, bool told)
    {
        Ear a = Make("a", 0, trigger, body), b = Make("b", 0.5f, otherTrigger, otherBody);
        Physics2D.ContactPass();
        Assert.Equal(told ? ["begin b"] : [], a.Take());
        Assert.Equal(told ? ["begin a"] : [], b.Take());
    }

    [Fact]
    public void Two_solids_report_when_a_body_asks_for_it()
    {
        Ear fist = Make("fist", 0, false, true), wall = Make("wall", 0.9f, false, false);
        fist.SceneObject.Get<Body2D>()!.FullKinematicContacts = true;
        Vector2 point = default;
        fist.Then = c => point = c.Point;
        Physics2D.ContactPass();
        Assert.Equal(["begin wall"], fist.Take());
        Assert.Equal(["begin fist"], wall.Take());
        Assert.Equal(0.45f, point.X, 3);
    }

    [Fact]
    public void Contacts_begin_last_sleep_and_end()
    {
        Ear a = Make("a", 0, true, true), b = Make("b", 0.5f, false, false);
        Body2D body = a.SceneObject.Get<Body2D>()!;
        Physics2D.ContactPass();
        Physics2D.ContactPass();
        Assert.Equal(["begin b", "stay b"], a.Take());
        body.Sleep();
        Physics2D.ContactPass();
        Assert.Empty(a.Take());
        body.Wake();
        Physics2D.ContactPass();
        Assert.Equal(["stay b"], a.Take());

        b.SceneObject.IsOn = false;                  // off and on between two passes causes nothing new
        b.SceneObject.IsOn = true;
        Physics2D.ContactPass();
        Assert.Equal(["stay b"], a.Take());

        foreach (Action end in new Action[]
        {
            () => b.SceneObject.Get<Collider2D>()!.ComponentEnabled = false,
            () => b.Transform.Position = new(9, 0, 0),
            () => EngineObject.Remove(b.SceneObject),
        })
        {
            end();
            Physics2D.ContactPass();
            Assert.Equal(["end b"], a.Take());
            if (EngineObject.Exists(b)) (b.SceneObject.Get<Collider2D>()!.ComponentEnabled, b.Transform.Position) = (true, default);
            Physics2D.ContactPass();
            a.Take();
        }
    }

    /// <summary>Pools keep hundreds on one spot.</summary>
    [Fact]
    public void What_is_parked_touches_nothing_and_is_found_by_nobody()
    {
        Ear a = Make("a", 0, true, true), b = Make("b", 0, true, true);
        Physics2D.ContactPass();
        a.Take();
        a.Transform.Position = b.Transform.Position = new(10000, 0, 0);
        Physics2D.ContactPass();
        Physics2D.ContactPass();
        Assert.Equal(["end b"], a.Take());
        Assert.False(Physics2D.Ray(new(0, 0), Vector2.UnitX, float.PositiveInfinity, -1).Found);
        a.Transform.Position = b.Transform.Position = default;
        Physics2D.ContactPass();
        Assert.Equal(["begin b"], a.Take());
    }

    [Fact]
    public void A_new_layer_ends_the_contact_and_begins_another()
    {
        Ear a = Make("a", 0, true, true), b = Make("b", 0, true, true);
        Physics2D.ContactPass();
        a.Take();
        b.SceneObject.Layer = 14;
        Physics2D.ContactPass();
        Assert.Equal(["end b", "begin b"], a.Take());
        // Whoever doesn't ask for the new layer hears at least that the contact is over.
        a.ContactMask = 1 << 14;
        b.SceneObject.Layer = 15;
        Physics2D.ContactPass();
        Assert.Equal(["end b"], a.Take());
    }

    [Fact]
    public void Handlers_may_change_the_world()
    {
        Ear bullet = Make("bullet", 0, true, true), first = Make("first", 0.1f, false, false), second = Make("second", 0.2f, false, false);
        bullet.Then = _ =>
        {
            bullet.SceneObject.IsOn = false;         // back to its pool
            Make("spawned", 0, true, true);
        };
        Physics2D.ContactPass();
        Assert.Equal(["begin first"], bullet.Take());
        Assert.Empty(second.Take());
        Physics2D.ContactPass();
        Assert.Contains("begin spawned", second.Take());
        Assert.DoesNotContain("end bullet", second.Take());
    }

    [Fact]
    public void Colliders_of_one_body_never_meet_and_the_body_hears_of_them()
    {
        var unit = new SceneObject("unit");
        unit.Add<Body2D>();
        Ear ear = unit.Add<Ear>();
        Make("left", 0, true, false, unit.Transform);
        Make("right", 0.3f, true, false, unit.Transform);
        Physics2D.ContactPass();
        Assert.Empty(ear.Take());
        Make("wall", 0.8f, false, false);
        Physics2D.ContactPass();
        Assert.Equal(["begin wall", "begin wall"], ear.Take());
        unit.Get<Body2D>()!.Simulated = false;
        Assert.False(Physics2D.Ray(new(0, 5), -Vector2.UnitY, 9, -1).Found);
    }
}
