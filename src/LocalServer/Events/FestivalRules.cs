namespace Varno.LocalServer.Events;

/// <summary>What is on, as the pages tell it. Whoever has read of the festivals finds a small present for each.</summary>
internal sealed class FestivalRules : AnswerRules
{
    private const int Crystals = 5, Coppers = 500;

    /// <summary>Events that have a name and an end, the first to end at the top. Tasks that can still be fetched when their festival is over are none.</summary>
    public static List<EventSpan> On(ServerTables tables, long now)
    {
        List<EventSpan> named = [.. tables.Of<EVENT_TABLE>().Values.Where(e => !TableTexts.IsNone(e.w_NAME) && !TableTexts.IsNone(e.s_BEGIN_TIME) && !TableTexts.IsNone(e.s_END_TIME)).Select(EventSpan.Of)];
        return [.. named.Where(span => span.IsOn(now) && !named.Exists(festival => (festival.Row.w_NAME, festival.Begin) == (span.Row.w_NAME, span.Begin) && !festival.IsOn(now))).OrderBy(span => span.End)];
    }

    private static List<EventSpan> Waiting(PlayerState player, ServerTables tables, long now) => On(tables, now).FindAll(span => player.FestivalPresents.GetValueOrDefault(span.Row.n_ID) != span.Begin);

    /// <summary>The red mark on the way to the pages.</summary>
    public static bool HasPresent(PlayerState player, ServerTables tables, long now) => player.Info is not null && Waiting(player, tables, now).Count > 0;

    public RetrieveOperationDeliveryItemRes Answer(RetrieveOperationDeliveryItemReq _, Call call)
    {
        List<EventSpan> festivals = Waiting(call.Player, call.Tables, call.Now);
        if (festivals.Count == 0 || !call.Sessions.Readers.HasRead(call.Player.Id)) return new();
        festivals.ForEach(span => call.Player.FestivalPresents[span.Row.n_ID] = span.Begin);
        var rewards = new NetRewardsEntity();
        call.Give(rewards, RewardType.Item, call.Tables["ITEMID_FREE_JEWEL"], Crystals * festivals.Count);
        call.Give(rewards, RewardType.Item, call.Tables["ITEMID_MONEY"], Coppers * festivals.Count);
        return new() { RewardEntities = rewards };
    }
}
