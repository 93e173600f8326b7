using System.Numerics;

namespace Varno.Engine;

/// <summary>Lets a dialog end with the text or the rows that scroll in it. Its height in the layout is the most that it takes.</summary>
public sealed class WindowFit : Component
{
    /// <summary>Rows often arrive after the dialog: so much of the way to its new height passes in a second.</summary>
    private const float Least = 320, Glide = 20;

    private float? _most;
    private LoopScroll[]? _lists;

    protected override void OnLateFrame()
    {
        RectTransform window = SceneObject.Rect!;
        bool isNew = _most is null;
        float now = window.Rect.Height, most = _most ??= now;
        _lists ??= SceneObject.GetAllBelow<LoopScroll>(includeOff: true);
        if ((_lists.Length > 0 ? SpareOfLists() ?? now - most : SpareOfText()) is not { } spare) return;
        float wanted = Math.Clamp(now - spare, Least, most);
        if (MathF.Abs(wanted - now) < 0.5f) return;
        if (!isNew && _lists.Length > 0 && MathF.Abs(wanted - now) > 2) wanted = float.Lerp(now, wanted, Math.Min(1, GameTime.RealDelta * Glide));
        // Tabs stay below the pointer: only the foot moves for another page. What can be chosen in a list is no tab.
        if (Array.Exists(SceneObject.GetAllBelow<Toggle>(), toggle => toggle.SceneObject.GetAbove<LoopScroll>() is null)) window.OffsetMin += new Vector2(0, now - wanted);
        else window.SizeDelta += new Vector2(0, wanted - now);
    }

    private float? SpareOfText() => SceneObject.GetBelow<ScrollView>() is { Content: { Parent: RectTransform view } content } ? view.Rect.Height - content.Rect.Height : null;

    /// <summary>The longest of several decides. Nothing while one of them is empty or too long: then the dialog takes all its room.</summary>
    private float? SpareOfLists()
    {
        float? least = null;
        foreach (LoopScroll list in _lists!)
        {
            if (!list.SceneObject.IsOnInHierarchy) continue;
            if (list.Spare is not { } spare) return null;
            least = Math.Min(least ?? spare, spare);
        }
        return least;
    }
}
