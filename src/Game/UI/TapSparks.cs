namespace Varno.Game;

/// <summary>Leaves a small light where the player taps. A few take turns.</summary>
internal sealed class TapSparks : Component
{
    private const string Look = "fxui_tap";
    private const int Most = 4;
    private const float Size = 100;

    private readonly ParticleSystem?[] _lights = new ParticleSystem[Most];
    private int _next;

    protected override void OnFrame()
    {
        // By index, because walking the list itself would cost memory every frame.
        for (int i = 0; i < Pointers.All.Count; i++)
            if (Pointers.All[i] is { Pressed: true } touch && !Plays(touch.Position)) Spark(touch.Position);
    }

    /// <summary>In a fight taps shoot and jump; only what lies over it is tapped for its own sake.</summary>
    private static bool Plays(Vector2 at) =>
        VarnoSceneManager.Instance.IsBattleScene && (UiInput.HitTest(at) is not { } hit || hit.Transform.IsBelow(UIManager.Instance.JoystickPanelParent));

    private void Spark(Vector2 at)
    {
        ParticleSystem light = _lights[_next++ % Most] ??= Light();
        light.Transform.Position = UiSpace.FromScreen(at);
        light.Rewind();
        light.Play();
    }

    /// <summary>Made for the first taps, since the game starts faster without any effect.</summary>
    private ParticleSystem Light()
    {
        var o = new SceneObject(Look, new Transform()) { Layer = SceneObject.Layer, IsOn = false };
        o.Transform.SetParent(Transform, false);
        o.Transform.LocalScale = new(Size);
        var light = o.Add<ParticleSystem>();
        (light.PlayOnShow, light.Look, o.IsOn) = (false, Look, true);
        return light;
    }
}
