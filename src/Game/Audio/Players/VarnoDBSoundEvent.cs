namespace Varno.Game;

/// <summary>Plays the sounds that the motions of a flat figure ask for, as long as it is on: "event 4 PlaySystemSE int=121".</summary>
public sealed class VarnoDBSoundEvent : Component
{
    /// <summary>A cue of the interface's own sheet, by its number.</summary>
    public void PlaySystemSE(int cue)
    {
        if (IsWorking) AudioManager.Instance.PlaySystemSE((SystemSE)cue);
    }
}
