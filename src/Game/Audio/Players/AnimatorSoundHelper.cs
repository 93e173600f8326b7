using Varno.Game.Stages;
using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>Plays the sounds that a model's motions ask for, from the place of whoever owns the model. Clips call its operations by name.</summary>
public sealed class AnimatorSoundHelper : Component
{
    private readonly Dictionary<string, Action> dicCallback = [];

    /// <summary>The owner's emitter. Without one, only sounds of the interface play.</summary>
    public VarnoZorSource? SoundSource { get; set; }
    public bool visible => SoundSource is { IsVisiable: true };

    private static bool IsPaused => VarnoGameManager.Instance.IsGamePause;
    private static bool IsResultShown => StageRun.Current.IsResultShown;

    public void PlayBGM(int cue) => Play("BossSE", cue);

    public void PlayEnemySE(int cue)
    {
        if (visible && !IsPaused && !IsResultShown && !TurtorialUI.IsTutorialing()) Play("EnemySE", cue);
    }

    public void PlayBossSE(int cue)
    {
        if (!IsPaused && !IsResultShown) Play("BossSE", cue);
    }

    public void PlayBattleSE(int cue)
    {
        if (visible && !IsResultShown) Play("BattleSE", cue);
    }

    // The texts are "SHEET,CUE".

    public void PlayBossSESP(string sheetAndCue)
    {
        if (!IsPaused && !IsResultShown) AnimationEvent_PlaySE(sheetAndCue);
    }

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

    /// <summary>At full volume; without an emitter from nowhere in particular.</summary>
    public void AnimationEvent_PlaySE_UI(string sheetAndCue)
    {
        if (sheetAndCue.Split(',') is not [var sheet, var cue, ..]) return;
        if (Exists(SoundSource)) SoundSource.ForcePlaySE(sheet, cue);
        else AudioManager.Instance.Play(sheet, cue);
    }

    public void AddCallBack(string key, Action action) => dicCallback.Add(key, action);
    public void CallBack(string key) => dicCallback.GetValueOrDefault(key)?.Invoke();

    private void Play(string sheet, int cue) => SoundSource?.PlaySE(sheet, cue);
}
