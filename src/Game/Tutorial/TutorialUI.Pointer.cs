using Varno.Game.Controls;
using Varno.Game.Stages;

namespace Varno.Game.Tutorial;

/// <summary>The light on one element: everything around it is dark and can't be touched.</summary>
public sealed partial class TutorialUI
{
    private const float Around = 10, HalfLine = 4, Gap = 36, Widest = 920, Narrowest = 320, Step = 20, InStage = 0.8f, Notice = 1, Read = 3, HeroWide = 1.4f, HeroTall = 2.6f;
    /// <summary>How far from the edge of the screen Tiri's word ends: within the frames of pages.</summary>
    private const float Edge = 50;
    /// <summary>How much of a page, as area, Tiri's word may cover before it moves on by one point.</summary>
    private const float Farness = 20;
    private const float SmallSign = 60, LargeSign = 160;
    /// <summary>How far the arrow nods to and fro within its box, and how often in a second.</summary>
    private const float Nod = 6, Nods = 1.5f;
    /// <summary>A text is spoilt as soon as a little of it is covered; of a face one still sees the rest.</summary>
    private const float TextWeighs = 3000, FaceWeighs = 0.25f;

    [Bound] private SceneObject spot = null!, hint = null!, leave = null!, LoadingLock = null!;
    [Bound] private Surround shade = null!;
    [Bound] private RectTransform LockInput = null!, LockImg = null!, arrow = null!;
    [Bound] private Button LockInputBtn = null!;
    [Bound] private Text HintMsgText = null!;

    private readonly List<Button> lockBtns = [];
    private readonly List<Toggle> locktoggles = [];
    private RectTransform? _target;
    /// <summary>The picture of a stage that Tiri speaks about: it shows what to press.</summary>
    private RectTransform? _picture;
    /// <summary>What the light shows; whatever stands around it is looked at anew when that moves.</summary>
    private Rect _lit;
    /// <summary>Where the hero was on the screen then: he may still fall, and the view follow him.</summary>
    private Rect _learner;
    private bool _isTapped;
    private double _litAt;
    /// <summary>What the player has just learnt in a fight, by doing it: that happens once the fight goes on.</summary>
    private ButtonId _does;
    /// <summary>The key has been pressed, but what is lit can't be reached yet: its page still opens.</summary>
    private bool _isAsked;

    private Vector2 _arrowRests;

    protected override void OnCreated()
    {
        _arrowRests = arrow.AnchoredPosition;
        LetGo();
    }

    /// <summary>Points at an element whose path ends so. False when there is none.</summary>
    private bool Point(string path, int index, int scenario, Transform? within = null)
    {
        List<Transform> found = [];
        Find(within ?? Screens.CanvasUI, path.Split('/'), found);
        _target = (index < found.Count ? found[index] : index == LastOne ? found.LastOrDefault() : null) as RectTransform;
        if (_target is null) return false;
        Light(_target, scenario);
        return true;
    }

    private void Light(RectTransform target, int scenario)
    {
        (_target, _isTapped, _isAsked, _does, _lit, _litAt) = (target, false, false, ButtonId.NONE, default, GameTime.RealNow);
        lockBtns.AddRange(target.SceneObject.GetAllBelow<Button>().Where(b => b.IsInteractable));
        locktoggles.AddRange(target.SceneObject.GetAllBelow<Toggle>().Where(t => t.IsInteractable));
        foreach (Button b in lockBtns) b.Clicked.Add(Tap);
        foreach (Toggle t in locktoggles) t.Changed.Add(Choose);
        // Where nothing can be pressed, a tap on the light itself is enough. A button that is off at the moment isn't learned by that.
        LockInputBtn.SceneObject.IsOn = lockBtns.Count + locktoggles.Count == 0 && target.SceneObject.Get<Selectable>() is null;
        Say(hint, HintMsgText, scenario);
        leave.IsOn = CanLeave;
        (spot.IsOn, LoadingLock.IsOn) = (true, false);
        if (IsPadLit) InputManager.Instance.ShowPad(teaches: true);
        Follow();
    }

    private static void Say(SceneObject bubble, Text words, int scenario)
    {
        SCENARIO_TABLE? line = Data.SCENARIO_TABLE_DICT.GetValueOrDefault(scenario);
        bubble.IsOn = line is not null;
        if (line is null) return;
        Dictionary<string, LOCALIZATION_TABLE> texts = VarnoTextDataManager.Instance.SCENARIOTEXT_TABLE_DICT;
        string withMouse = "SCENARIO_MOUSE_" + scenario;
        words.Value = VarnoGameUtility.GetL10nValue(texts, InputManager.Instance.IsMouseInUse && texts.ContainsKey(withMouse) ? withMouse : line.w_CONTENT);
        // The smaller the bubble, the less it covers: it is as narrow as its lines can be, and has room for two.
        RectTransform rect = bubble.Rect!;
        rect.SizeDelta = rect.SizeDelta with { X = Widest };
        Vector2 room = words.RectTransform.Rect.Size;
        float height = Math.Max(words.Preferred(room.X).Y, 2 * words.Preferred(0).Y), width = Math.Min(room.X, words.Preferred(0).X + 1);
        while (width > Narrowest && words.Preferred(width - Step) is var size && size.X <= width - Step && size.Y <= height && !words.IsTornAt(width - Step)) width -= Step;
        rect.SizeDelta -= new Vector2(room.X - width, 0);
    }

    /// <summary>Tiri says something beside a picture of a stage. The fight goes on, unless it is to wait for a tap.</summary>
    private void RunStageHintMsg(int scenario, RectTransform at, bool locks, Callback? done)
    {
        if (locks && Data.SCENARIO_TABLE_DICT.ContainsKey(scenario))
        {
            (_isBusy, _picture) = (true, at);
            Light(ButtonOf(at) ?? at, scenario);
            StartRoutine(Hold());
            return;
        }
        leave.IsOn = false;
        SayBeside(scenario, at);
        done.CheckTargetToInvoke();

        IEnumerator<Wait?> Hold()
        {
            yield return Wait.For(Tapped());
            _isBusy = false;
            LetGo();
            // What takes more than one press is still to be read while one tries it.
            if (Exists(at)) SayBeside(scenario, at);
            done.CheckTargetToInvoke();
            yield return Wait.For(Do());
        }
    }

    /// <summary>Tiri's word stands there for as long as the picture does.</summary>
    private void SayBeside(int scenario, RectTransform at)
    {
        SceneObject bubble = hint.Copy(at);
        Text words = bubble.GetAllBelow<Text>(includeOff: true).Single(t => t.SceneObject.Name == HintMsgText.SceneObject.Name);
        StartRoutine(Tell());

        // Whoever takes up the mouse, or lays it down, reads what to do now.
        IEnumerator<Wait?> Tell()
        {
            bool? withMouse = null;
            while (Exists(bubble))
            {
                if (withMouse != InputManager.Instance.IsMouseInUse)
                {
                    withMouse = InputManager.Instance.IsMouseInUse;
                    Say(bubble, words, scenario);
                    RectTransform rect = bubble.Rect!;
                    rect.LocalScale = new(InStage);
                    rect.AnchoredPosition = new(-(at.Rect.Width + rect.Rect.Width * InStage) / 2, 0);
                }
                yield return null;
            }
        }
    }

    /// <summary>Whoever plays by touch or mouse is shown the pad's button, not the key that does the same.</summary>
    private static RectTransform? ButtonOf(RectTransform key) =>
        !InputManager.Instance.AreKeysInUse && key.SceneObject.GetBelow<KeyHint>() is { } hint
        && InputManager.Instance.GetVirtualButton(hint.Action)?.SceneObject is { IsOnInHierarchy: true } button ? button.Rect : null;

    private static void Find(Transform at, string[] path, List<Transform> found)
    {
        if (!at.SceneObject.IsOn || at.SceneObject.Get<Canvas>() is { ComponentEnabled: false }) return;
        Transform? step = at;
        int left = path.Length;
        while (left > 0 && step is not null && step.SceneObject.Name == path[left - 1]) (step, left) = (step.Parent, left - 1);
        if (left == 0) found.Add(at);
        for (int i = 0; i < at.ChildCount; i++) Find(at.Child(i), path, found);
    }

    /// <summary>Until the player has done it, or it can't be done any more.</summary>
    private IEnumerator<Wait?> Tapped()
    {
        while (!_isTapped && Exists(_target) && _target!.SceneObject.IsOnInHierarchy && (LockInputBtn.SceneObject.IsOn || lockBtns.Exists(CanPress) || locktoggles.Exists(CanPress))) yield return null;
        LetGo();
    }

    private static bool CanPress(Selectable control) => Exists(control) && control.Interactable;

    private void Choose(bool on)
    {
        if (on) Tap();
    }

    public void Tap()
    {
        (_isTapped, spot.IsOn, LoadingLock.IsOn) = (true, false, true);
        VarnoUIBase.PlayUISE(SystemSE.GLOW);
    }

    /// <summary>What the lit button or key does.</summary>
    private ButtonId Taught => _target?.SceneObject.Get<VirtualButton>()?.KeyMapping ?? _target?.SceneObject.GetBelow<KeyHint>()?.Action ?? ButtonId.NONE;

    /// <summary>Whoever touches a lit button of the pad means it.</summary>
    public void TapLit()
    {
        _does = Taught;
        Tap();
    }

    private bool IsPadLit => Exists(_target) && _target!.SceneObject.Get<VirtualButton>() is not null;

    private void LetGo()
    {
        if (IsPadLit) InputManager.Instance.ShowPad();
        foreach (Button b in lockBtns) b.Clicked.Remove(Tap);
        foreach (Toggle t in locktoggles) t.Changed.Remove(Choose);
        lockBtns.Clear();
        locktoggles.Clear();
        (_target, _picture) = (null, null);
        // Between two steps nothing may be touched, or the player would be ahead of the lesson.
        (spot.IsOn, LoadingLock.IsOn) = (false, _isBusy);
    }

    protected override void OnLateFrame()
    {
        bool isBack = InputManager.IsBackPressed() || InputManager.IsPadBackPressed(), isAskedBack = isBack && _target?.SceneObject.Name == BackButton;
        if (spot.IsOn && LockInputBtn.SceneObject.IsOn && VarnoSceneManager.Instance.IsBattleScene)
        {
            // Whoever fights has his fingers on the keys when it comes: a jump doesn't take away what nobody can have read.
            double shown = GameTime.RealNow - _litAt;
            if (shown > Notice && (InputManager.IsPressed(Taught) || InputManager.Instance.IsSignFollowed(Taught))) TapLit();
            else if (shown > Notice && (InputManager.IsStartPressed() || InputManager.IsBackPressed()) || shown > Read && (isBack || InputManager.IsGoOnPressed() || InputManager.IsAnyPressed())) Tap();
        }
        else if (spot.IsOn && isBack && !isAskedBack) EndLesson();
        else if (spot.IsOn && LockInputBtn.SceneObject.IsOn && InputManager.IsGoOnPressed()) Tap();
        else if (spot.IsOn && (_isAsked |= isAskedBack || InputManager.IsOnlyWayPressed())) _isAsked = !PressLit();
        Follow();
    }

    /// <summary>Where there is only one thing to press, a key does it on pages too.</summary>
    private bool PressLit() => lockBtns.Exists(UiInput.Click) || locktoggles.Exists(UiInput.Click);

    /// <summary>Keeps the light on the element, and Tiri's word beside it.</summary>
    private void Follow()
    {
        if (_target is not { } target || !Exists(target)) return;
        Rect own = target.Rect, whole = SceneObject.Rect!.Rect;
        Vector2 a = Place(own.Min), b = Place(own.Max);
        Rect hole = Rect.Between(Vector2.Min(a, b) - new Vector2(Around), Vector2.Max(a, b) + new Vector2(Around));
        // The dark ends under the ring's line: its corners are round.
        shade.Hole = Rect.Between(hole.Min + new Vector2(HalfLine), hole.Max - new Vector2(HalfLine));
        Lay(LockInput, hole);
        arrow.AnchoredPosition = _arrowRests + new Vector2(0, Nod * MathF.Sin((float)(GameTime.RealNow - _litAt) * Nods * MathF.Tau));
        Rect learner = Learner();
        if (hole != _lit || Vector2.Distance(learner.Min, _learner.Min) > Gap / 4 && IsBehindWord(learner)) PlaceWord(_lit = hole, _learner = learner);

        Vector2 Place(Vector2 corner) => Flat(Transform.ToLocal(target.ToWorld(new(corner, 0))));
    }

    private bool IsBehindWord(Rect box)
    {
        RectTransform word = hint.Rect!;
        Vector2 half = word.Rect.Size / 2;
        return Rect.Between(word.AnchoredPosition - half, word.AnchoredPosition + half).Meets(box);
    }

    /// <summary>In a fight, whoever is taught, with the bar over his head.</summary>
    private Rect Learner()
    {
        if (IBattle.Current.Player is not { } hero || VarnoSceneManager.Instance.MainCamera is not { } camera) return default;
        return Rect.Between(Seen(new(-HeroWide / 2, 0, 0)), Seen(new(HeroWide / 2, HeroTall, 0)));

        Vector2 Seen(Vector3 from) => camera.WorldToScreen(hero.Position + from) is var at ? SceneObject.Rect!.ScreenToLocal(new(at.X, at.Y)) : default;
    }

    /// <summary>Tiri's word stands above or below the light, or as near to that as it covers little that one could read or press.</summary>
    private void PlaceWord(Rect hole, Rect learner)
    {
        Rect whole = SceneObject.Rect!.Rect, ring = Rect.Between(hole.Min - new Vector2(3 * Gap), hole.Max + new Vector2(3 * Gap));
        List<Rect> read = [];
        foreach (Text text in Screens.LastUI?.SceneObject.GetAllBelow<Text>() ?? []) read.AddRange(text.RangeBoxes(0, text.Plain.Length).Select(line => Own(text.RectTransform, line)));
        RectTransform word = hint.Rect!;
        Rect[] buttons = [.. Boxes<Selectable>().Where(button => button.Width * button.Height < word.Rect.Width * word.Rect.Height)];
        Rect[] lines = [.. read], faces = [.. Boxes<Sight>()], seen = [.. buttons, .. Boxes<Image>().Where(IsSign), learner, Exists(_picture) ? Own(_picture!, _picture!.Rect) : default];
        bool isHigh = hole.Center.Y > 0;
        Vector2 half = word.Rect.Size / 2, free = Vector2.Max(default, whole.Size / 2 - half - new Vector2(Edge));
        Vector2 usual = Vector2.Clamp(new(hole.Center.X, isHigh ? ring.Y - half.Y : ring.Top + half.Y), -free, free), best = usual;
        float least = Cost(usual);
        for (float x = -free.X; x <= free.X; x += Gap / 4)
        {
            for (float y = -free.Y; y <= free.Y; y += Gap)
            {
                Vector2 at = new(x, y);
                if (Way(at) < least && Covered(at, ring) == 0 && Cost(at) is var cost && cost < least) (best, least) = (at, cost);
            }
        }
        word.AnchoredPosition = best;
        read.Add(Own(word, word.Rect));
        PlaceArrow(hole, isHigh, read, buttons);

        // Pictures that tell something are neither specks nor backgrounds.
        static bool IsSign(Rect picture) => picture.Width is > SmallSign and < LargeSign && picture.Height is > SmallSign and < LargeSign;

        // It belongs to the light first, and to its usual place only then.
        float Way(Vector2 at) => Vector2.Max(default, Vector2.Abs(at - hole.Center) - half - hole.Size / 2).Length() * Farness + Vector2.Distance(at, usual) * Farness / 5;

        float Cost(Vector2 at) => Way(at) + seen.Sum(box => Covered(at, box)) + faces.Sum(face => Covered(at, face)) * FaceWeighs + lines.Sum(line => Covered(at, line) is > 0 and var part ? part + TextWeighs : 0);

        float Covered(Vector2 at, Rect box) => Rect.Between(at - half, at + half).Cut(box) is { Width: > 0, Height: > 0 } part ? part.Width * part.Height : 0;

        IEnumerable<Rect> Boxes<T>() where T : Component => (Screens.LastUI?.SceneObject.GetAllBelow<T>() ?? []).Select(part => Own(part.SceneObject.Rect!, part.SceneObject.Rect!.Rect));

        Rect Own(RectTransform of, Rect box) => Rect.Between(Flat(Transform.ToLocal(of.ToWorld(new(box.Min, 0)))), Flat(Transform.ToLocal(of.ToWorld(new(box.Max, 0)))));
    }

    /// <summary>The arrow stands between the light and Tiri's word, or wherever else beside the light it covers nothing that one could read, and best no other button: it would seem to mean that one. With words all around it stands at the corner toward the middle of the screen.</summary>
    private void PlaceArrow(Rect hole, bool isHigh, List<Rect> read, Rect[] buttons)
    {
        (Vector2 At, float Turn) above = (new(hole.Center.X, hole.Top), 0), below = (new(hole.Center.X, hole.Y), 180), left = (new(hole.X, hole.Center.Y), 90), right = (new(hole.Right, hole.Center.Y), -90);
        (Vector2 At, float Turn)[] places = isHigh ? [below, left, right, above] : [above, left, right, below];
        int best = Array.FindIndex(places, place => IsFree(place.At, [.. read, .. buttons]));
        if (best < 0) best = Array.FindIndex(places, place => IsFree(place.At, read));
        (LockImg.AnchoredPosition, float turn) = best < 0 ? Corner() : places[best];
        LockImg.LocalEuler = new(0, 0, turn);

        (Vector2, float) Corner()
        {
            bool isLeft = hole.Center.X < 0;
            return (new(isLeft ? hole.Right : hole.X, isHigh ? hole.Y : hole.Top), (isLeft ? -1 : 1) * (isHigh ? 135 : 45));
        }

        bool IsFree(Vector2 at, List<Rect> taken)
        {
            // It takes only the middle of its box, in which it nods.
            Vector2 half = LockImg.Rect.Size / 2, middle = at + Vector2.Normalize(at - hole.Center) * half.Y;
            Rect whole = SceneObject.Rect!.Rect, arrow = Rect.Between(middle - half / 2, middle + half / 2);
            return whole.Contains(arrow.Min) && whole.Contains(arrow.Max) && !taken.Exists(arrow.Meets);
        }
    }

    private static Vector2 Flat(Vector3 v) => new(v.X, v.Y);

    private static void Lay(RectTransform part, Rect place) => (part.AnchoredPosition, part.SizeDelta) = (place.Center, Vector2.Max(default, place.Size));
}
