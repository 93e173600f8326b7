namespace Varno.Content.Tests;

/// <summary>Whoever has a row in the tables has a place where players meet him.</summary>
public sealed class MeetingTests : ServedGame
{
    private const int CallsFoe = 11, CallsGroup = 22;

    [Fact]
    public void Everybody_is_met_in_some_stage()
    {
        Start();
        Stack<int> found = new(Data.STAGE_TABLE_DICT.Values.Select(stage => stage.s_STAGE).Where(name => name.Length > 4).Distinct().SelectMany(Placed));
        HashSet<int> met = [];
        while (found.TryPop(out int group))
        {
            if (!met.Add(group)) continue;
            foreach (MOB_TABLE row in Data.MOB_TABLE_DICT.Values.Where(row => row.n_GROUP == group))
                foreach (SKILL_TABLE skill in Tables.GetEnemyAllSkillData(row).Where(skill => skill.n_EFFECT is CallsFoe or CallsGroup))
                    found.Push(Data.MOB_TABLE_DICT.TryGetValue((int)skill.f_EFFECT_X, out MOB_TABLE? called) ? called.n_GROUP : (int)skill.f_EFFECT_X);
        }
        // An area's own strength of somebody may wait for another stage.
        HashSet<(string, string, int)> kinds = [.. Data.MOB_TABLE_DICT.Values.Where(row => met.Contains(row.n_GROUP)).Select(row => (row.s_MODEL, row.s_AI, row.n_AVATAR))];
        Faults.None([.. Data.MOB_TABLE_DICT.Values.Where(row => !kinds.Contains((row.s_MODEL, row.s_AI, row.n_AVATAR))).Select(row => $"{row.n_ID} {row.s_NAME} stands in no stage")]);
    }

    /// <summary>Lines without a face are the Warden's, and the stage's row says who he is.</summary>
    [Fact]
    public void Every_word_in_a_stage_is_somebodys()
    {
        Start();
        Faults.None([.. Data.SCENARIO_TABLE_DICT.Values.Where(static line => line.w_NAME.IsNullString() && line.s_HEAD.IsNullString() && Data.STAGE_TABLE_DICT.GetValueOrDefault(line.n_GROUP) is { } stage && stage.w_BOSS_INTRO.IsNullString())
            .Select(static line => $"nobody says {line.w_CONTENT}")]);
    }

    /// <summary>The groups of all whom a stage names.</summary>
    private static IEnumerable<int> Placed(string stage)
    {
        string? text = null;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<TextAsset>("jsondatas/stagedata/" + stage, stage, asset => text = asset?.Text ?? "");
        Until(() => text is not null);
        foreach (StageObjData thing in StageData.LoadByJSONStr(text!).Datas.SelectMany(part => part.Datas))
            switch (StageText.OfProperty(thing.property))
            {
                case (StageObjType.ENEMY_OBJ, var save): yield return StageEnemySL.Load(save).Who.nID; break;
                case (StageObjType.ENEMYEP_OBJ, var save):
                    foreach (EnemySpawnData entry in StageText.Load<GroupSpawnSL>(save).SpawnGroups.SelectMany(wave => wave.mEnemySpawnDatas)) yield return entry.nID;
                    break;
            }
    }
}
