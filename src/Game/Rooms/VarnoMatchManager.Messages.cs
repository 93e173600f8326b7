namespace Varno.Game.Rooms;

/// <summary>Where a room screen puts its handler for one kind of message.</summary>
public sealed class NetCBData
{
    public CallbackObj? tCB;
}

/// <summary>Hands the room's messages to its screen. What comes before the screen is there waits for it.</summary>
public sealed partial class VarnoMatchManager
{
    public readonly NetCBData OnNTJoinPrepareRoomCB = new(), OnNTLeavePrepareRoomCB = new(), OnNTPVEPrepareRoomStartCB = new(),
        OnNTPrepareRoomOwnerChangeCB = new(), OnRSChangePreparedSettingCB = new(), OnNTPVPFriendRoomStartCB = new(), OnNTInviteCodeChangeCB = new(),
        OnNTChangeRoomSettingCB = new(), OnNTPVPPrepareRoomStartMatchingCB = new();

    /// <summary>Who is in the room; the room screen fills it.</summary>
    public readonly List<Raw_MemberInfo> ListMemberInfo = [];

    /// <summary>Somebody in the room, maybe the player himself, is ready or isn't any more.</summary>
    public event Action<string, bool>? OnPreparedEvent;

    private readonly Queue<(NetCBData Slot, object? Message)> listNetCBDatas = [];
    private readonly List<(CM Type, Action<object?> Handler)> _forwarding = [];
    private bool _delivers;

    private void AddAllHandler()
    {
        if (_forwarding.Count == 0)
        {
            Forward(CM.NTJoinPrepareRoom, OnNTJoinPrepareRoomCB);
            Forward(CM.NTLeavePrepareRoom, OnNTLeavePrepareRoomCB);
            Forward(CM.NTPVEPrepareRoomStart, OnNTPVEPrepareRoomStartCB);
            Forward(CM.NTPrepareRoomOwnerChange, OnNTPrepareRoomOwnerChangeCB);
            Forward(CM.NTChangePrepareSetting, OnRSChangePreparedSettingCB);
            Forward(CM.RSChangePrepareSetting, OnRSChangePreparedSettingCB);
            _forwarding.Add((CM.NTSetPreparedOrNot, OnNTSetPreparedOrNot));
            Forward(CM.NTPVPFriendRoomStart, OnNTPVPFriendRoomStartCB);
            Forward(CM.NTPVPPrepareRoomStartMatching, OnNTPVPPrepareRoomStartMatchingCB);
            Forward(CM.NTInviteCodeChange, OnNTInviteCodeChangeCB);
            Forward(CM.NTChangeRoomSetting, OnNTChangeRoomSettingCB);
            Forward(CM.RSChangeRoomSetting, OnNTChangeRoomSettingCB);
        }
        // The title scene forgets all handlers; those that are still there aren't added twice.
        foreach ((CM type, Action<object?> handler) in _forwarding) SignalDispatcher.Instance.AddHandler(type, handler);
        SignalDispatcher.Instance.AddHandler(CM.NTPVPPersonnelMatched, OnNTPVPPersonnelMatched, isOnce: true);
    }

    private void RemoveAllHandler()
    {
        foreach ((CM type, Action<object?> handler) in _forwarding) SignalDispatcher.Instance.RemoveHandler(type, handler);
    }

    private void Forward(CM type, NetCBData slot) => _forwarding.Add((type, message =>
    {
        if (slot.tCB is { } screen) screen(message);
        else WaitUIToReSent(slot, message);
    }));

    private void WaitUIToReSent(NetCBData tNCB, object? res)
    {
        listNetCBDatas.Enqueue((tNCB, res));
        if (!_delivers) StartRoutine(CheckReSentNetDataCoroutine());
    }

    /// <summary>One message a frame, in the order of their coming: one that nobody takes yet holds back the rest.</summary>
    private IEnumerator<Wait?> CheckReSentNetDataCoroutine()
    {
        _delivers = true;
        try
        {
            while (listNetCBDatas.TryPeek(out var first))
            {
                if (first.Slot.tCB is { } screen)
                {
                    listNetCBDatas.Dequeue();
                    screen(first.Message);
                }
                yield return Wait.EndOfFrame;
            }
        }
        finally { _delivers = false; }
    }

    private void OnNTSetPreparedOrNot(object? res)
    {
        if (res is not NTSetPreparedOrNot mark) return;
        if (ListMemberInfo.Count > 0) SetPrepared(mark);
        else StartRoutine(WaitListMemberCoroutine(mark));
    }

    private IEnumerator<Wait?> WaitListMemberCoroutine(NTSetPreparedOrNot mark)
    {
        while (ListMemberInfo.Count == 0) yield return Wait.EndOfFrame;
        SetPrepared(mark);
    }

    private void SetPrepared(NTSetPreparedOrNot mark)
    {
        foreach (Raw_MemberInfo member in ListMemberInfo)
            if (member.PlayerId == mark.Playerid) member.bPrepared = mark.Prepared;
        OnPreparedEvent?.Invoke(mark.Playerid ?? "", mark.Prepared);
    }
}
