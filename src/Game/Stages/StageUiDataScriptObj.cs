using System.Globalization;

namespace Varno.Game.Stages;

/// <summary>What a series of stages shows beside the fight. Of several that fit, the last one counts.</summary>
/// <param name="sPicture">The icon of what is collected there; of two kinds, "bulb,pot".</param>
/// <param name="sOnlyStageID">The only ones of the series, where it isn't for all.</param>
/// <param name="sGoalKey">The text that says what that is, with its number.</param>
public sealed record StageUiData(StageType n_TYPE, int n_MAIN, StageUiData.STAGE_UI_ENUM nUIType, int nParam0 = 0, bool bParam0 = false, bool bParam1 = false, string sIgnoreStageID = "", string sPicture = "gift", string sGoalKey = "", string sOnlyStageID = "")
{
    public enum STAGE_UI_ENUM { NONE, ShowKillScoreUI, ShowGetItemUI, ShowBattleScoreUI, ShowGetItemUI2, ShowContributionNowNum }

    private const int Every = -1;

    internal bool IsFor(STAGE_TABLE stage) => (int)n_TYPE == stage.n_TYPE && (n_MAIN == stage.n_MAIN || n_MAIN == Every) && (sOnlyStageID.Length == 0 || Names(sOnlyStageID, stage.n_ID));
    internal bool Ignores(int stage) => Names(sIgnoreStageID, stage);
    private static bool Names(string list, int stage) => list.Split(',').Contains(stage.ToString(CultureInfo.InvariantCulture));
}

/// <summary>What all stages show beside the fight.</summary>
public sealed class StageUiDataScriptObj
{
    public List<StageUiData> listStageUiDatas { get; } =
    [
        new(StageType.Activity, 15001, StageUiData.STAGE_UI_ENUM.ShowKillScoreUI),
        new(StageType.Activity, 15011, StageUiData.STAGE_UI_ENUM.ShowKillScoreUI),
        new(StageType.Activity, 15021, StageUiData.STAGE_UI_ENUM.ShowGetItemUI, sPicture: "scrap", sGoalKey: "STAGE_GOAL_SCRAP"),
        new(StageType.Event, 15201, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, bParam0: true, bParam1: true, sPicture: "bulb,pot", sGoalKey: "STAGE_GOAL_POTTED", sIgnoreStageID: "152012,152013,152015,152016,152018,152019"),
        new(StageType.Event, 15201, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, bParam1: true, sPicture: "can", sGoalKey: "STAGE_GOAL_WATER", sOnlyStageID: "152012,152015,152018"),
        new(StageType.Event, 15201, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, bParam1: true, sPicture: "bulb", sGoalKey: "STAGE_GOAL_BULBS", sOnlyStageID: "152013,152016,152019"),
        new(StageType.Scenario, 3, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, bParam1: true, sPicture: "pane", sGoalKey: "STAGE_GOAL_PANES", sOnlyStageID: "342"),
        new(StageType.Scenario, 5, StageUiData.STAGE_UI_ENUM.ShowGetItemUI, sPicture: "aim", sOnlyStageID: "552"),
        new(StageType.Activity, 15031, StageUiData.STAGE_UI_ENUM.ShowBattleScoreUI),
        new(StageType.Activity, 15031, StageUiData.STAGE_UI_ENUM.ShowBattleScoreUI, 1, true, sOnlyStageID: "150314"),
        new(StageType.Activity, 15041, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, bParam1: true, sPicture: "pane", sGoalKey: "STAGE_GOAL_PANES"),
        new(StageType.Event, 10002, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, 2, true, true),
        new(StageType.Event, 10012, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, 4, false, true),
        new(StageType.Event, 10015, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, 5, false, true),
        new(StageType.Event, 10016, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, 6, false, true),
        new(StageType.Event, 10014, StageUiData.STAGE_UI_ENUM.ShowBattleScoreUI, 1, true),
        new(StageType.Event, 10019, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, 7, false, true),
        new(StageType.Event, 10020, StageUiData.STAGE_UI_ENUM.ShowGetItemUI2, 2, true),
        new(StageType.RaidBoss, -1, StageUiData.STAGE_UI_ENUM.ShowContributionNowNum),
    ];

    /// <summary>A stage that plays the same file as one of another series shows what that one does.</summary>
    public StageUiData? GetStageUiData(STAGE_TABLE stage)
    {
        if (Find(stage) is { } own) return own.Ignores(stage.n_ID) ? null : own;
        return Data.STAGE_TABLE_DICT.Values.Where(s => s.s_STAGE == stage.s_STAGE && s.n_MAIN != stage.n_MAIN).OrderByDescending(s => s.n_ID).Select(Find).FirstOrDefault(found => found is not null);
    }

    private StageUiData? Find(STAGE_TABLE stage) => listStageUiDatas.FindLast(entry => entry.IsFor(stage));
}
