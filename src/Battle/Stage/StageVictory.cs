using Varno.Game.Tutorial;

namespace Varno.Battle;

/// <summary>From the last foe to the result: the field is cleared, the server is told, heroes leave, and the result opens.</summary>
public sealed class StageVictory(StageUpdate stage)
{
    private const float AfterFight = 1, AfterSlowFight = 3, LongestWayOut = 20, LongestMusic = 0.4f, BetweenHeroes = 0.8f, BeforeRise = 0.3f, LongestTalk = 5, LongestSilence = 5, Rest = 1;
    private static readonly int Idle = (int)MainStatus.IDLE, Out = (int)MainStatus.TELEPORT_OUT;

    private readonly StageStars _stars = new(stage);
    /// <summary>Who shows that he has won.</summary>
    private readonly Dictionary<VarnoCharacter, Routine> _poses = [];
    private StageEndRes? _answer;
    private bool _isAnswered;
    /// <summary>What the player had done when the server was told. The last shots may still land.</summary>
    private int _damage;

    private static StageType Kind => (StageType)(StageHelper.Instance.LastStage?.n_TYPE ?? 0);
    /// <summary>Everybody fights one great foe, who stays.</summary>
    private static bool IsSiege => Kind is StageType.RaidBoss or StageType.Crusade;
    private static StageRun Run => StageRun.Current;

    /// <summary>The stage tells its end; only the first time counts.</summary>
    public void Begin()
    {
        if (stage.IsEnd)
        {
            Log.Error("Game Is End!!!");
            return;
        }
        stage.IsEnd = true;
        if (!Run.IsPvp && Kind != StageType.Crusade || Run.Mode == StageMode.Contribute) StageHelper.Instance.eLastStageResult = StageResult.Win;
        List<EventPointBase> events = Fight.Now.Events;
        for (int i = events.Count - 1; i >= 0; i--) events[i].StopEvent();
        stage.gbAddStageUseTime = false;
        BattleInfoUI.Instance?.StopRace(stage.fStageUseTime);
        BattleInfoUI.Instance?.SwitchOptionBtn(false, 0);
        // Others have won behind the page: he sees it, too, and is asked no more whether he leaves.
        UI.Find(StageScreens.BattleSetting)?.LeaveWhenOpen();
        stage.StartRoutine(End());
    }

    private IEnumerator<Wait?> End()
    {
        if (Run.IsCoop) stage.Outcome.Tell(Outcome.Won);
        while (StageUpdate.GetMainPlayerVC()?.IsDead() == true && !IsSiege) yield return null;
        ClearField();
        double since = GameTime.RealNow;
        if (Run.IsPvp) yield break;
        // It has taken as long for everybody as for who leads.
        for (float left = LongestSilence; Run.IsCoop && !stage.Outcome.IsKnown && left > 0; left -= GameTime.Delta) yield return null;
        int stars = _stars.Now();
        if (StageHelper.Instance.nLastStageID == 0) _isAnswered = true;
        else Report(stars);
        while (!_isAnswered || StageUpdate.Running!.nRunStageCtrlCount > 0) yield return null;
        bool talks = StageHelper.Instance.nLastStageID != 0;
        if (talks) TutorialUI.CheckTutorialStageEnd(StageHelper.Instance.nLastStageID, () => talks = false);
        for (float left = LongestTalk; talks && left > 0; left -= GameTime.Delta) yield return null;
        while (GameTime.RealNow - since < (stage.IsSlow ? AfterSlowFight : AfterFight) || TutorialUI.IsTutorialing()) yield return null;
        StageUpdate.UnSlowStage();
        StageUpdate.StopStageAllEvent();
        bool hasSeenEnough = false;
        if (BattleInfoUI.Instance is { } hud)
        {
            bool shows = true, poses = HadWarden && !AllStay;
            hud.CheckStartStageClear(() => shows = false, goesClose: poses);
            if (poses)
                foreach (VarnoCharacter hero in Fight.Now.Players.ToArray())
                    if (!hero.bIsNpcCpy) _poses[hero] = stage.StartRoutine(Pose(hero));
            for (double struck = GameTime.RealNow; shows && !hasSeenEnough;)
            {
                yield return null;
                if (!GoesOn()) continue;
                // Whoever jumps or taps on and on hasn't looked at it yet.
                hasSeenEnough = InputManager.IsYesPressed() || GameTime.RealNow - struck > Rest;
                struck = GameTime.RealNow;
            }
        }
        if (!hasSeenEnough)
        {
            Routine leaving = stage.StartRoutine(LeaveAll());
            while (leaving.IsRunning && !GoesOn()) yield return null;
            stage.StopRoutine(leaving);
        }
        foreach (Routine pose in _poses.Values) stage.StopRoutine(pose);
        // Nobody looks at an empty street for long: the last notes ring on under the result.
        for (float left = LongestMusic; left > 0 && AudioManager.Instance.IsNowBGMPlaying; left -= GameTime.Delta) yield return null;
        while (!StageUpdate.IsCanGamePause) yield return null;
        VarnoGameManager.Instance.IsGamePause = true;
        GameLogicUpdateManager.Instance.Stop();
        Run.IsResultShown = true;
        // Lifts would hum on under the result.
        AudioManager.Instance.StopSE();
        AudioManager.Instance.StopAllExceptSE();
        Show(stars);
    }

    /// <summary>By a key or a tap anywhere the result comes at once.</summary>
    internal static bool GoesOn() => InputManager.IsGoOnPressed() || Pointers.All.Any(static pointer => pointer.Pressed);

    private static void ClearField()
    {
        Fight fight = Fight.Now;
        foreach (StageUpdate.EnemyCtrlID entry in fight.Foes.ToArray())
        {
            if (entry.mEnemy is not { } foe || !EngineObject.Exists(foe)) continue;
            if (IsSiege)
            {
                foe.Activate = false;
                continue;
            }
            foe.SoundSource.f_vol = 0;
            foe.Kill();
        }
        foreach (VarnoCharacter hero in fight.Players)
        {
            if (!IsSiege) hero.SceneObject.Layer = 0;
            if (hero.Hp < 1) continue;
            // Whoever was dazed would run about as soon as that ends.
            if (!IsSiege) hero.selfBuffManager.EndAll();
            if (hero.LockInput) continue;
            hero.StopPlayer();
            if (!IsSiege) hero.EventLockInput = true;
        }
        StageUpdate.BackAllBullet();
    }

    private void Report(int stars)
    {
        StageHelper helper = StageHelper.Instance;
        VarnoBattleServerManager room = VarnoBattleServerManager.Instance;
        _damage = room.GetMainPlayerPower();
        VarnoGameManager.Instance.StageEndReq(new StageEndReq
        {
            StageID = helper.nLastStageID, Star = (sbyte)stars, Result = (sbyte)helper.eLastStageResult,
            Power = helper.nLastOCPower, Score = _damage, StageSecretList = stage.listStageSecret, Duration = (int)(stage.fStageUseTime * 1000), KillCount = (short)room.GetMainPlayerKillEnemyNum(),
        }, answer =>
        {
            (_answer, _isAnswered) = (answer, true);
            // The room stays, since its members are shown; but nobody is led back into it.
            room.ForgetWayBack();
        });
    }

    private static bool AllStay => Kind == StageType.RaidBoss || Kind == StageType.Crusade && (Run.Mode != StageMode.Normal || StageHelper.Instance.eLastStageResult != StageResult.Win);

    /// <summary>Other players' heroes first, one after the other, then one's own; each once he has shown that he has won.</summary>
    private IEnumerator<Wait?> LeaveAll()
    {
        if (AllStay) yield break;
        foreach (VarnoCharacter hero in Fight.Now.Players.ToArray())
        {
            if (hero.IsLocalPlayer) continue;
            stage.StartRoutine(Leave(hero));
            yield return Wait.Seconds(BetweenHeroes);
        }
        if (StageUpdate.GetMainPlayerVC() is not { } own) yield break;
        while (EngineObject.Exists(own) && own.IsDead()) yield return null;
        if (!IsThere(own)) yield break;
        Routine way = stage.StartRoutine(Leave(own));
        float leaves = 0;
        for (float left = LongestWayOut; left > 0 && EngineObject.Exists(own) && (way.IsRunning || own.IsTeleporting); left -= GameTime.Delta)
        {
            if (HadWarden && own.Exit.IsLeaving)
            {
                if (leaves < BeforeRise && leaves + GameTime.Delta >= BeforeRise) FollowOut(own);
                leaves += GameTime.Delta;
            }
            yield return null;
        }
    }

    /// <summary>Out of his ride. Nobody waits for a hero who can't be seen.</summary>
    private static bool IsThere(VarnoCharacter hero)
    {
        if (EngineObject.Exists(hero) && hero.UsingVehicle) hero.refRideBaseObj?.UnRide(false);
        return EngineObject.Exists(hero) && (StageUpdate.gbIsNetGame || LockRangeObj.IsSeen(hero.Controller));
    }

    /// <summary>The camera goes up with him, into the light. The result opens before it.</summary>
    private static void FollowOut(VarnoCharacter hero)
    {
        const float Time = 0.5f, Above = 6, View = 9;
        BattleInfoUI.Instance?.PlayFade("ShowExplodeWhite");
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus
        {
            nMode = 1, roominpos = hero.Transform.Position + new Vector3(0, Above * hero.Controller.Collider2D.Bounds.Size.Y, 0), fRoomInTime = Time, fRoomOutTime = -1, fRoomInFov = View, bDontPlayMotion = true,
        });
    }

    private static bool HadWarden => StageHelper.Instance.LastStage?.w_BOSS_INTRO.IsNullString() == false;

    /// <summary>Whoever has beaten a Warden shows it beside the words that tell of it, and the camera goes close to the player's own hero.</summary>
    private static IEnumerator<Wait?> Pose(VarnoCharacter hero)
    {
        const float LongestWait = 2, LongestPose = 5, Reach = 1;
        if (!IsThere(hero)) yield break;
        float left = LongestWait;
        for (; left > 0 && EngineObject.Exists(hero) && !hero.CheckActStatus(Idle, -1); left -= GameTime.Delta) yield return null;
        if (left <= 0 || !EngineObject.Exists(hero)) yield break;
        // Where the stage ends the picture does, too: whatever he held out there would be cut off.
        int side = (int)hero.direction;
        if (StageUpdate.GetMainPlayerVC()?.SceneObject.Get<LockRangeObj>()?.Standing(hero.Controller) is { } room && ((side > 0 ? room.Y : room.X) - hero.Transform.Position.X) * side < Reach) hero.TurnRound();
        bool poses = true;
        hero.SetWinPose(() => poses = false);
        hero.RemovePlayerObjInfoBar();
        if (hero.IsLocalPlayer) ScriptActors.GoClose(hero, poses: false, endsStage: false);
        for (left = LongestPose; left > 0 && poses && EngineObject.Exists(hero); left -= GameTime.Delta) yield return null;
    }

    private IEnumerator<Wait?> Leave(VarnoCharacter hero)
    {
        while (_poses.GetValueOrDefault(hero)?.IsRunning == true) yield return null;
        while (EngineObject.Exists(hero) && (hero.IsDead() || !hero.CheckActStatus(Idle, -1) && !hero.CheckActStatus(Out, 1))) yield return null;
        if (!EngineObject.Exists(hero)) yield break;
        hero.IsTeleporting = true;
        if (hero.CharacterData is { n_WEAPON_OUT: not -1 and var weapon })
        {
            hero.Meshes.DisableCurrentWeapon();
            hero.Meshes.EnableWeaponMesh(hero.PlayerSkills[weapon], hero.SetTeleportOutPose);
        }
        else hero.SetTeleportOutPose();
    }

    /// <summary>What counts in stages without stars: the damage to a great foe, the clock, things that were found, beaten foes, or both.</summary>
    private int Score()
    {
        const int ClockMain = 15011, ThingsMain = 15021, FightMain = 15031;
        if (IsSiege) return _damage;
        if (BattleInfoUI.Instance is not { } hud) return 0;
        return StageHelper.Instance.LastStage?.n_MAIN switch
        {
            ClockMain => (int)MathF.Round(hud.fCountDownTimerValue),
            ThingsMain => hud.nBattleScore,
            FightMain => hud.nBattleScore + hud.nGetCampaignScore,
            _ => hud.nGetCampaignScore,
        };
    }

    private void Show(int stars)
    {
        Run.Score = Score();
        if (_answer?.Code == (int)Code.STAGE_END_ERROR_RESOLUTION)
            VarnoGameManager.Instance.ShowConfirmMsg("RESOLUTION_ABNORMAL_DETECT", () =>
            {
                VarnoDataReader.Instance.DeleteTableAll();
                VarnoGameManager.ReturnToTitle();
            });
        else if (_answer is { Code: not (int)Code.STAGE_END_SUCCESS and not (int)Code.RAID_END_SUCCESS and not (int)Code.CRUSADE_END_SUCCESS and not (int)Code.TOTALWAR_BATTLE_END_SUCCESS } refused)
            VarnoGameManager.Instance.ShowErrorMsg(refused.Code, true);
        else UI.Open(StageScreens.Reward, screen => screen.SetStageEndRes(_answer, stage.fStageUseTime, stars), closed: StageUpdate.GoHome);
    }
}
