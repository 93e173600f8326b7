namespace Varno.Screens;

/// <summary>The player's friends.</summary>
public class FriendMainUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}
