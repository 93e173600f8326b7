namespace Varno.Game.Guild;

public static class GuildScreens
{
    /// <summary>What stands around the guild's square.</summary>
    public static readonly ScreenId<IGuildSquareScreen> Square = new("UI_GuildMain");
    public static readonly ScreenId Chimney = new("UI_PowerTower");
    public static readonly ScreenId Siege = new("UI_GuildBossMain");
    public static readonly ScreenId Errands = new("UI_WantedMain");
    /// <summary>The hall, with members and rules.</summary>
    public static readonly ScreenId Hall = new("UI_GuildLobby");
    /// <summary>Finds a guild.</summary>
    public static readonly ScreenId Join = new("UI_GuildJoin");
    /// <summary>The guilds that have invited the player.</summary>
    public static readonly ScreenId Invitations = new("UI_GuildInviteGuildList");
    /// <summary>Founds a guild.</summary>
    public static readonly ScreenId Found = new("UI_GuildCreate");
}

/// <summary>Shows the guild around its square, and the doors of its houses.</summary>
public interface IGuildSquareScreen
{
    void Setup(GuildMainSceneController square);
    /// <summary>Shows the way into a house, or hides it as long as the house isn't there.</summary>
    void ShowDoor(GuildMainSceneController.BuildingType which, bool isThere);
}
