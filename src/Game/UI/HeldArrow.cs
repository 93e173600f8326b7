using Varno.Game.Controls;

namespace Varno.Game;

/// <summary>The arrow that the player presses: it strikes once, and again and again while it is held.</summary>
internal sealed class HeldArrow
{
    /// <summary>Seconds until it goes on, and between its steps.</summary>
    private const float FirstAgain = 0.4f, Again = 0.12f;

    private Vector2 _way;
    private double _next;

    /// <summary>How often it has struck again.</summary>
    public int Steps { get; private set; }

    /// <summary>Where it leads in this frame; nowhere between its steps.</summary>
    /// <param name="isNew">It has gone down just now.</param>
    public Vector2 Strike(out bool isNew)
    {
        Vector2 way = InputManager.PushedWay(_way);
        isNew = way != _way && way != default;
        _way = way;
        if (way == default || !isNew && GameTime.RealNow < _next) return default;
        (_next, Steps) = (GameTime.RealNow + (isNew ? FirstAgain : Again), isNew ? 0 : Steps + 1);
        return way;
    }

    /// <summary>It leads nowhere until it is pressed anew.</summary>
    public void Ignore() => _next = double.MaxValue;
}
