using System.Diagnostics;

namespace Varno.Engine.Tests;

public class FrameShareTests : EngineFixture
{
    private sealed class Loader : Component
    {
        public int Done;
        public double WorkMs;

        protected override void OnStarted()
        {
            for (int i = 0; i < 6; i++) StartRoutine(Load());
        }

        private IEnumerator<Wait?> Load()
        {
            yield return null;
            while (!FrameShare.HasRoom()) yield return null;
            Done++;
            for (long from = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(from).TotalMilliseconds < WorkMs;) { }
        }
    }

    /// <summary>Long pieces take a frame each, and each frame has one, also when it is late already. Where nobody watches, all come at once.</summary>
    [Theory]
    [InlineData(true, 6, 1)]
    [InlineData(false, 1, 6)]
    public void Loads_take_turns_where_somebody_watches(bool isKept, int frames, int inTheFirst)
    {
        FrameShare.IsKept = isKept;
        Loader loader = new SceneObject("loader").Add<Loader>();
        loader.WorkMs = 8;
        Frames();
        Frames();
        int first = loader.Done, needed = 1;
        for (; loader.Done < 6 && needed < 20; needed++) Frames();
        Assert.Equal((inTheFirst, frames), (first, needed));
    }
}
