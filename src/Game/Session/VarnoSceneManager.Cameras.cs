namespace Varno.Game;

/// <summary>Finds the cameras of the present scene, and whatever else its objects carry.</summary>
public sealed partial class VarnoSceneManager
{
    private Camera? mainCamera;

    /// <summary>The camera that shows the scene itself; those of effects, signs and screens don't count.</summary>
    public Camera? MainCamera
    {
        get => Exists(mainCamera) ? mainCamera : mainCamera = Camera.All.FirstOrDefault(c => c.SceneObject.Get<VarnoCamera>() is null);
        set => mainCamera = value;
    }

    public static T[] FindObjectsOfTypeCustom<T>(bool includeInactive = false) where T : class => Scenes.FindAll<T>(includeInactive);

    private void ForgetCameras() => mainCamera = null;
}
