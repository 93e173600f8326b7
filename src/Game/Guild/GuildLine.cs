namespace Varno.Game.Guild;

/// <summary>To which guild a player belongs: its badge and name, and the player's post there. Without a guild nothing shows.</summary>
public sealed class GuildLine : Component
{
    [Bound] private CommonGuildBadge _guildBadge = null!;
    [Bound] private Text _guildName = null!;
    [Bound] private GuildPrivilegeHelper _guildPrivilegeHelper = null!;

    /// <summary>Shows what is known; whoever lists players has asked about their guilds before.</summary>
    public void Show(string playerId) => SceneObject.IsOn = GuildUIHelper.SetCommunitySocketGuildInfo(playerId, _guildBadge, _guildName, _guildPrivilegeHelper);

    /// <summary>Asks first.</summary>
    public void Ask(string playerId)
    {
        SceneObject.IsOn = false;
        GuildSystem.Instance.RefreshCommunityPlayerGuildInfoCache([playerId], () =>
        {
            if (Exists(this)) Show(playerId);
        }, isChargeMode: true);
    }
}
