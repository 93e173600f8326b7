using Varno.Screens.Rooms;

namespace Varno.Screens.Stages;

/// <summary>A short menu of everything that can be played. It goes when the scene does.</summary>
public class MenuGoPlayUI : VarnoUIBase
{
    protected override void OnEnabled() => GenericEventManager.Instance.AttachEvent(EventManager.ID.SWITCH_SCENE, Clear);
    protected override void OnDisabled() => GenericEventManager.Instance.DetachEvent(EventManager.ID.SWITCH_SCENE, Clear);

    private void Clear() => OnClickCloseBtn();

    public void OnClickBtnStory()
    {
        PlayUISE(SystemSE.SELECT);
        UIManager.Instance.LoadUI<StoryStageSelectUI>("UI_StoryStageSelect", ui => ui.Setup(true));
    }

    public void OnClickBtnEvent() => UIManager.Instance.NotOpenMsgUI();

    /// <summary>The list opens once this menu has closed, in place of whatever was to follow it.</summary>
    public void OnClickBtnMultiplay()
    {
        closeCB = () => UIManager.Instance.LoadUI<CoopStageSelectUI>("UI_CoopStageSelectUI", ui => ui.Setup());
        base.OnClickCloseBtn();
    }

    public void OnClickBtnChallenge() => UIManager.Instance.LoadUI<VarnoUIBase>("UI_BossChallenge");
}
