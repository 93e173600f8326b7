using System.Diagnostics.CodeAnalysis;

namespace Varno.Game;

/// <summary>Lists of stages, mobs, missions, rewards and skills, all in the order of their tables.</summary>
public sealed partial class VarnoTableHelper
{
    private readonly RowIndex<int, STAGE_TABLE> _stagesByType = new(r => r.n_TYPE);
    private readonly RowIndex<int, STAGE_TABLE> _stagesByMain = new(r => r.n_MAIN);
    private readonly RowIndex<int, MOB_TABLE> _mobsByGroup = new(r => r.n_GROUP);
    private readonly RowIndex<int, SCENARIO_TABLE> _scenarioGroups = new(r => r.n_GROUP);
    private readonly RowIndex<int, PVP_REWARD_TABLE> _pvpRewards = new(r => r.n_TYPE);

    public bool GetStage(int stageID, [NotNullWhen(true)] out STAGE_TABLE? stage) => Data.STAGE_TABLE_DICT.TryGetValue(stageID, out stage);

    /// <summary>True when the rule is shown to players; the row comes back either way.</summary>
    public bool GetStageRuleUI(int ruleID, [NotNullWhen(true)] out STAGE_RULE_TABLE? rule) =>
        Data.STAGE_RULE_TABLE_DICT.TryGetValue(ruleID, out rule) && rule.n_UI >= 0;

    public List<STAGE_TABLE> GetListStageByType(StageType type) => [.. _stagesByType.All(Data.STAGE_TABLE_DICT, (int)type)];
    public List<STAGE_TABLE> GetListStageByMain(int mainID) => [.. _stagesByMain.All(Data.STAGE_TABLE_DICT, mainID)];

    /// <summary>All lines of the talk that the given line belongs to; none when there is no such line.</summary>
    public SCENARIO_TABLE[] GetScenarioGroupData(int scenarioID) =>
        Data.SCENARIO_TABLE_DICT.TryGetValue(scenarioID, out SCENARIO_TABLE? line) ? [.. _scenarioGroups.All(Data.SCENARIO_TABLE_DICT, line.n_GROUP)] : [];

    public MOB_TABLE[] GetMobArrayFromGroup(int groupID) => [.. _mobsByGroup.All(Data.MOB_TABLE_DICT, groupID)];
    public bool IsBoss(MOB_TABLE mob) => mob.n_TYPE is 2 or 4 or 5;
    public bool IsBossSP(MOB_TABLE mob) => ((MOB_SP_FLAG)mob.n_SP_FLAG).HasFlag(MOB_SP_FLAG.MOB_SP_BOSS);
    public bool IsZakoSP(MOB_TABLE mob) => mob.n_SP_FLAG == (int)MOB_SP_FLAG.MOB_SP_NONE;

    /// <summary>The text with a boss's name. Those of festivals, stairs and shared stages have numbers that no text knows: they are called like whoever they are copies of.</summary>
    public string BossNameKey(MOB_TABLE boss) => Data.MOB_TABLE_DICT.Values.Where(known => known.s_NAME == boss.s_NAME).Prepend(boss)
        .Select(known => $"BOSS_NAME_{known.n_GROUP}").FirstOrDefault(LocalizationManager.Instance.IsValidKey, "");

    /// <summary>The missions of a type that are open at the time.</summary>
    public List<MISSION_TABLE> GetMissionTableByType(MissionType type, long now) =>
        [.. Data.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)type && IsOpeningDate(m.s_BEGIN_TIME, m.s_END_TIME, now))];

    public List<PVP_REWARD_TABLE> GetPvpRewardTableByType(int type) => [.. _pvpRewards.All(Data.PVP_REWARD_TABLE_DICT, type)];

    /// <summary>The rewards that may be drawn; 0 when there are none.</summary>
    public int GetPvpRewardGachaGroupId(int type) => _pvpRewards.First(Data.PVP_REWARD_TABLE_DICT, type)?.n_GACHAID ?? 0;

    public List<SERVICE_TABLE> GetServiceListByGroup(int groupID) => [.. Data.SERVICE_TABLE_DICT.Values.Where(s => s.n_GROUP == groupID)];

    public SKILL_TABLE[] GetEnemyAllSkillData(MOB_TABLE mob) => Skills(mob.n_SKILL_1, mob.n_SKILL_2, mob.n_SKILL_3, mob.n_SKILL_4, mob.n_SKILL_5, mob.n_SKILL_6,
        mob.n_SKILL_7, mob.n_SKILL_8, mob.n_SKILL_9, mob.n_SKILL_10, mob.n_SKILL_11, mob.n_SKILL_12);

    public SKILL_TABLE[] GetPetAllSkillData(PET_TABLE pet) => Skills(pet.n_SKILL_0, pet.n_SKILL_1, pet.n_SKILL_2, pet.n_SKILL_3, pet.n_SKILL_4, pet.n_SKILL_5);

    private static SKILL_TABLE[] Skills(params int[] ids) =>
        [.. ids.Select(id => Data.SKILL_TABLE_DICT.GetValueOrDefault(id)).OfType<SKILL_TABLE>()];

    /// <summary>What a final strike does at its level and star; nothing beyond the top star.</summary>
    public SKILL_TABLE? getFS_SkillTable(int finalStrikeID, int level, int star)
    {
        FS_TABLE row = GetFinalStrikeTable(finalStrikeID, level) ?? throw new KeyNotFoundException($"final strike {finalStrikeID} has no level {level}");
        int? skill = star switch
        {
            0 => row.n_SKILL_0, 1 => row.n_SKILL_1, 2 => row.n_SKILL_2, 3 => row.n_SKILL_3, 4 => row.n_SKILL_4, 5 => row.n_SKILL_5, _ => null,
        };
        return skill is { } id ? Data.SKILL_TABLE_DICT[id] : null;
    }
}

/// <summary>How far a gallery is filled and what that gives.</summary>
public sealed class GalleryCalcResult
{
    public int m_lv, m_totalExp;
    /// <summary>The entries reached, and all there are.</summary>
    public int m_a, m_b;
}
