namespace Varno.Game.Tests;

/// <summary>The battle's stopwatches.</summary>
public sealed class TimerTests : EngineFixture
{
    private static VarnoTimer Running(float seconds)
    {
        VarnoTimer timer = VarnoTimerManager.GetTimer(TimerMode.FRAME);
        timer.TimerStart();
        Frames(1, seconds);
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
        Frames(1, 2);
        timer.TimerStart();
        Frames(1, 2);
        Assert.Equal((1750, true), (timer.GetMillisecond(), timer.IsPaused()));
        VarnoTimerManager.ResumeAll();
        Frames(1, 1);
        Assert.Equal((2750, false), (timer.GetMillisecond(), timer.IsPaused()));
        // From 0 again, because nothing is paused any more.
        timer.TimerStart();
        Assert.Equal(0, timer.GetMillisecond());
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
