namespace Varno.Battle;

/// <summary>The camera of a battle.</summary>
public partial class CameraControl : Component
{
    /// <summary>Whom it follows.</summary>
    public Controller2D? Target { get; set; }

    /// <summary>What it draws into when the resolution is reduced.</summary>
    public RenderTexture? GetScreenRenderTarget() => Later.Call<RenderTexture?>();
}
