using Varno.Game.Guild;
using Varno.Screens.Friends;

namespace Varno.Screens.Guild;

/// <summary>What can be done with a member of the guild, beside the portrait that was touched.</summary>
public sealed class GuildSubMenuUI : CommonSubMenuUI
{
    public static new readonly ScreenId<GuildSubMenuUI> Id = new("UI_GuildSubMenu");

    [Bound] private Text _textName = null!;
    [Bound] private SceneObject _buttonChangeGuildPrivilege = null!, _buttonKickMember = null!;

    private NetMemberInfo? _target;

    private static GuildSystem Guild => GuildSystem.Instance;

    protected override void OnEnabled() => this.Hear(Guild.OnKickMemberEvent, OnKickMemberEvent);

    /// <param name="isInHall">Only there members get other posts or are sent away. Other lists don't hear of it.</param>
    public void Setup(string playerId, Vector3 tarPos, bool isInHall)
    {
        Setup(playerId, tarPos);
        _textName.Value = _playerName;
        // Posts count down: the leader's is the lowest number.
        bool isBelow = isInHall && Guild.TryGetMemberInfo(playerId, out _target) && Guild.SelfMemberInfo is { } self && self.Privilege < _target.Privilege;
        _buttonChangeGuildPrivilege.IsOn = isBelow;
        _buttonKickMember.IsOn = isBelow && Guild.HasPower(GuildHeaderPower.KickMember);
    }

    /// <summary>Only posts below the player's own can be given away.</summary>
    public void OnClickChangeGuildPrivilegeButton()
    {
        if (_target is not { } member || Guild.SelfMemberInfo is not { } self) return;
        GuildPrivilege options = (Guild.GuildSetting?.OwnPrivilege ?? GuildPrivilege.GuildMember) & ~(GuildPrivilege)(2 * self.Privilege - 1);
        Leave(() => UI.Open(GuildChangePrivilegeUI.Id, window => window.Setup(member, options)));
    }

    public void OnClickKickMemberButton()
    {
        if (CrusadeSystem.Instance.CheckInEventTime()) VarnoGameManager.ShowTipDialogByKey("GUILD_WARN_OUSTER");
        else CommonUIHelper.ConfirmForGood("GUILD_SETUP_KICKCONFIRM", () => Guild.ReqKickMember(_playerId), _playerName);
    }

    private void OnKickMemberEvent(Code code, string playerId)
    {
        // What else the server refuses may go another time.
        if (code is not (Code.GUILD_KICK_MEMBER_SUCCESS or Code.GUILD_MEMBER_NOT_FOUND_DATA)) return;
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
    }
}
