namespace Varno.Shared;

/// <summary>What a stage asks for a star. STAGE_CLEAR_VALUE_ and the number is its text.</summary>
public enum StarGoal
{
    GetsThere = 1, InTime, KeepsHealth, SeldomMended, ScoreAbove, FirstSecret, SecondSecret, Collected, Score, ClockBelow, Beaten, Saved, Damage, Broken, Soot, Carried, LostAtMost,
}
