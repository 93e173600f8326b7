namespace Varno.Screens.Home;

/// <summary>Takes a way off the home screen as long as none of the screens it leads to exists.</summary>
public sealed class HometopWay : Component
{
    [TemplateField] public List<string> screens = [];

    protected override void OnCreated() => SceneObject.IsOn = screens.Exists(UIManager.HasScreen);
}
