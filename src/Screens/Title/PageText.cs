using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Varno.Screens.Title;

/// <summary>Turns a simple web page into a text of the game: headings, paragraphs, lists, bold and slanted words.</summary>
public static partial class PageText
{
    private const int Heading = 40;

    /// <summary>The page's title, and its words without the heading that repeats it.</summary>
    public static (string Title, string Text) WithTitle(string page)
    {
        string title = Of(Title().Match(page).Groups["title"].Value), text = Of(page), head = $"<size={Heading}><b>{title}</b></size>";
        return (title, title.Length > 0 && text.StartsWith(head, StringComparison.Ordinal) ? text[head.Length..].TrimStart() : text);
    }

    public static string Of(string page)
    {
        page = Unseen().Replace(page, "");
        var text = new StringBuilder();
        int from = 0;
        foreach (Match mark in Mark().Matches(page))
        {
            Words(page[from..mark.Index], text);
            from = mark.Index + mark.Length;
            bool closes = mark.Groups["close"].Length > 0;
            switch (mark.Groups["name"].Value.ToLowerInvariant())
            {
                case "h1" or "h2" or "h3":
                    if (!closes) Break(text, 2);
                    text.Append(closes ? "</b></size>" : $"<size={Heading}><b>");
                    if (closes) Break(text, 1);
                    break;
                case "b" or "strong": text.Append(closes ? "</b>" : "<b>"); break;
                case "i" or "em": text.Append(closes ? "</i>" : "<i>"); break;
                case "p" or "ul" or "ol" or "div" or "table": Break(text, 2); break;
                case "br" or "tr": text.Append('\n'); break;
                case "li" when !closes:
                    Break(text, 1);
                    text.Append("• ");
                    break;
            }
        }
        Words(page[from..], text);
        return text.ToString().Trim();
    }

    /// <summary>White space only parts words. What looks like a mark of the game's own texts must not become one.</summary>
    private static void Words(string raw, StringBuilder text)
    {
        string words = WebUtility.HtmlDecode(Space().Replace(raw, " ")).Replace('<', '‹').Replace('>', '›');
        text.Append(text.Length == 0 || text[^1] is '\n' or ' ' ? words.TrimStart(' ') : words);
    }

    private static void Break(StringBuilder text, int lines)
    {
        while (text.Length > 0 && text[^1] is ' ' or '\n') text.Length--;
        if (text.Length > 0) text.Append('\n', lines);
    }

    /// <summary>A line about an event of the game.</summary>
    [GeneratedRegex(@"<li data-event=""(?<id>[0-9]{1,9})"">(?<words>.*?)</li>\s*", RegexOptions.Singleline)]
    public static partial Regex Event();
    [GeneratedRegex(@"<!--.*?-->|<(script|style|head)\b.*?</\1\s*>|<!doctype[^>]*>", RegexOptions.Singleline | RegexOptions.IgnoreCase)]
    private static partial Regex Unseen();
    [GeneratedRegex(@"<title[^>]*>(?<title>.*?)</title", RegexOptions.Singleline | RegexOptions.IgnoreCase)]
    private static partial Regex Title();
    [GeneratedRegex(@"<(?<close>/?)\s*(?<name>[a-zA-Z][a-zA-Z0-9]*)[^>]*>")]
    private static partial Regex Mark();
    [GeneratedRegex(@"\s+")]
    private static partial Regex Space();
}
