namespace Varno.Game;

/// <summary>Lies where the player has clicked last while something else comes there: whoever clicks on and on hasn't seen it yet, and presses nothing before he has rested for a moment. What lies elsewhere answers at once.</summary>
public sealed class HurryCover : Component
{
    /// <summary>How far apart the two halves of a double click lie at most, in points of the canvas: a finger comes down anew each time, a mouse stays where it is.</summary>
    private const float NearFinger = 75, NearMouse = 20;

    private SceneObject _cover = null!;
    /// <summary>When each finger has come down last.</summary>
    private readonly Dictionary<int, double> _pressed = [];
    /// <summary>When any of them has clicked last.</summary>
    private double _released;
    /// <summary>What he clicked or held last.</summary>
    private Pointer _last;
    /// <summary>When that was, and since when he has gone on there without a rest.</summary>
    private double _clicked = -UIManager.Sees, _began = -UIManager.Sees;
    /// <summary>Until when it stays, however often he clicks there; null where he has to rest.</summary>
    private double? _until;

    /// <summary>When the page came on which he clicks now. Whoever has clicked since before that hasn't looked at it either.</summary>
    public double PageCame { get; set; }

    /// <summary>What he has clicked just now, and may click once more without looking.</summary>
    public (Pointer Press, double At)? Recent
    {
        get
        {
            Count();
            return Pointers.IsLed || HasRested ? null : (_last, _clicked);
        }
    }

    private bool HasRested => GameTime.RealNow - _clicked >= UIManager.Sees;

    protected override void OnCreated()
    {
        _cover = new SceneObject("Hurry", new RectTransform());
        _cover.Transform.SetParent(Transform, false);
        _cover.Layer = SceneObject.Layer;
        var block = _cover.Add<Image>();
        (block.Color, block.RaycastTarget) = (Color.Clear, true);
        _cover.IsOn = false;
    }

    /// <summary>Whoever has gone there only since it came means it: he knew where it would be.</summary>
    /// <param name="mustRest">Otherwise whoever has clicked only on the page before it sees that it has come, and is heard again after a moment, however often he clicks.</param>
    public void Cover(double came, bool mustRest)
    {
        Count();
        if (HasRested || _began > came) return;
        LayOver(_cover.Rect!, _last);
        _until = mustRest || _began < PageCame ? null : _clicked + UIManager.Sees;
        _cover.IsOn = true;
    }

    /// <summary>Around a click, so that its second half falls on it.</summary>
    internal static void LayOver(RectTransform cover, Pointer click)
    {
        cover.AnchorMin = cover.AnchorMax = new(0.5f);
        cover.SizeDelta = new(2 * Near(click));
        cover.AnchoredPosition = ((RectTransform)cover.Parent!).ScreenToLocal(click.Position);
    }

    public void Lift() => _cover.IsOn = false;

    protected override void OnFrame()
    {
        Count();
        if (_cover.IsOn && GameTime.RealNow >= (_until ?? _clicked + UIManager.Sees)) _cover.IsOn = false;
    }

    private void Count()
    {
        if (Pointers.IsLed) return;
        for (int i = 0; i < Pointers.All.Count; i++)
        {
            Pointer click = Pointers.All[i];
            if (click.Pressed) _pressed[click.Id] = GameTime.RealNow;
            // Whoever lets go of the stick, while his other thumb shoots, has clicked nothing there.
            if (!click.Released || _pressed.GetValueOrDefault(click.Id) < _released) continue;
            _released = GameTime.RealNow;
            // Whoever goes on elsewhere has seen it.
            if (IsElsewhere(click)) _cover.IsOn = false;
            Note(click);
        }
        // Whoever holds a full charge presses again as soon as he has let go. The other thumb, on the stick, doesn't count while this one shoots.
        if (Pointers.All.LastOrDefault(static pointer => pointer.Down) is { Down: true } held && (!IsElsewhere(held) || HasRested)) Note(held);
    }

    private void Note(Pointer pointer)
    {
        if (IsElsewhere(pointer) || HasRested) _began = GameTime.RealNow;
        (_last, _clicked) = (pointer, GameTime.RealNow);
    }

    private bool IsElsewhere(Pointer pointer) => Vector2.Distance(pointer.Position, _last.Position) > Near(pointer) * UiSpace.PixelsPerPoint;

    private static float Near(Pointer pointer) => pointer.Id == 0 ? NearMouse : NearFinger;
}
