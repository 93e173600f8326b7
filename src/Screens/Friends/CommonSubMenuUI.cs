using Varno.Game.Friends;

namespace Varno.Screens.Friends;

/// <summary>A small panel about one player, beside the spot that was touched.</summary>
public abstract class CommonPlayerFloatUIBase : CommonFloatUIBase
{
    protected string _playerId = "";

    public virtual void Setup(string playerId, Vector3 tarPos)
    {
        _playerId = playerId;
        Setup(tarPos);
    }
}

/// <summary>A player's name and portrait.</summary>
public class CommonPlayerInfoMiniUI : CommonPlayerFloatUIBase
{
    public static readonly ScreenId<CommonPlayerInfoMiniUI> Id = new("UI_CommonPlayerInfoMini");

    [Bound] private Text _textPlayerName = null!;
    [Bound] private PlayerIconBase _playerIconRoot = null!;

    public override void Setup(string playerId, Vector3 tarPos)
    {
        base.Setup(playerId, tarPos);
        SocketPlayerHUD player = PlayerSummary.Of(playerId);
        _textPlayerName.Value = Player.NameOf(player.m_Name);
        _playerIconRoot.Setup(player.m_IconNumber);
    }
}

/// <summary>What can be done about another player. Layouts may leave buttons out; those that don't fit the player aren't there.</summary>
public class CommonSubMenuUI : CommonPlayerFloatUIBase
{
    public static readonly ScreenId<CommonSubMenuUI> Id = new("UI_CommonSubMenu");

    [Bound(Optional = true)] private Button? _buttonPlayerInfo, _buttonPrivateChat, _buttonInviteFriend, _buttonFollow, _buttonUnfollow, _buttonEndFriendship;
    [Bound(Optional = true)] private Button? _buttonBlockPlayer, _buttonUnblockPlayer;

    protected string _playerName = "";

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static FriendHelper Friends => FriendHelper.Instance;

    public override void Setup(string playerId, Vector3 tarPos)
    {
        base.Setup(playerId, tarPos);
        _playerName = Player.NameOf(PlayerSummary.Of(playerId).m_Name);
        (bool self, bool friend, bool blocked) = (Player.CheckPlayerIsSelf(playerId), Friends.IsFriend(playerId), Friends.IsBlack(playerId));
        bool followed = friend && Community.FriendsFollowed.Contains(playerId);
        Show(_buttonPlayerInfo, UI.Has(FriendScreens.Profile));
        Show(_buttonPrivateChat, Save.Setting.Community && !self && !blocked);
        Show(_buttonInviteFriend, !self && !friend && !blocked);
        Show(_buttonFollow, friend && !followed);
        Show(_buttonUnfollow, followed);
        Show(_buttonEndFriendship, friend);
        Show(_buttonBlockPlayer, !self && !blocked);
        Show(_buttonUnblockPlayer, blocked);
    }

    private static void Show(Button? button, bool on)
    {
        if (button is not null) button.SceneObject.IsOn = on;
    }

    public virtual void OnClickPlayerInfoButton() => Leave(() => UI.Open(FriendScreens.Profile, profile => profile.Setup(_playerId)));
    public virtual void OnClickInviteFriendButton() => Leave(() => FriendInviteUI.Open(_playerId));
    public void OnClickFollow() => Leave(() =>
    {
        PlayUISE(SystemSE.AGREE);
        Friends.Follow(_playerId);
    });

    /// <summary>Whoever is in the chat already only turns to somebody else.</summary>
    public virtual void OnClickPrivateChatButton() => Leave(() => UI.FindOrOpen(FriendScreens.Chat, chat => chat.Setup(_playerId, _playerName)));

    public virtual void OnClickBlockPlayerButton()
    {
        if (Community.dicBlack.Count >= VarnoConst.BLACKLIST_LIMIT) VarnoGameManager.Instance.ShowConfirmMsg("SOCIAL_BLACK_LIST_LIMIT");
        else AskForGood("SOCIAL_BLACK_LIST_CONFIRM", () => Friends.Block(_playerId), Friends.IsFriend(_playerId) ? "\n" + Texts.GetStr("SOCIAL_REMOVE_FRIEND_CONFIRM", _playerName) : "");
    }

    public void OnClickUnblock() => Ask("REMOVE_BLACK_LIST_CONFIRM", () => Friends.Unblock(_playerId));
    public void OnClickUnfollow() => Ask("SOCIAL_REMOVE_FAVORITE_CONFIRM", () => Friends.Unfollow(_playerId));
    public void OnClickEndFriendship() => AskForGood("SOCIAL_REMOVE_FRIEND_CONFIRM", () => Friends.EndFriendship(_playerId));

    private void AskForGood(string question, Callback yes, string more = "") => Leave(() => CommonUIHelper.ConfirmForGood(question, yes, _playerName, more));
    private void Ask(string question, Callback yes) => Leave(() => UI.Open(CommonUI.Id, box => box.SetupQuestion(question, yes, null, _playerName)));

    /// <summary>The menu has done its part, and what comes next makes its own sound.</summary>
    protected void Leave(Callback next)
    {
        if (IsLock) return;
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
        next();
    }
}
