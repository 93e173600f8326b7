using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>What can be done with a member of the guild, beside the portrait that was touched.</summary>
public sealed class GuildSubMenuUI : CommonFloatUIBase
{
    public static readonly ScreenId<GuildSubMenuUI> Id = new("UI_GuildSubMenu");

    [Bound] private Text _textName = null!;
    [Bound] private SceneObject _buttonInviteFriend = null!, _buttonChangeGuildPrivilege = null!, _buttonKickMember = null!;

    private NetMemberInfo? _target;
    private string _playerId = "";

    private static GuildSystem Guild => GuildSystem.Instance;

    protected override void OnEnabled() => Guild.OnKickMemberEvent += OnKickMemberEvent;
    protected override void OnDisabled() => Guild.OnKickMemberEvent -= OnKickMemberEvent;

    public void Setup(string playerId, Vector3 tarPos)
    {
        Setup(tarPos);
        _playerId = playerId;
        _textName.Value = GuildTexts.NameOf(playerId);
        bool isSelf = Player.CheckPlayerIsSelf(playerId);
        // Posts count down: the leader's is the lowest number.
        bool isBelow = Guild.TryGetMemberInfo(playerId, out _target) && Guild.SelfMemberInfo is { } self && self.Privilege < _target.Privilege;
        _buttonInviteFriend.IsOn = !isSelf && !VarnoCommunityManager.Instance.dicFriend.ContainsKey(playerId);
        _buttonChangeGuildPrivilege.IsOn = isBelow && Guild.SelfMemberInfo!.Privilege < (int)GuildPrivilege.GuildMember;
        _buttonKickMember.IsOn = isBelow && Guild.HasPower(GuildHeaderPower.KickMember);
    }

    public void OnClickPlayerInfoButton() => Go(() => UI.Open(FriendScreens.Profile, page => page.Setup(_playerId)));
    public void OnClickInviteFriendButton() => Go(() => UI.Open(FriendScreens.Invite, letter => letter.Setup(_playerId)));

    /// <summary>Only posts below the player's own can be given away.</summary>
    public void OnClickChangeGuildPrivilegeButton()
    {
        if (_target is not { } member || Guild.SelfMemberInfo is not { } self) return;
        GuildPrivilege options = (Guild.GuildSetting?.OwnPrivilege ?? GuildPrivilege.GuildMember) & ~(GuildPrivilege)(2 * self.Privilege - 1);
        Go(() => UI.Open(GuildChangePrivilegeUI.Id, window => window.Setup(member, options)));
    }

    private void Go(Action open)
    {
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
        open();
    }

    public void OnClickKickMemberButton()
    {
        if (CrusadeSystem.Instance.CheckInEventTime()) VarnoGameManager.ShowTipDialogByKey("GUILD_WARN_OUSTER");
        else UI.Open(CommonUI.Id, box => box.SetupYesNO(Texts.GetStr("COMMON_TIP"), Texts.GetStr("GUILD_SETUP_KICKCONFIRM", GuildTexts.NameOf(_playerId)),
            Texts.GetStr("COMMON_OK"), Texts.GetStr("COMMON_CANCEL"), () => Guild.ReqKickMember(_playerId), null));
    }

    private void OnKickMemberEvent(Code code, string playerId) => OnClickCloseBtn();
}
