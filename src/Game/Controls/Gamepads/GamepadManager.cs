namespace Varno.Game.Controls;

/// <summary>Knows the buttons of several makes of gamepad: what each is called, what it looks like, and which one of another make lies in the same place.</summary>
public sealed class GamepadManager : SceneSingleton<GamepadManager>
{
    public const string JOYSTICK_BUTTON_NAME = "JoystickButton", JOYSTICK_AXIS_NAME = "Joy Axis ", XInputName = "XInput Controller";
    private const string BUTTON = "Button", AXIS = "Axis ", IconFolder = "texture/2d/icon/steam/";

    private readonly Dictionary<GamepadType, GamepadData> gamepadDataList = new()
    {
        // Face buttons up, down, left, right; R1 R2 L1 L2; stick clicks; start, option, home, special. Then the axes of both sticks and the arrows.
        [GamepadType.XInput] = new("icon_controller_xbox", "3 0 2 1 5 3+ 4 3- 8 9 7 6 - -", [1, 2, 4, 5, 6, 7]),
        [GamepadType.PS4_Wired] = new("icon_controller_ps", "3 1 0 2 5 7 4 6 10 11 9 8 12 13", [1, 2, 3, 6, 7, 8]),
        [GamepadType.PS4_Wireless] = new("icon_controller_ps", "3 1 0 2 5 7 4 6 10 11 9 8 12 13", [1, 3, 4, 7, 8, 9]),
        [GamepadType.NSPro] = new("icon_controller_ns", "3 0 2 1 5 7 4 6 10 11 9 8 12 13", [2, 4, 7, 8, 9, 10]),
    };

    private readonly Dictionary<GamepadType, string> gamepadNameList = new()
    {
        [GamepadType.Xbox] = "Xbox Controller", [GamepadType.XboxOne] = "Xbox One Controller", [GamepadType.PS4_Wired] = "PlayStation 4 Controller Wired",
        [GamepadType.PS4_Wireless] = "PlayStation 4 Controller Wireless", [GamepadType.NSPro] = "Nintendo Switch Pro Controller", [GamepadType.XInput] = XInputName,
    };

    private readonly HashSet<GamepadData> _withIcons = [];

    public GamepadManager() => gamepadDataList[GamepadType.Xbox] = gamepadDataList[GamepadType.XboxOne] = new("icon_controller_xbox");

    public GamepadKey JoystickNameToKey(GamepadType gamepadType, string joystickName) =>
        gamepadDataList.GetValueOrDefault(gamepadType)?.GetGamepadKey(RebuildJoystickName(joystickName)) ?? GamepadKey.Unknown;

    public string KeyToJoystickName(GamepadType gamepadType, GamepadKey key) => gamepadDataList.GetValueOrDefault(gamepadType)?.GetJoystickName(key) ?? "None";

    public GamepadType GamepadNameToGamepadType(string gamepadName)
    {
        foreach ((GamepadType type, string name) in gamepadNameList)
            if (name == gamepadName) return type;
        return GamepadType.Unknown;
    }

    public Sprite? GetGamepadKeyIcon(GamepadType gamepadType, GamepadKey key)
    {
        if (!gamepadDataList.TryGetValue(gamepadType, out GamepadData? data)) return null;
        if (_withIcons.Add(data)) LoadIcons(data);
        return data.GetKeyIcon(key);
    }

    /// <summary>The name that a button has on any pad: "Joystick1Button3" becomes "JoystickButton3". Keys of the keyboard have none.</summary>
    public static string RebuildJoystickName(string joystickName)
    {
        if (joystickName.LastIndexOf(BUTTON, StringComparison.Ordinal) is >= 0 and int b) return JOYSTICK_BUTTON_NAME + joystickName[(b + BUTTON.Length)..];
        if (joystickName.LastIndexOf(AXIS, StringComparison.Ordinal) is >= 0 and int a) return JOYSTICK_AXIS_NAME + joystickName[(a + AXIS.Length)..];
        return "";
    }

    private void LoadIcons(GamepadData data)
    {
        string bundle = IconFolder + data.IconSet;
        string Name(GamepadKey key) => data.IconSet + "_" + key;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(bundle, Name(GamepadKey.Btn_Up), _ =>
        {
            for (GamepadKey key = 0; key < GamepadKey.MaxCount; key++)
                data.icons[key] = AssetsBundleManager.Instance.GetAssetSync<Sprite>(bundle, Name(key)) ?? Theme.Picture(Name(key));
            KeyNames.Renew();
        }, AssetsBundleManager.AssetKeepMode.KEEP_ALWAYS);
    }
}
