using static Varno.Game.Controls.VcSyncData;

namespace Varno.Battle;

/// <summary>A hero whose player may sit elsewhere: does what that player's records tell, one a tick.</summary>
public class VarnoNetCharacter : VarnoCharacter
{
    /// <summary>So many records waiting are worked off at once, down to fewer than <see cref="Kept"/>.</summary>
    private const int Backlog = 9, Kept = 6;
    /// <summary>Ticks without a record after which he stands still and lives on by himself.</summary>
    private const int LongestSilence = 80;
    /// <summary>So many are none that a line costs.</summary>
    private const int Moment = 10;
    /// <summary>How much lower, and how much farther to a side, whatever carries him may have come here than with him: a cart, which runs level, is faster than a lift.</summary>
    private const float Ahead = 1, FarAhead = 3;
    /// <summary>How far it lifts or lowers him in a tick at most, steadily, and the ticks after which he neither jumps nor falls. Whoever falls goes ever faster: he is as slow only at the top of a jump.</summary>
    private const float Calm = 0.2f, Steady = 0.05f;
    private const int Hop = 5;
    /// <summary>How far his place on it changes in a tick at most while he only stands there: by his player's word alone he would slide from end to end whenever a cart turns. And how much of the difference is left a tick after he has moved or got off.</summary>
    private const float Drift = 0.005f, Remains = 0.8f;
    /// <summary>Seconds in which his own device may still say that he has fallen.</summary>
    private const float DeathNews = 1;

    private static readonly Collider2D[] Met = Physics2D.Room<Collider2D>(16);

    private readonly Queue<InputInfo> _records = new();
    private readonly InputInfo _last = new();
    /// <summary>What he has fired, until the tick in which he did.</summary>
    private readonly List<BulletBase.NetBulletData> _shots = [];
    /// <summary>Where he was when his player was heard last.</summary>
    private Vector3? _place;
    /// <summary>How high he was a tick before, how far he had come up by then since the one before that, and for how many ticks he has hardly risen or fallen.</summary>
    private float _height, _climb;
    private int _calm;
    /// <summary>He stands so much farther here than with his player, since his lift does. So does whatever he fires or lays down.</summary>
    public Vector3 Lifted { get; private set; }
    /// <summary>What has carried him last, until he stands on the ground.</summary>
    private Collider2D? _deck;
    /// <summary>How far from its middle he stood on it a tick before, and how far from where his player had him.</summary>
    private float? _aside;
    private float _off;
    private int _silence;
    private bool _isIdle, _isFalling, _hasSaidSo;
    private Routine? _fall;

    internal override bool IsLeftAlone => _isIdle;
    internal override bool IsSilent => _silence > Moment;
    internal override bool HasFallen => Hp < 1 && _hasSaidSo;
    /// <summary>His player's records begin once he has arrived over there.</summary>
    internal override bool IsEager => IsLocalPlayer ? base.IsEager : _records.Count > 0;

    /// <summary>A record as it travels: its difference to the one before. The local player's own comes back, too, and tells him nothing.</summary>
    public void RecvNetworkRuntimeData(BinaryReader reader)
    {
        if (IsLocalPlayer) return;
        var record = new InputInfo();
        _last.CopyTo(record);
        record.CombineRuntimeDiff(reader);
        record.CopyTo(_last);
        RecvNetworkRuntimeData(record);
    }

    public void RecvNetworkRuntimeData(InputInfo record)
    {
        _records.Enqueue(record);
        (_isIdle, _silence, _place) = (false, 0, record.UpdatePos);
        // While he arrives he needs no keys.
        if (Hp >= 1) bNeedUpdateAlways = CurMainStatus is MainStatus.NONE or MainStatus.TELEPORT_IN;
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (IsLocalPlayer || !Activate) return;
        if (CurMainStatus is MainStatus.NONE or MainStatus.TELEPORT_IN) return;
        if (IsDead()) Fire(int.MaxValue);
        else if (_records.Count == 0) PassSilence();
        else
        {
            while (_records.TryDequeue(out InputInfo? next) && !Follow(next)) { }
            while (_records.Count >= Backlog)
                while (_records.Count >= Kept) Follow(_records.Dequeue());
        }
    }

    /// <summary>One tick of his player's. False for one that is known already.</summary>
    private bool Follow(InputInfo record)
    {
        if (!InputStorage.Instance.CheckInputDataNO(UserID, record.nRecordNO)) return false;
        InputInfo before = InputStorage.Instance.GetInputInfo(UserID);
        bool isBrought = Tracks.IsBrought(before.UpdatePos, record.UpdatePos);
        record.NoticeSince(before);
        InputStorage.Instance.SetInputData(UserID, record);
        TakeOver(record, isBrought);
        Fire(record.nRecordNO);
        return true;
    }

    private void TakeOver(InputInfo record, bool isBrought)
    {
        VcSyncData told = record.tVcSyncData ??= new();
        bool wasFree = !EventLockInputNet;
        EventLockInputNet = record.bLockInput;
        Shots.nBulletRecordID = 1;
        for (int i = 0; i < 2; i++)
        {
            Fill(PlayerWeapons[i], told, (int)SlotTimer.Weapon1Charge + 2 * i, (int)Number.Weapon1Magazine + i);
            Fill(PlayerSkills[i], told, (int)SlotTimer.Skill1Charge + 2 * i, (int)Number.Skill1Magazine + i);
        }
        if (told.Numbers[(int)Number.CurrentWeapon] != WeaponCurrent) PlayerPressSelect();
        int more = told.Numbers[(int)Number.Measure] - selfBuffManager.nMeasureNow;
        if (more != 0) selfBuffManager.AddMeasure(more);
        IAimTargetLogicUpdate = told.sTargetID.Length > 0 ? StageUpdate.GetSOBByNetSerialID(told.sTargetID) : null;
        selfBuffManager.SyncByNetBuff([.. told.listPerBuff.Select(PerBuff.Of)]);
        if (bLockInputCtrl)
        {
            // A talk has begun here while he still ran over there: he comes to where that has stopped him, and to where he is fetched meanwhile.
            if ((wasFree || isBrought) && StageSyncManager.HoldsPlayers && !DeadAreaLockInput) ComeTo(record.UpdatePos);
            return;
        }
        ComeTo(record.UpdatePos);
        Aim.UpdateAimDirection2(record.ShootDir);
        LookAlike(record);
        UpdateValue();
    }

    private void ComeTo(Vector3 place)
    {
        if (LockInput) return;
        Tracks.Go(Legs.Transform.Position, place);
        Vector3 seen = Legs.LogicPosition.vec3;
        Legs.SetLogicPosition(new(place));
        float climb = place.Y - _height;
        bool isCalm = MathF.Abs(climb) < Calm && (Lifted != default || MathF.Abs(climb - _climb) < Steady) && !IgnoreGravity && CurMainStatus != MainStatus.WALLGRAB;
        (_calm, _height, _climb, Lifted) = (isCalm ? _calm + 1 : 0, place.Y, climb, default);
        Collider2D? deck = _deck;
        (refRideBaseObj as NoActArmorControl)?.Follow(place);
        if (OnFerry(place, seen) is { } carried) (Lifted, _deck, _aside, _off) = (carried, null, null, 0);
        else if (Motion.Velocity.y <= 0 && !Legs.JumpThrough && StepOnWhatMoves()) StayOn(_deck!, deck == _deck ? _aside : null);
        else (_aside, _off) = (null, MathF.Abs(_off) > Drift ? _off * Remains : 0);
        Vector3 way = _aside is null && Lifted == default ? new(_off, 0, 0) : Lifted;
        if (way != default) Legs.SetLogicPosition(new(Legs.LogicPosition.vec3 + way));
        vLastMovePt = Legs.LogicPosition.vec3;
    }

    /// <summary>Beside a friend who steers he is as late as his line is slow, and would hang in the air behind the ferry: he stands on it here as he does over there.</summary>
    private Vector3? OnFerry(Vector3 place, Vector3 seen)
    {
        if (refRideBaseObj is not null || Motion.Velocity.y > 0) return null;
        foreach (VarnoCharacter pilot in Fight.Now.Players)
            if (pilot.refRideBaseObj is NoActArmorControl ferry && ferry.CarriedSince(place, seen) is { } way) return way;
        return null;
    }

    /// <summary>A lift or a cart goes by each device's own clock, and may be farther here by the time that his player's word arrives. He stands on it all the same, or he would fall through, or hang in the air above or behind it. Whoever stands on the ground only sees it pass. A press may have stopped his cart in one game only: he stays on it, wherever that is here.</summary>
    private bool StepOnWhatMoves()
    {
        const float touch = 0.05f;
        Bounds body = Legs.GetNewNowBounds();
        float feet = Legs.LogicPosition.vec3.Y, floor = float.MinValue, ground = float.MinValue;
        float below = _calm > 0 ? Ahead : 0, beside = _calm <= Hop ? 0 : MathF.Abs(_climb) < touch ? FarAhead : Ahead;
        Collider2D? carries = null, left = null;
        int count = Physics2D.OverlapBox(new(body.Center.X, body.Center.Y - below / 2), new(body.Size.X + 2 * beside, body.Size.Y + 2 * touch + below), 0, Legs.collisionMask | Legs.collisionMaskThrough, Met);
        foreach (Collider2D part in Met.AsSpan(0, count))
        {
            if (part is not { IsTrigger: false, Bounds: var solid }) continue;
            bool isBeside = solid.Max.X <= body.Min.X || solid.Min.X >= body.Max.X, moves = part.SceneObject.GetAbove<MapObjEvent>() is not null;
            if (isBeside)
            {
                if (moves && IsLevel(part) && (left is null || MathF.Abs(WayOnto(part)) < MathF.Abs(WayOnto(left)))) left = part;
            }
            else if (!moves)
            {
                if (MathF.Abs(solid.Max.Y - feet) < touch)
                {
                    _deck = null;
                    return false;
                }
                if (solid.Max.Y < feet) ground = MathF.Max(ground, solid.Max.Y);
            }
            else if (solid.Max.Y < body.Center.Y && solid.Max.Y > floor) (floor, carries) = (solid.Max.Y, part);
        }
        if (floor > ground) (Lifted, _deck) = (new(0, floor - feet, 0), carries);
        else
        {
            // What turns may be aslant above or below him, and another part of it beside him.
            if (beside > 0 && Exists(_deck) && (IsNear(_deck) || left is null && beside == FarAhead && IsLevel(_deck))) left = _deck;
            if (left is null) return false;
            (Lifted, _deck) = (new(WayOnto(left), left.Bounds.Max.Y - feet, 0), left);
        }
        return true;

        bool IsLevel(Collider2D part) => MathF.Abs(part.Bounds.Max.Y - feet) < Ahead / 2;
        bool IsNear(Collider2D part) => MathF.Abs(part.Bounds.Max.Y - feet) < Ahead && MathF.Abs(WayOnto(part)) < Ahead;
        float WayOnto(Collider2D part) => Math.Clamp(body.Center.X, part.Bounds.Min.X, part.Bounds.Max.X) - body.Center.X;
    }

    /// <summary>He goes along with it, unless a press pushes him aside.</summary>
    private void StayOn(Collider2D deck, float? before)
    {
        Vector3 size = Legs.GetNewNowBounds().Size;
        float told = Legs.LogicPosition.vec3.X + Lifted.X - deck.Bounds.Center.X;
        _aside = before is { } stood && CurMainStatus == MainStatus.IDLE && IsFree(deck.Bounds.Center.X + stood) ? Math.Clamp(told, stood - Drift, stood + Drift) : told + _off * Remains;
        _off = _aside.Value - told;
        Lifted += new Vector3(_off, 0, 0);

        bool IsFree(float x) => !Met.AsSpan(0, Physics2D.OverlapBox(new(x, deck.Bounds.Max.Y + size.Y / 2), new(size.X, size.Y / 2), 0, Legs.collisionMask, Met)).ContainsAnyExcept(deck);
    }

    /// <summary>Whoever stands still without a target aims ahead: a turn that was missed is made up for. His target may have fallen here already.</summary>
    private void LookAlike(InputInfo record)
    {
        if (CurMainStatus != MainStatus.IDLE || record.tVcSyncData is { sTargetID.Length: > 0 } || Array.Exists(record._analogStickValue, static stick => stick != default) || MathF.Abs(record.ShootDir.X) < 1) return;
        direction = record.ShootDir.X > 0 ? CharacterDirection.RIGHT : CharacterDirection.LEFT;
    }

    private static void Fill(WeaponStruct slot, VcSyncData told, int timer, int magazine) =>
        (slot.ChargeTimer, slot.LastUseTimer, slot.MagazineRemain) = (told.Timers[timer], told.Timers[timer + 1], told.Numbers[magazine]);

    /// <summary>His player says nothing, or has said that he is away: nobody holds his keys.</summary>
    private void PassSilence()
    {
        _silence++;
        if (_isIdle || _silence <= LongestSilence && !VarnoBattleServerManager.Instance.CheckPlayerPause(sNetSerialID)) return;
        _isIdle = bNeedUpdateAlways = true;
        InputStorage.Instance.ResetPlayerInput(UserID);
        StopPlayer();
    }

    /// <summary>A shot of his that others must see, as soon as he has come to it.</summary>
    public void AddBulletToUpdateShot(BulletBase.NetBulletData tNBD)
    {
        _shots.Add(tNBD);
        if (Hp < 1) Fire(int.MaxValue);
    }

    private void Fire(int recordNo)
    {
        for (int i = 0; i < _shots.Count; i++)
            if (_shots[i].nRecordNO <= recordNo)
            {
                BulletBase.NetBulletData shot = _shots[i];
                _shots.RemoveAt(i--);
                RoomNews.Shoot(this, shot);
            }
    }

    /// <summary>Forgets what his player did: he begins anew.</summary>
    public void ClearCommandQueue()
    {
        (_silence, _isIdle, _place) = (0, false, null);
        _records.Clear();
        _shots.Clear();
    }

    internal override void DerivedContinueCall()
    {
        base.DerivedContinueCall();
        ClearCommandQueue();
        _isFalling = _hasSaidSo = false;
        StopRoutine(_fall);
    }

    /// <summary>A hit has killed him here. His own device has the word, but not for ever.</summary>
    internal override void TriggerDeadAfterHurt(string killer)
    {
        _isFalling = true;
        StopRoutine(_fall);
        _fall = StartRoutine(Fall());

        IEnumerator<Wait?> Fall()
        {
            for (float left = DeathNews; left > 0 && _isFalling; left -= StageUpdate.Passed) yield return CoroutineDefine._waitForEndOfFrame;
            if (_isFalling) Lie();
        }
    }

    /// <summary>His own device says that he has fallen.</summary>
    public void DieFromServer()
    {
        GoWhereHePlays();
        _hasSaidSo = true;
        if (_isFalling || Hp > 0) Lie();
    }

    private void Lie()
    {
        _isFalling = false;
        StopRoutine(_fall);
        PlayerDead(false);
    }

    /// <summary>He lies and gets up where he has come to over there. What carried him off here while his player was silent has happened to nobody.</summary>
    internal void GoWhereHePlays()
    {
        if (_place is { } place) Legs.SetLogicPosition(new(place));
    }
}
