namespace Varno.Screens;

/// <summary>The guilds that have invited the player.</summary>
public class GuildInviteGuildListUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}
