namespace Varno.Game;

/// <summary>A text that may be longer than its place, and scrolls.</summary>
public sealed class WrapRectComponent : Component
{
    [Bound] private Text text = null!;

    public Text Text => text;

}
