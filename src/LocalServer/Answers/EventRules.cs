namespace Varno.LocalServer;

/// <summary>Festivals: which stages are open, what everybody has collected there, who is ahead, and what that brings in the end.</summary>
internal sealed class EventRules : AnswerRules
{
    private const int Letter = 2, MostPlaces = 100;

    private static IEnumerable<EVENT_TABLE> Festivals(Call call) => call.Tables.Of<EVENT_TABLE>().Values.Where(e => e.n_TYPE == (int)EventType.EVENT_STAGE);

    /// <summary>The festival that a stage belongs to, if it does.</summary>
    private static EVENT_TABLE? Of(STAGE_TABLE stage, Call call) =>
        StageEntry.IsFestival(stage) && call.Tables.Of<EVENT_TABLE>().GetValueOrDefault(stage.n_MAIN) is { n_TYPE: (int)EventType.EVENT_STAGE } festival ? festival : null;

    /// <summary>Whether a stage's festival is on. Rewards may still be fetched when it no longer is.</summary>
    public static bool IsOn(STAGE_TABLE stage, Call call) => Of(stage, call) is not { } festival || call.IsOpen(festival.s_BEGIN_TIME, festival.s_END_TIME);

    /// <summary>What a stage has given counts for its festival when it is the thing that is collected there.</summary>
    public static void Collect(STAGE_TABLE stage, int item, int amount, Call call)
    {
        if (Of(stage, call) is { n_COUNTER: > 0 } festival && festival.n_DROP_ITEM == item) MissionRules.Counter(call, festival.n_COUNTER).Count += amount;
    }

    /// <summary>A festival that begins anew pays its ranking, and everybody starts from nothing.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        foreach (EVENT_TABLE festival in Festivals(call).Where(e => e.n_RESET_RULE == (int)period && e.n_COUNTER > 0))
        {
            NetMissionProgressInfo collected = MissionRules.Counter(call, festival.n_COUNTER);
            if (festival.n_RANKING > 0 && collected.Count > 0) PayPlace(festival, call);
            collected.Count = 0;
            foreach (MISSION_TABLE step in Rewards(MissionType.EventScoreReward, festival.n_POINT, call)) call.Player.Missions.Remove(step.n_ID);
        }
    }

    private static IEnumerable<MISSION_TABLE> Rewards(MissionType type, int group, Call call) =>
        call.Tables.Of<MISSION_TABLE>().Values.Where(m => m.n_TYPE == (int)type && m.n_SUB_TYPE == group);

    private static void PayPlace(EVENT_TABLE festival, Call call)
    {
        int place = EventStandings.AtTheEnd(festival, call).PlaceOf(call.Player.Id);
        if (Rewards(MissionType.EventRankingReward, festival.n_RANKING, call).FirstOrDefault(m => place >= m.n_CONDITION_Y && place <= m.n_CONDITION_Z) is not { } prize) return;
        (int Item, int Amount)[] things = [(prize.n_ITEMID_1, prize.n_ITEMCOUNT_1), (prize.n_ITEMID_2, prize.n_ITEMCOUNT_2), (prize.n_ITEMID_3, prize.n_ITEMCOUNT_3)];
        MailRules.Send(call, Letter, [.. things.Where(t => t.Item > 0).Select(t => (RewardType.Item, t.Item, t.Amount))]);
    }

    public RetrieveEventRankingRes Answer(RetrieveEventRankingReq r, Call call)
    {
        (int first, int last) = (Math.Max(1, r.StartRanking), Math.Min(r.StopRanking, MostPlaces));
        return new() { EventRankingList = Ranked(r.EventID, call)?.Top(first, last) ?? [.. SeasonRules.Ranking(r.EventID, call).Skip(first - 1).Take(last - first + 1)] };
    }

    public RetrievePersonnelEventRankingRes Answer(RetrievePersonnelEventRankingReq r, Call call) => new() { EventRanking = Ranked(r.EventID, call)?.Of(call.Player.Id) };

    private static EventStandings? Ranked(int id, Call call) =>
        call.Tables.Of<EVENT_TABLE>().GetValueOrDefault(id) is { n_TYPE: (int)EventType.EVENT_STAGE, n_RANKING: > 0 } festival ? EventStandings.Now(festival, call) : null;
}
