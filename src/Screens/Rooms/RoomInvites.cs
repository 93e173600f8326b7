using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Rooms;
using Varno.Screens.Friends;

namespace Varno.Screens.Rooms;

/// <summary>Whom the player may ask into the room.</summary>
public sealed class RoomInvites : Component
{
    /// <summary>Seconds until the same player can be asked again, and until news of the street change the list.</summary>
    private const int Pause = 10, NewsDelay = 2;

    [Bound] private LoopScroll friendList = null!;
    [Bound] private CoopRoomFriendUnit friendUnit = null!;
    [Bound] private SceneObject emptyNote = null!;

    private long _asksUntil;
    private int _news;

    /// <summary>Where the list comes from; the player's friends unless somebody says otherwise.</summary>
    public Func<IEnumerable<SocketFriendInfo>> Source
    {
        private get;
        set
        {
            field = value;
            friendList.Clear();         // other people begin at the top
        }
    } = () => VarnoCommunityManager.Instance.dicFriend.Values;
    /// <summary>What is done when somebody comes or goes; the list itself knows its friends.</summary>
    public Action Renew { get => field ?? UpdateInviteInfo; set; }
    /// <summary>Sends an invitation.</summary>
    public Action<string>? Ask { private get; set; }
    internal List<SocketFriendInfo> ListFriend { get; private set; } = [];

    private static long Now => VarnoGameManager.Instance.ServerUnixTimeNowUTC;

    public void UpdateInviteInfo()
    {
        ListFriend = [.. Source().OrderBy(friend => Player.GetOnlineOrder(friend.Busy))];
        friendList.Renew(friendUnit.SceneObject, ListFriend.Count);
        emptyNote.IsOn = ListFriend.Count == 0;
    }

    /// <summary>Nobody asks for those who have come.</summary>
    internal void ShowWhoIsIn() => friendList.Refresh();

    /// <summary>The seconds until this player can be asked again.</summary>
    internal int PauseOf(string player) => (int)Math.Max(0, VarnoCommunityManager.Instance.InvitedUntil.GetValueOrDefault(player) - Now);
    /// <summary>Somebody was asked a moment ago.</summary>
    internal bool IsAsking => _asksUntil > Now;

    internal void Invite(string player)
    {
        if (VarnoMatchManager.Instance.ListMemberInfo.Count >= VarnoMatchManager.Instance.Capacity)
        {
            VarnoGameManager.ShowTipDialogByKey("ROOM_MEMBER_FULL");
            return;
        }
        VarnoUIBase.PlayUISE(SystemSE.OK);
        Ask?.Invoke(player);
        VarnoCommunityManager.Instance.InvitedUntil[player] = _asksUntil = Now + Pause;
        friendList.Refresh();
    }

    protected override void OnEnabled()
    {
        this.Hear(CC.NTCommunityBroadcastMessage, News);
        // They may have another name or level by now.
        GuildSystem.Instance.RenewHUD([.. VarnoCommunityManager.Instance.dicFriend.Keys], () => { if (Exists(this)) friendList.Refresh(); });
    }

    private void News(object? _)
    {
        Tweens.Cancel(_news);
        _news = Tweens.Call(this, NewsDelay, () => Renew()).Id;
    }
}

/// <summary>Somebody who could be asked into the room.</summary>
public sealed class CoopRoomFriendUnit : Component, ILoopCell
{
    [Bound] private PlayerIconBase imgPlayerIcon = null!;
    [Bound] private Text textPlayerName = null!, textLv = null!, textPower = null!, textInvitelimitTime = null!;
    [Bound] private CommonSignBase sign = null!;
    [Bound] private OnlineStatusHelper online = null!;
    [Bound] private Button btnInvite = null!;
    [Bound] private SceneObject objInviteLimit = null!;

    private string _player = "";
    private int _shown;

    private RoomInvites List => SceneObject.GetAbove<RoomInvites>(includeOff: true)!;

    public void ScrollCellIndex(int p_idx)
    {
        SocketFriendInfo friend = List.ListFriend[p_idx];
        _player = friend.FriendPlayerID;
        SocketPlayerHUD known = PlayerSummary.Of(_player);
        imgPlayerIcon.Setup(known.m_IconNumber);
        textPlayerName.Value = Player.NameOf(known.m_Name);
        sign.SetupSign(known.m_TitleNumber);
        textLv.Value = Texts.GetStr("HOME_LEVEL", known.m_Level);
        textPower.Value = known.m_Power.Grouped();
        online.SetOnlineStatus(friend.Busy);
        btnInvite.Show(Player.GetOnlineStatus(friend.Busy, out _) && !VarnoMatchManager.Instance.ListMemberInfo.Exists(member => member.PlayerId == _player));
        _shown = -1;
        OnFrame();
    }

    protected override void OnFrame()
    {
        if (_player.Length == 0 || List.PauseOf(_player) is var left && left == _shown) return;
        _shown = left;
        objInviteLimit.IsOn = left > 0;
        textInvitelimitTime.Value = Texts.GetStr("ROOM_INVITED", left);
    }

    /// <summary>The button takes strokes all the while: arrows would go on from one that doesn't, and the next stroke would ask somebody else, or set out.</summary>
    public void OnClickBtnInvite()
    {
        if (List.PauseOf(_player) == 0) List.Invite(_player);
    }
}
