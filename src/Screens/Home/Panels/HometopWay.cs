using Varno.Game.Home;

namespace Varno.Screens.Home;

/// <summary>Takes a way off the home screen as long as none of the screens it leads to exists. What a new player has no use for yet comes with a level; until then its place waits for it.</summary>
public sealed class HometopWay : Component
{
    [TemplateField] public List<string> screens = [];
    /// <summary>The feature with which it comes; without one it is always there.</summary>
    [TemplateField] public UIOpenChk.ChkUIEnum since = (UIOpenChk.ChkUIEnum)(-1);

    /// <summary>Whoever has nothing left to learn knows all ways.</summary>
    private bool HasCome => UIOpenChk.GetOpenState(since, out _) == UIOpenChk.OpenStateEnum.OPEN || Player.GetListTutorialBySave().Count == 0;

    protected override void OnCreated() => SceneObject.IsOn = screens.Exists(UIManager.HasScreen);

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.PLAYER_LEVEL_UP, Look);
        Look();
    }

    private void Look() => Transform.LocalScale = new(HasCome ? 1 : 0);
}
