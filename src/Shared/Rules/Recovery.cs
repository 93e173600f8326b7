namespace Varno.Shared;

/// <summary>Points that come back with time: energy and festival energy.</summary>
public static class Recovery
{
    /// <summary>
    /// The points now, and the moment from which the next one counts. Times are seconds since 1970.
    /// Points above the limit stay, and a clock that runs behind takes nothing away.
    /// </summary>
    public static (int Points, long Since) At(long now, int points, long since, int limit, int minutesPerPoint)
    {
        if (points >= limit || minutesPerPoint <= 0) return (points, now);
        long gained = Math.Clamp((now - since) / (minutesPerPoint * 60L), 0, limit - points);
        int total = points + (int)gained;
        return (total, total == limit ? now : since + gained * minutesPerPoint * 60L);
    }
}
