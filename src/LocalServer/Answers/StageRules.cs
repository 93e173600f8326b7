namespace Varno.LocalServer;

/// <summary>Lets players into stages for energy, and keeps what they did there.</summary>
internal sealed class StageRules : AnswerRules
{
    private const int Won = 1;

    private static STAGE_TABLE Row(int id, Call call) => call.Tables.Of<STAGE_TABLE>().GetValueOrDefault(id) ?? throw new Refusal(Code.STAGE_START_STAGEDATA_ERROR);

    /// <summary>Limited stages can be played anew.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        Dictionary<int, STAGE_TABLE> stages = call.Tables.Of<STAGE_TABLE>();
        foreach (NetStageInfo record in call.Player.Stages.Values)
            if (stages.TryGetValue(record.StageID, out STAGE_TABLE? stage) && StageEntry.IsLimited(stage) && stage.n_RESET_RULE == (int)period)
                (record.ClearCount, record.ExtraResetCount) = (0, 0);
    }

    public StageStartRes Answer(StageStartReq r, Call call)
    {
        STAGE_TABLE stage = Row(r.StageID, call);
        var player = new KeptBelongings(call);
        if (!StageEntry.IsUnlocked(player, stage)) throw new Refusal(Code.STAGE_START_PRESTAGE_NOT_COMPLETE);
        if (call.Level < stage.n_RANK) throw new Refusal(Code.STAGE_START_PLAYERLEVEL_NOT_ENOUGH);
        if (StageEntry.IsLimited(stage) && StageEntry.PlaysLeft(player, stage) < 1) throw new Refusal(Code.STAGE_START_COUNT_REACH_LIMIT);
        if (!call.IsOpen(stage.s_BEGIN_TIME, stage.s_END_TIME)) throw new Refusal(Code.STAGE_START_NOT_OPEN_YET);
        call.Rest();
        int cost = StageEntry.Cost(stage);
        ref int energy = ref StageEntry.IsFestival(stage) ? ref call.Info.EventActionPoint : ref call.Info.ActionPoint;
        if (energy < cost) throw new Refusal(Code.STAGE_START_PLAYERAP_NOT_ENOUGH);
        energy -= cost;
        call.Player.Fighting = stage.n_ID;
        return new() { Code = (int)Code.STAGE_START_SUCCESS, PlayerInfo = call.Info, StageKey = r.StageKey };
    }

    public StageEndRes Answer(StageEndReq r, Call call)
    {
        STAGE_TABLE stage = Row(r.StageID, call);
        // A battle waits for an answer, so it gets one; there is nothing in it.
        if (call.Player.Fighting != stage.n_ID) return new() { Code = (int)Code.STAGE_END_PLAYERDATA_ERROR };
        call.Player.Fighting = 0;
        var rewards = new NetRewardsEntity();
        var answer = new StageEndRes { Code = (int)Code.STAGE_END_SUCCESS, PlayerInfo = call.Info, RewardEntities = rewards };
        call.Player.Power = r.Power;
        MissionRules.Count(call, MissionCondition.KillEnemyAccumulated, Math.Max((short)0, r.KillCount));
        bool first = !call.Player.Stages.TryGetValue(r.StageID, out NetStageInfo? record);
        // A record stands for a cleared stage and opens the next one: who lost at the first try gets none.
        answer.StageInfo = record;
        if (r.Result != Won) return answer;
        if (record is null) answer.StageInfo = call.Player.Stages[r.StageID] = record = new() { StageID = r.StageID };
        MissionRules.Count(call, MissionCondition.StageClearAccumulated);
        record.ClearCount++;
        record.Star |= r.Star;
        record.Score = Math.Max(record.Score, r.Score);
        (answer.DisplayExp, answer.DisplayMoney, answer.DisplayProf) = first ? (stage.n_FIRST_EXP, stage.n_FIRST_MONEY, stage.n_PROF) : (stage.n_GET_EXP, stage.n_GET_MONEY, stage.n_PROF);
        call.AddExp(answer.DisplayExp);
        answer.ItemList.Add(call.Change(call.Tables["ITEMID_MONEY"], answer.DisplayMoney));
        call.GiveGroup(rewards, first ? stage.n_FIRST_REWARD : stage.n_GET_REWARD);
        return answer;
    }

    /// <summary>Sells more plays of a stage that has none left, each time at a higher price until its period ends.</summary>
    public StageLimitResetRes Answer(StageLimitResetReq r, Call call)
    {
        STAGE_TABLE stage = call.Tables.Of<STAGE_TABLE>().GetValueOrDefault(r.StageID) ?? throw new Refusal(Code.STAGE_CHARGE_INVALID_STAGE_DATA);
        if (!call.Player.Stages.TryGetValue(r.StageID, out NetStageInfo? record)) throw new Refusal(Code.STAGE_CHARGE_NOT_PASS_YET);
        if (!StageEntry.IsLimited(stage) || StageEntry.PlaysLeft(new KeptBelongings(call), stage) > 0) throw new Refusal(Code.STAGE_CHARGE_DOESNT_NEED);
        (int cost, int plays) = Refills.Next(call.Tables.Of<BUYSTEP_TABLE>().GetValueOrDefault((int)BuyStepType.BuyBossChallenge), record.ExtraResetCount);
        if (plays == 0) throw new Refusal(Code.STAGE_CHARGE_REACH_LIMIT);
        List<NetItemInfo> items = call.PayCrystals(cost, Code.STAGE_CHARGE_NO_ENOUGH_JEWEL);
        record.ClearCount -= plays;
        record.ExtraResetCount++;
        return new() { Code = (int)Code.STAGE_CHARGE_SUCCESS, StageInfo = record, ItemList = items };
    }
}
