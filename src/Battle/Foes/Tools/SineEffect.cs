namespace Varno.Battle;

/// <summary>Lets something bob up and down, from its highest place on each time that it appears.</summary>
public sealed class SineEffect : Component
{
    private double _since;

    [TemplateField] public float ShiftY = 0.25f, TimeMultiplier = 20;

    protected override void OnEnabled() => _since = GameTime.Now;

    protected override void OnFrame() => Transform.LocalPosition = Transform.LocalPosition with { Y = MathF.Cos((float)(GameTime.Now - _since) * TimeMultiplier) * ShiftY };
}
