using System.Numerics;

namespace Varno.Engine;

/// <summary>Sets a number by moving a handle.</summary>
public sealed class Slider : Selectable, IDrag
{
    private float _value;

    /// <summary>Raised with the new value, by player and code alike.</summary>
    public UiEvent<float> Changed { get; } = new();
    /// <summary>The lowest value.</summary>
    [TemplateField] public float Min { get; set { field = value; Value = _value; } }
    /// <summary>The highest value.</summary>
    [TemplateField] public float Max { get; set { field = value; Value = _value; } } = 1;
    /// <summary>Takes whole numbers only.</summary>
    [TemplateField] public bool Whole { get; set { field = value; Value = _value; } }
    /// <summary>Fills up with the value.</summary>
    [TemplateField] public Image? Bar { get; set { field = value; Show(); } }
    /// <summary>Moves with the value.</summary>
    [TemplateField] public RectTransform? Handle { get; set { field = value; Show(); } }

    /// <summary>The number.</summary>
    [TemplateField]
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(Whole ? MathF.Round(value) : value, Min, Math.Max(Min, Max));
            if (_value == value) return;
            _value = value;
            Show();
            Changed.Invoke(value);
        }
    }

    /// <summary>The value as a part of the whole way.</summary>
    public float Part => Max > Min ? (_value - Min) / (Max - Min) : 0;

    private void Show()
    {
        if (Bar is { } bar) bar.FillAmount = Part;
        if (Handle is not { } h) return;
        (h.AnchorMin, h.AnchorMax) = (new(Part, h.AnchorMin.Y), new(Part, h.AnchorMax.Y));
    }

    /// <inheritdoc/>
    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        Follow(e);
    }

    /// <inheritdoc/>
    public void OnDrag(PointerEvent e) => Follow(e);

    private void Follow(PointerEvent e)
    {
        if (!IsInteractable || SceneObject.Rect is not { } r) return;
        Rect at = r.Rect;
        Value = Min + (Max - Min) * Math.Clamp((r.ScreenToLocal(e.Position).X - at.X) / Math.Max(1, at.Width), 0, 1);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }
}

/// <summary>Shows which part of a list is seen, and moves it. Also serves as a gauge.</summary>
public sealed class ScrollBar : Selectable, IDrag
{
    private float _value, _size = 1;

    /// <summary>Raised with the new value.</summary>
    public UiEvent<float> Changed { get; } = new();
    /// <summary>The part that moves.</summary>
    [TemplateField] public RectTransform? Handle { get; set { field = value; Show(); } }
    /// <summary>Lies on its side.</summary>
    [TemplateField] public bool Horizontal { get; set { field = value; Show(); } }

    /// <summary>From 0, the start of the list, to 1, its end.</summary>
    [TemplateField]
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_value == value) return;
            _value = value;
            Show();
            Changed.Invoke(value);
        }
    }

    /// <summary>How much of the list is seen.</summary>
    [TemplateField]
    public float Size
    {
        get => _size;
        set
        {
            _size = Math.Clamp(value, 0, 1);
            Show();
        }
    }

    internal void Follow(float value, float size)
    {
        if (MathF.Abs(_value - value) < 1e-5f && MathF.Abs(_size - size) < 1e-5f) return;
        (_value, _size) = (Math.Clamp(value, 0, 1), Math.Clamp(size, 0, 1));
        Show();
    }

    private void Show()
    {
        if (Handle is not { } h) return;
        float size = Math.Max(0.05f, _size), from = (1 - size) * _value;
        if (Horizontal) (h.AnchorMin, h.AnchorMax) = (new(from, 0), new(from + size, 1));
        else (h.AnchorMin, h.AnchorMax) = (new(0, 1 - from - size), new(1, 1 - from));
    }

    /// <inheritdoc/>
    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        OnDrag(e);
    }

    /// <inheritdoc/>
    public void OnDrag(PointerEvent e)
    {
        if (!IsInteractable || SceneObject.Rect is not { } r) return;
        Rect at = r.Rect;
        Vector2 p = r.ScreenToLocal(e.Position);
        float part = Horizontal ? (p.X - at.X) / at.Width : (at.Top - p.Y) / at.Height;
        Value = _size >= 1 ? 0 : (part - _size / 2) / (1 - _size);
    }
}
