namespace Varno.Engine.Tests;

public class TemplateTests : EngineFixture
{
    internal enum Mood { Calm, Angry }

    [TemplateData]
    internal sealed class Wave
    {
        public int Count = 1;
        public float[] Times = [];
        public Transform? Gate;
    }

    internal sealed class Guard : Component
    {
        [TemplateField] private float _speed = 2;
        [TemplateField] public Mood Mood;
        [TemplateField] public Color Eyes = Color.Black;
        [TemplateField] public short Level;
        [TemplateField] public LayerMask Hits;
        [TemplateField] public Bounds Range;
        [TemplateField] public List<Vector3> Path = [];
        [TemplateField] public Transform? Home, Hand;
        [TemplateField] public SceneObject? Shot;
        [TemplateField] public Guard[] Friends = [];
        [TemplateField] public Wave Main = new() { Count = 5 };
        [TemplateField] public List<Wave> Waves = [];
        [Bound] public SceneObject? door;
        [Bound(Optional = true)] public Transform? roof;
        public float Speed => _speed;
    }

    private const string Arm = """
        <template>
          <Probe/>
          <node name="Hand" at="0 1 0"><Probe/></node>
        </template>
        """;

    private const string Post = """
        <template layer="Enemy" at="1 2 3" turn="0 180 0" size="2">
          <Guard speed="4.5" mood="angry" eyes="#FF0000" level="7" hits="Block SemiBlock" range="0 0 0; 2 2 2" path="0 0 0; 1 0 0" home="#gate" hand="Arm/Hand"
                 shot="template:Arm" friends="#mate; ." >
            <main times="1 2.5"/>
            <waves><wave count="3" gate="#gate"/><wave/></waves>
          </Guard>
          <node name="Mate" id="mate" off="true"><Guard><main count="9"/></Guard><node id="door"/></node>
          <node id="door"/>
          <node id="gate" at="5 0 0"/>
          <node use="Arm" name="Arm"><change node="Hand" layer="UI" at="0 2 0"><Probe ComponentEnabled="false"/></change><Probe/><Probe/></node>
        </template>
        """;

    [Fact]
    public void A_template_sets_everything_that_a_component_lets_it_set()
    {
        Templates.Add("units/Arm.template", Arm);
        Templates.Add("units/Post.template", Post);
        SceneObject post = Templates.Find("Post")!.Copy();
        Assert.Empty(Said);

        Assert.Equal(("Post(Clone)", Layers.Number("Enemy"), new Vector3(1, 2, 3), new Vector3(2)), (post.Name, post.Layer, post.Transform.Position, post.Transform.LocalScale));
        Guard guard = post.Get<Guard>()!, mate = post.Transform.Find("Mate")!.SceneObject.Get<Guard>()!;
        Assert.Equal((4.5f, Mood.Angry, new Color(1, 0, 0), (short)7), (guard.Speed, guard.Mood, guard.Eyes, guard.Level));
        Assert.Equal((Layers.Mask("Block", "SemiBlock"), new Bounds(default, new(2))), ((int)guard.Hits, guard.Range));
        Assert.Equal([default, Vector3.UnitX], guard.Path);
        Transform gate = post.Transform.Find("gate")!, hand = post.Transform.Find("Arm/Hand")!;
        Assert.Equal((gate, hand), (guard.Home, guard.Hand));
        Assert.Equal([mate, guard], guard.Friends);
        Assert.Equal("Arm", guard.Shot!.Name);
        Assert.Equal((5, 2.5f, 9), (guard.Main.Count, guard.Main.Times[1], mate.Main.Count));
        Assert.Equal([(3, gate), (1, null)], guard.Waves.Select(w => (w.Count, w.Gate)));
        Assert.Equal((post.Transform, post.Transform.Find("Mate")), (guard.door!.Transform.Parent, mate.door!.Transform.Parent));

        // The shared part keeps what nobody changes; a second component of a class is a new one.
        Assert.Equal((new Vector3(0, 2, 0), Layers.Number("UI"), false), (hand.LocalPosition, hand.SceneObject.Layer, hand.SceneObject.Get<Probe>()!.ComponentEnabled));
        Assert.Equal(2, hand.Parent!.SceneObject.GetAll<Probe>().Length);
        Assert.Equal(Vector3.UnitY, Templates.Find("Arm")!.Copy().Transform.Child(0).LocalPosition);
    }

    [Fact]
    public void Every_fault_is_told_with_its_line_and_the_rest_still_works()
    {
        var faults = new List<string>();
        SceneObject o = Assert.Single(TemplateReader.Read("bad.template", """
            <template colour="red">
              <Gaurd/>
              <Guard speed="fast" power="3" hits="Block Moon" home="#nowhere" hand="Body/Hand" shot="rig:nobody" main="3"/>
              <node layer="Moon" use="Nothing"/>
              <change node="Head"/>
              <node id="forgotten"/>
              <node id="door" at="1 2"/>
            </template>
            """, faults.Add));
        Assert.Equal(
        [
            "1: a node has no colour", "2: there is no component <Gaurd>", "3: Guard has no setting power", "3: hand: there is no node Body/Hand",
            "3: hits=\"Block Moon\" is no LayerMask", "3: home: there is no node #nowhere", "3: main=\"3\" is no Wave", "3: shot: there is no node rig:nobody", "3: speed=\"fast\" is no Single",
            "4: there is no layer Moon", "4: there is no template \"Nothing\"", "5: there is no node \"Head\" to change", "6: no class above has a field forgotten",
            "7: \"1 2\" is no Vector3",
        ], faults.Select(f => f["bad.template:".Length..]).Order(StringComparer.Ordinal));
        Assert.Same(o.Get<Guard>()!.door, o.Transform.Find("door")!.SceneObject);

        faults.Clear();
        Assert.Empty(TemplateReader.Read("torn.template", "<template>\n<node>\n</template>", faults.Add));
        Assert.StartsWith("torn.template:3:", Assert.Single(faults));
        Templates.Add("Snake.template", """<template><node use="Snake"/></template>""");
        Assert.NotNull(Templates.Find("Snake"));
        Assert.Contains(Said, s => s.Contains("Snake.template: the template contains itself"));
    }

    [Fact]
    public void All_of_a_scene_is_there_before_its_first_hook()
    {
        Templates.AddScene("scenes/yard.scene", """<scene><node name="a"><Probe/></node><node name="b"><Probe/></node><node name="c" off="true"><Probe/></node></scene>""");
        Scenes.Load("yard");
        Probe.Heard.Clear();
        Frames(2);
        Assert.StartsWith("a:created a:enabled b:created b:enabled a:started b:started", Probe.Take());
        Assert.Equal(["a", "b", "c"], Scenes.Active.Roots.Select(r => r.Name));
    }
}
