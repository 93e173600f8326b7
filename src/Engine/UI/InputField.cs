namespace Varno.Engine;

/// <summary>Takes what the player types.</summary>
public sealed partial class InputField : Selectable, IDrag
{
    private string _value = "";
    private int _caret, _mark;
    private bool _isOffered;

    /// <summary>Raised with the new text whenever it changes, by player and code alike.</summary>
    public UiEvent<string> Changed { get; } = new();
    /// <summary>Raised with the text when the player has finished: Enter, or another control.</summary>
    public UiEvent<string> Ended { get; } = new();
    /// <summary>Raised with the text when Enter has ended a line.</summary>
    public UiEvent<string> Entered { get; } = new();
    /// <summary>Raised when typing begins.</summary>
    public UiEvent Selected { get; } = new();
    /// <summary>Raised when typing ends.</summary>
    public UiEvent Deselected { get; } = new();
    /// <summary>Asked for every character that comes in: text, place and character; '\0' refuses it.</summary>
    public Func<string, int, char, char>? Validate { get; set; }

    /// <summary>A screen that opens has the cursor here.</summary>
    [TemplateField] public bool First { get; set; }
    /// <summary>The longest text, in UTF-16 units; 0 for no limit.</summary>
    [TemplateField] public int Limit { get; set; }
    /// <summary>Shows dots.</summary>
    [TemplateField] public bool Password { get; set { field = value; Show(); } }
    /// <summary>Enter begins a new line.</summary>
    [TemplateField] public bool Lines { get; set; }
    /// <summary>Shows the text. It moves in the rectangle above it so that the caret stays in sight.</summary>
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
            if (Limit > 0 && value.Length > Limit) value = value[..(char.IsHighSurrogate(value[Limit - 1]) ? Limit - 1 : Limit)];
            if (_value != value) Take(value, Math.Min(_caret, value.Length));
        }
    }

    /// <summary>Whether it gets what is typed.</summary>
    public bool IsActive => SceneObject is not null && ReferenceEquals(UiInput.Selected, SceneObject) && IsInteractable;

    /// <summary>Begins typing.</summary>
    public void Activate() => UiInput.Selected = SceneObject;

    /// <summary>Begins typing before the player has asked for it. A line that stands there is marked: what he types takes its place.</summary>
    public void Offer()
    {
        Activate();
        MoveTo(Lines ? _value.Length : 0, false);
        MoveTo(_value.Length, true);
        _isOffered = true;
        UseUpKeys();
    }

    /// <summary>Ends typing in whichever field gets it; false if there is none, or only one that was offered and that nobody has used.</summary>
    public static bool EndTyping()
    {
        if (UiInput.Selected?.Get<InputField>() is not { IsActive: true } field) return false;
        UiInput.Selected = null;
        return !field._isOffered;
    }

    private void Take(string text, int caret)
    {
        (_value, _caret, _mark, _isOffered) = (text, caret, caret, false);
        Show();
        Changed.Invoke(text);
    }

    /// <inheritdoc/>
    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        _isOffered = false;
        if (IsInteractable) MoveTo(IndexAt(e), false);
    }

    /// <inheritdoc/>
    public void OnDrag(PointerEvent e)
    {
        if (IsActive) MoveTo(IndexAt(e), true);
    }

    private int IndexAt(PointerEvent e) => Display is { } d ? Math.Min(d.IndexAt(d.RectTransform.ScreenToLocal(e.Position)), _value.Length) : _value.Length;

    internal override void TellSelected(bool selected)
    {
        base.TellSelected(selected);
        if (selected) Selected.Invoke();
        else
        {
            Ended.Invoke(_value);
            Deselected.Invoke();
        }
        Show();
        Refresh();
    }

    private protected override bool HasFocus => IsActive;

    protected override void OnFrame()
    {
        if (IsActive)
        {
            if (Keyboard.Typed.Length > 0) Type(Keyboard.Typed);
            if (Keyboard.Unfinished.Length == 0) ReadKeys();
        }
        ShowUnfinished(IsActive ? Keyboard.Unfinished : "");
        ShowMarks();
    }

    /// <summary>Puts a text in the place of what is marked, as far as validator and limit let it in.</summary>
    private void Type(string typed)
    {
        if (!Lines) typed = InOneLine(typed);
        int at = Math.Min(_caret, _mark);
        string text = _value.Remove(at, Math.Abs(_caret - _mark));
        bool any = false;
        for (int i = 0; i < typed.Length; i++)
        {
            // Both halves of a character come in, or neither.
            bool pair = i + 1 < typed.Length && char.IsSurrogatePair(typed[i], typed[i + 1]);
            string one = Accept(text, at, pair ? typed.Substring(i++, 2) : typed.Substring(i, 1));
            if (one.Length == 0 || Limit > 0 && text.Length + one.Length > Limit) continue;
            text = text.Insert(at, one);
            at += one.Length;
            any = true;
        }
        if (any) Take(text, at);
    }

    /// <summary>Words that a tab or a line's end parts stay apart. What ends with one, as copied lines do, ends before it.</summary>
    private static string InOneLine(string typed) => typed.Any(char.IsControl) ? string.Join(' ', typed.Split(['\t', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries)) : typed;

    private string Accept(string text, int at, string one)
    {
        if (one.Length == 1 && (char.IsSurrogate(one[0]) || char.IsControl(one[0]) && !(one[0] == '\n' && Lines))) return "";
        if (Validate is not { } validate) return one;
        Span<char> kept = stackalloc char[one.Length];
        for (int i = 0; i < one.Length; i++)
            if ((kept[i] = validate(text, at + i, one[i])) == '\0') return "";
        return kept.ToString();
    }
}
