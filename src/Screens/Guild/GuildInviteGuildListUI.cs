namespace Varno.Screens.Guild;

/// <summary>The guilds that have invited the player.</summary>
public class GuildInviteGuildListUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}
