namespace Varno.Game;

/// <summary>The rules of missions.</summary>
public sealed class MissionHelper : Singleton<MissionHelper>
{
    public void ResetMonthlyActivityCounterID() => Later.Call();
}
