namespace Varno.LocalServer.Events;

/// <summary>Festivals: which stages are open, what everybody has collected there, who is ahead, and what that brings in the end.</summary>
internal sealed class EventRules : AnswerRules
{
    /// <summary>The festival that a stage belongs to, if it does. One that comes each year has a row for each: the one that is on counts.</summary>
    private static EVENT_TABLE? Of(STAGE_TABLE stage, Call call) => !StageEntry.IsFestival(stage) ? null :
        call.Tables.Of<EVENT_TABLE>().Values.Where(e => e.n_TYPE == (int)EventType.EVENT_STAGE && e.n_TYPE_Y == stage.n_MAIN).MaxBy(e => call.IsOpen(e.s_BEGIN_TIME, e.s_END_TIME));

    /// <summary>Whether a stage's event is on. Rewards may still be fetched when it no longer is.</summary>
    public static bool IsOn(STAGE_TABLE stage, Call call) => (StageType)stage.n_TYPE switch
    {
        StageType.RaidBoss => EventSpan.Now(EventType.EVENT_RAID_BOSS, call)?.IsOn(call.Now) == true,
        StageType.BossRush => RushRules.IsOn(stage, call),
        StageType.TWSuppress or StageType.TWLightning or StageType.TWCrusade => FrontRules.IsOn(call),
        _ => Of(stage, call) is not { } festival || call.IsOpen(festival.s_BEGIN_TIME, festival.s_END_TIME),
    };

    /// <summary>What a stage has given counts for its festival when it is the thing that is collected there.</summary>
    public static void Collect(STAGE_TABLE stage, int item, int amount, Call call)
    {
        if (Of(stage, call) is { n_COUNTER: > 0 } festival && festival.n_DROP_ITEM == item) MissionRules.Counter(call, festival.n_COUNTER).Count += amount;
    }

    /// <summary>What drops everywhere while an event for it is on: each won stage may bring one, up to its limit.</summary>
    public static void Find(int clears, Call call, Action<int, int> found)
    {
        foreach (EVENT_TABLE drop in call.Tables.Of<EVENT_TABLE>().Values.Where(e => e.n_TYPE == (int)EventType.EVENT_DROP && call.IsOpen(e.s_BEGIN_TIME, e.s_END_TIME)))
        {
            NetMissionProgressInfo counter = MissionRules.Counter(call, drop.n_COUNTER);
            int amount = Math.Min(drop.n_LIMIT - counter.Count, Enumerable.Range(0, clears).Count(_ => Random.Shared.Next(StagePay.Always) < drop.n_DROP_RATE));
            if (amount <= 0) continue;
            counter.Count += amount;
            found(drop.n_DROP_ITEM, amount);
        }
    }

    /// <summary>A festival that begins anew pays its ranking, and everybody starts from nothing.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        foreach (EVENT_TABLE festival in call.Tables.Of<EVENT_TABLE>().Values)
        {
            if (festival.n_TYPE == (int)EventType.EVENT_DROP && festival.n_RESET_RULE == (int)period) MissionRules.Counter(call, festival.n_COUNTER).Count = 0;
            if (festival.n_TYPE != (int)EventType.EVENT_STAGE || festival.n_RESET_RULE != (int)period && !IsGone(festival, period, call) || festival.n_COUNTER == 0) continue;
            // As it was when the player last played: since then the festival has ended.
            if (festival.n_RANKING > 0) Standings(festival, call, part: 1, call.Player.LastCall).Pay(MissionType.EventRankingReward, festival.n_RANKING, festival.w_NAME, call);
            Renew(festival, step => MissionRules.Counter(call, step.n_COUNTER).Count, call);
            NetMissionProgressInfo found = MissionRules.Counter(call, festival.n_COUNTER);
            if (found.Count > 0) call.Player.Ended.Add((PlayerStore.Festival(festival.n_COUNTER), call.Period(ResetRule.WeeklyReset, call.Player.LastCall).PreResetTime, found.Count));
            found.Count = 0;
        }
    }

    /// <summary>One that doesn't come back by itself is settled on the first day after its last rewards could be fetched.</summary>
    private static bool IsGone(EVENT_TABLE festival, ResetRule period, Call call) =>
        period == ResetRule.DailyReset && festival.n_RESET_RULE == 0 && !TableTexts.IsNone(festival.s_REMAIN_TIME) && TableTexts.UnixTime(festival.s_REMAIN_TIME, Call.Zone) <= call.Now;

    /// <summary>An event is over for the player: what he has reached there and not fetched comes by mail, and all of it can be earned again.</summary>
    /// <param name="score">What counts for a prize.</param>
    public static void Renew(EVENT_TABLE row, Func<MISSION_TABLE, long> score, Call call)
    {
        MISSION_TABLE[] steps = [.. call.Tables.Of<MISSION_TABLE>().Values.Where(m => (MissionType)m.n_TYPE is MissionType.EventScoreReward or MissionType.CrusadeStepClear or MissionType.Activity && m.n_SUB_TYPE == row.n_POINT)];
        EventStandings.Send(steps.Where(step => !call.Player.Missions.ContainsKey(step.n_ID) && score(step) >= step.n_CONDITION_Y).SelectMany(EventStandings.Things), row.w_NAME, call);
        foreach (MISSION_TABLE step in steps)
        {
            call.Player.Missions.Remove(step.n_ID);
            // Tasks of its own count for themselves.
            if ((MissionType)step.n_TYPE == MissionType.Activity) MissionRules.Counter(call, step.n_COUNTER).Count = 0;
        }
    }

    /// <param name="part">How much of the festival is over.</param>
    /// <param name="at">A time in the week that is meant.</param>
    private static EventStandings Standings(EVENT_TABLE festival, Call call, float part, long at)
    {
        var period = call.Period(ResetRule.WeeklyReset, at);
        long week = period.PreResetTime;
        Dictionary<string, int> found = EventStandings.OfNeighbours(week, level => (int)(part * (20 + 5.5f * level)));
        foreach ((string id, int count) in call.Store.Collected(festival.n_COUNTER, week, period.CurrentResetTime - 1)) found[id] = count;
        // What the player has found in this very call isn't kept yet.
        found[call.Player.Id] = MissionRules.Counter(call, festival.n_COUNTER).Count;
        return new(found);
    }

    private static EventStandings? Now(int id, Call call)
    {
        EVENT_TABLE? festival = call.Tables.Of<EVENT_TABLE>().GetValueOrDefault(id);
        switch ((EventType)(festival?.n_TYPE ?? 0))
        {
            case EventType.EVENT_BOSSRUSH: return RushRules.Standings(call);
            case EventType.EVENT_RAID_BOSS: return HillRules.Standings(call);
            case EventType.EVENT_TOTALWAR: return FrontRules.Standings(call);
        }
        if (festival is not { n_TYPE: (int)EventType.EVENT_STAGE, n_RANKING: > 0 }) return null;
        bool hasDates = !TableTexts.IsNone(festival.s_BEGIN_TIME) && !TableTexts.IsNone(festival.s_END_TIME);
        (long begin, long end) = hasDates ? (TableTexts.UnixTime(festival.s_BEGIN_TIME, Call.Zone), TableTexts.UnixTime(festival.s_END_TIME, Call.Zone)) : (0, 1);
        return Standings(festival, call, Math.Clamp((float)(call.Now - begin) / Math.Max(1, end - begin), 0, 1), call.Now);
    }

    /// <summary>Seasons of sparring are events, too.</summary>
    public RetrieveEventRankingRes Answer(RetrieveEventRankingReq r, Call call)
    {
        (int first, int last) = EventStandings.Asked(r.StartRanking, r.StopRanking);
        return new() { EventRankingList = Now(r.EventID, call)?.Top(first, last) ?? SeasonRules.Places(r.EventID, first, last, call) };
    }

    public RetrievePersonnelEventRankingRes Answer(RetrievePersonnelEventRankingReq r, Call call) => new()
    {
        EventRanking = Now(r.EventID, call)?.Of(call.Player.Id) ?? SeasonRules.Places(r.EventID, 1, int.MaxValue, call).Find(place => place.PlayerID == call.Player.Id),
    };
}
