/*
 * Checks how scenes are loaded, activated, put beside each other and unloaded, and which objects
 * live through it. The constructor gives Scenes a source that builds a scene of one probe for any
 * name but "missing". Loading spreads over frames, so the tests call Frames before they look at
 * the result.
 */
namespace Varno.Engine.Tests;

public class SceneTests : EngineFixture
{
    /// <summary>
    /// The builder doesn't use its scene argument, so new objects must land in the scene being
    /// built, even when another one is active.
    /// </summary>
    public SceneTests() => Scenes.Source = name => name == "missing" ? null : scene => new SceneObject("in " + name).Add<Probe>();

    private static string Roots(Scene scene) => string.Join(' ', scene.Roots.Select(r => r.Name));

    [Fact]
    public void A_scene_waits_at_nine_tenths_until_it_may_take_the_place_of_the_old_one()
    {
        var old = new SceneObject("old");
        var kept = new SceneObject("kept");
        kept.KeepAcrossScenes();
        int told = 0;
        SceneLoad load = Scenes.Load("stage");
        // Holds the load at 0.9: the old scene stays and Done isn't called.
        load.MayActivate = false;
        load.Done += _ => told++;
        Frames(5);
        Assert.Equal((0.9f, false, 0), (load.Progress, load.IsDone, told));
        Assert.True(EngineObject.Exists(old));

        Probe.Heard.Clear();
        load.MayActivate = true;
        Frames(2);
        Assert.Equal((1f, true, 1), (load.Progress, load.IsDone, told));
        Assert.True(!EngineObject.Exists(old) && EngineObject.Exists(kept));
        Assert.Equal(("stage", "in stage"), (Scenes.Active.Name, Roots(Scenes.Active)));
        // In the frame of its activation the scene comes too late for the frame hook but still
        // gets started and late; the next frame is a full one.
        Assert.Equal("in stage:created in stage:enabled in stage:started in stage:late in stage:frame in stage:late", Probe.Take());
    }

    [Fact]
    public void Scenes_beside_the_active_one_come_and_go_alone()
    {
        Scene first = Scenes.Active;
        Scenes.Load("menu", additive: true);
        Frames(3);
        Assert.Equal((first, 2), (Scenes.Active, Scenes.Loaded.Count));
        new SceneObject("mine");
        Assert.Equal("mine", Roots(first));
        SceneObject moved = Scenes.Loaded[1].Roots[0];
        // Taken out of "menu" before that is unloaded, so it lives on as the last root of the
        // first scene.
        Scenes.MoveTo(moved, first);
        Scenes.Unload("menu");
        Frames(3);
        Assert.Equal("mine in menu", Roots(first));
        Assert.Single(Scenes.Loaded);

        SceneLoad missing = Scenes.Load("missing");
        Frames(3);
        // A missing scene still ends the load and clears the old one away, leaving an active scene
        // without roots.
        Assert.True(missing.IsDone && Scenes.Active.Roots.Count == 0);
        Assert.Contains("no scene \"missing\"", Assert.Single(Said));
    }

    [Fact]
    public void What_comes_off_a_persistent_parent_stays_persistent_until_it_is_moved()
    {
        SceneObject keeper = new("keeper"), child = new("child");
        child.Transform.SetParent(keeper.Transform);
        // Asked of a child, it moves the whole tree, so keeper becomes persistent too.
        child.KeepAcrossScenes();
        Assert.Same(Scenes.Persistent, keeper.Scene);
        child.Transform.SetParent(null);
        Scenes.Load("stage");
        Frames(3);
        Assert.True(EngineObject.Exists(child));
        Scenes.MoveTo(child, Scenes.Active);
        // The same name again is still a full change of scene, which child no longer survives.
        Scenes.Load("stage");
        Frames(3);
        Assert.False(EngineObject.Exists(child));
        Assert.True(EngineObject.Exists(keeper));
    }
}
