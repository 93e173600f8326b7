using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Rooms;

namespace Varno.Screens.Friends;

/// <summary>The chat: one conversation at a time, with everybody in a channel, with the room, or with one player.</summary>
public sealed class ChannelUI : VarnoUIBase, IChatScreen
{
    /// <summary>Seconds between two lines of the player.</summary>
    private const float SendPause = 5;
    private const int AllTowns = 3;
    private static readonly ChatChannel[] Tabs = [ChatChannel.SystemChannel, ChatChannel.ZoneChannel, ChatChannel.CrossZoneChannel, ChatChannel.GuildChannel];

    [Bound] private SceneObject storageRoot = null!, partner = null!, inputArea = null!, imgEmptyMsgBg = null!;
    [Bound] private Toggle[] tabs = [];
    [Bound] private PlayerIconBase partnerIcon = null!;
    [Bound] private Text partnerName = null!;
    [Bound] private LoopScroll ScrollRect = null!;
    [Bound] private MessageNote ScrollCell = null!;
    [Bound] private InputField InputFieldText = null!;
    [Bound] private Button sendButton = null!;
    [Bound] private MessageDialogUI msgDialog = null!;

    private string m_currentPID = "", m_currentName = "";
    /// <summary>The channel that a private conversation was begun from.</summary>
    private ChatChannel _prevChannel;
    private bool delaySend;

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static FriendHelper Friends => FriendHelper.Instance;

    public ChatChannel CurrentChannel { get; private set; }
    /// <summary>The lines of the conversation, the oldest first.</summary>
    public List<SocketChatLogInfo> SocketChatLogCache { get; private set; } = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        (CloseSE, _EscapeEvent) = (SystemSE.WINDOW_CLOSE, EscapeEvent.CLOSE_UI);
        tabs[^1].SceneObject.IsOn = GuildSystem.Instance.HasGuild;
    }

    protected override void OnEnabled()
    {
        this.Hear<SocketChatLogInfo>(EventManager.ID.SOCKET_NOTIFY_NEW_CHATMESSAGE, OnSocketNotifyNewChatMessage);
        this.Hear<bool>(EventManager.ID.GUILD_ID_CHANGED, OnGuildChanged);
        this.Hear(Friends.ListsChanged, ShowLines);
        this.Hear(ChatHelper.Instance.LogCame, ShowLines);
    }

    public void Setup(ChatChannel first)
    {
        int tab = Array.IndexOf(Tabs, first);
        // A tab's own handler turns to its channel.
        if (tab >= 0) tabs[tabs[tab].SceneObject.IsOn ? tab : 0].IsOn = true;
        else ChangeChannel(first);
    }

    public void Setup(string playerId, string name)
    {
        if (CurrentChannel != ChatChannel.FriendChannel) _prevChannel = CurrentChannel;
        (m_currentPID, m_currentName) = (playerId, name);
        ChangeChannel(ChatChannel.FriendChannel);
    }

    public void OnClickTab(int tab) => ChangeChannel(Tabs[tab]);

    private void ChangeChannel(ChatChannel channel)
    {
        CurrentChannel = channel;
        (storageRoot.IsOn, partner.IsOn) = (Tabs.Contains(channel), !Tabs.Contains(channel));
        bool isPrivate = channel == ChatChannel.FriendChannel;
        partnerIcon.SceneObject.IsOn = isPrivate;
        // Whoever opens a talk with a friend or a team has something to say.
        InputFieldText.First = partner.IsOn;
        if (isPrivate) partnerIcon.Setup(PlayerSummary.Of(m_currentPID).m_IconNumber);
        partnerName.Value = isPrivate ? m_currentName : Texts.GetStr("CHANNEL_TYPE_TEAM");
        inputArea.IsOn = channel != ChatChannel.SystemChannel;
        msgDialog.CloseEmotionSelect();
        ShowHint();
        SocketChatLogCache = [];
        ShowLines();
    }

    /// <summary>Flags may have been bought there.</summary>
    protected override void OnReturned() => ShowHint();
    private void ShowHint() => InputFieldText.Placeholder!.Get<Text>()!.Value = CurrentChannel == ChatChannel.CrossZoneChannel
        ? Texts.GetStr("INPUT_TEXT_CROSS_SERVER", Player.GetItemValue(VarnoConst.ITEMID_CHANNEL_SERVER)) : Texts.GetStr("INPUT_TEXT");

    /// <summary>Whoever reads what was said before stays there; at the end of the list new lines push the old ones up.</summary>
    private void ShowLines()
    {
        List<SocketChatLogInfo> before = SocketChatLogCache;
        bool atEnd = before.Count == 0 || ScrollRect.ItemEnd >= before.Count;
        SocketChatLogCache = Community.dicChatLog.GetValueOrDefault(CurrentChannel)?.FindAll(Belongs) ?? [];
        imgEmptyMsgBg.IsOn = SocketChatLogCache.Count == 0;
        // With the same lines each stays in its cell: the player may just be pressing one.
        if (atEnd && !(before.Count > 0 && SocketChatLogCache.SequenceEqual(before)))
        {
            ScrollRect.Fill(ScrollCell.SceneObject, SocketChatLogCache.Count);
            ScrollRect.RefillFromEnd();
        }
        else
        {
            ScrollRect.Total = SocketChatLogCache.Count;
            ScrollRect.Refresh();
        }
        AskWhoTheyAre();
        if (CurrentChannel is ChatChannel.GuildChannel or ChatChannel.TeamChannel) ChatHelper.Instance.MarkRead(CurrentChannel);
        if (CurrentChannel != ChatChannel.FriendChannel) return;
        ChatHelper.Instance.MarkRead(m_currentPID);
        Friends.OnUpdateDisplayHint(3);
    }

    private bool Belongs(SocketChatLogInfo line) => !Friends.IsBlack(line.PlayerID) &&
        (CurrentChannel != ChatChannel.FriendChannel || line.PlayerID == m_currentPID || line.TargetID == m_currentPID);

    private void OnSocketNotifyNewChatMessage(SocketChatLogInfo line)
    {
        if (line.Channel != (int)CurrentChannel || !Belongs(line)) return;
        // The player's own line is always to be seen.
        if (Player.CheckPlayerIsSelf(line.PlayerID)) SocketChatLogCache = [];
        ShowLines();
    }

    private void AskWhoTheyAre()
    {
        string[] strangers = [.. SocketChatLogCache.Where(line => !line.RequestedHUD && line.PlayerID.Length > 0).Select(line => line.PlayerID).Distinct()];
        foreach (SocketChatLogInfo line in SocketChatLogCache) line.RequestedHUD = true;
        if (strangers.Length == 0) return;
        GuildSystem.Instance.RenewHUD(strangers, ShowNames);
        GuildSystem.Instance.RefreshCommunityPlayerGuildInfoCache([.. strangers], ShowNames, isChargeMode: true);

        void ShowNames()
        {
            if (Exists(this)) ScrollRect.Refresh();
        }
    }

    private void OnGuildChanged(bool hasGuild)
    {
        tabs[^1].SceneObject.IsOn = hasGuild;
        if (!hasGuild && CurrentChannel == ChatChannel.GuildChannel) Setup(ChatChannel.SystemChannel);
    }

    /// <summary>The key sends a line, and the next one can be begun at once.</summary>
    public void OnWritten()
    {
        OnSendMessage();
        CallLater(nameof(GoOnWriting), 0);
    }

    /// <summary>Once the line is sent, Escape closes the chat at its first stroke. What had to stay goes on where it ended.</summary>
    private void GoOnWriting()
    {
        if (InputFieldText.Value.Length == 0) InputFieldText.Offer();
        else InputFieldText.Activate();
    }

    public void OnSendMessage()
    {
        string text = InputFieldText.Value.Trim();
        if (text.Length == 0 || !MayTalk()) return;
        Send(new() { RichText = text }, () => InputFieldText.Value = "");
    }

    public void SendEmotionMsg(int pkg, int emotion)
    {
        if (MayTalk()) Send(new() { EmotionPkgID = pkg, EmotionIconID = emotion }, () => { });
    }

    /// <summary>Whether the player may say something already; if not the player is told.</summary>
    public bool MayTalk()
    {
        if (delaySend) VarnoGameManager.ShowTipDialogByKey("CHANNEL_TALK_LIMIT");
        return !delaySend;
    }

    private void Send(MessageStruct line, Action sent)
    {
        line.NickName = Net.playerInfo.netPlayerInfo?.Nickname ?? "";
        if (CurrentChannel == ChatChannel.FriendChannel && Friends.IsBlack(m_currentPID)) VarnoGameManager.ShowTipDialogByKey("ADD_FRIEND_BLACK_TALK");
        // Nothing is paid for a line that can't be sent.
        else if (!Community.OnCheckCommunityServerConnected()) return;
        else if (CurrentChannel != ChatChannel.CrossZoneChannel) Deliver("");
        else if (Player.GetItemValue(VarnoConst.ITEMID_CHANNEL_SERVER) == 0) VarnoGameManager.ShowTipDialogByKey("CHANNEL_NO_FLAG");
        else Net.Send(new RetrieveUseChatItemReq { Channel = AllTowns }, answer => Deliver(answer.Token));

        void Deliver(string token)
        {
            string text = JsonHelper.Serialize(line);
            int zone = GameServerService.Instance.ServiceZoneID;
            CCSocketClient.Instance.SendProtocol(CurrentChannel == ChatChannel.TeamChannel
                ? FlatBufferCCHelper.CreateRQChatTargetListSendMessage((int)CurrentChannel, zone, Team(), text, token)
                : FlatBufferCCHelper.CreateRQChatSendMessage((int)CurrentChannel, zone, Target(), text, token));
            PlayUISE(SystemSE.SEND);
            sent();
            ShowHint();
            (delaySend, sendButton.Interactable) = (true, false);
            CallLater(nameof(CancelWaitFlag), SendPause);
            // A talk goes on after a sticker and after a click on the button, too.
            if (partner.IsOn) CallLater(nameof(GoOnWriting), 0);
        }
    }

    private void CancelWaitFlag() => (delaySend, sendButton.Interactable) = (false, true);

    private string Target() => CurrentChannel switch
    {
        ChatChannel.FriendChannel => m_currentPID,
        ChatChannel.GuildChannel when GuildSystem.Instance.HasGuild => $"Guild{GuildSystem.Instance.GuildId}",
        _ => "",
    };

    private static string[] Team() => [.. VarnoMatchManager.Instance.ListMemberInfo.Select(member => member.PlayerId).Where(id => !Player.CheckPlayerIsSelf(id))];

    /// <summary>The room is gone, and whoever would have read on there.</summary>
    public void EndTeamTalk()
    {
        if (CurrentChannel == ChatChannel.TeamChannel) CloseWhenOpen();
        else if (_prevChannel == ChatChannel.TeamChannel) _prevChannel = ChatChannel.None;
    }

    /// <summary>Stickers that are open close first. A private conversation that began in a channel leads back there.</summary>
    public override void OnClickCloseBtn()
    {
        if (msgDialog.IsChoosing)
        {
            msgDialog.OnCloseEmotionSelect();
            return;
        }
        if (CurrentChannel != ChatChannel.FriendChannel || _prevChannel == ChatChannel.None)
        {
            base.OnClickCloseBtn();
            return;
        }
        PlayUISE(CloseSE);
        ChatChannel back = _prevChannel;
        _prevChannel = ChatChannel.None;
        // The guild may be gone meanwhile.
        if (back == ChatChannel.GuildChannel && !GuildSystem.Instance.HasGuild) Setup(ChatChannel.SystemChannel);
        else ChangeChannel(back);
    }
}
