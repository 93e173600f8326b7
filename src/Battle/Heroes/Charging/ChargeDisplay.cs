namespace Varno.Battle;

/// <summary>What is seen and heard while one skill charges.</summary>
internal sealed class ChargeDisplay(VarnoCharacter hero)
{
    private const int Idle = -1, Levels = 4;
    /// <summary>Things so far behind the fighters are drawn before them.</summary>
    private const float Behind = 1.6f, Waist = 0.9f;
    /// <summary>Closes around him when a level is reached.</summary>
    private static readonly string[] Rings = ["", "fxduring_chargeshot_000_start", "fxduring_chargeshot_001_start", "fxduring_chargeshot_001_start"];

    /// <summary>Gathers where a full charge will come out.</summary>
    private const string Gathers = "ChargeArm";
    private const int Full = 2;

    private ParticleSystem? _arm;
    private ParticleSystem?[]? _looks;
    private int _shown = Idle;

    public ChargeData Data = ChargeData.Default;
    public ChargeSounds? Sounds;
    public bool IsOn => _shown != Idle;

    /// <summary>Makes its effects, so that the first charge doesn't wait for them.</summary>
    public void Prepare()
    {
        if (_looks is not null || hero.ModelTransform is null) return;
        _looks = new ParticleSystem?[Levels];
        for (int level = 0; level < Levels; level++)
        {
            if (Data.NameOf(level) is { Length: > 0 } name) _looks[level] = Ready(name);
        }
        _arm = Ready(Gathers);
        foreach (string ring in Rings) FxManager.Instance.PreloadFx(ring, 2);
    }

    private ParticleSystem? Ready(string name)
    {
        SceneObject look = EffectLibrary.Build(name).Copy(hero.Transform);
        look.Layer = VarnoLayerManager.Instance.FxLayer;
        ParticleSystem? shown = look.Get<ParticleSystem>();
        shown?.Stop(how: ParticleStop.EmittingAndClear);
        return shown;
    }

    /// <summary>Behind him on the screen, wherever the camera stands: his pose tells what he is up to.</summary>
    private Vector3 Place
    {
        get
        {
            Vector3 body = hero.Transform.Position + Waist * Vector3.UnitY;
            Vector3 sight = body - (VarnoSceneManager.Instance.MainCamera?.Transform.Position ?? body - Vector3.UnitZ);
            return body + sight * (Behind / sight.Z);
        }
    }

    public void Show(int level)
    {
        if (Look(level) is { } look) look.Transform.Position = Place;
        if (level >= Full && _arm is not null)
        {
            _arm.Transform.Position = hero.Slots.Muzzle.Position;
            _arm.SceneObject.IsOn = !hero.Meshes.IsUnarmed;
        }
        if (level == _shown) return;
        Prepare();
        if (_shown == Idle && Sounds is { } charge) hero.PlaySE(charge.Sheet, charge.Loop);
        else Look(_shown)?.Stop(how: ParticleStop.EmittingAndClear);
        bool rises = level > Math.Max(_shown, 0);
        _shown = level;
        Look(level)?.Play();
        if (level >= Full) _arm?.Play();
        else _arm?.Stop(how: ParticleStop.EmittingAndClear);
        if (!rises) return;
        if (!hero.IsHidden) FxManager.Instance.Play(Rings[level], Place, Quaternion.Identity);
        if (level > 1 && Sounds is { } steps) hero.PlaySE((level == 2 ? steps.Level2 : steps.Level3).Sheet, (level == 2 ? steps.Level2 : steps.Level3).Cue);
    }

    private ParticleSystem? Look(int level) => level == Idle ? null : _looks?[level];

    public void End()
    {
        if (!IsOn) return;
        Look(_shown)?.Stop(how: ParticleStop.EmittingAndClear);
        _arm?.Stop(how: ParticleStop.EmittingAndClear);
        _shown = Idle;
        if (Sounds is { } charge) hero.PlaySE(charge.Sheet, charge.Stop);
    }
}
