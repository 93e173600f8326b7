using Raylib_cs;

namespace Varno.Engine;

/// <summary>The native window; absent in tests.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class GameWindow
{
    private static RenderTexture? _reduced;

    public static bool IsOpen { get; private set; }
    public static bool WantsToClose => IsOpen && Raylib.WindowShouldClose();
    /// <summary>Whether the player has put the window away.</summary>
    public static bool IsMinimized => IsOpen && Raylib.IsWindowMinimized();

    public static void Open(EngineOptions options)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        ConfigFlags flags = ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow;
        if (options.FrameTime == 0) flags |= ConfigFlags.VSyncHint;
        Raylib.SetConfigFlags(flags);
        Raylib.InitWindow(options.Width, options.Height, options.Title);
        if (!Raylib.IsWindowReady()) throw new InvalidOperationException("The window can't be opened: is there a screen with OpenGL 3.3?");
        Raylib.SetExitKey(KeyboardKey.Null);
        // A card that doesn't wait for the screen would draw as fast as it can.
        IsOpen = true;
        FramePace.Apply();
        Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    public static void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        Raylib.CloseWindow();
    }

    /// <summary>Hears of what happened to the window; drawing does the same.</summary>
    public static void ReadEvents() => Raylib.PollInputEvents();

    /// <summary>Draws what all cameras and the UI show.</summary>
    public static void Draw()
    {
        if (!IsOpen) return;
        if (Raylib.IsWindowResized()) Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Quads.Calls = 0;
        Raylib.BeginDrawing();
        RenderTexture? target = Targets.Screen = Reduced();
        Targets.Use(target);
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        WorldPainter.Draw(target);
        Targets.Use(target);
        UiSystem.Draw();
        if (target is not null)
        {
            Targets.Screen = null;
            Screen.Copy(target, null);
        }
        Screen.SavePictures();
        Raylib.EndDrawing();
    }

    /// <summary>At a reduced resolution everything is drawn small first and enlarged in the end.</summary>
    private static RenderTexture? Reduced()
    {
        if (Screen.Rate >= 1)
        {
            _reduced?.Dispose();
            return _reduced = null;
        }
        if (_reduced is null || _reduced.Width != Screen.Width || _reduced.Height != Screen.Height)
        {
            _reduced?.Dispose();
            _reduced = new(Screen.Width, Screen.Height);
        }
        return _reduced;
    }
}

/// <summary>Where the graphics card draws to at this moment.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class Targets
{
    public static int Width { get; private set; }
    public static int Height { get; private set; }
    /// <summary>What stands for the screen while a frame is drawn small; null for the window itself.</summary>
    public static RenderTexture? Screen { get; set; }

    /// <summary>The graphics card's number of what is drawn to; 0 for the window.</summary>
    public static uint Frame { get; private set; }
    /// <summary>What is drawn to will be laid over something else.</summary>
    public static bool IsSeeThrough { get; private set; }

    /// <summary>Draws to a texture, or to the window.</summary>
    public static void Use(RenderTexture? target)
    {
        (Frame, IsSeeThrough) = (target?.Frame ?? 0, target is not null && target != Screen);
        if (target is null)
        {
            Rlgl.DisableFramebuffer();
            (Width, Height) = (Engine.Screen.WindowWidth, Engine.Screen.WindowHeight);
        }
        else
        {
            Rlgl.EnableFramebuffer(target.Frame);
            (Width, Height) = (target.Width, target.Height);
        }
        Rlgl.Viewport(0, 0, Width, Height);
    }
}
