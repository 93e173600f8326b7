using Varno.Game.Events;
using Varno.Game.Stages;
using Varno.Screens.Stages;

namespace Varno.Screens.Challenges;

/// <summary>Rematch: the bosses whom the player has mended want another try.</summary>
public sealed class RematchPage : ChallengePage
{
    private const float Pace = 0.15f;
    private const int Sweepable = 2;

    [Bound] private RematchPager pager = null!;
    [Bound] private BossChallengeUnit[] arrayUnit = [];
    [Bound] private StarConditionComponent starConditionComponent = null!;
    [Bound] private Button ChapterSweepBtn = null!;

    private int _appearing;

    public override void Open()
    {
        StandBefore("bg_rematch");
        pager.Turned = ShowPage;
        pager.Show(Save.Setting.BossChallengePage);
        // Whoever comes back from a boss wants another try: he waits there already, also for the arrows.
        int last = Array.FindIndex(arrayUnit, unit => pager.At(Array.IndexOf(arrayUnit, unit))?.n_ID == StageHelper.Instance.nLastStageID);
        if (last >= 0) arrayUnit[last].Settle();
        if (SceneObject.GetAbove<ChallengeUI>() is { } screen) screen.LedTo ??= arrayUnit[Math.Max(0, last)].SceneObject.GetBelow<Button>();
    }

    internal void Turn(int page) => pager.Show(page);

    internal bool TurnTo(STAGE_TABLE boss)
    {
        pager.Show(Math.Max(0, pager.Stages.IndexOf(boss)) / RematchPager.Places);
        return IsReady(boss);
    }

    private void ShowPage(int page)
    {
        Save.Setting.BossChallengePage = page;
        ChapterSweepBtn.Show(pager.Stages.Count(StageHelper.Instance.HasAllStars) >= Sweepable);
        if (pager.At(0) is { } first) starConditionComponent.Setup(MissionCondition.BossChallengeStageStarReached, first.n_MAIN, first.n_DIFFICULTY);
        Tweens.Cancel(_appearing);
        ShowBosses();
        int shown = 0;
        for (int i = 0; i < arrayUnit.Length; i++)
        {
            arrayUnit[i].Settle();
            if (pager.At(i) is not null) arrayUnit[i].Appear(Pace * ++shown);
        }
        _appearing = Tweens.Call(this, Pace * (shown + 1), () => _appearing = 0).Id;
    }

    /// <summary>Some of them wait for a level, which a sweep may bring.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.PLAYER_LEVEL_UP, ShowBosses);
    private void ShowBosses()
    {
        for (int i = 0; i < arrayUnit.Length; i++)
        {
            STAGE_TABLE? stage = pager.At(i);
            arrayUnit[i].Setup(stage, stage is not null && IsReady(stage), () => OnClickUnit(stage!));
        }
    }

    /// <summary>Whether a boss takes the player on: he has been beaten before, and the player is strong enough.</summary>
    private static bool IsReady(STAGE_TABLE stage) => Net.dicStage.ContainsKey(stage.n_ID) || Player.GetLV() >= stage.n_RANK && StageHelper.Instance.IsUnlocked(stage);

    /// <summary>A touch while the bosses still arrive brings them all at once, and does nothing else. An arrow turns the page all the same.</summary>
    private bool Hurry()
    {
        if (_appearing == 0) return false;
        Tweens.Cancel(_appearing);
        _appearing = 0;
        foreach (BossChallengeUnit unit in arrayUnit) unit.Settle();
        return true;
    }

    public void OnClickScreen() => Hurry();

    private void OnClickUnit(STAGE_TABLE stage)
    {
        if (Hurry()) return;
        VarnoUIBase.PlayUISE(SystemSE.ENTER);
        UI.Open(EventScreens.Boss, behind =>
        {
            behind.Setup(stage.w_BOSS_INTRO);
            UI.Open(StageScreens.Stage, popup => popup.Setup(stage), closed: behind.OnClickCloseBtn);
        });
    }

    public void OnClickSweep()
    {
        VarnoUIBase.PlayUISE(SystemSE.WINDOW_OPEN);
        UI.Open(BossChallengeSweepUI.Id, closed: () => { if (Exists(this)) pager.Show(pager.Page); });
    }
}
