namespace Varno.Engine.Tests;

/// <summary>A model with a few joints and short clips, whose animator runs by hand: one second is ten frames of a tenth.</summary>
internal sealed class Puppet : Component
{
    private const string Rig = """
        rig puppet
        node Bip @ 0 1 0
        pair "L Arm" < Bip @ .5 0 0
        pair "L Hand" < "L Arm" @ 0 -1 0
        pair "L Leg" < Bip @ .2 0 0
          sole @ 0 -1 0
        rig cousin : puppet
        rig short : puppet
        pair "L Leg" < Bip @ .2 0 0
          sole @ 0 -.5 0
        """;

    private const string Clips = """
        clips puppet
        pose up
          "L Arm" rx 180
        clip idle_loop 30 loop
          Bip x 0:0 15:1 30:0
          event 0 Say first
          event 15 Say middle
        clip wave 30
          Bip y 0:0 30:3
          event 30 Say last
        clip roll_start 15
          event 6 Say start
        clip roll_loop 30 loop
          Bip z 0:0 15:1 30:0
          event 3 Say loop
        clip point_mid 30 aims up up
          "L Arm" rx 0
        clip point_up 30
          "L Arm" rx -90
        clip point_down 30
          "L Arm" rx 90
        clip skill_01_start 9
        clip skill_start 8
        clip skill_03 7
        clip saber_rest 30
          Bip ry 10
          "L Arm" rx -90 ry 20 rz 30
        clip buster_rest < saber_rest
        clips cousin : puppet
        clip wave 60
        temper merry cousin
        clips merry : puppet
        clip wave 50
        clip point_mid 40
        """;

    private const string Controllers = """
        controller puppet_states
        state idle   idle_loop
        state wave   wave
        state roll   roll_start > roll_loop
        state point  blend fDirection point_*
        state held   {w}_rest held
        state once   wave next idle
        state alarm  idle_loop when NowStatus=2
        state busy   wave when NowStatus=3 end set NowStatus=2
        layer 1
        state open   eye_open
        state wink   eye_wink when wink=1
        """;

    public readonly List<string> Said = [];
    public Action<string>? Hears;

    public Animator Animator = null!;

    public static Puppet Make(string model = "puppet", string controller = "puppet_states")
    {
        Statics.Reset();
        List<string> faults = [];
        ModelLibrary.ReadRigs("puppet.rig", Rig, faults.Add);
        ClipLibrary.Read("puppet.clip", Clips, faults.Add);
        ModelLibrary.ReadControllers("puppet.controller", Controllers, faults.Add);
        Assert.Empty(faults);
        SceneObject o = ModelLibrary.Build(model)!.Copy();
        var puppet = o.Add<Puppet>();
        puppet.Animator = o.Add<Animator>();
        puppet.Animator.Controller = ModelLibrary.Controller(controller);
        return puppet;
    }

    public Transform this[string node] => Transform.FindDeep(node)!;
    public float Time => Animator.Current().NormalizedTime;

    public void Say(string what)
    {
        Said.Add(what);
        Hears?.Invoke(what);
    }
}
