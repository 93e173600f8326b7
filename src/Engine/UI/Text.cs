using System.Numerics;

namespace Varno.Engine;

/// <summary>Shows a text.</summary>
public sealed class Text : Graphic, ISized
{
    /// <summary>How small one line may become, and how close two small ones stand.</summary>
    private const float Smallest = 0.75f, Close = 0.8f;
    private TextLayout? _layout;
    private int _version;
    private float _detail = 1;
    /// <summary>The bands of a long text that can be seen, from below, counted from the lower edge of its rectangle.</summary>
    private (int First, int End) _seen;

    /// <summary>What it says.</summary>
    [TemplateField]
    public string Value
    {
        get;
        set
        {
            value ??= "";
            if (field == value) return;
            field = value;
            Renew();
        }
    } = "";

    /// <summary>Finds the text for a key in the chosen language. The game sets it.</summary>
    public static Func<string, string>? Translate { get; set; }

    static Text() => Statics.OnReset(() => Translate = null);

    /// <summary>The key of what it says; the text follows the language.</summary>
    [TemplateField]
    public string Key
    {
        get;
        set
        {
            field = value ?? "";
            ShowKey();
        }
    } = "";

    /// <summary>Shows every text with a key anew, after the language changed.</summary>
    public static void TranslateAll()
    {
        foreach (Text t in Scenes.FindAll<Text>(includeOff: true)) t.ShowKey();
    }

    private void ShowKey()
    {
        if (Key.Length > 0) Value = Translate?.Invoke(Key) ?? Key;
    }

    /// <summary>Shrinks together with the names of the controls beside its own.</summary>
    [TemplateField] public bool SharesSize { get; set; }

    /// <summary>What it leaves free, in points, of a place that may become narrower.</summary>
    internal float Spare { get; set { if (field == value) return; field = value; Renew(); } }

    private SizeGroup? _sizes;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowKey();
        if (!SharesSize) return;
        _sizes = Transform.Parent?.Parent?.SceneObject.GetOrAdd<SizeGroup>();
        _sizes?.Join(this);
    }

    protected override void OnDisabled()
    {
        _sizes?.Leave(this);
        _sizes = null;
    }

    /// <summary>How it looks.</summary>
    [TemplateField] public TextStyle Style { get; set { if (field == value) return; field = value; Renew(); } } = new(28);
    /// <summary>Where its lines stand.</summary>
    [TemplateField] public TextAlign Align { get; set { field = value; Renew(); } }
    /// <summary>Where it stands in its height.</summary>
    [TemplateField] public TextAnchor Anchor { get; set { field = value; Renew(); } } = TextAnchor.Middle;
    /// <summary>What it does when it is too long.</summary>
    [TemplateField] public Overflow Overflow { get; set { field = value; Renew(); } }
    /// <summary>Whether marks in angle brackets count.</summary>
    [TemplateField] public bool Rich { get; set { field = value; Renew(); } } = true;
    /// <summary>Whether somebody is typing it: its lines stay as they are.</summary>
    public bool IsTyped { get; set { field = value; Renew(); } }
    /// <summary>Takes the largest size that fits its rectangle.</summary>
    [TemplateField] public bool BestFit { get; set { field = value; Renew(); } }
    /// <summary>The largest size that best fit may take.</summary>
    [TemplateField] public int MaxSize { get; set { field = value; Renew(); } } = 40;

    private void Renew()
    {
        MarkDirty();
        if (SceneObject?.Rect is { Fitter: not null } or { Parent: RectTransform { Group: not null } }) SceneObject.Rect.MarkLayout();
    }

    /// <summary>The size that it would take in one line, or wrapped to its width if it wraps.</summary>
    public Vector2 PreferredSize => Preferred(Overflow == Overflow.Wrap ? RectTransform.Rect.Width : 0);

    /// <inheritdoc/>
    public Vector2 Preferred(float width)
    {
        if (Value.Length == 0) return new(0, MathF.Ceiling(Style.Size * 1.362f));
        TextLayout layout = Layout(Style, Overflow == Overflow.Wrap ? width : 0, 0);
        return new(MathF.Ceiling(layout.Width + 0.5f), MathF.Ceiling(layout.Height));
    }

    /// <summary>Whether a word would have to be torn at that width.</summary>
    public bool IsTornAt(float width) => Layout(Style, width, 0).IsTorn;

    private TextLayout Layout(TextStyle style, float width, int lines)
    {
        var key = new TextLayout.Key(Value, style, Color.Fade(1), width, Align, Rich, lines);
        TextLayout shown = TextLayout.Of(key);
        if (Overflow != Overflow.Wrap || IsTyped || width <= 0 || !shown.LeavesWord) return shown;
        TextLayout tied = TextLayout.Of(key with { Tied = true });
        return tied.Lines > shown.Lines || tied.IsTorn && !shown.IsTorn ? shown : tied;
    }

    /// <summary>How far it has to shrink to fit its rectangle in one line.</summary>
    internal float OwnFactor
    {
        get
        {
            float room = RectTransform.Rect.Width - Spare, line = Value.Length == 0 || room <= 0 ? 0 : Layout(Style, 0, 0).Width;
            return line <= room ? 1 : MathF.Max(Smallest, room / line * 0.995f);
        }
    }

    private TextLayout Fit()
    {
        Vector2 room = RectTransform.Rect.Size;
        if (BestFit)
        {
            // By the longest word, so that none is torn. What is being typed may hold any.
            float size = IsTyped ? MaxSize : Math.Clamp(MaxSize * room.X / MathF.Max(1, Layout(Style with { Size = MaxSize }, 0, 0).LongestWord + 1), MathF.Min(10, MaxSize), MaxSize);
            TextLayout best;
            while (true)
            {
                best = Layout(Style with { Size = size }, room.X, 0);
                if (best.Height <= room.Y + 1 && best.Width <= room.X + 1 && (IsTyped || !best.IsTorn) || size <= 10) return Even(best, Style with { Size = size });
                size = MathF.Max(10, size - MathF.Max(0.5f, size * 0.04f));
            }
        }
        switch (Overflow)
        {
            case Overflow.Wrap: return Whole(Layout(Style, room.X, 0), room.X);
            case Overflow.Overflow: return Layout(Style, 0, 0);
            case Overflow.Ellipsis: return Layout(Style, room.X, Math.Max(1, (int)(room.Y / (Style.Size * 1.3f))));
            default:
                TextLayout line = Layout(Style, 0, 0);
                float factor = _sizes?.Factor() ?? OwnFactor;
                if (factor >= 1) return line;
                TextStyle smaller = Style with { Size = MathF.Floor(Style.Size * factor * 2) / 2 };
                line = Layout(smaller, 0, 0);
                if (line.Width <= room.X + 1) return line;
                TextStyle close = smaller with { LineSpacing = Close };
                TextLayout two = Layout(close, room.X, 0);
                return two.Lines == 2 && two.Height <= room.Y + 1 && two.LongestWord <= room.X + 1 ? Even(two, close) : Layout(smaller, room.X, 1);
        }
    }

    /// <summary>Shrinks lines that would tear a word, if that helps. What players write has no marks and keeps its size: their longest words are none.</summary>
    private TextLayout Whole(TextLayout lines, float room)
    {
        for (float size = Style.Size; Rich && !IsTyped && lines.IsTorn && size >= Style.Size * Smallest; size--)
        {
            TextStyle smaller = Style with { Size = size };
            if (Layout(smaller, room, 0) is { IsTorn: false } whole) return Even(whole, smaller);
        }
        return Even(lines, Style);
    }

    /// <summary>Leaves no word or syllable alone in the last line: lines above give it some of theirs, and centred lines become equally wide. What is being typed keeps its lines, and so does a text that breaks them itself.</summary>
    private TextLayout Even(TextLayout lines, TextStyle style)
    {
        if (IsTyped || Align == TextAlign.Right || lines.Lines is < 2 or > 8 || Value.Contains('\n')) return lines;
        bool centred = Align == TextAlign.Center;
        if (centred && lines.Lines == 2 && BySentence(lines.Room, style) is { } sentences) return sentences;
        float enough = centred ? lines.Width * 0.6f : style.Size * 4, step = MathF.Max(style.Size / 2, lines.Width / 16);
        if (lines.LastWidth >= enough) return lines;
        float narrowest = MathF.Max(lines.Width / 2, Layout(style, 0, 0).LongestWord);
        for (float room = lines.Width - step; room >= narrowest; room -= step)
        {
            TextLayout tried = Layout(style, room, 0);
            if (tried.Lines > lines.Lines || tried.IsTorn && !lines.IsTorn) break;
            lines = tried;
            if (!centred && lines.LastWidth >= enough) break;
        }
        return lines;
    }

    /// <summary>Two lines that part between two sentences, where neither is far shorter than the other.</summary>
    private TextLayout? BySentence(float room, TextStyle style)
    {
        TextLayout? best = null;
        for (int i = 1; i < Value.Length - 1; i++)
        {
            bool isSpaced = Value[i] == ' ' && Value[i - 1] is '.' or '!' or '?' && (char.IsUpper(Value[i + 1]) || Value[i + 1] is '¿' or '¡');
            // Japanese and Chinese need no space.
            if (!isSpaced && (Value[i - 1] is not ('。' or '！' or '？') || !char.IsLetterOrDigit(Value[i]))) continue;
            TextLayout tried = TextLayout.Of(new($"{Value[..i]}\n{Value[(isSpaced ? i + 1 : i)..]}", style, Color.Fade(1), room, Align, Rich, 0));
            if (tried.Lines == 2 && tried.Boxes(0, i)[0].Width is var first && MathF.Min(first, tried.LastWidth) >= tried.Width * 0.4f && !(best?.Width <= tried.Width)) best = tried;
        }
        return best;
    }

    /// <summary>The part of its usual size that it keeps in its place; 0 when some of it isn't there.</summary>
    public float Fits
    {
        get
        {
            TextLayout layout = Fit();
            return layout.IsCut || Rich && layout.IsTorn ? 0 : MathF.Min(1, layout.Size / Style.Size);
        }
    }

    /// <summary>The upper left corner of the shaped lines, in the space of its rectangle.</summary>
    private Vector2 Corner(TextLayout layout)
    {
        Rect at = RectTransform.Rect;
        bool wrapped = layout is { Width: > 0, Room: > 0 };
        float x = wrapped ? Align == TextAlign.Center ? at.Center.X - layout.Room / 2 : at.X : Align switch { TextAlign.Center => at.Center.X - layout.Width / 2, TextAlign.Right => at.Right - layout.Width, _ => at.X };
        // By the letters, not by the box around them: fonts reserve more room above than below.
        float y = Anchor switch
        {
            TextAnchor.Top => at.Top,
            TextAnchor.Bottom => at.Y + layout.Height,
            _ => at.Center.Y - (BestFit ? layout.Size : Style.Size) * 0.36f + (layout.FirstBaseline + layout.LastBaseline) / 2,
        };
        return new(x, y);
    }

    /// <summary>The boxes that a part of the text covers, in the space of its rectangle.</summary>
    public IReadOnlyList<Rect> RangeBoxes(int start, int length)
    {
        TextLayout layout = Fit();
        Vector2 corner = Corner(layout);
        return layout.Boxes(start, length).ConvertAll(b => new Rect(corner.X + b.X, corner.Y - b.Y - b.Height, b.Width, b.Height));
    }

    /// <summary>What it says without its marks; places in the text count in it.</summary>
    public string Plain => Fit().Plain;

    /// <summary>The links in it, each line of one by itself, in the space of its rectangle.</summary>
    public IEnumerable<(string Link, Rect Box)> Links => Fit().Links.SelectMany(link => RangeBoxes(link.Start, link.Length).Select(box => (link.Link, box)));

    internal (float X, float Top, float Bottom) Caret(int index)
    {
        TextLayout layout = Value.Length == 0 ? TextLayout.Of(new(" ", Style, Color, 0, Align, false, 0)) : Fit();
        Vector2 corner = Corner(layout);
        (float x, float top, float bottom) = layout.Caret(index);
        return (corner.X + x, corner.Y - top, corner.Y - bottom);
    }

    internal int IndexAt(Vector2 local)
    {
        if (Value.Length == 0) return 0;
        TextLayout layout = Fit();
        Vector2 corner = Corner(layout);
        return layout.IndexAt(new(local.X - corner.X, corner.Y - local.Y));
    }

    protected override void Build(QuadBuffer quads)
    {
        _version = TextLayout.Version;
        if (Value.Length == 0) return;
        _layout = Fit();
        Rect at = RectTransform.Rect;
        (float low, float high) = IsLong(at) ? (at.Y + _seen.First * TextLayout.BandHeight, at.Y + _seen.End * TextLayout.BandHeight) : (float.MinValue, float.MaxValue);
        _layout.Draw(quads, Corner(_layout), Color.A, UiSpace.PixelsPerPoint * _detail, low, high);
    }

    private static bool IsLong(Rect at) => at.Height > TextLayout.BandHeight;

    /// <summary>Licences and letters may be longer than the atlas has room for: only what can be seen of them is painted.</summary>
    internal void See(RectTransform r, Rect view)
    {
        if (!IsLong(r.Rect)) return;
        Rect whole = UiSystem.ScreenBox(r);
        float bands = r.Rect.Height / TextLayout.BandHeight / whole.Height;
        (int, int) seen = ((int)MathF.Floor((view.Y - whole.Y) * bands), (int)MathF.Ceiling((view.Top - whole.Y) * bands));
        if (seen == _seen) return;
        _seen = seen;
        MarkDirty();
    }

    /// <summary>Letters are painted for the size at which they rest, so that they are sharp also on what is drawn larger or smaller. While that changes they stay as they are.</summary>
    internal void Sharpen(RectTransform r)
    {
        const float Counts = 0.06f, Least = 0.4f, Most = 3;
        float scale = r.World.M11 / UiSpace.UnitsPerPoint;
        if (scale <= 0 || r.DrawnAt.X != r.World.M11 || MathF.Abs(scale - _detail) <= Counts * scale) return;
        // Long lines have no room for more in the atlas.
        float detail = r.Rect.Width * scale * UiSpace.PixelsPerPoint > UiAtlas.Largest / 2 ? Math.Min(1, scale) : Math.Clamp(scale, Least, Most);
        if (detail == _detail) return;
        _detail = detail;
        MarkDirty();
    }

    internal bool IsOutdated => _version != TextLayout.Version;
}
