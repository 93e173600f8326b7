using System.Globalization;
using System.Text;

namespace Varno.Screens.Stories;

/// <summary>Breaks a line of the story into what fits beside each other, as each language does it.</summary>
public static class DialogLines
{
    private const float BetweenWords = 0.033f, BetweenLetters = 0.05f;
    /// <summary>Stands unseen between letters at which no line ends. Typed, it would take a letter's time.</summary>
    private const string Joiner = "\u2060";
    /// <summary>No line begins with one of these.</summary>
    private const string Closing = "、。，．！？：；）」』”…ー";

    /// <summary>These languages write without blanks between words.</summary>
    private static bool BreaksAnywhere(Language language) =>
        language is Language.Unknown or Language.ChineseTraditional or Language.ChineseSimplified or Language.Japanese;

    /// <summary>Seconds from one letter to the next; a Korean letter is a whole syllable.</summary>
    public static float TypingTime(Language language) => BreaksAnywhere(language) || language == Language.KOR ? BetweenLetters : BetweenWords;

    /// <summary>The lines without their ends; a text without letters is one empty line.</summary>
    public static List<string> Break(string text, Language language, float width, Func<string, float> measure)
    {
        var lines = new List<string>();
        bool anywhere = BreaksAnywhere(language);
        foreach (string paragraph in text.Replace("\\n", "\n").Split('\n'))
        {
            var line = new StringBuilder();
            foreach (string piece in anywhere ? Phrases(paragraph) : Words(paragraph.Replace(Joiner, "")))
            {
                if (line.Length > 0 && measure((line + piece).TrimEnd()) > width)
                {
                    lines.Add(line.ToString().TrimEnd());
                    line.Clear();
                }
                line.Append(piece);
            }
            lines.Add(line.ToString().TrimEnd());
        }
        return lines;
    }

    /// <summary>Letters as readers see them, whatever they are made of.</summary>
    public static IEnumerable<string> Letters(string text)
    {
        for (TextElementEnumerator letters = StringInfo.GetTextElementEnumerator(text); letters.MoveNext();) yield return letters.GetTextElement();
    }

    private static IEnumerable<string> Phrases(string text)
    {
        string phrase = "";
        bool joined = true;
        foreach (string letter in Letters(text))
        {
            if (letter == Joiner)
            {
                joined = true;
                continue;
            }
            if (!joined && !Closing.Contains(letter, StringComparison.Ordinal))
            {
                yield return phrase;
                phrase = "";
            }
            phrase += letter;
            joined = letter is "「" or "『" or "（" or "“";
        }
        yield return phrase;
    }

    private static IEnumerable<string> Words(string text)
    {
        for (int from = 0, to; from < text.Length; from = to)
        {
            to = text.IndexOf(' ', from) is >= 0 and int blank ? blank + 1 : text.Length;
            yield return text[from..to];
        }
    }
}
