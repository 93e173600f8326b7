using Varno.Game.Events;

namespace Varno.Screens.GuildSiege;

/// <summary>Counts down to the siege's next turn: its beginning, its end, the result, and the last moment for its prizes.</summary>
internal static class SiegeClock
{
    /// <param name="turned">Hears whether the gate is open, now and with each turn.</param>
    public static void Show(Countdown clock, Action<bool>? turned = null)
    {
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        EVENT_TABLE? next = ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.Where(e => e.n_TYPE == (int)EventType.EVENT_CRUSADE && Tables.ServerDateToUTC(e.s_REMAIN_TIME) > now)
            .OrderBy(e => Tables.ServerDateToUTC(e.s_BEGIN_TIME)).FirstOrDefault();
        turned?.Invoke(next is not null && Tables.ServerDateToUTC(next.s_BEGIN_TIME) <= now);
        if (next is null)
        {
            clock.Stop();
            clock.SceneObject.Get<Text>()!.Key = "GUILD_CRUSADE_COMINGSOON";
            return;
        }
        (clock.Key, string time) = new[] { ("GUILD_CRUSADE_START", next.s_BEGIN_TIME), ("GUILD_CRUSADE_END", next.s_END_TIME), ("GUILD_CRUSADE_SETTLEMENT", next.s_RANKING_TIME), ("GUILD_CRUSADE_KEEP", next.s_REMAIN_TIME) }
            .First(turn => Tables.ServerDateToUTC(turn.Item2) > now);
        // The last turn is a new week's.
        clock.Begin(Tables.ServerDateToUTC(time), () => Show(clock, turned));
    }
}
