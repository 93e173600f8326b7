using System.Globalization;

namespace Varno.Battle;

/// <summary>Foes that come in waves: each wave in its own time, the next one when enough of the last have fallen. After the last wave the way is free.</summary>
public sealed class EnemyEventPoint : EventPointBase
{
    /// <summary>What the host tells the others; the numbers travel.</summary>
    private enum News { Begins, Comes, Falls, Ends, ComesAgain = 6 }

    private const int Stop = 2, Summons = 21, ShakesCamera = 7, EndsStage = 17, CallsEvent = 26, BattleHint = 1, GoHint = 2;

    /// <summary>A foe that is there, with its entry and the number of that among all waves, and how far beside its place it has come, in thousandths.</summary>
    private readonly record struct Living(EnemySpawnData Entry, EnemyControllerBase Foe, int Number, int Aside);

    private readonly List<Living> _living = [];
    private readonly List<EnemyControllerBase> _falling = [];
    private readonly List<int> _heldPlaces = [];
    /// <summary>Foes that have fallen with somebody else, maybe before they came here.</summary>
    private readonly HashSet<string> _fallen = [];
    private int _wave, _next, _left;
    private float _time;
    private bool _runs, _isSummoned, _isStopped, _isWon;
    /// <summary>It was called here, or somebody has come into its box, and nobody has begun it yet. Whoever leads next does.</summary>
    private bool _isAwaited;
    private (int Next, float Time)? _again;
    private StageObjBase? _cause;
    private readonly FightEdges _edges;

    public EnemyEventPoint() => _edges = new(this);

    public GroupSpawnSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.ENEMYEP_OBJ;
    private bool HasEnded => _wave >= Data.SpawnGroups.Count;
    internal bool HoldsPicture => _runs && Data.bShowEnemyHint;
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
        Bury();
        // Whoever is left goes with the last one, and so does whoever was called for help. That waits for this tick, since one of them may still be feeling the last blow.
        if (_isSummoned && Outcome.IsWon) _isStopped = _isWon = true;
        if (_isWon)
            foreach (Living one in _living.ToArray()) one.Foe.Kill();
        VarnoCharacter? hero = bCheckAble && UsesBox && EventB2D is { } box ? FirstIn(box.Bounds) : null;
        if (!StageUpdate.bIsHost)
        {
            _isAwaited |= hero is not null;
            return;
        }
        if (bCheckAble && (Data.bRunAtStart || _isAwaited)) Begin(StageUpdate.GetMainPlayerVC());
        else if (hero is not null) Begin(hero);
        if (_runs) Run();
    }

    private static VarnoCharacter? FirstIn(Bounds area)
    {
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0; i--)
        {
            VarnoCharacter hero = players[i];
            if (hero.bIsNpcCpy) continue;
            if (hero.Tracks.Cross(area) || LockRangeEvent.Meets(area, hero)) return hero;
        }
        return null;
    }

    public override void OnEvent(Transform? TriggerTransform)
    {
        if (bCheckAble) Begin(TriggerTransform?.SceneObject.Get<StageObjBase>());
    }

    private void Begin(StageObjBase? cause)
    {
        (bCheckAble, _isAwaited, _cause, _again) = (false, false, cause, null);
        Tell((int)News.Begins, $"{(_isSummoned ? 1 : 0)},{cause?.sNetSerialID}");
        Call(Data.nStartEventID);
        if (Data.bShowEnemyHint) BattleInfoUI.Instance?.ShowEnemyHint();
        if (ShowsBattle(0)) Show(BattleHint);
        Open(0);
    }

    private void Open(int wave)
    {
        (_wave, _time, _next, _runs) = (wave, 0, 0, true);
        _fallen.Clear();
        _edges.Stand(!HasEnded);
        if (HasEnded) End();
        else _left = Wave.mEnemySpawnDatas.Count(Counts);
    }

    private bool Counts(EnemySpawnData entry) => !HasEnded && Wave.nDeadID is var kind && (kind == -1 || kind == entry.nDeadID);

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
        // Whoever calls for help means it, whatever a script has stopped before.
        if ((int)call.nStageEvent == Summons) (_isSummoned, _isStopped) = (true, false);
        _isAwaited = !StageUpdate.bIsHost;
        if (_isAwaited) return;
        SceneObject.IsOn = true;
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
            // Nobody comes to a Warden's help once he is beaten, whether he was the last or another follows. In some waves nobody counts.
            if (_left > 0 || _next == 0) Spawn(ref _next, ref _time, false);
            if (_again is var (next, time))
            {
                Spawn(ref next, ref time, true);
                _again = next < Wave.mEnemySpawnDatas.Count ? (next, time) : null;
            }
        }
        if (_left < 1 && _falling.Count == 0 && !_isStopped && !(IsLast && StageUpdate.Running is { nRunStageCtrlCount: > 0 })) Open(_wave + 1);
    }

    /// <summary>With this wave the stage ends, once no script has anything to say any more.</summary>
    private bool IsLast => Data.nEndEventID == EndsStage && _wave == Data.SpawnGroups.Count - 1;

    /// <summary>Those who have fallen go when they have shown it.</summary>
    private void Bury() => _falling.RemoveAll(static foe =>
    {
        if (Exists(foe) && !foe.DeadPlayCompleted) return false;
        StageUpdate.RemoveEnemy(foe);
        return true;
    });

    /// <summary>
    /// Brings all whose time has come. Those of a second pass count on top, and only free places are used.
    /// While nobody can move, only the first ones come.
    /// </summary>
    private void Spawn(ref int next, ref float time, bool again)
    {
        if (time > 0 && StageSyncManager.Instance.bPauseAllPlayerInput) return;
        time += Step;
        List<EnemySpawnData> entries = Wave.mEnemySpawnDatas;
        int first = next;
        for (; next < entries.Count && entries[next].fTime < time; next++)
            if (!again) Spawn(entries[next], next, Data.bCheckBornInB2D);
            else if (!_heldPlaces.Contains(entries[next].nPosID) && Spawn(entries[next], next, false) && Counts(entries[next])) _left++;
        if (next == first) return;
        IEnumerable<int> aside = Enumerable.Range(NumberOf(first), next - first).Select(number => _living.Find(one => one.Number == number).Aside);
        Tell((int)(again ? News.ComesAgain : News.Comes), string.Create(CultureInfo.InvariantCulture, $"{_wave},{first},{next - 1},{string.Join(',', aside)}"));
    }

    private void BeginAgain()
    {
        _heldPlaces.Clear();
        foreach (Living one in _living) _heldPlaces.Add(one.Entry.nPosID);
        int first = Wave.mEnemySpawnDatas.FindIndex(entry => !_heldPlaces.Contains(entry.nPosID));
        if (first >= 0) _again = (first, first == 0 ? 0 : Wave.mEnemySpawnDatas[first - 1].fTime);
    }

    /// <param name="aside">How far beside its place the host has seen it come.</param>
    private bool Spawn(EnemySpawnData entry, int index, bool mayHide, int? aside = null)
    {
        var wall = (StickWall)entry.nStickWall;
        var marks = FoePlacing.MarksOf(wall);
        if (Data.bShowEnemyHint) marks |= StageUpdate.EnemyCtrlID.Marks.ShowHint | (wall.HasFlag(StickWall.BossMark) ? StageUpdate.EnemyCtrlID.Marks.BossHint : 0);
        if (StageUpdate.StageSpawnEnemy(entry.nID, IdOf(NumberOf(index)), (int)marks, entry.nSCEID) is not { } foe)
        {
            // Nobody waits for a foe that never came.
            if (Counts(entry)) _left--;
            return false;
        }
        // Whoever comes again can fall again.
        _fallen.Remove(foe.sNetSerialID);
        foe.HurtActions += OnHurt;
        Vector3 place = Data.SpawnPoints[entry.nPosID], at = _edges.Beside(foe, place + new Vector3(aside / 1000f ?? 0, 0, 0), isTold: aside is not null);
        FoePlacing.Place(foe, at, entry);
        if (!mayHide || !Hide(foe, place)) foe.SetActive(true);
        foe.Motion.AvoidsPits = !wall.HasFlag(StickWall.FallsIn) && (Data.bDead || Data.bCheckBornInB2D || Data.bRunAtStart);
        if (Data.bDead) foe.SceneObject.GetOrAdd<StageOutDead>().fDeadTime = Data.fDTime;
        _living.Add(new(entry, foe, NumberOf(index), (int)MathF.Round(1000 * (at.X - place.X))));
        _edges.Cover(foe);
        return true;
    }

    /// <summary>An entry of this wave, counted through all of them.</summary>
    private int NumberOf(int index)
    {
        for (int i = 0; i < _wave; i++) index += Data.SpawnGroups[i].mEnemySpawnDatas.Count;
        return index;
    }

    /// <summary>By this everybody finds the same foe.</summary>
    private string IdOf(int number) => sSyncID + number.ToString(CultureInfo.InvariantCulture);

    /// <summary>Whoever comes inside something that breaks waits there.</summary>
    private static bool Hide(EnemyControllerBase foe, Vector3 place) =>
        Fight.Now.Events.Exists(e => (e as MapCollisionEvent)?.Breakable?.Hide(foe, place) == true);

    private void OnHurt(StageObjBase who)
    {
        if (who.Hp > 0) return;
        who.HurtActions -= OnHurt;
        int at = _living.FindIndex(one => ReferenceEquals(one.Foe, who));
        if (at < 0) return;
        (EnemySpawnData entry, EnemyControllerBase foe, _, _) = _living[at];
        _living.RemoveAt(at);
        if (_fallen.Add(foe.sNetSerialID)) Tell((int)News.Falls, string.Create(CultureInfo.InvariantCulture, $"{_wave},{foe.sNetSerialID}"));
        if (Counts(entry)) _left--;
        if (foe.SceneObject.Get<StageOutDead>() is { } watch) Remove(watch);
        if (((StickWall)entry.nStickWall).HasFlag(StickWall.DropsItem)) StageItems.Drop(entry.lsDlItm, foe.Controller.Collider2D.Bounds.Center);
        // Only the white light in which Wardens go switches it on again.
        if (foe is BossController { IsBoss: true } && !_living.Exists(one => Counts(one.Entry))) BattleInfoUI.Instance?.SwitchOptionBtn(false, 0);
        if (foe.DeadPlayCompleted) StageUpdate.RemoveEnemy(foe);
        else _falling.Add(foe);
        if (!IsLast || _left != 0 || !Counts(entry)) return;
        // Who has won can't lose any more, neither to whoever is left nor to the clock.
        _isWon = VarnoBattleUtility.GlobalInvincible = true;
        if (StageUpdate.Running is { } stage) stage.gbAddStageUseTime = false;
        StageUpdate.SlowStage(0.1f, 0.3f);
    }

    // The end.

    private void End()
    {
        _runs = false;
        Tell((int)News.Ends);
        if (Data.bUnLockRange) Unlock();
        switch (Data.nEndEventID)
        {
            case ShakesCamera: Events.NotifyEvent(EventManager.ID.CAMERA_SHAKE, (float)Data.nEndParam1); break;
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
        locks.Reopen();
        Show(GoHint);
    }

    private static void Show(int hint) => Events.NotifyEvent(EventManager.ID.BATTLE_INFO_UPDATE, new EventManager.BattleInfoUpdate { nType = hint });

    // In company the host alone opens waves and brings foes. The others do the same when he tells it, and can go on in his place.

    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        string[] parts = smsg.Split(',');
        switch ((News)nKey1)
        {
            case News.Begins:
                _isSummoned |= parts[0] == "1";
                if (bCheckAble) Begin(StageUpdate.GetSOBByNetSerialID(parts[1]));
                break;
            case News.Comes or News.ComesAgain: Follow(Whole(parts[0]), Whole(parts[1]), Whole(parts[2]), (News)nKey1 == News.ComesAgain, [.. parts.Skip(3).Select(Whole)]); break;
            case News.Falls:
                _fallen.Add(parts[1]);
                if (_living.Find(one => one.Foe.sNetSerialID == parts[1]).Foe is { Hp: > 0 } foe) foe.Kill();
                break;
            case News.Ends when _runs:
                Clear();
                (bCheckAble, _wave) = (false, Data.SpawnGroups.Count);
                _edges.Stand(false);
                End();
                break;
        }
    }

    private static int Whole(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private void Follow(int wave, int first, int last, bool again, int[] aside)
    {
        if (wave >= Data.SpawnGroups.Count) return;
        if (!_runs || _wave != wave) Open(wave);
        bCheckAble = false;
        List<EnemySpawnData> entries = Wave.mEnemySpawnDatas;
        for (int i = first; i <= last && i < entries.Count; i++)
        {
            if (!again && i < _next || _living.Exists(one => one.Number == NumberOf(i))) continue;
            if (_fallen.Contains(IdOf(NumberOf(i))) && !again) _left -= Counts(entries[i]) ? 1 : 0;
            else if (Spawn(entries[i], i, Data.bCheckBornInB2D && !again, aside.ElementAtOrDefault(i - first)) && again && Counts(entries[i])) _left++;
            _time = Math.Max(_time, entries[i].fTime);
        }
        if (!again) _next = Math.Max(_next, last + 1);
    }

    /// <summary>Nobody of them counts any more.</summary>
    private void Clear()
    {
        foreach (Living one in _living.ToArray()) Dismiss(one);
    }

    private void Dismiss(Living one)
    {
        _living.Remove(one);
        one.Foe.HurtActions -= OnHurt;
        if (one.Foe.SceneObject.Get<StageOutDead>() is { } watch) Remove(watch);
        one.Foe.Kill();
        StageUpdate.RemoveEnemy(one.Foe);
    }

    public override bool IsForAll(int news) => (News)news == News.Falls;

    protected override void PassOwn(StateText state)
    {
        Living[] here = [.. _living];
        bool ran = _runs;
        (_wave, _next, _left, _time, _runs) = (Math.Clamp(state.Pass(_wave), 0, Data.SpawnGroups.Count), state.Pass(_next), state.Pass(_left), state.Pass(_time), state.Pass(_runs));
        (_isSummoned, _isStopped, _isWon) = (state.Pass(_isSummoned), state.Pass(_isStopped), state.Pass(_isWon));
        string cause = state.Pass(_cause?.sNetSerialID ?? "");
        if (state.IsTold) _cause = StageUpdate.GetSOBByNetSerialID(cause);
        int count = state.Count(here.Length);
        HashSet<int> there = [];
        for (int i = 0; i < count; i++)
        {
            (int number, bool isHidden) = state.IsTold ? (state.Pass(0), state.Pass(false)) : (state.Pass(here[i].Number), state.Pass(!here[i].Foe.InGame));
            there.Add(number);
            (state.IsTold ? Find(number, isHidden) : here[i].Foe).Pass(state);
        }
        if (!state.IsTold) return;
        foreach (Living gone in here)
            if (!there.Contains(gone.Number)) Dismiss(gone);
        _edges.Stand(_runs && !HasEnded);
        // It was won without him.
        if (ran && !_runs && Data.bUnLockRange) Show(GoHint);
        if (_living.Count > 0 && Data.bShowEnemyHint) BattleInfoUI.Instance?.ShowEnemyHint();
    }

    /// <summary>The foe of a number, which comes now if it isn't here yet.</summary>
    private EnemyControllerBase Find(int number, bool isHidden)
    {
        if (_living.Find(one => one.Number == number).Foe is { } known) return known;
        (int wave, int left) = (_wave, _left);
        (_wave, int index) = (0, number);
        for (; !HasEnded && index >= Wave.mEnemySpawnDatas.Count; _wave++) index -= Wave.mEnemySpawnDatas.Count;
        bool comes = !HasEnded && index >= 0 && Spawn(Wave.mEnemySpawnDatas[index], index, isHidden);
        (_wave, _left) = (wave, left);
        if (!comes) throw new FormatException($"foe {number} can't come here");
        EnemyControllerBase foe = _living[^1].Foe;
        // Its entrance is over for everybody else.
        if (foe.IsBoss) BattleInfoUI.Instance?.FullBossBarHP(0, 0, null);
        return foe;
    }
}
