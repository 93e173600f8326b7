namespace Varno.Content.Bosses;

/// <summary>Something that has its place in the dresser, and comes out to be looked at. Only then can it be hit, and only then it is awake.</summary>
public class VittPart : Component
{
    private const float Asleep = 0.12f, Wakes = 2;

    private Transform _box = null!;
    /// <summary>An eye, a flame or a row of teeth.</summary>
    private Transform? _life;
    private float _awake = Asleep;

    /// <summary>Where it is sent.</summary>
    public SentPart Way { get; private set; } = null!;
    /// <summary>What hurts whoever touches it.</summary>
    public CollideBullet Bite { get; private set; } = null!;
    /// <summary>What flashes when it is hit.</summary>
    public CharacterMaterial? Look { get; private set; }
    public Vector3 Place => Way.Place with { Z = 0 };

    protected override void OnCreated()
    {
        Way = SceneObject.GetOrAdd<SentPart>();
        _box = Transform.Find("Box")!;
        Bite = Transform.Find("Bite")!.SceneObject.Get<CollideBullet>()!;
        (Look, _life) = (SceneObject.Get<CharacterMaterial>(), Transform.FindDeep("Life"));
        _box.SceneObject.IsOn = false;
    }

    public void Come() => _box.SceneObject.IsOn = true;

    /// <summary>It is back on its shelf; when he comes anew, even if it was broken.</summary>
    public void Rest(bool whole = false)
    {
        _box.SceneObject.IsOn = false;
        Bite.BackToPool();
        if (whole) SceneObject.IsOn = true;
    }

    public void Break()
    {
        if (!SceneObject.IsOn) return;
        Rest();
        FxManager.Instance.Play("FX_BOSS_EXPLODE1", Place, Quaternion.Identity);
        SceneObject.IsOn = false;
    }

    protected override void OnFrame()
    {
        float step = Wakes * GameTime.Delta;
        _awake += Math.Clamp((_box.SceneObject.IsOn ? 1 : Asleep) - _awake, -step, step);
        _life?.LocalScale = new(1, _awake, 1);
    }
}
