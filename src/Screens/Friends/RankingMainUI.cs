namespace Varno.Screens.Friends;

/// <summary>The rankings.</summary>
public class RankingMainUI : VarnoUIBase
{
    public void Setup(int eventId) => Later.Call();
}
