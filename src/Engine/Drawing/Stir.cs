using System.Numerics;

namespace Varno.Engine;

/// <summary>Keeps a thing of the scenery moving by itself: sails, smoke, boats, light in a window. All go by one clock, so two copies of a picture look alike. Nobody meets it: it counts for no fight.</summary>
public sealed class Stir : Component
{
    /// <summary>An hour is a whole number of turns at any whole number of degrees in ten seconds.</summary>
    private const double Hour = 3600;

    private static readonly int TintColor = Shaders.Id("_Color");

    private readonly PropertyBlock _tint = new();
    private Vector3 _home;
    private Renderer? _look;
    private Graphic? _graphic;

    /// <summary>Degrees a second about each axis.</summary>
    [TemplateField] public Vector3 Turns { get; set; }
    /// <summary>How many degrees it leans to each side in a round.</summary>
    [TemplateField] public float Sways { get; set; }
    /// <summary>How far it goes in a round, before it begins anew at its place.</summary>
    [TemplateField] public Vector2 Goes { get; set; }
    /// <summary>It comes back the same way.</summary>
    [TemplateField] public bool Back { get; set; }
    /// <summary>It comes out of nothing in each round and is gone at its end, as smoke is.</summary>
    [TemplateField] public bool Fades { get; set; }
    /// <summary>The part of a round in which it is there at all, as light in a window is.</summary>
    [TemplateField] public float Shows { get; set; } = 1;
    /// <summary>How much of it goes and comes back in a round, as light over a fire does.</summary>
    [TemplateField] public float Glows { get; set; }
    /// <summary>Seconds of a round.</summary>
    [TemplateField] public float In { get; set; } = 6;
    /// <summary>Seconds that it is ahead of others.</summary>
    [TemplateField] public float Ahead { get; set; }

    /// <inheritdoc/>
    protected override void OnCreated() => (_home, _look, _graphic) = (Transform.LocalPosition, SceneObject.Get<Renderer>(), SceneObject.Get<Graphic>());

    /// <inheritdoc/>
    protected override void OnFrame()
    {
        double time = GameTime.Scenery + Ahead;
        float round = (float)(time / In % 1);
        if (Turns != default) Transform.LocalEuler = Turns * (float)(time % Hour);
        if (Sways != 0) Transform.LocalEuler = new(0, 0, Sways * MathF.Cos(round * MathF.Tau));
        if (Goes != default) Transform.LocalPosition = _home + new Vector3(Goes * (Back ? 0.5f - 0.5f * MathF.Cos(round * MathF.Tau) : round), 0);
        if (Fades) Fade(MathF.Min(1, 5 * round) * (1 - round));
        if (Shows < 1) Fade(round < Shows ? 1 : 0);
        if (Glows > 0) Fade(1 - Glows * (0.5f - 0.5f * MathF.Cos(round * MathF.Tau)));
    }

    /// <summary>A picture that shrinks would be painted anew for each of its sizes, so nothing here changes its own.</summary>
    private void Fade(float alpha)
    {
        if (_graphic is not null) _graphic.Color = _graphic.Color.Fade(alpha);
        _tint.Set(TintColor, new Vector4(1, 1, 1, alpha));
        _look?.SetProperties(_tint);
    }
}
