namespace Varno.Game;

/// <summary>What an emitter plays. Sheets that aren't loaded and unknown cues are silent, never an error.</summary>
public sealed partial class SoundEmitter
{
    private readonly List<CueInfo> seDic = [];
    private readonly Dictionary<(string Sheet, string Cue), SoundPoint> loopSEs = [];

    public Playback PlaySE(string s_acb, string cuename, float delay = 0)
    {
        if (delay <= 0) return CheckAndPlay(s_acb, cuename, false);
        StartRoutine(DelayPlay(s_acb, cuename, delay, false));
        return default;
    }

    public Playback PlaySE(string s_acb, int cueid, float delay = 0) => PlaySE(s_acb, AudioManager.Instance.NameOf(s_acb, cueid), delay);

    /// <summary>At full volume, however far away.</summary>
    public Playback ForcePlaySE(string s_acb, string cuename, float delay = 0)
    {
        if (delay > 0)
        {
            StartRoutine(DelayPlay(s_acb, cuename, delay, true));
            return default;
        }
        (IsSounding, currentDis, f_vol) = (true, 0, 1);
        return CheckAndPlay(s_acb, cuename, true);
    }

    /// <summary>A loop that comes out of silence as its emitter comes nearer.</summary>
    public void ActivePlaySE(string s_acb, string cuename)
    {
        if (CueInfo.GetCueType(cuename) == CueType.CT_LOOP && AudioManager.Instance.GetAcb(s_acb, cuename) is not null) StartLoop(new(s_acb, cuename), fromSilence: true);
    }

    /// <summary>Plays a cue every so many seconds, until it is told to stop.</summary>
    public void AddLoopSE(string s_acb, string cuename, float looptime, float delay = 0)
    {
        AudioManager audio = AudioManager.Instance;
        if (loopSEs.ContainsKey((s_acb, cuename)) || audio.GetAcb(s_acb, cuename) is null || audio.GetAPoint() is not { } point) return;
        loopSEs[(s_acb, cuename)] = point;
        point.Repeat(this, new(s_acb, cuename), looptime, delay);
    }

    /// <summary>Ends everything that would go on by itself.</summary>
    public void StopAll()
    {
        foreach (CueInfo loop in seDic) AudioManager.Instance.UnRegLoop(this, loop);
        seDic.Clear();
        foreach (SoundPoint point in loopSEs.Values) point.Reset();
        loopSEs.Clear();
    }

    /// <summary>Pauses its loops, or lets them go on.</summary>
    public void Pause(bool pause)
    {
        if (!IsSounding) return;
        foreach (CueInfo loop in seDic) AudioManager.Instance.PauseLoop(loop, pause);
    }

    private IEnumerator<Wait?> DelayPlay(string sheet, string cue, float delay, bool forced)
    {
        yield return Wait.Seconds(delay);
        CheckAndPlay(sheet, cue, forced);
    }

    private Playback CheckAndPlay(string sheet, string cue, bool forced)
    {
        if (AudioManager.Instance.GetAcb(sheet, cue) is null) return default;
        return CueInfo.GetCueType(cue) switch
        {
            CueType.CT_LOOP => StartLoop(new(sheet, cue)),
            CueType.CT_STOP => EndLoop(new(sheet, cue)),
            _ => f_vol > 0 || forced ? PlayOnce(sheet, cue) : default,
        };
    }

    private Playback StartLoop(CueInfo cue, bool fromSilence = false)
    {
        if (seDic.Exists(running => running.sFullKey == cue.sFullKey)) return default;
        seDic.Add(cue);
        if (AudioManager.Instance.RegLoop(this, cue) is not { } point) return default;
        if (fromSilence) f_vol = 0;
        return point.PlayLoop(this, cue, evenInPause: fromSilence);
    }

    /// <summary>Others may still want the loop; then it goes on, and its end isn't heard.</summary>
    private Playback EndLoop(CueInfo cue)
    {
        int at = seDic.FindIndex(running => running.sHalfKey == cue.sHalfKey);
        if (at < 0) return default;
        seDic.RemoveAt(at);
        return AudioManager.Instance.UnRegLoop(this, cue) ? PlayOnce(cue.sAcb, cue.sCueName) : default;
    }

    /// <summary>What comes in a pause is silent: a point that never started would never become free. So is what a stage does before anybody sees it.</summary>
    private Playback PlayOnce(string sheet, string cue)
    {
        if (UpdateManager.Instance.Pause || UIManager.Instance.IsLoading || AudioManager.Instance.GetAPoint() is not { } point) return default;
        point.sourceObj = this;
        return point.Play(sheet, cue);
    }
}
