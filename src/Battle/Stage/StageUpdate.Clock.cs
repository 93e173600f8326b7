namespace Varno.Battle;

/// <summary>Pauses, slow motion, and the moment when everything stops.</summary>
public sealed partial class StageUpdate
{
    /// <summary>Real seconds after the last blow in which a key still belongs to the fight.</summary>
    private const float AfterBlow = 1;
    private readonly List<(Animator Who, float Before, float Slowed)> _slowed = [];
    private Routine? _slowMotion, _waitsToAsk;
    /// <summary>When the way into the stage began, by the clock that no stall of the game stops.</summary>
    private double _began = GameTime.RealNow;

    /// <summary>Whether what the host tells of a duel's time can be: nobody has begun without this player, but perhaps a little earlier.</summary>
    internal bool CanBeSoLate(float told)
    {
        const float Earlier = 5;
        return Row is not { n_TIME: var limit } || (IsFlagFight ? told : limit - told) < GameTime.RealNow - _began + Earlier;
    }

    /// <summary>Nothing stands in the way of a pause. The menu closes first.</summary>
    public static bool IsCanGamePause
    {
        get
        {
            if (UI.Find(StageScreens.BattleSetting) is { } open)
            {
                open.OnClickCloseBtn();
                return false;
            }
            return !VarnoGameManager.Instance.IsGamePause && !UIManager.Instance.bLockTutorial;
        }
    }

    /// <summary>The local player has fallen. As soon as the game can stand still he is asked whether he goes on.</summary>
    internal void AskToContinue()
    {
        StopRoutine(_waitsToAsk);
        _waitsToAsk = StartRoutine(Ask());

        IEnumerator<Wait?> Ask()
        {
            // Something of the stage may bring him back first.
            yield return CoroutineDefine._waitForEndOfFrame;
            // Nobody pays for the stage's last moment.
            while (!IsCanGamePause || BattleInfoUI.Instance is { IsAlmostOver: true }) yield return CoroutineDefine._waitForEndOfFrame;
            BattleInfoUI.Instance?.ShowContinueSelect();
            if (!gbIsNetGame && !IsEnd && !Outcome.IsWon) VarnoGameManager.Instance.IsGamePause = true;
            _waitsToAsk = null;
        }
    }

    /// <summary>Not yet: somebody brings him back first.</summary>
    internal void AskNobody()
    {
        StopRoutine(_waitsToAsk);
        _waitsToAsk = null;
    }

    /// <summary>Seconds of this frame for whatever fights: none in a pause.</summary>
    public static float Passed => VarnoGameManager.Instance.IsGamePause ? 0 : GameTime.Delta;

    /// <summary>Lets so much of the battle's time pass.</summary>
    public static IEnumerator<Wait?> WaitGamePauseProcessTime(float fTime)
    {
        while (fTime > 0)
        {
            yield return null;
            fTime -= Passed;
        }
    }

    /// <summary>Alone, whoever has won and strikes a key that goes on.</summary>
    private static bool HasSeenEnough => VarnoBattleUtility.GlobalInvincible && !gbIsNetGame && StageVictory.GoesOn();

    /// <summary>Slows everything down for a while, which is counted in the slow time.</summary>
    public static void SlowStage(float fSlowFactor, float fTimeUnSlow)
    {
        if (Running is not { } stage) return;
        if (stage._slowed.Count > 0) UnSlowStage();
        foreach (Animator animator in Scenes.FindAll<Animator>())
        {
            stage._slowed.Add((animator, animator.Speed, animator.Speed * fSlowFactor));
            animator.Speed *= fSlowFactor;
        }
        GameTime.Scale = fSlowFactor;
        stage.StopRoutine(stage._slowMotion);
        stage._slowMotion = stage.StartRoutine(End());

        IEnumerator<Wait?> End()
        {
            double since = GameTime.RealNow;
            for (float left = fTimeUnSlow; left > 0 && !(GameTime.RealNow - since > AfterBlow && HasSeenEnough); left -= Passed) yield return null;
            stage._slowMotion = null;
            UnSlowStage();
        }
    }

    public static void UnSlowStage()
    {
        if (Running is not { } stage) return;
        // Whoever got another pace meanwhile keeps it.
        foreach ((Animator who, float before, float slowed) in stage._slowed)
            if (Exists(who) && who.Speed == slowed) who.Speed = before;
        stage._slowed.Clear();
        GameTime.Scale = 1;
        stage.StopRoutine(stage._slowMotion);
        stage._slowMotion = null;
    }

    /// <summary>Freezes or frees every figure and effect of the stage.</summary>
    public static void LockAllAnimator(bool bLock)
    {
        Fight fight = Fight.Now;
        foreach (EnemyCtrlID foe in fight.Foes)
            if (Exists(foe.mEnemy)) foe.mEnemy!.LockAnimator(bLock);
        foreach (VarnoCharacter hero in fight.Players)
            if (Exists(hero)) hero.LockAnimator(bLock);
        foreach (EventPointBase point in fight.Events)
            if (Exists(point)) point.LockAnimator(bLock);
        foreach (StageObjBase other in fight.Others)
            if (Exists(other)) other.LockAnimator(bLock);
        FxManager.Instance.LockFx(bLock);
    }

    /// <summary>The stage is over: nothing happens any more, foes go, and heroes stand still.</summary>
    public static void StopStageAllEvent()
    {
        Fight fight = Fight.Now;
        if (Running is { } stage) stage._isReady = false;
        foreach (VarnoCharacter hero in fight.Players)
        {
            hero.EventLockInput = true;
            hero.SceneObject.Layer = 0;
            hero.PlayerAutoAimSystem?.SetEnable(false);
        }
        bool stays = (StageType?)Row?.n_TYPE is StageType.RaidBoss or StageType.Crusade;
        foreach (EnemyCtrlID entry in fight.Foes.ToArray())
        {
            if (entry.mEnemy is not { } foe || !Exists(foe)) continue;
            if (stays)
            {
                foe.Activate = false;
                continue;
            }
            foe.NullHurtAction();
            foe.BackToPool();
        }
    }

    /// <summary>Ends the battle as lost and says so, unless it has ended already.</summary>
    public void PauseCommonOut(bool bNoCheckEnd)
    {
        if (IsEnd && !bNoCheckEnd) return;
        GoOn(Why.Any);
        VarnoGameManager.Instance.IsGamePause = true;
        (bWaitReconnect, IsEnd, _held) = (false, true, Why.Over);
        Locks.Clear();
        StageHelper.Instance.eLastStageResult = StageResult.Lose;
        UI.Open(CommonUI.Urgent, box =>
        {
            _holdBox = box;
            box.SetupConfirmByKey("BATTLE_END_TITLE", "BATTLE_END_TIP", "COMMON_OK", Leave);
        });
    }
}
