namespace Varno.Screens.Friends;

/// <summary>The chat.</summary>
public class ChannelUI : VarnoUIBase
{
    public void Setup(ChatChannel first) => Later.Call();
}
