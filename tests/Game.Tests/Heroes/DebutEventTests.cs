/*
 * Plays a looping clip of one second on a model with three parts, and checks what its events do to
 * the parts and which messages reach the event bus. Show hooks listeners onto the bus, builds the
 * model and starts the clip; each test then runs frames and compares the parts and the lines
 * heard. The second test does the same while animation events are ignored.
 */
using Varno.Game.Heroes;

namespace Varno.Game.Tests;

public class DebutEventTests : EngineFixture
{
    /// <summary>
    /// Kept in the order of arrival, so the tests check the sequence too.
    /// </summary>
    private readonly List<string> _heard = [];

    /// <summary>A model that plays a clip of one second with these events.</summary>
    private SceneObject Show(params ClipEvent[] events)
    {
        GenericEventManager bus = GenericEventManager.Instance;
        bus.AttachEvent<int>(EventManager.ID.UI_CHARACTERINFO_BONUS_COUNT, hero => _heard.Add($"count {hero}"));
        bus.AttachEvent<int, float>(EventManager.ID.CHARACTER_RT_SUNSHINE, (light, time) => _heard.Add($"light {light} {time}"));
        bus.AttachEvent<bool, float>(EventManager.ID.CHARACTER_RT_DIALOG, (first, time) => _heard.Add($"talk {first} {time}"));
        var model = new SceneObject("model");
        foreach (string name in (string[])["Cape", "Lamp", "Lid"]) new SceneObject(name).Transform.SetParent(model.Transform, false);
        model.Add<CharacterAnimationEvent>();
        var controller = new AnimatorController();
        controller.AddClip("show", new AnimationClip { Name = "show", Length = 1, Loops = true, Events = events });
        Animator animator = model.Add<Animator>();
        animator.Controller = controller;
        animator.Play("show");
        return model;
    }

    private static bool IsOn(SceneObject model, string part) => model.Transform.Find(part)!.SceneObject.IsOn;

    [Fact]
    public void A_debut_shows_parts_and_tells_the_screen()
    {
        // No child is called Nothing, and Lid, named after it, must vanish all the same.
        SceneObject model = Show(new(0.1f, "SetPartsDisappear", "Cape,Nothing,Lid"), new(0.2f, "Sunshine", Float: 0.5f, Int: 1), new(0.3f, "Dialog", Float: 2),
            new(0.4f, "SetPartsAppear", "Cape"), new(0.5f, "UICharaBonusCount"), new(0.6f, "CameraShakeX", "1,2"));
        // These frames must end before 0.4, when Cape comes back.
        Frames(20);
        Assert.Equal((false, true, false), (IsOn(model, "Cape"), IsOn(model, "Lamp"), IsOn(model, "Lid")));
        Frames(30);
        Assert.True(IsOn(model, "Cape"));
        // The counter event has no Int here and is heard as 23; the shake adds no line.
        Assert.Equal(["light 1 0.5", "talk True 2", "count 23"], _heard);
    }

    [Fact]
    public void After_the_show_only_light_and_counter_go_on()
    {
        SceneObject model = Show(new(0.1f, "SetPartsDisappear", "Cape"), new(0.2f, "Sunshine"), new(0.3f, "Dialog"), new(0.5f, "UICharaBonusCount", Int: 12));
        model.Get<CharacterAnimationEvent>()!.IgnoreAnimEvents = true;
        // The clip loops: frames beyond 1.2 would add a second light line.
        Frames(50);
        Assert.True(IsOn(model, "Cape"));
        Assert.Equal(["light 0 0", "count 12"], _heard);
    }
}
