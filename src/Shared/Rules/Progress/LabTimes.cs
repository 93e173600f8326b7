namespace Varno.Shared;

/// <summary>How long the lab's tests take, what it costs not to wait, and what bought services add.</summary>
public static class LabTimes
{
    private const int Whole = 100, Hour = 3600;

    /// <summary>Seconds that a test takes while a service shortens it by so many percent.</summary>
    public static int Of(RESEARCH_TABLE test, int percentLess) => Share(test.n_TIME, Whole - Math.Min(Whole, percentLess));

    /// <summary>Energy that a free test gives with a bonus.</summary>
    public static int Energy(RESEARCH_TABLE test, int percentMore) => Share(test.n_GET_AP, Whole + percentMore);

    /// <summary>Who doesn't wait pays for each hour that has begun.</summary>
    public static int HoursBegun(int seconds) => (seconds + Hour - 1) / Hour;

    private static int Share(int amount, int percent) => (int)(((long)amount * percent + Whole - 1) / Whole);
}
