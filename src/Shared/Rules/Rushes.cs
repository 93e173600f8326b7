namespace Varno.Shared;

/// <summary>The Waiting Room: its stages take turns, a week each.</summary>
public static class Rushes
{
    private const int Week = 7 * 24 * 3600;

    /// <summary>The stage of the week in which the event begins.</summary>
    public static STAGE_TABLE? Room(EVENT_TABLE rush, IEnumerable<STAGE_TABLE> stages) =>
        Hills.Places(rush, stages) is { Count: > 0 } rooms ? rooms[(int)(TemUtility.DateToUnixTime(TableTexts.Date(rush.s_BEGIN_TIME)) / Week % rooms.Count)] : null;
}
