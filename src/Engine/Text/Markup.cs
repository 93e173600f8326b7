using System.Globalization;
using System.Text;

namespace Varno.Engine;

/// <summary>A piece of text with one look.</summary>
internal readonly record struct TextPiece(string Text, Color? Color, float Size, bool Bold, bool Lean, string Link);

/// <summary>Reads colour, size, b, i and a in angle brackets. Whatever else stands in brackets is text, and a mark that never closes counts to the end.</summary>
internal static class Markup
{
    private static readonly Dictionary<string, string> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["black"] = "000000", ["blue"] = "0000FF", ["green"] = "008000", ["red"] = "FF0000", ["white"] = "FFFFFF", ["yellow"] = "FFFF00", ["orange"] = "FFA500",
        ["purple"] = "800080", ["grey"] = "808080", ["gray"] = "808080", ["cyan"] = "00FFFF", ["lime"] = "00FF00",
    };

    private struct Look
    {
        public Color? Color;
        public float Size;
        public bool Bold, Lean;
        public string Link;
    }

    public static List<TextPiece> Read(string text, bool rich)
    {
        var pieces = new List<TextPiece>();
        text = Mend(text);
        if (!rich || !text.Contains('<'))
        {
            pieces.Add(new(text, null, 0, false, false, ""));
            return pieces;
        }
        var looks = new Stack<(string Tag, Look Before)>();
        Look look = default;
        look.Link = "";
        int start = 0;
        for (int i = text.IndexOf('<'); i >= 0; i = i + 1 < text.Length ? text.IndexOf('<', i + 1) : -1)
        {
            int end = text.IndexOf('>', i);
            if (end < 0) break;
            ReadOnlySpan<char> mark = text.AsSpan(i + 1, end - i - 1).Trim();
            bool closes = mark.StartsWith("/");
            string tag = TagOf(closes ? mark[1..] : mark);
            if (tag.Length == 0) continue;
            Look next = look;
            if (closes)
            {
                if (looks.Count == 0 || looks.Peek().Tag != tag) continue;
                next = looks.Pop().Before;
            }
            else
            {
                if (!Open(tag, mark, ref next)) continue;
                looks.Push((tag, look));
            }
            Add(pieces, text[start..i], look);
            look = next;
            start = end + 1;
            i = end;
        }
        Add(pieces, text[start..], look);
        return pieces;
    }

    private static string TagOf(ReadOnlySpan<char> mark)
    {
        int end = mark.IndexOfAny('=', ' ');
        ReadOnlySpan<char> name = end < 0 ? mark : mark[..end];
        foreach (string tag in new[] { "color", "size", "b", "i", "a" })
            if (name.Equals(tag, StringComparison.OrdinalIgnoreCase)) return tag;
        return "";
    }

    private static bool Open(string tag, ReadOnlySpan<char> mark, ref Look look)
    {
        int equals = mark.IndexOf('=');
        string value = equals < 0 ? "" : mark[(equals + 1)..].Trim().Trim('"').Trim('\'').ToString();
        switch (tag)
        {
            case "b": look.Bold = true; return true;
            case "i": look.Lean = true; return true;
            case "a": look.Link = value; return true;
            case "size": return float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out look.Size) && look.Size is > 0 and < 500;
            default:
                if (!Color.TryParse(Names.GetValueOrDefault(value, value), out Color color)) return false;
                look.Color = color;
                return true;
        }
    }

    private static void Add(List<TextPiece> pieces, string text, Look look)
    {
        if (text.Length > 0) pieces.Add(new(text, look.Color, look.Size, look.Bold, look.Lean, look.Link));
    }

    /// <summary>Half characters from outside become a mark, and line ends become one kind.</summary>
    private static string Mend(string text)
    {
        bool whole = !text.Contains('\r');
        for (int i = 0; whole && i < text.Length; i++)
            if (char.IsSurrogate(text[i]))
            {
                if (i + 1 < text.Length && char.IsSurrogatePair(text[i], text[i + 1])) i++;
                else whole = false;
            }
        if (whole) return text;
        var mended = new StringBuilder(text.Length);
        foreach (Rune rune in text.Replace("\r\n", "\n").Replace('\r', '\n').EnumerateRunes()) mended.Append(rune);
        return mended.ToString();
    }
}
