using System.Globalization;

namespace Varno.LocalServer.Events;

/// <summary>A boss rush: the fastest win counts, and more for whoever has won with many heroes and weapons.</summary>
internal sealed class RushRules : AnswerRules
{
    /// <summary>What a neighbour of level 0 has left of the time when the rush is over, and how much more each level brings, in milliseconds. On his luckiest week the best of them needs a minute, which others can do, too.</summary>
    private const int Rest = 70_000, RestOfLevel = 1340;

    private static EventSpan? Now(Call call) => EventSpan.Now(EventType.EVENT_BOSSRUSH, call);

    /// <summary>Whether the room is open, and it is this stage's week.</summary>
    public static bool IsOn(STAGE_TABLE stage, Call call) => Now(call) is { } rush && rush.IsOn(call.Now) && Rushes.Room(rush.Row, call.Tables.Of<STAGE_TABLE>().Values) == stage;

    public static int Score(Call call) => Now(call) is { } rush && call.Player.Rush is { } run && run.Since == rush.Begin ? run.Info.Score : 0;

    /// <summary>What the client is told at login.</summary>
    public static List<NetBREventInfo> Told(Call call) => Now(call) is { } rush && call.Player.Rush is { } run && run.Since == rush.Begin ? [run.Info] : [];

    public static EventStandings? Standings(Call call) => Now(call) is { } rush ? Standings(rush, call, call.Now) : null;

    private static EventStandings Standings(EventSpan rush, Call call, long at)
    {
        Dictionary<string, int> rest = EventStandings.OfNeighbours(rush.Begin, level => (int)((0.6f + 0.4f * rush.Part(at)) * (Rest + RestOfLevel * level)));
        foreach ((PlayerState player, RushRun run) in call.Store.InRush(rush.Begin)) rest[player.Id] = run.Rest;
        // What this very call has changed isn't kept yet.
        if (call.Player.Rush is { } own && own.Since == rush.Begin) rest[call.Player.Id] = own.Rest;
        return new(rest);
    }

    /// <summary>A new week: the places of the last one are paid, and everybody begins anew.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        if (period != ResetRule.WeeklyReset || call.Player.Rush is not { } run || run.Since >= call.Period(ResetRule.WeeklyReset).PreResetTime) return;
        if (EventSpan.Past(EventType.EVENT_BOSSRUSH, run.Since, call) is { } past)
        {
            Standings(past, call, past.End).Pay(MissionType.BossRushReward, past.Row.n_RANKING, past.Row.w_NAME, call);
            EventRules.Renew(past.Row, _ => run.Info.Score, call);
        }
        call.Player.Ended.Add((nameof(PlayerState.Rush), run.Since, run));
        call.Player.Rush = null;
    }

    /// <summary>Keeps a win, if it came before the rush was over.</summary>
    public static void End(OpenRun run, STAGE_TABLE stage, int duration, StageEndRes answer, Call call)
    {
        if (stage.n_TYPE != (int)StageType.BossRush || duration <= 0 || Now(call) is not { } rush || run.Since < rush.Begin) return;
        if (call.Player.Rush is not { } own || own.Since != rush.Begin) call.Player.Rush = own = new() { Since = rush.Begin, Info = new() { EventID = rush.Row.n_ID } };
        NetBREventInfo info = own.Info;
        Add(info.UsedCharacterIDList, run.Hero);
        Add(info.UsedWeaponIDList, run.MainWeapon);
        Add(info.UsedWeaponIDList, run.SubWeapon);
        info.TotalBonus = info.UsedCharacterIDList.Count + info.UsedWeaponIDList.Count;
        if (info.ClearTime == 0 || duration < info.ClearTime) info.ClearTime = duration;
        own.Rest = Math.Max(1, stage.n_TIME * 1000 - info.ClearTime);
        // A point for each tenth of a second that was left, and the bonus on top.
        info.Score = (int)(own.Rest / 100 * (100L + info.TotalBonus * call.Tables["BOSSRUSH_BOOST"]) / 100);
        answer.BREventInfo = info;
    }

    private static void Add(List<string> used, int id)
    {
        string text = id.ToString(CultureInfo.InvariantCulture);
        if (id > 0 && !used.Contains(text)) used.Add(text);
    }
}

/// <summary>What a player has done in a boss rush.</summary>
public sealed class RushRun
{
    /// <summary>When it began, in seconds since 1970.</summary>
    public int Since;
    public NetBREventInfo Info = new();
    /// <summary>What was left of the time after the best win, in milliseconds.</summary>
    public int Rest;
}
