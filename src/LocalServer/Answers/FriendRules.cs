namespace Varno.LocalServer;

/// <summary>The energy in friends' gifts, and the price of a line to all zones.</summary>
internal sealed class FriendRules : AnswerRules
{
    public override void Begin(ResetRule period, Call call)
    {
        if (period != ResetRule.DailyReset) return;
        call.Player.GiftsTaken.Clear();
        call.Player.GiftsSent.Clear();
    }

    public RetrieveGiverListRes Answer(RetrieveGiverListReq _, Call call) => new() { FriendPlaerIDList = call.Player.GiftsTaken };

    /// <summary>The gift itself goes to the community server; here it counts for the day's missions, once for each friend.</summary>
    public GiveFriendAPRes Answer(GiveFriendAPReq r, Call call)
    {
        string[] friends = [.. r.FriendIDList.Distinct().Where(id => !call.Player.GiftsSent.Contains(id) && call.Community.AreFriends(call.Player.Id, id))];
        call.Player.GiftsSent.AddRange(friends);
        MissionRules.Count(call, MissionCondition.GiveActionPointAccumulated, friends.Length);
        return new();
    }

    public RetrieveFriendGiftAPRes Answer(RetrieveFriendGiftAPReq r, Call call)
    {
        List<string> taken = call.Player.GiftsTaken;
        int most = call.Tables["GIFT_AP_LIMIT"] + call.Bonus(ServiceType.FriendApCountIncrease), energy = call.Tables["GIFT_AP"];
        call.Rest();
        foreach (string friend in r.FriendPlaerIDList)
        {
            if (taken.Count >= most || call.Info.ActionPoint + energy > call.Tables["MAX_AP"] || !call.Community.TakeGift(call.Player.Id, friend)) continue;
            taken.Add(friend);
            call.AddEnergy(energy);
        }
        return new() { Code = (int)Code.RETRIEVE_GIFT_AP_SUCCESS, PlayerInfo = call.Info };
    }

    public RetrieveUseChatItemRes Answer(RetrieveUseChatItemReq _, Call call) => new()
    {
        ItemList = [call.Pay(call.Tables["ITEMID_CHANNEL_SERVER"], 1, Code.COMMUNITY_CHAT_NOT_ENOUGHT_ITEM)],
        Token = call.Sessions.GiveChatToken(call.Player.Id),
    };
}
