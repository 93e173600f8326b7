using Varno.Game.Home;

namespace Varno.Game.Friends;

/// <summary>Fills the chat logs: what was said before the login, and every line as it comes.</summary>
public sealed class ChatHelper : ManagedSingleton<ChatHelper>
{
    private static readonly ChatChannel[] Kept =
        [ChatChannel.SystemChannel, ChatChannel.ZoneChannel, ChatChannel.CrossZoneChannel, ChatChannel.GuildChannel, ChatChannel.FriendChannel];

    /// <summary>How many lines the log of a channel holds.</summary>
    private readonly int[] CHANNEL_COUNT_MAX =
        [100, 100, VarnoConst.WORLD_CHANNEL_COUNT, VarnoConst.CROSS_CHANNEL_COUNT, 100, 100, 100, VarnoConst.FRIEND_CHANNEL_COUNT];

    /// <summary>A room is forgotten with all that was said there: no save keeps how much of it was read.</summary>
    private int _roomTalkRead;

    /// <summary>The log of a channel has come.</summary>
    public readonly News<Action> LogCame = new();
    /// <summary>Somebody has said something, or the player has read it.</summary>
    public readonly News<Action> Talked = new();

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static FriendHelper Friends => FriendHelper.Instance;

    // Managers may be initialised again.
    public override void Initialize()
    {
        Dispose();
        GenericEventManager.Instance.AttachEvent<bool>(EventManager.ID.GUILD_ID_CHANGED, OnGuildChanged);
    }

    public override void Dispose() => GenericEventManager.Instance.DetachEvent<bool>(EventManager.ID.GUILD_ID_CHANGED, OnGuildChanged);

    /// <summary>Begins all logs anew with what the server remembers.</summary>
    public void RetrieveChatLog()
    {
        SignalDispatcher.Instance.AddHandler(CC.RSChatGetMessage, OnRSChatGetMessageCallback);
        Community.dicFriendChatIconFlag.Clear();
        foreach (ChatChannel channel in Kept) Community.dicChatLog[channel] = [];
        // What was said in a room no server remembers.
        Community.dicChatLog.TryAdd(ChatChannel.TeamChannel, []);
        foreach (ChatChannel channel in Kept) AskFor(channel);
    }

    public void RetrieveNTChatMessage() => SignalDispatcher.Instance.AddHandler(CC.NTChatMessage, OnNTChatMessage);

    private static void AskFor(ChatChannel channel) => CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQChatGetMessage((int)channel));

    private void OnGuildChanged(bool hasGuild)
    {
        if (hasGuild) AskFor(ChatChannel.GuildChannel);
        else if (Community.dicChatLog.TryGetValue(ChatChannel.GuildChannel, out List<SocketChatLogInfo>? log)) log.Clear();
        Talked.Tell?.Invoke();
    }

    private void OnRSChatGetMessageCallback(object? res)
    {
        if (res is not RSChatGetMessage { Result: (int)Code.COMMUNITY_CHAT_GET_MESSAGE_SUCCESS, ChannelLength: > 0 and var count } rs ||
            rs.PlayerIDLength != count || rs.TargetIDLength != count || rs.UpdateTimeLength != count || rs.MessageListLength != count ||
            !Community.dicChatLog.TryGetValue((ChatChannel)rs.Channel(0), out List<SocketChatLogInfo>? log)) return;
        bool isPrivate = rs.Channel(0) == (int)ChatChannel.FriendChannel;
        if (!isPrivate) log.Clear();
        var lines = new List<SocketChatLogInfo>(count);
        for (int i = count - 1; i >= 0; i--)
            if (!Friends.IsBlack(rs.PlayerID(i)))
                lines.Add(Entry(rs.Channel(i), rs.PlayerID(i), rs.TargetID(i), TemUtility.UnixTimeToDate(rs.UpdateTime(i)), rs.MessageList(i)));
        // The newest comes first in the answer and last in the log.
        log.InsertRange(0, lines);
        if (isPrivate) MarkUnread(lines);
        LogCame.Tell?.Invoke();
        Talked.Tell?.Invoke();
    }

    private static SocketChatLogInfo Entry(int channel, string sender, string target, DateTime time, string text) =>
        new() { Channel = channel, PlayerID = sender, TargetID = target, UpdateTime = time, MessageInfo = text };

    /// <summary>The player sees all that somebody has written.</summary>
    public void MarkRead(string sender)
    {
        if (!Community.OnGetFriendChatIconFlag(sender)) return;
        Community.dicFriendChatIconFlag[sender] = false;
        Save.TalksRead[sender] = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        VarnoPlayerLocalData.Instance.Save();
    }

    /// <summary>When somebody else has last said something in a channel.</summary>
    private static int LastTalk(ChatChannel channel) => Community.dicChatLog.GetValueOrDefault(channel)?.FindLast(line => line.PlayerID.Length > 0 && !Player.CheckPlayerIsSelf(line.PlayerID)) is { } last
        ? (int)TemUtility.DateToUnixTime(last.UpdateTime) : 0;

    /// <summary>Whether the guild, or the player's room, has said something that he hasn't read.</summary>
    public bool HasNewTalk(ChatChannel channel) => LastTalk(channel) > (channel == ChatChannel.GuildChannel ? Save.GuildTalkRead : _roomTalkRead);

    /// <summary>The player sees all that they have said.</summary>
    public void MarkRead(ChatChannel channel)
    {
        if (!HasNewTalk(channel)) return;
        if (channel == ChatChannel.GuildChannel)
        {
            Save.GuildTalkRead = LastTalk(channel);
            VarnoPlayerLocalData.Instance.Save();
        }
        else _roomTalkRead = LastTalk(channel);
        Talked.Tell?.Invoke();
    }

    /// <summary>Private lines count as unread from the time on that the save remembers, but for what was read since. Until it does, all do.</summary>
    private static void MarkUnread(List<SocketChatLogInfo> lines)
    {
        int since = Save.FriendChatShowHintTime;
        if (since < 1 && lines.Count > 0)
        {
            Save.FriendChatShowHintTime = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC;
            VarnoPlayerLocalData.Instance.Save();
        }
        foreach (string sender in lines.Where(IsUnread).Select(l => l.PlayerID).Distinct()) Wrote(sender);

        bool IsUnread(SocketChatLogInfo line) => TemUtility.DateToUnixTime(line.UpdateTime) is var time && time >= since && time > Save.TalksRead.GetValueOrDefault(line.PlayerID);
    }

    private static void Wrote(string sender)
    {
        Community.dicFriendChatIconFlag[sender] = true;
        if (Friends.IsFriend(sender)) Friends.ChatDisplayHint = true;
        Community.OnSetPlayerContactByPlayerID(sender);
    }

    private void OnNTChatMessage(object? res)
    {
        if (res is not NTChatMessage line || Friends.IsBlack(line.PlayerID) ||
            !Community.dicChatLog.TryGetValue((ChatChannel)line.Channel, out List<SocketChatLogInfo>? log)) return;
        SocketChatLogInfo entry = Entry(line.Channel, line.PlayerID, line.TargetID, VarnoGameManager.Instance.ServerTimeNowUTC, line.Message);
        log.Add(entry);
        if (log.Count > CHANNEL_COUNT_MAX[line.Channel]) log.RemoveAt(0);
        if (line.Channel == (int)ChatChannel.FriendChannel)
        {
            Wrote(line.PlayerID);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.FRIEND);
        }
        Talked.Tell?.Invoke();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.SOCKET_NOTIFY_NEW_CHATMESSAGE, entry);
    }
}
