namespace Varno.Engine.Tests;

public class ClipTests
{
    private readonly Puppet _puppet = Puppet.Make();

    private static AnimationClip Read(string text)
    {
        List<string> faults = [];
        ClipLibrary.Read("t.clip", "clips t\n" + text, faults.Add);
        Assert.Empty(faults);
        return ClipLibrary.Find("t", "c")!;
    }

    private static float At(AnimationClip clip, string node, Channel channel, float frame) =>
        clip.Curves.Find(c => c.Node == node && c.Channel == channel)!.At(frame / ClipText.FramesPerSecond);

    [Theory]
    [InlineData("puppet", "osk@idle_loop", "idle_loop", 30)]
    [InlineData("puppet", "buster_wave", "wave", 30)]
    [InlineData("cousin", "wave", "wave", 60)]                                 // its own before its family's
    [InlineData("cousin", "saber_point_mid", "point_mid", 40)]                 // its temper's before its family's
    [InlineData("puppet", "ch022_skill_01_step2_crouch_start", "skill_01_start", 9)]
    [InlineData("puppet", "NAME_SKILL1_CASTING2", "skill_01_start", 9)]
    [InlineData("puppet", "skill_02_start", "skill_start", 8)]
    [InlineData("puppet", "EM001@skl07", "skill_03", 7)]                       // whoever has more than four begins again
    [InlineData("puppet", "skill_02_loop", "skill_02_loop", 15)]               // another phase is no stand-in
    [InlineData("puppet", "unheard_of_run_loop", "unheard_of_run_loop", 30)]
    [InlineData("puppet", "DEAD", "DEAD", 60)]
    public void The_best_clip_for_a_name(string model, string name, string expected, int frames)
    {
        AnimationClip clip = ClipLibrary.Best(model == "cousin" ? ["cousin", "puppet"] : ["puppet"], name);
        Assert.Equal((expected, frames), (clip.Name, (int)MathF.Round(clip.Length * 30)));
    }

    [Fact]
    public void What_nobody_authored_stays_missing_until_it_plays()
    {
        Assert.Null(ClipLibrary.Find("puppet", "ch001_wave"));
        Assert.Null(ClipLibrary.Find("puppet", "run_loop"));
        Assert.Equal("wave", ClipLibrary.Find("puppet", "launcher_wave")!.Name);
        Assert.Empty(ClipLibrary.StandIns);
        _puppet.Animator.Play("run_loop");
        Assert.Equal(["run_loop"], ClipLibrary.StandIns);
    }

    [Fact]
    public void An_override_keeps_the_name_and_goes_back_to_the_source()
    {
        AnimatorController source = ModelLibrary.Controller("puppet_states")!;
        var own = new OverrideController(source);
        _puppet.Animator.Controller = own;
        _puppet.Animator.Play("wave");
        Assert.Equal("puppet_states", own.Name);
        AnimationClip wave = ClipLibrary.Find("cousin", "wave")!;
        own["wave"] = new() { Name = "mine", Length = 4 };
        _puppet.Animator.Evaluate(2);
        Assert.Equal(0.5f, _puppet.Time);
        Assert.Equal("mine", _puppet.Animator.CurrentClip()!.Name);
        own["wave"] = null;
        _puppet.Animator.Evaluate(0);
        Assert.Equal("wave", _puppet.Animator.CurrentClip()!.Name);
    }

    [Fact]
    public void Poses_become_curves()
    {
        AnimationClip clip = Read("""
            pose a
              "L Arm" rx 10 rz 20
            pose b < a
              "L Arm" rx 50
            clip c 20
              key 0 a
              key 10 b mirror
              key 20 b
              "L Arm" rx 1
            """);
        Assert.Equal((11, 1, 51), (At(clip, "L Arm", Channel.RX, 0), At(clip, "L Arm", Channel.RX, 10), At(clip, "L Arm", Channel.RX, 20)));
        Assert.Equal((50, -20), (At(clip, "R Arm", Channel.RX, 10), At(clip, "R Arm", Channel.RZ, 10)));

        clip = Read("""
            pose still
              "L Arm" rx 5
            clip c 10 < c
              hold still
            """);
        Assert.Equal((5, 50), (At(clip, "L Arm", Channel.RX, 10), At(clip, "R Arm", Channel.RX, 5)));
        Assert.DoesNotContain(clip.Curves, c => c.Node == "L Arm" && c.Channel == Channel.RZ);
    }

    [Theory]
    [InlineData("Light .5 int=1", "", 0.5f, 1)]
    [InlineData("Glow FX_DUST,Head 1.6", "FX_DUST,Head", 1.6f, 0)]
    [InlineData("Shake .3,12,0", ".3,12,0", 0, 0)]
    public void An_event_has_a_text_and_numbers(string line, string text, float number, int whole)
    {
        ClipEvent read = Assert.Single(Read($"clip c 20\n  event 3 {line}\n").Events);
        Assert.Equal((text, number, whole), (read.Text, read.Float, read.Int));
    }

    [Fact]
    public void Loops_run_smoothly_over_their_seam()
    {
        AnimationClip clip = Read("clip c 20 loop\n Wheel rx 0:0 20:360\n A y 0:0 5:1 15:-1 20:0\n B = A +5");
        for (int i = 0; i <= 20; i++) Assert.Equal(18 * i, At(clip, "Wheel", Channel.RX, i), 2);
        Assert.Equal(At(clip, "A", Channel.Y, 0.5f), -At(clip, "A", Channel.Y, 19.5f), 3);
        Assert.Equal(1, At(clip, "B", Channel.Y, 10), 3);
        Assert.Equal(-1, At(clip, "B", Channel.Y, 20), 3);
    }

    [Fact]
    public void One_line_makes_the_four_clips_of_an_attack()
    {
        Read("pose back\n A rx -40\npose strike\n A rx 60\nattack bite back strike\nclip c 1");
        foreach ((string name, float first, float last) in new[] { ("bite", 0f, 0f), ("bite_start", 0, 60), ("bite_loop", 60, 60), ("bite_end", 60, 0) })
        {
            AnimationClip clip = ClipLibrary.Find("t", name)!;
            Assert.Equal((first, last), (At(clip, "A", Channel.RX, 0), At(clip, "A", Channel.RX, 99)));
            Assert.Equal(name == "bite_loop", clip.Loops);
        }
    }

    [Fact]
    public void Whoever_hangs_in_the_air_does_the_same_there_with_other_legs()
    {
        Read("pose aloft\n Leg rx 40\nclip thrust 10 stands hangs aloft\n Leg rx 0:0 10:5\n Arm rx 0:0 10:9\nclip c 1");
        AnimationClip ground = ClipLibrary.Find("t", "thrust")!, air = ClipLibrary.Find("t", "thrust_jump")!;
        Assert.Equal((true, 5, 9), (ground.Stands, At(ground, "Leg", Channel.RX, 10), At(ground, "Arm", Channel.RX, 10)));
        Assert.Equal((false, 40, 9), (air.Stands, At(air, "Leg", Channel.RX, 10), At(air, "Arm", Channel.RX, 10)));
    }

    [Theory]
    [InlineData("clip c", "t.clip:2: a clip needs its number of frames")]
    [InlineData("clip c 10\n  key 0 nobody", "t.clip:3: there is no pose \"nobody\"")]
    [InlineData("clip c 10\n  A rx 5:1 5:2", "t.clip:3: the keys of A don't run forward")]
    [InlineData("clip c 10\n  A rq 5", "t.clip:3: \"rq\" is no value of a node (x y z rx ry rz sx sy sz show)")]
    [InlineData("clip c 10 < nobody", "t.clip:2: there is no clip \"nobody\"")]
    public void A_fault_names_file_and_line_and_the_rest_counts(string text, string fault)
    {
        List<string> faults = [];
        ClipLibrary.Read("t.clip", "clips t\n" + text + "\nclip after 3", faults.Add);
        Assert.Equal([fault], faults);
        Assert.NotNull(ClipLibrary.Find("t", "after"));
    }
}
