using Varno.Game.Controls;
using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>Arrows, and a gamepad's cross or stick, lead the pointer from one control to the next; Enter and the gamepad's A press what it has come to. A hand on the mouse takes over at once.</summary>
internal static class ArrowKeys
{
    /// <summary>Seconds until a key that is held goes on, and between its steps.</summary>
    private const float FirstAgain = 0.4f, Again = 0.12f;
    /// <summary>Seconds in which a screen may still come to its place.</summary>
    private const float Arrives = 0.5f;
    /// <summary>Part of the screen that a control may take which doesn't show by itself that it is marked: larger ones only close what lies over them.</summary>
    private const float Largest = 0.4f;
    /// <summary>How high it is, in points: nobody begins there. To the tabs below it nobody comes sideways either, unless he stands as high.</summary>
    private const float TopBar = 128, Tabs = TopBar + 80;
    /// <summary>Of a slider's way.</summary>
    private const float Step = 0.05f;
    /// <summary>A row is hardly higher than what stands in it.</summary>
    private const float Higher = 1.6f;
    private const string CloseButton = "CloseBtn", Refuses = "refuse";

    private static VarnoUIBase? _screen;
    private static Selectable? _at, _from;
    private static Vector2 _place, _way, _came;
    private static double _next, _since;

    private static Vector2 Nowhere => -new Vector2(Screen.Width, Screen.Height);

    static ArrowKeys() => Statics.OnReset(() => (_screen, _at, _from, _place, _way, _came, _next, _since) = (null, null, null, default, default, default, 0, 0));

    /// <summary>Whether the player has just pressed something with it.</summary>
    public static bool Use(VarnoUIBase screen)
    {
        InputField? left = LeftLine(screen);
        Vector2 way = Struck(out bool isNew);
        if (TapKeys.Rests(screen))
        {
            // What lies where he was when the fight last stood still doesn't shine meanwhile.
            if (Pointers.IsLed && _screen != screen && screen.TakesArrows) Pointers.Lead(Known(screen) is { } usual ? UiInput.PlaceOf(usual)!.Value : Nowhere);
            return false;
        }
        if (!Pointers.IsLed) (_screen, _at) = (null, null);
        if (left is not null) (_screen, _at) = (screen, left);
        FollowShape(screen);
        if (!Pointers.IsLed && !isNew || !screen.TakesArrows || screen.IsLock || TutorialUI.IsTutorialing() || TapKeys.GoesOnAnywhere(screen) || TapKeys.EndsPause(screen)) return false;
        if (isNew) UIManager.Instance.HearAgain();
        // Whoever is asked sees what Enter would press: his first stroke leads away from it. Elsewhere it shows where the arrows begin.
        Vector2 first = isNew && _screen != screen && screen.IsQuestion && Known(screen) is { } known && known == TapKeys.Usual(screen) ? way : default;
        if (_screen != screen)
        {
            // A key that is still down from the page before, or from a fight, leads nowhere here.
            (_screen, _at, _place, _since, _next) = (screen, null, default, GameTime.RealNow, double.MaxValue);
            way = default;
            // Whatever happens to lie where he was on the page before doesn't shine until this one has come.
            if (Pointers.IsLed && Known(screen) is null) Pointers.Lead(Nowhere);
        }
        // What was used may be gone, or can't be used again. The screen may say where that has led.
        if (!IsThere(_at))
        {
            Selectable? next = _at is not null && screen.LedTo != _at && IsThere(screen.LedTo) ? screen.LedTo
                : _place != default ? Nearest(screen, _place) : Known(screen) ?? (Pointers.IsLed && GameTime.RealNow - _since < Arrives ? null : First(screen));
            // As long as something lies over the whole screen he is where he was.
            if (next is null) return false;
            if (_place != default) _came = default;
            (_at, way) = (next, first);
        }
        if (way != default) Go(screen, way, isNew);
        if (_at is null || UiInput.PlaceOf(_at) is not { } place) return false;
        if (place != _place || !Pointers.IsLed) Pointers.Lead(_place = place);
        screen.LedTo = _at;
        screen.LedToCell = _at.SceneObject.GetAbove<LoopScroll>() is { } list ? (list, list.IndexOf(_at.Transform), list.InRow) : null;
        // Whatever can be pressed shows it.
        if (!ShowsMark(_at)) _at.Body = _at.SceneObject.Rect;
        // Whoever has chosen a hero in the middle of a long list needn't go to its end to set out.
        if (screen is { EnableTopResident: true, TakesEnter: true } && InputManager.IsPadPressed(ButtonId.START) && TapKeys.Usual(screen) is { } golden) return UiInput.Click(golden);
        if (!InputManager.IsYesPressed() && !InputManager.IsPadYesPressed()) return false;
        // Whoever strikes on after what a screen was opened for leaves it, as without arrows.
        if (screen.HasDone && screen.Struck == _at) return false;
        screen.Struck = TapKeys.IsGolden(_at) ? _at : null;
        if (_at is Slider)
        {
            // A press would bring it to its middle. Whoever has set it goes on to the golden button, but nobody who is here only because the plus that he still strikes has come to its end.
            if (_came != default && Controls(screen).LastOrDefault(TapKeys.IsGolden) is { } button) (_from, _at, _came) = (_at, button, Vector2.UnitX);
            return true;
        }
        Pointers.Lead(place, down: true);
        Pointers.Lead(place);
        return true;
    }

    /// <summary>Arrows that have nothing to do in the line that is being written lead on from it: up and down in a single one, and all of them while it is empty.</summary>
    private static InputField? LeftLine(VarnoUIBase screen)
    {
        if (!screen.TakesArrows || Keyboard.Unfinished.Length > 0 || UiInput.Selected?.Get<InputField>() is not { IsActive: true } line || !line.Transform.IsBelow(screen.Transform)) return null;
        bool isEmpty = line.Value.Length == 0, isUpright = Keyboard.Pressed("Up") || Keyboard.Pressed("Down"), isLevel = Keyboard.Pressed("Left") || Keyboard.Pressed("Right");
        if (!(isUpright && (isEmpty || !line.Lines) || isLevel && isEmpty)) return null;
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

    /// <summary>A key that is held strikes again and again.</summary>
    private static Vector2 Struck(out bool isNew)
    {
        Vector2 way = InputManager.PushedWay(_way);
        isNew = way != _way && way != default;
        _way = way;
        if (way == default || !isNew && GameTime.RealNow < _next) return default;
        _next = GameTime.RealNow + (isNew ? FirstAgain : Again);
        return way;
    }

    /// <summary>Whoever comes back finds himself where he was, all others on what Enter would press. Both may still be on their way.</summary>
    private static Selectable? Known(VarnoUIBase screen) =>
        Array.Find([screen.LedTo, TapKeys.Usual(screen)], IsThere);

    private static bool IsThere(Selectable? control) => control is not null && EngineObject.Exists(control) && UiInput.PlaceOf(control) is not null;

    private static void Go(VarnoUIBase screen, Vector2 way, bool isNew)
    {
        if (_at is Slider slider && slider.Vertical == (way.X == 0))
        {
            if (_came == default) _came = way;
            float before = slider.Value;
            slider.Value += (way.X + way.Y) * (slider.Whole ? 1 : (slider.Max - slider.Min) * Step);
            // From its end one goes on, but not with the key that has led there.
            if (slider.Value != before || !isNew) return;
        }
        Selectable? next = Neighbour(screen, way);
        ScrollView? list = _at!.SceneObject.GetAbove<ScrollView>();
        // What is still to come in a list comes before what stands behind it.
        if (list is not null && next?.Transform.IsBelow(list.Transform) != true && Turns(list, way))
        {
            // Of the next row only an edge may have stood there: it has come with this stroke.
            next = Neighbour(screen, way);
            if (next?.Transform.IsBelow(list.Transform) != true)
            {
                _at = null;
                return;
            }
        }
        if (way.X == 0 && TurnsText(screen, next, way) || next is null) return;
        if (next.SceneObject.GetAbove<LoopScroll>() is { } rows && !_at.Transform.IsBelow(rows.Transform)) next = (rows.Snaps ? Middle(rows, Controls(screen)) : ButtonBeside(next, Controls(screen))) ?? next;
        (_from, _at, _came, screen.Struck) = (_at, next, way, null);
        next.SceneObject.GetAbove<ScrollView>()?.Reveal(next.SceneObject.Rect!);
    }

    private static bool Turns(ScrollView list, Vector2 way)
    {
        if (way.X == 0 ? !list.Vertical : !list.Horizontal) return false;
        Vector2 before = list.Normalized;
        list.OnWheel(way.Y - way.X);
        return list.Normalized != before;
    }

    /// <summary>A text, or rows that only tell something, move when the way leads through them, and when it leads nowhere else.</summary>
    private static bool TurnsText(VarnoUIBase screen, Selectable? next, Vector2 way)
    {
        float from = UiInput.BoxOf(_at!).Center.Y * way.Y, to = next is null ? 0 : UiInput.BoxOf(next).Center.Y * way.Y;
        return Array.Exists(screen.SceneObject.GetAllBelow<ScrollView>(), list =>
            (next is null || UiInput.BoxOf(list).Center.Y * way.Y is var middle && middle > from && middle < to && !IsBeside(UiInput.BoxOf(list)))
            && !Controls(screen).Any(control => control.Transform.IsBelow(list.Transform)) && Turns(list, way));

        bool IsBeside(Rect list) => Array.Exists([_at!, next!], end => UiInput.BoxOf(end).Center.Y is var height && height > list.Y && height < list.Top);
    }

    private static IEnumerable<Selectable> Controls(VarnoUIBase screen) => screen.SceneObject.GetAllBelow<Selectable>()
        .Where(control => control is not ScrollBar && control.SceneObject.Get<ModelRotateDrag>() is null && (ShowsMark(control) || UiInput.BoxOf(control) is var box && box.Width * box.Height < Largest * Screen.Width * Screen.Height) && UiInput.PlaceOf(control) is not null);

    private static bool ShowsMark(Selectable control) => control.Ring is not null || control.Body is not null || control.SceneObject.Get<Face>() is not null;

    private static bool IsWithin(float top, Rect box) => box.Y > Screen.Height - top * UiSpace.PixelsPerPoint;

    /// <summary>The beginning of a list, where there is one, else the left end of what stands highest below the top bar. Nobody comes to a dialog to close it.</summary>
    private static Selectable? First(VarnoUIBase screen)
    {
        var best = Controls(screen).GroupBy(control => (control.SceneObject.GetAbove<ScrollView>() is null, control.SceneObject.Name == CloseButton, IsWithin(TopBar, UiInput.BoxOf(control)))).MinBy(group => group.Key);
        Selectable? highest = best?.MaxBy(control => UiInput.BoxOf(control).Top);
        Selectable? first = best?.Where(control => UiInput.BoxOf(control).Center.Y > UiInput.BoxOf(highest!).Y).MinBy(control => UiInput.BoxOf(control).X);
        return first is null ? null : ButtonBeside(first, best!) ?? first;
    }

    /// <summary>Many rows begin with pictures that only tell something, and end with the button for which one comes, or with one that refuses it.</summary>
    private static Selectable? ButtonBeside(Selectable picture, IEnumerable<Selectable> controls)
    {
        if (IsButton(picture) || picture.SceneObject.GetAbove<LoopScroll>() is not { } list) return null;
        int row = list.IndexOf(picture.Transform);
        Selectable[] buttons = [.. controls.Where(control => IsButton(control) && list.IndexOf(control.Transform) == row)];
        // A row that can itself be pressed only has some more of them on it.
        return buttons.Length == 1 || !Array.Exists(buttons, button => UiInput.BoxOf(picture).Meets(UiInput.BoxOf(button))) ? buttons.MaxBy(button => (button.Sound != Refuses, UiInput.BoxOf(button).X)) : null;

        static bool IsButton(Selectable control) => control.SceneObject.Get<Face>() is not null;
    }

    /// <summary>A list that always has one thing in its middle has chosen that: whoever comes to another one would choose it.</summary>
    private static Selectable? Middle(LoopScroll list, IEnumerable<Selectable> controls) =>
        controls.Where(control => control.Transform.IsBelow(list.Transform)).MinBy(control => Vector2.Distance(UiInput.BoxOf(control).Center, UiInput.BoxOf(list).Center));

    private static Selectable? Nearest(VarnoUIBase screen, Vector2 place) =>
        Controls(screen).MinBy(control => UiInput.BoxOf(control) is var box ? (IsWithin(TopBar, box), Vector2.Distance(place, Vector2.Clamp(place, box.Min, box.Max))) : default);

    /// <summary>What stands below a list, below tabs, below a question with its answers or below a row with one button stands below each of them; so does what stands above, or beside a list.</summary>
    private static Rect WholeOf(Selectable control, Selectable other)
    {
        if (control.SceneObject.GetAbove<ScrollView>() is { } list && !other.Transform.IsBelow(list.Transform)) return UiInput.BoxOf(list);
        Rect own = UiInput.BoxOf(control), whole = own;
        for (Transform? above = control.Transform.Parent; above is RectTransform part && UiInput.BoxOf(part) is var box && box.Height < Higher * own.Height && box.Contains(own.Center) && IsRow(part); above = above.Parent) whole = box;
        return whole;

        // A single button is what its row is for, if the row tells anything else. The top bar's counters are no rows.
        bool IsRow(RectTransform part) => control is Toggle { Group: not null } || control is Button && !IsWithin(TopBar, own) && part.SceneObject.GetAllBelow<Selectable>() is [_] && Array.Exists(part.SceneObject.GetAllBelow<Text>(), text => !text.Transform.IsBelow(control.Transform));
    }

    /// <summary>The next one on the way. What stands beside it counts as farther, and whoever goes sideways finds first what stands as high, and upwards the top bar comes last. The way back leads to where one came from.</summary>
    private static Selectable? Neighbour(VarnoUIBase screen, Vector2 way)
    {
        const float Aside = 2.5f, Slightly = 0.2f, Level = 1.5f, Touching = 10;
        Rect from = UiInput.BoxOf(_at!);
        Vector2 across = new(MathF.Abs(way.Y), MathF.Abs(way.X));
        Selectable[] ahead = [.. Controls(screen).Where(control => control != _at && IsAhead(control))];
        if (way == -_came && Array.IndexOf(ahead, _from) >= 0) return _from;
        return ahead.MinBy(control =>
        {
            Rect to = UiInput.BoxOf(control);
            Vector2 gap = Vector2.Max(default, Gap(from, to));
            if (Vector2.Dot(Gap(WholeOf(_at!, control), way.X == 0 ? WholeOf(control, _at!) : to), across) < 0) gap *= Vector2.Abs(way);
            float last = way.X != 0 && gap.Y > 0 ? Screen.Width : way.Y > 0 && IsWithin(TopBar, to) ? Slightly * Screen.Width : 0;
            return last + Vector2.Dot(gap, Vector2.Abs(way)) + Aside * Vector2.Dot(gap, across) + Slightly * MathF.Abs(Vector2.Dot(to.Center - from.Center, across));
        });

        static Vector2 Gap(Rect one, Rect other) => Vector2.Max(other.Min - one.Max, one.Min - other.Max);

        // In line with this one it begins beyond its middle, since buttons lean; elsewhere beyond its end, or sideways at least its middle lies there, and that of a list to which it belongs. Whoever goes sideways stays about as high, below the tabs, and with the answers to one question, at the end of their row, too.
        bool IsAhead(Selectable control)
        {
            Rect to = UiInput.BoxOf(control);
            bool isForth = way.X + way.Y > 0, isInLine = Vector2.Dot(Vector2.Max(to.Min - from.Max, from.Min - to.Max), across) < 0;
            Vector2 near = isForth ? to.Min : to.Max, end = isForth ? from.Max : from.Min;
            Vector2 beyond = isInLine ? near - from.Center : way.X != 0 ? to.Center - end : near - end + way * Touching;
            return Vector2.Dot(beyond, way) > 0 && (way.X == 0 || isInLine || !IsWithin(Tabs, to) && !Stays(control) && !IsListAside(control, end) && MathF.Abs(to.Center.Y - from.Center.Y) < Level * MathF.Abs(to.Center.X - from.Center.X) + from.Height);
        }

        bool IsListAside(Selectable control, Vector2 end) => control.SceneObject.GetAbove<ScrollView>() is { } list && !_at!.Transform.IsBelow(list.Transform) && Vector2.Dot(UiInput.BoxOf(list).Center - end, way) < 0;

        bool Stays(Selectable control) => _at is Toggle { Group: { } own }
            ? control is Toggle { Group: { } other } ? own != other : UiInput.BoxOf(own).Height < Higher * from.Height
            : _at is Button && _at.SceneObject.GetAbove<ScrollView>() is null && IsAcross(WholeOf(_at, control), UiInput.BoxOf(control).Center.X);

        // Beside the only button of a row is nothing: what lies below that row is for whoever goes down.
        bool IsAcross(Rect row, float middle) => row.Width > from.Width && middle > row.X && middle < row.Right;
    }
}
