using System.Globalization;
using static Varno.Shared.STAGE_CTRL_EVENT;

namespace Varno.Battle;

/// <summary>What a stage's script asks of foes and heroes. It knows them by numbers; 0 is nobody.</summary>
internal sealed class ScriptActors(StageCtrlEvent script)
{
    /// <summary>Nobody waits longer than so many seconds for an act to end.</summary>
    private const float LongestAct = 10;
    /// <summary>Nor longer than that for what a player is asked to do.</summary>
    private const float Patience = 30;
    private const float KeyTime = 0.5f, Near = 0.3f, CloseUp = 9;
    private const int DefaultLayer = 0, OtherLayer = 14;

    private static GenericEventManager Events => GenericEventManager.Instance;

    /// <summary>True when the script has to wait for the answer.</summary>
    public bool Do(StageCtrlInsTruction step, Action over)
    {
        int first = Round(step.nParam1), second = Round(step.nParam2);
        var told = new Fields(step.sMsg);
        switch ((STAGE_CTRL_EVENT)step.tStageCtrl)
        {
            // Waiting.
            case CTRL_WAIT_PLAYERACT when script.tObj?.Get<VarnoCharacter>() is { } hero: return WaitFor(Asked(() => !EngineObject.Exists(hero) || hero.CheckActStatus(first, second)), over);
            case CTRL_WAIT_ENEMYACT when Foe(Round(step.fTime)) is { } foe: return WaitFor(() => !EngineObject.Exists(foe) || foe.Hp < 1 || foe.CheckActStatus(first, second), over);
            case CTRL_WAIT_BULLETIN: return WaitFor(Asked(script.IsShotInside), over);
            case CTRL_WAIT_OBJ_SPAWN: return WaitFor(() => Find(first) is { } who && (who is not EnemyControllerBase foe || foe.Controller.Collider2D.ComponentEnabled), over);
            case CTRL_OBJ_TO_OBJ: return WaitFor(Asked(Arrives(first, new(step.nParam2, told.Number(0)), told.Flag(1))), over);

            // Acting.
            case CTRL_SET_OBJ_ACT: return Act(Round(step.fTime), first, second != 0, step.sMsg, over);
            case CTRL_SET_OBJ_ANIMATOR: return ChangeMotions(second != 0 ? StageUpdate.GetMainPlayerVC() : Find(first), told, over);
            case CTRL_MOVE_OBJ_TO_OBJ: return Go(step, told, over);
            case CTRL_SET_OBJ_DIR: Turn(told.Flag(3) ? StageUpdate.GetMainPlayerVC() : Find(told.Whole(0)), Find(told.Whole(1)), told.Flag(2)); return false;
            case CTRL_SHOT_BULLET: Shoot(told); return false;

            // Coming, going and what they are.
            case CTRL_CREATE_NPCPLAYER_TO_OBJ: Bring(told, over); return true;
            case CTRL_SET_MAINPLAYER_SCEID: StageUpdate.GetMainPlayerVC()?.SceneObject.GetOrAdd<StageObjParam>().nSCEID = first; return false;
            case CTRL_SET_DEAD_CALLEVENT: Foe(first)?.SceneObject.GetOrAdd<StageObjParam>().nEventID = second; return false;
            case CTRL_SET_OBJ_LAYER when first is 1 or 2: StageUpdate.GetMainPlayerVC()?.SceneObject.Layer = first == 1 ? OtherLayer : DefaultLayer; return false;
            case CTRL_OBJ_ADDBUFF when Find(told.Whole(0)) is { } who:
                if (told.Flag(2)) who.selfBuffManager.AddBuff(told.Whole(1), 0, 0, 0);
                else who.selfBuffManager.RemoveBuff((PerBuffManager.BUFF_TYPE)told.Whole(1));
                return false;
            case CTRL_CLEAR_MOB_NOEVENT: ClearFoes(); return false;
            case CTRL_ROOMIN_WIMPOSE: script.StartRoutine(Pose(told)); return false;
            default: return false;
        }
    }

    private static int Round(float number) => (int)MathF.Round(number);
    private static EnemyControllerBase? Foe(int id) => Find(id) as EnemyControllerBase;

    private static StageObjBase? Find(int id)
    {
        StageUpdate.GetObjBySCEID(id, out EnemyControllerBase? foe, out VarnoCharacter? hero);
        return (StageObjBase?)foe ?? hero;
    }

    /// <summary>Beside somebody, seen as he looks.</summary>
    private static Vector3 Beside(StageObjBase who, Vector2 far) => who.Transform.Position + new Vector3((int)who.direction * far.X, far.Y, 0);

    private bool WaitFor(Func<bool> holds, Action over)
    {
        script.StartRoutine(Wait());
        return true;

        IEnumerator<Wait?> Wait()
        {
            do yield return CoroutineDefine._waitForEndOfFrame;
            while (!holds());
            over();
        }
    }

    /// <summary>Whoever would rather do something else holds up nothing.</summary>
    private static Func<bool> Asked(Func<bool> holds)
    {
        double since = VarnoTimerManager.Now;
        return () => holds() || VarnoTimerManager.Now - since > Patience;
    }

    private static Func<bool> Arrives(int beside, Vector2 far, bool foesToo) => () =>
    {
        Vector3 place = Find(beside) is { } who ? Beside(who, far) : new(far, 0);
        return Fight.Now.Players.Exists(p => Vector3.Distance(p.Transform.Position, place) <= Near) || foesToo && Fight.Now.Foes.Exists(e => Vector3.Distance(e.mEnemy!.Transform.Position, place) <= Near);
    };

    private bool Act(int id, int act, bool waits, string word, Action over)
    {
        if (Find(id) is not { } who) return false;
        string[] words = word.Split(',');
        // Whatever else he does ends a charge that he only acts.
        (who as VarnoCharacter)?.Charge.Act(words[0] switch { "PlayCharge1" => 1, "PlayCharge2" => 2, _ => 0 });
        switch (words[0], who)
        {
            case ("SetFly" or "UnSetFly", EnemyControllerBase foe): foe.Motion.IgnoreGravity = words[0] == "SetFly"; return false;
            case ("SetFly" or "UnSetFly", VarnoCharacter hero): hero.IgnoreGravity = words[0] == "SetFly"; return false;
            case ("OnActive" or "OffActive", _): who.Activate = words[0] == "OnActive"; return false;
            case ("Telopout", VarnoCharacter hero):
                hero.TeleportOut();
                if (words is [_, "1", ..]) hero.RemovePlayerObjInfoBar();
                return false;
            case ("PlayCharge1" or "PlayCharge2", VarnoCharacter): return false;
            case ("UnRide", VarnoCharacter):
                // In company it may be a friend who drives.
                foreach (VarnoCharacter hero in Fight.Now.Players) hero.refRideBaseObj?.UnRide(words is [_, "1", ..]);
                return false;
            case ("DisableWeapon", VarnoCharacter hero): hero.Meshes.DisableCurrentWeapon(); return false;
            case ("Dash", VarnoCharacter hero): Press(hero, CTRL_MOVE_DASH); return false;
            case ("UnDash", VarnoCharacter hero): Press(hero, CTRL_MOVE_STOPDASH); return false;
            case ("Skill0", VarnoCharacter hero): Press(hero, CTRL_MOVE_SKILL0); return false;
            case ("Skill1", VarnoCharacter hero): Press(hero, CTRL_MOVE_SKILL1); return false;
        }
        double since = VarnoTimerManager.Now;
        if (who is VarnoCharacter actor)
        {
            actor.Animator.Act = act;
            return waits && WaitFor(() => !EngineObject.Exists(actor) || actor.Animator.Act == 0 || VarnoTimerManager.Now - since > LongestAct, over);
        }
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes.ToArray())
            if (entry.nSCEID == id) entry.mEnemy?.UpdateStatus(act, word, null);
        bool isOver = false;
        if (waits) who.tAnimationCB = () => isOver = true;
        return waits && WaitFor(() => isOver || VarnoTimerManager.Now - since > LongestAct, over);
    }

    private static void Press(VarnoCharacter hero, STAGE_CTRL_EVENT key) => hero.ObjCtrl(hero.SceneObject, new() { tStageCtrl = (int)key, fTime = KeyTime });

    /// <summary>Others' motions, or his own again.</summary>
    private static bool ChangeMotions(StageObjBase? who, Fields told, Action over)
    {
        const string own = "ReAnimator";
        if (who?.Transform.Find("model")?.SceneObject.Get<Animator>() is not { } animator) return false;
        StageObjParam known = who.SceneObject.GetOrAdd<StageObjParam>();
        if (who is VarnoCharacter hero)
        {
            hero.Animator.Act = 0;
            if (told.Flag(1)) hero.Meshes.DisableCurrentWeapon();
        }
        if (told.Name(0) == own)
        {
            if (known.tDefaultAnimator is { } before) animator.Controller = before;
            (who as VarnoCharacter)?.Meshes.EnableCurrentWeapon();
            return false;
        }
        known.tDefaultAnimator ??= animator.Controller;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<AnimatorController>("model/animator/" + told.Name(0), told.Name(0), motions =>
        {
            if (motions is not null && EngineObject.Exists(animator)) animator.Controller = motions;
            over();
        });
        return true;
    }

    /// <summary>"WHO,TO WHOM,X,Y,WAITS,WALKS": at once, or in so many seconds. Heroes walk.</summary>
    private bool Go(StageCtrlInsTruction step, Fields told, Action over)
    {
        if (Find(told.Whole(0)) is not { } who) return false;
        var far = new Vector2(told.Number(2), told.Number(3));
        Controller2D body = who is VarnoCharacter h ? h.Controller : ((EnemyControllerBase)who).Controller;
        Vector3 from = body.LogicPosition.vec3, to = Find(told.Whole(1)) is { } goal ? Beside(goal, far) : new(far.X, far.Y == 0 ? from.Y : far.Y, 0);
        bool waits = told.Flag(4);
        if (step.fTime <= 0)
        {
            body.SetLogicPosition(new(to));
            return false;
        }
        if (who is VarnoCharacter hero && (told.Name(5).Length == 0 || told.Flag(5)))
        {
            hero.ObjCtrl(hero.SceneObject, new() { tStageCtrl = (int)(to.X > from.X ? CTRL_MOVE_RIGHTPOS : CTRL_MOVE_LEFTPOS), fTime = step.fTime, nParam1 = to.X, RemoveCB = waits ? over : null });
            return waits;
        }
        float passed = 0;
        script.SiCoroutineUpdate += Move;
        return waits;

        void Move(EventPointBase point)
        {
            passed += EventPointBase.Step;
            bool isThere = passed >= step.fTime || !EngineObject.Exists(who);
            if (EngineObject.Exists(who)) body.SetLogicPosition(new(Vector3.Lerp(from, to, isThere ? 1 : passed / step.fTime)));
            if (!isThere) return;
            script.SiCoroutineUpdate -= Move;
            if (waits) over();
        }
    }

    private static void Turn(StageObjBase? who, StageObjBase? toward, bool left)
    {
        if (who is null) return;
        if (toward is not null) left = toward.Transform.Position.X < who.Transform.Position.X;
        if (who is EnemyControllerBase foe) foe.SetPositionAndRotation(foe.Transform.Position, left);
        else if (who is VarnoCharacter hero)
        {
            hero.direction = left ? CharacterDirection.LEFT : CharacterDirection.RIGHT;
            hero.UpdateDirection();
        }
    }

    /// <summary>"WHO,X,Y,PART,SKILL,TOWARD X,Y,Z,HITS HEROES,HITS FOES".</summary>
    private void Shoot(Fields told)
    {
        StageObjBase? who = Find(told.Whole(0));
        Vector3 from = who is null ? script.Transform.Position : (told.Name(3) is { Length: > 0 } part ? who.Transform.FindDeep(part)?.Position : null) ?? Beside(who, new(told.Number(1), told.Number(2)));
        var toward = new Vector3(told.Number(5) * (who is null ? 1 : (int)who.direction), told.Number(6), told.Number(7));
        BulletScriptableObject masks = BulletScriptableObject.Instance;
        Events.NotifyEvent(EventManager.ID.STAGE_SKILL_ATK_TARGET, new EventManager.StageSkillAtkTargetParam
        {
            nSkillID = told.Whole(4), tPos = from, tDir = toward == default ? Vector3.UnitX : Vector3.Normalize(toward),
            tLM = (told.Flag(8) ? masks.BulletLayerMaskPlayer : 0) | (told.Flag(9) ? masks.BulletLayerMaskEnemy : 0),
        });
    }

    /// <summary>"HERO,WEAPON,BESIDE WHOM,X,Y,HIS NUMBER,IS A FOE": a hero whom the script steers.</summary>
    private static void Bring(Fields told, Action over)
    {
        StageObjBase? beside = Find(told.Whole(2));
        var far = new Vector2(told.Number(3), told.Number(4));
        var builder = new SceneObject("PlayerBuilder").Add<PlayerBuilder>();
        builder.Transform.Position = beside is null ? new(far, 0) : Beside(beside, far);
        (builder.CreateAtStart, builder.IsJustNPC, builder.bShowStartEffect, builder.uid) = (false, true, false, $"NPC{told.Whole(5)}");
        builder.SetPBP = new()
        {
            CharacterID = told.Whole(0), WeaponList = [told.Whole(1), 0], sPlayerName = " ", sPlayerID = $"NPC_{told.Whole(5)}",
            tSetCharacterDir = beside?.direction == CharacterDirection.RIGHT ? CharacterDirection.LEFT : CharacterDirection.RIGHT,
        };
        builder.CreatePlayer(made =>
        {
            var hero = (VarnoCharacter)made[0]!;
            // Nobody is set off by him, and nobody counts him.
            hero.bIsNpcCpy = true;
            InputStorage.Instance.AddInputData(hero.UserID);
            hero.SceneObject.GetOrAdd<StageObjParam>().nSCEID = told.Whole(5);
            if (told.Flag(6)) (hero.SceneObject.Layer, hero.TargetMask) = (VarnoLayerManager.Instance.PvpPlayerLayer, VarnoLayerManager.Instance.PvpPlayerUseMask);
            over();
        });
    }

    private static void ClearFoes()
    {
        List<StageUpdate.EnemyCtrlID> foes = Fight.Now.Foes;
        for (int i = foes.Count - 1; i >= 0; i--)
        {
            StageUpdate.EnemyCtrlID entry = foes[i];
            foes.RemoveAt(i);
            if (entry.mEnemy is not { } foe) continue;
            foe.NullHurtAction();
            // The next one made of it may be meant to wait out of sight.
            if (foe.SceneObject.Get<StageOutDead>() is { } watch) EngineObject.Remove(watch);
            foe.BackToPool();
        }
        BattleInfoUI.Instance?.EndFight();
    }

    /// <summary>"ENDS THE STAGE,POSES,STAGE CLEAR": once the hero stands, the camera goes close to him.</summary>
    private static IEnumerator<Wait?> Pose(Fields told)
    {
        if (StageUpdate.GetMainPlayerVC() is not { } hero) yield break;
        ScriptCommands.LockAll();
        foreach (VarnoCharacter winner in Fight.Now.Players) winner.Control?.RemovePet();
        while (!hero.CheckActStatus((int)MainStatus.IDLE, (int)SubStatus.IDLE) || !hero.Motion.Ground.Found) yield return CoroutineDefine._waitForEndOfFrame;
        if (told.Flag(1))
        {
            hero.ClosePadAndPlayerUI();
            hero.LockControl();
        }
        bool shows = told.Flag(2) && BattleInfoUI.Instance is not null;
        if (shows) BattleInfoUI.Instance!.CheckStartStageClear(() => shows = false);
        while (shows) yield return CoroutineDefine._waitForEndOfFrame;
        GoClose(hero, poses: told.Flag(1), endsStage: told.Flag(0));
    }

    /// <summary>The camera goes close to a hero, and stays there.</summary>
    /// <param name="poses">Once it is there, he shows that he has won.</param>
    internal static void GoClose(VarnoCharacter hero, bool poses, bool endsStage) => Events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus
    {
        nMode = 1, roominpos = hero.Transform.Position + new Vector3(0, hero.Controller.Collider2D.Bounds.Size.Y, 0), fRoomInTime = 1, fRoomOutTime = -1, fRoomInFov = CloseUp, bDontPlayMotion = !poses, bCallStageEnd = endsStage,
    });

    /// <summary>The parts of a step's text. What is missing is 0, or nothing.</summary>
    private readonly struct Fields(string text)
    {
        private readonly string[] _parts = text.Split(',');

        public string Name(int i) => i < _parts.Length ? _parts[i].Trim() : "";
        public bool Flag(int i) => Name(i) == "1";
        public float Number(int i) => float.TryParse(Name(i), CultureInfo.InvariantCulture, out float n) ? n : 0;
        public int Whole(int i) => int.TryParse(Name(i), CultureInfo.InvariantCulture, out int n) ? n : 0;
    }
}
