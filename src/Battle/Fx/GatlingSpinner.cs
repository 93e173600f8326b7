namespace Varno.Battle;

/// <summary>Spins the barrels of a gun about their length while it fires, and lets them run out.</summary>
public sealed class GatlingSpinner : Component
{
    /// <summary>Degrees a second, and by how much it gets faster in one.</summary>
    private const float MaxSpinSpeed = 1800, Accelerate = 3600;

    public bool Activate;
    private float _speed, _angle;

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        _speed = Math.Clamp(_speed + (Activate ? 1 : -1) * GameTime.Delta * Accelerate, 0, MaxSpinSpeed);
        if (_speed == 0) return;
        _angle = (_angle + _speed * GameTime.Delta) % 360;
        Transform.LocalEuler = new(0, _angle, 0);
    }
}
