namespace Varno.Screens.Stages;

/// <summary>How stages and areas are called.</summary>
internal static class StageTexts
{
    public static string Name(STAGE_TABLE stage) => Of(stage.w_NAME);
    public static string NameAndMode(STAGE_TABLE stage) => stage.n_DIFFICULTY > 1 ? Hard(Name(stage)) : Name(stage);
    public static string Area(int area) => Of($"MAIN_STAGE_{area}");
    /// <summary>Only the stages of the story have numbers.</summary>
    public static string NumberAndName(STAGE_TABLE stage) => stage.n_TYPE == (int)StageType.Scenario ? $"{stage.n_MAIN}-{stage.n_SUB}  {Name(stage)}" : Name(stage);
    /// <summary>The two forms of a stage have the same number and name.</summary>
    public static string InFull(STAGE_TABLE stage) =>
        stage is { n_DIFFICULTY: > 1, n_TYPE: (int)StageType.Scenario or (int)StageType.TeamUp } ? Hard(NumberAndName(stage)) : NumberAndName(stage);
    private static string Hard(string name) => $"{name} · {Texts.GetStr("STAGE_HARD")}";

    /// <summary>The key of what stands above a stage's prizes: those that only a first clear brings are certain.</summary>
    public static string Brings(STAGE_TABLE stage, bool isFirst) => isFirst && stage.n_FIRST_REWARD != stage.n_GET_REWARD ? "STAGE_BRINGS_FIRST" : "STAGE_BRINGS";

    /// <summary>The picture of a rank's letter, from 0 to 3.</summary>
    public static string RankPicture(int rank) => $"UI_BattleEnd_rank_{"CBAS"[rank]}";

    private static string Of(string key) => VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.STAGETEXT_TABLE_DICT, key);
}
