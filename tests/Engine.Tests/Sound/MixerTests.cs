namespace Varno.Engine.Tests;

public sealed class MixerTests
{
    private readonly Mixer _mixer = new();
    private readonly List<Voice> _voices = [];

    public MixerTests() => Statics.Reset();

    private Voice Play(string sound, CuePlayer? player = null)
    {
        var text = new SheetText(f => Assert.Fail(f));
        text.Read("test", sound);
        var voice = new Voice();
        voice.Start(player ?? new(), text.Cues[0], paused: false);
        _voices.Add(voice);
        Assert.True(SpinWait.SpinUntil(() => text.Cues[0].Recording is var r && r.Ready == r.Frames, 60_000));
        return voice;
    }

    private float[] Hear(float seconds)
    {
        _mixer.Follow(_voices);
        var samples = new float[(int)(seconds * Score.Rate) * 2];
        _mixer.Fill(samples);
        return samples;
    }

    private static float Peak(ReadOnlySpan<float> samples)
    {
        float peak = 0;
        foreach (float s in samples) peak = Math.Max(peak, Math.Abs(s));
        return peak;
    }

    // The greatest step from one sample of the left side to the next: a click stands out.
    private static float Step(float[] samples)
    {
        float step = 0;
        for (int i = 2; i < samples.Length; i += 2) step = Math.Max(step, Math.Abs(samples[i] - samples[i - 2]));
        return step;
    }

    /// <summary>How loud it is by itself. Afterwards nothing sounds.</summary>
    private float Alone()
    {
        float peak = Peak(Hear(0.1f));
        _mixer.Follow([]);
        Hear(0.3f);
        _voices.Clear();
        return peak;
    }

    [Fact]
    public void Many_loud_sounds_stay_within_what_a_speaker_can_do()
    {
        for (int i = 0; i < 60; i++) Play("1 boom | tone f=90 hold=.3 t=.2 drive=3");
        Assert.InRange(Peak(Hear(0.3f)), 0.5f, 1);
    }

    [Fact]
    public void The_same_sound_many_times_at_once_is_as_loud_as_the_loudest_of_them()
    {
        Voice near = Play("1 shot v=.2 | tone f=440 hold=.2");
        float alone = Alone();
        foreach (float volume in (float[])[0.3f, 1, 0.3f, 1])
        {
            var voice = new Voice();
            voice.Start(new() { Volume = volume }, near.Cue, paused: false);
            _voices.Add(voice);
        }
        Assert.Equal(alone, Peak(Hear(0.1f)), 0.01f);
    }

    [Fact]
    public void A_beam_of_sixty_shots_a_second_never_falls_silent_nor_adds_up()
    {
        Voice first = Play("1 shot v=.2 | tone f=440 a=.005 t=.06");
        float alone = Alone();
        var heard = Hail(first).SelectMany(static frame => frame.Heard);
        foreach (float[] part in heard.Chunk(Score.Rate / 5).SkipLast(1)) Assert.InRange(Peak(part), alone * 0.8f, alone * 1.8f);
    }

    [Fact]
    public void What_comes_like_hail_is_heard_a_few_times_a_second()
    {
        Voice first = Play("1 clink rest=.16 | tone f=440 t=.05");
        int heard = Hail(first).Count(static frame => !frame.Newest.Line!.IsSilent);
        Assert.InRange(heard, 4, 7);
    }

    /// <summary>For a second it begins anew in each frame.</summary>
    private IEnumerable<(Voice Newest, float[] Heard)> Hail(Voice first)
    {
        for (int frame = 0; frame < 60; frame++)
        {
            var next = new Voice();
            next.Start(new(), first.Cue, paused: false);
            _voices.Add(next);
            foreach (Voice voice in _voices) voice.Step(1 / 60.0);
            _voices.RemoveAll(voice => voice.Status == PlaybackStatus.Removed);
            yield return (next, Hear(1 / 60f));
        }
    }

    [Fact]
    public void A_loop_goes_round_without_a_click_and_a_stop_fades()
    {
        Voice hum = Play("1 hum_lp round=.3 | tone f=233 | tone f=377 v=.5");
        float[] first = Hear(0.2f), long_ = Hear(3);
        Assert.InRange(Step(long_), 0, Step(first) * 1.5f);
        float[] parts = [.. long_.Chunk(Score.Rate / 10).SkipLast(1).Select(part => Peak(part))];
        Assert.InRange(parts.Min(), parts.Max() * 0.9f, 1);     // a tone that met itself would swell, or be gone, once a round
        Assert.True(Peak(long_.AsSpan(^8000)) > 0.05f);
        hum.Stop(release: true);
        _voices.Remove(hum);
        float[] end = Hear(0.3f);
        Assert.InRange(Step(end), 0, Step(first) * 1.5f);
        Assert.Equal(0, Peak(end.AsSpan(^8000)));
    }

    [Fact]
    public void Volume_and_pause_count_for_what_already_plays()
    {
        var player = new CuePlayer();
        Voice hum = Play("1 hum_lp | tone f=440", player);
        float loud = Peak(Hear(0.2f));
        player.Volume = 0.5f;
        Hear(0.05f);
        Assert.Equal(loud / 2, Peak(Hear(0.2f)), 0.02f);
        hum.Paused = true;
        Hear(0.05f);
        Assert.Equal(0, Peak(Hear(0.2f)));
        hum.Paused = false;
        Assert.Equal(loud / 2, Peak(Hear(0.2f)), 0.02f);
    }

    [Fact]
    public void A_tune_plays_its_notes_in_time_and_again_in_every_round()
    {
        // 120 beats a minute, one bar of two seconds: a note at its beginning and one after a second and a half.
        Voice tune = Play("instrument i | tone a=.005 t=.1\ntune 1 t tempo=120 steps=1\nplay A\npart A C\n  i c4 . . c5");
        Assert.Equal(2000, tune.Cue.Data.LengthMs);
        float[] heard = Hear(6);
        for (int beat = 0; beat < 12; beat++)
        {
            float peak = Peak(heard.AsSpan((int)(beat * 0.5f * Score.Rate) * 2 + 200, Score.Rate / 4));
            Assert.True(peak > 0.1f == beat % 4 is 0 or 3, $"beat {beat}: {peak}");
        }
    }
}
