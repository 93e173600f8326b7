using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>An effect out of a pool: shows itself, sounds, and goes back when its time is over.</summary>
public partial class FxBase : PoolBaseObject
{
    /// <summary>Seconds that it shows, unless the play says otherwise.</summary>
    [TemplateField] public float timeBackToPool = 1;
    [TemplateField] public bool useSE, useEndSE;
    /// <summary>Sounds at full volume, however far away.</summary>
    [TemplateField] public bool forcePlay;
    /// <summary>Pairs of a cue sheet and "cue", "cue,delay" or "cue,delay,period", in seconds; the last one repeats.</summary>
    [TemplateField] public string[] SEName = [], EndSEName = [];

    protected ParticleSystem? ps;
    private readonly List<ParticleSystem> _systems = [];
    /// <summary>A thing among the particles, such as a leaf to stand on.</summary>
    private SceneObject? _thing;
    private float _left;
    private bool _counts;

    public bool IsEnd { get; private set; } = true;
    protected Vector3 OriScale { get; private set; } = Vector3.One;
    protected StageFXParam? tStageFXParam { get; private set; }
    internal object? By => tStageFXParam?.By;

    /// <summary>Takes over what the text of an effect says.</summary>
    protected override void OnAttached()
    {
        if (SceneObject.Get<EffectInfo>() is not { } info) return;
        timeBackToPool = info.TimeBackToPool;
        (SEName, EndSEName) = (info.Sounds, info.EndSounds);
        (useSE, useEndSE) = (SEName.Length > 0, EndSEName.Length > 0);
    }

    protected override void OnCreated()
    {
        SceneObject.Layer = VarnoLayerManager.Instance.FxLayer;
        SceneObject.GetAllBelow(_systems, includeOff: true);
        ps = _systems.Count > 0 ? _systems[0] : null;
        _thing = SceneObject.GetBelow<Figure>()?.SceneObject;
        OriScale = Transform.LocalScale;
        ReadySounds();
        SceneObject.IsOn = false;
    }

    protected override void OnRemoved()
    {
        Tweens.CancelOwner(SceneObject);
        // Whatever it hung on is gone, and took it along.
        if (!IsParked && FxManager.HasInstance) FxManager.Instance.UnRegisterFxBase(this);
    }

    /// <summary>Starts it. The first parameter may be a <see cref="StageFXParam"/>.</summary>
    public virtual void Active(params object[] p_params)
    {
        IsEnd = false;
        tStageFXParam = p_params.Length > 0 ? p_params[0] as StageFXParam : null;
        Show();
        BackIn(SecondsOf(p_params));
        PlayStart();
    }

    protected void Show()
    {
        SceneObject.IsOn = true;
        if (_thing is not null) _thing.IsOn = true;
        ps?.Play();
    }

    protected float SecondsOf(object[] p_params) => p_params.Length > 0 && p_params[0] is StageFXParam { fPlayTime: > 0 } given ? given.fPlayTime : timeBackToPool;

    /// <summary>Counts anew until it goes back. The count stands still in a pause, and while something above hides it.</summary>
    protected void BackIn(float seconds) => (_left, _counts) = (seconds, true);

    protected override void OnFrame()
    {
        if (!_counts || VarnoGameManager.Instance.IsGamePause) return;
        if (_left > 0)
        {
            _left -= GameTime.Delta;
            return;
        }
        _counts = false;
        TimeIsUp();
    }

    protected virtual void TimeIsUp() => BackToPool();

    public override void BackToPool()
    {
        if (IsParked) return;
        IsEnd = true;
        _counts = false;
        ps?.Stop();
        SceneObject.IsOn = false;
        Tweens.CancelOwner(SceneObject);
        ForgetLooks();
        base.BackToPool();
        Transform.LocalScale = OriScale;
        FxManager.Instance.UnRegisterFxBase(this);
        StopLoops();
        PlayEnd();
        tStageFXParam = null;
    }

    /// <summary>Gives off less and less for that long, then lets what is left fade as long again. A beam or a glow goes out at once, and a thing is gone.</summary>
    public void StopEmittingBackToPool(float fWaitTime)
    {
        if (IsParked) return;
        ps?.FadeLasting();
        if (_thing is not null) _thing.IsOn = false;
        StartRoutine(RoutineHelper.TweenFloatCoroutine(1, 0, fWaitTime, SetRate, () => ps?.Stop()));
        StartRoutine(RoutineHelper.TweenFloatCoroutine(0, 1, 2 * fWaitTime, null, BackToPool));
    }

    private void SetRate(float factor)
    {
        if (ps is not null) ps.RateFactor = factor;
    }

    /// <summary>Holds all of its particles, or lets go on what was held.</summary>
    public void Freeze(bool on) => FxManager.Freeze(_systems, on);
}
