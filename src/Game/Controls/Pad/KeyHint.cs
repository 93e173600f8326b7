namespace Varno.Game.Controls;

/// <summary>Tells on a button of the pad which key does the same, or which button of the gamepad or the mouse for those who play with that.</summary>
public sealed class KeyHint : Component
{
    [Bound] private Text _key = null!;
    [Bound] private Image _button = null!;

    private string _action = "", _shown = "";

    public ButtonId Action { get; private set; } = ButtonId.NONE;

    public void Init(ButtonId action) => (Action, _action) = (action, InputManager.ButtonNames[(int)action]);

    protected override void OnEnabled()
    {
        InputManager.Instance.gamepadMappingEvent += Forget;
        KeyNames.Changed += Forget;
    }

    protected override void OnDisabled()
    {
        KeyNames.Changed -= Forget;
        if (InputManager.HasInstance) InputManager.Instance.gamepadMappingEvent -= Forget;
    }

    private void Forget() => _shown = "";
    private void Forget(GamepadType _) => Forget();

    // Looked at in every frame: the player may change the keys, or take up a gamepad, at any time.
    protected override void OnFrame()
    {
        bool gamepad = InputManager.Instance.IsGamepadInUse;
        string? sign = InputManager.Instance.MouseSign(Action);
        string name = sign ?? KeyInput.KeyOf(_action, gamepad);
        if (ReferenceEquals(name, _shown)) return;
        _shown = name;
        Sprite? picture = sign is not null ? Theme.Picture(sign) : gamepad ? InputManager.Instance.GetButtonIcon(name) : null;
        (_button.Sprite, _button.ComponentEnabled) = (picture, picture is not null);
        _key.Value = picture is null && name != "None" ? KeyNames.Text(name) : "";
    }
}
