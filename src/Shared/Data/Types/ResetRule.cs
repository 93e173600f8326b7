namespace Varno.Shared;

/// <summary>When a count starts again.</summary>
public enum ResetRule
{
    NoReset = 0, DailyReset = 1, WeeklyReset = 2, MonthlyReset = 3, CycleReset = 4,
}
