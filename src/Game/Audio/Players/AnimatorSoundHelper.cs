using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>Plays the sounds that a model's motions ask for, from the place of whoever owns the model. Clips call its operations by name.</summary>
public sealed class AnimatorSoundHelper : Component
{
    private readonly Dictionary<string, Action> dicCallback = [];

    /// <summary>The owner's emitter. Without one, only sounds of the interface play.</summary>
    public VarnoZorSource? SoundSource { get; set; }
    public bool visible => SoundSource is { IsSounding: true };

    private static bool IsResultShown => StageRun.Current.IsResultShown;

    public void PlayBGM(int cue) => Play("BossSE", cue);

    public void PlayBattleSE(int cue)
    {
        if (visible && !IsResultShown) Play("BattleSE", cue);
    }

    // The texts are "SHEET,CUE".

    public void PlaySE(string sheetAndCue)
    {
        if (!IsResultShown) PlayVoice(sheetAndCue);
    }

    /// <summary>Fetches the sheet first when it isn't there yet.</summary>
    public void PlayVoice(string sheetAndCue)
    {
        if (sheetAndCue.Split(',') is [var sheet, var cue, ..]) AudioManager.Instance.PreloadAtomSource(sheet, () => SoundSource?.PlaySE(sheet, cue));
    }

    public void AnimationEvent_PlaySE(string sheetAndCue)
    {
        if (sheetAndCue.Split(',') is [var sheet, var cue, ..]) SoundSource?.PlaySE(sheet, cue);
    }

    private void Play(string sheet, int cue) => SoundSource?.PlaySE(sheet, cue);
}
