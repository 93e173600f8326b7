namespace Varno.Game.Tests;

/// <summary>The battle's stopwatches.</summary>
public sealed class TimerTests : EngineFixture
{
    private static void Pass(float seconds) => Frames((int)(seconds * 10), 0.1f);

    private static VarnoTimer Running(float seconds)
    {
        VarnoTimer timer = VarnoTimerManager.GetTimer(TimerMode.FRAME);
        timer.TimerStart();
        Pass(seconds);
        return timer;
    }

    [Fact]
    public void A_time_reads_in_every_unit_and_a_pause_ends_with_its_last_level()
    {
        VarnoTimer timer = Running(1.5f);
        timer.SetMillisecondsOffset(250);
        Assert.Equal((1750, 105, 1750), (timer.GetMillisecond(), timer.GetTicks(), timer.GetTicks(TimerMode.MILLISECOND)));
        timer.TimerPause();
        VarnoTimerManager.PauseAll();
        Pass(2);
        timer.TimerStart();
        Pass(2);
        Assert.Equal((1750, true), (timer.GetMillisecond(), timer.IsPaused()));
        VarnoTimerManager.ResumeAll();
        Pass(1);
        Assert.Equal((2750, false), (timer.GetMillisecond(), timer.IsPaused()));
        // From 0 again, because nothing is paused any more.
        timer.TimerStart();
        Assert.Equal(0, timer.GetMillisecond());
    }

    [Fact]
    public void A_timer_that_was_just_started_outlasts_a_pause()
    {
        VarnoTimer timer = Running(0);
        VarnoTimerManager.PauseAll();
        Pass(1);
        VarnoTimerManager.ResumeAll();
        Pass(2);
        Assert.Equal((true, 2000), (timer.IsStarted(), timer.GetMillisecond()));
    }

    [Fact]
    public void Time_in_which_the_game_stood_still_doesnt_count()
    {
        VarnoTimer timer = Running(1);
        Frames(1, 600);                                 // the window was put away for ten minutes
        GameTime.Scale = 0.1f;
        Pass(1);
        Assert.InRange(timer.GetMillisecond(), 2000, 2100);
    }

    [Fact]
    public void A_timer_that_the_scene_change_took_back_is_lent_to_one_only()
    {
        VarnoTimer timer = Running(1);
        VarnoTimerManager.ReturnAll();
        VarnoTimerManager.ReturnTimer(timer);
        var lent = new HashSet<VarnoTimer>();
        for (int i = 0; i < 500; i++) Assert.True(lent.Add(VarnoTimerManager.GetTimer(TimerMode.FRAME)));
    }
}
