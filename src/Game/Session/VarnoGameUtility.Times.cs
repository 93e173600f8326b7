namespace Varno.Game;

/// <summary>Says how long something takes or lasts, in the largest unit that fits.</summary>
public static partial class VarnoGameUtility
{
    private const long Day = 86400, Hour = 3600, Minute = 60;

    private static string Of(string key, params object[] args) => LocalizationManager.Instance.GetStr(key, args);

    private static (long Count, string Unit)? Largest(long seconds, bool skipDay, bool skipHour) =>
        seconds > Day && !skipDay ? (seconds / Day, "TIME_DAY") : seconds > Hour && !skipHour ? (seconds / Hour, "TIME_HOUR") : seconds > Minute ? (seconds / Minute, "TIME_MINUTE") : null;

    /// <summary>What is over reads as about to be.</summary>
    public static string GetRemainTimeText(long end, bool skipDay = false, bool skipHour = false) =>
        GetRemainTimeText(end, VarnoGameManager.Instance.ServerUnixTimeNowUTC, out bool remain, skipDay, skipHour) is var text && remain ? text : Of("TIME_LESS_THAN_MINUTE");

    /// <summary>An empty text, and no time left, once the end is reached.</summary>
    public static string GetRemainTimeText(long end, long now, out bool remain, bool skipDay = false, bool skipHour = false)
    {
        remain = end > now;
        if (!remain) return "";
        return Largest(end - now, skipDay, skipHour) is var (count, unit) ? Of("TIME_REMAIN", count + Of(unit)) : Of("TIME_LESS_THAN_MINUTE");
    }

    public static string GetTimeText(long seconds, bool skipDay = false, bool skipHour = false) =>
        Largest(seconds, skipDay, skipHour) is var (count, unit) ? count + Of(unit) : Of("TIME_LESS_THAN_MINUTE");

    /// <summary>All units, down to the seconds.</summary>
    public static string GetRemainTimeTextDetail(long seconds, bool skipDay = false, bool skipHour = false)
    {
        string text = "";
        foreach ((long length, string unit, bool skip) in new[] { (Day, "TIME_DAY", skipDay), (Hour, "TIME_HOUR", skipHour), (Minute, "TIME_MINUTE", false) })
        {
            if (skip) continue;
            if (seconds >= length) text += $"{seconds / length}{Of(unit)} ";
            seconds %= length;
        }
        return text + seconds + Of("TIME_SECOND");
    }
}
