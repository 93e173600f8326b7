using System.Globalization;

namespace Varno.Battle;

/// <summary>Gives the stage something to ask for, or takes it back.</summary>
internal sealed class QuestGiver(MapObjEvent map) : MapThing(map)
{
    /// <summary>The stage knows its quests.</summary>
    public override void Pass(StateText state) { }

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        if (StageUpdate.Running is not { } stage) return;
        if (Data.bLoop) stage.RemoveStageQuest(Data.nType);
        else if (Map.Lists.listMutliAni is [var head, .. var items]) stage.AddStageQuest(Data.nType, head.nIntParam1, [.. items.SelectMany(i => Numbers(head, i)), head.nIntParam2]);
    }

    private static IEnumerable<int> Numbers(MutliAni head, MutliAni item)
    {
        if (head.nIntParam1 != (int)STAGE_QUEST_TYPE.QUEST_MKILLENEMY_CALLEVENT) return [item.nIntParam1, item.nIntParam2, 0];
        // "GROUP#COUNT#GROUP#COUNT": all of them together call the item's event.
        int[] goals = [.. item.aniName.Split('#', StringSplitOptions.RemoveEmptyEntries).Select(n => int.TryParse(n, CultureInfo.InvariantCulture, out int number) ? number : 0)];
        int[][] pairs = [.. goals.Chunk(2).Where(pair => pair.Length == 2)];
        return [pairs.Length, item.nIntParam2, 0, .. pairs.SelectMany(pair => new[] { pair[0], pair[1], 0 })];
    }
}
