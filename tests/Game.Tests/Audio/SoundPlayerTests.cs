using Varno.Battle;

namespace Varno.Game.Tests;

/// <summary>Sounds that begin by themselves: with an effect, an area in play, a thing of the stage, a motion.</summary>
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

    [Fact]
    public void An_effect_sounds_when_it_begins_and_when_it_ends()
    {
        var o = new SceneObject("effect") { IsOn = false };
        ParticleSystem sparks = o.Add<ParticleSystem>();
        (sparks.Look, sparks.PlayOnShow) = ("fxhit_fire_000", false);
        FXSoundPlayer player = o.Add<FXSoundPlayer>();
        (player.m_acbType, player.m_customSE, player.m_endSE, player.NeedEndSE) = (ZorType.custom, [Sheet, Hum], [Sheet, HumEnd], true);
        o.IsOn = true;
        Frames(5);
        int free = FreePoints();
        sparks.Play();
        Frames(2);
        Assert.Equal(free - 1, FreePoints());
        Until(() => !sparks.IsPlaying);
        Frames(120);
        Assert.Equal(free, FreePoints());
    }

    [Fact]
    public void A_motion_plays_by_name_and_number_unless_the_result_covers_the_stage()
    {
        var model = new SceneObject("model");
        AnimatorSoundHelper helper = model.Add<AnimatorSoundHelper>();
        helper.SoundSource = Thing(1);
        int free = FreePoints();
        foreach ((string operation, object value) in new (string, object)[] { ("PlayBattleSE", 12), ("PlaySE", $"{Sheet},{Shot}"), ("AnimationEvent_PlaySE", $"{Sheet},{Shot},more") })
        {
            model.SendNamed(operation, value);
            Assert.Equal(--free, FreePoints());
        }
        // Nothing to be found in these.
        model.SendNamed("PlaySE", Sheet);
        model.SendNamed("PlayBattleSE", 987);
        Assert.Equal(free, FreePoints());
    }
}
