namespace Varno.Battle;

/// <summary>How a won stage closes.</summary>
public partial class BattleInfoUI
{
    private const int StageWin = 5, ChallengeWin = 6;
    /// <summary>Heroes leave once the jingle has come so far.</summary>
    private const float Jingle = 5.6f;

    [Bound] private readonly SceneObject cleared = null!;
    [Bound] private readonly CanvasGroup clearedBand = null!;
    [Bound] private readonly Text clearedText = null!;

    private bool _hasCleared;

    /// <summary>Shows once that the stage is won; then the heroes may go.</summary>
    public void CheckStartStageClear(Callback cb)
    {
        if (_hasCleared)
        {
            cb();
            return;
        }
        _hasCleared = true;
        foreach (VarnoCharacter hero in StageUpdate.runPlayers)
        {
            hero.StopAllLoopSE();
            if (hero.IsLocalPlayer) hero.ClosePadAndPlayerUI();
        }
        PlayClearMusic();
        StartRoutine(ShowCleared(cb));
    }

    private void PlayClearMusic()
    {
        if (IsPlayClearBgm) return;
        bool isChallenge = (StageType)(NowStageTable?.n_TYPE ?? 0) is StageType.BossChallenge or StageType.RaidBoss or StageType.Crusade;
        IsPlayClearBgm = !isChallenge;
        AudioManager.Instance.StopBGM();
        AudioManager.Instance.PlayBGM("BGM00", isChallenge ? ChallengeWin : StageWin);
        Tweens.Call(this, Jingle, () => IsCanTeleportOut = true);
    }

    /// <summary>A band shoots across, the words land on it, and both leave.</summary>
    private IEnumerator<Wait?> ShowCleared(Callback done)
    {
        const float In = 0.22f, Stay = 1.6f, Out = 0.25f;
        cleared.IsOn = true;
        clearedText.Value = LocalizationManager.Instance.GetStr("RESULT_TITLE");
        for (float t = 0; t < In + Stay + Out; t += GameTime.Delta)
        {
            float come = Math.Clamp(t / In, 0, 1), go = Math.Clamp((t - In - Stay) / Out, 0, 1), land = 1 - (1 - come) * (1 - come) * (1 - come);
            clearedBand.Transform.LocalScale = new(land, 1 - go, 1);
            clearedBand.Alpha = come * (1 - go);
            clearedText.Transform.LocalScale = Vector3.One * (1.8f - 0.8f * land);
            yield return null;
        }
        cleared.IsOn = false;
        done();
    }
}
