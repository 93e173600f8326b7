namespace Varno.LocalServer;

/// <summary>Counts what missions ask for, pays their rewards once, and has a present for every day.</summary>
internal sealed class MissionRules : AnswerRules
{
    /// <summary>The common presents come in rounds; those of an event end with its last day.</summary>
    private const int CommonPresents = 0;
    /// <summary>What Tiri writes about tasks that were done and not paid in time.</summary>
    private static readonly Dictionary<ResetRule, int> LateLetters = new() { [ResetRule.DailyReset] = 1, [ResetRule.WeeklyReset] = 3, [ResetRule.MonthlyReset] = 6 };

    private static Dictionary<int, MISSION_TABLE> Rows(Call call) => call.Tables.Of<MISSION_TABLE>();

    /// <summary>Something was done that missions may ask for: their counters go on.</summary>
    /// <param name="means">Which of them mean just this, where they name a stage, a thing or a kiln; all without it.</param>
    public static void Count(Call call, MissionCondition what, int by = 1, Predicate<MISSION_TABLE>? means = null)
    {
        foreach (int counter in Counters(call, what, means)) Counter(call, counter).Count += by;
    }

    /// <summary>Something was reached that missions may ask for: their counters stand at least there.</summary>
    public static void Reach(Call call, MissionCondition what, int value)
    {
        foreach (int counter in Counters(call, what)) Counter(call, counter).Count = Math.Max(Counter(call, counter).Count, value);
    }

    /// <summary>Whose days haven't come, or are over, doesn't count.</summary>
    private static IEnumerable<int> Counters(Call call, MissionCondition what, Predicate<MISSION_TABLE>? means = null) =>
        Rows(call).Values.Where(m => m.n_CONDITION == (int)what && m.n_COUNTER > 0 && means?.Invoke(m) != false && call.IsOpen(m.s_BEGIN_TIME, m.s_END_TIME)).Select(m => m.n_COUNTER).Distinct();

    /// <summary>Clears count for missions about any stage, and for those about this one, its area or festival, and the weapons that were there.</summary>
    public static void CountClears(Call call, STAGE_TABLE stage, int clears, params int[] weapons)
    {
        int kinds = weapons.Aggregate(0, (all, id) => all | (call.Tables.Of<WEAPON_TABLE>().GetValueOrDefault(id)?.n_TYPE ?? 0));
        Count(call, MissionCondition.StageClearAccumulated, clears);
        Count(call, MissionCondition.SpecificStageWinAccumulated, clears, m => m.n_CONDITION_X == stage.n_ID);
        Count(call, MissionCondition.MainStageClearReached, clears, m => m.n_CONDITION_X == stage.n_MAIN);
        Count(call, MissionCondition.WeaponTypeStageClearAccumulated, clears, m => (m.n_CONDITION_X & kinds) != 0);
        if (stage.n_TYPE == (int)StageType.Scenario) Count(call, MissionCondition.StageClearDifficultyAccumulated, clears, m => m.n_CONDITION_X == stage.n_MAIN && m.n_CONDITION_Z == stage.n_DIFFICULTY);
    }

    public static NetMissionProgressInfo Counter(Call call, int id) =>
        call.Player.Counters.TryGetValue(id, out NetMissionProgressInfo? known) ? known : call.Player.Counters[id] = new() { CounterID = id };

    /// <summary>Missions of the period start again, and their counters with them.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        SendLate(period, call);
        foreach (MISSION_TABLE mission in Rows(call).Values.Where(m => m.n_RESET_RULE == (int)period))
        {
            call.Player.Missions.Remove(mission.n_ID);
            if (call.Player.Counters.TryGetValue(mission.n_COUNTER, out NetMissionProgressInfo? progress)) progress.Count = 0;
        }
        if (period != ResetRule.DailyReset) return;
        Count(call, MissionCondition.TotalPlayDaysAccumulated);
        GivePresents(call);
    }

    /// <summary>What was done in time and not fetched comes by mail. Its points are for whoever fetches it himself.</summary>
    private static void SendLate(ResetRule period, Call call)
    {
        // Before that level nobody has seen a task that begins anew.
        if (call.Level < call.Tables["OPENRANK_DAILY_MISSION"]) return;
        var player = new KeptBelongings(call);
        IEnumerable<(RewardType, int, int)> things = Rows(call).Values
            .Where(m => m.n_RESET_RULE == (int)period
                && (MissionType)m.n_TYPE is MissionType.Daily or MissionType.Weekly or MissionType.Activity or MissionType.MonthActivity
                && IsEarned(m, call, player, call.Player.LastCall))
            .SelectMany(m => Rewards(m, call)).GroupBy(thing => thing.Item, thing => thing.Amount).Select(kind => (RewardType.Item, kind.Key, kind.Sum()));
        MailRules.SendAll(call, LateLetters[period], things);
    }

    private static void GivePresents(Call call)
    {
        foreach (EVENT_TABLE occasion in call.Tables.Of<EVENT_TABLE>().Values)
        {
            if (occasion.n_TYPE != (int)EventType.EVENT_LOGIN || !call.IsOpen(occasion.s_BEGIN_TIME, occasion.s_END_TIME)) continue;
            List<MISSION_TABLE> days = [.. Rows(call).Values.Where(m => m.n_TYPE == (int)MissionType.LoginBouns && m.n_SUB_TYPE == occasion.n_TYPE_X)];
            if (days.Count == 0 || !MissionGoals.IsOpen(new KeptBelongings(call), days[0])) continue;
            NetMissionProgressInfo given = Counter(call, days[0].n_COUNTER);
            if (given.Count >= days.Count && occasion.n_TYPE_X != CommonPresents) continue;
            Pay(days[given.Count++ % days.Count], call, new());
        }
    }

    public ReceiveMissionRewardRes Answer(ReceiveMissionRewardReq r, Call call)
    {
        call.Rest();
        var player = new KeptBelongings(call);
        var answer = new ReceiveMissionRewardRes { RewardEntities = new(), PlayerInfo = call.Info };
        // In the order asked for: the points of one mission may complete the next.
        foreach (int id in r.MissionIDList.Distinct())
        {
            if (!Rows(call).TryGetValue(id, out MISSION_TABLE? mission) || !CanReceive(mission, call, player)) continue;
            answer.CompletedMissionList.Add(call.Player.Missions[id] = new() { MissionID = id, Received = 1 });
            Pay(mission, call, answer.RewardEntities);
            // The points of a day are those of the month, too.
            if (mission.n_TYPE == (int)MissionType.Daily) Count(call, MissionCondition.ActivityAccumulated, mission.n_ACTIVITY);
        }
        if (answer.CompletedMissionList.Count == 0) throw new Refusal(Code.MISSION_RECEIVE_PROGRESS_COUNT_NOT_MATCH);
        if (answer.CompletedMissionList.Exists(m => Rows(call)[m.MissionID].n_TYPE == (int)MissionType.Daily)
            && Rows(call).Values.All(m => m.n_TYPE != (int)MissionType.Daily || !MissionGoals.IsOpen(player, m) || player.Mission(m.n_ID) is { Received: > 0 }))
            Count(call, MissionCondition.CompletedDailyMissionAccumulated);
        return answer;
    }

    // The presents of the day are given, not asked for, and so is what comes for playing together. Festival energy beyond the limit would be lost, so the reward waits.
    private static bool CanReceive(MISSION_TABLE mission, Call call, Belongings player) =>
        (MissionType)mission.n_TYPE is not (MissionType.LoginBouns or MissionType.MultiPlayer) && IsEarned(mission, call, player, call.Now) &&
        (mission.n_EP == 0 || call.Info.EventActionPoint + mission.n_EP <= call.Tables["EP_MAX"]);

    /// <summary>Whether a mission was done at that time, and hasn't been paid.</summary>
    private static bool IsEarned(MISSION_TABLE mission, Call call, Belongings player, long at) =>
        player.Mission(mission.n_ID) is not { Received: > 0 } && TableTexts.IsOpen(mission.s_BEGIN_TIME, mission.s_END_TIME, at, Call.Zone) && MissionGoals.IsComplete(player, mission) &&
        (TableTexts.IsNone(mission.s_CREATE_TIME) || call.Info.PlayerCreateTime >= TableTexts.UnixTime(mission.s_CREATE_TIME, Call.Zone)) && IsPaidFor(mission, call, at);

    /// <summary>Some presents of the month are for whoever has bought the second plate since it began.</summary>
    private static bool IsPaidFor(MISSION_TABLE mission, Call call, long at)
    {
        if (mission.n_TYPE != (int)MissionType.MonthActivity || mission.n_CONDITION_X == 0) return true;
        EVENT_TABLE? month = call.Tables.Of<EVENT_TABLE>().Values.FirstOrDefault(e => e.n_COUNTER == mission.n_COUNTER && e.n_TYPE == (int)EventType.EVENT_MONTHLY_ACTIVITY);
        return month is not null && call.Player.Bought.TryGetValue(month.n_TYPE_X, out NetShopRecord? plate) && plate.LastShopTime >= call.Period(ResetRule.MonthlyReset, at).PreResetTime;
    }

    /// <summary>Pays what there is for clearing a stage together, so many times each. The server knows itself who was there.</summary>
    public static void PayTogether(Call call, OpenRun run, NetRewardsEntity rewards)
    {
        if (run.Party.Count < 2) return;
        foreach (MISSION_TABLE mission in Rows(call).Values.Where(m => m.n_TYPE == (int)MissionType.MultiPlayer && (m.n_SUB_TYPE == 0 || m.n_SUB_TYPE == run.Stage)))
        {
            NetMissionProgressInfo paid = Counter(call, mission.n_COUNTER);
            if (mission.n_LIMIT > 0 && paid.Count >= mission.n_LIMIT || !IsSuch(run, mission, call)) continue;
            paid.Count++;
            Pay(mission, call, rewards);
        }
    }

    /// <summary>Whether those who played together are such as a mission asks for, by the server's own lists.</summary>
    private static bool IsSuch(OpenRun run, MISSION_TABLE mission, Call call)
    {
        string me = call.Player.Id;
        int[] named = [mission.n_CONDITION_X, mission.n_CONDITION_Y, mission.n_CONDITION_Z];
        return (MissionCondition)mission.n_CONDITION switch
        {
            MissionCondition.TeamStartWithMultiPlayer => run.Party.Count >= mission.n_CONDITION_X && (mission.n_CONDITION_Y != 1 || run.IsChallenge),
            MissionCondition.TeamUpWithFriendAccumulated => run.Party.Exists(p => call.Community.AreFriends(me, p.Id)),
            MissionCondition.TeamUpWithGuildMemberAccumulated => call.Guilds.Of(me) is { } guild && run.Party.Exists(p => p.Id != me && guild.Find(p.Id) is not null),
            MissionCondition.TeamUpLevelGapPlayerAccumulated => run.Party.Find(p => p.Id == me) is { } own && run.Party.Exists(p => Math.Abs(p.Level - own.Level) >= mission.n_CONDITION_X),
            MissionCondition.TeamUpWithAssignedCharacterAccumulated => AllBring(p => p.Heroes),
            MissionCondition.TeamUpWithAssignedWeaponAccumulated => AllBring(p => p.Weapons),
            MissionCondition.TeamUpWithAssignedWeaponTypeAccumulated => AllBring(p => p.Weapons.Select(id => call.Tables.Of<WEAPON_TABLE>().GetValueOrDefault(id)?.n_TYPE ?? 0)),
            _ => false,
        };

        bool AllBring(Func<Partner, IEnumerable<int>> what) => run.Party.SelectMany(what).All(named.Contains);
    }

    public static void Pay(MISSION_TABLE mission, Call call, NetRewardsEntity rewards)
    {
        foreach ((int item, int amount) in Rewards(mission, call)) call.Give(rewards, RewardType.Item, item, amount);
    }

    private static IEnumerable<(int Item, int Amount)> Rewards(MISSION_TABLE mission, Call call) => new[]
    {
        (mission.n_ITEMID_1, mission.n_ITEMCOUNT_1), (mission.n_ITEMID_2, mission.n_ITEMCOUNT_2), (mission.n_ITEMID_3, mission.n_ITEMCOUNT_3),
        (call.Tables["ITEMID_PLAYER_EXP"], mission.n_EXP), (call.Tables["ITEMID_AP"], mission.n_AP), (call.Tables["ITEMID_EVENTAP"], mission.n_EP),
    }.Where(thing => thing.Item2 > 0);
}
