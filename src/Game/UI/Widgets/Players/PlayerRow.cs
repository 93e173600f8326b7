using Varno.Game.Friends;

namespace Varno.Game;

/// <summary>Another player in a list: portrait, name, level, sign, power, whether they are there, and what can be done.</summary>
public sealed class PlayerRow : Component
{
    [Bound] private PlayerIconBase portrait = null!;
    [Bound] private CommonSignBase sign = null!;
    [Bound] private Text textName = null!, textLevel = null!, textPower = null!;
    [Bound] private OnlineStatusHelper online = null!;
    [Bound] private Button[] buttons = [];
    [Bound] private Text[] buttonTexts = [];

    [Bound] private SceneObject facts = null!;
    [Bound] private Text textWords = null!;

    private readonly Action?[] _presses = new Action?[3];

    /// <param name="busy">What the player is doing, as the community tells it; null where nobody asked.</param>
    public void Setup(SocketPlayerHUD player, int? busy = null, Callback? portraitClicked = null)
    {
        portrait.Setup(player.m_IconNumber, portraitClicked);
        sign.SetupSign(player.m_TitleNumber);
        textName.Value = Player.NameOf(player.m_Name);
        textLevel.Value = Texts.GetStr("HOME_LEVEL", player.m_Level);
        textPower.Value = player.m_Power.Grouped();
        online.SceneObject.IsOn = busy is not null;
        if (busy is { } doing) online.SetOnlineStatus(doing);
        Say("");
        for (int place = 0; place < _presses.Length; place++) SetButton(place, "", null);
    }

    /// <summary>Where a menu about the player may open.</summary>
    public Vector3 PortraitPlace => portrait.Transform.Position;

    /// <summary>Shows something that the player wrote, in the place of sign and power.</summary>
    public void Say(string words) => (textWords.Value, facts.IsOn) = (words, words.Length == 0);

    /// <summary>Names one of the buttons, from left to right: the main one and two plain ones. Without an action it can't be pressed, without a name it isn't there.</summary>
    public void SetButton(int place, string key, Action? press)
    {
        // In this order: one that is there already would fade out and in again whenever its row is set up anew.
        (buttons[place].Interactable, buttons[place].SceneObject.IsOn, _presses[place]) = (press is not null, key.Length > 0, press);
        if (key.Length > 0) buttonTexts[place].Key = key;
    }

    public void OnPress(int place) => _presses[place]?.Invoke();
}
