using Varno.LocalServer.Rooms;

namespace Varno.LocalServer;

/// <summary>What fights against other players bring, and the boxes of prizes that they open.</summary>
internal sealed class SparringRules : AnswerRules
{
    /// <summary>Counts what the street's rankings read.</summary>
    public const int ThreeAgainstThreeWins = 300501;

    private static IEnumerable<PVP_REWARD_TABLE> Steps(Call call) => call.Tables.Of<PVP_REWARD_TABLE>().Values;

    /// <summary>The boxes of a day or week are full again, and their matches count anew. What nobody has opened comes by mail.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        const int LeftBehind = 1;
        foreach (IGrouping<int, PVP_REWARD_TABLE> steps in Steps(call).Where(s => s.n_RESET_RULE == (int)period).GroupBy(s => s.n_TYPE))
        {
            IEnumerable<GACHA_TABLE> prizes = Draw((sbyte)steps.Key, Left((sbyte)steps.Key, call), call);
            foreach (NetMailInfo mail in MailRules.SendAll(call, LeftBehind, prizes.Select(prize => ((RewardType)prize.n_REWARD_TYPE, prize.n_REWARD_ID, prize.n_AMOUNT_MIN))))
                mail.About = "SPARRING_PRIZES";
            foreach (PVP_REWARD_TABLE step in steps)
                if (call.Player.Counters.TryGetValue(step.n_COUNTER, out NetMissionProgressInfo? count)) count.Count = 0;
            call.Player.Sparring.Draws.RemoveAll(d => d.MultiPlayGachaType == steps.Key);
        }
    }

    /// <summary>Ends a fight between players. Both have gained by it, but only who has won is paid, as soon as it is settled who that is.</summary>
    public static StageEndRes End(StageEndReq r, OpenRun run, STAGE_TABLE stage, Call call)
    {
        // Nobody fights alone.
        if (run.Room == "") return new() { Code = (int)Code.STAGE_END_PLAYERDATA_ERROR };
        Count(MissionCondition.PVPAccumulated, stage, call);
        // The Shelf asks how often each of them has fought.
        List<NetCharacterInfo> heroes = [.. (run.Team.Count > 0 ? run.Team : [run.Hero]).Select(call.Player.Heroes.GetValueOrDefault).OfType<NetCharacterInfo>()];
        List<NetWeaponInfo> weapons = [.. new[] { run.MainWeapon, run.SubWeapon }.Distinct().Select(call.Player.Weapons.GetValueOrDefault).OfType<NetWeaponInfo>()];
        heroes.ForEach(own => own.PvpCount++);
        weapons.ForEach(own => own.PvpCount++);
        Report(new() { Room = run.Room, Says = (StageResult)r.Result switch { StageResult.Win => DuelEnd.Won, StageResult.Draw => DuelEnd.Drawn, _ => DuelEnd.Lost }, HasLeft = r.Result == (sbyte)StageResult.Escape, Run = run }, call);
        return new() { Code = (int)Code.STAGE_END_SUCCESS, PlayerInfo = call.Info, WeaponInfoList = weapons, CharacterInfoList = heroes };
    }

    private static void Count(MissionCondition what, STAGE_TABLE stage, Call call)
    {
        bool isSeason = StageEntry.IsSeason(stage);
        foreach (IGrouping<int, PVP_REWARD_TABLE> steps in Steps(call).Where(s => SparringPrizes.IsOfSeason(s) == isSeason && s.n_CONDITION == (int)what).GroupBy(s => s.n_COUNTER)) MissionRules.Counter(call, steps.Key).Count++;
        MissionRules.Count(call, what);
    }

    /// <summary>Takes the player's word for how his duel has ended. Whoever comes when its room is closed has none.</summary>
    public static void Report(ReportedDuel duel, Call call)
    {
        BattleRooms battles = call.Sessions.Battles;
        lock (battles)
        {
            // What he has heard of is over.
            foreach (var key in battles.Duels.Keys.Where(key => key.Player == call.Player.Id && !call.Player.Sparring.Reported.Exists(open => open.Room == key.Room)).ToArray()) battles.Duels.Remove(key);
            if (battles.FindShort(duel.Room) is { } room)
            {
                room.Duel.Report(call.Player.Id, duel.Says, duel.HasLeft);
                battles.Duels[(call.Player.Id, duel.Room)] = room.Duel;
            }
            else duel.Says = DuelEnd.Drawn;
        }
        call.Player.Sparring.Reported.Add(duel);
        Settle(call);
    }

    /// <summary>Whatever the other one has answered for by now counts.</summary>
    public static void Settle(Call call)
    {
        List<ReportedDuel> reported = call.Player.Sparring.Reported;
        foreach (ReportedDuel duel in reported.ToArray())
        {
            if (EndOf(duel, call) is not { } end) continue;
            reported.Remove(duel);
            if (duel.Match is { } match) SeasonRules.End(match, end, call);
            if (duel.Run is { } run && end == DuelEnd.Won && call.Tables.Of<STAGE_TABLE>().TryGetValue(run.Stage, out STAGE_TABLE? stage)) Pay(run, stage, call);
        }
    }

    /// <summary>Tells what counts, so that both read the same.</summary>
    public DuelEndRes Answer(DuelEndReq r, Call call)
    {
        BattleRooms battles = call.Sessions.Battles;
        DuelEnd? end;
        lock (battles) end = battles.Duels.GetValueOrDefault((call.Player.Id, r.RoomID))?.EndFor(call.Player.Id);
        // The other one may have spoken just now.
        Settle(call);
        return new() { IsSettled = end is not null, End = end ?? default, SeasonInfo = call.Player.Sparring.Seasons.LastOrDefault() };
    }

    private static DuelEnd? EndOf(ReportedDuel duel, Call call)
    {
        BattleRooms battles = call.Sessions.Battles;
        lock (battles)
            return battles.Duels.TryGetValue((call.Player.Id, duel.Room), out Duel? known) ? known.EndFor(call.Player.Id) : duel.Says == DuelEnd.Won ? DuelEnd.Won : DuelEnd.Drawn;
    }

    private static void Pay(OpenRun run, STAGE_TABLE stage, Call call)
    {
        Count(MissionCondition.PVPWinAccumulated, stage, call);
        if (StageEntry.TeamSize(stage) == 3) MissionRules.Counter(call, ThreeAgainstThreeWins).Count++;
        var pay = new StagePay(call, stage, run.Hero, run.MainWeapon, run.SubWeapon);
        pay.AddClears(1);
        pay.Give();
        call.Late.ItemList.AddRange([.. pay.Items, .. pay.Rewards.ItemList]);
        call.Late.WeaponList.AddRange(pay.Weapons);
        call.Late.RewardList.AddRange([new() { RewardType = (sbyte)RewardType.Item, RewardID = call.Tables["ITEMID_MONEY"], Amount = pay.Money }, .. pay.Rewards.RewardList]);
    }

    public RetrieveMultiPlayGachaRecordRes Answer(RetrieveMultiPlayGachaRecordReq r, Call call) => new() { MultiPlayGachaRecordList = Drawn(r.MultiPlayGachaType, call) };

    private static List<NetMultiPlayerGachaInfo> Drawn(sbyte type, Call call) => call.Player.Sparring.Draws.FindAll(d => d.MultiPlayGachaType == type);

    /// <summary>How often the player may still open a box.</summary>
    private static int Left(sbyte type, Call call) =>
        SparringPrizes.Earned(Steps(call).Where(s => s.n_TYPE == type), counter => call.Player.Counters.GetValueOrDefault(counter)?.Count ?? 0) - Drawn(type, call).Count;

    public MultiPlayGachaRes Answer(MultiPlayGachaReq r, Call call)
    {
        if (!Steps(call).Any(s => s.n_TYPE == r.MultiPlayGachaType)) throw new Refusal(Code.MULTIPLAYGACHA_INVALID_TYPE);
        if (r.GachaCount < 1 || r.GachaCount > Left(r.MultiPlayGachaType, call)) throw new Refusal(Code.MULTIPLAYGACHA_REACH_CURRENT_LIMIT);
        var answer = new MultiPlayGachaRes { Code = (int)Code.MULTIPLAYGACHA_SUCCESS, RewardEntities = new() };
        foreach (GACHA_TABLE prize in Draw(r.MultiPlayGachaType, r.GachaCount, call))
        {
            answer.MultiPlayGachaRecord.Add(call.Player.Sparring.Draws[^1]);
            call.Give(answer.RewardEntities, (RewardType)prize.n_REWARD_TYPE, prize.n_REWARD_ID, prize.n_AMOUNT_MIN);
        }
        return answer;
    }

    /// <summary>Takes prizes out of a box, each once.</summary>
    private static IEnumerable<GACHA_TABLE> Draw(sbyte type, int count, Call call)
    {
        int group = Steps(call).First(s => s.n_TYPE == type).n_GACHAID;
        for (int i = 0; i < count; i++)
        {
            HashSet<int> gone = [.. Drawn(type, call).Select(d => d.GachaID)];
            if (new PrizePool(call.Tables.Of<GACHA_TABLE>().Values.Where(prize => !gone.Contains(prize.n_ID)), group) is not { Prizes.Count: > 0 } box) yield break;
            GACHA_TABLE prize = box.Draw(Random.Shared)!;
            call.Player.Sparring.Draws.Add(new() { GachaID = prize.n_ID, MultiPlayGachaType = type });
            yield return prize;
        }
    }
}
