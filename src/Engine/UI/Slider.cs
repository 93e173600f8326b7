using System.Numerics;

namespace Varno.Engine;

/// <summary>Sets a number by moving a handle.</summary>
public sealed class Slider : Selectable, IDrag
{
    private float _value;

    /// <summary>Raised with the new value, by player and code alike.</summary>
    public UiEvent<float> Changed { get; } = new();
    /// <summary>The lowest value.</summary>
    [TemplateField] public float Min { get; set { field = value; Value = _value; Show(); } }
    /// <summary>The highest value.</summary>
    [TemplateField] public float Max { get; set { field = value; Value = _value; Show(); } } = 1;
    /// <summary>Takes whole numbers only.</summary>
    [TemplateField] public bool Whole { get; set { field = value; Value = _value; } }
    /// <summary>Stands upright, with the highest value at the top.</summary>
    [TemplateField] public bool Vertical { get; set { field = value; Show(); } }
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
            value = Math.Clamp(Whole ? MathF.Round(value, MidpointRounding.AwayFromZero) : value, Min, Math.Max(Min, Max));
            if (_value == value || float.IsNaN(value)) return;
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
        if (Vertical) (h.AnchorMin, h.AnchorMax) = (new(h.AnchorMin.X, Part), new(h.AnchorMax.X, Part));
        else (h.AnchorMin, h.AnchorMax) = (new(Part, h.AnchorMin.Y), new(Part, h.AnchorMax.Y));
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
        Vector2 part = (r.ScreenToLocal(e.Position) - at.Min) / Vector2.Max(Vector2.One, at.Size);
        Value = Min + (Max - Min) * Math.Clamp(Vertical ? part.Y : part.X, 0, 1);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }
}
