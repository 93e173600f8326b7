namespace Varno.Game.Controls;

/// <summary>The stick that moves the hero. While keys or a gamepad are in use it steps aside, and a touch brings it back.</summary>
public sealed class VirtualAnalogStick : Component, IPointerDown, IPointerUp, IDrag
{
    private const float FadePerSecond = 5;
    /// <summary>Seconds between two clicks that belong together, and those that a dash takes.</summary>
    private const float Twice = 0.35f, Dash = 0.5f;
    private const string Saved = "cursor_sensitivity";
    public const float UsualSensitivity = 1;

    /// <summary>How many times as far as the pointer it goes.</summary>
    public static float Sensitivity
    {
        get => Prefs.GetFloat(Saved, UsualSensitivity);
        set => Prefs.Set(Saved, value);
    }

    [Bound] public RectTransform Radius = null!;
    [Bound] public RectTransform Stick = null!;
    private CanvasGroup _group = null!;
    private Vector2 _stickCurrentPos;
    private double _pressedAt = double.MinValue;
    private int _pressedWay;
    private bool _dashes;

    /// <summary>It was just pressed a second time the same way, and is held. Whoever runs on dashes no more.</summary>
    internal bool Dashes => _dashes && GameTime.RealNow - _pressedAt < Dash;

    private float _radius => Radius.Rect.Width / 2;
    private static bool StepsAside => InputManager.Instance.AreKeysInUse;

    protected override void OnCreated() => _group = SceneObject.GetOrAdd<CanvasGroup>();
    // Whoever arranges his pad sees it in any case: there it never starts.
    protected override void OnStarted() => _group.Alpha = StepsAside ? 0 : 1;

    public void OnPointerDown(PointerEvent e)
    {
        Follow(e);
        int way = MathF.Abs(_stickCurrentPos.X) > MathF.Abs(_stickCurrentPos.Y) ? MathF.Sign(_stickCurrentPos.X) : 0;
        _dashes = way != 0 && way == _pressedWay && GameTime.RealNow - _pressedAt < Twice;
        (_pressedWay, _pressedAt) = (way, GameTime.RealNow);
    }

    public void OnDrag(PointerEvent e) => Follow(e);
    public void OnPointerUp(PointerEvent e) => ClearAnalogStick();

    private void Follow(PointerEvent e)
    {
        InputManager.Instance.TakeUpPad(e.Id, pushes: true);
        Vector2 at = (Radius.ScreenToLocal(e.Position) - Radius.Rect.Center) * Sensitivity;
        _stickCurrentPos = at.Length() > _radius ? Vector2.Normalize(at) * _radius : at;
    }

    /// <summary>Shows in this frame where it can be pushed, unless somebody does.</summary>
    public void Suggest(Vector2 push)
    {
        if (_stickCurrentPos == default) Stick.LocalPosition = new(push * _radius, 0);
    }

    /// <summary>How far it is pushed: 1 is all the way.</summary>
    public Vector2 GetStickValue() => _stickCurrentPos / _radius;

    public void ClearAnalogStick()
    {
        _stickCurrentPos = default;
        _dashes = false;
    }

    protected override void OnFrame()
    {
        Stick.LocalPosition = new(_stickCurrentPos, 0);
        _group.Alpha = Math.Clamp(_group.Alpha + (StepsAside ? -1 : 1) * FadePerSecond * GameTime.RealDelta, 0, 1);
    }
}
