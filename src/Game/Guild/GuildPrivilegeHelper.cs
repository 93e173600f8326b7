namespace Varno.Game.Guild;

/// <summary>A member's post: its icon and its name.</summary>
public sealed class GuildPrivilegeHelper : Component
{
    [Bound] private Text _textPrivilege = null!;
    [Bound(Optional = true)] private ImageSpriteSwitcher? _privilegeSprite;

    /// <summary>The posts in the order of their icons.</summary>
    private static readonly (GuildPrivilege Post, string Key)[] PrivilegeSettings =
    [
        (GuildPrivilege.GuildLeader, "GUILD_PRIVILEGE_LEADER"), (GuildPrivilege.GuildDeputy, "GUILD_PRIVILEGE_DEPUTY"),
        (GuildPrivilege.GuildHeader1, "GUILD_PRIVILEGE_HEADER1"), (GuildPrivilege.GuildHeader2, "GUILD_PRIVILEGE_HEADER2"), (GuildPrivilege.GuildMember, "GUILD_PRIVILEGE_MEMBER"),
    ];

    public void Setup(GuildPrivilege privilege)
    {
        int index = Array.FindIndex(PrivilegeSettings, s => s.Post == privilege);
        if (index < 0)
        {
            Log.Error($"Setting of Privilege {privilege} not found");
            return;
        }
        _textPrivilege.Key = PrivilegeSettings[index].Key;
        _privilegeSprite?.ChangeImage(index);
    }
}
