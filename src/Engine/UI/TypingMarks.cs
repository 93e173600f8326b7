namespace Varno.Engine;

/// <summary>The caret and the marked part of a text that is being typed.</summary>
internal sealed class TypingMarks : Graphic
{
    private const float CaretWidth = 3;
    private Text _text = null!;
    private int _caret, _mark;
    private bool _showsCaret;

    /// <summary>Lies behind a text.</summary>
    public static TypingMarks Behind(Text text)
    {
        var o = new SceneObject("Marks", new RectTransform());
        o.Transform.SetParent(text.Transform.Parent, keepWorld: false);
        o.Transform.SiblingIndex = text.Transform.SiblingIndex;
        var marks = o.Add<TypingMarks>();
        (marks._text, marks.RaycastTarget) = (text, false);
        return marks;
    }

    /// <summary>Takes over the text's rectangle.</summary>
    public void Join()
    {
        RectTransform own = RectTransform, text = _text.RectTransform;
        (own.AnchorMin, own.AnchorMax, own.Pivot, own.SizeDelta, own.AnchoredPosition) = (text.AnchorMin, text.AnchorMax, text.Pivot, text.SizeDelta, text.AnchoredPosition);
    }

    public void Follow(int caret, int mark, bool showsCaret)
    {
        if ((_caret, _mark, _showsCaret) == (caret, mark, showsCaret)) return;
        (_caret, _mark, _showsCaret) = (caret, mark, showsCaret);
        MarkDirty();
    }

    protected override void Build(QuadBuffer quads)
    {
        Rect whole = new(0, 0, 1, 1);
        if (_caret != _mark)
            foreach (Rect box in _text.RangeBoxes(Math.Min(_caret, _mark), Math.Abs(_caret - _mark)))
                quads.Quad(box, whole, Theme.Color("focus"));
        if (!_showsCaret) return;
        (float x, float top, float bottom) = _text.Caret(_caret);
        quads.Quad(new(x - CaretWidth / 2, bottom, CaretWidth, top - bottom), whole, Theme.Color("text"));
    }
}
