namespace Varno.Game;

/// <summary>An effect over the whole picture of a camera.</summary>
public abstract class CameraEffectControllerBase : Component
{
    public abstract void Initialize(Camera? camera);
    public abstract void Play();
    public abstract void Stop();
    public abstract bool IsPlaying();
}

/// <summary>Particles that fall or drift before a camera.</summary>
public sealed class CameraRainEffectController : CameraEffectControllerBase
{
    [TemplateField] public ParticleSystem fx = null!;

    public override void Initialize(Camera? camera)
    {
        if (camera is null) return;
        Transform.SetParent(camera.Transform);
        Transform.Position = camera.Transform.Position;
    }

    public override void Play() => fx.Play();
    public override void Stop() => fx.Stop();
    public override bool IsPlaying() => fx.IsPlaying;
}

/// <summary>Everything turns into coarse squares: one still sees that something comes, but not what.</summary>
public sealed class CameraCoarseController : CameraEffectControllerBase
{
    private CoarsePicture? _picture;

    public override void Initialize(Camera? camera)
    {
        _picture = camera?.SceneObject.GetOrAdd<CoarsePicture>();
        Stop();
    }

    public override void Play() => Show(true);
    public override void Stop() => Show(false);
    public override bool IsPlaying() => _picture is { ComponentEnabled: true };

    private void Show(bool on)
    {
        if (_picture is not null) _picture.ComponentEnabled = on;
    }
}
