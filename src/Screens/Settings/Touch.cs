namespace Varno.Screens.Settings;

/// <summary>Tells when the player takes hold of a slider and lets it go.</summary>
internal sealed class Touch : Component, IPointerDown, IPointerUp
{
    public Action? Began, Ended;

    public void OnPointerDown(PointerEvent e) => Began?.Invoke();
    public void OnPointerUp(PointerEvent e) => Ended?.Invoke();
}
