using System.Globalization;

namespace Varno.LocalServer.Events;

/// <summary>Three Fronts: on each the best three battles count, and all of them need other heroes and other weapons.</summary>
internal sealed class FrontRules : AnswerRules
{
    private const int Places = 3, Goal = 7300;
    private const sbyte Won = 1, Kept = 1, Best = 2, NotKept = 3;
    private static readonly StageType[] Fronts = [StageType.TWSuppress, StageType.TWLightning, StageType.TWCrusade];

    private static EventSpan? Now(Call call) => EventSpan.Now(EventType.EVENT_TOTALWAR, call);
    public static bool IsOn(Call call) => Now(call)?.IsOn(call.Now) == true;

    private static FrontRun Own(EventSpan war, Call call) => call.Player.Fronts is { } run && run.Since == war.Begin ? run : call.Player.Fronts = new() { Since = war.Begin };

    private static int Sum(IEnumerable<NetTWBattleRecord> records) => (int)Math.Min(int.MaxValue, records.Sum(r => (long)r.Score));
    private static int Score(FrontRun run, StageType front) => Sum(run.Kept.Where(r => r.StageType == (int)front));

    /// <summary>What a front has brought. Nothing is paid for it before all is quiet.</summary>
    public static int Score(MissionCondition front, Call call) =>
        Now(call) is { } war && !war.IsOn(call.Now) ? Score(Own(war, call), Front(front)) : 0;

    private static StageType Front(MissionCondition score) => Fronts[score - MissionCondition.TWSuppressScoreReached];

    public static EventStandings? Standings(Call call) => Now(call) is { } war ? Standings(war, Own(war, call), call, call.Now) : null;

    private static EventStandings Standings(EventSpan war, FrontRun own, Call call, long at)
    {
        int opens = call.Tables["TOTALWAR_LV_LIMIT"];
        Dictionary<string, int> found = EventStandings.OfNeighbours(war.Begin, level => level < opens ? 0 : (int)(war.Part(at) * Goal * level));
        foreach ((PlayerState player, FrontRun run) in call.Store.OnFronts(war.Begin)) found[player.Id] = Sum(run.Kept);
        // What this very call has changed isn't kept yet.
        found[call.Player.Id] = Sum(own.Kept);
        return new(found);
    }

    /// <summary>A new week: the places of the last one are paid, and everybody begins anew.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        if (period != ResetRule.WeeklyReset || call.Player.Fronts is not { } run || run.Since >= call.Period(ResetRule.WeeklyReset).PreResetTime) return;
        if (EventSpan.Past(EventType.EVENT_TOTALWAR, run.Since, call) is { } past)
        {
            Standings(past, run, call, past.End).Pay(MissionType.TotalWarRanking, past.Row.n_RANKING, past.Row.w_NAME, call);
            EventRules.Renew(past.Row, step => Score(run, Front((MissionCondition)step.n_CONDITION)), call);
        }
        call.Player.Ended.Add((nameof(PlayerState.Fronts), run.Since, run));
        call.Player.Fronts = null;
    }

    public RetrieveTotalWarInfoRes Answer(RetrieveTotalWarInfoReq _, Call call)
    {
        EventSpan war = Now(call) ?? throw new Refusal(Code.TOTALWAR_EVENT_NO_OPEN_DATA);
        FrontRun run = Own(war, call);
        return new()
        {
            Code = (int)Code.TOTALWAR_GET_INFO_SUCCESS, EventID = war.Row.n_ID, StartTime = war.Begin, EndTime = war.End, TotalScore = Sum(run.Kept), TmpRecord = run.New,
            UsedCharacterIDList = Heroes(run), UsedWeaponIDList = Weapons(run),
            BattleRecordList = [.. Fronts.Select(front => new NetTWStageRecord { StageType = (int)front, StageScore = Score(run, front), TWBattleRecords = run.Kept.FindAll(r => r.StageType == (int)front) })],
        };
    }

    private static List<string> Heroes(FrontRun run) => run.Kept.ConvertAll(r => (r.UseCharacter?.CharacterID ?? 0).ToString(CultureInfo.InvariantCulture));
    private static List<string> Weapons(FrontRun run) => run.Kept.ConvertAll(r => (r.UseMainWeapon?.WeaponID ?? 0).ToString(CultureInfo.InvariantCulture));

    /// <summary>A won battle scores the damage done in it and the time that was left.</summary>
    public TotalWarEndRes Answer(TotalWarEndReq r, Call call)
    {
        if (StageRules.Close(r.StageID, call) is not ({ } run, { } stage) || Array.IndexOf(Fronts, (StageType)stage.n_TYPE) is not (>= 0 and var front)) return new() { Code = (int)Code.TOTALWAR_DATA_ERROR };
        MissionRules.Count(call, MissionCondition.KillEnemyAccumulated, Math.Max((short)0, r.KillCount));
        var answer = new TotalWarEndRes { Code = (int)Code.TOTALWAR_BATTLE_END_SUCCESS, PlayerInfo = call.Info, RewardEntities = new(), RecordFlag = NotKept };
        if (r.Result != Won) return answer;
        long left = Math.Max(0, stage.n_TIME - r.Duration / 1000);
        answer.FinalScore = (int)Math.Min(call.Tables["TOTALWAR_SCORE_MAX"], Math.Max(0, r.Score) + left * call.Tables[$"TOTALWAR_STAGE_{front + 1}_TIMEBONUS"]);
        if (Now(call) is { } war && run.Since >= war.Begin)
            answer.RecordFlag = Take(Own(war, call), new()
            {
                UseCharacter = Fighters.Hero(run.Hero, call), UseMainWeapon = Fighters.Weapon(run.MainWeapon, call), Score = answer.FinalScore, BattleTime = (int)call.Now, StageType = stage.n_TYPE,
            });
        var pay = new StagePay(call, stage, run.Hero, run.MainWeapon, run.SubWeapon);
        pay.AddClears(1);
        pay.Count(1);
        pay.Give();
        (answer.RewardEntities, answer.ItemList, answer.WeaponInfoList, answer.CharacterInfoList) = (pay.Rewards, pay.Items, pay.Weapons, pay.Heroes);
        (answer.DisplayExp, answer.DisplayMoney, answer.DisplayProf) = (pay.Exp, pay.Money, pay.Practice);
        return answer;
    }

    private static bool Shares(NetTWBattleRecord one, NetTWBattleRecord other) =>
        one.UseCharacter?.CharacterID == other.UseCharacter?.CharacterID || one.UseMainWeapon?.WeaponID == other.UseMainWeapon?.WeaponID;

    /// <summary>Keeps a battle if it is one of the best on its front. Where its hero or weapon has fought before, the player decides.</summary>
    private static sbyte Take(FrontRun run, NetTWBattleRecord record)
    {
        List<NetTWBattleRecord> before = run.Kept.FindAll(r => r.StageType == record.StageType), shared = run.Kept.FindAll(r => Shares(r, record));
        bool isTooLow = before.Except(shared).Count(r => r.Score >= record.Score) >= Places || shared.Count > 0 && shared.TrueForAll(r => r.StageType == record.StageType && r.Score >= record.Score);
        if (isTooLow) return NotKept;
        if (shared.Count > 0) run.New = record;
        else Add(run, record);
        return before.TrueForAll(r => r.Score < record.Score) ? Best : Kept;
    }

    private static void Add(FrontRun run, NetTWBattleRecord record)
    {
        run.Kept.Add(record);
        foreach (NetTWBattleRecord worse in run.Kept.Where(r => r.StageType == record.StageType).OrderByDescending(r => r.Score).Skip(Places).ToArray()) run.Kept.Remove(worse);
    }

    /// <summary>The player has decided between the new battle and those that it would push out.</summary>
    public TotalWarRecordReplaceRes Answer(TotalWarRecordReplaceReq r, Call call)
    {
        FrontRun run = Own(Now(call) ?? throw new Refusal(Code.TOTALWAR_EVENT_NO_OPEN_DATA), call);
        if (run.New is not { } record) throw new Refusal(Code.TOTALWAR_NO_TEMP_REPLACED);
        run.New = null;
        if (r.Replaced == 1)
        {
            run.Kept.RemoveAll(kept => Shares(kept, record));
            Add(run, record);
        }
        return new()
        {
            Code = (int)Code.TOTALWAR_REPLACED_SUCCESS, StageScoreList = [.. Fronts.Select(front => new NetTWStageScore { StageType = (int)front, StageScore = Score(run, front) })],
            UsedCharacterIDList = Heroes(run), UsedWeaponIDList = Weapons(run),
        };
    }
}

/// <summary>What a player holds on the Three Fronts.</summary>
public sealed class FrontRun
{
    /// <summary>When the fights began, in seconds since 1970.</summary>
    public int Since;
    /// <summary>At most three for each front; nobody and no main weapon stands in two.</summary>
    public List<NetTWBattleRecord> Kept = [];
    /// <summary>A battle that shares its hero or weapon with some of these; the player has yet to choose.</summary>
    public NetTWBattleRecord? New;
}
