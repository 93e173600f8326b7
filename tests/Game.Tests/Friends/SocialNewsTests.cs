using Varno.Game.Friends;

namespace Varno.Game.Tests;

/// <summary>How the lists, logs and marks follow what the community server says. The messages are handed on as the socket client does it.</summary>
public sealed class SocialNewsTests : EngineFixture
{
    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static FriendHelper Friends => FriendHelper.Instance;

    private static void Tell(params SendProtocol[] messages)
    {
        foreach (SendProtocol m in messages)
            SignalDispatcher.Instance.Dispatch((CC)(byte)m.Type, FlatBufferCCDeserializer.Deserialize((CC)(byte)m.Type, m.Data!));
    }

    private static SendProtocol FriendList(params string[] ids) => FlatBufferCCHelper.CreateRSFriendGetList((int)Code.COMMUNITY_FRIEND_GET_LIST_SUCCESS, ids,
        [.. ids.Select(_ => 1)], new byte[ids.Length], [.. ids.Select((_, i) => i == 0 ? 1 : 0)], []);

    private static SendProtocol Log(ChatChannel channel, params (string Sender, int Time, string Text)[] lines) => FlatBufferCCHelper.CreateRSChatGetMessage(
        (int)Code.COMMUNITY_CHAT_GET_MESSAGE_SUCCESS, [.. lines.Select(_ => (int)channel)], [.. lines.Select(l => l.Sender)], [.. lines.Select(_ => "")],
        [.. lines.Select(l => l.Time)], [.. lines.Select(l => l.Text)]);

    private static SendProtocol Blocked(string player) => FlatBufferCCHelper.CreateRSBlackGetList((int)Code.COMMUNITY_BLACK_GET_LIST_SUCCESS, [player], [0], [""]);

    private static string Texts(ChatChannel channel) => string.Concat(Community.dicChatLog[channel].Select(l => l.MessageInfo));

    [Fact]
    public void Logs_run_from_old_to_new_without_those_who_are_blocked()
    {
        VarnoConst.Clear();
        (VarnoConst.WORLD_CHANNEL_COUNT, VarnoConst.FRIEND_CHANNEL_COUNT) = (3, 3);
        VarnoPlayerLocalData.Instance.SaveData.CurrentPlayerID = "me";
        VarnoPlayerLocalData.Instance.SaveData.FriendChatShowHintTime = 500;
        Friends.RetrieveFriendList();
        Friends.RetrieveBlackList();
        Tell(FriendList("ann", "bob"), Blocked("pest"));
        Assert.Equal((2, "ann"), (Community.dicFriend.Count, Assert.Single(Community.FriendsFollowed)));

        Tell(Log(ChatChannel.ZoneChannel, ("ann", 3, "c"), ("pest", 2, "b"), ("ann", 1, "a")));
        Assert.Equal("ac", Texts(ChatChannel.ZoneChannel));
        foreach (string text in new[] { "d", "e" }) Tell(FlatBufferCCHelper.CreateNTChatMessage((int)ChatChannel.ZoneChannel, "bob", "", text));
        Tell(FlatBufferCCHelper.CreateNTChatMessage((int)ChatChannel.ZoneChannel, "pest", "", "x"), FlatBufferCCHelper.CreateNTChatMessage(99, "bob", "", "x"));
        Assert.Equal("cde", Texts(ChatChannel.ZoneChannel));
        // Lists of unequal length
        Tell(FlatBufferCCHelper.CreateRSChatGetMessage((int)Code.COMMUNITY_CHAT_GET_MESSAGE_SUCCESS, [2, 2], ["ann", "ann"], ["", ""], [1], ["y", "z"]));
        Assert.Equal("cde", Texts(ChatChannel.ZoneChannel));

        // Private lines are unread from the remembered time on.
        Tell(Log(ChatChannel.FriendChannel, ("bob", 500, "new"), ("ann", 499, "old")));
        Assert.Equal("oldnew", Texts(ChatChannel.FriendChannel));
        Assert.Equal((false, true), (Community.OnGetFriendChatIconFlag("ann"), Community.OnGetFriendChatIconFlag("bob")));

        // What was read stays read for the next login.
        int now = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        ChatHelper.Instance.MarkRead("bob");
        Tell(Log(ChatChannel.FriendChannel, ("bob", now, "new")));
        Assert.False(Community.OnGetFriendChatIconFlag("bob"));
        Tell(Log(ChatChannel.FriendChannel, ("bob", now + 5, "newer")));
        Assert.True(Community.OnGetFriendChatIconFlag("bob"));
        // Nobody is called to lines that are hidden.
        Tell(Blocked("bob"));
        Assert.False(Friends.OnGetFriendDisplayHint() || Community.OnGetFriendChatIconFlag("bob"));
        Tell(Blocked("pest"));
        Assert.True(Community.OnGetFriendChatIconFlag("bob"));

        // So does what the guild has said.
        Tell(Log(ChatChannel.GuildChannel, ("ann", 700, "tea?")));
        Assert.True(ChatHelper.Instance.HasNewTalk(ChatChannel.GuildChannel));
        ChatHelper.Instance.MarkRead(ChatChannel.GuildChannel);
        Tell(Log(ChatChannel.GuildChannel, ("me", 705, "yes"), ("ann", 700, "tea?")));
        Assert.False(ChatHelper.Instance.HasNewTalk(ChatChannel.GuildChannel));
        Tell(FlatBufferCCHelper.CreateNTChatMessage((int)ChatChannel.GuildChannel, "bob", "", "cake?"));
        Assert.True(ChatHelper.Instance.HasNewTalk(ChatChannel.GuildChannel));

        GenericEventManager.Instance.NotifyEvent(EventManager.ID.GUILD_ID_CHANGED, false);
        Assert.False(ChatHelper.Instance.HasNewTalk(ChatChannel.GuildChannel));
        Assert.Equal("cde", Texts(ChatChannel.ZoneChannel));
    }

    [Theory]
    [InlineData(FriendMessageType.FriendLogin, 1)]
    [InlineData(FriendMessageType.FriendInQuest, 2)]
    [InlineData(FriendMessageType.FriendOutQuest, 1)]
    [InlineData(FriendMessageType.FriendLogout, 1798020000)]
    [InlineData(FriendMessageType.FriendStateChange, 7)]
    public void Friends_come_and_go(FriendMessageType news, int busy)
    {
        WallClock.Set(DateTime.UnixEpoch.AddSeconds(1798020000));
        Friends.RetrieveFriendList();
        Friends.RetrieveCommunityMessage();
        Tell(FriendList("ann"));
        Community.dicFriend["ann"].Busy = 7;
        Tell(FlatBufferCCHelper.CreateNTCommunityBroadcastMessage("ann", 1, (int)news),
            FlatBufferCCHelper.CreateNTCommunityBroadcastMessage("bob", 1, (int)news));
        Assert.Equal(busy, Community.dicFriend["ann"].Busy);
    }

    [Fact]
    public void Marks_show_only_what_the_player_can_act_on()
    {
        VarnoConst.Clear();
        VarnoDataManager.Reader = new();
        (VarnoConst.FRIEND_LIMIT, VarnoConst.GIFT_AP_LIMIT) = (2, 3);
        VarnoPlayerLocalData.Instance.SaveData.CurrentPlayerID = "me";
        Friends.RetrieveFriendList();
        Tell(FriendList("ann"));
        Community.dicFriendInviteReceive["bob"] = new();
        Community.EnergyWaiting.Add("ann");
        Community.RewardUsedCount = 3;
        Assert.True(Friends.OnGetFriendDisplayHint());
        Assert.Equal((true, false), (Friends.InviteDisplayHint, Friends.RewardDisplayHint));
        Tell(FriendList("ann", "cid"));
        Community.RewardUsedCount = 2;
        Assert.True(Friends.OnGetFriendDisplayHint());
        Assert.Equal((false, true), (Friends.InviteDisplayHint, Friends.RewardDisplayHint));

        // A bought service raises the number of gifts.
        Community.RewardUsedCount = 4;
        Assert.False(Friends.OnGetFriendDisplayHint());
        Data.SERVICE_TABLE_DICT[1] = new() { n_ID = 1, n_TYPE = (int)ServiceType.FriendApCountIncrease, n_TYPE_1 = 2 };
        PlayerNetManager.Instance.dicService[1] = new() { netServiceInfo = new() { ServiceID = 1, ExpireTime = int.MaxValue } };
        Assert.True(Friends.OnGetFriendDisplayHint());
    }
}
