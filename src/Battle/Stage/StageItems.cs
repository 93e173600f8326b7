namespace Varno.Battle;

/// <summary>What lies about in a stage and helps whoever takes it.</summary>
public static class StageItems
{
    /// <summary>One of several, by their weights.</summary>
    public static void Drop(List<int> choices, Vector3 place)
    {
        int all = 0;
        for (int i = 1; i < choices.Count; i += 2) all += choices[i];
        if (all <= 0) return;
        int roll = VarnoBattleUtility.Random(0, all);
        for (int i = 0; i + 1 < choices.Count; i += 2)
            if ((roll -= choices[i + 1]) < 0)
            {
                Put(choices[i], place);
                return;
            }
    }

    public static void Put(int skillId, Vector3 place) => Later.Call();
}
