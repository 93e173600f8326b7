using Varno.Game.Tutorial;

namespace Varno.Battle;

/// <summary>What covers the picture when a boss goes.</summary>
public partial class BattleInfoUI
{
    private const float FlashIn = 0.7f, FlashOut = 1.1f;

    [Bound(Optional = true)] private readonly CanvasGroup? flash;

    private Routine? _ending;

    /// <summary>The picture turns pale, and when it clears the boss is gone. Then the heroes have won, or the stage ends, or it goes on.</summary>
    public void ShowExplodeBG(SceneObject target, bool bshowEndPos, bool bNeedStageEnd)
    {
        StageUpdate.UnSlowStage();
        StartRoutine(Flash(target, bshowEndPos, bNeedStageEnd));
    }

    private IEnumerator<Wait?> Flash(SceneObject target, bool poses, bool ends)
    {
        yield return Wait.For(Cover(0, 1, FlashIn));
        EnemyControllerBase? boss = Exists(target) ? target.Get<EnemyControllerBase>() : null;
        if (boss is not null) boss.SetActive(false);
        else if (Exists(target)) target.IsOn = false;
        yield return Wait.For(Cover(1, 0, FlashOut));
        if (boss is not null) boss.DeadPlayCompleted = true;
        if ((poses || ends) && _ending is not { IsRunning: true }) _ending = StartRoutine(EndStage());
    }

    private IEnumerator<Wait?> Cover(float from, float to, float time)
    {
        if (flash is null) yield break;
        flash.SceneObject.IsOn = true;
        for (float t = 0; t < time; t += GameTime.Delta)
        {
            flash.Alpha = from + (to - from) * t / time;
            yield return null;
        }
        flash.Alpha = to;
        flash.SceneObject.IsOn = to > 0;
    }

    /// <summary>Nobody wins while he lies there, or while somebody still talks.</summary>
    private static IEnumerator<Wait?> EndStage()
    {
        while (TurtorialUI.IsTutorialing() || StageUpdate.GetMainPlayerVC()?.IsDead() == true || StageUpdate.Running is { nRunStageCtrlCount: > 0 }) yield return null;
        if (StageUpdate.Running is { IsEnd: false }) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
    }
}
