using System.Globalization;

namespace Varno.Battle;

/// <summary>
/// For those who work on a stage, while they play it: frames a second, the sounds that have just begun, and how much the camera sees.
/// Tours open it with "open UI_BattleDebug".
/// </summary>
public sealed class BattleDebug : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_BattleDebug");

    private const float Widest = 56, Interval = 0.2f, LineTime = 2;
    private const int MostLines = 5;

    /// <summary>The families of cues by how their names begin. All others are green.</summary>
    private static readonly (string Start, string Colour)[] Families = [("ht", "ff7b6e"), ("sys", "eeee00"), ("wep", "5cacee"), ("em", "f4a460"), ("bgm", "a500cc"), ("", "00ff00")];

    [Bound] private readonly Slider fovScrollbar = null!;
    [Bound] private readonly Text textFov = null!, textFps = null!, textPlaying = null!;

    /// <summary>Only sounds whose names begin with one of these words are listed; without any word all are.</summary>
    [Bound] private readonly InputField only = null!;

    private readonly List<string> _playing = [];
    private int _frames;
    private double _since = GameTime.RealNow;

    public override void Setup()
    {
        fovScrollbar.Value = (CameraControl.Main?.WantedFov ?? 0) / Widest;
        ShowFov();
        fovScrollbar.Changed.Add(_ => UpdateFOV());
        Sounds.Began = PushPlayingSE;
        CallLater(nameof(ForgetOldest), LineTime, LineTime);
    }

    private void UpdateFOV()
    {
        CameraControl.Main?.UpdateCameraFov(Math.Clamp(fovScrollbar.Value * Widest, 1, Widest));
        ShowFov();
    }

    private void ShowFov() => textFov.Value = (CameraControl.Main?.WantedFov ?? 0).ToString("0.#", CultureInfo.InvariantCulture);

    /// <summary>The newest stands on top.</summary>
    private void PushPlayingSE(CueData cue, float volume)
    {
        string[] wanted = only.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (wanted.Length > 0 && !Array.Exists(wanted, start => cue.Name.StartsWith(start, StringComparison.OrdinalIgnoreCase))) return;
        string colour = Array.Find(Families, f => cue.Name.StartsWith(f.Start, StringComparison.Ordinal)).Colour;
        _playing.Insert(0, string.Create(CultureInfo.InvariantCulture, $"<color=#{colour}>{cue.Name}</color><color=#00ff00>:v:{volume:0.00}</color>"));
        if (_playing.Count > MostLines) _playing.RemoveAt(MostLines);
        ShowPlaying();
    }

    private void ForgetOldest()
    {
        if (_playing.Count == 0) return;
        _playing.RemoveAt(_playing.Count - 1);
        ShowPlaying();
    }

    private void ShowPlaying() => textPlaying.Value = string.Join('\n', _playing);

    protected override void OnFrame()
    {
        _frames++;
        double passed = GameTime.RealNow - _since;
        if (passed < Interval) return;
        textFps.Value = $"FPS:{(int)(_frames / passed)}";
        (_frames, _since) = (0, GameTime.RealNow);
    }

    protected override void OnRemoved()
    {
        Sounds.Began = null;
        base.OnRemoved();
    }
}
