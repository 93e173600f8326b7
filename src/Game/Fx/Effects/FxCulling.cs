namespace Varno.Game;

/// <summary>Lets particle systems of a scene rest while nobody sees their place.</summary>
public sealed class FxCulling : Component
{
    [TemplateField] public ParticleSystem[] particleSystems = [];
    [TemplateField] public float cullingRadius = 10;

    private VisibilityGroup? _group;

    protected override void OnStarted()
    {
        if (VarnoSceneManager.Instance.GetBattleFxCamera()?._camera is not { } camera) return;
        _group = new(camera, Transform.Position, cullingRadius);
        _group.Changed += seen => FxManager.Instance.UpdateFx(particleSystems, seen);
    }

    protected override void OnRemoved() => _group?.Dispose();
}
