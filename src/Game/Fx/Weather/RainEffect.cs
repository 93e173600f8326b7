namespace Varno.Game;

/// <summary>Rain that stays before the camera and falls as hard as it is told.</summary>
public sealed class RainEffect : Component, IWeather
{
    private const float EachLevel = 0.25f, FadeTime = 2;

    [TemplateField] public ParticleSystem[] drops = [];

    private float _now, _wanted;

    public void EffectSubjoin(int level, bool fade) => Change(level, fade);
    public void EffectLessen(int level, bool fade) => Change(level, fade);

    private void Change(int level, bool fade)
    {
        _wanted = Math.Clamp(level * EachLevel, 0, 1);
        if (!fade) Fall(_wanted);
    }

    protected override void OnStarted() => Fall(_now);

    protected override void OnFrame()
    {
        if (_now != _wanted) Fall(_now < _wanted ? Math.Min(_wanted, _now + GameTime.Delta / FadeTime) : Math.Max(_wanted, _now - GameTime.Delta / FadeTime));
        if (VarnoSceneManager.Instance.MainCamera is { } camera) Transform.Position = camera.Transform.Position with { Z = 0 };
    }

    private void Fall(float strength)
    {
        _now = strength;
        foreach (ParticleSystem d in drops) d.RateFactor = strength;
    }
}
