namespace Varno.Game;

/// <summary>Tells others when its object is pressed, let go or clicked.</summary>
public sealed class UIEventListener : Component, IPointerClick, IPointerDown, IPointerUp
{
    public delegate void UIEventProxy(SceneObject o);

    public UIEventProxy? OnClick, OnPressDown, OnPressUp;

    public void OnPointerClick(PointerEvent e) => OnClick?.Invoke(SceneObject);
    public void OnPointerDown(PointerEvent e) => OnPressDown?.Invoke(SceneObject);
    public void OnPointerUp(PointerEvent e) => OnPressUp?.Invoke(SceneObject);
}
