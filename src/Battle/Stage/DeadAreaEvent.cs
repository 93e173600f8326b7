namespace Varno.Battle;

/// <summary>A pit: foes who fall into it are gone, heroes are hurt and stand where they stood before, a few steps from the edge. A ride that nobody drives falls apart.</summary>
public sealed class DeadAreaEvent : EventPointBase
{
    private const string HitSheet = "HitSE";
    private const int HurtCue = 71;
    /// <summary>Seconds of play from the moment that he is out of sight.</summary>
    private const float Held = 0.2f, Jumps = 0.5f, Back = 1;
    /// <summary>Whoever is still seen after so many seconds hangs on something, and is taken all the same.</summary>
    private const float LongestFall = 1.5f;

    private readonly Dictionary<VarnoCharacter, Routine> _caught = [];

    public DeadAreaSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.DEADAREA_OBJ;
    public override bool IsNeedClip() => false;

    /// <summary>Whoever is on his way back is told with the heroes.</summary>
    protected override void PassOwn(StateText state) { }

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<DeadAreaSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
    }

    protected override void Init() => this.HearAlways<RemoveDeadAreaEvent>(EventManager.ID.REMOVE_DEAD_AREA_EVENT, OnBrought);

    /// <summary>On every client.</summary>
    protected override void UpdateEvent()
    {
        if (!bCheckAble || EventB2D is not { } box) return;
        Bounds area = box.Bounds;
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0 && Data.bCheckPlayer; i--)
        {
            VarnoCharacter hero = players[i];
            if (hero.bIsNpcCpy || !hero.Controller.Collider2D.ComponentEnabled && !hero.UsingVehicle) continue;
            if (hero.UsingVehicle && hero.refRideBaseObj is { } ride)
            {
                if (!Holds(area, ride.Transform.Position)) continue;
                ride.ComeBack(ReturnPoints.AwayFromEdge(hero.vLastStandPt, hero.SceneObject.Get<LockRangeObj>()?.Standing(ride.Controller) ?? new(float.MinValue, float.MaxValue)), Harm);
                if (hero.IsLocalPlayer) InputManager.Instance.ForgetHeldKeys();
            }
            else if (LockRangeEvent.Crosses(area, hero.vLastMovePt, hero.Transform.Position)) Catch(hero);
        }
        List<StageObjBase> others = Fight.Now.Others;
        for (int i = others.Count - 1; i >= 0 && Data.bCheckPlayer; i--)
            if (others[i] is RideBaseObj { MasterPilot: null } ride && Holds(area, ride.Transform.Position)) ride.PlayerDead();
        List<StageUpdate.EnemyCtrlID> foes = Fight.Now.Foes;
        for (int i = foes.Count - 1; i >= 0 && Data.bCheckEnemy; i--)
            if (foes[i].mEnemy is { } foe && Holds(area, foe.Transform.Position)) Catch(foe);
    }

    /// <summary>It lies above or below that place.</summary>
    internal bool Spans(float x) => EventB2D!.Bounds is var area && x >= area.Min.X && x <= area.Max.X;

    /// <summary>Whoever comes back there would fall again.</summary>
    internal bool Takes(Vector3 hero) => Data.bCheckPlayer && Holds(EventB2D!.Bounds, hero);

    /// <summary>Foes who fall from there get no further than this.</summary>
    internal bool LiesBetween(Vector2 from, float ground) => Data.bCheckEnemy && Spans(from.X) && EventB2D!.Bounds.Max.Y is var top && top <= from.Y && top > ground;

    /// <summary>Takes whoever has fallen in, if it is for him.</summary>
    internal bool Catch(StageObjBase who)
    {
        switch (who)
        {
            case EnemyControllerBase foe when Data.bCheckEnemy:
                foe.bNeedDead |= foe.Hp > 0 && !foe.IsImmunityDeadArea();
                return true;
            // Only one pit has him at a time.
            case VarnoCharacter hero when Data.bCheckPlayer && !hero.DeadAreaLockInput:
                if (hero.SceneObject.Get<LockRangeObj>() is { ComponentEnabled: true } keeper) _caught[hero] = StartRoutine(Return(hero, keeper));
                return true;
            default: return false;
        }
    }

    private void OnBrought(RemoveDeadAreaEvent brought)
    {
        if (brought.tOC is { } hero && _caught.Remove(hero, out Routine? run))
        {
            StopRoutine(run);
            Free(hero);
        }
    }

    private static void Free(VarnoCharacter hero)
    {
        if (!Exists(hero)) return;
        if (hero.SceneObject.Get<LockRangeObj>() is { } keeper) keeper.ComponentEnabled = true;
        hero.DeadAreaLockInput = false;
    }

    private IEnumerator<Wait?> Return(VarnoCharacter hero, LockRangeObj keeper)
    {
        Vector3 back = Data.bMoveByNotify ? ReturnPoints.AwayFromEdge(hero.vLastStandPt, keeper.Standing(hero.Controller)) : ReturnPoints.Nearest(Data.ReturnPoints, hero.Transform.Position, Transform.Position);
        keeper.ComponentEnabled = false;
        hero.StopPlayer();
        hero.DeadAreaLockInput = true;
        // The key that has led him here would lead him here again.
        if (hero.IsLocalPlayer) InputManager.Instance.ForgetHeldKeys();
        // A pit within a room has a floor.
        for (float falls = 0; falls < LongestFall && IsSeen(hero) && !hero.Controller.Collisions.below; falls += StageUpdate.Passed) yield return null;
        Hurt(hero);
        double since = VarnoTimerManager.Now;
        while (VarnoTimerManager.Now - since <= Held) yield return null;
        Vector3 place = hero.Transform.Position;
        for (bool jumped = false; VarnoTimerManager.Now - since <= Back || hero.Hp < 1 || FallsOverThere(hero, since);)
        {
            ReturnPoints.Put(hero, place);
            if (!jumped && VarnoTimerManager.Now - since > Jumps)
            {
                jumped = true;
                GetUp(hero);
            }
            yield return null;
        }
        ReturnPoints.Bring(hero, Data.bMoveByNotify ? back + Vector3.UnitY : back);
        hero.vLastMovePt = hero.vLastStandPt = back;
        // To the pit: whoever has slid down its far wall looked back.
        hero.direction = place.X < back.X ? CharacterDirection.LEFT : CharacterDirection.RIGHT;
        if (hero.IsLocalPlayer) ReturnPoints.Show(hero);
        _caught.Remove(hero);
        Free(hero);
    }

    /// <summary>A friend's own picture goes down with him, and sees him for longer: he comes back when he does so there.</summary>
    private static bool FallsOverThere(VarnoCharacter hero, double since) =>
        hero is { IsLocalPlayer: false, EventLockInputNet: true } && VarnoTimerManager.Now - since <= Back + 2 * LongestFall;

    private static bool IsSeen(VarnoCharacter hero) =>
        CameraControl.StillPlace is not { } camera || hero.Controller.Collider2D.Bounds.Max.Y > camera.Y - StageHelper.Instance.fCameraHHalf;

    /// <summary>What a fall costs in this stage, in percent.</summary>
    private static int Harm => StageHelper.Instance.LastStage?.n_ENV_DAMAGE ?? 0;

    private static void Hurt(VarnoCharacter hero)
    {
        if (hero.sPlayerID != GameServerService.Instance.PlayerIdentify || hero.Hp < 1) return;
        if (hero.HurtPercent(Harm, WeaponType.Buster, "") > 0) AudioManager.Instance.Play(HitSheet, HurtCue);
    }

    /// <summary>He leaves his ride, or whatever else he was in.</summary>
    private static void GetUp(VarnoCharacter hero)
    {
        if (hero.UsingVehicle) hero.PlayerPressSelectCB();
        else if (!hero.Hooks.IsStandJumpCB())
        {
            hero.PlayerPressJumpCB();
            hero.ConnectStandardCtrlCB();
        }
    }
}
