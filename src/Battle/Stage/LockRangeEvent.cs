namespace Varno.Battle;

/// <summary>Keeps camera and players in one part of the stage, from the moment that somebody enters it.</summary>
public sealed class LockRangeEvent : EventPointBase
{
    private enum News { Passed, FillsIn, Armed }
    internal const int FillIn = (int)News.FillsIn;

    /// <summary>Parts a range's id from the player for whom alone it counts.</summary>
    private const string Whose = "#-#";
    /// <summary>Seconds to walk in when somebody else has set it off.</summary>
    private const float WalkIn = 3;
    private const int BattleHint = 1, GoHint = 2;

    private bool _wasSlow;

    public LockRangeSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.LOCK_RANGE_OBJ;
    private static string Me => GameServerService.Instance.PlayerIdentify;
    private static StageLocks? Locks => StageUpdate.Running?.Locks;
    /// <summary>The range of an entry in the list of those that were passed.</summary>
    internal static string IdOf(string passed) => passed.IndexOf(Whose, StringComparison.Ordinal) is >= 0 and int end ? passed[..end] : passed;

    /// <summary>Every player sets it off for himself.</summary>
    private bool IsOwn => Data is { bSavePlayerIDFlag: true, bLockNet: false };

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
            if (IsOwn ? Locks!.Passed.Contains(sSyncID + Whose + hero.sPlayerID) : !Data.bLockNet && hero.sPlayerID != Me) continue;
            if (hero.UsingVehicle && hero.refRideBaseObj is { } ride ? Holds(area, ride.Transform.Position) : Crosses(area, hero.vLastMovePt, hero.Transform.Position)) Trigger(hero);
        }
    }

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
        bool isMe = hero.sPlayerID == Me;
        Vector3 place = hero.Transform.Position;
        if (Data.bLockNet && isMe) Tell((int)News.Passed, string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{Me},{place.X},{place.Y},{place.Z}"), evenAsGuest: true);
        if (Note(hero.sPlayerID)) Close(place, isMe ? 0 : WalkIn);
    }

    /// <summary>Whether it closes on this client.</summary>
    private bool Note(string player)
    {
        if (IsOwn) Locks?.Pass(sSyncID + Whose + player);
        else
        {
            Locks?.Pass(sSyncID);
            bCheckAble = false;
        }
        return !IsOwn || player == Me;
    }

    private void Close(Vector3 place, float wait)
    {
        if (Data.bChangeToGoArrowHint || Data.bChangeToBattleHint)
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.BATTLE_INFO_UPDATE, new EventManager.BattleInfoUpdate { nType = Data.bChangeToGoArrowHint ? GoHint : BattleHint });
        bool slow = Data.bSlowWhenMove && (_wasSlow || !Data.bFirstTImeNoSlowWhenMove);
        _wasSlow = true;
        Locks?.Add(new()
        {
            sSyncID = sSyncID, vTriggerPos = place, fMin = Data.fMin, fMax = Data.fMax, fBtn = Data.fBtn, fTop = Data.fTop,
            nType = Data.nType, fSpeed = Data.fSpeed, fOY = Data.fOY, bSlowWhenMove = slow, fWaitLockTime = wait,
        });
    }

    public override void SyncNowStatus() => Tell((int)News.Armed, bCheckAble ? "1" : "0", evenAsGuest: true);

    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        if ((News)nKey1 == News.Armed) bCheckAble = smsg == "1";
        else if ((bCheckAble || nKey1 == FillIn) && !StageUpdate.bWaitReconnect && smsg.Split(',') is [var player, var x, var y, ..] && Number(x) is { } left && Number(y) is { } up && Note(player)) Close(new(left, up, 0), WalkIn);

        static float? Number(string text) => float.TryParse(text, System.Globalization.CultureInfo.InvariantCulture, out float n) ? n : null;
    }
}
