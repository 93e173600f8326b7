using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Rooms;

/// <summary>The room in which two friends meet to fight each other, or a team before it looks for another one. Its code lets others find it.</summary>
public sealed class FriendPVPRoomMain : RoomUI, IDuelRoomScreen
{
    private const int Duel = 2, OneRow = 3;
    /// <summary>The places of a team stand closer together.</summary>
    private const float OfTeam = 2 / 3f, OfTwoRows = 1 / 2f;
    /// <summary>Where the middle of the places is, and how far below it the pavement begins.</summary>
    private const float Middle = 384, Ground = 360;
    private enum Tab { Friends, Guild, Street }

    [Bound] private Text textCode = null!, textStage = null!;
    [Bound] private SceneObject street = null!, chatBtn = null!, secondRow = null!, ledge = null!;
    [Bound] private SceneObject[] seats = [];
    [Bound] private RectTransform places = null!;
    [Bound] private Toggle[] tabs = [];
    [Bound] private Button[] callBtns = [];
    [Bound] private Text[] callTimes = [];

    private readonly float[] _calledUntil = new float[2];
    private CommonUI? _waitForConnection;
    private int _timeout, _return;
    private Tab _tab;

    public string InviteCode { get; private set; } = "";

    protected override bool IsDuel => true;
    /// <summary>All who are here fight on one side.</summary>
    private bool IsTeam => StageEntry.TeamSize(StageTable) > 1;
    protected override (NetCBData, CallbackObj)[] MoreHandlers => [(Match.OnNTPVPFriendRoomStartCB, OnStart), (Match.OnNTInviteCodeChangeCB, OnCode), (Match.OnNTPVPPrepareRoomStartMatchingCB, OnSeek)];

    public void Setup(bool isHost, string roomID, string inviteCode, STAGE_TABLE stage, bool isContinue)
    {
        InviteCode = inviteCode;
        textCode.Value = inviteCode;
        textStage.Value = Stages.StageTexts.Name(stage);
        chatBtn.IsOn = Save.Setting.Community && UI.Has(FriendScreens.Chat);
        Enter(stage, isHost, roomID, VarnoMatchManager.GetSelfNetSealBattleSettingInfo());
        this.HearAlways(GuildSystem.Instance.OnGetMemberInfoListEvent, OnMembers);
        if (isContinue) WaitForReturn();
        if (!isHost)
        {
            SignalDispatcher.Instance.AddHandler(CM.RSPVPPrepareRoomInfo, OnCode, isOnce: true);
            Client.SendProtocol(FlatBufferCMHelper.CreateRQPVPPrepareRoomInfo(roomID));
        }
        OnTab((int)Tab.Friends);
    }

    protected override void ShowMembers()
    {
        for (int i = 0; i < seats.Length; i++) seats[i].IsOn = i < Match.Capacity;
        secondRow.IsOn = ledge.IsOn = Match.Capacity > OneRow;
        float size = secondRow.IsOn ? OfTwoRows : IsTeam ? OfTeam : 1;
        places.LocalScale = new(size, size, 1);
        // Smaller ones stand on the pavement, too, unless there are two rows.
        places.AnchoredPosition = places.AnchoredPosition with { Y = secondRow.IsOn ? Middle : Middle - Ground * (1 - size) };
        base.ShowMembers();
        bool isFull = Match.ListMemberInfo.Count >= Match.Capacity;
        // Whoever is missing in a team somebody else replaces.
        MasterBtn.Interactable = Match.ListMemberInfo.Count >= Duel;
        tabs[(int)Tab.Street].Show(IsRoomMaster && !isFull);
        if (isFull && _tab == Tab.Street) tabs[0].IsOn = true;
        if (isFull) StopWaiting();
        StartTimeout();
    }

    // Rooms don't wait for ever

    /// <summary>Whenever somebody comes or goes, the host has some time to begin.</summary>
    private void StartTimeout()
    {
        Tweens.Cancel(_timeout);
        if (IsRoomMaster && _waitForConnection is null) _timeout = Tweens.Call(this, VarnoConst.PVP_FRIEND_READYTIME, () => Close("PVP_FRIEND_READYOVER")).Id;
    }

    private void Close(string why)
    {
        VarnoGameManager.Instance.ShowConfirmMsg(why);
        OnClickCloseBtn();
    }

    /// <summary>The last opponent is on the way back.</summary>
    private void WaitForReturn()
    {
        UI.Open(CommonUI.Id, box =>
        {
            _waitForConnection = box;
            Tweens.Cancel(_timeout);
            box.SetupConfirmByKey("COMMON_TIP", "PVP_FRIEND_PLAYERBACK", "COMMON_CANCEL", () =>
            {
                _waitForConnection = null;
                if (Exists(this) && Match.ListMemberInfo.Count < Duel) OnClickCloseBtn();
            });
            box.GivesUp = true;
            if (Exists(this) && Match.ListMemberInfo.Count < Duel) return;
            // He was faster than this question, so the time to begin runs already.
            StopWaiting();
            if (Exists(this)) StartTimeout();
        });
        _return = Tweens.Call(this, VarnoConst.PVP_RETURN_TIME, GiveUp).Id;
        CallLater(nameof(AskForRival), FriendPVPHelper.SearchPause, FriendPVPHelper.SearchPause);
    }

    private void AskForRival() => FriendPVPHelper.AskForRival(() =>
    {
        if (Exists(this) && _waitForConnection is not null) GiveUp();
    });

    private void GiveUp()
    {
        StopWaiting();
        Close("PVP_FRIEND_ROOMCLOSED");
    }

    private void StopWaiting()
    {
        Tweens.Cancel(_return);
        CancelCalls(nameof(AskForRival));
        _waitForConnection?.CloseWhenOpen();
        _waitForConnection = null;
    }

    // Who may be asked

    public void OnTab(int tab)
    {
        _tab = (Tab)tab;
        street.IsOn = _tab == Tab.Street;
        invites.SceneObject.IsOn = !street.IsOn;
        if (_tab == Tab.Street) return;
        bool isGuild = _tab == Tab.Guild && GuildSystem.Instance.HasGuild;
        invites.Source = _tab == Tab.Guild ? Members : () => VarnoCommunityManager.Instance.dicFriend.Values;
        invites.Renew = isGuild ? () => GuildSystem.Instance.ReqGetMemberInfoList() : invites.UpdateInviteInfo;
        invites.UpdateInviteInfo();
        if (isGuild) invites.Renew();
    }

    private static IEnumerable<SocketFriendInfo> Members()
    {
        GuildSystem guild = GuildSystem.Instance;
        return guild.HasGuild ? guild.MemberInfoListCache.Where(m => m.MemberId != Me).Select(m => new SocketFriendInfo { FriendPlayerID = m.MemberId, Busy = guild.PlayerBusyStatusCache.GetValueOrDefault(m.MemberId) }) : [];
    }

    private void OnMembers(Code result)
    {
        if (result == Code.GUILD_GET_GUILD_MEMBER_LIST_SUCCESS && _tab == Tab.Guild) invites.UpdateInviteInfo();
    }

    // The code

    private void OnCode(object? message)
    {
        if (!Exists(this)) return;
        if (message is NTInviteCodeChange change) InviteCode = change.Invitecode;
        else if (message is RSPVPPrepareRoomInfo { Result: (int)Code.MATCH_APPLY_SUCCESS } room) InviteCode = room.Invitecode;
        textCode.Value = InviteCode;
    }

    public void OnClickCopyRoomID()
    {
        Device.Copy(InviteCode);
        VarnoGameManager.TellDone("COPY_ROOMID");
    }

    /// <summary>Tells the code to everybody in the street (0), or in all towns (1), which takes a flag.</summary>
    public void OnSendInvite(int everywhere)
    {
        VarnoCommunityManager community = VarnoCommunityManager.Instance;
        if (!community.OnCheckCommunityServerConnected()) return;
        string text = Texts.GetStr("PVP_FRIEND_NUMBERSHOW", Stages.StageTexts.Name(StageTable), InviteCode);
        if (everywhere == 0) Say(ChatChannel.ZoneChannel, "");
        else if (Player.GetItemValue(VarnoConst.ITEMID_CHANNEL_SERVER) == 0)
        {
            VarnoGameManager.ShowTipDialogByKey("CHANNEL_NO_FLAG");
            return;
        }
        else Net.Send(new RetrieveUseChatItemReq { Channel = (sbyte)ChatChannel.CrossZoneChannel }, answer => Say(ChatChannel.CrossZoneChannel, answer.Token));
        _calledUntil[everywhere] = GameTime.RealSinceStart + VarnoConst.PVP_NUMBERSHOW_TIME;
        // Arrows would go on to the other one, which takes a flag.
        (callBtns[everywhere].Interactable, LedTo) = (false, tabs[(int)Tab.Street]);

        void Say(ChatChannel channel, string token) => CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQChatSendMessage((int)channel, GameServerService.Instance.ServiceZoneID, "",
            JsonHelper.Serialize(new MessageStruct { NickName = Net.playerInfo.netPlayerInfo?.Nickname ?? "", EmotionPkgID = -1, EmotionIconID = -1, RichText = text }), token));
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        for (int i = 0; i < callBtns.Length; i++)
        {
            int left = (int)MathF.Ceiling(_calledUntil[i] - GameTime.RealSinceStart);
            callBtns[i].Interactable = left <= 0;
            callTimes[i].Value = left > 0 ? Countdown.Of(left) : "";
        }
    }

    /// <summary>The street may still hear the code.</summary>
    protected override bool Calls => base.Calls || callBtns.Any(button => !button.Interactable);

    // The fight

    protected override void SendStart()
    {
        SignalDispatcher.Instance.AddHandler(CM.RSPVPFriendRoomStart, message =>
        {
            if (message is RSPVPFriendRoomStart answer && Exists(this)) Started(answer.Result);
        }, isOnce: true);
        Client.SendProtocol(FlatBufferCMHelper.CreateRQPVPFriendRoomStart(0, (int)PVPMatchType.FriendOneVSOne, StageTable.n_ID));
    }

    private void OnStart(object? message)
    {
        if (message is not NTPVPFriendRoomStart start) return;
        Go();
        Tweens.Cancel(_timeout);
        Match.Rival = Match.ListMemberInfo.Find(m => m.PlayerId != Me)?.PlayerId ?? "";
        // Both find each other again by whoever owned the room.
        Save.Setting.FriendPVPHostID = IsRoomMaster ? Me : Match.Rival;
        VarnoPlayerLocalData.Instance.Save();
        StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.PVPROOMSELECT;
        (Match.StageID, Match.PvpMatchType, Match.PvpGameType) = (StageTable.n_ID, PVPMatchType.FriendOneVSOne, PVPGameType.OneVSOneBattle);
        VarnoBattleServerManager.Instance.ReadyToGoPVP(0, PVPMatchType.FriendOneVSOne, start.Ip, start.Port, RoomId, _ => OnClickCloseBtn());
    }

    /// <summary>The team is complete: each of its games looks for another one now, and the server keeps them together.</summary>
    private void OnSeek(object? message)
    {
        Go();
        Tweens.Cancel(_timeout);
        STAGE_TABLE stage = StageTable;
        OnClickCloseBtn();
        Match.Choose(stage);
        Match.PVPRandomMatching();
    }

    protected override void Leave()
    {
        // The friend may still be on his way back.
        if (!IsLeaving) VarnoCommunityManager.Instance.OnSetBusy(UserStatus.Online);
        base.Leave();
    }

    protected override void TurnedAway() => Close("NETWORK_NOT_REACHABLE_TITLE");

    public void OnClickChat() => UI.Open(FriendScreens.Chat, chat => chat.Setup(ChatChannel.TeamChannel));

    protected override void OnRemoved()
    {
        StopWaiting();
        base.OnRemoved();
    }
}
