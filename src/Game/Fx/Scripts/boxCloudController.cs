namespace Varno.Game;

/// <summary>A cloud that sways and breathes.</summary>
public sealed class boxCloudController : Component
{
    private const float Pace = 0.1f, Way = 0.1f, LeastScale = 1.5f;

    /// <summary>Sways out of step with the others.</summary>
    [TemplateField] public bool ValueOffset;
    [TemplateField] public float positionSinSpeed, positionSinAmplitude, sizeOffset = 1, scaleSinSpeed, scaleSinAmplitude;

    private Vector3 sinDirection, _initialPosition;
    private float offsetRange;

    protected override void OnStarted()
    {
        sinDirection = LooseRandom.Range(0, 3) switch { 0 => Vector3.UnitY, 1 => Vector3.UnitX, _ => Vector3.UnitZ };
        offsetRange = ValueOffset ? LooseRandom.Range(1f, 10f) : 0;
        _initialPosition = Transform.LocalPosition;
    }

    protected override void OnFrame()
    {
        Transform.LocalPosition = _initialPosition + sinDirection * (Wave(positionSinSpeed) * positionSinAmplitude * Way);
        Transform.LocalScale = new(sizeOffset * (MathF.Abs(Wave(scaleSinSpeed)) * scaleSinAmplitude + LeastScale));
    }

    private float Wave(float speed) => MathF.Sin((float)GameTime.Now * Pace * speed + offsetRange);
}
