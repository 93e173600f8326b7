namespace Varno.Battle;

/// <summary>A part of the stage that is to close around players and camera.</summary>
public sealed class TriggerLockEventData
{
    /// <summary>Whoever stands at its edge is in it, however his place was rounded.</summary>
    private const float Hair = 0.01f;

    public string sSyncID = "";
    /// <summary>Where the one stood who set it off; whoever is outside comes there.</summary>
    public Vector3? vTriggerPos;
    public float fMin, fMax, fBtn, fTop;
    public float? fSpeed, fOY;
    public int? nType;
    public bool? bSetFocus;
    public bool bSlowWhenMove;
    /// <summary>Seconds that the local player gets to walk in by himself.</summary>
    public float fWaitLockTime;
    /// <summary>He has had them already, when it was set off before.</summary>
    internal bool HasWaited;

    internal bool Holds(VarnoCharacter hero) => Holds(hero, hero.Legs.LogicPosition.vec3);

    internal bool Holds(VarnoCharacter hero, Vector3 at)
    {
        Vector3 size = hero.Legs.Collider2D.Bounds.Size;
        return at.Y >= fBtn && at.Y + size.Y <= fTop && at.X + size.X <= fMax + Hair && at.X - size.X >= fMin - Hair;
    }
}

/// <summary>Closes parts of the stage one after the other, in the order in which they were set off, and brings in whoever is left outside.</summary>
public sealed class StageLocks(StageUpdate stage) : ICatchesUp
{
    private const int BackToBefore = 5;
    /// <summary>So far somebody comes in a moment.</summary>
    private const float Everywhere = 9999, Beside = 2;

    private readonly List<TriggerLockEventData> _due = [];
    private Routine? _run;
    /// <summary>The range that was closed last in this game.</summary>
    private string? _closed;

    /// <summary>The ranges that were passed, the latest last.</summary>
    public List<string> Passed { get; } = [];

    private static GenericEventManager Events => GenericEventManager.Instance;

    /// <summary>Notes a range as the one that was passed last.</summary>
    public void Pass(string id)
    {
        Passed.Remove(id);
        Passed.Add(id);
    }

    /// <summary>Somebody has led all players on to a later room; rooms are numbered in their order.</summary>
    internal bool IsPast(int room) => Passed.Exists(id => Fight.Now.Things.GetValueOrDefault(id) is LockRangeEvent { Data.bLockNet: true } range && range.nSetID > room);

    public void RemoveLast()
    {
        if (Passed.Count > 0) Passed.RemoveAt(Passed.Count - 1);
    }

    /// <summary>Forgets a range for everybody, and with a shared one all that were passed after it. Tells whether it was the latest.</summary>
    public bool Remove(string id, bool withLater)
    {
        int at = Passed.FindLastIndex(passed => LockRangeEvent.IdOf(passed) == id);
        if (at < 0) return false;
        bool isLatest = at == Passed.Count - 1;
        if (withLater) Passed.RemoveRange(at, Passed.Count - at);
        Passed.RemoveAll(passed => LockRangeEvent.IdOf(passed) == id);
        return isLatest;
    }

    public void Add(TriggerLockEventData range)
    {
        _due.Add(range);
        if (_run is not { IsRunning: true }) _run = stage.StartRoutine(Run());
    }

    /// <summary>A fight is over: what was closed before it is so again.</summary>
    internal void Reopen() => Add(Before);

    private static TriggerLockEventData Before => new() { fMin = -Everywhere, fMax = Everywhere, fBtn = -Everywhere, fTop = Everywhere, nType = BackToBefore, bSetFocus = false };

    /// <summary>Closes the latest range once more, around a hero who has come back or takes over.</summary>
    internal void CloseAgain(VarnoCharacter hero) => Find(hero)?.CloseAgain(hero);

    /// <summary>Closes the latest range as it was, once a hero for whom it has grown is in it.</summary>
    internal bool HoldAgain(VarnoCharacter hero)
    {
        if (Find(hero)?.Range is not { } range || !range.Holds(hero)) return false;
        Add(range);
        return true;
    }

    /// <summary>The latest range that was passed and counts for a hero.</summary>
    private LockRangeEvent? Find(VarnoCharacter hero, string except = "") =>
        Passed.FindLast(passed => LockRangeEvent.IsFor(passed, hero.sPlayerID) && LockRangeEvent.IdOf(passed) != except) is { } last ? Fight.Now.Things.GetValueOrDefault(LockRangeEvent.IdOf(last)) as LockRangeEvent : null;

    /// <summary>What was closed last in this game is the picture of a fight.</summary>
    internal bool HoldsFight => Fight.Now.Things.GetValueOrDefault(_closed ?? "") is LockRangeEvent { Data.bChangeToBattleHint: true };

    /// <summary>The room in which a friend is, when another one is closed in this game. A fight is the same for all.</summary>
    internal LockRangeSL? Ahead(VarnoCharacter friend)
    {
        if (HoldsFight) return null;
        return Find(friend) is { Data: var room } range && range.sSyncID != _closed && friend.Transform.Position.X is var x && x >= room.fMin && x <= room.fMax ? room : null;
    }

    /// <summary>From bottom to top, all ranges from the one in which he is to the latest; none when he is in none of them.</summary>
    internal Vector2? HeightsFrom(VarnoCharacter hero)
    {
        Vector3 at = hero.Legs.LogicPosition.vec3;
        Vector2 all = new(float.MaxValue, float.MinValue);
        for (int i = Passed.Count - 1; i >= 0; i--)
        {
            if (!LockRangeEvent.IsFor(Passed[i], hero.sPlayerID) || Fight.Now.Things.GetValueOrDefault(LockRangeEvent.IdOf(Passed[i])) is not LockRangeEvent { Data: var range }) continue;
            all = new(MathF.Min(all.X, range.fBtn), MathF.Max(all.Y, range.fTop));
            if (at.X > range.fMin && at.X < range.fMax && at.Y > range.fBtn && at.Y < range.fTop) return all;
        }
        return null;
    }

    public void Pass(StateText state)
    {
        string[] told = state.Pass(string.Join(' ', Passed)).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (!state.IsTold) return;
        Passed.Clear();
        Passed.AddRange(told);
        if (StageUpdate.GetMainPlayerVC() is not { } hero) return;
        // He may have missed what was closed before it, and would be thrown back to an earlier one at the end of a fight.
        if (Find(hero)?.sSyncID != _closed) _closed = null;
        CloseAgain(hero);
    }

    public void Clear()
    {
        stage.StopRoutine(_run);
        _due.Clear();
    }

    private IEnumerator<Wait?> Run()
    {
        yield return CoroutineDefine._waitForEndOfFrame;
        bool isFirst = StageUpdate.GetMainPlayerVC() is null;
        while (StageUpdate.GetMainPlayerVC() is null) yield return CoroutineDefine._waitForEndOfFrame;
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        while (_due.Count > 0)
        {
            TriggerLockEventData range = _due[0];
            for (float left = range.HasWaited ? 0 : range.fWaitLockTime; left > 0 && !range.Holds(hero); left -= StageUpdate.Passed)
            {
                BattleInfoUI.Instance?.ShowTeleportCD(hero.Hp > 0 ? left : -1);
                yield return CoroutineDefine._waitForEndOfFrame;
            }
            if (range.fWaitLockTime > 0)
            {
                BattleInfoUI.Instance?.ShowTeleportCD(-1);
                Events.NotifyEvent(EventManager.ID.REMOVE_DEAD_AREA_EVENT, new RemoveDeadAreaEvent { tOC = hero });
            }
            _due.RemoveAt(0);
            // Of one range that was set off again meanwhile, the last word counts.
            if (range.sSyncID.Length > 0 && _due.Find(other => other.sSyncID == range.sSyncID) is { } again)
            {
                again.HasWaited = true;
                continue;
            }
            // Closed once more around whoever has come back, it would also be what was closed before: the end of the fight wouldn't let him go.
            if (range.sSyncID.Length > 0 && range.sSyncID == _closed) Close(Before);
            // Whoever has begun his game anew has closed nothing before it: he would be free to run out of the stage.
            else if (_closed is null && Find(hero, except: range.sSyncID) is { } before) Close(before.Range);
            Close(range);
            _closed = range.sSyncID;
            if (_due.Count == 0 && Bring(hero, range) && range.fWaitLockTime > 0) Focus();
        }
        if (isFirst) Focus();
    }

    private static void Focus() => Events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = true, bRightNow = true });

    /// <summary>For the camera alone, before anybody is there.</summary>
    internal static void Show(LockRangeSL range) => Events.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam
    {
        fMinX = range.fMin, fMaxX = range.fMax, fMinY = range.fBtn, fMaxY = range.fTop, nNoBack = 0, bSetFocus = false,
    });

    private static void Close(TriggerLockEventData range) => Events.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam
    {
        fMinX = range.fMin, fMaxX = range.fMax, fMinY = range.fBtn, fMaxY = range.fTop,
        nNoBack = range.nType, fSpeed = range.fSpeed, bSetFocus = range.bSetFocus, fOY = range.fOY, bSlowWhenMove = range.bSlowWhenMove,
    });

    private static bool Bring(VarnoCharacter hero, TriggerLockEventData range)
    {
        if (range.Holds(hero)) return false;
        if (range.vTriggerPos is not { } place) return true;
        // Whoever has set it off himself, in a jump above its picture, comes down by himself.
        if (range.fWaitLockTime == 0 && Vector3.Distance(place, hero.Legs.LogicPosition.vec3) < Beside) return true;
        // Whoever has been away hasn't heard where it was set off: he comes to a friend.
        if (!range.Holds(hero, place) && Fight.Now.Players.Find(friend => range.Holds(friend, friend.vLastStandPt)) is { } inside) place = inside.vLastStandPt;
        if (hero.UsingVehicle && hero.refRideBaseObj is { } ride) ride.Controller.SetLogicPosition(new(place));
        else
        {
            hero.Controller.SetLogicPosition(new(place));
            hero.vLastMovePt = hero.vLastStandPt = place;
        }
        return true;
    }
}
