using Varno.Game.Rooms;

namespace Varno.Game.Stages;

/// <summary>What a stage asks for its stars, in words.</summary>
public sealed partial class StageHelper
{
    /// <summary>What was collected, saved, broken, carried or lost.</summary>
    private static readonly StarGoal[] OfThings = [StarGoal.Collected, StarGoal.Saved, StarGoal.Broken, StarGoal.Carried, StarGoal.LostAtMost];

    /// <summary>Nobody has beaten whoever was there: he walks on.</summary>
    public static bool IsOnlyOver(StageType kind) => kind == StageType.RaidBoss || kind == StageType.Crusade && StageRun.Current.Mode == StageMode.Contribute;

    /// <summary>The key of what banner and result say of a stage's end.</summary>
    public static string ResultTitle(StageType kind) => IsOnlyOver(kind) ? "RESULT_OVER" : kind == StageType.BossChallenge ? "RESULT_CHALLENGE" : "RESULT_TITLE";

    public string[] GetStageClearMsg(STAGE_TABLE p_stage) =>
        [Goal(p_stage, (StarGoal)p_stage.n_CLEAR1, p_stage.n_CLEAR_VALUE1), Goal(p_stage, (StarGoal)p_stage.n_CLEAR2, p_stage.n_CLEAR_VALUE2), Goal(p_stage, (StarGoal)p_stage.n_CLEAR3, p_stage.n_CLEAR_VALUE3)];

    /// <summary>What is counted has a name where its series gives it one.</summary>
    private static string Goal(STAGE_TABLE stage, StarGoal goal, int value)
    {
        // The game counts how often a hero comes in, and the first time he is whole.
        if (goal == StarGoal.SeldomMended && --value == 0) return Texts.GetStr("STAGE_CLEAR_UNBEATEN");
        if (goal is StarGoal.InTime or StarGoal.ClockBelow) return Texts.GetStr($"STAGE_CLEAR_VALUE_{goal:D}", value.Timed());
        string? thing = OfThings.Contains(goal) ? VarnoBattleServerManager.Instance.tStageUiDataScriptObj.GetStageUiData(stage)?.sGoalKey : null;
        return Texts.GetStr(Enum.IsDefined(goal) ? $"STAGE_CLEAR_VALUE_{goal:D}" : "", thing is { Length: > 0 } ? Texts.GetStr(thing, value) : value.Grouped());
    }
}
