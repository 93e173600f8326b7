using System.Globalization;

namespace Varno.Game;

/// <summary>What an effect sounds like.</summary>
public partial class FxBase
{
    /// <summary>One of its cues; with a period it repeats.</summary>
    private readonly record struct Cue(string Sheet, string Name, float Delay, float Period);

    protected SoundEmitter? SoundSource { get; private set; }
    private Cue[] _startCues = [], _endCues = [];
    private bool hasPLoop;

    private void ReadySounds()
    {
        if (!useSE && !useEndSE) return;
        if (useSE) _startCues = Read(SEName);
        if (useEndSE) _endCues = Read(EndSEName);
        SoundSource = SceneObject.GetOrAdd<SoundEmitter>();
        SoundSource.Initial(VarnoSSType.HIT);
    }

    private static Cue[] Read(string[] pairs)
    {
        var cues = new Cue[pairs.Length / 2];
        for (int i = 0; i < cues.Length; i++)
        {
            string[] spec = pairs[2 * i + 1].Split(',');
            cues[i] = new(pairs[2 * i], spec[0], Seconds(spec, 1), Seconds(spec, 2));
        }
        return cues;

        static float Seconds(string[] spec, int at) =>
            at < spec.Length && float.TryParse(spec[at], NumberStyles.Float, CultureInfo.InvariantCulture, out float seconds) ? seconds : 0;
    }

    private void PlayStart()
    {
        foreach (Cue c in _startCues)
            if (c.Period <= 0) PlaySE(c.Sheet, c.Name, c.Delay);
            else if (tStageFXParam is not { bMute: true })
            {
                hasPLoop = true;
                SoundSource?.AddLoopSE(c.Sheet, c.Name, c.Period, c.Delay);
            }
    }

    /// <summary>The effect is hidden by now, so somebody else waits for late cues. A loop makes no sense at the end; there it plays once.</summary>
    private void PlayEnd()
    {
        if (tStageFXParam is { bMute: true }) return;
        foreach (Cue c in _endCues)
            if (c.Delay <= 0) PlaySE(c.Sheet, c.Name, 0);
            else FxManager.Instance.StartRoutine(PlayLate(c));
    }

    private IEnumerator<Wait?> PlayLate(Cue cue)
    {
        yield return Wait.Seconds(cue.Delay);
        if (Exists(this)) PlaySE(cue.Sheet, cue.Name, 0);
    }

    public void PlaySE(string acb, string cue, float delay)
    {
        if (tStageFXParam is { bMute: true }) return;
        if (forcePlay) SoundSource?.ForcePlaySE(acb, cue, delay);
        else SoundSource?.PlaySE(acb, cue, delay);
    }

    private void StopLoops()
    {
        if (!hasPLoop) return;
        hasPLoop = false;
        SoundSource?.StopAll();
    }
}
