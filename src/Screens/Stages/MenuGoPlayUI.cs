using Varno.Game.Events;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Stages;

/// <summary>A short menu of everything that can be played. It goes when the scene does.</summary>
public class MenuGoPlayUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_MenuGoPlay");

    protected override void OnEnabled() => this.Hear(EventManager.ID.SWITCH_SCENE, Clear);

    private void Clear() => OnClickCloseBtn();

    public void OnClickBtnStory()
    {
        PlayUISE(SystemSE.SELECT);
        UI.Open(StageScreens.Story, map => map.Setup(true));
    }

    public void OnClickBtnEvent() => UIManager.Instance.NotOpenMsgUI();

    /// <summary>The list opens once this menu has closed, in place of whatever was to follow it.</summary>
    public void OnClickBtnMultiplay()
    {
        closeCB = () => UI.Open(RoomScreens.Coop, stages => stages.Setup());
        base.OnClickCloseBtn();
    }

    public void OnClickBtnChallenge() => UI.Open(EventScreens.Rematch, hub => hub.Setup());
}
