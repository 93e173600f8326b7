using Varno.Game.Controls;
using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>Arrows, and a gamepad's cross or stick, lead the pointer from one control to the next; Enter and the gamepad's A press what it has come to. A hand on the mouse takes over at once.</summary>
internal static class ArrowKeys
{
    /// <summary>Seconds in which a screen may still come to its place.</summary>
    private const float Arrives = 0.5f;
    /// <summary>Seconds between the two strokes of somebody who strikes everything twice.</summary>
    private const float Twice = 0.25f;
    /// <summary>Of a slider's way.</summary>
    private const float Step = 0.05f;
    /// <summary>After so many steps of a key that is held amounts change twice as fast, as they do below a button that is.</summary>
    private const int Faster = 10;

    private static VarnoUIBase? _screen;
    private static Selectable? _at, _from;
    private static HeldArrow _arrow = new();
    private static Vector2 _place, _came;
    private static double _since, _pressed, _rested, _turned;
    /// <summary>What stood on the button that was pressed last.</summary>
    private static string? _word;

    private static Vector2 Nowhere => -new Vector2(Screen.Width, Screen.Height);

    static ArrowKeys() => Statics.OnReset(() => (_screen, _at, _from, _arrow, _place, _came, _since, _pressed, _rested, _turned, _word) = (null, null, null, new(), default, default, 0, 0, 0, 0, null));

    private static bool IsYes => InputManager.IsYesPressed() || InputManager.IsPadYesPressed();
    /// <summary>Whether the player says yes right now, and had rested before.</summary>
    public static bool IsMeant => IsYes && _rested >= UIManager.Sees;

    /// <summary>Counts how long the player has rested before each stroke, also while a screen is still to come.</summary>
    public static void Count()
    {
        if (IsYes) (_rested, _pressed) = (GameTime.RealNow - _pressed, GameTime.RealNow);
    }

    /// <summary>Whether the player has just pressed something with it.</summary>
    public static bool Use(VarnoUIBase screen)
    {
        bool isYes = IsYes, strikesOn = isYes && _rested < UIManager.Sees;
        if (strikesOn && IsUnseen(screen)) return true;
        InputField? left = LeftLine(screen);
        Vector2 way = _arrow.Strike(out bool isNew);
        if (isNew) _turned = GameTime.RealNow;
        if (TapKeys.Rests(screen))
        {
            // What lies where he was when the fight last stood still doesn't shine meanwhile.
            if (Pointers.IsLed && _screen != screen && screen.TakesArrows) Pointers.Lead(Known(screen) is { } usual ? UiInput.PlaceOf(usual)!.Value : Nowhere);
            return false;
        }
        Remember(screen, left);
        if (!Pointers.IsLed && !isNew || !LeadsAnywhere(screen)) return false;
        if (isNew || isYes && GoesOn(screen)) UIManager.Instance.HearAgain();
        // Whoever is asked sees what Enter would press: his first stroke leads away from it. Elsewhere it shows where the arrows begin.
        Vector2 first = isNew && _screen != screen && screen.IsQuestion && Known(screen) is { } known && known == TapKeys.Usual(screen) ? way : default;
        if (_screen != screen)
        {
            Come(screen);
            // A key that is still down from the page before, or from a fight, leads nowhere here.
            if (!isNew) _arrow.Ignore();
            way = default;
        }
        if (!IsThere(_at))
        {
            // As long as something lies over the whole screen he is where he was.
            if (Start(screen) is not { } next) return false;
            if (_place != default) _came = default;
            (_at, way) = (next, first);
        }
        if (way != default) Go(screen, way, isNew);
        if (_at is null || UiInput.PlaceOf(_at) is not { } place) return false;
        Mark(screen, _at, place);
        if (InputManager.IsPadStartPressed() && MaySetOut(screen, _at) && TapKeys.Usual(screen) is { } golden) return UiInput.Click(golden);
        // After a lesson he has chosen nothing here yet, wherever arrows had led before it.
        return isYes && !TutorialUI.LeadsBack(screen, _turned) && Press(screen, _at, place, strikesOn);
    }

    /// <summary>Through results and what they bring, whoever strikes on may have come there without having looked: to the next fight, a price or a question.</summary>
    private static bool IsUnseen(VarnoUIBase screen) => screen is { IsSerious: true, HasDone: false }
        && !(Pointers.IsLed && _screen == screen && IsThere(_at) && (IsSame(screen) || ArrowWays.Closes(_at!)));

    /// <summary>He is where he was in the last frame, unless he has left it by another way.</summary>
    /// <param name="left">The line out of which he has just come.</param>
    private static void Remember(VarnoUIBase screen, InputField? left)
    {
        if (!Pointers.IsLed) (_screen, _at) = (null, null);
        if (left is not null) (_screen, _at) = (screen, left);
        FollowShape(screen);
        // A fight asks anew each time: the key with which somebody ran leads nowhere there.
        if (!screen.TakesArrows) _screen = null;
        // Whoever strikes on through what a serious window has brought comes back there as to a new one.
        if (_screen != screen && _screen?.IsSerious == true && TapKeys.GoesOnAnywhere(screen)) _screen = null;
    }

    private static bool LeadsAnywhere(VarnoUIBase screen) =>
        screen is { TakesArrows: true, IsLock: false } && !TutorialUI.IsTutorialing() && !TapKeys.GoesOnAnywhere(screen) && !TapKeys.EndsPause(screen);

    /// <summary>To a screen on which no arrow has led yet, or not since he has left it.</summary>
    private static void Come(VarnoUIBase screen)
    {
        // Nobody who strikes on goes on at once with what was asked there, or in the window that he has left.
        if ((screen is { IsSerious: true, HasDone: false } || _screen?.IsSerious == true) && screen.Struck is not null) screen.Struck = (null, null);
        (_screen, _at, _place, _since) = (screen, null, default, GameTime.RealNow);
        // Whatever happens to lie where he was on the page before doesn't shine until this one has come.
        if (Pointers.IsLed && Known(screen) is null) Pointers.Lead(Nowhere);
    }

    /// <summary>He sees where he is, and will come back there.</summary>
    private static void Mark(VarnoUIBase screen, Selectable at, Vector2 place)
    {
        if (place != _place || !Pointers.IsLed) Pointers.Lead(_place = place);
        screen.LedTo = at;
        screen.LedToCell = at.SceneObject.GetAbove<LoopScroll>() is { } list ? (list, list.IndexOf(at.Transform), list.InRow) : null;
        // Whatever can be pressed shows it.
        if (!ArrowWays.ShowsMark(at)) at.Body = at.SceneObject.Rect;
    }

    /// <summary>Whoever has chosen a hero in the middle of a long list, or how it is sorted, needn't go to its end to set out.</summary>
    private static bool MaySetOut(VarnoUIBase screen, Selectable at) =>
        screen.TakesEnter && (screen.EnableTopResident || at.SceneObject.GetAbove<LoopScroll>() is not null || !screen.IsSerious && IsChoice(at));

    private static bool Press(VarnoUIBase screen, Selectable at, Vector2 place, bool strikesOn)
    {
        // Whoever strikes on and on hasn't seen yet that something else has come under his finger: after the last "Claim" a way to another page, or what costs crystals. What has done its work may close.
        string kind = ArrowWays.KindOf(at);
        if (strikesOn && screen.Struck is { } last && last.Kind != kind && !ArrowWays.Closes(at)) return true;
        // Whoever strikes on after what a screen was opened for leaves it, as without arrows.
        if (screen.HasDone && TapKeys.IsGolden(at) && screen.Struck?.Control == at) return false;
        (screen.Struck, _word) = ((at, kind), WordOn(at));
        bool isChosen = screen.IsChosen(at) || at.SceneObject.GetAbove<LoopScroll>() is { Snaps: true } row && ArrowWays.Middle(row, ArrowWays.Controls(screen)) == at;
        if (at is Slider || isChosen)
        {
            // A press would bring it to its middle, or choose what is chosen. Whoever has set it goes on to the golden button, below a row from one button to the next.
            if (ArrowWays.GoldenOf(screen) is { } button) (_from, _at, _came, screen.Struck) = (at, button, isChosen ? -Vector2.UnitY : Vector2.UnitX, null);
            return true;
        }
        Pointers.Lead(place, down: true);
        Pointers.Lead(place);
        return true;
    }

    /// <summary>Whoever strikes "Upgrade" again means the next level: the answer to the last one has changed nothing under his finger.</summary>
    private static bool GoesOn(VarnoUIBase screen) =>
        _rested >= Twice && _screen == screen && !screen.IsSerious && IsSame(screen) && _at!.IsInteractable && TapKeys.IsGolden(_at);

    /// <summary>He is still on what he has pressed last, and the same stands there.</summary>
    private static bool IsSame(VarnoUIBase screen) => EngineObject.Exists(_at) && screen.Struck?.Control == _at && WordOn(_at) == _word;

    /// <summary>Whether it only sets what the golden button then does: an answer of its own has a word on it.</summary>
    private static bool IsChoice(Selectable control) => control is Toggle || control is Button && !ArrowWays.Closes(control) && WordOn(control) is null;

    internal static string? WordOn(Selectable control) => control.SceneObject.GetBelow<Text>()?.Value;

    /// <summary>Arrows that have nothing to do in the line that is being written lead on from it: up and down in a single one, but not to the top bar, and all of them while it is empty.</summary>
    private static InputField? LeftLine(VarnoUIBase screen)
    {
        if (!screen.TakesArrows || Keyboard.Unfinished.Length > 0 || UiInput.Selected?.Get<InputField>() is not { IsActive: true } line || !line.Transform.IsBelow(screen.Transform)) return null;
        bool isEmpty = line.Value.Length == 0, isUpright = Keyboard.Pressed("Up") || Keyboard.Pressed("Down"), isLevel = Keyboard.Pressed("Left") || Keyboard.Pressed("Right");
        if (!(isUpright && (isEmpty || !line.Lines) || isLevel && isEmpty)) return null;
        // Whoever then strikes Enter wants to send it, not to buy energy.
        if (!isEmpty && Keyboard.Pressed("Up") && ArrowWays.Neighbour(screen, line, Vector2.UnitY) is { } next && ArrowWays.IsInTopBar(next)) return null;
        InputField.EndTyping();
        return line;
    }

    /// <summary>In a window of another shape a list shows the same thing in another cell: the mark goes with it.</summary>
    private static void FollowShape(VarnoUIBase screen)
    {
        if (screen.LedToCell is not var (list, index, inRow) || !EngineObject.Exists(list) || list.InRow == inRow) return;
        screen.LedToCell = null;
        screen.LedTo = list.Bring(index)?.SceneObject.GetBelow<Selectable>();
        if (_screen == screen) _at = screen.LedTo;
    }

    /// <summary>Where arrows begin, or go on when what was used is gone or can't be used again. Nobody has pressed yet what the screen names then, or what has taken its place.</summary>
    private static Selectable? Start(VarnoUIBase screen)
    {
        Selectable? anew = _at is not null && screen.LedTo != _at && IsThere(screen.LedTo) ? screen.LedTo : null;
        if (anew is null)
        {
            if (_place != default) return ArrowWays.Nearest(screen, _place);
            if (Known(screen) is { } known) return known;
            if (Pointers.IsLed && GameTime.RealNow - _since < Arrives) return null;
            anew = Instead(screen);
        }
        if (anew is not null) (screen.Struck, _came) = ((null, null), default);
        return anew ?? ArrowWays.First(screen);
    }

    /// <summary>Whoever comes back finds himself where he was, all others on what Enter would press. Both may still be on their way.</summary>
    private static Selectable? Known(VarnoUIBase screen) =>
        Array.Find([screen.LedTo, TapKeys.Usual(screen)], IsThere);

    /// <summary>What stands now where a button was that has brought what it was for: after "Get it" one comes back to "Wear", and after the last of some goods beside them. Other lists may have moved meanwhile, and rows are claimed from the top.</summary>
    private static Selectable? Instead(VarnoUIBase screen) =>
        screen.LedTo is { } left && EngineObject.Exists(left) && (left.SceneObject.GetAbove<ScrollView>() is null || !left.Interactable && !TapKeys.IsGolden(left)) ? ArrowWays.Nearest(screen, UiInput.BoxOf(left).Center) : null;

    private static bool IsThere(Selectable? control) => control is not null && EngineObject.Exists(control) && UiInput.PlaceOf(control) is not null;

    private static void Go(VarnoUIBase screen, Vector2 way, bool isNew)
    {
        if (_at is Slider slider && slider.Vertical == (way.X == 0))
        {
            if (_came == default) _came = way;
            float before = slider.Value;
            slider.Value += (way.X + way.Y) * (slider.Whole ? MathF.Pow(2, _arrow.Steps / Faster) * (slider.SceneObject.GetAbove<AmountChooser>()?.Unit ?? 1) : (slider.Max - slider.Min) * Step);
            // From its end one goes on, but not with the key that has led there.
            if (slider.Value != before || !isNew) return;
        }
        Selectable? next = Next();
        // What is still to come in a list comes before what stands behind it.
        if (ArrowWays.OwnList(_at!, next) is { } list && Turns(list, way))
        {
            // Of the next row only an edge may have stood there: it has come with this stroke.
            next = Next();
            if (ArrowWays.OwnList(_at!, next) is not null)
            {
                _at = null;
                return;
            }
        }
        // A key that is held leads to a list's end, and not beyond it.
        if (!isNew && ArrowWays.OwnList(_at!, next) is not null) return;
        if (way.X == 0 && TurnsText(screen, next, way) || next is null) return;
        if (next.SceneObject.GetAbove<LoopScroll>() is { } rows && !_at!.Transform.IsBelow(rows.Transform)) next = (rows.Snaps ? ArrowWays.Middle(rows, ArrowWays.Controls(screen)) : ArrowWays.ButtonBeside(next, ArrowWays.Controls(screen))) ?? next;
        (_from, _at, _came, _pressed, screen.Struck) = (_at, next, way, 0, null);
        next.SceneObject.GetAbove<ScrollView>()?.Reveal(next.SceneObject.Rect!);

        Selectable? Next() => ArrowWays.Neighbour(screen, _at!, way, way == -_came ? _from : null);
    }

    private static bool Turns(ScrollView list, Vector2 way)
    {
        if (way.X == 0 ? !list.Vertical : !list.Horizontal) return false;
        Vector2 before = list.Normalized;
        list.OnArrow(way);
        return list.Normalized != before;
    }

    /// <summary>A text, or rows that only tell something, move when the way leads through them, and when it leads nowhere else.</summary>
    private static bool TurnsText(VarnoUIBase screen, Selectable? next, Vector2 way)
    {
        float from = UiInput.BoxOf(_at!).Center.Y * way.Y, to = next is null ? 0 : UiInput.BoxOf(next).Center.Y * way.Y;
        return Array.Exists(screen.SceneObject.GetAllBelow<ScrollView>(), list =>
            (next is null || UiInput.BoxOf(list).Center.Y * way.Y is var middle && middle > from && middle < to && !IsBeside(UiInput.BoxOf(list)))
            && !ArrowWays.Controls(screen).Any(control => control.Transform.IsBelow(list.Transform)) && Turns(list, way));

        bool IsBeside(Rect list) => Array.Exists([_at!, next!], end => UiInput.BoxOf(end).Center.Y is var height && height > list.Y && height < list.Top);
    }
}
