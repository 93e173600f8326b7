namespace Varno.Game;

/// <summary>Finds the cameras of the present scene, and whatever else its objects carry.</summary>
public sealed partial class VarnoSceneManager
{
    private Camera? mainCamera;

    /// <summary>The camera that shows the scene itself.</summary>
    public Camera? MainCamera
    {
        get => Exists(mainCamera) ? mainCamera : Camera.All.FirstOrDefault();
        set => mainCamera = value;
    }

    public static T[] FindObjectsOfTypeCustom<T>(bool includeInactive = false) where T : class => Scenes.FindAll<T>(includeInactive);

    private void ForgetCameras() => mainCamera = null;
}
