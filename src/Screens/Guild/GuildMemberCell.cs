using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>A screen, or a part of one, that lists players.</summary>
internal interface IGuildPeople
{
    /// <summary>Shows the player of that number, and what can be done there.</summary>
    void Show(GuildPerson row, int index);
}

/// <summary>A line of such a list.</summary>
public sealed class GuildMemberCell : ScrollIndexCallback
{
    [Bound] private GuildPerson row = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<IGuildPeople>(includeOff: true)?.Show(row, idx);
}

/// <summary>A player, as the guild sees them. A click on the portrait tells more.</summary>
public sealed class GuildPerson : Component
{
    [Bound] private PlayerIconBase _portrait = null!;
    [Bound] private Text _playerName = null!, _playerLevel = null!, _message = null!, _donateScore = null!;
    [Bound] private OnlineStatusHelper _onlineStatus = null!;
    [Bound] private GuildPrivilegeHelper _privilegeHelper = null!;
    [Bound] private CommonSignBase _playerSign = null!;
    [Bound] private SceneObject _donation = null!, _newChatFlag = null!;
    [Bound] private Button _chatButton = null!;
    [Bound] private Button[] _buttons = [];
    [Bound] private Text[] _buttonTexts = [];

    private readonly Action?[] _presses = new Action?[2];

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;

    public string PlayerId { get; private set; } = "";
    /// <summary>Beside it a menu opens.</summary>
    public Vector3 PortraitPlace => _portrait.Transform.Position;

    /// <summary>Shows who it is. All else stays hidden until the list asks for it.</summary>
    /// <param name="portraitClicked">What a click on the portrait opens; the player's page if nothing else.</param>
    public void Setup(string playerId, Callback? portraitClicked = null)
    {
        PlayerId = playerId;
        SceneObject.Name = "Person_" + playerId;
        SocketPlayerHUD? hud = Community.dicHUD.GetValueOrDefault(playerId);
        _portrait.Setup(hud?.m_IconNumber ?? 0, portraitClicked ?? (() => UI.Open(FriendScreens.Profile, page => page.Setup(playerId))));
        (_playerName.Value, _playerLevel.Value) = (GuildTexts.NameOf(playerId), hud is null ? "" : Texts.GetStr("HOME_LEVEL", hud.m_Level));
        GuildUIHelper.SetOnlineStatus(playerId, _onlineStatus);
        _message.Value = "";
        (_privilegeHelper.SceneObject.IsOn, _donation.IsOn, _chatButton.SceneObject.IsOn) = (false, false, false);
        _playerSign.SetupSign(0);
        SetButton(0, "", null);
        SetButton(1, "", null);
    }

    public void ShowMessage(string text) => _message.Value = text;

    public void ShowPost(int privilege)
    {
        _privilegeHelper.SceneObject.IsOn = true;
        _privilegeHelper.Setup((GuildPrivilege)privilege);
    }

    /// <summary>Shows the title that the player wears.</summary>
    public void ShowSign() => _playerSign.SetupSign(Community.dicHUD.GetValueOrDefault(PlayerId)?.m_TitleNumber ?? 0);

    /// <summary>What the player has given into the donation box.</summary>
    public void ShowDonation(int coppers)
    {
        _donation.IsOn = true;
        _donateScore.Value = coppers.Grouped();
    }

    /// <summary>Friends can be written to from here.</summary>
    public void ShowChat()
    {
        _chatButton.SceneObject.IsOn = Save.Setting.Community && !Player.CheckPlayerIsSelf(PlayerId);
        _chatButton.Interactable = Community.dicFriend.ContainsKey(PlayerId);
        _newChatFlag.IsOn = Community.OnGetFriendChatIconFlag(PlayerId);
    }

    /// <summary>Names one of the two buttons; without a name it isn't there.</summary>
    public void SetButton(int place, string key, Action? press)
    {
        (_buttons[place].SceneObject.IsOn, _presses[place]) = (key.Length > 0, press);
        if (key.Length > 0) _buttonTexts[place].Key = key;
        // Without the first one there is more room for words.
        if (place == 0) _message.SceneObject.Rect!.SizeDelta = _message.SceneObject.Rect.SizeDelta with { X = key.Length > 0 ? 416 : 560 };
    }

    public void OnPress(int place) => _presses[place]?.Invoke();

    public void OnClickPrivateChatBtn()
    {
        ChatHelper.Instance.MarkRead(PlayerId);
        ShowChat();
        UI.Open(FriendScreens.Chat, chat => chat.Setup(PlayerId, _playerName.Value));
    }
}
