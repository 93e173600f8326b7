using System.Globalization;

namespace Varno.Battle;

/// <summary>Foes that come in waves: each wave in its own time, the next one when enough of the last have fallen. After the last wave the way is free.</summary>
public sealed class EnemyEventPoint : EventPointBase
{
    private const int Stop = 2, Summons = 21, ShakesCamera = 7, EndsStage = 17, CallsEvent = 26, BattleHint = 1, GoHint = 2;
    private const float Everywhere = 9999;

    /// <summary>A foe that is there, with its entry in the wave.</summary>
    private readonly record struct Living(EnemySpawnData Entry, EnemyControllerBase Foe);

    private readonly List<Living> _living = [];
    private readonly List<EnemyControllerBase> _falling = [];
    private readonly List<int> _heldPlaces = [];
    private int _wave, _next, _left;
    private float _time;
    private bool _runs, _isSummoned, _isStopped;
    private (int Next, float Time)? _again;
    private StageObjBase? _cause;

    public GroupSpawnSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.ENEMYEP_OBJ;
    private bool HasEnded => _wave >= Data.SpawnGroups.Count;
    private GroupSpawnData Wave => Data.SpawnGroups[_wave];
    private static GenericEventManager Events => GenericEventManager.Instance;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<GroupSpawnSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        (nSetID, UsesBox) = (Data.nSetID, Data.bUseBoxCollider2D);
        foreach (GroupSpawnData wave in Data.SpawnGroups)
        {
            wave.mEnemySpawnDatas.RemoveAll(entry => (uint)entry.nPosID >= (uint)Data.SpawnPoints.Count);
            wave.mEnemySpawnDatas = [.. wave.mEnemySpawnDatas.OrderBy(entry => entry.fTime)];
            foreach (EnemySpawnData entry in wave.mEnemySpawnDatas)
            {
                StageResManager.LoadEnemy(entry.nID);
                for (int i = 0; i < entry.lsDlItm.Count; i += 2) StageItems.Load(entry.lsDlItm[i]);
            }
        }
    }

    protected override void Init() => this.HearAlways<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, CallOnByID);

    protected override void OnRemoved()
    {
        foreach (Living one in _living) StageUpdate.RemoveEnemy(one.Foe);
    }

    // Beginning.

    protected override void UpdateEvent()
    {
        if (!StageUpdate.bIsHost) return;
        if (bCheckAble && Data.bRunAtStart) Begin(StageUpdate.GetMainPlayerVC());
        else if (bCheckAble && UsesBox && EventB2D is { } box && FirstIn(box.Bounds) is { } hero) Begin(hero);
        if (_runs) Run();
    }

    private static VarnoCharacter? FirstIn(Bounds area)
    {
        List<VarnoCharacter> players = StageUpdate.runPlayers;
        for (int i = players.Count - 1; i >= 0; i--)
        {
            VarnoCharacter hero = players[i];
            if (hero.bIsNpcCpy) continue;
            if (hero.UsingVehicle && hero.refRideBaseObj is { } ride ? Holds(area, ride.Transform.Position) : LockRangeEvent.Crosses(area, hero.vLastMovePt, hero.Transform.Position)) return hero;
        }
        return null;
    }

    public override void OnEvent(Transform? TriggerTransform)
    {
        if (bCheckAble) Begin(TriggerTransform?.SceneObject.Get<StageObjBase>());
    }

    private void Begin(StageObjBase? cause)
    {
        (bCheckAble, _cause, _again) = (false, cause, null);
        Call(Data.nStartEventID);
        if (Data.bShowEnemyHint) BattleInfoUI.Instance?.ShowEnemyHint();
        if (ShowsBattle(0)) Events.NotifyEvent(EventManager.ID.BATTLE_INFO_UPDATE, new EventManager.BattleInfoUpdate { nType = BattleHint });
        Open(0);
    }

    private void Open(int wave)
    {
        (_wave, _time, _next, _runs) = (wave, 0, 0, true);
        if (HasEnded) End();
        else _left = Wave.mEnemySpawnDatas.Count(Counts);
    }

    private bool Counts(EnemySpawnData entry) => Wave.nDeadID is var kind && (kind == -1 || kind == entry.nDeadID);

    /// <summary>Whether the last wave ends something that the screen tells about, or leads to one that does.</summary>
    private bool ShowsBattle(int depth)
    {
        if (Data.bUnLockRange || Data.nEndEventID == EndsStage) return true;
        return Data.nEndEventID == CallsEvent && depth < 8 && Fight.Now.Events.Exists(e => e is EnemyEventPoint next && next.nSetID == Data.nEndParam1 && next.ShowsBattle(depth + 1));
    }

    private void Call(int id)
    {
        if (id != 0) Events.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id, tTransform = Exists(_cause) ? _cause!.Transform : null });
    }

    private void CallOnByID(StageEventCall call)
    {
        if (call.nID == 0)
        {
            _isStopped |= (int)call.nStageEvent == Stop && _isSummoned;
            return;
        }
        if (call.nID != nSetID) return;
        SceneObject.IsOn = true;
        _isSummoned |= (int)call.nStageEvent == Summons;
        if (Data.bCanCallReRun && !bCheckAble)
        {
            if (!_runs && HasEnded)
            {
                foreach (Living one in _living.ToArray()) one.Foe.Kill();
                bCheckAble = true;
            }
            else if (_runs && _next >= Wave.mEnemySpawnDatas.Count && _again is null) BeginAgain();
        }
        OnEvent(call.tTransform ?? StageUpdate.GetMainPlayerTrans());
    }

    // Waves.

    private void Run()
    {
        if (!_isStopped)
        {
            Spawn(ref _next, ref _time, false);
            if (_again is var (next, time))
            {
                Spawn(ref next, ref time, true);
                _again = next < Wave.mEnemySpawnDatas.Count ? (next, time) : null;
            }
        }
        _falling.RemoveAll(static foe =>
        {
            if (Exists(foe) && !foe.DeadPlayCompleted) return false;
            StageUpdate.RemoveEnemy(foe);
            return true;
        });
        if (_left < 1 && _falling.Count == 0 && !_isStopped) Open(_wave + 1);
    }

    /// <summary>
    /// Brings all whose time has come. Those of a second pass count on top, and only free places are used.
    /// While nobody can move, only the first ones come.
    /// </summary>
    private void Spawn(ref int next, ref float time, bool again)
    {
        if (time > 0 && StageSyncManager.Instance.bPauseAllPlayerInput) return;
        time += Step;
        List<EnemySpawnData> entries = Wave.mEnemySpawnDatas;
        for (; next < entries.Count && entries[next].fTime < time; next++)
            if (!again) Spawn(entries[next], next, Data.bCheckBornInB2D);
            else if (!_heldPlaces.Contains(entries[next].nPosID) && Spawn(entries[next], next, false) && Counts(entries[next])) _left++;
    }

    private void BeginAgain()
    {
        _heldPlaces.Clear();
        foreach (Living one in _living) _heldPlaces.Add(one.Entry.nPosID);
        int first = Wave.mEnemySpawnDatas.FindIndex(entry => !_heldPlaces.Contains(entry.nPosID));
        if (first >= 0) _again = (first, first == 0 ? 0 : Wave.mEnemySpawnDatas[first - 1].fTime);
    }

    private bool Spawn(EnemySpawnData entry, int index, bool mayHide)
    {
        var wall = (StickWall)entry.nStickWall;
        var marks = StickToWall.MarksOf(wall);
        if (Data.bShowEnemyHint) marks |= StageUpdate.EnemyCtrlID.Marks.ShowHint | (wall.HasFlag(StickWall.BossMark) ? StageUpdate.EnemyCtrlID.Marks.BossHint : 0);
        int number = index;
        for (int i = 0; i < _wave; i++) number += Data.SpawnGroups[i].mEnemySpawnDatas.Count;
        string id = sSyncID + number.ToString(CultureInfo.InvariantCulture);
        if (StageUpdate.StageSpawnEnemy(entry.nID, id, (int)marks, entry.nSCEID, entry.fAiRange, entry.fAiRangeY, entry.fOffsetX, entry.fOffsetY) is not { } foe)
        {
            // Nobody waits for a foe that never came.
            if (Counts(entry)) _left--;
            return false;
        }
        foe.HurtActions += OnHurt;
        StickToWall.Place(foe, Data.SpawnPoints[entry.nPosID], wall, entry.bBack);
        if (entry.nPatrolId != 0) foe.SetPatrolPath(entry.bIsLoop, entry.nMoveSpeed, [.. entry.lsPatrolPath]);
        if (entry.nEventCtrlID != 0) foe.SetEventCtrlID(entry.nEventCtrlID);
        if (entry.nIntParam != 0) foe.SetFloatParameter(entry.nIntParam);
        foe.SetSummonEventID(entry.nSummonEventId);
        foe.SetStageCustomParams(entry.nStageCustomType, entry.nStageCustomParams);
        if (!mayHide || !Hide(foe, Data.SpawnPoints[entry.nPosID])) foe.SetActive(true);
        if (Data.bDead) foe.SceneObject.GetOrAdd<StageOutDead>().fDeadTime = Data.fDTime;
        _living.Add(new(entry, foe));
        return true;
    }

    /// <summary>Whoever comes inside something that breaks waits there.</summary>
    private static bool Hide(EnemyControllerBase foe, Vector3 place) =>
        Fight.Now.Events.Exists(e => (e as MapCollisionEvent)?.Breakable?.Hide(foe, place) == true);

    private void OnHurt(StageObjBase who)
    {
        if (who.Hp > 0) return;
        who.HurtActions -= OnHurt;
        int at = _living.FindIndex(one => ReferenceEquals(one.Foe, who));
        if (at < 0) return;
        (EnemySpawnData entry, EnemyControllerBase foe) = _living[at];
        _living.RemoveAt(at);
        if (!HasEnded && Counts(entry)) _left--;
        if (foe.SceneObject.Get<StageOutDead>() is { } watch) Remove(watch);
        if (((StickWall)entry.nStickWall).HasFlag(StickWall.DropsItem)) StageItems.Drop(entry.lsDlItm, foe.Controller.Collider2D.Bounds.Center);
        if (foe.IsBoss && _living.Count == 0) BattleInfoUI.Instance?.SwitchOptionBtn(false, 0);
        if (foe.DeadPlayCompleted) StageUpdate.RemoveEnemy(foe);
        else _falling.Add(foe);
        if (_left == 0 && Data.nEndEventID == EndsStage && _wave == Data.SpawnGroups.Count - 1) StageUpdate.SlowStage(0.1f, 0.3f);
    }

    // The end.

    private void End()
    {
        _runs = false;
        if (Data.bUnLockRange) Unlock();
        switch (Data.nEndEventID)
        {
            case ShakesCamera: Events.NotifyEvent(EventManager.ID.CAMERA_SHAKE, (float)Data.nEndParam1, false); break;
            case EndsStage: Events.NotifyEvent(EventManager.ID.STAGE_END_REPORT); break;
            case CallsEvent: Call(Data.nEndParam1); break;
        }
    }

    /// <summary>Opens the range in which the fight was: the one that it names, or the latest.</summary>
    private void Unlock()
    {
        if (StageUpdate.Running?.Locks is not { } locks) return;
        if (Data.nUnlockRangeID == 0) locks.RemoveLast();
        else if (Fight.Now.Events.Find(e => e is LockRangeEvent && e.nSetID == Data.nUnlockRangeID) is not LockRangeEvent range || !locks.Remove(range.sSyncID, range.Data.bLockNet)) return;
        locks.Add(new() { fMin = -Everywhere, fMax = Everywhere, fBtn = -Everywhere, fTop = Everywhere, nType = 5, bSetFocus = false });
        Events.NotifyEvent(EventManager.ID.BATTLE_INFO_UPDATE, new EventManager.BattleInfoUpdate { nType = GoHint });
    }

    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
