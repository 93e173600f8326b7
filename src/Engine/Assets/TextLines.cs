using System.Globalization;

namespace Varno.Engine;

/// <summary>One line of a text asset, cut into words. Every fault names file, line and field.</summary>
public sealed class TextLine(string file, int number, string[] words)
{
    /// <summary>The words; quotes hold several together.</summary>
    public string[] Words { get; } = words;
    /// <summary>How many.</summary>
    public int Count => Words.Length;
    /// <summary>One of them, or an empty text past the end.</summary>
    public string this[int index] => index < Words.Length ? Words[index] : "";

    /// <summary>File and number of the line.</summary>
    public string Place => $"{file}:{number}";

    /// <summary>A fault of this line.</summary>
    public FormatException Fault(string what) => new($"{Place}: {what}");

    /// <summary>A number at that place.</summary>
    public float Number(int index) =>
        TryNumber(this[index], out float value) ? value : throw Fault(index < Words.Length ? $"\"{this[index]}\" is no number" : "a number is missing");

    /// <summary>Reads a number as assets write it.</summary>
    public static bool TryNumber(ReadOnlySpan<char> text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);

    /// <summary>The place of a word, or -1.</summary>
    public int Find(string word) => Array.IndexOf(Words, word);

    /// <summary>Cuts a text into lines. "#" and a space begin a comment.</summary>
    public static IEnumerable<TextLine> Of(string file, string text)
    {
        int number = 0;
        foreach (string line in text.Split('\n'))
        {
            number++;
            string[] words = Cut(line);
            if (words.Length > 0) yield return new(file, number, words);
        }
    }

    private static string[] Cut(string line)
    {
        var words = new List<string>();
        for (int i = 0; i < line.Length;)
        {
            char c = line[i];
            if (char.IsWhiteSpace(c)) { i++; continue; }
            if (c == '#' && (i + 1 == line.Length || line[i + 1] is ' ' or '#' or '\r')) break;
            int end;
            if (c == '"')
            {
                end = line.IndexOf('"', i + 1);
                if (end < 0) end = line.Length;
                words.Add(line[(i + 1)..end]);
                i = end + 1;
                continue;
            }
            for (end = i; end < line.Length && !char.IsWhiteSpace(line[end]); end++)
                if (line[end] == '"' && line.IndexOf('"', end + 1) is var close and > 0) end = close;
            words.Add(line[i..end]);
            i = end;
        }
        return [.. words];
    }
}
