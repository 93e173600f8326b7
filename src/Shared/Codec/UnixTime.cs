namespace Varno.Shared;

/// <summary>Dates as seconds since 1970. The kind of a date plays no part.</summary>
public static class UnixTime
{
    /// <summary>To the nearest second; exact halves to the even one.</summary>
    public static long DateToUnixTime(DateTime date) => (long)Math.Round((date - DateTime.UnixEpoch).TotalSeconds, MidpointRounding.ToEven);

    /// <summary>As a date of universal time.</summary>
    public static DateTime UnixTimeToDate(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);
}
