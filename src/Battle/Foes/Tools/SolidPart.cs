namespace Varno.Battle;

/// <summary>A part of a foe on which one can stand, or which pushes whoever is in its way. It goes by ticks, whatever the picture shows, and takes along whoever it carries.</summary>
public sealed class SolidPart : Component
{
    private Riders? _riders;
    private Vector3? _home;
    private Vector3 _at;

    /// <summary>Where it is, seen from its foe.</summary>
    public Vector3 Home { get => _home ??= Transform.LocalPosition; set => _home = value; }
    /// <summary>Whoever is between it and a wall feels this skill.</summary>
    public int? Crush { get; set; }
    /// <inheritdoc cref="Riders.IsHeavy"/>
    [TemplateField] public bool IsHeavy;

    /// <summary>Its foe is there at once, and takes nobody along.</summary>
    internal void Put(Vector3 foe)
    {
        _at = foe + Home;
        Stay();
    }

    /// <summary>Its foe has gone there in this tick.</summary>
    internal void Follow(Vector3 foe)
    {
        Vector3 before = _at;
        Put(foe);
        if (SceneObject.IsOn) (_riders ??= new(SceneObject) { IsHeavy = IsHeavy, ByTicks = true }).Carry(_at - before, Crush);
    }

    /// <summary>Its foe is drawn elsewhere.</summary>
    internal void Stay() => Transform.Position = _at;
}
