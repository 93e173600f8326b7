using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>Plays the sounds that the motions of fighters, companions and rides ask for, from where their owner is: "event 12 PlaySE DebutSE,int_thud". Displays have their own way.</summary>
[OnEveryModel]
public sealed class AnimatorSoundHelper : Component
{
    /// <summary>"SHEET,CUE"; the sheet is fetched when it isn't there yet.</summary>
    public void PlaySE(string sheetAndCue)
    {
        if (StageRun.Current.IsResultShown || sheetAndCue.Split(',') is not [var sheet, var cue] || SceneObject.GetAbove<SoundEmitter>() is not { } source) return;
        AudioManager.Instance.PreloadAtomSource(sheet, () =>
        {
            if (Exists(source)) source.PlaySE(sheet, cue);
        });
    }
}
