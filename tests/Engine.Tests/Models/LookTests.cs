namespace Varno.Engine.Tests;

public class LookTests : EngineFixture
{
    [Fact]
    public void Other_looks_change_only_the_colours_they_state()
    {
        ModelLibrary.ReadRigs("cup.rig", """
            rig test_cup
            colors a=#FF0000 b=#0000FF
            look b=#00FF00!
            node Body
              ball .3 .3 .3 a
            rig test_mug : test_cup
            colors a=#FFFFFF
            """);
        Figure mug = ModelLibrary.Build("test_mug")!.Copy().Get<Figure>()!;
        SkinnedRenderer body = mug.SceneObject.GetBelow<SkinnedRenderer>()!;
        Assert.Equal(new(0, 0, 1, 0), mug.ColorsOf(body)[1]);
        var block = new PropertyBlock();
        block.Set(Shaders.Id("_MainTex"), Assert.Single(mug.Looks));
        body.SetProperties(block);
        Assert.Equal([new(1, 1, 1, 0), new(0, 1, 0, 1)], mug.ColorsOf(body)[..2]);
    }

    /// <summary>Each shader has its own name for what crumbles away; some count up, some down.</summary>
    [Theory]
    [InlineData("_DissolveValue", 0.4f, 0.4f)]
    [InlineData("_Phase", 0.75f, 0.25f)]
    [InlineData("_Phase", 0, 1)]
    [InlineData("_Threshold", 0.3f, 0.3f)]
    [InlineData("_Dissolver_amount", 8, 1)]
    [InlineData("_Color", 0.3f, 0)]
    public void What_crumbles_is_gone_by_any_name(string name, float value, float gone)
    {
        var wall = new SceneObject("wall").Add<MeshRenderer>();
        wall.Material.Set(Shaders.Id(name), value);
        Assert.Equal(gone, wall.Gone);
        var block = new PropertyBlock();
        block.Set(Shaders.Id(name), value);
        var other = new SceneObject("other").Add<MeshRenderer>();
        other.SetProperties(block);
        Assert.Equal(gone, other.Gone);
    }
}
