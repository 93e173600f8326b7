using System.Text;
using Varno.Game.Account;

namespace Varno.Game;

/// <summary>The kinds of sound, each with a volume of its own.</summary>
public enum AudioChannelType { BGM = 1, Sound = 2, Voice = 3 }

/// <summary>The one way to play sound: fetches cue sheets when they are first wanted, and gives each one player.</summary>
public sealed partial class AudioManager : SceneSingleton<AudioManager>
{
    public const string AUDIO_FILE_INFO = "audiofileinfo", SYSTEM_SE = "SystemSE", BATTLE_SE = "BattleSE", BGM01 = "BGM01", NAVI_TEXT = "NAVI_TEXT", NAVI_MENU = "NAVI_MENU", STORY_TIRI = "STORY_TIRI";
    private const string SettingsFile = "VARNO_SOUND.acf";

    private static readonly string[] m_preLoadAcb =
    [
        "BGM00", BGM01, "SystemSE02", BATTLE_SE, "BattleSE02", "WeaponSE", "WeaponSE02", "HitSE", "BossSE", "BossSE02", "EnemySE", "EnemySE02",
        NAVI_TEXT, NAVI_MENU, STORY_TIRI, "BossSE03", "WeaponSE03", "EnemySE03", "BossSE04", "BossSE05", "BossSE06",
    ];

    private readonly Dictionary<string, VarnoCrcInfo> CrcDict = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, CuePlayer> varnoPool = new(StringComparer.OrdinalIgnoreCase);

    private string acfPath = "";

    /// <summary>Whether the sounds of the interface are there.</summary>
    public bool IsInitSystemSE { get; private set; }
    /// <summary>Whether everything that the start asks for is there.</summary>
    public bool IsInitAll { get; private set; }
    /// <summary>A boss is near: sounds carry further.</summary>
    public bool IsBossAppear { get; set; }

    internal static string ServerFolder => $"{ServerConfig.Instance.PatchUrl}Sondri/{VarnoWebRequestLoad.Platform}/Assets/StreamingAssets/";

    protected override void OnEnabled()
    {
        if (IsInitAll) ResumeAll();
        this.Hear(EventManager.ID.PATCH_CHANGE, OnPatchChange);
        this.Hear<int, string, string>(EventManager.ID.STAGE_PLAYBGM, NotifyPlayBGM);
        this.Hear(EventManager.ID.SD_HOME_BGM, PlayHomeBgm);
    }

    protected override void OnDisabled()
    {
        if (IsInitAll) PauseAll();
    }

    protected override void OnRemoved()
    {
        foreach (CuePlayer player in varnoPool.Values.Concat(extSEDic.Values)) player.Dispose();
        _music?.Dispose();
        foreach (SoundPoint point in VCPList) point.Dispose();
        base.OnRemoved();
    }

    protected override void OnAppPaused(bool paused)
    {
        if (!IsInitAll) return;
        if (paused) PauseAll();
        else ResumeAll();
    }

    /// <summary>Fetches the list of sheets and the sounds of the interface.</summary>
    public void Init(Callback? callback = null) => LoadConfig(() => LoadAcf(() => PreloadAtomSource([SYSTEM_SE, BATTLE_SE], () =>
    {
        IsInitSystemSE = true;
        callback.CheckTargetToInvoke();
    })));

    private void OnPatchChange() => LoadConfig(() => LoadAcf(null));

    private void LoadConfig(Callback? callback) => VarnoWebRequestLoad.Instance.Load(VarnoWebRequestLoad.LoadType.UNIQUE, ServerFolder + AUDIO_FILE_INFO, VarnoWebRequestLoad.LoadingFlg.TEXT_DEFAULT, (bytes, _) =>
    {
        CrcDict.Clear();
        if (JsonHelper.TryDeserialize(AesCrypto.Decode(Encoding.UTF8.GetString(bytes ?? [])), out List<VarnoCrcInfo>? list))
            foreach (VarnoCrcInfo file in list) CrcDict[file.Name] = file;
        callback.CheckTargetToInvoke();
    });

    private void LoadAcf(Callback? callback) => VarnoWebRequestLoad.Instance.Load(VarnoWebRequestLoad.LoadType.UNIQUE, ServerFolder + SettingsFile, VarnoWebRequestLoad.LoadingFlg.ACF, (_, path) =>
    {
        acfPath = path ?? acfPath;
        RegisterAcf();
        callback.CheckTargetToInvoke();
    });

    /// <summary>Applies the settings of the mix once they are there.</summary>
    public void RegisterAcf()
    {
        if (File.Exists(acfPath)) Sounds.UseSettings(acfPath);
    }

    public void PreloadInitAudio() => PreloadAtomSource(m_preLoadAcb, () =>
    {
        IsInitAll = true;
        ResetAllVolume();
    }, checkSize: !LoginManager.Instance.IsNofeelLogin, updateProgress: true);

    public bool IsAtomSourceExist(string sheet) => varnoPool.ContainsKey(sheet);

    public long GetFileSize(string sheet, bool checkIsLoaded) =>
        ServerConfig.IsContentHere || !CrcDict.TryGetValue(sheet, out VarnoCrcInfo? file) || checkIsLoaded && !VarnoWebRequestLoad.Instance.IsFileNeedToDownload(VarnoWebRequestLoad.LoadType.ACB, sheet, file.Crc) ? 0 : file.Size;

    /// <summary>Makes a sheet ready; one that nobody has calls back all the same.</summary>
    public void PreloadAtomSource(string sheet, Callback? callback)
    {
        if (sheet.Length == 0 || varnoPool.ContainsKey(sheet) || !CrcDict.TryGetValue(sheet, out VarnoCrcInfo? file))
        {
            callback.CheckTargetToInvoke();
            return;
        }
        // Large ones have a second file.
        if (CrcDict.TryGetValue(sheet + ".awb", out VarnoCrcInfo? more)) Fetch(VarnoWebRequestLoad.LoadType.AWB, more, Load);
        else Load(null);

        void Load(string? stream) => Fetch(VarnoWebRequestLoad.LoadType.ACB, file, path =>
        {
            if (path is not null && !varnoPool.ContainsKey(sheet) && Sounds.AddSheet(sheet, path, stream) is not null) varnoPool[sheet] = new() { Volume = GetVol(GetChannel(sheet)) };
            callback.CheckTargetToInvoke();
        });

        static void Fetch(VarnoWebRequestLoad.LoadType type, VarnoCrcInfo file, Action<string?> done) =>
            VarnoWebRequestLoad.Instance.Load(type, file.Name, VarnoWebRequestLoad.LoadingFlg.SAVE_TO_LOCAL, (_, path) => done(path), file.Crc);
    }

    /// <summary>Makes several ready; asks first, if wanted, whether the size is all right.</summary>
    public void PreloadAtomSource(string[] sheets, Callback? callback, bool checkSize = false, bool updateProgress = false)
    {
        long missing = checkSize ? sheets.Sum(s => GetFileSize(s, true)) : 0;
        if (missing == 0)
        {
            Load(callback);
            return;
        }
        UI.Open(CommonUI.Urgent, box =>
        {
            box.MuteSE = true;
            box.SetupConfirm(Texts.GetStr("NETWORK_DOWNLOAD_TITLE"), AssetsBundleManager.SizeText(missing), Texts.GetStr("COMMON_OK"), Agreed);
        });

        void Agreed()
        {
            PlaySystemSE(SystemSE.OK);
            UIManager ui = UIManager.Instance;
            if (ui.IsLoading) Load(callback);
            else ui.OpenLoadingUI(() => Load(() => ui.CloseLoadingUI(callback)), VarnoSceneManager.LoadingType.FULL);
        }

        void Load(Callback? ready)
        {
            int done = 0;
            if (sheets.Length == 0) ready.CheckTargetToInvoke();
            foreach (string sheet in sheets)
                PreloadAtomSource(sheet, () =>
                {
                    done++;
                    if (updateProgress) GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_LOADING_PROGRESS, done / (float)sheets.Length);
                    if (done == sheets.Length) ready.CheckTargetToInvoke();
                });
        }
    }
}
