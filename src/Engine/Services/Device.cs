using System.Runtime.InteropServices;
using System.Security.Cryptography;
using SDL;
using static SDL.SDL3;

namespace Varno.Engine;

/// <summary>What this machine says of itself. The id is random and secret: it is stored and never logged.</summary>
public sealed record DeviceData(string Model, string UniqueId, string AdvertisingId, string System, string Graphics, int MemoryMb, int GraphicsMb);

/// <summary>The machine and the desktop around the game. What a desktop doesn't have answers "not there", as a phone without it would.</summary>
public static partial class Device
{
    private const string IdKey = "DeviceId";
    private static DeviceData? _data;
    private static string _clipboard = "";

    static Device() => Statics.OnReset(() => (_data, _clipboard, Online, LastUrl) = (null, "", true, ""));

    /// <summary>What this machine says of itself.</summary>
    public static DeviceData Data => _data ??= new("Desktop", UniqueId(), "", RuntimeInformation.OSDescription, "OpenGL 3.3",
        (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20), 1024);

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

    /// <summary>The desktop's language as "ja" or "zh-TW", also where nothing can be kept.</summary>
    public static unsafe string Language
    {
        get
        {
            using SDLPointerArray<SDL_Locale>? wanted = SDL_GetPreferredLocales();
            if (!(wanted?.Count > 0) || Marshal.PtrToStringUTF8((nint)wanted[0].language) is not { Length: 2 or 3 } language) return "en";
            return Marshal.PtrToStringUTF8((nint)wanted[0].country) is { Length: > 0 } country ? $"{language}-{country}" : language;
        }
    }

    /// <summary>Puts a text on the clipboard. Tours, of which many may run at once, keep it to themselves.</summary>
    public static void Copy(string text)
    {
        _clipboard = text;
        if (GameWindow.IsPlayed) SDL_SetClipboardText(text);
    }

    /// <summary>The text on the clipboard.</summary>
    public static string Paste() => GameWindow.IsPlayed ? SDL_GetClipboardText() ?? "" : _clipboard;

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
        if (GameWindow.IsPlayed && !SDL_OpenURL(uri.AbsoluteUri)) Log.Warn("there is no browser to open the page with");
    }

    /// <summary>Tells in a box of the desktop why the game can't go on, for those who started it without a console.</summary>
    public static unsafe void Alert(string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, EngineHost.Options.Title, text, null);

    /// <summary>Whether a plain Linux can draw more than English letters in that box: the desktop's language may be set without being installed.</summary>
    public static bool HasAccents => Marshal.PtrToStringUTF8(setlocale(LetterKinds, "")) is not (null or "C" or "POSIX");

    private const int LetterKinds = 0;

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint setlocale(int category, string locale);
}

/// <summary>Notices that the desktop shows later, while the game runs.</summary>
public static partial class Notifications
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
            if (GameWindow.IsPlayed) SDL_ShowNotification(title, text, 0, 0, 0);
        }
    }

    // The library has it, its C# side doesn't declare it yet.
    [LibraryImport("SDL3", StringMarshalling = StringMarshalling.Utf8)]
    private static partial uint SDL_ShowNotification(string title, string message, nint image, nint actions, int actionCount);
}
