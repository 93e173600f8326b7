namespace Varno.Game;

/// <summary>Shows a layout that belongs to its scene, not to the stack of screens.</summary>
public sealed class ScreenOfScene : Component
{
    [TemplateField] public string layout = "";

    protected override void OnStarted()
    {
        if (Layouts.Create<Component>(layout, Transform) is null) Log.Error($"the scene has no layout {layout}");
    }
}
