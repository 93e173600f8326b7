/*
 * Checks the order of events within a frame, how game time follows real time, and that a frame
 * without news allocates no memory. Clerk notes each hook, named call and routine part that
 * reaches it, and the first test compares these notes with the expected order. Frames drives whole
 * frames of a given length, while fixed steps are run apart from them through EngineHost.RunStep.
 */
namespace Varno.Engine.Tests;

public class FrameTests : EngineFixture
{
    private sealed class Clerk : Component
    {
        public List<string> Notes { get; } = [];

        protected override void OnFixedStep() => Note($"step {GameTime.Delta:0.00}");
        protected override void OnFrame() => Note("frame");
        protected override void OnLateFrame() => Note("late");
        protected override void OnAppPaused(bool paused) => Note("paused " + paused);
        protected override void OnAppFocus(bool focused) => Note("focus " + focused);
        internal void Ring() => Note("call");
        public void Note(string what) => Notes.Add(what);

        public IEnumerator<Wait?> Steps()
        {
            // Goes on in the next frame, after the frame hooks and before the late ones.
            yield return null;
            Note("routine");
            yield return Wait.EndOfFrame;
            Note("end");
            yield return Wait.NextStep;
            Note("routine in a step");
        }
    }

    [Fact]
    public void Everything_in_a_frame_has_its_place()
    {
        var clerk = new SceneObject("clerk").Add<Clerk>();
        clerk.StartRoutine(clerk.Steps());
        clerk.CallLater("Ring", 0.001f);
        Tweens.Call(clerk, 0.001f, () => clerk.Note("tween"));
        AppEvents.Pause(true);
        AppEvents.Focus(false);
        Frames(1, 0.045f);
        Assert.Equal("paused True, focus False, frame, routine, call, tween, late, end", string.Join(", ", clerk.Notes));
        clerk.Notes.Clear();
        // The routine now waits for a step and goes on before the first step's hook. Delta reads
        // 0.02 inside a step and is back at the frame's 0.045 afterwards.
        for (int i = 0; i < 2; i++) EngineHost.RunStep(0.02f);
        Assert.Equal(("routine in a step, step 0.02, step 0.02", 0.045f), (string.Join(", ", clerk.Notes), GameTime.Delta));
    }

    [Fact]
    public void Game_time_takes_no_more_than_a_tenth_of_a_second_over_and_real_time_takes_all()
    {
        Frames(1, 5);
        Assert.Equal((0.1f, 0.1f, 5f), (GameTime.Delta, (float)GameTime.Now, GameTime.RealSinceStart));
        GameTime.Scale = 0.3f;
        Frames(1, 0.1f);
        Assert.True(GameTime.Scale == 0.3f && MathF.Abs(GameTime.Delta - 0.03f) < 1e-6f);
        GameTime.Scale = 0;
        DateTime before = WallClock.UtcNow;
        Frames(2, 0.5f);
        // The real delta is also cut to 0.1, but the wall clock takes both frames in full: 2 * 0.5
        // = 1 second.
        Assert.Equal((0f, 0.1f, 1d), (GameTime.Delta, GameTime.RealDelta, Math.Round((WallClock.UtcNow - before).TotalSeconds, 3)));
    }

    [Fact]
    public void A_quiet_frame_allocates_nothing()
    {
        static IEnumerator<Wait?> Watch()
        {
            // Made once and used again, since a new wait in each round would itself allocate.
            Wait second = Wait.Seconds(1);
            while (true) yield return GameTime.Frame % 3 == 0 ? null : GameTime.Frame % 3 == 1 ? Wait.EndOfFrame : second;
        }
        for (int i = 0; i < 50; i++)
        {
            Probe p = Probe.New("p" + i);
            // Probe and Clerk build strings in their hooks, which would spoil the count. Routines
            // and pending calls stay active on a component that is switched off.
            p.ComponentEnabled = false;
            p.StartRoutine(Watch());
            p.StartRoutine(Watch());
            var clerk = p.SceneObject.Add<Clerk>();
            clerk.ComponentEnabled = false;
            clerk.CallLater("Ring", 1000);
            p.Transform.Position = new(i, 0, 0);
        }
        // Lets one-time allocations, such as growing lists, happen before the count begins.
        Frames(200);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(200);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
