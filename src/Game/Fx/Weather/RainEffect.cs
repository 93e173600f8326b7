namespace Varno.Game;

/// <summary>Rain or snow that stays before the camera, falls as hard as it is told, and is heard as loudly.</summary>
public sealed class RainEffect : Component, IWeather
{
    private const float EachLevel = 0.25f, FadeTime = 2;
    /// <summary>A weak one sounds as if it were farther away: from here on nobody hears it.</summary>
    private const float Silent = 13, Louder = 5;

    [TemplateField] public ParticleSystem[] drops = [];
    /// <summary>A loop of the sheet for battles.</summary>
    [TemplateField] public string Sound { get; set; } = "";

    private float _now, _wanted;
    private SoundEmitter _source = null!;

    public void EffectSubjoin(int level, bool fade) => Change(level, fade);
    public void EffectLessen(int level, bool fade) => Change(level, fade);

    private void Change(int level, bool fade)
    {
        _wanted = Math.Clamp(level * EachLevel, 0, 1);
        if (!fade) Fall(_wanted);
    }

    protected override void OnStarted()
    {
        _source = new SceneObject("Heard").Add<SoundEmitter>();
        _source.Transform.SetParent(Transform, false);
        _source.MaxDistance = Silent - 0.1f;
        _source.Initial(VarnoSSType.BGM);
        Fall(_now);
        if (Sound.Length > 0) _source.PlaySE(AudioManager.BATTLE_SE, Sound);
    }

    protected override void OnFrame()
    {
        if (_now != _wanted) Fall(_now < _wanted ? Math.Min(_wanted, _now + GameTime.Delta / FadeTime) : Math.Max(_wanted, _now - GameTime.Delta / FadeTime));
        if (VarnoSceneManager.Instance.MainCamera is { } camera) Transform.Position = camera.Transform.Position with { Z = 0 };
    }

    private void Fall(float strength)
    {
        _now = strength;
        foreach (ParticleSystem d in drops) d.RateFactor = strength;
        if (Exists(_source)) _source.Transform.LocalPosition = new(0, Silent - Louder * strength, 0);
    }
}
