namespace Varno.Screens;

/// <summary>The map of the story's stages.</summary>
public class StoryStageSelectUI : VarnoUIBase
{
    public void Setup(bool restoreLastArea) => Later.Call();
}
