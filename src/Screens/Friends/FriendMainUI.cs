using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Screens.Friends;

/// <summary>The player's friends, those who may become one or ask to, and those whom the player doesn't want to hear.</summary>
public sealed class FriendMainUI : VarnoUIBase, IFriendScreen
{
    public enum Page { Friends, Search, Requests, Blocked }
    /// <summary>The lists of the first page.</summary>
    public enum Circle { All, Followed, Met }

    /// <param name="Busy">What the person does, as the community tells it; null where nobody asked.</param>
    /// <param name="Words">What the person wrote to the player.</param>
    public sealed record Person(string Id, int? Busy = null, string Words = "");

    private const int MostFound = 30;
    /// <summary>Seconds until somebody who comes or goes changes the list: often several do.</summary>
    private const float NewsDelay = 1;

    [Bound] private LoopScroll ScrollRect = null!;
    [Bound] private FriendScrollCell ScrollRectCell = null!;
    [Bound] private SceneObject[] heads = [], marks = [], circleMarks = [];
    [Bound] private Button GiveAllBtn = null!, AllAgreeFriendInviteBtn = null!, AllDisagreeFriendInviteBtn = null!;
    [Bound] private SceneObject RewardHintImage = null!, imgEmptyMsgBg = null!;
    [Bound] private Toggle all = null!, friends = null!, requests = null!;
    [Bound] private InputField InputFieldObject = null!;
    [Bound] private Text FriendCountText = null!, textEmptyMsg = null!;

    private List<string>? _found;

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static FriendHelper Friends => FriendHelper.Instance;

    public Page CurrentType { get; private set; }
    public Circle CurrentTopMenu { get; private set; }
    /// <summary>The people in the list.</summary>
    public List<Person> Shown { get; private set; } = [];

    public override void Setup()
    {
        (CloseSE, _EscapeEvent) = (SystemSE.WINDOW_CLOSE, EscapeEvent.CLOSE_UI);
        (Save.FriendChatShowHintTime, Save.TalksRead) = ((int)VarnoGameManager.Instance.ServerUnixTimeNowUTC, []);
        UpdateList();
        // Nobody tells when somebody in these has deleted his game.
        Friends.RetrieveContactList();
        Friends.RetrieveBlackList();
        // They may have another name or level by now.
        GuildSystem.Instance.RenewHUD([.. Community.dicFriend.Keys.Union(Community.dicContact.Keys)], () => { if (Exists(this)) ScrollRect.Refresh(); });
        // Whoever has no friends yet finds the first one at the door.
        if (Community.dicFriend.Count == 0 && Friends.InviteDisplayHint) requests.IsOn = true;
        VarnoPlayerLocalData.Instance.Save();
    }

    /// <summary>Of two searches at once the last answer stays.</summary>
    protected override void OnStarted() => this.HearAlways(CC.RSFriendSearchByName, TakeFound);

    protected override void OnEnabled()
    {
        this.Hear(Friends.ListsChanged, UpdateList);
        this.Hear(CC.NTCommunityBroadcastMessage, TakeNews);
        this.Hear<SocketChatLogInfo>(EventManager.ID.SOCKET_NOTIFY_NEW_CHATMESSAGE, _ => ShowMarks());
    }

    private void TakeNews(object? _)
    {
        if (!IsCallPending(nameof(UpdateList))) CallLater(nameof(UpdateList), NewsDelay);
    }

    /// <summary>What was read meanwhile needs no mark.</summary>
    protected override void OnReturned() => ShowMarks();

    public void OnClickTab(int page)
    {
        CurrentType = (Page)page;
        // Whoever comes back to the friends finds all of them.
        if (CurrentType == Page.Friends) all.IsOn = true;
        UpdateList();
        ScrollRect.Refill();
        OfferSearch();
    }

    public void OnClickTopMenu(int circle)
    {
        if (CurrentTopMenu == (Circle)circle) return;
        CurrentTopMenu = (Circle)circle;
        UpdateList();
        ScrollRect.Refill();
    }

    /// <summary>Shows what is known by now; the player stays where the list was.</summary>
    public void UpdateList()
    {
        Shown = [.. Gather().OrderBy(person => Player.GetOnlineOrder(person.Busy ?? 0))];
        for (int i = 0; i < heads.Length; i++) heads[i].IsOn = i == (int)CurrentType;
        GiveAllBtn.SceneObject.IsOn = CurrentType == Page.Friends;
        GiveAllBtn.Interactable = WithoutEnergy().Count > 0;
        AllAgreeFriendInviteBtn.SceneObject.IsOn = AllDisagreeFriendInviteBtn.SceneObject.IsOn = CurrentType == Page.Requests && Shown.Count > 0;
        FriendCountText.Value = CurrentType == Page.Blocked ? Texts.GetStr("SOCIAL_BLACK_COUNT", Community.dicBlack.Count, VarnoConst.BLACKLIST_LIMIT)
            : Texts.GetStr("SOCIAL_FRIEND_COUNT", Community.dicFriend.Count, VarnoConst.FRIEND_LIMIT);
        imgEmptyMsgBg.IsOn = Shown.Count == 0;
        textEmptyMsg.Key = EmptyKey();
        ScrollRect.Renew(ScrollRectCell.SceneObject, Shown.Count);
        ShowMarks();
    }

    private List<Person> Gather() => CurrentType switch
    {
        Page.Search => [.. (_found ?? []).Where(MayAsk).Select(id => new Person(id))],
        Page.Requests => [.. Community.dicFriendInviteReceive.Values.Select(r => new Person(r.TargetPlayerID, r.Busy, VarnoChatText.ProgLanguage(r.InviteMessage)))],
        Page.Blocked => [.. Community.dicBlack.Values.Select(b => new Person(b.BlackPlayerID, b.Busy))],
        _ when CurrentTopMenu == Circle.Met => [.. Community.dicContact.Values.Select(c => new Person(c.PlayerID, c.Busy))],
        _ => [.. Community.dicFriend.Values.Where(f => CurrentTopMenu == Circle.All || Community.FriendsFollowed.Contains(f.FriendPlayerID))
            .Select(f => new Person(f.FriendPlayerID, f.Busy))],
    };

    private string EmptyKey() => CurrentType switch
    {
        Page.Search => _found is null ? "SOCIAL_SEARCH_PROMPT" : _found.Exists(Friends.IsFriendInviteRequest) ? "ADD_FRIEND_FINISH"
            : _found.Exists(Friends.IsFriend) ? "ADD_FRIEND_ALREADY" : _found.Exists(Friends.IsBlack) ? "ADD_FRIEND_BLACK_LIST" : "ADD_FRIEND_SEARCH_FINISH",
        Page.Requests => "EMPTY_FRIEND_REQUEST",
        Page.Blocked => "EMPTY_BLACK_LIST",
        _ => CurrentTopMenu switch { Circle.Met => "EMPTY_RECENT_PLAYER", Circle.Followed => "EMPTY_FAVORITE_FRIEND", _ => "EMPTY_FRIEND_LIST" },
    };

    public void ShowMarks()
    {
        Friends.OnUpdateDisplayHint(0);
        bool unread = Community.dicFriend.Keys.Any(Community.OnGetFriendChatIconFlag), unreadMet = Community.dicContact.Keys.Any(Community.OnGetFriendChatIconFlag);
        (marks[0].IsOn, marks[1].IsOn) = (Friends.RewardDisplayHint || unread || unreadMet, Friends.InviteDisplayHint);
        (circleMarks[0].IsOn, circleMarks[1].IsOn) = (unread, unreadMet);
        RewardHintImage.IsOn = Friends.RewardDisplayHint;
        ScrollRect.Refresh();
    }

    // Energy
    private static List<string> WithoutEnergy() => [.. Community.dicFriend.Keys.Where(id => !Community.EnergyGiven.Contains(id))];

    public void OnGiveAPForList() => Friends.SendEnergy(WithoutEnergy());

    /// <summary>A new day may have begun on this page: what was taken before doesn't count any more.</summary>
    public void OnFriendRewardReceiveList()
    {
        Friends.RetrieveFriendGetRewardList();
        UI.Open(FriendInviteListUI.Id, list => list.SetupReward());
    }

    // Requests
    public void OnAllAgreeFriendInvite() => Accept([.. Community.dicFriendInviteReceive.Keys], "ADD_FRIEND_OVER");

    public void OnAllDisagreeFriendInvite()
    {
        PlayUISE(SystemSE.CANCEL);
        Friends.Refuse([.. Community.dicFriendInviteReceive.Keys]);
    }

    /// <summary>Accepts requests if there is room for all of them. Once nobody waits any more, the new friends are shown.</summary>
    public void Accept(List<string> ids, string tooMany)
    {
        VarnoGameManager game = VarnoGameManager.Instance;
        if (ids.Exists(Friends.IsBlack)) game.ShowConfirmMsg("ADD_FRIEND_BLACK_LIST");
        else if (Community.dicFriend.Count + ids.Count > VarnoConst.FRIEND_LIMIT) game.ShowConfirmMsg(tooMany);
        else
        {
            PlayUISE(SystemSE.AGREE);
            Friends.Accept(ids, (made, full) =>
            {
                if (full > 0) game.ShowConfirmMsg("ADD_FRIEND_TARGET_MAX");
                else VarnoGameManager.TellDone("SOCIAL_NEW_FRIENDS", made);
                if (Exists(this) && full == 0 && CurrentType == Page.Requests && Shown.Count == 0) friends.IsOn = true;
            });
        }
    }

    // Search
    public void OnInviteRequestList() => UI.Open(FriendInviteListUI.Id, list => list.Setup());

    public void OnSearchPlayerInfo()
    {
        string name = InputFieldObject.Value.Trim();
        if (name.Length == 0)
        {
            VarnoGameManager.ShowTipDialogByKey("SOCIAL_SEARCH_PROMPT");
            UIManager.OfferLine(this);
            return;
        }
        if (!Community.OnCheckCommunityServerConnected()) return;
        PlayUISE(SystemSE.OK);
        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQFriendSearchByName(name));
    }

    private void TakeFound(object? message)
    {
        if (message is not RSFriendSearchByName answer) return;
        _found = [];
        for (int i = 0; i < answer.PlayerIDLength; i++)
        {
            SocketHelper.Instance.UpdateHUD(answer.PlayerID(i), i < answer.PlayerHUDLength ? answer.PlayerHUD(i) : null);
            _found.Add(answer.PlayerID(i));
        }
        // A few letters that fit half the town help nobody.
        if (_found.Count(MayAsk) > MostFound) _found.Clear();
        UpdateList();
        OfferSearch();
    }

    /// <summary>Whoever has found nobody yet writes a name, or another one.</summary>
    private void OfferSearch()
    {
        if (CurrentType == Page.Search && Shown.Count == 0 && UIManager.Instance.LastUI == this) UIManager.OfferLine(this);
    }

    private static bool MayAsk(string id) => !Player.CheckPlayerIsSelf(id) &&
        !Friends.IsFriend(id) && !Friends.IsBlack(id) && !Friends.IsFriendInviteRequest(id);
}
