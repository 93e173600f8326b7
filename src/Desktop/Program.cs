using Varno.Game;
using Varno.Game.Tutorial;
using Varno.LocalServer;

namespace Varno.Desktop;

/// <summary>The program: command line, window and local server.</summary>
internal static class Program
{
    private static int Main(string[] args)
    {
        var options = Options.Read(args);
        if (options.Fault is { } fault)
        {
            Console.Error.WriteLine(fault);
            return 2;
        }
        if (options.IsLed) return LedGame.Run(options);
        if (options.Languages.Length > 0 && options.Tour.Length > 0) return PlayEach(options);
        bool isPlayed = options.Tour.Length == 0 && options.Show.Length == 0;
        try
        {
            EngineHost.Start(new EngineOptions
            {
                Window = true, Width = options.Width, Height = options.Height, Assets = options.Assets,
                Profile = options.Profile.Length > 0 || !isPlayed ? options.Profile : AppFiles.UsualProfile,
                FrameTime = isPlayed ? 0 : 1 / 60f,
                Icon = typeof(Program).Assembly.GetManifestResourceStream("icon.ico"),
            });
        }
        catch (InvalidOperationException e)
        {
            Console.Error.WriteLine(e.Message);
            if (isPlayed) Device.Alert(e is ProfileInUseException ? FileTrouble.TellInBox(FileTrouble.Running) : e.Message);
            return 1;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return Fail(e.Message, options.Assets, isPlayed); }
        // All of this takes a while, and none of it needs the others.
        Task<string?>? damage = isPlayed ? Task.Run(() => InstalledFiles.FindDamaged(options.Assets)) : null;
        Task<Servers>? servers = options.Show.Length > 0 ? null : BeginServers(options);
        LoadGame();
        if (damage?.GetAwaiter().GetResult() is { } file) return Fail($"{file} is missing or damaged", options.Assets, isPlayed);
        if (isPlayed && !options.HasSize) Save.Setting.SetToWindow();
        if (isPlayed) EngineHost.MayClose = VarnoGameManager.MayClose;
        if (options.Show.Length > 0)
        {
            Theme.ReadFolder("assets/ui/theme");
            TextAssets.ReadFolder("assets");
            return Showroom.Run(options);
        }
        return Play(options, servers, isPlayed);
    }

    /// <summary>Plays tours in several languages, one after the other: the next game finds the program warm. Each has a profile and pictures of its own, in folders named after the tour and the language.</summary>
    private static int PlayEach(Options options)
    {
        (string profile, string shots) = (options.Profile, options.Shots);
        (string Tour, string Language)[] games = [.. from tour in options.Tour.Split(',') from language in options.Languages select (tour, language)];
        int failed = 0;
        foreach ((string tour, string language) in games)
        {
            string name = Path.GetFileNameWithoutExtension(tour);
            Statics.Reset();
            (options.Tour, options.Language, options.Profile, options.Shots) = (tour, language, profile.Length > 0 ? Path.Combine(profile, $"{name}.{language}") : "", Path.Combine(shots, $"{name}.{language}"));
            EngineHost.Start(new EngineOptions { Window = true, Width = options.Width, Height = options.Height, Assets = options.Assets, Profile = options.Profile, FrameTime = 1 / 60f });
            Screen.IsPictured = options.Pictured.Length == 0 || options.Pictured.Contains(language);
            LoadGame();
            Console.WriteLine($"begins {name}, {language}");
            bool passed = Play(options, BeginServers(options), isPlayed: false, windowStays: (tour, language) != games[^1]) == 0;
            Console.WriteLine($"{(passed ? "passed" : "failed")} {name}, {language}");
            if (!passed) failed = 1;
        }
        return failed;
    }

    /// <summary>Ends with a reason for whoever reads the console, and with what helps for the player.</summary>
    private static int Fail(string why, string assets, bool isPlayed)
    {
        string trouble = InstalledFiles.FindDamaged(assets) is null ? FileTrouble.Saving : FileTrouble.Installation;
        Console.Error.WriteLine($"{FileTrouble.Tell(trouble)} ({why})");
        if (isPlayed) Device.Alert(FileTrouble.TellInBox(trouble));
        return 1;
    }

    /// <summary>Layouts and templates name classes that no code here mentions: their assemblies have to be there first.</summary>
    internal static void LoadGame()
    {
        foreach (string assembly in new[] { "Varno.Game", "Varno.Battle", "Varno.Screens", "Varno.Content.Heroes", "Varno.Content.Bosses", "Varno.Content.Mobs" }) System.Reflection.Assembly.Load(assembly);
    }

    /// <summary>Starts the game from its first scene. Players needn't wait for the local servers there.</summary>
    private static int Play(Options options, Task<Servers>? opening, bool isPlayed, bool windowStays = false)
    {
        try
        {
            LoadOwnContent(options);
            (ServerConfig.ContentAddress, ServerConfig.IsContentHere) = (options.Server, opening is not null);
            ServerConfig.Opening = opening is null ? null : Address(opening);
            // Tours see the same frames each time, whatever the machine has to do.
            Servers? servers = isPlayed && options.Scene.Length == 0 ? null : opening?.GetAwaiter().GetResult();
            if (servers is not null) servers.StartsAtHome = true;
            if (TourTexts.Language(options.Language) is { } language) Prefs.Set(VarnoGameManager.VARNO_L10N_KEY_LANGUAGE, language.ToString());
            Scenes.Load("splash");
            if (options.Scene.Length > 0) new SceneObject("Shortcut").Add<Shortcut>().Scene = options.Scene;
            if (options.Scene.Length > 0 || options.Tour.Length > 0) new SceneObject("QuickStart").Add<QuickStart>();
            (Tour.More, Tour.Reads, Tour.Faults) = (new TourLines(servers, options.Assets, options.Shots).Play, TourTexts.Reads, FaultsOnTop);
            if (options.Tour.Length > 0) TourLines.OpenBoard(false);
            Tour? tour = options.Tour.Length == 0 ? null : options.Tour == "-" ? Tour.Listen(Console.In, options.Shots) : Tour.Begin(options.Tour, options.Shots);
            EngineHost.Run(windowStays);
            opening?.GetAwaiter().GetResult();
            return tour?.Failure is null ? 0 : 1;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException or System.Data.Common.DbException or System.Security.Cryptography.CryptographicException)
        {
            return Fail(e.Message, options.Assets, isPlayed);
        }
        finally { if (opening is { IsCompletedSuccessfully: true }) opening.Result.DisposeAsync().AsTask().GetAwaiter().GetResult(); }
    }

    /// <summary>What lies below a lesson or behind a loading page is dark on purpose.</summary>
    private static IEnumerable<string> FaultsOnTop() =>
        UIManager.HasInstance && UIManager.Instance is { IsLoading: false, LastUI: { IsLock: false } top } && !TutorialUI.IsTutorialing() ? [.. CoverCheck.Find(top.Transform), .. ArrowWays.Unreached(top)] : [];

    /// <summary>What comes with the program, and the address of everything else.</summary>
    internal static Servers? OpenContent(Options options)
    {
        LoadOwnContent(options);
        Servers? servers = BeginServers(options)?.GetAwaiter().GetResult();
        (ServerConfig.ContentAddress, ServerConfig.IsContentHere) = (servers?.Address ?? options.Server, servers is not null);
        return servers;
    }

    private static void LoadOwnContent(Options options)
    {
        AssetBundles.LoadBuiltIn(Path.Combine(options.Assets, "builtin.bundle"));
        // The splash reads them again; without them it couldn't even say what is wrong.
        VarnoDataReader.Instance.ReadTextDataLocal();
    }

    /// <summary>When games begin that a script plays. They don't run into the next day, and what is there on some days only is there or not each time.</summary>
    internal static DateTime Noon => new(2026, 12, 22, 12, 0, 0);

    /// <summary>The local servers get ready beside the game; none when another one is named.</summary>
    private static Task<Servers>? BeginServers(Options options)
    {
        if (options.Tour.Length > 0) WallClock.Set(Noon);
        if (options.Server.Length > 0) return null;
        (string content, string state) = (Path.Combine(options.Assets, "content"), Path.Combine(AppFiles.ProfileDir, "server"));
        TourClock? clock = EngineHost.Options.FrameTime > 0 ? new() : null;
        return Task.Run(async () =>
        {
            GiveFirstWords(Path.Combine(state, Servers.OperatorsFile));
            Servers servers = await Servers.Start(content, state, clock, mayVisit: options.MayVisit);
            if (options.MayVisit) Console.WriteLine(servers.AddressForVisitors is { } address ? $"Whoever plays with you from another machine types: ./play --server {address}" : "This machine is in no network, so nobody else finds it.");
            else if (!servers.IsWhereExpected) Console.WriteLine($"The usual port was taken. Whoever plays with you starts with --server {servers.Address}");
            return servers;
        });
    }

    /// <summary>Whoever has no operators' file yet gets the one that comes with the program.</summary>
    private static void GiveFirstWords(string file)
    {
        if (File.Exists(file)) return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // A copy would be write-protected where the program is.
            File.WriteAllBytes(file, File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, Servers.OperatorsFile)));
        }
        // On a full disk the servers simply have nothing to say.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }

    private static async Task<string> Address(Task<Servers> servers) => (await servers).Address;

    /// <summary>In a tour the server's time passes with the frames, as the game's does; otherwise one would wait in vain for the other.</summary>
    private sealed class TourClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => new(WallClock.UtcNow);
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;
        public override long GetTimestamp() => WallClock.UtcNow.Ticks;
    }
}
