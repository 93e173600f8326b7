namespace Varno.LocalServer;

/// <summary>Runs the tests of the Lab: each takes materials, a table and time.</summary>
internal sealed class ResearchRules : AnswerRules
{
    private const int MostBenches = 5;

    private static RESEARCH_TABLE Row(int id, Call call, Code otherwise) =>
        call.Tables.Of<RESEARCH_TABLE>().GetValueOrDefault(id) ?? throw new Refusal(otherwise);

    private static int LabLevel(Call call) => Levels.OfLab(call.Tables.Of<EXP_TABLE>(), call.Count(call.Tables["ITEMID_RESEARCH_EXP"]))?.n_ID ?? 0;

    public UnlockResearchSlotRes Answer(UnlockResearchSlotReq r, Call call)
    {
        if (r.Slot != call.Player.Benches.Count + 1 || r.Slot > MostBenches) throw new Refusal(Code.RESEARCH_UNLOCK_SLOT_ERROR);
        List<NetItemInfo> items = call.PayRecipe(call.Tables["RESEARCH_SLOT_MATERIAL" + r.Slot], Code.RESEARCH_UNLOCK_NOT_ENOUGHT_ITEM);
        return new() { Code = (int)Code.RESEARCH_UNLOCK_SUCCESS, ItemList = items, ResearchInfo = call.Player.Benches[r.Slot] = new() { Slot = r.Slot } };
    }

    public ResearchStartRes Answer(ResearchStartReq r, Call call)
    {
        RESEARCH_TABLE test = Row(r.ResearchID, call, Code.RESEARCH_START_NO_DATA);
        if (test.n_RESEARCH_LV == 0) throw new Refusal(Code.RESEARCH_START_TYPE_ERROR);
        if (call.Level < test.n_RANK) throw new Refusal(Code.RESEARCH_START_PLAYER_LEVEL_NOT_ENOUGH);
        // A festival's tests go by its dates, others by the lab's level.
        if (test.n_EVENT != 0)
        {
            if (!call.Tables.Of<EVENT_TABLE>().TryGetValue(test.n_EVENT, out EVENT_TABLE? festival) || !call.IsOpen(festival.s_BEGIN_TIME, festival.s_END_TIME)) throw new Refusal(Code.RESEARCH_START_EVENT_FINISHED);
        }
        else if (LabLevel(call) < test.n_RESEARCH_LV) throw new Refusal(Code.RESEARCH_START_LEVEL_NOT_ENOUGH);
        if (!call.Player.Benches.TryGetValue(r.Slot, out NetResearchInfo? bench)) throw new Refusal(Code.RESEARCH_START_SLOT_NOT_UNLOCK);
        if (bench.ResearchID != 0) throw new Refusal(Code.RESEARCH_START_NOT_FINISH_YET);
        if (call.Player.Benches.Values.Any(b => b.ResearchID == test.n_ID)) throw new Refusal(Code.RESEARCH_START_SAME_RESEARCH_RUNNING);
        if (test.n_PRE != 0 && !call.Player.Tests.ContainsKey(test.n_PRE)) throw new Refusal(Code.RESEARCH_START_PRE_NOT_FINISH);
        if (!call.Player.Tests.TryGetValue(test.n_ID, out NetResearchRecord? record)) call.Player.Tests[test.n_ID] = record = new() { ResearchID = test.n_ID };
        var period = (ResetRule)test.n_RESET_RULE;
        if (period != ResetRule.NoReset && record.LastReseachTime < call.Period(period).PreResetTime) record.Count = 0;
        if (record.Count >= test.n_LIMIT) throw new Refusal(Code.RESEARCH_START_REACH_LIMIT);

        List<NetItemInfo> items = call.PayRecipe(test.n_MATERIAL, Code.RESEARCH_START_NOT_ENOUGHT_ITEM);
        (record.Count, record.TotalCount, record.LastReseachTime) = (record.Count + 1, record.TotalCount + 1, (int)call.Now);
        (bench.ResearchID, bench.StartTime, bench.FinishTime) = (test.n_ID, (int)call.Now, (int)call.Now + LabTimes.Of(test, call.Bonus(ServiceType.ResearchSpeedup)));
        return new() { Code = (int)Code.RESEARCH_START_SUCCESS, ResearchInfo = bench, ResearchRecord = record, ItemList = items };
    }

    public ReceiveResearchRes Answer(ReceiveResearchReq r, Call call)
    {
        if (!call.Player.Benches.TryGetValue(r.Slot, out NetResearchInfo? bench)) throw new Refusal(Code.RESEARCH_FINISH_SLOT_ERROR);
        if (bench.ResearchID == 0) throw new Refusal(Code.RESEARCH_FINISH_NOT_RESEARCH);
        RESEARCH_TABLE test = Row(bench.ResearchID, call, Code.RESEARCH_FINISH_NO_DATA);
        var answer = new ReceiveResearchRes { Code = (int)Code.RESEARCH_FINISH_SUCCESS, ResearchInfo = bench, RewardEntities = new() };
        int left = bench.FinishTime - (int)call.Now;
        if (left > 0)
        {
            if (r.IsBoost == 0) throw new Refusal(Code.RESEARCH_FINISH_NOT_FINISH_YET);
            answer.ItemList = call.PayCrystals(call.Tables["RESEARCH_BOOST_JEWEL"] * LabTimes.HoursBegun(left), Code.RESEARCH_FINISH_BOOST_JEWEL_NOT_ENOUGH);
        }
        (bench.ResearchID, bench.StartTime, bench.FinishTime) = (0, 0, 0);
        call.Give(answer.RewardEntities, RewardType.Item, test.n_ITEMID, test.n_ITEMCOUNT);
        answer.ItemList.Add(call.Change(call.Tables["ITEMID_RESEARCH_EXP"], test.n_GET_EXP));
        MissionRules.Count(call, MissionCondition.ResearchAccumulated);
        return answer;
    }

    /// <summary>Once a day each; who comes too late pays for it.</summary>
    public ReceiveFreeResearchRes Answer(ReceiveFreeResearchReq r, Call call)
    {
        RESEARCH_TABLE test = Row(r.ResearchID, call, Code.RESEARCH_FREE_NO_DATA);
        if (test.n_RESEARCH_LV != 0) throw new Refusal(Code.RESEARCH_FREE_TYPE_ERROR);
        if (call.Level < test.n_RANK) throw new Refusal(Code.RESEARCH_FREE_LEVEL_NOT_ENOUGH);
        int day = call.Period(ResetRule.DailyReset).PreResetTime;
        if (call.Player.FreeTests.GetValueOrDefault(test.n_ID)?.LastRetrieveTime >= day) throw new Refusal(Code.RESEARCH_FREE_ALREADY_RETRIEVED);
        (long begin, long end) = FreeTests.Hours(test, day);
        if (call.Now < begin) throw new Refusal(Code.RESEARCH_FREE_INVALID_TIME);

        var answer = new ReceiveFreeResearchRes { Code = (int)Code.RESEARCH_FREE_RECEIVE_SUCCESS, PlayerInfo = call.Info, RewardEntities = new() };
        if (call.Now >= end) answer.ItemList = call.PayCrystals(call.Tables["RESEARCH_RESIGN_JEWEL"], Code.RESEARCH_FREE_NOT_ENOUGH_JEWEL);
        call.AddEnergy(LabTimes.Energy(test, call.Bonus(ServiceType.ResearchAPIncrease)));      // the client tells of it by itself
        call.Give(answer.RewardEntities, RewardType.Item, test.n_ITEMID, test.n_ITEMCOUNT);
        answer.FreeResearchInfo = call.Player.FreeTests[test.n_ID] = new() { ResearchID = test.n_ID, LastRetrieveTime = (int)call.Now };
        return answer;
    }
}
