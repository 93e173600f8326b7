/*
 * Checks the friend list, the private and public chat, gifts of energy and blocking. Tests write
 * friends, names and counters straight into the shared VarnoCommunityManager or send server
 * notices through the SignalDispatcher, then compare what the open page shows with that state.
 * Chat tests wait until the log of their channel is there before they let a message arrive.
 */
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Screens.Friends;

namespace Varno.Screens.Tests;

public sealed class FriendScreenTests : ScreenFixture
{
    private const string Neighbour = "900016";

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;

    /// <summary>
    /// Plays the server's part: builds a chat notice, runs it through the real deserializer and
    /// dispatches it like one that came in. The sender may be the player, which stands for the echo
    /// of a line of his own.
    /// </summary>
    private static void Hear(string sender, string target, string text) => SignalDispatcher.Instance.Dispatch(CC.NTChatMessage, FlatBufferCCDeserializer.Deserialize(CC.NTChatMessage,
        FlatBufferCCHelper.CreateNTChatMessage((int)ChatChannel.FriendChannel, sender, target, JsonHelper.Serialize(new MessageStruct { RichText = text })).Data!));

    [Fact]
    public void Whoever_is_there_stands_above_those_who_have_left()
    {
        int now = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        // Of whoever was there when the server broke off nobody knows more.
        foreach ((string id, int busy) in new[] { ("unknown", 0), ("fifth", 5), ("long ago", now - 9000), ("just left", now - 60), ("second", 2) })
            Community.dicFriend[id] = new() { FriendPlayerID = id, Busy = busy };
        // Following somebody does not lift him in the list, where he stays fourth; it only decides
        // who is left under the favourites filter.
        Community.FriendsFollowed.Add("long ago");
        FriendMainUI page = Open<FriendMainUI>("UI_FriendMain", ui => ui.Setup());
        Assert.Equal(["second", "fifth", "just left", "long ago", "unknown"], page.Shown.Select(p => p.Id));
        Part<Toggle>(page, "FavouritesBtn").IsOn = true;
        Assert.Equal("long ago", Assert.Single(page.Shown).Id);

        page.OnClickTab((int)FriendMainUI.Page.Blocked);
        page.OnClickTab((int)FriendMainUI.Page.Friends);
        // Leaving the tab and coming back drops the filter, so all five are shown again.
        Assert.Equal(5, page.Shown.Count);

        // Somebody comes back while the player looks.
        SignalDispatcher.Instance.Dispatch(CC.NTCommunityBroadcastMessage, FlatBufferCCDeserializer.Deserialize(CC.NTCommunityBroadcastMessage,
            FlatBufferCCHelper.CreateNTCommunityBroadcastMessage("long ago", (int)CommunityMessageType.Friend, (int)FriendMessageType.FriendLogin).Data!));
        Until(() => page.Shown[0].Id == "long ago", 3);
    }

    [Fact]
    public void A_friend_s_new_name_is_read_whenever_the_page_opens()
    {
        Community.dicFriend[Neighbour] = new() { FriendPlayerID = Neighbour, Busy = 2 };
        // A name is already cached, and the page must ask for it all the same. The wait ends only
        // when the cache has changed and the new name can be read on the page.
        Community.dicHUD[Neighbour] = new() { m_PlayerId = Neighbour, m_Name = "Old" };
        FriendMainUI page = Open<FriendMainUI>("UI_FriendMain", ui => ui.Setup());
        Until(() => Community.dicHUD[Neighbour].m_Name != "Old" && page.SceneObject.GetAllBelow<Text>().Any(t => t.Value == Community.dicHUD[Neighbour].m_Name));
    }

    [Fact]
    public void Marks_go_with_what_was_read_and_the_last_search_counts()
    {
        Until(() => Community.dicChatLog.ContainsKey(ChatChannel.FriendChannel));
        Community.dicFriend["ann"] = new() { FriendPlayerID = "ann", Busy = 2 };
        FriendMainUI page = Open<FriendMainUI>("UI_FriendMain", ui => ui.Setup());
        Hear("ann", GameServerService.Instance.PlayerIdentify, "1");
        // Searched with includeOff, so the mark is found whether it is on or off, and kept, so
        // that the same object is looked at again after the chat.
        SceneObject mark = page.SceneObject.GetAllBelow<FriendScrollCell>().Single().SceneObject.GetAllBelow<Transform>(includeOff: true).Single(t => t.SceneObject.Name == "NewChatFlagObject").SceneObject;
        Assert.True(mark.IsOn);
        // As from the menu beside the portrait.
        ChannelUI chat = Open<ChannelUI>("UI_Channel", ui => ui.Setup("ann", "Ann"));
        chat.OnClickCloseBtn();
        Gone(chat);
        Assert.False(mark.IsOn);

        page.OnClickTab((int)FriendMainUI.Page.Search);
        InputField words = Part<InputField>(page, "InputFieldObject");
        // The second search starts without waiting for the first. Whichever answer comes in last,
        // only Selma may remain.
        foreach (string name in new[] { "Wendel", "Selma" })
        {
            words.Value = name;
            page.OnSearchPlayerInfo();
        }
        Until(() => page.Shown is [var found] && Community.dicHUD[found.Id].m_Name == "Selma");
    }

    [Fact]
    public void Energy_stays_with_friends_until_there_is_room_for_it()
    {
        foreach (string id in new[] { "ann", "bob" }) Community.EnergyWaiting.Add(id);
        NetPlayerInfo player = Net.playerInfo.netPlayerInfo!;
        // Room for exactly one gift: one would bring the energy to MAX_AP, two would pass it by
        // GIFT_AP. Taking all is refused as a whole, so both gifts stay and none is counted as
        // used.
        player.ActionPoint = VarnoConst.MAX_AP - VarnoConst.GIFT_AP;
        FriendInviteListUI list = Open<FriendInviteListUI>("UI_FriendInviteList", ui => ui.SetupReward());
        list.OnUseAllReward();
        Shown<TipUI>("UI_Tip");
        Assert.Equal((2, 0), (Community.EnergyWaiting.Count, Community.RewardUsedCount));

        player.ActionPoint = 0;
        // Now there is room, but the number of gifts that may be used is reached; the answer is a
        // message box instead of a tip, and again nothing is taken.
        Community.RewardUsedCount = VarnoConst.GIFT_AP_LIMIT;
        list.OnUseAllReward();
        Shown<CommonUI>("UI_CommonMsg");
        Assert.Equal(2, Community.EnergyWaiting.Count);
    }

    /// <summary>The page stands open over midnight.</summary>
    [Fact]
    public void On_a_new_day_energy_can_be_taken_again()
    {
        FriendMainUI page = Open<FriendMainUI>("UI_FriendMain", ui => ui.Setup());
        Community.RewardUsedCount = VarnoConst.GIFT_AP_LIMIT;
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        // Asking for the list on the next day must set the counter back to 0, without the page
        // being opened anew.
        page.OnFriendRewardReceiveList();
        Until(() => Community.RewardUsedCount == 0);
    }

    [Fact]
    public void Nobody_is_unblocked_by_mistake()
    {
        FriendHelper.Instance.Block(Neighbour);
        Until(() => Community.dicBlack.ContainsKey(Neighbour));
        FriendMainUI page = Open<FriendMainUI>("UI_FriendMain", ui => ui.Setup());
        page.OnClickTab((int)FriendMainUI.Page.Blocked);
        page.SceneObject.GetAllBelow<PlayerRow>().Single().OnPress(1);
        CommonUI question = Shown<CommonUI>("UI_CommonMsg");
        // Pressing the row only asks. The entry may leave the list after the yes and not before.
        Assert.True(Community.dicBlack.ContainsKey(Neighbour));
        question.OnClickYes();
        Until(() => !Community.dicBlack.ContainsKey(Neighbour));
    }

    [Fact]
    public void A_private_conversation_holds_only_its_two_sides()
    {
        Until(() => Community.dicChatLog.ContainsKey(ChatChannel.FriendChannel));
        string self = GameServerService.Instance.PlayerIdentify;
        Hear("ann", self, "1");
        ChannelUI chat = Open<ChannelUI>("UI_Channel", ui => ui.Setup("ann", "Ann"));
        Assert.False(Community.OnGetFriendChatIconFlag("ann"));
        Hear("bob", self, "2");
        Hear(self, "ann", "3");
        Hear(self, "bob", "4");
        Hear("ann", self, "5");
        // While the chat asks who Ann is, others ask for somebody else.
        Community.dicHUD.Remove(Neighbour);
        Assert.True(Ask<bool>(found => GuildSystem.Instance.SearchHUD([Neighbour], () => found(Community.dicHUD.ContainsKey(Neighbour)))));
        Assert.Equal("135", string.Concat(chat.SocketChatLogCache.Select(line => JsonHelper.Deserialize<MessageStruct>(line.MessageInfo)!.RichText)));
        Assert.Equal((false, true), (Community.OnGetFriendChatIconFlag("ann"), Community.OnGetFriendChatIconFlag("bob")));

        // Whoever presses a line while lists come in still means that line.
        MessageNote[] pressed = [.. Lines("1"), .. Lines("5")];
        FriendHelper.Instance.ListsChanged.Tell?.Invoke();
        // Compares the row objects themselves, one from before the chat opened and one from after:
        // a refresh has to keep them and not build new ones under the player's finger.
        Assert.Equal(pressed, [.. Lines("1"), .. Lines("5")]);

        // What is written too soon after the last line waits in its place.
        InputField input = Part<InputField>(chat, "InputFieldText");
        input.Value = "Hello";
        chat.OnSendMessage();
        Assert.Equal("", input.Value);
        input.Value = "Hello?";
        chat.OnSendMessage();
        // An accepted line empties the field; one that comes too soon leaves the text there to be
        // sent later.
        Assert.Equal("Hello?", input.Value);

        // Nothing is left of somebody who is blocked.
        Community.dicBlack["ann"] = new() { BlackPlayerID = "ann" };
        // Setting the chat up again rebuilds the cache, and that is where the lines of a blocked
        // player drop out.
        chat.Setup("ann", "Ann");
        Assert.DoesNotContain(chat.SocketChatLogCache, line => line.PlayerID == "ann");

        IEnumerable<MessageNote> Lines(string words) => chat.SceneObject.GetAllBelow<MessageNote>().Where(line => line.SceneObject.GetAllBelow<Text>().Any(text => text.Value == words));
    }

    [Fact]
    public void The_chat_counts_flags_that_were_found_on_a_page_above()
    {
        Until(() => Community.dicChatLog.ContainsKey(ChatChannel.CrossZoneChannel));
        ChannelUI chat = Open<ChannelUI>("UI_Channel", ui => ui.Setup(ChatChannel.CrossZoneChannel));
        string before = Hint();
        VarnoUIBase page = Open<VarnoUIBase>("UI_MailSelect", ui => ui.Setup());
        Give(RewardType.Item, VarnoConst.ITEMID_CHANNEL_SERVER, 7);
        page.OnClickCloseBtn();
        Gone(page);
        // The placeholder of the input field carries the count of flags. The chat was covered when
        // the flags came, so the text must have been renewed by the time the upper page is gone.
        Assert.NotEqual(before, Hint());

        string Hint() => Part<InputField>(chat, "InputFieldText").Placeholder!.Get<Text>()!.Value;
    }
}
