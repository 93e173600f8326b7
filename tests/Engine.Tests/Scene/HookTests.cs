/*
 * Checks when components hear their hooks as objects are made, hidden, moved, copied and removed.
 * Most tests build a small tree with Probe.New, act on it, run frames and compare the text from
 * Probe.Take, which also empties the list for the next comparison. Through Does a test can act
 * from inside a hook, while the engine is still walking the tree.
 */
namespace Varno.Engine.Tests;

public class HookTests : EngineFixture
{
    /// <summary>
    /// The list is static and outlives a test, so what an earlier one left must go first.
    /// </summary>
    public HookTests() => Probe.Heard.Clear();

    [Fact]
    public void A_component_is_created_inside_the_call_and_started_before_its_first_frame()
    {
        Probe a = Probe.New("a");
        Assert.Equal("a:created a:enabled", Probe.Take());
        Frames();
        Assert.Equal("a:started a:frame a:late", Probe.Take());

        // Off and on again brings disabled and enabled, but neither created nor started a second
        // time.
        a.SceneObject.IsOn = false;
        a.SceneObject.IsOn = true;
        a.ComponentEnabled = false;
        Frames();
        Assert.Equal("a:disabled a:enabled a:disabled", Probe.Take());
    }

    [Fact]
    public void What_a_component_begins_each_time_it_works_ends_each_time()
    {
        Probe a = Probe.New("a");
        (int begun, int ended) = (0, 0);
        // Set after the probe was first enabled, so that first time isn't counted.
        a.Does = hook =>
        {
            if (hook != "enabled") return;
            begun++;
            // Holds for one stretch of work and has to be registered anew each time. If the first
            // action stayed registered, ended would come to 3 instead of 2.
            a.UntilOff(() => ended++);
        };
        a.SceneObject.IsOn = false;
        a.SceneObject.IsOn = true;
        Assert.Equal((1, 0), (begun, ended));
        a.ComponentEnabled = false;
        a.ComponentEnabled = true;
        EngineObject.RemoveNow(a.SceneObject);
        Assert.Equal((2, 2), (begun, ended));
    }

    [Fact]
    public void Hidden_objects_wait_with_everything_until_they_are_shown()
    {
        Probe top = Probe.New("top");
        top.SceneObject.IsOn = false;
        Frames();
        Probe.Take();
        Probe below = Probe.New("below", top), hidden = Probe.New("hidden", below), moved = Probe.New("moved");
        // Its own switch is off as well, so it stays uncreated even when top is shown.
        hidden.SceneObject.IsOn = false;
        // Made in the open and so already created; going below a hidden parent disables it at
        // once, before it could start.
        moved.Transform.SetParent(below.Transform);
        Assert.False(below.SceneObject.IsOnInHierarchy);
        Frames();
        Assert.Equal("moved:created moved:enabled moved:disabled", Probe.Take());

        top.SceneObject.IsOn = true;
        Assert.Equal("top:enabled below:created below:enabled moved:enabled", Probe.Take());
        // The whole tree is disabled first and removed after that, so no part hears removed while
        // another still works.
        EngineObject.RemoveNow(below.SceneObject);
        // What never was created isn't told of its removal.
        Assert.Equal("below:disabled moved:disabled below:removed moved:removed", Probe.Take());
    }

    [Fact]
    public void All_of_a_tree_is_created_before_any_of_it_starts()
    {
        var template = new SceneObject("a") { IsOn = false };
        template.Add<Probe>();
        for (int i = 0; i < 2; i++)
        {
            var child = new SceneObject("b" + i);
            // Must come before Add: a probe added while the child still stands on its own would be
            // created at once.
            child.Transform.SetParent(template.Transform);
            child.Add<Probe>();
        }
        Probe.Take();
        template.IsOn = true;
        Frames();
        // Created and enabled come in pairs, parent before children; started, frame and late each
        // go through the whole tree before the next kind begins.
        Assert.Equal("a:created a:enabled b0:created b0:enabled b1:created b1:enabled a:started b0:started b1:started a:frame b0:frame b1:frame a:late b0:late b1:late", Probe.Take());
    }

    [Fact]
    public void A_removed_object_counts_as_none_at_once_and_says_goodbye_at_the_end_of_the_frame()
    {
        Probe top = Probe.New("top"), a = Probe.New("a", top), b = Probe.New("b", top), c = Probe.New("c", b);
        Frames();
        Probe.Take();
        top.Does = hook =>
        {
            if (hook != "frame") return;
            // Removes a on its own, then the tree that holds it, then the same tree again. Each
            // object must still say goodbye just once, a first because it was asked for first.
            EngineObject.Remove(a.SceneObject);
            EngineObject.Remove(top.SceneObject);
            EngineObject.Remove(top.SceneObject);
            // The comparison with null is true for a removed object although the reference is
            // still there. It holds at once for all that hangs below it too, as c shows.
            Assert.True(top == null && c.Transform == null && !EngineObject.Exists(c));
            Assert.Null(Scenes.FindFirst<Probe>());
            Assert.True(a.Equals(a));
        };
        Frames(2);
        // After top's frame hook the others get no frame, and nobody gets a late one: removed
        // objects drop out of the running frame.
        Assert.Equal("top:frame a:disabled a:removed top:disabled b:disabled c:disabled top:removed b:removed c:removed", Probe.Take());
        Assert.Empty(Scenes.Active.Roots);
    }

    [Fact]
    public void Removing_at_once_leaves_the_parent_free_to_be_filled_again()
    {
        Probe top = Probe.New("top");
        for (int i = 0; i < 3; i++) Probe.New("old" + i, top);
        Probe.Take();
        // Goes backwards because each removal shortens the list of children and moves the later
        // ones down.
        for (int i = top.Transform.ChildCount - 1; i >= 0; i--) EngineObject.RemoveNow(top.Transform.Child(i).SceneObject);
        Assert.Equal(0, top.Transform.ChildCount);
        Assert.Equal("old2:disabled old2:removed old1:disabled old1:removed old0:disabled old0:removed", Probe.Take());

        // The delay is counted in time: after five of the fixture's frames the object is still
        // there, after eight it is gone.
        EngineObject.Remove(Probe.New("slow", top).SceneObject, 0.1f);
        Frames(5);
        Assert.Equal(1, top.Transform.ChildCount);
        Frames(3);
        Assert.Equal(0, top.Transform.ChildCount);
    }

    /// <summary>Whatever the first of three neighbours does in a hook, the last one hears all of its own.</summary>
    [Theory]
    [InlineData("created", "remove itself")]
    [InlineData("created", "remove the next")]
    [InlineData("enabled", "move the next away")]
    [InlineData("enabled", "copy the next")]
    [InlineData("enabled", "fail")]
    [InlineData("created", "switch off and on")]
    public void Hooks_may_change_the_tree_that_they_run_for(string when, string what)
    {
        var top = new SceneObject("top") { IsOn = false };
        // top is off, so none of the three is created yet; all their hooks come from the single
        // switch further down.
        Probe[] three = [.. Enumerable.Range(0, 3).Select(i => { var o = new SceneObject("p" + i); o.Transform.SetParent(top.Transform); return o.Add<Probe>(); })];
        bool done = false;
        three[0].Does = hook =>
        {
            if (hook != when || done) return;
            // Set before acting, so that hooks which the action itself sets off can't bring it
            // about again.
            done = true;
            switch (what)
            {
                case "remove itself": EngineObject.RemoveNow(three[0].SceneObject); break;
                case "remove the next": EngineObject.RemoveNow(three[1].SceneObject); break;
                case "move the next away": three[1].Transform.SetParent(null); break;
                // Adds a fourth child to top while its children are being woken. Its name begins
                // with p1, so the filter for p2 leaves it out.
                case "copy the next": three[1].SceneObject.Copy(top.Transform); break;
                // The assignments run from left to right, off and then on, inside the outer
                // switching on.
                case "switch off and on": (top.IsOn, top.IsOn) = (false, true); break;
                default: throw new InvalidOperationException("on purpose");
            }
        };
        top.IsOn = true;
        Frames();
        string[] last = [.. Probe.Take().Split(' ').Where(h => h.StartsWith("p2:", StringComparison.Ordinal))];
        Assert.Equal("p2:created p2:enabled p2:started p2:frame p2:late", string.Join(' ', last));
        // A hook that throws is logged once and doesn't keep its neighbours from theirs; the other
        // changes log nothing.
        Assert.Equal(what == "fail" ? 1 : 0, Said.Count);
    }

    [Fact]
    public void Late_answers_to_closed_screens_do_nothing()
    {
        Probe template = Probe.New("template"), screen = Probe.New("screen"), icon = Probe.New("icon", screen);
        EngineObject.RemoveNow(screen.SceneObject);
        Probe.Take();
        // Counted after the removal, so anything that the late calls leave in the scene would show
        // at the end.
        int roots = Scenes.Active.Roots.Count;

        // The parent is gone, so the copy counts as none, yet calls on it must still go through
        // without an exception.
        SceneObject late = template.SceneObject.Copy(icon.Transform);
        // The steps write down icon's name, so a routine that did start would be found in the
        // list.
        late.Add<Probe>().StartRoutine(icon.Steps(null));
        icon.SceneObject.Copy().IsOn = true;
        icon.SceneObject.Add<Probe>().CallLater("Nothing", 0);
        icon.SceneObject.IsOn = false;
        icon.Transform.SetParent(template.Transform);
        icon.Transform.Position = new(1, 2, 3);
        icon.StopAllRoutines();
        // A living object can't be lost below a removed one: template stays a root, which the
        // count at the end confirms.
        template.Transform.SetParent(screen.Transform);
        EngineObject.RemoveNow(icon);
        EngineObject.Remove(null);
        Assert.False(icon.SceneObject.SendNamed("Steps") || icon.IsWorking);
        Assert.True(icon.SceneObject.Get<Probe>() == null && late == null);
        Frames(2);

        Assert.Equal(roots, Scenes.Active.Roots.Count);
        Assert.DoesNotContain("icon", Probe.Take());
        Assert.Empty(Said);
    }
}
