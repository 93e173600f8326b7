using Varno.LocalServer.Friends;

namespace Varno.LocalServer;

/// <summary>The Hot Stairs tire heroes and remember what their bosses have lost; the Candle Run remembers who was fastest this week.</summary>
internal sealed class ChallengeRules : AnswerRules
{
    /// <summary>How tired a fight on the stairs makes: the fifth has to wait for another hero, or for the next day.</summary>
    private const int Tiring = 25;
    private const int NoTime = int.MaxValue, Runners = 8, Day = 24 * 3600;

    /// <summary>Everybody has slept, and the stones of each day since the player's last call have cooled. A new week has a new course.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        if (period == ResetRule.WeeklyReset) PayWeek(call);
        if (period != ResetRule.DailyReset) return;
        foreach (NetCharacterInfo hero in call.Player.Heroes.Values) hero.FatiguedValue = 0;
        if (call.Player.Info is not null && Towers.DailyStones(new KeptBelongings(call)) is > 0 and var stones) call.Change(call.Tables["TOWER_DAILY_REWARD_DUMMY"], stones * DaysSince(call.Player.LastCall, call));
    }

    /// <summary>Days that have begun since then. Only the last one counts for whoever comes from a clock that knew no day.</summary>
    private static int DaysSince(long then, Call call) =>
        then < MailRules.FirstDay ? 1 : (call.Period(ResetRule.DailyReset).PreResetTime - call.Period(ResetRule.DailyReset, then).PreResetTime) / Day;

    /// <summary>Refuses a hero who has to rest.</summary>
    public static void Check(STAGE_TABLE stage, Call call)
    {
        if (stage.n_TYPE == (int)StageType.Tower && call.Player.Heroes.TryGetValue(call.Info.StandbyChara, out NetCharacterInfo? hero) &&
            Towers.Tiredness(hero.FatiguedValue, name => call.Tables[name]) == Towers.Exhausted) throw new Refusal(Code.STAGE_START_FATIGUED_CHARACTER);
    }

    /// <summary>A fight is over, however it ended: tires its hero, and keeps what bosses have left or how long it took.</summary>
    public static void End(StageEndReq r, OpenRun run, STAGE_TABLE stage, bool isWon, StageEndRes answer, Call call)
    {
        if (stage.n_TYPE == (int)StageType.TimeAttack && isWon) KeepTime(stage, r.Duration, call);
        if (stage.n_TYPE != (int)StageType.Tower) return;
        if (call.Player.Heroes.TryGetValue(run.Hero, out NetCharacterInfo? hero))
        {
            hero.FatiguedValue += Tiring;
            if (!answer.CharacterInfoList.Contains(hero)) answer.CharacterInfoList.Add(hero);
        }
        if (call.Player.Stages.ContainsKey(stage.n_ID)) call.Player.TowerBosses.RemoveAll(b => b.TowerStageID == stage.n_ID);
        else answer.TowerBossInfoList = KeepBosses(r.TowerBossInfoList, stage, call);
    }

    /// <summary>Nobody gets health back between two tries, and whoever was beaten stays away. One of them always has some left, or nobody could end the floor.</summary>
    private static List<NetTowerBossInfo> KeepBosses(List<NetTowerBossInfo> told, STAGE_TABLE floor, Call call)
    {
        List<NetTowerBossInfo> kept = call.Player.TowerBosses;
        foreach (int id in Towers.Bosses(floor))
            if (told.Find(b => b.TowerBossID == id) is { } news && call.Tables.Of<MOB_TABLE>().TryGetValue(id, out MOB_TABLE? boss))
            {
                NetTowerBossInfo? known = kept.Find(b => b.TowerStageID == floor.n_ID && b.TowerBossID == id);
                if (known is null) kept.Add(known = new() { TowerStageID = floor.n_ID, TowerBossID = id, DeductedHP = boss.n_HP });
                known.DeductedHP = Math.Clamp(news.DeductedHP, 0, known.DeductedHP);
            }
        List<NetTowerBossInfo> left = kept.FindAll(b => b.TowerStageID == floor.n_ID);
        if (left is [var first, ..] && left.TrueForAll(b => b.DeductedHP < 1)) first.DeductedHP = 1;
        return left;
    }

    /// <summary>Turns hot stones into what they are worth.</summary>
    public TransferBackupItemRes Answer(TransferBackupItemReq _, Call call)
    {
        var answer = new TransferBackupItemRes { RewardEntities = new() };
        int stone = call.Tables["TOWER_DAILY_REWARD_DUMMY"], amount = call.Count(stone);
        if (amount == 0) return answer;
        answer.ItemList.Add(call.Change(stone, -amount));
        call.Give(answer.RewardEntities, RewardType.Item, call.Tables["TOWER_DAILY_REWARD"], amount);
        return answer;
    }

    // The Candle Run.

    /// <summary>A week of the Candle Run, by its first second. Each has one of the courses; they take turns.</summary>
    private static int Week(Call call, long? at = null) => call.Period(ResetRule.WeeklyReset, at).PreResetTime;

    private static STAGE_TABLE Course(int week, Call call)
    {
        STAGE_TABLE[] courses = [.. call.Tables.Of<STAGE_TABLE>().Values.Where(s => s.n_TYPE == (int)StageType.TimeAttack && s.n_DIFFICULTY == 1).OrderBy(s => s.n_SUB)];
        return courses[week / (7 * Day) % courses.Length];
    }

    /// <summary>Only the course of the week counts.</summary>
    private static void KeepTime(STAGE_TABLE run, int duration, Call call)
    {
        STAGE_TABLE course = Course(Week(call), call);
        if (duration <= 0 || run.n_SUB != course.n_SUB) return;
        CandleRun own = call.Player.CandleRun ??= new() { NormalDuration = NoTime, ChallengeDuration = NoTime, Since = Week(call), First = (int)call.Now, Level = call.Level };
        if (run.n_DIFFICULTY == 1) own.NormalDuration = Math.Min(own.NormalDuration, duration);
        else own.ChallengeDuration = Math.Min(own.ChallengeDuration, duration);
    }

    private static NetTAStageInfo Runner(string id, STAGE_TABLE course, int normal, int challenge) => new() { PlayerID = id, StageMainID = course.n_MAIN, NormalDuration = normal, ChallengeDuration = challenge };

    public RetrieveTAStageInfoRes Answer(RetrieveTAStageInfoReq _, Call call) => new() { StageID = Course(Week(call), call).n_ID, GroupRecordList = Group(Week(call), call.Now, call) };

    /// <summary>The player's group, with its places at a moment of a week; he comes first. Players fill one group after the other, as they come, so that all in it see the same; neighbours have the places that are left. They are of about the level that the first one had, and stay.</summary>
    private static List<NetTAStageInfo> Group(int week, long now, Call call)
    {
        STAGE_TABLE course = Course(week, call);
        string me = call.Player.Id;
        CandleRun? own = call.Player.CandleRun;
        IEnumerable<(string Id, CandleRun Run)> all = call.Store.InCandleRun(week).Where(one => one.Player.Id != me).Select(one => (one.Player.Id, one.Run));
        if (own is not null) all = all.Append((me, own));
        // Two may have run in the same second.
        List<(string Id, CandleRun Run)> runners = [.. all.OrderBy(one => one.Run.First).ThenBy(one => one.Id, StringComparer.Ordinal)];
        int place = own is null ? runners.Count : runners.FindIndex(one => one.Id == me);
        List<(string Id, CandleRun Run)> together = [.. runners.Skip(place / Runners * Runners).Take(Runners)];
        int level = together is [var first, ..] ? first.Run.Level : call.Level;
        List<NetTAStageInfo> group =
        [
            Runner(me, course, own?.NormalDuration ?? NoTime, own?.ChallengeDuration ?? NoTime),
            .. together.Where(one => one.Id != me).Select(one => Runner(one.Id, course, one.Run.NormalDuration, one.Run.ChallengeDuration))
                .Concat(Neighbours.All.OrderBy(n => Math.Abs(n.Level - level)).Select(n => Runner(n.Id, course, Time(n.Id, 1), Time(n.Id, 2)))).Take(Runners - 1),
        ];
        foreach (NetTAStageInfo one in group) (one.NormalRank, one.ChallengeRank) = (Rank(one, r => r.NormalDuration), Rank(one, r => r.ChallengeDuration));
        return group;

        // Who has no time has no place either.
        sbyte Rank(NetTAStageInfo one, Func<NetTAStageInfo, int> time) => time(one) == NoTime ? (sbyte)0 : (sbyte)(1 + group.Count(other => time(other) < time(one)));

        // A neighbour's time follows from the week, so that it is always the same; some run late in it.
        int Time(string id, int mode)
        {
            uint luck = (uint)(int.Parse(id, System.Globalization.CultureInfo.InvariantCulture) * 31 + week / Day + 7 * mode) * 2654435761u >> 8;
            int fastest = course.n_CLEAR_VALUE1 * 950, slowest = course.n_CLEAR_VALUE3 * 1100;
            return luck % 5 > (now - week) / Day ? NoTime : fastest + (int)(luck / 5 % (uint)(slowest - fastest));
        }
    }

    /// <summary>The week is over: places in both modes are paid.</summary>
    private static void PayWeek(Call call)
    {
        if (call.Player.CandleRun is not { } run) return;
        int week = Week(call, call.Player.LastCall);
        NetTAStageInfo own = Group(week, week + 7 * Day, call)[0];
        // The event of that week is the one that was on in its last second.
        MissionType kind = RecurringEvents.WasOn(EventType.EVENT_TIME_ATTACK, week + 7 * Day - 1, call) ? MissionType.TAStageRankingUpgrade : MissionType.TAStageRanking;
        int best = new[] { own.NormalRank, own.ChallengeRank }.Where(rank => rank > 0).Select(rank => (int)rank).DefaultIfEmpty(int.MaxValue).Min();
        MissionRules.Count(call, MissionCondition.TAStageRankReached, 1, m => best <= m.n_CONDITION_X);
        EventStandings.Pay(kind, 1, own.NormalRank, "HOME_CANDLE CANDLE_OWN", call);
        EventStandings.Pay(kind, 2, own.ChallengeRank, "HOME_CANDLE CANDLE_EQUAL", call);
        call.Player.Ended.Add((nameof(PlayerState.CandleRun), week, run));
        call.Player.CandleRun = null;
    }
}
