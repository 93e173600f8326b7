using static SDL.SDL3;

namespace Varno.Engine;

/// <summary>Whether the screen goes dark while nobody touches anything.</summary>
public static class ScreenSleep
{
    /// <summary>The desktop decides.</summary>
    public const int BySystem = -2;
    /// <summary>It stays lit.</summary>
    public const int Never = -1;

    static ScreenSleep() => Statics.OnReset(() => Timeout = BySystem);

    /// <summary><see cref="BySystem"/> or <see cref="Never"/>.</summary>
    public static int Timeout { get; set { field = value; Apply(); } } = BySystem;

    internal static void Apply()
    {
        if (GameWindow.IsOpen) _ = Timeout == Never ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }
}
