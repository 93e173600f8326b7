namespace Varno.Content.Bosses;

/// <summary>An older glove of Hask's. When he loses a plate for it, it gets a hole: no more sparks, and a slower walk.</summary>
public sealed class OldOvenGlove : OvenGlove
{
    [Part("Patch")] private readonly Transform _patch = null!;

    /// <summary>It doesn't get as high any more.</summary>
    protected override int Tires => 1200;

    protected override void OnSpawned()
    {
        (Pace, HasSparks, _patch.SceneObject.IsOn) = (1, true, true);
        base.OnSpawned();
    }

    public void SetWeak(float pace)
    {
        FxManager.Instance.Play("FX_BOSS_EXPLODE1", _patch.Position, Quaternion.Identity);
        (Pace, HasSparks, _patch.SceneObject.IsOn) = (pace, false, false);
        if (Is(MainStatus.Thunder)) Go(MainStatus.Idle);
    }
}
