using System.Globalization;

namespace Varno.Game;

/// <summary>Fetches single files from the content server, keeps copies of those that may be kept, and serves them while they are current.</summary>
public sealed class VarnoWebRequestLoad : SceneSingleton<VarnoWebRequestLoad>
{
    public enum LoadType { TABLE, ACB, L10N_TEXTURE, BASIS_L10N_TEXTURE, UNIQUE, AWB, OPERATION_TABLE }

    [Flags]
    public enum LoadingFlg { NONE = 0, SAVE_TO_LOCAL = 1, RELOAD = 2, READ_ALL_BYTE = 4, ACF = 3, TEXT_DEFAULT = 6, CAN_DO_WITHOUT = 8 }

    public const string PLAYERPREFS_WEBREQUESTLOAD_KEY = "VarnoWebRequestLoad";
    private const int loadingMax = 3;
    /// <summary>Nobody could read the bar of a file that comes sooner.</summary>
    private const float ShowBarAfter = 0.4f;

    private readonly HashSet<string> listHandlerFile = [];
    private Dictionary<string, string> dictLocalFileCrc = [];
    private int loadingNow;
    private bool _isToldOfDisk;

    public static string Platform => "Android";
    public float DownloadProgress { get; set; }

    public void Init()
    {
        string saved = Prefs.GetString(PLAYERPREFS_WEBREQUESTLOAD_KEY);
        if (saved.Length > 0 && !JsonHelper.TryDeserialize(saved, out dictLocalFileCrc!)) Log.Warn("the list of downloaded files can't be read");
        dictLocalFileCrc ??= [];
    }

    private static string NameOf(LoadType type, string fileName) => MD5Crypto.Encode(type + fileName);
    private static string PathOf(string hash) => Path.Combine(AppFiles.PersistentDir, hash);

    private static string UrlOf(LoadType type, string name)
    {
        string patch = ServerConfig.Instance.PatchUrl, audio = $"{patch}Sondri/{Platform}/Assets/StreamingAssets/{name}";
        return type switch
        {
            LoadType.TABLE => $"{patch}Designs/{name}.bin",
            LoadType.ACB => audio + ".acb",
            LoadType.AWB => audio,
            LoadType.L10N_TEXTURE => patch + name + ".png",
            LoadType.BASIS_L10N_TEXTURE => patch + name + ".basis",
            _ => name,
        };
    }

    /// <summary>Calls back with the bytes, when they were asked for, and the path of the copy; with neither when there is no such file.</summary>
    public void Load(LoadType loadType, string fileName, LoadingFlg flags, Action<byte[]?, string?>? callback, string serverCrc = "")
    {
        DownloadProgress = 0;
        if (!ServeCopy(loadType, fileName, flags, callback, serverCrc)) StartRoutine(Download(loadType, fileName, flags, callback, serverCrc));
    }

    private bool ServeCopy(LoadType type, string fileName, LoadingFlg flags, Action<byte[]?, string?>? callback, string serverCrc)
    {
        string name = NameOf(type, fileName), path = PathOf(name);
        if (!flags.HasFlag(LoadingFlg.SAVE_TO_LOCAL) || flags.HasFlag(LoadingFlg.RELOAD)) return false;
        if (serverCrc.Length > 0 && dictLocalFileCrc.GetValueOrDefault(name) != serverCrc || listHandlerFile.Contains(path) || Read(path, serverCrc) is not { Length: > 0 } bytes) return false;
        callback.CheckTargetToInvoke(flags.HasFlag(LoadingFlg.READ_ALL_BYTE) ? bytes : [], path);
        return true;
    }

    /// <summary>A kept file; null when it is missing or isn't what the list speaks of.</summary>
    internal static byte[]? Read(string path, string crc = "")
    {
        if (!File.Exists(path)) return null;
        try
        {
            byte[] bytes = File.ReadAllBytes(path);
            return crc.Length == 0 || VarnoCrcInfo.CrcOf(bytes) == crc ? bytes : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return null; }
    }

    /// <summary>Goes with a transfer to its end, and shows a bar if that takes long.</summary>
    private IEnumerator<Wait?> Follow(WebRequest www, LoadType type)
    {
        CommonResLoadingBar? bar = null;
        for (float waited = 0; !www.IsDone; waited += GameTime.RealDelta)
        {
            DownloadProgress = www.Progress;
            if (bar is null && waited > ShowBarAfter)
            {
                bar = UI.OpenNow(CommonResLoadingBar.Id, opened => opened.Setup(type is LoadType.ACB or LoadType.AWB));
            }
            bar?.UpdateFill(www.Progress);
            yield return null;
        }
        DownloadProgress = 1;
        bar?.OnClickCloseBtn();
    }

    private IEnumerator<Wait?> Download(LoadType type, string fileName, LoadingFlg flags, Action<byte[]?, string?>? callback, string serverCrc)
    {
        yield return Wait.Until(() => loadingNow < loadingMax);
        loadingNow++;
        string name = NameOf(type, fileName), path = PathOf(name), url = UrlOf(type, fileName);
        bool keeps = flags.HasFlag(LoadingFlg.SAVE_TO_LOCAL), needed = type is LoadType.TABLE or LoadType.UNIQUE && !flags.HasFlag(LoadingFlg.CAN_DO_WITHOUT);
        try
        {
            yield return Wait.Until(() => !listHandlerFile.Contains(path));
            // Somebody else may have fetched it meanwhile.
            if (serverCrc.Length > 0 && ServeCopy(type, fileName, flags, callback, serverCrc)) yield break;
            if (keeps)
            {
                listHandlerFile.Add(path);
                // From here on the old copy may be gone: if the game ends before the new one is noted, neither counts.
                if (dictLocalFileCrc.Remove(name)) SaveCrcs();
            }
            while (true)
            {
                using WebRequest www = Web.Get(url, 0, keeps ? path : null);
                yield return Wait.For(Follow(www, type));
                byte[]? bytes = www.Outcome != WebOutcome.Ok ? null : keeps ? Read(path, serverCrc) : www.Body;
                if (bytes is not null)
                {
                    listHandlerFile.Remove(path);
                    if (keeps && serverCrc.Length > 0) dictLocalFileCrc[name] = serverCrc;
                    callback.CheckTargetToInvoke(keeps && !flags.HasFlag(LoadingFlg.READ_ALL_BYTE) ? null : bytes, path);
                    yield break;
                }
                // A full disk fails every file; one word of it is enough.
                if (www.Outcome != WebOutcome.NotKept || !_isToldOfDisk) Tell(type, $"url:{url} {www.Error ?? (www.Outcome == WebOutcome.Ok ? "is damaged" : www.Status.ToString(CultureInfo.InvariantCulture))}", www.Status);
                // A table that isn't there belongs to a version that is gone: the start-up asks for the new one.
                _isToldOfDisk |= www.Outcome == WebOutcome.NotKept;
                if (!needed || www.Outcome == WebOutcome.NotKept || type == LoadType.TABLE && www.Status == 404 && VarnoGameManager.IsStartingUp)
                {
                    listHandlerFile.Remove(path);
                    callback.CheckTargetToInvoke(null, null);
                    yield break;
                }
                if (!VarnoGameManager.IsStartingUp)
                {
                    VarnoGameManager.Instance.ShowErrorMsg((int)Code.SYSTEM_INVALID_VERSION, true);
                    yield break;
                }
                // There is no title to go back to yet.
                yield return Wait.For(VarnoGameManager.Instance.AskToRetry());
            }
        }
        finally
        {
            listHandlerFile.Remove(path);
            if (--loadingNow == 0) SaveCrcs();
        }
    }

    private static void Tell(LoadType type, string why, int status)
    {
        Net.LoggingIn = false;
        if (type is LoadType.L10N_TEXTURE or LoadType.BASIS_L10N_TEXTURE || status == 404 && type != LoadType.TABLE && type != LoadType.UNIQUE) Log.Warn(why);
        else Log.Error(why);
    }

    private void SaveCrcs()
    {
        Prefs.Set(PLAYERPREFS_WEBREQUESTLOAD_KEY, JsonHelper.Serialize(dictLocalFileCrc));
        Prefs.Flush();
    }

    public bool IsFileNeedToDownload(LoadType loadType, string fileName, string serverCrc) =>
        !dictLocalFileCrc.TryGetValue(NameOf(loadType, fileName), out string? kept) || serverCrc.Length > 0 && kept != serverCrc;

    public void DeletePersistentData(LoadType loadType, string fileName) => DeletePersistentData(NameOf(loadType, fileName));

    public void DeletePersistentData(string hashName)
    {
        if (Path.GetFileName(hashName) == hashName && hashName.Length > 0) AppFiles.Delete(PathOf(hashName));
    }

    /// <summary>Wipes every download.</summary>
    public void DeletePersistentDataAll()
    {
        Prefs.Delete(AssetsBundleManager.PLAYERPREFS_AB_KEY);
        Prefs.Delete(PLAYERPREFS_WEBREQUESTLOAD_KEY);
        dictLocalFileCrc.Clear();
        try
        {
            foreach (string folder in Directory.GetDirectories(AppFiles.PersistentDir)) Directory.Delete(folder, recursive: true);
            foreach (string file in Directory.GetFiles(AppFiles.PersistentDir)) File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warn("the downloads can't all be removed: " + e.Message); }
    }
}
