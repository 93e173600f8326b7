namespace Varno.LocalServer;

/// <summary>Lets players into stages for energy, and keeps what they did there.</summary>
internal sealed class StageRules : AnswerRules
{
    private const int Won = 1;

    private static STAGE_TABLE Row(int id, Call call) => call.Tables.Of<STAGE_TABLE>().GetValueOrDefault(id) ?? throw new Refusal(Code.STAGE_START_STAGEDATA_ERROR);

    public StageStartRes Answer(StageStartReq r, Call call)
    {
        STAGE_TABLE stage = Row(r.StageID, call);
        if (!TableTexts.IsNone(stage.s_PRE) && int.TryParse(stage.s_PRE, out int before) && !(call.Player.Stages.GetValueOrDefault(before)?.ClearCount > 0))
            throw new Refusal(Code.STAGE_START_PRESTAGE_NOT_COMPLETE);
        if (call.Level < stage.n_RANK) throw new Refusal(Code.STAGE_START_PLAYERLEVEL_NOT_ENOUGH);
        call.Rest();
        if (call.Info.ActionPoint < stage.n_AP) throw new Refusal(Code.STAGE_START_PLAYERAP_NOT_ENOUGH);
        call.Info.ActionPoint -= stage.n_AP;
        return new() { Code = (int)Code.STAGE_START_SUCCESS, PlayerInfo = call.Info, StageKey = r.StageKey };
    }

    public StageEndRes Answer(StageEndReq r, Call call)
    {
        STAGE_TABLE stage = Row(r.StageID, call);
        var rewards = new NetRewardsEntity();
        var answer = new StageEndRes { Code = (int)Code.STAGE_END_SUCCESS, PlayerInfo = call.Info, RewardEntities = rewards };
        bool known = call.Player.Stages.TryGetValue(r.StageID, out NetStageInfo? record);
        answer.StageInfo = record ??= new() { StageID = r.StageID };
        if (r.Result != Won) return answer;
        if (!known) call.Player.Stages[r.StageID] = record;
        bool first = record.ClearCount++ == 0;
        record.Star |= r.Star;
        record.Score = Math.Max(record.Score, r.Score);
        (answer.DisplayExp, answer.DisplayMoney, answer.DisplayProf) = first ? (stage.n_FIRST_EXP, stage.n_FIRST_MONEY, stage.n_PROF) : (stage.n_GET_EXP, stage.n_GET_MONEY, stage.n_PROF);
        int level = call.Level;
        call.Info.Exp += answer.DisplayExp;
        if (call.Level > level) call.Info.ActionPoint += call.EnergyLimit;          // a new level is a good rest
        answer.ItemList.Add(call.Change(call.Tables["ITEMID_MONEY"], answer.DisplayMoney));
        foreach (GACHA_TABLE drop in call.Tables.Of<GACHA_TABLE>().Values.Where(g => g.n_GROUP == (first ? stage.n_FIRST_REWARD : stage.n_GET_REWARD) && g.n_GROUP > 0))
            call.Give(rewards, (RewardType)drop.n_REWARD_TYPE, drop.n_REWARD_ID, Random.Shared.Next(drop.n_AMOUNT_MIN, drop.n_AMOUNT_MAX + 1));
        return answer;
    }
}
