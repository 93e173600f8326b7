namespace Varno.Engine;

/// <summary>Does something when it is clicked.</summary>
public sealed class Button : Selectable, IPointerClick
{
    /// <summary>Raised by a click.</summary>
    public UiEvent Clicked { get; } = new();

    /// <inheritdoc/>
    public void OnPointerClick(PointerEvent e)
    {
        if (IsInteractable) Use(Clicked.Invoke);
    }
}
