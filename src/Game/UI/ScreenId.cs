namespace Varno.Game;

/// <summary>Names a screen by its layout. Neither layout nor class need exist yet: until they do, the screen isn't open to the player.</summary>
public abstract class ScreenName(string layout)
{
    public string Layout => layout;
    /// <summary>Lies above everything, loading pages too, so that it is seen and answered whatever goes on.</summary>
    public bool AboveAll { get; init; }
    /// <summary>Only says something: whatever lies below answers all the while.</summary>
    public bool IsNote { get; init; }
}

/// <summary>A screen that knows what to show: opening it calls its <see cref="VarnoUIBase.Setup"/>.</summary>
public sealed class ScreenId(string layout) : ScreenName(layout);

/// <summary>A screen that is told what to show.</summary>
/// <typeparam name="T">What whoever opens it may do with it: its class, or an interface where the class can't be seen.</typeparam>
public sealed class ScreenId<T>(string layout) : ScreenName(layout) where T : class;
