namespace Varno.Game;

/// <summary>Tells on a button of the pad which key does the same, or which gamepad button for those who hold one.</summary>
public sealed class KeyHint : Component
{
    private const int LookAgain = 30;

    [Bound] private Text _key = null!;
    [Bound] private Image _button = null!;

    private string _action = "", _shown = "";

    public void Init(ButtonId action) => _action = InputManager.ButtonNames[(int)action];

    // Looked at in every frame: the keys, the gamepad and the pictures may all change while a battle waits.
    protected override void OnFrame()
    {
        bool gamepad = InputManager.Instance.IsGamepadInUse;
        string name = KeyInput.KeyOf(_action, gamepad);
        bool waitsForPicture = gamepad && !_button.ComponentEnabled && GameTime.Frame % LookAgain == 0;
        if (ReferenceEquals(name, _shown) && !waitsForPicture) return;
        _shown = name;
        Sprite? picture = gamepad ? GamepadManager.Instance.GetGamepadKeyIcon(InputManager.Instance.CurrentGamepadType, name) : null;
        (_button.Sprite, _button.ComponentEnabled) = (picture, picture is not null);
        _key.Value = picture is null && name != "None" ? KeyNames.Text(name) : "";
    }
}
