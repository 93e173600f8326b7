using System.Numerics;

namespace Varno.Engine;

/// <summary>A rectangle of the UI, placed by anchors in the rectangle above it. y points up.</summary>
public sealed class RectTransform : Transform
{
    public Vector2 AnchorMin { get; set; } = new(0.5f);
    public Vector2 AnchorMax { get; set; } = new(0.5f);
    public Vector2 Pivot { get; set; } = new(0.5f);
    public Vector2 AnchoredPosition { get; set; }
    public Vector2 SizeDelta { get; set; }
    public Vector2 OffsetMin { get; set; }
    public Vector2 OffsetMax { get; set; }
    /// <summary>In its own space, laid out as of now.</summary>
    public Engine.Rect Rect => default;
    public Vector2 ScreenToLocal(Vector2 screen) => default;
    public void RebuildNow() { }
    protected internal override Transform NewOfKind() => new RectTransform();
}
