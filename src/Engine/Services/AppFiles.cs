using System.Diagnostics;

namespace Varno.Engine;

/// <summary>The folders of the game, and writing that never leaves half a file.</summary>
public static class AppFiles
{
    private const string NewPiece = ".new", LoadedPiece = ".part";

    private static string _profile = "", _temporary = "";
    /// <summary>The reasons of failures that the log knows of: a full disk fails every file.</summary>
    private static readonly HashSet<int> Told = [];
    [OutlivesReset("the window keeps it")]
    private static FileStream? _claim;

    /// <summary>All that the game keeps lies below this folder.</summary>
    internal static string Profile
    {
        get
        {
            if (_profile.Length > 0) return _profile;
            string wanted = EngineHost.Options.Profile;
            if (wanted.Length == 0) wanted = _temporary = Directory.CreateTempSubdirectory("varno-").FullName;
            Directory.CreateDirectory(wanted);
            _profile = Path.GetFullPath(wanted);
            ForgetUnfinished(_profile);
            ForgetUnfinished(PersistentDir);
            return _profile;
        }
    }

    static AppFiles()
    {
        Statics.OnReset(Leave);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Leave();
    }

    /// <summary>Keeps a second window from the profile: the two would overwrite what the other has kept.</summary>
    internal static void Claim()
    {
        string file = Path.Combine(Profile, "in-use");
        // "In use", as Linux and as Windows say it.
        const int Taken = 11, TakenOnWindows = unchecked((int)0x80070020);
        try { _claim ??= new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException e) when (e.HResult is Taken or TakenOnWindows) { throw new ProfileInUseException(); }
    }

    /// <summary>A profile that nobody named ends with its game.</summary>
    private static void Leave()
    {
        if (_temporary.Length > 0)
        {
            // Windows keeps a folder in which a file is open.
            _claim?.Dispose();
            _claim = null;
            try { Directory.Delete(_temporary, recursive: true); }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
        }
        _profile = _temporary = "";
        Told.Clear();
    }

    /// <summary>A game that was killed while it wrote has left a piece beside the file. Pieces carry the number of the process that writes them.</summary>
    private static void ForgetUnfinished(string folder)
    {
        foreach (string piece in Directory.EnumerateFiles(folder, "*.*.*").Where(f => f.EndsWith(NewPiece, StringComparison.Ordinal) || f.EndsWith(LoadedPiece, StringComparison.Ordinal)).ToArray())
            if (int.TryParse(piece.Split('.')[^2], out int process) && !IsRunning(process)) Delete(piece);
    }

    private static bool IsRunning(int process)
    {
        try
        {
            using var found = Process.GetProcessById(process);
            return true;
        }
        catch (ArgumentException) { return false; }
    }

    /// <summary>Removes a file if there is one; a file that can't go is told and stays.</summary>
    public static void Delete(string path)
    {
        try { File.Delete(path); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warn($"{Path.GetFileName(path)} can't be removed: {e.Message}"); }
    }

    /// <summary>Removes all downloads and other files of the player.</summary>
    public static void DeletePersistent()
    {
        try { Directory.Delete(PersistentDir, recursive: true); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warn($"some files of the player can't be removed: {e.Message}"); }
    }

    /// <summary>Where a player's profile lies when nobody names another.</summary>
    public static string UsualProfile => Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "varno");

    /// <summary>Downloads and other files of the player; may be wiped as a whole.</summary>
    public static string PersistentDir
    {
        get
        {
            string dir = Path.Combine(Profile, "files");
            Directory.CreateDirectory(dir);
            return dir;
        }
    }

    /// <summary>Where all of it lies.</summary>
    public static string ProfileDir => Profile;

    /// <summary>Files that come with the game, read only.</summary>
    public static string StreamingDir => Path.Combine(EngineHost.Options.Assets, "streaming");

    /// <summary>An asset that comes with the game, by name; null when there is none.</summary>
    public static T? LoadBuiltIn<T>(string name) where T : class => AssetBundles.BuiltIn?.Load<T>(name);

    /// <summary>Where a download waits until it is whole.</summary>
    internal static string LoadedPieceOf(string path) => $"{path}.{Environment.ProcessId}{LoadedPiece}";

    /// <summary>The preferences hold what logs the player in: nobody else on this machine may read what the game writes.</summary>
    private static FileStream CreateOwn(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None, BufferSize = 1 };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, options);
    }

    /// <summary>Tries whether a little more can be kept: not on a full disk, nor in a folder that is closed to the game.</summary>
    public static bool CanWrite()
    {
        const int Little = 1 << 20;
        try
        {
            string trial = Path.Combine(Profile, "trial");
            bool written = WriteSafely(trial, new byte[Little]);
            if (written) Delete(trial);
            return written;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Writes beside the file and moves it into place: a kill or a full disk leaves the old one whole. Only what is irreplaceable waits until it would survive a power cut, too. False when it failed.</summary>
    public static bool WriteSafely(string path, ReadOnlySpan<byte> bytes, bool isIrreplaceable = true)
    {
        string beside = $"{path}.{Environment.ProcessId}{NewPiece}";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var file = CreateOwn(beside))
            {
                file.Write(bytes);
                if (isIrreplaceable) file.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (Told.Add(e.HResult)) Log.Error($"{Path.GetFileName(path)} can't be written: {e.Message}");
            Delete(beside);
            return false;
        }
    }
}

/// <summary>Another window plays with the same profile.</summary>
public sealed class ProfileInUseException() : InvalidOperationException("The game is already running.");
