namespace Varno.Game.Tests;

/// <summary>How loud things are from where they stand, and who is heard when several want the same loop.</summary>
public sealed class PositionTests : Arena
{
    [Fact]
    public void Volume_falls_with_the_distance_and_farther_out_when_a_boss_is_there()
    {
        foreach ((float away, bool boss, float volume) in new[] { (0, false, 1), (5, false, .9f), (10, false, .8f), (11.5f, false, .4f), (13, false, 0), (24, false, 0), (24, true, .4f), (29, true, 0) })
        {
            AudioManager.Instance.IsBossAppear = boss;
            Assert.Equal(volume, Thing(away).f_vol, 3);
        }
        AudioManager.Instance.IsBossAppear = false;
        SoundEmitter far = Thing(20);
        Assert.False(Sounds(far.PlaySE(Sheet, Shot)));
        Playback forced = far.ForcePlaySE(Sheet, Shot);
        Assert.True(Sounds(forced));
        Until(() => !Sounds(forced));
        Frames(3);
        // What is asked for later counts from where it is then.
        far.PlaySE(Sheet, Hum, 0.5f);
        int free = FreePoints();
        Move(far, 2);
        Frames(40);
        Assert.Equal(free - 1, FreePoints());
    }

    [Fact]
    public void An_effect_is_still_heard_after_its_end()
    {
        EffectLibrary.Read("test.effect", $"gong life=.5 endse={Sheet},{Shot},.3 | flash");
        FxManager.Instance.PreloadFx("gong");
        Until(() => PoolManager.Instance.IsPreload("gong"));
        FxBase gong = FxManager.Instance.PlayReturn<FxBase>("gong", Vector3.Zero, Quaternion.Identity)!;
        int free = FreePoints();
        Until(() => gong.IsEnd);
        Assert.Equal(free, FreePoints());
        Frames(20);
        Assert.Equal(free - 1, FreePoints());
    }

    [Fact]
    public void A_loop_that_several_want_plays_once_and_ends_with_the_last_who_is_heard()
    {
        SoundEmitter near = Thing(3), nearer = Thing(1), away = Thing(50);
        int free = FreePoints();
        Playback hum = near.PlaySE(Sheet, Hum);
        foreach (SoundEmitter thing in new[] { near, nearer, away }) Assert.False(Sounds(thing.PlaySE(Sheet, Hum)));
        Assert.Equal(free - 1, FreePoints());

        // The one who began it leaves, then stops: others are still heard.
        Move(near, 50);
        Assert.True(Sounds(hum));
        Assert.False(Sounds(near.PlaySE(Sheet, HumEnd)));
        Assert.True(Sounds(hum));
        // Only the far one is left: silence, until it comes near.
        Assert.True(Sounds(nearer.PlaySE(Sheet, HumEnd)));
        Assert.False(Sounds(hum));
        Frames(60);
        Assert.Equal(free, FreePoints());
        Move(away, 4);
        Assert.Equal(free - 1, FreePoints());
        EngineObject.Remove(away.SceneObject);
        Frames(2);
        Assert.Equal(free, FreePoints());
    }

    [Fact]
    public void A_shared_loop_is_as_loud_as_the_nearest_who_wants_it_while_they_move()
    {
        SoundEmitter one = Thing(1), other = Thing(12);
        Playback hum = one.PlaySE(Sheet, Hum);
        other.PlaySE(Sheet, Hum);
        Move(other, 1);
        Move(one, 12);
        Assert.Equal(AudioManager.GetVol(AudioChannelType.Sound) * other.f_vol, hum.Volume, 3);
    }

    [Fact]
    public void Repeated_sounds_keep_their_time_through_pauses_and_silence()
    {
        SoundEmitter thing = Thing(1);
        int free = FreePoints();
        thing.AddLoopSE(Sheet, Shot, 1, 0.5f);
        thing.AddLoopSE(Sheet, Shot, 1, 0.5f);
        Assert.Equal(free - 1, FreePoints());
        VarnoGameManager.Instance.IsGamePause = true;
        Frames(600);
        VarnoGameManager.Instance.IsGamePause = false;
        Frames(600);
        thing.StopAll();
        Assert.Equal(free, FreePoints());
    }

    [Fact]
    public void Behind_a_loading_page_only_loops_begin()
    {
        SoundEmitter thing = Thing(1);
        int free = FreePoints();
        bool covered = false;
        UIManager.Instance.OpenLoadingUI(() => covered = true, VarnoSceneManager.LoadingType.DEFAULT);
        Until(() => covered);
        Assert.False(Sounds(thing.PlaySE(Sheet, Shot)));
        Assert.True(Sounds(thing.PlaySE(Sheet, Hum)));
        UIManager.Instance.CloseLoadingUI(() => covered = false);
        Until(() => !covered);
        Assert.Equal(free - 1, FreePoints());
        Assert.True(Sounds(thing.PlaySE(Sheet, Shot)));
    }

    [Fact]
    public void What_hums_is_silent_while_the_stage_stands_still()
    {
        Playback hum = Thing(1).PlaySE(Sheet, Hum);
        Frames(3);
        foreach (bool on in (bool[])[true, false])
        {
            AudioManager.Instance.HoldLoops(on);
            Frames(10);
            Assert.Equal((PlaybackStatus.Playing, on), (hum.Status, hum.Paused));
        }
    }

    [Fact]
    public void A_pause_swallows_shots_and_only_delays_loops_and_no_player_is_lost()
    {
        SoundEmitter thing = Thing(1);
        int free = FreePoints();
        UpdateManager.Instance.Pause = true;
        for (int i = 0; i < 2 * AudioManager.MaxVCPNum; i++) Assert.False(Sounds(thing.PlaySE(Sheet, Shot)));
        thing.PlaySE(Sheet, Hum);
        Frames(10);
        Assert.Equal(free - 1, FreePoints());
        UpdateManager.Instance.Pause = false;
        Frames(10);
        Assert.Equal(free - 1, FreePoints());

        // More than there are players for: the rest is silent, and later all are free again.
        for (int i = 0; i < 2 * AudioManager.MaxVCPNum; i++) thing.PlaySE(Sheet, Shot);
        Assert.Equal(0, FreePoints());
        thing.StopAll();
        Frames(300);
        Assert.Equal(free, FreePoints());
    }
}
