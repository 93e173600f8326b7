/*
 * Checks how routines run, wait, fail and end, and how operations are called by name. A routine
 * belongs to the component that starts it; here that is mostly _a, whose Steps write down each
 * part as it runs. The constructor starts _a and switches its component off, so its frame hooks
 * don't mix with the routine's parts. Said holds what was logged, by which the tests see failures
 * that aren't thrown.
 */
namespace Varno.Engine.Tests;

public class RoutineTests : EngineFixture
{
    private readonly Probe _a;

    public RoutineTests()
    {
        _a = Probe.New("a");
        Frames();
        _a.ComponentEnabled = false;
        Probe.Take();
    }

    [Fact]
    public void The_first_part_runs_inside_the_call_and_the_next_one_a_frame_later()
    {
        Probe b = Probe.New("b");
        Routine? second = null;
        // Starts the second routine once, from the first frame hook.
        b.Does = hook => { if (hook == "frame") second ??= b.StartRoutine(_a.Steps(null, null)); };
        Routine first = _a.StartRoutine(_a.Steps(null));
        Assert.Equal("b:created b:enabled a:step0", Probe.Take());
        Frames();
        // One that begins in a frame step doesn't go on in the same frame.
        Assert.Equal("b:started b:frame a:step0 a:end b:late", Probe.Take());
        Assert.True(!first.IsRunning && second!.IsRunning);
        Frames();
        Assert.Equal("b:frame a:step1 b:late", Probe.Take());
    }

    [Fact]
    public void Hiding_ends_a_routine_for_good_and_its_running_part_goes_on_to_the_next_wait()
    {
        Routine plain = _a.StartRoutine(_a.Steps(null, null));
        // Switching the component off and on leaves the routine alone; what ends routines is
        // switching off the object, as Hide does below.
        _a.ComponentEnabled = true;
        _a.ComponentEnabled = false;
        Assert.True(plain.IsRunning);
        bool cleaned = false;
        IEnumerator<Wait?> Hide()
        {
            try
            {
                yield return null;
                // Ends the routine from inside itself. The code up to the next wait still runs,
                // then the routine is dropped and its finally block runs.
                _a.SceneObject.IsOn = false;
                Probe.Heard.Add("still here");
                yield return null;
                Probe.Heard.Add("never");
            }
            finally { cleaned = true; }
        }
        Routine hiding = _a.StartRoutine(Hide());
        Probe.Take();
        Frames();
        // plain was started first and so takes its step before the object is hidden in the same
        // frame.
        Assert.Equal("a:step1 still here", Probe.Take());
        Assert.False(plain.IsRunning || hiding.IsRunning);
        _a.SceneObject.IsOn = true;
        Frames(3);
        Assert.Equal("", Probe.Take());
        Assert.True(cleaned);

        _a.SceneObject.IsOn = false;
        // Gives back a routine that isn't running rather than null, logs one message and doesn't
        // run even the first part.
        Assert.False(_a.StartRoutine(_a.Steps(null)).IsRunning);
        Assert.Equal("", Probe.Take());
        Assert.Contains("can't start", Assert.Single(Said));
    }

    [Fact]
    public void Many_routines_share_one_wait_and_each_has_its_own_deadline()
    {
        Wait half = Wait.Seconds(0.5f), real = Wait.RealSeconds(0.5f);
        // Begins at 0 and is due at 0.5. The second one uses the same wait from 0.5 on and is due
        // at 1.0, so the deadline can't be kept in the wait itself.
        Routine first = _a.StartRoutine(_a.Steps(half));
        Frames(5, 0.1f);
        Routine second = _a.StartRoutine(_a.Steps(half));
        Frames(1, 0.1f);
        Assert.True(!first.IsRunning && second.IsRunning);
        // Game time stands still at 0.6, so second stays where it is, while the real wait runs out
        // after 0.5 of the 0.6 seconds.
        GameTime.Scale = 0;
        Routine third = _a.StartRoutine(_a.Steps(real));
        Frames(6, 0.1f);
        Assert.True(second.IsRunning && !third.IsRunning);
        GameTime.Scale = 1;
        // Four more frames take game time from 0.6 to 1.0, where second is due.
        Frames(4, 0.1f);
        Assert.False(second.IsRunning);
    }

    [Fact]
    public void The_end_of_the_frame_comes_after_all_steps_and_once_a_frame()
    {
        _a.ComponentEnabled = true;
        _a.StartRoutine(_a.Steps(Wait.EndOfFrame, Wait.EndOfFrame, null));
        Probe.Take();
        Frames();
        // The routine meets another wait for the end of the frame here. It must hold until the
        // next frame, or step2 would follow at once.
        Assert.Equal("a:frame a:late a:step1", Probe.Take());
        Frames();
        Assert.Equal("a:frame a:late a:step2", Probe.Take());
        Frames();
        Assert.Equal("a:frame a:end a:late", Probe.Take());
    }

    [Fact]
    public void Routines_wait_for_steps_of_others_and_for_conditions()
    {
        bool open = false;
        int asked = 0;
        IEnumerator<Wait?> Outer()
        {
            // The inner steps begin inside the call, and the outer routine goes on in the same
            // frame in which they end.
            yield return Wait.For(_a.Steps(null));
            Probe.Heard.Add("after steps");
            // The first half holds each time and serves to count the questions.
            yield return Wait.Until(() => ++asked > 0 && open);
            Probe.Heard.Add("after condition");
        }
        Probe.Take();
        Routine outer = _a.StartRoutine(Outer());
        Assert.Equal("a:step0", Probe.Take());
        Frames();
        Assert.Equal("a:end after steps", Probe.Take());
        Frames(3);
        open = true;
        Frames();
        Assert.Equal("after condition", Probe.Take());
        // Asked once a frame, beginning with the frame after the wait was given: three times while
        // closed and once when open.
        Assert.Equal(4, asked);
        Assert.False(outer.IsRunning);
    }

    [Fact]
    public void A_routine_that_fails_is_logged_and_stops_nothing_else()
    {
        static IEnumerator<Wait?> Fail()
        {
            yield return null;
            throw new InvalidOperationException("on purpose");
        }
        Routine failing = _a.StartRoutine(Fail()), condition = _a.StartRoutine(_a.Steps(Wait.Until(() => throw new InvalidOperationException("on purpose"))));
        // Started last, so it has its turn after both failures and shows that they don't break off
        // the round.
        Routine good = _a.StartRoutine(_a.Steps(null, null));
        Frames();
        Assert.True(good.IsRunning && !failing.IsRunning && !condition.IsRunning);
        Assert.Equal(2, Said.Count);
        // Without this the next frame would bring "a:end".
        _a.StopRoutine(good);
        Probe.Take();
        Frames();
        Assert.Equal("", Probe.Take());
    }

    private sealed class Named : Component
    {
        public int Count;
        public string Told = "";
        /// <summary>
        /// Found by its name as text, so renaming it breaks the callers without a word from the
        /// compiler.
        /// </summary>
        internal void Ring() => Count++;
        internal void Tell(string text) => Told += text;
    }

    [Fact]
    public void Operations_are_called_by_name_now_later_and_again_and_again()
    {
        var named = _a.SceneObject.Add<Named>();
        named.CallLater("Ring", 0.25f);
        named.CallLater("Ring", 0.5f, 0.5f);
        Frames(2, 0.1f);
        Assert.True(named.Count == 0 && named.IsCallPending("Ring"));
        Frames(14, 0.1f);
        // 16 frames of 0.1 make 1.6 seconds: one call at 0.25 and repeated ones at 0.5, 1.0 and
        // 1.5.
        Assert.Equal(4, named.Count);
        named.CancelCalls("Ring");
        Assert.False(named.IsCallPending("Ring"));

        Assert.True(_a.SceneObject.SendNamed("Tell", "hello") && named.Told == "hello");
        // The name fits but a number isn't a string, so nothing is called and the answer is false.
        Assert.False(_a.SceneObject.SendNamed("Tell", 3));
    }
}
