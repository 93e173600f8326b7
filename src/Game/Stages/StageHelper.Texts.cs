using Varno.Game.Rooms;

namespace Varno.Game.Stages;

/// <summary>What a stage asks for its stars, in words.</summary>
public sealed partial class StageHelper
{
    private const int ClearKinds = 17;
    /// <summary>The text keys by kind of condition; kind 0 has none.</summary>
    private static readonly string[] ClearMap = ["", .. Enumerable.Range(1, ClearKinds).Select(n => $"STAGE_CLEAR_VALUE_{n}")];

    public string[] GetStageClearMsg(STAGE_TABLE p_stage)
    {
        string[]? goals = VarnoBattleServerManager.Instance.tStageUiDataScriptObj.GetStageUiData(p_stage)?.sStarGoalKey;
        return
        [
            Text(0, p_stage.n_CLEAR1, p_stage.n_CLEAR_VALUE1), Text(1, p_stage.n_CLEAR2, p_stage.n_CLEAR_VALUE2),
            Text(2, p_stage.n_CLEAR3, p_stage.n_CLEAR_VALUE3),
        ];

        string Text(int place, int kind, int value)
        {
            string? goal = goals?.ElementAtOrDefault(place);
            return Texts.GetStr(ClearMap.ElementAtOrDefault(kind) ?? "", string.IsNullOrEmpty(goal) ? value.Grouped() : GetLocalString(goal));
        }
    }

    /// <summary>The text that a table's name and a key name, with a comma between them.</summary>
    public static string GetLocalString(string sTableKey)
    {
        if (sTableKey.Split(',') is not [string table, string key, ..]) return "";
        VarnoTextDataManager t = VarnoTextDataManager.Instance;
        Dictionary<string, LOCALIZATION_TABLE>? texts = table switch
        {
            "LOCALIZATION_TABLE" => t.LOCALIZATION_TABLE_DICT,
            "SKILLTEXT_TABLE" => t.SKILLTEXT_TABLE_DICT,
            "CHARATEXT_TABLE" => t.CHARATEXT_TABLE_DICT,
            "WEAPONTEXT_TABLE" => t.WEAPONTEXT_TABLE_DICT,
            "CARDTEXT_TABLE" => t.CARDTEXT_TABLE_DICT,
            "SKINTEXT_TABLE" => t.SKINTEXT_TABLE_DICT,
            "ITEMTEXT_TABLE" => t.ITEMTEXT_TABLE_DICT,
            "EQUIPTEXT_TABLE" => t.EQUIPTEXT_TABLE_DICT,
            "DISCTEXT_TABLE" => t.DISCTEXT_TABLE_DICT,
            "SCENARIOTEXT_TABLE" => t.SCENARIOTEXT_TABLE_DICT,
            "STAGETEXT_TABLE" => t.STAGETEXT_TABLE_DICT,
            "MISSIONTEXT_TABLE" => t.MISSIONTEXT_TABLE_DICT,
            "MAILTEXT_TABLE" => t.MAILTEXT_TABLE_DICT,
            "HOWTOGETTEXT_TABLE" => t.HOWTOGETTEXT_TABLE_DICT,
            "RECORDTIP_TABLE" => t.RECORDTIP_TABLE_DICT,
            "RANDOMNAME_TABLE" => t.RANDOMNAME_TABLE_DICT,
            "TIP_TABLE" => t.TIP_TABLE_DICT,
            "WANTEDTEXT_TABLE" => t.WANTEDTEXT_TABLE_DICT,
            "AREATEXT_TABLE" => t.AREATEXT_TABLE_DICT,
            _ => null,
        };
        return texts is null ? "" : VarnoGameUtility.GetL10nValue(texts, key);
    }
}
