namespace Varno.Battle;

/// <summary>The camera of a battle.</summary>
public partial class CameraControl : Component
{
    public Controller2D? Target;
    public Vector3 FocusPosition;
    public float DesignFov, CameraMinRangeX, CameraMaxRangeX, CameraMinRangeY, CameraMaxRangeY;
    public void Init() => Later.Call();
    public void UpdateCameraFov(float fov) => Later.Call();
    public void CameraMove(Vector3 vDis) => Later.Call();
    public void StopCameraShake() => Later.Call();

    /// <summary>What it draws into when the resolution is reduced.</summary>
    public RenderTexture? GetScreenRenderTarget() => Later.Call<RenderTexture?>();
}
