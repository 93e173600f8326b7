namespace Varno.Engine.Tests;

public sealed class PlaybackTests : IDisposable
{
    private readonly SoundFile _file;
    private readonly CueSheet _sheet;
    private readonly CuePlayer _player = new();

    public PlaybackTests()
    {
        Statics.Reset();
        _file = new("sheet BattleSE\n1 short | tone a=.1 t=.4\n2 hum_lp | tone\n");
        _sheet = _file.Add();
    }

    public void Dispose() => _file.Dispose();

    private Playback Start(string cue)
    {
        _player.SetCue(_sheet, cue);
        return _player.Start();
    }

    private static void Run(float seconds)
    {
        for (int i = 0; i < MathF.Round(seconds * 20); i++) EngineHost.RunFrame(0.05f);
    }

    [Fact]
    public void A_sound_prepares_plays_and_is_removed_when_its_length_has_passed()
    {
        Assert.Equal(PlaybackStatus.Removed, default(Playback).Status);
        Assert.Equal(CuePlayerStatus.Stopped, _player.Status);
        GameTime.Scale = 0;     // a stopped game doesn't stop its sounds
        Playback sound = Start("short");
        Assert.Equal((PlaybackStatus.Preparing, CuePlayerStatus.Preparing), (sound.Status, _player.Status));
        Run(0.45f);
        Assert.Equal((PlaybackStatus.Playing, CuePlayerStatus.Playing), (sound.Status, _player.Status));
        Run(0.15f);
        Assert.Equal((PlaybackStatus.Removed, CuePlayerStatus.Ended), (sound.Status, _player.Status));
    }

    [Fact]
    public void A_loop_plays_until_it_is_stopped()
    {
        Playback hum = Start("hum_lp");
        Run(30);
        Assert.Equal(PlaybackStatus.Playing, hum.Status);
        hum.Stop(release: false);
        Assert.Equal((PlaybackStatus.Removed, CuePlayerStatus.Stopped), (hum.Status, _player.Status));
    }

    [Fact]
    public void A_pause_stops_the_time_and_also_holds_what_is_started_in_it()
    {
        Playback sound = Start("short");
        Run(0.1f);
        _player.Pause(true);
        Playback later = Start("short");
        Run(5);
        Assert.True(sound.Paused && later.Paused);
        Assert.Equal((PlaybackStatus.Playing, PlaybackStatus.Preparing), (sound.Status, later.Status));
        _player.Pause(false);
        Run(0.5f);
        Assert.Equal((PlaybackStatus.Removed, PlaybackStatus.Playing), (sound.Status, later.Status));
    }

    [Fact]
    public void An_old_handle_leaves_the_next_sound_alone()
    {
        Playback first = Start("hum_lp");
        first.Stop();
        Run(0.1f);
        Playback second = Start("hum_lp");
        first.Stop();
        Assert.Equal((PlaybackStatus.Removed, PlaybackStatus.Preparing, false), (first.Status, second.Status, second.Paused));
        Assert.NotEqual(first, second);
    }

    [Fact]
    public void A_player_without_anything_to_play_says_so_and_recovers()
    {
        _player.SetFile("/nowhere/title.hca");
        Assert.Equal(PlaybackStatus.Removed, _player.Start().Status);
        Assert.Equal(CuePlayerStatus.Error, _player.Status);
        Start("short");
        Assert.Equal(CuePlayerStatus.Preparing, _player.Status);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        void Shoot()
        {
            for (int i = 0; i < 20; i++) Start("short");
            GameTime.Advance(0.7f);
            Sounds.Step();
            GameTime.Advance(0.7f);
            Sounds.Step();
        }
        for (int i = 0; i < 3; i++) Shoot();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 50; i++) Shoot();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
