using System.Text;

namespace Varno.Game;

/// <summary>Fetches, keeps, loads and gives up the bundles in which everything lies that doesn't come with the program.</summary>
public sealed partial class AssetsBundleManager : SceneSingleton<AssetsBundleManager>
{
    public enum AssetKeepMode { KEEP_IN_SCENE, KEEP_ALWAYS, KEEP_NO }
    public enum FileInfo { NOT_EXIST, LOAD_OVERRIDE, LOAD_FROM_DISK, LOAD_FROM_SERVER }

    private sealed record AssetbundleInfo(AssetBundle Bundle, AssetKeepMode KeepMode);

    public const string PLAYERPREFS_AB_KEY = "VarnoAssetBundle", MANIFEST_NAME = "AssetBundleManifest";
    private const string PlatformName = "Android";
    private const int DOWNLOAD_LIMIT_MAX = 24, SavedEvery = 200;
    /// <summary>A break in the line fails all that load side by side: of each round only so many count.</summary>
    private const int CountedTogether = 5;
    private const long TRIGGER_CACHE_HIGH_USAGE = 1 << 20, HundredthOfMegabyte = (1 << 20) / 100;

    private readonly Dictionary<string, AssetbundleInfo> dictBundleInfo = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, AssetbundleId> dictBundleID = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<string> DownloadingList = [];
    private Dictionary<string, uint> dictLocalBundleCrc = [];
    private BundleManifest manifest = new("");
    private int retryCount;
    /// <summary>When the next tries begin, and how many have failed since the last ones did.</summary>
    private (double Ends, int Failed) _round;
    private bool _asksToRetry;
    /// <summary>Something has come that couldn't be kept.</summary>
    private bool _lacksRoom;
    /// <summary>What is kept has changed since it was last noted.</summary>
    private bool keptChanged;

    /// <summary>The list and the manifest are there; nothing loads before.</summary>
    public bool IsLoadManifest { get; private set; }
    public string Path { get; private set; } = "";
    public float DownloadProgress { get; private set; }

    protected override void OnEnabled() => this.Hear(EventManager.ID.PATCH_CHANGE, Init);

    public void Init()
    {
        IsLoadManifest = false;
        Path = ServerConfig.Instance.PatchUrl + AssetBundleScriptableObject.Instance.m_bundlePath;
        StartRoutine(LoadList());
    }

    private IEnumerator<Wait?> LoadList()
    {
        using WebRequest list = Web.Get(VarnoGameUtility.UrlAntiCache(Path + AssetBundleScriptableObject.CONFIG_NAME), HttpSetting.Timeout),
            packed = Web.Get(VarnoGameUtility.UrlAntiCache(Path + PlatformName), HttpSetting.Timeout);
        yield return Wait.Until(() => list.IsDone && packed.IsDone);
        if (list.Outcome != WebOutcome.Ok || packed.Outcome != WebOutcome.Ok || !Read(list.Body!, packed.Body!))
        {
            Log.Error($"the list of bundles can't be had: {Path} {list.Error ?? packed.Error}");
            // A change of the scene may throw the question away; nothing would load any more.
            VarnoGameManager.Instance.ShowRetryMsg(() => StartRoutine(LoadList()), VarnoGameManager.Quit).backToHometopCB = () => StartRoutine(LoadList());
        }
    }

    /// <summary>Bundles lie apart from other downloads, so that old ones can be told.</summary>
    private static string KeptFolder => System.IO.Path.Combine(AppFiles.PersistentDir, "bundles");

    /// <summary>Every version of a bundle is a file of its own; those that the list no longer names are only a burden.</summary>
    private void ForgetOldFiles()
    {
        if (!Directory.Exists(KeptFolder)) return;
        HashSet<string> current = [.. dictBundleID.Values.Select(id => id.hash)];
        foreach (string file in Directory.GetFiles(KeptFolder))
            if (!current.Contains(System.IO.Path.GetFileName(file))) AppFiles.Delete(file);
    }

    private bool Read(byte[] list, byte[] packed)
    {
        if (!JsonHelper.TryDeserialize(AesCrypto.Decode(Encoding.UTF8.GetString(list)), out AssetbundleConfig? config)) return false;
        dictBundleID.Clear();
        foreach (AssetbundleId id in config.ListAssetbundleId)
        {
            // A hash becomes a file's name: nothing else than a plain one may pass.
            if (id.hash.Length == 0 || System.IO.Path.GetFileName(id.hash) != id.hash || id.hash is "." or "..") continue;
            id.SetKeys();
            dictBundleID[id.name] = id;
        }
        ForgetOldFiles();
        // Nothing is noted after a wipe, whatever was there before.
        dictLocalBundleCrc = [];
        string saved = Prefs.GetString(PLAYERPREFS_AB_KEY);
        if (saved.Length > 0 && !JsonHelper.TryDeserialize(saved, out dictLocalBundleCrc!)) Log.Warn("the list of downloaded bundles can't be read");
        dictLocalBundleCrc ??= [];
        try
        {
            // Without it nobody would know what else a bundle needs.
            if (AssetBundles.Load(packed).Load<TextAsset>(MANIFEST_NAME.ToLowerInvariant()) is not { } needs) return false;
            manifest = new(needs.Text);
        }
        catch (InvalidDataException) { return false; }
        return IsLoadManifest = true;
    }

    /// <summary>Loads several bundles, and says beforehand how much there is to fetch if asked to.</summary>
    public void LoadAssets(string[] names, Callback? callback, AssetKeepMode keepMode = AssetKeepMode.KEEP_IN_SCENE, bool checkSize = false)
    {
        for (int i = 0; i < names.Length; i++) names[i] = names[i].ToLowerInvariant();
        UIManager.Instance.UpdateLoadingBlock(true);
        StartRoutine(LoadAll(names, callback, keepMode, checkSize));
    }

    private IEnumerator<Wait?> LoadAll(string[] names, Callback? callback, AssetKeepMode keepMode, bool checkSize)
    {
        yield return Wait.Until(() => IsLoadManifest);
        long missing = checkSize && !ServerConfig.IsContentHere ? names.Where(n => !dictLocalBundleCrc.ContainsKey(n)).Sum(GetBundleSize) : 0;
        if (missing > 0)
        {
            bool agreed = false;
            UIManager.Instance.UpdateLoadingBlock(false);
            LocalizationManager texts = LocalizationManager.Instance;
            UI.Open(CommonUI.Urgent, box =>
                box.SetupConfirm(texts.GetStr("NETWORK_DOWNLOAD_TITLE"), SizeText(missing), texts.GetStr("COMMON_OK"), () => agreed = true));
            yield return Wait.Until(() => agreed);
            UIManager.Instance.UpdateLoadingBlock(true);
        }
        for (int i = 0; i < names.Length; i++)
        {
            if (i % SavedEvery == 0) SavePlayerPrefsCRC();
            while (DownloadingList.Count > DOWNLOAD_LIMIT_MAX) yield return null;
            StartRoutine(LoadBundle(names[i], keepMode));
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_LOADING_PROGRESS, i / (float)names.Length);
        }
        while (DownloadingList.Count > 0) yield return null;
        try { callback.CheckTargetToInvoke(); }
        finally
        {
            UIManager.Instance.UpdateLoadingBlock(false);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_DOWNLOAD_BAR, false);
        }
    }

    /// <summary>What a download costs, as the dialogs say it.</summary>
    internal static string SizeText(long bytes, string belowOne = "F4")
    {
        const float Megabyte = 1 << 20, MuchToFetch = 50;
        float megabytes = bytes / Megabyte;
        LocalizationManager texts = LocalizationManager.Instance;
        string size = megabytes.ToString(megabytes > 1 ? "F2" : belowOne, System.Globalization.CultureInfo.CurrentCulture);
        return texts.GetStr("NETWORK_DOWNLOAD_DESC_1", size) + (megabytes > MuchToFetch ? "\n" + texts.GetStr("NETWORK_DOWNLOAD_DESC_2") : "");
    }

    /// <summary>One asset: at once from a loaded bundle, later from a listed one, and nothing when nobody has it.</summary>
    public void GetAssetAndAsyncLoad<T>(string bundleName, string assetName, Action<T?>? callback, AssetKeepMode keepMode = AssetKeepMode.KEEP_IN_SCENE) where T : class
    {
        if (IsAtHand(bundleName))
        {
            callback.CheckTargetToInvoke(GetAssetSync<T>(bundleName, assetName));
            return;
        }
        UIManager.Instance.UpdateLoadingBlock(true);
        StartRoutine(Load());

        IEnumerator<Wait?> Load()
        {
            yield return Wait.For(LoadBundle(bundleName.ToLowerInvariant(), keepMode));
            while (!FrameShare.HasRoom()) yield return null;
            try
            {
                // Making something of it takes as long as reading it, and has a turn of its own.
                T? asset = GetAssetSync<T>(bundleName, assetName);
                while (!FrameShare.HasRoom()) yield return null;
                callback.CheckTargetToInvoke(asset);
            }
            finally
            {
                // A fault in what was waiting must not leave the player locked out.
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_DOWNLOAD_BAR, false);
                UIManager.Instance.UpdateLoadingBlock(false);
            }
        }
    }

    /// <summary>Whether there is nothing to wait for: the bundle has been loaded, or there is none.</summary>
    public bool IsAtHand(string bundleName) => dictBundleInfo.ContainsKey(bundleName) || !dictBundleID.ContainsKey(bundleName);

    public T? GetAssetSync<T>(string bundleName, string assetName) where T : class =>
        dictBundleInfo.GetValueOrDefault(bundleName)?.Bundle.Load<T>(assetName) ?? BuiltInAssets.Find<T>(bundleName, assetName);

    /// <summary>Plays with bundles that are at hand: no list is fetched, and nothing else is there.</summary>
    public void UseOnly(IEnumerable<(string Name, byte[] Bytes)> bundles)
    {
        foreach ((string name, byte[] bytes) in bundles) dictBundleInfo[name] = new(AssetBundles.Load(bytes), AssetKeepMode.KEEP_ALWAYS);
        IsLoadManifest = true;
    }

    public bool IsDownloading() => DownloadingList.Count > 0;
    /// <summary>Files come from another machine, and have this one to themselves. From its own disk pictures come all the time, and nobody notices.</summary>
    public bool IsDownloadingFromAfar => IsDownloading() && !ServerConfig.IsContentHere;
    public bool IsBundleExistInList(string name) => dictBundleID.ContainsKey(name);
    public uint GetCrcByBundleName(string name) => dictBundleID.GetValueOrDefault(name)?.crc ?? 0;
    public long GetBundleSize(string name) => dictBundleID.GetValueOrDefault(name)?.size ?? 0;

    public FileInfo GetFileInfo(string name, out AssetbundleId? id)
    {
        if (!dictBundleID.TryGetValue(name, out id)) return FileInfo.NOT_EXIST;
        return !dictLocalBundleCrc.TryGetValue(name, out uint kept) ? FileInfo.LOAD_FROM_SERVER : kept == id.crc ? FileInfo.LOAD_FROM_DISK : FileInfo.LOAD_OVERRIDE;
    }

    private bool IsMissing(string name) => GetFileInfo(name, out _) is FileInfo.LOAD_OVERRIDE or FileInfo.LOAD_FROM_SERVER;

    /// <summary>What a download of everything fetches; some the tables leave out of it, for the moment that needs them.</summary>
    public List<string> GetListNotyetDownload() =>
        [.. dictBundleID.Keys.Where(name => !dictBundleInfo.ContainsKey(name) && !Tables.ABIgnoreFromTable(name) && IsMissing(name))];

    /// <summary>How much of that comes from afar.</summary>
    public long GetSizeNotyetDownload() => ServerConfig.IsContentHere ? 0 : GetListNotyetDownload().Sum(GetBundleSize);

    private void SavePlayerPrefsCRC()
    {
        if (!keptChanged) return;
        keptChanged = false;
        Prefs.Set(PLAYERPREFS_AB_KEY, JsonHelper.Serialize(dictLocalBundleCrc));
    }
}
