namespace Varno.Game.Tutorial;

/// <summary>Marks something that a lesson may point at, or leave as the only thing to touch.</summary>
public sealed class TutorialLockUIHelper : Component
{
    /// <summary>What shows the element; none for one that lies on a screen.</summary>
    [TemplateField] public Camera? _camera;
    private string _path = "";

    public Camera? UICamera => _camera;

    protected override void OnStarted()
    {
        _path = SceneObject.GetFullPath(true);
        TutorialUI.RegisterLockUIName(_path, this);
    }

    protected override void OnRemoved()
    {
        if (_path.Length > 0) TutorialUI.UnregisterLockUIName(_path);
    }
}
