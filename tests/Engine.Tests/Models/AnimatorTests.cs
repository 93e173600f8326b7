namespace Varno.Engine.Tests;

public class AnimatorTests
{
    private readonly Puppet _puppet = Puppet.Make();
    private Animator Animator => _puppet.Animator;

    private static int Id(string name) => NameHash.Of(name);

    [Theory]
    [InlineData("idle", 2.3f)]      // loops
    [InlineData("wave", 2.3f)]      // plays once; its time counts on, because phases of fights wait for it
    [InlineData("roll", 4.6f)]      // counts plays of the start clip, also while the loop that follows it plays
    [InlineData("nobody_made_this_run_loop", 2.3f)]
    public void Time_counts_plays_and_never_wraps_or_stops(string state, float expected)
    {
        Animator.Play(state);
        for (int i = 0; i < 23; i++) Animator.Evaluate(0.1f);
        Assert.Equal(expected, _puppet.Time, 3);
    }

    [Fact]
    public void A_new_state_counts_and_shows_at_once()
    {
        Animator.Evaluate(0.7f);
        Animator.Play(Id("wave"), 0, 0.5f);
        Assert.True(Animator.Current().IsNamed("wave"));
        Assert.Equal(0.5f, _puppet.Time);
        Assert.Equal(2.5f, _puppet["Bip"].Position.Y, 3);
        Animator.ComponentEnabled = false;
        EngineHost.RunFrame(0.1f);
        Assert.Equal((0.5f, 2.5f), (_puppet.Time, _puppet["Bip"].Position.Y));
    }

    [Fact]
    public void Playing_with_a_time_restarts_and_without_one_goes_on()
    {
        Animator.Play("wave");
        Animator.Evaluate(0.6f);
        Animator.Play("wave");
        Assert.Equal(0.6f, _puppet.Time, 3);
        Animator.Play(Id("wave"), 0, 0);
        Assert.Equal(0, _puppet.Time);

        // Numbers without a name leave everything as it is.
        Animator.Evaluate(0.4f);
        Animator.Play(0, 0, 0);
        Animator.Play(123456789, 0, 0);
        Assert.True(Animator.Current().IsNamed("wave"));
        Assert.Equal(0.4f, _puppet.Time, 3);
    }

    [Fact]
    public void Speed_0_holds_everything_and_game_time_moves_it_on()
    {
        Animator.Play("wave");
        Animator.Speed = 0;
        EngineHost.RunFrame(0.1f);
        Assert.Equal(0, _puppet.Time);
        Animator.Speed = 0.5f;
        EngineHost.RunFrame(0.1f);
        Assert.Equal(0.05f, _puppet.Time, 4);
        Assert.Equal(0.5f, Animator.Speed);
    }

    [Theory]
    [InlineData("idle", 0.1f, "first middle first middle first")]
    [InlineData("idle", 0.5f, "first middle first middle first")]
    [InlineData("idle", 2.1f, "first middle first middle first")]         // one frame over several plays
    [InlineData("wave", 0.1f, "last")]
    [InlineData("roll", 0.1f, "start loop loop")]                         // the loop begins at half a second
    [InlineData("roll", 2.1f, "start loop loop")]
    public void Events_come_once_in_order_however_long_the_frames(string state, float frame, string expected)
    {
        Animator.Play(state);
        for (float left = 2.05f; left > 0; left -= frame) Animator.Evaluate(Math.Min(left, frame));
        Assert.Equal(expected.Split(' '), _puppet.Said);
    }

    [Fact]
    public void An_event_that_changes_the_state_ends_the_old_ones_events()
    {
        _puppet.Hears = what => { if (what == "first") Animator.Play("wave"); };
        Animator.Play("idle");
        Animator.Evaluate(0.9f);
        Assert.Equal(["first"], _puppet.Said);
        Assert.Equal(0, _puppet.Time);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.25f, 0.7071f)]
    [InlineData(0.5f, 0)]
    [InlineData(1, -1)]
    [InlineData(7, -1)]
    public void Three_clips_blend_by_a_number(float direction, float forward)
    {
        Animator.SetFloat(Id("fDirection"), direction);
        Animator.Play("point");
        Assert.Equal(forward, _puppet["L Hand"].Position.Z, 3);
    }

    [Fact]
    public void A_weapon_of_the_right_hand_gives_the_same_picture_with_the_other_hand()
    {
        Animator.Play("held");
        Animator.SetFloat(Id("fEquip"), 1);
        Animator.Evaluate(0.25f);
        Vector3 seen = _puppet["L Hand"].Position, other = _puppet["R Hand"].Position;
        Hold(4, "R Hand", "L Hand");
        Hold(1, "L Hand", "R Hand");

        void Hold(int equip, string near, string far)
        {
            Animator.SetFloat(Id("fEquip"), equip);
            Animator.Evaluate(0);
            Assert.Equal(0.25f, _puppet.Time);                            // another weapon goes on where the state was
            Assert.InRange(Vector3.Distance(seen, _puppet[near].Position), 0, 0.001f);
            Assert.InRange(Vector3.Distance(other, _puppet[far].Position), 0, 0.001f);
        }
    }

    [Fact]
    public void What_a_clip_does_with_the_whole_body_ends_with_it()
    {
        Animator.SetFloat(Id("fEquip"), 1);
        Animator.Play("point");
        Transform body = _puppet["Bip"];
        (Vector3 place, Quaternion turn) = (body.LocalPosition, body.LocalRotation);
        foreach (string moves in (string[])["wave", "held"])
        {
            Animator.Play(moves);
            Animator.Evaluate(0.5f);
            Assert.NotEqual((place, turn), (body.LocalPosition, body.LocalRotation));
            Animator.Play("point");
            Assert.Equal((place, turn), (body.LocalPosition, body.LocalRotation));
        }

        // Whoever places it himself finds it there.
        body.LocalPosition = new(5, 5, 5);
        Animator.Evaluate(0.1f);
        Assert.Equal(new Vector3(5, 5, 5), body.LocalPosition);
    }

    [Fact]
    public void States_follow_numbers_triggers_and_their_own_end()
    {
        Animator.Play("once");
        Animator.Evaluate(1.05f);
        Assert.True(Animator.Current().IsNamed("idle"));

        Animator.SetInt(Id("NowStatus"), 3);
        Animator.Evaluate(0.1f);
        Assert.True(Animator.Current().IsNamed("busy"));
        Animator.SetTrigger(Id("wink"));
        Animator.Evaluate(0.5f);
        Assert.True(Animator.Current(1).IsNamed("wink"));
        Assert.Equal(0.5f, _puppet.Time, 3);                              // the lower layer isn't disturbed
        Animator.Evaluate(0.6f);
        Assert.Equal(2, Animator.GetInt(Id("NowStatus")));
        Assert.True(Animator.Current().IsNamed("alarm"));
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        int[] states = [Id("idle"), Id("roll"), Id("point")];
        void Play()
        {
            for (int i = 0; i < 60; i++)
            {
                Animator.Play(states[i / 10 % 3], 0, 0);
                Animators.Step();
            }
        }
        _puppet.ComponentEnabled = false;
        _puppet.SceneObject.Components.Remove(_puppet);                   // listeners may allocate
        Play();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Play();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
