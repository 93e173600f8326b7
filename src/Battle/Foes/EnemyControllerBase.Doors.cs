namespace Varno.Battle;

/// <summary>Some foes come by a door of light: first only that is seen, then they step out of it. Until then nothing touches them, and they touch nobody.</summary>
public abstract partial class EnemyControllerBase
{
    protected const string DoorOfLight = "fxuse_ch984_Skes_000";
    private const int TicksASecond = 20;

    private bool _isBehindDoor, _isAimedAt;
    private int _opens;

    /// <summary>The light out of which it steps, and the seconds that this takes.</summary>
    protected (string Effect, float Seconds)? Entrance;

    private void Knock(string effect, float seconds)
    {
        _isAimedAt = AllowAutoAim;
        _opens = GameLogicUpdateManager.GameFrame + (int)(seconds * TicksASecond);
        ShowBody(false);
        FxManager.Instance.Play(effect, AimPosition, Quaternion.Identity);
    }

    /// <summary>Whether it is still behind its door.</summary>
    private bool IsAwaited()
    {
        if (!_isBehindDoor) return false;
        if (GameLogicUpdateManager.GameFrame <= _opens) return true;
        StepOut();
        return false;
    }

    private void StepOut()
    {
        if (_isBehindDoor) ShowBody(true);
        Look?.Appear();
        OnSpawned();
    }

    private void ShowBody(bool on)
    {
        _isBehindDoor = !on;
        AllowAutoAim = on && _isAimedAt;
        if (Controller.Collider2D is { } body) body.ComponentEnabled = on;
        if (ModelTransform is { } model) model.SceneObject.IsOn = on;
    }
}
