namespace Varno.Game.Tests;

/// <summary>Music, voices and loops that somebody else may end.</summary>
public sealed class SoundPlayerTests : Arena
{
    [Fact]
    public void Music_that_comes_late_does_not_replace_what_was_wanted_after_it()
    {
        AudioManager audio = AudioManager.Instance;
        audio.StopBGM();
        audio.PlayBGM("BGM02", 1);                                  // this sheet has to be fetched first
        audio.StopBGM();
        Frames(60);
        Assert.True(audio.IsAtomSourceExist("BGM02"));
        Assert.False(audio.IsNowBGMPlaying);
        audio.PlayBGM("BGM02", 1);
        Assert.True(audio.IsNowBGMPlaying);
        audio.Stop("BGM");
        Assert.False(audio.IsNowBGMPlaying);                        // the result screen waits for the end of the music
    }

    [Fact]
    public void Music_passes_over_into_the_last_tune_that_was_wanted()
    {
        AudioManager audio = AudioManager.Instance;
        audio.StopBGM();
        audio.PlayBGM("BGM01", 4);
        Until(() => audio.IsNowBGMPlaying);
        string first = audio.bgmCue;
        audio.PlayBGM("BGM01", 35);
        audio.PlayBGM("BGM01", 36);
        Frames(15);
        Assert.True(audio.IsNowBGMPlaying);                         // it still fades
        string wanted = audio.bgmCue;
        Assert.NotEqual(first, wanted);
        Frames(60);
        Assert.Equal((true, wanted), (audio.IsNowBGMPlaying, audio.bgmCue));
        audio.PlayBGM("BGM01", 4);
        audio.StopBGM();
        Frames(60);
        Assert.False(audio.IsNowBGMPlaying);                        // nothing comes after the end
    }

    [Fact]
    public void A_jingle_begins_at_once_with_its_first_note()
    {
        AudioManager audio = AudioManager.Instance;
        audio.StopBGM();
        audio.PlayBGM("BGM01", 4);
        Until(() => audio.IsNowBGMPlaying);
        Frames(60);
        List<(string, float)> begun = [];
        Varno.Engine.Sounds.Began = (cue, volume) => begun.Add((cue.Name, volume));
        audio.PlayBGM("BGM01", 44);
        Varno.Engine.Sounds.Began = null;
        Assert.Equal([("bgm_jin_clear04", AudioManager.GetVol(AudioChannelType.BGM))], begun);
    }

    [Fact]
    public void A_tune_that_two_pages_know_by_different_names_goes_on_between_them()
    {
        AudioManager audio = AudioManager.Instance;
        audio.StopBGM();
        audio.PlayBGM("BGM01", 35);
        Until(() => audio.IsNowBGMPlaying);
        List<string> begun = [];
        Varno.Engine.Sounds.Began = (cue, _) => begun.Add(cue.Name);
        audio.PlayBGM("BGM01", 38);
        Frames(60);
        audio.PlayBGM("BGM01", 4);                                  // the page behind it, on the way from one to the other
        Frames(5);
        audio.PlayBGM("BGM01", 35);
        Frames(60);
        Varno.Engine.Sounds.Began = null;
        Assert.Empty(begun);
        Assert.True(audio.IsNowBGMPlaying);
    }

    [Fact]
    public void A_loop_ends_with_its_end_on_whichever_sheet_it_is()
    {
        foreach (var (sheet, loop, stop) in ((string, int, int)[])[("SystemSE", 51, 52), ("BattleSE", 41, 42)])
        {
            Playback hum = AudioManager.Instance.Play(sheet, loop);
            Frames(3);
            Assert.Equal(PlaybackStatus.Playing, hum.Status);
            Assert.NotEqual(0, AudioManager.Instance.Play(sheet, stop).Id);
            Assert.Equal(PlaybackStatus.Removed, hum.Status);
            // Whoever ends it once more isn't heard.
            Assert.Equal(0, AudioManager.Instance.Play(sheet, stop).Id);
        }
    }

    [Fact]
    public void A_muted_kind_of_sound_keeps_its_volume_until_somebody_turns_it()
    {
        AudioManager audio = AudioManager.Instance;
        audio.Turn(AudioChannelType.Voice, 0.4f);
        audio.Mute(AudioChannelType.Voice, true);
        Assert.Equal((0, 0.4f), (AudioManager.GetVol(AudioChannelType.Voice), Save.Setting.VseVol));
        audio.Mute(AudioChannelType.Voice, false);
        Assert.Equal(0.4f, AudioManager.GetVol(AudioChannelType.Voice));
        audio.Mute(AudioChannelType.Voice, true);
        audio.Turn(AudioChannelType.Voice, 0.6f);
        Assert.Equal((0.6f, false), (AudioManager.GetVol(AudioChannelType.Voice), AudioManager.IsMute(AudioChannelType.Voice)));
    }

    [Fact]
    public void Silence_and_pauses_spare_what_somebody_waits_for()
    {
        AudioManager audio = AudioManager.Instance;
        VarnoPlayerLocalData.Instance.SaveData.Setting.SoundVol = 0;
        Assert.False(Sounds(audio.Play(Sheet, 1)));
        Assert.True(Sounds(audio.Play(Sheet, Shot)));
        VarnoPlayerLocalData.Instance.SaveData.Setting.SoundVol = 1;
        bool ready = false;
        audio.PreloadAtomSource(["VOICE_VERMIL", "NAVI_MENU"], () => ready = true);
        Until(() => ready);
        Playback hero = audio.Play("VOICE_VERMIL", 25), guide = audio.Play("NAVI_MENU", 18), battle = audio.Play(Sheet, Shot), button = audio.Play("SystemSE", 18);
        audio.PauseAll();
        Assert.Equal((true, false, true, false), (hero.Paused, guide.Paused, battle.Paused, button.Paused));
    }

    [Fact]
    public void A_paused_battle_stays_silent_when_the_window_comes_back()
    {
        AudioManager audio = AudioManager.Instance;
        Playback battle = audio.Play(Sheet, Shot);
        audio.Pause(AudioChannelType.Sound);
        audio.PauseAll();
        audio.ResumeAll();
        Assert.True(battle.Paused);
        audio.Resume(AudioChannelType.Sound);
        Assert.False(battle.Paused);
    }

    [Fact]
    public void A_press_that_leaves_a_battle_rings_out()
    {
        AudioManager audio = AudioManager.Instance;
        Playback battle = audio.Play(Sheet, Shot), button = audio.Play("SystemSE", (int)SystemSE.OK);
        audio.StopSE();
        Frames(3);
        Assert.Equal((false, true), (Sounds(battle), Sounds(button)));
    }

    [Fact]
    public void A_loop_of_the_interface_ends_with_its_stop_cue_or_with_all_sounds()
    {
        AudioManager audio = AudioManager.Instance;
        foreach (Action end in new Action[] { () => audio.PlaySystemSE(SystemSE.PATH_STOP), audio.StopSE })
        {
            Playback loop = audio.Play("SystemSE", (int)SystemSE.PATH_LOOP);
            Frames(300);
            Assert.Equal(PlaybackStatus.Playing, loop.Status);
            end();
            Frames(30);
            Assert.Equal(PlaybackStatus.Removed, loop.Status);
        }
    }
}
