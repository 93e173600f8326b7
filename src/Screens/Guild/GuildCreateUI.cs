namespace Varno.Screens.Guild;

/// <summary>Founds a guild.</summary>
public class GuildCreateUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}
