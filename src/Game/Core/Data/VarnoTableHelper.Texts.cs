using System.Globalization;

namespace Varno.Game;

/// <summary>What table texts mean: dates in the server's zone, sounds, lists of ids.</summary>
public sealed partial class VarnoTableHelper
{
    /// <summary>The hours by which the clock of the tables is ahead of UTC; the login tells them.</summary>
    public int ServerTimeZone { get; set; } = 8;

    public bool IsNullOrEmpty(string? text) => TableTexts.IsNone(text);
    public DateTime ParseDate(string date) => TableTexts.Date(date);

    /// <summary>The date in seconds since 1970.</summary>
    public long ServerDateToUTC(string date) => TableTexts.UnixTime(date, ServerTimeZone);

    /// <summary>The date as the clock of this device shows it.</summary>
    public string ServerDateToLocalDate(string date) =>
        DateTimeOffset.FromUnixTimeSeconds(ServerDateToUTC(date)).LocalDateTime.ToString(TableTexts.DateLayout, CultureInfo.InvariantCulture);

    /// <summary>Whether the period is open; one without both ends always is, one that can't be read never.</summary>
    public bool IsOpeningDate(string? p_beginTime, string? p_endTime, long now)
    {
        try { return TableTexts.IsOpen(p_beginTime, p_endTime, now, ServerTimeZone); }
        catch (FormatException e)
        {
            Log.Warn($"the period from \"{p_beginTime}\" to \"{p_endTime}\" can't be read: {e.Message}");
            return false;
        }
    }

    /// <summary>Whether the time has reached the date; no date is always reached, one that can't be read never.</summary>
    public bool IsTimeAfterDate(string? p_checkDate, long now)
    {
        try { return TableTexts.IsNone(p_checkDate) || now >= ServerDateToUTC(p_checkDate!); }
        catch (FormatException e)
        {
            Log.Warn($"the date \"{p_checkDate}\" can't be read: {e.Message}");
            return false;
        }
    }

    private static readonly string[] Silence = ["", "", ""];
    private readonly Dictionary<string, string[]> _cues = [];

    /// <summary>Cue sheet, cue, and the cue for the end of the effect; what the text lacks is empty. Each shot asks, so the answer is kept, and only to be read.</summary>
    public string[] ParseSE(string? text)
    {
        if (TableTexts.IsNone(text)) return Silence;
        if (_cues.TryGetValue(text!, out string[]? parts)) return parts;
        parts = ["", "", ""];
        string[] given = text!.Split(',');
        Array.Copy(given, parts, Math.Min(given.Length, parts.Length));
        return _cues[text] = parts;
    }

    public int[] ParseHowToGetRow(string text) => TableTexts.Ids(text);
}
