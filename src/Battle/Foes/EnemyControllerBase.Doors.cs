namespace Varno.Battle;

/// <summary>Some foes come by a door of light: first only that is seen, then they step out of it. Until then nothing touches them, and they do nothing before they are seen whole.</summary>
public abstract partial class EnemyControllerBase
{
    protected const string DoorOfLight = "fxuse_ch984_Skes_000";
    /// <summary>How whoever has come by a door bursts.</summary>
    private const string GoesInLight = "fxuse_mob_explode_000";
    /// <summary>So long a model takes to appear, and until one can tell what it is.</summary>
    private const int FadesIn = 16, TakesShape = 13;

    private bool _isBehindDoor, _isAimedAt;
    private int _opens;
    /// <summary>Its first tick in which it may do something; 0 for whoever has begun, or came without a door.</summary>
    private int _acts;

    /// <summary>The tick in which it has come.</summary>
    private int _came;

    /// <summary>It has appeared out of nothing, perhaps where somebody stands: nobody is hurt by what he can't see yet.</summary>
    protected internal bool TakesForm => _bornEffect.Length > 0 && !IsThrown && GameLogicUpdateManager.GameFrame < _came + TakesShape;

    /// <summary>It does nothing yet.</summary>
    private bool IsComing => _isBehindDoor || _acts > 0;

    /// <summary>The light out of which it steps, and the seconds that this takes.</summary>
    protected (string Effect, float Seconds)? Entrance;

    /// <summary>It can't be hit before it is seen whole.</summary>
    protected virtual bool ComesWhole => false;

    /// <summary>It leaves a hand, and is seen at once: whoever it meets on its way has seen it coming.</summary>
    protected virtual bool IsThrown => false;

    private void Knock(string effect, float seconds)
    {
        _isAimedAt = AllowAutoAim;
        _opens = GameLogicUpdateManager.GameFrame + (int)(seconds * GameLogicUpdateManager.TicksASecond);
        ShowBody(false);
        FxManager.Instance.Play(effect, AimPosition, Quaternion.Identity);
    }

    /// <summary>Whether it is still behind its door, or only just to be seen.</summary>
    private bool IsAwaited()
    {
        if (_isBehindDoor && GameLogicUpdateManager.GameFrame > _opens)
        {
            ShowBody(true);
            Look?.Appear();
            _acts = GameLogicUpdateManager.GameFrame + FadesIn;
        }
        else if (_acts > 0 && GameLogicUpdateManager.GameFrame >= _acts) Begin();
        return IsComing;
    }

    /// <summary>It is there at once: it has no door, or came out of it long ago.</summary>
    private void StepOut()
    {
        if (_isBehindDoor) ShowBody(true);
        if (IsThrown) Look?.AppearX();
        else Look?.Appear();
        Begin();
    }

    private void Begin()
    {
        if (ComesWhole) LetIn(true);
        _acts = 0;
        OnSpawned();
        if (Surface != WallSide.Down) Motion.IgnoreGravity = true;
    }

    private void ShowBody(bool on)
    {
        _isBehindDoor = !on;
        LetIn(on && !ComesWhole);
        if (ModelTransform is { } model) model.SceneObject.IsOn = on;
    }

    private void LetIn(bool on)
    {
        AllowAutoAim = on && _isAimedAt;
        if (Controller.Collider2D is { } body) body.ComponentEnabled = on;
    }
}
