namespace Varno.LocalServer;

/// <summary>
/// Puts right what was noted while the clock was ahead, so that nobody waits for its dates.
/// Letters and the Mosaic keep their ends: it may be today's clock that is wrong.
/// </summary>
internal static class ClockAhead
{
    /// <summary>Energy comes back from now on, and tests and errands that began later than now begin now and take as long as they should.</summary>
    public static void GoOn(PlayerState player, int now)
    {
        if (player.Info is { } info)
            (info.ActionPointTimer, info.EventActionPointTimer) = (Math.Min(info.ActionPointTimer, now), Math.Min(info.EventActionPointTimer, now));
        player.LeftGuild = Math.Min(player.LeftGuild, now);
        if (player.Mosaic is { } run) run.Info.ActionPointTimer = Math.Min(run.Info.ActionPointTimer, now);
        foreach (NetResearchInfo table in player.Benches.Values.Where(b => b.StartTime > now))
            (table.StartTime, table.FinishTime) = (now, now + table.FinishTime - table.StartTime);
        foreach (NetWantedInfo errand in player.Errands.Where(e => e.StartTime > now))
            (errand.StartTime, errand.FinishTime) = (now, now + errand.FinishTime - errand.StartTime);
    }

    /// <summary>What was had later than now was had now: the next day brings it again.</summary>
    public static void Forget(PlayerState player, int now) => player.Redate(had => Math.Min(had, now));
}
