namespace Varno.Battle;

/// <summary>Plays a talk over the stage, whose clock stands still.</summary>
internal static class StageTalk
{
    /// <summary>Ends at once where there is no such talk.</summary>
    public static void Play(int id, Action ended)
    {
        if (VarnoTableHelper.Instance.GetScenarioGroupData(id).Any()) UI.Open(StoryScreens.Talk, talk => talk.Setup(id, () => ended()));
        else ended();
    }
}
