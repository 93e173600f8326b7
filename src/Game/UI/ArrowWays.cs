namespace Varno.Game;

/// <summary>Where <see cref="ArrowKeys"/> lead on a screen, by what stands on it and where.</summary>
public static class ArrowWays
{
    /// <summary>Part of the screen that a control may take which doesn't show by itself that it is marked: larger ones only close what lies over them.</summary>
    private const float Largest = 0.4f;
    /// <summary>How high it is, in points: nobody begins there. To the tabs below it nobody comes sideways either, unless he stands as high.</summary>
    private const float TopBar = 128, Tabs = TopBar + 80;
    /// <summary>A row is hardly higher than what stands in it.</summary>
    private const float Higher = 1.6f;
    private const string CloseButton = "CloseBtn", AllButton = "MostBtn", Refuses = "refuse";

    /// <summary>All that can be pressed now.</summary>
    internal static IEnumerable<Selectable> Controls(VarnoUIBase screen) => screen.SceneObject.GetAllBelow<Selectable>()
        .Where(control => control is not ScrollBar && control.SceneObject.Get<ModelRotateDrag>() is null
            && (ShowsMark(control) || UiInput.BoxOf(control) is var box && box.Width * box.Height < Largest * Screen.Width * Screen.Height)
            && UiInput.PlaceOf(control) is not null);

    internal static Selectable? GoldenOf(VarnoUIBase screen) => Controls(screen).LastOrDefault(TapKeys.IsGolden);

    internal static bool ShowsMark(Selectable control) => control.Ring is not null || control.Body is not null || control.SceneObject.Get<Face>() is not null;

    /// <summary>What a press is good for: all golden buttons lead on, others do what stands on them.</summary>
    internal static string KindOf(Selectable control) => control.SceneObject.Get<Face>()?.Look + (TapKeys.IsGolden(control) ? "" : control.SceneObject.GetBelow<Text>()?.Key);

    public static bool Closes(Selectable control) => control.SceneObject.Name == CloseButton;

    internal static bool IsInTopBar(Selectable control) => IsWithin(TopBar, UiInput.BoxOf(control));

    private static bool IsWithin(float top, Rect box) => box.Y > Screen.Height - top * UiSpace.PixelsPerPoint;

    /// <summary>The beginning of a list, where there is one, else the left end of what stands highest below the top bar. Nobody comes to a dialog to close it.</summary>
    internal static Selectable? First(VarnoUIBase screen)
    {
        var best = Controls(screen).GroupBy(control => (control.SceneObject.GetAbove<ScrollView>() is null, Closes(control), IsInTopBar(control))).MinBy(group => group.Key);
        Selectable? highest = best?.MaxBy(control => UiInput.BoxOf(control).Top);
        Selectable? first = best?.Where(control => UiInput.BoxOf(control).Center.Y > UiInput.BoxOf(highest!).Y).MinBy(control => UiInput.BoxOf(control).X);
        return first is null ? null : ButtonBeside(first, best!) ?? first;
    }

    /// <summary>Many rows begin with pictures that only tell something, and end with the button for which one comes, or with one that refuses it. Nobody comes to that one from elsewhere.</summary>
    internal static Selectable? ButtonBeside(Selectable picture, IEnumerable<Selectable> controls)
    {
        if (IsButton(picture) && picture.Sound != Refuses || picture.SceneObject.GetAbove<LoopScroll>() is not { } list) return null;
        int row = list.IndexOf(picture.Transform);
        Selectable[] buttons = [.. controls.Where(control => IsButton(control) && list.IndexOf(control.Transform) == row)];
        // A row that can itself be pressed only has some more of them on it.
        if (buttons.Length > 1 && Array.Exists(buttons, button => button != picture && UiInput.BoxOf(picture).Meets(UiInput.BoxOf(button)))) return null;
        return buttons.MaxBy(button => (button.Sound != Refuses, UiInput.BoxOf(button).X));

        static bool IsButton(Selectable control) => control.SceneObject.Get<Face>() is not null;
    }

    /// <summary>A list that always has one thing in its middle has chosen that: whoever comes to another one would choose it.</summary>
    internal static Selectable? Middle(LoopScroll list, IEnumerable<Selectable> controls) =>
        controls.Where(control => control.Transform.IsBelow(list.Transform)).MinBy(control => Vector2.Distance(UiInput.BoxOf(control).Center, UiInput.BoxOf(list).Center));

    /// <summary>Beside what chooses all that the player has stands what adds one: whoever pays for one level after the other comes there by himself.</summary>
    internal static Selectable? Nearest(VarnoUIBase screen, Vector2 place)
    {
        Selectable? nearest = Controls(screen).MinBy(control => SeenOf(control) is var box ? (IsWithin(TopBar, box), Vector2.Distance(place, Vector2.Clamp(place, box.Min, box.Max))) : default);
        return nearest?.SceneObject.Name == AllButton ? Neighbour(screen, nearest, -Vector2.UnitX) : nearest;
    }

    /// <summary>What a list shows only in part doesn't stand beyond its end.</summary>
    private static Rect SeenOf(Selectable control) => control.SceneObject.GetAbove<ScrollView>() is { } list ? UiInput.BoxOf(control).Cut(UiInput.BoxOf(list)) : UiInput.BoxOf(control);

    /// <summary>The list in which a control stands, and another one doesn't.</summary>
    internal static ScrollView? OwnList(Selectable control, Selectable? other) => control.SceneObject.GetAbove<ScrollView>() is { } list && other?.Transform.IsBelow(list.Transform) != true ? list : null;

    /// <summary>What stands below a list, below tabs, below a question with its answers or below a row with one button stands below each of them; so does what stands above, or beside a list.</summary>
    private static Rect WholeOf(Selectable control, Selectable other)
    {
        if (OwnList(control, other) is { } list) return UiInput.BoxOf(list);
        Rect own = UiInput.BoxOf(control), whole = own;
        for (Transform? above = control.Transform.Parent; above is RectTransform part && IsLine(UiInput.BoxOf(part)) && IsRow(part); above = above.Parent) whole = UiInput.BoxOf(part);
        return whole;

        bool IsLine(Rect box) => box.Height < Higher * own.Height && box.Contains(own.Center);

        // A single button is what its row is for, if the row tells anything else. The top bar's counters are no rows.
        bool IsRow(RectTransform part) => control is Toggle { Group: not null }
            || control is Button && !IsWithin(TopBar, own) && part.SceneObject.GetAllBelow<Selectable>() is [_]
            && Array.Exists(part.SceneObject.GetAllBelow<Text>(), text => !text.Transform.IsBelow(control.Transform));
    }

    /// <summary>The next one on the way. What stands beside it counts as farther, and whoever goes sideways finds first what stands as high, upwards the top bar comes last, and downwards a list that stands aside.</summary>
    /// <param name="back">Where he came from, if that way leads back there.</param>
    internal static Selectable? Neighbour(VarnoUIBase screen, Selectable at, Vector2 way, Selectable? back = null)
    {
        const float Aside = 2.5f, Slightly = 0.2f, Level = 1.5f, Touching = 10;
        Rect from = UiInput.BoxOf(at);
        Vector2 across = new(MathF.Abs(way.Y), MathF.Abs(way.X));
        Selectable[] ahead = [.. Controls(screen).Where(control => control != at && IsAhead(control))];
        if (Array.IndexOf(ahead, back) >= 0) return back;
        return ahead.MinBy(control =>
        {
            Rect to = FromHere(control);
            Vector2 gap = Vector2.Max(default, Gap(from, to));
            if (Vector2.Dot(Gap(WholeOf(at, control), way.X == 0 ? WholeOf(control, at) : to), across) < 0) gap *= Vector2.Abs(way);
            // What stands beside a strip is as near to each thing in it.
            else if (way.Y > 0 && at.SceneObject.GetAbove<ScrollView>() is { Horizontal: true, Vertical: false }) gap.X = MathF.Max(0, Gap(WholeOf(at, control), to).X);
            float last = way.X != 0 && gap.Y > 0 || way.Y < 0 && gap.X > 0 && OwnList(control, at) is not null ? Screen.Width : way.Y > 0 && IsWithin(TopBar, to) ? Slightly * Screen.Width : 0;
            return last + Vector2.Dot(gap, Vector2.Abs(way)) + Aside * Vector2.Dot(gap, across) + Slightly * MathF.Abs(Vector2.Dot(to.Center - from.Center, across));
        });

        Rect FromHere(Selectable control) => OwnList(control, at) is null ? UiInput.BoxOf(control) : SeenOf(control);

        static Vector2 Gap(Rect one, Rect other) => Vector2.Max(other.Min - one.Max, one.Min - other.Max);

        // In line with this one it begins beyond its middle, since buttons lean; elsewhere beyond its end, or sideways at least its middle lies there, and that of a list to which it belongs.
        bool IsAhead(Selectable control)
        {
            Rect to = FromHere(control);
            bool isForth = way.X + way.Y > 0, isInLine = Vector2.Dot(Gap(from, to), across) < 0;
            Vector2 near = isForth ? to.Min : to.Max, end = isForth ? from.Max : from.Min;
            Vector2 beyond = isInLine ? near - from.Center : way.X != 0 ? to.Center - end : near - end + way * Touching;
            return Vector2.Dot(beyond, way) > 0 && (way.X == 0 || isInLine || IsBeside(control, to) && !IsListAside(control, end));
        }

        // Whoever goes sideways stays about as high, below the tabs and what closes a dialog, and with the answers to one question, at the end of their row, too.
        bool IsBeside(Selectable control, Rect to) => !Closes(control) && !IsWithin(Tabs, to) && !Stays(control)
            && MathF.Abs(to.Center.Y - from.Center.Y) < Level * MathF.Abs(to.Center.X - from.Center.X) + from.Height;

        bool IsListAside(Selectable control, Vector2 end) => OwnList(control, at) is { } list && Vector2.Dot(UiInput.BoxOf(list).Center - end, way) < 0;

        bool Stays(Selectable control) => at is Toggle { Group: { } own }
            ? control is Toggle { Group: { } other } ? own != other : UiInput.BoxOf(own).Height < Higher * from.Height
            : at is Button && at.SceneObject.GetAbove<ScrollView>() is null && IsAcross(WholeOf(at, control), UiInput.BoxOf(control).Center.X);

        // Beside the only button of a row is nothing: what lies below that row is for whoever goes down.
        bool IsAcross(Rect row, float middle) => row.Width > from.Width && middle > row.X && middle < row.Right;
    }

    /// <summary>What can only be pressed with a mouse. Buttons that turn a row of cards lie on its outer ones, which arrows choose.</summary>
    public static IEnumerable<string> Unreached(VarnoUIBase screen)
    {
        if (!screen.TakesArrows || First(screen) is not { } first) return [];
        List<Selectable> reached = [first];
        for (int i = 0; i < reached.Count; i++)
            foreach (Vector2 way in (ReadOnlySpan<Vector2>)[Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY])
                if (Neighbour(screen, reached[i], way) is { } next && !reached.Contains(next)) reached.Add(next);
        return Controls(screen).Except(reached).Where(control => !reached.Exists(card => UiInput.BoxOf(card).Contains(UiInput.BoxOf(control).Center))).Select(control => $"no arrow leads to {control.Transform.Parent?.SceneObject.Name}/{control.SceneObject.Name}");
    }
}
