namespace Varno.Battle;

/// <summary>Makes the picture flicker each time its object is switched on again.</summary>
public sealed class StageNoisePlayer : Component
{
    private const float Lasts = 0.35f;

    private bool _wasOn;

    protected override void OnEnabled()
    {
        if (_wasOn) UI.FindOrOpen(StageScreens.Noise, screen => screen.Setup(Lasts));
        _wasOn = true;
    }
}
