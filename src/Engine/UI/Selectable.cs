using System.Numerics;

namespace Varno.Engine;

/// <summary>What a control looks like at this moment.</summary>
public enum ControlState
{
    /// <summary>Nobody touches it.</summary>
    Normal,
    /// <summary>A pointer is over it.</summary>
    Hover,
    /// <summary>A pointer presses it.</summary>
    Pressed,
    /// <summary>It can't be used.</summary>
    Disabled,
}

/// <summary>The colours of a control by state; a clear one changes nothing.</summary>
public readonly record struct ColorSet(Color Normal, Color Hover, Color Pressed, Color Disabled)
{
    /// <summary>White, and grey when it can't be used.</summary>
    public static readonly ColorSet Plain = new(Color.White, Color.White, new(0.85f, 0.85f, 0.85f), new(0.81f, 0.77f, 0.8f, 0.6f));

    /// <summary>The colour of a state.</summary>
    public Color this[ControlState state] => state switch { ControlState.Hover => Hover, ControlState.Pressed => Pressed, ControlState.Disabled => Disabled, _ => Normal };
}

/// <summary>Whatever the player can use. Its face follows its state.</summary>
public abstract class Selectable : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    internal const float PressedLower = 4;
    private bool _over, _pressed, _lowered;
    private TouchMark? _touch;

    /// <summary>Whether it can be used.</summary>
    [TemplateField] public bool Interactable { get; set { if (field == value) return; field = value; Refresh(); } } = true;
    /// <summary>Its colours, where it has no themed face.</summary>
    [TemplateField] public ColorSet Colors { get; set { field = value; Refresh(); } } = ColorSet.Plain;
    /// <summary>What changes its colour.</summary>
    [TemplateField] public Graphic? Target { get; set { field = value; Refresh(); } }

    /// <summary>Shows while a pointer is over it or what is typed goes to it, where it has no themed face.</summary>
    [TemplateField] public SceneObject? Ring { get; set { field = value; Refresh(); } }

    /// <summary>What sinks and darkens while it is pressed, and gets the gold ring, where it has no themed face.</summary>
    [TemplateField] public RectTransform? Body { get; set; }

    /// <summary>What it sounds like, by a name of the theme; a themed button has the sound of its kind.</summary>
    [TemplateField] public string Sound { get; set; } = "";

    /// <summary>Lets a control do its work and gives it the sound of that cue; one without a cue leaves that to whatever it opens. The game sets it.</summary>
    public static Action<string, Action>? Sounding { get; set; }

    static Selectable() => Statics.OnReset(() => Sounding = null);

    private protected void Use(Action work)
    {
        string cue = Sound.Length > 0 ? Theme.Sound(Sound) : SceneObject.Get<Face>() is { } face ? Theme.FindButton(face.Look)?.Sound ?? "" : "";
        if (Sounding is { } sounding) sounding(cue, work);
        else work();
    }

    /// <summary>Whether it and the groups above it can be used.</summary>
    public bool IsInteractable => Interactable && CanvasGroup.Allows(SceneObject);

    /// <summary>What it looks like.</summary>
    public ControlState State => !Interactable ? ControlState.Disabled : _pressed ? ControlState.Pressed : _over ? ControlState.Hover : ControlState.Normal;

    /// <summary>Raised when it becomes the control that gets what is typed, and when it no longer is.</summary>
    public event Action<bool>? SelectedChanged;

    internal virtual void TellSelected(bool selected) => SelectedChanged?.Invoke(selected);

    /// <summary>Whether it gets what is typed.</summary>
    private protected virtual bool HasFocus => false;

    /// <summary>Brings its face in line with its state.</summary>
    protected internal void Refresh()
    {
        if (SceneObject is null) return;
        ControlState state = State;
        Color mark = Theme.Color(_over && Pointers.IsLed ? "led" : "focus");
        if (SceneObject.Get<Face>() is { } face) (face.Mark, face.State) = (mark, state);
        else if (Target is { } target && Colors[state].A > 0) target.Color = Colors[state];
        if (Ring is { } ring)
        {
            ring.IsOn = state == ControlState.Hover || HasFocus;
            if (ring.Rect?.Graphic is { } line) line.Color = mark;
        }
        if (Body is { } body && (_touch is not null || state is ControlState.Hover or ControlState.Pressed))
        {
            _touch ??= TouchMark.On(body);
            (_touch.Mark, _touch.State) = (mark, state);
        }
        bool lower = state == ControlState.Pressed && (Body is not null || SceneObject.Get<Face>() is not null);
        if (lower == _lowered) return;
        _lowered = lower;
        if (Body is { } sinks) sinks.AnchoredPosition += new Vector2(0, lower ? -PressedLower : PressedLower);
        else for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.Child(i) is RectTransform r) r.AnchoredPosition += new Vector2(0, lower ? -PressedLower : PressedLower);
    }

    /// <inheritdoc/>
    public virtual void OnPointerDown(PointerEvent e)
    {
        if (!IsInteractable) return;
        _pressed = true;
        Refresh();
    }

    /// <inheritdoc/>
    public virtual void OnPointerUp(PointerEvent e)
    {
        _pressed = false;
        Refresh();
    }

    /// <inheritdoc/>
    public void OnPointerEnter(PointerEvent e)
    {
        _over = true;
        Refresh();
    }

    /// <inheritdoc/>
    public void OnPointerExit(PointerEvent e)
    {
        _over = false;
        Refresh();
    }

    protected override void OnEnabled()
    {
        // A list that uses its cells again turns them off and on below a pointer that rests there.
        _over = UiInput.IsOver(SceneObject);
        Refresh();
    }

    protected override void OnDisabled()
    {
        (_over, _pressed) = (false, false);
        Refresh();
        if (ReferenceEquals(UiInput.Selected, SceneObject)) UiInput.Selected = null;
        UiInput.ForgetLate(SceneObject);
    }
}
