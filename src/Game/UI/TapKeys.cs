using Varno.Game.Controls;
using Varno.Game.Rooms;
using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>Lets keys do what one tap would: go on where a tap anywhere does, press the golden button of a question or a result, and close what only tells something.</summary>
internal static class TapKeys
{
    private const string Golden = "go";
    /// <summary>Seconds in which a jump that was meant for the fight doesn't pass over what has just come up.</summary>
    private const float Rest = 0.4f;
    /// <summary>Seconds without a key after which whoever wrote, or was about to press something, has seen what came unasked.</summary>
    private const float Silence = 1;
    /// <summary>Seconds after which whoever still jumps on a result means it.</summary>
    private const float Insists = 3;
    [OutlivesReset("it is empty")]
    private static readonly List<Button> Buttons = [];
    private static (VarnoUIBase? Screen, double Struck) _back;
    private static (VarnoUIBase? Screen, double Since) _jumps;

    static TapKeys() => Statics.OnReset(() => (_back, _jumps) = (default, default));

    /// <summary>From page to page as fast as somebody strikes. Whoever strikes on comes home, or into a room, and no farther: he doesn't mean to leave his friends there.</summary>
    public static void GoBack(VarnoUIBase screen)
    {
        bool strikesOn = GameTime.RealNow - _back.Struck < UIManager.Sees, isFar = screen is IHomeScreen or ICoopRoomScreen or IDuelRoomScreen;
        _back.Struck = GameTime.RealNow;
        if (strikesOn && _back.Screen != screen && isFar) return;
        _back.Screen = screen;
        // From page to page it is no second half of the Enter that has just paid for something.
        if (!strikesOn && !isFar) UIManager.Instance.HearAgain();
        screen.DoEscapeEvent();
    }

    public static void Use(VarnoUIBase screen)
    {
        bool isYes = InputManager.IsYesPressed(), rests = Rests(screen);
        if (rests && screen.ComesUnasked)
        {
            if (Keyboard.LastPressed.Length > 0 && !isYes && !InputManager.IsPadYesPressed()) screen.OpenSince = GameTime.RealNow;
            return;
        }
        if (HasWritten(screen))
        {
            // A proposed name holds as it stands, and an empty line is told about.
            InputField.EndTyping();
            isYes = true;
        }
        // In a talk each of a gamepad's buttons goes on, also the one that is for going back and for jumping.
        if (!screen.IsLock && (!rests && InputManager.IsPadBackPressed() && screen is not ITalkScreen || EndsPause(screen)))
        {
            GoBack(screen);
            return;
        }
        if (screen.IsLock || !isYes && !InputManager.IsGoOnPressed()) return;
        if (!isYes && rests)
        {
            if (_jumps.Screen != screen) _jumps = (screen, GameTime.RealNow);
            // Whoever jumps on and on hasn't looked at it yet, unless he does so for long: then he has, and wants to get on, as in a talk.
            if (screen is not ITalkScreen) screen.OpenSince = Math.Max(screen.OpenSince, GameTime.RealNow);
            if (screen is ITalkScreen || screen.IsSerious || GameTime.RealNow - _jumps.Since < Insists) return;
        }
        isYes |= InputManager.IsPadYesPressed() || InputManager.IsOnlyWayPressed() && (screen is ITitleScreen && !Pointers.IsLed || TutorialUI.LeadsBack(screen));
        if (isYes && TutorialUI.LeadsBack(screen))
        {
            screen.DoEscapeEvent();
            return;
        }
        if (isYes && Usual(screen) is { } yes && UiInput.Click(yes)) return;
        if (Array.Find(screen.SceneObject.GetAllBelow<Button>(), FillsScreen) is { } area) UiInput.Click(area);
        // A window that only tells something has nothing to press but its close button, and nothing to write. Others have done by now what they were opened for.
        else if (isYes && screen.hasBlackBg && (!screen.TakesEnter || Array.FindAll(screen.SceneObject.GetAllBelow<Selectable>(), static s => s is InputField || UiInput.CanClick(s)) is [not InputField])) screen.DoEscapeEvent();
    }

    /// <summary>The button that has stopped a fight lets it go on, whatever is asked there, and wherever arrows have led.</summary>
    public static bool EndsPause(VarnoUIBase screen) => screen.IsConfirmUI && VarnoSceneManager.Instance.IsBattleScene && InputManager.IsPadPressed(ButtonId.START);

    /// <summary>Whether Enter ends the last line that a window asks for: it goes on with that at once.</summary>
    private static bool HasWritten(VarnoUIBase screen) => screen.hasBlackBg && Keyboard.Unfinished.Length == 0 && (Keyboard.Pressed("Enter") || Keyboard.Pressed("KpEnter"))
        && screen.SceneObject.GetAllBelow<InputField>() is [{ First: true }, ..] fields && fields[^1] is { IsActive: true, Lines: false } && Usual(screen) is not null;

    /// <summary>Whether a screen has come up just now over a fight, or unasked: the player still has his fingers on the keys.</summary>
    public static bool Rests(VarnoUIBase screen) =>
        (screen.ComesUnasked || VarnoSceneManager.Instance.IsBattleScene) && GameTime.RealNow - screen.OpenSince <= (screen.ComesUnasked ? Silence : Rest);

    /// <summary>Whether a tap anywhere goes on from a screen.</summary>
    public static bool GoesOnAnywhere(VarnoUIBase screen)
    {
        // Asked in every frame.
        if (screen.TakesEnter) screen.SceneObject.GetAllBelow(Buttons);
        bool goesOn = Buttons.Exists(FillsScreen);
        Buttons.Clear();
        return goesOn;
    }

    /// <summary>What Enter presses by itself: the golden button, or else the way that the screen names.</summary>
    public static Button? Usual(VarnoUIBase screen)
    {
        Button? golden = screen.TakesEnter ? Array.FindLast(screen.SceneObject.GetAllBelow<Button>(), IsGolden) : null;
        return golden is not null && UiInput.CanClick(golden) ? golden : screen.GoesOn;
    }

    public static bool IsGolden(Selectable control) => control.SceneObject.Get<Face>()?.Look == Golden;

    private static bool FillsScreen(Button button) =>
        button.SceneObject.Get<Face>() is null && button.SceneObject.Rect!.Rect is var own && own.Width >= UiSpace.CanvasSize.X && own.Height >= UiSpace.CanvasSize.Y;
}
