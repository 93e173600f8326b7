namespace Varno.Screens;

/// <summary>The chat.</summary>
public class ChannelUI : VarnoUIBase
{
    public void Setup(ChatChannel first) => Later.Call();
}
