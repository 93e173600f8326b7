using Varno.Game.Account;
using Varno.Game.Controls;
using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>The dialogs that every part of the game uses, and the two ways back to the start.</summary>
public sealed partial class VarnoGameManager
{
    private bool _asksToRetry, _asksToLeave;

    public CommonUI ShowRetryMsg(Callback? yes, Callback? no) => ShowRetryMsg("NETWORK_NOT_REACHABLE_DESC_1", yes, no);

    /// <summary>The dialog is there when the call returns.</summary>
    public CommonUI ShowRetryMsg(string textKey, Callback? yes, Callback? no, string titleKey = "NETWORK_NOT_REACHABLE_TITLE") => UI.OpenNow(CommonUI.Urgent, box =>
    {
        (box.OpenSE, box.YesSE) = (SystemSE.ERROR, SystemSE.OK);
        box.SetupYesNoByKey(titleKey, textKey, "NETWORK_RETRY_YES", "NETWORK_RETRY_NO", yes, no);
    });

    /// <summary>The start-up is under way: there is no title yet to which the player could go back.</summary>
    public static bool IsStartingUp => VarnoSceneManager.Instance.NowScene is "" or VarnoSceneManager.SCENE_NAME_BOOTUP;

    /// <summary>Waits until the player wants to try again; whoever doesn't leaves the game. Several that fail together ask once.</summary>
    public IEnumerator<Wait?> AskToRetry()
    {
        if (!_asksToRetry) ShowRetryMsg("NETWORK_UNAVAILABLE", () => _asksToRetry = false, Quit);
        _asksToRetry = true;
        while (_asksToRetry) yield return null;
    }

    public void ShowMessageAndReturnTitle(string key) =>
        UI.Open(CommonUI.Urgent, box => box.SetupConfirmByKey("COMMON_TIP", key, "COMMON_OK", ReturnToTitle));

    public void ShowErrorMsg(int code, bool returnTitle)
    {
        Net.LoggingIn = false;
        UI.Open(CommonUI.Urgent, box =>
        {
            LocalizationManager texts = LocalizationManager.Instance;
            string text = texts.GetStr("GAME_ERROR_MSG_DESC", code, "") + (returnTitle ? texts.GetStr("GAME_ERROR_MSG_RETURN") : "");
            box.OpenSE = SystemSE.ERROR;
            box.SetupConfirm(texts.GetStr("COMMON_TIP"), text, texts.GetStr("COMMON_OK"), returnTitle ? ReturnToTitle : null);
        });
    }

    public void ShowConfirmMsg(string key, Callback? ok = null) => UI.Open(CommonUI.Urgent, box =>
    {
        box.OpenSE = SystemSE.ERROR;
        box.SetupConfirmByKey("COMMON_TIP", key, "COMMON_OK", ok);
    });

    /// <summary>Asks a question: by its key, which brings a title and verbs for the buttons, or any text.</summary>
    public void ShowCommonMsg(string text, Callback? yes, Callback? no, SystemSE yesSE = SystemSE.OK, UIManager.EffectType closeEffect = UIManager.EffectType.EXPAND) =>
        UI.Open(CommonUI.Urgent, box =>
        {
            LocalizationManager texts = LocalizationManager.Instance;
            (box.effectTypeClose, box.YesSE) = (closeEffect, yesSE);
            if (texts.IsValidKey(text)) box.SetupQuestion(text, yes, no);
            else box.SetupYesNO(texts.GetStr("COMMON_TIP"), text, texts.GetStr("COMMON_OK"), texts.GetStr("COMMON_CANCEL"), yes, no);
        });

    public static void ShowTipDialog(string text, float delay = 1) => UI.Open(TipUI.Id, tip =>
    {
        tip.Delay = delay;
        tip.Setup(text);
    });

    public static void ShowTipDialog(string text, SystemSE alertSE, SystemSE closeSE) => UI.Open(TipUI.Id, tip =>
    {
        (tip.alertSE, tip.CloseSE) = (alertSE, closeSE);
        tip.Setup(text);
    });

    public static void ShowTipDialogByKey(string key, float delay = 1) => ShowTipDialog(Texts.GetStr(key), delay);

    /// <summary>Something has worked, and sounds like that; all other notes sound like a refusal.</summary>
    public static void TellDone(string key, params object[] values) => ShowTipDialog(Texts.GetStr(key, values), SystemSE.OK, SystemSE.WINDOW_CLOSE);

    /// <summary>The servers go by other tables than this client: fetch them anew, by way of the title.</summary>
    public void OfferNewPatch() => UI.Open(CommonUI.Urgent, box => box.SetupConfirmByKey("COMMON_TIP", "SYSTEM_PATCHVER_CHANGED", "COMMON_OK", () =>
    {
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.PATCH_CHANGE);
        VarnoDataReader.Instance.DeleteTableAll();
        ReturnToTitle();
    }));

    /// <summary>The player wants to leave: the title then waits for him.</summary>
    public static void LeaveToTitle()
    {
        LoginManager.Instance.IsSwitchAccount = true;
        ReturnToTitle();
    }

    public static void ReturnToTitle()
    {
        // Without tables there is no title yet: the start-up asks whether to try again.
        if (IsStartingUp) return;
        AudioManager.Instance.PlaySystemSE(SystemSE.HOME);
        VarnoSceneManager.Instance.GoToTitle();
    }

    public static void Quit() => EngineHost.Quit();

    /// <summary>Whether the window may close at once. In the middle of a stage the player hears first what that costs; whoever closes it again means it.</summary>
    public static bool MayClose()
    {
        if (!HasInstance || !IBattle.Current.IsReady || StageRun.Current.IsResultShown) return true;
        if (Instance._asksToLeave)
        {
            IBattle.Current.SayGoodbye();
            return true;
        }
        Instance._asksToLeave = true;
        bool wasPaused = Instance.bLastGamePause, pauses = StageRun.Current is { IsCoop: false, IsPvp: false };
        if (pauses) Instance.IsGamePause = true;
        Instance.AskToLeaveStage(() =>
        {
            IBattle.Current.SayGoodbye();
            Quit();
        }, () =>
        {
            Instance._asksToLeave = false;
            if (pauses) Instance.IsGamePause = wasPaused;
        });
        return false;
    }

    /// <summary>Tells what it costs to leave the stage now.</summary>
    /// <param name="counts">What the player has done in it counts all the same.</param>
    /// <param name="asked">Gets the question, for whoever may have to take it back.</param>
    public void AskToLeaveStage(Callback yes, Callback? no, bool counts = false, Action<CommonUI>? asked = null)
    {
        STAGE_TABLE? stage = StageHelper.Instance.LastStage;
        string question = StageRun.Current.IsPvp ? "BATTLE_LEAVE_DUEL" : counts ? "BATTLE_LEAVE_SHARE" : stage is null ? "BATTLE_LEAVE_MSG"
            : StageHelper.IsOnlyOver((StageType)stage.n_TYPE) ? "BATTLE_LEAVE_TRY" : StageHelper.Instance.Cost(stage) == 0 ? "BATTLE_LEAVE_FREE" : "BATTLE_LEAVE_MSG";
        UI.Open(CommonUI.Urgent, box =>
        {
            (box.effectTypeClose, box.YesSE) = (UIManager.EffectType.EXPAND, SystemSE.OK);
            box.SetupYesNoByKey("BATTLE_LEAVE_MSG_TITLE", question, "BATTLE_LEAVE_MSG_YES", "BATTLE_LEAVE_MSG_NO", yes, no);
            asked?.Invoke(box);
        });
    }

    /// <summary>Starts over from the splash as if the program had just been opened.</summary>
    public static void BackSplashAction()
    {
        Screen.SetRate(1);
        Tweens.CancelAll();
        // The services end with the present scene, what covers the screen among them, and the start makes new ones.
        foreach (SceneObject o in Scenes.Persistent.Roots.ToArray())
            if (o.Get<IReflector>() is not (null or SignalDispatcher or RogManager)) Scenes.MoveTo(o, Scenes.Active);
        SignalDispatcher.Instance.Clean();
        Scenes.Load("splash");
    }
}
