namespace Varno.Engine;

/// <summary>The themed face of a control: leaning, with a foot that it loses when pressed, and a gold ring under the pointer.</summary>
public sealed class Face : Graphic
{
    private const float Ring = 8, UsualHeight = 80;

    /// <summary>The kind of button.</summary>
    [TemplateField] public string Look
    {
        get;
        set
        {
            field = value;
            MarkDirty();
            if (IsWorking) DyeLabels();
        }
    } = "normal";
    /// <summary>Keeps the gold ring, as for what is chosen.</summary>
    [TemplateField] public bool IsChosen { get; set { field = value; MarkDirty(); } }

    /// <summary>The colour of the ring under the pointer.</summary>
    internal Color Mark { get; set { if (field == value) return; field = value; MarkDirty(); } }

    /// <summary>Follows the control's state.</summary>
    public ControlState State
    {
        get;
        set
        {
            if (field == value) return;
            Color before = _onItsWay ?? FaceColor;
            bool press = value == ControlState.Pressed || field == ControlState.Pressed;
            field = value;
            MarkDirty();
            DyeLabels();
            if (IsWorking) Blend(before, press ? "press" : "state");
        }
    }

    private Color? _onItsWay;

    private Color FaceColor
    {
        get
        {
            if (Theme.FindButton(Look) is not { } look) return default;
            return State switch { ControlState.Hover => look.Hover, ControlState.Pressed => look.Pressed, ControlState.Disabled => Theme.Color("off"), _ => look.Normal };
        }
    }

    private void Blend(Color from, string motion)
    {
        (float seconds, Ease ease) = Theme.Motion(motion);
        Tweens.CancelOwner(this);
        if (seconds <= 0) return;
        _onItsWay = from;
        Tweens.Value(this, from, FaceColor, seconds, color => Show(color)).With(ease).IgnoreTimeScale().OnComplete(() => Show(null));

        void Show(Color? color)
        {
            _onItsWay = color;
            MarkDirty();
        }
    }

    protected override void OnDisabled()
    {
        Tweens.CancelOwner(this);
        _onItsWay = null;
    }

    private void DyeLabels()
    {
        foreach (Text label in SceneObject.GetAllBelow<Text>(includeOff: true))
            if (label.SceneObject.Get<Quiet>() is null) label.Color = LabelColor;
        // A row keeps its own ground when it is off, and what stands on it its colours.
        if (Theme.FindButton(Look)?.Part is "row" or "box") return;
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.Child(i).SceneObject is var part && part.Get<Quiet>() is { } quiet && part.Rect?.Graphic is { } graphic) quiet.Follow(graphic, State == ControlState.Disabled);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        DyeLabels();
    }

    /// <summary>The colour of texts on it.</summary>
    public Color LabelColor => State == ControlState.Disabled ? Theme.Color("quiet-text") : Theme.FindButton(Look)?.Text ?? Theme.Color("text");

    protected override void Build(QuadBuffer quads)
    {
        if (Theme.FindButton(Look) is not { } look) return;
        Rect at = RectTransform.Rect;
        bool box = look.Part is "box" or "row";
        string part = State switch
        {
            ControlState.Disabled or ControlState.Pressed when box => "box",
            ControlState.Disabled => "flat",
            ControlState.Pressed when look.Part is "button" or "button-go" => "lean",
            ControlState.Pressed when look.Part == "tile" => "tile-ring",
            _ => look.Part,
        };
        // The lines around a leaning part grow with its height.
        float ring = Ring * MathF.Sqrt(MathF.Max(1, at.Height / UsualHeight));
        var around = new Rect(at.X - ring, at.Y - ring, at.Width + 2 * ring, at.Height + 2 * ring);
        if (State == ControlState.Hover && !box) Draw(quads, look.Part == "tile" ? "tile-ring" : "lean", around, Mark);
        if (State == ControlState.Pressed) at = at with { Height = at.Height - Selectable.PressedLower };
        Draw(quads, part, at, (_onItsWay ?? FaceColor) * Color);
        if (box && (IsChosen || State == ControlState.Hover)) Draw(quads, "box-ring", at, State == ControlState.Hover ? Mark : Theme.Color("focus"));
    }

    private static void Draw(QuadBuffer quads, string part, Rect at, Color color)
    {
        if (Theme.Picture("parts/" + part) is { } sprite) NinePatch.Draw(quads, sprite, at, color);
    }
}

/// <summary>Keeps the own colour of a text or an icon when the control under it changes its state. Only on a button that is off, which is pale, it is dark as all others.</summary>
public sealed class Quiet : Component
{
    private Color? _own;

    internal void Follow(Graphic graphic, bool isOff)
    {
        Color dark = Theme.Color("quiet-text");
        if (isOff && graphic.Color.A > 0 && graphic.Color != dark) (_own, graphic.Color) = (graphic.Color, dark);
        else if (!isOff && _own is { } own)
        {
            // Whoever has given it another colour since meant that one.
            if (graphic.Color == dark) graphic.Color = own;
            _own = null;
        }
    }
}
