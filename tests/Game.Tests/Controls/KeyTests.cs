namespace Varno.Game.Tests;

public class KeyTests : EngineFixture
{
    private static string KeyOf(ButtonId id, bool gamepad = false) => KeyInput.KeyOf(id.ToString(), gamepad);

    [Fact]
    public void A_fresh_install_plays_at_once_and_choices_last()
    {
        InputManager input = InputManager.Instance;
        Assert.Equal(("S", "JoystickButton0", "Left", "Joy Axis 1-"),
            (KeyOf(ButtonId.JUMP), KeyOf(ButtonId.JUMP, true), KeyOf(ButtonId.LEFT), KeyOf(ButtonId.LEFT, true)));

        // Whoever has no keyboard at hand isn't kept there.
        KeyInput.Capture("JUMP", false, "Keyboard");
        Keyboard.Feed("JoystickButton5", true);
        Keyboard.Feed("JoystickButton5", false);
        Frames(2);
        Assert.Equal(("S", false), (KeyOf(ButtonId.JUMP), KeyInput.IsCapturing));

        // The dash and the jump swap their keys, and nothing else happens on that stroke.
        KeyInput.Capture("JUMP", false, "Keyboard");
        Keyboard.Feed("D", true);
        Frames();
        Assert.Equal(("D", "S", "JoystickButton1", false), (KeyOf(ButtonId.JUMP), KeyOf(ButtonId.DASH), KeyOf(ButtonId.DASH, true), Keyboard.Pressed("D")));

        EngineObject.RemoveNow(input.SceneObject);
        Prefs.Flush();
        Statics.Reset();
        EngineHost.Start(new EngineOptions { Profile = Folder });
        InputManager.Instance.UpdateMapping();
        Assert.Equal(("D", "S", "A"), (KeyOf(ButtonId.JUMP), KeyOf(ButtonId.DASH), KeyOf(ButtonId.SHOOT)));

        InputManager.Instance.SetupDefaultAll(keepKeyboard: true, keepGamepad: false, GamepadType.PS4_Wired);
        Assert.Equal(("D", "JoystickButton1"), (KeyOf(ButtonId.JUMP), KeyOf(ButtonId.JUMP, true)));
    }

    [Fact]
    public void A_key_that_has_shot_neither_stops_the_fight_nor_says_yes()
    {
        InputManager.Instance.SetupDefaultAll(false, false, GamepadType.XInput);
        InputManager.Capture(ButtonId.SHOOT, gamepad: false);
        Keyboard.Feed("Enter", true);
        Frames();
        Keyboard.Feed("Enter", false);
        Frames();
        Keyboard.Feed("A", true);
        Frames();
        Assert.Equal(("Enter", false, false), (KeyOf(ButtonId.SHOOT), InputManager.IsStartPressed(), InputManager.IsYesPressed()));
    }

    [Fact]
    public void Buttons_look_as_on_the_gamepad_in_hand()
    {
        foreach (string make in new[] { "xbox", "ns" }) Theme.AddPicture($"icon_controller_{make}_Btn_Down", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"/>""");
        var told = new List<GamepadType>();
        InputManager.Instance.gamepadMappingEvent += told.Add;
        string? Jump()
        {
            Frames();
            InputManager.Instance.GetButtonIcon(ButtonId.JUMP);       // asks for the pictures
            Frames(10);
            return InputManager.Instance.GetButtonIcon(ButtonId.JUMP)?.Name;
        }
        Assert.Equal("icon_controller_xbox_Btn_Down", Jump());
        Gamepads.Signs = GamepadSigns.Nintendo;
        Assert.Equal(("icon_controller_ns_Btn_Down", GamepadType.NSPro), (Jump(), Assert.Single(told)));
        Gamepads.Signs = GamepadSigns.Xbox;
    }

    [Fact]
    public void A_gamepad_with_buttons_of_its_own_gets_them_until_a_layout_is_saved()
    {
        InputManager input = InputManager.Instance;
        RogManager pads = RogManager.Instance;
        pads.UpdateDefaultJoystickMapping("ROG Kunai Gamepad II");
        Assert.Equal("JoystickButton2", KeyOf(ButtonId.SHOOT, true));
        pads.UpdateDefaultJoystickMapping(RogManager.JoystickNames[1]);
        Assert.Equal(("JoystickButton3", "A", "None"), (KeyOf(ButtonId.SHOOT, true), KeyOf(ButtonId.SHOOT), KeyOf(ButtonId.CHIP_SWITCH, true)));

        input.SetupDefaultAll(false, false, GamepadType.XInput);
        pads.SaveJoystickSetting();
        pads.UpdateDefaultJoystickMapping(RogManager.JoystickNames[1]);
        Assert.Equal("JoystickButton2", KeyOf(ButtonId.SHOOT, true));
    }

    [Fact]
    public void Sticks_push_as_far_as_they_are_pushed_and_tremble_for_nobody()
    {
        InputManager.Instance.UpdateMapping();
        // On the way out 0.27 doesn't count yet, on the way back it still does.
        foreach ((float at, float push) in new[] { (0.27f, 0), (0.3f, 0.3f), (0.27f, 0.27f), (0.15f, 0), (0.27f, 0) })
        {
            Keyboard.Feed("Joy Axis 1+", at);
            Frames();
            Assert.Equal((push, at, false), (KeyInput.Axis(NameHash.Of("Horizontal")), KeyInput.Axis(NameHash.Of("Horizontal"), raw: true), Keyboard.Held("Joy Axis 1+")));
        }
    }
}
