namespace Varno.Battle.Tests;

public class StageTests : EngineFixture
{
    [Fact]
    public void A_stage_runs_as_long_as_its_scene_lasts()
    {
        Assert.Null(StageResManager.GetStageUpdate());
        StageUpdate stage = new SceneObject("StageUpdate").Add<StageUpdate>();
        Assert.Same(stage, StageResManager.GetStageUpdate());
        Scenes.Load("next");
        Frames(3);
        Assert.Null(StageResManager.GetStageUpdate());
    }
}
