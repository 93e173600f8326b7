namespace Varno.LocalServer.Events;

/// <summary>The glaze game: four glazes are mixed, and their amounts decide what comes out. Who finds all of the best mixtures is ranked by the time that it took.</summary>
internal sealed class GlazeRules : AnswerRules
{
    private const int Hour = 3600;

    private static EVENT_TABLE? Game(Call call, int id = 0) =>
        call.Tables.Of<EVENT_TABLE>().Values.FirstOrDefault(e => e.n_TYPE == (int)EventType.EVENT_LABO && (id == 0 || e.n_ID == id) && call.IsOpen(e.s_BEGIN_TIME, e.s_END_TIME));

    private static LABOEVENT_TABLE[] Mixtures(EVENT_TABLE game, Call call) => [.. call.Tables.Of<LABOEVENT_TABLE>().Values.Where(m => m.n_GROUP == game.n_TYPE_X)];
    private static bool IsLeft(LABOEVENT_TABLE best, Call call) => MissionRules.Counter(call, best.n_COUNTER).Count < best.n_ITEM_LIMIT;

    public ComposeLaboEventRes Answer(ComposeLaboEventReq r, Call call)
    {
        EVENT_TABLE game = Game(call) ?? throw new Refusal(Code.LOBOEVENT_GET_LABOEVENT_TABLE_FAIL);
        LABOEVENT_TABLE[] all = Mixtures(game, call);
        int most = call.Tables["LABOEVENT_ITEM_MAX"];
        if (r.LaboEventItemCountList is not [int a, int b, int c, int d] counts || counts.Exists(n => n < 0 || n > most) || counts.Sum() == 0) throw new Refusal(Code.LOBOEVENT_USE_MATERIAL_COUNT_FAIL);
        // The first that fits is meant, whatever else would.
        LABOEVENT_TABLE? mixture = all.FirstOrDefault(m => a >= m.n_MIN_1 && a <= m.n_MAX_1 && b >= m.n_MIN_2 && b <= m.n_MAX_2 && c >= m.n_MIN_3 && c <= m.n_MAX_3 && d >= m.n_MIN_4 && d <= m.n_MAX_4);
        if (mixture is null || mixture.n_ID != r.LaboEventItemType) throw new Refusal(Code.LOBOEVENT_TYPE_COUNT_FAIL);
        List<NetItemInfo> paid = [.. counts.Select((n, i) => call.Pay(call.Tables[$"LABOEVENT_ITEM_{i + 1}"], n, Code.LOBOEVENT_MATERIAL_NOT_ENOUGHT_FAIL))];
        GlazeRun run = call.Player.Glazes;
        if (run.Since == 0) (run.Since, run.Month) = (call.Now, Month(call, call.Now));
        var rewards = new NetRewardsEntity();
        bool isBest = mixture.n_ITEM_LIMIT > 0, isNew = isBest && IsLeft(mixture, call);
        if (isBest && !isNew) call.Give(rewards, RewardType.Item, mixture.n_REPLACEITEM, mixture.n_REPLACEITEM_COUNT);
        else call.Give(rewards, RewardType.Item, mixture.n_ITEM, mixture.n_ITEM_COUNT);
        if (isNew) MissionRules.Counter(call, mixture.n_COUNTER).Count++;
        if (isNew && !Array.Exists(all, m => m.n_ITEM_LIMIT > 0 && IsLeft(m, call))) run.Taken = (int)Math.Max(1, call.Now - run.Since);
        return new() { ReturnCode = (int)Code.LOBOEVENT_COMPOSE_SUCCESS, ItemList = paid, RewardEntities = rewards };
    }

    /// <summary>Each month the best mixtures can be found again.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        if (Game(call) is not { } game || game.n_RESET_RULE != (int)period) return;
        Standings(call, call.Player.LastCall, isOver: true).Pay(MissionType.LaboEventReward, game.n_RANKING, game.w_NAME, call);
        foreach (LABOEVENT_TABLE best in Mixtures(game, call).Where(m => m.n_ITEM_LIMIT > 0)) MissionRules.Counter(call, best.n_COUNTER).Count = 0;
        if (call.Player.Glazes is { Taken: > 0 } run) call.Player.Ended.Add((nameof(PlayerState.Glazes), run.Month, run));
        call.Player.Glazes = new();
    }

    private static int Month(Call call, long at) => call.Period(ResetRule.MonthlyReset, at).PreResetTime;

    /// <summary>All players, and neighbours who have had enough of the month for it; the stronger, the sooner.</summary>
    private static EventStandings Standings(Call call, long at, bool isOver)
    {
        int month = Month(call, at);
        Dictionary<string, int> done = EventStandings.OfNeighbours(month, level => 24 * Hour * Math.Max(2, 26 - level / 5)).Where(n => isOver || n.Value <= at - month).ToDictionary();
        foreach ((PlayerState player, GlazeRun run) in call.Store.InGlazeGame(month)) done[player.Id] = run.Taken;
        // What this very call has changed isn't kept yet.
        done[call.Player.Id] = call.Player.Glazes.Taken;
        return new(done, isRace: true);
    }

    public GetLaboEventRankingRes Answer(GetLaboEventRankingReq r, Call call)
    {
        if (Game(call, r.LaboEventID) is null) throw new Refusal(Code.LOBOEVENT_GET_RANKING_FAIL);
        EventStandings now = Standings(call, call.Now, isOver: false);
        (int first, int last) = EventStandings.Asked(r.RankingStart, r.RankingStop);
        return new() { ReturnCode = (int)Code.LOBOEVENT_GET_RANKING_SUCCESS, EventRankingList = now.Top(first, last), EventRanking = now.Of(call.Player.Id) };
    }

    public GetPersonnelLaboEventRankingRes Answer(GetPersonnelLaboEventRankingReq _, Call call) => new() { EventRanking = Standings(call, call.Now, isOver: false).Of(call.Player.Id) };
}
