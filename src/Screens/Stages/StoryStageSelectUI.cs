namespace Varno.Screens.Stages;

/// <summary>The map of the story's stages.</summary>
public class StoryStageSelectUI : VarnoUIBase, IStoryScreen
{
    public int TargetArea { get; set; }
    public int TargetDifficulty { get; set; }

    public void Setup(bool restoreLastArea) => Later.Call();
}
