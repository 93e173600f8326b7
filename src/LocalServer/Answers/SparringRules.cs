namespace Varno.LocalServer;

/// <summary>What fights against other players bring, and the boxes of prizes that they open.</summary>
internal sealed class SparringRules : AnswerRules
{
    private const int Won = 1;

    private static IEnumerable<PVP_REWARD_TABLE> Steps(Call call) => call.Tables.Of<PVP_REWARD_TABLE>().Values;

    /// <summary>The boxes of a day or week are full again, and their matches count anew.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        foreach (PVP_REWARD_TABLE step in Steps(call).Where(s => s.n_RESET_RULE == (int)period))
        {
            if (call.Player.Counters.TryGetValue(step.n_COUNTER, out NetMissionProgressInfo? count)) count.Count = 0;
            call.Player.Sparring.Draws.RemoveAll(d => d.MultiPlayGachaType == step.n_TYPE);
        }
    }

    /// <summary>Ends a fight between players. Both have gained by it, but only who has won is paid.</summary>
    public static StageEndRes End(StageEndReq r, OpenRun run, STAGE_TABLE stage, Call call)
    {
        bool hasWon = r.Result == Won, isSeason = StageEntry.IsSeason(stage);
        foreach (IGrouping<int, PVP_REWARD_TABLE> steps in Steps(call).Where(s => SparringPrizes.IsOfSeason(s) == isSeason).GroupBy(s => s.n_COUNTER))
            if (hasWon || steps.First().n_CONDITION == (int)MissionCondition.PVPAccumulated) MissionRules.Counter(call, steps.Key).Count++;
        MissionRules.Count(call, MissionCondition.PVPAccumulated);
        if (hasWon) MissionRules.Count(call, MissionCondition.PVPWinAccumulated);
        var pay = new StagePay(call, stage, run.Hero, run.MainWeapon, run.SubWeapon);
        if (hasWon) pay.AddClears(1);
        pay.Give();
        // The Shelf asks how often each of them has fought.
        List<NetCharacterInfo> heroes = call.Player.Heroes.TryGetValue(run.Hero, out NetCharacterInfo? hero) ? [hero] : [];
        heroes.ForEach(own => own.PvpCount++);
        pay.Weapons.ForEach(weapon => weapon.PvpCount++);
        return new()
        {
            Code = (int)Code.STAGE_END_SUCCESS, PlayerInfo = call.Info, RewardEntities = pay.Rewards, ItemList = pay.Items, WeaponInfoList = pay.Weapons, CharacterInfoList = heroes,
            DisplayExp = pay.Exp, DisplayMoney = pay.Money, DisplayProf = pay.Practice,
        };
    }

    public RetrieveMultiPlayGachaRecordRes Answer(RetrieveMultiPlayGachaRecordReq r, Call call) => new() { MultiPlayGachaRecordList = Drawn(r.MultiPlayGachaType, call) };

    private static List<NetMultiPlayerGachaInfo> Drawn(sbyte type, Call call) => call.Player.Sparring.Draws.FindAll(d => d.MultiPlayGachaType == type);

    /// <summary>Takes prizes out of a box, each once.</summary>
    public MultiPlayGachaRes Answer(MultiPlayGachaReq r, Call call)
    {
        PVP_REWARD_TABLE[] steps = [.. Steps(call).Where(s => s.n_TYPE == r.MultiPlayGachaType)];
        if (steps.Length == 0) throw new Refusal(Code.MULTIPLAYGACHA_INVALID_TYPE);
        int earned = SparringPrizes.Earned(steps, counter => call.Player.Counters.GetValueOrDefault(counter)?.Count ?? 0);
        List<NetMultiPlayerGachaInfo> all = call.Player.Sparring.Draws;
        if (r.GachaCount < 1 || r.GachaCount > earned - Drawn(r.MultiPlayGachaType, call).Count) throw new Refusal(Code.MULTIPLAYGACHA_REACH_CURRENT_LIMIT);
        var answer = new MultiPlayGachaRes { Code = (int)Code.MULTIPLAYGACHA_SUCCESS, RewardEntities = new() };
        for (int i = 0; i < r.GachaCount; i++)
        {
            HashSet<int> gone = [.. Drawn(r.MultiPlayGachaType, call).Select(d => d.GachaID)];
            if (new PrizePool(call.Tables.Of<GACHA_TABLE>().Values.Where(prize => !gone.Contains(prize.n_ID)), steps[0].n_GACHAID) is not { Prizes.Count: > 0 } box) break;
            GACHA_TABLE prize = box.Draw(Random.Shared)!;
            all.Add(new() { GachaID = prize.n_ID, MultiPlayGachaType = r.MultiPlayGachaType });
            answer.MultiPlayGachaRecord.Add(all[^1]);
            call.Give(answer.RewardEntities, (RewardType)prize.n_REWARD_TYPE, prize.n_REWARD_ID, prize.n_AMOUNT_MIN);
        }
        return answer;
    }
}
