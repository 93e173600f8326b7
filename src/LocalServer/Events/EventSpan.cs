namespace Varno.LocalServer.Events;

/// <summary>An event that comes every week, from its first second to its last one, since 1970. Its prizes can be fetched a little longer.</summary>
internal sealed record EventSpan(EVENT_TABLE Row, int Begin, int End)
{
    /// <summary>The one of this kind that is on, or has just ended.</summary>
    public static EventSpan? Now(EventType kind, Call call) => call.Tables.Of<EVENT_TABLE>().Values
        .FirstOrDefault(e => e.n_TYPE == (int)kind && call.IsOpen(e.s_BEGIN_TIME, TableTexts.IsNone(e.s_REMAIN_TIME) ? e.s_END_TIME : e.s_REMAIN_TIME)) is { } row ? Of(row) : null;

    /// <summary>The one that began at another time; null when there is no such event any more.</summary>
    public static EventSpan? Past(EventType kind, int begin, Call call) =>
        call.Tables.Of<EVENT_TABLE>().Values.FirstOrDefault(e => e.n_TYPE == (int)kind) is { } row && Of(row) is var next ? next with { Begin = begin, End = begin + next.End - next.Begin } : null;

    public static EventSpan Of(EVENT_TABLE row) => new(row, (int)TableTexts.UnixTime(row.s_BEGIN_TIME, Call.Zone), (int)TableTexts.UnixTime(row.s_END_TIME, Call.Zone));

    public bool IsOn(long now) => now >= Begin && now <= End;

    /// <summary>How much of it is over.</summary>
    public float Part(long now) => Math.Clamp((float)(now - Begin) / (End - Begin), 0, 1);
}
