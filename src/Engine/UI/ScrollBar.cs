using System.Numerics;

namespace Varno.Engine;

/// <summary>Shows which part of a list is seen, and moves it. Also serves as a gauge, through its size.</summary>
public sealed class ScrollBar : Selectable, IDrag
{
    private const float SmallestHandle = 0.05f;
    private float _value, _size = 1, _grip;

    /// <summary>Raised with the new value, whoever moved it: the player, the code or the list.</summary>
    public UiEvent<float> Changed { get; } = new();
    /// <summary>The part that moves.</summary>
    [TemplateField] public RectTransform? Handle { get; set { field = value; Show(); } }
    /// <summary>Lies on its side.</summary>
    [TemplateField] public bool Horizontal { get; set { field = value; Show(); } }
    /// <summary>An upright bar counts from the top; recycling lists want it so.</summary>
    [TemplateField] public bool Downward { get; set { field = value; Show(); } }

    /// <summary>The list that it moves.</summary>
    internal ScrollView? List;

    /// <summary>From 0, left or bottom, to 1.</summary>
    [TemplateField]
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_value == value) return;
            List?.Follow(value, Horizontal);
            Take(value);
        }
    }

    /// <summary>How much of the list is seen.</summary>
    [TemplateField]
    public float Size
    {
        get => _size;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_size == value) return;
            _size = value;
            Show();
        }
    }

    /// <summary>The list has moved.</summary>
    internal void Follow(float value, float size)
    {
        value = Math.Clamp(value, 0, 1);
        Size = size;
        if (MathF.Abs(_value - value) > 1e-5f) Take(value);
    }

    private void Take(float value)
    {
        _value = value;
        Show();
        Changed.Invoke(value);
    }

    private void Show()
    {
        if (Handle is not { } h) return;
        (float from, float to) = Reach;
        if (Horizontal) (h.AnchorMin, h.AnchorMax) = (new(from, 0), new(to, 1));
        else (h.AnchorMin, h.AnchorMax) = (new(0, from), new(1, to));
    }

    /// <summary>Where the handle begins and ends.</summary>
    private (float From, float To) Reach
    {
        get
        {
            float size = List is null ? _size : Math.Max(SmallestHandle, _size), from = (1 - size) * (!Horizontal && Downward ? 1 - _value : _value);
            return (from, from + size);
        }
    }

    private float PartAt(PointerEvent e)
    {
        Rect at = SceneObject.Rect!.Rect;
        Vector2 p = SceneObject.Rect.ScreenToLocal(e.Position);
        return Horizontal ? (p.X - at.X) / Math.Max(1, at.Width) : (p.Y - at.Y) / Math.Max(1, at.Height);
    }

    /// <inheritdoc/>
    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (!IsInteractable) return;
        // The handle stays where it was gripped; a press beside it brings its middle there.
        (float from, float to) = Reach;
        float part = PartAt(e);
        _grip = part >= from && part <= to ? part - from : (to - from) / 2;
        OnDrag(e);
    }

    /// <inheritdoc/>
    public void OnDrag(PointerEvent e)
    {
        (float from, float to) = Reach;
        if (!IsInteractable || to - from >= 1) return;
        float value = Math.Clamp((PartAt(e) - _grip) / (1 - (to - from)), 0, 1);
        Value = !Horizontal && Downward ? 1 - value : value;
    }
}
