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
}
