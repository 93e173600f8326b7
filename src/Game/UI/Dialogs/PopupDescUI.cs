namespace Varno.Game;

/// <summary>A few words beside whatever they explain. They go with it, or with the next press, which isn't lost on them.</summary>
public sealed class PopupDescUI : VarnoUIBase
{
    public static readonly ScreenId<PopupDescUI> Id = new("UI_PopupDesc") { IsNote = true };

    private const float Beside = 20, Edge = 48, Head = 84, Foot = 28;

    [Bound] private RectTransform plate = null!;
    [Bound] private Text textTitle = null!, textDesc = null!;

    private RectTransform _thing = null!;

    public void Setup(RectTransform thing, string title, string words)
    {
        _thing = thing;
        (textTitle.Value, textDesc.Value) = (title, words);
        plate.SizeDelta = plate.SizeDelta with { Y = Head + textDesc.PreferredSize.Y + Foot };
        // Above the thing, or below it where there is no room; always within the screen.
        Vector2 half = plate.SizeDelta / 2, room = UiSpace.CanvasSize / 2 - half - new Vector2(Edge);
        Rect own = thing.Rect;
        Transform screen = SceneObject.Transform;
        Vector3 top = screen.ToLocal(thing.ToWorld(new(own.X + own.Width / 2, own.Top, 0))), bottom = screen.ToLocal(thing.ToWorld(new(own.X, own.Y, 0)));
        float above = top.Y + Beside + half.Y;
        Vector2 at = new(top.X, above <= room.Y ? above : bottom.Y - Beside - half.Y);
        plate.AnchoredPosition = Vector2.Clamp(at, -room, room);
    }

    protected override void OnFrame()
    {
        if (HasOpened && (Pointers.All.Any(p => p.Pressed) || !Exists(_thing) || _thing.SceneObject.GetAbove<VarnoUIBase>() is null or { IsLock: true } or { IsVisible: false })) CloseUIBase();
    }
}
