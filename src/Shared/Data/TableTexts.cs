using System.Globalization;

namespace Varno.Shared;

/// <summary>Reads what table columns hold as text: dates of the server's wall clock, sounds, lists of ids.</summary>
public static class TableTexts
{
    /// <summary>The layout in which dates are shown; hours may also come with one digit.</summary>
    public const string DateLayout = "yyyy-MM-dd HH:mm:ss";
    private static readonly string[] DateLayouts = [DateLayout, "yyyy-MM-dd H:mm:ss"];

    /// <summary>Whether the text stands for no value.</summary>
    public static bool IsNone(string? text) => text is null or "" or "null";

    /// <summary>The date as it is written; an exception when it is none.</summary>
    public static DateTime Date(string text) => DateTime.ParseExact(text, DateLayouts, CultureInfo.InvariantCulture, DateTimeStyles.None);

    /// <summary>A date of a clock that many hours east of UTC, in seconds since 1970.</summary>
    public static long UnixTime(string date, int zone) => TemUtility.DateToUnixTime(Date(date).AddHours(-zone));

    /// <summary>Whether the time lies in the period. The first second is part of it, the last is not; without both ends it never closes.</summary>
    public static bool IsOpen(string? begin, string? end, long time, int zone) =>
        IsNone(begin) || IsNone(end) || (UnixTime(begin!, zone) <= time && time < UnixTime(end!, zone));

    /// <summary>Numbers with commas between them; "null" has none.</summary>
    public static int[] Ids(string text) => text == "null" ? [] : [.. text.Split(',').Select(id => int.Parse(id, CultureInfo.InvariantCulture))];
}
