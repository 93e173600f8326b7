namespace Varno.Battle;

/// <summary>Spins the barrels of a gun about their length while it fires, and lets them run out.</summary>
public sealed class GatlingSpinner : Component
{
    /// <summary>Degrees a frame, and how fast it gets there within a second.</summary>
    private const float MaxSpinSpeed = 30, Accelerate = 60;

    public bool Activate;
    private float _speed, _angle;

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        _speed = Math.Clamp(_speed + (Activate ? 1 : -1) * GameTime.Delta * Accelerate, 0, MaxSpinSpeed);
        if (_speed == 0) return;
        _angle += _speed;
        Transform.LocalEuler = new(0, _angle, 0);
    }
}
