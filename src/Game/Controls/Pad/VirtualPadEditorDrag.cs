namespace Varno.Game.Controls;

/// <summary>Lets an element of the pad be picked and dragged while the player arranges it.</summary>
public sealed class VirtualPadEditorDrag : Component, IPointerDown, IDrag
{
    private CallbackObj? OnPointerDownCB;

    /// <summary>It can be picked and scaled, but not moved.</summary>
    public bool IsFixed { get; set; }

    public void Setup(CallbackObj p_OnPointerDownCB) => OnPointerDownCB = p_OnPointerDownCB;

    public void OnPointerDown(PointerEvent e) => OnPointerDownCB?.Invoke(SceneObject.Rect);

    public void OnDrag(PointerEvent e)
    {
        if (IsFixed || SceneObject.Rect is not { Parent: RectTransform space } r) return;
        // In the space in which the place counts: the element follows the finger on every screen.
        Vector2 moved = space.ScreenToLocal(InWindow(e.Position)) - space.ScreenToLocal(InWindow(e.Position - e.Delta));
        VirtualPadSystem.Drag(r, space, new Vector2(r.LocalPosition.X, r.LocalPosition.Y) + moved);
    }

    /// <summary>A mouse may leave the window while it drags. What went along could never be taken hold of again.</summary>
    private static Vector2 InWindow(Vector2 pointer) => Vector2.Clamp(pointer, default, new(Screen.Width, Screen.Height));
}
