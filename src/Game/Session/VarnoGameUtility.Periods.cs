namespace Varno.Game;

/// <summary>How the periods of events are written.</summary>
public static partial class VarnoGameUtility
{
    /// <summary>As the tables say, by this device's clock, or with the server's zone.</summary>
    public enum PeriodFormat { ORIGINAL, ROTATE, PLUSGMT }

    private const int LongerThanAnyEvent = 9;

    public static string DisplayDatePeriod(string begin, string end, PeriodFormat format)
    {
        VarnoTableHelper tables = VarnoTableHelper.Instance;
        if (format == PeriodFormat.ROTATE) (begin, end) = (tables.ServerDateToLocalDate(begin), tables.ServerDateToLocalDate(end));
        string period = $"{begin}~{end}";
        return format == PeriodFormat.PLUSGMT ? $"{period}(GMT{(tables.ServerTimeZone < 0 ? "-" : "+")}{Math.Abs(tables.ServerTimeZone)})" : period;
    }

    /// <summary>An event that is always there.</summary>
    public static bool IsResidentEvent(string begin, string end)
    {
        VarnoTableHelper tables = VarnoTableHelper.Instance;
        return tables.IsNullOrEmpty(begin) || tables.IsNullOrEmpty(end) || tables.ParseDate(end).Year - tables.ParseDate(begin).Year > LongerThanAnyEvent;
    }
}
