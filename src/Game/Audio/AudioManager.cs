namespace Varno.Game;

/// <summary>Plays music, sounds and voices from their cue sheets, each on its own channel with the player's volume.</summary>
public sealed class AudioManager : SceneSingleton<AudioManager>
{
    private const string SystemSheet = "SystemSE";

    private readonly CuePlayer _music = new(), _sounds = new(), _voices = new();
    private string _playing = "";

    protected override void OnEnabled() => GenericEventManager.Instance.AttachEvent(EventManager.ID.SD_HOME_BGM, PlayHomeBgm);
    protected override void OnDisabled() => GenericEventManager.Instance.DetachEvent(EventManager.ID.SD_HOME_BGM, PlayHomeBgm);

    /// <summary>Whether the sounds of the interface are there.</summary>
    public bool IsInitSystemSE { get; private set; }
    public bool IsInitAll { get; private set; }

    protected override void OnRemoved()
    {
        _music.Dispose();
        _sounds.Dispose();
        _voices.Dispose();
        base.OnRemoved();
    }

    /// <summary>Readies the sheets that come with the program.</summary>
    public void Init()
    {
        string folder = Path.Combine(AppFiles.StreamingDir, "sounds");
        if (Directory.Exists(folder))
            foreach (string file in Directory.EnumerateFiles(folder, "*.acb").Order(StringComparer.Ordinal)) Sounds.AddSheet(Path.GetFileNameWithoutExtension(file), file);
        IsInitSystemSE = Sounds.FindSheet(SystemSheet) is not null;
        IsInitAll = true;
        ApplyVolumes();
    }

    public void ApplyVolumes()
    {
        Setting s = VarnoPlayerLocalData.Instance.SaveData.Setting;
        (_music.Volume, _sounds.Volume, _voices.Volume) = (s.BgmVol, s.SoundVol, s.VseVol);
    }

    public void PlaySystemSE(SystemSE cue)
    {
        if (cue > 0 && Sounds.FindSheet(SystemSheet) is { } sheet && sheet.TryGetCue((int)cue, out _)) Start(_sounds, sheet, (int)cue);
    }

    public void Play(string sheetName, string cue)
    {
        if (Sounds.FindSheet(sheetName) is not { } sheet) return;
        _sounds.SetCue(sheet, cue);
        _sounds.Start();
    }

    /// <summary>Music goes on when it is asked for again.</summary>
    public void PlayBGM(string sheetName, int cue)
    {
        string wanted = $"{sheetName}:{cue}";
        if (_playing == wanted || Sounds.FindSheet(sheetName) is not { } sheet) return;
        _music.Stop();
        _playing = wanted;
        Start(_music, sheet, cue);
    }

    /// <summary>The home screen's music, or that of a festival.</summary>
    public void PlayHomeBgm()
    {
        VarnoTableHelper tables = VarnoTableHelper.Instance;
        foreach (EVENT_TABLE e in VarnoDataManager.Instance.EVENT_TABLE_DICT.Values)
            if (e.n_TYPE == (int)EventType.EVENT_HOMETOP && !e.s_IMG2.IsNullString() && tables.IsOpeningDate(e.s_BEGIN_TIME, e.s_END_TIME, VarnoGameManager.Instance.ServerUnixTimeNowUTC) &&
                e.s_IMG2.Split(',') is [var sheet, var cue, ..] && Sounds.FindSheet(sheet) is { } music && music.TryGetCue(cue, out CueData found))
            {
                PlayBGM(sheet, found.Id);
                return;
            }
        PlayBGM("BGM01", 4);
    }

    private static void Start(CuePlayer player, CueSheet sheet, int cue)
    {
        player.SetCue(sheet, cue);
        player.Start();
    }

    public void StopBGM()
    {
        _playing = "";
        _music.Stop();
    }

    public void StopSE() => _sounds.Stop();
}
