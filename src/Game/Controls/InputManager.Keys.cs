namespace Varno.Game.Controls;

/// <summary>Which keys and gamepad buttons do what.</summary>
public sealed partial class InputManager
{
    private const string None = "None", LowerButton = "JoystickButton0", RightButton = "JoystickButton1", StartButton = "JoystickButton7";
    /// <summary>So far from its middle a stick may stand that nobody touches, its makers say.</summary>
    private const float LeftAlone = 0.25f;

    /// <summary>Arrows under the right hand and actions under the left, or a gamepad.</summary>
    private static readonly (ButtonId Action, string Keyboard, GamepadKey Gamepad)[] DefaultKeys =
    [
        (ButtonId.UP, "Up", GamepadKey.AnalogL_Up), (ButtonId.DOWN, "Down", GamepadKey.AnalogL_Down),
        (ButtonId.LEFT, "Left", GamepadKey.AnalogL_Left), (ButtonId.RIGHT, "Right", GamepadKey.AnalogL_Right),
        (ButtonId.AIM_UP, "Keypad8", GamepadKey.AnalogR_Up), (ButtonId.AIM_DOWN, "Keypad2", GamepadKey.AnalogR_Down),
        (ButtonId.AIM_LEFT, "Keypad4", GamepadKey.AnalogR_Left), (ButtonId.AIM_RIGHT, "Keypad6", GamepadKey.AnalogR_Right),
        (ButtonId.SHOOT, "A", GamepadKey.Btn_Left), (ButtonId.JUMP, "S", GamepadKey.Btn_Down), (ButtonId.DASH, "D", GamepadKey.Btn_Right),
        (ButtonId.SKILL0, "Q", GamepadKey.TriggerL1), (ButtonId.SKILL1, "E", GamepadKey.TriggerL2), (ButtonId.FS_SKILL, "F", GamepadKey.Btn_Up),
        (ButtonId.START, "Enter", GamepadKey.Start), (ButtonId.OPTION, "Escape", GamepadKey.Option),
        (ButtonId.SELECT, "R", GamepadKey.TriggerR1), (ButtonId.CHIP_SWITCH, "C", GamepadKey.TriggerR2),
    ];

    private static readonly (string Key, Vector2 Way)[] Arrows = [("Up", Vector2.UnitY), ("Down", -Vector2.UnitY), ("Left", -Vector2.UnitX), ("Right", Vector2.UnitX)];

    /// <summary>The gamepad's cross, in the order of the four actions that move.</summary>
    private static readonly (string Key, Vector2 Way)[] Cross =
        [("Joy Axis 7+", Vector2.UnitY), ("Joy Axis 7-", -Vector2.UnitY), ("Joy Axis 6-", -Vector2.UnitX), ("Joy Axis 6+", Vector2.UnitX)];

    /// <summary>The names of the actions by their number, as the key settings know them.</summary>
    public static readonly string[] ButtonNames = [.. Enum.GetNames<ButtonId>().Take((int)ButtonId.MAX_BUTTON_ID)];

    private static readonly int[] ButtonHash = [.. ButtonNames.Select(NameHash.Of)];
    private static readonly int HorizontalHash = NameHash.Of("Horizontal"), VerticalHash = NameHash.Of("Vertical"),
        HorizontalHash2 = NameHash.Of("Horizontal2"), VerticalHash2 = NameHash.Of("Vertical2");

    /// <summary>Raised with the kind of gamepad when another one is in use.</summary>
    public event Action<GamepadType>? gamepadMappingEvent;

    /// <summary>The layout in which the engine names the buttons of every gamepad.</summary>
    public string currentGamepad { get; set; } = GamepadManager.XInputName;

    public GamepadType CurrentGamepadType => GamepadManager.Instance.GamepadNameToGamepadType(currentGamepad);

    /// <summary>Makes all actions and axes known. On a fresh install every action has its usual key, so that the first battle can be played.</summary>
    public void UpdateMapping()
    {
        bool fresh = !ButtonNames.Any(KeyInput.HasChoice);
        foreach (string name in ButtonNames)
            if (!KeyInput.Knows(name)) KeyInput.Define(name, None);
        KeyInput.DefineAxis("Horizontal", nameof(ButtonId.LEFT), nameof(ButtonId.RIGHT), LeftAlone);
        KeyInput.DefineAxis("Vertical", nameof(ButtonId.UP), nameof(ButtonId.DOWN), 0.6f);
        KeyInput.DefineAxis("Horizontal2", nameof(ButtonId.AIM_LEFT), nameof(ButtonId.AIM_RIGHT), 0.4f);
        KeyInput.DefineAxis("Vertical2", nameof(ButtonId.AIM_UP), nameof(ButtonId.AIM_DOWN), 0.4f);
        if (fresh) SetupDefaultAll(false, false, CurrentGamepadType);
    }

    /// <summary>Gives every action its usual keyboard key and gamepad button, but for the half that is kept.</summary>
    public void SetupDefaultAll(bool keepKeyboard, bool keepGamepad, GamepadType gamepad)
    {
        foreach ((ButtonId action, string key, GamepadKey button) in DefaultKeys)
        {
            string name = ButtonNames[(int)action];
            KeyInput.Bind(name, keepKeyboard ? KeyInput.KeyOf(name, false) : key,
                keepGamepad ? KeyInput.KeyOf(name, true) : GamepadManager.Instance.KeyToJoystickName(gamepad, button));
        }
    }

    /// <summary>The picture of the gamepad button that an action has, or none.</summary>
    public Sprite? GetButtonIcon(ButtonId buttonID) => GetButtonIcon(KeyInput.KeyOf(ButtonNames[(int)buttonID], true));

    /// <summary>Shows the gamepad button that an action has: its picture, or its name where there is none.</summary>
    public void ShowGamepadButton(ButtonId action, Text text, Image image)
    {
        string name = ButtonNames[(int)action];
        Sprite? picture = KeyInput.IsCapturingFor(name, true) ? null : GetButtonIcon(action);
        (image.Sprite, image.SceneObject.IsOn) = (picture, picture is not null);
        text.Value = picture is null ? KeyInput.TextOf(name, true) : "";
    }

    /// <summary>The picture of a button as it looks on the gamepad in the player's hands.</summary>
    public Sprite? GetButtonIcon(string joystickName) =>
        GamepadManager.Instance.GetGamepadKeyIcon(SignsInHand, GamepadManager.Instance.JoystickNameToKey(CurrentGamepadType, joystickName));

    private static GamepadType SignsInHand => Gamepads.Signs switch
    {
        GamepadSigns.PlayStation => GamepadType.PS4_Wired,
        GamepadSigns.Nintendo => GamepadType.NSPro,
        _ => GamepadType.XInput,
    };

    /// <summary>Takes the next key, or gamepad button, for an action. Escape keeps the old one, except where it is the usual key itself. Start never gets the old one: a key that has just shot would stop the fight, and say yes on pages.</summary>
    public static void Capture(ButtonId action, bool gamepad) =>
        KeyInput.Capture(ButtonNames[(int)action], gamepad, gamepad ? "Gamepad" : "Keyboard", action == ButtonId.OPTION && !gamepad ? "" : "Escape", nameof(ButtonId.START));

    /// <summary>Whether an action's key is down. Directions count through their axes only.</summary>
    public static bool GetKey(int hashCode) => !IsWay((ButtonId)Array.IndexOf(ButtonHash, hashCode)) && KeyInput.Held(hashCode);

    private static bool IsWay(ButtonId id) => id is >= ButtonId.UP and <= ButtonId.RIGHT;

    /// <summary>Whether the key of any action has just been pressed, or the mouse's button that jumps or shoots.</summary>
    public static bool IsAnyPressed() => Array.Exists(ButtonHash, KeyInput.Pressed) || IsMousePressed(ButtonId.JUMP) || IsMousePressed(ButtonId.SHOOT);

    /// <summary>Whether one of an action's two keys has just been pressed.</summary>
    public static bool IsPressed(ButtonId action) => KeyInput.Pressed(ButtonHash[(int)action]);

    /// <summary>Whether the key that stops a fight, and lets it go on, has just been pressed.</summary>
    public static bool IsStartPressed() => IsPressed(ButtonId.START);

    /// <summary>Whether a key that says yes has just been pressed. Whoever types means the text, and a space bar that jumps or shoots was often meant for the fight.</summary>
    public static bool IsYesPressed() => !IsTyping && (IsStartPressed() || Keyboard.Pressed("Enter") || Keyboard.Pressed("KpEnter") || Keyboard.Pressed("Space") && !KeyInput.IsTaken("Space"));

    /// <summary>Whether a key has just been pressed that does the only thing there is to do: one that says yes, or the space bar, also if it jumps.</summary>
    public static bool IsOnlyWayPressed() => IsYesPressed() || IsPadYesPressed() || !IsTyping && Keyboard.Pressed("Space");

    /// <summary>Whether a key that goes on has just been pressed, where a tap anywhere would do the same.</summary>
    public static bool IsGoOnPressed() => IsOnlyWayPressed() || !IsTyping && (IsPressed(ButtonId.JUMP) || IsMousePressed(ButtonId.JUMP));

    /// <summary>Whether a key that goes back has just been pressed. Escape does even for somebody who has given the pause another key; Enter never does, also when the pause has got it from Start.</summary>
    public static bool IsBackPressed() => Keyboard.Pressed("Escape") || !IsTyping && IsPressed(ButtonId.OPTION) && !IsYesPressed();

    /// <summary>Whether an action's button on the gamepad has just been pressed.</summary>
    public static bool IsPadPressed(ButtonId action) => IsPadPressed(KeyInput.KeyOf(ButtonNames[(int)action], true));

    /// <summary>Whether the gamepad's button that says yes on pages has just been pressed: A, or the cross, whatever it does in a fight.</summary>
    public static bool IsPadYesPressed() => IsPadPressed(IsNintendo ? RightButton : LowerButton);

    /// <summary>Whether the one that goes back there has just been pressed: B, or the circle.</summary>
    public static bool IsPadBackPressed() => IsPadPressed(IsNintendo ? LowerButton : RightButton);

    /// <summary>Whether Start has, which sets out there.</summary>
    public static bool IsPadStartPressed() => IsPadPressed(StartButton);

    private static bool IsPadPressed(string button) => !KeyInput.IsCapturing && Keyboard.Pressed(button);

    /// <summary>Its A and B lie the other way round.</summary>
    private static bool IsNintendo => Gamepads.Signs == GamepadSigns.Nintendo;

    /// <summary>Where the arrows, the keys that move the hero, or a gamepad's cross or stick point to outside of a fight: one of four ways, or none. A stick that trembles, or is held askew, keeps the way that it had before.</summary>
    public static Vector2 PushedWay(Vector2 before = default)
    {
        const float Clearly = 1.5f;
        if (IsTyping) return default;
        Vector2 push = PushOfKeys() + PushOfCross(inFight: false);
        foreach ((string key, Vector2 way) in Arrows)
            if (Keyboard.Held(key)) push = way;
        (float aside, float up) = (MathF.Abs(push.X), MathF.Abs(push.Y));
        if (MathF.Max(aside, up) < (before == default ? 0.5f : 0.4f)) return default;
        return aside * (before.X != 0 ? Clearly : 1) > up * (before.Y != 0 ? Clearly : 1) ? new(MathF.Sign(push.X), 0) : new(0, MathF.Sign(push.Y));
    }

    private static bool IsTyping => KeyInput.IsCapturing || UiInput.Selected?.Get<InputField>() is { IsActive: true };

    /// <summary>Whether any action's key is held.</summary>
    public static bool IsAnyKeyDown() => Array.Exists(ButtonHash, GetKey);

    public static float GetAxis(int hashCode) => KeyInput.Axis(hashCode);

    /// <summary>Where the keys that move the hero, or a stick, point to. The axis counts downwards.</summary>
    private static Vector2 PushOfKeys() => new(GetAxis(HorizontalHash), -GetAxis(VerticalHash));

    /// <summary>Where the keys that aim, or the other stick, point to. It counts from the same distance all around: two ways by themselves would leave no angle between level and steep.</summary>
    private static Vector2 PushOfAim()
    {
        Vector2 push = new(KeyInput.Axis(HorizontalHash2, raw: true), -KeyInput.Axis(VerticalHash2, raw: true));
        return push.Length() * 1000 < DeadZoneR ? default : push;
    }

    /// <summary>Many players steer with a gamepad's cross. It moves the hero beside the stick, unless the player gave its buttons another job there.</summary>
    private static Vector2 PushOfCross(bool inFight = true)
    {
        Vector2 push = default;
        foreach ((string key, Vector2 way) in Cross)
            if (Keyboard.Held(key) && !(inFight && KeyInput.IsTaken(key))) push += way;
        return push;
    }

    /// <summary>Whether one of the four ways is held, and not the opposite one, too: together they are none. Whoever turns round so strikes the new way once.</summary>
    private static bool HoldsWay(ButtonId id) => IsDown(id) && !IsDown(ButtonId.UP + ((id - ButtonId.UP) ^ 1));

    /// <summary>By a key or the cross. Sticks don't count: pushed slowly, one would seem to be struck a second time.</summary>
    private static bool IsDown(ButtonId id)
    {
        string key = KeyInput.KeyOf(ButtonHash[(int)id], false), button = KeyInput.KeyOf(ButtonHash[(int)id], true), cross = Cross[id - ButtonId.UP].Key;
        return !IsStick(key) && Keyboard.Held(key) || !IsStick(button) && Keyboard.Held(button) || Keyboard.Held(cross) && !KeyInput.IsTaken(cross);
    }

    private static bool IsStick(string key) => key.StartsWith("Joy Axis ", StringComparison.Ordinal) && key[^2] < '6';

    /// <summary>A key that was only touched since the last tick turns the hero, too.</summary>
    private Vector2 StruckWay()
    {
        float Push(ButtonId id) => _struck[(int)id] && !_isDown[(int)id] ? 1 : 0;
        return new(Push(ButtonId.RIGHT) - Push(ButtonId.LEFT), Push(ButtonId.UP) - Push(ButtonId.DOWN));
    }

    /// <summary>Looks for gamepads that were plugged in or pulled out.</summary>
    public void UpdateJoystickStatus()
    {
        string first = Gamepads.Names.Count > 0 ? Gamepads.Names[0] : "";
        if (first.Length > 0 && !IsJoystickConnected) RogManager.Instance.UpdateDefaultJoystickMapping(first);
        IsJoystickConnected = first.Length > 0;
    }
}
