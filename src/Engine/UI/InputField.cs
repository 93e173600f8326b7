using System.Numerics;

namespace Varno.Engine;

/// <summary>Takes what the player types.</summary>
public sealed class InputField : Selectable, IPointerClick, IDrag
{
    private string _value = "";
    private int _caret, _mark;
    private double _blinkFrom;
    private Image? _caretImage, _markImage;

    /// <summary>Raised with the new text whenever it changes.</summary>
    public UiEvent<string> Changed { get; } = new();
    /// <summary>Raised with the text when the player has finished: Enter, or another control.</summary>
    public UiEvent<string> Ended { get; } = new();
    /// <summary>Raised when typing begins.</summary>
    public UiEvent Selected { get; } = new();
    /// <summary>Raised when typing ends.</summary>
    public UiEvent Deselected { get; } = new();
    /// <summary>Asked for every character that comes in: text, place and character; '\0' refuses it.</summary>
    public Func<string, int, char, char>? Validate { get; set; }

    /// <summary>The longest text, in UTF-16 units; 0 for no limit.</summary>
    [TemplateField] public int Limit { get; set; }
    /// <summary>Shows dots.</summary>
    [TemplateField] public bool Password { get; set { field = value; Show(); } }
    /// <summary>Enter begins a new line.</summary>
    [TemplateField] public bool Lines { get; set; }
    /// <summary>Shows the text.</summary>
    [TemplateField] public Text? Display { get; set { field = value; Show(); } }
    /// <summary>Shows while there is no text.</summary>
    [TemplateField] public SceneObject? Placeholder { get; set { field = value; Show(); } }

    /// <summary>The text.</summary>
    [TemplateField]
    public string Value
    {
        get => _value;
        set
        {
            value ??= "";
            if (Limit > 0 && value.Length > Limit) value = Whole(value, Limit);
            if (_value == value) return;
            _value = value;
            _caret = _mark = Math.Min(_caret, value.Length);
            Show();
            Changed.Invoke(value);
        }
    }

    /// <summary>Whether it gets what is typed.</summary>
    public bool IsActive => ReferenceEquals(UiInput.Selected, SceneObject) && IsInteractable;

    /// <summary>Begins typing.</summary>
    public void Activate() => UiInput.Selected = SceneObject;

    /// <summary>Never half of a character that takes two units.</summary>
    private static string Whole(string text, int length) => text[..(length > 0 && length < text.Length && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];

    /// <inheritdoc/>
    public void OnPointerClick(PointerEvent e) { }

    /// <inheritdoc/>
    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (IsInteractable) _caret = _mark = IndexAt(e);
    }

    /// <inheritdoc/>
    public void OnDrag(PointerEvent e)
    {
        if (IsActive) _caret = IndexAt(e);
    }

    private int IndexAt(PointerEvent e) => Display is { } d ? Math.Min(d.IndexAt(d.RectTransform.ScreenToLocal(e.Position)), _value.Length) : _value.Length;

    internal override void TellSelected(bool selected)
    {
        base.TellSelected(selected);
        _blinkFrom = GameTime.RealNow;
        if (selected) Selected.Invoke();
        else
        {
            Ended.Invoke(_value);
            Deselected.Invoke();
        }
        Show();
    }

    protected override void OnFrame()
    {
        if (IsActive)
        {
            foreach (char c in Keyboard.Typed) Insert(c);
            ReadKeys();
        }
        ShowCaret();
    }

    private void ReadKeys()
    {
        bool whole = Keyboard.Held("LeftControl") || Keyboard.Held("RightControl"), mark = Keyboard.Held("LeftShift") || Keyboard.Held("RightShift");
        if (Keyboard.Struck("Backspace")) Erase(_caret == _mark ? Step(_caret, -1) : _caret);
        if (Keyboard.Struck("Delete")) Erase(_caret == _mark ? Step(_caret, 1) : _caret);
        if (Keyboard.Struck("Left")) MoveTo(whole ? 0 : Step(_caret, -1), mark);
        if (Keyboard.Struck("Right")) MoveTo(whole ? _value.Length : Step(_caret, 1), mark);
        if (Keyboard.Struck("Home")) MoveTo(0, mark);
        if (Keyboard.Struck("End")) MoveTo(_value.Length, mark);
        if (whole && Keyboard.Pressed("A")) (_mark, _caret) = (0, _value.Length);
        if (whole && Keyboard.Pressed("C") && !Password) Device.Copy(Marked);
        if (whole && Keyboard.Pressed("V"))
            foreach (char c in Device.Paste()) Insert(c);
        if (!Keyboard.Struck("Enter")) return;
        if (Lines) Insert('\n');
        else UiInput.Selected = null;
    }

    private string Marked => _value[Math.Min(_caret, _mark)..Math.Max(_caret, _mark)];

    private int Step(int from, int by)
    {
        int to = Math.Clamp(from + by, 0, _value.Length);
        return to > 0 && to < _value.Length && char.IsLowSurrogate(_value[to]) ? to + by : to;
    }

    private void MoveTo(int index, bool keepMark)
    {
        _caret = index;
        if (!keepMark) _mark = index;
        _blinkFrom = GameTime.RealNow;
    }

    private void Erase(int to)
    {
        int from = Math.Min(_mark, to), end = Math.Max(_mark, to);
        if (from == end) return;
        string text = _value.Remove(from, end - from);
        _caret = _mark = from;
        Value = text;
    }

    private void Insert(char c)
    {
        if (char.IsControl(c) && !(c == '\n' && Lines)) return;
        if (_caret != _mark) Erase(_caret);
        if (Validate is { } validate && (c = validate(_value, _caret, c)) == '\0') return;
        if (Limit > 0 && _value.Length + (char.IsHighSurrogate(c) ? 2 : 1) > Limit) return;
        int at = _caret;
        _caret = _mark = at + 1;
        string text = _value.Insert(at, c.ToString());
        _value = text;
        _blinkFrom = GameTime.RealNow;
        Show();
        Changed.Invoke(text);
    }

    private void Show()
    {
        if (Display is { } d)
        {
            d.Rich = false;
            d.Value = Password ? new string('•', _value.Length) : _value;
        }
        if (Placeholder is { } p) p.IsOn = _value.Length == 0 && !(SceneObject is not null && IsActive);
    }

    private void ShowCaret()
    {
        if (Display is not { } d) return;
        bool active = IsActive;
        if (!active && _caretImage is null) return;
        _caretImage ??= Bar(d, Color.Hex("170F2B"));
        _markImage ??= Bar(d, Color.Hex("F6C34E").Fade(0.45f));
        _caretImage.SceneObject.IsOn = active && (GameTime.RealNow - _blinkFrom) % 1 < 0.6;
        _markImage.SceneObject.IsOn = active && _caret != _mark && !Lines;
        if (!active) return;
        (float x, float top, float bottom) = d.Caret(_caret);
        Place(_caretImage, x - 1, bottom, 3, top - bottom);
        if (_caret == _mark) return;
        float other = d.Caret(_mark).X;
        Place(_markImage, Math.Min(x, other), bottom, MathF.Abs(x - other), top - bottom);
    }

    private static Image Bar(Text under, Color color)
    {
        var o = new SceneObject("Caret", new RectTransform());
        o.Transform.SetParent(under.Transform, keepWorld: false);
        var image = o.Add<Image>();
        (image.Color, image.RaycastTarget) = (color, false);
        return image;
    }

    private static void Place(Image image, float x, float y, float width, float height)
    {
        RectTransform r = image.RectTransform;
        Rect space = ((RectTransform)r.Parent!).Rect;
        (r.AnchorMin, r.AnchorMax, r.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        r.SizeDelta = new(width, height);
        r.AnchoredPosition = new Vector2(x, y) - space.Min;
    }
}
