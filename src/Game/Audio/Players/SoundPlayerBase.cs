namespace Varno.Game;

/// <summary>A thing in a stage that sounds by itself: once, again and again, or while it is on the screen.</summary>
public class SoundPlayerBase : ChosenSound
{
    [TemplateField] public VarnoZorSource? SoundSource;

    private Renderer[] AllRenderers = [];
    private string s_acb = "", cuename = "";

    /// <summary>A sound has begun and is not over.</summary>
    public bool bSoundPlaying { get; private set; }

    protected override void OnStarted()
    {
        SoundSource ??= SceneObject.GetOrAdd<VarnoZorSource>();
        AllRenderers = SceneObject.GetAllBelow<Renderer>();
        StartRoutine(StartPlay());
    }

    protected override void OnRemoved() => SetStop();

    private IEnumerator<Wait?> StartPlay()
    {
        while (!IsBattleShown) yield return Wait.EndOfFrame;
        (s_acb, cuename) = Chosen;
        bSoundPlaying = true;
        switch (m_playType)
        {
            case SoundPlayType.Loop:
                SoundSource!.AddLoopSE(s_acb, cuename, f_loopTime, f_firstTime);
                break;
            case SoundPlayType.Visible:
                StartRoutine(PlayVisible());
                break;
            default:
                StartRoutine(PlayOnce());
                break;
        }
    }

    public void PlaySE() => SoundSource?.PlaySE(s_acb, cuename);
    public void PlayEndSE() => SoundSource?.PlaySE(End.Sheet, End.Cue);
    public bool bIsVisible() => Array.Exists(AllRenderers, r => Exists(r) && r.IsVisible);

    public void SetStop()
    {
        StopAllRoutines();
        bSoundPlaying = false;
    }

    protected virtual IEnumerator<Wait?> PlayOnce()
    {
        if (f_firstTime > 0) yield return Wait.Seconds(f_firstTime);
        PlaySE();
        bSoundPlaying = false;
    }

    protected virtual IEnumerator<Wait?> PlayVisible()
    {
        if (f_firstTime > 0) yield return Wait.Seconds(f_firstTime);
        for (bool seen = false; ;)
        {
            yield return Wait.EndOfFrame;
            if (seen == bIsVisible()) continue;
            seen = !seen;
            if (seen) PlaySE();
            else if (NeedEndSE) PlayEndSE();
        }
    }
}
