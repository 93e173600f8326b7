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
    /// <summary>Only posts below the player's own can be given away.</summary>
    private static GuildPrivilege Posts => (Guild.GuildSetting?.OwnPrivilege ?? GuildPrivilege.GuildMember) & ~(GuildPrivilege)(2 * (Guild.SelfMemberInfo?.Privilege ?? (int)GuildPrivilege.GuildMember) - 1);

    protected override void OnEnabled() => this.Hear(Guild.OnKickMemberEvent, OnKickMemberEvent);

    /// <param name="isInHall">Only there members get other posts or are sent away. Other lists don't hear of it.</param>
    public void Setup(string playerId, Vector3 tarPos, bool isInHall)
    {
        Setup(playerId, tarPos);
        _textName.Value = _playerName;
        // Posts count down: the leader's is the lowest number.
        bool isBelow = isInHall && Guild.TryGetMemberInfo(playerId, out _target) && Guild.SelfMemberInfo is { } self && self.Privilege < _target.Privilege;
        // In a young guild a deputy has none but the one that everybody has.
        _buttonChangeGuildPrivilege.IsOn = isBelow && (Posts & ~(GuildPrivilege)_target!.Privilege) != 0;
        _buttonKickMember.IsOn = isBelow && Guild.HasPower(GuildHeaderPower.KickMember);
    }

    public void OnClickChangeGuildPrivilegeButton()
    {
        if (_target is { } member) Leave(() => UI.Open(GuildChangePrivilegeUI.Id, window => window.Setup(member, Posts)));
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
