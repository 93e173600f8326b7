namespace Varno.Engine.Tests;

public class PostureTests
{
    [Fact]
    public void A_foot_stays_on_the_ground_while_a_clip_stands()
    {
        Puppet puppet = Puppet.Make();
        ClipLibrary.Read("t.clip", """
            clips puppet
            clip stride 30 loop stands
              "L Leg" rx 60
              "R Leg" rx -60
              Bip y 0:0 15:.3 30:0
            """);
        puppet.Animator.Play("stride");
        Assert.Equal(0.5f, puppet["Bip"].Position.Y, 3);
        puppet.Animator.Evaluate(0.5f);
        Assert.Equal(0.8f, puppet["Bip"].Position.Y, 3);                       // a height in the clip lifts the soles off
    }

    /// <summary>Whoever has shorter legs than the base stands on them, not above the ground.</summary>
    [Fact]
    public void Own_soles_replace_those_of_the_base()
    {
        Puppet puppet = Puppet.Make("short");
        ClipLibrary.Read("t.clip", """
            clips puppet
            clip stand 30 loop stands
              "L Leg" rx 0
            """);
        puppet.Animator.Play("stand");
        Assert.Equal(0.5f, puppet["Bip"].Position.Y, 3);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_loose_part_trails_behind_and_comes_to_rest(int mirror)
    {
        Statics.Reset();
        var body = new SceneObject("body");
        body.Transform.LocalScale = new(mirror, 1, 1);
        var tail = new SceneObject("tail");
        tail.Transform.SetParent(body.Transform, keepWorld: false);
        SpringNode spring = tail.Add<SpringNode>();
        spring.Tip = new(0, -1, 0);
        Vector3 Tip() => tail.Transform.ToWorld(spring.Tip) - tail.Transform.Position;
        void Run(int frames, float speed)
        {
            for (int i = 0; i < frames; i++)
            {
                body.Transform.Position += new Vector3(speed / 60, 0, 0);
                EngineHost.RunFrame(1 / 60f);
            }
        }

        Run(2, 0);
        Run(12, 6);
        Assert.InRange(Tip().X, -0.95f, -0.2f);
        Run(120, 0);
        Assert.Equal(0, Tip().X, 2);                                           // nobody else poses it, and still it finds back
        body.Transform.Position += new Vector3(100, 0, 0);
        Run(1, 0);
        Assert.Equal(0, Tip().X, 2);                                           // a jump across the stage is no movement
    }

    [Fact]
    public void An_aim_solver_points_as_far_as_its_weight_says()
    {
        Statics.Reset();
        var eye = new SceneObject("eye");
        var target = new SceneObject("target");
        target.Transform.Position = new(5, 0, 0);
        AimSolver solver = eye.Add<AimSolver>();
        solver.Target = target.Transform;
        solver.Weight = 0;
        EngineHost.RunFrame(0.01f);
        Assert.Equal(1, eye.Transform.Forward.Z, 3);
        solver.Weight = 1;
        EngineHost.RunFrame(0.01f);
        Assert.Equal(1, eye.Transform.Forward.X, 3);
    }

    [Fact]
    public void An_armature_does_what_its_clips_ask_for()
    {
        Puppet puppet = Puppet.Make();
        puppet.Animator.ComponentEnabled = false;
        var armature = puppet.SceneObject.Add<Armature>();
        armature.Animations = ["idle_loop"];
        armature.Play("idle_loop", 2);
        for (int i = 0; i < 25; i++) EngineHost.RunFrame(0.1f);
        Assert.Equal(4, puppet.Said.Count);
        Assert.False(armature.IsPlaying);
    }
}
