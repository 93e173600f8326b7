using Varno.Game.Controls;

namespace Varno.Screens.Controls;

/// <summary>The page on which the player chooses keys and gamepad buttons: click a field, press the new key.</summary>
public sealed class GameInputEditor : VarnoUIBase
{
    public static readonly ScreenId Id = ControlScreens.Keys;

    /// <summary>Seconds after a change on a gamepad in which no other begins: its sticks tremble, and fingers come off slowly. Whoever sets one key after the other isn't held up.</summary>
    private const float PauseAfterChange = 0.5f;

    /// <summary>Keys that stay where they are, so that every player can aim and start.</summary>
    private static readonly (string Key, ButtonId Owner)[] ReservedKeys =
        [("Enter", ButtonId.START), ("Keypad8", ButtonId.AIM_UP), ("Keypad2", ButtonId.AIM_DOWN), ("Keypad4", ButtonId.AIM_LEFT), ("Keypad6", ButtonId.AIM_RIGHT)];

    /// <summary>Keys that the system or the keyboard itself acts on.</summary>
    private static readonly string[] ForbiddenKeys = ["LeftSuper", "RightSuper", "PrintScreen", "NumLock", "ScrollLock"];

    private static readonly (GamepadKey Key, ButtonId Owner)[] ReservedButtons =
    [
        (GamepadKey.Start, ButtonId.START), (GamepadKey.Option, ButtonId.OPTION),
        (GamepadKey.AnalogR_Up, ButtonId.AIM_UP), (GamepadKey.AnalogR_Down, ButtonId.AIM_DOWN),
        (GamepadKey.AnalogR_Left, ButtonId.AIM_LEFT), (GamepadKey.AnalogR_Right, ButtonId.AIM_RIGHT),
    ];

    private static readonly GamepadKey[] ForbiddenButtons = [GamepadKey.AnalogL, GamepadKey.AnalogR, GamepadKey.Home, GamepadKey.Special];

    private enum InputType { Keyboard = 1, Gamepad = 2 }

    [Bound] private RectTransform selectionFrame = null!;
    [Bound] private MappingOptionData[] mappingOptions = null!;

    private ButtonId currentMappingButton;
    /// <summary>What the action had: whoever keeps it has changed nothing.</summary>
    private string _before = "";
    private InputType inputType = InputType.Keyboard;
    private float blockTimer;

    private static InputManager Input => InputManager.Instance;

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        Input.gamepadMappingEvent += GamepadChangeEventHandler;
        KeyInput.KeyChanged += OnKeyChangedEventHandler;
        KeyNames.Changed += UpdateAllKeysDisplay;
        UpdateAllKeysDisplay();
    }

    protected override void OnRemoved()
    {
        // It may be thrown away while a field waits, as when a friend calls.
        KeyInput.StopCapture();
        KeyInput.KeyChanged -= OnKeyChangedEventHandler;
        KeyNames.Changed -= UpdateAllKeysDisplay;
        if (InputManager.HasInstance) Input.gamepadMappingEvent -= GamepadChangeEventHandler;
        base.OnRemoved();
    }

    protected override void OnFrame()
    {
        if (blockTimer > 0) blockTimer -= GameTime.RealDelta;
    }

    public bool IsSetKeyAllowed() => blockTimer <= 0;

    public void OnSetKeyForKeyboard(ButtonId id) => Capture(id, InputType.Keyboard);
    public void OnSetKeyForGamepad(ButtonId id) => Capture(id, InputType.Gamepad);

    private void Capture(ButtonId id, InputType type)
    {
        if (!IsSetKeyAllowed()) return;
        (currentMappingButton, inputType, _before) = (id, type, KeyInput.KeyOf(Name(id), type == InputType.Gamepad));
        InputManager.Capture(id, type == InputType.Gamepad);
        UpdateAllKeysDisplay();
    }

    private static string Name(ButtonId id) => InputManager.ButtonNames[(int)id];

    /// <summary>A key was taken: it stays, unless it is needed elsewhere.</summary>
    private void OnKeyChangedEventHandler()
    {
        if (currentMappingButton == ButtonId.NONE) return;
        ButtonId changed = currentMappingButton;
        bool gamepad = inputType == InputType.Gamepad;
        currentMappingButton = ButtonId.NONE;
        string key = KeyInput.KeyOf(Name(changed), gamepad);
        bool forbidden = gamepad ? ForbiddenButtons.Contains(GamepadManager.Instance.JoystickNameToKey(Input.CurrentGamepadType, key)) : ForbiddenKeys.Contains(key);
        ButtonId owner = OwnerOf(key, gamepad);
        if (key != _before && (forbidden || owner != ButtonId.NONE && owner != changed))
        {
            KeyInput.Bind(Name(changed), gamepad, "None");
            if (!forbidden) KeyInput.Bind(Name(owner), gamepad, key);
            ShowTip(forbidden ? "KEYCONFIG_TIP_INVALID" : "KEYCONFIG_TIP");
        }
        if (gamepad && key != _before) RogManager.Instance.SaveJoystickSetting();
        UpdateAllKeysDisplay();
        if (gamepad) blockTimer = PauseAfterChange;
    }

    /// <summary>The action that a reserved key belongs to; NONE for all other keys.</summary>
    private static ButtonId OwnerOf(string key, bool gamepad)
    {
        if (!gamepad) return Array.Find(ReservedKeys, r => r.Key == key).Owner;
        GamepadType type = Input.CurrentGamepadType;
        return Array.Find(ReservedButtons, r => GamepadManager.Instance.KeyToJoystickName(type, r.Key) == key).Owner;
    }

    private static void ShowTip(string key) =>
        UI.Open(TipUI.Id, tip => tip.Setup(Texts.GetStr(key)));

    public void OnDefaultBtn()
    {
        StopCapture();
        UpdateAllKeysDisplay();
        CommonUIHelper.ConfirmForGood("KEYCONFIG_DEFAULT_CONFIRM", Restore);
    }

    public void Restore()
    {
        VarnoGameManager.TellDone("RESTORE_DEFAULT_COMPLETE");
        Input.SetupDefaultAll(false, false, Input.CurrentGamepadType);
        VirtualAnalogStick.Sensitivity = VirtualAnalogStick.UsualSensitivity;
        UpdateAllKeysDisplay();
    }

    public void OnClickCursorSetting()
    {
        StopCapture();                                         // arrows move the slider there
        UpdateAllKeysDisplay();
        UI.Open(CursorSettingUI.Id);
    }

    private void StopCapture()
    {
        KeyInput.StopCapture();
        currentMappingButton = ButtonId.NONE;
    }

    public override void OnClickCloseBtn()
    {
        KeyInput.StopCapture();
        UI.Find(CursorSettingUI.Id)?.OnClickCloseBtn();
        CloseSE = SystemSE.WINDOW_CLOSE;
        base.OnClickCloseBtn();
    }

    private void GamepadChangeEventHandler(GamepadType gamepad) => UpdateAllKeysDisplay();

    /// <summary>Brings all rows up to date, and the frame to the field that waits for its key.</summary>
    private void UpdateAllKeysDisplay()
    {
        selectionFrame.SceneObject.IsOn = false;
        foreach (MappingOptionData option in mappingOptions)
        {
            option.UpdateKeyContent();
            if (option.buttonID != currentMappingButton || currentMappingButton == ButtonId.NONE) continue;
            selectionFrame.SceneObject.IsOn = true;
            selectionFrame.Position = option.Field(inputType == InputType.Gamepad).Position;
        }
    }
}
