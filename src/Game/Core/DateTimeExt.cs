using System.Globalization;

namespace Varno.Game;

/// <summary>Seconds of the server as dates of this device.</summary>
public static class DateTimeHelper
{
    /// <summary>To whole milliseconds, as the clock here showed them on that day.</summary>
    public static DateTime FromEpochLocalTime(double seconds) =>
        DateTime.UnixEpoch.AddMilliseconds(Math.Round(seconds * 1000, MidpointRounding.AwayFromZero)).ToLocalTime();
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

    private static int Hour12(DateTime d) => d.Hour % 12 == 0 ? 12 : d.Hour % 12;
}
