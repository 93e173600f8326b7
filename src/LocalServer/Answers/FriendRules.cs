namespace Varno.LocalServer;

/// <summary>The energy in friends' gifts, and the price of a line to all zones.</summary>
internal sealed class FriendRules : AnswerRules
{
    public RetrieveGiverListRes Answer(RetrieveGiverListReq _, Call call) => new() { FriendPlaerIDList = TakenToday(call) };

    // The gift itself goes to the community server.
    public GiveFriendAPRes Answer(GiveFriendAPReq _, Call call) => new();

    public RetrieveFriendGiftAPRes Answer(RetrieveFriendGiftAPReq r, Call call)
    {
        List<string> taken = TakenToday(call);
        call.Rest();
        foreach (string friend in r.FriendPlaerIDList)
        {
            if (taken.Count >= call.Tables["GIFT_AP_LIMIT"] || taken.Contains(friend) || !call.Community.HasGift(call.Player.Id, friend)) continue;
            taken.Add(friend);
            call.Info.ActionPoint = Math.Max(call.Info.ActionPoint, Math.Min(call.Info.ActionPoint + call.Tables["GIFT_AP"], call.Tables["MAX_AP"]));
        }
        return new() { Code = (int)Code.RETRIEVE_GIFT_AP_SUCCESS, PlayerInfo = call.Info };
    }

    private static List<string> TakenToday(Call call)
    {
        int today = call.Period(ResetRule.DailyReset).PreResetTime;
        if (call.Player.GiftsSince != today) (call.Player.GiftsSince, call.Player.GiftsTaken) = (today, []);
        return call.Player.GiftsTaken;
    }

    public RetrieveUseChatItemRes Answer(RetrieveUseChatItemReq _, Call call) => new()
    {
        ItemList = [call.Pay(call.Tables["ITEMID_CHANNEL_SERVER"], 1, Code.COMMUNITY_CHAT_NOT_ENOUGHT_ITEM)], Token = call.Sessions.GiveChatToken(call.Player.Id),
    };
}
