namespace Varno.Battle;

/// <summary>How a stage begins: its files, everything that it shows, then everybody at once.</summary>
public sealed partial class StageUpdate
{
    private const float FadeIn = 0.6f, Patience = 60;

    private static STAGE_TABLE? Row => StageHelper.Instance.LastStage;

    private IEnumerator<Wait?> Load()
    {
        string? fault = null;
        StageHelper.StageCharacterStruct hero = StageHelper.Instance.GetStageCharacterStruct();
        Action[] steps =
        [
            StageResManager.LoadInfoBar, OpenScreens, () => _loader.Load(gStageName, text => fault = text),
            () => StageResManager.LoadWeaponAB(hero.MainWeaponID), () => StageResManager.LoadWeaponAB(hero.SubWeaponID), () => StageResManager.LoadPlayerAB(hero.StandbyChara, hero.Skin),
            ReadyTeams, ReadyMusic, () => StageResManager.LoadFx("FX_MOB_EXPLODE0", 5),
        ];
        foreach (Action step in steps)
        {
            while (!FrameShare.HasRoom()) yield return null;
            step();
        }
        for (float waited = 0, last = 0; fault is null && StageLoads.Progress < 1; waited += GameTime.RealDelta)
        {
            // As long as anything comes, the rest may come, too.
            if (StageLoads.Progress != last) (last, waited) = (StageLoads.Progress, 0);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_STAGE_RES_PROGRESS, last);
            if (waited > Patience) fault = "something that it needs never came";
            yield return null;
        }
        if (fault is not null)
        {
            GiveUp(fault);
            yield break;
        }
        // A line that breaks on the way here is mended first, or given up.
        while (VarnoSceneManager.Instance.IsLoading || gbIsNetGame && Room.bWaitConnect) yield return null;
        if (gbIsNetGame && !Room.IsMultiply)
        {
            // The room was lost on the way here, and nobody else will come.
            UIManager.Instance.CloseLoadingUI(null);
            PauseCommonOut(true);
            yield break;
        }
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_STAGE_RES_PROGRESS, 1f);
        _isLoaded = true;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_RESTART, gbIsNetGame, bIsHost);
    }

    /// <summary>A stage that can't be played says so and leads home.</summary>
    private void GiveUp(string why)
    {
        Log.Error($"the stage {gStageName} can't begin: {why}");
        IsEnd = true;
        // The others don't wait for who can't come, and his hero doesn't stay there.
        Tell(StageWord.GivesUp, Me, evenAsGuest: true, evenWhileAway: true);
        Room.LeaveForGood();
        UIManager.Instance.CloseLoadingUI(null);
        UI.Open(CommonUI.Urgent, box => box.SetupConfirmByKey("COMMON_TIP", "STAGE_LOAD_FAILED", "COMMON_OK", GoHome));
    }

    internal static void GoHome() => VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.TIP);

    private static void OpenScreens()
    {
        BattleInfoUI.Instance?.OnClickCloseBtn();
        Callback done = StageLoads.Await();
        UI.Open(BattleInfoUI.Id, hud =>
        {
            if (StageHelper.Instance.nLastStageID != 0) hud.InitEnemyInfo(StageHelper.Instance.nLastStageID);
            done();
        }, closed: done);
        StageResManager.LoadUI(StageScreens.BattleSetting);
        StageResManager.LoadUI(UI_Ready.Id);
        // Nobody fetches anything in the middle of a fight with others.
        if (gbIsNetGame) StageResManager.LoadUI(RoomScreens.Report);
        if (StageRun.Current.IsPvp)
        {
            StageResManager.LoadUI(RoomScreens.DuelBar);
            StageResManager.LoadUI(RoomScreens.DuelResult);
        }
        else
        {
            StageResManager.LoadUI(StageScreens.Reward);
            if (Row is { s_BG: not ("" or "null") } row) StageResManager.LoadObject(AssetBundleScriptableObject.Instance.m_uiPath + row.s_BG, row.s_BG);
        }
    }

    /// <summary>In a season's match the next heroes come when one has fallen, and nobody waits for them then.</summary>
    private static void ReadyTeams()
    {
        if (Row is not { } row || !StageEntry.IsSeason(row)) return;
        foreach (Raw_MemberInfo member in Room.ListMemberInfo)
            foreach (NetCharacterInfo hero in member.netSealBattleSettingInfo?.CharacterList ?? []) StageResManager.LoadPlayerAB(hero.CharacterID, hero.Skin);
    }

    private static void ReadyMusic()
    {
        if (Row is not { } row) return;
        foreach (string music in new HashSet<string>([row.s_BGM, row.s_BOSSENTRY_BGM, row.s_BOSSBATTLE_BGM]))
            if (music is not ("" or "null")) StageResManager.LoadSE(VarnoTableHelper.Instance.ParseSE(music)[0]);
    }

    /// <summary>Everybody is ready.</summary>
    private void StageStart()
    {
        if (_isReady || !_isLoaded) return;
        ReadyChannels();
        InputStorage.Instance.ClearInputData();
        StageHelper.Instance.bEnemyActive = true;
        VarnoGameManager.Instance.IsGamePause = false;
        UpdateManager.Instance.Pause = false;
        StageSyncManager.Instance.bPauseAllPlayerInput = false;
        VarnoBattleUtility.SeedRandom(gbIsNetGame ? Fight.SeedOf(Room.goStageData?.Room ?? "") : Seed ?? (uint)LooseRandom.Range(1, int.MaxValue));
        fStageUseTime = 0;
        _isReady = _hasBegun = true;
        SceneObject.GetOrAdd<VisualDamageSystem>();
        if (gbRegisterPvpPlayer && Room.StepLimit > 0) SceneObject.GetOrAdd<LockStep>();
        ShowStart();
        UIManager.Instance.CloseLoadingUI(BeginBattle, FadeIn);
    }

    /// <summary>The seed of the next battles that one plays alone, for tests that must repeat.</summary>
    public static uint? Seed { get; set; }

    /// <summary>The camera stands at the start point before anybody is there.</summary>
    private void ShowStart()
    {
        GenericEventManager events = GenericEventManager.Instance;
        CameraControl.Main?.Init();
        foreach (StageStartPoint start in _loader.Starts)
        {
            if (!start.Data.bMoveCamera || !start.IsMine) continue;
            ShowPlace(start.Transform.Position);
            if (!bWaitReconnect) events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = true, bRightNow = true });
        }
    }

    /// <summary>The picture begins within the room around a place, and nothing jumps once the hero is there.</summary>
    internal static void ShowPlace(Vector3 place)
    {
        if (Fight.Now.Things.Values.OfType<LockRangeEvent>().FirstOrDefault(range => range.IsAround(place)) is { } room) StageLocks.Show(room.Data);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { nMode = 2, roominpos = place });
    }

    private void BeginBattle()
    {
        if (!Exists(this) || IsEnd) return;
        BattleInfoUI.Instance?.ShowStageCounter();
        if (gbRegisterPvpPlayer && !IsFlagFight && UI.Has(RoomScreens.DuelBar)) UI.Open(RoomScreens.DuelBar, bar => bar.Setup());
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.BATTLE_START);
        if (Row is { s_BGM: not ("" or "null") } row && VarnoTableHelper.Instance.ParseSE(row.s_BGM) is [var sheet, var cue, ..]) AudioManager.Instance.PlayBGM(sheet, cue);
    }

    /// <summary>The first start point builds whoever plays alone; in company each has its own.</summary>
    private void BattleStart()
    {
        if (!Recall() && Room.bIsReConnect) SceneObject.Get<LockStep>()?.IsLate = true;
        if (Room.bIsReConnect) Outcome.Ask();
        // Whoever is back and finds nobody who knows more begins anew, unless the battle is over.
        if (bIsHost) Room.bIsReConnect = false;
        for (int i = 0; i < _loader.Starts.Count && (i == 0 || gbIsNetGame); i++) _loader.Starts[i].SceneObject.IsOn = true;
        if (!Room.bIsReConnect) return;
        Tell(StageWord.Spawns, Me, evenAsGuest: true, evenWhileAway: true);
        Rejoin();
    }
}
