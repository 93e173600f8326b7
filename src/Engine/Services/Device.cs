using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>What this machine says of itself. The id is random and secret: it is stored and never logged.</summary>
public sealed record DeviceData(string Model, string UniqueId, string AdvertisingId, string System, string Graphics, int MemoryMb, int GraphicsMb, string Language);

/// <summary>The machine and the desktop around the game. What a desktop doesn't have answers "not there", as a phone without it would.</summary>
public static class Device
{
    private const string IdKey = "DeviceId";
    private static DeviceData? _data;
    private static string _clipboard = "";

    static Device() => Statics.OnReset(() => (_data, _clipboard, Online, LastUrl, RotationRate) = (null, "", true, "", default));

    /// <summary>What this machine says of itself.</summary>
    public static DeviceData Data => _data ??= new("Desktop", UniqueId(), "", RuntimeInformation.OSDescription, "OpenGL 3.3",
        (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20), 1024, SystemLanguage());

    /// <summary>Whether there is a network. A desktop finds out by trying.</summary>
    public static bool Online { get; set; } = true;

    private static string UniqueId()
    {
        if (Prefs.GetString(IdKey) is { Length: > 0 } known) return known;
        string id = RandomNumberGenerator.GetHexString(32, lowercase: true);
        Prefs.Set(IdKey, id);
        Prefs.Flush();
        return id;
    }

    /// <summary>The desktop's language as "ja" or "zh-TW".</summary>
    private static string SystemLanguage()
    {
        string set = Environment.GetEnvironmentVariable("LC_ALL") is { Length: > 0 } all ? all : Environment.GetEnvironmentVariable("LANG") ?? "";
        string name = set.Split('.')[0].Replace('_', '-');
        return name is "" or "C" or "POSIX" ? "en" : name;
    }

    /// <summary>Puts a text on the clipboard.</summary>
    public static void Copy(string text)
    {
        _clipboard = text;
        if (GameWindow.IsOpen) Raylib.SetClipboardText(text);
    }

    /// <summary>The text on the clipboard.</summary>
    public static string Paste() => GameWindow.IsOpen ? Raylib.GetClipboardText_() ?? "" : _clipboard;

    /// <summary>The last page that was opened, for tours.</summary>
    public static string LastUrl { get; private set; } = "";

    /// <summary>Opens a web page in the player's browser. Nothing but http and https is opened.</summary>
    public static void OpenUrl(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? uri) || uri.Scheme is not ("http" or "https"))
        {
            Log.Warn("only web pages can be opened");
            return;
        }
        LastUrl = uri.AbsoluteUri;
        if (!DesktopProgram.Run("xdg-open", uri.AbsoluteUri)) Log.Warn("there is no browser to open the page with");
    }

    /// <summary>A desktop doesn't shake.</summary>
    public static void Vibrate() { }
    /// <summary>A desktop has none.</summary>
    public static bool HasGyroscope => false;
    /// <summary>How fast it is being turned, in radians a second. A desktop stands still; tours may tilt it.</summary>
    public static Vector3 RotationRate { get; set; }
}

/// <summary>Notices that the desktop shows later, while the game runs.</summary>
public static class Notifications
{
    private static readonly List<(string Title, string Text, DateTime At)> Waiting = [];

    static Notifications() => Statics.OnReset(Waiting.Clear);

    /// <summary>What is still to come.</summary>
    public static IReadOnlyList<(string Title, string Text, DateTime At)> Scheduled => Waiting;

    /// <summary>Shows a notice at a time of this machine's zone.</summary>
    public static void Schedule(string title, string text, DateTime at) => Waiting.Add((title, text, at));
    /// <summary>Takes all back.</summary>
    public static void WithdrawAll() => Waiting.Clear();

    internal static void Step()
    {
        for (int i = Waiting.Count - 1; i >= 0; i--)
        {
            (string title, string text, DateTime at) = Waiting[i];
            if (at > WallClock.Now) continue;
            Waiting.RemoveAt(i);
            DesktopProgram.Run("notify-send", "--", title, text);
        }
    }
}

/// <summary>The small programs by which a game speaks to the desktop around it.</summary>
internal static class DesktopProgram
{
    /// <summary>Starts one and doesn't wait for it. False when the desktop lacks it; tours and tests start none.</summary>
    public static bool Run(string program, params string[] values)
    {
        if (!GameWindow.IsOpen || EngineHost.Options.FrameTime > 0) return true;
        try { Process.Start(new ProcessStartInfo(program, values) { UseShellExecute = false })?.Dispose(); }
        catch (System.ComponentModel.Win32Exception) { return false; }
        return true;
    }
}
