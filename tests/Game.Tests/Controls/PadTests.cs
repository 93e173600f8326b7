namespace Varno.Game.Tests;

public class PadTests : PadFixture
{
    private static Vector2 Stick(AnalogSticks stick) => Storage.GetAnalogStatus(Me, stick);

    [Fact]
    public void Two_fingers_run_and_shoot()
    {
        Touch(OnStick, finger: 1);
        Touch(OnStick + new Vector2(90, 0), finger: 1);
        Touch(OnShoot, finger: 2);
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.SHOOT));
        Assert.True(Storage.IsPressed(Me, ButtonId.RIGHT));
        Assert.Equal(0.9f, Stick(AnalogSticks.MAIN).X, 3);
        Touch(OnStick, down: false, finger: 1);
        Assert.Equal(ButtonStatus.HELD, Tick(ButtonId.SHOOT));
        Assert.Equal(ButtonStatus.RELEASED, Storage.GetButtonStatus(Me, ButtonId.RIGHT));
        Touch(OnShoot, down: false, finger: 2);
        Assert.Equal(ButtonStatus.RELEASED, Tick(ButtonId.SHOOT));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void One_hand_on_the_mouse_runs_and_does_the_rest(int pointer, bool isMouse)
    {
        Touch(OnStick, finger: pointer);
        Touch(OnStick + new Vector2(90, 0), finger: pointer);
        Assert.Equal(isMouse, Input.IsMouseInUse);
        Key(Keyboard.MouseRight);
        Assert.Equal((isMouse, isMouse, false), (InputManager.IsGoOnPressed(), Input.IsSignFollowed(ButtonId.JUMP), Input.IsSignFollowed(ButtonId.SKILL0)));
        Key(Keyboard.MouseWheel);
        Assert.Equal(isMouse ? ButtonStatus.PRESSED : ButtonStatus.NONE, Tick(ButtonId.JUMP));
        Assert.Equal((true, isMouse), (Storage.IsHeld(Me, ButtonId.RIGHT), Storage.IsHeld(Me, ButtonId.SHOOT)));
        Pointers.FeedWheel(1);
        Frames();
        Assert.Equal(ButtonStatus.NONE, Tick(ButtonId.SKILL0));           // the finger that presses the wheel has turned it
        Key(Keyboard.MouseRight, down: false);
        Key(Keyboard.MouseWheel, down: false);
        Frames(20);
        Pointers.FeedWheel(1);
        Frames();
        Assert.Equal(isMouse, Input.IsSignFollowed(ButtonId.SKILL0));
        Assert.Equal(isMouse ? ButtonStatus.PRESSED : ButtonStatus.NONE, Tick(ButtonId.SKILL0));
        Key("Left");                                                      // whoever then runs by keys jumps with it as before
        Key("Left", down: false);
        Key(Keyboard.MouseRight);
        Assert.Equal((false, isMouse ? ButtonStatus.PRESSED : ButtonStatus.NONE), (Input.IsMouseInUse, Tick(ButtonId.JUMP)));
        Key(Keyboard.MouseRight, down: false);
    }

    [Theory]
    [InlineData(15, 1, true)]
    [InlineData(30, 1, false)]
    [InlineData(15, -1, false)]
    public void Two_clicks_on_the_stick_the_same_way_dash(int framesBetween, int secondWay, bool dashes)
    {
        Touch(OnStick + new Vector2(90, 0));
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.RIGHT));
        Touch(OnStick + new Vector2(90, 0), down: false);
        Tick(ButtonId.RIGHT);
        Frames(framesBetween - 2);
        Touch(OnStick + new Vector2(90 * secondWay, 0));
        Input.ManualUpdate();
        Assert.Equal(dashes, Storage.IsPressed(Me, ButtonId.DASH));
        Touch(OnStick, down: false);
    }

    [Theory]
    [InlineData(5, 5, 0, 0, ButtonId.NONE)]
    [InlineData(30, 0, 0.3f, 0, ButtonId.RIGHT)]
    [InlineData(0, 30, 0, 0.3f, ButtonId.NONE)]
    [InlineData(0, -300, 0, -1, ButtonId.DOWN)]
    public void Small_pushes_of_the_stick_are_none(float x, float y, float stickX, float stickY, ButtonId pressed)
    {
        Touch(OnStick);
        Touch(OnStick + new Vector2(x, y));
        Input.ManualUpdate();
        Assert.Equal(new Vector2(stickX, stickY), Stick(AnalogSticks.MAIN));
        for (ButtonId id = ButtonId.UP; id <= ButtonId.RIGHT; id++) Assert.Equal(id == pressed, Storage.IsPressed(Me, id));
    }

    [Fact]
    public void A_key_held_for_something_that_is_over_counts_when_it_is_pressed_anew()
    {
        Key("Right");
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.RIGHT));
        Input.ForgetHeldKeys();
        Assert.Equal(ButtonStatus.RELEASED, Tick(ButtonId.RIGHT));
        Frames(20);
        Assert.Equal((ButtonStatus.NONE, Vector2.Zero), (Tick(ButtonId.RIGHT), Stick(AnalogSticks.MAIN)));
        Input.ForgetHeldKeys();                                             // he fell once more
        Assert.Equal(ButtonStatus.NONE, Tick(ButtonId.RIGHT));
        Key("Right", down: false);
        Key("Right");
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.RIGHT));
        Key("Right", down: false);
    }

    /// <summary>A gamepad's button that dashes also closes the pause, and any key goes on in a talk.</summary>
    [Theory]
    [InlineData(false, ButtonStatus.NONE)]
    [InlineData(true, ButtonStatus.HELD)]
    public void A_key_that_ends_a_talk_or_a_pause_does_nothing_else(bool wasDown, ButtonStatus first)
    {
        if (wasDown) Key("D");
        Tick(ButtonId.DASH);
        if (!wasDown) Key("D");
        Input.ForgetAnswers();
        Frames(2);
        Assert.Equal(first, Tick(ButtonId.DASH));
        Key("D", down: false);
        Key("D");
        Assert.NotEqual(ButtonStatus.NONE, Tick(ButtonId.DASH));
        Key("D", down: false);
    }

    [Fact]
    public void Keys_make_the_buttons_small_and_a_finger_makes_them_large_again()
    {
        Vector2 at = Button(ButtonId.SHOOT).SceneObject.Rect!.AnchoredPosition;
        Key("A");
        Key("A", down: false);
        Frames(30);
        Assert.Equal(0.7f, Button(ButtonId.SHOOT).Transform.LocalScale.X, 2);
        Assert.Equal(0.9f, Input.VirtualPadSystem!.SceneObject.Get<CanvasGroup>()!.Alpha, 2);
        CanvasGroup stick = Input.VirtualPadSystem.VirtualAnalogStickInstance!.SceneObject.Get<CanvasGroup>()!;
        Assert.Equal(0, stick.Alpha);
        // Whoever arranges the pad sees all of it.
        object? arranged = null;
        Input.LoadVirtualPad(1, true, pad => arranged = pad);
        Frames(15);
        SceneObject page = Assert.IsType<VirtualPadSystem>(arranged).SceneObject;
        Assert.Equal(1, page.GetBelow<VirtualAnalogStick>(includeOff: true)!.SceneObject.Get<CanvasGroup>()!.Alpha);
        EngineObject.Remove(page);
        RectTransform shoot = Button(ButtonId.SHOOT).SceneObject.Rect!;
        Touch(UiSpace.ToScreen(Vector3.Transform(new(shoot.Rect.Center, 0), shoot.World)));
        Frames(30);
        Assert.Equal(1, stick.Alpha);
        Assert.Equal((1f, at), (Button(ButtonId.SHOOT).Transform.LocalScale.X, Button(ButtonId.SHOOT).SceneObject.Rect!.AnchoredPosition));
    }

    [Fact]
    public void A_button_that_goes_out_of_the_window_with_the_mouse_can_be_fetched_back()
    {
        object? arranged = null;
        Input.LoadVirtualPad(1, true, pad => arranged = pad);
        Frames(2);
        SceneObject page = Assert.IsType<VirtualPadSystem>(arranged).SceneObject;
        VirtualPadEditorDrag handle = page.GetAllBelow<VirtualPadEditorDrag>().First(h => h.SceneObject.Get<VirtualButton>() is { KeyMapping: ButtonId.SHOOT });
        RectTransform shoot = handle.SceneObject.Rect!;
        Vector2 Middle() => UiSpace.ToScreen(shoot.ToWorld(new(shoot.Rect.Center, 0)));
        Vector2 from = Middle(), way = new(2 * Screen.Width, 0);
        handle.OnDrag(new(0, from + way, way, from, null));
        Assert.InRange(Vector2.Distance(new(Screen.Width, from.Y), Middle()), 0, 1);
        handle.OnDrag(new(0, from, -way, from, null));
        Assert.InRange(Vector2.Distance(from, Middle()), 0, 1);
        EngineObject.Remove(page);
    }

    [Fact]
    public void A_finger_slides_from_button_to_button()
    {
        Touch(OnJump, down: false);                            // a mouse that only passes presses nothing
        Assert.False(Button(ButtonId.JUMP).GetButtonStatus());
        Touch(OnShoot);
        Touch(OnJump);
        Input.ManualUpdate();
        Assert.True(Storage.IsHeld(Me, ButtonId.SHOOT) && Storage.IsHeld(Me, ButtonId.JUMP));
        Assert.Equal(1, Storage.GetTouchChainLength(Me));
        Touch(OnJump, down: false);
        Input.ManualUpdate();
        Assert.True(Storage.GetButtonStatus(Me, ButtonId.SHOOT) == ButtonStatus.RELEASED && Storage.GetButtonStatus(Me, ButtonId.JUMP) == ButtonStatus.RELEASED);
        Assert.Equal(0, Storage.GetTouchChainLength(Me));
    }

    [Fact]
    public void A_button_holds_for_a_while_after_the_finger_has_left_it()
    {
        Touch(OnStick, finger: 1);
        Touch(OnShoot, finger: 2);
        Touch(OnShoot + new Vector2(30, 0), finger: 2);
        VirtualButtonInertia hold = Button(ButtonId.SHOOT).SceneObject.Get<VirtualButtonInertia>()!;
        Assert.False(hold.IsInertiaExist);                     // the other finger on the stick doesn't matter
        Touch(OnNothing, finger: 2);
        Assert.True(hold.IsInertiaExist);
        GameLogicUpdateManager.GameFrame = 99;
        Frames();
        Assert.True(Button(ButtonId.SHOOT).GetButtonStatus());

        GameLogicUpdateManager.GameFrame = 100;
        Frames();
        Assert.False(Button(ButtonId.SHOOT).GetButtonStatus());
        Touch(OnJump, finger: 2);
        Assert.False(Button(ButtonId.JUMP).GetButtonStatus()); // this finger has had its turn
        Touch(OnJump, down: false, finger: 2);
        Touch(OnShoot, finger: 2);
        Touch(OnJump, finger: 2);
        Assert.True(Button(ButtonId.JUMP).GetButtonStatus());
    }

    [Fact]
    public void A_finger_that_was_on_a_button_when_the_fight_ended_is_forgotten()
    {
        Touch(OnShoot);
        Touch(OnNothing);
        GameLogicUpdateManager.GameFrame = 100;
        Frames();
        Input.DestroyVirtualPad();
        Touch(OnNothing, down: false);
        Input.LoadVirtualPad(1, false, null);
        Frames(15);
        Touch(OnJump, down: false);                            // the mouse only passes
        Assert.False(Button(ButtonId.JUMP).GetButtonStatus());
        Touch(OnSkill);
        Touch(OnSkill + new Vector2(0, 300));
        Input.ManualUpdate();
        Assert.Equal(new Vector2(0, 1), Stick(AnalogSticks.SUB0));
    }

    [Fact]
    public void A_skill_button_aims()
    {
        Transform ring = Button(ButtonId.SKILL0).Transform.FindDeep("Radius")!, knob = Button(ButtonId.SKILL0).Transform.FindDeep("Stick")!;
        Touch(OnSkill + new Vector2(40, 30));                  // its ring lies where the finger comes down
        foreach (Transform t in new[] { ring, knob }) Assert.Equal(0, Vector3.Distance(new(40, 30, 0), t.LocalPosition), 0.01f);
        Touch(OnSkill, down: false);

        Touch(OnSkill);
        Touch(OnSkill + new Vector2(0, 20));
        Input.ManualUpdate();
        Assert.Equal(default, Stick(AnalogSticks.SUB0));
        Touch(OnSkill + new Vector2(0, 300));
        Input.ManualUpdate();
        Assert.Equal(new Vector2(0, 1), Stick(AnalogSticks.SUB0));
        Touch(OnSkill + new Vector2(0, 20));
        Input.ManualUpdate();
        Assert.Equal(0.2f, Stick(AnalogSticks.SUB0).Y, 3);
        Touch(OnSkill, down: false);
        Key("Keypad4");
        Input.ManualUpdate();
        Assert.Equal(new Vector2(-1, 0), Stick(AnalogSticks.SUB0));
        Key("Keypad4", down: false);

        // The button that keys have made small grows below the pointer.
        Frames(30);
        RectTransform small = Button(ButtonId.SKILL0).SceneObject.Rect!;
        Vector2 at = UiSpace.ToScreen(small.ToWorld(new(small.Rect.Center, 0)));
        Touch(at);
        Frames(30);
        Touch(at + new Vector2(0, 300));
        Input.ManualUpdate();
        Assert.Equal(0, Stick(AnalogSticks.SUB0).X, 2);
    }

    [Fact]
    public void Keys_do_the_same_and_short_ones_are_not_lost()
    {
        Key("Up");
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.UP));
        Assert.Equal(ButtonStatus.HELD, Tick(ButtonId.UP));
        Assert.Equal(new Vector2(0, 1), Stick(AnalogSticks.MAIN));

        Key("A");
        Key("A", down: false);
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.SHOOT));
        Assert.Equal(ButtonStatus.RELEASED, Tick(ButtonId.SHOOT));

        Key("S");
        Button(ButtonId.JUMP).SceneObject.IsOn = false;        // who may not jump has no key for it either
        Assert.Equal(ButtonStatus.NONE, Tick(ButtonId.JUMP));
        Button(ButtonId.JUMP).SceneObject.IsOn = true;
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.JUMP));

        Touch(OnShoot);
        Tick(ButtonId.SHOOT);
        Input.ClearManualInput();                              // as a pause does
        Assert.Equal((ButtonStatus.NONE, ButtonStatus.HELD), (Storage.GetButtonStatus(Me, ButtonId.SHOOT), Tick(ButtonId.JUMP)));
    }

    /// <summary>On a gamepad the button that jumps says yes to a page. The hero stays where he is then, whether he waited for the page or not.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void What_answers_a_page_is_not_meant_for_the_hero(bool waits)
    {
        if (waits) UpdateManager.Instance.Pause = true;
        else Input.Rest();
        Key("S");
        Key("Right");
        if (waits)
        {
            UpdateManager.Instance.Pause = false;
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.GAME_PAUSE, false);
        }
        Assert.Equal((ButtonStatus.NONE, ButtonStatus.PRESSED), (Tick(ButtonId.JUMP), Storage.GetButtonStatus(Me, ButtonId.RIGHT)));
        Assert.Equal(ButtonStatus.NONE, Tick(ButtonId.JUMP));
        Key("S", down: false);
        Key("S");
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.JUMP));
    }

    [Fact]
    public void Ticks_see_every_press_between_them()
    {
        Key("S");
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.JUMP));
        Key("S", down: false);
        foreach (bool down in new[] { true, false })
        {
            Key("S", down);
            Key("Left", down);
        }
        Assert.Equal((ButtonStatus.RELEASED, ButtonStatus.PRESSED), (Tick(ButtonId.JUMP), Storage.GetButtonStatus(Me, ButtonId.LEFT)));
        Assert.Equal((ButtonStatus.PRESSED, ButtonStatus.RELEASED), (Tick(ButtonId.JUMP), Storage.GetButtonStatus(Me, ButtonId.LEFT)));
        Assert.Equal((ButtonStatus.RELEASED, ButtonStatus.NONE), (Tick(ButtonId.JUMP), Storage.GetButtonStatus(Me, ButtonId.LEFT)));
    }

    /// <summary>A quick second step dashes; a stick that is pushed farther is no second step.</summary>
    [Theory]
    [InlineData("Right", ButtonStatus.RELEASED, ButtonStatus.PRESSED)]
    [InlineData("Joy Axis 6+", ButtonStatus.RELEASED, ButtonStatus.PRESSED)]
    [InlineData("Joy Axis 1+", ButtonStatus.HELD, ButtonStatus.HELD)]
    public void A_second_step_between_two_ticks_counts(string key, ButtonStatus first, ButtonStatus second)
    {
        Keyboard.Feed(key, key.EndsWith("1+", StringComparison.Ordinal) ? 0.3f : 1);
        Frames();
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.RIGHT));
        if (first == ButtonStatus.RELEASED) Key(key, down: false);
        Key(key);
        Assert.Equal((first, second), (Tick(ButtonId.RIGHT), Tick(ButtonId.RIGHT)));
    }

    /// <summary>Both ways together are none, so the new one counts once, when the old one is let go. Twice would be a dash.</summary>
    [Theory]
    [InlineData("Left", "Right")]
    [InlineData("Joy Axis 6-", "Joy Axis 6+")]
    public void Who_turns_round_steps_once(string left, string right)
    {
        Key(left);
        Tick(ButtonId.LEFT);
        List<ButtonStatus> steps = [];
        Key(right);
        steps.Add(Tick(ButtonId.RIGHT));
        steps.Add(Tick(ButtonId.RIGHT));
        Key(left, down: false);
        for (int i = 0; i < 3; i++) steps.Add(Tick(ButtonId.RIGHT));
        Assert.Equal([ButtonStatus.NONE, ButtonStatus.NONE, ButtonStatus.PRESSED, ButtonStatus.HELD, ButtonStatus.HELD], steps);
    }

    [Fact]
    public void A_gamepads_cross_moves_until_it_has_another_job()
    {
        Key("Joy Axis 6-");
        Assert.Equal(ButtonStatus.PRESSED, Tick(ButtonId.LEFT));
        KeyInput.Bind(nameof(ButtonId.SELECT), true, "Joy Axis 6-");
        Assert.Equal((ButtonStatus.RELEASED, ButtonStatus.PRESSED), (Tick(ButtonId.LEFT), Storage.GetButtonStatus(Me, ButtonId.SELECT)));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_stick_steps_aside_for_keys_and_comes_back_for_a_finger(bool knowsWhere)
    {
        CanvasGroup stick = Input.VirtualPadSystem!.VirtualAnalogStickInstance!.SceneObject.Get<CanvasGroup>()!;
        Key("A");
        Frames(20);
        Assert.Equal(0, stick.Alpha);
        Touch(knowsWhere ? OnStick : OnNothing);
        Frames(20);
        Assert.Equal(1, stick.Alpha);
    }

    [Fact]
    public void Who_runs_by_keys_and_shoots_with_the_mouse_keeps_the_small_pad()
    {
        Key("Right");
        Key("Right", down: false);
        Frames(30);
        RectTransform shoot = Button(ButtonId.SHOOT).SceneObject.Rect!;
        Vector2 at = UiSpace.ToScreen(shoot.ToWorld(new(shoot.Rect.Center, 0)));
        Touch(at);
        Assert.Equal((ButtonStatus.PRESSED, true), (Tick(ButtonId.SHOOT), Input.AreKeysInUse));
        Touch(at, down: false);
        Frames(180);
        Touch(at);
        Assert.False(Input.AreKeysInUse);
        Key("Right");
        Key("Right", down: false);
        Touch(OnStick, finger: 1);
        Assert.False(Input.AreKeysInUse);
    }

    [Fact]
    public void The_arrow_of_the_mouse_leaves_a_fight_by_keys_until_a_hand_moves_it()
    {
        Touch(OnNothing, down: false);
        Frames(180);
        Assert.False(Pointers.IsPutAway);
        Key("Right");
        Assert.True(Pointers.IsPutAway);
        Touch(OnNothing + Vector2.One, down: false);
        Assert.False(Pointers.IsPutAway);
        Frames(180);
        Assert.True(Pointers.IsPutAway);
        Input.DestroyVirtualPad();
        Frames();
        Assert.False(Pointers.IsPutAway);
    }

    [Fact]
    public void A_finger_that_lifts_from_a_hidden_button_lets_go()
    {
        Touch(OnShoot, finger: 3);
        Button(ButtonId.SHOOT).SceneObject.IsOn = false;
        Touch(OnShoot, down: false, finger: 3);
        Button(ButtonId.SHOOT).SceneObject.IsOn = true;
        Assert.Equal(ButtonStatus.NONE, Tick(ButtonId.SHOOT));
    }

    [Fact]
    public void The_pad_takes_its_saved_places()
    {
        Vector3 made = Button(ButtonId.SHOOT).Transform.LocalPosition;
        Prefs.Set("CustomizedLayout_SHOOTX", 12f);
        Prefs.Set("CustomizedLayout_SHOOTScale", 1.3f);
        Input.InitializeVirtualPad();
        Transform now = Button(ButtonId.SHOOT).Transform;
        Assert.Equal((12, made.Y, 1.3f), (now.LocalPosition.X, now.LocalPosition.Y, now.LocalScale.Y));
        Assert.Equal(made.X, Input.VirtualPadSystem!.DefaultValueDictionary["CustomizedLayout_SHOOTX"]);

        // For whoever only reads it, it grows small where it lies now, and not toward the edge that it has left.
        Key("A");
        Key("A", down: false);
        Frames(30);
        Assert.Equal(12 * 0.7f, now.LocalPosition.X, 2);
        Touch(OnNothing);

        // Saved in a wider window, it keeps its distance to the edge in this one.
        float width = Input.VirtualPadSystem.SceneObject.Rect!.Rect.Width;
        Prefs.Set("CustomizedLayout_SHOOTX", 1100f);
        Prefs.Set("CustomizedLayout_Width", width + 600);
        Input.InitializeVirtualPad();
        Assert.Equal(800, now.LocalPosition.X);
        Input.DestroyVirtualPad();
        Assert.Null(Input.GetVirtualButton(ButtonId.SHOOT));
    }

    [Fact]
    public void A_pad_for_the_left_hand_keeps_its_stick_at_the_right()
    {
        Layouts.Add("VirtualPadSystem3.layout", """
            <screen class="VirtualPadSystem">
              <box class="VirtualAnalogStick" at="bottomright" x="100" y="80" w="200" h="200"><hit id="Radius"><box id="Stick" at="center" w="80" h="80"/></hit></box>
              <box class="VirtualButton" KeyMapping="SHOOT" at="bottomleft" x="120" y="80" w="200" h="200"><hit/></box>
              <box class="VirtualButton" KeyMapping="JUMP" at="bottomleft" x="800" y="80" w="100" h="100"><hit/></box>
            </screen>
            """);
        Vector3 ring = default;
        Input.LoadVirtualPad(3, true, made =>
        {
            var pad = (VirtualPadSystem)made!;
            ring = pad.VirtualAnalogStickInstance!.Radius.Position;
            pad.SaveLayout();
            pad.DestroyVirtualPad();
        });
        Frames(2);
        Input.InitializeVirtualPad();
        Assert.Equal(ring, Input.VirtualPadSystem!.VirtualAnalogStickInstance!.Radius.Position);
        Assert.True(ring.X > Button(ButtonId.SHOOT).Transform.Position.X);
        // Near the middle, but one of those at the left: they grow small together.
        Assert.Equal(Button(ButtonId.SHOOT).SceneObject.Rect!.AnchorMin, Button(ButtonId.JUMP).SceneObject.Rect!.AnchorMin);
    }
}
