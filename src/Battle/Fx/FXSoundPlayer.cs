namespace Varno.Battle;

/// <summary>Gives an effect its sound: it begins with the effect, and may repeat while the effect lasts.</summary>
public class FXSoundPlayer : ChosenSound, IManagedUpdateBehavior
{
    /// <summary>A custom sound plays at full volume, and a repeated one also out of range.</summary>
    [TemplateField] public bool ForceVolume;

    private VarnoZorSource? _source;
    private ParticleSystem? mFX;
    private bool fxPlaying;

    /// <summary>The emitter. Whoever owns the effect may lend its own.</summary>
    public VarnoZorSource SoundSource
    {
        get
        {
            if (Exists(_source)) return _source;
            if (SceneObject.Get<VarnoZorSource>() is { } own) return _source = own;
            _source = SceneObject.Add<VarnoZorSource>();
            _source.Initial(VarnoSSType.ENEMY);
            return _source;
        }
        set
        {
            if (SceneObject.Get<VarnoZorSource>() is { } own && own != value) Remove(own);
            _source = value;
        }
    }

    protected override void OnEnabled()
    {
        mFX = SceneObject.GetBelow<ParticleSystem>(includeOff: true);
        UpdateManager.Instance.AddUpdate(this);
    }

    protected override void OnDisabled()
    {
        UpdateManager.Instance.RemoveUpdate(this);
        Follow(false);
    }

    public void UpdateFunc() => Follow(Exists(mFX) && mFX.IsPlaying);

    private void Follow(bool playing)
    {
        if (fxPlaying == playing) return;
        fxPlaying = playing;
        if (!playing) StopPlay();
        else if (IsBattleShown) Begin();
    }

    protected void Begin()
    {
        if (m_playType == SoundPlayType.Loop) StartRoutine(PlayLoop());
        else if (f_firstTime > 0) StartRoutine(PlayOnce());
        else PlaySE();
    }

    public void PlaySE()
    {
        if (UpdateManager.Instance.Pause) return;
        (string sheet, string cue) = Chosen;
        if (m_acbType == ZorType.custom && ForceVolume) SoundSource.ForcePlaySE(sheet, cue);
        else SoundSource.PlaySE(sheet, cue);
    }

    protected IEnumerator<Wait?> PlayOnce()
    {
        yield return Wait.Seconds(f_firstTime);
        PlaySE();
    }

    protected virtual IEnumerator<Wait?> PlayLoop()
    {
        if (f_firstTime > 0) yield return Wait.Seconds(f_firstTime);
        var pause = Wait.Seconds(f_loopTime);
        while (true)
        {
            if (ForceVolume || SoundSource.IsSounding) PlaySE();
            yield return pause;
        }
    }

    public void StopPlay()
    {
        StopAllRoutines();
        if (NeedEndSE && m_acbType == ZorType.custom) SoundSource.PlaySE(End.Sheet, End.Cue);
    }
}
