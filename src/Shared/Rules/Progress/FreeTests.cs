namespace Varno.Shared;

/// <summary>The lab's free tests. Some can be collected only for some hours of the day.</summary>
public static class FreeTests
{
    private const int Hour = 3600;

    /// <summary>When a test can be collected on the day that began at the time: from the first second, before the last one.</summary>
    public static (long Begin, long End) Hours(RESEARCH_TABLE test, long dayBegin) =>
        test.n_GET_TIME == 0 ? (0, long.MaxValue) : (dayBegin + test.n_GET_TIME / 100 * Hour, dayBegin + test.n_GET_TIME % 100 * Hour);
}
