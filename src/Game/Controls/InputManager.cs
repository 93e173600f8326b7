namespace Varno.Game.Controls;

/// <summary>Turns pad, keyboard and gamepad into the local player's input record, once for each tick of the battle.</summary>
public sealed partial class InputManager : SceneSingleton<InputManager>, IManagedUpdateBehavior
{
    /// <summary>Thousandths of a full push that count as none: sideways, upward, and for aiming.</summary>
    private const int DeadZoneLX = 100, DeadZoneLY = 400, DeadZoneR = 400;
    private const string SavedKeysInUse = "keys_in_use";
    private const float FirstLookForPads = 0.1f, LookForPadsEvery = 5;

    // A button that is struck and let go between two ticks still counts in the next one.
    private readonly bool[] _isDown = new bool[(int)ButtonId.MAX_BUTTON_ID], _struck = new bool[(int)ButtonId.MAX_BUTTON_ID];
    /// <summary>Held for something that is over: they count again once they were let go.</summary>
    private readonly bool[] _spent = new bool[(int)ButtonId.MAX_BUTTON_ID];
    /// <summary>Pressed for the hero before a pause, even if no tick has seen it yet.</summary>
    private readonly bool[] _before = new bool[(int)ButtonId.MAX_BUTTON_ID];
    private bool _rested;
    private InputInfo? currentInputInfo;
    private GamepadSigns _signs;
    private int _lost = Gamepads.Lost;

    private static string LocalPlayer => GameServerService.Instance.PlayerIdentify;

    /// <summary>The battle's pad; none outside battles. The pad of the layout editor is another one.</summary>
    public VirtualPadSystem? VirtualPadSystem { get; private set; }
    /// <summary>The buttons over which the finger has slid.</summary>
    public List<VirtualButton> TouchChain { get; } = [];
    /// <summary>Whether the sticks of aiming buttons show; players who aim by hand want them.</summary>
    public bool ForceDisplayAnalog { get; set; }
    public bool IsJoystickConnected { get; set; }
    /// <summary>Whether the last button that was pressed lies on a gamepad.</summary>
    public bool IsGamepadInUse { get; private set; }
    /// <summary>Whether a gamepad's button has just been pressed, or a stick pushed.</summary>
    public static bool IsGamepadPressed => Keyboard.LastPressed.StartsWith("Joy", StringComparison.Ordinal);
    /// <summary>Raised when the gamepad with which somebody plays was pulled out, or has no power left.</summary>
    public event Action? GamepadLost;
    /// <summary>The player has pressed a key or a gamepad's button last, and no button on the screen. The next evening begins as this one ends.</summary>
    public bool AreKeysInUse
    {
        get;
        internal set
        {
            if (field != value) Prefs.Set(SavedKeysInUse, (field = value) ? 1 : 0);
        }
    }

    protected override void OnCreated()
    {
        (AreKeysInUse, IsMouse) = (Prefs.GetInt(SavedKeysInUse) != 0, Prefs.GetInt(SavedMouseInUse) != 0);
        UpdateMapping();
        this.HearAlways<bool>(EventManager.ID.GAME_PAUSE, paused =>
        {
            if (!paused) ForgetAnswers();
            for (ButtonId id = 0; id < ButtonId.MAX_BUTTON_ID; id++) _before[(int)id] = paused && (_struck[(int)id] || HoldsKey(id));
        });
    }

    protected override void OnEnabled() => CallLater(nameof(UpdateJoystickStatus), FirstLookForPads, LookForPadsEvery);
    protected override void OnDisabled() => CancelCalls(nameof(UpdateJoystickStatus));

    protected override void OnFrame()
    {
        // Whoever writes a name or a line plays as before.
        if (Keyboard.LastPressed.Length > 0 && !IsWriting) (IsGamepadInUse, AreKeysInUse) = (IsGamepadPressed, true);
        if (PushOfKeys() != default) _steppedAt = GameTime.RealNow;
        if (Gamepads.Lost != _lost)
        {
            _lost = Gamepads.Lost;
            if (IsGamepadInUse) GamepadLost?.Invoke();
            // Nobody can press what its signs would tell.
            IsGamepadInUse &= Gamepads.Names.Count > 0;
        }
        if (AreKeysInUse && VirtualPadSystem is not null && TouchOfFight() is { } pointer) TakeUpPad(pointer);
        Pointers.IsPutAway = AreKeysInUse && VirtualPadSystem is not null && Pointers.StillFor > MouseRests;
        if (IsMouseAtHand) FollowWheel();
        if (Gamepads.Signs == _signs) return;
        _signs = Gamepads.Signs;
        gamepadMappingEvent?.Invoke(SignsInHand);
    }

    private static bool IsWriting => UiInput.Selected?.Get<InputField>() is { IsActive: true };

    /// <summary>Whoever looks for the stick while it steps aside presses anywhere.</summary>
    private static int? TouchOfFight()
    {
        for (int i = 0; i < Pointers.All.Count; i++)
            if (Pointers.All[i] is { Pressed: true } touch && UiInput.HitTest(touch.Position) is null) return touch.Id;
        return null;
    }

    /// <summary>Reads all devices for one tick. The local hero calls it before it looks at its buttons.</summary>
    public void ManualUpdate()
    {
        if (VirtualPadSystem is not { } pad) return;
        currentInputInfo = InputStorage.Instance.GetInputInfo(LocalPlayer);
        UpdateFunc();
        if (_rested)
        {
            _rested = false;
            Array.Clear(_struck);
            ForgetAnswers();
        }
        var main = new VInt2(pad.VirtualAnalogStickInstance?.GetStickValue() ?? default);
        if (main == default) main = new(PushOfKeys());
        if (main == default) main = new(PushOfCross());
        if (main == default) main = new(StruckWay());
        if (main.sqrMagnitude < DeadZoneLX * DeadZoneLX) main = default;
        main = new(Fresh(main.x, DeadZoneLX, ButtonId.RIGHT, ButtonId.LEFT), Fresh(main.y, DeadZoneLY, ButtonId.UP, ButtonId.DOWN));
        currentInputInfo._analogStickValue[(int)AnalogSticks.MAIN] = main;
        for (ButtonId id = 0; id < ButtonId.MAX_BUTTON_ID; id++) UpdateButtonStatus(id);
        // Buttons without a stick of their own are on MAIN, which only moves.
        foreach (VirtualButton button in pad.ListVirtualButtonInstances)
            if (button.AnalogID != AnalogSticks.MAIN) Aim(button, ref currentInputInfo._analogStickValue[(int)button.AnalogID]);
    }

    /// <summary>Lets the hero stand for one tick, because a page over the fight has the keys.</summary>
    public void Rest()
    {
        InputInfo info = InputStorage.Instance.GetInputInfo(LocalPlayer);
        Array.Clear(info._analogStickValue);
        for (ButtonId id = 0; id < ButtonId.MAX_BUTTON_ID; id++) info.Step(id, false);
        _rested = true;
    }

    /// <summary>A key that has just closed a page, or ended a talk, means nothing to the hero until it was let go. Whoever runs or shoots on may.</summary>
    public void ForgetAnswers()
    {
        for (ButtonId id = ButtonId.JUMP; id <= ButtonId.CHIP_SWITCH; id++)
        {
            if (_before[(int)id] || InputStorage.Instance.IsHeld(LocalPlayer, id)) continue;
            _struck[(int)id] = false;
            if (HoldsKey(id)) _spent[(int)id] = _isDown[(int)id] = true;
        }
    }

    /// <summary>Keys that make the hero go somewhere count only when they are pressed anew.</summary>
    public void ForgetHeldKeys()
    {
        if (currentInputInfo is not { } info) return;
        foreach (ButtonId id in (ReadOnlySpan<ButtonId>)[ButtonId.UP, ButtonId.DOWN, ButtonId.LEFT, ButtonId.RIGHT, ButtonId.JUMP, ButtonId.DASH])
            _spent[(int)id] |= (ButtonStatus)info._buttonStatus[(int)id] is ButtonStatus.PRESSED or ButtonStatus.HELD;
    }

    /// <summary>What is left of a push when one of its two ways is spent.</summary>
    private int Fresh(int push, int deadZone, ButtonId forth, ButtonId back)
    {
        _spent[(int)forth] &= push > deadZone;
        _spent[(int)back] &= push < -deadZone;
        return _spent[(int)forth] || _spent[(int)back] ? 0 : push;
    }

    /// <summary>Moves one action on by a tick.</summary>
    public void UpdateButtonStatus(ButtonId btnID)
    {
        if (btnID is < 0 or >= ButtonId.MAX_BUTTON_ID || currentInputInfo is not { } info) return;
        VInt2 main = info._analogStickValue[(int)AnalogSticks.MAIN];
        bool pushed = btnID switch
        {
            ButtonId.UP => main.y > DeadZoneLY,
            ButtonId.DOWN => main.y < -DeadZoneLY,
            ButtonId.LEFT => main.x < -DeadZoneLX,
            ButtonId.RIGHT => main.x > DeadZoneLX,
            _ => false,
        };
        if (!pushed && GetVirtualButton(btnID) is { } button)
        {
            // A button that was taken away takes its key along.
            if (button is { SceneObject.IsOn: false, isFixed: false })
            {
                info._buttonStatus[(int)btnID] = (int)ButtonStatus.NONE;
                return;
            }
            pushed = button.GetButtonStatus();
        }
        bool struck = _struck[(int)btnID];
        // Struck anew since the last tick, it has to come up for one before it counts again.
        bool again = struck && info._buttonStatus[(int)btnID] is (int)ButtonStatus.PRESSED or (int)ButtonStatus.HELD;
        _struck[(int)btnID] = again;
        bool held = pushed || struck || !IsWay(btnID) && HoldsKey(btnID);
        if (btnID is not (>= ButtonId.UP and <= ButtonId.RIGHT)) _spent[(int)btnID] &= held;
        info.Step(btnID, !again && held && !_spent[(int)btnID]);
    }

    /// <summary>The stick of an aiming button, or the aiming keys while nobody touches it. Once it has left the middle, small pushes count too.</summary>
    private void Aim(VirtualButton button, ref VInt2 stick)
    {
        if (!button.AllowAnalog)
        {
            stick = default;
            return;
        }
        Vector2 push = button.GetRelativeStickValue();
        if (push == default) push = PushOfAim();
        stick = new(push);
        if (stick.sqrMagnitude >= DeadZoneR * DeadZoneR) button.ActivateAnalog = true;
        else if (!button.ActivateAnalog) stick = default;
        else if (!button.GetButtonStatus() && stick != default) button.ActivateAnalog = false;
        button.SetAnalogVisible(button.GetButtonStatus() && button.ActivateAnalog && ForceDisplayAnalog);
    }

    /// <summary>Watches between the ticks, which are slower than frames.</summary>
    public void UpdateFunc()
    {
        for (ButtonId id = 0; id < ButtonId.MAX_BUTTON_ID; id++)
        {
            VirtualButton? button = GetVirtualButton(id);
            bool isThere = button is not { SceneObject.IsOn: false, isFixed: false };
            bool down = isThere && (IsWay(id) ? HoldsWay(id) : HoldsKey(id) || button?.GetButtonStatus() == true);
            bool isNew = down && !_isDown[(int)id];
            _struck[(int)id] = isThere && (_struck[(int)id] || isNew);
            _spent[(int)id] &= !isNew;
            _isDown[(int)id] = down;
        }
    }

    /// <summary>The next tick finds an action as if its key had just been touched.</summary>
    public void Strike(ButtonId id) => _struck[(int)id] = true;

    /// <summary>Lets go of every button on the screen. Keys go on as they were: one that is still down isn't struck anew, or a pause would make heroes jump.</summary>
    public void ClearManualInput()
    {
        Array.Clear(_struck);
        if (VirtualPadSystem is not { } pad) return;
        int[] status = InputStorage.Instance.GetInputInfo(LocalPlayer)._buttonStatus;
        foreach (VirtualButton button in pad.ListVirtualButtonInstances)
        {
            if (button.GetButtonStatus()) status[(int)button.KeyMapping] = (int)ButtonStatus.NONE;
            button.ClearButton();
        }
    }

    public void AddTouchChain(VirtualButton vBtn)
    {
        if (TouchChain.Contains(vBtn)) return;
        TouchChain.Add(vBtn);
        InputStorage.Instance.GetInputInfo(LocalPlayer).TouchChainCount = (byte)TouchChain.Count;
    }

    public void ClearTouchChain()
    {
        foreach (VirtualButton button in TouchChain)
            if (Exists(button)) button.ClearButton();
        TouchChain.Clear();
        InputStorage.Instance.GetInputInfo(LocalPlayer).TouchChainCount = 0;
    }
}
