using Varno.Game.Events;

namespace Varno.Game;

/// <summary>Playing, stopping and volumes. What can't be played is silent, never an error.</summary>
public sealed partial class AudioManager
{
    /// <summary>Counts the wishes for music: a sheet that comes late must not drown what was wanted after it.</summary>
    private int _musicWish;
    private const float FadeSeconds = 0.5f;

    private int _fade;
    /// <summary>How much of its volume the music has while it comes or goes.</summary>
    private float _part = 1;
    /// <summary>Begins the tune that waits until the last one has faded; it hears whether it has to rise.</summary>
    private Action<bool>? _next;
    private CuePlayer? _music;
    /// <summary>What <see cref="_music"/> plays, while the next tune may be wanted already.</summary>
    private string _heard = "";
    private Playback currentBGM;
    private readonly Dictionary<string, CuePlayer> extSEDic = [];
    private readonly HashSet<AudioChannelType> _paused = [];

    /// <summary>The current music; empty when there is none.</summary>
    public string bgmCue { get; private set; } = "";

    /// <summary>The last sound of the interface, and the frame in which it was asked for.</summary>
    public (SystemSE Cue, int Frame) LastSystemSE { get; private set; } = (SystemSE.NONE, -1);

    /// <summary>The channel that a sheet's name puts it on.</summary>
    public static AudioChannelType GetChannel(string sheet) =>
        sheet.Contains("BGM", StringComparison.Ordinal) ? AudioChannelType.BGM
        : sheet.Contains("VOICE", StringComparison.Ordinal) || sheet.Contains("NAVI", StringComparison.Ordinal) || sheet.Contains("STORY", StringComparison.Ordinal) ? AudioChannelType.Voice
        : AudioChannelType.Sound;

    public static float GetVol(AudioChannelType channel)
    {
        Setting s = Save.Setting;
        return channel switch { AudioChannelType.Sound => s.SoundMute ? 0 : s.SoundVol, AudioChannelType.Voice => s.VseMute ? 0 : s.VseVol, _ => s.BgmMute ? 0 : s.BgmVol };
    }

    /// <summary>The player turns a kind of sound up or down. Whoever does that wants to hear it.</summary>
    public void Turn(AudioChannelType channel, float volume)
    {
        Setting s = Save.Setting;
        if (channel == AudioChannelType.Sound) s.SoundVol = volume;
        else if (channel == AudioChannelType.Voice) s.VseVol = volume;
        else s.BgmVol = volume;
        Mute(channel, false);
    }

    /// <summary>Silences a kind of sound, or lets it be heard as loud as it was.</summary>
    public void Mute(AudioChannelType channel, bool on)
    {
        Setting s = Save.Setting;
        if (channel == AudioChannelType.Sound) s.SoundMute = on;
        else if (channel == AudioChannelType.Voice) s.VseMute = on;
        else s.BgmMute = on;
        SetVol(channel, GetVol(channel));
    }

    public static bool IsMute(AudioChannelType channel)
    {
        Setting s = Save.Setting;
        return channel switch { AudioChannelType.Sound => s.SoundMute, AudioChannelType.Voice => s.VseMute, _ => s.BgmMute };
    }

    public void SetVol(AudioChannelType channel, float volume)
    {
        foreach ((string sheet, CuePlayer player) in varnoPool)
            if (GetChannel(sheet) == channel) player.Volume = volume;
        if (channel == AudioChannelType.BGM && _music is not null) _music.Volume = volume;
    }

    public void ResetAllVolume()
    {
        foreach (AudioChannelType channel in Enum.GetValues<AudioChannelType>()) SetVol(channel, GetVol(channel));
    }

    /// <inheritdoc cref="ResetAllVolume"/>
    public void ApplyVolumes() => ResetAllVolume();

    public Playback Play(string sheet, int cue)
    {
        if (sheet == SYSTEM_SE) LastSystemSE = ((SystemSE)cue, GameTime.Frame);
        string name = NameOf(sheet, cue);
        if (CueInfo.GetCueType(name) != CueType.CT_NORMAL) return PlayExceptSE(sheet, name);
        return Play(sheet, s => s.TryGetCue(cue, out _), (player, s) => player.SetCue(s, cue), evenSilent: false);
    }

    /// <summary>Starts without a sound when the volume is 0, for those who wait for its end.</summary>
    public Playback Play(string sheet, string cue) => Play(sheet, s => s.TryGetCue(cue, out _), (player, s) => player.SetCue(s, cue), evenSilent: true);

    /// <summary>A sheet that isn't there yet is fetched, and its cue sounds then.</summary>
    private Playback Play(string sheet, Func<CueSheet, bool> hasCue, Action<CuePlayer, CueSheet> choose, bool evenSilent)
    {
        if (sheet.IsNullString() || !CrcDict.ContainsKey(sheet)) return default;
        if (varnoPool.ContainsKey(sheet)) return Now();
        PreloadAtomSource(sheet, () => Now());
        return default;

        Playback Now()
        {
            if (!varnoPool.TryGetValue(sheet, out CuePlayer? player) || Sounds.FindSheet(sheet) is not { } cues || !hasCue(cues)) return default;
            player.Volume = GetVol(GetChannel(sheet));
            if (player.Volume <= 0 && !evenSilent) return default;
            choose(player, cues);
            return player.Start();
        }
    }

    public void PlaySystemSE(SystemSE cue) => Play(SYSTEM_SE, (int)cue);
    public void PlayBattleSE(int cue) => Play(BATTLE_SE, cue);

    public void PlayBGM(string sheet, int cue)
    {
        int wish = ++_musicWish;
        PreloadAtomSource(sheet, () =>
        {
            if (wish == _musicWish && Sounds.FindSheet(sheet)?.TryGetCue(cue, out CueData data) == true) PlayBGM(sheet, data.Name);
        });
    }

    /// <summary>Music that plays already goes on.</summary>
    public void PlayBGM(string sheet, string cue)
    {
        if (cue.IsNullString()) return;
        int wish = ++_musicWish;
        if (cue == bgmCue) return;
        PreloadAtomSource(sheet, () =>
        {
            if (wish != _musicWish || !varnoPool.TryGetValue(sheet, out CuePlayer? player) || Sounds.FindSheet(sheet) is not { } cues || !cues.TryGetCue(cue, out _)) return;
            // A jingle would lose its first notes, and come too late.
            if (!cues.Loops(cue)) StopBGM();
            bgmCue = cue;
            if (GoesOn(cues, cue)) return;
            PassOver(rises =>
            {
                (_music, _heard) = (player, cue);
                player.Volume = rises ? 0 : GetVol(AudioChannelType.BGM);
                player.SetCue(cues, cue);
                currentBGM = player.Start();
            });
        });
    }

    /// <summary>The tune of all results. It begins once their jingle has come to its last note, unless something else is wanted by then.</summary>
    public IEnumerator<Wait?> PlayAfterJingle()
    {
        const int Results = 7;
        const float Longest = 20;
        string jingle = bgmCue;
        for (float left = Longest; left > 0 && bgmCue == jingle && IsNowBGMPlaying; left -= GameTime.RealDelta) yield return null;
        if (bgmCue == jingle) PlayBGM("BGM00", Results);
    }

    /// <summary>Pages that share a tune may know it by different names, and another page may have closed between them: then it has begun to fade, and rises again.</summary>
    private bool GoesOn(CueSheet cues, string cue)
    {
        if (!IsNowBGMPlaying || !cues.AreSame(cue, _heard)) return false;
        if (_next is null) return true;
        _next = null;
        Tweens.Cancel(_fade);
        _fade = Tweens.Value(this, _part, 1, FadeSeconds, FadeMusic).IgnoreTimeScale().Id;
        return true;
    }

    /// <summary>Takes over music that began before any sheet was there: whoever asks for the same tune lets it go on.</summary>
    public void GoOnWith(CuePlayer player, Playback music, string cue)
    {
        StopBGM();
        (_music, currentBGM, bgmCue, _heard, _part) = (player, music, cue, cue, 1);
    }

    /// <summary>Lets what plays fade away before the next tune begins and rises. Where nothing plays it begins at once: victories and talks would lose their first notes.</summary>
    private void PassOver(Action<bool> begin)
    {
        bool waits = _next is not null;
        _next = begin;
        // Another wish is on its way already: this one takes its place.
        if (waits) return;
        if (_music is null || !IsNowBGMPlaying)
        {
            Next(false);
            return;
        }
        Tweens.Cancel(_fade);
        _fade = Tweens.Value(this, _part, 0, FadeSeconds, FadeMusic).IgnoreTimeScale().OnComplete(() =>
        {
            _music?.Stop();
            Next(true);
            _fade = Tweens.Value(this, 0, 1, FadeSeconds, FadeMusic).IgnoreTimeScale().Id;
        }).Id;

        void Next(bool rises)
        {
            Tweens.Cancel(_fade);
            Action<bool> now = _next!;
            (_next, _part) = (null, rises ? 0 : 1);
            now(rises);
        }
    }

    private void FadeMusic(float part)
    {
        _part = part;
        if (_music is not null) _music.Volume = GetVol(AudioChannelType.BGM) * part;
    }

    /// <summary>Not once the music has come to its end.</summary>
    public bool IsNowBGMPlaying => currentBGM.Status != PlaybackStatus.Removed;

    public void StopBGM()
    {
        _musicWish++;
        bgmCue = "";
        Tweens.Cancel(_fade);
        _next = null;
        _music?.Stop();
        _music = null;
    }

    private void NotifyPlayBGM(int _, string sheet, string cue)
    {
        if (sheet is "0" or "null") return;
        if (GetChannel(sheet) == AudioChannelType.BGM) PlayBGM(sheet, cue);
        else Play(sheet, cue);
    }

    /// <summary>The festival's music while there is one, else the workshop's.</summary>
    private void PlayHomeBgm()
    {
        const int HomeTune = 4;
        // The server tells when they are, and the game's own table what they sound like.
        foreach (EVENT_TABLE e in ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_HOMETOP, VarnoGameManager.Instance.ServerUnixTimeNowUTC))
            if (Data.EVENT_TABLE_DICT.GetValueOrDefault(e.n_ID)?.s_IMG2.Split(',') is [var sheet, var cue, ..])
            {
                PlayBGM(sheet, cue);
                return;
            }
        PlayBGM(BGM01, HomeTune);
    }

    /// <summary>Plays on a player of its own, so that a loop can be ended alone by its stop cue.</summary>
    public Playback PlayExceptSE(string sheet, string cue)
    {
        if (GetAcb(sheet, cue) is not { } cues) return default;
        var info = new CueInfo(sheet, cue);
        if (info.eType == CueType.CT_STOP)
        {
            // Several may end it, and only the first one is heard.
            if (!extSEDic.TryGetValue(info.sHalfKey, out CuePlayer? running) || running.Status is not (CuePlayerStatus.Preparing or CuePlayerStatus.Playing)) return default;
            running.Stop();
            return Play(sheet, cue);
        }
        CuePlayer player = extSEDic.Value(info.sHalfKey);
        player.Volume = GetVol(GetChannel(sheet));
        player.SetCue(cues, cue);
        return player.Start();
    }

    public void StopAllExceptSE()
    {
        foreach (CuePlayer player in extSEDic.Values) player.Dispose();
        extSEDic.Clear();
    }

    public void Stop(AudioChannelType channel) => Stop(channel, spared: "");

    private void Stop(AudioChannelType channel, string spared)
    {
        if (channel == AudioChannelType.BGM)
        {
            StopBGM();
            return;
        }
        if (channel == AudioChannelType.Sound)
        {
            ClearBattleLoopList();
            StopPageLoops();
        }
        foreach ((string sheet, CuePlayer player) in varnoPool)
            if (GetChannel(sheet) == channel && sheet != spared) player.Stop();
    }

    /// <summary>Ends what hums on a page: whoever would have played its stop cue may be gone.</summary>
    public void StopPageLoops()
    {
        foreach ((string loop, CuePlayer player) in extSEDic)
            if (loop.StartsWith(SYSTEM_SE, StringComparison.Ordinal)) player.Stop();
    }

    /// <summary>Stops every sheet with this text in its name.</summary>
    public void Stop(string text)
    {
        foreach ((string sheet, CuePlayer player) in varnoPool)
            if (sheet.Contains(text, StringComparison.Ordinal)) player.Stop();
    }

    /// <summary>Ends whatever sounds, but for the press that has led here: that rings out.</summary>
    public void StopSE() => Stop(AudioChannelType.Sound, spared: SYSTEM_SE);

    public void Pause(AudioChannelType channel)
    {
        _paused.Add(channel);
        Hold(channel, true);
    }

    public void Resume(AudioChannelType channel)
    {
        _paused.Remove(channel);
        Hold(channel, false);
    }

    /// <summary>A paused battle has buttons too, and somebody may explain them.</summary>
    private static bool GoesOnInPause(string sheet) =>
        sheet.StartsWith("System", StringComparison.Ordinal) || GetChannel(sheet) == AudioChannelType.Voice && !sheet.Contains("VOICE", StringComparison.Ordinal);

    private void Hold(AudioChannelType channel, bool on)
    {
        foreach ((string sheet, CuePlayer player) in varnoPool)
            if (GetChannel(sheet) == channel && !GoesOnInPause(sheet)) player.Pause(on);
        if (channel == AudioChannelType.BGM) _music?.Pause(on);
        if (channel != AudioChannelType.Sound) return;
        foreach (CuePlayer player in extSEDic.Values) player.Pause(on);
    }

    public void PauseAll()
    {
        foreach (AudioChannelType channel in Enum.GetValues<AudioChannelType>()) Hold(channel, true);
    }

    /// <summary>What somebody paused by itself, as a battle does, goes on waiting for him.</summary>
    public void ResumeAll()
    {
        foreach (AudioChannelType channel in Enum.GetValues<AudioChannelType>())
            if (!_paused.Contains(channel)) Hold(channel, false);
    }
}
