namespace Varno.Screens.Account;

/// <summary>What may be typed where; '\0' refuses a character.</summary>
public static class TypingRules
{
    private const char Refused = '\0';

    /// <summary>Names are shown to others: no emoji, no signs that only look like letters, nothing that would change how a text looks.</summary>
    public static Func<string, int, char, char> Name(int limit) => (text, _, c) =>
        text.Length >= limit || char.IsSurrogate(c) || c is '<' or '>' or '©' or '®' or (>= '\u2000' and <= '\u2e7f') ? Refused : c;

    /// <summary>Every device must be able to type it again.</summary>
    public static char Password(string text, int at, char c) => char.IsSurrogate(c) ? Refused : c;
}
