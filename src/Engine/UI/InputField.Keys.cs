using System.Numerics;

namespace Varno.Engine;

/// <summary>Caret, marked text and keys.</summary>
public sealed partial class InputField
{
    private const double Blink = 1, BlinkOn = 0.6;
    private string _unfinished = "";
    private double _blinkFrom;
    private TypingMarks? _marks;
    private Vector2? _home;

    private void ReadKeys()
    {
        bool control = Keyboard.Held("LeftControl") || Keyboard.Held("RightControl"), mark = Keyboard.Held("LeftShift") || Keyboard.Held("RightShift");
        if (Keyboard.Struck("Backspace")) Erase(control ? Word(-1) : Step(-1));
        if (Keyboard.Struck("Delete")) Erase(control ? Word(1) : Step(1));
        if (Keyboard.Struck("Left")) MoveTo(control ? Word(-1) : Step(-1), mark);
        if (Keyboard.Struck("Right")) MoveTo(control ? Word(1) : Step(1), mark);
        if (Keyboard.Struck("Home")) MoveTo(0, mark);
        if (Keyboard.Struck("End")) MoveTo(_value.Length, mark);
        if (Lines && Keyboard.Struck("Up")) MoveTo(Line(1), mark);
        if (Lines && Keyboard.Struck("Down")) MoveTo(Line(-1), mark);
        if (control && Keyboard.Pressed("A"))
        {
            MoveTo(0, false);
            MoveTo(_value.Length, true);
        }
        bool cut = control && Keyboard.Pressed("X");
        if ((cut || control && Keyboard.Pressed("C")) && _caret != _mark && !Password)
        {
            Device.Copy(_value[Math.Min(_caret, _mark)..Math.Max(_caret, _mark)]);
            if (cut) Erase(_caret);
        }
        if (control && Keyboard.Pressed("V")) Type(Device.Paste());
        // With Alt they are meant for the window: Enter fills the screen, and Tab leads to another one.
        if (Keyboard.Held("LeftAlt") || Keyboard.Held("RightAlt")) return;
        bool tab = Keyboard.Struck("Tab");
        if (!tab && !Keyboard.Struck("Enter") && !Keyboard.Struck("KpEnter")) return;
        if (Lines && !tab)
        {
            Type("\n");
            return;
        }
        InputField? next = Next(tab);
        UiInput.Selected = next?.SceneObject;
        if (next is not null) UseUpKeys();
        if (!tab) Entered.Invoke(_value);
    }

    /// <summary>The key that has led to a field doesn't end it, and the letter struck just before it belongs to the field before.</summary>
    private static void UseUpKeys()
    {
        Keyboard.UseUpTyped();
        foreach (string key in (ReadOnlySpan<string>)["Tab", "Enter", "KpEnter"]) Keyboard.UseUp(key);
    }

    /// <summary>Where one goes on typing: Enter leads through the lines of a question, Tab also back to the first field.</summary>
    private InputField? Next(bool tab)
    {
        InputField[] all = Transform.Parent!.SceneObject.GetAllBelow<InputField>();
        int next = Array.IndexOf(all, this) + 1;
        return tab ? all[next % all.Length] : next < all.Length && !all[next].Lines ? all[next] : null;
    }

    /// <summary>The next place, never inside a character.</summary>
    private int Step(int by)
    {
        int to = Math.Clamp(_caret + by, 0, _value.Length);
        return to > 0 && to < _value.Length && char.IsSurrogatePair(_value[to - 1], _value[to]) ? to + by : to;
    }

    /// <summary>The start of this word or the end of it.</summary>
    private int Word(int by)
    {
        int to = _caret;
        bool Is(bool space) => (by < 0 ? to > 0 : to < _value.Length) && char.IsWhiteSpace(_value[by < 0 ? to - 1 : to]) == space;
        while (Is(true)) to += by;
        while (Is(false)) to += by;
        return to;
    }

    /// <summary>The place in the line above or below.</summary>
    private int Line(int up)
    {
        if (Display is not { } d) return _caret;
        (float x, float top, float bottom) = d.Caret(_caret);
        return Math.Min(_value.Length, d.IndexAt(new(x, (top + bottom) / 2 + up * (top - bottom))));
    }

    private void MoveTo(int index, bool keepMark)
    {
        _caret = index;
        if (!keepMark) _mark = index;
        _blinkFrom = GameTime.RealNow;
    }

    /// <summary>Takes out what is marked, or else all up to a place.</summary>
    private void Erase(int to)
    {
        if (_caret != _mark) to = _mark;
        int from = Math.Min(_caret, to), length = Math.Abs(_caret - to);
        if (length > 0) Take(_value.Remove(from, length), from);
    }

    private void Show()
    {
        _blinkFrom = GameTime.RealNow;
        if (Display is { } d)
        {
            (d.Rich, d.IsTyped) = (false, true);
            string text = _value.Insert(_caret, _unfinished);
            d.Value = Password ? new string('•', text.Length) : text;
            _marks?.MarkDirty();
        }
        if (Placeholder is { } p) p.IsOn = _value.Length + _unfinished.Length == 0;
    }

    /// <summary>What an input method has not finished stands at the caret, marked, but isn't part of the text yet.</summary>
    private void ShowUnfinished(string text)
    {
        if (text == _unfinished) return;
        _unfinished = text;
        Show();
    }

    private int ShownCaret => _caret + _unfinished.Length;

    /// <summary>Where an input method may show its choices.</summary>
    internal Rect? CaretOnScreen
    {
        get
        {
            if (Display is not { } d) return null;
            (float x, float top, float bottom) = d.Caret(ShownCaret);
            return Rect.Between(UiSpace.ToScreen(d.RectTransform.ToWorld(new(x, bottom, 0))), UiSpace.ToScreen(d.RectTransform.ToWorld(new(x, top, 0))));
        }
    }

    private void ShowMarks()
    {
        bool active = IsActive;
        if (Display is not { } d || !active && _marks is null) return;
        _marks ??= TypingMarks.Behind(d);
        _marks.Follow(ShownCaret, !active ? ShownCaret : _unfinished.Length > 0 ? _caret : _mark, active && (GameTime.RealNow - _blinkFrom) % Blink < BlinkOn);
        KeepInSight(d, active);
        _marks.Join();
    }

    /// <summary>Moves a text that is longer than its window so that the caret shows.</summary>
    private void KeepInSight(Text d, bool active)
    {
        if (d.Transform.Parent is not RectTransform window) return;
        RectTransform r = d.RectTransform;
        Vector2 home = _home ??= r.AnchoredPosition;
        Vector2 wanted = d.PreferredSize;
        if (!active || wanted.X <= r.Rect.Width && wanted.Y <= r.Rect.Height)
        {
            r.AnchoredPosition = home;
            return;
        }
        (float x, float top, float bottom) = d.Caret(ShownCaret);
        Vector3 at = r.LocalPosition;
        Rect view = window.Rect;
        r.AnchoredPosition += new Vector2(Into(at.X + x - 2, at.X + x + 2, view.X, view.Right), Into(at.Y + bottom, at.Y + top, view.Y, view.Top));

        static float Into(float from, float to, float low, float high) => to - from > high - low ? 0 : from < low ? low - from : to > high ? high - to : 0;
    }
}
