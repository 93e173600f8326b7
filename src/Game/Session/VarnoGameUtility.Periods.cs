namespace Varno.Game;

/// <summary>How the periods of events are written.</summary>
public static partial class VarnoGameUtility
{
    /// <summary>As the tables say, by this device's clock and as its language writes dates, or with the server's zone.</summary>
    public enum PeriodFormat { ORIGINAL, ROTATE, PLUSGMT }

    private const int LongerThanAnyEvent = 9;

    public static string DisplayDatePeriod(string begin, string end, PeriodFormat format)
    {
        if (format == PeriodFormat.ROTATE) return $"{Ours(begin)} – {Ours(end)}";
        string period = $"{begin}~{end}";
        return format == PeriodFormat.PLUSGMT ? $"{period}(GMT{(Tables.ServerTimeZone < 0 ? "-" : "+")}{Math.Abs(Tables.ServerTimeZone)})" : period;

        static string Ours(string date) => Tables.ParseDate(Tables.ServerDateToLocalDate(date)).ToFullDateString();
    }

    /// <summary>An event that is always there.</summary>
    public static bool IsResidentEvent(string begin, string end)
    {
        return Tables.IsNullOrEmpty(begin) || Tables.IsNullOrEmpty(end) || Tables.ParseDate(end).Year - Tables.ParseDate(begin).Year > LongerThanAnyEvent;
    }
}
