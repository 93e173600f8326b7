namespace Varno.Screens.Home;

/// <summary>Names the stage of the story that the player has yet to clear.</summary>
public sealed class NextStageText : Component
{
    protected override void OnEnabled()
    {
        GenericEventManager.Instance.AttachEvent(EventManager.ID.UPDATE_TOPBAR_DATA, Show);
        Show();
    }

    protected override void OnDisabled() => GenericEventManager.Instance.DetachEvent(EventManager.ID.UPDATE_TOPBAR_DATA, Show);

    private void Show()
    {
        // The answer that starts a stage comes while the page is being closed.
        if (SceneObject.Get<Text>() is not { } text) return;
        STAGE_TABLE? next = VarnoTableHelper.Instance.GetListStageByType(StageType.Scenario)
            .Find(s => PlayerNetManager.Instance.dicStage.GetValueOrDefault(s.n_ID)?.netStageInfo is null or { ClearCount: 0 });
        text.Value = next is null ? ""
            : $"{next.n_MAIN}-{next.n_SUB}  {VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.STAGETEXT_TABLE_DICT, next.w_NAME)}";
    }
}
