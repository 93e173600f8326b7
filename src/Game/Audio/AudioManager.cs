namespace Varno.Game;

/// <summary>Plays music, sounds and voices from their cue sheets, each on its own channel with the player's volume.</summary>
public sealed class AudioManager : SceneSingleton<AudioManager>
{
    private const string SystemSheet = "SystemSE";

    private readonly CuePlayer _music = new(), _sounds = new(), _voices = new();
    private string _playing = "";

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

    /// <summary>Somebody says a line. One who has no voice yet keeps quiet.</summary>
    public void PlayVoice(string sheetName, int cue)
    {
        if (Sounds.FindSheet(sheetName) is { } sheet && sheet.TryGetCue(cue, out _)) Start(_voices, sheet, cue);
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
