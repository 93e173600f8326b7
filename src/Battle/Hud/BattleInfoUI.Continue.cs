using Varno.Game.Tutorial;

namespace Varno.Battle;

/// <summary>The ways on and out after a fall, and the option button.</summary>
public partial class BattleInfoUI
{
    [Bound] private readonly FallenPanel fallen = null!;
    [Bound] private readonly SceneObject option = null!;

    /// <summary>The fight is under way; nobody is asked whether he goes on; the hero has come in.</summary>
    private readonly bool[] _showsOption = [false, true, false];
    private CommonUI? _leavesDuel;

    private static STAGE_TABLE? Stage => StageHelper.Instance.LastStage;

    public void SwitchOptionBtn(bool on, int condition)
    {
        _showsOption[condition] = on && !StageRun.Current.IsPvp && StageUpdate.Running?.IsEnd != true;
        ShowWayOut();
    }

    /// <summary>The battle stands still, or goes on. A duel has a way out only while it stands still.</summary>
    internal void ShowWayOut()
    {
        bool isHeldDuel = StageRun.Current.IsPvp && StageUpdate.Running is { IsHeld: true, IsEnd: false };
        option.IsOn = isHeldDuel || !_showsOption.Contains(false);
        if (isHeldDuel) return;
        _leavesDuel?.CloseWhenOpen();
        _leavesDuel = null;
    }

    private void AskToLeaveDuel() => UI.Open(CommonUI.Id, box =>
    {
        _leavesDuel = box;
        box.SetupYesNoByKey("BATTLE_LEAVE_MSG_TITLE", "BATTLE_LEAVE_DUEL", "BATTLE_LEAVE_MSG_YES", "BATTLE_LEAVE_MSG_NO", Escape, null);
    });

    private static void Escape()
    {
        StageHelper.Instance.eLastStageResult = StageResult.Escape;
        StageUpdate.Running?.Leave();
    }

    public void ShowContinueSelect()
    {
        if (StageRun.Current.IsPvp || fallen.SceneObject.IsOn) return;
        // Who has won neither pays nor waits.
        if (Outcome.IsWon)
        {
            StageSyncEventClass.RiseForAll(Revivals.Price.Patience);
            return;
        }
        SwitchOptionBtn(false, 1);
        if ((StageType)(Stage?.n_TYPE ?? 0) is StageType.Activity or StageType.Tower or StageType.BossRush or StageType.RaidBoss or StageType.Crusade)
        {
            ShowStageLostByContinueRoot();
            return;
        }
        AudioManager.Instance.PlaySystemSE(SystemSE.WINDOW_OPEN);
        if (StageUpdate.gbGeneratePvePlayer) fallen.AskInCompany(Revivals, WaitOf(GameServerService.Instance.PlayerIdentify));
        else fallen.Ask();
    }

    /// <summary>Who asks to get up in company.</summary>
    private Revivals Revivals => field ??= new(this);

    /// <inheritdoc cref="HeroPanels.WaitOf"/>
    internal HeroWait WaitOf(string player) => heroes.WaitOf(player);

    /// <inheritdoc cref="FallenPanel.IsTooLate"/>
    internal bool IsTooLate(float rise) => fallen.IsTooLate(rise);

    /// <summary>Nobody can go on any more.</summary>
    internal bool CannotGoOn => fallen.IsLost;

    public bool CheckPlayerCanReborn(string id) => Revivals.Allows(id, fallen.IsLost);
    public void UnRegisterRebornPlayerList(string id) => Revivals.Forget(id);
    public void StartSendRebornMsgCoroutine(int nType) => Revivals.Ask((Revivals.Price)nType);
    public void CloseSendRebornMsgCoroutine() => Revivals.Stop();
    /// <summary>The price at which the local player has asked to get up.</summary>
    internal Revivals.Price? Wanted => Revivals.Wanted;

    public void CloseContinueUI()
    {
        fallen.Close();
        SwitchOptionBtn(true, 1);
    }

    /// <summary>In company the host has the word.</summary>
    public void ContinuePlayGo()
    {
        AudioManager.Instance.PlaySystemSE(SystemSE.OK);
        if (StageUpdate.gbIsNetGame)
        {
            fallen.Close();
            Revivals.Ask(Revivals.Price.Item);
            return;
        }
        fallen.Wait();
        PayAndRise(refused: fallen.Ask);
    }

    /// <summary>The server lets him go on, and takes what it costs.</summary>
    internal void PayAndRise(Action refused, Action? rises = null) =>
        PlayerNetManager.Instance.Send(new ContinueStageReq { StageID = StageHelper.Instance.nLastStageID }, _ => (rises ?? Rise)(), completed: isDone =>
        {
            if (!isDone) refused();
        });

    internal void Rise()
    {
        CloseContinueUI();
        Revivals.Forget(GameServerService.Instance.PlayerIdentify);
        VarnoGameManager.Instance.IsGamePause = false;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, StageUpdate.GetMainPlayerVC()?.sNetSerialID ?? "", false, 0f, 0f);
    }

    /// <summary>Everybody fights one boss, and each hit counts.</summary>
    internal bool TakesShares => (StageType)(NowStageTable?.n_TYPE ?? 0) == StageType.RaidBoss || IsContributed;

    /// <summary>Nobody goes on: the only way leads home.</summary>
    public void ShowStageLostByContinueRoot()
    {
        SwitchOptionBtn(false, 1);
        AudioManager.Instance.PlaySystemSE(SystemSE.WINDOW_OPEN);
        fallen.ShowLost(TakesShares, clock.IsOver);
        if ((StageType)(Stage?.n_TYPE ?? 0) is not (StageType.RaidBoss or StageType.Crusade))
        {
            Revivals.Stop();
            StageHelper.Instance.eLastStageResult = StageResult.Lose;
            if (StageUpdate.Running is { } stage)
            {
                stage.Outcome.Tell(Outcome.Lost);
                stage.IsEnd = true;
            }
            PlayMusic(null, "bgm_st_lose");
            StartRoutine(AudioManager.Instance.PlayAfterJingle());
        }
        VarnoGameManager.Instance.IsGamePause = true;
        InputManager.Instance.ClearManualInput();
        UI.Find(StageScreens.BattleSetting)?.LeaveWhenOpen();
    }

    /// <summary>Home, and there to the page that tells how to get stronger.</summary>
    public void PowerHintOn()
    {
        StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.GUIDE;
        OnClickExitBtn();
    }

    /// <summary>Where everybody fights one boss, whoever leaves has done his part: the stage ends as usual.</summary>
    public void OnClickExitBtn()
    {
        fallen.Wait();
        if (TakesShares)
        {
            fallen.Close();
            VarnoGameManager.Instance.IsGamePause = false;
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
            return;
        }
        StageHelper.Instance.eLastStageResult = StageResult.Lose;
        StageUpdate.Running?.Leave();
    }

    public override void DoCustomEscapeEvent()
    {
        if (fallen.WayBack is { } leaves) UiInput.Click(leaves);
        else OnClickOption();
    }

    public override Button? GoesOn => fallen.OnlyWay;
    public override bool TakesArrows => fallen.TakesKeys;
    /// <summary>Arrows lead nowhere else there.</summary>
    public override bool IsQuestion => TakesArrows;

    /// <summary>When a scene last held the players, somebody fell or was asked whether he gets up, a pause or a Warden's card has ended, in real time.</summary>
    private double _heldAt = double.MinValue;

    /// <summary>Gamepads have a button for it. Whoever has fallen is asked something first, and whoever strikes on until then, after his answer, after “Go on” or in a scene wants to get on, not to rest.</summary>
    public override void DoJoystickEvent()
    {
        const float StrikesOn = 0.6f;
        if (StageSyncManager.HoldsPlayers || fallen.SceneObject.IsOn || CanWait && StageUpdate.GetMainPlayerVC() is { Hp: < 1 }) _heldAt = GameTime.RealNow;
        if (!fallen.SceneObject.IsOn)
        {
            // Whoever writes in another window has no keys here, and may not even look. He may have gone there while the stage was still loading.
            if (!AppEvents.HasFocus) WaitForPlayer();
            // On pages Enter doesn't go back, even if it is the pause's own key.
            else if (!InputManager.IsStartPressed() && !InputManager.IsPressed(ButtonId.OPTION)) return;
            else if (GameTime.RealNow - _heldAt > StrikesOn) OnClickOption();
            else _heldAt = GameTime.RealNow;
        }
        else if (!fallen.Rests) base.DoJoystickEvent();
        else if (InputManager.IsPadYesPressed() || InputManager.IsPadBackPressed()) fallen.RestOn();
    }

    /// <summary>Whoever comes back to the window finds the fight waiting, with no key held.</summary>
    protected override void OnAppPaused(bool paused)
    {
        if (!paused) WaitForPlayer();
    }

    /// <summary>A click that brings the window back to a fight that waits does only that: it would change whatever lies there on the page that has opened meanwhile.</summary>
    protected override void OnAppFocus(bool focused)
    {
        if (focused && CanWait) UIManager.Instance.BlockForNow();
    }

    /// <summary>Others fight on, and whoever is done looks at what he has won.</summary>
    private static bool CanWait => !StageUpdate.gbIsNetGame && StageUpdate.Running?.IsEnd == false;

    /// <summary>Whoever has lost his gamepad can't fight either.</summary>
    private void WaitForPlayer()
    {
        if (!CanWait || UI.IsOpen(StoryScreens.Talk)) return;
        InputManager.Instance.ClearManualInput();
        if (!UIManager.Instance.IsLoading) OnClickOption();
    }

    internal bool WaitsForPages => !StageUpdate.gbIsNetGame && (StageType)(Stage?.n_TYPE ?? 0) is not (StageType.BossRush or StageType.TimeAttack or StageType.TWCrusade);
    /// <summary>The fight goes on while the player looks at something else, who has the keys then.</summary>
    internal bool IsBehindPage => !WaitsForPages && (UI.IsOpen(StageScreens.BattleSetting) || UI.IsOpen(CommonUI.Id));

    /// <summary>A single player's stage stands still meanwhile, unless the clock is what he plays against. While Tiri points at something it does so anyway.</summary>
    public void OnClickOption()
    {
        if (GameTime.Scale != 1 || !option.IsOn || UI.IsOpen(StageScreens.BattleSetting) || TutorialUI.IsTutorialing()) return;
        // Whoever waits for others must be able to leave.
        if (StageUpdate.Running is not { IsHeld: true } && !StageUpdate.IsCanGamePause) return;
        if (StageRun.Current.IsPvp)
        {
            AskToLeaveDuel();
            return;
        }
        bool pauses = WaitsForPages;
        if (pauses) VarnoGameManager.Instance.IsGamePause = true;
        InputManager.Instance.ClearManualInput();
        // Whoever is in his very first stage has nowhere to go back to, but may be done with it. The key that paused it goes on.
        if (PlayerNetManager.Instance.dicStage.Count == 0)
        {
            UI.Open(CommonUI.Urgent, box =>
            {
                box.SetupQuestion("TUTORIAL_SKIP_CONFIRM", GoOn, () =>
                {
                    GoOn();
                    GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
                });
                box.ClosingSaysYes = true;
            });
            return;
        }
        UI.Open(StageScreens.BattleSetting, closed: () =>
        {
            GoOn();
            if (BattleSettingUI.Quit) Escape();
        });

        void GoOn()
        {
            _heldAt = GameTime.RealNow;
            if (pauses) VarnoGameManager.Instance.IsGamePause = false;
        }
    }

    /// <summary>Sounds wait while a fight stands still, also what hums at its place, such as a lift or a charge.</summary>
    private static void HoldSounds(bool on)
    {
        if (on) AudioManager.Instance.Pause(AudioChannelType.Sound);
        else AudioManager.Instance.Resume(AudioChannelType.Sound);
        AudioManager.Instance.HoldLoops(on);
    }
}
