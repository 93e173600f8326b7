using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Rooms;

/// <summary>The rooms in which somebody waits for a friendly fight: all, or those of friends or of the guild.</summary>
public sealed class FriendPVPSelectRoom : VarnoUIBase
{
    public static readonly ScreenId<FriendPVPSelectRoom> Id = new("UI_FriendPVPSelectRoom");

    private enum Filter { All, Friends, Guild }

    [Bound] private LoopScroll roomList = null!;
    [Bound] private FriendPVPRoomUnit roomUnit = null!;
    [Bound] private SceneObject canvasNoResultMsg = null!, chatBtn = null!;

    private STAGE_TABLE _stageTable = null!;
    private Filter _filter;
    private bool _isJoining;
    private RoomData? _wanted;

    internal List<RoomData> Rooms { get; } = [];

    private static VarnoMatchManager Match => VarnoMatchManager.Instance;

    public void Setup(STAGE_TABLE stageTable)
    {
        (_EscapeEvent, _stageTable, Match.StageID) = (EscapeEvent.CLOSE_UI, stageTable, stageTable.n_ID);
        canvasNoResultMsg.IsOn = false;
        chatBtn.IsOn = Save.Setting.Community && UI.Has(FriendScreens.Chat);
        if (Match.Disconnect) Match.UseListedServer();
        Match.MatchServerLogin(() =>
        {
            if (!Exists(this)) return;
            OnClickBtnRefresh();
            StartRoutine(EmptyRooms.Watch(this, Rooms, OnClickBtnRefresh));
        }, autoSealBattleSetting: true);
    }

    protected override void OnEnabled()
    {
        this.Hear(CM.RSPVPPrepareRoomList, OnRooms);
        this.Hear(CM.RSPVPPrepareTargetRoomList, OnRooms);
        this.Hear(CM.RSJoinPrepareRoom, OnJoined);
    }

    public void OnFilter(int filter)
    {
        _filter = (Filter)filter;
        OnClickBtnRefresh();
    }

    public void OnClickBtnRefresh()
    {
        GuildSystem guild = GuildSystem.Instance;
        if (_filter == Filter.All) Match.SearchFriendPVPRoomList(_stageTable, 0, PVPMatchType.FriendOneVSOne);
        else if (_filter == Filter.Friends) Search(VarnoCommunityManager.Instance.dicFriend.Keys);
        // Whoever hasn't been in the guild's house yet doesn't know who belongs to it.
        else if (guild is { HasGuild: true, GuildInfoCache: null }) guild.ReqGetGuildInfo(false, SearchGuild);
        else SearchGuild();
    }

    private void SearchGuild()
    {
        if (Exists(this) && _filter == Filter.Guild) Search(GuildSystem.Instance.HasGuild ? GuildSystem.Instance.MemberInfoListCache.Select(m => m.MemberId) : []);
    }

    private void Search(IEnumerable<string> players) => Match.SearchFriendPVPTargetRoomList(_stageTable, 0, PVPMatchType.FriendOneVSOne, players);

    private void OnRooms(object? message)
    {
        Rooms.Clear();
        if (message is RSPVPPrepareRoomList all)
            for (int i = 0; i < all.Roomcount; i++) Rooms.Add(new(all.Roomid(i), "", "", all.Roomname(i), all.Capacity(i), all.Current(i), all.Ip(i), all.Port(i)));
        else if (message is RSPVPPrepareTargetRoomList some)
            for (int i = 0; i < some.Roomcount; i++) Rooms.Add(new(some.Roomid(i), "", "", some.Roomname(i), some.Capacity(i), some.Current(i), some.Ip(i), some.Port(i)));
        roomList.Fill(roomUnit.SceneObject, Rooms.Count);
        canvasNoResultMsg.IsOn = Rooms.Count == 0;
    }

    internal void Join(RoomData room)
    {
        if (_isJoining && !Match.Disconnect) return;
        PlayUISE(SystemSE.OK);
        _wanted = room;
        _isJoining = Match.JoinRoom(room.Ip, room.Port, room.RoomId, room.Capacity);
    }

    private void OnJoined(object? message)
    {
        if (!_isJoining || _wanted is not { } room || message is not RSJoinPrepareRoom answer) return;
        _isJoining = false;
        if (answer.Result != (int)Code.MATCH_JOINROOM_SUCCESS)
        {
            VarnoGameManager.Instance.ShowConfirmMsg("ROOM_CANNOT_JOIN");
            OnClickBtnRefresh();
            return;
        }
        Match.SingleMatch = false;
        // The room has a choice of heroes of its own.
        (UI.Find(StageScreens.GoCheck) as VarnoUIBase)?.OnClickCloseBtn();
        UI.Open(RoomScreens.FriendRoom, screen => screen.Setup(false, room.RoomId, "", _stageTable, false));
    }

    /// <summary>Whoever has left a room looks for another one.</summary>
    protected override void OnReturned() => OnClickBtnRefresh();

    public void OnClickBtnJoinRoom() => UI.Open(FriendBattleUI.Id, dialog => dialog.Setup(_stageTable));

    public void OnClickBtnCreateRoom() => UI.Open(FriendPVPCreateRoom.Id, dialog =>
    {
        dialog.createRoomCB += OnClickCloseBtn;
        dialog.Setup(_stageTable);
    });

    /// <summary>Players tell the codes of their rooms in the chat.</summary>
    public void OnClickChannel() => UI.Open(FriendScreens.Chat, chat => chat.Setup(ChatChannel.SystemChannel));
}

/// <summary>Somebody who waits for an opponent.</summary>
public sealed class FriendPVPRoomUnit : Component, ILoopCell
{
    [Bound] private Text textRoomName = null!;

    private int _index;

    private FriendPVPSelectRoom Page => SceneObject.GetAbove<FriendPVPSelectRoom>(includeOff: true)!;

    public void ScrollCellIndex(int p_idx) => textRoomName.Value = Page.Rooms[_index = p_idx].RoomName;
    public void OnClickBtnJoinRoomBtn() => Page.Join(Page.Rooms[_index]);
    public void RefreshCell() => ScrollCellIndex(_index);
    public void ResetStatus() { }
    public void BackToPool() { }
}
