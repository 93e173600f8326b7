using Varno.Game.Rooms;

namespace Varno.Game.Stages;

/// <summary>What a stage asks for its stars, in words.</summary>
public sealed partial class StageHelper
{
    private const int ClearKinds = 17, Arrivals = 4;
    /// <summary>What was collected, saved, broken, carried or lost.</summary>
    private static readonly int[] OfThings = [8, 12, 14, 16, 17];
    /// <summary>The text keys by kind of condition; kind 0 has none.</summary>
    private static readonly string[] ClearMap = ["", .. Enumerable.Range(1, ClearKinds).Select(n => $"STAGE_CLEAR_VALUE_{n}")];

    /// <summary>Nobody has beaten whoever was there: he walks on.</summary>
    public static bool IsOnlyOver(StageType kind) => kind == StageType.RaidBoss || kind == StageType.Crusade && StageRun.Current.Mode == StageMode.Contribute;

    /// <summary>The key of what banner and result say of a stage's end.</summary>
    public static string ResultTitle(StageType kind) => IsOnlyOver(kind) ? "RESULT_OVER" : kind == StageType.BossChallenge ? "RESULT_CHALLENGE" : "RESULT_TITLE";

    public string[] GetStageClearMsg(STAGE_TABLE p_stage) =>
        [Goal(p_stage, p_stage.n_CLEAR1, p_stage.n_CLEAR_VALUE1), Goal(p_stage, p_stage.n_CLEAR2, p_stage.n_CLEAR_VALUE2), Goal(p_stage, p_stage.n_CLEAR3, p_stage.n_CLEAR_VALUE3)];

    /// <summary>What is counted has a name where its series gives it one.</summary>
    private static string Goal(STAGE_TABLE stage, int kind, int value)
    {
        // The game counts how often a hero comes in, and the first time he is whole.
        if (kind == Arrivals) value--;
        string? thing = OfThings.Contains(kind) ? VarnoBattleServerManager.Instance.tStageUiDataScriptObj.GetStageUiData(stage)?.sGoalKey : null;
        return Texts.GetStr(ClearMap.ElementAtOrDefault(kind) ?? "", thing is { Length: > 0 } ? Texts.GetStr(thing, value) : value.Grouped());
    }
}
