using System.Numerics;
using System.Text.RegularExpressions;
using SkiaSharp;
using Topten.RichTextKit;
using ShapedLine = Topten.RichTextKit.TextLine;

namespace Varno.Engine;

/// <summary>A text in its lines: shaped once for each text, look, width and size of the screen.</summary>
internal sealed partial class TextLayout
{
    /// <summary>More than this of one text never shows.</summary>
    private const int Longest = 20000;
    private const int MostKept = 3000;
    /// <summary>A long text is painted in pieces of this height, in points.</summary>
    public const int BandHeight = 1000;

    public readonly record struct Key(string Text, TextStyle Style, Color Color, float Width, TextAlign Align, bool Rich, int Lines, bool Tied = false);

    private static readonly Dictionary<Key, TextLayout> Known = [];

    private readonly TextBlock _block = new() { FontMapper = TextFonts.Mapper };
    private readonly TextBlock? _edge;
    private readonly Key _key;
    private readonly int[] _runes;

    public float Width { get; }
    public float Height { get; }
    public float FirstBaseline { get; }
    public float LastBaseline { get; }
    public string Plain { get; }
    /// <summary>The width that it was wrapped to.</summary>
    public float Room => _key.Width;
    public int Lines => _block.Lines.Count;
    public float LastWidth => _block.Lines.Count == 0 ? 0 : _block.Lines[^1].Width;
    public float Size => _key.Style.Size;
    public bool IsCut => _block.Truncated;
    public List<(int Start, int Length, string Link)> Links { get; } = [];

    /// <summary>The width of the longest word, so that none is torn.</summary>
    public float LongestWord => _longestWord ??= Breaks().Split(_key.Text).Max(word => Of(_key with { Text = word, Width = 0, Lines = 0 }).Width);

    private float? _longestWord;

    /// <summary>Whether a line ends within a word, because there is no room for all of it.</summary>
    public bool IsTorn => _isTorn ??= _block.Lines.SkipLast(1).Any(line => _runes[line.End] is var at && at > 0 && at < Plain.Length && Torn().IsMatch(Plain.AsSpan(at - 1, 2)));

    private bool? _isTorn;

    /// <summary>Whether the last word of a paragraph stands alone in its line.</summary>
    public bool LeavesWord => _leavesWord ??= _block.Lines.Skip(1).Any(line =>
    {
        string words = Plain[_runes[line.Start].._runes[line.End]];
        return Plain[_runes[line.Start] - 1] == ' ' && (_runes[line.End] == Plain.Length || words[^1] == '\n') && !words.TrimEnd().Contains(' ');
    });

    private bool? _leavesWord;

    /// <summary>Two letters between which no line ends. Thai has spaces between its phrases only.</summary>
    [GeneratedRegex(@"\u2060|[、。，．：；！？」』）・ー…]$|^\S[!?:;),.]$|^[\p{L}\p{M}\p{N}-[\u3000-\u30FF\u3400-\u9FFF\uFF00-\uFFEF]]{2}$")]
    private static partial Regex Torn();

    /// <summary>Spaces, and any place behind a letter of Thai, Japanese or Chinese, unless a joiner or a comma follows.</summary>
    [GeneratedRegex(@"[ \n](?!·)|(?<=[\u0E00-\u0E7F\u3000-\u30FF\u3400-\u9FFF\uFF00-\uFFEF])(?![\u2060、。，．：；！？」』）・ー…])")]
    private static partial Regex Breaks();

    static TextLayout() => Statics.OnReset(Known.Clear);

    /// <summary>Throws all away, because the fonts changed.</summary>
    public static void Forget()
    {
        Known.Clear();
        UiAtlas.ForgetTexts();
        Version++;
    }

    /// <summary>Counts the changes of fonts.</summary>
    public static int Version { get; private set; }

    public static TextLayout Of(in Key key)
    {
        if (Known.TryGetValue(key, out TextLayout? layout)) return layout;
        if (Known.Count >= MostKept) Known.Clear();
        return Known[key] = new(key);
    }

    /// <summary>Lets the last word of each paragraph take the one before it along into the next line.</summary>
    private static string Tie(string text)
    {
        const int LongWord = 16;
        char[]? tied = null;
        for (int end = text.Length; end > 0; end = text.LastIndexOf('\n', end - 1))
        {
            int space = text.LastIndexOf(' ', end - 1), before = space > 0 ? text.LastIndexOfAny([' ', '\n'], space - 1) : -1;
            if (space <= 0 || end - space > LongWord || before < 0 || text[before] == '\n' || text.IndexOf('\n', space, end - space) >= 0 || text.AsSpan(before, end - before).ContainsAny('<', '>')) continue;
            tied ??= text.ToCharArray();
            tied[space] = '\u00A0';
        }
        return tied is null ? text : new(tied);
    }

    private TextLayout(Key key)
    {
        _key = key;
        string text = key.Text.Length > Longest ? key.Text[..Longest] : key.Text;
        if (key.Tied) text = Tie(text);
        List<TextPiece> pieces = Markup.Read(text, key.Rich);
        if (key.Style.Initial is { } initial) RaiseInitial(pieces, initial);
        Fill(_block, pieces, null);
        if (key.Style.EdgeColor is { } edge && key.Style.EdgeWidth > 0)
        {
            _edge = new() { FontMapper = TextFonts.Mapper };
            Fill(_edge, pieces, edge);
        }
        Plain = string.Concat(pieces.Select(p => p.Text));
        int at = 0;
        var runes = new List<int>();
        foreach (TextPiece p in pieces)
        {
            if (p.Link.Length > 0) Links.Add((at, p.Text.Length, p.Link));
            foreach (System.Text.Rune rune in p.Text.EnumerateRunes())
            {
                runes.Add(at);
                at += rune.Utf16SequenceLength;
            }
        }
        runes.Add(at);
        _runes = [.. runes];
        Width = _block.MeasuredWidth;
        Height = _block.MeasuredHeight;
        if (_block.Lines.Count == 0) return;
        ShapedLine first = _block.Lines[0], last = _block.Lines[^1];
        (FirstBaseline, LastBaseline) = (first.YCoord + first.BaseLine, last.YCoord + last.BaseLine);
    }

    /// <summary>Scripts without capitals have no initials either.</summary>
    private void RaiseInitial(List<TextPiece> pieces, Color color)
    {
        const float Larger = 1.25f;
        if (pieces is not [{ Text: [var letter, ..] } first, ..] || !char.IsUpper(letter)) return;
        pieces[0] = first with { Text = first.Text[1..] };
        pieces.Insert(0, first with { Text = first.Text[..1], Size = Larger * _key.Style.Size, Color = color });
    }

    private void Fill(TextBlock block, List<TextPiece> pieces, Color? only)
    {
        block.MaxWidth = _key.Width > 0 ? _key.Width : null;
        block.MaxLines = _key.Lines > 0 ? _key.Lines : null;
        block.EllipsisEnabled = _key.Lines > 0;
        block.Alignment = _key.Align switch { TextAlign.Center => TextAlignment.Center, TextAlign.Right => TextAlignment.Right, _ => TextAlignment.Left };
        TextStyle s = _key.Style;
        // A dot between two things ends a line and never begins one.
        foreach (TextPiece p in pieces)
            block.AddText(p.Text.Replace(" ·", "\u00A0·", StringComparison.Ordinal), new Style
            {
                FontFamily = "Noto Sans", FontSize = p.Size > 0 ? p.Size : s.Size, FontWeight = s.Bold || p.Bold ? 700 : 400, FontItalic = s.Lean || p.Lean,
                TextColor = Sk(only ?? p.Color ?? _key.Color), LetterSpacing = s.LetterSpacing, LineHeight = s.LineSpacing,
                Underline = p.Link.Length > 0 ? UnderlineStyle.Gapped : UnderlineStyle.None,
            });
    }

    internal static SKColor Sk(Color c) => new((byte)(c.R * 255 + 0.5f), (byte)(c.G * 255 + 0.5f), (byte)(c.B * 255 + 0.5f), (byte)(c.A * 255 + 0.5f));

    /// <summary>Writes the text with its upper left corner at a place. Long texts come in bands, so that each fits the atlas, and only those between two heights.</summary>
    public void Draw(QuadBuffer quads, Vector2 corner, float alpha, float pixelsPerPoint, float low = float.MinValue, float high = float.MaxValue)
    {
        if (Width <= 0) return;
        // Leaning letters and edges reach over the measured box.
        float pad = MathF.Ceiling(_key.Style.EdgeWidth + _key.Style.Size * 0.2f);
        float left = _key.Width > 0 ? _block.MeasuredPadding.Left : 0;
        for (float top = 0; top < Height; top += BandHeight)
        {
            if (corner.Y - top <= low || corner.Y - top - BandHeight >= high) continue;
            float above = top == 0 ? pad : 0;
            if (!UiAtlas.TryFind((_key, pixelsPerPoint, top), out UiAtlas.Spot spot)) spot = PaintBand(top, pad, left, pixelsPerPoint);
            var size = new Vector2(spot.Width, spot.Height) / pixelsPerPoint;
            // Whole pixels keep small letters sharp.
            float x = Snap(corner.X + left - pad, pixelsPerPoint), y = Snap(corner.Y - top + above, pixelsPerPoint);
            // All letters move together.
            quads.Frame ??= new(x, y, 0, 0);
            quads.Texture = spot.Texture;
            quads.Quad(new(x, y - size.Y, size.X, size.Y), spot.Uv, Color.White.Fade(alpha));
        }
    }

    private UiAtlas.Spot PaintBand(float top, float pad, float left, float pixelsPerPoint)
    {
        float height = MathF.Min(BandHeight, Height - top), above = top == 0 ? pad : 0, below = top + height >= Height ? pad : 0;
        return UiAtlas.Add((_key, pixelsPerPoint, top), (int)MathF.Ceiling((Width + 2 * pad) * pixelsPerPoint), (int)MathF.Ceiling((height + above + below) * pixelsPerPoint), c =>
        {
            c.Scale(pixelsPerPoint);
            c.Translate(pad - left, above - top);
            Paint(c);
        });
    }

    private static float Snap(float value, float scale) => MathF.Round(value * scale) / scale;

    private void Paint(SKCanvas canvas)
    {
        var options = new TextPaintOptions { Edging = SKFontEdging.Antialias };
        if (_edge is not null) PaintEdge(canvas, _edge, options);
        _block.Paint(canvas, options);
    }

    /// <summary>A ring of copies gives a round, even edge; a stroked outline would grow spikes, and letters alone only ever stand on whole pixels.</summary>
    private void PaintEdge(SKCanvas canvas, TextBlock letters, TextPaintOptions options)
    {
        SKMatrix toPixels = canvas.TotalMatrix;
        SKRectI area = canvas.DeviceClipBounds;
        using SKSurface layer = SKSurface.Create(new SKImageInfo(area.Width, area.Height));
        layer.Canvas.SetMatrix(toPixels.PostConcat(SKMatrix.CreateTranslation(-area.Left, -area.Top)));
        letters.Paint(layer.Canvas, default, options);
        using SKImage image = layer.Snapshot();
        float width = _key.Style.EdgeWidth * toPixels.ScaleX;
        // So many that no step between two is higher than a seventh of a pixel.
        int copies = Math.Max(12, (int)MathF.Ceiling(6 * MathF.Sqrt(width)));
        canvas.Save();
        canvas.ResetMatrix();
        for (int i = 0; i < copies; i++)
        {
            (float sin, float cos) = SteadyMath.SinCos(i * MathF.Tau / copies);
            canvas.DrawImage(image, area.Left + cos * width, area.Top + sin * width, new SKSamplingOptions(SKFilterMode.Linear));
        }
        canvas.Restore();
    }

    private int Rune(int index)
    {
        int found = Array.BinarySearch(_runes, index);
        return found >= 0 ? found : Math.Max(0, ~found - 1);
    }

    /// <summary>The place before a character: x, and the top and bottom of its line, counted downward.</summary>
    public (float X, float Top, float Bottom) Caret(int index)
    {
        CaretInfo info = _block.GetCaretInfo(new CaretPosition(Math.Min(Rune(index), _runes.Length - 1)));
        return info.IsNone ? (0, 0, _key.Style.Size * 1.3f) : (info.CaretXCoord, info.CaretRectangle.Top, info.CaretRectangle.Bottom);
    }

    /// <summary>The character boundary nearest to a point, counted downward from the upper left corner.</summary>
    public int IndexAt(Vector2 point)
    {
        HitTestResult hit = _block.HitTest(point.X, point.Y);
        return hit.ClosestCodePointIndex < 0 ? 0 : _runes[Math.Min(hit.ClosestCodePointIndex, _runes.Length - 1)];
    }

    /// <summary>The boxes that a part of the text covers, one a line, counted downward.</summary>
    public List<Rect> Boxes(int start, int length)
    {
        var boxes = new List<Rect>();
        int from = Rune(start), to = Rune(start + length);
        foreach (ShapedLine line in _block.Lines)
        {
            int a = Math.Max(from, line.Start), b = Math.Min(to, line.End);
            if (a >= b) continue;
            float x0 = _block.GetCaretInfo(new CaretPosition(a)).CaretXCoord, x1 = b == line.End ? line.Runs[^1].XCoord + line.Runs[^1].Width : _block.GetCaretInfo(new CaretPosition(b)).CaretXCoord;
            boxes.Add(new(Math.Min(x0, x1), line.YCoord, MathF.Abs(x1 - x0), line.Height));
        }
        return boxes;
    }
}
