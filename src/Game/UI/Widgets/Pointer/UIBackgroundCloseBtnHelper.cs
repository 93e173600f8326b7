namespace Varno.Game;

/// <summary>Closes the screen above with a touch on its background button.</summary>
public sealed class UIBackgroundCloseBtnHelper : Component
{
    protected override void OnStarted()
    {
        if (SceneObject.GetAbove<VarnoUIBase>() is { } screen) SceneObject.Get<Button>()!.Clicked.Add(screen.OnClickCloseBtn);
    }

    protected override void OnRemoved() => SceneObject.Get<Button>()?.Clicked.RemoveAll();
}
