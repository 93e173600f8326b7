namespace Varno.Screens.Home;

/// <summary>Names the stage of the story that the player has yet to clear.</summary>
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
        // Hard stages open only once the story has been told.
        STAGE_TABLE? next = Tables.GetListStageByType(StageType.Scenario).OrderBy(s => s.n_DIFFICULTY)
            .FirstOrDefault(s => Net.dicStage.GetValueOrDefault(s.n_ID)?.netStageInfo is null or { ClearCount: 0 });
        text.Value = next is null ? ""
            : $"{next.n_MAIN}-{next.n_SUB}  {VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.STAGETEXT_TABLE_DICT, next.w_NAME)}";
    }
}
