using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>A stage as it is played, with all that is drawn and heard of it, makes garbage only where something happens.</summary>
public sealed class SteadyFightTests : ServedGame
{
    private const int FirstStage = 111, WarmUp = 1100, Measured = 1200;

    [Fact]
    public void Most_frames_of_a_stage_need_no_memory()
    {
        Start();
        Login();
        StageUpdate.Seed = 1;
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[FirstStage], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        var tourist = new Tourist(Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "");
        int steady = 0;
        for (int i = 0; i < WarmUp + Measured; i++)
        {
            Assert.False(tourist.Go(float.MaxValue), "the stage ended too soon");
            long before = GC.GetAllocatedBytesForCurrentThread();
            Frames();
            if (i >= WarmUp && GC.GetAllocatedBytesForCurrentThread() == before) steady++;
        }
        Assert.True(steady > Measured * 3 / 4, $"{steady} of {Measured} frames");
    }
}
