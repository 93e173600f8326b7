using System.Numerics;

namespace Varno.Engine;

/// <summary>Plays a script against the running game, as a player would: it waits, presses and looks. docs/tours.md tells the lines.</summary>
public sealed class Tour : Component
{
    private const string UsualHint = "it did not happen";
    private const float UsualPatience = 30, LeastFit = 0.73f;
    /// <summary>In frames.</summary>
    private const int StruckAgain = 40;

    /// <summary>Lines that the game adds; they run in every frame until they answer true.</summary>
    [OutlivesReset("the program sets it before its first scene")]
    public static Func<TextLine, bool?>? More { get; set; }

    /// <summary>Whether a shown text is the one that a line names. The game finds it in other languages, too.</summary>
    [OutlivesReset("the program sets it before its first scene")]
    public static Func<string, string, bool> Reads { get; set; } = static (shown, wanted) => shown.Contains(wanted, StringComparison.Ordinal);

    /// <summary>What a player can't read, press or come to on a shot, if the screen is at rest. The game tells.</summary>
    [OutlivesReset("the program sets it before its first scene")]
    public static Func<IEnumerable<string>>? Faults { get; set; }

    private readonly List<TextLine> _lines = [];
    private readonly HashSet<string> _tight = [];
    private string _shots = "";
    private int _at;
    private double _since;
    private int _step;
    private string _hint = UsualHint;

    /// <summary>What didn't hold; null while all is well.</summary>
    public string? Failure { get; private set; }
    /// <summary>Whether it has reached its end.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Begins a script; pictures go to a folder.</summary>
    public static Tour Begin(string file, string shots)
    {
        Tour tour = Await(shots);
        tour._lines.AddRange(TextLine.Of(file, File.ReadAllText(file)));
        tour._waits = false;
        GameWindow.Skip = 9;
        return tour;
    }

    /// <summary>Begins without lines: whoever leads it tells them one by one.</summary>
    public static Tour Await(string shots = "")
    {
        var tour = new SceneObject("Tour").Add<Tour>();
        tour.SceneObject.KeepAcrossScenes();
        (tour._shots, tour._waits) = (shots, true);
        return tour;
    }

    /// <summary>Begins without lines: whenever it has nothing left to do, the game stands still until the next one has been written. What doesn't hold is told, and the next line may follow.</summary>
    public static Tour Listen(TextReader lines, string shots)
    {
        Tour tour = Await(shots);
        tour._live = lines;
        GameWindow.Skip = 9;
        return tour;
    }

    private bool _waits;
    private TextReader? _live;

    /// <summary>Nothing is left to do.</summary>
    public bool IsIdle => _at == _lines.Count;

    public void Add(string line)
    {
        if (IsIdle) _since = GameTime.RealNow;
        _lines.AddRange(TextLine.Of("tour", line));
    }

    protected override void OnLateFrame()
    {
        while (!IsOver)
        {
            if (_at == _lines.Count)
            {
                if (_live is not null && Hear()) continue;
                if (_waits && _live is null) return;
                End(null);
                return;
            }
            TextLine line = _lines[_at];
            bool done;
            try { done = Run(line); }
            catch (FormatException e)
            {
                End(e.Message);
                return;
            }
            if (IsOver) return;
            if (!done)
            {
                _step++;
                if (GameTime.RealNow - _since <= Patience(line)) return;
                End(line.Fault($"{string.Join(' ', line.Words)}: {_hint}; {OnScreen()}").Message);
                return;
            }
            (_at, _step, _since, _hint) = (_at + 1, 0, GameTime.RealNow, UsualHint);
        }
    }

    private static float Patience(TextLine line) => line.Find("within") is > 0 and int i ? line.Number(i + 1) : line[0] switch
    {
        "wait" or "frames" => float.MaxValue,
        "play" when line.Count > 1 => line.Number(1) + UsualPatience,
        _ => UsualPatience,
    };

    private bool Hear()
    {
        Console.Out.WriteLine("ready");
        // Whoever ends the program needn't say anything more.
        Task<string?> next = Task.Run(_live!.ReadLine);
        while (!next.Wait(100))
            if (EngineHost.IsEnding) return false;
        if (next.Result is not { } line) return false;
        Add(line);
        return true;
    }

    private void End(string? failure)
    {
        if (_live is not null && failure is not null)
        {
            Console.Out.WriteLine(failure);
            (_at, _step, _hint) = (_lines.Count, 0, UsualHint);
            return;
        }
        (IsOver, Failure) = (true, failure);
        if (failure is not null)
        {
            Console.Error.WriteLine(failure);
            Screen.Save(Path.Combine(_shots, "failure.png"));
        }
        StartRoutine(Leave());

        static IEnumerator<Wait?> Leave()
        {
            yield return null;
            EngineHost.Quit();
        }
    }

    private bool Run(TextLine line)
    {
        string what = line[1];
        switch (line[0])
        {
            case "wait": return GameTime.RealNow - _since >= line.Number(1);
            case "frames": return _step >= line.Number(1);
            case "scene": return Scenes.Active.Name == what;
            case "see": return FindNode(what) is not null;
            case "gone": return FindNode(what) is null;
            case "read": return FindText(string.Join(' ', line.Words.Skip(1).TakeWhile(w => w != "within"))) is not null;
            case "unread":
                if (FindText(string.Join(' ', line.Words.Skip(1))) is not null) throw line.Fault($"\"{what}\" is on the screen");
                return true;
            case "click": return Click(FindNode(what));
            case "clicktext": return Click(FindText(string.Join(' ', line.Words.Skip(1)))?.SceneObject);
            case "point":
                Pointers.Feed(0, ToPixels(line.Number(1), line.Number(2)), line[3] == "down");
                return _step > 0;
            case "wheel":
                Pointers.FeedWheel(line.Number(1));
                return true;
            case "drag": return Drag(line);
            case "key" when line.Find("until") is > 0 and int until:
                bool isThere = FindNode(line[until + 1]) is not null;
                Keyboard.Feed(what, !isThere && _step % StruckAgain < 2);
                return isThere;
            case "key":
                Keyboard.Feed(what, _step == 0);
                return _step >= 2;
            case "hold":
                Keyboard.Feed(what, true);
                return true;
            case "release":
                Keyboard.Feed(what, false);
                return true;
            case "pad": return TourPads.Play(line, _step);
            case "type":
                if (_step == 0) Keyboard.FeedText(string.Join(' ', line.Words.Skip(1)));
                return _step > 0;
            case "shot":
                if (_step == 0) Screen.Save(Path.Combine(_shots, Path.HasExtension(what) ? what : what + ".png"));
                if (_step == 0)
                {
                    TellTightTexts(what, _tight);
                    foreach (string fault in Faults?.Invoke() ?? [])
                        if (_tight.Add(fault)) Console.WriteLine($"covered: {what}: {fault}");
                }
                return _step > 0;
            case "size":
                Screen.SetSize((int)line.Number(1), (int)line.Number(2));
                return true;
            case "quit":
                (_at, _waits, _live) = (_lines.Count - 1, false, null);
                return true;
            default: return More?.Invoke(line) ?? throw line.Fault($"a tour knows no \"{line[0]}\"");
        }
    }

    private static Vector2 ToPixels(float x, float y) => new(x * UiSpace.PixelsPerPoint, Screen.Height - y * UiSpace.PixelsPerPoint);

    private bool Click(SceneObject? o)
    {
        if (o?.Rect is not { } r)
        {
            if (_step > 3) return true;                   // the click has thrown it away
            _step = -1;
            return false;
        }
        Rect box = UiSystem.ScreenBox(r);
        // Only what a player could press: nothing may lie over it, and something must wait for the click.
        if (_step == 0 && UiInput.HitTest(box.Center) is var hit && (UiInput.HoldsClicks || hit is null || !hit.Transform.IsBelow(r) && !r.IsBelow(hit.Transform) || !UiInput.Listens(hit, r)))
        {
            _hint = UiInput.HoldsClicks ? "something still loads" : hit is null ? "nothing is there" : UiInput.Listens(hit, r) ? $"{hit.Name} lies over it" : "nothing there waits for a click";
            _step = -1;
            return false;
        }
        Pointers.Feed(0, box.Center, _step is 1 or 2);
        return _step >= 4;
    }

    private bool Drag(TextLine line)
    {
        const int Frames = 12;
        Vector2 from = ToPixels(line.Number(1), line.Number(2)), to = ToPixels(line.Number(3), line.Number(4));
        Pointers.Feed(0, Vector2.Lerp(from, to, Math.Clamp((_step - 1) / (float)Frames, 0, 1)), _step is > 0 and <= Frames + 1);
        return _step > Frames + 2;
    }

    /// <summary>By name, or by a path whose parts are names from the top down; what is hidden doesn't count.</summary>
    private static SceneObject? FindNode(string path)
    {
        string[] parts = path.Split('/');
        foreach (Scene scene in Scenes.Loaded.Append(Scenes.Persistent))
            foreach (SceneObject root in scene.Roots)
                if (Find(root, parts, 0) is { } found) return found;
        return null;
    }

    private static SceneObject? Find(SceneObject o, string[] parts, int at)
    {
        if (!o.IsOnInHierarchy || o.Rect is { Canvas.ComponentEnabled: false } || o.Rect is { CanvasGroup.Alpha: <= 0.01f }) return null;
        if (o.Name == parts[at] && ++at == parts.Length) return o;
        for (int i = 0; i < o.Transform.ChildCount; i++)
            if (Find(o.Transform.Child(i).SceneObject, parts, at) is { } found) return found;
        return null;
    }

    /// <summary>Of several, the shortest: "Basalt" is nobody whose name only begins so.</summary>
    private static Text? FindText(string text) =>
        Scenes.FindAll<Text>().Where(t => t.IsWorking && Reads(t.Value, text) && ReferenceEquals(FindVisible(t), t)).MinBy(t => t.Value.Length);

    private static Text? FindVisible(Text t)
    {
        for (Transform? p = t.Transform; p is not null; p = p.Parent)
            if (p is RectTransform { Canvas.ComponentEnabled: false } or RectTransform { CanvasGroup.Alpha: <= 0.01f }) return null;
        return t;
    }

    /// <summary>Names the texts that had to shrink too far for their places, or lost letters.</summary>
    public static void TellTightTexts(string shot, HashSet<string> told)
    {
        foreach (Text t in Scenes.FindAll<Text>())
            if (t.IsWorking && t.Value.Length > 0 && t.Fits < LeastFit && FindVisible(t) is not null && told.Add(t.Value))
                Console.WriteLine($"tight: {shot}: {t.Transform.Parent?.SceneObject.Name}/{t.SceneObject.Name}: \"{t.Value.ReplaceLineEndings(" ")}\" {(t.Fits > 0 ? $"shrinks to {t.Fits:P0}" : "is cut")}");
    }

    /// <summary>What lies on top comes last.</summary>
    private static string OnScreen()
    {
        IEnumerable<string> texts = Scenes.FindAll<Text>().Where(t => t.IsWorking && t.Value.Length > 0 && FindVisible(t) is not null).Select(t => t.Value).Distinct().TakeLast(20);
        return $"scene {Scenes.Active.Name}, on screen: {string.Join(" | ", texts)}";
    }
}
