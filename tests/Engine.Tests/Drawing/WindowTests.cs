using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Varno.Engine.Tests;

/// <summary>What a window may not change. It is opened by a process of its own, as only one can have it.</summary>
[Trait("takes", "25 s")]
public sealed class WindowTests : IDisposable
{
    private const string Answer = "VARNO_WINDOW_ANSWER";
    private readonly string _folder = Directory.CreateTempSubdirectory("varno-window").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public void Models_and_particles_move_the_same_with_a_window_and_without()
    {
        if (InWindow(1 / 60f, Play) is { } shown) Assert.Equal(Play(), shown);
    }

    /// <summary>The ledge reaches nearer to the camera than the fighter who jumps through it, and than the shadow on it.</summary>
    [Fact]
    public void The_ground_hides_neither_fighters_nor_their_shadows()
    {
        if (InWindow(1 / 60f, Jump) is { } seen) Assert.Equal("fighter, shadow, ledge", seen);
    }

    /// <summary>What a camera sees at places of the world.</summary>
    private Func<float, float, SKColor> Picture()
    {
        new SceneObject("Camera").Add<Camera>().Transform.Position = new(0, 0, -15);
        string file = Path.Combine(_folder, "picture.png");
        Screen.Save(file);
        EngineHost.RunFrame(1 / 60f);
        SKBitmap picture = SKBitmap.Decode(file);
        return (x, y) =>
        {
            Vector3 at = Camera.All[0].WorldToScreen(new(x, y, 0));
            return picture.GetPixel((int)at.X, picture.Height - (int)at.Y);
        };
    }

    private string Jump()
    {
        ModelLibrary.ReadRigs("jump.rig", "rig ledge\ncolors a=#FF0000\nnode Top\n  box 8 4 4 a\nrig fighter\ncolors a=#00FF00\nnode Body\n  box 1 1 1 a @ 0 1 0", Assert.Fail);
        ModelLibrary.Build("ledge")!.Copy().Layer = Layers.Number("SemiBlock");
        ModelLibrary.Build("fighter")!.Copy().Get<Figure>()!.ShadowWidth = 2;
        Func<float, float, SKColor> at = Picture();
        SKColor body = at(0, 1), shadow = at(0, 0), ledge = at(2.5f, 0);
        return $"{(body.Green > body.Red ? "fighter" : body)}, {(shadow.Red < ledge.Red * 0.7f ? "shadow" : shadow)}, {(ledge.Red > ledge.Green ? "ledge" : ledge)}";
    }

    /// <summary>The thicker ones reach nearer to the camera.</summary>
    [Fact]
    public void Models_hide_nobody_in_the_rows_before_theirs()
    {
        if (InWindow(1 / 60f, Crowd) is { } seen) Assert.Equal("small, thick, thicker, thickest", seen);
    }

    private string Crowd()
    {
        ModelLibrary.ReadRigs("crowd.rig", "rig small\ncolors a=#00FF00\nnode Body\n  box 1 1 1 a\nrig thick\ncolors a=#0000FF\nnode Body\n  box 3 3 3 a\nrig thicker\ncolors a=#FFFFFF\nnode Body\n  box 3.8 3.8 3.8 a\nrig thickest\ncolors a=#FF0000\nnode Body\n  box 6 6 6 a", Assert.Fail);
        foreach ((string name, FigureRow row) in (ReadOnlySpan<(string, FigureRow)>)[("small", FigureRow.Front), ("thickest", FigureRow.Back), ("thicker", FigureRow.Middle), ("thick", FigureRow.Second)])
            ModelLibrary.Build(name)!.Copy().Get<Figure>()!.Row = row;
        Func<float, float, SKColor> at = Picture();
        return string.Join(", ", new[] { at(0, 0), at(1, 0), at(1.9f, 0), at(2.4f, 0) }.Select(static color =>
            color.Green > color.Red && color.Green > color.Blue ? "small" : color.Blue > color.Red * 2 ? "thick" : color.Red > color.Green * 2 ? "thickest" : "thicker"));
    }

    [Fact]
    public void Every_press_counts_once_however_short()
    {
        if (InWindow(0, Press) is { } faults) Assert.Equal("", faults);
    }

    [Fact]
    public void Gamepads_come_and_go_with_their_signs()
    {
        if (InWindow(0, Plug) is { } seen) Assert.Equal("Xbox pressed, gone; PlayStation pressed, gone; Nintendo pressed, gone; ", seen);
    }

    [Fact]
    public void Each_finger_is_a_pointer_of_its_own()
    {
        if (InWindow(0, Touch) is { } seen) Assert.Equal("1 at 320 360, 2 at 960 540, then 1 at 640 180, 2 at 960 540", seen);
    }

    [Fact]
    public void The_window_fills_the_screen_and_gets_its_size_back()
    {
        if (InWindow(0, Fill, "offscreen") is { } seen) Assert.Equal("1000 600, full, 1000 600", seen);
    }

    [Theory]
    [InlineData("none", "no screen")]
    [InlineData("dummy", "OpenGL 3.3 is missing")]
    public void Without_a_screen_or_without_OpenGL_one_line_says_so(string driver, string reason)
    {
        if (InWindow(1 / 60f, () => "", driver) is { } said) Assert.Matches($"^The window can't be opened: [^\n]*{reason}[^\n]*$", said);
    }

    [Fact]
    public void Covered_texts_and_buttons_are_told_unless_they_wait_below_a_pop_up()
    {
        const string Page = "page/Words \"Cups\" is hidden by 100 %; the button page/Door lies below page/Lid", PopUp = "popup/Words \"Pots\" is hidden by 100 %; the button popup/Door lies below popup/Lid";
        if (InWindow(1 / 60f, Cover) is { } told) Assert.Equal($"{Page}. {PopUp}. {Page}; {PopUp}.", told);
    }

    /// <summary>A page with a faulty pop-up: closed, open, and without the ground that tells it from the rest of the page.</summary>
    private static string Cover()
    {
        var whole = new Page();
        Fill("page", 100, "Cups");
        RectTransform popup = Fill("popup", 500, "Pots");
        Button ground = whole.Put<Button>(0, 0, 1920, 1080, popup, "Ground");
        ground.Transform.SiblingIndex = 0;
        popup.SceneObject.IsOn = false;
        string told = Told();
        popup.SceneObject.IsOn = true;
        told += " " + Told();
        ground.SceneObject.IsOn = false;
        return told + " " + Told();

        RectTransform Fill(string name, float x, string words)
        {
            RectTransform box = Page.Box(name, whole.Canvas, 0, 0, 1920, 1080);
            whole.Put<Button>(x, 100, 200, 80, box, "Door");
            Text text = whole.Put<Text>(x, 300, 200, 80, box, "Words");
            (text.Value, text.Style, text.Color) = (words, new(40), Color.Black);
            whole.Put<Image>(x, 100, 200, 280, box, "Lid");
            return box;
        }

        string Told()
        {
            Page.Frame();
            return string.Join("; ", CoverCheck.Find(whole.Canvas).OrderBy(fault => fault.Contains("popup", StringComparison.Ordinal))) + ".";
        }
    }

    [Fact]
    public void Letters_keep_their_shape_in_the_frame_in_which_their_page_is_painted_over()
    {
        if (InWindow(1 / 60f, Overflow) is { } seen) Assert.Equal("letters", seen);
    }

    /// <summary>Needs more pictures than there is room for, once.</summary>
    private sealed class Hoard : Graphic
    {
        private int _left = 6;

        protected override void Build(QuadBuffer quads)
        {
            for (; _left > 0; _left--) UiAtlas.Add((default(TextLayout.Key) with { Text = $"hoard {_left}" }, 1, 0), UiAtlas.Largest, UiAtlas.Largest, static canvas => canvas.Clear(SKColors.Red));
        }
    }

    private string Overflow()
    {
        var page = new Page();
        Text text = page.Put<Text>(100, 100, 800, 400);
        (text.Value, text.Style, text.Color) = ("Cups", new(200), Color.White);
        page.Put<Hoard>(0, 0, 100, 100);
        string file = Path.Combine(_folder, "letters.png");
        Screen.Save(file);
        Page.Frame();
        using SKBitmap picture = SKBitmap.Decode(file);
        return picture.Pixels.Any(static one => one.Red > 200 && one.Green < 50) ? "a hoard" : picture.Pixels.Any(static one => one.Green > 200) ? "letters" : "nothing";
    }

    /// <summary>What a process with a window answers: it begins the same test, and ends with its answer there. That process itself gets null.</summary>
    private string? InWindow(float frameTime, Func<string> play, string driver = "", [CallerMemberName] string test = "")
    {
        if (Environment.GetEnvironmentVariable(Answer) is { } file)
        {
            try
            {
                EngineHost.Start(new() { Window = true, FrameTime = frameTime, Profile = _folder });
                File.WriteAllText(file, play());
            }
            catch (InvalidOperationException e) { File.WriteAllText(file, e.Message); }
            GameWindow.Close();
            return null;
        }
        Assert.SkipWhen(Environment.GetEnvironmentVariable("DISPLAY") is null, "./test opens a virtual screen");
        file = Path.Combine(_folder, "answer");
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["-method", $"*.{test}", "-noLogo"]) { RedirectStandardOutput = true };
        start.Environment[Answer] = file;
        if (driver.Length > 0) start.Environment["SDL_VIDEO_DRIVER"] = driver;
        using Process game = Process.Start(start)!;
        string said = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        Assert.True(File.Exists(file), said);
        return File.ReadAllText(file);
    }

    /// <summary>Presses a key and the mouse together, as the screen's server passes them on, and tells where the game saw more or fewer.</summary>
    private static string Press()
    {
        const int Times = 8;
        var faults = new StringWriter();
        for (int i = 0; i < 600 && (i < 30 || !HasKeys()); i++) EngineHost.RunFrame(1 / 60f);
        foreach (int rate in new[] { 30, 60 })
            foreach (int hold in new[] { 0, 4, 8, 16 })
            {
                FramePace.TargetFrameRate = rate;
                (int keys, int clicks, int over) = (0, 0, 0);
                var player = Task.Run(() =>
                {
                    for (int i = 0; i < Times; i++)
                    {
                        Hands.Press(true);
                        Thread.Sleep(hold);
                        Hands.Press(false);
                        // The next one comes when this one is over, however slow the screen's server is, and each time in another part of a frame.
                        SpinWait.SpinUntil(() => Volatile.Read(ref over) > i, 5000);
                        Thread.Sleep(i);
                    }
                });
                for (int left = 2 * Times; left > 0; left -= player.IsCompleted ? 1 : 0)
                {
                    EngineHost.RunFrame(1f / rate);
                    if (Keyboard.Pressed("A")) keys++;
                    if (Pointers.Find(0) is { Pressed: true }) clicks++;
                    if (!Keyboard.Held("A") && Pointers.Find(0) is not { Down: true }) Volatile.Write(ref over, Math.Min(keys, clicks));
                }
                if ((keys, clicks) != (Times, Times)) faults.WriteLine($"{rate} frames a second, {hold} ms: {keys} keys and {clicks} clicks instead of {Times}");
            }
        return faults.ToString();

        static unsafe bool HasKeys() => SDL_GetKeyboardFocus() != null;
    }

    private static unsafe string Plug()
    {
        var told = new StringWriter();
        foreach ((ushort vendor, ushort product) in new (ushort, ushort)[] { (0x045E, 0x02FF), (0x054C, 0x09CC), (0x057E, 0x2009) })
        {
            var made = new SDL_VirtualJoystickDesc
            {
                version = (uint)sizeof(SDL_VirtualJoystickDesc), type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD, vendor_id = vendor, product_id = product, nbuttons = 15, naxes = 6,
            };
            SDL_JoystickID pad = SDL_AttachVirtualJoystick(&made);
            EngineHost.RunFrame(1 / 60f);
            SDL_SetJoystickVirtualButton(SDL_GetJoystickFromID(pad), 0, true);
            EngineHost.RunFrame(1 / 60f);
            told.Write($"{Gamepads.Signs} {(Keyboard.Pressed("JoystickButton0") ? "pressed" : "missed")}, ");
            SDL_DetachVirtualJoystick(pad);
            EngineHost.RunFrame(1 / 60f);
            told.Write(Keyboard.Held("JoystickButton0") || Gamepads.Names.Count > 0 ? "still there; " : "gone; ");
        }
        return told.ToString();
    }

    private static string Touch()
    {
        Move(SDL_EventType.SDL_EVENT_FINGER_DOWN, 71, 0.25f, 0.5f);
        Move(SDL_EventType.SDL_EVENT_FINGER_DOWN, 72, 0.75f, 0.25f);
        string both = Seen();
        Move(SDL_EventType.SDL_EVENT_FINGER_UP, 71, 0.25f, 0.5f);
        Seen();
        Move(SDL_EventType.SDL_EVENT_FINGER_DOWN, 73, 0.5f, 0.75f);
        return $"{both}, then {Seen()}";

        static unsafe void Move(SDL_EventType what, ulong finger, float x, float y)
        {
            var e = new SDL_Event { tfinger = new() { type = what, fingerID = (SDL_FingerID)finger, x = x, y = y } };
            SDL_PushEvent(&e);
        }

        static string Seen()
        {
            EngineHost.RunFrame(1 / 60f);
            return string.Join(", ", Pointers.All.Where(p => p.Down).OrderBy(p => p.Id).Select(p => $"{p.Id} at {p.Position.X} {p.Position.Y}"));
        }
    }

    private static string Fill()
    {
        Screen.SetSize(1000, 600);
        string before = $"{Screen.Width} {Screen.Height}";
        EngineHost.RunFrame(1 / 60f);
        Screen.IsFull = true;
        EngineHost.RunFrame(1 / 60f);
        string full = Screen.IsFull && Screen.Width > 1000 && Screen.FreeSize == new Vector2(1000, 600) ? "full" : $"{Screen.Width} {Screen.FreeSize}";
        Screen.IsFull = false;
        EngineHost.RunFrame(1 / 60f);
        return $"{before}, {full}, {Screen.Width} {Screen.Height}";
    }

    /// <summary>Two seconds, of which the camera sees the first.</summary>
    private static string Play()
    {
        Puppet puppet = Puppet.Make();
        LooseRandom.Seed(1);
        EffectLibrary.Read("window.effect", "sparks life=1 loop | burst n=5 v=1 t=.3 | stream rate=20 v=1 t=.2");
        ParticleSystem sparks = EffectLibrary.Build("sparks").Copy(puppet.Transform).Get<ParticleSystem>()!;
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        var particles = new Particle[100];
        var told = new StringWriter();
        for (int i = 0; i < 120; i++)
        {
            if (i == 60) puppet.Transform.Position = new(500, 0, 0);
            EngineHost.RunFrame(1 / 60f);
            told.Write($"{puppet.Time} {puppet["L Hand"].Position} {string.Join(' ', puppet.Said)}");
            for (int p = sparks.Read(particles) - 1; p >= 0; p--) told.Write($" {particles[p].Position}");
            told.WriteLine();
        }
        return told.ToString();
    }
}

/// <summary>Types and clicks through the screen's own server, so that everything between it and the game takes part.</summary>
internal static partial class Hands
{
    private const nuint A = 'a';
    private static readonly nint Screen = XOpenDisplay(0);

    public static void Press(bool down)
    {
        XTestFakeKeyEvent(Screen, XKeysymToKeycode(Screen, A), down ? 1 : 0, 0);
        XTestFakeButtonEvent(Screen, 1, down ? 1 : 0, 0);
        XFlush(Screen);
    }

    [LibraryImport("libX11.so.6")] private static partial nint XOpenDisplay(nint name);
    [LibraryImport("libX11.so.6")] private static partial byte XKeysymToKeycode(nint display, nuint symbol);
    [LibraryImport("libX11.so.6")] private static partial int XFlush(nint display);
    [LibraryImport("libXtst.so.6")] private static partial int XTestFakeKeyEvent(nint display, uint key, int down, nuint delay);
    [LibraryImport("libXtst.so.6")] private static partial int XTestFakeButtonEvent(nint display, uint button, int down, nuint delay);
}
