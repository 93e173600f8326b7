using System.Globalization;
using Varno.Game.Tutorial;
using static Varno.Shared.STAGE_CTRL_EVENT;

namespace Varno.Battle;

/// <summary>What a stage's script can do. A command that holds the script says so, and calls back when it is over.</summary>
internal sealed class ScriptCommands(StageCtrlEvent script)
{
    private const float MostShow = 10, Beside = 0.5f, Away = 0.05f, AboveFeet = 0.6f, PanPart = 0.47f, BetweenBeams = 0.3f;
    private const int NeitherStops = 2;

    private readonly ScriptActors _actors = new(script);

    private static GenericEventManager Events => GenericEventManager.Instance;
    private static BattleInfoUI? Hud => BattleInfoUI.Instance;
    private VarnoCharacter? Hero => EngineObject.Exists(script.tObj) ? script.tObj!.Get<VarnoCharacter>() : null;

    /// <summary>True when the script has to wait for the answer.</summary>
    public bool Do(StageCtrlInsTruction step, Action over)
    {
        int first = (int)MathF.Round(step.nParam1), second = (int)MathF.Round(step.nParam2);
        switch ((STAGE_CTRL_EVENT)step.tStageCtrl)
        {
            // Players.
            case CTRL_LOCK_INPUT: LockAll(); return false;
            case CTRL_UNLOCK_INPUT: StageSyncManager.Instance.bPauseAllPlayerInput = false; return false;
            case CTRL_MOVE_ATKBTN when first != 0:
                StageUpdate.GetObjBySCEID(first, out _, out VarnoCharacter? shooter);
                shooter?.ObjCtrl(shooter.SceneObject, step);
                return false;
            case CTRL_MOVE_RIGHTPOS when Hero is { } hero:
                // The step is kept by the hero, who changes it while he walks.
                hero.ObjCtrl(hero.SceneObject, new() { tStageCtrl = step.tStageCtrl, fTime = step.fTime, nParam1 = step.nParam1, nParam2 = step.nParam2, sMsg = step.sMsg, RemoveCB = over });
                return true;
            case CTRL_PLAYER_TELEPORT or CTRL_PLAYER_TELEPORTEFFECT when script.tObj is not null:
                script.StartRoutine(Teleport(step, (STAGE_CTRL_EVENT)step.tStageCtrl == CTRL_PLAYER_TELEPORTEFFECT, over));
                return true;
            case CTRL_CLOSE_PLAYERACTIVE: Wake(false); return false;
            case CTRL_OPEN_PLAYERACTIVE: Wake(true); return false;

            // The camera.
            case CTRL_MOVE_CAMERA: script.StartRoutine(Pan(step)); return false;
            case CTRL_CAMERA_FOLLOW: Focus(true, true); return false;
            case CTRL_CAMERA_NOFOLLOW: Focus(false, false); return false;
            case CTRL_CAMERA_MOVEFOLLOW: script.StartRoutine(FollowWhenGone()); return false;

            // The stage and its foes.
            case CTRL_EVENT_CALL:
                Events.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = first, tTransform = EngineObject.Exists(script.tObj) ? script.tObj!.Transform : null });
                return false;
            case CTRL_CLEAR_MOB:
                Events.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nStageEvent = (StageLib.STAGE_EVENT)NeitherStops });
                script.Forward(step);
                return false;
            case CTRL_MOB_PLAYSHOWANI: script.StartRoutine(ShowBoss(over)); return true;
            case CTRL_CALL_STAGE_END: Events.NotifyEvent(EventManager.ID.STAGE_END_REPORT); return false;

            // What is seen, heard and read.
            case CTRL_SHOW_WARING when step.nParam2 == 0: Warn(first, null); return false;
            case CTRL_SHOW_WARING: Warn(first, over); return Hud is not null;
            case CTRL_SHOW_ENEMYINFO:
                if (Hud is not null) script.StopClock();
                Events.NotifyEvent(EventManager.ID.STAGE_SHOW_ENEMYINFO, (int)step.nParam1, new NotifyCallBack { cb = () => over() });
                return Hud is not null;
            case CTRL_SHOW_MSG:
                script.StopClock();
                StageTalk.Play((int)step.nParam1, over);
                return true;
            case CTRL_RUN_TUTO:
                script.StopClock();
                TutorialUI.CheckTutorialID(first, () => over());
                return true;
            case CTRL_SHOW_DRAGONBONE when Hud is { } hud && step.sMsg.Length > 0: hud.ShowArt(step, over); return true;
            case CTRL_CLOSE_DRAGONBONE: Hud?.CloseArt(step.sMsg.Split(',')[0], first); return false;
            case CTRL_SHOW_CTRLHINT: UI.Open(CtrlHintUI.Id, closed: () => over()); return true;
            case CTRL_SHOW_READYGO: StageSyncManager.Instance.ShowReadyGo(over); return true;
            case CTRL_MOB_ADDBOSSHPBAR when Hud is { } hud: hud.FullBossBarHP((int)step.nParam1, 0, over); return true;
            case CTRL_SHOW_BOSSHPBAR: Hud?.SetHiddenBossBar(step.nParam1 != 1); return false;
            case CTRL_SHOW_ALWAYSHINTMESSAGE: Hud?.ShowAlwaysHintMsg(step.sMsg, first, second); return false;
            case CTRL_SHOW_TIMEHINTMESSAGE: Hud?.ShowTimeHintMsg(step.sMsg, first, second, step.fTime); return false;
            // It begins at 0, or with the time that the stage has taken so far, which its stars and its result tell.
            case CTRL_START_TIMER: Hud?.ShowStageStartTimer(first, second == 0 ? 0 : StageUpdate.Running!.fStageUseTime); return false;
            case CTRL_SWITCH_SHOWPAD: UIManager.Instance.JoystickPanelParent.SceneObject.IsOn = step.nParam1 != 0; return false;
            case CTRL_SWITCH_STAGETIME: StageUpdate.Running!.gbAddStageUseTime = step.nParam1 != 0; return false;
            case CTRL_SHOW_RANGEBAR: ShowBar(step); return false;
            case CTRL_PLAY_BGM: Play(step.sMsg.Split(',')); return false;
            case CTRL_PLAY_FX: PlayEffect(step); return false;

            case (>= CTRL_WAIT_PLAYERACT and <= CTRL_SET_OBJ_LAYER)
                or CTRL_OBJ_ADDBUFF or CTRL_WAIT_OBJ_SPAWN or CTRL_WAIT_ENEMYACT or CTRL_CLEAR_MOB_NOEVENT or CTRL_ROOMIN_WIMPOSE:
                return _actors.Do(step, over);
            default: script.Forward(step); return false;
        }
    }

    /// <summary>Somebody else has seen enough of a boss, who comes now.</summary>
    public static void CloseCard() => (UI.Find(StageScreens.BossIntro) as VarnoUIBase)?.CloseWhenOpen();

    /// <summary>Readies what a step will need.</summary>
    public static void Preload(StageCtrlInsTruction step)
    {
        switch ((STAGE_CTRL_EVENT)step.tStageCtrl)
        {
            case CTRL_SHOW_MSG: StageResManager.LoadScenario((int)step.nParam1); break;
            case CTRL_RUN_TUTO: PreloadLesson((int)MathF.Round(step.nParam1)); break;
            case CTRL_PLAY_FX when step.sMsg.Split(',')[0] is var effect && !effect.Contains("ShowExplode", StringComparison.Ordinal) && !effect.Contains("CloseExplode", StringComparison.Ordinal):
                StageResManager.LoadFx(effect, 5);
                break;
            case CTRL_PLAY_BGM: StageResManager.LoadSE(step.sMsg.Split(',')[0]); break;
            case CTRL_OBJ_ADDBUFF when step.sMsg.Split(',') is [_, var buff, "1", ..] && int.TryParse(buff, CultureInfo.InvariantCulture, out int id): StageResManager.LoadBuff(id); break;
            case CTRL_SHOT_BULLET when step.sMsg.Split(',') is [_, _, _, _, var skill, ..] && int.TryParse(skill, CultureInfo.InvariantCulture, out int id): StageResManager.LoadBullet(id); break;
            case CTRL_CREATE_NPCPLAYER_TO_OBJ when step.sMsg.Split(',') is [var hero, var weapon, ..] && int.TryParse(hero, CultureInfo.InvariantCulture, out int who) && int.TryParse(weapon, CultureInfo.InvariantCulture, out int arm):
                StageResManager.LoadPlayerAB(who, 0);
                StageResManager.LoadWeaponAB(arm);
                break;
            case CTRL_CALL_STAGE_END when StageUpdate.Running is { } stage: stage.bIsHaveEventStageEnd = true; break;
        }
    }

    /// <summary>The talks of a lesson, from that row to the one that ends it.</summary>
    private static void PreloadLesson(int id)
    {
        for (; Data.TUTORIAL_TABLE_DICT.TryGetValue(id, out TUTORIAL_TABLE? row); id = TutorialUI.GetNextID(id))
        {
            StageResManager.LoadScenario(row.n_SCENARIO);
            if (row.n_SAVE == -1) return;
        }
    }

    /// <summary>Whether the player has been here before: then some talks are left out. The steps of a festival lead to the same places again.</summary>
    /// <param name="itself">A hard stage isn't known before it has been cleared.</param>
    public static bool WasCleared(bool itself = false)
    {
        const int Festival = 4;
        Better.Dictionary<int, StageInfo> cleared = PlayerNetManager.Instance.dicStage;
        if (StageHelper.Instance.LastStage is not { } row || StageHelper.Instance.RepeatsStory) return false;
        if (row.n_TYPE != Festival) return cleared.ContainsKey(row.n_ID) || row.n_DIFFICULTY > 1 && !itself;
        foreach (int id in cleared.Keys)
            if (Data.STAGE_TABLE_DICT.TryGetValue(id, out STAGE_TABLE? other) && other.n_MAIN == row.n_MAIN && Place(other) == Place(row)) return true;
        return false;

        static string Place(STAGE_TABLE stage) => stage.s_STAGE.Split("_e")[0];
    }

    /// <summary>No player can do anything until the script lets them.</summary>
    internal static void LockAll()
    {
        if (StageSyncManager.Instance.bPauseAllPlayerInput) return;
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            hero.StopPlayer();
            hero.Control?.RemoveTraps();
        }
        StageSyncManager.Instance.bPauseAllPlayerInput = true;
    }

    private void Wake(bool on)
    {
        if (Hero is not { } hero) return;
        hero.Activate = on;
        foreach (Animator animator in hero.SceneObject.GetAllBelow<Animator>()) animator.ComponentEnabled = on;
    }

    private static void Focus(bool follows, bool atOnce) =>
        Events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = follows, bRightNow = atOnce });

    private IEnumerator<Wait?> FollowWhenGone()
    {
        if (script.tObj is not { } who) yield break;
        Vector3 from = who.Transform.Position;
        while (EngineObject.Exists(who) && Vector3.DistanceSquared(who.Transform.Position, from) < Away) yield return CoroutineDefine._waitForEndOfFrame;
        Focus(true, false);
    }

    private IEnumerator<Wait?> Pan(StageCtrlInsTruction step)
    {
        if (VarnoSceneManager.Instance.MainCamera is not { } camera) yield break;
        Vector3 start = camera.Transform.Position, to = start with { X = step.nParam1, Y = step.nParam2 };
        bool returns = false;
        if (step.sMsg.Split(',')[0] == "1" && script.tObj is { } who)
        {
            to = start with { X = who.Transform.Position.X, Y = who.Transform.Position.Y + AboveFeet };
            // Where it would follow the hero from, so that nothing jumps when it does so again.
            if (camera.SceneObject.Get<CameraControl>() is { Target: { } followed } control && followed.SceneObject == who) (to, returns) = (new(control.RestPlace, start.Z), true);
        }
        float time = 2 * PanPart * step.fTime;
        for (float passed = 0; passed < time; passed += StageUpdate.Passed)
        {
            camera.Transform.Position = Vector3.Lerp(start, to, passed / time);
            yield return CoroutineDefine._waitForEndOfFrame;
        }
        camera.Transform.Position = to;
        // Whatever takes the picture along would do so until it follows him.
        if (returns) Focus(true, true);
    }

    private static void Warn(int kind, Action? over) =>
        Events.NotifyEvent(EventManager.ID.STAGE_EVENT_WARING, kind, over is null ? null : new NotifyCallBack { cb = () => over() });

    /// <summary>Great foes show themselves. Nobody waits longer for them than <see cref="MostShow"/> seconds.</summary>
    private static IEnumerator<Wait?> ShowBoss(Action over)
    {
        double since = VarnoTimerManager.Now;
        bool isKnown = false, isOver = false;
        while (!isKnown && VarnoTimerManager.Now - since < MostShow)
        {
            Events.NotifyEvent<Callback, Callback>(EventManager.ID.STAGE_OBJ_CTRL_PLAYSHOWANI, () => isOver = true, () => isKnown = true);
            yield return CoroutineDefine._waitForEndOfFrame;
        }
        while (!isOver && VarnoTimerManager.Now - since < MostShow) yield return CoroutineDefine._waitForEndOfFrame;
        over();
    }

    private IEnumerator<Wait?> Teleport(StageCtrlInsTruction step, bool beams, Action over)
    {
        Vector3 to = script.tObj!.Transform.LocalPosition;
        if (step.nParam1 != 0 && step.nParam2 != 0) (to.X, to.Y) = (step.nParam1, step.nParam2);
        string[] flags = step.sMsg.Split(',');
        VarnoCharacter? hero = StageUpdate.GetMainPlayerVC();
        float wait = StageUpdate.gbIsNetGame ? 3 : 0;
        // Whoever is there already may have to wait for those who are not.
        if (hero is not null && IsThere(hero, to) && flags is [_, _, "1", ..]) yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(wait + (beams ? 1 : 0)));
        for (float left = wait; left > 0 && hero is not null && !IsThere(hero, to); left -= GameTime.Delta)
        {
            Hud?.ShowTeleportCD(left);
            yield return CoroutineDefine._waitForEndOfFrame;
            while (VarnoGameManager.Instance.IsGamePause) yield return CoroutineDefine._waitForEndOfFrame;
        }
        Hud?.ShowTeleportCD(-1);
        if (hero is not null && EngineObject.Exists(hero) && !IsThere(hero, to))
        {
            // The key that has led him to a door would lead him off the ledge behind it, before he is seen there.
            InputManager.Instance.ForgetHeldKeys();
            if (beams) hero.TeleportOut();
            while (EngineObject.Exists(hero) && hero.IsTeleporting) yield return CoroutineDefine._waitForEndOfFrame;
            Events.NotifyEvent(EventManager.ID.REMOVE_DEAD_AREA_EVENT, new RemoveDeadAreaEvent { tOC = hero });
            ReturnPoints.Put(hero, to);
            hero.vLastStandPt = to;
            if (flags is ["1", var front, ..])
            {
                hero.direction = front == "1" ? CharacterDirection.RIGHT : CharacterDirection.LEFT;
                hero.UpdateDirection();
            }
            Focus(true, true);
            if (beams)
            {
                yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(BetweenBeams));
                if (EngineObject.Exists(hero)) hero.TeleportIn();
            }
            while (EngineObject.Exists(hero) && hero.IsTeleporting) yield return CoroutineDefine._waitForEndOfFrame;
        }
        over();
    }

    private static bool IsThere(VarnoCharacter hero, Vector3 place) => !EngineObject.Exists(hero) || Vector3.DistanceSquared(hero.Transform.LocalPosition, place) < Beside;

    private static void ShowBar(StageCtrlInsTruction step)
    {
        switch ((int)MathF.Round(step.fTime))
        {
            case 0: Hud?.ShowLRRangeBar(step.nParam1, step.nParam2); break;
            case 1: Hud?.ShowLRRangeBar(step.nParam2, step.nParam1); break;
            case 2: Hud?.ShowTBRangeBar(step.nParam2, step.nParam1); break;
            case 3: Hud?.ShowTBRangeBar(step.nParam1, step.nParam2); break;
        }
    }

    /// <summary>"SHEET,CUE,CHANNEL": music, or a sound of its own.</summary>
    private static void Play(string[] what)
    {
        if (what is not [var sheet, var cue, ..]) return;
        int channel = what.Length > 2 && int.TryParse(what[2], NumberStyles.Integer, CultureInfo.InvariantCulture, out int n) ? n : 1;
        Play(sheet, cue, channel);
    }

    /// <summary>The lowest channels are for music and for sounds that end by themselves, the others for loops.</summary>
    internal static void Play(string sheet, string cue, int channel)
    {
        if (channel < 4) Events.NotifyEvent(EventManager.ID.STAGE_PLAYBGM, channel, sheet, cue);
        else AudioManager.Instance.PlayExceptSE(sheet, cue);
    }

    /// <summary>"NAME,WHO,STOPS,LEFT,RIGHT,TOP,BOTTOM,MIDDLE": plays at an edge of the picture, on somebody or at a place, or ends what plays there.</summary>
    private void PlayEffect(StageCtrlInsTruction step)
    {
        string[] told = step.sMsg.Split(',');
        string name = told[0];
        if (Hud?.PlayFade(name) == true || VarnoSceneManager.Instance.MainCamera is not { } camera) return;
        bool stops = Flag(2);
        Vector3 place = new(step.nParam1, step.nParam2, 0);
        if (name == "Snow") Snow(camera.Transform, stops);
        else if (Enumerable.Range(3, 5).Any(Flag))
        {
            float x = StageHelper.Instance.fCameraWHalf, y = StageHelper.Instance.fCameraHHalf;
            Vector2 edge = Flag(3) ? new(-x, 0) : Flag(4) ? new(x, 0) : Flag(5) ? new(0, y) : Flag(6) ? new(0, -y) : default;
            if (stops) End(camera.Transform, name);
            else FxManager.Instance.PlayWithOffset<FxBase>(name, camera.Transform, Quaternion.Identity, new(edge, -camera.Transform.Position.Z));
        }
        else if (int.TryParse(told.ElementAtOrDefault(1), NumberStyles.Integer, CultureInfo.InvariantCulture, out int id) && Find(id) is { } who)
        {
            if (stops) End(who.Transform, name);
            else FxManager.Instance.PlayWithOffset<FxBase>(name, who.Transform, Quaternion.Identity, place);
        }
        // Without a place of its own it plays where the script was set off.
        else FxManager.Instance.Play(name, place == Vector3.Zero && Hero is { } hero ? hero.Transform.Position : place, Quaternion.Identity);

        bool Flag(int field) => told.ElementAtOrDefault(field) == "1";
    }

    private static StageObjBase? Find(int id)
    {
        StageUpdate.GetObjBySCEID(id, out EnemyControllerBase? foe, out VarnoCharacter? hero);
        return (StageObjBase?)foe ?? hero;
    }

    private static void End(Transform carrier, string name)
    {
        for (int i = carrier.ChildCount - 1; i >= 0; i--)
            if (carrier.Child(i).SceneObject is { } child && child.Name.Contains(name, StringComparison.Ordinal)) child.Get<FxBase>()?.BackToPool();
    }

    /// <summary>It falls until it is told to end, unless the player wants fewer effects.</summary>
    private static void Snow(Transform camera, bool stops)
    {
        const float lasts = 99999, melts = 5;
        if (VarnoPlayerLocalData.Instance.SaveData.Setting is { scrEffect: 0 } or { ResolutionRate: VarnoGameManager.RESOLUTION_LOW }) return;
        if (stops) camera.Find("Snow")?.SceneObject.Get<FxBase>()?.StopEmittingBackToPool(melts);
        else FxManager.Instance.Play("Snow", camera, Quaternion.Identity, new StageFXParam { fPlayTime = lasts });
    }
}
