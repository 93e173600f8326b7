namespace Varno.Screens.Guild;

/// <summary>Finds a guild.</summary>
public class GuildJoinUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}
