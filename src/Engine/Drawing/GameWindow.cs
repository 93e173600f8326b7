using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SDL;
using SkiaSharp;
using static SDL.SDL3;
using static SDL.SDL_EventType;
using static SDL.SDL_GLAttr;

namespace Varno.Engine;

/// <summary>The native window; absent in tests.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static unsafe partial class GameWindow
{
    private const float MostOfScreen = 0.75f;
    private static readonly Vector2 UsualSize = new(1280, 720);
    private static SDL_GLContextState* _context;
    private static RenderTexture? _reduced;
    private static int _undrawn;
    /// <summary>Whoever starts with a full screen has seen no window yet: the desktop would leave it in a corner.</summary>
    private static bool _hasPlace;

    /// <summary>What the library knows it by.</summary>
    public static SDL_Window* Handle { get; private set; }
    public static bool IsOpen => Handle != null;
    /// <summary>Whether somebody plays. Tours have nobody who watches, and leave the desktop alone.</summary>
    public static bool IsPlayed => IsOpen && EngineHost.Options.FrameTime == 0;
    public static bool WantsToClose { get; set; }
    /// <summary>Whether the player has put the window away.</summary>
    public static bool IsMinimized => Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);
    public static bool IsFull => Is(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);
    /// <summary>The size that the player gave the window, as the desktop counts. Filling the screen doesn't change it.</summary>
    public static Vector2 FreeSize { get; private set; }
    /// <summary>How much larger than usual the desktop wants everything, where it leaves that to the programs: 2 at 200 %. On a small screen it is less, so that the usual window doesn't cover all of it.</summary>
    public static float Scale
    {
        get
        {
            SDL_DisplayID display = IsOpen ? SDL_GetDisplayForWindow(Handle) : SDL_GetPrimaryDisplay();
            SDL_Rect whole;
            float room = SDL_GetDisplayBounds(display, &whole) ? MostOfScreen * Math.Min(whole.w / UsualSize.X, whole.h / UsualSize.Y) : 1;
            return Math.Max(1, Math.Min(SDL_GetDisplayContentScale(display), room));
        }
    }
    /// <summary>Pictures a second that the screen shows; 0 when it doesn't say.</summary>
    public static int RefreshRate => IsOpen && SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(Handle)) is var mode && mode != null ? (int)MathF.Round(mode->refresh_rate) : 0;

    /// <summary>So many frames go undrawn between two that are drawn, unless a picture is wanted.</summary>
    public static int Skip { get; set; }
    /// <summary>A frame is being drawn that nobody will see. Everything that leads to its pictures is done, but nothing is painted: without a graphics card that takes most of the time.</summary>
    public static bool IsUnseen { get; private set; }

    private static bool Is(SDL_WindowFlags state) => IsOpen && (SDL_GetWindowFlags(Handle) & state) != 0;

    /// <summary>Opens it unseen: it appears with its first frame.</summary>
    public static void Open(EngineOptions options)
    {
        // With this extension a click that is over at once comes twice, once from the mouse and once from X11's pointer.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
        // A click that brings the window to the front counts like any other.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw Refused("there is no screen to open it on");
        if (SDL_GetCurrentVideoDriver() == "x11") XSetErrorHandler(&GoOn);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
        float scale = options.FrameTime == 0 ? Scale : 1;
        Handle = SDL_CreateWindow(options.Title, (int)(options.Width * scale), (int)(options.Height * scale), SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        _context = IsOpen ? SDL_GL_CreateContext(Handle) : null;
        if (_context == null) throw Refused("OpenGL 3.3 is missing");
        if (!HasFonts()) throw Refused("fontconfig or a font is missing");
        if (options.Icon is { } icon) Show(icon);
        KeepStep();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Rlgl.LoadExtensions((delegate* unmanaged[Cdecl]<byte*, nint>)&Find);
        Measure();
        Rlgl.GlInit(Screen.Width, Screen.Height);
        ScreenSleep.Apply();
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
    }

    private static void Show(Stream icon)
    {
        using SKBitmap picture = SKBitmap.Decode(icon, new SKImageInfo(128, 128, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        SDL_Surface* surface = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PIXELFORMAT_RGBA32, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(Handle, surface);
        SDL_DestroySurface(surface);
    }

    internal static void KeepStep()
    {
        if (IsOpen) SDL_GL_SetSwapInterval(IsPlayed && FramePace.WaitsForScreen ? 1 : 0);
    }

    private static InvalidOperationException Refused(string reason)
    {
        string details = SDL_GetError() ?? "";
        Close();
        return new($"The window can't be opened: {reason}{(details.Length > 0 ? $" ({details})" : "")}.");
    }

    /// <summary>On a lean Linux there may be none, or not the library that finds them; the first text would end the game.</summary>
    private static bool HasFonts()
    {
        try { return SKFontManager.Default.FontFamilyCount > 0; }
        catch (TypeInitializationException) { return false; }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint Find(byte* function) => SDL_GL_GetProcAddress(function);

    // Unless told otherwise, X11 ends a program that answers a neighbour whose window has just closed.
    [LibraryImport("libX11.so.6")]
    private static partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, byte*, int> handler);

    /// <param name="error">Where it says what failed: its code, and that of the request.</param>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int GoOn(nint display, byte* error)
    {
        Log.Warn($"X11 refused request {error[33]} with error {error[32]}");
        return 0;
    }

    public static void Close()
    {
        if (_context != null)
        {
            UiAtlas.Free();
            SDL_GL_DestroyContext(_context);
        }
        if (IsOpen) SDL_DestroyWindow(Handle);
        Handle = null;
        _context = null;
        WantsToClose = _hasPlace = false;
        SDL_Quit();
    }

    /// <summary>Hears of all that happened to the window and in it.</summary>
    public static void ReadEvents()
    {
        SDL_Event e;
        while (IsOpen && SDL_PollEvent(&e))
            switch (e.Type)
            {
                case SDL_EVENT_QUIT: WantsToClose = true; break;
                case SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: Measure(); break;
                case SDL_EVENT_KEYMAP_CHANGED: KeyNames.Renew(); break;
                case SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EVENT_WINDOW_FOCUS_LOST when IsPlayed: AppEvents.WatchFocus(e.Type == SDL_EVENT_WINDOW_FOCUS_GAINED); break;
                // A tour has hands of its own: the desktop's mouse would take theirs from the button that they press.
                default: if (IsPlayed || TourPads.Has(e)) WindowInput.Take(e); break;
            }
    }

    private static void Measure()
    {
        int width = 0, height = 0;
        if (!Is(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) && SDL_GetWindowSize(Handle, &width, &height)) FreeSize = new(width, height);
        if (SDL_GetWindowSizeInPixels(Handle, &width, &height)) Screen.Resize(width, height);
    }

    /// <summary>Returns when the desktop has done it.</summary>
    public static void SetSize(int width, int height)
    {
        SDL_SetWindowSize(Handle, width, height);
        SDL_SyncWindow(Handle);
        // OpenGL hears of it with the next picture that is shown, and in tours the next one may be saved before.
        if (!IsPlayed) SDL_GL_SwapWindow(Handle);
        Measure();
    }

    private static void Appear()
    {
        SDL_ShowWindow(Handle);
        Place();
    }

    /// <summary>Puts the window into the middle of the screen, and all of it: only once it is seen the desktop says how much its frame takes.</summary>
    private static void Place()
    {
        if (!IsPlayed || Is(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED)) return;
        _hasPlace = true;
        SDL_SyncWindow(Handle);
        int width, height, top = 0, left = 0, bottom = 0, right = 0;
        SDL_Rect free;
        if (!SDL_GetWindowSize(Handle, &width, &height) || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(Handle), &free)) return;
        SDL_GetWindowBordersSize(Handle, &top, &left, &bottom, &right);
        (int roomX, int roomY) = (free.w - left - right, free.h - top - bottom);
        (int w, int h) = (Math.Min(width, roomX), Math.Min(height, roomY));
        if ((w, h) != (width, height)) SetSize(w, h);
        (int x, int y) = (free.x + left + (roomX - w) / 2, free.y + top + (roomY - h) / 2);
        SDL_SetWindowPosition(Handle, x, y);
        SDL_SyncWindow(Handle);
        // A window that got its size unseen may lie higher by its frame, and some desktops hear no wish that would lead there anyway. Where it fills the screen its title bar can't be reached then.
        int nowX, nowY;
        if (top == 0 || !SDL_GetWindowPosition(Handle, &nowX, &nowY) || (nowX, nowY) != (x - left, y - top)) return;
        SDL_SetWindowPosition(Handle, x + left, y + top);
        SDL_SyncWindow(Handle);
        SDL_SetWindowPosition(Handle, x, y);
    }

    /// <summary>Fills the screen, or gives the window its own size back.</summary>
    public static void Fill(bool full)
    {
        SDL_SetWindowFullscreen(Handle, full);
        SDL_SyncWindow(Handle);
        if (!full && !_hasPlace && !Is(SDL_WindowFlags.SDL_WINDOW_HIDDEN)) Place();
        Measure();
    }

    /// <summary>How many pixels of the game stand for one unit in which the window counts.</summary>
    public static Vector2 Density
    {
        get
        {
            int width, height;
            SDL_GetWindowSize(Handle, &width, &height);
            return new(Screen.Width / (float)Math.Max(1, width), Screen.Height / (float)Math.Max(1, height));
        }
    }

    /// <summary>Draws what all cameras and the UI show.</summary>
    public static void Draw()
    {
        if (!IsOpen || (_undrawn++ < Skip && !Screen.WantsPictures)) return;
        _undrawn = 0;
        IsUnseen = Skip > 0 && !Screen.WantsPictures;
        Quads.Calls = 0;
        RenderTexture? small = Targets.Screen = Reduced();
        Targets.Use(small);
        Gpu.Clear(Raylib_cs.Color.Black);
        WorldPainter.Draw(small);
        Targets.Screen = null;
        Targets.Use(null);
        if (small is not null) Enlarged.Lay(small);
        WorldPainter.DrawSigns();
        UiSystem.Draw();
        Screen.SavePictures();
        if (Is(SDL_WindowFlags.SDL_WINDOW_HIDDEN)) Appear();
        if (!IsUnseen) SDL_GL_SwapWindow(Handle);
        IsUnseen = false;
        if (IsPlayed) FramePace.Wait();
    }

    /// <summary>At a reduced resolution the world is drawn small first, and enlarged before anything is written over it.</summary>
    private static RenderTexture? Reduced()
    {
        if (Screen.Rate >= 1)
        {
            _reduced?.Dispose();
            return _reduced = null;
        }
        (int width, int height) = (Math.Max(1, (int)(Screen.Width * Screen.Rate)), Math.Max(1, (int)(Screen.Height * Screen.Rate)));
        if (_reduced is null || _reduced.Width != width || _reduced.Height != height)
        {
            _reduced?.Dispose();
            _reduced = new(width, height);
        }
        return _reduced;
    }
}
