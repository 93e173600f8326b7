using Varno.Game.Friends;
using Varno.Game.Missions;

namespace Varno.Game.Tests;

public sealed class FriendTests : Street
{
    private static readonly ChatChannel Private = ChatChannel.FriendChannel;

    private static List<string> Log() =>
        [.. Community.dicChatLog[Private].Select(l => l.PlayerID + ":" + JsonHelper.Deserialize<MessageStruct>(l.MessageInfo)!.RichText)];

    private static SendProtocol Write(string to, string text) => FlatBufferCCHelper.CreateRQChatSendMessage((int)Private, 1, to, Line(text), "");

    [Fact]
    public void Two_players_become_friends_write_and_part()
    {
        using Neighbour tiko = Meet("Tiko");
        BeginAs("Umi");
        string umi = Game.PlayerIdentify;
        FriendHelper friends = FriendHelper.Instance;
        EnterCommunity();
        Until(() => VarnoGameManager.Instance.IsLogin && Community.dicChatLog.Count > 0);
        Until(() => Community.tmpPlayerInfo.PlayerHUD is not null);
        Until(() => tiko.Hear<RSFriendSearchByName>(FlatBufferCCHelper.CreateRQFriendSearchByName("umi")).PlayerIDLength == 1);

        Assert.Equal(Code.COMMUNITY_FRIEND_INVITE_REQUEST_SUCCESS, tiko.Try(FlatBufferCCHelper.CreateRQFriendInvite(umi, "Shall we?")));
        Until(() => VarnoCommunityManager.Instance.dicFriendInviteReceive.ContainsKey(tiko.Id));
        Assert.True(friends.OnGetFriendDisplayHint() && friends.InviteDisplayHint);
        Assert.Equal(("Shall we?", "Tiko"), (Community.dicFriendInviteReceive[tiko.Id].InviteMessage, Community.dicHUD[tiko.Id].m_Name));

        // Whoever blocks the player stands at the door no more, and a late yes brings no friend.
        tiko.Say(FlatBufferCCHelper.CreateRQBlackAdd(umi));
        Until(() => Community.dicFriendInviteReceive.Count == 0);
        Assert.Equal((0, 0), Accept());
        tiko.Say(FlatBufferCCHelper.CreateRQBlackDelete(umi), FlatBufferCCHelper.CreateRQFriendInvite(umi, "Shall we?"));
        Assert.Equal((1, 0), Accept());
        Assert.True(friends.IsFriend(tiko.Id));
        Assert.Equal((int)FriendMessageType.InviteAgree, tiko.Hear<NTCommunityMessage>().SendValue);
        Assert.Equal(umi, tiko.Hear<RSFriendGetList>(FlatBufferCCHelper.CreateRQFriendGetList()).FriendID(0));

        // The notice of a new line reaches whoever listens, and the writer has it in the own log too.
        SocketChatLogInfo? news = null;
        GenericEventManager.Instance.AttachEvent<SocketChatLogInfo>(EventManager.ID.SOCKET_NOTIFY_NEW_CHATMESSAGE, line => news = line);
        tiko.Say(Write(umi, "Good evening"));
        Until(() => news is not null);
        Assert.True(Community.OnGetFriendChatIconFlag(tiko.Id) && friends.ChatDisplayHint);
        Send(Write(tiko.Id, "As always"));
        Until(() => Log().Count == 2);
        Assert.Equal([tiko.Id + ":Good evening", umi + ":As always"], Log());
        Assert.Equal(umi, Assert.Single(tiko.Say().OfType<NTChatMessage>()).PlayerID);
        Until(() => Community.dicContact.ContainsKey(tiko.Id));

        Send(FlatBufferCCHelper.CreateRQBlackAdd(tiko.Id));
        Send(FlatBufferCCHelper.CreateRQFriendDelete(tiko.Id));
        friends.RetrieveBlackList();
        friends.RetrieveFriendList();
        Until(() => friends.IsBlack(tiko.Id) && !friends.IsFriend(tiko.Id));
        Assert.Equal(Code.COMMUNITY_FRIEND_INVITE_REQUEST_FAIL, tiko.Try(FlatBufferCCHelper.CreateRQFriendInvite(umi, "Why?")));
        Assert.Equal(0, tiko.Hear<RSFriendGetList>(FlatBufferCCHelper.CreateRQFriendGetList()).FriendIDLength);
        tiko.Say(Write(umi, "Hello?"));
        Frames(30);
        Assert.Equal(2, Log().Count);

        // After the next login the log is what the server remembers, without those who are blocked.
        EnterCommunity();
        Until(() => Community.dicChatLog[Private].Count == 1);
        Assert.Equal([umi + ":As always"], Log());
        Assert.DoesNotContain(Said, l => l.Contains("rror"));

        (int Made, int Full)? Accept()
        {
            (int, int)? answer = null;
            friends.Accept([tiko.Id], (made, full) => answer = (made, full));
            Until(() => answer is not null);
            return answer;
        }
    }

    [Fact]
    public void A_friends_gift_gives_energy_once_a_day_and_a_call_to_all_zones_costs_an_item()
    {
        using Neighbour tiko = Meet("Tiko");
        BeginAs("Umi");
        string umi = Game.PlayerIdentify;
        EnterCommunity();
        Until(() => VarnoGameManager.Instance.IsLogin);
        tiko.Say(FlatBufferCCHelper.CreateRQFriendGiveReward(umi)); // not a friend yet
        tiko.Say(FlatBufferCCHelper.CreateRQFriendInvite(umi, ""));
        Send(FlatBufferCCHelper.CreateRQFriendInviteAgree(tiko.Id));
        Until(() => tiko.Say().OfType<NTCommunityMessage>().Any());

        int energy() => Take([tiko.Id, "nobody", tiko.Id]);
        int before = energy();
        tiko.Say(FlatBufferCCHelper.CreateRQFriendGiveRewardByList([umi, tiko.Id]), FlatBufferCCHelper.CreateRQFriendGiveReward(umi));
        Until(() => Community.EnergyWaiting.Contains(tiko.Id));
        Assert.True(FriendHelper.Instance.RewardDisplayHint);
        Assert.False(UIManager.Instance.IsConnecting);
        Assert.Equal(before + VarnoConst.GIFT_AP, energy());
        Assert.Equal(before + VarnoConst.GIFT_AP, energy());
        FriendHelper.Instance.RetrieveFriendGetRewardList();
        Until(() => Community.RewardUsedCount == 1);
        Assert.Empty(Community.EnergyWaiting);

        // Energy sent to a friend counts for the day's mission, once.
        for (int i = 0; i < 2; i++) Net.Send(new GiveFriendAPReq { FriendIDList = [tiko.Id, "nobody", tiko.Id] });
        Until(() => MissionHelper.Instance.GetMissionCounter(1004) > 0);
        energy();
        Assert.Equal(1, MissionHelper.Instance.GetMissionCounter(1004));

        Send(FlatBufferCCHelper.CreateRQChatSendMessage((int)ChatChannel.CrossZoneChannel, 1, "", Line("For nothing!"), "made up"));
        Frames(30);
        Assert.Empty(tiko.Say().OfType<NTChatMessage>());

        // Whoever comes only the day after finds it then, once.
        Clock.Ahead += TimeSpan.FromDays(1);
        tiko.Say(FlatBufferCCHelper.CreateRQFriendGiveReward(umi));
        Until(() => Community.EnergyWaiting.Contains(tiko.Id));
        Clock.Ahead += TimeSpan.FromDays(1);
        int rested = Take([]);
        Assert.Equal((rested + VarnoConst.GIFT_AP, rested + VarnoConst.GIFT_AP), (energy(), energy()));
    }

    private static int Take(List<string> givers)
    {
        bool taken = false;
        Net.Send(new RetrieveFriendGiftAPReq { FriendPlaerIDList = givers }, _ => taken = true);
        Until(() => taken);
        return Net.playerInfo.netPlayerInfo!.ActionPoint;
    }
}
