using Varno.Game.Tutorial;

namespace Varno.Battle;

/// <summary>How a boss goes, and how a won stage closes.</summary>
public partial class BattleInfoUI
{
    private const int StageWin = 5, ChallengeWin = 6;
    /// <summary>So strong is the light while another boss fights on: nobody may be hurt by what he can't see.</summary>
    private const float Glow = 0.35f;

    [Bound] private readonly ClosingBanner closing = null!;

    private bool _hasCleared;
    private Routine? _handOver;

    [Bound] private readonly Flash flash = null!;

    /// <summary>A boss goes in a white light, and perhaps the stage ends with him.</summary>
    public void ShowExplodeBG(SceneObject? target, bool bNeedStageEnd)
    {
        StageUpdate.UnSlowStage();
        EnemyControllerBase? foe = target?.Get<EnemyControllerBase>();
        bool endsByEvent = StageUpdate.Running?.bIsHaveEventStageEnd == true;
        flash.Start(() =>
        {
            if (Exists(foe)) foe!.SetActive(false);
            else if (Exists(target)) target!.IsOn = false;
            if (bNeedStageEnd) StartRoutine(PlayEarly());
        }, () =>
        {
            if (Exists(foe))
            {
                foe!.DeadPlayCompleted = true;
                // The stage goes on: with an event that ends it, or with the next one.
                if (foe.IsBoss && (endsByEvent || !bNeedStageEnd)) SwitchOptionBtn(true, 0);
            }
            if (bNeedStageEnd) _handOver ??= StartRoutine(HandOver());
        }, !bNeedStageEnd && IsBossLeft ? Glow : 1);
    }

    /// <summary>Everything stops at once, and time comes back slowly.</summary>
    internal void SlowDown(Action done)
    {
        const float From = 0.1f, Time = 2;
        UpdateManager.Instance.Pause = true;
        GameLogicUpdateManager.Instance.Stop();
        AudioManager.Instance.StopSE();
        foreach (VarnoCharacter hero in Fight.Now.Players) hero.StopAllLoopSE();
        Tweens.Value(this, From, 1, Time, (float pace) => GameTime.Scale = pace).IgnoreTimeScale().OnComplete(() =>
        {
            done();
            OnClickCloseBtn();
        });
    }

    /// <summary>The time is over: whoever has pulled the flag farther has won.</summary>
    internal void JudgeFlags() => flags.Judge(isOver: true);

    /// <summary>A script's "ShowExplodeWhite" and its like; false for any other name.</summary>
    public bool PlayFade(string name)
    {
        if (!name.EndsWith("ExplodeWhite", StringComparison.Ordinal) && !name.EndsWith("ExplodeBlack", StringComparison.Ordinal)) return false;
        flash.Cover(Theme.Color(name.EndsWith("White", StringComparison.Ordinal) ? "porcelain" : "ink"), name.StartsWith("Show", StringComparison.Ordinal));
        return true;
    }

    private IEnumerator<Wait?> PlayEarly()
    {
        while (TutorialUI.IsTutorialing()) yield return null;
        PlayClearMusic();
        IsPlayClearBgm = true;
        StageUpdate.GetMainPlayerVC()?.StopAllLoopSE();
    }

    /// <summary>Once nobody learns, lies on the ground or follows a script any more, unless a script has ended the stage itself.</summary>
    private IEnumerator<Wait?> HandOver()
    {
        while (TutorialUI.IsTutorialing() || StageUpdate.GetMainPlayerVC()?.IsDead() == true || StageUpdate.Running?.nRunStageCtrlCount > 0) yield return null;
        if (StageUpdate.Running is not { IsEnd: true }) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
    }

    /// <summary>Shows once that the stage is won.</summary>
    /// <param name="cb">Runs when that has been seen.</param>
    /// <param name="goesClose">Meanwhile the camera goes close to the winner.</param>
    public void CheckStartStageClear(Callback cb, bool goesClose = false)
    {
        if (_hasCleared)
        {
            cb();
            return;
        }
        _hasCleared = true;
        art.Clear();
        sign.SceneObject.IsOn = heroes.SceneObject.IsOn = bosses.SceneObject.IsOn = hints.SceneObject.IsOn = false;
        if (goesClose) counters.IsOn = false;
        // The last news would lie over the band.
        (UI.Find(RoomScreens.Report) as VarnoUIBase)?.CloseWhenOpen();
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            hero.StopAllLoopSE();
            if (hero.IsLocalPlayer) hero.ClosePadAndPlayerUI();
        }
        PlayClearMusic();
        StartRoutine(ShowCleared(cb, goesClose));
    }

    private void PlayClearMusic()
    {
        if (IsPlayClearBgm) return;
        var kind = (StageType)(NowStageTable?.n_TYPE ?? 0);
        bool isChallenge = kind == StageType.BossChallenge || StageHelper.IsOnlyOver(kind);
        IsPlayClearBgm = !isChallenge;
        AudioManager.Instance.StopBGM();
        AudioManager.Instance.PlayBGM("BGM00", isChallenge ? ChallengeWin : StageWin);
    }

    private IEnumerator<Wait?> ShowCleared(Callback done, bool goesClose)
    {
        yield return Wait.For(closing.Show((StageType)(NowStageTable?.n_TYPE ?? 0), goesClose));
        done();
    }
}
