namespace Varno.Game;

/// <summary>A camera with layers of its own: what it draws, no plain camera draws as well.</summary>
public abstract class VarnoCamera : Component
{
    [TemplateField] public Camera _camera = null!;
    private int cameraCullingMask = -1;

    protected override void OnCreated()
    {
        _camera ??= SceneObject.GetOrAdd<Camera>();
        cameraCullingMask = _camera.CullingMask;
    }

    protected override void OnStarted() => this.HearAlways(EventManager.ID.SCENE_INIT, ClearOtherCameraLayer);

    public void ClearOtherCameraLayer()
    {
        foreach (Camera c in VarnoSceneManager.FindObjectsOfTypeCustom<Camera>())
            if (c.SceneObject.Get<VarnoCamera>() is null) c.CullingMask &= ~cameraCullingMask;
    }
}

/// <summary>Draws the effects of a battle.</summary>
public sealed class BattleFxCamera : VarnoCamera
{
    protected override void OnStarted() => ClearOtherCameraLayer();
}

/// <summary>Draws the signs and bars in a battle.</summary>
public sealed class BattleGUICamera : VarnoCamera
{
    protected override void OnStarted() => ClearOtherCameraLayer();
}
