using System.Globalization;

namespace Varno.Game;

/// <summary>What an effect sounds like.</summary>
public partial class FxBase
{
    protected VarnoZorSource? SoundSource { get; private set; }
    private bool hasPLoop;

    private void PlayStartSounds()
    {
        for (int i = 0; i + 1 < SEName.Length; i += 2)
        {
            string[] spec = SEName[i + 1].Split(',');
            if (spec.Length < 3) PlaySE(SEName[i], spec[0], Seconds(spec, 1));
            else if (tStageFXParam is not { bMute: true })
            {
                hasPLoop = true;
                SoundSource?.AddLoopSE(SEName[i], spec[0], Seconds(spec, 2), Seconds(spec, 1));
            }
        }
    }

    private void PlayEndSounds()
    {
        for (int i = 0; i + 1 < EndSEName.Length; i += 2)
        {
            string[] spec = EndSEName[i + 1].Split(',');
            PlaySE(EndSEName[i], spec[0], Seconds(spec, 1));
        }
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

    private static float Seconds(string[] spec, int at) => at < spec.Length && float.TryParse(spec[at], NumberStyles.Float, CultureInfo.InvariantCulture, out float seconds) ? seconds : 0;
}
