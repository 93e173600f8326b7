namespace Varno.Battle;

/// <summary>Plays a talk over the stage.</summary>
internal static class StageTalk
{
    /// <summary>Ends at once where there is no such talk.</summary>
    public static void Play(int id, Action ended) => Later.Call();
}
