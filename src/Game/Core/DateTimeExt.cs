using System.Globalization;

namespace Varno.Game;

/// <summary>Seconds of the server as dates of this device.</summary>
public static class DateTimeHelper
{
    /// <summary>To whole milliseconds, as the clock here showed them on that day.</summary>
    public static DateTime FromEpochLocalTime(double seconds) =>
        DateTime.UnixEpoch.AddMilliseconds(Math.Round(seconds * 1000, MidpointRounding.AwayFromZero)).ToLocalTime();
}

/// <summary>Dates as the player's language writes them. The forms stand here so that the game needs no culture data of the system.</summary>
public static class DateTimeExt
{
    private static Language Ours => LocalizationScriptableObject.Instance.m_Language;

    public static string ToFullDateString(this DateTime date) => date.ToFullDateString(Ours);
    public static string ToFullDateString(this DateTime date, Language language) => $"{date.ToDayString(language)} {Clock(date, language)}";
    public static string ToDayString(this DateTime date) => date.ToDayString(Ours);

    public static string ToDayString(this DateTime date, Language language) => language switch
    {
        Language.English => Write(date, "M/d/yyyy"),
        Language.GER or Language.RUS => Write(date, "dd.MM.yyyy"),
        Language.French or Language.SPA or Language.POR => Write(date, "dd/MM/yyyy"),
        Language.Thai => Write(date, "d/M/") + (date.Year + 543),
        Language.Japanese => Write(date, "yyyy/MM/dd"),
        Language.KOR => Write(date, "yyyy. M. d."),
        _ => Write(date, "yyyy/M/d"),
    };

    /// <summary>A day of these weeks, without its year.</summary>
    public static string ToShortDayString(this DateTime date) => Write(date, Ours switch
    {
        Language.GER => "dd.MM.",
        Language.RUS => "dd.MM",
        Language.French or Language.SPA or Language.POR => "dd/MM",
        Language.Thai => "d/M",
        Language.KOR => "M. d.",
        _ => "M/d",
    });

    /// <summary>The hour as it stands behind a full date.</summary>
    public static string ToClockString(this DateTime date) => Clock(date, Ours);

    private static string Clock(DateTime date, Language language) => language switch
    {
        Language.English => Write(date, "h:mm tt"),
        Language.ChineseTraditional => (date.Hour < 12 ? "上午 " : "下午 ") + Write(date, "h:mm"),
        Language.Japanese => Write(date, "H:mm"),
        _ => date.ToTimeString(),
    };

    public static string ToTimeString(this DateTime date) => Write(date, "HH:mm");

    private static string Write(DateTime date, string form) => date.ToString(form, CultureInfo.InvariantCulture);
}
