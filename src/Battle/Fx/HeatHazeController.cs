namespace Varno.Battle;

/// <summary>Hot air before the fighter whom the camera follows; behind him it is hidden.</summary>
public sealed class HeatHazeController : Component
{
    [TemplateField] public bool m_runtimeVisibilityCheck;

    private ParticleRenderer? m_particleSystemRenderer;
    private CameraControl? m_cameraControl;

    protected override void OnStarted()
    {
        m_particleSystemRenderer = SceneObject.Get<ParticleRenderer>();
        m_cameraControl = VarnoSceneManager.Instance.MainCamera?.SceneObject.Get<CameraControl>();
        if (m_particleSystemRenderer is null || m_cameraControl is null) return;
        StartRoutine(CheckVisibility());
    }

    private IEnumerator<Wait?> CheckVisibility()
    {
        while (m_cameraControl!.Target == null) yield return CoroutineDefine._waitForEndOfFrame;
        do
        {
            if (m_cameraControl.Target is { } target && Exists(target)) m_particleSystemRenderer!.ComponentEnabled = Transform.Position.Z <= target.Transform.Position.Z;
            yield return CoroutineDefine._1sec;
        }
        while (m_runtimeVisibilityCheck);
    }
}
