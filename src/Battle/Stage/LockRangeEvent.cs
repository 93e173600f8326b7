using System.Globalization;

namespace Varno.Battle;

/// <summary>Keeps camera and players in one part of the stage, from the moment that somebody enters it.</summary>
public sealed class LockRangeEvent : EventPointBase
{
    private const int Passed = 0;
    /// <summary>Parts a range's id from the player for whom alone it counts.</summary>
    private const string Whose = "#-#";
    /// <summary>Seconds to walk in when somebody else has set it off.</summary>
    private const float WalkIn = 3;
    /// <summary>How far from it a hero may be who has set it off.</summary>
    private const float Near = 3;
    private const int BattleHint = 1, GoHint = 2;
    /// <summary>So high above its lower edge a ledge lies in its last row.</summary>
    private const float LowestRow = 1.5f;

    private bool _hasClosed;

    public LockRangeSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.LOCK_RANGE_OBJ;
    private static string Me => GameServerService.Instance.PlayerIdentify;
    private static StageLocks? Locks => StageUpdate.Running?.Locks;
    /// <summary>Every player closes it for himself.</summary>
    private bool IsOwn => Data is { bSavePlayerIDFlag: true, bLockNet: false };

    /// <summary>This player has been there.</summary>
    internal bool IsPassed => Locks?.Passed.Contains(IsOwn ? sSyncID + Whose + Me : sSyncID) == true;

    /// <summary>The range of an entry in the list of those that were passed.</summary>
    internal static string IdOf(string passed) => passed.IndexOf(Whose, StringComparison.Ordinal) is >= 0 and int end ? passed[..end] : passed;
    /// <summary>Whether an entry counts for that player.</summary>
    internal static bool IsFor(string passed, string player) => IdOf(passed) is var id && (id == passed || passed[(id.Length + Whose.Length)..] == player);

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<LockRangeSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        (nSetID, UsesBox) = (Data.nSetID, Data.bUseBoxCollider2D);
    }

    protected override void Init() => this.HearAlways<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, CallOnByID);

    private void CallOnByID(StageEventCall call)
    {
        if (call.nID == 0 || call.nID != nSetID) return;
        bCheckAble = true;
        OnEvent(call.tTransform ?? StageUpdate.GetMainPlayerTrans());
    }

    /// <summary>On every client: a range is for whoever sits there, unless all share it.</summary>
    protected override void UpdateEvent()
    {
        if (!bCheckAble || !UsesBox || EventB2D is not { } box) return;
        Bounds area = box.Bounds;
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0 && bCheckAble; i--)
        {
            if (i >= players.Count || players[i] is not { bIsNpcCpy: false } hero) continue;
            if (IsOwn ? Locks?.Passed.Contains(sSyncID + Whose + hero.sPlayerID) == true : !Data.bLockNet && hero.sPlayerID != Me) continue;
            if (Meets(area, hero)) Trigger(hero);
        }
    }

    /// <summary>Whoever stands there will set it off.</summary>
    internal bool IsAround(Vector3 place) => UsesBox && !Data.bChangeToBattleHint && EventB2D is { } box && Holds(box.Bounds, place);

    /// <summary>Whoever let go of a ledge in the lowest row that a room shows would be seen no more. That goes by the stage alone: his friends' games must come to the same.</summary>
    internal static bool EndsBelow(Vector3 feet) => Fight.Now.Events.Exists(point => point is LockRangeEvent { Data: var range } room && feet.Y - range.fBtn < LowestRow && room.IsAround(feet));

    /// <summary>He is inside, or has gone through in this tick. Of whoever rides only his ride counts.</summary>
    internal static bool Meets(in Bounds area, VarnoCharacter hero) =>
        hero.Outside is RideBaseObj ride ? Holds(area, ride.Transform.Position) : Crosses(area, hero.vLastMovePt, hero.Transform.Position);

    /// <summary>It is inside, or has gone through since it moved last.</summary>
    internal static bool Crosses(in Bounds area, Vector3 before, Vector3 now)
    {
        bool x = now.X > area.Min.X && now.X < area.Max.X, y = now.Y > area.Min.Y && now.Y < area.Max.Y;
        return x && y || x && Passes(before.Y, now.Y, area.Min.Y, area.Max.Y) || y && Passes(before.X, now.X, area.Min.X, area.Max.X);

        static bool Passes(float before, float now, float min, float max) => before < min && now > max || before > max && now < min;
    }

    public override void OnEvent(Transform? TriggerTransform)
    {
        if (bCheckAble && Fight.Now.Players.Find(p => p.Transform == TriggerTransform || p.refRideBaseObj?.Transform == TriggerTransform) is { } hero) Trigger(hero);
    }

    private void Trigger(VarnoCharacter hero)
    {
        // His friends have gone on: it would hold him back for good.
        if (IsOwn && Locks?.IsPast(nSetID) == true) return;
        bool isMe = hero.sPlayerID == Me;
        // On the ground: a ride's seat is higher.
        Vector3 place = hero.Outside.Transform.Position;
        if (Data.bLockNet && isMe) Tell(Passed, string.Create(CultureInfo.InvariantCulture, $"{Me},{place.X},{place.Y},{place.Z}"));
        if (Note(hero.sPlayerID)) Close(place, isMe ? 0 : WalkIn);
    }

    /// <summary>Whether it closes in this game.</summary>
    private bool Note(string player)
    {
        Locks?.Pass(IsOwn ? sSyncID + Whose + player : sSyncID);
        bCheckAble &= IsOwn;
        return !IsOwn || player == Me;
    }

    private void Close(Vector3 place, float wait)
    {
        if (Data.bChangeToBattleHint || Data.bChangeToGoArrowHint)
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.BATTLE_INFO_UPDATE, new EventManager.BattleInfoUpdate { nType = Data.bChangeToGoArrowHint ? GoHint : BattleHint });
        // In company each game closes at its own moment, and all must keep the same pace.
        bool slows = Data.bSlowWhenMove && !StageUpdate.gbIsNetGame && (_hasClosed || !Data.bFirstTImeNoSlowWhenMove);
        _hasClosed = true;
        TriggerLockEventData range = Range;
        (range.vTriggerPos, range.bSlowWhenMove, range.fWaitLockTime) = (place, slows, wait);
        Locks?.Add(range);
    }

    /// <summary>What it closes.</summary>
    internal TriggerLockEventData Range => new()
    {
        sSyncID = sSyncID, fMin = Data.fMin, fMax = Data.fMax, fBtn = Data.fBtn, fTop = Data.fTop, nType = Data.nType, fSpeed = Data.fSpeed, fOY = Data.fOY,
    };

    protected override void PassOwn(StateText state) { }

    /// <summary>Whoever has gone into it says so himself.</summary>
    public override bool IsForAll(int news) => true;

    internal void CloseAgain(VarnoCharacter hero)
    {
        if (Note(hero.sPlayerID)) Close(hero.Outside.Transform.Position, WalkIn);
    }

    /// <summary>Everybody comes to where somebody has set it off, so that must be a place where he could.</summary>
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        if (!bCheckAble || smsg.Split(',') is not [var player, var x, var y, ..] || StageUpdate.Speaker is { } speaker && speaker != player) return;
        if (!float.TryParse(x, CultureInfo.InvariantCulture, out float left) || !float.TryParse(y, CultureInfo.InvariantCulture, out float up) || !IsNear(left, up)) return;
        if (Note(player)) Close(new(left, up, 0), WalkIn);
    }

    private bool IsNear(float x, float y)
    {
        Bounds box = EventB2D?.Bounds ?? default;
        return x > MathF.Min(box.Min.X, Data.fMin) - Near && x < MathF.Max(box.Max.X, Data.fMax) + Near && y > MathF.Min(box.Min.Y, Data.fBtn) - Near && y < MathF.Max(box.Max.Y, Data.fTop) + Near;
    }
}
