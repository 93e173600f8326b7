using System.Globalization;

namespace Varno.Game;

/// <summary>Seconds of the server as dates of this device.</summary>
public static class DateTimeHelper
{
    public static DateTime UNIX_EPOCH_TIME { get; } = new(1970, 1, 1);
    public static DateTime UNIX_EPOCH_TIME_LOCAL { get; } = UNIX_EPOCH_TIME.ToLocalTime();

    /// <summary>To whole milliseconds.</summary>
    public static DateTime FromEpochLocalTime(double seconds) =>
        UNIX_EPOCH_TIME_LOCAL.AddMilliseconds(Math.Round(seconds * 1000, MidpointRounding.AwayFromZero));
}

/// <summary>Dates as the screens show them.</summary>
public static class DateTimeExt
{
    // Short date and time as the languages write them. They stand here so that the game needs no culture data of the system.
    private static readonly Dictionary<Language, Func<DateTime, string>> Forms = new()
    {
        [Language.ChineseTraditional] = d => $"{d.Year}/{d.Month}/{d.Day} {(d.Hour < 12 ? "上午" : "下午")} {Hour12(d)}:{d.Minute:00}",
        [Language.Japanese] = d => $"{d.Year}/{d.Month:00}/{d.Day:00} {d.Hour}:{d.Minute:00}",
        [Language.English] = d => $"{d.Month}/{d.Day}/{d.Year} {Hour12(d)}:{d.Minute:00} {(d.Hour < 12 ? "AM" : "PM")}",
        [Language.Thai] = d => $"{d.Day}/{d.Month}/{d.Year + 543} {d.Hour}:{d.Minute:00}",
    };

    public static string ToFullDateString(this DateTime date) => date.ToString("yyyy/MM/dd hh:mm tt", CultureInfo.CurrentCulture);

    public static string ToFullDateString(this DateTime date, Language language) =>
        Forms.TryGetValue(language, out var form) ? form(date) : date.ToFullDateString();

    public static string ToTimeString(this DateTime date) => date.ToString("HH:mm", CultureInfo.CurrentCulture);

    public static int ToUnixTimeSeconds(this DateTime date) => (int)(date - DateTimeHelper.UNIX_EPOCH_TIME).TotalSeconds;

    public static int ToLocalTimeSeconds(this DateTime date) => (int)(date - DateTimeHelper.UNIX_EPOCH_TIME_LOCAL).TotalSeconds;

    private static int Hour12(DateTime d) => d.Hour % 12 == 0 ? 12 : d.Hour % 12;
}
