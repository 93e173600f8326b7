namespace Varno.Screens.Friends;

/// <summary>What a player shows to others.</summary>
public class PlayerInfoMainUI : VarnoUIBase
{
    public void Setup(string playerId) => Later.Call();
}
