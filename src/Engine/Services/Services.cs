namespace Varno.Engine;

/// <summary>Small values that survive restarts, kept outside the persistent folder.</summary>
public static class Prefs
{
    public static bool Has(string key) => false;
    public static int GetInt(string key, int otherwise = 0) => otherwise;
    public static float GetFloat(string key, float otherwise = 0) => otherwise;
    public static string GetString(string key, string otherwise = "") => otherwise;
    public static void Set(string key, int value) { }
    public static void Set(string key, float value) { }
    public static void Set(string key, string value) { }
    public static void Delete(string key) { }
    public static void DeleteAll() { }
    public static void Flush() { }
}

/// <summary>The folders of the game, and the files that come with it.</summary>
public static class AppFiles
{
    /// <summary>Downloads and other files of the player; may be wiped as a whole.</summary>
    public static string PersistentDir => "";
    /// <summary>Files that come with the game, read only.</summary>
    public static string StreamingDir => "";
    /// <summary>An asset that comes with the game, by name.</summary>
    public static T? LoadBuiltIn<T>(string name) where T : class => null;
    /// <summary>Writes beside the file and moves into place, so that a kill or a full disk leaves the old one whole. False when it failed.</summary>
    public static bool WriteSafely(string path, ReadOnlySpan<byte> bytes) => false;
}

public enum WebOutcome { Running, Ok, HttpError, TransportError }

/// <summary>A request on its way, or what came of it.</summary>
public sealed class WebRequest : IDisposable
{
    public WebOutcome Outcome => WebOutcome.Running;
    public int Status => 0;
    public float Progress => 0;
    public byte[]? Body => null;
    public string? Error => null;
    public bool IsDone => Outcome != WebOutcome.Running;
    public void Dispose() { }
}

/// <summary>HTTP requests, answered on the main thread.</summary>
public static class Web
{
    public static WebRequest Get(string url, int timeoutSeconds = 0, string? saveTo = null) => new();
    public static WebRequest Post(string url, byte[] body, IReadOnlyDictionary<string, string> headers, int timeoutSeconds) => new();
    internal static void Step() { }
}

/// <summary>Counts what the engine waits for from outside. With frame times given by the caller, a frame doesn't end while any of it is open.</summary>
public static class OpenWork
{
    /// <summary>Begins a piece of work; disposing ends it, on any thread.</summary>
    public static IDisposable Begin(string what) => new Piece();
    internal static void WaitUntilDone() { }
    private sealed class Piece : IDisposable { public void Dispose() { } }
}

public enum Loop { Once, Restart, PingPong }
public enum Ease { Linear, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut, QuartIn, QuartOut, QuintIn, QuintInOut, ExpoOut, BackOut, BackInOut, Punch }

/// <summary>A value on its way from one to another.</summary>
public sealed class Tween
{
    public int Id => 0;
    public Tween With(Ease ease) => this;
    public Tween Delay(float seconds) => this;
    public Tween Repeat(Loop kind, int count = -1) => this;
    public Tween IgnoreTimeScale() => this;
    public Tween OnComplete(Action? done) => this;
}

/// <summary>Starts, finds and cancels tweens. They end with their owner.</summary>
public static class Tweens
{
    public static Tween Value(object owner, float from, float to, float seconds, Action<float> step) => new();
    public static Tween Value(object owner, System.Numerics.Vector3 from, System.Numerics.Vector3 to, float seconds, Action<System.Numerics.Vector3> step) => new();
    public static Tween Value(object owner, Color from, Color to, float seconds, Action<Color> step) => new();
    public static Tween Call(object owner, float seconds, Action action) => new();
    public static Tween? Find(int id) => null;
    public static bool IsTweening(object owner) => false;
    public static bool IsTweening(int id) => false;
    public static void Cancel(int id, bool complete = false) { }
    public static void CancelOwner(object owner, bool complete = false) { }
    public static void CancelAll() { }
    public static void ResumeAll() { }
    internal static void Step() { }
}

/// <summary>What this machine says of itself.</summary>
public sealed record DeviceData(string Model, string UniqueId, string AdvertisingId, string System, string Graphics, int MemoryMb, int GraphicsMb, string Language);

/// <summary>The machine and the desktop around the game. What a desktop doesn't have answers "not there".</summary>
public static class Device
{
    public static DeviceData Data { get; } = new("", "", "", "", "", 0, 0, "English");
    public static bool Online => true;
    public static void Copy(string text) { }
    public static void OpenUrl(string url) { }
    public static void Vibrate() { }
    public static bool HasGyroscope => false;
}

/// <summary>Notices that the desktop shows later, also when the game is closed.</summary>
public static class Notifications
{
    public static void Schedule(string title, string text, DateTime at) { }
    public static void WithdrawAll() { }
}

/// <summary>The publisher's accounts. Here a local guest account stands in for them.</summary>
public static class Publisher
{
    public static string ChannelId => "";
    public static void Start(Action<int, string> answer) { }
    public static void Login() { }
    public static void Query(string plugin, string key, Action<string> answer) { }
}
