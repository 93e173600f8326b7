namespace Varno.Game;

/// <summary>One player of the pool that everything in a stage shares. It is free when nobody has it and its last sound has ended.</summary>
public sealed class SoundPoint : IDisposable
{
    /// <summary>Once; a loop of the sheet; a sound that is played again and again.</summary>
    public enum LOOPTYPE { NONE, SE_LOOP, PG_LOOP, REMOVED }

    private const long UsualPeriod = 500;

    private bool _waits;

    public AudioChannelType s_Channel { get; private set; } = AudioChannelType.Sound;
    public string m_acb { get; private set; } = "";
    public string m_cue { get; private set; } = "";
    public LOOPTYPE e_LoopType { get; set; }
    /// <summary>Whose distance gives the volume.</summary>
    public SoundEmitter? sourceObj { get; set; }
    public CuePlayer Player { get; } = new();
    public Playback playerpb { get; private set; }
    /// <summary>Milliseconds from one play to the next, and before the first.</summary>
    public long LoopTime { get; private set; } = UsualPeriod;
    public long DelayTime { get; private set; }
    private VarnoTimer? Timer { get; set; }
    /// <summary>The shared loop that it plays; it learns when the point is given up.</summary>
    internal AudioManager.LoopInfo? Shared { get; set; }

    public bool IsFree => sourceObj == null && playerpb.Status == PlaybackStatus.Removed;
    public float ChannelVolume => AudioManager.GetVol(s_Channel);

    public void Pause(bool pause)
    {
        if (pause) Timer?.TimerPause();
        else Timer?.TimerResume();
        Player.Pause(pause);
    }

    /// <summary>Plays a cue for its emitter.</summary>
    public Playback Play(string sheet, string cue)
    {
        Choose(sheet, cue);
        return AudioManager.Instance.GetAcb(sheet, cue) is { } cues ? Start(cues, (sourceObj?.f_vol ?? 1) * ChannelVolume) : default;
    }

    /// <summary>Begins a loop; in a pause it waits for the end of the pause.</summary>
    internal Playback PlayLoop(SoundEmitter emitter, CueInfo cue, bool evenInPause = false)
    {
        (e_LoopType, sourceObj) = (LOOPTYPE.SE_LOOP, emitter);
        _waits = !evenInPause && UpdateManager.Instance.Pause;
        if (!_waits) return Play(cue.sAcb, cue.sCueName);
        Choose(cue.sAcb, cue.sCueName);
        return default;
    }

    /// <summary>Plays a cue every so many seconds.</summary>
    internal void Repeat(SoundEmitter emitter, CueInfo cue, float period, float delay)
    {
        (e_LoopType, sourceObj) = (LOOPTYPE.PG_LOOP, emitter);
        (LoopTime, DelayTime) = ((long)(period * 1000), (long)(delay * 1000));
        Timer = VarnoTimerManager.GetTimer(TimerMode.FRAME);
        Timer.TimerStart();
        if (delay == 0) Play(cue.sAcb, cue.sCueName);
        else Choose(cue.sAcb, cue.sCueName);
    }

    private void Choose(string sheet, string cue) => (m_acb, m_cue, s_Channel) = (sheet, cue, AudioManager.GetChannel(sheet));

    private Playback Start(CueSheet cues, float volume)
    {
        Player.SetCue(cues, m_cue);
        Player.Volume = volume;
        Player.Pause(false);
        return playerpb = Player.Start();
    }

    /// <summary>Follows the emitter; without one, the given volume counts.</summary>
    public void Update(float volume)
    {
        if (e_LoopType == LOOPTYPE.NONE) return;
        // Somebody else may have come nearer.
        if (Shared?.Loudest is { } loudest) sourceObj = loudest;
        volume = (sourceObj?.f_vol ?? volume) * ChannelVolume;
        if (e_LoopType == LOOPTYPE.PG_LOOP) UpdateRepeated(volume);
        else if (_waits)
        {
            if (UpdateManager.Instance.Pause) return;
            _waits = false;
            Play(m_acb, m_cue);
        }
        else if (playerpb.Status == PlaybackStatus.Removed) Reset();
        else Player.Volume = volume;
    }

    /// <summary>Goes on without a sound when nobody can hear it, so that it is in step when somebody does.</summary>
    private void UpdateRepeated(float volume)
    {
        long elapsed = Timer!.GetMillisecond();
        Player.Volume = volume;
        if (Timer.IsPaused() || elapsed <= (DelayTime > 0 ? DelayTime : LoopTime)) return;
        DelayTime = 0;
        playerpb.Stop(release: false);
        Player.Stop();
        Timer.TimerStart();
        if (volume > 0 && AudioManager.Instance.GetAcb(m_acb, m_cue) is { } cues) Start(cues, volume);
    }

    /// <summary>Ends what it plays and gives it back to the pool.</summary>
    public void Reset()
    {
        sourceObj = null;
        if (Timer is not null) VarnoTimerManager.ReturnTimer(Timer);
        Timer = null;
        if (Shared is not null) Shared.point = null;
        Shared = null;
        _waits = false;
        (s_Channel, LoopTime, m_acb, m_cue, e_LoopType) = (AudioChannelType.Sound, UsualPeriod, "", "", LOOPTYPE.NONE);
        Player.Pause(false);
        Player.Stop();
    }

    public void Dispose() => Player.Dispose();
}
