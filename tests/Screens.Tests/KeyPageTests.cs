using Varno.Game.Controls;
using Varno.Screens.Controls;

namespace Varno.Screens.Tests;

public class KeyPageTests : EngineFixture
{
    private const string Row = """
        <box class="MappingOptionData" id="mappingOptions" buttonID="{0}">
          <label id="textName"/><box><label id="textKeyboard"/></box><box><label id="textGamepad"/><image id="imageGamepad"/></box>
        </box>
        """;

    private readonly GameInputEditor _page;

    public KeyPageTests()
    {
        string rows = string.Concat(new[] { "JUMP", "DASH", "START", "AIM_UP" }.Select(a => Row.Replace("{0}", a)));
        Layouts.Add("KeyPage.layout", $"""<screen class="GameInputEditor">{rows}<box id="selectionFrame"/></screen>""");
        _page = Layouts.Create<GameInputEditor>("KeyPage", UIManager.Instance.UI_Parent)!;
        _page.Setup();
        Frames();
    }

    private static string KeyOf(ButtonId id, bool gamepad) => KeyInput.KeyOf(id.ToString(), gamepad);

    private void Choose(ButtonId id, string key)
    {
        bool gamepad = key.StartsWith("Joy", StringComparison.Ordinal);
        if (gamepad) _page.OnSetKeyForGamepad(id);
        else _page.OnSetKeyForKeyboard(id);
        Keyboard.Feed(key, true);
        Frames();
        Keyboard.Feed(key, false);
        Frames();
    }

    [Theory]
    [InlineData(ButtonId.JUMP, "K", "K", ButtonId.DASH, "D")]
    [InlineData(ButtonId.JUMP, "D", "D", ButtonId.DASH, "S")]
    [InlineData(ButtonId.JUMP, "ScrollLock", "None", ButtonId.DASH, "D")]
    [InlineData(ButtonId.JUMP, "Keypad8", "None", ButtonId.AIM_UP, "Keypad8")]
    [InlineData(ButtonId.START, "Enter", "Enter", ButtonId.DASH, "D")]
    [InlineData(ButtonId.JUMP, "Escape", "S", ButtonId.OPTION, "Escape")]
    [InlineData(ButtonId.OPTION, "Escape", "Escape", ButtonId.DASH, "D")]
    [InlineData(ButtonId.OPTION, "S", "S", ButtonId.JUMP, "None")]
    [InlineData(ButtonId.JUMP, "JoystickButton1", "JoystickButton1", ButtonId.DASH, "None")]
    [InlineData(ButtonId.JUMP, "JoystickButton7", "None", ButtonId.START, "JoystickButton7")]
    [InlineData(ButtonId.JUMP, "JoystickButton9", "None", ButtonId.DASH, "JoystickButton1")]
    public void Keys_go_where_they_may(ButtonId action, string key, string gets, ButtonId other, string keeps)
    {
        Choose(action, key);
        bool gamepad = key.StartsWith("Joy", StringComparison.Ordinal);
        Assert.Equal((gets, keeps), (KeyOf(action, gamepad), KeyOf(other, gamepad)));
    }

    [Fact]
    public void Buttons_that_were_chosen_stay_when_the_gamepad_is_plugged_in_again()
    {
        RogManager.Instance.UpdateDefaultJoystickMapping(RogManager.JoystickNames[0]);
        Choose(ButtonId.JUMP, "JoystickButton2");
        RogManager.Instance.UpdateDefaultJoystickMapping(RogManager.JoystickNames[0]);
        Assert.Equal("JoystickButton2", KeyOf(ButtonId.JUMP, true));
    }

    /// <summary>Arrows lead from field to field.</summary>
    [Fact]
    public void The_key_that_is_chosen_does_nothing_else()
    {
        _page.OnSetKeyForKeyboard(ButtonId.JUMP);
        Keyboard.Feed("Right", true);
        Frames(3);
        Assert.Equal(("Right", Vector2.Zero), (KeyOf(ButtonId.JUMP, false), InputManager.PushedWay()));
        Keyboard.Feed("Right", false);
        Frames();
        Keyboard.Feed("Right", true);
        Frames();
        Assert.Equal(Vector2.UnitX, InputManager.PushedWay());
        Keyboard.Feed("Right", false);
        Frames();
    }

    /// <summary>Whoever follows a friend's call meanwhile sets out with the next key.</summary>
    [Fact]
    public void A_page_that_is_thrown_away_takes_no_key_any_more()
    {
        _page.OnSetKeyForKeyboard(ButtonId.JUMP);
        EngineObject.Remove(_page.SceneObject);
        Frames();
        Keyboard.Feed("Enter", true);
        Frames();
        Assert.Equal(("S", true), (KeyOf(ButtonId.JUMP, false), InputManager.IsYesPressed()));
    }

    /// <summary>Two actions swap their keys: the pause then has Enter.</summary>
    [Fact]
    public void Enter_never_goes_back()
    {
        Choose(ButtonId.OPTION, "P");
        Choose(ButtonId.START, "P");
        Keyboard.Feed("Enter", true);
        Frames();
        Assert.Equal(("Enter", true, false), (KeyOf(ButtonId.OPTION, false), InputManager.IsYesPressed(), InputManager.IsBackPressed()));
        Keyboard.Feed("Enter", false);
        Frames();
    }

    /// <summary>Whoever strikes everything twice would lose his jump.</summary>
    [Fact]
    public void The_key_that_has_chosen_a_field_is_only_taken_after_a_rest()
    {
        Pointers.Lead(default);
        Strike();
        _page.OnSetKeyForGamepad(ButtonId.DASH);
        Strike();
        Assert.Equal(("JoystickButton0", "JoystickButton1"), (KeyOf(ButtonId.JUMP, true), KeyOf(ButtonId.DASH, true)));
        Frames(31);
        Strike();
        Assert.Equal("JoystickButton0", KeyOf(ButtonId.DASH, true));

        void Strike()
        {
            Keyboard.Feed("JoystickButton0", true);
            Frames();
            Keyboard.Feed("JoystickButton0", false);
            Frames();
        }
    }

    /// <summary>The keys that move the hero lead through pages as well, and so do both a gamepad's stick and its cross.</summary>
    [Theory]
    [InlineData(ButtonId.UP, "Joy Axis 7+", 1)]
    [InlineData(ButtonId.DOWN, "Joy Axis 7-", -1)]
    public void Up_is_up_on_every_device(ButtonId action, string cross, int up)
    {
        KeyInput.Bind(action.ToString(), "K", KeyOf(action, true));
        // Whatever the cross does in fights.
        KeyInput.Bind(nameof(ButtonId.SKILL0), "Q", cross);
        foreach (string key in (string[])["K", KeyOf(action, true), cross])
        {
            Keyboard.Feed(key, true);
            Frames();
            Assert.Equal((key, up * Vector2.UnitY), (key, InputManager.PushedWay()));
            Keyboard.Feed(key, false);
            Frames();
        }
    }

    [Fact]
    public void Another_change_waits_a_moment_on_a_gamepad_and_the_usual_keys_come_back()
    {
        Choose(ButtonId.JUMP, "K");
        Choose(ButtonId.JUMP, "L");
        Assert.Equal("L", KeyOf(ButtonId.JUMP, false));
        Choose(ButtonId.JUMP, "JoystickButton4");
        Choose(ButtonId.JUMP, "JoystickButton5");
        Assert.Equal("JoystickButton4", KeyOf(ButtonId.JUMP, true));
        Frames(31);
        Choose(ButtonId.JUMP, "JoystickButton5");
        Assert.Equal("JoystickButton5", KeyOf(ButtonId.JUMP, true));
        VirtualAnalogStick.Sensitivity = 2;
        _page.Restore();
        Assert.Equal(("S", "JoystickButton0", 1), (KeyOf(ButtonId.JUMP, false), KeyOf(ButtonId.JUMP, true), VirtualAnalogStick.Sensitivity));
    }
}
