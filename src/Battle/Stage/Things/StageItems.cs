namespace Varno.Battle;

/// <summary>What lies about in a stage and helps whoever takes it.</summary>
public static class StageItems
{
    /// <summary>At the very edge of a fight's picture nobody gets at it.</summary>
    private const float Inside = 0.8f;

    /// <summary>One of several, by their weights. In company the host sees where it falls: the foe who leaves it may be a step farther elsewhere, below a ledge and not above it.</summary>
    public static void Drop(List<int> choices, Vector3 place)
    {
        if (!StageUpdate.bIsHost) return;
        int all = 0;
        for (int i = 1; i < choices.Count; i += 2) all += choices[i];
        if (all <= 0) return;
        if (Arena.Picture is var picture && place.X > picture.Min.X && place.X < picture.Max.X) place.X = Math.Clamp(place.X, picture.Min.X + Inside, picture.Max.X - Inside);
        int roll = VarnoBattleUtility.Random(0, all);
        for (int i = 0; i + 1 < choices.Count; i += 2)
            if ((roll -= choices[i + 1]) < 0)
            {
                Put(choices[i], place);
                StageSyncEventClass.TellLeft(choices[i], place);
                return;
            }
    }

    /// <summary>Readies what an item looks like and does.</summary>
    public static void Load(int skillId)
    {
        if (Data.SKILL_TABLE_DICT.TryGetValue(skillId, out SKILL_TABLE? row)) StageResManager.LoadBulletBySkillTable(row);
    }

    /// <summary>Its look alone, at a place of the stage.</summary>
    public static SceneObject? Show(int skillId, Transform at) =>
        Data.SKILL_TABLE_DICT.TryGetValue(skillId, out SKILL_TABLE? row) && EffectLibrary.Build(row.s_MODEL) is { } look ? look.Copy(at) : null;

    /// <summary>Flies a little way, and lies there until somebody takes it.</summary>
    public static DroppedItem? Put(int skillId, Vector3 place, Vector3? way = null)
    {
        var holder = new SceneObject("item");
        holder.Transform.Position = place;
        if (Show(skillId, holder.Transform) is null)
        {
            EngineObject.Remove(holder);
            return null;
        }
        DroppedItem item = holder.Add<DroppedItem>();
        item.Skill = skillId;
        item.Toss(Vector3.Normalize(way ?? new(-1, 1, 0)) * Data.SKILL_TABLE_DICT[skillId].n_SPEED);
        return item;
    }
}
