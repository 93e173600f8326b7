namespace Varno.Screens.Friends;

/// <summary>The player's friends.</summary>
public class FriendMainUI : VarnoUIBase, IFeatureScreen
{
    public void Setup() => Later.Call();
}
