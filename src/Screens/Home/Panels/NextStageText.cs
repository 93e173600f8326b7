using Varno.Screens.Stages;

namespace Varno.Screens.Home;

/// <summary>Names the stage of the story that waits for the player.</summary>
public sealed class NextStageText : Component
{
    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.UPDATE_TOPBAR_DATA, Show);
        Show();
    }

    private void Show()
    {
        if (!Exists(this) || SceneObject.Get<Text>() is not { } text) return;
        text.Value = StoryMap.Next is not { } next ? Texts.GetStr("HOME_MISSION_DONE")
            : $"{(next.n_DIFFICULTY == StoryMap.Hard ? Texts.GetStr("STAGE_HARD") + "  " : "")}{next.n_MAIN}-{next.n_SUB}  {StageTexts.Name(next)}";
    }
}
