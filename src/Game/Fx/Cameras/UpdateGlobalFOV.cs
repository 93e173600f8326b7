namespace Varno.Game;

/// <summary>Tells all shaders once how wide the main camera sees.</summary>
public sealed class UpdateGlobalFOV : Component
{
    protected override void OnStarted()
    {
        if (VarnoSceneManager.Instance.MainCamera is { } camera) Shaders.SetGlobal(Shaders.Id("cameraFOV"), camera.FieldOfView);
        Remove(this);
    }
}
