namespace Varno.Game.Controls;

/// <summary>Tells how a joystick is dragged whose knob somebody else moves.</summary>
public sealed class FixedJoystickHandler : Component, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>The knob.</summary>
    [Bound(Optional = true)] public RectTransform? content;

    public UiEvent beginControl { get; } = new();
    public UiEvent endControl { get; } = new();
    /// <summary>Raised with the direction of the knob.</summary>
    public UiEvent<Vector3> controlling { get; } = new();

    public void OnBeginDrag(PointerEvent e) => beginControl.Invoke();

    public void OnDrag(PointerEvent e)
    {
        if (content is { } knob) controlling.Invoke(knob.LocalPosition is var at && at == default ? at : Vector3.Normalize(at));
    }

    public void OnEndDrag(PointerEvent e) => endControl.Invoke();
}
