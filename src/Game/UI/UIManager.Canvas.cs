namespace Varno.Game;

/// <summary>The canvas that all layers share, and what a device leaves free of it.</summary>
public sealed partial class UIManager
{
    /// <summary>The layers hang below it.</summary>
    public Transform CanvasUI => Transform;
    public Vector2 CanvasSize => UiSpace.CanvasSize;
    /// <summary>What nothing covers, in pixels of the screen. Without a corner of its own it is all of it, as on a desktop.</summary>
    public Rect SafeAreaRect { get; set; }
    private bool IsCovered => SafeAreaRect is not { X: 0, Y: 0 };

    protected override void OnRemoved() => Screen.Resized -= Refresh;

    /// <summary>The screen has another size: pictures that were made for the old one are made anew.</summary>
    public void Refresh()
    {
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_RESOLUTION);
        Rect free = IsCovered ? SafeAreaRect : new(0, 0, Screen.Width, Screen.Height);
        foreach (SafeArea area in SceneObject.GetAllBelow<SafeArea>(includeOff: true)) area.Apply(free);
        ActiveUIList.ForEach(KeepInSafeArea);
    }

    private void KeepInSafeArea(VarnoUIBase screen)
    {
        if (!IsCovered) return;
        AddSafeArea(screen.SceneObject);
        screen.SafeAreaChange(SafeAreaRect.X * CanvasSize.X / Screen.Width, SafeAreaRect.Y * CanvasSize.Y / Screen.Height);
    }

    /// <summary>Keeps an object that fills the screen away from what a device covers.</summary>
    public void AddSafeArea(SceneObject go)
    {
        if (IsCovered) go.GetOrAdd<SafeArea>().Apply(SafeAreaRect);
    }
}
