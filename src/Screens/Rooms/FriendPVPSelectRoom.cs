using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Rooms;

/// <summary>The rooms in which somebody waits for a friendly fight: all, or those of friends or of the guild.</summary>
public sealed class FriendPVPSelectRoom : RoomListUI
{
    public static readonly ScreenId<FriendPVPSelectRoom> Id = new("UI_FriendPVPSelectRoom");

    private enum Filter { All, Friends, Guild }

    [Bound] private FriendPVPRoomUnit roomUnit = null!;

    private STAGE_TABLE _stageTable = null!;
    private Filter _filter;

    public void Setup(STAGE_TABLE stageTable)
    {
        (_stageTable, Match.StageID) = (stageTable, stageTable.n_ID);
        if (Match.Disconnect) Match.UseListedServer();
        Begin();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        this.Hear(CM.RSPVPPrepareRoomList, OnRooms);
        this.Hear(CM.RSPVPPrepareTargetRoomList, OnRooms);
    }

    public void OnFilter(int filter)
    {
        _filter = (Filter)filter;
        OnClickBtnRefresh();
    }

    public override void OnClickBtnRefresh()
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
        if (message is RSPVPPrepareRoomList all) Show(all.Roomcount, i => new(all.Roomid(i), "", "", all.Roomname(i), all.Capacity(i), all.Current(i), all.Ip(i), all.Port(i)), roomUnit);
        else if (message is RSPVPPrepareTargetRoomList some) Show(some.Roomcount, i => new(some.Roomid(i), "", "", some.Roomname(i), some.Capacity(i), some.Current(i), some.Ip(i), some.Port(i)), roomUnit);
    }

    protected override void Knock(RoomData room) => PlayUISE(SystemSE.OK);

    protected override void Enter(RoomData room, bool isChallenge)
    {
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
}

/// <summary>Somebody who waits for an opponent.</summary>
public sealed class FriendPVPRoomUnit : Component, ILoopCell
{
    [Bound] private Text textRoomName = null!;

    private int _index;

    private FriendPVPSelectRoom Page => SceneObject.GetAbove<FriendPVPSelectRoom>(includeOff: true)!;

    public void ScrollCellIndex(int p_idx) => textRoomName.Value = Page.Rooms[_index = p_idx].RoomName;
    public void OnClickBtnJoinRoomBtn() => Page.Join(Page.Rooms[_index]);
}
