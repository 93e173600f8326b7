using System.Globalization;

namespace Varno.Screens.Account;

/// <summary>What may be typed where; '\0' refuses a character.</summary>
public static class TypingRules
{
    private const char Refused = '\0';

    /// <summary>Names are shown to others: no emoji, no signs that only look like letters or that nobody sees, nothing that would change how a text looks.</summary>
    public static Func<string, int, char, char> Name(int limit) => (text, _, c) =>
        text.Length >= limit || char.IsSurrogate(c) || c is '<' or '>' or '©' or '®' or (>= '\u2000' and <= '\u2e7f') || IsUnseen(c) ? Refused : c;

    /// <summary>Of Korean letters those that only fill a gap, and signs for how others are written.</summary>
    public static bool IsUnseen(char c) => c is '\u115f' or '\u1160' or '\u3164' or '\uffa0' or (>= '\ufe00' and <= '\ufe0f') || char.GetUnicodeCategory(c) == UnicodeCategory.Format;

    /// <summary>Every device must be able to type it again.</summary>
    public static char Password(string text, int at, char c) => char.IsSurrogate(c) ? Refused : c;
}
