using Varno.LocalServer.Friends;

namespace Varno.Game.Tests;

/// <summary>What the community server allows, tried over the bare protocol. Everybody may have one friend, one request and one blocked player.</summary>
public sealed class CommunityRuleTests : EngineFixture
{
    private readonly List<string> _reports = [];
    private CommunityServer _server;

    public CommunityRuleTests() => _server = Start();

    private CommunityServer Start()
    {
        int constant(string name) => name.EndsWith("_COUNT", StringComparison.Ordinal) ? 2 : 1;
        var terms = new CommunityTerms((_, _) => true, (_, token) => token == "paid", constant, TimeProvider.System);
        var server = new CommunityServer(terms, Path.Combine(Folder, "players.db"), _reports.Add);
        server.Start(0);
        return server;
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
        Assert.Empty(_reports);
    }

    private Neighbour Enter(string id, int zone = 1) => new(id, "", _server.Port, zone);

    private static SendProtocol Invite(string id) => FlatBufferCCHelper.CreateRQFriendInvite(id, new string('x', 5000));
    private static SendProtocol Agree(string id) => FlatBufferCCHelper.CreateRQFriendInviteAgree(id);
    private static SendProtocol Say(ChatChannel channel, string text, string target = "", string token = "") =>
        FlatBufferCCHelper.CreateRQChatSendMessage((int)channel, 1, target, JsonHelper.Serialize(new MessageStruct { RichText = text }), token);

    [Fact]
    public void Friendship_takes_both_and_everything_outlives_the_server()
    {
        using (Neighbour a = Enter("a"), b = Enter("b"), c = Enter("c"))
        {
            Assert.Equal(Code.COMMUNITY_FRIEND_ADD_REQUEST_FAIL, b.Try(Agree("a")));
            Assert.Equal(Code.COMMUNITY_FRIEND_INVITE_REQUEST_FAIL, a.Try(Invite("a")));
            Assert.Equal(Code.COMMUNITY_FRIEND_INVITE_REQUEST_FAIL, a.Try(Invite("nobody")));
            Assert.Equal(Code.COMMUNITY_FRIEND_INVITE_REQUEST_SUCCESS, a.Try(Invite("b")));
            Assert.Equal(Code.COMMUNITY_FRIEND_INVITE_REQUEST_FAIL, a.Try(Invite("c"))); // one request at a time
            Assert.Equal(200, b.Hear<RSFriendInviteGetReceiveList>(FlatBufferCCHelper.CreateRQFriendInviteGetReceiveList()).FriendMessage(0).Length);
            Assert.Equal(Code.COMMUNITY_FRIEND_INVITE_REQUEST_SUCCESS, b.Try(Invite("a")));
            Assert.Equal(Code.COMMUNITY_FRIEND_AGREE_SUCCESS, b.Try(Agree("a")));
            Assert.Equal(Code.COMMUNITY_FRIEND_AGREE_SUCCESS, a.Try(Agree("b")));

            b.Say(FlatBufferCCHelper.CreateRQSetPlayerInfo("""{"m_PlayerId":"b"}""", "", "heroes", "", "", "", "", ""));

            // Whoever has no room for another friend keeps the request.
            Assert.Equal(Code.COMMUNITY_FRIEND_INVITE_REQUEST_SUCCESS, c.Try(Invite("b")));
            Assert.Equal(Code.COMMUNITY_FRIEND_AGREE_FAIL, b.Try(Agree("c")));
            c.Say(FlatBufferCCHelper.CreateRQFriendInviteCancel("b"));
            Assert.Equal(Code.COMMUNITY_FRIEND_ADD_REQUEST_FAIL, b.Try(Agree("c")));
            a.Say(FlatBufferCCHelper.CreateRQFollowAdd("b"), FlatBufferCCHelper.CreateRQFollowAdd("c"), Say(ChatChannel.FriendChannel, "Still there?", "b"));
        }
        _server.Dispose();
        _server = Start();
        using Neighbour again = Enter("a");
        RSFriendGetList friends = again.Hear<RSFriendGetList>(FlatBufferCCHelper.CreateRQFriendGetList());
        Assert.Equal((1, "b", 1), (friends.FriendIDLength, friends.FriendID(0), friends.FriendFollow(0)));
        Assert.True(friends.FriendBusy(0) > 1_000_000); // the time at which it left
        Assert.Contains("Still there?", again.Hear<RSChatGetMessage>(FlatBufferCCHelper.CreateRQChatGetMessage((int)ChatChannel.FriendChannel)).MessageList(0));
        Assert.Equal("heroes", again.Hear<RSGetTargetInfo>(FlatBufferCCHelper.CreateRQGetTargetInfo("b")).CharJSON);
    }

    [Fact]
    public void Lines_reach_those_they_are_for()
    {
        using Neighbour a = Enter("a"), near = Enter("near"), far = Enter("far", zone: 2), quiet = Enter("quiet");
        quiet.Say(FlatBufferCCHelper.CreateRQChatSetShield(1));
        a.Say(Say(ChatChannel.ZoneChannel, "1"), Say(ChatChannel.CrossZoneChannel, "2"), Say(ChatChannel.CrossZoneChannel, "3", token: "paid"),
            Say(ChatChannel.SystemChannel, "4"), Say(ChatChannel.FriendChannel, "5", "far"), Say(ChatChannel.GuildChannel, "6", "Guild1"),
            FlatBufferCCHelper.CreateRQChatSendMessage(2, 1, "", "no line at all", ""));
        Assert.Equal(["13", "35", ""], new[] { near, far, quiet }.Select(Heard));
        a.Say(Say(ChatChannel.ZoneChannel, "7"), Say(ChatChannel.ZoneChannel, "8"));
        RSChatGetMessage log = near.Hear<RSChatGetMessage>(FlatBufferCCHelper.CreateRQChatGetMessage((int)ChatChannel.ZoneChannel));
        Assert.Equal(2, log.MessageListLength);
        Assert.Equal("8", Text(log.MessageList(0)));
        Assert.Equal(0, far.Hear<RSChatGetMessage>(FlatBufferCCHelper.CreateRQChatGetMessage((int)ChatChannel.ZoneChannel)).MessageListLength);

        far.Say(FlatBufferCCHelper.CreateRQBlackAdd("a"));
        a.Say(FlatBufferCCHelper.CreateRQBattleInvite("near", """{"RoomId":"room"}""", 1), FlatBufferCCHelper.CreateRQFriendBattleInvite("far", "{}", 1),
            Say(ChatChannel.FriendChannel, "9", "far"));
        NTCommunityMessage invitation = Assert.Single(near.Say().OfType<NTCommunityMessage>());
        Assert.Equal((2, 1, "room"), (invitation.SendType, invitation.SendValue, JsonHelper.Deserialize<BattleInviteInfo>(invitation.SendString)!.RoomId));
        Assert.Empty(far.Say());

        // Only the newest link speaks for a player.
        using Neighbour elsewhere = Enter("a");
        Assert.Empty(a.Say(FlatBufferCCHelper.CreateRQFriendGetList()));

        static string Text(string line) => JsonHelper.Deserialize<MessageStruct>(line)!.RichText;
        static string Heard(Neighbour n) => string.Concat(n.Say().OfType<NTChatMessage>().Select(m => Text(m.Message)));
    }
}
