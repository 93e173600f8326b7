using System.Numerics;

namespace Varno.Engine;

/// <summary>Lets a dialog end with the text that scrolls in it. Its height in the layout is the most that it takes.</summary>
public sealed class WindowFit : Component
{
    private const float Least = 400;

    private float? _most;

    protected override void OnLateFrame()
    {
        if (SceneObject.GetBelow<ScrollView>() is not { Content: { Parent: RectTransform view } content }) return;
        RectTransform window = SceneObject.Rect!;
        float now = window.Rect.Height, wanted = Math.Clamp(now + content.Rect.Height - view.Rect.Height, Least, _most ??= now);
        if (MathF.Abs(wanted - now) < 0.5f) return;
        // Tabs stay below the pointer: only the foot moves for another page.
        if (SceneObject.GetBelow<Toggle>() is not null) window.OffsetMin += new Vector2(0, now - wanted);
        else window.SizeDelta += new Vector2(0, wanted - now);
    }
}
