namespace Varno.Game;

/// <summary>A text that may be longer than its place, and scrolls.</summary>
public sealed class WrapRectComponent : Component
{
    [Bound] private Text text = null!;
    [Bound(Optional = true)] private ScrollView? scrollRect;

    public Text Text => text;

    public void SetText(string p_str) => text.Value = p_str;

    /// <summary>Scrolls to a place: 1 is the top.</summary>
    public void VerticalNormalizedPosition(float val)
    {
        if (scrollRect is { } view) view.Normalized = view.Normalized with { Y = Math.Clamp(val, 0, 1) };
    }

    public void MovementType(Movement movementType)
    {
        if (scrollRect is { } view) view.Movement = movementType;
    }
}
